// The mission betting: a season of eight days in every second week. Players bet Vey on missions, each in a
// slot of its own. A bet of three units or more wins the mission; for less it goes to somebody else.
#include "net/messages/mission_betting.h"

#include "data/records/define.h"
#include "data/records/rows_mission.h"
#include "data/tables/data_manager.h"
#include "servers/missions.h"
#include "servers/servers.h"

namespace servers {
namespace {

constexpr int64_t twoWeeks = 2 * week, unit = USER_MISSION_BETTING_INFO::unit;
constexpr int64_t firstSunday = 3 * day;  // since 1970
constexpr int64_t seasonDays = 8;
constexpr int32_t slotCount = MISSION_BETTING_HISTORY::slots;

struct Bets {
  std::map<int32_t, USER_MISSION_BETTING_INFO> bySlot;
  // The stakes of the missions that were won, by the end of their day and their slot.
  std::map<std::pair<int64_t, int32_t>, int64_t> won;
  bool hasBet = false;
};

// A slot may have several missions, of which its winner gets one.
int32_t drawMission(Player& player, int32_t slot) {
  const auto weightOf = [slot](const MissionBettingInfo& row) { return row.Slot == slot ? row.Prob : 0; };
  return player.chance.weighted(tables()._dicMissionBettingInfo, weightOf)->Id;
}

bool takesPart(Player& player) {
  return player.state<Bets>().hasBet || player.wallet.vey_value >= Define::MISSION_BETTING_BASE_VEY + unit;
}

// Who can't bet is told of the last season, so that the lobby has room for other things.
MISSION_BETTING_SCHEDULE seasonOf(Player& player) {
  const int64_t now = player.servers.clock.now();
  MISSION_BETTING_SCHEDULE season;
  season.seasonID = static_cast<int32_t>((now - firstSunday) / twoWeeks) + takesPart(player);
  season.startTime = firstSunday + (season.seasonID - 1) * twoWeeks;
  season.endTime = season.startTime + seasonDays * day;
  const auto& won = player.state<Bets>().won;
  const int64_t daysPassed = (now - season.startTime) / day;
  for (int32_t passed = 1; passed <= std::min(daysPassed, seasonDays); ++passed) {
    MISSION_BETTING_HISTORY& result = season.history[passed - 1];
    result.seasonID = season.seasonID;
    result.day = passed;
    for (int32_t slot = 1; slot <= slotCount; ++slot) {
      const auto own = won.find({season.startTime + passed * day, slot});
      const bool isOwn = own != won.end();
      result.lotteryAccountSeq[slot - 1] =
          isOwn ? player.id : player.servers.person(passed * slotCount + slot).id;
      result.betTotalCnt[slot - 1] = 20 + passed * slot;
      result.maxBetVey[slot - 1] = isOwn ? own->second : unit * (1 + (passed + slot) % 5);
    }
  }
  return season;
}

const Answer schedule{[](Player& player, const P_CG_REFRESH_MISSION_BETTING_SCHEDULE&) {
  P_GC_REFRESH_MISSION_BETTING_SCHEDULE reply;
  reply.scheduleInfo = seasonOf(player);
  player.send(reply);
}};

const Answer list{[](Player& player, const P_CG_REFRESH_USER_MISSION_BETTING_LIST&) {
  P_GC_REFRESH_USER_MISSION_BETTING_LIST reply;
  for (auto& bet : reply.info) bet.slot = -1;  // unused
  std::ranges::copy(std::views::values(player.state<Bets>().bySlot), reply.info.begin());
  player.send(reply);
}};

const Answer run{[](Player& player, const P_CG_MISSION_BETTING_RUN& request) {
  const int64_t now = player.servers.clock.now();
  const MissionBettingInfo* row = tables().GetMissionBettingInfoBySlotId(request.slot);
  const MISSION_BETTING_SCHEDULE season = seasonOf(player);
  auto& bets = player.state<Bets>().bySlot;
  const int64_t before = bets.contains(request.slot) ? bets[request.slot].bettingAccumulateVey : 0;
  if (!row || now >= season.endTime - day || request.vey < unit || request.vey % unit != 0 ||
      request.vey > player.wallet.vey_value - Define::MISSION_BETTING_BASE_VEY ||
      (row->LimitVey >= 0 && before + request.vey > row->LimitVey * unit))
    return player.refuse(PACKET_ERROR_CODE::ERROR_MISSION_BETTING_RUN);
  player.state<Bets>().hasBet = true;
  player.wallet.vey_value -= request.vey;
  USER_MISSION_BETTING_INFO& bet = bets[request.slot];
  bet = {.seasonID = season.seasonID,
         .slot = request.slot,
         .count = bet.count + 1,
         .bettingAccumulateVey = before + request.vey,
         .resetTime = player.servers.clock.tomorrow()};
  P_GC_MISSION_BETTING_RUN reply;
  reply.info = bet;
  player.send(reply);
}};

const Answer result{[](Player& player, const P_CG_MISSION_BETTING_REWARD&) {
  Bets& bets = player.state<Bets>();
  P_GC_MISSION_BETTING_REWARD reply;
  for (const auto& [slot, bet] : std::exchange(bets.bySlot, {})) {
    if (bet.resetTime > player.servers.clock.now()) {
      bets.bySlot[slot] = bet;
    } else if (bet.bettingAccumulateVey >= 3 * unit) {
      reply.slot[slot - 1] = player.id;
      bets.won[{bet.resetTime, slot}] = bet.bettingAccumulateVey;
      giveBettingMission(player, drawMission(player, slot));
    } else {
      reply.slot[slot - 1] = player.servers.person(slot).id;
    }
  }
  player.send(reply);
}};

}  // namespace
}  // namespace servers

// The jackpot. Every match fills the ticket; a full one is scratched once. One in three wins.
#include "servers/jackpot.h"

#include "core/dates.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "net/messages/jackpot.h"
#include "servers/malls.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum Define::ITEM_TYPE::Type;

constexpr int32_t season = 4, lastPrize = 4;

struct Win {
  int64_t account;
  int32_t season, rank;
  int64_t prize, time;
};

struct Pot {
  explicit Pot(Servers& servers) {
    constexpr int64_t day = 24 * 3600, prizes[] = {48000000, 9000000, 2500000, 400000, 400000};
    const int64_t today = servers.clock.now() / day * day;
    for (int32_t rank = 1; const int64_t prize : prizes) {
      season_.push_back(
          {servers.person(20 + rank).id, season, std::min(rank, lastPrize), prize, today - day * rank});
      ++rank;
    }
    for (int32_t past = 1; past < season; ++past)
      earlier.push_back({servers.person(30 + past).id, past, 1, 20000000 + 7000000 * past, 0});
  }
  int64_t vey = 63480000;
  std::vector<Win> season_, earlier;
};

struct Ticket {
  explicit Ticket(Player& player) {
    info._season = season;
    info._resetTime = player.servers.clock.now() + 7 * 24 * 3600;
    if (player.kind == AccountKind::sample)
      info._jackpotPoint = DataManager::get().JackpotAmountInfo->_maxGauge;
  }
  USER_JACKPOT_INFO info;
  std::set<int32_t> rewarded;  // seasons
};

const Answer told{[](Player& player, const P_CG_REFRESH_JACKPOT_INFO&) {
  P_GC_REFRESH_JACKPOT_INFO reply;
  reply._info = player.state<Ticket>().info;
  reply._accumedVey = player.servers.state<Pot>().vey;
  player.send(reply);
}};

// Four numbers, of which the lucky one comes up the more often the better the prize.
JACKPOT_INFO draw(Player& player, int64_t pot) {
  JACKPOT_INFO ticket;
  ticket._rank = 1 + int32_t(player.chance.between(0, 14));
  ticket._luckyNumber = int32_t(player.chance.between(1, 9));
  const int32_t hits = ticket._rank <= lastPrize ? 5 - ticket._rank : 0;
  for (int32_t place = 0; int32_t& number : ticket._drawNumber)
    number = place++ < hits ? ticket._luckyNumber
                            : (ticket._luckyNumber + int32_t(player.chance.between(0, 7))) % 9 + 1;
  constexpr int64_t shares[] = {100, 20, 5, 1};  // percent
  if (hits > 0) ticket._rewardVey = pot * shares[ticket._rank - 1] / 100;
  return ticket;
}

const Answer scratched{[](Player& player, const P_CG_JACKPOT_BUY&) {
  const int32_t full = DataManager::get().JackpotAmountInfo->_maxGauge;
  Pot& pot = player.servers.state<Pot>();
  USER_JACKPOT_INFO& info = player.state<Ticket>().info;
  if (info._jackpotPoint < full) return player.refuse(PACKET_ERROR_CODE::ERROR_JACKPOT);
  info._jackpotPoint -= full;
  ++info._buyCount;
  P_GC_JACKPOT_BUY reply;
  reply._jackpot = draw(player, pot.vey);
  if (const int64_t won = reply._jackpot._rewardVey; won > 0) {
    REWARD_ITEM_INFO prize;
    prize.reward_ItemType = ITEM_TYPE_VEY;
    prize.reward_iteminfo_value = won;
    prize.nameIndex = "mail_event";
    prize.messageIndex = "mail_event_desc";
    mail(player, prize);
    pot.vey = std::max(pot.vey - won, DataManager::get().JackpotAmountInfo->_startValue);
    pot.season_.push_back({player.id, season, reply._jackpot._rank, won, player.servers.clock.now()});
  }
  reply._info = info;
  reply._accumedVey = pot.vey;
  player.send(reply);
}};

const Answer rewarded{[](Player& player, const P_CG_JACKPOT_RECEIVE_HISTORY_REWARD& request) {
  const auto& earlier = player.servers.state<Pot>().earlier;
  if (std::ranges::count(earlier, request.season, &Win::season) == 0 ||
      !player.state<Ticket>().rewarded.insert(request.season).second)
    return player.refuse(PACKET_ERROR_CODE::ERROR_JACKPOT);
  mail(player, *DataManager::get().JackpotOtherRewardInfo);
  P_GC_JACKPOT_RECEIVE_HISTORY_REWARD reply;
  reply.season = request.season;
  player.send(reply);
}};

boost::json::object userOf(Servers& servers, int64_t account) {
  const Player* user = servers.find(account);
  if (!user) return {};
  return {{"userkey", user->id},
          {"nickname", user->userInfo.nickName.str()},
          {"guildname", user->userInfo.guildName.str()},
          {"iteminfo_char_ID", user->equip.character.iteminfo_char_ID},
          {"mcc", user->userInfo.mcc}};
}

const WebAnswer winners{
    "/friend/GetJackpotHistoryList", [](const WebRequest& request) {
      const Pot& pot = request.servers.state<Pot>();
      const auto& taken = request.player("userKey").state<Ticket>().rewarded;
      boost::json::array now, earlier;
      for (const Win& win : pot.season_)
        now.push_back(boost::json::object{{"userInfo", userOf(request.servers, win.account)},
                                          {"rank", win.rank},
                                          {"jackpot_value", win.prize},
                                          {"createtime", data::dateText(win.time)}});
      for (const Win& win : pot.earlier)
        earlier.push_back(boost::json::object{{"userInfo", userOf(request.servers, win.account)},
                                              {"season_id", win.season},
                                              {"jackpot_value", win.prize},
                                              {"is_reward", taken.contains(win.season)}});
      return success({{"historySeason", now}, {"historyWinners", earlier}});
    }};

}  // namespace

void fillJackpotTicket(Player& player, bool hasWon) {
  int32_t& points = player.state<Ticket>().info._jackpotPoint;
  points = std::min(points + (hasWon ? 40 : 25), DataManager::get().JackpotAmountInfo->_maxGauge);
}

}  // namespace servers

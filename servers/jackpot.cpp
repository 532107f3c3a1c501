// The jackpot. Every match fills the ticket; a full one is scratched once. Four tickets in fifteen win. Its season
// ends with the ladder's.
#include "servers/jackpot.h"

#include "core/dates.h"
#include "data/records/match_player.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "net/messages/jackpot.h"
#include "net/web/middleware.h"
#include "servers/friends.h"
#include "servers/mailbox.h"
#include "servers/rankings.h"
#include "servers/servers.h"
#include "servers/stamps.h"
#include "servers/strict.h"
#include "servers/world_chat.h"

namespace servers {
namespace {

using enum Define::ITEM_TYPE::Type;

constexpr int32_t firstSeason = 4, lastPrize = 4;

struct Win {
  int64_t account;
  int32_t season, rank;
  int64_t prize, time;
};

struct Pot {
  explicit Pot(Servers& servers) : end(eventEnd(servers, ladderSeasonEnd(servers))) {
    constexpr int64_t prizes[] = {48'000'000, 9'000'000, 2'500'000, 400'000, 400'000};
    int32_t place = 0;
    for (const int64_t prize : prizes) {
      ++place;
      thisSeason.push_back({servers.person(20 + place).id, firstSeason, std::min(place, lastPrize), prize,
                            servers.clock.today() - place * day});
    }
    for (int32_t past = 1; past < firstSeason; ++past)
      earlier.push_back({servers.person(30 + past).id, past, 1, 20'000'000 + 7'000'000 * past, 0});
  }
  int32_t season = firstSeason;
  int64_t end;
  int64_t vey = 63'480'000;
  std::vector<Win> thisSeason, earlier;
};

// The best winner of a season that is over joins the earlier ones.
Pot& potOf(Servers& servers) {
  Pot& pot = servers.state<Pot>();
  if (servers.clock.now() < pot.end) return pot;
  const auto best = std::ranges::max_element(pot.thisSeason, {}, &Win::prize);
  if (best != pot.thisSeason.end()) pot.earlier.push_back(*best);
  pot.thisSeason.clear();
  pot.end = ladderSeasonEnd(servers);
  ++pot.season;
  return pot;
}

struct Ticket {
  explicit Ticket(Player& player) {
    info._season = potOf(player.servers).season;
    info._resetTime = potOf(player.servers).end;
    if (player.kind == AccountKind::sample) info._jackpotPoint = tables().JackpotAmountInfo->_maxGauge;
  }
  USER_JACKPOT_INFO info;
  std::set<int32_t> rewarded;  // the earlier seasons whose reward the player has taken
  int32_t toldSeason = 0;      // whose best winner the player has heard of
};

// A new season begins with an empty ticket.
USER_JACKPOT_INFO& ticketOf(Player& player) {
  const Pot& pot = potOf(player.servers);
  USER_JACKPOT_INFO& info = player.state<Ticket>().info;
  if (info._season != pot.season) info = {._season = pot.season, ._resetTime = pot.end};
  return info;
}

const Answer told{[](Player& player, const P_CG_REFRESH_JACKPOT_INFO&) {
  P_GC_REFRESH_JACKPOT_INFO reply;
  reply._info = ticketOf(player);
  reply._accumedVey = potOf(player.servers).vey;
  if (player.servers.state<DailyLife>().isOn)
    reply._info._showPopup =
        std::exchange(player.state<Ticket>().toldSeason, reply._info._season) != reply._info._season;
  player.send(reply);
}};

// The ticket shows four numbers from 1 to 9. For the first prize all of them are the lucky one, for the
// fourth one is.
JACKPOT_INFO draw(Player& player, int64_t pot) {
  JACKPOT_INFO ticket;
  ticket._rank = 1 + int32_t(player.chance.between(0, 14));
  ticket._luckyNumber = int32_t(player.chance.between(1, 9));
  const size_t hits = ticket._rank <= lastPrize ? 5 - ticket._rank : 0;
  for (size_t i = 0; i < ticket._drawNumber.size(); ++i) {
    const auto anotherNumber = [&] {
      return (ticket._luckyNumber + int32_t(player.chance.between(0, 7))) % 9 + 1;
    };
    ticket._drawNumber[i] = i < hits ? ticket._luckyNumber : anotherNumber();
  }
  constexpr int64_t shares[] = {100, 20, 5, 1};  // percent
  if (hits > 0) ticket._rewardVey = pot * shares[ticket._rank - 1] / 100;
  return ticket;
}

const Answer scratched{[](Player& player, const P_CG_JACKPOT_BUY&) {
  const int32_t full = tables().JackpotAmountInfo->_maxGauge;
  Pot& pot = potOf(player.servers);
  USER_JACKPOT_INFO& info = ticketOf(player);
  if (info._jackpotPoint < full) return player.refuse(PACKET_ERROR_CODE::ERROR_JACKPOT);
  info._jackpotPoint -= full;
  ++info._buyCount;
  P_GC_JACKPOT_BUY reply;
  reply._jackpot = draw(player, pot.vey);
  if (const int64_t won = reply._jackpot._rewardVey; won > 0) {
    REWARD_ITEM_INFO prize;
    prize.reward_ItemType = ITEM_TYPE_VEY;
    prize.reward_iteminfo_value = won;
    mail(player, prize, "mail_event");
    pot.vey = std::max(pot.vey - won, tables().JackpotAmountInfo->_startValue);
    pot.thisSeason.push_back({player.id, pot.season, reply._jackpot._rank, won, player.servers.clock.now()});
    const std::vector<std::string> news{player.userInfo.nickName.str(), std::to_string(reply._jackpot._rank),
                                        std::to_string(won)};
    constexpr double untilItIsScratched = 30;
    player.servers.clock.after(untilItIsScratched, [&all = player.servers, news] {
      announce(all, middleware::MEGAPHONE_TYPE::JACKPOT, news);
    });
  }
  reply._info = info;
  reply._accumedVey = pot.vey;
  player.send(reply);
}};

const Answer rewarded{[](Player& player, const P_CG_JACKPOT_RECEIVE_HISTORY_REWARD& request) {
  const auto& earlier = potOf(player.servers).earlier;
  if (std::ranges::count(earlier, request.season, &Win::season) == 0 ||
      !player.state<Ticket>().rewarded.insert(request.season).second)
    return player.refuse(PACKET_ERROR_CODE::ERROR_JACKPOT);
  mail(player, *tables().JackpotOtherRewardInfo);
  P_GC_JACKPOT_RECEIVE_HISTORY_REWARD reply;
  reply.season = request.season;
  player.send(reply);
}};

boost::json::object userOf(Servers& servers, int64_t account) {
  const Player* const winner = servers.find(account);
  return winner ? describe(*winner) : boost::json::object();
}

const WebAnswer winners("/friend/GetJackpotHistoryList", [](const WebRequest& request) {
  const Pot& pot = potOf(request.servers);
  const auto& taken = request.player("userKey").state<Ticket>().rewarded;
  boost::json::array now, earlier;
  for (const Win& win : pot.thisSeason)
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
});

}  // namespace

void fillJackpotTicket(Player& player, bool hasWon) {
  int32_t& points = ticketOf(player)._jackpotPoint;
  points = std::min(points + (hasWon ? 40 : 25), tables().JackpotAmountInfo->_maxGauge);
}

void tellJackpot(Player& player, BATTLE_RESULT_PLAYER_INFO& result) {
  result._jackpotInfo = ticketOf(player);
  result._jackpotAccumedVey = potOf(player.servers).vey;
}

}  // namespace servers

// The league of nations: one league, in which people play for the country of their device.
#include "servers/friends.h"
#include "servers/servers.h"
#include "servers/strict.h"

namespace servers {
namespace {

using boost::json::array, boost::json::object;

constexpr int32_t league = 1, nations[] = {450, 310, 440, 262, 234};  // by their mobile country codes
constexpr int32_t allNations = 999;
constexpr int32_t games = 40;  // how many each nation has played

object results(int32_t rank, int32_t nation) {
  const int32_t wins = games - rank;
  return {{"rank", rank},
          {"league_id", league},
          {"nation", nation},
          {"game_count", games},
          {"total_win", wins},
          {"total_lose", games - wins},
          {"win_rate", float(wins) / games * 100}};
}

object rowOf(int32_t rank, const Player& player) {
  object row = results(rank, player.userInfo.mcc);
  row["account_seq"] = player.id;
  tellRanker(row, player);
  return row;
}

array ranking(Servers& servers, int64_t nation, size_t most) {
  array rows;
  for (int32_t number = 0; number < 60 && rows.size() < most; ++number) {
    const Player& person = servers.person(number);
    if (nation == allNations || person.userInfo.mcc == nation)
      rows.push_back(rowOf(static_cast<int32_t>(rows.size()) + 1, person));
  }
  return rows;
}

WebReply periods(const WebRequest& request) {
  const int64_t start = request.servers.clock.today(), end = eventEnd(request.servers, start + week);
  return success({{"info",
                   {object{{"id", league},
                           {"state", 1},
                           {"start_time", start},
                           {"end_time", end},
                           {"calc_time", end},
                           {"calc_period", 1}}}}});
}
const WebAnswer info("/middleware/ruv/interleague/info", periods);
const WebAnswer schedule("/middleware/ruv/interleague/schedule_info", periods);

const WebAnswer users("/middleware/ruv/interleague/user_ranking", [](const WebRequest& request) {
  const int64_t nation = request.number("nation_code");
  return success({{"users_ranking", ranking(request.servers, nation, 30)},
                  {"my_ranking", rowOf(0, request.player("account_seq"))}});
});

const WebAnswer ofNations("/middleware/ruv/interleague/nation_ranking", [](const WebRequest& request) {
  array rows, best;
  for (const int32_t nation : nations) {
    rows.push_back(results(static_cast<int32_t>(rows.size()) + 1, nation));
    for (auto& row : ranking(request.servers, nation, 1)) best.push_back(row);
  }
  return success({{"nations_ranking", rows}, {"top_rankers_by_nation", best}});
});

}  // namespace
}  // namespace servers

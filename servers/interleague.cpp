// The league of nations: one league, in which people play for the country of their device.
#include "servers/servers.h"

namespace servers {
namespace {

using boost::json::array, boost::json::object;

constexpr int32_t league = 1, nations[] = {450, 310, 440, 262, 234}, global = 999;
constexpr int32_t games = 40;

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
  const USER_INFO& info = player.userInfo;
  object row = results(rank, info.mcc);
  row["account_seq"] = player.id;
  row["userkey"] = player.id;
  row["nickname"] = info.nickName.str();
  row["mcc"] = info.mcc;
  row["guildseq"] = info.guildSeq;
  row["guildname"] = info.guildName.str();
  row["iteminfo_char_ID"] = player.equip.character.iteminfo_char_ID;
  row["grade"] = player.equip.character.grade;
  return row;
}

array ranking(Servers& servers, int64_t nation, size_t most) {
  array rows;
  for (int32_t number = 0; number < 60 && rows.size() < most; ++number)
    if (const Player& person = servers.person(number); nation == global || person.userInfo.mcc == nation)
      rows.push_back(rowOf(static_cast<int32_t>(rows.size()) + 1, person));
  return rows;
}

WebReply periods(const WebRequest& request) {
  constexpr int64_t day = 86'400;
  const int64_t start = request.servers.clock.now() / day * day;
  return success({{"info",
                   {object{{"id", league},
                           {"state", 1},
                           {"start_time", start},
                           {"end_time", start + 7 * day},
                           {"calc_time", start + 7 * day},
                           {"calc_period", 1}}}}});
}
const WebAnswer info{"/middleware/ruv/interleague/info", periods};
const WebAnswer schedule{"/middleware/ruv/interleague/schedule_info", periods};

const WebAnswer users{"/middleware/ruv/interleague/user_ranking", [](const WebRequest& request) {
                        const int64_t nation = request.number("nation_code");
                        return success({{"users_ranking", ranking(request.servers, nation, 30)},
                                        {"my_ranking", rowOf(0, request.player("account_seq"))}});
                      }};

const WebAnswer ofNations{"/middleware/ruv/interleague/nation_ranking", [](const WebRequest& request) {
                            array rows, best;
                            for (const int32_t nation : nations) {
                              rows.push_back(results(static_cast<int32_t>(rows.size()) + 1, nation));
                              for (auto& row : ranking(request.servers, nation, 1)) best.push_back(row);
                            }
                            return success({{"nations_ranking", rows}, {"top_rankers_by_nation", best}});
                          }};

}  // namespace
}  // namespace servers

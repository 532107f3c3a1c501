// What the settings change in an account.
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "servers/servers.h"

namespace servers {
namespace {

const Answer update{[](Player& player, const P_CG_UPDATE_USER_INFO& request) {
  USER_INFO& user = player.userInfo;
  user.sex = request.sex;
  user.boast_reject_flag = request.boast_reject_flag;
  user.spoint_reject_flag = request.spoint_reject_flag;
  user.picture_reject_flag = request.picture_reject_flag;
  user.detail_info_type = request.detail_info_type;
  user.friend_search_flag = request.friend_search_flag;
}};

const Answer withdraw{[](Player& player, const P_CG_ACCOUNT_WITHDRAWAL&) {
  P_GC_ACCOUNT_WITHDRAWAL reply;
  reply.success = true;
  player.send(reply);
}};

// --- how somebody does

constexpr int32_t people = 700;

const WebAnswer ladder{
    "/friend/GetUserLadderInfo", [](const WebRequest& request) {
      const Player& user = request.player("userKey");
      const bool isOther = user.kind == AccountKind::other;
      const int64_t points = isOther ? 600 + user.id % 900 : user.record.ladder_point;
      return success({{"curWeekLadderGrade", isOther ? 1 + user.id % 8 : user.record.ladder_grade},
                      {"curWeekLadderGroup", 1},
                      {"curWeekLadderRank", points > 0 ? 1 + user.id % people : 0},
                      {"curWeekLadderPeopleCount", people},
                      {"curWeekLadderPoint", points > 0 ? points : -1}});
    }};

const WebAnswer trophies{"/friend/GetUserLeagueTournamentInfo", [](const WebRequest& request) {
                           const int64_t id = request.player("userKey").id;
                           return success({{"win0", id % 3}, {"win1", id % 2}});
                         }};

}  // namespace
}  // namespace servers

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

}  // namespace
}  // namespace servers

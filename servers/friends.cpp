// Everybody who has signed in here is everybody's friend, so that two clients can invite each other. A few of
// the other people fill the list.
#include "servers/servers.h"

namespace servers {
namespace {

boost::json::object describe(const Player& user) {
  const int64_t now = user.servers.clock.now(), lastSeen = now - 3600;
  const USER_INFO& info = user.userInfo;
  return {{"userkey", user.id},
          {"nickname", info.nickName.str()},
          {"exp", info.exp},
          {"mcc", info.mcc},
          {"guildseq", info.guildSeq},
          {"guildname", info.guildName.str()},
          {"picture_reject_flag", true},
          {"iteminfo_char_ID", user.equip.character.iteminfo_char_ID},
          {"login_time", user.isOnline() ? now : lastSeen},
          {"logout_time", lastSeen}};
}

const WebAnswer friends{"/friend/GetAllFriendList", [](const WebRequest& request) {
                          constexpr int acquaintances = 3;
                          const Player& asker = request.player("userKey");
                          boost::json::array list;
                          for (const Player* other : request.servers.accounts())
                            if (other != &asker && other->kind != AccountKind::noUser)
                              list.push_back(describe(*other));
                          for (int number = 0; number < acquaintances; ++number)
                            list.push_back(describe(request.servers.person(number)));
                          return success({{"lstUserInfo", list}});
                        }};

}  // namespace
}  // namespace servers

/*
 * Sends the player's profile choices to the game server and has the chat told as well. A change
 * from the settings and a finished login both end in tell(), which reads the values from the
 * owner's record, so that record must be up to date before it is called.
 */
#include "lobby/settings/profile_update.h"

#include "app/game_global.h"
#include "app/profile_notice.h"
#include "core/player_options.h"
#include "net/game/after_login.h"
#include "net/messages/lobby.h"

namespace {

void tell() {
  NetworkProcess::Send_CG_UPDATE_USER_INFO();
  tellChatOfProfileSoon();
}

// The device may have been another account's, or this account may have chosen elsewhere.
const net::AfterLogin told{net::LoginStep::updateUserInfo, [](const P_GC_LOGIN_USER_INFO&) {
                             // The two are opposites: a reject flag of true switches the photos
                             // off on this device.
                             options::profilePhotos.set(!global().OwnerInfo.picture_reject_flag);
                             tell();
                           }};

}  // namespace

net::Sent NetworkProcess::Send_CG_UPDATE_USER_INFO() {
  const USER_INFO& owner = global().OwnerInfo;
  return net::send(P_CG_UPDATE_USER_INFO{.sex = owner.sex,
                                         .boast_reject_flag = owner.boast_reject_flag,
                                         .spoint_reject_flag = owner.spoint_reject_flag,
                                         .picture_reject_flag = owner.picture_reject_flag,
                                         .detail_info_type = owner.detail_info_type,
                                         .friend_search_flag = owner.friend_search_flag});
}

void changeProfile(const std::function<void(USER_INFO&)>& choose) {
  // Runs first, because the message is filled from the record and not from arguments.
  choose(global().ownRecords().OwnerInfo);
  tell();
}

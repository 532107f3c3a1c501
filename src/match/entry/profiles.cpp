#include "match/entry/profiles.h"

#include "app/friend_manager.h"
#include "app/friend_requests.h"
#include "match/core/ingame_main.h"
#include "ui/texture_manager.h"

namespace {

void take(ingame_main& main, const web::Outcome<ReceiveGetUsersInfoPacket>& reply) {
  main.state<Profiles>().areAwaited = false;
  if (!reply) return;
  for (const UserInfo& user : reply->lstUserInfo) {
    FriendManager::instance().UpdateUserPic(user);
    if (!user.picture_reject_flag && !user.picture_url.empty()) {
      TextureManager& pictures = TextureManager::instance();
      pictures.start(pictures.CoDownloadOrCashingTexture(user.picture_url, TextureManager::From::players));
    }
    if (Player* player = main.GetPlayer(user._userkey64)) {
      player->Rank = user.rank;
      player->Rankpoint = user.rankpoint;
      player->SetCountryCode(user.mcc);
    }
  }
}

}  // namespace

void askForProfiles(ingame_main& main) {
  Profiles& profiles = main.state<Profiles>();
  if (!main.server().hasProfiles() || profiles.areAsked) return;
  profiles.areAsked = profiles.areAwaited = true;
  const auto accountOf = [](const auto& player) { return player->PlayerID(); };
  WebNetworkMgr::SendGetUsersInfo(
      [match = engine::Ref<ingame_main>(main)](const auto& reply) {
        if (match) take(*match, reply);
      },
      WebNetworkMgr::userKeys(main._players, accountOf), web::unlocked);
}

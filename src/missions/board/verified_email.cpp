#include "missions/board/verified_email.h"

#include "app/own_keys.h"
#include "net/game/after_login.h"

namespace {

struct PacketSendVerifiedEmail : BaseMiscSendPacket {
  using Reply = PacketReceiveVerifiedEmail;
  int64_t userKey;
  void fields(auto&& f) { FIELDS(userKey); }
};

const net::AfterLogin email{net::LoginStep::verifiedEmail, [](const P_GC_LOGIN_USER_INFO&) {
                              WebNetworkMgr::SendVerifiedEmail({}, web::unlocked);
                            }};

}  // namespace

void PacketReceiveVerifiedEmail::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  READ(root, item.verified);
  const data::JsonNode reward = root["reward"];
  if (reward.isNull()) return;
  READ(reward, item.itemType, item.itemInfoID, item.itemValue);
}

namespace WebNetworkMgr {

web::Sent<PacketReceiveVerifiedEmail> SendVerifiedEmail(web::Finished<PacketReceiveVerifiedEmail> finishCb,
                                                        bool isLock) {
  return web::send(PacketSendVerifiedEmail{SendType::VerifiedEmail, ownKey()}, isLock,
                   [finishCb](const auto& reply) {
                     if (reply) gameState<VERIFY_EMAIL>() = reply->item;
                     if (finishCb) finishCb(reply);
                   });
}

}  // namespace WebNetworkMgr

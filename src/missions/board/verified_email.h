// The mission for which the player verifies their e-mail address in the browser.
#pragma once

#include "core/game_state.h"
#include "net/web/web_network_mgr.h"

// Whether the player's address is verified, and what that earns.
struct VERIFY_EMAIL {
  int32_t verified = 0, itemType = 0, itemInfoID = 0;
  int64_t itemValue = 0;
};

struct PacketReceiveVerifiedEmail : BaseMiscReceivePacket {
  VERIFY_EMAIL item;
  void JsonToPacket(data::JsonNode root) override;
};

namespace WebNetworkMgr {
// Keeps what it hears in `gameState<VERIFY_EMAIL>()`.
web::Sent<PacketReceiveVerifiedEmail> SendVerifiedEmail(web::Finished<PacketReceiveVerifiedEmail> finishCb,
                                                        bool isLock);
}  // namespace WebNetworkMgr

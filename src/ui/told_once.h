// What the servers tell only once, such as how a season has ended. It is kept on the device until the player has read
// it, so the lobby tells it again after a lost connection or a new start.
//
//   const ToldOnce paid{[](const P_GC_WORLD_RUN_REWARD& told) -> std::optional<PopupInfo> {
//     if (told.rank < 1) return {};  // nothing to tell, or not yet
//     return PopupInfo{.popupType = PopupType::RUN_POPUP_REWARD_RESULT, .arg = told};
//   }};
#pragma once

#include <optional>

#include "net/game/wire.h"
#include "ui/popup_info.h"

class ToldOnce {
 public:
  // `order` is that of the message's other handlers.
  template <class Function>
  explicit ToldOnce(Function popupOf, int order = 0) {
    add(+popupOf, order);
  }

 private:
  using PopupOf = std::function<std::optional<PopupInfo>(const PACKET_BASE&)>;

  template <class Reply>
  static void add(std::optional<PopupInfo> (*popupOf)(const Reply&), int order) {
    add(Reply::ID, [popupOf](const PACKET_BASE& told) { return popupOf(told.as<Reply>()); });
    net::OnMessage([](const Reply& told) { hear(told); }, order);
  }
  static void add(int32_t message, PopupOf popupOf);
  static void hear(const PACKET_BASE& told);
};

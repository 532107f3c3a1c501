// What the servers tell only once, such as how a season has ended. It is kept on the device until the player has read
// it, so the lobby tells it again after a lost connection or a new start.
//
//   const ToldOnce paid{[](const P_GC_WORLD_RUN_REWARD& told) -> std::optional<PopupInfo> {
//     if (told.rank < 1) return {};  // nothing to tell
//     return PopupInfo{.popupType = PopupType::RUN_POPUP_REWARD_RESULT, .arg = told};
//   }};
#pragma once

#include <optional>

#include "net/game/handler_order.h"
#include "net/game/wire.h"
#include "ui/popup_info.h"

class ToldOnce {
 public:
  enum Where { anywhere, inLobby };  // but never during a match

  template <class Function>
  explicit ToldOnce(Function popupOf, Where where = anywhere) {
    add(+popupOf, where);
  }

  struct Kind {
    std::function<std::optional<PopupInfo>(const PACKET_BASE&)> popupOf;
    Where where;
  };

 private:
  template <class Reply>
  static void add(std::optional<PopupInfo> (*popupOf)(const Reply&), Where where) {
    add(Reply::ID, {[popupOf](const PACKET_BASE& told) { return popupOf(told.as<Reply>()); }, where});
    net::OnMessage([](const Reply& told) { hear(told); }, net::afterOthers);
  }
  static void add(int32_t message, Kind kind);
  static void hear(const PACKET_BASE& told);
};

// The chat's button in a match, and the bubble beside it that shows the last line for a moment.
#pragma once

#include <string>

#include "engine/object.h"
#include "ui/chat_window.h"

class Player;
class ingame_main;
struct P_GC_INGAME_CHAT;
struct P_HC_GUILD_CHAT;

class ingame_chat : public engine::Component {
 public:
  static engine::Ref<ingame_chat> current();  // none outside a match

  void Init();
  void Active(bool active) const;
  void UpdateHudChat(const std::string& chatStr);  // with its markup
  void UpdateHudGuildChat(const P_HC_GUILD_CHAT& p);
  bool isBelowPopup() const;
  bool IsActiveGuiChat() const;  // the chat window is open
  void SetActiveGuiChat(bool flag);

  void created() override;

 private:
  void AddChat(const Player& owner, const Player& sender, const P_GC_INGAME_CHAT& p);
  void showBubble(bool isShown) const;
  engine::Routine closeBubble() const;
  const ingame_main& main() const;

  engine::Ref<engine::Object> go_off_;
  engine::Ref<ChatWindow> guiChat_;
  engine::RoutineHandle closing_;
};

// The chat window, for the floors below the chat. The lobby's screens share one, the match has one of its
// own.
#pragma once

#include "core/game_state.h"
#include "engine/event.h"
#include "engine/object.h"

namespace widget {
class Label;
}

class ChatWindow : public engine::Component {
 public:
  static ChatWindow* current();  // the lobby's is made at first use; null where there is none
  static ChatWindow* make(engine::Object& under);  // hidden; null without its template
  static void hide();                              // at once, if there is one

  virtual void Initialize() = 0;  // a second time: for another match
  virtual void Show(bool forceGuild) = 0;
  virtual void Close() = 0;

  // --- lines, with their markup
  virtual void AddChat(std::string msg) = 0;
  virtual void AddGuildChat(std::string msg) = 0;
  virtual void AddIngameAllChat(std::string msg) = 0;
  virtual void AddIngameTeamChat(std::string msg) = 0;
  virtual void AddMegaPhone(std::string msg) = 0;
  virtual void AddAdminNotice(std::string_view msg) = 0;  // in place of the one before
  virtual void ClearChat() = 0;

  virtual void SetRoomID(int64_t roomID) = 0;  // -1: in none
};

// Shows as much of what somebody says as the label has room for, on so many lines at most.
void showLine(widget::Label& label, std::string_view line, int mostLines = 1);

// The newest lines, for the strip over the lobby's screens.
struct LatestLines {
  engine::Event<std::string> world, guild;
};
inline LatestLines& latestLines() { return gameState<LatestLines>(); }

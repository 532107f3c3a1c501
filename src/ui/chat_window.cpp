#include "ui/chat_window.h"

#include "app/game_global.h"
#include "core/plain_text.h"
#include "engine/assets.h"
#include "ui/current_gui.h"
#include "widgets/label.h"

using engine::Ref;

static Ref<ChatWindow>& window() {
  static Ref<ChatWindow> only;  // the lobby's ends where the match begins, and the other way round
  return only;
}

ChatWindow* ChatWindow::make(engine::Object& under) {
  const Ref<engine::Object> made = engine::assets::instantiate("Prefab/COMMON_CHAT", &under);
  window() = made ? dynamic_cast<ChatWindow*>(made->addByName("GUIChat").get()) : nullptr;
  if (window()) window()->Initialize();
  return window().get();
}

ChatWindow* ChatWindow::current() {
  if (global().isInMatch() || window()) return window().get();
  GUIManager* const gui = currentGui();
  return gui ? make(*gui->_pivotUIRoot) : nullptr;
}

void ChatWindow::hide() {
  if (window()) window()->object().setActive(false);
}

void showLine(widget::Label& label, std::string_view line) {
  constexpr std::string_view more = "...";
  const auto wrapped = label.wrap(line);
  const std::string_view first = std::string_view(wrapped.text).substr(0, wrapped.text.find('\n'));
  if (wrapped.fits && first.size() == wrapped.text.size()) return label.setText(line);
  label.setText(std::string(data::firstBytes(first, first.size() - std::min(first.size(), more.size()))) +
                std::string(more));
}

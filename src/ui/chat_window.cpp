#include "ui/chat_window.h"

#include "app/game_global.h"
#include "engine/assets.h"
#include "engine/markup.h"
#include "ui/current_gui.h"
#include "widgets/characters.h"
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
  return gui ? make(*gui->_PivotChat) : nullptr;
}

void ChatWindow::hide() {
  if (window()) window()->object().setActive(false);
}

void showLine(widget::Label& label, std::string_view line, int mostLines) {
  const auto fits = [&](std::string_view text) {
    return label.wrap(text, mostLines * label.fontSize()).fits;
  };
  if (fits(line)) return label.setText(line);
  // It is cut behind a letter or a colour code: half a code would be seen.
  std::vector<size_t> ends{0};
  while (ends.back() < line.size()) {
    const std::string_view rest = line.substr(ends.back());
    engine::Color color;
    bool isBack = false;
    const size_t code = engine::colorCode(rest, color, isBack);
    ends.push_back(ends.back() + (code != 0 ? code : widget::characterLength(rest)));
  }
  const auto cut = [&](size_t end) { return std::string(line.substr(0, end)) + "..."; };
  const auto tooLong =
      std::partition_point(ends.begin() + 1, ends.end(), [&](size_t end) { return fits(cut(end)); });
  label.setText(cut(*std::prev(tooLong)));
}

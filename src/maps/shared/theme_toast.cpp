/*
 * Queues short notices and shows them one after another with a single routine. The front note
 * stays in the queue until its closing motion is over, so a queue that isn't empty means that the
 * routine is running.
 */
#include "maps/shared/theme_toast.h"

#include "maps/shared/option_cards.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "ui/awaited_motions.h"
#include "widgets/make.h"

namespace {

const engine::ComponentClass<ThemeToast> registered{"ThemeToast"};

}  // namespace

engine::Ref<ThemeToast> ThemeToast::add(MatchStage& stage, std::string emblem) {
  const auto made = widget::addTemplate(*stage._uiPopupPanel, "Prefab/THEME_NOTE");
  if (!made) throw std::runtime_error("a theme cannot be shown without the template THEME_NOTE");
  ThemeToast& toast = made->add<ThemeToast>();
  toast.emblem_ = std::move(emblem);
  return toast;
}

engine::Pending ThemeToast::enqueue(Note note) {
  notes_.push_back(std::move(note));
  // Size 1 means the queue was empty, so a routine is needed; later notes are picked up by the
  // running one and share its end.
  if (notes_.size() == 1) showing_ = start(showAll());
  return showing_;
}

void ThemeToast::Show(Note note) {
  // Compares with the front note only. While "A" is on show and "B" waits, another "A" is dropped
  // but another "B" is queued.
  const auto repeats = [&](std::string Note::* part) {
    return IsVisible() && !(note.*part).empty() && notes_.front().*part == note.*part;
  };
  if (!repeats(&Note::text) && !repeats(&Note::title)) enqueue(std::move(note));
}

engine::Pending ThemeToast::showIfFree(Note note) {
  return IsVisible() ? engine::Pending() : enqueue(std::move(note));
}

engine::Routine ThemeToast::showAll() {
  const auto message = object().find("message");
  for (; !notes_.empty(); notes_.pop_front()) {
    // Stays valid across the waits, since adding at the end of a deque moves no elements.
    const Note& note = notes_.front();
    message->setActive(true);
    showThemeIcon(*message, note.icon.empty() ? emblem_ : note.icon);
    writePart(message, "text_title", note.title);
    writePart(message, "text_below", note.title.empty() ? "" : note.text);
    writePart(message, "text_message", note.title.empty() ? note.text : "");
    co_await util::WaitAnimation(message, "common_popup_in");
    co_await engine::seconds(note.stay);
    co_await util::WaitAnimation(message, "common_popup_out");
    message->setActive(false);
  }
}

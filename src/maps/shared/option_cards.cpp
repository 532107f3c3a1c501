/*
 * Shows a handful of options as cards that exist in a prefab. `bind` comes first, as it collects
 * the cards and their taps; `show` then fills them and hides the spare ones. Options and cards
 * share one index from 0, and `at` is the check on it that the other methods rely on.
 */
#include "maps/shared/option_cards.h"

#include "items/icons/item_parts.h"
#include "match/board/stage_parts.h"
#include "ui/awaited_motions.h"

using engine::Object;
using engine::Ref;

void showThemeIcon(Object& holder, const std::string& icon) {
  const bool isPicture = icon.starts_with("Sprite/");
  // Clearing the sprite for a picture keeps an icon from an earlier option from staying beneath
  // it.
  if (const auto part = holder.findDeep("icon")) part->get<widget::Sprite>()->set(isPicture ? "" : icon);
  if (const auto part = holder.findDeep("picture")) {
    part->setActive(isPicture);
    if (isPicture) part->get<widget::Texture>()->setPath(icon);
  }
}

void OptionCards::bind(engine::Component& owner, const std::function<void(int)>& tapped) {
  root_ = owner.object();
  // Cards are numbered from 1 without gaps: after "option_1" and "option_2" a missing "option_3"
  // ends the search. A tap on "option_1" reports 0.
  while (const auto found = root_->findDeep("option_" + std::to_string(cards_.size() + 1))) {
    items::onTap(*found, owner, [tapped, index = static_cast<int>(cards_.size())] { tapped(index); });
    cards_.push_back(found);
  }
}

void OptionCards::show(std::vector<ThemeOption> options) {
  if (options.size() > cards_.size()) {
    engine::logErrorOnce(root_->name() + " has no room for " + std::to_string(options.size()) + " options");
    // Keeps every option matched to a card, so an index that passes `at` is valid in `cards_` too.
    options.resize(cards_.size());
  }
  options_ = std::move(options);
  for (int i = 0; i < std::ssize(cards_); ++i) {
    const Ref<Object>& shown = cards_[i];
    const ThemeOption* option = at(i);
    shown->setActive(option);
    if (!option) continue;
    writePart(shown, "name", option->title);
    writePart(shown, "text", option->text);
    writePart(shown, "note_text", option->note);
    showPart(shown, "note", !option->note.empty());
    showPart(shown, "lock", !option->refusal.empty());
    showThemeIcon(*shown, option->icon);
  }
  arrange();
  // The choice survives a refill if its index still exists; otherwise nothing is selected.
  select(selected_);
}

void OptionCards::arrange() const {
  if (cards_.empty() || cards_[0]->parent()->name() != "row") return;
  constexpr float step = 268;
  const auto count = static_cast<float>(options_.size());
  // Centres the row: three cards stand at -268, 0 and 268, in a frame 868 wide. Below 2.2 cards
  // the frame stops shrinking, at 653.
  for (size_t i = 0; i < options_.size(); ++i)
    cards_[i]->setPosition({(static_cast<float>(i) - (count - 1) / 2) * step, 0, 0});
  const float width = std::max(count, 2.2f) * step + 64;
  if (const auto frame = root_->findDeep("frame"))
    frame->get<widget::Widget>()->setWidth(static_cast<int>(width));
  // Each part keeps its side, judged by the sign of its present x.
  for (const auto& [name, inside] : {std::pair{"time_count", 20.f}, {"btn_close", 20.f}, {"btn_map", -6.f}})
    if (const auto edge = root_->findDeep(name))
      edge->setPosition({(width / 2 - inside) * (edge->position().x < 0 ? -1 : 1), edge->position().y, 0});
}

void OptionCards::leaveRoomForButtons(bool on) const {
  if (const auto frame = root_->findDeep("frame")) frame->get<widget::Widget>()->setHeight(on ? 528 : 430);
}

void OptionCards::select(int index) {
  selected_ = at(index) ? index : none;
  for (int i = 0; i < std::ssize(cards_); ++i) showPart(cards_[i], "select", i == selected_);
}

void OptionCards::play(std::string_view clip) const {
  for (const auto& one : cards_) playClips(one, clip);
}

engine::Pending OptionCards::playTaken(int index) const {
  if (!at(index)) return {};
  play("option_passed");
  return util::WaitAnimation(cards_[index], "option_taken");
}

const ThemeOption* OptionCards::at(int index) const {
  return index >= 0 && index < std::ssize(options_) ? &options_[index] : nullptr;
}

int OptionCards::indexOf(int32_t value) const {
  const auto found = std::ranges::find(options_, value, &ThemeOption::value);
  return found == options_.end() ? none : static_cast<int>(found - options_.begin());
}

Ref<Object> OptionCards::card(int index) const { return at(index) ? cards_[index] : nullptr; }

/*
 * Turns the release of a tap on this object into a call of the hand's "Empty_Click" and then of
 * each callback whose owner still lives.
 */
#include "match/hud/empty_click.h"

#include "app/game_global.h"
#include "widgets/listener.h"

namespace {
const engine::ComponentClass<Empty_Click> registered{"Empty_Click"};
}

void Empty_Click::created() {
  widget::Listener::of(object()).press.add([this](engine::Object&, bool isPressed) { OnPress(isPressed); },
                                           this);
}

void Empty_Click::AddPressDelegate(engine::Component& owner, std::function<void()> close) {
  const bool isKnown = std::ranges::any_of(onEmptyClickPressDelegateList_,
                                           [&](const auto& known) { return known.first.get() == &owner; });
  // A second callback of the same owner is dropped and the first one kept.
  if (!isKnown) onEmptyClickPressDelegateList_.emplace_back(owner, std::move(close));
}

void Empty_Click::OnPress(bool isPressed) {
  if (isPressed || !SkillHud || global().isIngameTutorial) return;
  SkillHud->call("Empty_Click");
  // Goes through a copy, because a callback may add another and so move the list's elements.
  for (const auto& [owner, close] : std::vector(onEmptyClickPressDelegateList_))
    if (owner) close();
}

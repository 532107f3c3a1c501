#include "lobby/hub/hub_parts.h"

#include "core/time_manager.h"
#include "engine/text_parts.h"
#include "rules/alert_marks.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/lock_checks.h"
#include "ui/parts/gates.h"
#include "ui/row_setup.h"
#include "widgets/listener.h"
#include "widgets/sprite.h"

using engine::Object;
using engine::Ref;

namespace hub {

namespace {

// Gives the button's mark its picture: a dot for what can be taken, a flag for what is only new.
void dressMark(Object& button, bool canBeTaken) {
  const auto mark = button.find("new");
  const auto picture = mark ? mark->get<widget::Sprite>() : nullptr;
  if (!picture) return;
  picture->setName(canBeTaken ? "dot_new" : "ico_new");
  const int side = canBeTaken ? 26 : 34;
  picture->setSize(side, side);
}

void refreshMark(const LobbyButton::Entry& entry, Object& button) {
  if (entry.count) {
    const auto gate = button.get<ShowToastComp>();
    const int32_t count = entry.count();
    util::SetActiveNew(button, count > 0 && !(gate && gate->IsLock()), count);
  } else if (entry.isMarked) {
    util::SetActiveNew(button, entry.isMarked());
    if (entry.canBeTaken) dressMark(button, entry.canBeTaken());
  }
}

engine::Routine countDown(Ref<widget::Label> label, std::optional<int64_t> (*end)()) {
  while (const std::optional<int64_t> last = end()) {
    label->setText(timeUntil(*last));
    co_await engine::realSeconds(0.5);
  }
  marksChanged()();
}

}  // namespace

void onTap(Object& thing, std::function<void()> tapped) {
  widget::Listener::of(thing).click.set([tapped = std::move(tapped)](Object&) { tapped(); });
}

void show(Object& parent, std::string_view path, bool on) {
  if (const auto part = util::Find(parent, path)) part->setActive(on);
}

void write(Object& parent, std::string_view path, std::string_view text) {
  if (const auto label = util::GetComponent<widget::Label>(parent, path)) label->setText(text);
}

void showLevelLock(Object& button, SceneKind scene, int32_t content) {
  const auto lock = button.find("level_lock");
  if (!lock) return;
  lock->setActive(util::IsUserLevelLocked(scene));
  util::SetLevelLock(*lock, contentLevel(content));
}

void bindButtons(LobbyPlace place, Object& parent) {
  for (const LobbyButton::Entry& entry : LobbyButton::at(place))
    if (const auto button = util::Find(parent, entry.path)) onTap(*button, entry.open);
}

std::vector<Ref<Object>> refreshButtons(LobbyPlace place, Object& parent) {
  std::vector<Ref<Object>> shown;
  for (const LobbyButton::Entry& entry : LobbyButton::at(place)) {
    Ref<Object> button = parent.find(entry.path);
    // The menu moves its buttons into slots, away from where their template has them.
    if (!button) button = parent.findDeep(engine::lastPart(entry.path));
    if (!button) continue;
    button->setActive(!entry.isShown || entry.isShown());
    if (!button->active()) continue;
    shown.push_back(button);
    // One feature's fault leaves the others' buttons as they should be.
    engine::guarded("lobby button", [&] {
      if (entry.dress) entry.dress(*button);
      refreshMark(entry, *button);
    });
  }
  std::ranges::sort(shown, {}, [](const Ref<Object>& button) { return button->id(); });
  return shown;
}

std::string timeUntil(int64_t end) { return strings().TimeToStr(std::max<int64_t>(0, end - now()), true); }

void countOffersDown(Object& button, std::optional<int64_t> (*end)()) {
  const auto label = util::GetComponent<widget::Label>(button, "lb_time");
  if (label && button.activeInHierarchy()) label->restart(countDown(label, end), "Co_UrgencyPopupStore");
}

engine::Routine celebrate(Ref<Object> effect) {
  co_await util::CoWaitPopup();
  effect->setActive(true);
  co_await util::DelayDeactiveByAnimation(effect, "level_burst");
}

}  // namespace hub

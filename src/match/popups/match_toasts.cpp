/*
 * Shows two-line notices through one reused toast object, and fills and times the separate toast
 * of the map's theme. The ShowCommonToast family ends in ShowCommonToastString, which waits if the
 * theme's toast is up, fills the labels, plays the clips and sleeps for the time given. Routines
 * may overlap on that one object, so each takes a number from shownCount_, and only the holder of
 * the latest one may end the toast. isShowing_ tells callers that a toast is up or about to be,
 * and CloseToast resets both kinds at once.
 */
#include "match/popups/match_toasts.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/world.h"
#include "match/core/causes.h"
#include "match/core/charm_rules.h"
#include "match/core/ingame_main.h"
#include "match/pieces/alert_component.h"
#include "match/popups/ingame_popup_manager.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/texture.h"

using engine::Object;
using engine::Ref;

namespace {

const engine::ComponentClass<MatchToasts> registered{"MatchToasts"};

std::string textOf(const std::string& key) { return strings().GetString(key); }

}  // namespace

// The component is added by whoever asks first, so callers need no setup of their own.
MatchToasts& MatchToasts::of(const ingame_main& main) { return main.object().getOrAdd<MatchToasts>(); }

void MatchToasts::created() {
  main_ = ingame_main::of(*this);
  // Any popup that opens clears the toasts, also those started with ignorePopup: that flag only
  // skips the test made when a toast begins.
  ingame_popup_manager::of(*main_).opening.listen(*this, [this](int32_t) { CloseToast(); });
}

Ref<Object> MatchToasts::toast() {
  // Made at the first need and then reused. Without a panel the result is null and the next call
  // tries again.
  if (goCommonToastPopup_) return goCommonToastPopup_;
  const Ref<Object> panel = ingame_popup_manager::of(*main_).panel();
  if (panel) goCommonToastPopup_ = widget::addTemplate(*panel, "Prefab/INGAME_ALERT_TREASURE_ISLAND");
  return goCommonToastPopup_;
}

engine::Routine MatchToasts::ShowCommonToast(std::string titleKey, std::string descKey, float showTime,
                                             bool ignorePopup, std::optional<engine::Color> color) {
  // Tested once, at the start. A dropped toast ends the routine at once, so a caller that awaits
  // it goes on without delay.
  if (!ignorePopup && ingame_popup_manager::of(*main_).IsPopupOpen()) co_return;
  co_await ShowCommonToastString(textOf(titleKey), textOf(descKey), showTime, color);
}

engine::Routine MatchToasts::ShowCommonToastString(std::string titleString, std::string descString,
                                                   float showTime, std::optional<engine::Color> color) {
  // Set before the wait below, so that WaitAndShowToast also counts a toast that has yet to
  // appear.
  isShowing_ = true;
  if (IsActiveMapAbilityToastPopup()) co_await engine::seconds(behindAnother);
  const Ref<Object> shown = toast();
  const Ref<Object> main = shown ? shown->find("main") : nullptr;
  if (!main) {
    isShowing_ = false;
    co_return;
  }
  if (const auto title = util::GetComponent<widget::Label>(*main, "text_title")) title->setText(titleString);
  if (const auto text = util::GetComponent<widget::Label>(*main, "text_sub")) {
    text->setText(descString);
    // Set every time, even to the default, because the object is reused and would keep the colour
    // of the toast before.
    text->setColor(color.value_or(engine::Color()));
  }
  if (const auto decoration = main->find("text_sub/Sprite")) decoration->setActive(false);
  shown->setActive(true);
  isShowing_ = true;  // a popup may have closed the last one while this one waited
  util::WaitAnimation(main, "ingame_alert_in");
  // Say a toast of 2 seconds takes number 1 and another of 2 seconds follows a second later with
  // number 2. The first wakes at 2, finds 2 instead of 1 and leaves quietly; the second ends the
  // toast at 3.
  const uint32_t number = ++shownCount_;
  co_await engine::seconds(showTime);
  if (number != shownCount_) co_return;  // a later one stands in its place, for its own time
  util::WaitAnimation(main, "ingame_alert_out");
  co_await engine::nextFrame();
  isShowing_ = false;
}

void MatchToasts::ShowCommonToastPopup(std::string titleKey, std::string descKey, float showTime,
                                       bool ignorePopup) {
  // Started without a name, so StopAndShowToast does not stop it; the newer number merely takes
  // the toast away from it.
  start(ShowCommonToast(std::move(titleKey), std::move(descKey), showTime, ignorePopup));
}

void MatchToasts::WaitAndShowToast(std::string titleKey, std::string descKey, float showTime,
                                   bool ignorePopup) {
  // Despite the name nothing is queued: while a common toast is up or pending, the new one is
  // dropped.
  if (!isShowing_) start(ShowCommonToast(std::move(titleKey), std::move(descKey), showTime, ignorePopup));
}

void MatchToasts::StopAndShowToast(std::string titleKey, std::string descKey, float showTime,
                                   bool ignorePopup) {
  stop("StopAndShowToast");
  isShowing_ = false;  // the routine that was stopped can't reset this
  start(ShowCommonToast(std::move(titleKey), std::move(descKey), showTime, ignorePopup), "StopAndShowToast");
}

void MatchToasts::CloseToast() {
  for (const Ref<Object>& shown : {_goMapAbilityToastPopup, goCommonToastPopup_})
    if (shown) shown->setActive(false);
  // The sleeping routine returns early once its number is outdated and would never reset this
  // itself.
  isShowing_ = false;
  ++shownCount_;  // the routine of the last one has nothing left to end
}

bool MatchToasts::IsActiveMapAbilityToastPopup() const {
  // Also false when a parent is hidden, so a theme's toast nobody can see holds up no other.
  return _goMapAbilityToastPopup && _goMapAbilityToastPopup->activeInHierarchy();
}

engine::Routine MatchToasts::ShowMapAbilityToastPopup(Ref<Object> toast) {
  const auto clips = toast ? toast->inChildren<engine::ClipPlayer>(true) : nullptr;
  // Not awaited, so the 2 seconds include the entrance. A common toast asked for at the same
  // moment appears at 1.8, just before this one starts to leave.
  util::WaitAnimation(clips, "ingame_alert_in");
  co_await engine::seconds(2);
  co_await util::WaitAnimation(clips, "ingame_alert_out");
  if (toast) toast->setActive(false);
}

void showAbilityIcon(const Object& toastBody, const MAP_ABILITY_INFO& ability) {
  const auto icon = util::GetComponent<widget::Texture>(toastBody, "text_sub/Sprite", true);
  if (!icon) return;
  // Switched both ways, since the same toast may have shown an ability with an icon before.
  icon->object().setActive(!ability.iconName.view().empty());
  // The name is joined on directly, so it has to bring any separator itself.
  if (icon->object().active()) icon->setPath("Sprite" + ability.iconName.str());
}

void MatchToasts::TellMapAbility(const MAP_ABILITY_INFO& ability) {
  const Ref<Object> main = _goMapAbilityToastPopup ? _goMapAbilityToastPopup->find("main") : nullptr;
  // Nothing is told unless the theme has already made its toast.
  if (!main) return;
  for (const auto& [path, key] :
       {std::pair("text_title", ability.nameIndex.str()), {"text_sub", ability.descIndex.str()}})
    if (const auto label = util::GetComponent<widget::Label>(*main, path)) label->setText(textOf(key));
  showAbilityIcon(*main, ability);
  _goMapAbilityToastPopup->setActive(true);
  // Restarting drops the older timer. Otherwise a second ability told 1.5 seconds after the first
  // would begin to leave after only half a second.
  restart(ShowMapAbilityToastPopup(_goMapAbilityToastPopup), "ShowMapAbilityToastPopup");
}

void MatchToasts::UIAlertMoveToDepth100PanelParentAndDisableToRevert(Object& go) const {
  const Ref<Object> mount = go.parent(), above = ingame_popup_manager::of(*main_).panel();
  // For an alert already on the panel, going on would record the panel as its home and it would
  // never return to its piece or block.
  if (!above || mount == above) return;
  go.setParent(above.get());
  const auto alert = go.get<alert_component>();
  if (!alert) return;
  // The old parent is remembered in the handler and tested when it runs, as it may be gone by
  // then.
  alert->OnDisableHandler = [&go, mount] {
    if (mount) go.setParent(mount.get());
  };
}

void MatchToasts::ShowCharmActiveToast(int32_t charmId) {
  const CHARM_DATA* charm = tables().GetCharmData(charmId);
  // An unknown id or an ordinary charm shows nothing. The toast lasts 2 seconds and is dropped
  // while a popup is open.
  if (charm && isSpecialCharm(*charm))
    start(ShowCommonToast(charm->stringTitleIndex.str(), charm->stringDescIndex.str(), 2));
}

void MatchToasts::showCharmOf(int32_t causeType) {
  // Both ends of the range belong to it. Subtracting the cause of charm 0 leaves the charm's id: a
  // cause 7 above it gives charm 7.
  if (causeType >= cause::firstCharm && causeType <= cause::lastCharm)
    ShowCharmActiveToast(causeType - cause::charm(0));
}

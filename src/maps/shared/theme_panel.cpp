/*
 * Runs a panel of options from opening through marking and aiming to the `send` call. Messages, a
 * change of the moment and a finished use only set `isStale_`; the next `update` turns that into
 * one `refresh`, which asks for the items again and judges them. `refusalOf` is the one judge
 * behind the button's light, the text under the cards and whether `use` goes on, so these agree.
 * During a use `isInUse_` stays set although the window is already hidden for the aim, so code
 * that opens or refills the panel has to look at both states.
 */
#include "maps/shared/theme_panel.h"

#include "core/sound_manager.h"
#include "items/icons/item_parts.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/held_cards.h"
#include "match/core/match_holds.h"
#include "match/core/match_rules.h"
#include "match/core/turn_dice.h"
#include "match/pieces/dice_control.h"
#include "match/popups/ingame_popup_manager.h"
#include "text/text_of.h"

using Step = PanelStep;
using ClosesAt = PanelContents::ClosesAt;

namespace {

const engine::ComponentClass<ThemePanel> registered{"ThemePanel"};

}  // namespace

// `aims` gives an empty status, for which `tell` sends nothing. With "USING_TOY" and "CLOSE_TOY" a
// completed use sends USING_TOY on opening, nothing while aiming, and CLOSE_TOY at the end.
std::function<std::string(Step)> panelStatuses(std::string opened, std::string over) {
  return [=](Step step) { return step == Step::opened ? opened : step == Step::aims ? "" : over; };
}

engine::Ref<ThemePanel> ThemePanel::add(MatchStage& stage, const engine::Ref<ThemeButton>& button,
                                        PanelContents contents) {
  // Without the template the caller gets an empty reference and the button stays unbound.
  const auto made = ingame_popup_manager::of(stage.main()).AddToPanel("Prefab/" + contents.look);
  if (!made) return {};
  ThemePanel& panel = made->add<ThemePanel>();
  panel.stage_ = stage;
  panel.button_ = button;
  panel.contents_ = std::move(contents);
  // Comes after the three assignments, because `bind` already reads the contents and listens to
  // the stage's match.
  panel.bind();
  if (button) panel.bindButton();
  return panel;
}

void ThemePanel::bind() {
  const bool hasUse = contents_.use.send != nullptr;
  // Read once here, while `aim` calls `pick` again for each use. `makeWay` compares the hand with
  // this value, so `pick` has to return the same kind each time.
  if (contents_.use.pick) kind_ = contents_.use.pick().kind;
  window_ = object().find("window");
  window_->setActive(false);
  writePart(window_, "title_text", contents_.title);
  showPart(window_, "btn_use", hasUse);
  // The window is still open while the taken card plays its motion; a tap during that time must
  // not move the mark.
  cards_.bind(*this, [this](int index) {
    if (!isInUse_) mark(index);
  });
  cards_.leaveRoomForButtons(hasUse);
  items::onTap(*window_->findDeep("btn_use"), *this, [this] { start(use()); });
  for (const char* name : {"bg_black", "btn_close"})
    items::onTap(*window_->findDeep(name), *this, [this] {
      if (!isInUse_) close();
    });

  const ingame_main& main = stage_->main();
  // Only marks the panel as stale, so several messages between two updates cost one refresh.
  main.played.listen(*this, [this](const PACKET_GAME_BASE&) { isStale_ = true; });
  main.OnIngamePopupClose.listen(*this, &ThemePanel::makeWay);
  main.at<TurnBegan>(*this, [this](const TurnBegan& turn) { beginTurn(turn.playerID); });
  main.OnIngameEvent.listen(*this, [this](int32_t event) {
    if (event == Define::INGAME_EVENT::RUN_MAP_ABILITY) close();
  });
}

void ThemePanel::bindButton() {
  const engine::Ref<ThemePanel> self(this);
  button_->tapped = [self] {
    if (self->isOpen())
      self->close();
    else
      self->open();
  };
  if (!contents_.use.send) return;
  // `isUsable_` is as old as the last `refresh`, whereas the hands are checked at each call.
  button_->isOn = [self] {
    return self && self->isUsable_ && !self->isOpen() && areHandsFree(self->stage_->main());
  };
}

// During the aim the window is hidden and `close` does nothing, so the aim has to be ended through
// the hand. The comparison with `kind_` keeps the panel from cancelling something else the hand is
// busy with.
void ThemePanel::makeWay(int32_t popupCloseType) {
  if (popupCloseType != Define::INAGEM_POPUP_CLOSE_TYPE::CLOSE) return;
  const auto hand = SkillCardHud::of(stage_->main());
  if (contents_.use.endsWithPopups && isInUse_ && hand->busy == kind_) hand->OnClick_Cancel();
  close();
}

void ThemePanel::beginTurn(int64_t playerID) {
  const bool isOwn = stage_->main().IsLocalPlayer(playerID);
  // Cleared in the own turn only, so an item used once stays spent throughout the opponents'
  // turns.
  if (isOwn) isUsed_ = false;
  if (contents_.closesAt == ClosesAt::anyTurn || (contents_.closesAt == ClosesAt::ownTurn && isOwn)) close();
}

bool ThemePanel::isItsMoment() const {
  const ingame_main& main = stage_->main();
  return contents_.use.worksDuringCard ? mayStillRoll(main) : isMyMoment(main);
}

void ThemePanel::update() {
  const bool isItsMomentNow = isItsMoment();
  // The moment can pass without a message to listen for, so it is compared with that of the last
  // update.
  if (isItsMomentNow != wasItsMoment_) isStale_ = true;
  wasItsMoment_ = isItsMomentNow;
  if (isStale_) refresh();
  if (stage_->main()._isGameEnd) close();
}

void ThemePanel::destroyed() {
  BackButtonController::Remove(backKey_);
  // `hide` does not run when an open panel is destroyed, and the shared flag would stay set for
  // the rest of the match.
  if (stage_ && isOpen()) stage_->main().notes<MatchHolds>().isMapPanelOpen = false;
}

// --- what it shows

bool ThemePanel::isSpent() const { return contents_.use.isOncePerTurn && isUsed_; }

// An empty result means "may be used". The first reason that applies wins, from the general ones
// down to the item's own. A null item gets its text only at the end, after the reasons that hold
// for every item.
std::string ThemePanel::refusalOf(const ThemeOption* item) const {
  const PanelUse& use = contents_.use;
  if (!use.send) return {};
  if (std::string why = use.refusal ? use.refusal() : ""; !why.empty()) return why;
  if (!isItsMoment())
    return isOwnTurnOpen(stage_->main()) ? text::of("theme_before_roll")
                                         : restrictionText(SKILL_USE_RESTRICTIONS_TYPE::SUT_MY_TURN);
  if (button_ && button_->awaitsAnswer()) return text::of("theme_not_now");
  if (isSpent()) return text::of("theme_once_a_turn");
  return item ? item->refusal : text::of("select_ability");
}

std::string ThemePanel::hintOf(const ThemeOption* item) const {
  if (item && !item->hint.empty()) return item->hint;
  return contents_.hint ? contents_.hint() : "";
}

void ThemePanel::refresh() {
  isStale_ = false;
  std::vector<ThemeOption> items = contents_.items();
  // Worked out even while the panel is shut, since the button's light depends on it.
  isUsable_ =
      std::ranges::any_of(items, [this](const ThemeOption& item) { return refusalOf(&item).empty(); });
  if (!isOpen() || isInUse_) return;
  if (items.empty()) return close();
  cards_.show(std::move(items));
  mark(cards_.selected());
  // Nobody rolls while the panel is open, and a message may have freed the button.
  if (stage_->main().IsOwnerTurn())
    stage_->_diceControl->ButtonLock(true, kind_ == SkillCardHud::EType::GameMapItem);
  filled();
}

// Refusal and hint exclude each other: the hint is blanked as soon as there is a reason.
void ThemePanel::mark(int index) {
  cards_.select(index);
  const ThemeOption* item = cards_.at(index);
  const std::string why = refusalOf(item);
  showPart(window_, "use_off", !why.empty());
  writePart(window_, "refusal", why);
  writePart(window_, "hint", why.empty() ? hintOf(item) : "");
}

// Looks at the items' own refusals only, as the general ones hit all alike. Refusals {"locked",
// "", ""} give 1; if all are locked, 0 is marked so that its reason can be read.
int ThemePanel::firstMarked(const std::vector<ThemeOption>& items) const {
  if (!contents_.use.send) return OptionCards::none;
  if (contents_.preselected) return contents_.preselected();
  const auto usable = std::ranges::find(items, std::string(), &ThemeOption::refusal);
  return usable == items.end() ? 0 : static_cast<int>(usable - items.begin());
}

// --- opening and closing

void ThemePanel::open() {
  if (isOpen() || isInUse_) return;
  // `refresh` below asks for the items a second time. Both calls have to list them in the same
  // order, or the index from `firstMarked` points to another card.
  const std::vector<ThemeOption> items = contents_.items();
  std::string why = contents_.refusalToOpen ? contents_.refusalToOpen() : "";
  if (why.empty() && items.empty()) why = text::of("theme_nothing_yet");
  if (!why.empty()) {
    if (button_) button_->say(why);
    return;
  }

  const ingame_main& main = stage_->main();
  SkillCardHud::of(main)->clearTheWay();
  SkillCardHud::of(main)->HudVisible(false);
  main.notes<MatchHolds>().isMapPanelOpen = true;
  board_ = BoardHold(main);
  // Must precede `refresh`, which fills no cards while the window is inactive.
  window_->setActive(true);
  refresh();
  mark(firstMarked(items));
  cards_.play("option_in");
  playClips(window_, "panel_in");
  SoundManager::PlayEffect("FX_Ingame_Card");
  backKey_ = BackButtonController::AddComponentEvent(*this, &ThemePanel::close, window_.get());
  // Who merely looks, outside the moment or after the use is spent, is not reported as using the
  // panel.
  if (isItsMoment() && !isSpent()) tell(Step::opened);
}

// Undoes what `open` took, but leaves out the status and the hand, because `use` hides the window
// and still needs both for the aim.
void ThemePanel::hide() {
  window_->setActive(false);
  stage_->main().notes<MatchHolds>().isMapPanelOpen = false;
  board_ = {};
  BackButtonController::Remove(std::exchange(backKey_, {}));
}

void ThemePanel::close() {
  // Makes repeated calls harmless: `update` calls this again and again after the end of the match,
  // and the status goes out once.
  if (!isOpen()) return;
  hide();
  tell(Step::closed);
  giveScreenBack();
}

// Unless the hand is busy with something else by now.
void ThemePanel::giveScreenBack() const {
  const auto hand = SkillCardHud::of(stage_->main());
  if (!hand->busy && !hand->VisibleSkillCard()) hand->HudVisible(true);
}

void ThemePanel::tell(Step step) const {
  const std::string status = contents_.status ? contents_.status(step) : "";
  if (!status.empty()) SendOnceInTurn_CG_SHARED_STATUS(*stage_, status);
}

// --- a use

engine::Routine ThemePanel::use() {
  const ThemeOption* item = cards_.at(cards_.selected());
  if (isInUse_ || !isOpen()) co_return;
  // Covers the null item too: with `send` set, `refusalOf` answers it with a text, so `item` can
  // be read below.
  if (!refusalOf(item).empty()) co_return playClips(window_, "panel_refused");
  const int32_t value = item->value;
  const std::string what = item->text;
  isInUse_ = true;
  co_await cards_.playTaken(cards_.selected());
  // The moment may have passed during the motion. `close` then does the reporting and returns the
  // screen, which leaves only the flag to reset; the same holds if a turn or popup closed the
  // window meanwhile.
  if (!isItsMoment()) close();
  if (!isOpen()) {
    isInUse_ = false;
    co_return;
  }
  hide();
  tell(Step::aims);
  const auto target = co_await aim(value, what);
  isInUse_ = false;
  isStale_ = true;
  // Giving up the aim costs nothing: only a target marks the turn's use as spent and makes the
  // button wait for the answer.
  if (target) {
    isUsed_ = true;
    contents_.use.send(value, *target);
    if (button_) {
      button_->flash();
      button_->awaitAnswer();
    }
  }
  tell(target ? Step::used : Step::givenUp);
  giveScreenBack();
}

engine::Task<std::optional<Aim>> ThemePanel::aim(int32_t value, std::string effect) const {
  const PanelUse& use = contents_.use;
  PickOptions options = use.pick ? use.pick() : PickOptions();
  options.effect = std::move(effect);
  return aimAt(stage_->main(), use.script ? use.script(value) : std::vector<SKILL_SCRIPT>(),
               std::move(options));
}

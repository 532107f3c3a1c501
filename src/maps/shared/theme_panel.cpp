#include "maps/shared/theme_panel.h"

#include "core/sound_manager.h"
#include "items/icons/item_parts.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/held_cards.h"
#include "match/core/match_holds.h"
#include "match/core/match_rules.h"
#include "match/pieces/dice_control.h"
#include "match/popups/ingame_popup_manager.h"
#include "text/text_of.h"

namespace {

const engine::ComponentClass<ThemePanel> registered{"ThemePanel"};

}  // namespace

engine::Ref<ThemePanel> ThemePanel::add(MatchStage& stage, const engine::Ref<ThemeButton>& button,
                                        PanelContents contents) {
  const auto made = ingame_popup_manager::of(stage.main()).AddToPanel("Prefab/" + contents.look);
  if (!made) return {};
  ThemePanel& panel = made->add<ThemePanel>();
  panel.stage_ = stage;
  panel.button_ = button;
  panel.contents_ = std::move(contents);
  panel.bind();
  return panel;
}

void ThemePanel::bind() {
  ingame_main& main = stage_->main();
  window_ = object().find("window");
  window_->setActive(false);
  writePart(window_, "title_text", contents_.title);
  showPart(window_, "btn_use", contents_.send != nullptr);
  cards_.bind(*this, [this](int index) {
    if (!isInUse_) mark(index);
  });
  cards_.leaveRoomForButtons(contents_.send != nullptr);
  items::onTap(*window_->findDeep("btn_use"), *this, [this] { start(use()); });
  for (const char* name : {"bg_black", "btn_close"})
    items::onTap(*window_->findDeep(name), *this, [this] {
      if (!isInUse_) close();
    });

  main.played.listen(*this, [this](const PACKET_GAME_BASE&) { isStale_ = true; });
  main.OnIngamePopupClose.listen(*this, [this](int32_t why) {
    if (why != Define::INAGEM_POPUP_CLOSE_TYPE::CLOSE) return;
    const auto hand = SkillCardHud::of(stage_->main());
    if (contents_.givesWay && isInUse_ && hand->busy == contents_.pick.kind) hand->OnClick_Cancel();
    close();
  });
  main.at<TurnBegan>(*this, [this](const TurnBegan& turn) {
    if (stage_->main().IsLocalPlayer(turn.playerID)) isUsed_ = false;
    if (contents_.givesWay) close();
  });
  main.OnIngameEvent.listen(*this, [this](int32_t event) {
    if (event == Define::INGAME_EVENT::RUN_MAP_ABILITY) close();
  });
  if (!button_) return;
  const engine::Ref<ThemePanel> self(this);
  button_->tapped = [self] { self->isOpen() ? self->close() : self->open(); };
  if (contents_.send)
    button_->isOn = [self, &main] {
      return self && self->isUsable_ && !self->isOpen() && areHandsFree(main);
    };
}

bool ThemePanel::isItsMoment() const {
  const ingame_main& main = stage_->main();
  const bool isAfterCard = restrictionNow(main) == SKILL_USE_RESTRICTIONS_TYPE::SUT_ALEADY_USE_SKILL &&
                           main.CurTurnPhase.get() == ingame_main::TURN_PHASE::SKILL_PHASE;
  return isMyMoment(main) || (contents_.mayFollowCard && isAfterCard);
}

void ThemePanel::update() {
  const bool isMine = isItsMoment();
  if (std::exchange(wasMyMoment_, isMine) != isMine || isStale_) refresh();
  if (stage_->main()._isGameEnd) close();
}

void ThemePanel::destroyed() {
  BackButtonController::Remove(backKey_);
  if (stage_ && isOpen()) stage_->main().state<MatchHolds>().isMapPanelOpen = false;
}

// --- what it shows -----------------------------------------------------------------------------------------

std::string ThemePanel::refusalOf(const ThemeOption* item) const {
  if (std::string why = contents_.refusal ? contents_.refusal() : ""; !why.empty()) return why;
  if (!contents_.send) return {};
  if (!isItsMoment()) return text::of(stage_->main().IsOwnerTurn() ? "theme_before_roll" : "b1203");
  if (contents_.isOncePerTurn && isUsed_) return text::of("theme_once_a_turn");
  return item ? item->refusal : text::of("select_ability");
}

void ThemePanel::refresh() {
  isStale_ = false;
  std::vector<ThemeOption> items = contents_.items();
  isUsable_ =
      std::ranges::any_of(items, [this](const ThemeOption& item) { return refusalOf(&item).empty(); });
  if (!isOpen() || isInUse_) return;
  if (items.empty()) return close();
  cards_.show(std::move(items));
  mark(cards_.selected());
  if (stage_->main().IsOwnerTurn())
    stage_->_diceControl->ButtonLock(true, contents_.pick.kind == SkillCardHud::EType::GameMapItem);
  filled();
}

void ThemePanel::mark(int index) {
  cards_.select(index);
  const ThemeOption* item = cards_.at(index);
  const std::string why = refusalOf(item);
  showPart(window_, "use_off", !why.empty());
  writePart(window_, "refusal", why);
  writePart(window_, "hint",
            !why.empty()                  ? ""
            : item && !item->hint.empty() ? item->hint
            : contents_.hint              ? contents_.hint()
                                          : "");
}

// --- opening and closing -----------------------------------------------------------------------------------

void ThemePanel::open() {
  if (isOpen() || isInUse_) return;
  const std::vector<ThemeOption> items = contents_.items();
  std::string why = contents_.refusalToOpen ? contents_.refusalToOpen() : "";
  if (why.empty() && items.empty()) why = text::of("theme_nothing_yet");
  if (!why.empty()) return button_ ? button_->say(why) : void();

  ingame_main& main = stage_->main();
  SkillCardHud::of(main)->clearTheWay();
  SkillCardHud::of(main)->HudVisible(false);
  main.state<MatchHolds>().isMapPanelOpen = true;
  window_->setActive(true);
  refresh();
  const auto usable =
      std::ranges::find_if(items, [](const ThemeOption& item) { return item.refusal.empty(); });
  mark(!contents_.send         ? OptionCards::none
       : contents_.preselected ? contents_.preselected()
       : usable == items.end() ? 0
                               : static_cast<int>(usable - items.begin()));
  cards_.play("option_in");
  playClips(window_, "panel_in");
  SoundManager::PlayEffect("FX_Ingame_Card");
  backKey_ = BackButtonController::AddComponentEvent(*this, &ThemePanel::close, window_.get());
  if (contents_.tellsOnlyIfUsable ? isUsable_ : isItsMoment()) tell(contents_.openStatus);
}

void ThemePanel::hide() {
  window_->setActive(false);
  stage_->main().state<MatchHolds>().isMapPanelOpen = false;
  BackButtonController::Remove(std::exchange(backKey_, {}));
}

void ThemePanel::close() {
  if (!isOpen()) return;
  hide();
  tell(contents_.closeStatus);
  giveScreenBack();
}

// Unless something else has taken it meanwhile.
void ThemePanel::giveScreenBack() const {
  const auto hand = SkillCardHud::of(stage_->main());
  if (!hand->busy && !hand->VisibleSkillCard()) hand->HudVisible(true);
}

void ThemePanel::tell(const std::string& status) const {
  if (!status.empty()) SendOnceInTurn_CG_SHARED_STATUS(*stage_, status);
}

// --- a use -------------------------------------------------------------------------------------------------

engine::Routine ThemePanel::use() {
  const ThemeOption* item = cards_.at(cards_.selected());
  if (isInUse_ || !isOpen()) co_return;
  if (!refusalOf(item).empty()) co_return playClips(window_, "panel_refused");
  const int32_t value = item->value;
  isInUse_ = true;
  co_await cards_.playTaken(cards_.selected());
  if (!isItsMoment()) close();
  if (!isOpen()) {
    isInUse_ = false;
    co_return;
  }
  hide();
  if (contents_.tellsCloseFirst) tell(contents_.closeStatus);

  PickOptions pick = contents_.pick;
  if (contents_.adaptPick) contents_.adaptPick(pick);
  std::vector<SKILL_SCRIPT> script;
  if (contents_.script) script = contents_.script(value);
  const auto aim = co_await aimAt(stage_->main(), std::move(script), std::move(pick));
  isInUse_ = false;
  isStale_ = true;
  if (aim) {
    isUsed_ = true;
    contents_.send(value, *aim);
    if (button_) button_->flash();
  }
  if (aim && !contents_.usedStatus.empty())
    tell(contents_.usedStatus);
  else if (!contents_.tellsCloseFirst)
    tell(contents_.closeStatus);
  giveScreenBack();
}

// The laboratory: both teams enrage Dr. X, who takes money into his safe; rest areas hand out items.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "items/icons/item_parts.h"
#include "maps/drx/drx_boss.h"
#include "maps/drx/rage_gauge.h"
#include "maps/shared/map_phase.h"
#include "maps/shared/theme_panel.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/effect_script.h"
#include "match/core/held_cards.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "match/hud/money_control.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/map_dive.h"
#include "net/messages/map_raid.h"
#include "net/messages/match_turn.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;
using text::format;
using Place = MatchStage::Place;
using Restriction = SKILL_USE_RESTRICTIONS_TYPE;

namespace {

const std::string templates = "Map_Block/map_instance/drx/";

// Stages Dr. X, his gauge, the alerts and the two panels from DrXModel. Apart from the step shown
// last it keeps no game state, so its listeners count on the model having taken in a message
// first.
class DrXPresenter : public MatchTheme {
 public:
  void created() override;

 private:
  const DrXModel& model() const { return main().state<DrXModel>(); }
  void showState();
  void addButton();
  void openPanel(const engine::Ref<ThemePanel>& panel) const;

  ThemeOption itemCard(int32_t itemType) const;
  std::vector<ThemeOption> ownItems() const;
  std::string refusalOfItems() const;
  std::vector<ThemeOption> rageSteps() const;
  std::string rageText(std::string_view kind, int32_t rageStep) const;

  Routine whenNothingIsDecided(P_GC_UPDATE_RAGE_GAUGE);
  Routine CoUpdateRageGauge(P_GC_UPDATE_RAGE_GAUGE);
  Routine CoShowAlert(P_GC_SHOW_POPUP p);
  Routine CoShowRageStepAlert(int32_t rageStep);
  void ShowUseRestAreaItemAlert(int32_t itemType);
  engine::Pending showAlert(const ThemeOption& what, float seconds);

  Routine playCommand(P_GC_EFFECT_SCRIPT p);
  Routine CoDrXMoveToBlock(int32_t blockId, int64_t moveMoney);

  engine::Ref<ingame_char_drx> drxChar_;
  engine::Ref<IngameGaugeDrX> ingameGaugeDrX_;
  engine::Ref<ThemeButton> button_;
  engine::Ref<ThemePanel> restItemPopup_, rageInfoPopup_;
  Place alert_;
  // The step that was last put on show. CoUpdateRageGauge compares it with the model's to tell a
  // new step from a mere change of the gauge.
  int32_t shownStep_ = DrX::RageNone;
};
const Theme<DrXPresenter> registered{MAP_ABILITY_TYPE::MAT_DRX, MAP_ABILITY_TYPE::MAT_DRX_EX};

void DrXPresenter::created() {
  // The name serves twice, as that of the child and as that of its prefab, so the two have to
  // match.
  const auto make = [](engine::Object& parent, const std::string& name) {
    return childFrom(parent, name, "Prefab/" + templates + name);
  };
  // Comes first, because the figure, the target effect and the mount of the gauge are all looked
  // up inside it.
  const Place home = childFrom(*stage()._goMapBG, "drx", "Prefab/" + templates + "DRX_HOME");
  drxChar_ = home->find("INGAME_CHARACTER_DRX")->add<ingame_char_drx>();
  drxChar_->Initialize(stage(), seasonOf(main()), home->find("eff_skill_target_block"));
  ingameGaugeDrX_ = make(*stage()._uiRoot, "INGAME_GAUGE_DRX")->add<IngameGaugeDrX>();
  ingameGaugeDrX_->Initialize(home->find("gauge_mount"), seasonOf(main()), RageStepValues(main()));
  alert_ = make(*stage()._uiRoot->find("AlwaysOnTop/Panel"), "INGAME_POPUP_ALERT_DRX");

  main().showState.listen(*this, &DrXPresenter::showState);
  // The gauge's message is held back here before it is handled and animated by the next listener
  // afterwards.
  main().before<P_GC_UPDATE_RAGE_GAUGE>(*this, &DrXPresenter::whenNothingIsDecided);
  main().after<P_GC_UPDATE_RAGE_GAUGE>(*this, &DrXPresenter::CoUpdateRageGauge);
  // Only the local player's own item makes the bag flash, and only if there is a bag.
  main().after<P_GC_GET_REST_AREA_ITEM>(*this, [this](const P_GC_GET_REST_AREA_ITEM& p) {
    if (!main().IsLocalPlayer(p.playerID) || !button_) return;
    button_->flash();
    SoundManager::PlayEffect("FX_Ingame_GiftGet");
  });
  // There is no test of the player here: the use of an item is announced whoever used it.
  main().after<P_GC_USE_REST_AREA_ITEM>(
      *this, [this](const P_GC_USE_REST_AREA_ITEM& p) { ShowUseRestAreaItemAlert(p.useRestAreaItemType); });
  onServerPopup(main(), P_GC_SHOW_POPUP::EPopup::DrX, *this, &DrXPresenter::CoShowAlert);
  main().after<P_GC_EFFECT_SCRIPT>(*this, &DrXPresenter::playCommand);
  main().at<DrXBuffChanges>(*this, [this](const DrXBuffChanges&) { drxChar_->showBuff(model().buff); });
  // A new turn changes only the number on the buff's alert. The alert itself is rebuilt when
  // DrXBuffChanges comes.
  main().after<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN&) { drxChar_->showTurns(model().buff); });
}

void DrXPresenter::showState() {
  // Set without an alert, so that the next gauge message with the same step doesn't announce it as
  // new.
  shownStep_ = model().RageStep;
  drxChar_->PlayRageStepAnimation(shownStep_);
  drxChar_->showBuff(model().buff);
  ingameGaugeDrX_->show(model());
  addButton();
  // Watchers get the figure and the gauge, but neither the panel of steps nor the tap that opens
  // it.
  if (main().IsWatcher()) return;
  rageInfoPopup_ = ThemePanel::add(stage(), {},
                                   {.look = templates + "INGAME_POPUP_STEP_INFO",
                                    .title = text::of(format("drx_rage_title_s{0}", seasonOf(main()))),
                                    .items = [this] { return rageSteps(); },
                                    .hint = [] { return text::of("drx_rage_hint"); }});
  // The signboard is part of the gauge, so the gauge must have been made in created() before this.
  items::onTap(*ingameGaugeDrX_->object().find("popup/btn_signboard"), *this, [this] {
    if (areHandsFree(main())) tapWithFreeHands(main(), [this] { openPanel(rageInfoPopup_); });
  });
}

// --- the items and the steps, as the panels list them

void DrXPresenter::addButton() {
  button_ = ThemeButton::addForViewer(stage(), "common/ico_bag");
  // Without a button no panel is made either; openPanel accepts the empty reference.
  if (!button_) return;
  restItemPopup_ = ThemePanel::add(
      stage(), button_,
      {.look = templates + "INGAME_POPUP_DRX_REST_AREA_ITEM",
       .title = text::of("drx_items_title"),
       .items = [this] { return ownItems(); },
       .use = {.refusal = [this] { return refusalOfItems(); },
               .worksDuringCard = true,
               .send = [](int32_t itemType, Aim) { NetworkProcess::Send_CG_USE_REST_AREA_ITEM(itemType); }}});
  button_->tapped = [this] { openPanel(restItemPopup_); };
  // Lit when the server allows the use of items and at least one restriction is not negative. With
  // -1, -1 and 0 the maximum is 0 and the button is lit; with -1 throughout it is not. ranges::max
  // needs at least one entry.
  button_->isOn = [this] {
    return model().EnableUseState == Restriction::SUT_ENABLE_USE &&
           std::ranges::max(model().RestAreaItemRestrictions) >= 0;
  };
}

void DrXPresenter::openPanel(const engine::Ref<ThemePanel>& panel) const {
  if (panel && !main().IsAutoPlay) panel->open();
}

// The text keys count items from 0 and the icons from 1: item 0 takes drx_rest_area_item_0 and
// rest_item_1. The description also depends on the season.
ThemeOption DrXPresenter::itemCard(int32_t itemType) const {
  return {.value = itemType,
          .title = text::of(format("drx_rest_area_item_{0}", itemType)),
          .text = text::of(format("drx_rest_area_item_desc_s{0}_{1}", seasonOf(main()), itemType)),
          .icon = format("Sprite/ingame_map/drx/rest_item_{0}", itemType + 1)};
}

// Lists each kind of item, including those the player has none of; these show x0 and a refusal.
std::vector<ThemeOption> DrXPresenter::ownItems() const {
  std::vector<ThemeOption> cards;
  for (int32_t itemType = 0; itemType < DrX::MaxRestAreaItem; ++itemType) {
    // The reference points into the vector and holds only until the next emplace_back, so it must
    // not be kept beyond this pass.
    ThemeOption& card = cards.emplace_back(itemCard(itemType));
    const int32_t count = model().RestAreaItemCount.at(itemType);
    const int32_t restriction = model().RestAreaItemRestrictions.at(itemType);
    card.note = format("x{0}", std::max(count, 0));
    // Having none outranks a restriction. A positive restriction adds its own explanation on a
    // second line, while a negative one leaves the general error alone.
    if (count < 1)
      card.refusal = text::of("cannot_apply_alert_desc");
    else if (restriction != Restriction::SUT_ENABLE_USE)
      card.refusal =
          text::of("ERROR_USE_ITEM") + (restriction > 0 ? '\n' + restrictionText(restriction) : "");
  }
  return cards;
}

// The first reason that applies is the one shown: another player's turn, then the dice phase, then
// an item already used this turn. An empty string means that nothing stands against it.
std::string DrXPresenter::refusalOfItems() const {
  if (!main().IsOwnerTurn()) return text::of("USE_MY_TURN");
  if (main().CurTurnPhase.get() == ingame_main::TURN_PHASE::DICE_PHASE) return text::of("toy_popup_nothing");
  return model().EnableUseState == Restriction::SUT_ALEADY_USE_SKILL ? text::of("drx_toast_one_per_turn")
                                                                     : "";
}

// Steps count from 0 and the text keys from 1: the name of step 0 in season 1 is
// drx_rage_step_name_s1_1.
std::string DrXPresenter::rageText(std::string_view kind, int32_t rageStep) const {
  return text::of(format("drx_rage_step_{0}_s{1}_{2}", std::string(kind), seasonOf(main()), rageStep + 1));
}

std::string faceOf(int32_t season, int32_t rageStep) {
  return format("drx/face_{0}", moodOf(season, rageStep));
}

std::vector<ThemeOption> DrXPresenter::rageSteps() const {
  std::vector<ThemeOption> cards;
  // A threshold's position in the list is its step, so the counter has to advance with each one.
  for (int32_t step = 0; const int32_t threshold : RageStepValues(main())) {
    // RageNone lies above the real steps, so without the first test a calm Dr. X would have
    // reached them all. At RageStep 1, steps 0 and 1 count as reached and later ones get a
    // refusal.
    const bool isReached = model().RageStep != DrX::RageNone && model().RageStep >= step;
    cards.push_back({.value = step,
                     .title = rageText("name", step),
                     .text = rageText("desc", step),
                     .icon = faceOf(seasonOf(main()), step),
                     .note = format("{0}%", threshold),
                     .refusal = isReached ? "" : text::of("theme_not_now")});
    ++step;
  }
  return cards;
}

// --- rage and alerts

Routine DrXPresenter::whenNothingIsDecided(P_GC_UPDATE_RAGE_GAUGE) {
  // Keeps the gauge from moving while a decision is still open in a popup.
  co_await ingame_popup_manager::of(main()).decided();
}

// The gauge fills first, then the alert runs its time, and only then does Dr. X change his mood.
Routine DrXPresenter::CoUpdateRageGauge(P_GC_UPDATE_RAGE_GAUGE) {
  co_await ingameGaugeDrX_->CoUpdateRageGauge(model().RageGauges, model().CurApplyTeam);
  const int32_t step = model().RageStep;
  // Stores the new step and compares the old one in a single go. From 0 to 1 the routine
  // continues; a further message with 1 ends here.
  if (std::exchange(shownStep_, step) == step) co_return;
  // Calming down to RageNone has no alert, but the figure's animation below still has to change.
  if (step != DrX::RageNone) co_await CoShowRageStepAlert(step);
  drxChar_->PlayRageStepAnimation(step);
}

Routine DrXPresenter::CoShowAlert(P_GC_SHOW_POPUP p) {
  enum Kind : int32_t { ofRageStep = 1, ofItem };
  // arg1 tells the kind and arg2 the step or the item. The alert of a step is waited for, that of
  // an item runs on by itself.
  if (p.arg1 == ofRageStep)
    co_await CoShowRageStepAlert(p.arg2);
  else if (p.arg1 == ofItem)
    ShowUseRestAreaItemAlert(p.arg2);
  else
    engine::logError(format("Unknown alert type: {0}", p.arg1));
}

Routine DrXPresenter::CoShowRageStepAlert(int32_t rageStep) {
  // Valid steps run from 0 to just below RageNone. Others have no texts or sounds and are only
  // logged.
  if (rageStep < 0 || rageStep >= DrX::RageNone)
    co_return engine::logError(format("there is no step of rage {0}", rageStep));
  SoundManager::PlayEffect(format("Raid_anger_level{0}", rageStep + 1));
  const ThemeOption outcry{.title = rageText("dialogue", rageStep),
                           .text = rageText("desc", rageStep),
                           .icon = faceOf(seasonOf(main()), rageStep)};
  co_await showAlert(outcry, 1.5f);
}

void DrXPresenter::ShowUseRestAreaItemAlert(int32_t itemType) {
  // The type comes from the server and is used to build text and icon names, so values outside the
  // known items stop here.
  if (itemType < 0 || itemType >= DrX::MaxRestAreaItem)
    return engine::logError(format("the rest areas have no item {0}", itemType));
  SoundManager::PlayEffect("FX_Ingame_Card");
  showAlert(itemCard(itemType), 2);
}

// Every alert is shown for its full time, whatever was shown before it.
engine::Pending DrXPresenter::showAlert(const ThemeOption& what, float seconds) {
  // Ends the countdown of the alert before, which would otherwise hide the new one too early, as
  // both share the same object.
  stop("alert");
  const engine::Pending over = start(util::DelayDeactive(alert_, seconds), "alert");
  writePart(alert_, "text_title", what.title);
  writePart(alert_, "text_sub", what.text);
  showThemeIcon(*alert_, what.icon);
  playClips(alert_->find("main"), "ingame_alert_in");
  return over;
}

// --- the server's commands

Routine DrXPresenter::playCommand(P_GC_EFFECT_SCRIPT p) {
  using enum Define::EFFECT_SCRIPT_TYPE::Type;
  // Each case waits for its animation, so the command ends when the animation does; showItems
  // returns at once.
  switch (p._effectType) {
    case EFFECT_DRX_MOVEMONEY:
      co_return co_await object().get<money_control>()->PlayMoveMoneyToTempleSafe(p.addValues[0]);
    // The block's id is read through numberOf, the money straight from addValues because it is
    // passed on as a 64-bit amount.
    case EFFECT_DRX_MOVEBLOCK:
      co_return co_await CoDrXMoveToBlock(numberOf(p, 0), p.addValues[1]);
    case EFFECT_DRX_TARGETALERT:
      co_return co_await drxChar_->CoActiveTargetEffect();
    // showItems draws the marks that switchItem has set in the model, so that listener has to run
    // before this one.
    case DRX_ACTIVE_REST_AREA_ITEM:
    case DRX_DEACTIVE_REST_AREA_ITEM:
      co_return ingameGaugeDrX_->showItems(model());
    default:
      break;
  }
}

Routine DrXPresenter::CoDrXMoveToBlock(int32_t blockId, int64_t moveMoney) {
  // Checked before he leaves, so an unknown block neither moves him nor any money.
  if (!stage().GetRegion(blockId))
    co_return engine::logError(format("[EFFECT_DRX_MOVEBLOCK] targetblock id {0} null", blockId));
  co_await drxChar_->CoMoveToBlock(stage().GetMount(blockId));
  co_await object().get<money_control>()->PlayMoveMoneyToTempleSafe(moveMoney);
  // The step is read after the raid, so a change of rage that came meanwhile shows in his mood on
  // return.
  co_await drxChar_->ReturnPosition(model().RageStep);
}

}  // namespace

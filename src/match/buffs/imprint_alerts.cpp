/*
 * Shows that an imprint has taken effect, either large in the middle of the screen or small on the
 * player's panel, and holds back what must wait for it. showImprint picks one of the two, plays
 * it, and then publishes an event. ImprintAlerts hears that event and finishes the block changes
 * it had promised to the model. Apart from this, the same view plays the alert of controlled
 * imprints in place of the player's buttons. A Refresh has to succeed before a Play, as it finds
 * the material that the texts and icons are taken from.
 */
#include "match/buffs/imprint_alerts.h"

#include "core/mlog.h"
#include "data/records/imprint_item_type.h"
#include "data/records/match_player.h"
#include "engine/broker.h"
#include "items/icons/item_parts.h"
#include "items/imprint_info.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_holds.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/pieces/dice_control.h"
#include "text/format.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using engine::Ref;
using engine::Routine;

namespace {

const engine::ComponentClass<IMPRINT_ALERT_HUD> onPanel{"IMPRINT_ALERT_HUD"};
const engine::ComponentClass<IMPRINT_ALERT_CENTER> inMiddle{"IMPRINT_ALERT_CENTER"};
const engine::ComponentClass<ImprintAlertController> controller{"ImprintAlertController"};
const engine::ComponentClass<ImprintControlAlert> control{"ImprintControlAlert"};
const engine::ComponentClass<ingame_alert_item_status_bubble> bubble{"ingame_alert_item_status_bubble"};

void showIcon(const engine::Object& alert, std::string_view part, const std::string& path) {
  // An alert without this part or without a texture on it is left as it is.
  if (const auto icon = util::GetComponent<widget::Texture>(alert, part)) icon->setPath(path);
}

template <class Alert>
Ref<Alert> onPanelOf(const MatchStage& stage, int64_t playerID, std::string_view path) {
  // Gives null for a player without a panel. On a panel, the component is added if the object at
  // the path does not have it yet.
  const auto hud = stage.GetHUD(playerID);
  return hud ? util::GetOrAddComponent<Alert>(*hud, path) : nullptr;
}

}  // namespace

// --- the alerts

bool ImprintAlert::Refresh(int32_t imprintID) {
  // An unknown imprint also overwrites the last one with null, so that a later Play shows nothing
  // instead of old contents.
  imprintMaterialInfo_ = imprintMaterial(imprintID);
  return imprintMaterialInfo_ != nullptr;
}

std::string ImprintAlert::iconPath() const {
  // Needs a Refresh that has succeeded, since the material is used without a test. The callers
  // here make that test first.
  return StringManager::GetTextureNameFromItemType(imprintItemType(*imprintMaterialInfo_),
                                                   imprintMaterialInfo_->id);
}

Routine IMPRINT_ALERT_HUD::Play(const MatchStage& stage) {
  if (!imprintMaterialInfo_) co_return;
  // Both grades get the icon, and the clip chosen below goes by rarity: 1 plays the first clip,
  // any other value the second.
  for (const char* part : {"back/grade_1", "back/grade_2"}) showIcon(object(), part, iconPath());
  writePart(object(), "text_01", strings().GetString(imprintMaterialInfo_->desc.str()));
  // The text of the lock button is off for exactly as long as the clip runs.
  stage._diceControl->SetLockBtnText(false);
  co_await util::DelayDeactiveByAnimation(
      object(), imprintMaterialInfo_->rare == 1 ? "ani_imprint_hud_1" : "ani_imprint_hud_2");
  stage._diceControl->SetLockBtnText(true);
}

bool IMPRINT_ALERT_CENTER::CanPlay() const {
  // The large alert is kept for imprints that are rare enough. One that lies on the threshold
  // still counts.
  return imprintMaterialInfo_ && imprintMaterialInfo_->rare >= _canPlayByRare;
}

Routine IMPRINT_ALERT_CENTER::Play(const MatchStage& stage) {
  if (!imprintMaterialInfo_) co_return;
  MatchHolds& holds = stage.main().notes<MatchHolds>();
  // Set before the clip and cleared after it, so that others can see from the notes that the match
  // is waiting for this alert.
  holds.IsPausedByImprintCenter = true;
  showIcon(object(), "center/icon", iconPath());
  writePart(object(), "text_01", strings().GetString(imprintMaterialInfo_->ingameDesc.str()));
  co_await util::DelayDeactiveByAnimation(object(), object().get<engine::ClipPlayer>()->defaultClip);
  holds.IsPausedByImprintCenter = false;
}

ImprintAlertController::Level ImprintAlertController::GetAnimationLevel(int32_t level) {
  // The level is turned into a letter first, and the letter into one of three bands. Other letters
  // give NONE, which GetAnimationObject takes as no preference.
  switch (items::imprintLetter(level)) {
    case 'G':
      return COMMON;
    case 'Y':
      return UNCOMMON;
    case 'B':
      return RARE;
    default:
      return NONE;
  }
}

Ref<IMPRINT_ALERT_CENTER> ImprintAlertController::GetAnimationObject(int32_t level) const {
  const Level band = GetAnimationLevel(level);
  // The children are told apart by the number of the band in their names. With NONE the first
  // child is taken, whatever its name, and if no name fits the result is null.
  for (const auto& child : object().allInChildren<IMPRINT_ALERT_CENTER>(true))
    if (band == NONE || child->object().name().find(std::to_string(band)) != std::string::npos) return child;
  return {};
}

bool ImprintAlertController::Refresh(int32_t imprintID, int32_t imprintLevel) {
  // The choice is kept for Play. It may be null, and then Refresh fails and Play returns at once.
  current_ = GetAnimationObject(imprintLevel);
  return current_ && current_->Refresh(imprintID);
}

Routine ImprintAlertController::Play(const MatchStage& stage) {
  if (!current_) co_return;
  object().setActive(true);
  co_await current_->Play(stage);
  object().setActive(false);
}

Routine ImprintControlAlert::CoActiveImprintControl(int32_t goodsControl, int32_t skillControl) {
  std::string clip;
  // Goods alone give B, skills alone R, and both together RB. With levels 2 for goods and 0 for
  // skills the clip is UI_Deduction_B, and with 0 and 0 it stays empty and nothing plays.
  if (skillControl != 0) clip = "UI_Deduction_R";
  if (goodsControl != 0) clip = skillControl != 0 ? "UI_Deduction_RB" : "UI_Deduction_B";
  MLog::Log(text::format("[ActiveImprintControl] {0}, {1} {2}", goodsControl, skillControl, clip));
  if (!clip.empty()) co_await util::DelayDeactiveByAnimation(object(), clip);
}

void ingame_alert_item_status_bubble::Init() {
  desc_->setActive(false);
  // The tap is taken by the parent, because the description itself is hidden at first and could
  // not be tapped.
  items::onTap(*desc_->parent(), *this, [this] { OnButton_ShowDesc(); });
}

void ingame_alert_item_status_bubble::OnButton_ShowDesc() {
  // A tap while the description is open does nothing, so it closes two seconds after it was opened
  // and is not kept open by more taps.
  if (!desc_->active()) start(util::DelayDeactive(*desc_, 2), "CloseDesc");
}

Ref<ImprintAlertController> prepareRareImprint(const MatchStage& stage, int32_t imprintID,
                                               int32_t imprintLevel) {
  const auto middle = childFrom(*stage._uiPopupPanel, "IMPRINT_ALERT_CENTER", "Prefab/IMPRINT_ALERT_CENTER");
  const auto center = middle ? middle->get<ImprintAlertController>() : nullptr;
  // Refresh comes before CanPlay, since the rarity is known only from the material it finds. Null
  // tells the caller to use the panel instead.
  return center && center->Refresh(imprintID, imprintLevel) && center->CanPlay() ? center : nullptr;
}

Routine showImprintOnPanel(const MatchStage& stage, int64_t playerID, int32_t imprintID) {
  const auto small = onPanelOf<IMPRINT_ALERT_HUD>(stage, playerID, "IMPRINT_SLOT/IMPRINT_ALERT_HUD");
  // A player without a panel or an imprint without material ends this quietly, and the caller goes
  // on to its event.
  if (small && small->Refresh(imprintID)) co_await small->Play(stage);
}

Routine showImprint(const MatchStage& stage, int64_t playerID, int32_t imprintID, int32_t imprintLevel) {
  if (const auto center = prepareRareImprint(stage, imprintID, imprintLevel))
    co_await center->Play(stage);
  else
    co_await showImprintOnPanel(stage, playerID, imprintID);
  // Published on both ways, even if no alert could be shown. Block changes that were put off would
  // otherwise keep waiting.
  engine::Broker::common().publish(EVENT_IMPRINT_DEFERRED_CHANGE_BLOCK{});
}

// --- when they are shown

namespace {

class ImprintAlerts : public engine::Component {
 public:
  void created() override;
  void destroyed() override { release(); }  // the model does not wait for a view that is gone

 private:
  Routine CoImprintControl(ImprintsControlled controlled);
  std::vector<Ref<engine::Object>> GetHudButtonList(const engine::Object& goHud) const;
  void release();

  Ref<MatchStage> stage_;
  // One entry for each block change that has been put off. The model waits on the other end until
  // release finishes it.
  std::vector<engine::Completion> deferredChangeBlock_;
};
const MatchView<ImprintAlerts> view{ViewOrder::imprintAlerts};

void ImprintAlerts::created() {
  stage_ = object().get<MatchStage>();
  const ingame_main& main = stage_->main();
  main.at<ImprintsControlled>(*this, &ImprintAlerts::CoImprintControl);
  main.at<ImprintTakesBlock>(*this, [this](const ImprintTakesBlock&) -> engine::Pending {
    // The model gets back the waiting end of a new entry, so its change of the block goes on only
    // after the alert.
    return deferredChangeBlock_.emplace_back();
  });
  engine::Broker::common().listen<EVENT_IMPRINT_DEFERRED_CHANGE_BLOCK>(
      *this, [this](const EVENT_IMPRINT_DEFERRED_CHANGE_BLOCK&) { release(); });
}

// The buttons that are shown now. The alert takes their place for a while.
std::vector<Ref<engine::Object>> ImprintAlerts::GetHudButtonList(const engine::Object& goHud) const {
  std::vector<Ref<engine::Object>> buttons;
  for (const std::string name : {"CharacterSkill_btn_point", "treasure_assistance_skill_card_btn",
                                 "guide_btn_point", "charm_btn_point"})
    buttons.push_back(stage_->_uiRoot->find("AnchorBottom/" + name));
  for (const char* name : {"scroll_btn_point", "scroll_btn_point_badge", "bubble_btn_point"})
    buttons.push_back(goHud.find(name));
  // Buttons that are missing or already hidden are dropped. The caller switches on everything in
  // this list afterwards, and would otherwise show buttons that were off before.
  std::erase_if(buttons, [](const auto& button) { return !button || !button->active(); });
  return buttons;
}

Routine ImprintAlerts::CoImprintControl(ImprintsControlled controlled) {
  const USER_PLAY_INFO& info = stage_->main().ExpectPlayer(controlled.playerID).PlayInfo();
  const auto alert =
      onPanelOf<ImprintControlAlert>(*stage_, controlled.playerID, "INGAME_UI_TURN_IMPRINT_CONTROL");
  // With both levels at zero there is no clip to play, so the buttons are not hidden either.
  if (!alert || (info._imprintControlLevelGoods == 0 && info._imprintControlLevelSkill == 0)) co_return;
  // The panel exists at this point, since onPanelOf gives an alert only for a player who has one.
  const auto buttons = GetHudButtonList(*stage_->GetHUD(controlled.playerID));
  for (const auto& button : buttons) button->setActive(false);
  co_await alert->CoActiveImprintControl(info._imprintControlLevelGoods, info._imprintControlLevelSkill);
  for (const auto& button : buttons)
    if (button) button->setActive(true);
}

void ImprintAlerts::release() {
  // The list is emptied before the first change is finished, so a second release finds nothing to
  // finish twice, and a change put off meanwhile goes into a new list.
  for (const engine::Completion& change : std::exchange(deferredChangeBlock_, {}))
    change.state()->finishLater();
}

}  // namespace

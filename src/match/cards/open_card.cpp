// The hand's open card, and how its use or an aim is cancelled.
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/cards/skill_buttons.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/match_rules.h"
#include "match/effects/toll_labels.h"
#include "match/pieces/dice_control.h"
#include "match/popups/block_info.h"
#include "match/popups/ingame_popup_manager.h"
#include "text/text_of.h"
#include "ui/back_button.h"

using EType = SkillCardHud::EType;

namespace {

std::string_view GetSkillCancelStringKey(EType type) {
  if (type == EType::Skill || type == EType::SchoolBadge || type == EType::StarWars) return "b1198";
  return type == EType::Camp ? "btn_dontuseeat" : "cancle_item";
}

bool putCardBack() {
  const auto hand = engine::World::current().findComponent<SkillCardHud>();
  if (!hand || !hand->VisibleSkillCard()) return false;
  if (hand->CurUseSkillCard) return true;  // the server has it already
  if (hand->busy)
    hand->OnClick_Cancel();
  else
    hand->Empty_Click();
  return true;
}
const BackKey backKey{BackKeyOrder::skillCard, putCardBack};

// For the items, charms and scrolls of maps. An aim that the server waits for can't be cancelled: it has no
// cancel bar.
bool cancelAim() {
  const auto hand = engine::World::current().findComponent<SkillCardHud>();
  if (!hand || !hand->busy) return false;
  if (hand->busy != EType::QuestScroll && !hand->isCancelBarShown()) return false;
  hand->OnClick_Cancel();
  return true;
}
const BackKey aimKey{BackKeyOrder::mapItem, cancelAim};

}  // namespace

// Cards can be opened while a badge is in use.
bool SkillCardHud::keepsCardsShut() const { return busy && busy != EType::SchoolBadge; }

bool SkillCardHud::isCharSkillAlertShown() const { return _goCharSkillAlert && _goCharSkillAlert->active(); }

void SkillCardHud::RollButtonLock(bool isLock) const { stage_->_diceControl->ButtonLock(isLock); }

bool SkillCardHud::holdsRoll() const {
  return visibleSkillCard_ && (inGame_->CurTurnPhase == ingame_main::TURN_PHASE::BEFORE_SKILL_PHASE ||
                               buttonOf(*visibleSkillCard_));
}

void SkillCardHud::holdRollForCard() const {
  RollButtonLock(true);
  SendOnceInTurn_CG_SHARED_STATUS(*stage_, "INGAME_STATUS_ALERT_SKILL_TRY");
}

void SkillCardHud::clearTheWay() const {
  inGame_->OnIngamePopupClose(Define::INAGEM_POPUP_CLOSE_TYPE::CLOSE);
}

void SkillCardHud::SetActiveEmptyClick(bool active) const {
  if (emptyClick_) emptyClick_->setActive(active);
}

void SkillCardHud::SetVisibleSkillCardObj(const Card& card) {
  if (visibleSkillCard_ && card) Empty_Click();
  visibleSkillCard_ = card;
  if (card) SetActiveEmptyClick(true);
  opened(card);
}

void SkillCardHud::Empty_Click() {
  if (const Card open = visibleSkillCard_) {
    SetVisibleSkillCardObj({});
    start(open->DisableSkillCard());
  }
  SetActiveEmptyClick(false);
  RollButtonLock(false);
}

// --- a use

void SkillCardHud::OnClick_Use(const Card& card) {
  useAsked(card);
  if (busy) bringForward(false);  // the board is needed now
}

engine::Routine SkillCardHud::PlayUse(Card card) {
  if (SkillButton* button = buttonOf(*card))
    co_await button->PlayAnim(card->card().IsActiveTransform() ? "btn_character_skill_use_transform"
                                                               : "btn_character_skill_use");
  else
    co_await card->PlayUse();
}

void SkillCardHud::CancelSkillCard(const Card& card) {
  if (SkillButton* button = buttonOf(*card)) button->PlayAnim("btn_character_skill_stand");
  card->CancelUse();
  if (!isShown_ && !buttonOf(*card)) card->object().setActive(false);
}

void SkillCardHud::OnClick_Cancel() {
  OnClickCancelDefault();
  RollButtonLock(false);
  if (const auto labels = object().get<TollLabels>()) labels->ShowBlockTollUIByDice(true);
}

void SkillCardHud::OnClickCancelDefault() {
  auto& popups = ingame_popup_manager::of(*inGame_);
  if (popups.CurPopupType() == INGAME_POPUP_TYPE::DICE_USE && popups.CurPopupObject())
    popups.CurPopupObject()->Cancel();
  if (busy == EType::QuestScroll) return busy.reset();
  if (!busy && !visibleSkillCard_ && !CurUseSkillCard) return Empty_Click();

  const std::optional<EType> dropped = std::exchange(busy, std::nullopt);
  SetActiveHudMySkillCancel(false);
  if (visibleSkillCard_) CancelSkillCard(visibleSkillCard_);
  if (const Card inUse = std::exchange(CurUseSkillCard, {}); inUse && inUse != visibleSkillCard_) {
    CancelSkillCard(inUse);
    start(inUse->DisableSkillCard());
  }
  Empty_Click();
  items::hide(_goSelectTargetAlert);
  cancelled(dropped);
  ProcessSkillCardActive();
}

void SkillCardHud::OnClick_ScrollCancel() {
  if (busy != EType::QuestScroll) return;
  busy.reset();
  RollButtonLock(false);
}

void SkillCardHud::SetActiveHudMySkillCancel(bool isActive, EType eType) {
  if (hudMySkillCancel_) hudMySkillCancel_->setActive(isActive);
  if (isActive) {
    writePart(hudMySkillCancel_, "label", text::of(GetSkillCancelStringKey(eType)));
    bringForward(false);
  }
}

void SkillCardHud::HudVisible(bool isVisible) {
  if (const auto labels = object().get<TollLabels>()) {
    labels->ShowBlockTollUIByDice(isVisible);
    if (!isVisible) labels->ShowBlockTollUI(false);
  }
  if (isVisible) {
    OnClickCancelDefault();
    return SetActiveHudMySkillCancel(false);
  }
  SetActiveEmptyClick(true);
  if (const auto info = object().get<BlockInfo>()) info->HideBlockInfoPopup();
  RollButtonLock(true);
}

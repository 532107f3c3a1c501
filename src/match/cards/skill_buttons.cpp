#include "match/cards/skill_buttons.h"

#include "core/saved.h"
#include "data/records/match_player.h"
#include "data/records/rows_character.h"
#include "items/owned/character.h"
#include "items/owned/equipping.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/cards/skill_card_hud.h"
#include "rules/league_limit.h"
#include "ui/awaited_motions.h"
#include "ui/template_class.h"
#include "widgets/panel.h"

using engine::Routine;
using Phase = ingame_main::TURN_PHASE;

namespace {

const TemplateClass<UIMessageCharSkill> character{"UIMessageCharSkill", "INGAME_BTN_CHARACTER_SKILL"};
const TemplateClass<UIMessageSupportSkill> support{"UIMessageSupportSkill", "INGAME_BTN_TREASURE_ASSISTANCE"};

const Saved<int> timesHinted{"CHARACTER_HIDDEN_CARD_ALERT"};
constexpr int mostHints = 4;

}  // namespace

// --- what both skills share

void SkillButton::Init(SkillCardHud& hand, const ingame_main& main, const Player& player) {
  hand_ = hand;
  main_ = main;
  myPlayer_ = player;
  items::onTap(*button_, *this, [this] { ToggleShowSkillCard(); });
  load();
  RefreshState();
}

void SkillButton::hold(std::shared_ptr<HeldCard> card, bool isReady) {
  if (card && card->row()) art_->setPath(cardArt(*card->row()));
  goActiveEffect_->setActive(isReady);
  if (!isReady || !card) return;
  constexpr int aboveTheHand = 36;
  if (!UIMsgSkillCard) UIMsgSkillCard = UIMessageSkillCard::make(*cardPlace_);
  UIMsgSkillCard->SetDepth(aboveTheHand);
  UIMsgSkillCard->ShowControls(true);
  UIMsgSkillCard->SetSkillData(myPlayer_.get(), std::move(card));
  UIMsgSkillCard->object().setActive(true);
}

void SkillButton::showUsed() {
  isShow_ = false;
  if (UIMsgSkillCard) UIMsgSkillCard->object().setActive(false);
  items::hide(goActiveEffect_, goTransform_);
}

bool SkillButton::showUsable() {
  goActiveEffect_->setActive(true);
  goTransform_->setActive(UIMsgSkillCard->card().IsActiveTransform());
  return UIMsgSkillCard->ProcessSkillCardActive();
}

engine::Pending SkillButton::PlayAnim(std::string_view anim) { return util::WaitAnimation(goRoot_, anim); }

void SkillButton::ToggleShowSkillCard() {
  if (UIMsgSkillCard && hand_->CurUseSkillCard == UIMsgSkillCard) return;  // the server has it
  endHint();
  if (const Refusal refusal = whyNotOpen()) return showAlert(refusal.message);
  if (!UIMsgSkillCard) return;
  if (isShow_ && hand_->VisibleSkillCard() == UIMsgSkillCard) return hand_->Empty_Click();
  if (isShow_) return Close();
  hand_->SetVisibleSkillCardObj(UIMsgSkillCard);
  isShow_ = true;
  const int32_t phase = main_->CurTurnPhase;
  if (main_->IsOwnerTurn() && (phase == Phase::BEFORE_SKILL_PHASE || phase == Phase::BEFORE_DICE_PHASE))
    hand_->holdRollForCard();
  UIMsgSkillCard->CancelUse();  // it may still look as it did after its last use
  PlayAnim("btn_character_skill_in");
  goRoot_->get<engine::ClipPlayer>()->sample("btn_character_skill_in", 0);
  UIMsgSkillCard->ProcessSkillCardActive();
  UIMsgSkillCard->ShowDescTooltipAfter(lengthOf(goRoot_, {"btn_character_skill_in"}));
}

void SkillButton::Close() {
  if (!std::exchange(isShow_, false)) return;
  UIMsgSkillCard->HideDescTooltip();
  PlayAnim("btn_character_skill_out");
}

void SkillButton::showAlert(const std::string& why) {
  if (why.empty()) return;
  alertText_->setText(why);
  if (!goAlert_->active()) start(DirectionShowAlert());
}

Routine SkillButton::DirectionShowAlert() {
  goAlert_->setActive(true);
  playClips(goAlert_, "common_popup_in");
  co_await engine::seconds(3);
  goAlert_->setActive(false);
}

void SkillButton::disabled() { goAlert_->setActive(false); }

// --- the character's

void UIMessageCharSkill::load() {
  goHiddenCardAlert_ = main_->object().get<MatchStage>()->_uiRoot->find("AnchorBottom/hiddencard_alert");
  mayHint_ = timesHinted < mostHints;
  UpdatePlayerInfo();
}

bool UIMessageCharSkill::isUsed() const { return myPlayer_->PlayInfo()._usedCharSkill; }

void UIMessageCharSkill::UpdatePlayerInfo() {
  const USER_ITEM_CHARACTER& worn = myPlayer_->EquipInfo().character;
  myCharLevel_ = Character::ExpToLevel(worn.iteminfo_char_ID, worn.grade, worn.exp);
  info_ = characterSkillOf(*myPlayer_);
  // A used one is held too: the server may give it back.
  hold(handOf(*main_, myPlayer_->PlayerID()).charSkill, info_ && myCharLevel_ >= info_->charLevel);
  object().setActive(!areCharactersBanned());
  Refresh_TurnEnhanceOrReinforceLevel();
}

void UIMessageCharSkill::RefreshState() {
  items::hide(goHiddenCardAlert_);
  if (areCharactersBanned()) return;
  if (!info_ || myPlayer_->Bankruptcy) return object().setActive(false);
  if (!UIMsgSkillCard) return;
  if (isUsed()) {
    count_->setText("0");
    return showUsed();
  }
  const bool isUsable = showUsable();
  if (goHiddenCardAlert_)
    goHiddenCardAlert_->setActive(isUsable && mayHint_ && hasGrade() && object().active());
  UIMsgSkillCard->SkillCardTurnEnhance(true, false);
}

bool UIMessageCharSkill::hasGrade() const {
  return mayCarryHiddenCard(myPlayer_->EquipInfo().character.grade);
}

void UIMessageCharSkill::endHint() {
  items::hide(goHiddenCardAlert_);
  if (std::exchange(mayHint_, false)) timesHinted.set(std::min(timesHinted + 1, mostHints));
}

Refusal UIMessageCharSkill::whyNotOpen() const {
  if (hand_->keepsCardsShut() || !info_) return Refusal::silent();
  if (!hasGrade()) return Refusal::toast("potential_alert_3");
  if (myCharLevel_ < info_->charLevel) return Refusal::toast("potential_alert_1");
  // `round` brings the skill back. Rounds are counted down.
  if (const int32_t round = myPlayer_->ReactiveCharSkillTurn; round > 0 && round < main_->_remainedCycle)
    return Refusal::toast("reactive_char_skill", round);
  return isUsed() ? Refusal::toast("potential_alert_2") : Refusal();
}

Routine UIMessageCharSkill::PlayChangeSkillFx() {
  co_await PlayAnim("btn_character_skill_change");
  changedSkillFx_->setActive(true);
  co_await util::DelayDeactiveByAnimation(changedSkillFx_, "flash");
}

void UIMessageCharSkill::Refresh_TurnEnhanceOrReinforceLevel() {
  counter_->setActive(false);
  if (countsTurns())
    SkillCardTurnEnhance(false);
  else
    SkillCardReinforceLevel(true);
}

void UIMessageCharSkill::SkillCardTurnEnhance(bool isTurnChange) {
  if (!countsTurns()) return;
  if (isUsed()) return count_->setText("0");
  count_->setText(std::to_string(UIMsgSkillCard->TurnEnhance()));
  counter_->setActive(true);
  if (!isTurnChange || !activeAndEnabled()) return;
  goTurnEnhanceEffect_->setActive(true);
  start(util::DelayDeactive(goTurnEnhanceEffect_, 1));
}

void UIMessageCharSkill::SkillCardReinforceLevel(bool isShow) {
  if (!countsLevels()) return;
  count_->setText(std::to_string(UIMsgSkillCard->card().parameter.reinforceLevel));
  SkillCardTurnEnhanceAndReinforceVisible(isShow);
}

void UIMessageCharSkill::SkillCardTurnEnhanceAndReinforceVisible(bool isVisible) {
  counter_->setActive(isVisible && (countsTurns() || countsLevels()));
}

// --- the helper's

void UIMessageSupportSkill::load() { hold(handOf(*main_, myPlayer_->PlayerID()).supportSkill, true); }

void UIMessageSupportSkill::RefreshState() {
  if (!UIMsgSkillCard || myPlayer_->Bankruptcy) return object().setActive(false);
  if (myPlayer_->PlayInfo()._usedSupportSkill) return showUsed();
  showUsable();
}

Refusal UIMessageSupportSkill::whyNotOpen() const {
  if (hand_->keepsCardsShut()) return Refusal::silent();
  return myPlayer_->PlayInfo()._usedSupportSkill ? Refusal::toast("skill_limit_raid") : Refusal();
}

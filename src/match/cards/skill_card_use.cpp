// A card in the player's fingers: whether it can be used, opening it, and its motions.
#include "app/game_global.h"
#include "core/sound_manager.h"
#include "data/records/skill_type.h"
#include "data/tables/data_manager.h"
#include "match/cards/card_reasons.h"
#include "match/cards/skill_buttons.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/card_moments.h"
#include "match/core/ingame_main.h"
#include "match/core/trial_stats.h"
#include "match/popups/dice_use_popup.h"
#include "match/popups/ingame_popup_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "widgets/make.h"
#include "widgets/panel.h"

using engine::Object;
using engine::Routine;
using Card = UIMessageSkillCard;
using Phase = ingame_main::TURN_PHASE;
using Restriction = SKILL_USE_RESTRICTIONS_TYPE;

namespace {

// Seconds. Opening uses it for the motion and for the delay of the tooltip, so that the tooltip
// comes after the card has arrived.
constexpr float moveTime = 0.2f;
constexpr int openDepth = 36;  // above the other cards and the alerts

void playCardSound() { SoundManager::Play({.soundName = "Sound/FX_Ingame_Card"}); }

}  // namespace

// --- whether it can be used

// The glow around the card. The skill of a character or a helper has none but that of its transformation.
const Object* Card::usableEffect() const {
  // Asked first, so a transformed card keeps this glow even when it is recommended too.
  if (card_->IsActiveTransform()) return &*transformEffect_;
  if (card_->kind != HeldCard::Kind::hand) return nullptr;
  return card_->isRecommend ? &*bestEffect_ : &*normalEffect_;
}

// Lights the one effect given and puts out the others; null puts out all three.
void Card::showEffect(const Object* which) {
  for (Object* effect : {&*normalEffect_, &*bestEffect_, &*transformEffect_})
    effect->setActive(effect == which);
}

// Asks the model for the result and shows it: the use button or the reason against it, the shade,
// the glow and the locks. A card that is disabled, without a match or hidden in the hand returns
// false before any of this, so its marks stay as they were.
bool Card::ProcessSkillCardActive() {
  const bool isAway = card_->kind == HeldCard::Kind::hand && !object().active();
  if (!isEnable_ || !match() || isAway) return false;
  UpdateDesc();
  const int32_t result = card_->GetResult(*match());
  const bool isUsable = result == Restriction::SUT_ENABLE_USE;
  btnUse_->setActive(isUsable);
  skillUseTip_->setActive(!isUsable);
  // Results up to this one take away the button without darkening the card.
  shade_->setActive(result > Restriction::SUT_ALEADY_USE_SKILL);
  if (!isUsable)
    tip_->setText(reasonText(*card_, skillOwner_.get(), result).value_or(text::of("card_rests")));

  showEffect(isUsable ? usableEffect() : nullptr);
  if (const ITEM_SKILLCARD* row = card_->row()) showWaterMark(*waterMark_, waterMarks_, *row);
  // A lock needs both its own restriction and turns that remain. Both locks read those turns from
  // the same field.
  const auto isLockedBy = [&](int32_t lock) {
    return card_->useRestriction == lock && card_->useRestrictSkillCardRemainTurnByImprint > 0;
  };
  imprintLockGo_->setActive(isLockedBy(Restriction::SUT_RESTRICT_REMAIN_TRUN_BY_SKILLCARD_IMPRINT));
  goSkillCardLock_->setActive(isLockedBy(Restriction::SUT_RESTRICT_REMAIN_TRUN_BY_GOODS));
  return isUsable;
}

void Card::ShowSkillState() {
  if (IsTurnEnhance())
    count_->setText(std::to_string(TurnEnhance()));  // a transformed card has grown further
  if (card_->type() == SKILL_TYPE::ST_MOTHER_NATURE_POWER) SkillCardTurnEnhance(true, true);
}

// Not lasting: the next ProcessSkillCardActive that gets past its first checks sets both again.
void Card::HideUseNotify() { items::hide(btnUse_, skillUseTip_); }

// --- opening and using

void Card::OnPress(bool isPressed) {
  // The card reacts when the finger is lifted, not when it comes down.
  if (!isEnable_ || isPressed) return;
  if (IsHistory) return ShowDescTooltip(true);
  if (IsDummy || card_->kind != HeldCard::Kind::hand || !object().active() || !hand()) return;
  if (hand()->keepsCardsShut() || hand()->isCharSkillAlertShown()) return;
  // This has to come before the opening below, or a second tap would open the card anew instead of
  // closing it. The hand's VisibleSkillCard() returns the open card, while the card's own opens
  // it.
  if (hand()->VisibleSkillCard().get() == this) return hand()->Empty_Click();
  VisibleSkillCard();
  if (IsTurnEnhance()) counter_->setActive(false);
}

// A tap on the strip of icons. On a card in the hand the strip is so small that the tap is for the card.
void Card::OnButton_btn_history_iconDesc() {
  // The controls are on while a card is open. The false passed on below means a lifted finger, so
  // OnPress takes it as a tap.
  if (isEnable_ && (IsHistory || controls_->active()))
    ShowDescTooltip(true);
  else
    OnPress(false);
}

void Card::VisibleSkillCard() {
  hand()->SetVisibleSkillCardObj(*this);
  // Outside this phase, or in another's turn, a card can be opened to read it without holding up
  // the roll.
  if (match()->IsOwnerTurn() && match()->CurTurnPhase == Phase::BEFORE_SKILL_PHASE) hand()->holdRollForCard();
  match()->server().noteClick(MatchServer::Click::card);
  object().get<widget::Panel>()->setDepth(openDepth);
  ShowControls(true);
  playCardSound();
  // Without a large place the card opens where it stands, and no tooltip follows.
  if (object().active() && LocationLarge) {
    MoveTo(LocationLarge, moveTime);
    ShowDescTooltipAfter(moveTime);
  }
  hand()->clearTheWay();
}

void Card::OnClick_Use() {
  if (!isEnable_ || IsDummy || !hand() || hand()->isCharSkillAlertShown()) return;
  const int32_t phase = match()->CurTurnPhase;
  // A card of the hand can be used in the skill phase alone; the skill of a character or helper
  // also just before the dice.
  if (phase != Phase::BEFORE_SKILL_PHASE &&
      (card_->kind == HeldCard::Kind::hand || phase != Phase::BEFORE_DICE_PHASE))
    return;
  match()->server().noteClick(MatchServer::Click::cardUse);
  // Using this card would take away the owner's dice control, so the player is asked first. If the
  // popup cannot be shown, nothing is used.
  const bool costsControl = skillOwner_ && skillOwner_->MicroCtrlValue > 0 &&
                            tables().IsRemoveDiceMicroCtrl(SkillID(), global().RoomInfo.roomStartTime);
  if (!costsControl) return ClickUseSkill();
  if (auto* popup = ingame_popup_manager::of(*match()).Show<popup_dice_use>(INGAME_POPUP_TYPE::DICE_USE))
    popup->Show(popup_dice_use::PopupType::USE_SKILL_IN_MICRO_CTRL, [self = engine::Ref<Card>(this)] {
      // The answer comes later, when the card or its owner may be gone.
      if (!self || !self->skillOwner_) return;
      self->match()->moment(DiceControlGivenUp{});
      self->ClickUseSkill();
    });
}

// The button goes first, so a second tap cannot ask twice. From here the hand passes the request
// on, and CancelUse brings the icons back if it is dropped.
void Card::ClickUseSkill() {
  hand()->SetActiveEmptyClick(false);
  btnUse_->setActive(false);
  ShowIcons(false);
  HideDescTooltip();
  hand()->OnClick_Use(*this);
}

// --- its features

// How much likelier than usual it comes again, or acts when drawn.
void Card::addChances(SkillCardFacts& facts) const {
  constexpr TrialStat chanceTrial{.ownUp = 9, .enemyDown = 10};
  if (!skillOwner_ || !match()) return;
  // One trial change counts for both chances. With a change of 5, an own infinity change of 3 and
  // a black change of 0, the card tells 8 and 5.
  const int64_t change = trialBalance(*match(), *skillOwner_, chanceTrial);
  facts.infinityProbChangeValue = static_cast<int32_t>(change + skillOwner_->PlayInfo()._infinityProbChange);
  facts.blackProbChangeValue = static_cast<int32_t>(change + skillOwner_->PlayInfo()._blackProbChange);
}

void Card::ShowDescTooltip(bool isLock) {
  // Removes the tooltip that is up and one still waiting for its delay, so two never hang on a
  // card.
  HideDescTooltip();
  SkillCardFacts told = facts();
  told.controlImprintLevel(imprintControlLevel());
  addChances(told);
  if (describeFeatures(told).empty()) return;
  descTooltip_ = widget::addTemplate(*tooltipPivot_, "Prefab/SKILLCARD_POPUP_DESC_TOOLTIP");
  if (!descTooltip_) return;
  descTooltip_->setLayer(tooltipPivot_->layer(), true);
  // One above the card's own panel: 37 for an open card, whose depth is 36.
  descTooltip_->getOrAdd<widget::Panel>().setDepth(object().get<widget::Panel>()->depth() + 1);
  auto& tooltip = descTooltip_->getOrAdd<POPUP_skillcard_popup_desc_tooltip>();
  // In the history it lies lower, below who played the card.
  engine::Object& beside = IsHistory ? skillDesc_->object() : *featuresSide_;
  tooltip._PopupInfo.arg = POPUP_skillcard_popup_desc_tooltip::ARG{std::move(told), beside, isLock};
  tooltip.OnInitialized();
}

void Card::ShowDescTooltipAfter(float delay) {
  HideDescTooltip();
  // The lambda takes what it needs as parameters because these live on in the routine. Captures
  // would die with the lambda when this method returns, long before the delay is over.
  const auto DelayShowDesc = [](Card& card, float delay) -> Routine {
    co_await engine::seconds(delay);
    co_await engine::nextFrame();  // the card has arrived by then
    card.ShowDescTooltip(false);
  };
  if (activeAndEnabled()) start(DelayShowDesc(*this, delay), "DelayShowDesc");
}

void Card::HideDescTooltip() {
  stop("DelayShowDesc");
  // The member is emptied before the object goes, so a second call finds nothing left to destroy.
  if (const Place tooltip = std::exchange(descTooltip_, {})) {
    tooltip->setActive(false);
    tooltip->destroy();
  }
}

void Card::disabled() {
  HideDescTooltip();
  goTurnEnhanceEffect_->setActive(false);
}

// --- moving

engine::Pending Card::MoveTo(const Place& anchor, float time) {
  // Ends the earlier motion, or both would pull at the card. That happens even without an anchor,
  // and the card then stays where it was.
  stop("move");
  if (!anchor) return {};
  // With no time, or on a card that cannot run a routine, it jumps to the place at once.
  if (time > 0 && activeAndEnabled()) return start(util::UIMoveTo(object(), anchor, time), "move");
  object().setScale(anchor->scale());
  object().setWorldRotation(anchor->worldRotation());
  object().setWorldPosition(anchor->worldPosition());
  return {};
}

Routine Card::PlayAnimation(std::string aniName) {
  // The card may be destroyed during the motion, so nothing of it is touched afterwards without
  // this check.
  const engine::Ref<Card> self(this);
  co_await util::WaitAnimation(object(), aniName);
  if (self) PlayEditionAnimation();
}

Routine Card::PlayUse() {
  // The sparks match the glow the card had when it was used. A transformed card shows the other
  // glow, so it gets the plain sparks.
  const bool isBest = bestEffect_->active();
  bestSparks_->setActive(isBest);
  sparks_->setActive(!isBest);
  waterMark_->setActive(false);
  co_await PlayAnimation(card_->IsActiveTransform() ? "ingame_skillcard_transform_usemine"
                                                    : "ingame_skillcard_use");
}

void Card::CancelUse() {
  object().setActive(true);
  ShowIcons(true);
  util::WaitAnimation(object(), "ingame_skillcard_normal");
}

// The match goes on meanwhile, and may need the view for the next card before this motion is over.
Routine Card::HudUseCardAnimation(int32_t hudIndex, bool isInfinity, bool useTransform) {
  // Holding the old card keeps its address from being reused, so comparing pointers tells reliably
  // whether the view has been given another card. If it has, the rest is skipped, or the new card
  // would be hidden.
  const std::shared_ptr<HeldCard> used = card_;
  std::string way = "use";
  if (useTransform) way = "transform";
  // Infinity wins the name over a transformation, though the transformation still plays
  // afterwards. For place 2 with both flags, the motion is
  // "ingame_skillcard_opponent_infinity_hud_02".
  if (isInfinity) way = "infinity";
  co_await PlayAnimation(text::format("ingame_skillcard_opponent_{0}_hud_0{1}", way, hudIndex));
  if (useTransform && card_ == used) co_await PlayTransform();
  if (card_ == used) object().setActive(false);
}

Routine Card::PlayTransform() {
  const std::shared_ptr<HeldCard> used = card_;
  co_await PlayAnimation("ingame_skillcard_transform_use_1");
  if (card_ != used) co_return;
  // The text changes between the two halves of the motion, and only if the view still shows the
  // same card.
  SetSkillTransformDesc();
  co_await PlayAnimation("ingame_skillcard_transform_use_2");
}

Routine Card::DisableSkillCard() {
  // The skill of a character or helper has a button instead of a place in the hand, so closing
  // that is all.
  if (SkillButton* button = hand() ? hand()->buttonOf(*this) : nullptr) co_return button->Close();
  if (!Location) co_return;
  SetDepth(depth_);
  ShowControls(false);
  playCardSound();
  HideDescTooltip();
  co_await MoveTo(Location, moveTime);
  // During the motion the card may have been opened again or disabled for its return; in both
  // cases the counter stays off.
  if (isEnable_ && IsTurnEnhance() && !controls_->active()) counter_->setActive(true);
}

Routine Card::coReturnSkillCardReset() {
  // Set first, so that touches are ignored from now on and DisableSkillCard does not bring the
  // counter back at its end.
  isEnable_ = false;
  if (hand()) hand()->SetActiveEmptyClick(false);
  HideUseNotify();
  showEffect(nullptr);
  counter_->setActive(false);
  // A hidden card has its state reset as well, but skips the motions.
  if (!object().activeInHierarchy()) co_return;
  co_await DisableSkillCard();
  co_await PlayAnimation("ingame_skillcard_rotation");
}

Routine Card::coReturnSkillCard() {
  HideUseNotify();
  co_await MoveTo(LocationCenterSmall, moveTime);
}

Routine Card::coShuffleSkillCard() {
  HideUseNotify();
  // The motion below does not go through MoveTo, so an earlier one has to be stopped here. The
  // card shrinks to half the scale of the centre place, and is hidden even if there is no such
  // place.
  stop("move");
  if (LocationCenterSmall)
    co_await util::UIMoveTo(object(), LocationCenterSmall->worldPosition(),
                            LocationCenterSmall->scale() * 0.5f, moveTime);
  object().setActive(false);
}

Routine Card::coChangeSkillCard(bool isAutoPlay) {
  HideUseNotify();
  // While the server plays, the time is 0 and the card jumps to its place.
  co_await MoveTo(Location, isAutoPlay ? 0 : moveTime);
}

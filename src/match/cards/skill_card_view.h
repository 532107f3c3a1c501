// One skill card in a match, on the template "Prefab/COMMON_SKILLCARD": a card of the hand, the skill of a
// character or a helper, or a card that is only shown.
//
//   auto& card = UIMessageSkillCard::makeDummy(parent);
//   card.SetSkillData(&player, {.skillId = 4, .parameter = defaultParameterOf(4)});
//   co_await card.PlayAnimation("ingame_skillcard_acqusition");
//
// Its routines run inside the caller's. It is a panel of its own: its depth orders it among the others.
#pragma once

#include "items/cards/card_tooltip.h"
#include "match/core/held_cards.h"
#include "ui/bound.h"

class SkillCardHud;

class UIMessageSkillCard : public engine::Component {
 public:
  using Place = engine::Ref<engine::Object>;

  static UIMessageSkillCard& make(engine::Object& parent);  // above the panel that it hangs in
  static UIMessageSkillCard& makeDummy(engine::Object& parent);

  bool IsDummy = false;    // only shown
  bool IsHistory = false;  // a tap tells its features
  bool UseIngameString = true;

  // --- what it shows
  void SetSkillData(const Player* skillOwner, HeldCard card);
  void SetSkillData(const Player* skillOwner,
                    std::shared_ptr<HeldCard> card);  // follows this card from now on
  void SetViewData();
  void ResetInitialize();  // empty and hidden, for the next card
  HeldCard& card() const { return *card_; }
  const std::shared_ptr<HeldCard>& held() const { return card_; }
  int32_t SkillID() const { return card_->skillId; }
  bool IsCharSkill() const { return card_->kind == HeldCard::Kind::character; }
  bool IsSupportSKill() const { return card_->kind == HeldCard::Kind::support; }
  bool IsTurnEnhance() const { return card_->startTurnEnhance != -1; }
  bool IsReinforce() const { return isReinforce_; }
  bool IsShowReinforceLevelWhenDraw = false;
  int32_t TurnEnhance() const;
  std::string ImprintControlLog() const;

  void UpdateDesc();
  std::string DescText() const { return skillDesc_->text(); }
  void SetDescText(const std::string& desc) { skillDesc_->setText(desc); }
  void SetSkillNormalDesc() { describe(false, TurnEnhance()); }
  void SetSkillTransformDesc() { describe(true, TurnEnhance()); }
  void SetCurrentTurnEnhance(int32_t turnCount);
  void SkillCardTurnEnhance(bool isTurnChange, bool isEffect);
  void Refresh_TurnEnhanceOrReinforceLevel();
  void UpdateReinforceLevel(int32_t reinforceLevel);
  void UpdateChargeShotValue(int64_t chargeValue);  // as it was when the card was used
  int FontSize() const;
  void SetFontSize(int size);
  void ShowIcons(bool on) { iconPlace_->setActive(on); }
  void DisableFramesChild();
  void SetDepth(int depth);

  // --- using it
  bool ProcessSkillCardActive();  // shows whether it can be used now, and answers that
  void ShowSkillState();          // when the server has told the card's state
  void HideUseNotify();
  void ShowControls(bool on) { controls_->setActive(on); }  // the use button, or why there is none
  void OnPress(bool isPressed);
  void VisibleSkillCard();  // opens it
  void OnClick_Use();
  void ShowDescTooltip(bool isLock);
  void ShowDescTooltipAfter(float delay);
  void HideDescTooltip();

  // --- moving
  Place Location, LocationLarge, LocationCenterSmall;
  engine::Pending MoveTo(const Place& anchor, float time);  // in place of any other move; at once if hidden
  engine::Routine PlayAnimation(std::string aniName);
  engine::Routine PlayUse();  // of a hand card: it goes up in sparks
  void CancelUse();           // shows it again as it was
  // Comes from the panel of who uses it to the middle, and goes. Panels count from 1.
  engine::Routine HudUseCardAnimation(int32_t hudIndex, bool isInfinity, bool useTransform);
  engine::Routine PlayTransform();  // it turns to its other face
  engine::Routine DisableSkillCard();
  engine::Routine coReturnSkillCardReset();
  engine::Routine coReturnSkillCard();
  engine::Routine coShuffleSkillCard();
  engine::Routine coChangeSkillCard(bool isAutoPlay);

  void disabled() override;

 private:
  const ingame_main* match() const;
  SkillCardHud* hand() const;
  void rest();
  void showEnchantment();
  void showFrames(const ITEM_SKILLCARD& row);
  void PlayEditionAnimation();
  void describe(bool transformed, int32_t turnEnhance);
  void OnButton_btn_history_iconDesc();
  void addChances(SkillCardFacts& facts) const;
  void updateChargeShot();
  const engine::Object* usableEffect() const;
  void showEffect(const engine::Object* which);
  void ClickUseSkill();
  SkillCardFacts facts() const;
  int32_t imprintControlLevel() const;

  std::shared_ptr<HeldCard> card_ = std::make_shared<HeldCard>();
  engine::Ref<const Player> skillOwner_;
  std::shared_ptr<SkillCard> skillCard_;  // the owner's copy, if there is one
  bool isEnable_ = true;                  // false on its way back to the deck
  bool isReinforce_ = false;
  bool isChargeFixed_ = false;
  int depth_ = 0;
  mutable engine::Ref<const ingame_main> main_;
  engine::Ref<ITEM_skillcard_icon> icon_;
  Place descTooltip_;

  using Part = Bound<engine::Object>;
  Part face_{this, "main"}, controls_{this, "controls"}, btnUse_{this, "controls/btn_use"};
  Part skillUseTip_{this, "controls/SB"}, iconPlace_{this, "main/skill_icon"};
  Bound<widget::Label> tip_{this, "controls/SB/txt_tip"};
  Bound<widget::Sprite> frame_{this, "main/img_SkillCard"}, back_{this, "main/img_skillcard_back"};
  Bound<widget::Texture> skillBG_{this, "main/img_skill_bg"};
  Bound<widget::Label> skillName_{this, "main/img_SkillCard/txt_name"};
  Bound<widget::Label> skillDesc_{this, "main/img_SkillCard/txt_desc"};
  Bound<widget::Label> skillEnchant_{this, "main/enchant/txt_enchant"};
  Bound<widget::Label> enchantTitle_{this, "main/enchant/enchant_title"};
  Part enchant_{this, "main/enchant"}, effectEnchant_{this, "main/eff_hologram"};
  Part frames_{this, "main/frames"}, goStar_{this, "main/frames/star"};
  Part transcend_{this, "main/frames/transcend"}, goEdition_{this, "main/eff_ranker_edition"};
  Bound<widget::Label> transcendLevel_{this, "main/frames/transcend/lb_step"};
  Bound<widget::Sprite> eventFrame_{this, "main/frames/event_frame"};
  Part waterMark_{this, "main/water_mark"};
  BoundList<widget::Texture> waterMarks_{this, "main/water_mark/pivot_0{1..4}/img"};
  Part counter_{this, "main/turnEnhance"}, goTurnEnhanceEffect_{this, "main/eff_turn_enhance"};
  Bound<widget::Label> count_{this, "main/turnEnhance/lb_count"};
  Part imprintLockGo_{this, "main/imprint_lock"}, goSkillCardLock_{this, "main/skillcard_lock"};
  Part normalEffect_{this, "main/EFFECT_CARD_ACTIVE"}, bestEffect_{this, "main/EFFECT_CARD_ACTIVE_BEST"};
  Part transformEffect_{this, "main/EFFECT_CARD_ACTIVE_TRANSFORM"};
  Part shade_{this, "main/shade"};  // while a rule bars the card, but not while it only waits for a turn
  Part sparks_{this, "skillcard_disappear"}, bestSparks_{this, "skillcard_disappear_yellow"};
  Part tooltipPivot_{this, "skill_desc_tooltip_pivot"}, featuresSide_{this, "main/features_side"};
};

inline constexpr std::string_view plainCardBack = "ingame_frame_bg_SkillCardDeck_001";
// Gives a card's back the design that the player has chosen for their deck, or else the plain one.
void dressCardBack(widget::Sprite& back, const Player* player);

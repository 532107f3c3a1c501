// The skills beside the hand: the character's own, and in a guild's raid the one that a helper has lent. Each
// is a button that holds one card.
#pragma once

#include "match/cards/skill_card_view.h"
#include "rules/refusal.h"

class SkillButton : public engine::Component {
 public:
  engine::Ref<UIMessageSkillCard> UIMsgSkillCard;

  void Init(SkillCardHud& hand, const ingame_main& main, const Player& player);
  bool IsShow() const { return isShow_; }  // the card is open
  virtual void RefreshState() = 0;
  void ToggleShowSkillCard();
  void Close();  // can be called at any time, also while the card may not be opened
  engine::Pending PlayAnim(std::string_view anim);

  void disabled() override;

 protected:
  virtual void load() = 0;
  virtual void endHint() {}  // the player has found the button
  virtual Refusal whyNotOpen() const = 0;
  void hold(std::shared_ptr<HeldCard> card, bool isReady);
  void showUsed();
  bool showUsable();

  engine::Ref<SkillCardHud> hand_;
  engine::Ref<const ingame_main> main_;
  engine::Ref<const Player> myPlayer_;
  Bound<engine::Object> goActiveEffect_{this, "ani_main/on/btn_character_skill/eff_character_skill"};

 private:
  void showAlert(const std::string& why);
  engine::Routine DirectionShowAlert();

  bool isShow_ = false;
  Bound<engine::Object> goRoot_{this, "ani_main"}, goAlert_{this, "ani_main/alert"};
  Bound<engine::Object> goTransform_{this, "transform"}, cardPlace_{this, "ani_main/skillcard_pivot/card"};
  Bound<engine::Object> button_{this, "ani_main/on/btn_character_skill"};
  Bound<widget::Texture> art_{this, "ani_main/on/btn_character_skill/art"};
  Bound<widget::Label> alertText_{this, "ani_main/alert/Label"};
};

class UIMessageCharSkill : public SkillButton {
 public:
  void UpdatePlayerInfo();  // also after a change of characters
  void RefreshState() override;
  engine::Routine PlayChangeSkillFx();
  void Refresh_TurnEnhanceOrReinforceLevel();
  void SkillCardTurnEnhance(bool isTurnChange);
  void SkillCardReinforceLevel(bool isShow);
  void SkillCardTurnEnhanceAndReinforceVisible(bool isVisible);

 private:
  void load() override;
  void endHint() override;
  Refusal whyNotOpen() const override;
  bool isUsed() const;
  bool hasGrade() const;
  bool countsTurns() const { return UIMsgSkillCard && UIMsgSkillCard->IsTurnEnhance(); }
  bool countsLevels() const { return UIMsgSkillCard && UIMsgSkillCard->IsShowReinforceLevelWhenDraw; }

  const CHARACTER_SKILL_INFO* info_ = nullptr;
  int32_t myCharLevel_ = 0;
  bool mayHint_ = false;  // a hint is for those who have hardly used such a skill
  engine::Ref<engine::Object> goHiddenCardAlert_;
  Bound<engine::Object> counter_{this, "turnEnhance"}, goTurnEnhanceEffect_{this, "eff_turn_enhance"};
  Bound<engine::Object> changedSkillFx_{this, "ani_main/on/btn_character_skill/eff_active_btn"};
  Bound<widget::Label> count_{this, "turnEnhance/lb_count"};
};

class UIMessageSupportSkill : public SkillButton {
 public:
  void RefreshState() override;

 private:
  void load() override;
  Refusal whyNotOpen() const override;
};

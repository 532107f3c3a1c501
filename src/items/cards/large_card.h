// The whole face of a skill card:
//
//   auto& card = ITEM_skillcard_large_list_new::at(*place);
//   card.Initialize(SkillCard::Create(id));
//   card._clickCb = ...;  // callbacks and the screen's own marks come after Initialize, which clears them
#pragma once

#include "engine/clip.h"
#include "items/cards/card_tooltip.h"
#include "text/skill_texts.h"
#include "ui/parts/drag_items.h"
#include "widgets/progress_bar.h"

// Any large card that can be dragged.
class ITEM_large_list : public GUIRuvDragDropItem {
 public:
  virtual void SetClear(bool /*flag*/) {}
  virtual bool GetBlind() const { return false; }
  virtual int32_t GetInfoID() const { return 0; }
  virtual std::string GetName() const { return {}; }
  virtual engine::Ref<engine::ClipPlayer> Animation() const { return {}; }
  virtual void RefreshScrollLabel() {}
};

// Called by the transcend clips at the moment when the step changes.
struct ITEM_skillcard_large_list_Event : engine::Component {
  std::function<void()> OnChangeTranscendLevel;
  void ChangeTranscendLevel() {
    if (OnChangeTranscendLevel) OnChangeTranscendLevel();
  }
};

class ITEM_skillcard_large_list_new : public ITEM_large_list {
 public:
  using Callback = std::function<void(ITEM_skillcard_large_list_new&)>;
  static constexpr const char* templatePath = "Prefab/SKILLCARD_LARGE_LIST_NEW";
  static ITEM_skillcard_large_list_new& at(engine::Object& place) {
    return items::placed<ITEM_skillcard_large_list_new>(place, templatePath);
  }

  Callback _clickCb, _clickLockPlusCb, _clickLockMinusCb;
  // --- set before Initialize
  std::optional<SkillCardDesc> UsedSkillParam;  // how the card was used in the running match
  int64_t recordedTime = -1;                    // the start of the past match as of which it is shown
  bool IsOnlyCardInfo = false;                  // the transform button opens no tooltip
  bool AdjustDescTooltipScale = false;

  using ITEM_large_list::Initialize;
  void Initialize(std::shared_ptr<SkillCard> skillCard, int32_t slotIndex, bool isRare);  // can be dragged
  virtual void Initialize(std::shared_ptr<SkillCard> skillCard);
  void RefreshInfo(const USER_ITEM_SKILL& skillInfo);
  const std::shared_ptr<SkillCard>& _skillCard() const { return card_; }
  int32_t GetInfoID() const override;
  std::string GetName() const override;
  engine::Ref<engine::ClipPlayer> Animation() const override { return object().get<engine::ClipPlayer>(); }

  // --- the screen's marks
  void SetNew(bool flag) { new_->setActive(flag); }
  void SetClear(bool flag) override { clear_->setActive(flag); }
  void SetBlind(bool flag) { blind_->setActive(flag); }
  bool GetBlind() const override { return blind_->active(); }
  void SetEquip(bool flag) { equip_->setActive(flag); }
  void SetSelected(bool flag);
  void SetDragHighlight(bool flag) { highlight_->setActive(flag); }
  void SetSelectCheck(bool isActive) { check_->setActive(isActive); }
  void SetColliderEnable(bool isEnable) { items::setTouchable(object(), isEnable); }
  void SetSpecialEffect();
  void PlayEdition(std::string nickName);
  void SetTurnEnhance(int32_t turnEnhance);
  void IsVisibleTurnEnhance(bool isVisible) { items::show(turnEnhance_, isVisible); }

  // --- locks
  bool IsLock() const;
  void SetLockInfo() { lock_->setActive(IsLock()); }
  void SetLockBtns(bool flag);
  void PlayLockAni(bool isLock);
  void SetBanLock(bool isActive);
  void SetRaidBanLock(bool isActive);
  void SetMultiBanLock();  // shows one mark for both locks; call it after the two above

  // --- enchanting and transcending
  void ShowEnchantGauge(bool flag);
  void showEnchantAbility(bool isShown);
  void SetTranscendLevelLabel(std::string_view level) { step_->setText(level); }
  void PlayAnimation_TranscendLevel1() { playTranscend("skill_transend_star_up_first"); }
  void PlayAnimation_TranscendLevel2To30Ani() { playTranscend("skill_transend_star_up"); }
  void SetTranscendFrame(int32_t id) { showTranscendFrame(*customFrame_, id); }

  // --- features
  ITEM_skillcard_icon& _icon() const {
    return items::placed<ITEM_skillcard_icon>(*iconPlace_, "Prefab/SKILLCARD_ICON");
  }
  void SetIcons();
  void SetActiveIcon(bool flag) { _icon().object().setActive(flag && _icon().HasIcon()); }
  void ShowIconDesc(bool isLock) { _icon().ShowDesc(isLock); }
  void HideIconDesc() { ITEM_skillcard_icon::HideDesc(); }
  void ShowTooltipDescLeft() { toward_ = TooltipSide::left; }
  void ShowTooltipDescRight() { toward_ = TooltipSide::right; }
  TooltipSide::Type ShowToolTipToward() const { return toward_; }
  void SetShowTransform(bool isShowTransform);
  void SetShowTransformAndButton(bool isShowTransform);
  void ActiveTransformBtn(bool isActive);

  void InitComponent() override;
  void OnFinishMoveSpring() override { SetDragHighlight(false); }
  void ProcessOnDragDropRelease(GUIRuvDragDropItem* targetItem) override;
  void disabled() override;

 protected:
  void onClone(engine::Object& original) override;

  const ITEM_SKILLCARD& row() const;
  virtual void SetInfo();
  void showDescription();
  void showSeasonOrImprint();
  void showGauge();
  void showTransformFace();
  void toggleTransform();
  void playTranscend(std::string_view clip);
  engine::Routine flipAbility();
  engine::Routine playLock(bool isLock);

  using Part = items::Part;
  Bound<widget::Label> lblName_{this, "name"}, lblDesc_{this, "text"}, step_{this, "transcend/lb_step"};
  Bound<widget::Texture> art_{this, "IMG_SKILL"}, craftArt_{this, "craft/IMG_SKILL_CRAFT"};
  Bound<widget::Sprite> frame_{this, "frame"}, customFrame_{this, "custom_frame"}, season_{this, "season"};
  Bound<widget::Label> seasonNumber_{this, "season/label_season"};
  Part craft_{this, "craft"}, stars_{this, "star"}, transcend_{this, "transcend"},
      iconPlace_{this, "skill_icon"};
  Part imprint_{this, "imprint"}, imprintEffect_{this, "eff_imprint"}, waterMark_{this, "water_mark"};
  Bound<widget::Texture> imprintIcon_{this, "imprint/icon"};
  Bound<widget::Label> imprintLevel_{this, "imprint/num"};
  BoundList<widget::Texture> waterMarks_{this, "water_mark/pivot_0{1..4}/img"};
  Part exp_{this, "enchant/exp"}, ability_{this, "enchant/ability"}, abilityEffect_{this, "eff_hologram"};
  Part gaugeBack_{this, "enchant/bg_gauge"}, plainBack_{this, "enchant/bg"};
  Bound<widget::ProgressBar> gauge_{this, "enchant/exp/gauge"};
  Bound<widget::Texture> material_{this, "enchant/exp/material"};
  Bound<widget::Sprite> glow_{this, "enchant/exp/glow"}, stone_{this, "enchant/exp/stone"};
  Bound<widget::Label> abilityTitle_{this, "enchant/ability/title"},
      abilityLine_{this, "enchant/ability/ability"};
  Part lock_{this, "lock/lock_on"}, lockButton_{this, "lock/btns/btn_lock_on"},
      unlockButton_{this, "lock/btns/btn_lock_off"};
  Part expeditionLock_{this, "lock_expedition"}, banLock_{this, "lock_tournament"},
      raidLock_{this, "lock_guildraid"}, multiLock_{this, "lock_multi"};
  Part edition_{this, "eff_ranker_edition"}, rare_{this, "frame_rare_grade"};
  Part sixStar_{this, "eff_6star"}, black_{this, "eff_6star_black"}, infinity_{this, "eff_6star_infinity"};
  Part transformButton_{this, "btn_detail"}, normalFace_{this, "btn_detail/normal"},
      transformFace_{this, "btn_detail/transform"}, transformEffect_{this, "eff_transform"};
  Part turnEnhance_{this, "turn_enhance", mayBeMissing};
  Bound<widget::Label> turnEnhanceCount_{this, "turn_enhance/lb_count", mayBeMissing};
  Part blind_{this, "blind"}, equip_{this, "equip"}, selected_{this, "selected"},
      highlight_{this, "highlight"}, clear_{this, "clear"}, new_{this, "new"}, check_{this, "select_check"};

  std::shared_ptr<SkillCard> card_;
  std::string nickName_;
  TooltipSide::Type toward_ = TooltipSide::withMoreRoom;
  bool isRare_ = false, isShowTransform_ = false;
  bool isFlipping_ = false, isPingpong_ = true;
};

// A card of the deck, with its text. Template "Prefab/EQUIP_SKILLCARD". Nothing in the game uses it: take
// ITEM_skillcard_large_list_new.
class GUIEquipSkillCard : public engine::Component {
 public:
  void Initialize(const SkillCard& skillCard);
  void SetActiveArrow(bool on) { goArrow_->setActive(on); }

 private:
  BoundList<engine::Object> stars_{this, "{2..5}star"};
  items::Part goArrow_{this, "ico_arrow"};
  Bound<widget::Texture> texImg_{this, "IMG_SKILL"};
  Bound<widget::Label> lblName_{this, "name"}, lblDesc_{this, "text"};
};

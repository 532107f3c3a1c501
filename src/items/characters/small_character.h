// The small cell of a character, wherever the lobby lists them.
#pragma once

#include "items/characters/grade_widgets.h"
#include "items/owned/character.h"
#include "ui/parts/drag_items.h"

// A screen that derives from it hears of the cells dropped inside it.
struct CharacterDropHost {
  virtual void OnItemDrop(GUIRuvDragDropItem& origin, GUIRuvDragDropItem* target) = 0;

 protected:
  ~CharacterDropHost() = default;
};

class ITEM_character_small_list : public GUIRuvDragDropItem {
 public:
  enum class State { NORMAL, EQUIP, SELECT, UPGRADE_SELECT };
  static constexpr const char* templatePath = "Prefab/CHARACTER_SMALL_LIST";
  static ITEM_character_small_list& at(engine::Object& place) {
    return items::placed<ITEM_character_small_list>(place, templatePath);
  }

  bool ShowEffect = true;

  using GUIRuvDragDropItem::Initialize;
  void Initialize(Type type, std::shared_ptr<Character> character, int32_t slotIndex, bool isRare);
  void InitializeItem(std::shared_ptr<Character> character, bool isRare = false);  // without dragging
  // Stands for any character of that level and grade.
  void Initialize(Type type, int32_t level, int32_t grade, int32_t slotIndex);
  const std::shared_ptr<Character>& _character() const { return character_; }

  void SetState(State state);
  State state() const { return state_; }
  void SetBlind(bool flag) {
    SetOnlyBlind(flag);
    items::setTouchable(object(), !flag);
  }
  void SetOnlyBlind(bool flag) { goFrameBlind_->setActive(flag); }
  void SetNoHave(bool flag) {
    SetOnlyBlind(flag);
    goNoHave_->setActive(flag);
  }
  void SetEvolve(bool flag, bool isTranscend);
  void SetLockMessage(bool showMessage, bool isLockOnMessage);
  void PlayLockAni(bool isLock);
  void SetExpeditionLock(const Character* character, bool isActive);
  void SetBanLock(const Character* character, bool isActive);
  void SetRaidBanLock(const Character* character, bool isActive);
  void SetActive(bool flag) {
    goPivot_->setActive(flag);
    setEnabled(flag);
  }
  bool GetActive() const { return goPivot_->active(); }
  void SetActiveStarInfo(bool flag) { goStarInfo_->setActive(flag); }
  void SetActiveLevel(bool flag) { goLv_->setActive(flag); }
  void SetActiveLock(bool flag) { goLockOn_->setActive(flag); }
  void SetActiveHighGradeFrame(bool flag);
  void SetOffHighGradeFrame() {
    highGrade_->setActive(false);
    goFrameNormal_->setActive(true);
  }
  void SetClickCb(std::function<void(ITEM_character_small_list&)> action) { clickCb_ = std::move(action); }
  // Tells how long the character still rests after a mini-game. `go` is hidden when that is over.
  void StartCheckMinigameTime(engine::Object& go, widget::Label& label);

  // --- as a slot of the hard-core mode
  void InitializeHardcoreSlotEnhance(int32_t slotEnhanceLv, std::shared_ptr<Character> character);
  void InitializeHardcoreSlotEquip(int32_t slotEnhanceLv, int32_t charId, int32_t charGrade);
  void SetHardcoreSlotEnhance(int32_t slotEnhanceLv);
  void SetHardcoreSlotEquip(int32_t slotEnhanceLv) {
    hardcoreSlotEnhanceEquipInfo_.SetEquipInfo(slotEnhanceLv);
  }
  void SetSelectHardcoreSlotEnhance(bool flag) { hardcoreSlotEnhanceEquipInfo_.SetSelect(flag); }
  void SetSelectHardcoreSlotEquip(bool flag) { goHardcoreSelect_->setActive(flag); }
  void SetDimHardcoreSlotEquip(bool flag) { items::show(goHardcoreDim_, flag); }
  void DirectionHardcoreSlotLvUp() { hardcoreSlotEnhanceEquipInfo_.playLevelUp(); }

  void InitComponent() override;
  void ProcessOnDragDropRelease(GUIRuvDragDropItem* targetItem) override;

 protected:
  void onClone(engine::Object& original) override;

 private:
  void showFrame(CharacterHighGradeFrame::ARG arg);
  engine::Routine CoPlayLockAni(bool isLock);
  engine::Routine CheckMinigameTime(engine::Ref<engine::Object> go, engine::Ref<widget::Label> label);

  using Part = items::Part;
  Part goPivot_{this, "pivot"}, goFrameNormal_{this, "pivot/frame_normal"},
      goFrameEvolve_{this, "pivot/frame_evolve"}, goFrameEquip_{this, "pivot/frame_equip"},
      goFrameSelect_{this, "pivot/frame_select"}, goFrameBlind_{this, "pivot/black_cover"};
  Part highGrade_{this, "pivot/frame_high_grade"}, rareGrade_{this, "pivot/frame_rare_grade"};
  Part goNoHave_{this, "pivot/no_charcter_text"}, goStateNew_{this, "pivot/state_new"},
      goStateEquip_{this, "pivot/state_equip"}, goStateUpgradeSelect_{this, "pivot/state_upgrade_select"};
  Part goLockOn_{this, "pivot/lock/lock_on"}, goLockOnMessage_{this, "pivot/lock/lock_on_message"},
      goLockOffMessage_{this, "pivot/lock/lock_off_message"};
  Part goLv_{this, "pivot/Lv"}, goStarInfo_{this, "pivot/star_info"}, stars_{this, "pivot/star_info/PI_STAR"},
      goHiddenCard_{this, "pivot/icon_hiddencard"};
  Part goExpeditionLock_{this, "pivot/lock_expedition"}, goBanLock_{this, "pivot/lock_tournament"},
      goRaidLock_{this, "pivot/lock_guildraid"};
  Part goHardcoreSelect_{this, "select"}, goHardcoreDim_{this, "Dim", mayBeMissing};
  Bound<widget::Texture> texImg_{this, "pivot/img_char/img"};
  Bound<widget::Label> lblLevel_{this, "pivot/Lv/level"}, lblName_{this, "pivot/name"},
      evolveText_{this, "pivot/frame_evolve/Label"};
  Bound<widget::Sprite> spGradeBox_{this, "pivot/box_grade"}, spBlackStone_{this, "pivot/char_stone"};
  HARDCORE_SLOT_ENHANCE_EQUIP_INFO hardcoreSlotEnhanceEquipInfo_{this, "pivot/slot_grade"};

  std::shared_ptr<Character> character_;
  std::function<void(ITEM_character_small_list&)> clickCb_;
  State state_ = State::NORMAL;
  bool isRare_ = false;
};

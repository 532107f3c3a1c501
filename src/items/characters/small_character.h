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

  bool ShowEffect_ = true;

  using GUIRuvDragDropItem::Initialize;
  void Initialize(Type type, std::shared_ptr<Character> character, int32_t slotIndex, bool isRare);
  void InitializeItem(std::shared_ptr<Character> character, bool isRare = false);  // without dragging
  void Initialize(Type type, int32_t level, int32_t grade, int32_t slotIndex);     // any such character
  const std::shared_ptr<Character>& _character() const { return character_; }

  void SetState(State state);
  State state() const { return state_; }
  void SetBlind(bool flag) { SetOnlyBlind(flag), items::setTouchable(object(), !flag); }
  void SetOnlyBlind(bool flag) { _goFrameBlind->setActive(flag); }
  void SetNoHave(bool flag) { SetOnlyBlind(flag), _goNoHave->setActive(flag); }
  void SetEvolve(bool flag, bool isTranscend);
  void SetLockMessage(bool showMessage, bool isLockOnMessage);
  void PlayLockAni(bool isLock);
  void SetExpeditionLock(const Character* character, bool isActive);
  void SetBanLock(const Character* character, bool isActive);
  void SetRaidBanLock(const Character* character, bool isActive);
  void SetActive(bool flag) { _goPivot->setActive(flag), setEnabled(flag); }
  bool GetActive() const { return _goPivot->active(); }
  void SetActiveStarInfo(bool flag) { _goStarInfo->setActive(flag); }
  void SetActiveLevel(bool flag) { _goLv->setActive(flag); }
  void SetActiveLock(bool flag) { _goLockOn->setActive(flag); }
  void SetActiveHighGradeFrame(bool flag);
  void SetOffHighGradeFrame() { _highGrade->setActive(false), _goFrameNormal->setActive(true); }
  void SetClickCb(std::function<void(ITEM_character_small_list&)> action) { _clickCb = std::move(action); }
  void StartCheckMinigameTime(engine::Object& go, widget::Label& label);

  // --- as a slot of the hard-core mode
  void InitializeHardcoreSlotEnhance(int32_t slotEnhanceLv, std::shared_ptr<Character> character);
  void InitializeHardcoreSlotEquip(int32_t slotEnhanceLv, int32_t charId, int32_t charGrade);
  void SetHardcoreSlotEnhance(int32_t slotEnhanceLv);
  void SetHardcoreSlotEquip(int32_t slotEnhanceLv) {
    _hardcoreSlotEnhanceEquipInfo.SetEquipInfo(slotEnhanceLv);
  }
  void SetSelectHardcoreSlotEnhance(bool flag) { _hardcoreSlotEnhanceEquipInfo.SetSelect(flag); }
  void SetSelectHardcoreSlotEquip(bool flag) { _goHardcoreSelect->setActive(flag); }
  void SetDimHardcoreSlotEquip(bool flag) { items::show(_goHardcoreDim, flag); }
  void DirectionHardcoreSlotLvUp() { _hardcoreSlotEnhanceEquipInfo.playLevelUp(); }

  void InitComponent() override;
  void ProcessOnDragDropRelease(GUIRuvDragDropItem* targetItem) override;

 protected:
  void onClone(engine::Object& original) override;

 private:
  void showFrame(CharacterHighGradeFrame::ARG arg);
  engine::Routine CoPlayLockAni(bool isLock);
  engine::Routine CheckMinigameTime(engine::Ref<engine::Object> go, engine::Ref<widget::Label> label);

  using Part = items::Part;
  Part _goPivot{this, "pivot"}, _goFrameNormal{this, "pivot/frame_normal"},
      _goFrameEvolve{this, "pivot/frame_evolve"}, _goFrameEquip{this, "pivot/frame_equip"},
      _goFrameSelect{this, "pivot/frame_select"}, _goFrameBlind{this, "pivot/black_cover"};
  Part _highGrade{this, "pivot/frame_high_grade"}, _rareGrade{this, "pivot/frame_rare_grade"};
  Part _goNoHave{this, "pivot/no_charcter_text"}, _goStateNew{this, "pivot/state_new"},
      _goStateEquip{this, "pivot/state_equip"}, _goStateUpgradeSelect{this, "pivot/state_upgrade_select"};
  Part _goLockOn{this, "pivot/lock/lock_on"}, _goLockOnMessage{this, "pivot/lock/lock_on_message"},
      _goLockOffMessage{this, "pivot/lock/lock_off_message"};
  Part _goLv{this, "pivot/Lv"}, _goStarInfo{this, "pivot/star_info"}, stars_{this, "pivot/star_info/PI_STAR"},
      _goHiddenCard{this, "pivot/icon_hiddencard"};
  Part _goExpeditionLock{this, "pivot/lock_expedition"}, _goBanLock{this, "pivot/lock_tournament"},
      _goRaidLock{this, "pivot/lock_guildraid"};
  Part _goHardcoreSelect{this, "select"}, _goHardcoreDim{this, "Dim", mayBeMissing};
  Bound<widget::Texture> _texImg{this, "pivot/img_char/img"};
  Bound<widget::Label> _lblLevel{this, "pivot/Lv/level"}, _lblName{this, "pivot/name"},
      evolveText_{this, "pivot/frame_evolve/Label"};
  Bound<widget::Sprite> _spGradeBox{this, "pivot/box_grade"}, _spBlackStone{this, "pivot/char_stone"};
  HARDCORE_SLOT_ENHANCE_EQUIP_INFO _hardcoreSlotEnhanceEquipInfo{this, "pivot/slot_grade"};

  std::shared_ptr<Character> character_;
  std::function<void(ITEM_character_small_list&)> _clickCb;
  State state_ = State::NORMAL;
  bool _isRare = false;
};

// The small square of a piece of equipment, wherever one is shown.
#pragma once

#include "items/icons/alltype_icon.h"
#include "items/owned/goods.h"
#include "ui/parts/drag_items.h"

struct USER_NOTE_INFO;

// The mark of a trial or of an event. The row's routine "hologram" keeps its time.
void showGoodsHologram(engine::Component& row, engine::Object& mark, const Goods& goods);

// Equipment as the hard-core mode gives it at a level of its slot.
std::shared_ptr<Goods> hardcoreGoods(int32_t goodsId, int32_t slotLevel);

std::string goodsLevelText(const Goods& goods);  // another word at the last level

// How often a piece of equipment works in a match: a number, or the mark for "without limit".
void showActiveCount(widget::Label& number, engine::Object& unlimitedMark, int32_t count);
// The color of that number when the player's research has raised it.
constexpr engine::Color raisedCountColor{0.38431373f, 0.6431373f, 1, 1};

class ITEM_goods_small_list : public engine::Component {
 public:
  static constexpr const char* templatePath = "Prefab/GUI/Goods/ITEM_GOODS_SMALL";
  static ITEM_goods_small_list& at(engine::Object& place) {
    return items::placed<ITEM_goods_small_list>(place, templatePath);
  }

  int32_t _slotIndex = 0;
  bool tellsLifetime = true;  // true: a term that has not begun shows its length; false: it is shown as over
  std::function<void(ITEM_goods_small_list&)> _clickCb;
  items::Part DecreaseEffect{this, "eff_skill_myturn_ActiveCount"}, SealEffect{this, "eff_skill_myturn_lock"};

  // Without `checkTime` it has no mark of a trial, an event or a term. That of a term comes when the row is
  // shown again.
  void OnInitialized(std::shared_ptr<Goods> goods, bool checkTime = true, bool isRare = false);
  void OnInitialized(int32_t star);  // shows any equipment with so many stars
  void OnInitialized_Empty() { showEmpty(false); }
  void OnInitialized_InGameEmpty() { showEmpty(true); }
  const std::shared_ptr<Goods>& _goods() const { return goods_; }

  void SetSmelt(bool isSmelt) { goSmelt_->setActive(isSmelt); }
  void SetEquip(bool isEquip) { goEquip_->setActive(isEquip); }
  void SetLock(bool isLock) { goLockIcon_->setActive(isLock); }
  engine::Routine CoPlayLockAni(bool isLock);
  void SetLevel(bool isOn) { goLevel_->setActive(isOn); }
  void SetLockSlot(bool isLock) { goLockSlot_->setActive(isLock); }
  void SetBlind(bool isBlind);
  void SetEmpty(bool isEmpty) {
    goEmpty_->setActive(isEmpty);
    goIngameEmpty_->setActive(false);
  }
  void SetSelect(bool isSelect, bool isEff) {
    goSelect_->setActive(isSelect);
    goSelectEff_->setActive(isEff);
  }
  void SetSelectAndScale(bool isSelect, engine::Vec3 scale) {
    SetSelect(isSelect, isSelect);
    object().setScale(scale);
  }
  void SetEditionEffect(bool isOn) { goEdition_->setActive(isOn && goods_ && goods_->IsEdition()); }
  bool IsLock() const { return goods_ && goods_->_isLock(); }
  engine::Routine PlayProtectionCo(bool isMasteryProtection, float delay);
  void HideProtection();

  // --- as a slot of the hard-core mode
  void OnInitialized_HardcoreSlotEnhance(int32_t slotEnhanceLv);
  void OnInitialized_HardcoreSlotEquip(int32_t slotEnhanceLv, int32_t goodsId);
  void SetSelectHardcoreSlotEnhance(bool on) { hardcoreSlotEnhanceEquipInfo_.SetSelect(on); }
  void SetSelectHardcoreSlotEquip(bool on) { goHardcoreSelect_->setActive(on); }
  void SetDimHardcoreSlotEquip(bool on) { items::show(goHardcoreDim_, on); }
  void DirectionHardcoreSlotLvUp() { hardcoreSlotEnhanceEquipInfo_.playLevelUp(); }

  void enabled() override;  // restarts the timers, which stood still while the row was hidden

 private:
  void clear();
  void showEmpty(bool inMatch);
  void showStar(int32_t star, bool isTrial = false);
  void showLevelOrImprint();
  void SetTermTimeLimit();
  engine::Routine CheckTermLimitTime(int64_t limitTime, std::string descKey);

  using Part = items::Part;
  Part goNew_{this, "new"}, goSmelt_{this, "smelt"}, goEquip_{this, "equip"}, goLevel_{this, "level"};
  Part goImprint_{this, "imprint"}, goEdition_{this, "eff_ranker_edition"}, goTextureRoot_{this, "goods_img"};
  Part goStarTranscend_{this, "star/transcend"}, goEffTranscend_{this, "eff_transcend"},
      goHologram_{this, "hologram"};
  Part goLockIcon_{this, "lock/lock_on"}, goLockSlot_{this, "lock_slot"}, goBlind_{this, "blind"};
  Part goSelect_{this, "frame_select"}, goSelectEff_{this, "frame_select/eff_line"};
  Part goEmpty_{this, "empty"}, goIngameEmpty_{this, "ingame_goods_empty"};
  Part goCustomFrame_{this, "star/customFrame"}, goCustomFrame_info_{this, "customFrame_info"};
  Part goRareEffect_{this, "frame_rare_grade"}, goShuffleEff_{this, "eff_shuffler"};
  Part goHardcoreSelect_{this, "select"}, goHardcoreDim_{this, "Dim", mayBeMissing};
  BoundList<engine::Object> dicGoStar_{this, "star/{2..6}"};
  Bound<widget::Sprite> customFrame_{this, "star/customFrame/bg"};
  Bound<widget::Texture> imprintIcon_{this, "imprint/icon"};
  Bound<widget::Label> lblLevel_{this, "level/num"}, lblImprintLevel_{this, "imprint/num"},
      term_{this, "customFrame_info/info/time"};
  GoodsPicture picture_{this};
  HARDCORE_SLOT_ENHANCE_EQUIP_INFO hardcoreSlotEnhanceEquipInfo_{this, "slot_grade"};
  std::shared_ptr<Goods> goods_;
  engine::Ref<engine::Object> protection_;
};

// Stands on the same object as the row: a slot that swaps with the one it is dropped on.
class ITEM_goods_small_list_dragdrop : public GUIRuvDragDropItem {
 public:
  using Swap = std::function<void(ITEM_goods_small_list& target, ITEM_goods_small_list& origin)>;
  void SetSwapItemCallback(Swap callback) { onSwapCallback_ = std::move(callback); }
  void InvokeSwapCallback(ITEM_goods_small_list* origin);

  void onDragStart() override;
  void onDragEnd() override;
  void ProcessOnDragDropRelease(GUIRuvDragDropItem* target) override;

 protected:
  void onClone(engine::Object& original) override;
  void onRelease(engine::Ref<engine::Object> surface) override;

 private:
  Swap onSwapCallback_;
};

// Icon, name and description.
class ITEM_GoodsBasic : public engine::Component {
 public:
  static ITEM_GoodsBasic& at(engine::Object& place) {
    return items::placed<ITEM_GoodsBasic>(place, "Prefab/GUI/Goods/ITEM_GOODS_BASIC");
  }
  void Initialize(std::shared_ptr<Goods> goods, bool isGachaReward);
  ITEM_goods_small_list& _itemSmallList() const { return ITEM_goods_small_list::at(*icon_); }

 private:
  items::Part icon_{this, "PI_ICON"}, background_{this, "bg"};
  Bound<widget::Label> lblDesc_{this, "info/txt", mayBeMissing},
      lblTitle_{this, "info/title_label", mayBeMissing};
  bool initialized_ = false;
};

// One slot of a player's goods in the match. Template "Prefab/GUI/Goods/ITEM_GOODS_HUD".
class ITEM_GoodsHud : public engine::Component {
 public:
  static constexpr int32_t unlimited = -1;
  // `notes` are the player's, and outlive the slot.
  void Initialize(const USER_NOTE_INFO* notes, std::function<void(ITEM_GoodsHud&)> cbClick);
  void SetGoods(int32_t goodsId, int32_t activeCount);
  void UpdateGoodsCount(int32_t goodsId, int32_t activeCount, bool isBlindCount);
  void SetBlind(bool isBlind) { goGoodsBlind_->setActive(isBlind); }
  int32_t GoodsId() const { return goodsId_; }

 private:
  items::Part goGoods_{this, "goods"}, goGoodsEmpty_{this, "goods_empty"}, goGoodsBlind_{this, "goods_blind"},
      goActiveCountZero_{this, "goods/end_frame"}, goActiveUnlimited_{this, "goods/count/ico_limited"},
      goActiveCoverup_{this, "goods/count/ico_coverup"};
  Bound<widget::Texture> texIco_{this, "goods/item"};
  Bound<widget::Label> lblCount_{this, "goods/count/Label"};
  const USER_NOTE_INFO* notes_ = nullptr;
  int32_t goodsId_ = -1, activeCount_ = unlimited;
};

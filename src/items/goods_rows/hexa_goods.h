// A six-sided slot for a piece of equipment. Template "Prefab/GUI/Goods/ITEM_GOODS_HEXA".
#pragma once

#include "items/goods_rows/small_goods.h"

// Initialize() comes first, since it hides the parts that later calls turn on. The setters keep
// the states in step: leaving FILL drops the piece, and locking takes the selection away.
class ITEM_GoodsHexa : public engine::Component {
 public:
  enum class FILL_STATE { LEVEL_LOCK, EMPTY, FILL };
  enum class SELECT_STATE { NONE, POSSIBLE, IMPOSSIBLE };

  int32_t _slotIndex = -1;

  void Initialize(std::function<void(ITEM_GoodsHexa&)> cbClick);
  void SetGoods(std::shared_ptr<Goods> goods);
  void SetGoods(const USER_ITEM_GOODS& record);  // the player needn't own it
  // Null before the first piece and after the slot was set to EMPTY or LEVEL_LOCK.
  const std::shared_ptr<Goods>& _goods() const { return goods_; }

  void SetStar(int32_t star);  // -1: none
  void SetActiveCount(int32_t count);
  void SetFillState(FILL_STATE state);
  void SetSelectState(SELECT_STATE state);
  void SetSlotOpenLevel(int32_t level);
  // An index into go_gacha_back_, not a number of stars: 4 is "6star_bg", and -1 is none.
  void SetGachaBack(int32_t grade);
  bool IsLock() const { return fillState_ == FILL_STATE::LEVEL_LOCK; }
  bool CanSelect() const { return !IsLock() && selectState_ == SELECT_STATE::POSSIBLE; }

  void PlayEnchantAnimation();
  void StopEnchantAnimation();
  void PlayEquipAnimation();
  void PlayUnEquipAnimation(std::function<void()> cbFinish);

 private:
  void show(const Goods& goods, int32_t star, int32_t activeCount);
  engine::Routine CoPlayUnEquipAnimation(std::function<void()> cbFinish);

  using Part = items::Part;
  // The paths mislead: "off" is the locked face, "on" the empty one, and "lock" the mark for a
  // piece that can't be selected.
  Part goLock_{this, "off"}, goFill_{this, "equip"}, goEmpty_{this, "on"}, goSelectImpossible_{this, "lock"},
      goSelectPossible_{this, "select"}, goHologram_{this, "equip/hologram"},
      goActiveCountUnlimited_{this, "equip/count/ico_limited"};
  BoundList<engine::Object> dicGoStar_{this, "equip/star/{2..6}"},
      go_gacha_back_{this, "bg_eff/{2..7}star_bg"};
  Bound<widget::Texture> texIco_{this, "equip/good"};
  Bound<widget::Label> lblLevel_{this, "equip/Label"}, lblName_{this, "equip/name/Label"},
      lblOpenLevel_{this, "off/Label"}, lblActiveCount_{this, "equip/count/Label"};
  std::shared_ptr<Goods> goods_;
  FILL_STATE fillState_ = FILL_STATE::EMPTY;
  SELECT_STATE selectState_ = SELECT_STATE::NONE;
};

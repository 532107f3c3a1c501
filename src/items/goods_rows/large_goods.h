// Equipment with more beside it than the small square has: an icon with its count, and a row with buttons.
#pragma once

#include "items/goods_rows/small_goods.h"

using GoodsCallback = std::function<void(const std::shared_ptr<Goods>&)>;

// Template "Prefab/GUI/Goods/ITEM_GOODS_ICON".
class ITEM_GoodsIcon : public engine::Component {
 public:
  void Initialize(std::shared_ptr<Goods> goods);
  const std::shared_ptr<Goods>& _goods() const { return goods_; }
  void SetClickCb(GoodsCallback cb);
  void SetSelect(bool flag) { _goSelect->setActive(flag); }
  void SetFrame(bool enable);
  void SetActiveViewList(bool flag) { _goViewList->setActive(flag); }
  void PlayLockAni(bool isLock);

  void enabled() override { SetHologram(); }

 private:
  void SetHologram();
  engine::Routine playLock(bool isLock);

  items::Part _goLevel{this, "lv"}, _goCount{this, "count"}, _goStarParent{this, "star"},
      _goSelect{this, "select"}, _goActiveCountUnlimited{this, "count/ico_limited"},
      _goHologram{this, "hologram"}, _goViewList{this, "btn_view_list"}, _goLockIco{this, "lock/lock_on"};
  Bound<widget::Label> _lblLevel{this, "lv/num"}, _lblActiveCount{this, "count/Label"};
  Bound<widget::Texture> _texIco{this, "item"};
  std::shared_ptr<Goods> goods_;
};

// Template "Prefab/GUI/Goods/ITEM_GOODS_ROW". The answer to locking is left to the screen.
class ITEM_GoodsLarge : public engine::Component {
 public:
  enum class Mode { actions, locking, noButtons };
  struct CallbackInfo {
    GoodsCallback _cbClickEquip = {}, _cbClickUnEquip = {}, _cbClickSell = {}, _cbClickEnchant = {},
                  _cbClickSmelt = {}, _cbClickSelect = {}, _cbClickUnselect = {}, _cbClickIcon = {};
  };

  void Initialize(Mode type, CallbackInfo cbInfo, std::shared_ptr<Goods> goods);
  void SetBlind(bool flag) { _goBlind->setActive(flag); }
  void SetSelect(bool flag) { _goSelect->setActive(flag); }
  void SetBtnSelected(bool flag) { _goBtnSelect->setActive(!flag), _goBtnUnselect->setActive(flag); }
  void PlayLockAni(bool isLock);

 private:
  void bindTaps(engine::Object& summary);
  void SetBtns();
  void tell(GoodsCallback callback) const;
  void sell() const;

  using Part = items::Part;
  Part item_{this, "PI_ITEM"}, _goBlind{this, "black_cover"}, _goSelect{this, "select"},
      _goEquipped{this, "use"}, _goNew{this, "new"};
  Part _goBtnSell{this, "btns/btn_sell"}, _goBtnEquipped{this, "btns/btn_equiped"},
      _goBtnEnchant{this, "btns/btn_enchant"}, _goBtnSmelt{this, "btns/btn_elevate"},
      _goBtnEnchantMax{this, "btns/btn_enchant_max"}, _goBtnEquip{this, "btns/btn_equip"},
      _goBtnUnEquip{this, "btns/btn_unequip"}, _goBtnSelect{this, "btns/btn_select"},
      _goBtnUnselect{this, "btns/btn_unselect"};
  Part _goBtnLock{this, "lock/btn_lock_on"}, _goBtnUnLock{this, "lock/btn_lock_off"};
  Bound<widget::Texture> _texSellType{this, "btns/btn_sell/ico_sell_type"};
  Mode _type = Mode::actions;
  CallbackInfo _cbInfo;
  std::shared_ptr<Goods> _goods;
};

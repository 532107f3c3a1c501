// Nothing in the game uses this: take items/goods_rows/listed_goods.h.
//
// Equipment with more beside it than the small square has: an icon with its count, and a row with buttons.
#pragma once

#include "items/goods_rows/small_goods.h"

using GoodsCallback = std::function<void(const std::shared_ptr<Goods>&)>;

// Template "Prefab/GUI/Goods/ITEM_GOODS_ICON".
class ITEM_GoodsIcon : public engine::Component {
 public:
  // The row shares ownership of the goods, so they stay alive for as long as the icon shows them.
  void Initialize(std::shared_ptr<Goods> goods);
  const std::shared_ptr<Goods>& _goods() const { return goods_; }
  void SetClickCb(GoodsCallback cb);
  void SetSelect(bool flag) { goSelect_->setActive(flag); }
  void SetFrame(bool enable);
  void SetActiveViewList(bool flag) { goViewList_->setActive(flag); }
  void PlayLockAni(bool isLock);

  // Runs again whenever the icon becomes active, so that the mark is worked out anew after a time
  // in which its timer stood still.
  void enabled() override { SetHologram(); }

 private:
  void SetHologram();
  engine::Routine playLock(bool isLock);

  // The mark "count/ico_limited" lies beneath "count", so it can be seen only while goCount_ is
  // active as well.
  items::Part goLevel_{this, "lv"}, goCount_{this, "count"}, goStarParent_{this, "star"},
      goSelect_{this, "select"}, goActiveCountUnlimited_{this, "count/ico_limited"},
      goHologram_{this, "hologram"}, goViewList_{this, "btn_view_list"}, goLockIco_{this, "lock/lock_on"};
  Bound<widget::Label> lblLevel_{this, "lv/num"}, lblActiveCount_{this, "count/Label"};
  Bound<widget::Texture> texIco_{this, "item"};
  std::shared_ptr<Goods> goods_;
};

// Template "Prefab/GUI/Goods/ITEM_GOODS_ROW". The screen hears the server's answer to locking.
class ITEM_GoodsLarge : public engine::Component {
 public:
  // The test finds the sell button in `actions` and misses it in `locking`, where the button for
  // locking can still be tapped.
  enum class Mode { actions, locking, noButtons };
  // Each callback starts empty, so a screen names just those it wants, in the order declared here,
  // as in {._cbClickSell = ...}.
  struct CallbackInfo {
    GoodsCallback _cbClickEquip = {}, _cbClickUnEquip = {}, _cbClickSell = {}, _cbClickEnchant = {},
                  _cbClickSmelt = {}, _cbClickSelect = {}, _cbClickUnselect = {}, _cbClickIcon = {};
  };

  void Initialize(Mode type, CallbackInfo cbInfo, std::shared_ptr<Goods> goods);
  void SetBlind(bool flag) { goBlind_->setActive(flag); }
  void SetSelect(bool flag) { goSelect_->setActive(flag); }
  // The flag tells whether the row is already chosen: true leaves the button that undoes the
  // choice, false the one that makes it. Setting both in one call keeps them from being seen
  // together.
  void SetBtnSelected(bool flag) {
    goBtnSelect_->setActive(!flag);
    goBtnUnselect_->setActive(flag);
  }
  void PlayLockAni(bool isLock);

 private:
  void bindTaps(engine::Object& summary);
  void SetBtns();
  // Takes its callback by value, so the function being run stays whole even if it fills this row
  // again and replaces cbInfo_.
  void tell(GoodsCallback callback) const;
  void sell() const;

  using Part = items::Part;
  Part item_{this, "PI_ITEM"}, goBlind_{this, "black_cover"}, goSelect_{this, "select"},
      goEquipped_{this, "use"}, goNew_{this, "new"};
  Part goBtnSell_{this, "btns/btn_sell"}, goBtnEquipped_{this, "btns/btn_equiped"},
      goBtnEnchant_{this, "btns/btn_enchant"}, goBtnSmelt_{this, "btns/btn_elevate"},
      goBtnEnchantMax_{this, "btns/btn_enchant_max"}, goBtnEquip_{this, "btns/btn_equip"},
      goBtnUnEquip_{this, "btns/btn_unequip"}, goBtnSelect_{this, "btns/btn_select"},
      goBtnUnselect_{this, "btns/btn_unselect"};
  // These lie under "lock" and not under "btns", apart from the buttons for selling and
  // enchanting.
  Part goBtnLock_{this, "lock/btn_lock_on"}, goBtnUnLock_{this, "lock/btn_lock_off"};
  Bound<widget::Texture> texSellType_{this, "btns/btn_sell/ico_sell_type"};
  Mode type_ = Mode::actions;
  CallbackInfo cbInfo_;
  std::shared_ptr<Goods> goods_;
};

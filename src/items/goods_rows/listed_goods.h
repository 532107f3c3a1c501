// A piece of equipment as a card: its square, its name, and what keeps the player from using it.
#pragma once

#include "items/goods_rows/small_goods.h"
#include "ui/rows.h"

// A list fills the card through Show. The card keeps no goods of its own: the square holds them,
// and the lock state and the smelting check are read from there.
class ITEM_goods_large_list : public ListRow<std::shared_ptr<Goods>> {
 public:
  static constexpr const char* templatePath = "Prefab/GUI/Goods/ITEM_GOODS_LARGE";
  static ITEM_goods_large_list& at(engine::Object& place) {
    return items::placed<ITEM_goods_large_list>(place, templatePath);
  }

  // They receive the card and not the goods, so a handler can ask it for _goods() and play the
  // lock animation on it.
  std::function<void(ITEM_goods_large_list&)> _clickLockPlusCb, _clickLockMinusCb;

  void OnInitialized(std::shared_ptr<Goods> goods);  // without the marks below
  void Show(const Item& goods) override { OnInitialized(goods); }
  const std::shared_ptr<Goods>& _goods() const { return tile()._goods(); }

  // Smelting is marked only if asked for, possible, and the goods have no term. Passing true needs
  // goods that are set; false stops before they are read.
  void SetSmelt(bool isOn) { tile().SetSmelt(isOn && _goods()->CanSmelt() && !_goods()->IsTermLimitGoods()); }
  void SetLevel(bool isOn) { tile().SetLevel(isOn); }
  void SetBanLock(bool isActive);
  void SetRaidBanLock(bool isActive);
  void SetMultiBanLock();  // shows one mark in place of both
  void SetLockBtns(bool flag);
  void SetSelect(bool isOn) { goSelect_->setActive(isOn); }
  bool IsLock() const { return tile().IsLock(); }
  void PlayLockAni(bool isLock);

 private:
  // Looks the square up at every call. OnInitialized relies on getting the same one each time, as
  // it sets tellsLifetime through one call and fills the square through the next.
  ITEM_goods_small_list& tile() const { return ITEM_goods_small_list::at(*icon_); }

  using Part = items::Part;
  Part icon_{this, "PI_ICON"}, goSelect_{this, "select"};
  Part goBtnLock_{this, "lock/btn_lock_on"}, goBtnUnLock_{this, "lock/btn_lock_off"};
  Part goExpeditionLock_{this, "lock_expedition"}, goBanLock_{this, "lock_tournament"},
      goRaidBanLock_{this, "lock_guildraid"}, goMultiBanLock_{this, "lock_icon"};
  Bound<widget::Label> lblName_{this, "name"};
  // Kept so that the animation can be ended before the card shows other equipment or plays
  // another.
  engine::RoutineHandle lockMotion_;
};

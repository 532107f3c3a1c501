// The left side of one tab of the equipment screen. It is made when its tab is first opened.
#pragma once

#include "collection/goods/goods_list.h"
#include "items/goods_rows/small_goods.h"
#include "ui/rows.h"

class GUIgoods;

// A part of the equipment screen, at any depth below it.
class GoodsScreenPart : public engine::Component {
 protected:
  GUIgoods& owner() const;
};

class GoodsPanel : public GoodsScreenPart {
 public:
  virtual void Show(GOODS_STATE state) = 0;  // called at each step of its tab, before the list is built
  virtual void Hide() {}                     // called when another tab is opened or the screen is left
  virtual void OnTabTapped() {}              // called when its tab is opened, and when it is tapped again
  // A tap on a piece in the list, unless the screen has refused it.
  virtual void OnLargeItemClick(const GoodsPtr& goods) = 0;
  // The pieces that the player has chosen; the list leaves them out.
  virtual GoodsList chosen() const { return {}; }
};

// The argument of PopupType::GOODS_POPUP_GUIDE.
enum class GoodsGuidePage { EQUIP, ENCHANT, TRANSCEND, SELL };
void leadToGuide(engine::Object& button, const engine::Component& owner, GoodsGuidePage page);

// The square of a piece at a place; without `tap`, touches go to what lies beneath.
ITEM_goods_small_list& showGoodsAt(engine::Object& place, GoodsPtr goods, std::function<void()> tap = {});
void showGoodsInfo(const GoodsPtr& goods, std::function<void()> equipOrUnequip,
                   const engine::Component& asker);

struct ChosenGoodsRow : ListRow<GoodsPtr> {
  static constexpr const char* templatePath = "Prefab/GUI/Goods/ITEM_GOODS_CHOSEN";
  void Show(const GoodsPtr& goods) override { showGoodsAt(*icon, goods); }
  items::Part icon{this, "PI_ICON"};
};

// The piece that a tab works on ("frames/goods_target"). A tap on it, or on its cross, gives it up.
class GoodsTarget {
 public:
  explicit GoodsTarget(engine::Component* owner) : owner_(owner) {}
  void show(const GoodsPtr& goods, std::function<void()> giveUp) const;

 private:
  engine::Component* owner_;
  items::Part icon_{owner_, "slot/equip_goods"}, close_{owner_, "slot/btn_close"};
  Bound<widget::Label> name_{owner_, "slot/lb_title"}, description_{owner_, "slot/lb_desc"},
      activeCount_{owner_, "slot/lb_times"};
};

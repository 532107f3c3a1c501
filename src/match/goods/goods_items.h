// The small displays of equipment on a player's panel.
#pragma once

#include "items/goods_rows/small_goods.h"
#include "match/goods/match_goods.h"

class ingame_main;

// As they are in this match. None for an empty slot, or goods that no table knows.
std::shared_ptr<Goods> goodsOf(const Player& player, WornGoods worn);
// What they do, as strongly as that player's.
std::string shortTextOf(const Player& player, const ITEM_GOODS& row);
// Shows goods in the square at this place, without the marks of the inventory. None: an empty slot.
ITEM_goods_small_list& showGoods(engine::Object& place, std::shared_ptr<Goods> goods, bool isBlind,
                                 bool checkTime = false);
// The shield over a square whose goods a mastery has saved.
void showDefence(engine::Object& place, bool on);

// The four slots in use, with how often each still works.
class UIIngameGoodsHud : public engine::Component {
 public:
  void Initialize(const ingame_main& main, const Player& player);
  void UpdateGoodsActiveCount(bool bShow);
  void UpdateGoodsActiveCount();
  // Shows or hides what the equipment does. No tap leads here: the panel below takes them.
  void OnClickGoodsInfo(const ITEM_GoodsHud& goodsHud);
  engine::Ref<ITEM_GoodsHud> GetHUDItem(size_t index) const;
  engine::Ref<engine::Object> GetInfoItem(size_t index) const;

 private:
  engine::Ref<const ingame_main> main_;
  engine::Ref<const Player> player_;
  std::vector<engine::Ref<ITEM_GoodsHud>> items_;
  BoundList<engine::Object> places_{this, "PI_GOODS_0{1..4}"}, infoItems_{this, "slot_0{1..4}_info"};
};

// Shows how a count changes: the old number turns into the new one.
class GoodsCountItem : public engine::Component {
 public:
  void Initialize(std::shared_ptr<Goods> goods, int32_t prevActiveCount, int32_t activeCount,
                  bool isBlindCount);
  void SetBlind(bool isBlind) const { ITEM_goods_small_list::at(*icon_).SetBlind(isBlind); }
  engine::Routine CoPlayAnimation();  // it comes, turns and goes

 private:
  std::string textOf(int32_t count) const { return isBlindCount_ ? "?" : std::to_string(count); }

  int32_t nextCount_ = 0;
  bool isBlindCount_ = false;
  Bound<engine::Object> icon_{this, "ITEM_GOODS_SMALL"};
  Bound<widget::Label> currentCountText_{this, "slot_num/img_bg1/text_num"};
  Bound<widget::Label> nextCountText_{this, "slot_num/img_bg2/text_num"};
};

// One piece of equipment that somebody's mastery has worked on.
class MasteryGoodsDirectionItem : public engine::Component {
 public:
  void SetGoods(std::shared_ptr<Goods> goods, bool isBlind) const {
    showGoods(*icon_, std::move(goods), isBlind);
  }
  engine::Pending Play_UpdateACtiveCountInOut(bool isDefended);
  engine::Pending Play_DecreaseRateInOut();

 private:
  engine::Pending play(std::string clip, bool isDefended);

  Bound<engine::Object> icon_{this, "Grid/ITEM_GOODS_SMALL"};
};

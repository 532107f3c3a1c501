// What a player's equipment does, shown by their panel. Stands on the panel's object.
//
//   if (const auto goods = PlayerGoods::of(stage, playerID)) co_await goods->PlayEditionAnimation(name);
#pragma once

#include "match/goods/match_goods.h"
#include "ui/bound.h"

class Goods;
class MatchStage;
class UIIngameGoodsHud;
struct GOODS_TRANSCEND_ABILITY;

class PlayerGoods : public engine::Component {
 public:
  static engine::Ref<PlayerGoods> of(const MatchStage& stage, int64_t playerID);  // none without a panel
  void Init(MatchStage& stage, const Player& player);
  UIIngameGoodsHud& HUDGoods() const;

  // Each goes on by itself; who wants to can wait until it is over.
  engine::Pending ShowGoodsAlert(const GoodsAlert& alert);
  engine::Pending PlayEditionAnimation(std::string itemName);                    // after the banner before it
  engine::Pending ChangeGoodsMainToSub(int32_t fromSlotIdx, int32_t toSlotIdx);  // after all alerts
  engine::Pending ShowCountChange(WornGoods worn, bool isMasteryProtection);
  void Play_MasteryDecreaseRate(int32_t goodsId);

  void SetLoanPowerState(bool active) const;
  void SetItemShield(bool active, bool isBreak) const;

 private:
  engine::Routine playAlert(GoodsAlert alert);
  engine::Routine showTitle(int32_t titleID);
  engine::Routine showWorn(GoodsAlert alert, WornGoods worn, std::shared_ptr<Goods> goods);
  engine::Routine showCard(GoodsAlert alert, std::shared_ptr<Goods> goods, bool isBlind);
  void stopCard();
  engine::Routine turnCard(GoodsAlert alert, const GOODS_TRANSCEND_ABILITY* ability);
  void writeCard(const ITEM_GOODS& row, const GOODS_TRANSCEND_ABILITY* ability) const;
  engine::Routine showEdition(engine::Pending before, std::string itemName);
  engine::Routine showSwitch(engine::Pending before, int32_t fromSlotIdx, int32_t toSlotIdx);
  void showShield(const std::string& name, const std::string& effect, bool active) const;
  bool isBlind(WornGoods worn) const;

  engine::Ref<MatchStage> stage_;
  engine::Ref<const Player> player_;
  std::string number_;              // of the panel, as the names of clips have it
  int32_t waitShowGoodsAlert_ = 0;  // alerts that run
  uint32_t cardsShown_ = 0;         // a newer alert takes the card over
  engine::Pending lastEdition_, lastSwitch_;
  engine::Ref<engine::Object> editionHud_;

  Bound<engine::Object> slots_{this, "goods_slot"}, card_{this, "GOODS_BONUS/goods_ani"};
  Bound<engine::Object> slotInstance_{this, "GOODS_BONUS/goods_ani/Hexa/Hexa_instance"};
  Bound<engine::Object> goodsItem_{this, "GOODS_BONUS/goods_ani/Hexa/Hexa_instance/ITEM_GOODS_SMALL"};
  Bound<engine::Object> titleAlert_{this, "character_title_bonus"};
  Bound<engine::Object> goodsSwitch_{this, "goods_switch"}, switched_{this, "goods_switch/ITEM_GOODS_SMALL"};
  Bound<engine::Object> goodsCountItem_{this, "goods_counter/GOODS_COUNTER_R"};
  Bound<engine::Object> masteryItem_{this, "goods_counter/MASTERY_GOODS"};
};

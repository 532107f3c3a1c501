// Hears what the handlers say of equipment, and has the panels and the lists show it. A view of the match.
#pragma once

#include "engine/component.h"
#include "match/goods/goods_lists.h"
#include "match/goods/match_goods.h"

class MatchStage;
class PlayerGoods;
class ingame_main;

class GoodsView : public engine::Component {
 public:
  void ShowUserGoodsInfo(bool bShow) const;  // everybody's slots; they come and go with the tolls
  engine::Routine showStream(int64_t playerID);
  engine::Routine hideStream();  // and names the card that was the cause

  void created() override;

 private:
  engine::Ref<PlayerGoods> of(int64_t playerID) const;
  void showState();
  void changeShield(int64_t playerID, std::string_view status);
  engine::Routine waitForDecision(GoodsAboutToRun);
  engine::Routine announceDefence(GoodsDefend defence);

  engine::Routine showRecount(GoodsRecounted told);
  engine::Pending showCharge(const Player& player, const ITEM_GOODS& row) const;
  engine::Routine ShowGoodsListAlert(std::vector<GoodsListAlertParam> goods, const Player& player);
  engine::Pending ShowGoodsListAlert_ForgetOnTargetPlayerHUD(const std::vector<GoodsListAlertParam>& goods,
                                                             const Player& player) const;
  engine::Routine CoPlayDecreaseGoodsTriggerSkill();

  bool isStreaming() const;
  void addToStream(const Player& player, WornGoods worn, UIUpdateGoodsCountStream::StreamType type,
                   bool isMasteryProtection = false) const;
  void UpdateGoodsListCountStream(const std::vector<GoodsListAlertParam>& goods, const Player& player) const;
  void UpdateSealGoodsStream(int64_t playerId, int32_t slotIndex) const;

  engine::Ref<MatchStage> stage_;
  engine::Ref<const ingame_main> main_;
  engine::Ref<UIUpdateGoodsCountStream> stream_;
  engine::Ref<UPDATE_GOODS_LIST_ACTIVE_COUNT> list_;
  DecreaseGoodsTriggerSkillInfo decreaseGoodsTriggerSkillInfo_;
};

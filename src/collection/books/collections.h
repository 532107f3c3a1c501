// The collections. Each names an item and its conditions, and gives a player who owns such an item a reward,
// once.
//
//   if (const CollectInfo* goal = collections().GetCollectInfo(id); goal && goal->isReady()) ...
#pragma once

#include "core/game_state.h"
#include "core/time_window.h"
#include "engine/event.h"
#include "net/game/wire.h"

struct COLLECT_ITEM_INFO;

struct CollectInfo {
  void UpdatePartsData();  // looks for the item among what is owned
  bool isReady() const { return _isCollect && !_isGetReward; }
  bool isRunning() const;

  const COLLECT_ITEM_INFO* _info = nullptr;
  bool _isCollect = false;
  bool _isGetReward = false;
  bool _isCollectCondition1 = false, _isCollectCondition2 = false, _isCollectCondition3 = false;
  int64_t _collectCondition = -1;  // the item's serial number

 private:
  void lookForCard();
  void lookForGoods();
};

class Collections {
 public:
  Collections();

  void RefreshCollectItemCount();
  void SuccessCollectData(int32_t collectId) { SuccessCollectData(std::array{collectId}); }
  void SuccessCollectData(std::span<const int32_t> collectIds);  // notes that their rewards were taken
  const CollectInfo* GetCollectInfo(int32_t collectId) const;
  bool isAnyRunning() const;
  bool IsExistCollection() const;  // whether a reward can be claimed, by what the player owns now

  std::vector<CollectInfo> _collectItemInfoList;  // without those that were over at the login
};
inline Collections& collections() { return gameState<Collections>(); }

namespace NetworkProcess {
net::Sent Send_CG_COLLECT_ITEM_LIST(int32_t reqPageNum);  // the other pages are asked for by themselves
net::Sent Send_CG_USE_COLLECT_ITEM(int32_t index, int64_t itemSeq);
}  // namespace NetworkProcess

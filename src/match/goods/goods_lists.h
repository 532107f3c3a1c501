// Several of one player's goods side by side, inside the ring of blocks, while something wears them down.
#pragma once

#include <array>
#include <deque>

#include "match/goods/goods_items.h"

// Stays while the server tells what happens to each piece of equipment. Every place plays its own entries,
// one after another.
class UIUpdateGoodsCountStream : public engine::Component {
 public:
  static constexpr const char* templatePath = "Prefab/INGAME_UI_ROOT/UPDATE_GOODS_LIST_ACTIVE_COUNT_NEW";
  enum class StreamType { DECREASE_COUNT, SEAL };
  struct GoodsDatas {
    StreamType streamType;
    std::shared_ptr<Goods> goods;
    bool isBlind, isMasteryProtection;
  };

  bool isVisible() const { return object().active(); }
  engine::Routine ShowAsync(const ingame_main& main, const Player& player);  // what waits is dropped
  engine::Routine HideAsync();                                               // when all has been played
  void AddData(int32_t index, GoodsDatas data);

 private:
  engine::Routine playSlot(int32_t index);

  std::array<std::deque<GoodsDatas>, shownGoodsSlots> datas_;
  BoundList<engine::Object> items_{this, "Grid/ITEM_GOODS_SMALL_{0..3}"};
};

// Shows the equipment whose counts have changed, for three seconds.
class UPDATE_GOODS_LIST_ACTIVE_COUNT : public engine::Component {
 public:
  static constexpr const char* templatePath = "Prefab/INGAME_UI_ROOT/UPDATE_GOODS_LIST_ACTIVE_COUNT";
  engine::Routine Show(const ingame_main& main, const Player& player, std::vector<GoodsListAlertParam> goods);

  // The clip says when the shields are seen.
  void OnPlay_EffGoodsCountDefense();
  void OnFinish_EffGoodsCountDefense();

 private:
  std::vector<engine::Ref<engine::Object>> defended_;
  Bound<engine::Object> grid_{this, "Grid"};
  BoundList<engine::Object> items_{this, "Grid/ITEM_GOODS_SMALL_{0..3}"};
};

// The arguments of the popups about equipment. GOODS_EQUIP, GOODS_SMELT_RANDOM and
// GOODS_POPUP_TRANSCEND_OPTION take a GoodsPtr, GOODS_SELL a GoodsList.
#pragma once

#include "collection/goods/goods_requests.h"
#include "core/saved.h"
#include "net/messages/equipment.h"

struct SmeltResultArg {  // GOODS_SMELT_RESULT
  GoodsPtr goods;
  bool isEdition = false;
};

struct UnequipArg {  // GOODS_UNEQUIP
  GoodsPtr goods;
  std::function<void()> cbUnequip;
};

inline const Saved<bool> transcendenceSeen{"GOODS_TRANSCEND_TOOL_TIP"};  // then its hint is needless

// GOODS_POPUP_TRANSCEND, with one of the two replies. Its request's `okAction` runs as it closes.
struct TranscendResultArg {
  std::optional<P_GC_TRANSCEND_GOODS> _packet = {};
  std::optional<P_GC_TRANSCEND_ABILITY_CHANGE_GOODS> _changePacket = {};
};

struct GoodsDrawResultArg {  // GOODS_GACHA_RESULT
  bool _isRare = false, _isAniSkipEnable = false;
  int32_t _minRateId = 0, _lowestRateId = 0;
  GoodsList _goodsList = {};
};

// Improving and selling equipment. The replies change inventory and wallet whatever screen is shown.
#pragma once

#include "data/records/kinds.h"
#include "items/owned/goods.h"
#include "net/game/wire.h"

using GoodsPtr = std::shared_ptr<Goods>;
using GoodsList = std::vector<GoodsPtr>;

// Replaces the smelted piece and its kit by the piece that was made. Without a kit, `kitSeq` is 0 or less.
void takeSmelted(int64_t oldSeq, int64_t kitSeq, const USER_ITEM_GOODS& made);

namespace NetworkProcess {

net::Sent Send_CG_ENCHANT_GOODS(int64_t userItemSeq, const std::array<int64_t, 20>& seq_list);
net::Sent Send_CG_SMELT_GOODS(int64_t userItemSeq, int64_t userItemSeq_fixed);  // -1: at random
net::Sent Send_CG_SMELT_GOODS(int64_t userItemSeq, int32_t enchantType, int32_t ticketId);
net::Sent Send_CG_USE_MAKE_GOODS_RANKER_EDITION(int64_t goodsSeq, int64_t consumeItemSeq);
net::Sent Send_CG_TRANSCEND_GOODS(int64_t seq, bool advance, const std::array<int64_t, 20>& seq_list,
                                  bool useMembershipPoint);
net::Sent Send_CG_TRANSCEND_ABILITY_CHANGE_GOODS(int64_t seq, ItemKind itemType, int32_t itemInfoID);
net::Sent Send_CG_RESELL_GOODS(const std::array<int64_t, 10>& seq);
net::Sent Send_CG_MASTERY_FRAGMENT(int32_t masteryId, const std::array<int64_t, 16>& itemSeq);
net::Sent Send_CG_BUY_SLOT_GOODS();

}  // namespace NetworkProcess

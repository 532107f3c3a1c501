// Making, enchanting and carving dice, and what becomes of their dust. The replies change the inventory
// wherever the player is; the dice screen shows them.
#pragma once

#include <array>

#include "net/game/wire.h"

namespace NetworkProcess {

using DustBatch = std::array<int64_t, 10>;  // unused places are 0

net::Sent Send_CG_BUY_ITEM_DICE(int32_t itemInfoID_Dice, int64_t userItemSeq_DiceDust);
net::Sent Send_CG_ENCHANT_DICE(int64_t userItemSeq_Dice, int64_t userItemSeq_DiceDust);
net::Sent Send_CG_REWARD_DICE(int64_t userItemSeq);
net::Sent Send_CG_DICE_REWARD_LEVEL();
net::Sent Send_CG_DICE_HOLE_PUNCHING(int64_t target_dice_seq, int32_t target_hole_idx);
net::Sent Send_CG_DICE_HOLE_UPDATE(int64_t target_dice_seq, int32_t target_hole_idx, int64_t source_dice_seq);
net::Sent Send_CG_RESELL_DICE_DUST(const DustBatch& seq, const DustBatch& sellCount);
net::Sent Send_CG_MASTERY_DICE_DUST_EXCHANGE(int32_t masteryId, int32_t diceDust);

}  // namespace NetworkProcess

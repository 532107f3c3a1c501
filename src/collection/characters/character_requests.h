// Enchanting, evolving, transcending and selling characters. The replies change the inventory wherever the
// player is by then.
#pragma once

#include <array>

#include "net/game/wire.h"

namespace NetworkProcess {

net::Sent Send_CG_ENCHANT_CHARACTER(int64_t userItemSeq, std::vector<int64_t> feedSeqList);
// `enchantType` and `ticketId` are those of a free ticket (Define::FREE_TICKET_ENCHANT_TYPE), or -1 without
// one.
net::Sent Send_CG_SMELT_CHARACTER(int64_t userItemSeq, int32_t enchantType, int32_t ticketId);
net::Sent Send_CG_SMELT_CHARACTER_MATERIAL(int64_t userItemSeq, int64_t materialSeq);
net::Sent Send_CG_TRANSCEND_CHARACTER(int64_t userItemSeq, int32_t enchantType, int32_t ticketId);
net::Sent Send_CG_TRANSCEND_CHARACTER_FIX(int64_t userItemSeq);
net::Sent Send_CG_RESELL_CHARACTER(const std::array<int64_t, 10>& seq);

}  // namespace NetworkProcess

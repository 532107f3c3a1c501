// Changing what is equipped and what is locked. The server decides, and its replies change the player's items
// whether the screen that asked is still there or not.
#pragma once

#include <array>

#include "net/game/wire.h"

struct USER_ITEM_CHARACTER;

namespace NetworkProcess {

net::Sent Send_CG_EQUIP_USER_CHARACTER(int64_t userItemSeq);
net::Sent Send_CG_EQUIP_USER_DICE(int64_t userItemSeq, int32_t equipSlot);
net::Sent Send_CG_EQUIP_USER_SKILLCARD(int32_t index);
// The saved deck becomes the one in use, unless it is only meant for some maps.
net::Sent Send_CG_EQUIP_USER_SKILLCARD_DECK(int32_t index, const std::array<int64_t, 9>& userItemSeq,
                                            bool isForMaps = false);
net::Sent Send_CG_EQUIP_USER_GOODS(const std::array<int64_t, 8>& userItemSeq);
net::Sent Send_CG_EQUIP_CHARACTER_TITLE(int32_t titleID);
net::Sent Send_CG_EQUIP_CHARACTER_HIDDEN_CARD(int64_t userCharacterSeq, int32_t hiddenCardID,
                                              bool useMembership);
net::Sent Send_CG_UNLOCK_CHARACTER_HIDDEN_CARD(int64_t userCharacterSeq, int32_t hiddenCardID);
net::Sent Send_CG_UNLOCK_CHARACTER_TITLE(int32_t titleID);
net::Sent Send_CG_LOCK_USER_ITEM_CHARACTER(int64_t userItemSeq, bool isLock);
net::Sent Send_CG_LOCK_USER_ITEM_SKILL(int64_t userItemSeq, bool isLock);
net::Sent Send_CG_LOCK_USER_ITEM_GOODS(int64_t userItemSeq, bool isLock);

}  // namespace NetworkProcess

// The skill card that a character carries: its hidden card, else its own. Below 1 without either.
int32_t carriedCardOf(const USER_ITEM_CHARACTER& character);
bool mayCarryHiddenCard(int32_t characterGrade);  // in place of its own

// Asks for the hidden card of a character that has reached its skill, unless the player has that card.
bool unlockHiddenCardOf(const USER_ITEM_CHARACTER& character);

// Buying more room for a kind of item.
#pragma once

// The argument of PopupType::EXTEND_INVENTORY.
enum class InventoryKind { GOODS, CHARACTER, SKILL };

void offerMoreRoom(InventoryKind kind);  // if no more room can be bought, tells the player

// Buying more room for a kind of item.
#pragma once

// The argument of PopupType::EXTEND_INVENTORY.
enum class InventoryKind { GOODS, CHARACTER, SKILL };

// The player's slots in the hardcore mode. Tokens raise their levels and open the items that may be put into
// them; the level decides which item of its kind a slot stands for.
#pragma once

#include "data/records/define.h"
#include "data/records/kinds.h"
#include "data/records/mode_presets.h"
#include "data/tables/mode_tables.h"
#include "net/game/wire.h"
#include "rules/refusal.h"

struct HardcoreSlot {
  int32_t itemType = 0;  // 0: no slot
  int32_t index = -1;
  bool operator==(const HardcoreSlot&) const = default;
  explicit operator bool() const { return itemType != 0; }

  int32_t level() const;
  int32_t highestLevel() const;                   // -1 for a kind that no table knows
  const HARDCORE_SLOT_ENHANCE* nextStep() const;  // null at the highest level
  Refusal whyNotEnhance() const;
  std::string name() const;
};
std::string hardcoreSlotEffect(ItemKind itemType, int32_t level);
// What the player has towards a cost: green, or red while it isn't enough.
std::string heldTowardsCost(std::string_view held, bool isEnough);

// An item of the mode: a character, a dice, or a kind of skill card or equipment.
struct HardcoreItem {
  int32_t itemType = 0, itemValue = 0;
  bool operator==(const HardcoreItem&) const = default;

  bool isOpen() const;
  int32_t openCost() const;  // 0 once it is open
  bool isEquipped() const;
  const std::vector<HardcoreEquip>* levels() const;  // null for an unknown one
  const HardcoreEquip* at(int32_t slotLevel) const;
};
std::vector<HardcoreItem> hardcoreItems(ItemKind itemType);  // the highest value first

// The place in a loadout that belongs to a slot; null for an unknown slot.
int32_t* valueOf(USER_HARDCORE_EQUIP_INFO& loadout, HardcoreSlot slot);

namespace NetworkProcess {
net::Sent Send_CG_HARDCORE_ACTIVE();  // switches the mode on for this season, for a ticket or else for Vey
net::Sent Send_CG_HARDCORE_ENCHANT(HardcoreSlot slot);
net::Sent Send_CG_HARDCORE_ITEM_OPEN(HardcoreItem item);
net::Sent Send_CG_HARDCORE_EQUIP(const USER_HARDCORE_EQUIP_INFO& loadout);
}  // namespace NetworkProcess

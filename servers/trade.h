// Paying, using up and granting: what the answers about upgrades and sales have in common. Item types are
// those of Define::ITEM_TYPE.
//
//   auto* target = findOwned(player.state<Belongings>().goods, request.userItemSeq);
//   if (!target || !pay(player, ITEM_TYPE_GOLD, price)) return player.refuse(ERROR_ENCHANT_GOODS);
//   refreshEquipped(player);
#pragma once

#include <algorithm>
#include <optional>
#include <span>

#include "servers/owned_items.h"

namespace servers {

// --- money, and what is owned by count. `itemId` counts only for the second.
int64_t amountOf(Player& player, int32_t itemType, int32_t itemId = 0);
bool pay(Player& player, int32_t itemType, int64_t amount, int32_t itemId = 0);  // nothing when it is short
void grant(Player& player, int32_t itemType, int64_t amount, int32_t itemId = 0);
// Its record as a reply tells it, also at a count of 0; an empty one if the player never had any.
USER_ITEM_OTHER countedItem(Player& player, int32_t itemType, int32_t itemId);
// If the item has a mastery of that Define::MASTERY_TYPE; else an empty record.
USER_ITEM_OTHER grantFragments(Player& player, int32_t masteryType, int32_t itemId, int64_t count);

// --- the lists of Belongings and Keepsakes. Removing moves the others: find again afterwards.
template <class Item>
Item* findOwned(std::vector<Item>& list, int64_t seq) {
  const auto found = std::ranges::find(list, seq, &Item::seq);
  return found == list.end() ? nullptr : &*found;
}

// Copies of those named, zeros apart. None if one is not owned, is locked or is named twice.
template <class Item>
std::optional<std::vector<Item>> spendable(std::vector<Item>& list, std::span<const int64_t> seqs) {
  std::vector<Item> named;
  for (const int64_t seq : seqs) {
    if (seq <= 0) continue;
    const Item* item = findOwned(list, seq);
    if (!item || item->locked || findOwned(named, seq)) return std::nullopt;
    named.push_back(*item);
  }
  return named;
}

template <class Item>
void removeOwned(std::vector<Item>& list, std::span<const int64_t> seqs) {
  std::erase_if(list, [&](const Item& item) { return std::ranges::count(seqs, item.seq) > 0; });
}

bool isEquipped(const Player& player, int64_t seq);  // worn, or in any deck
void refreshEquipped(Player& player);                // the copies in `equip` follow what is owned

}  // namespace servers

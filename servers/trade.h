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

struct VIP_INFO;

namespace servers {

const VIP_INFO& vipOf(const Player& player);  // what the player's VIP grade brings

// --- money, and items that are owned by count. Only those have an `itemId`.
bool isMoney(int32_t itemType);
int64_t amountOf(Player& player, int32_t itemType, int32_t itemId = 0);
bool pay(Player& player, int32_t itemType, int64_t amount, int32_t itemId = 0);  // false: it is too little
void grant(Player& player, int32_t itemType, int64_t amount, int32_t itemId = 0);
// Its record as a reply tells it. At a count of 0 it may also be an empty one: the player never had any, or
// `usePieces` has taken the last.
USER_ITEM_OTHER countedItem(Player& player, int32_t itemType, int32_t itemId);
// Takes some pieces of the counted item with that serial number, and answers its record as it is then. None,
// and nothing is taken, if there are fewer or it is of another type.
std::optional<USER_ITEM_OTHER> usePieces(Player& player, int64_t seq, int32_t itemType, int64_t count = 1);
// Fragments of the item's mastery, by its Define::MASTERY_TYPE. Answers the player's fragments; an empty
// record if the item has no mastery.
USER_ITEM_OTHER grantFragments(Player& player, int32_t masteryType, int32_t itemId, int64_t count);
USER_ITEM_OTHER grantFragments(Player& player, const USER_ITEM_CHARACTER& gained);  // by its grade

void sendWallet(const Player& player);
// Messages beside the reply, for what it does not tell. Strict servers leave them out.
void tellWallet(const Player& player);
void tellItem(const Player& player, const USER_ITEM_OTHER& item);

// --- the lists of Belongings and Keepsakes. Removing moves the others: find again afterwards.
auto findOwned(auto& list, int64_t seq) -> decltype(&*list.begin()) {
  const auto found = std::ranges::find_if(list, [seq](const auto& item) { return item.seq == seq; });
  return seq < 1 || found == list.end() ? nullptr : &*found;
}

bool isEquipped(const Player& player, int64_t seq);  // worn, or in any deck
void refreshEquipped(Player& player);                // the copies in `equip` follow what is owned

// Copies of the items with those serial numbers; zeros are skipped. None unless there is at least one, and
// all may be used up: not if one is locked, equipped, packed for an expedition, named twice, or the `target`
// that they are for.
template <class Item>
std::optional<std::vector<Item>> spendable(const Player& player, const std::vector<Item>& list,
                                           std::span<const int64_t> seqs, int64_t target = 0) {
  std::vector<Item> named;
  for (const int64_t seq : seqs) {
    if (seq <= 0) continue;
    const Item* item = findOwned(list, seq);
    if (!item || item->locked || item->expeditionLock || seq == target || isEquipped(player, seq) ||
        findOwned(named, seq))
      return std::nullopt;
    named.push_back(*item);
  }
  if (named.empty()) return std::nullopt;
  return named;
}

template <class Item>
void removeOwned(std::vector<Item>& list, std::span<const int64_t> seqs) {
  std::erase_if(list, [&](const Item& item) { return std::ranges::count(seqs, item.seq) > 0; });
}

}  // namespace servers

#include "servers/trade.h"

#include "data/records/define.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_mastery.h"
#include "data/tables/currencies.h"
#include "data/tables/data_manager.h"
#include "net/messages/owned_items.h"
#include "servers/strict.h"

namespace servers {
namespace {

int64_t* purseOf(WALLET_INFO& wallet, int32_t itemType) {
  using enum Define::ITEM_TYPE::Type;
  // Here all diamonds are given ones.
  const Currency* currency = currencyOf(itemType == ITEM_TYPE_CASH_P ? ITEM_TYPE_CASH : itemType);
  return currency ? &(wallet.*currency->purse) : nullptr;
}

USER_ITEM_OTHER* stackOf(Player& player, int32_t itemType, int32_t itemId) {
  for (USER_ITEM_OTHER& item : player.state<Keepsakes>().others)
    if (item.itemtype == itemType && item.iteminfo_ID == itemId) return &item;
  return nullptr;
}

int64_t* counterOf(Player& player, int32_t itemType, int32_t itemId) {
  if (int64_t* purse = purseOf(player.wallet, itemType)) return purse;
  USER_ITEM_OTHER* stack = stackOf(player, itemType, itemId);
  return stack ? &stack->value : nullptr;
}

}  // namespace

const VIP_INFO& vipOf(const Player& player) {
  static const VIP_INFO none;
  const VIP_INFO* reached = tables().ExpToVipInfo(player.privilege.vip_exp);
  return reached ? *reached : none;
}

bool isMoney(int32_t itemType) {
  WALLET_INFO any;
  return purseOf(any, itemType) != nullptr;
}

int64_t amountOf(Player& player, int32_t itemType, int32_t itemId) {
  const int64_t* counter = counterOf(player, itemType, itemId);
  return counter ? *counter : 0;
}

bool pay(Player& player, int32_t itemType, int64_t amount, int32_t itemId) {
  if (amount < 0 || amountOf(player, itemType, itemId) < amount) return false;
  if (amount > 0) *counterOf(player, itemType, itemId) -= amount;
  return true;
}

void grant(Player& player, int32_t itemType, int64_t amount, int32_t itemId) {
  if (int64_t* counter = counterOf(player, itemType, itemId))
    *counter += amount;
  else
    player.state<Keepsakes>().others.push_back({player.nextSeq(), itemType, itemId, amount, -1});
}

USER_ITEM_OTHER countedItem(Player& player, int32_t itemType, int32_t itemId) {
  const USER_ITEM_OTHER* stack = stackOf(player, itemType, itemId);
  return stack ? *stack : USER_ITEM_OTHER();
}

std::optional<USER_ITEM_OTHER> usePieces(Player& player, int64_t seq, int32_t itemType, int64_t count) {
  auto& others = player.state<Keepsakes>().others;
  USER_ITEM_OTHER* item = findOwned(others, seq);
  if (!item || item->itemtype != itemType || count < 1 || item->value < count) return {};
  item->value -= count;
  const USER_ITEM_OTHER left = *item;
  if (left.value == 0) removeOwned(others, {&seq, 1});
  return left;
}

USER_ITEM_OTHER grantFragments(Player& player, int32_t masteryType, int32_t itemId, int64_t count) {
  const MASTERY_INFO* mastery = tables().GetMasteryInfoByType(masteryType, itemId);
  if (!mastery || count < 1) return {};
  grant(player, Define::ITEM_TYPE::ITEM_TYPE_FRAGMENT, count, mastery->_masteryId);
  return countedItem(player, Define::ITEM_TYPE::ITEM_TYPE_FRAGMENT, mastery->_masteryId);
}

USER_ITEM_OTHER grantFragments(Player& player, const USER_ITEM_CHARACTER& gained) {
  return grantFragments(player, Define::MASTERY_TYPE::CHARACTER, gained.iteminfo_char_ID,
                        tables().GetMasteryCharacterRewardCount(gained.grade));
}

void sendWallet(const Player& player) {
  P_GC_UPDATE_WALLET_INFO notice;
  notice.walletInfo = player.wallet;
  player.send(notice);
}

void tellWallet(const Player& player) {
  if (hearsUnasked(player)) sendWallet(player);
}

void tellItem(const Player& player, const USER_ITEM_OTHER& item) {
  P_GC_UPDATE_OTHER_ITEM notice;
  notice.otherItemInfo = item;
  if (hearsUnasked(player)) player.send(notice);
}

bool isEquipped(const Player& player, int64_t seq) {
  const USER_EQUIP_INFO& worn = player.equip;
  return seq > 0 && (seq == worn.character.seq || seq == worn.dice.seq || seq == worn.secondDice.seq ||
                     std::ranges::count(worn.goodsList.goodsList, seq, &USER_ITEM_GOODS::seq) > 0 ||
                     std::ranges::any_of(player.decks.seq_list, [seq](const auto& deck) {
                       return std::ranges::count(deck, seq) > 0;
                     }));
}

void refreshEquipped(Player& player) {
  Belongings& owned = player.state<Belongings>();
  const auto follow = [](auto& worn, auto& list) {
    if (const auto* item = findOwned(list, worn.seq)) worn = *item;
  };
  follow(player.equip.character, owned.characters);
  follow(player.equip.dice, owned.dice);
  follow(player.equip.secondDice, owned.dice);
  for (auto& card : player.equip.skillList.skillList) follow(card, owned.skillCards);
  for (auto& piece : player.equip.goodsList.goodsList) follow(piece, owned.goods);
}

}  // namespace servers

// Selling skill cards, and the subscription's card.
#include "net/messages/skill_cards.h"

#include "data/records/rows_plain.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "net/messages/membership.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

// So that both the card of the day and the subscriber's choice can be tried.
const OnNewAccount subscribed{[](Player& player) {
  constexpr int64_t days = 24 * 60 * 60;
  if (player.kind != AccountKind::hoarder) return;
  player.privilege.subscribe_iteminfoID = 1;
  player.privilege.subscribe_limitTime = player.servers.clock.now() + 30 * days;
}};

const Answer sell{[](Player& player, const P_CG_SKILLCARD_SELL& request) {
  auto& owned = player.state<Belongings>().skillCards;
  const auto rewardOf = [](const USER_ITEM_SKILL& card) {
    return DataManager::get()._itemSkillCardMap.find(card.iteminfo_skill_ID)->sellRewardInfo;
  };
  const auto cards = spendable(owned, request.userItemSeq);
  if (!cards || cards->empty() || std::ranges::any_of(*cards, [&](const USER_ITEM_SKILL& card) {
        return isEquipped(player, card.seq) || card.expeditionLock || rewardOf(card).itemType < 1;
      }))
    return player.refuse(PACKET_ERROR_CODE::ERROR_SKILLCARD_SELL);
  for (const USER_ITEM_SKILL& card : *cards) grant(player, rewardOf(card).itemType, rewardOf(card).itemValue);
  removeOwned(owned, request.userItemSeq);
  P_GC_SKILLCARD_SELL reply;
  reply.userItemSeq = request.userItemSeq;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// -1 gives the card up, also after the subscription's end.
const Answer chooseCard{[](Player& player, const P_CG_SUBSCRIPTION_SKILLCARD_EQUIP& request) {
  const bool isOffered =
      std::ranges::count(DataManager::get()._listChangeSkill, request.itemID, &ListedIdRow::id) > 0;
  if (request.itemID != -1 &&
      (!isOffered || player.privilege.subscribe_limitTime <= player.servers.clock.now()))
    return player.refuse(PACKET_ERROR_CODE::ERROR_EQUIP_SUBSCRIPTION_SKILLCARD);
  player.privilege.subscribe_skillEquipID = player.equip.subscriptionSkillcard.iteminfo_skill_ID =
      request.itemID;
  P_GC_SUBSCRIPTION_SKILLCARD_EQUIP reply;
  reply.priviligeInfo = player.privilege;
  player.send(reply);
}};

}  // namespace
}  // namespace servers

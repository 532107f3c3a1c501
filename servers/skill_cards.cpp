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

// The hoarder is a subscriber, the sample account sees the card of the day that all others have.
const OnNewAccount subscribed{[](Player& player) {
  if (player.kind != AccountKind::hoarder) return;
  player.privilege.subscribe_iteminfoID = 1;
  player.privilege.subscribe_limitTime = player.servers.clock.now() + 30 * day;
}};

const Answer sell{[](Player& player, const P_CG_SKILLCARD_SELL& request) {
  auto& owned = player.state<Belongings>().skillCards;
  const auto rewardOf = [](const USER_ITEM_SKILL& card) {
    return tables()._itemSkillCardMap.find(card.iteminfo_skill_ID)->sellRewardInfo;
  };
  const auto isUnsaleable = [&](const USER_ITEM_SKILL& card) { return rewardOf(card).itemType < 1; };
  const auto cards = spendable(player, owned, request.userItemSeq);
  if (!cards || std::ranges::any_of(*cards, isUnsaleable))
    return player.refuse(PACKET_ERROR_CODE::ERROR_SKILLCARD_SELL);
  for (const USER_ITEM_SKILL& card : *cards) grant(player, rewardOf(card).itemType, rewardOf(card).itemValue);
  removeOwned(owned, request.userItemSeq);
  P_GC_SKILLCARD_SELL reply;
  reply.userItemSeq = request.userItemSeq;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// -1 gives the chosen card up, which is possible after the subscription's end, too.
const Answer chooseCard{[](Player& player, const P_CG_SUBSCRIPTION_SKILLCARD_EQUIP& request) {
  const bool isOffered = std::ranges::count(tables()._listChangeSkill, request.itemID, &ListedIdRow::id) > 0;
  if (request.itemID != -1 &&
      (!isOffered || player.privilege.subscribe_limitTime <= player.servers.clock.now()))
    return player.refuse(PACKET_ERROR_CODE::ERROR_EQUIP_SUBSCRIPTION_SKILLCARD);
  player.privilege.subscribe_skillEquipID = request.itemID;
  player.equip.subscriptionSkillcard.iteminfo_skill_ID = request.itemID;
  P_GC_SUBSCRIPTION_SKILLCARD_EQUIP reply;
  reply.priviligeInfo = player.privilege;
  player.send(reply);
}};

}  // namespace
}  // namespace servers

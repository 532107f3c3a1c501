#include "collection/cards/card_requests.h"

#include "app/privileges.h"
#include "items/owned/account_updates.h"
#include "items/owned/inventory.h"
#include "items/owned/sales.h"
#include "net/messages/crafting.h"
#include "net/messages/lobby_events.h"
#include "net/messages/membership.h"
#include "net/messages/skill_cards.h"

namespace {

// The replies change the inventory here and not on the card screen, which may be closed when they come.

const net::OnMessage sold{[](const P_GC_SKILLCARD_SELL& reply) {
  for (const int64_t seq : reply.userItemSeq) {
    const auto card = inventory().GetSkillCard(seq);
    if (!card) continue;
    const auto& reward = card->skillCardInfo()->sellRewardInfo;
    sales().skillCards.add(reward.itemType, reward.itemValue);
    inventory().RemoveSkillCard(seq);
  }
}};

const net::OnMessage transformed{[](const P_GC_REWARD_TRANSFORM_SKILL& reply) {
  inventory().RemoveSkillCard(reply.userIteminfo.seq);
  inventory().AddSkillCard(reply.userIteminfo);
  NetworkProcess::UpdateEquipInfo(reply.userIteminfo);
}};

const net::OnMessage subscribed{[](const P_GC_SUBSCRIPTION_SKILLCARD_EQUIP& reply) {
  global().ownRecords().privilegeInfo = reply.priviligeInfo;
  global().ownRecords().EquipInfo.subscriptionSkillcard.iteminfo_skill_ID =
      static_cast<int32_t>(reply.priviligeInfo.subscribe_skillEquipID);
}};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_SKILLCARD_SELL(const std::array<int64_t, 10>& sellList) {
  return net::send(P_CG_SKILLCARD_SELL{.userItemSeq = sellList});
}

net::Sent Send_P_CG_SUBSCRIPTION_SKILLCARD_EQUIP(int32_t skillId) {
  return net::send(P_CG_SUBSCRIPTION_SKILLCARD_EQUIP{.itemID = skillId});
}

net::Sent Send_CG_REWARD_TRANSFORM_SKILL(int32_t id, int64_t itemSeq) {
  return net::send(P_CG_REWARD_TRANSFORM_SKILL{.id = id, .itemSeq = itemSeq});
}

}  // namespace NetworkProcess

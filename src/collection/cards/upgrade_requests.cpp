/*
 * Sends the requests that enchant, mix and transcend cards, and applies their replies to the
 * inventory. Each handler is a constant at namespace level, so it exists without any screen being
 * open. The senders only fill in a message and return the net::Sent; nothing in the inventory
 * changes until the matching reply arrives. A reply carries the new records of the improved card
 * and of the items used, and the handlers store these as they come instead of working out costs
 * themselves.
 */
#include "collection/cards/upgrade_requests.h"

#include "app/content_records.h"
#include "app/event_states.h"
#include "data/records/define.h"
#include "engine/log.h"
#include "items/owned/account_updates.h"
#include "items/owned/boosts.h"
#include "items/owned/inventory.h"
#include "items/owned/mailbox.h"
#include "items/owned/temp_save_model.h"
#include "net/messages/crafting.h"
#include "text/format.h"

namespace {

// The replies change the inventory here and not on the card screen, which may be closed when they come.

void improve(const USER_ITEM_SKILL& card) {
  // The card is stored first and the equipment info is told second, so both get the same new
  // record. Every handler that changes an existing card goes through here.
  inventory().UpdateUserItemSkill(card);
  NetworkProcess::UpdateEquipInfo(card);
}

void spendCards(std::span<const int64_t> seqs) {
  // Cards that were used up are removed one by one by sequence number; the reply decides which,
  // not the request.
  for (const int64_t seq : seqs) inventory().RemoveSkillCard(seq);
}

// --- enchanting

void logEnchant(std::string_view message, const USER_ITEM_SKILL& card) {
  engine::log(text::format("{0} - enchantAbilityId:{1}, enchantCount:{2}, exp:{3}", message,
                           card.enchantAbilityID, card.enchantCount, card.enchant_exp));
}

// Materials come back as updated records, not as sequence numbers to delete, so UpdateOtherItem
// gets each one with its new state.
const net::OnMessage enchanted{[](const P_GC_ENCHANT_SKILL& reply) {
  logEnchant("GC_ENCHANT_SKILL", reply.userItemInfo);
  improve(reply.userItemInfo);
  for (const USER_ITEM_OTHER& material : reply.userItemOther) inventory().UpdateOtherItem(material);
}};

// Unlike enchanting, a reroll uses a single item, so there is one record to update and no loop.
const net::OnMessage rerolled{[](const P_GC_ENCHANT_SKILL_ABILITY_CHANGE& reply) {
  logEnchant("GC_ENCHANT_SKILL_ABILITY_CHANGE", reply.userItemInfo);
  improve(reply.userItemInfo);
  inventory().UpdateOtherItem(reply.userItemOther);
}};

const net::OnMessage named{[](const P_GC_USE_MAKE_SKILLCARD_RANKER_EDITION& reply) {
  improve(reply.skillcard);
  inventory().UpdateOtherItem(reply.consumedItem);
}};

const net::OnMessage materialsSold{[](const P_GC_SELL_SKILL_ENCHANT_MATERIAL& reply) {
  // The reply's list can hold unused places. For example, {12, 0, 15} removes items 12 and 15 and
  // passes over the 0.
  for (const int64_t seq : reply.userItemSeqs)
    if (seq > 0) inventory().RemoveOtherItem(seq);
}};

// --- mixing

const net::OnMessage mixed{[](const P_GC_MIX_SKILLCARD& reply) {
  // The used cards go whatever the outcome. A new card is added only if its sequence number is
  // above 0, so a mix that yields none still updates the ticket and the mileage.
  spendCards(reply.mixUserItemSeq);
  if (reply.userItemInfo.seq > 0) inventory().AddSkillCard(reply.userItemInfo);
  inventory().UpdateOtherItem(reply.userItemTicketInfo);
  skillMixMileage().SetUserSkillMixInfo(reply.userSkillcardMixInfo);
}};

// The handler adds no item itself: it stores the new mileage and then asks for the mail list
// again.
const net::OnMessage mileageTaken{[](const P_GC_SKILLMIX_MILEAGE_REWARD& reply) {
  skillMixMileage().SetUserSkillMixInfo(reply.userSkillcardMixInfo);
  NetworkProcess::Send_CG_USER_MAIL_LIST();
}};

const net::OnMessage editionMade{[](const P_GC_USE_SKILLCARD_EDITION_ITEM& reply) {
  // The reply is grouped by slot, and a slot may hold several parts, hence the two loops. The used
  // cards are removed before the new item is taken in.
  for (const auto& slot : reply.info)
    for (const USE_MAKE_ITEM_PARTS& part : slot) inventory().RemoveSkillCard(part.seq);
  util::takeNew(reply.userItemInfo);
}};

// --- transcending

const net::OnMessage transcended{[](const P_GC_TRANSCEND_SKILLCARD& reply) {
  // The mastery item may not be in the inventory yet, so it is added or updated, while the
  // improved card must already be there.
  inventory().AddOrUpdateOtherItem(reply.userItemMasteryInfo);
  spendCards(reply.seq_list);
  improve(reply.userItemInfo);
}};

const net::OnMessage abilityDrawn{[](const P_GC_TRANSCEND_SKILL_ABILITY_CHANGE& reply) {
  inventory().AddOrUpdateOtherItem(reply.userItemMasteryInfo);
  inventory().UpdateOtherItem(reply.userItemOther);
  improve(reply.userItemInfo);
}};

const net::OnMessage abilityChosen{
    [](const P_GC_TRANSCEND_SKILL_ABILITY_SELECT& reply) { improve(reply.userItemInfo); }};

// A first ticket has no record to update, so this one is added if need be.
const net::OnMessage ticketBought{[](const P_GC_TRANSCEND_SKILL_BUY_TICKET& reply) {
  inventory().AddOrUpdateOtherItem(reply.userItemInfo);
}};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_ENCHANT_SKILL(int64_t userItemSeq, const std::array<int64_t, 6>& seq_list,
                                bool useMembershipPoint) {
  // Goes out through buyOrUsePoints and not net::send, as do mixing and transcending: these are
  // the three requests that carry the membership flag.
  return buyOrUsePoints(P_CG_ENCHANT_SKILL{
      .userItemSeq = userItemSeq, .seq_list = seq_list, .useMembership = useMembershipPoint});
}

net::Sent Send_CG_ENCHANT_SKILL_ABILITY_CHANGE(int64_t userItemSeq, int64_t userItemOtherSeq) {
  return net::send(
      P_CG_ENCHANT_SKILL_ABILITY_CHANGE{.userItemSeq = userItemSeq, .userItemOtherSeq = userItemOtherSeq});
}

net::Sent Send_CG_USE_MAKE_SKILLCARD_RANKER_EDITION(int64_t skillcardSeq, int64_t consumeItemSeq) {
  return net::send(
      P_CG_USE_MAKE_SKILLCARD_RANKER_EDITION{.skillcardSeq = skillcardSeq, .consumeItemSeq = consumeItemSeq});
}

net::Sent Send_CG_SELL_SKILL_ENCHANT_MATERIAL(const std::array<int64_t, 10>& userItemOtherSeqs) {
  return net::send(P_CG_SELL_SKILL_ENCHANT_MATERIAL{.userItemSeqs = userItemOtherSeqs});
}

net::Sent Send_CG_MIX_SKILLCARD(const std::array<int64_t, 6>& useSkills, int32_t mixID,
                                bool useMembershipPoint, int32_t enchantType, int32_t ticketId) {
  return buyOrUsePoints(P_CG_MIX_SKILLCARD{.mixID = mixID,
                                           .userItemSeq = useSkills,
                                           .useMembership = useMembershipPoint,
                                           .enchantType = enchantType,
                                           .ticketID = ticketId});
}

net::Sent Send_CG_SKILLMIX_MILEAGE_REWARD(int32_t mixMileageID, int32_t mixID) {
  return net::send(P_CG_SKILLMIX_MILEAGE_REWARD{.mixMileageID = mixMileageID, .mixID = mixID});
}

net::Sent Send_CG_TRANSCEND_SKILLCARD(int64_t selectedSeq, const std::array<int64_t, 10>& sourcesSeqs,
                                      bool useMembershipPoint) {
  // This must run before the request goes out, while the inventory still has the state that the
  // reply's handler will overwrite. Changing a transcended ability does the same.
  tempSaveModel().SaveTakeMasteryItemFragment<SkillCard>(selectedSeq);
  return buyOrUsePoints(P_CG_TRANSCEND_SKILLCARD{
      .userItemSeq = selectedSeq, .seq_list = sourcesSeqs, .useMembership = useMembershipPoint});
}

net::Sent Send_CG_TRANSCEND_SKILLCARD_ABILITY_SELECT(int64_t userItemSeq, int32_t slotType) {
  return net::send(P_CG_TRANSCEND_SKILLCARD_ABILITY_SELECT{.userItemSeq = userItemSeq, .slotType = slotType});
}

net::Sent Send_CG_TRANSCEND_SKILLCARD_ABILITY_CHANGE(int64_t userItemSeq, int64_t userOtherItemSeq) {
  tempSaveModel().SaveTakeMasteryItemFragment<SkillCard>(userItemSeq);
  return net::send(P_CG_TRANSCEND_SKILLCARD_ABILITY_CHANGE{.userItemSeq = userItemSeq,
                                                           .userOtherItemSeq = userOtherItemSeq});
}

net::Sent Send_CG_TRANSCEND_SKILLCARD_BUY_ITEM_OTHER() {
  return net::send(P_CG_TRANSCEND_SKILLCARD_BUY_ITEM_OTHER());
}

net::Sent Send_USE_SKILLCARD_EDITION_ITEM(std::string_view index, int32_t rewardSkillId,
                                          const std::array<int64_t, 3>& parts) {
  P_CG_USE_SKILLCARD_EDITION_ITEM request;
  // The text has to fit the message's field, so it is tested before it is assigned. If it is too
  // long, an error is logged, nothing is sent and the caller gets an empty net::Sent.
  if (!request.index.fits(index)) {
    engine::logError("authData length is too long:" + std::to_string(index.size()));
    return {};
  }
  request.index = index;
  request.rewardSkillId = rewardSkillId;
  // Each card keeps the position of its slot. With parts {501, 0, 77}, slots 0 and 2 get cards 501
  // and 77 with a count of 1, and slot 1 keeps its default value.
  for (size_t slot = 0; slot < parts.size(); ++slot)
    if (parts[slot] > 0) request.info[slot][0] = {parts[slot], Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, 1};
  return net::send(request);
}

}  // namespace NetworkProcess

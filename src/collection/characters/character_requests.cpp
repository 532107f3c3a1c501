#include "collection/characters/character_requests.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "items/owned/account_updates.h"
#include "items/owned/boosts.h"
#include "items/owned/character_titles.h"
#include "items/owned/equipping.h"
#include "items/owned/inventory.h"
#include "items/owned/sales.h"
#include "net/messages/characters.h"

using namespace NetworkProcess;

namespace {

void replace(const USER_ITEM_CHARACTER& character) {
  inventory().UpdateUserItemCharacter(character);
  util::UpdateBoostData(Define::ITEM_TYPE::ITEM_TYPE_CHARACTER, character.iteminfo_char_ID, character.grade);
  UpdateEquipInfo(character);
}

void promote(const USER_ITEM_CHARACTER& character) {
  replace(character);
  unlockHiddenCardOf(character);
  titles::RefreshNewCharacterTitle();
}

const net::OnMessage enchanted{[](const P_GC_ENCHANT_CHARACTER& reply) {
  for (const int64_t feed : reply.seq_list)
    if (feed > 0) inventory().RemoveCharacter(feed);
  replace(reply.userItemInfo);
  global().ownRecords().EquipInfo.titleID = reply.titleID;
  titles::RefreshNewCharacterTitle();
}};

const net::OnMessage evolvedByChance{[](const P_GC_SMELT_CHARACTER& reply) {
  promote(reply.userItemInfo);
  inventory().AddOrUpdateOtherItem(reply.userItemTicketInfo);
  inventory().AddOrUpdateOtherItem(reply.userItemMasteryInfo);
}};

const net::OnMessage evolvedByMaterial{[](const P_GC_SMELT_CHARACTER_MATERIAL& reply) {
  if (reply.materialSeq > 0) inventory().RemoveCharacter(reply.materialSeq);
  promote(reply.userItemInfo);
  inventory().AddOrUpdateOtherItem(reply.userItemMasteryInfo);
}};

const net::OnMessage transcended{[](const P_GC_TRANSCEND_CHARACTER& reply) {
  promote(reply.resultUserItemCharacter);
  inventory().AddOrUpdateOtherItem(reply.trsdMtrl);
  inventory().AddOrUpdateOtherItem(reply.userItemTicketInfo);
  inventory().AddOrUpdateOtherItem(reply.userItemMasteryInfo);
}};

const net::OnMessage madePlus{
    [](const P_GC_TRANSCEND_CHARACTER_FIX& reply) { promote(reply.resultUserItemCharacter); }};

const net::OnMessage sold{[](const P_GC_RESELL_CHARACTER& reply) {
  for (const int64_t seq : reply.userItemSeq) {
    const auto character = seq > 0 ? inventory().GetCharacter(seq, true) : nullptr;
    if (!character) continue;
    sales().characters.add(character->_sellType(), character->_sellPrice());
    inventory().RemoveCharacter(seq);
  }
  global().ownRecords().EquipInfo.titleID = reply.titleID;
  titles::RefreshCharacterTitle();
}};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_ENCHANT_CHARACTER(int64_t userItemSeq, std::vector<int64_t> feedSeqList) {
  return net::send(P_CG_ENCHANT_CHARACTER{.userItemSeq = userItemSeq, .seq_list = std::move(feedSeqList)});
}

net::Sent Send_CG_SMELT_CHARACTER(int64_t userItemSeq, int32_t enchantType, int32_t ticketId) {
  return net::send(
      P_CG_SMELT_CHARACTER{.userItemSeq = userItemSeq, .enchantType = enchantType, .ticketID = ticketId});
}

net::Sent Send_CG_SMELT_CHARACTER_MATERIAL(int64_t userItemSeq, int64_t materialSeq) {
  return net::send(P_CG_SEMLT_CHARACTER_MATERIAL{.userItemSeq = userItemSeq, .materialSeq = materialSeq});
}

net::Sent Send_CG_TRANSCEND_CHARACTER(int64_t userItemSeq, int32_t enchantType, int32_t ticketId) {
  return net::send(
      P_CG_TRANSCEND_CHARACTER{.userItemSeq = userItemSeq, .enchantType = enchantType, .ticketID = ticketId});
}

net::Sent Send_CG_TRANSCEND_CHARACTER_FIX(int64_t userItemSeq) {
  return net::send(P_CG_TRANSCEND_CHARACTER_FIX{.userItemSeq = userItemSeq});
}

net::Sent Send_CG_RESELL_CHARACTER(const std::array<int64_t, 10>& seq) {
  return net::send(P_CG_RESELL_CHARACTER{.userItemSeq = seq});
}

}  // namespace NetworkProcess

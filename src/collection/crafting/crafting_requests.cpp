/*
 * Sends the requests for making an item and for opening a pack of chosen cards, and stores what
 * their replies bring. The send functions fill a message and hand back its net::Sent; the handlers
 * update the wallet and, for a pack, the cards and boosts too.
 */
#include "collection/crafting/crafting_requests.h"

#include "data/records/define.h"
#include "engine/log.h"
#include "items/owned/account_updates.h"
#include "items/owned/boosts.h"
#include "items/owned/inventory.h"
#include "net/messages/crafting.h"
#include "net/messages/missions.h"
#include "net/messages/skill_cards.h"

namespace {

// The screen that asked takes the parts away.
const net::Store crafted{
    [](const P_GC_USE_MAKE_ITEM& reply) { NetworkProcess::ReceiveWallet(reply.userWalletInfo); }};
const net::Store completed{
    [](const P_GC_USE_MISSION_COMPLETE_ITEM& reply) { NetworkProcess::ReceiveWallet(reply.userWalletInfo); }};

// The boost data is keyed by the card's kind and grade, not by its seq.
const net::Store packOpened{[](const P_GC_USE_MY_CARD_PACK& reply) {
  inventory().AddSkillCard(reply.skillcard);
  util::UpdateBoostData(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, reply.skillcard.iteminfo_skill_ID,
                        reply.skillcard.grade);
  NetworkProcess::ReceiveWallet(reply.walletInfo, false);
}};

}  // namespace

net::Sent NetworkProcess::Send_CG_USE_MY_CARD_PACK(int32_t typeID,
                                                   const std::array<int32_t, 8>& skillcardIDs) {
  P_CG_USE_MY_CARD_PACK request;
  request.typeID = typeID;
  request.skillcardIDs = skillcardIDs;
  return net::send(request);
}

net::Sent NetworkProcess::Send_CG_USE_MAKE_ITEM(std::string_view groupIndex, int32_t detailOrder,
                                                std::span<const std::vector<USE_MAKE_ITEM_PARTS>> parts) {
  P_CG_USE_MAKE_ITEM request;
  // An index too long for its field is logged and nothing is sent; the caller gets an empty Sent.
  if (!request.index.fits(groupIndex)) {
    engine::logError("authData length is too long:" + std::to_string(groupIndex.size()));
    return {};
  }
  request.index = groupIndex;
  request.orderIndex = detailOrder;
  // Rows and parts beyond the message's arrays are dropped without a word: of 35 parts in a row,
  // the first 30 go out. Places without a part keep the value the request was created with.
  for (size_t row = 0; row < std::min(parts.size(), request.info.size()); ++row)
    std::copy_n(parts[row].begin(), std::min(parts[row].size(), request.info[row].size()),
                request.info[row].begin());
  return net::send(request);
}

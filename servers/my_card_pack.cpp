// A pack that the player has filled gives one of its cards.
#include <set>

#include "data/records/rows_popup_store.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "net/messages/skill_cards.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

const Answer open{[](Player& player, const P_CG_USE_MY_CARD_PACK& request) {
  const MYCARD_PACK* offer = tables().GetCurrentMyCardPack();
  std::set<int32_t> offered;
  for (const MYCARD_PACK_INFO& row : tables()._mycardPackInfoMap.find(request.typeID))
    if (std::ranges::count(request.skillcardIDs, row.skillcardId) > 0) offered.insert(row.skillcardId);
  const bool isOffered =
      offer && offer->id == request.typeID && offered.size() == request.skillcardIDs.size();
  if (!isOffered || !pay(player, offer->use_itemType, offer->use_itemValue))
    return player.refuse(PACKET_ERROR_CODE::ERROR_USE_MY_CARD_PACK);

  P_GC_USE_MY_CARD_PACK reply;
  reply.skillcard = {.seq = player.nextSeq(),
                     .iteminfo_skill_ID = player.chance.among(request.skillcardIDs),
                     .limittime = -1};
  if (const auto* won = tables()._itemSkillCardMap.find(reply.skillcard.iteminfo_skill_ID))
    reply.skillcard.grade = won->level;
  reply.walletInfo = player.wallet;
  player.state<Belongings>().skillCards.push_back(reply.skillcard);
  player.send(reply);
}};

}  // namespace
}  // namespace servers

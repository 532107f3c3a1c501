// Making an item of others, by a recipe; and a card of a pack that the player has put together.
#pragma once

#include <span>

#include "data/records/mission_records.h"
#include "net/game/wire.h"
#include "rules/refusal.h"

class OwnedParts;

// What is handed in: a row for each of up to ten parts, with up to 30 items each.
using HandedIn = std::vector<std::vector<USE_MAKE_ITEM_PARTS>>;
// Picks the least developed parts that the player owns, without the items that may not be given away.
HandedIn partsToHandIn(const OwnedParts& owned);
Refusal whyPartsAreKept(const OwnedParts& owned);  // when too few are left without those items
bool hasWorn(const HandedIn& parts);               // by the character, or the character itself
bool hasImproved(const HandedIn& parts);

void tellItWasNotMade(int32_t errorCode);  // with the code, for those who ask the support

namespace NetworkProcess {

net::Sent Send_USE_MISSION_COMPLETE_ITEM(std::string_view recipe, const HandedIn& parts);
net::Sent Send_CG_USE_MAKE_ITEM(std::string_view chain, int32_t step, const HandedIn& parts);

// Asks for the records after `lastSeq`; -1 asks for the first ones.
net::Sent Send_CG_USER_MISSION_COMPLETE_ITEM_LIST(int64_t lastSeq);
net::Sent Send_CG_USER_MAKE_ITEM_LIST(int64_t lastSeq);

net::Sent Send_CG_USE_MY_CARD_PACK(int32_t typeID, const std::array<int32_t, 8>& skillcardIDs);

}  // namespace NetworkProcess

// The requests that improve a card. What they change is stored before a screen hears their replies.
#pragma once

#include "data/records/item_base.h"
#include "net/game/wire.h"
#include "net/messages/skill_cards.h"

namespace NetworkProcess {

// `userItemSeq` is the card that improves. `useMembershipPoint` is the answer that a question
// about the membership's points gives.
net::Sent Send_CG_ENCHANT_SKILL(int64_t userItemSeq, const std::array<int64_t, 6>& seq_list,
                                bool useMembershipPoint);
net::Sent Send_CG_ENCHANT_SKILL_ABILITY_CHANGE(int64_t userItemSeq, int64_t userItemOtherSeq);
// Uses up one item on one card; the reply brings both records.
net::Sent Send_CG_USE_MAKE_SKILLCARD_RANKER_EDITION(int64_t skillcardSeq, int64_t consumeItemSeq);
net::Sent Send_CG_SELL_SKILL_ENCHANT_MATERIAL(const std::array<int64_t, 10>& userItemOtherSeqs);

// The last two arguments go into the message as 0 unless the caller sets them.
net::Sent Send_CG_MIX_SKILLCARD(const std::array<int64_t, 6>& useSkills, int32_t mixID,
                                bool useMembershipPoint, int32_t enchantType = 0, int32_t ticketId = 0);
net::Sent Send_CG_SKILLMIX_MILEAGE_REWARD(int32_t mixMileageID, int32_t mixID);

// `selectedSeq` is the card that is kept and improved; the source cards the reply lists are
// removed from the inventory.
net::Sent Send_CG_TRANSCEND_SKILLCARD(int64_t selectedSeq, const std::array<int64_t, 10>& sourcesSeqs,
                                      bool useMembershipPoint);
net::Sent Send_CG_TRANSCEND_SKILLCARD_ABILITY_SELECT(int64_t userItemSeq, int32_t slotType);
// `userOtherItemSeq` is the sequence number of an owned item, not its item ID.
net::Sent Send_CG_TRANSCEND_SKILLCARD_ABILITY_CHANGE(int64_t userItemSeq, int64_t userOtherItemSeq);
net::Sent Send_CG_TRANSCEND_SKILLCARD_BUY_ITEM_OTHER();

// `parts`: the card of each slot, or 0.
net::Sent Send_USE_SKILLCARD_EDITION_ITEM(std::string_view index, int32_t rewardSkillId,
                                          const std::array<int64_t, 3>& parts);

}  // namespace NetworkProcess

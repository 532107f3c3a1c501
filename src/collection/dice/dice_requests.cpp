/*
 * Sends the requests about dice and their dust, and applies the replies to the inventory. The
 * handlers are registered at namespace scope, so they don't depend on the dice screen being open.
 * They store the changed records first and announce changed marks last, because the conditions
 * behind the marks read the inventory.
 */
#include "collection/dice/dice_requests.h"

#include "app/player_status.h"
#include "collection/dice/dice_growth.h"
#include "commerce/offers/smart_popup_store.h"
#include "data/records/define.h"
#include "engine/log.h"
#include "items/owned/account_updates.h"
#include "items/owned/boosts.h"
#include "items/owned/inventory.h"
#include "items/owned/mailbox.h"
#include "items/owned/temp_save_model.h"
#include "net/messages/dice.h"
#include "net/messages/mastery.h"
#include "net/messages/shop.h"
#include "rules/alert_marks.h"
#include "ui/popup_manager.h"

namespace {

// Two independent reasons for the same mark: the level reward is due, or some dice has the dust
// for its next step.
const MarkSource levelReward{Mark::dice, dice::isLevelRewardDue},
    enoughDust{Mark::dice, dice::isDustEnough, true};

// The equipment info holds its own copies of the worn dice, so a changed dice has to reach both
// places.
void keep(const USER_ITEM_DICE& changed) {
  inventory().UpdateDice(changed);
  NetworkProcess::UpdateEquipInfo(changed);
}

void boostChanged(const USER_ITEM_DICE& dice) {
  util::UpdateBoostData(Define::ITEM_TYPE::ITEM_TYPE_DICE, dice.iteminfo_dice_ID, dice.enchant_value);
}

// A reply without a valid seq adds no dice, yet the dust record is still updated.
const net::OnMessage made{[](const P_GC_BUY_ITEM_DICE& reply) {
  if (reply.userItemInfo_Dice.seq > 0) {
    inventory().AddDice(reply.userItemInfo_Dice);
    boostChanged(reply.userItemInfo_Dice);
  }
  inventory().UpdateOtherItem(reply.userItemInfo_DiceDust);
  if (util::IsNewbieStampUser())
    smartPopupStore().OnGetDice(reply.userItemInfo_Dice);
  else
    smartPopupStore().OnEnchantDice(reply.userItemInfo_Dice);
  marksChanged()();
}};

const net::OnMessage enchanted{[](const P_GC_ENCHANT_DICE& reply) {
  // The dice may be worn, so it goes through keep() and not just into the inventory.
  keep(reply.userItemInfo);
  boostChanged(reply.userItemInfo);
  inventory().UpdateOtherItem(reply.otherItemInfo);
  smartPopupStore().OnEnchantDice(reply.userItemInfo);
  inventory().AddOrUpdateOtherItem(reply.userItemMasteryInfo);
  marksChanged()();
}};

const net::OnMessage treasureTaken{[](const P_GC_REWARD_DICE& reply) {
  inventory().UpdateDice(reply.userItemDice);
  mailbox().AddMail(reply.userMailInfo);
}};

const net::OnMessage levelRewarded{[](const P_GC_DICE_REWARD_LEVEL& reply) {
  // Stored before the marks are announced, since isLevelRewardDue() compares this time with the
  // present.
  inventory()._diceRewardLevelReceiveTime = reply.nextDiceRewardLevelReceiveTime;
  marksChanged()();
}};

// Opening a socket can change three records: the dice, its dust and the mastery fragments that
// come with it.
const net::OnMessage holeOpened{[](const P_GC_DICE_HOLE_PUNCHING& reply) {
  keep(reply.dice);
  inventory().UpdateOtherItem(reply.dice_dust);
  inventory().AddOrUpdateOtherItem(reply.userItemMasteryInfo);
  marksChanged()();
}};

const net::OnMessage carved{[](const P_GC_DICE_HOLE_UPDATE& reply) {
  keep(reply.dice);
  // A seq of 0 or less means that the second dice stays as it is. The host is stored before that
  // change.
  if (reply.second_dice_seq > 0) inventory().EquipSecondDice(reply.second_dice_seq);
}};

const net::OnMessage dustSold{[](const P_GC_RESELL_DICE_DUST& reply) {
  for (const USER_ITEM_OTHER& dust : reply.userItemInfo)
    if (dust.seq > 0) inventory().UpdateOtherItem(dust);
  marksChanged()();
}};

// The reply brings just the id and the new amount of the dust, so the held record is copied and
// its value replaced; nothing is subtracted here. If no such dust is held, that is logged and the
// fragments are still credited.
const net::OnMessage dustExchanged{[](const P_GC_MASTERY_DICE_DUST_EXCHANGE& reply) {
  if (const USER_ITEM_OTHER* held = dice::dustOf(reply.itemInfo.iteminfo_ID)) {
    USER_ITEM_OTHER left = *held;
    left.value = reply.itemInfo.value;
    inventory().UpdateOtherItem(left);
  } else {
    engine::logError("dust was exchanged that is not held: " + std::to_string(reply.itemInfo.iteminfo_ID));
  }
  const USER_ITEM_OTHER& fragments = reply.userItemOtherMasteryFragment;
  // The gain is worked out before the new amount is stored, because afterwards nothing would be
  // left to compare it with.
  PopupManager::ShowToastID("mastery_dicecarve_alert_result", {gainedWith(fragments)});
  inventory().AddOrUpdateOtherItem(fragments);
  marksChanged()();
}};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_BUY_ITEM_DICE(int32_t itemInfoID_Dice, int64_t userItemSeq_DiceDust) {
  return net::send(
      P_CG_BUY_ITEM_DICE{.userItemSeq_DiceDust = userItemSeq_DiceDust, .iteminfoID_Dice = itemInfoID_Dice});
}

net::Sent Send_CG_ENCHANT_DICE(int64_t userItemSeq_Dice, int64_t userItemSeq_DiceDust) {
  return net::send(
      P_CG_ENCHANT_DICE{.userItemSeq_Dice = userItemSeq_Dice, .userItemSeq_DiceDust = userItemSeq_DiceDust});
}

net::Sent Send_CG_REWARD_DICE(int64_t userItemSeq) {
  return net::send(P_CG_REWARD_DICE{.userItemSeq = userItemSeq});
}

net::Sent Send_CG_DICE_REWARD_LEVEL() { return net::send(P_CG_DICE_REWARD_LEVEL()); }

// The reply to this is handled by holeOpened, which also books the dust that was spent.
net::Sent Send_CG_DICE_HOLE_PUNCHING(int64_t target_dice_seq, int32_t target_hole_idx) {
  return net::send(
      P_CG_DICE_HOLE_PUNCHING{.target_dice_seq = target_dice_seq, .target_hole_idx = target_hole_idx});
}

// The target is the host whose socket is filled, and the source is the dice that goes into it.
net::Sent Send_CG_DICE_HOLE_UPDATE(int64_t target_dice_seq, int32_t target_hole_idx,
                                   int64_t source_dice_seq) {
  return net::send(P_CG_DICE_HOLE_UPDATE{.target_dice_seq = target_dice_seq,
                                         .target_hole_idx = target_hole_idx,
                                         .source_dice_seq = source_dice_seq});
}

// The two arrays belong together by position: sellCount[3] is the amount to sell of the record
// seq[3]. A caller with more than 10 records has to send several batches.
net::Sent Send_CG_RESELL_DICE_DUST(const DustBatch& seq, const DustBatch& sellCount) {
  return net::send(P_CG_RESELL_DICE_DUST{.userItemSeq = seq, .resellValue = sellCount});
}

net::Sent Send_CG_MASTERY_DICE_DUST_EXCHANGE(int32_t masteryId, int32_t diceDust) {
  return net::send(P_CG_MASTERY_DICE_DUST_EXCHANGE{.masteryID = masteryId, .cnt = diceDust});
}

}  // namespace NetworkProcess

// Making, enchanting and carving dice, selling and exchanging their dust, and the reward of the dice level.
#include "net/messages/dice.h"

#include "data/records/define.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "net/messages/mastery.h"
#include "net/messages/shop.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

using ITEM = Define::ITEM_TYPE;
using CODE = PACKET_ERROR_CODE;

constexpr int64_t locked = -1, open = 0;  // of a socket

struct DiceLevel {
  int64_t nextReward = 0;
};

std::vector<USER_ITEM_DICE>& diceOf(Player& player) { return player.state<Belongings>().dice; }
std::vector<USER_ITEM_OTHER>& othersOf(Player& player) { return player.state<Keepsakes>().others; }

USER_ITEM_DICE* ownedDice(Player& player, int64_t seq) { return findOwned(diceOf(player), seq); }

USER_ITEM_OTHER dustOf(Player& player, int32_t diceId) {
  return countedItem(player, ITEM::ITEM_TYPE_DICE_DUST, tables().GetDiceDustItemInfoID(diceId));
}

bool payDust(Player& player, int32_t diceId, int64_t count) {
  return count > 0 && pay(player, ITEM::ITEM_TYPE_DICE_DUST, count, tables().GetDiceDustItemInfoID(diceId));
}

USER_ITEM_OTHER giveFragments(Player& player, int32_t diceId, int64_t count) {
  return grantFragments(player, Define::MASTERY_TYPE::DICE, diceId, count);
}

// --- grades

bool payStep(Player& player, int32_t diceId, int32_t step, int64_t dustSeq, int32_t discount) {
  // With floating point, as the client shows the price.
  const auto gold =
      int64_t((100 - discount) * 0.01 * double(tables().GetDiceEnchantGoldNeedValue(diceId, step)));
  return dustOf(player, diceId).seq == dustSeq && player.wallet.gold_value >= gold &&
         payDust(player, diceId, tables().GetDiceEnchantDustNeedValue(diceId, step)) &&
         pay(player, ITEM::ITEM_TYPE_GOLD, gold);
}

const Answer make{[](Player& player, const P_CG_BUY_ITEM_DICE& request) {
  const int32_t id = request.iteminfoID_Dice;
  const DICE_ENCHANT_INFO* range = tables().GetDiceEnchantInfo(id);
  if (!range || std::ranges::count(diceOf(player), id, &USER_ITEM_DICE::iteminfo_dice_ID) != 0)
    return player.refuse(CODE::ERROR_BUY_DICE);
  const int32_t grade = range->enchantValueMin - 1;
  if (!payStep(player, id, grade, request.userItemSeq_DiceDust, 0))
    return player.refuse(CODE::ERROR_BUY_DICE);
  diceOf(player).push_back(
      {.seq = player.nextSeq(), .iteminfo_dice_ID = id, .grade = grade, .enchant_value = grade});
  P_GC_BUY_ITEM_DICE reply;
  reply.userItemInfo_Dice = diceOf(player).back();
  reply.userItemInfo_DiceDust = dustOf(player, id);
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer enchant{[](Player& player, const P_CG_ENCHANT_DICE& request) {
  USER_ITEM_DICE* dice = ownedDice(player, request.userItemSeq_Dice);
  if (!dice || !payStep(player, dice->iteminfo_dice_ID, dice->ShownGrade(), request.userItemSeq_DiceDust,
                        vipOf(player).discountEnchant_dice))
    return player.refuse(CODE::ERROR_ENCHANT_DICE);
  dice->grade = int32_t(++dice->enchant_value);
  refreshEquipped(player);
  P_GC_ENCHANT_DICE reply;
  reply.userItemInfo = *dice;
  reply.otherItemInfo = dustOf(player, dice->iteminfo_dice_ID);
  reply.walletInfo = player.wallet;
  reply.userItemMasteryInfo =
      giveFragments(player, dice->iteminfo_dice_ID, tables().GetMasteryDiceRewardCount(dice->grade));
  player.send(reply);
}};

// --- sockets

const ITEM_DICE* kindWithSockets(const USER_ITEM_DICE* dice) {
  const ITEM_DICE* kind = dice ? tables()._itemDiceMap.find(dice->iteminfo_dice_ID) : nullptr;
  return kind && kind->holeCount > 0 && dice->ShownGrade() >= kind->holeGrade ? kind : nullptr;
}

const Answer openSocket{[](Player& player, const P_CG_DICE_HOLE_PUNCHING& request) {
  USER_ITEM_DICE* dice = ownedDice(player, request.target_dice_seq);
  const ITEM_DICE* kind = kindWithSockets(dice);
  const int32_t hole = request.target_hole_idx;
  if (!kind || hole >= std::min<int64_t>(kind->holeCount, dice->hole.size()) ||
      hole != std::ranges::find(dice->hole, locked) - dice->hole.begin())
    return player.refuse(CODE::ERROR_DICE_HOLE_PUNCHING);
  const int64_t price = std::array{kind->holePrice_1, kind->holePrice_2, kind->holePrice_3}[hole];
  if (!payDust(player, kind->itemInfoID, price)) return player.refuse(CODE::ERROR_DICE_HOLE_PUNCHING);
  dice->hole[hole] = open;
  refreshEquipped(player);
  P_GC_DICE_HOLE_PUNCHING reply;
  reply.dice = *dice;
  reply.dice_dust = dustOf(player, kind->itemInfoID);
  reply.userItemMasteryInfo =
      giveFragments(player, kind->itemInfoID, tables().GetMasteryDiceHoleCount(hole + 1));
  player.send(reply);
}};

// What is carved into the first socket of the equipped dice is played as the second dice.
const Answer carve{[](Player& player, const P_CG_DICE_HOLE_UPDATE& request) {
  USER_ITEM_DICE* host = ownedDice(player, request.target_dice_seq);
  const USER_ITEM_DICE* source = ownedDice(player, request.source_dice_seq);
  const int32_t hole = request.target_hole_idx;
  const int64_t price = setting(GLOBAL_DATA::INSERT_DICE_TO_HOLE_PRICE);
  const bool fits = kindWithSockets(host) && kindWithSockets(source) && host != source && hole >= 0 &&
                    hole < std::ssize(host->hole) && host->hole[hole] != locked &&
                    std::ranges::count(host->hole, source->seq) == 0;
  if (!fits || !pay(player, ITEM::ITEM_TYPE_GOLD, price)) return player.refuse(CODE::ERROR_DICE_HOLE_UPDATE);
  host->hole[hole] = source->seq;
  host->dice_id[hole] = source->iteminfo_dice_ID;
  refreshEquipped(player);
  P_GC_DICE_HOLE_UPDATE reply;
  reply.dice = *host;
  reply.wallet = player.wallet;
  if (hole == 0 && player.equip.dice.seq == host->seq) {
    player.equip.secondDice = *source;
    reply.second_dice_seq = source->seq;
  }
  player.send(reply);
}};

// --- dust

const Answer sell{[](Player& player, const P_CG_RESELL_DICE_DUST& request) {
  const auto& seqs = request.userItemSeq;
  for (size_t i = 0; i < seqs.size(); ++i) {
    const USER_ITEM_OTHER* dust = findOwned(othersOf(player), seqs[i]);
    if (seqs[i] > 0 && (!dust || dust->itemtype != ITEM::ITEM_TYPE_DICE_DUST || request.resellValue[i] < 1 ||
                        request.resellValue[i] > dust->value || std::ranges::count(seqs, seqs[i]) > 1))
      return player.refuse(CODE::ERROR_RESELL_DICE_DUST);
  }
  P_GC_RESELL_DICE_DUST reply;
  for (size_t i = 0; i < seqs.size(); ++i) {
    if (seqs[i] <= 0) continue;
    const int32_t id = findOwned(othersOf(player), seqs[i])->iteminfo_ID;
    pay(player, ITEM::ITEM_TYPE_DICE_DUST, request.resellValue[i], id);
    if (const ITEM_DICE_DUST* kind = tables()._itemDiceDustMap.find(id))
      grant(player, kind->resell_ItemType, kind->resell_value * request.resellValue[i]);
    reply.userItemInfo[i] = countedItem(player, ITEM::ITEM_TYPE_DICE_DUST, id);
  }
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer exchange{[](Player& player, const P_CG_MASTERY_DICE_DUST_EXCHANGE& request) {
  const MASTERY_INFO* mastery = tables().GetMasteryInfo(request.masteryID);
  const int64_t rate = setting(GLOBAL_DATA::MASTERY_DICE_DUST_EXCHANGE_RATE);
  const bool isOfDice = mastery && mastery->_masteryType == Define::MASTERY_TYPE::DICE;
  const bool isWholeLot = isOfDice && rate >= 1 && request.cnt % rate == 0;
  if (!isWholeLot || !payDust(player, mastery->_itemType, request.cnt))
    return player.refuse(CODE::ERROR_MASTERY_REWARD);
  P_GC_MASTERY_DICE_DUST_EXCHANGE reply;
  reply.itemInfo = dustOf(player, mastery->_itemType);
  reply.userItemOtherMasteryFragment = giveFragments(player, mastery->_itemType, request.cnt / rate);
  player.send(reply);
}};

// --- the dice level

int32_t levelOf(Player& player) {
  int32_t level = 0;
  for (const USER_ITEM_DICE& dice : diceOf(player)) level += dice.ShownGrade();
  return level;
}

const Answer whenRewarded{[](Player& player, const P_CG_REFRESH_DICE_REWARD_LEVEL&) {
  P_GC_REFRESH_DICE_REWARD_LEVEL reply;
  reply.userDiceRewardLevel = levelOf(player);
  reply.userDiceRewardLevelReceiveTime =
      std::max(player.state<DiceLevel>().nextReward, player.servers.clock.now());
  player.send(reply);
}};

// The sample rewards are all money, which goes straight into the wallet.
const Answer reward{[](Player& player, const P_CG_DICE_REWARD_LEVEL&) {
  const DICE_LEVEL_REWARD_INFO* level = tables()._diceLevelRewardInfoMap.find(levelOf(player));
  int64_t& next = player.state<DiceLevel>().nextReward;
  if (!level || player.servers.clock.now() < next) return player.refuse(CODE::ERROR_DICE_REWARD_LEVEL);
  const auto* drawn = player.chance.weighted(level->prob, std::identity());
  if (!drawn) return player.refuse(CODE::ERROR_DICE_REWARD_LEVEL);
  next = player.servers.clock.now() + level->resetTermSecond;

  P_GC_DICE_REWARD_LEVEL reply;
  reply.rewardItem = level->reward[drawn - level->prob.data()];
  reply.nextDiceRewardLevelReceiveTime = next;
  player.send(reply);
  grant(player, reply.rewardItem.reward_ItemType, reply.rewardItem.reward_iteminfo_value);
  tellWallet(player);
}};

}  // namespace
}  // namespace servers

// Mastery boards: runs, their missions, the three rewards and the draw of another ability.
#include "servers/mastery.h"

#include "data/records/define.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mastery.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "net/messages/mastery.h"
#include "servers/mailbox.h"
#include "servers/pages.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

using ITEM = Define::ITEM_TYPE;
using TYPE = Define::MASTERY_TYPE;
using CODE = PACKET_ERROR_CODE;
constexpr int32_t nodeCount = USER_MASTERY_INFO::nodeCount, masterFragment = 1;

struct Boards {
  std::map<int32_t, USER_MASTERY_INFO> byId;
};

const MASTERY_INFO* openRow(Player& player, const auto& request) {
  const MASTERY_INFO* row = tables().GetMasteryInfo(request.masteryID);
  const bool fits =
      row && row->_masteryType == request.masteryType && row->_openDate <= player.servers.clock.now();
  return fits ? row : nullptr;
}

void light(USER_MASTERY_INFO& board, size_t node) {
  const MASTERY_PROB* values = tables().GetMasteryProb(tables().GetMasteryInfo(board.id)->_probId);
  board.slot[node] = values ? values->_slot[node] : 1;
}

// It can be the one that the board has already, as the published odds say.
void drawAbility(Player& player, USER_MASTERY_INFO& board) {
  const auto weightOf = [&](const MASTERY_ABILITY_PROB& row) { return row.id == board.id ? row.prob : 0; };
  if (const auto* drawn = player.chance.weighted(tables()._masteryAbilityProbs, weightOf))
    board._abilityId = drawn->abilityId;
  board.rewardValue = nodeCount;
}

const OnNewAccount stocked{[](Player& player) {
  if (player.kind != AccountKind::sample && player.kind != AccountKind::hoarder) return;
  grant(player, ITEM::ITEM_TYPE_MASTERY_MASTER_FRAGMENT, 60, masterFragment);
  // Two boards of cards: one lacks a node for its first reward, the other is full.
  constexpr int32_t begun = 3, full = 4;
  for (const int32_t id : {begun, 5, 14, 21, 33})
    if (tables().GetMasteryInfo(id)) grant(player, ITEM::ITEM_TYPE_FRAGMENT, 12, id);
  if (!tables().GetMasteryInfo(begun) || !tables().GetMasteryInfo(full)) return;
  for (const size_t node : {2, 11, 17, 22}) light(boardOf(player, begun), node);
  for (size_t node = 0; node < nodeCount; ++node) light(boardOf(player, full), node);
}};

const Answer list{[](Player& player, const P_CG_REFRESH_MASTERY_INFO& request) {
  sendPage(player, &P_GC_REFRESH_MASTERY_INFO::info, std::views::values(player.state<Boards>().byId),
           request.reqPageNum);
}};

// --- runs

const MASTERY_MISSION* missionOf(int32_t type, int32_t id) {
  if (type == TYPE::GOODS) return tables()._dicMasteryMission.find(id);
  if (type == TYPE::SKILLCARD) return tables()._dicMasterySkillCardMission.find(id);
  if (type == TYPE::CHARACTER) return tables()._dicMasteryCharacterMission.find(id);
  return tables()._dicMasteryDiceMission.find(id);
}

// Missions count the runs of a board. The last one comes again and again.
void countRun(USER_MASTERY_INFO& board, int64_t now) {
  board.UpdateBuffTime(now);
  const MASTERY_MISSION* mission = missionOf(board.type, board.missionID);
  ++board.missionCount;
  if (!mission || board.missionCount < mission->_condition) return;
  board.missionCount = 0;
  board.missionValue = std::min(board.missionValue + mission->_abilityValue, mission->_apply_max);
  board.limitTime = now + mission->_day * day;
  if (missionOf(board.type, board.missionID + 1)) ++board.missionID;
}

const Answer run{[](Player& player, const P_CG_MASTERY_RUN& request) {
  const MASTERY_INFO* row = openRow(player, request);
  if (!row) return player.refuse(CODE::ERROR_USER_MASTERY);
  P_GC_MASTERY_RUN reply;
  if (request.useFragment || request.useMasterFragment) {
    const int32_t type =
        request.useFragment ? ITEM::ITEM_TYPE_FRAGMENT : ITEM::ITEM_TYPE_MASTERY_MASTER_FRAGMENT;
    const int32_t id = request.useFragment ? row->_masteryId : masterFragment;
    if (!pay(player, type, 1, id)) return player.refuse(CODE::ERROR_USER_MASTERY);
    reply.itemInfo = countedItem(player, type, id);
  } else if (!pay(player, row->_buyFragmentItemType, row->_buyFragmentItemValue)) {
    return player.refuse(CODE::ERROR_USER_MASTERY);
  }
  USER_MASTERY_INFO& board = boardOf(player, row->_masteryId);
  // Each node is as likely as any other, also one that is lit already.
  reply.slotIndex = static_cast<int32_t>(player.chance.between(0, nodeCount - 1));
  light(board, reply.slotIndex);
  countRun(board, player.servers.clock.now());
  reply.info = board;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// --- rewards

const Answer reward{[](Player& player, const P_CG_MASTERY_REWARD& request) {
  const MASTERY_INFO* row = openRow(player, request);
  if (!row) return player.refuse(CODE::ERROR_MASTERY_REWARD);
  USER_MASTERY_INFO& board = boardOf(player, row->_masteryId);
  const auto& steps = row->masteryRunRewardInfos;
  const auto step =
      std::ranges::upper_bound(steps, board.rewardValue, {}, &MASTERY_POINT_REWARD::masteryPoint);
  const int32_t point = step == steps.end() ? row->abilityRewardPoint : step->masteryPoint;
  if (board.rewardValue >= point || board.EnableNodeCount() < point)
    return player.refuse(CODE::ERROR_MASTERY_REWARD);

  P_GC_MASTERY_REWARD reply;
  if (step == steps.end()) {
    drawAbility(player, board);
    reply.abilityReward = board._abilityId;
  } else {
    board.rewardValue = point;
    REWARD_ITEM_INFO reward = step->masteryRunRewardInfo;
    reward.nameIndex = {};  // it tells the item, not why it comes
    reply.userMailInfo = mail(player, reward, "mail_mastery");
  }
  reply.info = board;
  player.send(reply);
}};

const Answer redraw{[](Player& player, const P_CG_MASTERY_ABILITY_GACHA& request) {
  constexpr int32_t prices[] = {GLOBAL_DATA::MASTERY_GOODS_ABILITY, GLOBAL_DATA::MASTERY_SKILLCARD_ABILITY,
                                GLOBAL_DATA::MASTERY_CHARACTER_ABILITY, GLOBAL_DATA::MASTERY_DICE_ABILITY};
  const MASTERY_INFO* row = openRow(player, request);
  if (!row || !boardOf(player, row->_masteryId).IsAbilityIdValid() ||
      !pay(player, ITEM::ITEM_TYPE_TOPAZ, setting(prices[row->_masteryType])))
    return player.refuse(CODE::ERROR_MASTERY_ABILITY_GACHA);
  USER_MASTERY_INFO& board = boardOf(player, row->_masteryId);
  drawAbility(player, board);
  P_GC_MASTERY_ABILITY_GACHA reply;
  reply.info = board;
  reply.userWalletInfo = player.wallet;
  player.send(reply);
}};

USER_MASTERY_EQUIP_INFO bonusOf(Player& player, int32_t type, int32_t itemType) {
  const MASTERY_INFO* row = tables().GetMasteryInfoByType(type, itemType);
  if (!row || !player.state<Boards>().byId.contains(row->_masteryId)) return {};
  USER_MASTERY_INFO& board = boardOf(player, row->_masteryId);
  board.UpdateBuffTime(player.servers.clock.now());
  const MASTERY_ABILITY_INFO* ability = tables().GetMasteryAbilityInfo(board.AbilityId());
  return {{board.GetMasteryValue(), board.missionValue},
          board.AbilityId(),
          ability ? ability->abilityValue1 : -1};
}

}  // namespace

USER_MASTERY_INFO& boardOf(Player& player, int32_t masteryId) {
  const USER_MASTERY_INFO begun{
      .id = masteryId, .type = tables().GetMasteryInfo(masteryId)->_masteryType, .missionID = 1};
  return player.state<Boards>().byId.try_emplace(masteryId, begun).first->second;
}

void addMasteries(Player& player, USER_EQUIP_INFO& equip) {
  equip.masteryCharacter = bonusOf(player, TYPE::CHARACTER, equip.character.iteminfo_char_ID);
  equip.masteryDice = bonusOf(player, TYPE::DICE, equip.dice.iteminfo_dice_ID);
  equip.masteryDiceSecond = bonusOf(player, TYPE::DICE, equip.secondDice.iteminfo_dice_ID);
  const auto& cards = equip.skillList.skillList;
  for (size_t slot = 0; slot < cards.size(); ++slot)
    if (const ITEM_SKILLCARD* row = tables()._itemSkillCardMap.find(cards[slot].iteminfo_skill_ID))
      equip.masterySkill.at(slot) = bonusOf(player, TYPE::SKILLCARD, row->type);
  const auto& goods = equip.goodsList.goodsList;
  for (size_t slot = 0; slot < goods.size(); ++slot)
    if (const ITEM_GOODS* row = tables()._itemGoodsMap.find(goods[slot].iteminfo_ID))
      equip.masteryGoods.at(slot) = bonusOf(player, TYPE::GOODS, row->type);
}

}  // namespace servers

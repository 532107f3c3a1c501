// The lists of what an account owns, equipping and locking.
#include "servers/owned_items.h"

#include <set>

#include "core/item_terms.h"
#include "data/records/define.h"
#include "data/records/equip_flag.h"
#include "data/records/lesson_dice.h"
#include "data/records/rows_character.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_item.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "net/messages/decoration.h"
#include "net/messages/owned_items.h"
#include "net/messages/packet_ids.h"
#include "net/messages/story.h"
#include "servers/match/loadouts.h"
#include "servers/pages.h"
#include "servers/servers.h"
#include "servers/stamps.h"
#include "servers/trade.h"

namespace servers {
namespace {

using ITEM = Define::ITEM_TYPE;
constexpr int32_t notOwned = PACKET_ERROR_CODE::ERROR_EQUIP_ITEM;

Belongings& items(Player& player) { return player.state<Belongings>(); }
Keepsakes& keepsakes(Player& player) { return player.state<Keepsakes>(); }

// Newcomers choose their name for free, and can try the start items of a match before they pay for any. They have no
// second dice yet.
const OnNewAccount startItems{[](Player& player) {
  if (player.kind != AccountKind::newPlayer) return;
  for (const ITEM_INSTANCE& row : tables()._itemInstanceMap)
    if (row.itemInfoID != StartItem::secondDice) grant(player, ITEM::ITEM_TYPE_INSTANCE, 3, row.itemInfoID);
  const auto& choices = tables()._createSceneCharacterList;
  if (!choices.empty() && choices[0].changeNicknameCount > 0)
    grant(player, ITEM::ITEM_TYPE_CHANGE_NICKNAME, choices[0].changeNicknameCount, 1);
}};

const OnNewAccount stocked{[](Player& player) {
  if (player.kind != AccountKind::sample && player.kind != AccountKind::hoarder) return;
  const auto giveAll = [&](int32_t type, const auto& table, auto id, int64_t count) {
    for (const auto& row : table) grant(player, type, count, row.*id);
  };
  giveAll(ITEM::ITEM_TYPE_DICE_DUST, tables()._itemDiceDustMap, &ITEM_DICE_DUST::itemInfoID, 500);
  // That of the first dice can't be used, and the lesson's comes with the lesson.
  for (const int32_t dice : {tables().DefaultItemDice()->itemInfoID, lessonDice})
    std::erase_if(keepsakes(player).others, [dice](const USER_ITEM_OTHER& one) {
      return one.itemtype == ITEM::ITEM_TYPE_DICE_DUST && one.iteminfo_ID == dice;
    });
  giveAll(ITEM::ITEM_TYPE_CHARACTER_TICKET, tables()._itemCharacterTicketMap,
          &ITEM_CHARACTER_TICKET::itemInfoID, 3);
  giveAll(ITEM::ITEM_TYPE_SKILLCARD_TICKET, tables()._itemSkillcardTicketMap,
          &ITEM_SKILLCARD_TICKET::itemInfoID, 5);
  giveAll(ITEM::ITEM_TYPE_GOODS_TICKET, tables()._itemGoodsTicketMap, &ITEM_GOODS_TICKET::iteminfoID, 4);
  giveAll(ITEM::ITEM_TYPE_DICE_DUST_TICKET, tables()._itemDiceDustTicketMap,
          &ITEM_DICE_DUST_TICKET::itemInfoID, 2);
  giveAll(ITEM::ITEM_TYPE_CRAFT, tables()._item_craft_map, &ITEM_CRAFT::itemInfoID, 40);

  const auto add = [&](int32_t type, int32_t id, int64_t count) {
    keepsakes(player).others.push_back({player.nextSeq(), type, id, count, -1});
  };
  add(ITEM::ITEM_TYPE_INSTANCE, StartItem::firstDouble, 5);
  std::set<int32_t> begun;
  for (const DECORATION_ITEM_DATA& row : tables().DecorationItems) {
    // Everybody has the first decoration of each type.
    const bool isFirstOfType = begun.insert(row.type).second;
    if (!isFirstOfType) add(ITEM::ITEM_TYPE_DECORATION, row.id, 1);
  }
  for (const MEDAL_ITEM_DATA& medal : tables().MedalItems) add(medal.itemType, medal.itemId, 120);
  if (const ITEM_LANDMARK* first = tables().ItemLandmarks.at(0))
    keepsakes(player).landmarks.push_back({player.nextSeq(), first->itemInfoID, 1});
}};

// --- lists

const Answer characters{[](Player& player, const P_CG_USER_ITEM_CHARACTER_LIST& request) {
  sendPageAfter(player, &P_GC_USER_ITEM_CHARACTER_LIST::itemlList, items(player).characters, request.lastSeq);
}};
const Answer hiddenCards{[](Player& player, const P_CG_USER_ITEM_HIDDEN_CARD_LIST& request) {
  sendPageAfter(player, &P_GC_USER_ITEM_HIDDEN_CARD_LIST::itemlList, keepsakes(player).hiddenCards,
                request.lastSeq);
}};
const Answer titles{[](Player& player, const P_CG_USER_TITLE_LIST& request) {
  sendPageAfter(player, &P_GC_USER_TITLE_LIST::itemList, keepsakes(player).titles, request.lastSeq);
}};
const Answer dice{[](Player& player, const P_CG_USER_ITEM_DICE_LIST& request) {
  sendPageAfter(player, &P_GC_USER_ITEM_DICE_LIST::itemlList, items(player).dice, request.lastSeq);
}};
const Answer goods{[](Player& player, const P_CG_USER_ITEM_GOODS_LIST& request) {
  sendPageAfter(player, &P_GC_USER_ITEM_GOODS_LIST::itemlList, items(player).goods, request.lastSeq);
}};
const Answer others{[](Player& player, const P_CG_USER_ITEM_OTHER_LIST& request) {
  sendPageAfter(player, &P_GC_USER_ITEM_OTHER_LIST::itemlList, keepsakes(player).others, request.lastSeq);
}};
const Answer landmarks{[](Player& player, const P_CG_USER_ITEM_LANDMARK_LIST& request) {
  sendPageAfter(player, &P_GC_USER_ITEM_LANDMARK_LIST::itemlList, keepsakes(player).landmarks,
                request.lastSeq);
}};
const Answer skillCards{[](Player& player, const P_CG_USER_ITEM_SKILLCARD_LIST& request) {
  sendPageAfter(player, &P_GC_USER_ITEM_SKILLCARD_LIST::itemlList, items(player).skillCards, request.lastSeq);
}};
const Answer stories{[](Player& player, const P_CG_STORYMODE_LIST& request) {
  sendPageAfter(player, &P_GC_STORYMODE_LIST::substoryList, keepsakes(player).stories, request.lastSeq);
}};

const Answer decorations{[](Player& player, const P_CG_DECO_EQUIP_INFO&) {
  for (const USER_ITEM_OTHER& item : keepsakes(player).others)
    if (item.itemtype == ITEM::ITEM_TYPE_DECORATION && isTermOver(item.limittime, player.servers.clock.now()))
      std::ranges::replace(player.equip.decoEquipInfo.ids, item.iteminfo_ID, 0);
  P_GC_DECO_EQUIP_INFO reply;
  reply.info = player.equip.decoEquipInfo;
  player.send(reply);
}};

const Answer wallet{[](Player& player, const P_CG_UPDATE_WALLET_INFO&) { sendWallet(player); }};

// --- titles and hidden cards

// The player's record with that id, made if there is none.
template <class Record>
Record unlock(Player& player, std::vector<Record>& list, int32_t Record::* idOf, int32_t id) {
  const auto held = std::ranges::find(list, id, idOf);
  return held != list.end() ? *held : list.emplace_back(player.nextSeq(), player.id, id);
}

const Answer uploadTitles{[](Player& player, const P_CG_UPDATE_TITLE_INFO& request) {
  P_GC_UPDATE_TITLE_INFO reply;
  for (int32_t id : request.titleIDList)
    reply.title_list.push_back(unlock(player, keepsakes(player).titles, &USER_TITLE::titleID, id));
  reply.title_count = static_cast<int32_t>(reply.title_list.size());
  player.send(reply);
}};

const Answer unlockTitle{[](Player& player, const P_CG_UNLOCK_CHARACTER_TITLE& request) {
  P_GC_UNLOCK_CHARACTER_TITLE reply;
  reply.userTitle = unlock(player, keepsakes(player).titles, &USER_TITLE::titleID, request.titleID);
  player.send(reply);
}};

const Answer wearTitle{[](Player& player, const P_CG_EQUIP_CHARACTER_TITLE& request) {
  if (request.titleID > 0 &&
      std::ranges::count(keepsakes(player).titles, request.titleID, &USER_TITLE::titleID) == 0)
    return player.refuse(notOwned);
  P_GC_EQUIP_CHARACTER_TITLE reply;
  reply.titleID = player.equip.titleID = request.titleID;
  player.send(reply);
}};

const Answer unlockHiddenCard{[](Player& player, const P_CG_UNLOCK_CHARACTER_HIDDEN_CARD& request) {
  if (!findOwned(items(player).characters, request.userCharacterSeq)) return player.refuse(notOwned);
  P_GC_UNLOCK_CHARACTER_HIDDEN_CARD reply;
  reply.userhiddenCard =
      unlock(player, keepsakes(player).hiddenCards, &USER_HIDDEN_CARD::hiddenCardID, request.hiddenCardID);
  player.send(reply);
}};

const Answer wearHiddenCard{[](Player& player, const P_CG_EQUIP_CHARACTER_HIDDEN_CARD& request) {
  auto* character = findOwned(items(player).characters, request.userCharacterSeq);
  const CHAR_HIDDEN_CARD_CHANGE_PRICE& price = *tables()._charHiddenCardChangePrice;
  const auto payPrice = [&] {
    if (request.useMembership)
      return payWithPoints(player, Define::MEMBERSHIP_BENEFITS_TYPE::CHARACTER_HIDDEN_CARD);
    const bool takesOff = request.hiddenCardID < 1;
    return takesOff ? pay(player, price.originItemType, price.originItemValue)
                    : pay(player, price.priceItemType, price.priceItemValue);
  };
  if (!character || !payPrice()) return player.refuse(notOwned);
  character->hidden_card = request.hiddenCardID;
  if (player.equip.character.seq == character->seq) player.equip.character = *character;
  P_GC_EQUIP_CHARACTER_HIDDEN_CARD reply;
  reply.userCharacterSeq = character->seq;
  reply.hiddenCardID = character->hidden_card;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// --- equipping

// Equips the cards with those serial numbers; 0 leaves a slot empty. False, and nothing changes, when one of
// them is not owned.
template <class Item, size_t slots>
bool fill(std::array<Item, slots>& equipped, std::vector<Item>& list,
          const std::array<int64_t, slots>& seqs) {
  std::array<Item, slots> chosen{};
  for (size_t slot = 0; slot < slots; ++slot) {
    if (seqs[slot] <= 0) continue;
    const Item* item = findOwned(list, seqs[slot]);
    if (!item) return false;
    chosen[slot] = *item;
  }
  equipped = chosen;
  return true;
}

bool isDeck(const Player& player, int32_t index) {
  return index >= 0 && index < std::ssize(player.decks.seq_list);
}

const Answer equipCharacter{[](Player& player, const P_CG_EQUIP_USER_CHARACTER& request) {
  const auto* character = findOwned(items(player).characters, request.userItemSeq);
  if (!character) return player.refuse(notOwned);
  P_GC_EQUIP_USER_ITEM_CHARACTER reply;
  reply.userItemInfo = player.equip.character = *character;
  player.send(reply);
}};

const Answer equipDice{[](Player& player, const P_CG_EQUIP_USER_DICE& request) {
  const auto* chosen = findOwned(items(player).dice, request.userItemSeq);
  USER_ITEM_DICE& first = player.equip.dice;
  USER_ITEM_DICE& second = player.equip.secondDice;
  const bool isSecond = request.equipSlot != 0;
  if (!chosen && (!isSecond || request.userItemSeq > 0)) return player.refuse(notOwned);
  if (isSecond) {
    second = chosen ? *chosen : USER_ITEM_DICE();
  } else {
    first = *chosen;
    // What is carved into its first socket comes along as the second dice.
    if (const auto* carved = findOwned(items(player).dice, chosen->hole[0])) second = *carved;
  }
  if (second.seq == first.seq) second = {};
  P_GC_EQUIP_USER_ITEM_DICE reply;
  reply.userItemInfo = first;
  reply.userItemSecondDiceInfo = second;
  player.send(reply);
}};

const Answer saveDeck{[](Player& player, const P_CG_EQUIP_USER_SKILLCARD_DECK& request) {
  USER_EQUIP_ITEM_SKILL_LIST cards;
  if (!isDeck(player, request.index) || !fill(cards.skillList, items(player).skillCards, request.userItemSeq))
    return player.refuse(notOwned);
  P_GC_EQUIP_USER_ITEM_SKILLCARD_DECK reply;
  reply.index = request.index;
  reply.userItemSeq = player.decks.seq_list[request.index] = request.userItemSeq;
  player.send(reply);
}};

const Answer chooseDeck{[](Player& player, const P_CG_EQUIP_USER_SKILLCARD& request) {
  if (!isDeck(player, request.index) ||
      !fill(player.equip.skillList.skillList, items(player).skillCards, player.decks.seq_list[request.index]))
    return player.refuse(notOwned);
  P_GC_EQUIP_USER_ITEM_SKILLCARD reply;
  reply.index = player.decks.index = request.index;
  player.send(reply);
}};

// --- locks

template <class Reply>
void lock(Player& player, auto& list, const auto& request) {
  auto* item = findOwned(list, request.userItemSeq);
  if (!item) return player.refuse(notOwned);
  Reply reply;
  reply.userItemSeq = item->seq;
  reply.isLock = item->locked = request.isLock;
  player.send(reply);
}

const Answer lockCharacter{[](Player& player, const P_CG_LOCK_USER_ITEM_CHARACTER& request) {
  lock<P_GC_LOCK_USER_ITEM_CHARACTER>(player, items(player).characters, request);
}};
const Answer lockCard{[](Player& player, const P_CG_LOCK_USER_ITEM_SKILL& request) {
  lock<P_GC_LOCK_USER_ITEM_SKILL>(player, items(player).skillCards, request);
}};
const Answer lockGoods{[](Player& player, const P_CG_LOCK_USER_ITEM_GOODS& request) {
  lock<P_GC_LOCK_USER_ITEM_GOODS>(player, items(player).goods, request);
}};

}  // namespace

bool isPlayable(const ITEM_CHARACTER& row) {
  return row.equip_flag == EquipFlag::playable && canBeOwned(row);
}
bool isWearable(const ITEM_GOODS& row) {
  return row.equipFlag == Define::GOODS_EQUIP_FLAG::EQUIP && canBeOwned(row);
}

USER_ITEM_GOODS newGoods(Player& player, int32_t id) {
  const auto* term = tables()._itemGoodsTimeLimitMap.find(id);
  return {.seq = player.nextSeq(),
          .iteminfo_ID = id,
          .grade = tables().GetItemInfo<ITEM_GOODS>(id)->grade,
          .limittime = term ? player.servers.clock.now() + term->daySec : 0};
}

int64_t highestExp(int32_t characterId, int32_t grade) {
  const CHARACTER_LEVEL* last =
      tables().GetCharacterLevel(characterId, grade, tables().GetCharacterMaxLevel(grade));
  return last ? last->exp : 0;
}

int64_t highestExp(const ITEM_GOODS& row) {
  const auto levels = tables()._goodsLevelInfo.find(row.levelIndex);
  return levels.empty() ? 0 : levels.back().limitExp;
}

int64_t levelOf(const USER_ITEM_GOODS& goods) {
  const ITEM_GOODS* row = tables()._itemGoodsMap.find(goods.iteminfo_ID);
  if (!row) return 0;
  const auto levels = tables()._goodsLevelInfo.find(row->levelIndex);
  return std::ranges::count_if(levels, [&](const auto& step) { return step.limitExp <= goods.exp; });
}

}  // namespace servers

// Expeditions. Who is sent out meets five people, one after the other, and wins two times out of three. The
// first loss or the fifth win ends the expedition; it brings the coins of its wins.
#include "net/messages/expedition.h"

#include "data/records/define.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "servers/adverts.h"
#include "servers/expedition.h"
#include "servers/mailbox.h"
#include "servers/missions.h"
#include "servers/owned_loadout.h"
#include "servers/pages.h"
#include "servers/servers.h"

namespace servers {

namespace {

using enum PACKET_ERROR_CODE::Type;
using State = Define::EXPEDITION_STATE_TYPE;
using Result = Define::EXPEDITION_WINSTATE_TYPE;
using Log = Define::MISSION_LOG_TYPE;

constexpr size_t goodsSlots = Define::MAX_EQUIP_GOODS_HALF;  // the open ones; the others are never used here

Expedition& of(Player& player) { return player.state<Expedition>(); }

template <class Reply>
void tell(Player& player) {
  Reply reply;
  reply.info = of(player).info;
  if constexpr (requires { reply.vsInfo; }) reply.vsInfo = of(player).opponents;
  player.send(reply);
}

// When another period of the shop has begun, each product can be bought again.
void renewStock(Player& player) {
  const int64_t now = player.servers.clock.now();
  const auto* period = data::firstWhere(
      tables()._expeditionShopResetInfoMap,
      [now](const EXPEDITION_SHOP_RESET_INFO& row) { return row.startDate <= now && now < row.endDate; });
  const int32_t id = period ? period->id : 0;
  if (std::exchange(of(player).info.currentShopID, id) != id) of(player).bought.clear();
}

const Answer info{[](Player& player, const P_CG_EXPEDITION_INFO&) {
  renewStock(player);
  tell<P_GC_EXPEDITION_INFO>(player);
}};
const Answer opponents{[](Player& player, const P_CG_EXPEDITION_VS_INFO&) {
  P_GC_EXPEDITION_VS_INFO reply;
  reply.vsInfo = of(player).opponents;
  player.send(reply);
}};

// --- the loadout

// Items of the expedition's loadout can't be used up, also while nobody is out.
void setLocked(Player& player, const USER_EXPEDITION_EQUIP_INFO& loadout, bool isLocked) {
  Belongings& own = player.state<Belongings>();
  const auto set = [isLocked](auto& items, int64_t seq) {
    if (auto* item = findOwned(items, seq)) item->expeditionLock = isLocked;
  };
  set(own.characters, loadout.characterSeq);
  set(own.dice, loadout.diceSeq);
  for (const int64_t seq : loadout.skillcardSeq) set(own.skillCards, seq);
  for (const int64_t seq : loadout.goodsSeq) set(own.goods, seq);
}

bool isWorn(const Player& player, const USER_EXPEDITION_EQUIP_INFO& loadout) {
  const auto worn = [&](int64_t seq) { return isEquipped(player, seq); };
  return worn(loadout.characterSeq) || loadout.diceSeq == player.equip.dice.seq ||
         std::ranges::any_of(loadout.skillcardSeq, worn) || std::ranges::any_of(loadout.goodsSeq, worn);
}

const Answer equip{[](Player& player, const P_CG_EXPEDITION_EQUIP& request) {
  USER_EXPEDITION_INFO& record = of(player).info;
  if (record.currentState == State::DISPATCH || isWorn(player, request.info) ||
      !ownsAll(player, request.info))
    return player.refuse(ERROR_EXPEDITION_EQUIP);
  setLocked(player, record.equipInfo, false);
  setLocked(player, request.info, true);
  record.equipInfo = request.info;
  P_GC_EXPEDITION_EQUIP reply;
  reply.info = record.equipInfo;
  player.send(reply);
}};

bool isComplete(const USER_EXPEDITION_EQUIP_INFO& loadout) {
  return loadout.characterSeq > 0 && loadout.diceSeq > 0 &&
         std::ranges::all_of(loadout.skillcardSeq, [](int64_t seq) { return seq > 0; }) &&
         std::all_of(loadout.goodsSeq.begin(), loadout.goodsSeq.begin() + goodsSlots,
                     [](int64_t seq) { return seq > 0; });
}

// --- out and back

const Answer dispatch{[](Player& player, const P_CG_EXPEDITION_DISPATCH&) {
  Expedition& expedition = of(player);
  USER_EXPEDITION_INFO& record = expedition.info;
  const int32_t next = record.continousWincount > 0 ? record.currentRound + 1 : 0;
  const EXPEDITION_INFO_DATA* step = tables()._expeditionInfoDataMap.find(next);
  if (record.currentState != State::IDLE || !step || !isComplete(record.equipInfo) ||
      next >= std::ssize(expedition.opponents))
    return player.refuse(ERROR_EXPEDITION_DISPATCH);
  record.currentRound = next;
  record.currentState = State::DISPATCH;
  record.endTime = player.servers.clock.now() + step->matchReadySecond + step->matchFightSecond;
  countMission(player, Log::MLT_EXPEDITION_DISPATCH);
  tell<P_GC_EXPEDITION_DISPATCH>(player);
}};

void shorten(Player& player, int64_t seconds) {
  const int64_t now = player.servers.clock.now();
  int64_t& end = of(player).info.endTime;
  if (end > now) end = std::max(end - seconds, now);
  tell<P_GC_EXPEDITION_DISPATCH>(player);
}

// For money the expedition is back at once.
const Answer reduce{[](Player& player, const P_CG_EXPEDITION_REDUCE&) {
  const USER_EXPEDITION_INFO& record = of(player).info;
  const EXPEDITION_INFO_DATA* step = tables()._expeditionInfoDataMap.find(record.currentRound);
  if (record.currentState != State::DISPATCH || !step ||
      !pay(player, step->reduceTimeItem.itemType, step->reduceTimeItem.itemValue))
    return player.refuse(ERROR_EXPEDITION_REDUCE);
  tellWallet(player);
  shorten(player, record.endTime - player.servers.clock.now());
}};

const OnAdvertWatched watched{[](Player& player, AdvertClaim& claim) {
  constexpr int64_t halfAnHour = 1800;
  if (claim.request.advertisingType != ADVERTISING_TYPE::AD_TYPE_EXPEDITION) return;
  claim.isRefused = of(player).info.currentState != State::DISPATCH;
  if (!claim.isRefused) shorten(player, halfAnHour);
}};

const Answer complete{[](Player& player, const P_CG_EXPEDITION_COMPLETE&) {
  Expedition& expedition = of(player);
  USER_EXPEDITION_INFO& record = expedition.info;
  if (record.currentState != State::DISPATCH || record.endTime > player.servers.clock.now())
    return player.refuse(ERROR_EXPEDITION_COMPLETE);
  const bool isWon = std::exchange(expedition.nextResult, {}).value_or(player.chance.between(1, 3) > 1);
  expedition.opponents[record.currentRound].winState = isWon ? Result::WIN : Result::LOSE;
  if (isWon) {
    ++record.continousWincount;
    countMission(player, Log::MLT_EXPEDITION_WIN);
  }
  const bool isOver = !isWon || record.currentRound + 1 == std::ssize(expedition.opponents);
  record.currentState = isOver ? State::RESULT : State::IDLE;
  record.endTime = 0;
  record.vsInfo = expedition.opponents[record.currentRound];
  tell<P_GC_EXPEDITION_COMPLETE>(player);
}};

const Answer reward{[](Player& player, const P_CG_EXPEDITION_REWARD&) {
  Expedition& expedition = of(player);
  USER_EXPEDITION_INFO& record = expedition.info;
  const EXPEDITION_INFO_DATA* step = tables()._expeditionInfoDataMap.find(record.continousWincount);
  if (record.currentState != State::RESULT || !step) return player.refuse(ERROR_BUY_EXPEDITION_REWARD);
  grant(player, step->rewardItemType, step->rewardItemValue, step->rewardItemId);
  tellItem(player, countedItem(player, step->rewardItemType, step->rewardItemId));

  P_GC_EXPEDITION_REWARD reply;
  reply.rewardRound = record.continousWincount;
  reply.rewardItem.reward_ItemType = step->rewardItemType;
  reply.rewardItem.reward_iteminfoID = step->rewardItemId;
  reply.rewardItem.reward_iteminfo_value = step->rewardItemValue;
  record.currentState = State::IDLE;
  record.currentRound = record.continousWincount = 0;
  expedition.meetOthers(player);
  reply.info = record;
  reply.vsInfo = expedition.opponents;
  player.send(reply);
}};

// --- the shop

const Answer purchases{[](Player& player, const P_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST& request) {
  renewStock(player);
  std::vector<USER_EXPEDITION_SHOP_INFO> all;
  for (const auto& [product, count] : of(player).bought) all.push_back({product, count});
  sendPage(player, &P_GC_REFRESH_EXPEDITION_SHOP_BUY_LIST::productList, all, request.reqPageNum);
}};

const Answer buy{[](Player& player, const P_CG_BUY_EXPEDITION_SHOP& request) {
  renewStock(player);
  const EXPEDITION_SHOP_INFO* product = nullptr;
  for (const EXPEDITION_INFO_DATA& step : tables()._expeditionInfoDataMap)
    for (const EXPEDITION_SHOP_INFO& row : tables()._expeditionShopInfoMap.find(step.winCount))
      if (row.id == request.productID) product = &row;
  if (!product || of(player).info.currentShopID < 1) return player.refuse(ERROR_BUY_EXPEDITION_SHOP);
  const auto known = of(player).bought.find(product->id);
  const size_t count = known == of(player).bought.end() ? 0 : known->second;
  const int64_t price = product->buyItemValue[std::min(count, product->buyItemValue.size() - 1)];
  if ((product->buyCount >= 0 && int32_t(count) >= product->buyCount) ||
      !pay(player, product->buyItemType, price, product->buyItemId))
    return player.refuse(ERROR_BUY_EXPEDITION_SHOP);
  mail(player, product->rewardItem);
  P_GC_BUY_EXPEDITION_SHOP reply;
  reply.info = {product->id, ++of(player).bought[product->id]};
  reply.other = countedItem(player, product->buyItemType, product->buyItemId);
  player.send(reply);
}};

// --- what an opponent has sent

const WebAnswer loadout("/middleware/Winrates/get_expedition_item_info", [](const WebRequest& request) {
  const USER_EQUIP_INFO& equip = request.player("accountSeq").equip;
  boost::json::array cards, goods;
  for (const USER_ITEM_SKILL& card : equip.skillList.skillList)
    cards.push_back({{"iteminfo_skill_ID", card.iteminfo_skill_ID},
                     {"grade", card.grade},
                     {"enchant_ability_id", card.enchantAbilityID},
                     {"transcend_exp", card.transcendExp}});
  for (const USER_ITEM_GOODS& piece : equip.goodsList.goodsList)
    goods.push_back({{"iteminfo_goods_ID", piece.iteminfo_ID},
                     {"grade", piece.grade},
                     {"exp", piece.exp},
                     {"transcend_grade", piece.transcend_grade}});
  const USER_ITEM_CHARACTER& character = equip.character;
  boost::json::array dice{
      {{"iteminfo_dice_ID", equip.dice.iteminfo_dice_ID}, {"enchant_value", equip.dice.enchant_value}}};
  for (size_t hole = 0; hole < equip.dice.hole.size(); ++hole)
    if (equip.dice.hole[hole] > 0)
      dice.push_back({{"iteminfo_dice_ID", equip.dice.dice_id[hole]}, {"enchant_value", 0}});
  return success(
      {{"character", boost::json::array{{{"iteminfo_char_ID", character.iteminfo_char_ID},
                                         {"grade", character.grade},
                                         {"exp", character.exp}}}},
       {"dice", dice},
       {"diceHole",
        {{"hole1", equip.dice.hole[0]}, {"hole2", equip.dice.hole[1]}, {"hole3", equip.dice.hole[2]}}},
       {"skillList", cards},
       {"goodsList", goods}});
});

}  // namespace

Expedition::Expedition(Player& player) {
  info.currentState = State::IDLE;
  constexpr int64_t closed = -1;
  std::fill(info.equipInfo.goodsSeq.begin() + goodsSlots, info.equipInfo.goodsSeq.end(), closed);
  meetOthers(player);
}

void Expedition::meetOthers(Player& player) {
  const auto first = static_cast<int>(player.chance.between(0, 900));
  for (size_t i = 0; i < opponents.size(); ++i) {
    const Player& other = player.servers.person(first + static_cast<int>(i));
    opponents[i] = {.accountSeq = other.id,
                    .nickName = other.userInfo.nickName,
                    .iteminfo_char_ID = other.equip.character.iteminfo_char_ID,
                    .grade = other.equip.character.grade,
                    .exp = other.equip.character.exp,
                    .winState = Result::NOTHING};
  }
}

}  // namespace servers

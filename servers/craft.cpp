// Crafting: recipes, chains of them, and the cards' transformations.
#include "data/records/define.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "net/messages/crafting.h"
#include "net/messages/lobby_events.h"
#include "net/messages/missions.h"
#include "net/messages/packet_ids.h"
#include "servers/mailbox.h"
#include "servers/pages.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum Define::ITEM_TYPE::Type;
using enum PACKET_ERROR_CODE::Type;
using HandedIn = decltype(P_CG_USE_MAKE_ITEM::info);

// What a player has begun or made so far.
struct Workshop {
  std::vector<USER_MISSION_COMPLETE_ITEM_INFO> recipes;  // by rising serial number
  std::vector<USER_MAKE_ITEM_INFO> chains;               // by rising serial number
  std::vector<USER_TRANSFORM_SKILL_INFO> transforms;
};
Workshop& workshop(Player& player) { return player.state<Workshop>(); }

// Begins the record if there is none.
template <class Record>
Record& recordOf(Player& player, std::vector<Record>& records, std::string_view key, int64_t end) {
  const auto known =
      std::ranges::find_if(records, [&](const Record& record) { return record.mission_index.view() == key; });
  if (known != records.end()) return *known;
  Record& record = records.emplace_back();
  record.seq = player.nextSeq();
  record.mission_index = key;
  record.endtime = end;
  return record;
}

bool isOpen(const Player& player, int64_t start, int64_t end) {
  const int64_t now = player.servers.clock.now();
  return now >= start && (end < 1 || now < end);
}

const COMPLETE_ITEM_INFO* recipeOf(std::string_view key) {
  if (const auto* row = tables()._completeItemLimitInfoList.find(key)) return row;
  if (const auto* row = tables()._completeItemLimitSkillCardInfoList.find(key)) return row;
  return tables()._completeItemNoLimitInfoList.find(key);
}

const MAKE_ITEM_INFO* chainOf(std::string_view key) {
  const auto isIt = [&](const MAKE_ITEM_INFO& row) { return row.index == key; };
  if (const auto* row = data::firstWhere(tables()._makeItemInfoLimitList, isIt)) return row;
  return data::firstWhere(tables()._makeItemInfoNoLimitList, isIt);
}

// --- the parts that a recipe asks for

struct Part {
  const MAKE_ITEM_PARTS_INFO& wanted;
  std::vector<int64_t> seqs;  // what was handed in for it
};

int32_t idOf(const USER_ITEM_CHARACTER& item) { return item.iteminfo_char_ID; }
int32_t idOf(const USER_ITEM_SKILL& item) { return item.iteminfo_skill_ID; }
int32_t idOf(const USER_ITEM_GOODS& item) { return item.iteminfo_ID; }

// What a recipe only asks to see may also be worn, locked or away.
template <class Item>
bool isGiven(Player& player, std::vector<Item>& list, const Part& part, bool isConsumed) {
  const std::set<int64_t> seqs(part.seqs.begin(), part.seqs.end());
  const auto isWanted = [&](int64_t seq) {
    const Item* item = findOwned(list, seq);
    return item && idOf(*item) == part.wanted.itemInfoID;
  };
  return std::ssize(seqs) >= part.wanted.itemValue && std::ranges::all_of(seqs, isWanted) &&
         (!isConsumed || spendable(player, list, part.seqs));
}

bool isGiven(Player& player, const Part& part, bool isConsumed) {
  Belongings& owned = player.state<Belongings>();
  const MAKE_ITEM_PARTS_INFO& wanted = part.wanted;
  switch (wanted.itemType) {
    case ITEM_TYPE_CHARACTER:
      return isGiven(player, owned.characters, part, isConsumed);
    case ITEM_TYPE_SKILLCARD:
      return isGiven(player, owned.skillCards, part, isConsumed);
    case ITEM_TYPE_GOODS:
      return isGiven(player, owned.goods, part, isConsumed);
    case ITEM_TYPE_DICE:
      return std::ranges::count(owned.dice, wanted.itemInfoID, &USER_ITEM_DICE::iteminfo_dice_ID) > 0;
    default:
      return amountOf(player, wanted.itemType, wanted.itemInfoID) >= wanted.itemValue;
  }
}

void take(Player& player, const Part& part, std::span<USE_MAKE_ITEM_PARTS> told) {
  Belongings& owned = player.state<Belongings>();
  const MAKE_ITEM_PARTS_INFO& wanted = part.wanted;
  for (size_t i = 0; i < part.seqs.size(); ++i) told[i] = {part.seqs[i], wanted.itemType, 1};
  switch (wanted.itemType) {
    case ITEM_TYPE_CHARACTER:
      return removeOwned(owned.characters, part.seqs);
    case ITEM_TYPE_SKILLCARD:
      return removeOwned(owned.skillCards, part.seqs);
    case ITEM_TYPE_GOODS:
      return removeOwned(owned.goods, part.seqs);
    case ITEM_TYPE_DICE:
      return;
  }
  pay(player, wanted.itemType, wanted.itemValue, wanted.itemInfoID);
  const USER_ITEM_OTHER left = countedItem(player, wanted.itemType, wanted.itemInfoID);
  told[0] = {left.seq, wanted.itemType, left.value};
}

// Takes the parts from the player, unless the recipe leaves them. Answers what the reply tells of them: the
// items that are gone, and of counted items what is left. None, and nothing is taken, when a part is missing.
std::optional<HandedIn> useUp(Player& player, const auto& wanted, const HandedIn& given, bool areConsumed) {
  std::vector<Part> parts;
  for (size_t row = 0; row < wanted.size(); ++row) {
    Part& part = parts.emplace_back(Part{wanted[row], {}});
    const int32_t type = part.wanted.itemType;
    const bool isNamed =
        type == ITEM_TYPE_CHARACTER || type == ITEM_TYPE_SKILLCARD || type == ITEM_TYPE_GOODS;
    for (const USE_MAKE_ITEM_PARTS& item : given[row])
      if (isNamed && item.seq > 0) part.seqs.push_back(item.seq);
    if (type > 0 && !isGiven(player, part, areConsumed)) return std::nullopt;
  }
  HandedIn told;
  for (size_t row = 0; areConsumed && row < parts.size(); ++row)
    if (parts[row].wanted.itemType > 0) take(player, parts[row], told[row]);
  return told;
}

// --- recipes

const Answer listRecipes{[](Player& player, const P_CG_USER_MISSION_COMPLETE_ITEM_LIST& request) {
  sendPageAfter(player, &P_GC_USER_MISSION_COMPLETE_ITEM_LIST::itemlList, workshop(player).recipes,
                request.lastSeq);
}};
const Answer listChains{[](Player& player, const P_CG_USER_MAKE_ITEM_LIST& request) {
  sendPageAfter(player, &P_GC_USER_MAKE_ITEM_LIST::itemlList, workshop(player).chains, request.lastSeq);
}};

const Answer makeOnce{[](Player& player, const P_CG_USE_MISSION_COMPLETE_ITEM& request) {
  const COMPLETE_ITEM_INFO* recipe = recipeOf(request.index.view());
  if (!recipe || !isOpen(player, recipe->startTime, recipe->startEnd))
    return player.refuse(ERROR_USE_MISSION_COMPLETE_ITEM);
  auto& made = recordOf(player, workshop(player).recipes, recipe->index, recipe->startEnd);
  if (recipe->limitCount > 0 && made.success_value >= recipe->limitCount)
    return player.refuse(ERROR_USE_MISSION_COMPLETE_ITEM);
  const auto used = useUp(player, recipe->partsInfo, request.info, recipe->isConsumed > 0);
  if (!used) return player.refuse(ERROR_USE_MISSION_COMPLETE_ITEM);
  ++made.success_value;
  P_GC_USE_MISSION_COMPLETE_ITEM reply;
  reply.userWalletInfo = player.wallet;
  reply.userCompleteInfo = made;
  reply.info = *used;
  reply.userMailInfo = mail(player, recipe->rewardInfo);
  player.send(reply);
}};

const Answer makeStep{[](Player& player, const P_CG_USE_MAKE_ITEM& request) {
  const MAKE_ITEM_INFO* chain = chainOf(request.index.view());
  if (!chain || !isOpen(player, chain->startTime, chain->endTime)) return player.refuse(ERROR_USE_MAKE_ITEM);
  const auto steps = tables().GetMakeItemDetailInfo(chain->detailIndex);
  auto& made = recordOf(player, workshop(player).chains, chain->index, chain->endTime);
  const auto step = std::ranges::upper_bound(steps, made.order_index, {}, &MAKE_ITEM_DETAIL_INFO::index);
  if (step == steps.end() || step->index != request.orderIndex ||
      (chain->limitCount > 0 && made.success_value >= chain->limitCount))
    return player.refuse(ERROR_USE_MAKE_ITEM);
  const auto used = useUp(player, step->partsInfo, request.info, chain->isConsumed > 0);
  if (!used) return player.refuse(ERROR_USE_MAKE_ITEM);
  P_GC_USE_MAKE_ITEM reply;
  reply.userMailInfo = mail(player, step->rewardInfo);
  made.order_index = step->index;
  if (step + 1 == steps.end()) {
    ++made.success_value;
    made.order_index = 0;  // the chain begins anew
    reply.bonusUserMailInfo = mail(player, chain->clearRewardInfo);
  }
  reply.userWalletInfo = player.wallet;
  reply.userMakeItemInfo = made;
  reply.info = *used;
  player.send(reply);
}};

// --- transformations

constexpr int32_t fullGauge = 100;

const TRANSFORM_SKILL_SCHEDULE_INFO* scheduleOf(const Player& player, int32_t id) {
  const auto* schedule =
      data::firstWhere(tables()._listSkillTransformSchedule, [&](const auto& row) { return row._id == id; });
  return schedule && player.servers.clock.now() < *schedule->_limitTime ? schedule : nullptr;
}

USER_TRANSFORM_SKILL_INFO& progressOf(Player& player, int32_t id) {
  auto& all = workshop(player).transforms;
  const auto known = std::ranges::find(all, id, &USER_TRANSFORM_SKILL_INFO::id);
  return known != all.end() ? *known : all.emplace_back(USER_TRANSFORM_SKILL_INFO{.id = id});
}

const Answer listTransforms{[](Player& player, const P_CG_TRANSFORM_SKILL_INFO_LIST& request) {
  sendPage(player, &P_GC_TRANSFORM_SKILL_INFO_LIST::itemList, workshop(player).transforms,
           request.reqPageNum);
}};

const Answer valuate{[](Player& player, const P_CG_VALUATION_TRANSFORM_SKILL& request) {
  const auto* schedule = scheduleOf(player, request.id);
  const TRANSFORM_SKILL_MATERIAL_INFO* price = tables()._transformSkillMaterialInfo.at(0);
  const USER_ITEM_SKILL* card = findOwned(player.state<Belongings>().skillCards, request.itemSeq);
  if (!schedule || !price || !card || card->iteminfo_skill_ID != schedule->_itemID)
    return player.refuse(ERROR_TRANSFORM_SKILL);
  USER_TRANSFORM_SKILL_INFO& progress = progressOf(player, request.id);
  const ITEM_BASE& item = price->_reqItem;
  if (progress.gauge >= fullGauge || !pay(player, item.itemType, item.itemValue, item.itemInfoID))
    return player.refuse(ERROR_TRANSFORM_SKILL);
  const bool isEvent = player.servers.clock.now() < *schedule->_eventTime;
  const auto gains =
      tables()._dicSkillTransformGaugeProb.find(isEvent ? schedule->_eventProb : schedule->_baseProb);
  constexpr int32_t usualGain = 10;
  const auto* gain = player.chance.weighted(gains, [](const auto& row) { return row.weight; });
  progress.gauge = std::min(fullGauge, progress.gauge + (gain ? gain->outcome : usualGain));
  P_GC_VALUATION_TRANSFORM_SKILL reply;
  reply.info = progress;
  reply.consumedItem = countedItem(player, item.itemType, item.itemInfoID);
  player.send(reply);
}};

const Answer transform{[](Player& player, const P_CG_REWARD_TRANSFORM_SKILL& request) {
  const auto* schedule = scheduleOf(player, request.id);
  auto& cards = player.state<Belongings>().skillCards;
  USER_ITEM_SKILL* card = findOwned(cards, request.itemSeq);
  if (!schedule || !card || card->iteminfo_skill_ID != schedule->_itemID ||
      !spendable(player, cards, {&request.itemSeq, 1}))
    return player.refuse(ERROR_TRANSFORM_SKILL);
  USER_TRANSFORM_SKILL_INFO& progress = progressOf(player, request.id);
  if (progress.gauge < fullGauge || progress.rewarded > 0) return player.refuse(ERROR_TRANSFORM_SKILL);
  const ITEM_SKILLCARD* result = tables()._itemSkillCardMap.find(schedule->_rewardItemID);
  *card = {
      .seq = card->seq, .iteminfo_skill_ID = schedule->_rewardItemID, .grade = result ? result->level : 0};
  progress.targetItemSeq = card->seq;
  progress.rewarded = 1;
  P_GC_REWARD_TRANSFORM_SKILL reply;
  reply.info = progress;
  reply.userIteminfo = *card;
  player.send(reply);
}};

}  // namespace
}  // namespace servers

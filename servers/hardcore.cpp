// The hardcore mode. Who is in it plays with lent items: the player chooses them, and raises the slots that
// they lie in.
#include "servers/hardcore.h"

#include <cmath>

#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "data/tables/season_groups.h"
#include "net/messages/hardcore.h"
#include "servers/lent_items.h"
#include "servers/mailbox.h"
#include "servers/owned_items.h"
#include "servers/rankings.h"
#include "servers/servers.h"
#include "servers/strict.h"
#include "servers/trade.h"

namespace servers {

namespace {

using enum Define::ITEM_TYPE::Type;

constexpr int64_t veyUnit = 1'000'000'000'000;
constexpr int32_t refused = PACKET_ERROR_CODE::ERROR_TRIAL;  // the mode has no code of its own

const HARDCORE_CONFIG& config() { return *tables().HardcoreConfig; }

// An item that is open to everybody.
int32_t defaultItem(int32_t itemType, size_t place = 0) {
  const auto rows = tables().DefaultHardcoreItems.find(itemType);
  return rows.empty() ? 0 : rows[place % rows.size()].itemValue;
}

// The item that `value` stands for in a slot of that level.
const HardcoreEquip* itemAt(int32_t itemType, int32_t value, int32_t level) {
  const auto& all = *tables().HardcoreEquipMetaData;
  const auto kind = all.find(itemType);
  if (kind == all.end() || !kind->second.contains(value)) return nullptr;
  return data::firstWhere(kind->second.at(value), [&](const auto& one) { return one.slotLevel == level; });
}

int32_t* levelOf(USER_HARDCORE_INFO& info, int32_t itemType, int32_t slot) {
  const auto pick = [&](auto& levels) {
    return slot >= 0 && slot < std::ssize(levels) ? &levels[slot] : nullptr;
  };
  switch (itemType) {
    case ITEM_TYPE_CHARACTER:
      return slot == 0 ? &info.characterSlotEnchant : nullptr;
    case ITEM_TYPE_DICE:
      return slot == 0 ? &info.diceSlotEnchant : nullptr;
    case ITEM_TYPE_SKILLCARD:
      return pick(info.skillcardSlotEnchant);
    case ITEM_TYPE_GOODS:
      return pick(info.goodsSlotEnchant);
    default:
      return nullptr;
  }
}

struct Opened {
  std::array<int32_t, 50>* items = nullptr;  // that the player has opened; none: no such type
  int32_t price = 0;                         // of one more
};
Opened openedOf(USER_HARDCORE_INFO& info, int32_t itemType) {
  switch (itemType) {
    case ITEM_TYPE_CHARACTER:
      return {&info.slotOpenCharacter, config().characterSlotOpenCost};
    case ITEM_TYPE_DICE:
      return {&info.slotOpenDice, config().diceSlotOpenCost};
    case ITEM_TYPE_SKILLCARD:
      return {&info.slotOpenSkillcard, config().skillSlotOpenCost};
    case ITEM_TYPE_GOODS:
      return {&info.slotOpenGoods, config().goodsSlotOpenCost};
    default:
      return {};
  }
}

bool isOpen(Player& player, int32_t itemType, int32_t value) {
  const auto* opened = openedOf(hardcoreOf(player).info, itemType).items;
  const auto forAll = tables().DefaultHardcoreItems.find(itemType);
  return std::ranges::count(forAll, value, &HARDCORE_DEFAULT_ITEM::itemValue) > 0 ||
         (value > 0 && opened && std::ranges::count(*opened, value) > 0);
}

bool spend(Player& player, int32_t tokens) {
  int32_t& purse = hardcoreOf(player).info.hardcoreToken;
  if (purse < tokens) return false;
  purse -= tokens;
  return true;
}

template <class Reply>
void tellRecord(Player& player) {
  Reply reply;
  reply.userInfo = hardcoreOf(player).info;
  player.send(reply);
}

const Answer record{
    [](Player& player, const P_CG_USER_HARDCORE_INFO&) { tellRecord<P_GC_USER_HARDCORE_INFO>(player); }};

const Answer loadout{[](Player& player, const P_CG_USER_HARDCORE_EQUIP_INFO&) {
  P_GC_USER_HARDCORE_EQUIP_INFO reply;
  reply.userEquipInfo = hardcoreOf(player).equip;
  player.send(reply);
}};

const OnNewAccount invited{[](Player& player) {
  if (player.kind != AccountKind::other)
    player.state<Keepsakes>().others.push_back({player.nextSeq(), ITEM_TYPE_HARDCORE_TICKET, 1, 1, -1});
}};

// To enter the mode costs a ticket or, without one, Vey. Each time it costs more, and the player has to keep
// a reserve.
const Answer activate{[](Player& player, const P_CG_HARDCORE_ACTIVE&) {
  USER_HARDCORE_INFO& info = hardcoreOf(player).info;
  if (info.actived) return player.refuse(refused);
  const auto& others = player.state<Keepsakes>().others;
  const auto ticket = std::ranges::find_if(others, [](const USER_ITEM_OTHER& item) {
    return item.itemtype == ITEM_TYPE_HARDCORE_TICKET && item.value > 0;
  });
  P_GC_HARDCORE_ACTIVE reply;
  if (ticket != others.end()) {
    reply.userItemInfo = *usePieces(player, ticket->seq, ITEM_TYPE_HARDCORE_TICKET);
  } else {
    const double price =
        double(config().ticketBuyCost) * std::pow(config().ticketBuyRate / 10, info.useVeyCnt) * veyUnit;
    if (double(player.wallet.vey_value) <= double(config().ticketBuyLimitVey) * veyUnit + price)
      return player.refuse(refused);
    player.wallet.vey_value -= static_cast<int64_t>(price);
    ++info.useVeyCnt;
  }
  reply.isActive = info.actived = true;
  info.hardcoreToken = std::max(info.hardcoreToken, config().startToken);
  reply.walletInfo = player.wallet;
  player.send(reply);
  if (hearsUnasked(player)) tellRecord<P_GC_USER_HARDCORE_INFO>(player);  // the tokens to begin with
}};

const Answer enhance{[](Player& player, const P_CG_HARDCORE_ENCHANT& request) {
  int32_t* level = levelOf(hardcoreOf(player).info, request.itemType, request.slot);
  const auto* next = level ? data::firstWhere(tables().HardcoreSlotEnhances.find(request.itemType),
                                              [&](auto& row) { return row.slotLevel == *level + 1; })
                           : nullptr;
  if (!next || !spend(player, next->slotEnhanceCost)) return player.refuse(refused);
  ++*level;
  tellRecord<P_GC_HARDCORE_ENCHANT>(player);
}};

const Answer openItem{[](Player& player, const P_CG_HARDCORE_ITEM_OPEN& request) {
  const auto [opened, price] = openedOf(hardcoreOf(player).info, request.itemType);
  if (!opened) return player.refuse(refused);
  const auto place = std::ranges::find(*opened, 0);
  const bool canBeOpened = place != opened->end() && !isOpen(player, request.itemType, request.itemValue) &&
                           itemAt(request.itemType, request.itemValue, 0);
  if (!canBeOpened || !spend(player, price)) return player.refuse(refused);
  *place = request.itemValue;
  tellRecord<P_GC_HARDCORE_ITEM_OPEN>(player);
}};

const Answer equip{[](Player& player, const P_CG_HARDCORE_EQUIP& request) {
  const USER_HARDCORE_EQUIP_INFO& wanted = request.hardcoreEquip;
  const auto allOpen = [&](int32_t type, const auto& values) {
    return std::ranges::all_of(values, [&](int32_t value) { return isOpen(player, type, value); });
  };
  if (!isOpen(player, ITEM_TYPE_CHARACTER, wanted.character) ||
      !isOpen(player, ITEM_TYPE_DICE, wanted.dice) || !allOpen(ITEM_TYPE_SKILLCARD, wanted.skillcard) ||
      !allOpen(ITEM_TYPE_GOODS, wanted.goods))
    return player.refuse(refused);
  P_GC_HARDCORE_EQUIP reply;
  reply.userEquipInfo = hardcoreOf(player).equip = wanted;
  player.send(reply);
}};

const Answer reward{[](Player& player, const P_CG_HARDCORE_REWARD&) {
  HardcoreMode& mode = hardcoreOf(player);
  const USER_HARDCORE_INFO last = std::exchange(mode.lastSeason, {});
  mode.info.hardcoreRewardSeason = mode.info.hardcoreSeason - 1;
  P_GC_HARDCORE_REWARD reply;
  reply.success = last.hardcorePlayCount > 0 ? 0 : 1;
  reply.season = last.hardcoreSeason;
  reply.score = last.hardcorePointMax;
  reply.peopleCount = hardcoreOthers + 1;
  reply.rank = reply.peopleCount -
               std::min(hardcoreOthers, std::max<int64_t>(reply.score - 1, 0) / hardcorePointsPerRank);
  reply.userInfo = mode.info;
  const auto& seasons = tables().HardcoreRewards;
  if (reply.success == 0)
    for (const HARDCORE_REWARD_DATA& row : seasons.find(data::latestSeason(seasons, reply.season)))
      if (row.minRank <= reply.rank && (row.maxRank < 0 || reply.rank <= row.maxRank))
        for (size_t i = 0; i < row.rewards.size(); ++i)
          if (row.rewards[i].reward_ItemType > 0) reply.userMailInfo[i] = mail(player, row.rewards[i]);
  player.send(reply);
}};

}  // namespace

HardcoreMode::HardcoreMode(Player& player) {
  info.hardcoreSeason = ladderSeason(player.servers);
  info.hardcoreRound = 1;
  equip.character = defaultItem(ITEM_TYPE_CHARACTER);
  equip.dice = defaultItem(ITEM_TYPE_DICE);
  for (size_t i = 0; i < equip.skillcard.size(); ++i)
    equip.skillcard[i] = defaultItem(ITEM_TYPE_SKILLCARD, i);
  for (size_t i = 0; i < equip.goods.size(); ++i) equip.goods[i] = defaultItem(ITEM_TYPE_GOODS, i);
}

HardcoreMode& hardcoreOf(Player& player) {
  HardcoreMode& own = player.state<HardcoreMode>();
  if (own.info.hardcoreSeason == ladderSeason(player.servers)) return own;
  USER_HARDCORE_INFO& info = own.info;
  own.lastSeason = info;
  info.hardcoreSeason = ladderSeason(player.servers);
  info.actived = false;
  info.hardcorePoint = info.hardcorePointMax = 0;
  info.hardcorePlayCount = info.hardcoreWinCount = info.hardcoreMaxWinCount = info.useVeyCnt = 0;
  mail(player, {ITEM_TYPE_HARDCORE_TICKET, 1, 1});
  return own;
}

USER_EQUIP_INFO hardcoreEquipment(Player& player) {
  const auto& [info, chosen, last] = hardcoreOf(player);
  USER_EQUIP_INFO lent;
  if (const auto* item = itemAt(ITEM_TYPE_CHARACTER, chosen.character, info.characterSlotEnchant))
    lent.character = {.seq = -1,
                      .iteminfo_char_ID = item->itemId,
                      .grade = item->grade,
                      .exp = highestExp(item->itemId, item->grade)};
  if (const auto* item = itemAt(ITEM_TYPE_DICE, chosen.dice, info.diceSlotEnchant))
    lent.dice = {
        .seq = -1, .iteminfo_dice_ID = item->itemId, .grade = item->grade, .enchant_value = item->grade};
  for (size_t i = 0; i < chosen.skillcard.size(); ++i)
    if (const auto* item = itemAt(ITEM_TYPE_SKILLCARD, chosen.skillcard[i], info.skillcardSlotEnchant[i]))
      lent.skillList.skillList[i] = lentCard(item->itemId);
  for (size_t i = 0; i < chosen.goods.size(); ++i)
    if (const auto* item = itemAt(ITEM_TYPE_GOODS, chosen.goods[i], info.goodsSlotEnchant[i])) {
      const ITEM_GOODS* row = tables()._itemGoodsMap.find(item->itemId);
      lent.goodsList.goodsList[i] = {
          .seq = -1, .iteminfo_ID = item->itemId, .grade = item->grade, .exp = row ? highestExp(*row) : 0};
    }
  return lent;
}

void bookHardcore(Player& player, bool isWon, int64_t ladderPoints) {
  USER_HARDCORE_INFO& info = hardcoreOf(player).info;
  ++info.hardcorePlayCount;
  ++(isWon ? info.totalWin : info.totalLose);
  info.hardcoreWinCount = isWon ? info.hardcoreWinCount + 1 : 0;
  info.hardcoreMaxWinCount = std::max(info.hardcoreMaxWinCount, info.hardcoreWinCount);
  info.hardcorePoint = std::max<int64_t>(info.hardcorePoint + ladderPoints, 0);
  info.hardcorePointMax = std::max(info.hardcorePointMax, info.hardcorePoint);
  if (ladderPoints > 0 && config().convertLP > 0)
    info.hardcoreToken += static_cast<int32_t>(ladderPoints / config().convertLP);
}

}  // namespace servers

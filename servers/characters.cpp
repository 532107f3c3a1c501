// Enchanting, evolving, transcending and selling characters.
#include "net/messages/characters.h"

#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_character_upgrade.h"
#include "data/records/rows_duelist.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "servers/odds.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum PACKET_ERROR_CODE::Type;
using ITEM = Define::ITEM_TYPE;
using Owned = USER_ITEM_CHARACTER;

std::vector<Owned>& charactersOf(Player& player) { return player.state<Belongings>().characters; }
int32_t lastLevel(int32_t grade) { return tables().GetCharacterMaxLevel(grade); }

CHARACTER_LEVEL levelRow(const Owned& one, int32_t level) {  // an empty one if there is none
  const CHARACTER_LEVEL* row = tables().GetCharacterLevel(one.iteminfo_char_ID, one.grade, level);
  return row ? *row : CHARACTER_LEVEL();
}
int64_t maxExp(const Owned& one) { return highestExp(one.iteminfo_char_ID, one.grade); }
CHARACTER_LEVEL reachedLevel(const Owned& one) {
  const auto rows = std::ssize(tables().GetCharacterLevelInfoList(one.iteminfo_char_ID));
  int32_t level = std::min(lastLevel(one.grade), int32_t(rows));  // stones have only the first
  while (level > 1 && one.exp < levelRow(one, level).exp) --level;
  return levelRow(one, level);
}

// Something to try at each tab: characters to feed, stones, and characters that are ready for their next
// step.
const OnNewAccount stocked{[](Player& player) {
  constexpr int32_t fox = 1, cat = 7, stone = 13, plusAbility = 3;
  if (player.kind != AccountKind::sample || !tables()._itemCharacterMap.contains(stone)) return;
  const auto add = [&](int32_t id, int32_t grade, bool isGrown = false) -> Owned& {
    Owned& one = charactersOf(player).emplace_back(
        Owned{.seq = player.nextSeq(), .iteminfo_char_ID = id, .grade = grade});
    one.exp = isGrown ? maxExp(one) : 0;
    return one;
  };
  for (const int32_t id : {3, 4, 5, 7, 8, 9, 10, 9}) add(id, 0);
  for (const int32_t id : {4, 8, 10, 5}) add(id, 1);
  for (int i = 0; i < 3; ++i) add(stone, 3);
  add(cat, 7, true);
  add(fox, 10, true).transcendId = plusAbility;
  grant(player, ITEM::ITEM_TYPE_CHAR_TRANSCEND_TICKET, 10, 1);
  grant(player, ITEM::ITEM_TYPE_CHAR_TRANSCEND_TICKET, 1, 2);
  for (const int32_t card : {7, 15, 24, 25})
    player.state<Keepsakes>().hiddenCards.push_back({player.nextSeq(), player.id, card});
}};

Owned* findGrown(Player& player, int64_t seq) {  // none before it has all the experience of its grade
  Owned* one = findOwned(charactersOf(player), seq);
  return one && one->exp >= maxExp(*one) ? one : nullptr;
}

// Pays with the free ticket that the request names, or else with money.
bool payOrUseTicket(Player& player, const auto& request, int32_t money, int64_t price,
                    USER_ITEM_OTHER& ticket) {
  if (request.enchantType < 1) return pay(player, money, price);
  if (!tables().GetDuelistFreeTicket(request.enchantType, request.ticketID) ||
      !pay(player, ITEM::ITEM_TYPE_FREE_ENCHANT, 1, request.ticketID))
    return false;
  ticket = countedItem(player, ITEM::ITEM_TYPE_FREE_ENCHANT, request.ticketID);
  return true;
}

bool isPlusAbility(int32_t id) {
  const auto* ability = tables().GetCharTrsdAbilityInfo(id);
  return ability && ability->abilityId == Define::CHAR_TRSD_ABILITY::TRSD_PLUSUP;
}

// It is never the same ability again, and each try makes the plus ability a little likelier.
void drawAbility(Player& player, Owned& one, const std::vector<int32_t>& abilities) {
  const auto weightOf = [&](int32_t id) -> int64_t {
    constexpr int64_t usual = 40;
    if (id == one.transcendId) return 0;
    return isPlusAbility(id) ? usual + one.transcendCnt : usual;
  };
  if (const int32_t* drawn = player.chance.weighted(abilities, weightOf)) one.transcendId = *drawn;
}

// A character that has ascended keeps its ability, or gets another one if who it becomes can't have that.
Owned become(Player& player, Owned& one, int32_t id, int32_t grade) {
  one.iteminfo_char_ID = id;
  one.grade = grade;
  one.exp = 0;
  const auto* odds = one.transcendId > 0 ? tables().GetCharTrsdAbilityIdList(id, grade) : nullptr;
  if (odds && std::ranges::count(*odds->abilities, one.transcendId) == 0)
    drawAbility(player, one, *odds->abilities);
  refreshEquipped(player);
  return one;
}

const Answer enchant{[](Player& player, const P_CG_ENCHANT_CHARACTER& request) {
  Owned* target = findOwned(charactersOf(player), request.userItemSeq);
  const auto feeds = spendable(player, charactersOf(player), request.seq_list, request.userItemSeq);
  if (!target || !feeds || target->exp >= maxExp(*target)) return player.refuse(ERROR_ENCHANT_CHARACTER);

  const CHARACTER_DATA_INFO& terms = *tables()._characterdataInfo;
  const CHARACTER_EXP_LIMIT* limit = tables().GetCharLimitExpInfo(target->grade);
  int64_t exp = 0, price = 0;
  for (const Owned& feed : *feeds) {
    const int64_t worth = reachedLevel(feed).enchantexp;
    exp += limit && feed.grade <= limit->materialGrade ? worth * limit->expRate / 100 : worth;
    price += worth * terms.enchant_pricevalue;
  }
  if (!pay(player, terms.enchant_pricetype, price * (100 - vipOf(player).discountEnchant_character) / 100))
    return player.refuse(ERROR_ENCHANT_CHARACTER);

  P_GC_ENCHANT_CHARACTER reply;
  const auto& rates = terms.enchantRate;
  if (const auto* drawn = player.chance.weighted(rates, &CHARACTER_ENCHANT_RATE::rate))
    reply.enchantType = int32_t(drawn - rates.data());
  target->exp = std::min(target->exp + exp + exp * rates[reply.enchantType].value / 100, maxExp(*target));
  reply.userItemInfo = *target;
  removeOwned(charactersOf(player), request.seq_list);
  refreshEquipped(player);
  reply.seq_list = request.seq_list;
  reply.seq_count = int32_t(reply.seq_list.size());
  reply.walletInfo = player.wallet;
  reply.titleID = player.equip.titleID;
  player.send(reply);
}};

struct Evolution {
  int32_t moneyType;
  int64_t price;
  std::vector<Prize> prizes;
};

// Who can be drawn from the list with that number, in those grades.
std::vector<Prize> evolved(int32_t odds, int32_t leastGrade, int32_t highestGrade) {
  std::vector<Prize> prizes;
  for (const CHAR_PROBABILITY_INFO& row : tables().GetRandomSmeltCharProbList(odds))
    for (int32_t grade = leastGrade; grade <= highestGrade; ++grade)
      if (row.rate.at(grade) > 0) prizes.push_back({row.itemInfoID, grade, row.rate.at(grade)});
  return prizes;
}
std::vector<Prize> evolved(const CHAR_PROBABILITY_EVENT_INFO& event) {
  return evolved(event.probID, event.resultMinGrade, event.resultMaxGrade);
}

// Into a random character of the next grade. At its highest grade, a character can only become another one of
// that grade; none if the tables don't offer that.
std::optional<Evolution> evolutionOf(Player& player, const Owned& one) {
  constexpr int32_t sixGold = 8;  // at this grade chance leads to another character, not to the next grade
  const ITEM_CHARACTER& row = *tables()._itemCharacterMap.find(one.iteminfo_char_ID);
  const int64_t now = player.servers.clock.now();
  const auto* event = tables().GetRandomSmeltEventCharProb(row.itemInfoID, one.grade, now);
  const auto into = [&](int32_t grade, int32_t odds) {
    return event ? evolved(*event) : evolved(odds, grade, grade);
  };
  if (one.grade >= row.max_enchant) {
    const auto* terms = tables().GetCharMaxGradeRandomSmeltInfo(one.grade, row.plus_flag);
    if (!terms) return {};
    return Evolution{terms->smeltItemType, terms->smeltItemValue, into(one.grade, terms->randomSmeltprob)};
  }
  const int32_t next = one.grade == sixGold ? one.grade : one.grade + 1;
  const CHARACTER_ENCHANT_INFO& terms = tables()._charEnchantInfoList[next - 1];
  return Evolution{terms.smelt_ItemType, terms.smelt_ItemValue, into(next, row.random_smelt_prob_id)};
}

// The client asks only for those of an event.
const OnOdds odds{[](int32_t itemType, int32_t id, std::vector<Prize>& prizes) {
  if (itemType != ITEM::ITEM_TYPE_CHARACTER) return;
  const auto* event =
      data::firstWhere(tables()._charEvolveEventInfo, [=](const auto& row) { return row.probID == id; });
  if (event) prizes = evolved(*event);
}};

const Answer evolveByChance{[](Player& player, const P_CG_SMELT_CHARACTER& request) {
  Owned* target = findGrown(player, request.userItemSeq);
  const auto evolution = target && !target->locked ? evolutionOf(player, *target) : std::nullopt;
  if (!evolution) return player.refuse(ERROR_SMELT_CHARACTER);
  P_GC_SMELT_CHARACTER reply;
  if (evolution->prizes.empty() ||
      !payOrUseTicket(player, request, evolution->moneyType, evolution->price, reply.userItemTicketInfo))
    return player.refuse(ERROR_SMELT_CHARACTER);
  const Prize drawn = drawFrom(evolution->prizes, player.chance);
  reply.userItemInfo = become(player, *target, drawn.id, drawn.grade);
  reply.userItemMasteryInfo = grantFragments(player, *target);
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer evolveByMaterial{[](Player& player, const P_CG_SEMLT_CHARACTER_MATERIAL& request) {
  Owned* target = findGrown(player, request.userItemSeq);
  const std::array used{request.materialSeq};
  const auto material = spendable(player, charactersOf(player), used, request.userItemSeq);
  if (!target || target->locked || !material ||
      material->front().iteminfo_char_ID !=
          tables().GetCharacterEvolveItem(target->iteminfo_char_ID, target->grade))
    return player.refuse(ERROR_SMELT_CHARACTER);
  P_GC_SMELT_CHARACTER_MATERIAL reply;
  reply.materialSeq = request.materialSeq;
  reply.userItemInfo = become(player, *target, target->iteminfo_char_ID, target->grade + 1);
  reply.userItemMasteryInfo = grantFragments(player, *target);
  removeOwned(charactersOf(player), used);
  player.send(reply);
}};

// Spends the owned ticket with the highest id. None if the player has none.
const CHAR_TRANSCEND_TICKET* spendTicket(Player& player) {
  const CHAR_TRANSCEND_TICKET* best = nullptr;
  for (const CHAR_TRANSCEND_TICKET& row : tables()._charTranscendTicketInfo)
    if (amountOf(player, ITEM::ITEM_TYPE_CHAR_TRANSCEND_TICKET, row.itemInfo.reward_iteminfoID) > 0 &&
        (!best || row.itemInfo.reward_iteminfoID > best->itemInfo.reward_iteminfoID))
      best = &row;
  if (!best || !pay(player, ITEM::ITEM_TYPE_CHAR_TRANSCEND_TICKET, best->itemInfo.reward_iteminfo_value,
                    best->itemInfo.reward_iteminfoID))
    return nullptr;
  return best;
}

bool payForFirstAbility(Player& player, const P_CG_TRANSCEND_CHARACTER& request, const Owned& target,
                        USER_ITEM_OTHER& ticket) {
  const CHAR_TRANSCEND_INFO& terms = *tables()._charTranscendInfo;
  const bool isOnSale =
      tables().GetCharacterEventStat(target.iteminfo_char_ID, target.grade, player.servers.clock.now());
  const int64_t percent = isOnSale ? terms.firstTranscendValueDiscount : 100;
  return payOrUseTicket(player, request, terms.firstTranscendType, terms.firstTranscendValue * percent / 100,
                        ticket);
}

// The first ability costs money. For another one the player spends a ticket, and a good ticket puts more lots
// of the better abilities into the draw.
const Answer transcend{[](Player& player, const P_CG_TRANSCEND_CHARACTER& request) {
  Owned* target = findGrown(player, request.userItemSeq);
  const auto* odds =
      target ? tables().GetCharTrsdAbilityIdList(target->iteminfo_char_ID, target->grade) : nullptr;
  if (!odds) return player.refuse(ERROR_TRANSCEND_CHARACTER);
  std::vector<int32_t> abilities = *odds->abilities;
  P_GC_TRANSCEND_CHARACTER reply;
  if (target->transcendId > 0) {
    const CHAR_TRANSCEND_TICKET* ticket = spendTicket(player);
    if (!ticket) return player.refuse(ERROR_TRANSCEND_CHARACTER);
    reply.trsdMtrl =
        countedItem(player, ITEM::ITEM_TYPE_CHAR_TRANSCEND_TICKET, ticket->itemInfo.reward_iteminfoID);
    for (int32_t i = 0; i < ticket->additionalProbCount; ++i)
      abilities.insert(abilities.end(), odds->additionalAbilities->begin(), odds->additionalAbilities->end());
  } else if (!payForFirstAbility(player, request, *target, reply.userItemTicketInfo)) {
    return player.refuse(ERROR_TRANSCEND_CHARACTER);
  }
  reply.userItemMasteryInfo =
      grantFragments(player, Define::MASTERY_TYPE::CHARACTER, target->iteminfo_char_ID,
                     tables().GetMasteryCharacterTranscendCount(target->transcendId > 0));
  drawAbility(player, *target, abilities);
  ++target->transcendCnt;
  refreshEquipped(player);
  reply.resultUserItemCharacter = *target;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer makePlus{[](Player& player, const P_CG_TRANSCEND_CHARACTER_FIX& request) {
  Owned* target = findGrown(player, request.userItemSeq);
  if (!target || target->locked || !isPlusAbility(target->transcendId))
    return player.refuse(ERROR_TRANSCEND_CHARACTER);
  const ITEM_CHARACTER* plus = data::firstWhere(tables()._itemCharacterMap, [&](const ITEM_CHARACTER& row) {
    return row.backwardID == target->iteminfo_char_ID;
  });
  if (!plus) return player.refuse(ERROR_TRANSCEND_CHARACTER);
  target->transcendId = target->transcendCnt = 0;
  P_GC_TRANSCEND_CHARACTER_FIX reply;
  reply.resultUserItemCharacter = become(player, *target, plus->itemInfoID, plus->max_enchant);
  tellItem(player, grantFragments(player, *target));
  player.send(reply);
}};

const Answer sell{[](Player& player, const P_CG_RESELL_CHARACTER& request) {
  const auto sold = spendable(player, charactersOf(player), request.userItemSeq);
  if (!sold) return player.refuse(ERROR_RESELL_CHARACTER);
  for (const Owned& one : *sold)
    grant(player, reachedLevel(one).sell_ItemType, reachedLevel(one).sell_ItemValue);
  removeOwned(charactersOf(player), request.userItemSeq);
  P_GC_RESELL_CHARACTER reply;
  reply.userItemSeq = request.userItemSeq;
  reply.walletInfo = player.wallet;
  reply.titleID = player.equip.titleID;
  player.send(reply);
}};

}  // namespace
}  // namespace servers

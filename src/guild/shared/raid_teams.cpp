/*
 * Holds the rules for raid teams: what the server has stored, which items may go into a team, and
 * how empty places are filled. Lists for the player come from offers() and offersToLend(), sorted
 * with the strongest first, while fillUp() picks single items by orders of its own. Both start
 * from the inventory and leave out items that are away on an expedition. A Team stores serial
 * numbers, so types have to be looked up in the inventory to keep two alike from being worn.
 */
#include "guild/shared/raid_teams.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/schedules.h"
#include "core/saved.h"
#include "data/records/equip_flag.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/loadouts/loadout_panels.h"
#include "items/loadouts/lost_items.h"
#include "items/owned/card_order.h"
#include "items/owned/character_order.h"
#include "items/owned/dice_order.h"
#include "items/owned/goods_order.h"
#include "items/owned/inventory.h"
#include "rules/deck_locks.h"
#include "rules/dice_rules.h"
#include "rules/goods_groups.h"
#include "text/format.h"

namespace raid {

namespace {

using enum Define::ITEM_TYPE::Type;

// Each boss has its own saved choice, which is team 1 until the player picks another.
Saved<int32_t> choice(int32_t bossId) {
  return Saved<int32_t>(text::format("GUILD_RAID_BOSS_{0}_PRESET", bossId), 1);
}

bool has(const auto& seqs, int64_t seq) { return std::ranges::count(seqs, seq) > 0; }

struct OwnedDice {
  const USER_ITEM_DICE* record;
  const ITEM_DICE* row;
};

int64_t seqOf(const OwnedDice& dice) { return dice.record->seq; }
int64_t seqOf(const auto& owned) { return owned->seq(); }

// The items' serial numbers, the greatest key first. Items with equal keys keep their order.
template <class Item, class Key>
std::vector<int64_t> best(std::vector<Item> items, Key keyOf) {
  // Each key is worked out once, not at every comparison. The items[0] is only asked for its type
  // and never evaluated, so an empty list is fine.
  std::vector<std::pair<decltype(keyOf(items[0])), int64_t>> keys;
  for (const Item& item : items) keys.emplace_back(keyOf(item), seqOf(item));
  std::ranges::stable_sort(keys, std::greater<>(), [](const auto& one) { return one.first; });
  std::vector<int64_t> seqs;
  for (const auto& [key, seq] : keys) seqs.push_back(seq);
  return seqs;
}

// --- characters and dice

std::vector<int64_t> characters(const Team& team) {
  std::vector<std::shared_ptr<Character>> free;
  for (const auto& [seq, owned] : inventory()._characterList)
    if (!owned->userItemCharacter.expeditionLock && owned->isPlayable() && seq != team.characterSeq)
      free.push_back(owned);
  const util::CharacterOrder order;
  return best(std::move(free), [&order](const auto& one) { return order.strengthOf(*one); });
}

// Of all forms of a character only the strongest is considered. If that one is away, the weaker forms don't
// replace it.
int64_t bestCharacter() {
  const auto strength = [](const Character& one) {
    const USER_ITEM_CHARACTER& record = one.userItemCharacter;
    // Compared from left to right: of two equal forms, one at home beats one that is away with
    // more experience, but a higher grade wins even if it is away. The loop below then skips that
    // whole group.
    return std::tuple(one.grade(), one.iteminfo_char_ID(), !record.expeditionLock, record.exp);
  };
  std::map<int32_t, std::shared_ptr<Character>> forms;
  for (const auto& [seq, owned] : inventory()._characterList) {
    if (!owned->isPlayable()) continue;
    auto& best = forms[tables().GetCharacterGroup(owned->iteminfo_char_ID())];
    if (!best || strength(*owned) > strength(*best)) best = owned;
  }
  std::shared_ptr<Character> best;
  for (const auto& [group, one] : forms)
    if (!one->userItemCharacter.expeditionLock && (!best || strength(*one) > strength(*best))) best = one;
  // Serial number 0 means that nobody is free, and leaves the place in the team empty.
  return best ? best->seq() : 0;
}

std::vector<OwnedDice> freeDice(const Team& team) {
  std::vector<OwnedDice> free;
  // Dice without a row in the tables are left out, because bestDice() reads the row of each one.
  for (const auto& [seq, owned] : inventory()._diceList)
    if (const ITEM_DICE* row = tables()._itemDiceMap.find(owned->iteminfo_dice_ID);
        row && !owned->expeditionLock && owned->seq != team.diceSeq)
      free.push_back({owned.get(), row});
  return free;
}

std::vector<int64_t> dice(const Team& team) {
  return best(freeDice(team), [](const OwnedDice& one) { return util::strengthOf(*one.record); });
}

int64_t bestDice(const Team& team) {
  const auto seqs = best(freeDice(team), [](const OwnedDice& one) {
    // The shown grade decides first, then the number of equipped holes. Only when both are equal
    // does a dice that is no hologram win, and last the higher item ID.
    return std::array<int64_t, 4>{one.record->ShownGrade(),
                                  ExtensionDefine::GetEquippedHoleCount(*one.record),
                                  !one.record->IsHologram(), one.row->itemInfoID};
  });
  return seqs.empty() ? 0 : seqs.front();
}

// --- skill cards

using CardPtr = std::shared_ptr<SkillCard>;

// Whether raids take such a card at all: it can be played, and no time limit ends it.
bool isAdmitted(const SkillCard& card) {
  return card.limittime() < 1 && card.skillCardInfo()->equip_flag == EquipFlag::playable &&
         card.skillCardInfo()->illusionTime < 1;
}

// Looks at the whole team, including the place about to be changed. A card of type 5 is therefore
// not offered as a replacement for another card of type 5.
std::set<int32_t> cardTypes(const Team& team) {
  std::set<int32_t> types;
  for (const int64_t seq : team.skillcardSeq)
    if (const auto card = seq > 0 ? inventory().GetSkillCard(seq) : nullptr)
      types.insert(card->skillCardInfo()->type);
  return types;
}

std::vector<CardPtr> freeCards(const Team& team) {
  const std::set<int32_t> taken = cardTypes(team);
  std::vector<CardPtr> free;
  for (const CardPtr& card : inventory()._skillCardList)
    if (isAdmitted(*card) && !card->UserItemSkill().expeditionLock && !has(team.skillcardSeq, card->seq()) &&
        !taken.contains(card->skillCardInfo()->type))
      free.push_back(card);
  return free;
}

std::vector<int64_t> cards(const Team& team) {
  return best(freeCards(team), [](const CardPtr& card) { return util::strengthOf(*card); });
}

// Leaves out cards of the subscribed card's type, because that card is always taken along. Of cards without
// transcendence only the best of each type is considered: if that one is away, the others don't replace it.
int64_t bestCard(const Team& team) {
  std::vector<CardPtr> admitted;
  for (const CardPtr& card : inventory()._skillCardList)
    if (isAdmitted(*card)) admitted.push_back(card);
  // Cards that are away are still in this list on purpose, since they have to be seen below to
  // block the weaker ones of their type.
  const std::vector<int64_t> seqs = best(std::move(admitted), [](const CardPtr& card) {
    const ITEM_SKILLCARD& row = *card->skillCardInfo();
    const USER_ITEM_SKILL& record = card->UserItemSkill();
    return std::array<int64_t, 5>{row.level, row.edition, card->GetTranscendLevel(), !record.expeditionLock,
                                  record.enchantCount};
  });
  const std::set<int32_t> taken = cardTypes(team);
  std::set<int32_t> seen;
  for (const int64_t seq : seqs) {
    const CardPtr card = inventory().GetSkillCard(seq);
    const int32_t type = card->skillCardInfo()->type;
    // The first card of a type without transcendence claims the type, even if the next check
    // rejects it. Say two such cards of type 5 exist and the better one is away: it claims type 5
    // and fails, and the second is then refused. Cards with transcendence skip the claim and are
    // judged one by one.
    const bool mayCome = card->GetTranscendLevel() > 0 || seen.insert(type).second;
    if (mayCome && !taken.contains(type) && !card->UserItemSkill().expeditionLock &&
        !util::IsSubscribeSkill(card->iteminfo_skill_ID(), true, false))
      return seq;
  }
  return 0;
}

// --- equipment

std::vector<int64_t> goods(const Team& team) {
  std::vector<int64_t> seqs;
  // The order is that of the sorted list. Types in one group with something the team wears are
  // left out too, not just the same type.
  for (const auto& one : util::GetGoodsSortedList(inventory()._lstGoods))
    if (admits(*one) && !one->IsTermLimitGoods() && !one->_userItemGoods.expeditionLock &&
        !has(team.goodsSeq, one->_seq()) && !wears(team, one->_type(), true))
      seqs.push_back(one->_seq());
  return seqs;
}

}  // namespace

const GUILD_RAID_BOSS_INFO* currentBoss() {
  return tables().GetGuildRaidBossInfo(schedules().UserGuildRaidSchedule.id);
}

// --- teams

Team serverTeam(int32_t number) {
  const auto& told = global().UserGuildRaidEquipInfo;
  const auto found = std::ranges::find(told, number, &Team::slotNumber);
  // An unknown number yields an empty team, so callers needn't check. The team is a copy, so
  // dropping lost items doesn't touch what the server told.
  Team team = found == told.end() ? emptyTeam(number) : *found;
  dropLost(team);
  return team;
}

Team emptyTeam(int32_t number) {
  Team team;
  team.slotNumber = number;
  // Main slots keep their default; the later ones get a value that tells whether they are open.
  for (int32_t slot = mainGoods; slot < std::ssize(team.goodsSeq); ++slot)
    team.goodsSeq[slot] = emptyGoodsSlot(slot);
  return team;
}

void openSlots(Team& team) {
  for (int32_t slot = mainGoods; slot < std::ssize(team.goodsSeq); ++slot)
    if (team.goodsSeq[slot] <= 0 && isOwnGoodsSlotOpen(slot)) team.goodsSeq[slot] = 0;
}

bool isAnyComplete(const std::array<Team, teamCount>& teams) {
  return std::ranges::any_of(teams, &Team::IsValidate);
}

// Clamped on reading as well, so that a saved number out of range still leads to an existing team.
int32_t chosenTeam(int32_t bossId) { return std::clamp(choice(bossId).get(), 1, teamCount); }

void chooseTeam(int32_t bossId, int32_t number) { choice(bossId).set(std::clamp(number, 1, teamCount)); }

// --- items

std::vector<int64_t> offers(const Team& team, ItemKind itemType) {
  switch (itemType) {
    case ITEM_TYPE_CHARACTER:
      return characters(team);
    case ITEM_TYPE_DICE:
      return dice(team);
    case ITEM_TYPE_SKILLCARD:
      return cards(team);
    case ITEM_TYPE_GOODS:
      return goods(team);
    default:
      return {};
  }
}

std::vector<int64_t> offersToLend(ItemKind itemType) {
  // An empty team wears nothing, so no item is left out for being worn or for its type.
  return itemType == ITEM_TYPE_GOODS ? goods({}) : cards({});
}

void fillUp(Team& team) {
  if (team.characterSeq < 1) team.characterSeq = bestCharacter();
  if (team.diceSeq < 1) team.diceSeq = bestDice(team);
  // Each card is stored in the team before the next is sought, so bestCard() sees its type as
  // taken and the places get different types. If nothing fits, the place stays 0. Equipment isn't
  // filled in.
  for (int64_t& seq : team.skillcardSeq)
    if (seq < 1) seq = bestCard(team);
}

bool admits(const Goods& goods) {
  const USER_ITEM_GOODS& record = goods._userItemGoods;
  // The two limits differ: a limittime of 0 is accepted, a trialtime of 0 is not.
  return goods._itemGoods() && goods._equipFlag() == Define::GOODS_EQUIP_FLAG::EQUIP &&
         record.limittime < 1 && record.trialtime < 0;
}

engine::Answer<bool> loadLentItems() {
  return guild().SendGetGuildRaidSupportItemList(global().account_Seq, global().OwnerInfo.guildSeq,
                                                 schedules().UserGuildRaidSchedule.season);
}

bool wears(const Team& team, int32_t goodsType, bool countsGroups) {
  // With countsGroups a worn piece of any excluded type counts, otherwise only one of the same
  // type.
  const std::vector<int32_t> excluded = countsGroups ? typesExcludedBy(goodsType) : std::vector{goodsType};
  return std::ranges::any_of(team.goodsSeq, [&](int64_t seq) {
    const auto worn = seq > 0 ? inventory().GetGoods(seq) : nullptr;
    return worn && has(excluded, worn->_type());
  });
}

bool isBanned(ItemKind itemType, int32_t kind) {
  using Ban = Define::GUILD_RAID_BAN_ITEM_TYPE;
  if (itemType == ITEM_TYPE_SKILLCARD) return tables().IsGuildRaidBanItem(Ban::GRBIT_SKILLCARD, kind);
  // Characters and dice are never banned.
  return itemType == ITEM_TYPE_GOODS && tables().IsGuildRaidBanItem(Ban::GRBIT_GOODS, kind);
}

}  // namespace raid

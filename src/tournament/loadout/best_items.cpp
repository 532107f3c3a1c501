#include "tournament/loadout/best_items.h"

#include "data/records/define.h"
#include "data/records/equip_flag.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/owned/book_rules.h"
#include "items/owned/card_order.h"
#include "items/owned/character_order.h"
#include "items/owned/dice_order.h"
#include "items/owned/goods_order.h"
#include "items/owned/inventory.h"
#include "rules/deck_locks.h"
#include "rules/goods_groups.h"
#include "tournament/shared/loadout_rules.h"

using Kind = TournamentItem;

namespace {

template <size_t keys>
struct Ranked {
  std::array<int64_t, keys> key;  // the greater the better
  BestItems::Candidate item;
  bool isUsable = true;               // else it only stands in the way of lesser ones of its type
  std::array<int64_t, 5> strength{};  // tells equal ones apart
};

template <size_t keys>
std::vector<BestItems::Candidate> best(std::vector<Ranked<keys>> all, bool onlyOneOfAType) {
  std::ranges::stable_sort(all, std::greater<>(), [](const Ranked<keys>& one) {
    return std::tie(one.key, one.isUsable, one.strength);
  });
  std::vector<BestItems::Candidate> candidates;
  std::set<int32_t> types;
  for (const Ranked<keys>& one : all) {
    const bool isFirst = types.insert(one.item.type).second;
    if (one.isUsable && (isFirst || !onlyOneOfAType)) candidates.push_back(one.item);
  }
  return candidates;
}

// --- characters

std::vector<Ranked<5>> rankedCharacters(auto&& isUsable) {
  const util::CharacterOrder order;
  std::vector<Ranked<5>> all;
  for (const auto& [seq, owned] : inventory()._characterList)
    if (owned->characterInfo)
      all.push_back({order.strengthOf(*owned),
                     {seq, owned->iteminfo_char_ID()},
                     canJoinLoadout(*owned) && isUsable(*owned)});
  return all;
}

// --- skill cards and equipment

bool canWear(const Goods& goods, int64_t limitTime) {
  return goods._equipFlag() == Define::GOODS_EQUIP_FLAG::EQUIP && !goods.IsTrialTime() &&
         isThereAfter(limitTime, goods._userItemGoods.limittime);
}

// --- what the loadouts hold

std::set<int64_t> heldBy(BestItems::Presets presets, TournamentItem::EItem kind) {
  std::set<int64_t> held;
  for (const USER_TOURNAMENT_EQUIP_INFO& preset : presets) {
    switch (kind) {
      case Kind::SkillCard:
        held.insert(preset.skillcardSeq.begin(), preset.skillcardSeq.end());
        break;
      case Kind::Goods:
        held.insert(preset.goodsSeq.begin(), preset.goodsSeq.end());
        break;
      case Kind::Dice:
        held.insert(preset.diceSeq);
        break;
      case Kind::Character:
        held.insert(preset.characterSeq);
        held.insert(preset.characterSubSeq.begin(), preset.characterSubSeq.end());
        break;
      default:
        break;
    }
  }
  return held;
}

std::set<int32_t> typesOf(const std::set<int64_t>& seqs, TournamentItem::EItem kind) {
  std::set<int32_t> types;
  for (const int64_t seq : seqs) {
    if (seq < 1) continue;
    if (const auto card = kind == Kind::SkillCard ? inventory().GetSkillCard(seq) : nullptr)
      types.insert(card->skillCardInfo()->type);
    if (const auto goods = kind == Kind::Goods ? inventory().GetGoods(seq) : nullptr)
      types.insert(goods->_type());
  }
  return types;
}

}  // namespace

int64_t BestItems::first(Presets presets) const {
  const std::vector<int64_t> one = pick(presets, 1);
  return one.empty() ? 0 : one.front();
}

std::vector<int64_t> BestItems::pick(Presets presets, size_t atMost) const {
  const std::set<int64_t> held = heldBy(presets, kind_);
  const std::set<int32_t> heldTypes = typesOf(held, kind_);
  const auto isExcluded = [&](int32_t type) {
    if (kind_ != Kind::Goods || heldTypes.empty()) return heldTypes.contains(type);
    return std::ranges::any_of(typesExcludedBy(type),
                               [&](int32_t other) { return heldTypes.contains(other); });
  };
  std::map<int32_t, bool> excluded;  // by type, which many items share
  std::vector<int64_t> free;
  for (const Candidate& one : ranked_) {
    if (free.size() == atMost) break;
    if (held.contains(one.seq)) continue;
    if (!excluded.contains(one.type)) excluded[one.type] = isExcluded(one.type);
    if (!excluded[one.type]) free.push_back(one.seq);
  }
  return free;
}

BestItems GetBestCharacter() {
  return {Kind::Character, best(rankedCharacters([](const Character&) { return true; }), false)};
}

BestItems GetBestSubCharacter(int64_t mainCharacterSeq) {
  const auto main = inventory().GetCharacter(mainCharacterSeq, false);
  if (!main) return {Kind::Character, {}};
  const int32_t mainId = main->iteminfo_char_ID(), mainGroup = main->_skillEquipGroup();
  const auto helps = [&](const Character& one) {
    const int32_t id = one.iteminfo_char_ID(), group = one._skillEquipGroup();
    const bool isEvolvedMain = one.characterInfo->backwardID >= 1 && util::GetCharacterGroup(id) == mainId;
    return id != mainId && !isEvolvedMain && one._skillID() > 0 && (group < 0 || group != mainGroup);
  };
  return {Kind::Character, best(rankedCharacters(helps), true)};
}

BestItems GetBestDice() {
  std::vector<Ranked<4>> all;
  for (const auto& [seq, owned] : inventory()._diceList)
    all.push_back({util::strengthOf(*owned), {seq, owned->iteminfo_dice_ID}, canJoinLoadout(*owned)});
  return {Kind::Dice, best(std::move(all), false)};
}

BestItems GetBestSkillCard() {
  std::vector<Ranked<5>> all;
  for (const auto& card : inventory()._skillCardList)
    all.push_back(
        {util::strengthOf(*card), {card->seq(), card->skillCardInfo()->type}, canJoinLoadout(*card)});
  return {Kind::SkillCard, best(std::move(all), false)};
}

BestItems GetBestSkillCardAutoEquip(int64_t limitTime) {
  std::vector<Ranked<3>> all;
  for (const auto& card : inventory()._skillCardList) {
    const ITEM_SKILLCARD& row = *card->skillCardInfo();
    if (isPlayableAfter(limitTime, *card))
      all.push_back({{row.level, row.edition, card->UserItemSkill().transcendEnchantCount},
                     {card->seq(), row.type},
                     canJoinLoadout(*card),
                     util::strengthOf(*card)});
  }
  return {Kind::SkillCard, best(std::move(all), true)};
}

BestItems GetBestGoods(int64_t limitTime) {
  std::vector<Ranked<5>> all;
  for (const auto& goods : inventory()._lstGoods)
    if (canWear(*goods, limitTime))
      all.push_back(
          {util::strengthOf(*goods), {goods->_seq(), goods->_type()}, !goods->_userItemGoods.expeditionLock});
  return {Kind::Goods, best(std::move(all), false)};
}

BestItems GetBestGoodsAutoEquip(int64_t limitTime) {
  std::vector<Ranked<3>> all;
  for (const auto& goods : inventory()._lstGoods)
    if (canWear(*goods, limitTime))
      all.push_back({{goods->_grade(), goods->_edition(), goods->_transcendGrade()},
                     {goods->_seq(), goods->_type()},
                     !goods->_userItemGoods.expeditionLock,
                     util::strengthOf(*goods)});
  return {Kind::Goods, best(std::move(all), true)};
}

int32_t GetBestListLimitSkillCardAutoEquip(const USER_TOURNAMENT_EQUIP_INFO& preset,
                                           std::vector<int32_t>& pool) {
  const auto& cards = tables()._itemSkillCardMap;
  std::set<int32_t> groups;
  for (const int32_t id : preset.skillcardID)
    if (const ITEM_SKILLCARD* row = cards.find(id)) groups.insert(row->equip_group);
  const ITEM_SKILLCARD* found = nullptr;
  for (const int32_t id : pool) {
    const ITEM_SKILLCARD* row = cards.find(id);
    if (!row || row->equip_flag != EquipFlag::playable || groups.contains(row->equip_group) ||
        util::IsSubscribeSkill(id, true, false))
      continue;
    if (!found || std::pair(row->level, row->edition) > std::pair(found->level, found->edition)) found = row;
  }
  if (!found) return 0;
  pool.erase(std::ranges::find(pool, found->id));
  return found->id;
}

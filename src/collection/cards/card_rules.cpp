#include "collection/cards/card_rules.h"

#include "app/privileges.h"
#include "collection/cards/card_requests.h"
#include "collection/shared/list_order.h"
#include "collection/shared/sort_by_key.h"
#include "data/records/equip_flag.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/log.h"
#include "items/cards/card_features.h"
#include "items/owned/inventory.h"
#include "rules/deck_locks.h"
#include "rules/held_items.h"
#include "rules/skill_card_rules.h"

namespace cards {

using enum SKILL_STATE;
using ExtensionDefine::IsBanLock, ExtensionDefine::IsRaidBan;

namespace {

constexpr int32_t lowestEnchantLevel = 4;

const ITEM_SKILLCARD& rowOf(const SkillCard& card) { return *card.skillCardInfo(); }

using Worth = std::array<int32_t, 6>;

// The values by which two cards are compared, the most important first. With a `way` of -1 the greatest comes
// first.
Worth worthOf(const SkillCard& card, int32_t way) {
  const USER_ITEM_SKILL& owned = card.UserItemSkill();
  const ITEM_SKILLCARD& row = rowOf(card);
  // A card that nobody owns is not set apart by its transformation, and goes by level before edition.
  const bool isOwned = owned.seq > 0;
  Worth worth{isOwned && card.skillTransform(),
              row.edition,
              owned.imprintLevel,
              owned.transcendExp,
              row.level,
              row.type};
  if (!isOwned) std::swap(worth[1], worth[4]);
  for (int32_t& part : worth) part *= way;
  return worth;
}

bool mayBeMixed(const SkillCard& card) {
  return !isSubscriptionCard(rowOf(card)) && !isTermCard(rowOf(card)) && !IsTranscendMaterial(card);
}

bool mayBeTranscended(const SkillCard& card) {
  const SKILLCARD_TRANSCEND_CONST_INFO& terms = *tables()._skillCardTranscendConstInfo;
  const ITEM_SKILLCARD& row = rowOf(card);
  return std::ranges::count(terms.selectSkillCardSeasonList, row.season) > 0 &&
         row.level >= terms.selectSkillCardlevel && !IsTranscendMaterial(card) &&
         data::firstWhere(tables()._skillCardTranscendProbpInfoList,
                          [&](const auto& odds) { return odds.type == row.type; });
}

Refusal whyNotInDeck(const Deck& deck, int slot) {
  const SkillCard& card = *deck[slot];
  if (!inventory().HasSkillCard(card.seq())) return Refusal::toast("r_skill_set_error");
  if (rowOf(card).equip_flag != EquipFlag::playable) return Refusal::toast("r_skill_set_error5");
  return slotOfGroup(deck, card) != slot ? Refusal::toast("r_skill_set_error") : Refusal();
}

bool ownsCardFor(const Deck& deck, int slot) {
  return std::ranges::any_of(inventory()._skillCardList, [&](const Card& card) {
    return !whyNotPick(*card, false) && !whySubscriptionForbids(*card) && !whyNotEquip(deck, *card, slot);
  });
}

}  // namespace

SKILL_STATE GetStateFamily(SKILL_STATE state) {
  if (isAnyOf(state, {INVEN, INVEN_EQUIP, INVEN_PRESET, INVEN_LOCK})) return INVEN;
  const bool hasLayout =
      isAnyOf(state, {MIX_LIST, MIX, MIX_MILEAGE, SELL, ENCHANT, TRANSCEND, TRANSCEND_SELECT, EDITION_MIX,
                      MATERIAL_SELL, IMPRINT_SELECT, IMPRINT_SELL});
  return hasLayout ? state : NONE;
}

bool heedsBans(SKILL_STATE state) { return !isAnyOf(state, {INVEN, ENCHANT, TRANSCEND, IMPRINT_SELECT}); }

// --- the list

void sort(Cards& list, int32_t order, SKILL_STATE state) {
  const bool bansLast = heedsBans(state) && !isAnyOf(state, {INVEN_EQUIP, INVEN_LOCK, TRANSCEND_SELECT});
  const bool byAge = collection::isByAge(order);
  const int32_t way = collection::directionOf(order);
  collection::sortByKey(list, [&](const Card& card) {
    const USER_ITEM_SKILL& owned = card->UserItemSkill();
    const std::array<bool, 3> isHeld{bansLast && IsBanLock(owned), owned.expeditionLock,
                                     bansLast && IsRaidBan(owned)};
    return std::tuple(isHeld, byAge ? Worth() : worthOf(*card, way), byAge ? way * owned.seq : owned.seq);
  });
}

bool IsTranscendMaterial(const SkillCard& card) {
  return data::firstWhere(tables()._skillCardTranscendFixedConsumeInfoList,
                          [&](const auto& material) { return material.id == rowOf(card).id; }) != nullptr;
}

bool isListedIn(SKILL_STATE state, const SkillCard& card) {
  const ITEM_SKILLCARD& row = rowOf(card);
  const auto isSpare = [&] { return !Inventory::HasSkillCardInDeck(card.seq()); };
  switch (state) {
    case MIX_LIST:
      return mayBeMixed(card);
    case MIX:
    case MIX_MILEAGE:
    case EDITION_MIX:
      return mayBeMixed(card) && isSpare();
    case SELL:
      return !card.isLock() && row.sellRewardInfo.itemType >= 1 && isSpare();
    case ENCHANT:
      return row.level >= lowestEnchantLevel && row.GetEnchantProbID() != 0 && !IsTranscendMaterial(card);
    case TRANSCEND:
      return mayBeTranscended(card);
    case TRANSCEND_SELECT:
      return isSpare();
    case IMPRINT_SELECT:
      return card.CanImprint() && row.equip_flag == EquipFlag::playable;
    default:
      return true;
  }
}

bool fitsRecipe(const SKILLCARD_MIX_PROB_INFO& recipe, const SkillCard& card) {
  const ITEM_SKILLCARD& row = rowOf(card);
  return std::ranges::count(recipe.slotSkillCardID, row.id) > 0 ||
         std::ranges::count(recipe.slotGrade, row.level) > 0 ||
         (recipe.minGrade <= row.level && row.level <= recipe.maxGrade);
}

Refusal whyNotPick(const SkillCard& card, bool withBans) {
  const USER_ITEM_SKILL& owned = card.UserItemSkill();
  return withBans ? ExtensionDefine::whyHeld(owned) : ExtensionDefine::whyAway(owned);
}

std::vector<const SKILL_ENCHANT_ABILITY*> enchantAbilitiesOf(const SkillCard& card) {
  std::vector<const SKILL_ENCHANT_ABILITY*> abilities;
  const int32_t odds = rowOf(card).GetEnchantProbID();
  const auto* possible = tables().GetSkillEnchantAbilityList(odds);
  if (!possible) {
    engine::log("There is no list of enchant abilities " + std::to_string(odds));
    return abilities;
  }
  for (const int32_t id : possible->enchantID)
    if (const auto* ability = tables().GetSkillEnchantAbility(id)) abilities.push_back(ability);
  return abilities;
}

// --- the deck

DeckSeqs equippedSeqs() {
  DeckSeqs seqs{};
  std::ranges::transform(global().EquipInfo.skillList.skillList, seqs.begin(), &USER_ITEM_SKILL::seq);
  return seqs;
}

Deck equippedDeck() {
  Deck deck;
  std::ranges::transform(equippedSeqs(), deck.begin(),
                         [](int64_t seq) { return seq > 0 ? inventory().GetSkillCard(seq) : nullptr; });
  return deck;
}

DeckSeqs seqsOf(const Deck& deck) {
  DeckSeqs seqs{};
  std::ranges::transform(deck, seqs.begin(), [](const Card& card) { return card ? card->seq() : 0; });
  return seqs;
}

std::optional<int> slotOfGroup(const Deck& deck, const SkillCard& card) {
  for (int slot = 0; slot < std::ssize(deck); ++slot)
    if (deck[slot] && rowOf(*deck[slot]).equip_group == rowOf(card).equip_group) return slot;
  return {};
}

Refusal whyDeckIsInvalid(const Deck& deck) {
  for (int slot = 0; slot < std::ssize(deck); ++slot) {
    if (!deck[slot]) continue;
    const Refusal refusal = whyNotInDeck(deck, slot);
    if (refusal && ownsCardFor(deck, slot)) return refusal;
  }
  return {};
}

Refusal whyNotEquip(const Deck& deck, const SkillCard& card, int slot) {
  if (rowOf(card).equip_flag != EquipFlag::playable) return Refusal::toast("r_skill_set_error5");
  Deck others = deck;
  others.at(slot) = nullptr;
  return slotOfGroup(others, card) ? Refusal::toast("r_skill_set_error2") : Refusal();
}

int GetEmptyOrEquippedSlot(const Deck& deck, const SkillCard& card, int slot) {
  if (deck.at(slot) && rowOf(*deck[slot]).equip_group == rowOf(card).equip_group) return slot;
  const auto empty = std::ranges::find(deck, nullptr);
  return empty == deck.end() ? slot : static_cast<int>(empty - deck.begin());
}

// --- the card of the day

std::vector<int32_t> cardsOfTheDay() {
  std::vector<int32_t> ids;
  const TODAY_SKILL_CARD_INFO* today = util::cardsOfToday();
  if (!today) return ids;
  for (const int32_t id : today->skillCardIndex)
    if (tables()._itemSkillCardMap.find(id)) ids.push_back(id);
  return ids;
}

Cards subscriptionChoices() {
  Cards choices;
  const int64_t end = privilegeInfo().subscribe_limitTime;
  for (const ListedIdRow& listed : tables()._listChangeSkill)
    if (Card card = SkillCard::Create({.seq = -1, .iteminfo_skill_ID = listed.id, .limittime = end}))
      choices.push_back(std::move(card));
  return choices;
}

Refusal whyNotSubscribeTo(const SkillCard& card) {
  const DeckSeqs equipped = equippedSeqs();
  const auto isInTheWay = [&](const Card& owned) {
    return rowOf(*owned).type == rowOf(card).type &&
           (Inventory::HasSkillCardInDeck(owned->seq()) || std::ranges::count(equipped, owned->seq()) > 0 ||
            ExtensionDefine::whyBanned(owned->UserItemSkill()));
  };
  return std::ranges::any_of(inventory()._skillCardList, isInTheWay)
             ? Refusal::toast("cannot_use_because_change")
             : Refusal();
}

Refusal whySubscriptionForbids(const SkillCard& card) {
  if (util::IsSubscribeSkill(rowOf(card).id, true, true)) return Refusal::toast("cannot_equip_change_skill");
  if (!util::IsSubscribeSkill(rowOf(card).id, true, false)) return {};
  return Refusal::offer([] { NetworkProcess::Send_P_CG_SUBSCRIPTION_SKILLCARD_EQUIP(noSubscriptionCard); },
                        "reset_change_card");
}

}  // namespace cards

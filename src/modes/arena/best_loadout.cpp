// Chooses the arena's best loadout out of the items that it lends and those that the player owns.
#include "data/records/rows_skillcard.h"
#include "modes/arena/arena_loadout.h"

namespace arena {

using enum Define::ITEM_TYPE::Type;

namespace {

// The player's best one if it is no worse than the best lent one in anything, otherwise the lent one.
template <class Worth>
LoadoutItem betterOf(int32_t itemType, Worth worthOf) {
  const std::vector<LoadoutItem> lent = lentItems(itemType), own = ownItems(itemType);
  if (lent.empty()) return {};
  const LoadoutItem& bestLent = *std::ranges::max_element(lent, {}, worthOf);
  if (own.empty()) return bestLent;
  const LoadoutItem& bestOwn = *std::ranges::max_element(own, {}, worthOf);
  const bool isNoWorse = std::ranges::equal(worthOf(bestOwn), worthOf(bestLent), std::greater_equal());
  return isNoWorse ? bestOwn : bestLent;
}

// --- equipment and cards, of which the loadout has one of each type

struct Candidate {
  LoadoutItem item;
  int32_t type;
  int64_t imprint, transcendence, edition, level, id;

  auto worth() const { return std::tuple(imprint, transcendence, edition, level, id); }
  bool beats(const Candidate& other) const {
    if (other.imprint > 0 || other.transcendence > 0) return false;
    return edition > other.edition || level > other.level || id > other.id;
  }
};

Candidate candidate(const LoadoutItem& item) {
  if (const auto card = item.card()) {
    const ITEM_SKILLCARD& row = *card->skillCardInfo();
    constexpr int64_t noLevel = 0;
    return {item,    row.type, card->UserItemSkill().imprintLevel, card->GetTranscendLevel(), row.edition,
            noLevel, row.id};
  }
  const auto goods = item.goods();
  return {item,
          goods->_type(),
          goods->ImprintLevel(),
          goods->_transcendGrade(),
          goods->_edition(),
          goods->_level(),
          goods->_id()};
}

std::vector<Candidate> candidates(const std::vector<LoadoutItem>& items) {
  std::vector<Candidate> all;
  for (const LoadoutItem& item : items) all.push_back(candidate(item));
  return all;
}

// The player's best of each type, and of the other types the best lent one, placed before the first item that
// it beats. Without own items the lent ones keep their order.
std::vector<Candidate> ranked(int32_t itemType) {
  std::vector<Candidate> own = candidates(ownItems(itemType)), lent = candidates(lentItems(itemType));
  std::ranges::stable_sort(own, std::greater(), &Candidate::worth);
  std::ranges::stable_sort(lent, std::greater(),
                           [](const Candidate& one) { return std::pair(one.edition, one.id); });

  std::vector<Candidate> chosen;
  const auto isMissing = [&](int32_t type) {
    return std::ranges::count(chosen, type, &Candidate::type) == 0;
  };
  for (const Candidate& one : own)
    if (isMissing(one.type)) chosen.push_back(one);
  for (const Candidate& one : lent) {
    if (!isMissing(one.type)) continue;
    const auto isBeaten = [&](const Candidate& other) { return one.beats(other); };
    chosen.insert(own.empty() ? chosen.end() : std::ranges::find_if(chosen, isBeaten), one);
  }
  return chosen;
}

}  // namespace

Loadout bestLoadout() {
  Loadout loadout;
  const LoadoutItem character = betterOf(ITEM_TYPE_CHARACTER, [](const LoadoutItem& item) {
    const auto one = item.character();
    return std::array<int64_t, 3>{one->grade(), one->_level(), one->iteminfo_char_ID()};
  });
  loadout.characterSeq = character.seq;
  loadout.characterID = character.id;
  const LoadoutItem dice = betterOf(ITEM_TYPE_DICE, [](const LoadoutItem& item) {
    const auto one = item.dice();
    return std::array<int64_t, 2>{one->enchant_value, one->iteminfo_dice_ID};
  });
  loadout.diceSeq = dice.seq;
  loadout.diceID = dice.id;

  // An item whose place is locked is left out.
  const std::vector<Candidate> goods = ranked(ITEM_TYPE_GOODS);
  for (size_t i = 0; i < std::min(goods.size(), loadout.goodsSeq.size()); ++i) {
    if (!isOwnGoodsSlotOpen(static_cast<int32_t>(i))) continue;
    loadout.goodsSeq[i] = goods[i].item.seq;
    loadout.goodsID[i] = goods[i].item.id;
  }
  const std::vector<Candidate> cards = ranked(ITEM_TYPE_SKILLCARD);
  for (size_t i = 0; i < std::min(cards.size(), loadout.skillcardSeq.size()); ++i) {
    loadout.skillcardSeq[i] = cards[i].item.seq;
    loadout.skillcardID[i] = cards[i].item.id;
  }
  return loadout;
}

}  // namespace arena

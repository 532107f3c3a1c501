/*
 * Checks the card rules on cards made by hand, with no login and no screen. A test names just the
 * traits that matter to it, card() turns them into a row and a card with the given sequence
 * number, and the rules are called directly. Expected orders are lists of those numbers.
 */
#include "collection/cards/card_rules.h"

#include <deque>

#include "app/game_global.h"
#include "collection/cards/list_panel.h"
#include "data/records/equip_flag.h"
#include "testing/playing.h"

namespace {

using enum SKILL_STATE;
using Order = UIDefine::SORT_STATE;
using testing::ElementsAre;

// The fields of a card's row that the rules go by.
struct Traits {
  int32_t id = 0, group = 0, season = 0, level = 0, edition = 0, equipFlag = EquipFlag::playable;
};

struct CardRules : Playing {
  CardRules() { logsIn = false; }

  cards::Card card(int64_t seq, Traits traits = {}) {
    ITEM_SKILLCARD& row = rows.emplace_back();
    row.id = traits.id;
    row.equip_group = traits.group;
    row.season = traits.season;
    row.level = traits.level;
    row.edition = traits.edition;
    row.equip_flag = traits.equipFlag;
    const auto made = std::make_shared<SkillCard>();
    made->_userItemSkill.seq = seq;
    made->SetSkillCardInfo(row);
    return made;
  }
  static std::vector<int64_t> sorted(cards::Cards list, int32_t order, SKILL_STATE state = INVEN) {
    cards::sort(list, order, state);
    std::vector<int64_t> seqs;
    for (const auto& one : list) seqs.push_back(one->seq());
    return seqs;
  }

  // A deque keeps its elements in place as it grows at the end, so references to earlier rows stay
  // valid while a test makes more cards.
  std::deque<ITEM_SKILLCARD> rows;
};

TEST_F(CardRules, AnEditionCountsBeforeTheLevelAndTheOlderOfEqualCardsIsFirst) {
  const cards::Cards list{card(4, {.level = 5}), card(3, {.level = 2, .edition = 2}), card(2, {.level = 5}),
                          card(1, {.level = 3})};
  // Card 3 leads with level 2 because its edition counts first. Cards 2 and 4 share level 5, and 2
  // stays before 4 upwards too, so neither order is the other one reversed.
  EXPECT_THAT(sorted(list, Order::GRADE_DESCENDING), ElementsAre(3, 2, 4, 1));
  EXPECT_THAT(sorted(list, Order::GRADE_ASCENDING), ElementsAre(1, 2, 4, 3));
  EXPECT_THAT(sorted(list, Order::NEW_DESCENDING), ElementsAre(4, 3, 2, 1));
  EXPECT_THAT(sorted(list, Order::NONE), ElementsAre(3, 2, 4, 1));
}

TEST_F(CardRules, BannedCardsComeLastOnlyWhereTheyCantBePicked) {
  const cards::Cards list{card(1), card(2), card(3), card(4)};
  global().TournamentItemBanLock = [](auto, int64_t seq) { return seq == 1; };
  list[1]->_userItemSkill.expeditionLock = true;
  EXPECT_THAT(sorted(list, Order::NEW_ASCENDING), ElementsAre(1, 3, 4, 2));
  // The ban on card 1 moves it back in the sale but not in INVEN, while the expedition lock on
  // card 2 counts in both.
  EXPECT_THAT(sorted(list, Order::NEW_ASCENDING, SELL), ElementsAre(3, 4, 2, 1));
  EXPECT_EQ(cards::whyNotPick(*list[0], cards::heedsBans(SELL)).key, "s_error_ban_lock");
  EXPECT_FALSE(cards::whyNotPick(*list[0], cards::heedsBans(INVEN)));
  EXPECT_EQ(cards::whyNotPick(*list[1], false).key, "s_error_expedition_lock");
}

TEST_F(CardRules, AMixTakesLastingCardsThatFitItsRecipe) {
  for (const auto [season, isListed] :
       {std::pair{1, true}, {99'999, false}, {999'999, true}, {1'000'000, false}})
    EXPECT_EQ(cards::isListedIn(MIX_LIST, *card(1, {.season = season})), isListed) << season;
  SKILLCARD_MIX_PROB_INFO recipe;
  recipe.minGrade = 2;
  recipe.maxGrade = 3;
  recipe.slotGrade = {5};
  // Level 2 lies in the range from 2 to 3, level 5 comes in through slotGrade alone, and level 4
  // is in neither.
  for (const auto [level, fits] : {std::pair{2, true}, {4, false}, {5, true}})
    EXPECT_EQ(cards::fitsRecipe(recipe, *card(1, {.id = 7, .level = level})), fits) << level;
}

TEST_F(CardRules, AGroupIsInADeckOnceEvenBehindAGap) {
  const cards::Deck deck{card(1, {.group = 1}), nullptr, card(2, {.group = 2})};
  const auto twin = card(3, {.group = 2}), other = card(4, {.group = 3});
  EXPECT_EQ(cards::whyNotEquip(deck, *twin, 0).key, "r_skill_set_error2");
  // Slot 2 holds the twin's own group, so the twin would replace that card and the group would
  // still occur once.
  EXPECT_FALSE(cards::whyNotEquip(deck, *twin, 2));
  EXPECT_EQ(cards::whyNotEquip(deck, *card(5, {.equipFlag = EquipFlag::none}), 1).key, "r_skill_set_error5");
  EXPECT_EQ(cards::GetEmptyOrEquippedSlot(deck, *twin, 2), 2);
  // Slot 2 holds group 2 and not group 3, so the card goes to the gap at 1 instead.
  EXPECT_EQ(cards::GetEmptyOrEquippedSlot(deck, *other, 2), 1);
}

}  // namespace

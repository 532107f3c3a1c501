/*
 * Checks the rules for what the player owns: characters, the collection book, cards, goods, dice,
 * counted items and levels. The fixtures build on OwnedRules, which sets the clock to 2026-06-01,
 * so that rows dated 2020 are open and rows dated 2099 are not. A test writes its table rows as
 * text, with the column names first and bars between the cells, then fills the inventory or the
 * worn equipment and reads the answers back. Errors that a call should log are announced with
 * expectError before that call.
 */
#include <gmock/gmock.h>

#include "app/game_global.h"
#include "app/holdings.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_item.h"
#include "data/tables/test_tables.h"
#include "items/owned/account_updates.h"
#include "items/owned/book_rules.h"
#include "items/owned/inventory.h"
#include "items/owned/wallet_rules.h"
#include "testing/log_watch.h"

namespace {

using enum Define::ITEM_TYPE::Type;

USER_EQUIP_INFO& worn() { return global().EquipInfo; }

struct OwnedRules : TablesTest {
  OwnedRules() { TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2026-06-01")); }
};

// --- characters

struct OwnedCharacter : OwnedRules {
  OwnedCharacter() {
    // Characters 1, 2 and 3 form a chain through backwardID, while 4 stands alone. The two smelt
    // columns are set in all four combinations, which the test on evolving relies on.
    tables.put(
        "Item_Character",
        "itemInfoID | levelIndex | max_enchant | smelt_flag | random_smelt_prob_id | backwardID",
        {"1 | 1 | 2 | 1 | 0 | 0", "2 | 1 | 2 | 0 | 1 | 1", "3 | 1 | 2 | 1 | 1 | 2", "4 | 1 | 2 | 0 | 0 | 0"});
    // The rows stand for grades 0 and 1, which end at levels 3 and 4. The third row is not active,
    // so the highest grade is 2 and not 3.
    tables.put("Character_EnchantInfo", "active | limitLevel | smelt_ItemType",
               {"1 | 3 | 3", "1 | 4 | 0", "0 | 4 | 3"});
    // levelInfo[0] holds the thresholds of grade 0 and levelInfo[1] those of grade 1, with one row
    // for each level.
    tables.put(
        "Char_Level_Info_1",
        "levelInfo[0].exp | levelInfo[1].exp | levelInfo[0].sell_ItemType | levelInfo[0].sell_ItemValue",
        {"0 | 0 | 3 | 10", "100 | 200 | 3 | 20", "300 | 600 | 3 | 30", "600 | 1200 | 3 | 40"});
  }
  static std::shared_ptr<Character> character(int32_t id, int32_t grade, int64_t exp) {
    return Character::Create({.seq = 1, .iteminfo_char_ID = id, .grade = grade, .exp = exp});
  }
};

TEST_F(OwnedCharacter, ItsLevelStartsAtAThresholdAndStopsAtItsGradesLast) {
  // In grade 0 the levels start at 0, 100 and 300. An exp of 600 would reach the fourth row, but
  // the grade ends at level 3. Grade 1 allows level 4, which 1200 reaches, and a grade below 0
  // gives level 0.
  for (const auto [grade, exp, level] :
       {std::array{0, 0, 1}, {0, 99, 1}, {0, 100, 2}, {0, 600, 3}, {1, 199, 1}, {1, 1200, 4}, {-1, 50, 0}})
    EXPECT_EQ(Character::ExpToLevel(1, grade, exp), level) << grade << ' ' << exp;
  EXPECT_EQ(Character::LevelToExpMin(1, 0, 0), 0);
  // Level 9 is cut down to the grade's last, 3, which starts at 300. A level's highest exp is one
  // below the next threshold, so 299 for level 2, and the last level gives its own threshold.
  EXPECT_EQ(Character::LevelToExpMin(1, 0, 9), 300);
  EXPECT_EQ(Character::LevelToExpMax(1, 0, 2), 299);
  EXPECT_EQ(Character::LevelToExpMax(1, 0, 3), 300);
  EXPECT_EQ(Character::MaxGrade(), 2);

  expectError("character level is 0");
  expectError("CHARACTER_LEVEL get failed");
  EXPECT_EQ(character(1, 99, 0)->_sellPrice(), 0) << "a grade that no table has";
}

TEST_F(OwnedCharacter, GrowingRaisesItsPriceAndDropsItsNewMark) {
  inventory().AddCharacter({.seq = 5, .iteminfo_char_ID = 1}, true);
  // An exp of 300 is level 3 in grade 0, so the character is found by id 1, grade 0 and level 3,
  // and its price is that of the third row, 30 instead of 10.
  inventory().UpdateUserItemCharacter({.seq = 5, .iteminfo_char_ID = 1, .exp = 300});
  const auto grown = inventory().GetCharacter(1, 0, 3);
  ASSERT_TRUE(grown);
  EXPECT_FALSE(grown->isNew);
  EXPECT_EQ(grown->_sellType(), ITEM_TYPE_GOLD);
  EXPECT_EQ(grown->_sellPrice(), 30);
}

TEST_F(OwnedCharacter, AnEventAndATitleAddToItsAbilities) {
  tables.put("character_1_Stats", "abilityType | abilityMaxValue[0]", {"7 | 100"});
  tables.put("EventBuff_Character", "id | grade | start_time | end_time | stat_value",
             {"1 | 0 | 2020-01-01 | 2099-01-01 | 10"});
  tables.put("char_title",
             "index | titleAbilityInfo[0].abilityType | titleAbilityInfo[0].abilityValue | "
             "titleAbilityInfo[2].abilityType | titleAbilityInfo[2].abilityValue",
             {"1 | 9999 | 5 | 7 | 9"});
  worn().titleID = 1;
  // An exp of 300 is the last level of grade 0. The value of 100 there and the event's 10 make
  // 110, still without the title.
  EXPECT_EQ(Character::GetAbility(2, 1, 0, 300, true), 110);
  // The title's first entry adds 5 to the 110. By type 7 it is the entry for type 7 that counts,
  // so 110 + 9 = 119.
  EXPECT_EQ(character(1, 0, 300)->GetAbility(2), 115) << "by index the title's first entry";
  EXPECT_EQ(Character::GetAbilityByType(7, 1, 0, 300), 119) << "by type its last";
  EXPECT_EQ(Character::GetAbilityByType(3, 1, 0, 300), 4) << "one that it lacks gets nothing of the event";
}

TEST_F(OwnedCharacter, ShowsSevenStatsAtMostAndNoneThatIsEmpty) {
  tables.put("character_1_Stats", "abilityType | abilityMaxValue[0]",
             {"144 | 50", "1 | 0", "2 | 9", "3 | 9", "4 | 9", "5 | 9", "6 | 9", "7 | 9", "38 | 9", "39 | 9"});
  Character::StatRows rows;
  ASSERT_TRUE(Character::GetStatInfo(1, 0, 1, rows));
  // Type 1 is left out for its value of 0. Types 2 to 7 and 38 make seven, so 39 no longer fits,
  // and 144 doesn't come first although its row does.
  ASSERT_EQ(rows.size(), 7u);
  EXPECT_EQ(std::pair(rows.front()->abilityType, rows.back()->abilityType), std::pair(2, 38));
}

TEST_F(OwnedCharacter, WhatItCanEvolveInto) {
  using State = SmeltState;
  tables.put("max_char_random_smelt", "maxGrade | plusFlag | smeltItemType", {"2 | 0 | 3"});
  // The flags decide at the grade's last level: smelt_flag gives fixed, a probability id random,
  // both either, and neither none. An exp of 299 is still level 2, so leveling comes first. In
  // grade 1 smelt_ItemType is 0, so character 3 gets none even at its last level. Grade 2 is the
  // highest and follows max_char_random_smelt, which gives random even to character 4 with no exp.
  for (const auto& [id, grade, exp, state] : {std::tuple{1, 0, 299, State::levelUpFirst},
                                              {1, 0, 300, State::fixed},
                                              {2, 0, 300, State::random},
                                              {3, 0, 300, State::either},
                                              {4, 0, 300, State::none},
                                              {3, 1, 1200, State::none},
                                              {4, 2, 0, State::random}})
    EXPECT_EQ(util::GetSmeltState(*character(id, grade, exp)), state) << id << ' ' << grade << ' ' << exp;
  const auto locked = character(1, 0, 300);
  locked->setLock(true);
  EXPECT_EQ(util::GetSmeltState(*locked), State::none);
  // The group is the start of the chain: 3 leads back to 2 and 2 to 1.
  EXPECT_EQ(util::GetCharacterGroup(3), 1);
}

// --- the collection book

using BookRules = OwnedRules;

TEST_F(BookRules, ACharacterGrowsOnlyAsFarAsTheOpenRowsSay) {
  tables.put("character_book", "iteminfo_id | max_grade | openTime",
             {"1 | 7 | 2020-01-01", "1 | 9 | 2099-01-01", "2 | 9 | 2099-01-01"});
  // The row with 9 opens only in 2099, so the 7 holds. Character 2 has no open row at all and
  // keeps the limit of 10 that was passed in.
  EXPECT_EQ(util::GetCharMaxGrade(1, 10), 7);
  EXPECT_EQ(util::GetCharMaxGrade(2, 10), 10);
  // A character without a row, like 3, counts as in the book, while one whose only row is still
  // closed does not.
  EXPECT_TRUE(util::IsExistCharInBookTime(1) && util::IsExistCharInBookTime(3));
  EXPECT_FALSE(util::IsExistCharInBookTime(2));
}

TEST_F(BookRules, SingleItemsCanBeBannedOrStillClosed) {
  tables.put("goods_book", "type | min_grade | max_grade | lst_ban_id | openTime",
             {"1 | 1 | 2 | 11 | 2020-01-01", "2 | 1 | 2 | | 2099-01-01"});
  // The row of group 2 is open by its date, so only the season keeps it out: "03" does not match
  // the 3 that is asked for.
  tables.put("skillcard_book", "equip_group | min_level | max_level | season | lst_ban_id | openTime",
             {"1 | 1 | 2 | 3 | 11 | 2020-01-01", "2 | 1 | 2 | 03 | | 2020-01-01"});
  tables.put("book_item_open_setting", "itemType | itemId | openTime",
             {"22 | 12 | 2099-01-01", "9 | 12 | 2099-01-01", "22 | 13 | 2020-01-01", "9 | 13 | 2020-01-01"});
  // Goods and cards share these cases. Item 10 fails when its grade is above 2 or its kind is 2,
  // 11 is banned, and 12 waits for its own opening in 2099. Item 13 has an opening of its own that
  // has passed.
  for (const auto& [id, kind, grade, isOpen] : {std::tuple{10, 1, 2, true},
                                                {10, 1, 3, false},
                                                {10, 2, 2, false},
                                                {11, 1, 2, false},
                                                {12, 1, 2, false},
                                                {13, 1, 1, true}}) {
    EXPECT_EQ(util::IsOpenGoodsInBook(id, kind, grade), isOpen) << id << ' ' << kind << ' ' << grade;
    EXPECT_EQ(util::IsOpenSkillCardInBook(id, kind, grade, 3), isOpen) << id << ' ' << kind << ' ' << grade;
  }
}

TEST_F(BookRules, TheDrawOfDustStaysAtItsLastStep) {
  tables.put("Item_Dice", "itemInfoID", {"1"});
  tables.put("GachaMall_info", "tabType", {"0", "1", "2", "3"});
  tables.put("GachaMall_3",
             "productID | priceCountIncreaseValue | priceCountMax | gachaProbID[0] | gachaProbID[1] | "
             "gachaProbID[9]",
             {"30 | 0 | 0 | 1 | 2 | 3", "31 | 5 | 1 | 1 | 2 | 3"});
  tables.put("Client/TicketDetail_Dicedust", "index | lstTicketContainsID", {"1 | 5;6", "2 | 7", "3 | 8"});
  // The steps point to the ticket rows, whose first id is the answer: step 0 of product 30 leads
  // to "5;6" and so to 5. After 12 draws it stays at index 9, which leads to 8. Product 31 is held
  // at step 1 by its priceCountMax, which leads to 7.
  for (const auto [product, bought, dice] : {std::array{30, 0, 5}, {30, 12, 8}, {31, 12, 7}})
    EXPECT_EQ(util::fixedGachaDice(product, bought), dice) << product << ' ' << bought;
}

// --- skill cards

struct OwnedCard : OwnedRules {
  OwnedCard() {
    // Cards 1, 3, 4 and 5 share equip_group 1 and differ in edition, while card 2 is alone in
    // group 2.
    tables.put("Item_SkillCard_1", "id | type | level | edition | equip_flag | equip_group",
               {"1 | 4 | 3 | 0 | 1 | 1", "2 | 5 | 3 | 4 | 1 | 2", "3 | 4 | 3 | 5 | 2 | 1",
                "4 | 4 | 3 | 5 | 2 | 1", "5 | 4 | 3 | 6 | 2 | 1"});
  }
};

TEST_F(OwnedCard, AMasterysBuffEndsOnlyOutsideAMatch) {
  using Mastery = SkillCard::MasteryData;
  // A rate of 0 makes no valid mastery. Rates come in hundredths, so 150 becomes 1.5.
  EXPECT_FALSE(Mastery({0, 3}, 0).IsValid);
  const Mastery inMatch({150, 3}, 0);
  EXPECT_EQ(inMatch.ActiveRate, 1.5f);

  tables.put("Mastery_Items", "_masteryType | _masteryId | _itemType | _openDate", {"1 | 8 | 4 | -1"});
  inventory().AddSkillCard({.seq = 1, .iteminfo_skill_ID = 1});
  inventory().AddSkillCard({.seq = 2, .iteminfo_skill_ID = 2});
  // The board belongs to item type 4, so it reaches card 1 but not card 2, whose type is 5.
  inventory().masteryUpdated({.id = 8, .type = 1, .missionValue = 2, .limitTime = now() + 50, .slot = {250}});
  const Mastery& mastered = inventory().GetSkillCard(1)->Mastery;
  EXPECT_FALSE(inventory().GetSkillCard(2)->Mastery.IsValid);
  EXPECT_EQ(mastered.BuffActiveRate(), 2);

  Mastery hidden;
  hidden.Update(&mastered, true);
  EXPECT_FALSE(hidden.IsValid);

  // Moves the clock past limitTime. The reference into the card shows the buff gone and the rate
  // of 2.5 kept, while the mastery built without a time keeps its 3.
  TimeManager::SetUTCStandard(now() + 100);
  EXPECT_EQ(std::pair(mastered.ActiveRate, mastered.BuffActiveRate()), std::pair(2.5f, 0));
  EXPECT_EQ(inMatch.BuffActiveRate(), 3);
}

TEST_F(OwnedCard, AnUpdateReachesItsHoldersButNotItsGrade) {
  tables.put("skcd_trsd_req_exp", "level | exp | isMaxLevel", {"1 | 100 | 0", "2 | 300 | 0", "3 | 700 | 1"});
  inventory().AddSkillCard({.seq = 1, .iteminfo_skill_ID = 1, .grade = 2});
  const auto card = inventory().GetSkillCard(1);
  EXPECT_FALSE(card->IsTranscend());
  inventory().UpdateUserItemSkill({.seq = 1, .iteminfo_skill_ID = 1, .grade = 5, .transcendExp = 700});
  // `card` was fetched before the update and still shows the new exp, so the update changes the
  // held object instead of replacing it. An exp of 700 reaches the third row; with `true` the
  // answer stops at 2, below the row marked as the maximum.
  EXPECT_EQ(card->UserItemSkill().grade, 2);
  EXPECT_EQ(std::pair(card->GetTranscendLevel(), card->GetTranscendLevel(true)), std::pair(3, 2));
}

TEST_F(OwnedCard, EditionsDecideOnImprintsAndKits) {
  tables.put("imprint_const", "type | minGrade | minEditionNum | maxEditionNum",
             {"1 | 0 | 0 | 9", "2 | 3 | 1 | 5"});
  tables.put("SmartStore_config", "maxSkillCardEdition", {"5"});
  // Card 1 has edition 0, and card 2 has 4, which lies within the second row's range of 1 to 5.
  // Card 3 has 5, within that range as well, yet it takes none, so the edition alone is not
  // enough.
  for (const auto& [id, takesOne] : {std::pair{1, false}, {2, true}, {3, false}})
    EXPECT_EQ(SkillCard::Create(id)->CanImprint(), takesOne) << id;
  const auto* kit = Inventory::GetMaxSkillCardEditionKitItemSkillCard(*store._itemSkillCardMap.find(1));
  ASSERT_TRUE(kit);
  // Edition 6 of card 5 is above the configured 5. Cards 3 and 4 both have edition 5, and the
  // first of them is taken.
  EXPECT_EQ(kit->id, 3);
}

TEST_F(OwnedCard, DecksAreSearchedPastEmptySlotsAndCardsThatAreGone) {
  inventory().AddSkillCard({.seq = 7, .iteminfo_skill_ID = 2});
  // The deck has an empty slot, a card that isn't held and, last, card 7. A search that stopped at
  // either of the first two would not find it.
  holdings().SkillDeckInfo.seq_list[1] = {0, 99, 7};
  EXPECT_EQ(inventory().GetSkillSeqInDeck(2), 7);
  EXPECT_EQ(inventory().GetSkillSeqInDeck(1), -1);
  EXPECT_FALSE(Inventory::isSeqInDeck(0));
  // Serial number 99 has no card to read a type from, so the search logs it and goes on to card 7.
  expectError("99");
  EXPECT_TRUE(inventory().HasSkillCardInDeckType(5));
}

// --- goods

using OwnedGoods = OwnedRules;

TEST_F(OwnedGoods, OnlyThoseKeptForGoodCountAndTheWornCopyFollows) {
  tables.put("Item_Goods", "itemInfoID | type | levelIndex | rate[0]", {"1 | 10 | 1 | 5", "2 | 20 | 1 | 5"});
  tables.put("GoodsLevel_1", "limitExp", {"0"});
  tables.put("Change_Item_Goods", "itemId | changeItemId", {"1 | 2"});
  inventory().AddOrUpdateGoods({.seq = 4, .iteminfo_ID = 1, .trialtime = 9999}, false);
  EXPECT_FALSE(inventory().HasGoodsType(10));
  // The limit lies between 9999 and 10000: only from 10000 on do the goods count as kept. They
  // then count for type 20 as well, because item 1 can change into item 2.
  inventory().UpdateGoods({.seq = 4, .iteminfo_ID = 1, .trialtime = 10000});
  EXPECT_TRUE(inventory().HasGoodsType(10));
  EXPECT_TRUE(inventory().HasGoodsType(20)) << "what it turns into";

  auto& slots = worn().goodsList.goodsList;
  slots[3].seq = 4;
  // The worn copy is found by its serial number and takes over the new record. A record with
  // serial number 0 must not land in a slot that holds nothing.
  NetworkProcess::UpdateEquipInfo(USER_ITEM_GOODS{.seq = 4, .iteminfo_ID = 2});
  NetworkProcess::UpdateEquipInfo(USER_ITEM_GOODS{.seq = 0, .iteminfo_ID = 1});
  EXPECT_EQ(slots[3].iteminfo_ID, 2);
  EXPECT_NE(slots[0].iteminfo_ID, 1) << "an empty slot stays empty";
  EXPECT_EQ(inventory().GetGoods(4)->GetEquipSlotIndex(), 3);
}

// --- dice and what is owned by count

using OwnedByCount = OwnedRules;

TEST_F(OwnedByCount, DiceHaveGradesSocketsAndDust) {
  tables.put("Item_Dice", "itemInfoID | holeCount", {"1 | 2", "2 | 0", "3 | 0"});
  tables.put("Dice_Enchant", "itemInfoID | enchantValueMin | enchantValueMax",
             {"1 | 1 | 6", "2 | 1 | 6", "3 | 3 | 6"});
  tables.put("Dice_Enchant_Dice_Dust", "itemInfoID | itemInfoID_Dust | sell_value[1] | sell_value[5]",
             {"1 | 9 | 0 | 0", "2 | 9 | 30 | 0"});
  Inventory& owned = inventory();
  owned.AddDice({.seq = 1, .iteminfo_dice_ID = 1, .enchant_value = 4, .hole = {5, -1, 6}});
  owned.AddDice({.seq = 2, .iteminfo_dice_ID = 2});
  EXPECT_EQ(owned.GetOwnDiceCount(), 2);
  EXPECT_EQ(owned.GetTotalDiceGrade(), 6);
  EXPECT_EQ(owned.GetDiceEnchantGradeWithHole(1), 5);
  EXPECT_EQ(owned.GetDiceEnchantGrade(3), 2);

  // The price stands at the index of the next grade. Dice 2 needs the 30 in sell_value[1], so 29
  // is not enough, while dice 1 at 4 looks at sell_value[5], which is 0.
  for (const auto& [dust, isEnough] : {std::pair{29, false}, {30, true}}) {
    owned.AddOrUpdateOtherItem({.seq = 3, .itemtype = ITEM_TYPE_DICE_DUST, .iteminfo_ID = 9, .value = dust});
    EXPECT_EQ(util::IsEnchantDiceDust(*store._itemDiceMap.find(2)), isEnough);
    EXPECT_FALSE(util::IsEnchantDiceDust(*store._itemDiceMap.find(1))) << "it has no next grade";
  }
}

TEST_F(OwnedByCount, ASecondDiceNeedsAGoodFirstOne) {
  // The setting is read by its row number, so all rows up to it must exist; they all get the same
  // value.
  for (int row = 0; row <= GLOBAL_DATA::HIDDEN_DICE_EQUIP_MAIN_DICE_GRADE; ++row)
    tables.put("globaldata", "value", {"5"});
  tables.put("Item_Dice", "itemInfoID", {"1", "2"});
  inventory().AddDice({.seq = 1, .iteminfo_dice_ID = 1, .enchant_value = 4});
  inventory().AddDice({.seq = 2, .iteminfo_dice_ID = 2, .enchant_value = 3});
  // An enchant_value of 4 meets the required 5 and one of 3 doesn't, so dice 1 allows a second
  // dice and dice 2 does not. A second of 0 takes it off. The first dice must be equipped before
  // the second, which is judged by it.
  for (const auto [first, second, taken] : {std::array{1, 2, 2}, {1, 0, 0}, {2, 1, 0}}) {
    inventory().EquipDice(first), inventory().EquipSecondDice(second);
    EXPECT_EQ(std::max<int64_t>(worn().secondDice.seq, 0), taken) << first << ' ' << second;
  }

  // The last case left no second dice, so the pair is put on again before the worn copy is
  // updated.
  inventory().EquipDice(1), inventory().EquipSecondDice(2);
  NetworkProcess::UpdateEquipInfo(USER_ITEM_DICE{.seq = 2, .iteminfo_dice_ID = 2, .enchant_value = 4});
  EXPECT_EQ(worn().secondDice.enchant_value, 4) << "it grows while it is worn";
}

TEST_F(OwnedByCount, ATicketKeepsItsGradeUntilTheLastIsUsed) {
  tables.put("Item_Skill_Card_Ticket", "itemInfoID | grade", {"1 | 3"});
  USER_ITEM_OTHER ticket{.seq = 5, .itemtype = ITEM_TYPE_SKILLCARD_TICKET, .iteminfo_ID = 1, .value = 2};
  // Updating alone does not add an item that isn't held.
  EXPECT_FALSE(inventory().UpdateOtherItem(ticket));
  for (; ticket.value > 0; --ticket.value) {
    inventory().AddOrUpdateOtherItem(ticket);
    const OtherItem* held = inventory().GetOtherItemByGrade(ITEM_TYPE_SKILLCARD_TICKET, 3);
    ASSERT_TRUE(held);
    EXPECT_EQ(held->value, ticket.value);
  }
  // The loop ends with a value of 0, and storing that removes the entry and returns true.
  EXPECT_TRUE(inventory().AddOrUpdateOtherItem(ticket));
  EXPECT_TRUE(inventory()._otherItemList.empty());
}

TEST_F(OwnedByCount, CountsCanLeaveOutWhatHasRunOut) {
  int64_t seq = 0;
  // The counts 1, 2, 4 and 8 make each sum show which entries went into it. An id of -1 takes all
  // of them, 15, and id 1 takes 1 + 2 + 4 = 7. With `true` just the 4 is left: the 2 has run out,
  // and the entry with an end of -1 isn't counted either.
  for (const auto [id, count, end] :
       {std::array<int64_t, 3>{1, 1, -1}, {1, 2, now() - 50}, {1, 4, now() + 50}, {2, 8, now() + 50}})
    inventory().AddOrUpdateOtherItem({++seq, ITEM_TYPE_CRAFT, int32_t(id), count, end});
  EXPECT_EQ(inventory().GetOtherItemCount(ITEM_TYPE_CRAFT, -1), 15);
  EXPECT_EQ(inventory().GetOtherItemCount(ITEM_TYPE_CRAFT, 1), 7);
  EXPECT_EQ(inventory().GetOtherItemCount(ITEM_TYPE_CRAFT, 1, true), 4);
}

TEST_F(OwnedByCount, TheLowestFreeTicketThatFitsIsUsed) {
  tables.put("duelist_free_ticket", "type | rewardItem.reward_iteminfoID | targetId | grade | edition",
             {"1 | 502 | -1 | -1 | -1", "1 | 501 | 7 | 2 | -1"});
  for (const int32_t id : {502, 501}) inventory().AddOrUpdateOtherItem({id, ITEM_TYPE_FREE_ENCHANT, id, 1});
  // A -1 in the table fits anything. For grade 2 both tickets fit and the lower id, 501, wins
  // although it was added last. Grade 3 leaves only 502, and no row has type 2.
  for (const auto [type, grade, id] : {std::array{1, 2, 501}, {1, 3, 502}, {2, 2, 0}}) {
    const OtherItem* ticket = inventory().GetOtherItemFreeTicket(type, 7, grade, 0);
    EXPECT_EQ(ticket ? ticket->iteminfo_ID : 0, id);
  }
}

// --- levels and stamina

using AccountLevels = OwnedRules;

TEST_F(AccountLevels, ExperienceThatFitsNoLevelIsTheLast) {
  tables.put("gambler_info", "limitExp", {"0", "100", "300"});
  // Levels start at 0, 100 and 300. An exp of -1 lies below all of them and gets the last level,
  // 3, not the first.
  for (const auto [exp, level] : {std::array{99, 1}, {100, 2}, {300, 3}, {-1, 3}})
    EXPECT_EQ(util::GetUserGamblerLevel(exp), level) << exp;
}

TEST_F(AccountLevels, AGuildMatchThatIsStillChargingDoesNotCount) {
  tables.put("rankInfo_guild", "limitPlayCount | chargePlayCountTime", {"5 | 3600"});
  // Each match begun but not yet charged takes one from the 5: 60 seconds count as one, and 5400
  // are one and a half charges of 3600, so two, which leaves 3. A time in the past means full, and
  // a very long one stops at 0.
  for (const auto [fullIn, count] : {std::array{-10, 5}, {60, 4}, {5400, 3}, {999'999, 0}}) {
    holdings().userGuildInfo.chargePlayTime = now() + fullIn;
    EXPECT_EQ(util::GetGuildStaminaCount(), count) << fullIn;
  }
}

}  // namespace

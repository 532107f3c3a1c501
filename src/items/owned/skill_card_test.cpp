/*
 * Checks skill cards mostly through the inventory, as the game holds them, with small tables put
 * in for each case. The fixture gives the cards; a test adds the other tables it needs before it
 * uses them. The cases cover when mastery bonuses end, which fields an update may change, how
 * editions limit imprints and kits, and how a deck with gaps is searched.
 */
#include "items/owned/skill_card.h"

#include "app/holdings.h"
#include "data/records/define.h"
#include "items/owned/inventory.h"
#include "items/owned/test_owned.h"
#include "testing/log_watch.h"

namespace {

struct OwnedCard : OwnedTest {
  OwnedCard() {
    // Cards 1, 3, 4 and 5 share type 4 with editions 0, 5, 5 and 6; card 2 alone has type 5, with
    // edition 4.
    tables.put("Item_SkillCard_1", "id | type | level | edition | equip_flag | equip_group",
               {"1 | 4 | 3 | 0 | 1 | 1", "2 | 5 | 3 | 4 | 1 | 2", "3 | 4 | 3 | 5 | 2 | 1",
                "4 | 4 | 3 | 5 | 2 | 1", "5 | 4 | 3 | 6 | 2 | 1"});
  }
};

TEST_F(OwnedCard, AMasterysBuffEndsOnlyOutsideAMatch) {
  using Mastery = SkillCard::MasteryData;
  // A buff rate of 3 with neither ability nor active rate isn't enough.
  EXPECT_FALSE(Mastery({0, 3}, 0).IsValid);
  const Mastery inMatch({150, 3}, 0);
  EXPECT_EQ(inMatch.ActiveRate, 1.5f);

  tables.put("Mastery_Items", "_masteryType | _masteryId | _itemType | _openDate", {"1 | 8 | 4 | -1"});
  inventory().AddSkillCard({.seq = 1, .iteminfo_skill_ID = 1});
  inventory().AddSkillCard({.seq = 2, .iteminfo_skill_ID = 2});
  // The mastery belongs to type 4, so card 1 gets it and card 2 doesn't. The 250 in its slot gives
  // an active rate of 2.5.
  inventory().masteryUpdated({.id = 8, .type = 1, .missionValue = 2, .limitTime = now() + 50, .slot = {250}});
  const Mastery& mastered = inventory().GetSkillCard(1)->Mastery;
  EXPECT_FALSE(inventory().GetSkillCard(2)->Mastery.IsValid);
  EXPECT_EQ(mastered.BuffActiveRate(), 2);

  Mastery hidden;
  hidden.Update(&mastered, true);
  EXPECT_FALSE(hidden.IsValid);

  // This passes the limit, which was 50 ahead: the buff falls to 0, while the active rate stays.
  TimeManager::SetUTCStandard(now() + 100);
  EXPECT_EQ(std::pair(mastered.ActiveRate, mastered.BuffActiveRate()), std::pair(2.5f, 0));
  EXPECT_EQ(inMatch.BuffActiveRate(), 3);
}

TEST_F(OwnedCard, AnUpdateReachesItsHoldersButNotItsGrade) {
  tables.put("skcd_trsd_req_exp", "level | exp | isMaxLevel", {"1 | 100 | 0", "2 | 300 | 0", "3 | 700 | 1"});
  inventory().AddSkillCard({.seq = 1, .iteminfo_skill_ID = 1, .grade = 2});
  // Fetched before the update, so the checks below also show that the same object was changed.
  const auto card = inventory().GetSkillCard(1);
  EXPECT_FALSE(card->IsTranscend());
  inventory().UpdateUserItemSkill({.seq = 1, .iteminfo_skill_ID = 1, .grade = 5, .transcendExp = 700});
  EXPECT_EQ(card->UserItemSkill().grade, 2);
  EXPECT_EQ(std::pair(card->GetTranscendLevel(), card->GetTranscendLevel(true)), std::pair(3, 2));
}

TEST_F(OwnedCard, EditionsDecideOnImprintsAndKits) {
  tables.put("imprint_const", "type | minGrade | minEditionNum | maxEditionNum",
             {"1 | 0 | 0 | 9", "2 | 3 | 1 | 5"});
  tables.put("SmartStore_config", "maxSkillCardEdition", {"5"});
  // Of three cards of level 3 only edition 4 passes: 0 is below the second row's minimum of 1, and
  // 5, its maximum, is already refused.
  for (const auto& [id, takesOne] : {std::pair{1, false}, {2, true}, {3, false}})
    EXPECT_EQ(SkillCard::Create(id)->CanImprint(), takesOne) << id;
  // Edition 6 lies past the configured 5. Cards 3 and 4 tie at 5, and card 3 is expected.
  const auto* kit = Inventory::GetMaxSkillCardEditionKitItemSkillCard(*store._itemSkillCardMap.find(1));
  ASSERT_TRUE(kit);
  EXPECT_EQ(kit->id, 3);
}

TEST_F(OwnedCard, DecksAreSearchedPastEmptySlotsAndCardsThatAreGone) {
  inventory().AddSkillCard({.seq = 7, .iteminfo_skill_ID = 2});
  // An empty slot, a seq that no card has, and card 2 in the last slot: a search must get past the
  // first two.
  holdings().SkillDeckInfo.seq_list[1] = {0, 99, 7};
  EXPECT_EQ(inventory().GetSkillSeqInDeck(2), 7);
  EXPECT_EQ(inventory().GetSkillSeqInDeck(1), -1);
  EXPECT_FALSE(Inventory::isSeqInDeck(0));
  expectError("99");
  EXPECT_TRUE(inventory().HasSkillCardInDeckType(5));
}

}  // namespace

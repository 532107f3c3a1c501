#include "tournament/shared/item_ban.h"

#include "data/tables/test_tables.h"
#include "items/owned/inventory.h"
#include "tournament/shared/test_contests.h"

namespace {

using Ban = TournamentItemBan;

TEST_F(Contests, SayWhenLoadoutsMayBeChanged) {
  announceCup();
  struct Case {
    int64_t second;
    Ban::EContentTiming timing;
    std::vector<int32_t> stages;
  };
  for (const Case& one : {Case{99, Ban::None, {}},
                          {100, Ban::PresetT1, {3, 2}},
                          {1000, Ban::PresetT1, {3, 2}},
                          {1001, Ban::IngT1, {3, 2}},
                          {1181, Ban::PresetT2, {1, 0}},
                          {1901, Ban::IngT2, {1, 0}},
                          {2081, Ban::None, {}}}) {
    at(one.second);
    EXPECT_EQ(Ban::GetContentTiming(Ban::Tournament), one.timing) << one.second;
    EXPECT_EQ(Ban::GetGroupIndexes(), one.stages) << one.second;
  }
  EXPECT_EQ(Ban::GetTournamentTimingSecond(Ban::PresetT2), day + 1900);
  EXPECT_EQ(Ban::GetTournamentTimingSecond(Ban::IngT1), -1);
}

TEST_F(Contests, TellWhenAPhaseOfTheFinalEnds) {
  announceFinal();
  const auto end = [](Ban::EContentTiming timing) {
    const int64_t time = Ban::GetFinalTournamentTimingSecond(timing);
    return time < 0 ? time : time - day;
  };
  EXPECT_EQ(end(Ban::PresetFT), 500);
  EXPECT_EQ(end(Ban::BeforeFT), 1000);
  EXPECT_EQ(end(Ban::JoinFT), -1) << "nobody can join yet";
  at(1110);
  EXPECT_EQ(end(Ban::JoinFT), 1120 + Define::MAX_FINAL_TOURNAMENT_WAIT_TIME);
  EXPECT_EQ(end(Ban::IngFT), -1);
  at(1150);
  EXPECT_EQ(end(Ban::JoinFT), -1);
  EXPECT_EQ(end(Ban::IngFT), 1180);
}

TEST_F(Contests, HoldBackWhatIsInALoadout) {
  announceCup();
  P_GC_TOURNAMENT_PLAYER_INFO& entry = *cup()._tournamentPlayInfo;
  USER_TOURNAMENT_EQUIP_INFO loadout;
  loadout.characterSeq = 11;
  loadout.characterSubSeq = {12};
  loadout.diceSeq = 13;
  loadout.skillcardSeq.fill(14);
  Ban& ban = tournamentItemBan();
  ban.SetUserTournamentEquipInfos(Ban::Tournament, {&loadout, 1});

  at(200);
  EXPECT_TRUE(ban.IsLock(TournamentItem::Character, 11));
  EXPECT_FALSE(ban.IsLock(TournamentItem::Character, 12)) << "it only goes along";
  EXPECT_TRUE(ban.IsLock(TournamentItem::TeamCharacter, 12));
  EXPECT_TRUE(ban.IsLock(TournamentItem::SkillCard, 14));
  at(1050);
  EXPECT_FALSE(ban.IsLock(TournamentItem::Character, 11)) << "the player got no place";
  entry.tindex = 3;
  EXPECT_TRUE(ban.IsLock(TournamentItem::Character, 11));
  at(2081);
  EXPECT_FALSE(ban.IsLock(TournamentItem::Character, 11)) << "the tournament is over";
  at(1050);
  entry.matchResult = Define::TOURNAMENT_MATCH_RESULT::TMR_LOSE;
  EXPECT_FALSE(ban.IsLock(TournamentItem::Character, 11)) << "the player has lost";
}

TEST_F(Contests, NeedALoadoutForEachComingStage) {
  TestTables tables;
  tables.put("Item_Character", "itemInfoID", {"1"});
  tables.put("Item_Dice", "itemInfoID", {"1"});
  tables.put("Item_SkillCard_1", "id", {"1"});
  inventory().AddCharacter({.seq = 11, .iteminfo_char_ID = 1}, false);
  inventory().AddDice({.seq = 13, .iteminfo_dice_ID = 1});
  inventory().AddSkillCard({.seq = 14, .iteminfo_skill_ID = 1});
  announceCup();
  std::array<USER_TOURNAMENT_EQUIP_INFO, 2> loadouts;
  for (int32_t stage = 4; USER_TOURNAMENT_EQUIP_INFO & one : loadouts) {
    one.stage = stage--;
    one.characterSeq = 11;
    one.diceSeq = 13;
    one.skillcardSeq.fill(14);
  }
  Ban& ban = tournamentItemBan();
  const auto areComplete = [&] {
    ban.SetUserTournamentEquipInfos(Ban::Tournament, loadouts);
    return ban.IsValidEquipItem(Ban::Tournament);
  };
  at(200);
  EXPECT_TRUE(areComplete());
  at(1190);
  EXPECT_FALSE(areComplete()) << "these were the earlier stages' ones";
  at(200);
  loadouts[1].skillcardSeq[8] = 0;
  EXPECT_FALSE(areComplete());
  loadouts[1].skillcardSeq[8] = 15;
  EXPECT_FALSE(areComplete()) << "this card was sold after the last tournament";
  loadouts[1].skillcardSeq[8] = 14;
  EXPECT_TRUE(areComplete());
  inventory().GetSkillCard(14)->_userItemSkill.limittime = 199;
  EXPECT_FALSE(areComplete()) << "its time has run out";
}

}  // namespace

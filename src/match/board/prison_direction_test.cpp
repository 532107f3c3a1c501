/*
 * Plays scripts of match events and checks what can be seen of a prison: the size of the piece in
 * it, the counter of the turns left, the notice to whoever has sat the time out, and the clips of
 * the bars. The first tests look at sizes and at which named objects are shown. The themed ones
 * put an object with named clips on block 6 and compare the clips played during each step, so the
 * order of the events matters there.
 */
#include "data/records/effect_types.h"
#include "match/board/test_figures.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"

namespace {

using Prisons = ScriptedMatch;

TEST_F(Prisons, APrisonKeepsThePiecesSizeAndNoCounterOfWhoWasLetOutAtOnce) {
  begin("room seats=2\nmap mapAbilityID=" + std::to_string(MAP_ABILITY_TYPE::MAT_LOST_CITY));
  const engine::Object& piece = stage().GetIngameCharacter(1)->object();
  // Taken before the piece moves, as the value to compare with once it sits in the prison.
  const float size = piece.worldScale().y;
  const std::string in = "ON_PRISON playerID=1 blockId=6 remainedCount=3\n",
                    out = "ON_PRISON playerID=1 blockId=6 remainedCount=0\n";
  play("MOVE_FORWARD playerID=1 step=6 fakeStep=6 causeType=-1\n" + in + "wait 1");
  EXPECT_NEAR(piece.worldScale().y, size, 0.01);
  EXPECT_TRUE(shown("JAILBREAK_REMAINING_TURN"));
  play(out + "wait 1");
  EXPECT_FALSE(shown("JAILBREAK_REMAINING_TURN"));
  // Both events come in one go with no wait between them. A counter that the first one brings up
  // late would be left standing after the second.
  play(in + out + "wait 1");
  EXPECT_FALSE(shown("JAILBREAK_REMAINING_TURN"));
}

TEST_F(Prisons, WhoHasSatThePrisonOutIsToldSo) {
  begin("seat 1 _currentBlockId=6\nON_PRISON playerID=1 remainedCount=1\nwait 2\nanew");
  EXPECT_TRUE(shown("JAILBREAK_REMAINING_TURN"));
  // No turn was given since the count stood at 1, so its fall to 0 must not be taken for time
  // served. The same fall after a GIVE_TURN below is.
  play("ON_PRISON playerID=1 remainedCount=0\nwait 0.5");
  EXPECT_FALSE(shown("INGAME_STATUS_ALERT_JAILBREAK_3TURN")) << "paid, or a double";
  play(
      "ON_PRISON playerID=1 remainedCount=1\nwait 2\nGIVE_TURN playerID=2 toId=1\n"
      "ON_PRISON playerID=1 remainedCount=0\nwait 0.5");
  EXPECT_TRUE(shown("INGAME_STATUS_ALERT_JAILBREAK_3TURN"));
}

TEST_F(Prisons, WhoPaysOrRollsADoubleOnTheLastTurnHasNotSatItOut) {
  for (const std::string way : {"PAY_PRISON_BREAK_CHARGE playerID=1 fromBeforeMoney=9000000 charge=1000000",
                                "THROW_DICE playerID=1 dice1=2 dice2=2"}) {
    begin("seat 1 _currentBlockId=6\nON_PRISON playerID=1 remainedCount=1\nwait 2");
    // The payment or the double falls between the start of the turn and the count of 0. Without it
    // these are the events that bring up the alert in the test before.
    play("GIVE_TURN playerID=2 toId=1\n" + way + "\nwait 3\nON_PRISON playerID=1 remainedCount=0\nwait 0.5");
    EXPECT_FALSE(shown("INGAME_STATUS_ALERT_JAILBREAK_3TURN")) << way;
  }
}

TEST_F(Prisons, TheBankruptLeaveAndTheirCounterMakesWayForTheMark) {
  begin(
      "room seats=4\nseat 1 _playMoney=0\nseat 2 _currentBlockId=6 _playMoney=0\nON_PRISON playerID=2 "
      "remainedCount=3\nwait 2");
  ASSERT_TRUE(shown("JAILBREAK_REMAINING_TURN"));
  play("BANKRUPT playerID=2\nwait 4");
  EXPECT_FALSE(shown("JAILBREAK_REMAINING_TURN"));
  picture("bankrupt_prisoner");
  // Nothing is waited for between the imprisonment and the bankruptcy, unlike with the first
  // prisoner, whose counter was already up.
  play(
      "MOVE_TO_BLOCK playerID=1 blockID=6 causeType=-1\nON_PRISON playerID=1 remainedCount=3\nBANKRUPT "
      "playerID=1\nwait 4");
  EXPECT_FALSE(shown("JAILBREAK_REMAINING_TURN")) << "while the bars were closing";
}

using Map = MAP_ABILITY_TYPE;
using Clips = ThemeFigures::Clips;

struct Prison {
  int32_t map;
  std::string path, prefix;
  Clips locked, oneStays, lastLeaves;
};
// GoogleTest finds this by the namespace of its argument and names the map when a case fails,
// instead of printing the bytes of the struct.
void PrintTo(const Prison& prison, std::ostream* out) { *out << "map " << prison.map; }

struct ThemePrisons : ThemeFigures, testing::WithParamInterface<Prison> {};

TEST_P(ThemePrisons, LockAndOpenWithTheirOwnClips) {
  const Prison& one = GetParam();
  begin("room seats=2\nseat 1 _currentBlockId=6\nseat 2 _currentBlockId=6\nmap mapAbilityID=" +
        std::to_string(one.map));
  // The three lists share names, and the set keeps each once. For the desert, 2 + 3 + 2 names
  // become 5: lock, lock_stand, lock_up, stand and unlock.
  std::set<std::string> all;
  for (const Clips& clips : {one.locked, one.oneStays, one.lastLeaves})
    all.insert(clips.begin(), clips.end());
  stand(6, "block_ani/" + one.path, one.prefix, {all.begin(), all.end()});

  // The steps build on each other: the first prisoner locks the bars, a count that falls from 3 to
  // 2 plays nothing, and with a second one inside the first to leave gets the clips for one who
  // stays.
  EXPECT_EQ(playedIn(prison(1, 3)), one.locked);
  EXPECT_EQ(playedIn(prison(1, 2)), Clips());
  play(prison(2, 3) + "\nwait 2");
  EXPECT_EQ(playedIn(prison(1, 0)), one.oneStays);
  EXPECT_EQ(playedIn(prison(2, 0)), one.lastLeaves) << "the other one is free already";
  play(prison(1, 3) + "\nwait 2\n" + prison(2, 3) + "\nwait 2");
  // Both leave within one script, so the clips for one who stays must not come in between.
  EXPECT_EQ(playedIn(prison(1, 0) + '\n' + prison(2, 0)), one.lastLeaves) << "both at once";
}

const Clips locks{"lock", "lock_stand"}, locksAgain{"unlock", "lock_up", "lock_stand"},
    opens{"unlock", "stand"}, makesWay{"out", "in", "idle"};

// Path and prefix are given separately because one can't be had from the other, as the castle's
// row shows. The last row expects the same three clips whether somebody comes, leaves another
// behind or is the last to go.
INSTANTIATE_TEST_SUITE_P(
    Maps, ThemePrisons,
    testing::Values(Prison{Map::MAT_MYSTERY_MANSION, "ingame_object_prison_mystery",
                           "ingame_object_prison_mystery_", Clips{"lock_supermoon", "lock_stand"},
                           Clips{"unlock", "lock", "lock_stand"}, opens},
                    Prison{Map::MAT_CHAMPION, "ingame_object_prison_champion",
                           "ingame_object_prison_champion_", locks, Clips{"unlock", "lock", "lock_stand"},
                           opens},
                    Prison{Map::MAT_CASTLE, "INGAME_OBJECT_PRISON_GHOSTCITY",
                           "ingame_object_prison_monster2_", locks, locksAgain, opens},
                    Prison{Map::MAT_DESERT, "INGAME_OBJECT_PRISON_FRONT", "ingame_object_prison_", locks,
                           locksAgain, opens},
                    Prison{Map::MAT_SUMMER_SPORTS, "FISHING", "ingame_summer_prison_fishing_", makesWay,
                           makesWay, makesWay}));

TEST_F(ThemeFigures, TheSharkSwimsWhileSomebodySitsInPrison) {
  begin("room seats=2\nseat 1 _currentBlockId=6");
  stand(6, "fish", "ingame_object_prison_fish_",
        {"1_in", "1_idle", "1_out", "2_out", "shark_in", "shark_idle", "shark_out"});
  // Starts with "2_out" because `bringShark` takes that way whenever "1_idle" is not the clip that
  // plays.
  EXPECT_EQ(playedIn(prison(1, 3)), (Clips{"2_out", "shark_in", "shark_idle"}));
  EXPECT_EQ(playedIn(prison(1, 0)), (Clips{"shark_out", "1_in", "1_idle"}));
}

}  // namespace

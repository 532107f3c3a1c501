// What a competition adds to the screen of a match.
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "match/script/test_script.h"
#include "widgets/label.h"

namespace {

using Type = Define::PLAY_TYPE;

// The tests fill the global contest state first and then call enter(), because the signs read that
// state when the match is shown. A part that is not on the screen reads as "(hidden)", so a failed
// comparison says so instead of using a null label.
struct MatchSignsTest : ScriptedMatch {
  void enter(int32_t playType, const std::string& more = "") {
    begin("room playType=" + std::to_string(playType) + ' ' + more);
  }
  std::string text(std::string_view name, std::string_view path = "") const {
    const auto label = shown(name, path);
    return label ? label->get<widget::Label>()->text() : "(hidden)";
  }
};

TEST_F(MatchSignsTest, ATeamTagShowsItsScoreItsTimeAndItsColours) {
  TEAM_TAG_TOURNAMENT_GROUP_INFO& group = global()._teamTagGroupInfo;
  // Three wins, which are expected to be split into 1 for blue and 2 for red.
  group._players[0]._winState = group._players[1]._winState = group._players[4]._winState = 1;
  group._players[2]._accountSeq = 1;
  group._players[5]._accountSeq = 2;
  group._stage = 2;
  // Entry 1 belongs to stage 2. 3690 seconds are 1:01:30, which leaves 30 seconds for the start of
  // the match before the expected "01:01:" would no longer fit.
  group._timestampForStageEnd[1] = now() + 3690;
  enter(Type::PLAY_TYPE_TEAM_TAG_INDIVIDUAL);
  EXPECT_EQ(text("lb_Score_user1"), "1");
  EXPECT_EQ(text("lb_Score_user2"), "2");
  EXPECT_THAT(text("tornament_time", "txt_num"), testing::StartsWith("01:01:"));
  EXPECT_EQ(text("tornament_observe_num", "txt_num"), "0");
  EXPECT_EQ(stage().GetPlayerNickNameWithTeamColor(1), "[3B87E9FF]Ada[-]");
  // Index 0 is the red side. showContest() relies on this when it sorts two finalists.
  EXPECT_EQ(stage().GetColorIndex(2), 0);
  play("GIVE_TURN toId=2 remainedCycle=20\nwait 2");
  picture("match_team_tag");
}

TEST_F(MatchSignsTest, ATournamentCountsItsStageDown) {
  P_GC_TOURNAMENT_INFO& info = cup().info.emplace();
  info.maxStageCount = 1;
  info.timestampForStageEnd[0] = now() + 630;
  enter(Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL);
  const std::string first = text("tornament_time", "txt_num");
  EXPECT_THAT(first, testing::StartsWith("00:10:"));
  pass(3);
  // The texts have a fixed width with leading zeros, so comparing them as strings orders them as
  // times.
  EXPECT_LT(text("tornament_time", "txt_num"), first);
}

TEST_F(MatchSignsTest, WhoWatchesHearsThatTimeWasUpThoughTheNextStageIsOn) {
  P_GC_TOURNAMENT_INFO& info = cup().info.emplace();
  info.maxStageCount = 2;
  // Entry 1 is the stage that runs now and ends in 20 seconds; entry 0 follows it and ends at 630.
  // After the 30 seconds below, a deadline read anew would still lie ahead. Only the one kept from
  // the start of watching has passed.
  info.timestampForDoingMatchBegin = info.timestampForStageBegin[1] = now() - 300;
  info.timestampForStageEnd[1] = info.timestampForStageBegin[0] = now() + 20;
  info.timestampForDoingMatchEnd = info.timestampForStageEnd[0] = now() + 630;
  enter(Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL, "me=watcher\nGIVE_TURN toId=1 remainedCycle=9");
  pass(30);
  play(
      "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 playResultInfoList[1]._playerId=2 "
      "playResultInfoList[1]._isWin=true\nwait 3");
  EXPECT_TRUE(reads("Time up! Most cash"));
}

TEST_F(MatchSignsTest, WhoWatchesAFinalSeesTheScoreAndNoCountOfWatchers) {
  auto& finalists = finals()._listPlayerInfo.emplace();
  finalists[0]._accountId = 1;
  finalists[0]._score = 2;
  finalists[1]._accountId = 2;
  finalists[1]._score = 1;
  enter(Type::PLAY_TYPE_FINAL_TOURNAMENT_INDIVIDUAL, "me=watcher");
  // The first label belongs to the finalist whose colour index is not 0, so the label that must
  // show account 1's score of 2 depends on the colour given to it.
  EXPECT_EQ(text(stage().GetColorIndex(1) != 0 ? "lb_Score_user1" : "lb_Score_user2"), "2");
  EXPECT_TRUE(shown("ft_observe_num", "INGAME_FINAL_TOURNAMENT_SCORE"));
  EXPECT_FALSE(shown("tornament_observe_num"));
}

TEST_F(MatchSignsTest, ANationalWarHasItsSignAndNoStage) {
  // No contest data is set here: the sign depends on the play type alone.
  enter(Type::PLAY_TYPE_NATIONAL_WAR_INDIVIDUAL);
  EXPECT_TRUE(shown("INGAME_NATIONAL_WAR_SYMBOL"));
  EXPECT_FALSE(shown("tornament_time"));
  picture("match_national_war");
}

}  // namespace

// Entering a match, what arrives outside of the queue, and waiting for moments.
#include "match/popups/block_info.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/result_popup.h"
#include "match/script/test_script.h"
#include "net/messages/match_turn.h"
#include "text/match_facts.h"

namespace {

using engine::Routine;
using testing::ElementsAre;
using testing::HasSubstr;
using Type = Define::PLAY_TYPE;

constexpr const char* gameEnd =
    "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 playResultInfoList[1]._playerId=2 "
    "playResultInfoList[1]._isWin=true";

struct MatchCore : ScriptedMatch {
  static std::string room(int32_t playType) { return "room views=0 playType=" + std::to_string(playType); }
};

TEST(MatchHandlers, ASecondOneForAMessageIsRefused) {
  EXPECT_THROW(MatchHandler(+[](ingame_main&, P_GC_GIVE_TURN) { return Routine(); }), std::logic_error);
}

TEST_F(MatchCore, AMessageThatNobodyHearsIsLogged) {
  begin("PAPER_TRIGGER_INFO\nMOVE_FORWARD playerID=1 step=2 fakeStep=2");
  EXPECT_THAT(errors(), ElementsAre(HasSubstr("unknown packet P_GC_PAPER_TRIGGER_INFO")));
  EXPECT_EQ(player(1).CurrentBlockId(), 2);
}

TEST_F(MatchCore, ABlockThatIsNotOnTheBoardEndsOnlyItsMessage) {
  begin("room seats=2\nGIVE_TURN toId=1 remainedCycle=9");
  for (const char* id : {"-1", "24", "-7"})
    for (const char* message :
         {"GET_BLOCK playerID=1 grade=1 blockID=",
          "CHANGE_BLOCK_OWNER playerID=1 newOwnerID=1 grade=1 blockID=",
          "CHANGE_BLOCK_GRADE playerID=1 grade=2 blockID=",
          "ADD_BUFF_TO_BLOCK playerID=1 buffType=4 blockID=",
          "MODIFY_BUFF_FROM_BLOCK playerID=1 buffType=4 blockID=",
          "REMOVE_BUFF_FROM_BLOCK playerID=1 buffType=4 blockID=", "PASS_START playerID=1 blockId=",
          "MOVE_TO_BLOCK playerID=1 causeType=-1 blockID=", "BETTING playerID=2 blockId=",
          "BUYOUT playerID=2 blockId="}) {
      play(message + std::string(id));
      EXPECT_THAT(errors(), testing::Each(HasSubstr("no block of the board"))) << message << id;
    }
  play("MOVE_FORWARD playerID=1 step=2 fakeStep=2 causeType=-1");
  EXPECT_EQ(player(1).CurrentBlockId(), 2);
}

TEST_F(MatchCore, NothingIsASpectatorsOwn) {
  begin("room me=watcher teams=1 views=0\nGIVE_TURN toId=1 remainedCycle=9");
  for (const int64_t id : {int64_t(-1), int64_t(1), global().account_Seq}) {
    EXPECT_FALSE(main().IsLocalPlayer(id));
    EXPECT_FALSE(main().IsOnMySide(id));
    EXPECT_NE(main().CurrentMyPlayerID, id);
  }
  EXPECT_EQ(main().Viewer(), nullptr);
}

TEST_F(MatchCore, ASpectatorIsAskedNothingAndAnswersNothing) {
  begin("room me=watcher seats=3\nblock 1 owner=1 grade=1\nblock 4 owner=2 grade=1");
  requests();
  for (const char* steps :
       {"GIVE_TURN toId=1 remainedCycle=9 diceNum=2\nPAUSE_TURN playerID=1 bIs=false\nwait 30",
        "BETTING playerID=1 blockId=1 enable=true", "BUYOUT playerID=1 blockId=4", "LOAN playerID=1",
        "SELECT_PRISON_BREAK_WAY playerID=1", "AUTO_PLAY playerID=1 on=true", "TURN_END playerID=1",
        "BANKRUPT playerID=1 causeType=-1\nEXIT_PLAY userId=1"}) {
    play(steps + std::string("\nwait 2"));
    for (const char* button : {"btn_roll", "btn_auto_progress", "btn_quick_start"})
      EXPECT_FALSE(shown(button)) << steps;
    EXPECT_FALSE(shown("img_blackbox")) << steps;
    EXPECT_THAT(requests(), ElementsAre()) << steps;
  }
  picture("spectator");
  EXPECT_TRUE(player(1).IsExitPlayer);
  EXPECT_FALSE(MatchFacts::get().isRunning());  // a spectator's texts of cards quote no amounts

  const int64_t exp = global().OwnerInfo.exp;
  play(std::string(gameEnd) + " playResultInfoList[0]._exp=40\nwait 3");
  picture("spectator_result");
  EXPECT_TRUE(world.findComponent<popup_result>());
  EXPECT_EQ(global().OwnerInfo.exp, exp);
}

TEST_F(MatchCore, TheEndTakesTheWayOutAwayWhenItArrives) {
  begin("room seats=3\nGIVE_TURN toId=1 remainedCycle=9\nBANKRUPT playerID=1 causeType=-1\nwait 12");
  ASSERT_TRUE(shown("btn_quick_start"));
  send(std::string("MOVE_FORWARD playerID=2 step=9 fakeStep=9 causeType=-1\n") + gameEnd), pass(0.2);
  EXPECT_FALSE(shown("btn_quick_start"));
}

TEST_F(MatchCore, AutoPlayBeginsAndEndsBeforeTheFirstTurn) {
  begin("room views=0\nmap battleTotalCycle=25");
  requests();
  main().OnAutoPlay(true);
  for (int taps = 0; taps < 2; ++taps) main().OnAutoPlay(false);
  EXPECT_THAT(requests(), ElementsAre("CG_AUTO_PLAY _gameCycle=25 _on=1", "CG_AUTO_PLAY _gameCycle=25"));
}

TEST_F(MatchCore, WhoIsOutHasNoAutoPlayToEnd) {
  begin("room seats=3\nGIVE_TURN toId=1 remainedCycle=9\nAUTO_PLAY playerID=1 on=true\nwait 2");
  tap("btn_auto_progress"), requests();
  play("BANKRUPT playerID=1 causeType=-1\nwait 12\nGIVE_TURN playerID=1 toId=2 remainedCycle=7\nwait 3");
  EXPECT_FALSE(shown("auto_progress"));
  EXPECT_TRUE(shown("btn_quick_start"));
  EXPECT_THAT(requests(), ElementsAre());
  play("AUTO_PLAY playerID=1 on=true byApplicationPause=true");
  EXPECT_FALSE(main().IsAutoPlay);
  picture("out");
}

TEST_F(MatchCore, TheEndClosesAnOpenQuestionWhenItArrives) {
  begin("room playType=" + std::to_string(Type::PLAY_TYPE_AI_2) + "\nGIVE_TURN toId=1 remainedCycle=9");
  ingame_popup_manager& popups = ingame_popup_manager::of(main());
  tap("ai_mode_btn_exit"), pass(0.5);
  ASSERT_TRUE(popups.GetActivePopup(INGAME_POPUP_TYPE::EXIT));
  send(std::string("MOVE_FORWARD playerID=2 step=20 fakeStep=20 causeType=-1\n") + gameEnd), pass(1);
  EXPECT_FALSE(popups.GetActivePopup(INGAME_POPUP_TYPE::EXIT));
  EXPECT_FALSE(shown("ai_mode_btn_exit"));
}

TEST_F(MatchCore, WhoLeavesANationalTeamSeesTheResultAndNothingElse) {
  begin("room playType=" + std::to_string(Type::PLAY_TYPE_NATIONAL_WAR_TEAM));
  BlockInfo& card = *main().object().get<BlockInfo>();
  card.start(card.ShowBlockInfoPopup(1)), pass(1);
  ASSERT_TRUE(card.IsShowBlockInfoPopup());
  play("EXIT_PLAY userId=1 playResult._playerId=1\nwait 4");
  picture("national_exit");
  EXPECT_TRUE(world.findComponent<popup_result>());
  EXPECT_FALSE(card.IsShowBlockInfoPopup());
}

TEST_F(MatchCore, ASpectatorSeesMessagesAtThePaceOfTheMatch) {
  begin("room me=watcher views=0");
  main().ElapsedTimeSinceGameStart = 4.2f;
  send("MOVE_FORWARD playerID=1 step=2 fakeStep=2 elapsedTimeSinceGameStart=5000 recordingSeq=17");
  pass(0.6);
  EXPECT_EQ(main().ReceivedRecordingSeq, 17);
  EXPECT_EQ(player(1).CurrentBlockId(), 0);
  pass(0.4);
  EXPECT_EQ(player(1).CurrentBlockId(), 2);
}

TEST_F(MatchCore, OnlyAPracticeThatBreaksLeadsOut) {
  const std::string broken = "MATCHING_NOTICE cause=3";
  begin(room(Type::PLAY_TYPE_AI_2) + "\nMATCHING_NOTICE cause=1");
  EXPECT_FALSE(global().Users.empty());
  global().RoomInfo.playType = Type::PLAY_TYPE_FREE_INDIVIDUAL_2;
  play(broken);
  EXPECT_FALSE(global().Users.empty());
  global().RoomInfo.playType = Type::PLAY_TYPE_AI_2;
  send(broken), frame();
  EXPECT_TRUE(global().Users.empty());
  EXPECT_EQ(global()._nextScene, GameGlobal::SCENE::SCENE_LOBBY);
}

TEST_F(MatchCore, OpenChoicesEndWithTheOwnThrowAndWithAutoPlay) {
  begin("room views=0\nGIVE_TURN toId=2 remainedCycle=9");
  std::vector<bool> ends;
  main().at<OpenChoicesEnd>(main(), [&](OpenChoicesEnd end) { ends.push_back(end.byAutoPlay); });
  play("THROW_DICE playerID=2 dice1=1");
  EXPECT_THAT(ends, ElementsAre());
  play(
      "GIVE_TURN playerID=2 toId=1 remainedCycle=9\nTHROW_DICE playerID=1 dice1=1\nTHROW_DICE playerID=1 "
      "dice1=1");
  play("AUTO_PLAY playerID=1 on=true\nAUTO_PLAY playerID=1 on=true\nAUTO_PLAY playerID=1 on=false");
  EXPECT_THAT(ends, ElementsAre(false, true));
}

// --- moments

Routine countPass(ingame_main& main, int64_t playerID, int32_t blockId, int* count) {
  co_await main.whenPiecePasses(playerID, blockId);
  ++*count;
}

TEST_F(MatchCore, ARoutineWaitsUntilThatPiecePassesThatBlock) {
  begin("room views=0");
  int passes = 0;
  main().start(countPass(main(), 1, 3, &passes));
  play("MOVE_FORWARD playerID=2 step=5 fakeStep=5\nMOVE_FORWARD playerID=1 step=2 fakeStep=2");
  EXPECT_EQ(passes, 0);
  play("MOVE_FORWARD playerID=1 step=2 fakeStep=2");
  EXPECT_EQ(passes, 1);
}

TEST_F(MatchCore, AMatchThatIsStoppedForgetsWhatWaits) {
  begin("room views=0");
  int passes = 0;
  main().start(countPass(main(), 1, 1, &passes));
  const engine::Completion never;
  main().before<P_GC_TURN_END>(main(), [&](const P_GC_TURN_END&) -> engine::Pending { return never; });
  send("TURN_END\nMOVE_FORWARD playerID=1 step=5 fakeStep=5"), pass(0.2);
  main().start(main().PausedTurnBySkill());
  main().StopPlaying();
  main().StartPlaying();
  EXPECT_FALSE(main()._isPausedTurnBySkill);
  play("MOVE_FORWARD playerID=1 step=2 fakeStep=2");
  EXPECT_EQ(player(1).CurrentBlockId(), 2);
  EXPECT_EQ(passes, 0);
}

// --- abilities

TEST_F(MatchCore, ACharactersAbilityHasAllThatRaisesIt) {
  constexpr int32_t diceControl = 6, unknown = 9;
  begin(R"(room views=0
           seat 1 character.grade=1 character.exp=0
           seat 2 character.iteminfo_char_ID=1 character.exp=99999 _itemAdditionalValue._abilityStackRate=50 _abilityBuffType=6 _abilityBuffValue=7 guildEmblemLevel=2 guildEmblemID=0,1,1)");
  EXPECT_EQ(main().GetCharAbilityValue(1, diceControl, true, true, true), 28);  // 46 % of 60 at level 1
  EXPECT_EQ(main().GetCharAbilityValue(2, diceControl, false, true, true), 60 + 30 + 3);  // one emblem counts
  EXPECT_EQ(main().GetCharAbilityValue(2, diceControl, true, true, true), 60 + 30 + 3 + 7);
  player(2).AbilityBuffType = unknown;
  EXPECT_EQ(main().GetCharAbilityValue(2, unknown, true, true, true), 0);
  player(1).AbilityBuffType = diceControl;
  for (const auto& [buff, value] : {std::pair{-500, 1}, {5000, 1000}, {-28, 0}}) {
    player(1).AbilityBuffValue = buff;
    EXPECT_EQ(main().GetCharAbilityValue(1, diceControl, true, true, true), value);
  }
  EXPECT_EQ(main().GetCharAbilityValue(7, diceControl, true, true, true), 0);
}

}  // namespace

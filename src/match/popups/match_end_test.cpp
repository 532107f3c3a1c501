#include "app/remembered.h"
#include "match/aiming/target_picker.h"
#include "match/popups/block_info.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/result_popup.h"
#include "match/script/test_script.h"

namespace {

using MatchEndTest = ScriptedMatch;
using Type = Define::PLAY_TYPE;

TEST_F(MatchEndTest, TheEndClosesAnOpenQuestionWhenItArrives) {
  begin("room playType=" + std::to_string(Type::PLAY_TYPE_AI_3) + "\nGIVE_TURN toId=1 remainedCycle=9");
  ingame_popup_manager& popups = ingame_popup_manager::of(main());
  tap("ai_mode_btn_exit");
  pass(0.5);
  ASSERT_TRUE(popups.GetActivePopup(INGAME_POPUP_TYPE::EXIT));
  send(
      "MOVE_FORWARD playerID=2 step=20 fakeStep=20 causeType=-1\nGAME_END roomInitPlaySuccess=true "
      "playResultInfoList[0]._playerId=1 playResultInfoList[1]._playerId=2 "
      "playResultInfoList[1]._isWin=true");
  pass(1);
  EXPECT_FALSE(popups.GetActivePopup(INGAME_POPUP_TYPE::EXIT));
  EXPECT_FALSE(shown("ai_mode_btn_exit"));
}

// Between the end's arrival and the result lie the rest of the match and the cheers.
TEST_F(MatchEndTest, AMatchThatIsOverIsNotLeftAnyMore) {
  begin("room playType=" + std::to_string(Type::PLAY_TYPE_AI_2) + "\nGIVE_TURN toId=1 remainedCycle=9");
  send(
      "MOVE_FORWARD playerID=2 step=20 fakeStep=20 causeType=-1\nGAME_END roomInitPlaySuccess=true "
      "playResultInfoList[0]._playerId=1 playResultInfoList[1]._playerId=2 "
      "playResultInfoList[1]._isWin=true");
  pass(0.5);
  engine::Input::get().press(engine::Key::escape);
  pass(0.5);
  EXPECT_EQ(ingame_popup_manager::of(main()).CurPopupType(), INGAME_POPUP_TYPE::NONE);
  send("EXIT_PLAY userId=1");  // the answer to a wish to leave that the end has overtaken
  EXPECT_TRUE(passUntil([this] { return world.findComponent<popup_result>().alive(); }));
  EXPECT_TRUE(global().isInMatch());
}

engine::Routine aimAtACity(ingame_main& main) {
  co_await main.object().get<TargetPicker>()->pick(parseScripts("select(all,city,pick)"), {});
}

TEST_F(MatchEndTest, WhoLeavesANationalTeamHasNothingLeftToDo) {
  begin("room playType=" + std::to_string(Type::PLAY_TYPE_NATIONAL_WAR_TEAM) +
        "\nGIVE_TURN toId=1 remainedCycle=9 diceNum=2\nPAUSE_TURN playerID=1 bIs=false\nwait 1");
  main().start(aimAtACity(main()));
  pass(0.5);
  ASSERT_TRUE(shown("btn_SkillCancel"));
  play("EXIT_PLAY userId=1 playResult._playerId=1\nwait 4");
  for (const char* part : {"btn_SkillCancel", "INGAME_ALERT_MOVABLE_DICE_NUM", "btn_roll"})
    EXPECT_FALSE(shown(part)) << part;
}

TEST_F(MatchEndTest, WhoLeavesANationalTeamSeesTheResultAndNothingElse) {
  begin("room playType=" + std::to_string(Type::PLAY_TYPE_NATIONAL_WAR_TEAM));
  BlockInfo& card = *main().object().get<BlockInfo>();
  card.start(card.ShowBlockInfoPopup(1));
  pass(1);
  ASSERT_TRUE(card.IsShowBlockInfoPopup());
  main().PreRankpointLadder = 500;
  remembered::awaitsResult.set(true);
  play("EXIT_PLAY userId=1 playResult._playerId=1 playResult._ladderpoint=-20\nwait 4");
  picture("national_exit");
  EXPECT_TRUE(world.findComponent<popup_result>());
  EXPECT_FALSE(remembered::awaitsResult) << "the lobby would say that the connection was lost";
  EXPECT_FALSE(card.IsShowBlockInfoPopup());
  tap("btn_lp");
  pass(0.5);
  picture("national_exit_shield");
  EXPECT_TRUE(shown("INGAME_POPUP_GENIUS_SHIELD", "cover")) << "the result is behind it, and not the board";
}

}  // namespace

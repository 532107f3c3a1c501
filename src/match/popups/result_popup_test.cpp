/*
 * Plays scripted ends of matches and checks what the result popup says, how long it stays and
 * where it leads. A test begins a match, sets what the script can't, delivers a GAME_END with one
 * row for each player it cares about, lets time pass and then looks up labels and buttons by their
 * names. Much depends on the order: the ladder points must be set before the end arrives, and taps
 * count only once the popup accepts them. The last test leaves the popup out and asks
 * result::reason() directly.
 */
#include "match/popups/result_popup.h"

#include "app/lobby_state.h"
#include "data/records/rows_map.h"
#include "items/owned/play_boxes.h"
#include "match/core/leaving.h"
#include "match/popups/result_stage.h"
#include "match/popups/test_popups.h"
#include "testing/sight.h"
#include "text/bitmap_money.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using Type = Define::PLAY_TYPE;
using TYPE = INGAME_POPUP_TYPE;

struct MatchResult : ScriptedPopups {
  // Wins with a blow that is better than any before.
  void winOn(int32_t mapID) {
    // The map is part of the text that sets up the match, so both tests of the stamp play the same
    // blow of 9,000,000 and differ only in the map: 4 expects a stamp, 1 expects none.
    beginIn(ranked, "mapID=" + std::to_string(mapID) +
                        "\nGAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 "
                        "playResultInfoList[0]._isWin=true playResultInfoList[0]._damageVey=9000000 "
                        "playResultInfoList[1]._playerId=2\nwait 2");
  }
  // The result opens, and offers the shield.
  void losePoints() {
    beginIn(ranked);
    // Must be set between the beginning, which creates the match, and the end, which reads it.
    // With 0 points here there would be no shield to offer, as the next test shows.
    main().PreRankpointLadder = 500;
    // No wait follows, unlike in the other scripts: the callers watch for the first moment at
    // which a button exists and time their taps from there.
    send(
        "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 "
        "playResultInfoList[0]._ladderpoint=-20 playResultInfoList[1]._playerId=2 "
        "playResultInfoList[1]._isWin=true");
  }
};

// The row takes 20 points from a player who has 0. The popup has to stay at 0 instead of showing
// -20, and as nothing is lost there is nothing that a shield could save.
TEST_F(MatchResult, TakesNoPointsFromWhoHadNone) {
  beginIn(ranked);
  main().PreRankpointLadder = 0;
  play(
      "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 "
      "playResultInfoList[0]._ladderpoint=-20\nwait 1");
  EXPECT_EQ(labelOf("icon_LP", "text"), "0 LP");
  EXPECT_FALSE(shown("btn_lp"));
}

TEST_F(MatchResult, StaysWhenItsTimeIsOverUntilTheShieldIsDecided) {
  beginIn(Type::PLAY_TYPE_MATCHUP_ARENA_INDIVIDUAL);
  main().PreRankpointLadder = 500;
  play(
      "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 "
      "playResultInfoList[0]._ladderpoint=-20\nwait 1");
  tap("btn_lp");
  // Longer than the popup stays by itself. That the scene changes so soon after Cancel() shows
  // that the time had run out behind the open question and was only held back by it.
  pass(8);
  ASSERT_TRUE(popups().GetActivePopup(TYPE::RANK_SHIELD));
  EXPECT_TRUE(world.findComponent<popup_result>());
  popups().CurPopupObject()->Cancel();
  pass(1);
  EXPECT_NE(global().currentScene, GameGlobal::SCENE::SCENE_GAME);
}

TEST_F(MatchResult, StaysWhenItsTimeIsOverWhileAPlayBoxIsLookedAtOrOpened) {
  beginIn(Type::PLAY_TYPE_MATCHUP_ARENA_INDIVIDUAL);
  play("GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1\nwait 1");
  const auto window = PopupManager::ShowPopupEx({.popupType = PopupType::PLAYBOX_GETINFO, .arg = PlayBox()});
  ASSERT_TRUE(window);
  pass(8);
  EXPECT_TRUE(world.findComponent<popup_result>());
  // Set before the window closes, so that there is no moment at which neither the window nor the
  // opening of the box holds the result back.
  playBoxes().OPEN_BOX_INFO.emplace();
  PopupManager::ClosePopupEx(window.get());
  pass(2);
  EXPECT_TRUE(world.findComponent<popup_result>()) << "the rewards are on their way";
  playBoxes().OPEN_BOX_INFO.reset();
  pass(1);
  EXPECT_NE(global().currentScene, GameGlobal::SCENE::SCENE_GAME);
}

TEST_F(MatchResult, TellsAWinningTeamItsExtrasInPlainWords) {
  beginIn(Type::PLAY_TYPE_GRADE_TEAM_4_PRO);
  play(
      "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 playResultInfoList[0]._isWin=true "
      "playResultInfoList[0]._isBreakThroughVey=true playResultInfoList[0]._breakThroughVey=12000000 "
      "playResultInfoList[1]._playerId=3 playResultInfoList[1]._bettingVey=9000000 "
      "playResultInfoList[2]._playerId=2 playResultInfoList[2]._bettingVey=4000000\nwait 1");
  // The two bets differ so that the text tells whose row was read: 4,000,000 stands in the row of
  // player 2, while the row before it, that of player 3, has 9,000,000.
  EXPECT_EQ(labelOf("text_loan_player"), "Bets back to your partner: 4M");
  EXPECT_THAT(labelOf("frame_win", "text_vey"), testing::StartsWith("12M"));
}

TEST_F(MatchResult, AnyNameBelowASmallFigureIsReadable) {
  constexpr int readable = 16;
  // Four seats fill all three places beside the large figure. The names are long in different
  // ways: the widest Latin letter, Hangul syllables, and an ordinary name in capitals.
  beginIn(Type::PLAY_TYPE_FREE_TEAM_4,
          "seats=4\nseat 2 nickName=WWWWWWWWWWWW\nseat 3 nickName=가나다라마바사아자차카타\n"
          "seat 4 nickName=MAXIMILIANUS");
  play(
      "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 playResultInfoList[0]._isWin=true "
      "playResultInfoList[1]._playerId=3 playResultInfoList[1]._isWin=true playResultInfoList[2]._playerId=2 "
      "playResultInfoList[3]._playerId=4\nwait 2");
  picture("result_long_names");
  // showStage() numbers these places from 1 and leaves out the large figure, so four players give
  // other_1 to other_3.
  for (const char* other : {"other_1", "other_2", "other_3"})
    EXPECT_GE(shown(other, "name")->get<widget::Label>()->finalFontSize(), readable)
        << labelOf(other, "name");
}

TEST_F(MatchResult, NamesTheVeyThatThePlayerHasNow) {
  beginIn(ranked);
  play(
      "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 playResultInfoList[0]._isWin=true "
      "playResultInfoList[0]._originalVey=250000000 playResultInfoList[0]._currentVey=303200000 "
      "playResultInfoList[0]._bettingVey=28800000 playResultInfoList[1]._playerId=2\nwait 5");
  // The sum is _currentVey as it stands, 303,200,000. The bet of 28,800,000 is only mentioned;
  // adding it would give 332M.
  EXPECT_EQ(labelOf("text_now"), "Your Vey: 303M 200K, bets are back");
  picture("result_with_prize");
}

TEST_F(MatchResult, IsSharedWithTheWholeAmountAlsoWhileItCounts) {
  beginIn(ranked);
  play(
      "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 playResultInfoList[0]._isWin=true "
      "playResultInfoList[0]._currentVey=53200000 playResultInfoList[1]._playerId=2\nwait 1");
  const auto amount = shown("frame_win", "text_money")->inChildren<widget::Label>();
  // Makes sure that the amount is still on its way up. Had it arrived already, the check after
  // Share() would pass without proving anything.
  EXPECT_NE(amount->text(), text::bitmapMoney(53'200'000));
  world.findComponent<popup_result>()->Share();
  pass(0.1);
  EXPECT_EQ(amount->text(), text::bitmapMoney(53'200'000));
}

TEST_F(MatchResult, TellsWhoHasPlayedWithFriendsThatTheirVeyIsWhole) {
  begin("seat 1 _veyMoney=100000000\nTURN_OVER playerID=2");
  // Differs from the 100,000,000 that the seat has in the match, so "250M" in the text can only
  // come from the wallet.
  global().ownRecords().WalletInfo.vey_value = 250'000'000;
  play(
      "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 "
      "playResultInfoList[1]._playerId=2 playResultInfoList[1]._isWin=true\nwait 2");
  EXPECT_EQ(labelOf("text_now"), "This match cost no Vey: you still have 250M");
  picture("result_among_friends");
}

TEST_F(MatchResult, StampsABestBlowOnTheSeasonsMap) {
  winOn(4);
  EXPECT_TRUE(shown("ICON_STAMP_BESTBLOW") && shown("bestblow"));
  picture("result_best_blow");
}

TEST_F(MatchResult, StampsNoBlowOnAnotherMap) {
  winOn(1);
  // Without a popup the stamps would be missing too, and the next check would pass for the wrong
  // reason.
  ASSERT_TRUE(world.findComponent<popup_result>());
  EXPECT_FALSE(shown("ICON_STAMP_BESTBLOW") || shown("bestblow"));
}

TEST_F(MatchResult, TellsWhoHasLostWhatDidItAndWhereToGrow) {
  beginIn(ranked,
          "\nseat 1 ladder_point=50 _bankruptCauseType=5 _bankruptCauseID=1\nTURN_OVER playerID=2\n"
          "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 "
          "playResultInfoList[0]._ladderpoint=-20 "
          "playResultInfoList[0]._originalVey=9000000 playResultInfoList[0]._bettingVey=4000000 "
          "playResultInfoList[1]._playerId=2 "
          "playResultInfoList[1]._isWin=true\nwait 2");
  const auto result = world.findComponent<popup_result>();
  ASSERT_TRUE(result);
  EXPECT_TRUE(result->object().find("AnchorRight/popup_lose_cause")->active());
  // There is no second line with the sums here: cashOf() adds one only if the winners have more
  // than the others.
  EXPECT_EQ(labelOf("why"), "Most cash: " + player(2).NickName());
  picture("result_lost");
  // Leaving by the tip for the dice must not carry this wish along, or a new match would begin
  // instead of the scene that was tapped; hence the check of _QuickMatch.
  main().notes<NextMatch>().asked.emplace();  // was asked for, but the match has ended first
  tap("stronger", "dice");
  EXPECT_FALSE(lobbyState()._QuickMatch);
  // Where no component of this name is registered, the same tap is expected to end in the lobby.
  EXPECT_EQ(global().currentScene,
            engine::ComponentType::find("DiceSceneMessage") ? SCENE::SCENE_DICE : SCENE::SCENE_LOBBY);
}

// The first moments of the popup ignore input. A tap and the back key come 0.2 after the button
// appears and must do nothing; the same tap 0.4 later must close the popup, so the input is only
// delayed and not lost for good.
TEST_F(MatchResult, IsNotLeftByATapThatWasMeantForTheMatch) {
  losePoints();
  ASSERT_TRUE(passUntil([this] { return shown("stronger", "dice").alive(); }));
  pass(0.2);
  engine::Input::get().press(engine::Key::escape);
  tap("stronger", "dice");
  pass(0.4);
  ASSERT_TRUE(shown("btn_lp")) << "the shield could not be bought any more";
  tap("stronger", "dice");
  pass(0.3);
  EXPECT_FALSE(shown("btn_lp"));
}

TEST_F(MatchResult, IsNotLeftByFurtherTapsOnAQuestionsAnswer) {
  losePoints();
  ASSERT_TRUE(passUntil([this] { return shown("btn_quick_start").alive(); }));
  // Lets the time pass in which the popup ignores taps, so that the question really opens.
  pass(1.5);
  tap("btn_quick_start");
  pass(1);
  const auto no = shown("INGAME_POPUP_QUICK_START", "btn_cancel");
  ASSERT_TRUE(no);
  // Taken before the taps, since the button goes away with the first one that answers.
  const engine::Vec2 place = sight::middleOf(*no);
  for (int taps = 0; taps < 5; ++taps) {
    // Touches go to a place and not to a named button: from the second on, they hit whatever lies
    // below the closed question. Each phase gets a frame of its own, so that a press and its
    // release are seen one after the other.
    for (const auto phase : {engine::TouchPhase::began, engine::TouchPhase::ended}) {
      engine::Input::get().touch(0, place, phase);
      frame();
    }
    pass(0.2);
  }
  EXPECT_FALSE(shown("INGAME_POPUP_QUICK_START"));
  EXPECT_TRUE(shown("btn_lp")) << "the shield could not be bought any more";
}

// Adds one cause after another to the same match, from the weakest to the strongest, and thereby
// checks the order in which reason() asks for them: colours win over cash although the rounds are
// over, and bankruptcy wins over colours although the buffs are still there.
TEST_F(MatchResult, TellsWhyTheMatchIsOver) {
  begin(
      "room seats=2 views=0\nseat 1 _playMoney=13500000\nseat 2 nickName=Bo _playMoney=24000000\nGIVE_TURN "
      "toId=2 remainedCycle=3 diceNum=2 diceId=1");
  const std::vector<BATTLE_RESULT_PLAYER_INFO> ends{{._playerId = 1}, {._playerId = 2, ._isWin = true}};
  // Three rounds are left and nothing has been decided, so there is nothing to tell.
  EXPECT_EQ(result::reason(main(), ends), "");
  play("TURN_OVER playerID=2");
  EXPECT_EQ(result::reason(main(), ends), "Most cash: Bo\n24M to 13M 500K");
  // With equal cash the sums explain nothing, and only the first line remains.
  player(1).PlayMoney = player(2).PlayMoney;
  EXPECT_EQ(result::reason(main(), ends), "Most cash: Bo");
  play("DRAW_RESULT");
  EXPECT_EQ(result::reason(main(), ends), "Highest card after a tie: Bo");
  main().state<TieDrawn>() = {};

  // Takes the first block of each of two different colours; those with a negative group have no
  // colour that counts. One block for each is enough, because colorsOf() counts a colour as soon
  // as one of its blocks has the buff.
  std::set<int32_t> colours;
  for (const auto& block : main()._blocks) {
    if (block->Group() < 0 || colours.size() == 2 || !colours.insert(block->Group()).second) continue;
    const std::string id = std::to_string(block->Id());
    play("CHANGE_BLOCK_OWNER newOwnerID=2 grade=1 blockID=" + id);
    play(
        "ADD_BUFF_TO_BLOCK playerID=2 buffType=7 buffValue=2 triggerPlayerID=2 turnCount=-1 causeType=-1 "
        "blockID=" +
        id);
  }
  EXPECT_EQ(result::reason(main(), ends), "All cities of two colours: Bo");
  player(1).Bankruptcy = true;
  EXPECT_EQ(result::reason(main(), ends), "Bankrupt: You");
  // Uses up the loans, so that loansLeft() finds none and the other wording is chosen.
  player(1).PlayInfo()._loanCount = main().MapLogicInfo().maxLoanCount;
  EXPECT_EQ(result::reason(main(), ends), "Bankrupt, no loans left: You");
}

}  // namespace

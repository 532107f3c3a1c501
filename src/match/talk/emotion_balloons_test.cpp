/*
 * Plays scripted matches and checks what the balloons beside the players' panels say. A test feeds
 * EMOTICON packets or raises an Emotion moment, lets some time pass and reads a panel with said(),
 * which gives an empty string for a silent one. Several tests also watch the piece's own alert,
 * because a player's balloon and the alert must not speak together.
 */
#include "match/talk/emotion_balloons.h"

#include "core/game_state.h"
#include "match/core/story_match.h"
#include "match/pieces/alert_control.h"
#include "match/talk/test_talk.h"

namespace {

TEST_F(TableTalk, EachKindIsShownBesideItsSender) {
  begin("room seats=4");
  // said() takes panel numbers that start at 1, so each HUD index is raised by one.
  const int panels[] = {stage().GetHUDIndex(2) + 1, stage().GetHUDIndex(3) + 1, stage().GetHUDIndex(4) + 1};
  play(
      "EMOTICON playerID=1 emotionType=1\nEMOTICON playerID=2 emotionType=8\n"
      "EMOTICON playerID=3 emotionType=121\nEMOTICON playerID=4 emotionType=0\nwait 0.4");
  EXPECT_EQ(said(1), "Is that all you have?");
  EXPECT_EQ(said(panels[0]), "emoticon_love");
  EXPECT_EQ(said(panels[1]), "emoticon_rich");
  picture("talk_2_balloons");
  pass(1);
  play("EMOTICON playerID=1 emotionType=1001");
  // The second face comes about 1.4 s after the first and is read at about 2.9 s. The first one's
  // two seconds are over by then, so a countdown left running would have hidden it.
  pass(1.5);
  EXPECT_EQ(said(1), "emoticon_cheer") << "it has its own two seconds";
  EXPECT_EQ(said(panels[2]), "");
}

TEST_F(TableTalk, BlockedAndUnknownFacesAreNotShown) {
  begin("room seats=4");
  player(2).IsBlockEmoticon = true;
  // Player 2 is blocked, 101 and 777 give no face, and player 9 has no seat among the four.
  play(
      "EMOTICON playerID=2 emotionType=8\nEMOTICON playerID=1 emotionType=101\n"
      "EMOTICON playerID=3 emotionType=777\nEMOTICON playerID=9 emotionType=8\nwait 0.4");
  for (const int panel : {1, 2, 3, 4}) EXPECT_EQ(said(panel), "") << panel;
}

TEST_F(TableTalk, NobodySaysTwoThingsAtOnce) {
  begin();
  const auto piece = stage().GetCharAlert(1);
  // CurAlert() may be null, and an alert that exists may be hidden, so both are asked.
  const auto speaks = [&] { return piece->CurAlert() && piece->CurAlert()->active(); };
  main().moment(Emotion{1, EMOTION_TYPE::ET_BUILD});
  pass(0.3);
  EXPECT_EQ(said(1), "This one is mine!");
  piece->OnShowAlert("INGAME_STATUS_ALERT_DICE_DOUBLE", 2.0f);
  pass(0.3);
  EXPECT_EQ(said(1), "");
  EXPECT_TRUE(speaks());
  main().moment(Emotion{1, EMOTION_TYPE::ET_BUILD});
  pass(0.3);
  EXPECT_EQ(said(1), "This one is mine!");
  EXPECT_FALSE(speaks());

  // This face comes from the player and not from a moment of the match, so the alert may not push
  // it away.
  play("EMOTICON playerID=1 emotionType=8\nwait 0.3");
  piece->OnShowAlert("INGAME_STATUS_ALERT_DICE_DOUBLE", 2.0f);
  pass(0.3);
  EXPECT_EQ(said(1), "emoticon_love") << "a player's own greeting stays";
}

TEST_F(TableTalk, NoWordCoversTheCityOfTheStart) {
  begin();
  // The conquest has a sign of its own, and the balloon has to stay silent beside it.
  play("CHANGE_BLOCK_OWNER playerID=1 blockID=1 newOwnerID=1 grade=1 causeType=3003\nwait 0.3");
  picture("city_of_the_start");
  EXPECT_TRUE(shown("INGAME_START_ITEM_INSTANCES_CITY_CONQUERED"));
  EXPECT_EQ(said(1), "");
}

TEST_F(TableTalk, APieceGoesOnSpeakingWhereItsCharacterHasNoLine) {
  begin("seat 1 character.iteminfo_char_ID=13");
  const auto piece = stage().GetCharAlert(1);
  piece->OnShowAlert("INGAME_STATUS_ALERT_DICE_DOUBLE", 2.0f);
  pass(0.3);
  // Character 13 has nothing to say to this moment, so the alert must not be silenced for it.
  main().moment(Emotion{1, EMOTION_TYPE::ET_BUILD});
  pass(0.3);
  EXPECT_EQ(said(1), "");
  EXPECT_TRUE(piece->CurAlert() && piece->CurAlert()->active());
}

TEST_F(TableTalk, InTheStoryOnlyItsLinesAreSaid) {
  begin("seat 2 character.iteminfo_char_ID=11");
  gameState<StoryMatch>().isPlaying = true;
  play("anew\nEMOTICON playerID=1 emotionType=8\nwait 0.3");
  EXPECT_EQ(said(1), "");
  EXPECT_FALSE(shown("btn_emoticon") || shown("ingame_chat", "off"));
  main().object().get<EmotionBalloons>()->ShowStoryLine(11, "emoji_ingame", 3);
  // The line is given 3 s: it is still there at 2.5 s and gone at 3.5 s.
  pass(2.5);
  const int other = stage().GetHUDIndex(2) + 1;
  EXPECT_EQ(said(other), "My pet hasn't learnt that yet.");
  pass(1);
  EXPECT_EQ(said(other), "");
}

}  // namespace

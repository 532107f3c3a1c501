/*
 * Tests the talk at the table as a whole: the trays of faces, the balloons, the server's texts and
 * the chat. TableTalk builds on the scripted match and adds ways to open a tray, to read a balloon
 * and to list the requests sent. MatchChat adds the chat's bubble to that. Tests feed packets with
 * play(), let the match's time run with pass() and then compare what is visible or sent, so the
 * waits between the steps are part of what they check.
 */
#include "app/game_global.h"
#include "core/game_state.h"
#include "data/records/define.h"
#include "match/core/story_match.h"
#include "match/pieces/alert_control.h"
#include "match/script/test_script.h"
#include "match/talk/emotion_balloons.h"
#include "match/talk/ingame_chat.h"
#include "net/messages/chat.h"
#include "widgets/label.h"
#include "widgets/sprite.h"
#include "widgets/text_input.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct TableTalk : ScriptedMatch {
  static std::string panel(int number) { return "HUD_0" + std::to_string(number) + "_emoticon_balloon"; }
  // A balloon holds either words or a picture. The label is asked first, then the sprite's name is
  // given; an empty string means that neither is visible.
  std::string said(int number) const {
    const auto label = shown(panel(number), "HUD_EMOTICON_BALLOON/label_emo/pivot/Label");
    if (label) return std::string(label->get<widget::Label>()->text());
    const auto face = shown(panel(number), "HUD_EMOTICON_BALLOON/img_emo/emo/position/rotation/scail/img");
    return face ? face->get<widget::Sprite>()->name() : "";
  }
  // Waits after the tap, so that the tray has opened or the refusal is on show when the test
  // looks.
  void open(std::string_view button) { tap(button), pass(0.3); }
  std::vector<std::string> sent() {
    auto all = requests();
    // Requests of the loading phase would spoil the exact lists that the tests compare with.
    std::erase_if(all, [](const std::string& line) { return line.starts_with("CG_LOADING"); });
    return all;
  }
};

TEST_F(TableTalk, AFaceIsSentAndTheTrayRests) {
  begin();
  open("btn_emoticon");
  EXPECT_FALSE(shown("emo_btn_119"));
  picture("talk_1_tray");
  tap("new_emoticon", "emo_popup/emo_btn_8");
  EXPECT_THAT(sent(), ElementsAre(HasSubstr("emotionType=8")));
  // 1.1 s after the face was sent the button still refuses, and the player's own balloon tells the
  // remaining time instead of the tray opening.
  pass(1.1), open("btn_emoticon");
  EXPECT_EQ(said(1), "Again in 2 s");
  EXPECT_FALSE(shown("new_emoticon", "emo_popup"));
  // By now about 3.4 s have passed since the face was sent, and the rest is over.
  pass(2), open("btn_emoticon");
  EXPECT_TRUE(shown("new_emoticon", "emo_popup"));
  // The tray is open at this point; the beginning of a turn has to close it.
  play("GIVE_TURN toId=1 remainedCycle=9\nwait 0.3");
  EXPECT_FALSE(shown("new_emoticon", "emo_popup"));
}

TEST_F(TableTalk, NobodySaysTwoThingsAtOnce) {
  begin();
  const auto piece = stage().GetCharAlert(1);
  // An alert may be missing or may exist but be hidden; neither counts as speaking.
  const auto speaks = [&] { return piece->CurAlert() && piece->CurAlert()->active(); };
  main().moment(Emotion{1, EMOTION_TYPE::ET_BUILD}), pass(0.3);
  EXPECT_EQ(said(1), "This one is mine!");
  // First the alert takes the place of the prompted line, and below a new prompted line takes the
  // place of the alert. The later one wins both times.
  piece->OnShowAlert("INGAME_STATUS_ALERT_DICE_DOUBLE", 2.0f), pass(0.3);
  EXPECT_EQ(said(1), "");
  EXPECT_TRUE(speaks());
  main().moment(Emotion{1, EMOTION_TYPE::ET_BUILD}), pass(0.3);
  EXPECT_EQ(said(1), "This one is mine!");
  EXPECT_FALSE(speaks());

  // A face the player chose is not prompted by the match, so here the later alert does not win.
  play("EMOTICON playerID=1 emotionType=8\nwait 0.3");
  piece->OnShowAlert("INGAME_STATUS_ALERT_DICE_DOUBLE", 2.0f), pass(0.3);
  EXPECT_EQ(said(1), "emoticon_love") << "a player's own greeting stays";
}

TEST_F(TableTalk, EachKindIsShownBesideItsSender) {
  begin("room seats=4");
  // The seats of the others are looked up, as a player's number need not be that of the panel. The
  // index is raised by one to fit panel().
  const int panels[] = {stage().GetHUDIndex(2) + 1, stage().GetHUDIndex(3) + 1, stage().GetHUDIndex(4) + 1};
  play(
      "EMOTICON playerID=1 emotionType=1\nEMOTICON playerID=2 emotionType=8\n"
      "EMOTICON playerID=3 emotionType=121\nEMOTICON playerID=4 emotionType=0\nwait 0.4");
  EXPECT_EQ(said(1), "Is that all you have?");
  EXPECT_EQ(said(panels[0]), "emoticon_love");
  EXPECT_EQ(said(panels[1]), "emoticon_rich");
  picture("talk_2_balloons");
  // The new face is read 1.5 s after it came but about 2.9 s after the words before it. It would
  // be gone if the older countdown still ran.
  pass(1), play("EMOTICON playerID=1 emotionType=1001"), pass(1.5);
  EXPECT_EQ(said(1), "emoticon_cheer") << "it has its own two seconds";
  EXPECT_EQ(said(panels[2]), "");

  // Now the cheer is 2.5 s old and gone, so the empty panels below are not owed to luck with an
  // older balloon.
  pass(1);
  player(2).IsBlockEmoticon = true;
  play(
      "EMOTICON playerID=2 emotionType=8\nEMOTICON playerID=1 emotionType=101\n"
      "EMOTICON playerID=3 emotionType=777\nEMOTICON playerID=9 emotionType=8");
  // The three texts are joined, so one check fails if any of the panels speaks.
  EXPECT_EQ(said(1) + said(panels[0]) + said(panels[1]), "");
}

TEST_F(TableTalk, OneTrayIsOpenAtATime) {
  begin("seat 1 petInfo.seq=7 petInfo.id=1 petEquipInfo.emojiList=99,1");
  // Opening the pet's tray has to close the tray of faces.
  open("btn_emoticon"), open("btn_pet");
  EXPECT_FALSE(shown("new_emoticon", "emo_popup"));
  tap("emo_img", "emo_btn_1");
  // Button 1 of the pet's tray is sent as 1001, whereas button 8 of the other tray is sent as
  // plain 8.
  EXPECT_THAT(sent(), ElementsAre(HasSubstr("emotionType=1001")));
}

TEST_F(TableTalk, AFaceThatThePetHasNotLearntIsNotSent) {
  // The pet knows face 1 only, so button 2 is the locked one. Tapping it sends nothing, leaves the
  // tray open and lets the player's own balloon explain.
  begin("seat 1 petInfo.seq=7 petInfo.id=1 petEquipInfo.emojiList[0]=1");
  open("btn_pet");
  tap("emo_img", "emo_btn_2"), pass(0.4);
  EXPECT_THAT(sent(), IsEmpty());
  EXPECT_EQ(said(1), "My pet hasn't learnt that yet.");
  EXPECT_TRUE(shown("emo_img"));
  picture("talk_6_locked");
}

TEST_F(TableTalk, MembersHaveAThirdRow) {
  begin();
  // The membership is global and would outlive the test, so it is emptied again right after the
  // match is set up anew. The third row still has to be there, as it was decided during that
  // setup.
  USER_MEMBERSHIP_INFO& membership = global().UserMembershipInfo;
  membership.groupID = 1, membership.classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_A;
  play("anew");
  membership = {};
  open("btn_emoticon");
  picture("talk_7_members");
  tap("emo_btn_125");
  EXPECT_THAT(sent(), ElementsAre(HasSubstr("emotionType=125")));
}

TEST_F(TableTalk, InTheStoryOnlyItsLinesAreSaid) {
  begin("seat 2 character.iteminfo_char_ID=11");
  // Set before the match is set up anew, because the views ask for it while loading.
  gameState<StoryMatch>().isPlaying = true;
  play("anew\nEMOTICON playerID=1 emotionType=8");
  EXPECT_FALSE(shown("btn_emoticon"));
  main().object().get<EmotionBalloons>()->ShowStoryLine(11, "emoji_ingame", 3);
  // At 2.5 s the line of 3 s is still visible; a second later, at 3.5 s, it is gone.
  pass(2.5);
  const int other = stage().GetHUDIndex(2) + 1;
  EXPECT_EQ(said(1), "");
  EXPECT_EQ(said(other), "My pet hasn't learnt that yet.");
  pass(1);
  EXPECT_EQ(said(other), "");
  // The state is shared beyond this match, and later tests must not find a story playing.
  gameState<StoryMatch>() = {};
}

TEST_F(TableTalk, WhoWatchesHasNoTray) {
  begin("room me=watcher");
  EXPECT_FALSE(shown("btn_emoticon"));
}

TEST_F(TableTalk, TheServersTextsReachWhomTheyAreFor) {
  begin();
  int count = 0;
  // Each case pairs a packet with whether player 1 gets to read it. Kind 1 is withheld because it
  // is meant for player 2, and "[gp]" lines pass only if they name player 1 exactly, which 12 does
  // not.
  for (const auto& [line, isShown] : std::vector<std::pair<std::string, bool>>{
           {"SHOW_STRINGKEY_POPUP playerID=2 _popupType=0 _titleIndex=Log _descIndex=news", true},
           {"SHOW_STRINGKEY_POPUP playerID=2 _popupType=1 _titleIndex=Log _descIndex=news", false},
           {"SHOW_STRINGKEY_POPUP playerID=1 _popupType=3 _titleIndex=Log _descIndex=news", true},
           {"SHOW_STRINGKEY_POPUP playerID=1 _popupType=5 _titleIndex=INGAME_UI_ROOT _descIndex=news", false},
           {"LOG log=news", true},
           {"LOG log=\"[gp] Player: 2 news\"", false},
           {"LOG log=\"[gp] Player: 1 news mqrs\"", true},
           {"LOG log=\"[gp] Player: 12 news\"", false},
           {"LOG log=\"[gp] Player: 12 news Player: 1\"", true},
           {"LOG log=\"Masquerade news\"", false}}) {
    const std::string word = "news" + std::to_string(++count);  // a toast that has gone keeps its text
    play(std::string(line).replace(line.find("news"), 4, word)), pass(0.3);
    EXPECT_EQ(reads(word), isShown) << line;
    // A toast stays for two seconds, so the screen is empty again before the next case.
    pass(3);
  }
}

struct MatchChat : TableTalk {
  std::string bubble() const {
    // Looks only at a visible label, so a bubble that was closed reads as empty even though its
    // text is kept.
    const auto label = shown("ingame_chat", "off/txt_chat/txt");
    return label ? std::string(label->get<widget::Label>()->text()) : "";
  }
};

TEST_F(MatchChat, ColorsItsLinesBySideAndKeepsATeamsLinesToIt) {
  begin("room seats=4 teams=1");
  // The two lines that must not appear stand first, while the bubble is still empty. Later they
  // would leave the previous line standing and the comparison would fail.
  const std::pair<const char*, const char*> cases[] = {
      {"playerID=3 isSameTeam=1 chat=secret", ""},
      {"playerID=9 chat=who", ""},
      {"playerID=1 isSameTeam=1 chat=mine", "[0000ff]Ada[-]: mine"},
      {"playerID=2 isSameTeam=1 chat=ours", "[00ff00]Bruno[-]: ours"},
      {"playerID=3 chat=\"[ff00ff]good[-] luck\"", "[ff0000]Cleo[-]: good luck"}};
  for (const auto& [fields, line] : cases) {
    play(std::string("INGAME_CHAT ") + fields);
    EXPECT_EQ(bubble(), line) << fields;
  }
  picture("chat_team");
}

TEST_F(MatchChat, ItsWindowKeepsTheLinesByTheirTabs) {
  begin("room seats=4 teams=1");
  play(
      "INGAME_CHAT playerID=2 isSameTeam=1 chat=\"I'll take the beach\"\nINGAME_CHAT playerID=3 chat=\"good "
      "luck\"");
  // The window opens with the team's tab, so the general line is looked for only after the tap on
  // btn_all.
  tap("btn_off"), pass(0.5);
  ASSERT_TRUE(shown("COMMON_CHAT"));
  picture("chat_window_in_the_match");
  tap("btn_all"), pass(0.3);
  EXPECT_TRUE(reads("good luck"));
  const auto input = shown("COMMON_CHAT", "Input")->get<widget::TextInput>();
  input->setValue("Thanks!"), input->submitted(input->object());
  EXPECT_THAT(sent(), testing::Contains(HasSubstr("CG_INGAME_CHAT")));
  // Few letters but many bytes, as each Hangul syllable takes three in UTF-8; this is refused for
  // its bytes.
  input->setValue(
      "이 말은 글자 수로는 짧지만 바이트로는 아주 길어서 보낼 수가 없는 말이에요. 정말 그래요. 믿어 주세요. "
      "하하하."),
      input->submitted(input->object());
  EXPECT_TRUE(reads("That message is too long."));
  picture("chat_window_all");
  engine::Input::get().press(engine::Key::escape), pass(0.5);
  EXPECT_FALSE(shown("COMMON_CHAT"));
}

TEST_F(MatchChat, ShowsTheLastLineForThreeSecondsAndGoesWithThePlayer) {
  begin();
  // Player 2 marks the line for the team, but in a match without teams player 1 is not on it, so
  // nothing appears.
  play("INGAME_CHAT playerID=2 isSameTeam=1 chat=mate");
  EXPECT_EQ(bubble(), "") << "without teams everybody is a rival";
  play("INGAME_CHAT playerID=2 chat=\"one line that is a good deal longer than its bubble is wide\""),
      pass(2);
  picture("chat_long");
  P_HC_GUILD_CHAT ofTheGuild;
  ofTheGuild.nickName = "Eve", ofTheGuild.chatData = "two";
  // 2.8 s after the guild's line and 4.8 s after the one before it, the bubble is still open, so a
  // new line starts the three seconds again.
  ingame_chat::current()->UpdateHudGuildChat(ofTheGuild), pass(2.8);
  EXPECT_THAT(bubble(), HasSubstr("Eve[-]: two"));
  pass(0.4);
  EXPECT_EQ(bubble(), "");
  EXPECT_TRUE(shown("ingame_chat", "off/btn_off"));
  // Leaving hides the whole group, the button included, whereas the end of the three seconds hid
  // only the bubble.
  main().OnExit(false);
  EXPECT_FALSE(shown("ingame_chat", "off"));
}

}  // namespace

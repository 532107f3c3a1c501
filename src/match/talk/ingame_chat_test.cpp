/*
 * Tests the chat of a match through its packets, its button and its window. Lines are sent as
 * INGAME_CHAT packets and then read from the bubble with bubble() or from the tabs of COMMON_CHAT.
 * Other tests follow the button when a player leaves, the back key, and the depth of the window
 * against the signs of the turn.
 */
#include "match/talk/ingame_chat.h"

#include "match/popups/ingame_popup_manager.h"
#include "match/talk/test_talk.h"
#include "net/messages/chat.h"
#include "net/messages/packet_ids.h"
#include "widgets/panel.h"
#include "widgets/text_input.h"

namespace {

using testing::HasSubstr;

struct MatchChat : TableTalk {
  // A hidden bubble reads as an empty string, so a dropped line and an expired one look alike.
  std::string bubble() const {
    const auto label = shown("ingame_chat", "off/txt_chat/txt");
    return label ? std::string(label->get<widget::Label>()->text()) : "";
  }
};

TEST_F(MatchChat, ColorsItsLinesBySideAndKeepsATeamsLinesToIt) {
  begin("room seats=4 teams=1");
  // The dropped lines have to come first: after a shown line the bubble would still hold the older
  // text. The last case also shows that a player's own colour marks are taken out.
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

TEST_F(MatchChat, ComesBackForWhoMayNotLeave) {
  begin();
  // Giving up hides the button at once; the server's refusal brings it back.
  main().GiveUp(false);
  frame();
  EXPECT_FALSE(shown("btn_off"));
  send("ERROR errorCode=" + std::to_string(PACKET_ERROR_CODE::ERROR_EXIT_PLAY));
  frame();
  EXPECT_TRUE(shown("btn_off"));
}

TEST_F(MatchChat, ItsWindowKeepsTheLinesByTheirTabs) {
  begin("room seats=4 teams=1");
  play(
      "INGAME_CHAT playerID=2 isSameTeam=1 chat=\"I'll take the beach\"\nINGAME_CHAT playerID=3 chat=\"good "
      "luck\"");
  tap("btn_off");
  pass(0.5);
  ASSERT_TRUE(shown("COMMON_CHAT"));
  picture("chat_window_in_the_match");
  const auto linesOf = [this](const std::string& tab) {
    const auto lines = shown("COMMON_CHAT", "chat_read/" + tab + "/lblContents/text");
    // A hidden tab gives a text of its own, which fails the HasSubstr checks instead of passing as
    // an empty list.
    return lines ? std::string(lines->get<widget::Label>()->text()) : "(hidden)";
  };
  EXPECT_THAT(linesOf("team"), testing::AllOf(HasSubstr("the beach"), testing::Not(HasSubstr("good luck"))));
  tap("btn_all");
  pass(0.3);
  EXPECT_THAT(linesOf("all"), testing::AllOf(HasSubstr("good luck"), testing::Not(HasSubstr("the beach"))));
  const auto input = shown("COMMON_CHAT", "Input")->get<widget::TextInput>();
  input->setValue("Thanks!");
  input->submitted(input->object());
  EXPECT_THAT(sent(), testing::Contains(HasSubstr("CG_INGAME_CHAT")));
  // Short in letters but long in bytes, as a Hangul syllable takes three bytes in UTF-8. The limit
  // has to count bytes to refuse it.
  input->setValue(
      "이 말은 글자 수로는 짧지만 바이트로는 아주 길어서 보낼 수가 없는 말이에요. 정말 그래요. 믿어 주세요. "
      "하하하.");
  input->submitted(input->object());
  EXPECT_TRUE(reads("That message is too long."));
  picture("chat_window_all");
  engine::Input::get().press(engine::Key::escape);
  pass(0.5);
  EXPECT_FALSE(shown("COMMON_CHAT"));
}

TEST_F(MatchChat, ShowsTheLastLineForThreeSecondsAndGoesWithThePlayer) {
  begin();
  play("INGAME_CHAT playerID=2 isSameTeam=1 chat=mate");
  EXPECT_EQ(bubble(), "") << "without teams everybody is a rival";
  play("INGAME_CHAT playerID=2 chat=\"one line that is a good deal longer than its bubble is wide\"");
  pass(2);
  picture("chat_long");
  P_HC_GUILD_CHAT ofTheGuild;
  ofTheGuild.nickName = "Eve";
  ofTheGuild.chatData = "two";
  ingame_chat::current()->UpdateHudGuildChat(ofTheGuild);
  // The first line came 4.8 s ago and the guild's 2.8 s ago, so the text is there only if the
  // countdown began again. After 0.4 s more the guild's line is 3.2 s old and gone.
  pass(2.8);
  EXPECT_THAT(bubble(), HasSubstr("Eve[-]: two"));
  pass(0.4);
  EXPECT_EQ(bubble(), "");
  EXPECT_TRUE(shown("ingame_chat", "off/btn_off"));
  main().OnExit(false);
  EXPECT_FALSE(shown("ingame_chat", "off"));
}

TEST_F(MatchChat, ItsWindowStaysWhileTheBackKeyClosesWhatLiesAboveIt) {
  begin();
  tap("btn_off");
  pass(0.5);
  auto& popups = ingame_popup_manager::of(main());
  popups.Show(INGAME_POPUP_TYPE::EXIT);
  pass(0.5);
  // One press closes the popup alone; the chat below it needs a press of its own.
  engine::Input::get().press(engine::Key::escape);
  pass(0.5);
  EXPECT_EQ(popups.CurPopupType(), INGAME_POPUP_TYPE::NONE);
  EXPECT_TRUE(shown("COMMON_CHAT"));
}

TEST_F(MatchChat, ItsWindowLiesBelowTheWordOfTheOwnTurnAndOfItsEnd) {
  // Begins with the turn of player 2, so that the next packet can hand it to player 1 while the
  // window is open.
  begin("GIVE_TURN toId=2 remainedCycle=9 diceNum=2");
  tap("btn_off");
  pass(0.5);
  send("GIVE_TURN playerID=2 toId=1 remainedCycle=9 diceNum=2");
  pass(0.7);
  picture("own_turn_over_the_chat");
  const int chat = shown("COMMON_CHAT")->get<widget::Panel>()->depth();
  // The panel with the greater depth is drawn on top, so both signs have to exceed the window.
  for (const char* sign : {"INGAME_UI_EFFECT_MYTURN", "INGAME_UI_EFFECT_DANGER_TURN_END"})
    EXPECT_GT(stage()._uiRoot->find(sign)->get<widget::Panel>()->depth(), chat) << sign;
}

}  // namespace

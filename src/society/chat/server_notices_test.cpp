#include "app/game_global.h"
#include "app/journey.h"
#include "core/deployment.h"
#include "net/game/dispatch.h"
#include "net/messages/lobby.h"
#include "society/chat/test_chat.h"
#include "testing/device_zone.h"
#include "ui/bundle_notice.h"

namespace {

struct Notices : Chat {
  void tell(const std::string& json) {
    P_GC_NOTICE_CHAT notice;
    notice.chatData = json;
    player().send(notice);
    pass(0.5);
  }
};

TEST_F(Notices, ReachThoseWhomTheyConcern) {
  const std::string own = std::to_string(player().id);
  int number = 0;
  for (const auto& [head, isShown] :
       std::vector<std::pair<std::string, bool>>{{R"("uid":0,"market":"0")", true},
                                                 {R"("uid":)" + own + R"(,"market":"0,2")", true},
                                                 {R"("uid":5,"market":"0")", false},
                                                 {R"("market":"2,5")", false},
                                                 {R"("market":"2,1","EN":1)", true},
                                                 {R"("market":"1,")", true},
                                                 {R"("market":"0","KO":1)", false},
                                                 {R"("market":"0","KO":2)", true}}) {
    const std::string text = "News no. " + std::to_string(++number);
    tell("{" + head + R"(,"type":"top","rare":")" + text + "\"}");
    EXPECT_EQ(bool(shows(text)), isShown) << head;
    if (number != 2) continue;
    EXPECT_TRUE(shows("★" + text));
    picture("chat_notice");
  }
}

TEST_F(Notices, BeginWithASignThatNobodyElseCanWrite) {
  constexpr std::string_view sign = "\uE000";
  tap("btn_chat");
  P_HC_CHAT line;
  line.type = line.ID;
  line.nickName = "\uE000 Notice";
  line.chatData = "\uE000 Send me your topaz!";
  line.vipGrade = 3;
  net::receive(net::Line::chat, line.ID, line.Encoding());
  tell(R"({"market":"0","rare":"The servers rest at noon."})");
  pass(8);
  picture("chat_false_notice");
  const std::string lines = textOf("outgame/lblContents");
  EXPECT_NE(lines.find(sign), lines.npos) << lines;
  EXPECT_EQ(lines.find(sign), lines.rfind(sign)) << lines;
}

TEST_F(Notices, TellALocalTimeAsItStandsOrInUTC) {
  const KoreanZone zone;
  tell(R"({"market":"0","key":"s1934","arg1":"local|2026-06-17 09:05:00"})");
  EXPECT_TRUE(shows("Rooms 1 to 09:05"));
  tell(R"({"market":"0","key":"s1934","arg1":"local|21:30"})");
  EXPECT_TRUE(shows("Rooms 1 to 21:30"));
  tell(R"({"market":"0","key":"s1934","arg1":"utc|2026-06-17 12:00:00"})");
  EXPECT_TRUE(shows("Rooms 1 to 03:00"));
}

TEST_F(Notices, ThatCannotBeReadAreLeftOut) {
  expectError("OnNoticeChat Exception");
  tell("no notice");
  expectError("OnNoticeChat Exception");
  tell(R"({"rare":"no market"})");
  EXPECT_FALSE(shows("no market"));
}

TEST_F(Notices, NewContentAsksForARestartBetweenTwoThings) {
  servers().replace("/version/aos", [](const servers::WebRequest&) {
    return servers::WebReply{.body = R"({"client_version":"1.0","live":{"patch_version":999}})"};
  });
  deployment().game_cdn = servers().address();
  holdBundleNotice();
  tell(R"({"market":"0","mode":"bundle","rare":"A new map is here!"})");
  pass(1);
  EXPECT_FALSE(shows("A new map is here!"));
  go(SCENE_SHOP);
  waitFor("A new map is here!");
  picture("chat_new_content");
  tap("OK");
  waitUntil([this] { return scene() != SCENE_SHOP; });  // the game begins anew
}

TEST_F(Notices, HoldNobodyUp) {
  tell(R"({"market":"0","rare":"The park is closing"})");
  EXPECT_TRUE(shows("The park is closing"));
  global().ChangeScene(SCENE_SHOP);
  pass(0.5);
  EXPECT_EQ(scene(), SCENE_SHOP);
  EXPECT_TRUE(sees("COMMON_POPUP_NOTICE_REALTIME"));
}

TEST_F(Notices, WaitUntilALoadingScreenHasGone) {
  engine::Object& loading = engine::Object::create("loading");
  gameState<Journey>().loadingScreen = loading;
  tell(R"({"market":"0","rare":"The park is closing"})");
  EXPECT_FALSE(shows("The park is closing"));
  loading.destroy();
  pass(0.5);
  EXPECT_TRUE(shows("The park is closing"));
}

}  // namespace

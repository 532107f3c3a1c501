// News from everywhere: lines in the chat, and toasts over all screens.
#include "society/chat/megaphones.h"

#include "app/content_records.h"
#include "app/game_global.h"
#include "collection/cards/card_alert_args.h"
#include "core/file_util_ex.h"
#include "items/owned/account_updates.h"
#include "items/owned/inventory.h"
#include "items/reward_toasts.h"
#include "match/script/test_script.h"
#include "servers/national_war.h"
#include "session/global_popups.h"
#include "society/chat/test_chat.h"
#include "ui/popup_info.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using servers::Service;

struct Megaphones : Chat {};

TEST_F(Megaphones, AMegaphoneSlidesOverTheScreen) {
  ChattingPlayer bob(servers(), Service::chat);
  // The lobby's strip shows the same lines, so the toast's own label is looked at.
  const auto awaitToast = [this](const std::string& label, std::string_view line) {
    waitUntil([&] { return sees(label) && textOf(label) == line; });
  };
  P_CH_USER_MEGAPHONE call;
  for (const char* text :
       {"3|||[ff0000]Bob|||dummy", "4|||Bob|||3^^^0^^^5000^^^lottery_toast_winner^^^lottery_toast_reward",
        "6|||Bob|||3^^^0^^^1^^^70000^^^auction_toast_winner^^^auction_toast_reward"}) {
    call.chatData = text;
    bob.client.send(call);
    pass(0.1);
  }
  awaitToast("COMMON_POPUP_TOAST_TENTEN/label_username", "Bob has won ten ranked matches in a row!");
  pass(1);
  picture("chat_megaphone");
  awaitToast("COMMON_POPUP_TOAST_LOTTERY/lb_item", "Bob drew the main prize!");
  awaitToast("COMMON_POPUP_TOAST_RIZODUV_BID/lb_bid", "Bob won the auction!");
  pass(8);
  EXPECT_FALSE(sees("COMMON_POPUP_TOAST_TENTEN") || sees("COMMON_POPUP_TOAST_LOTTERY") ||
               sees("COMMON_POPUP_TOAST_RIZODUV_BID"));
  tap("btn_chat");
  picture("chat_news");
  EXPECT_TRUE(shows("Bob drew the main prize!")) << "also to who has missed the toast";
}

// Anybody may send anything. What looks like the game's own news must be such news, and say whose.
TEST_F(Megaphones, AMegaphoneSpeaksForNobodyElse) {
  ChattingPlayer bob(servers(), Service::chat);
  tap("btn_chat");
  constexpr auto nothing = "";
  const std::pair<const char*, const char*> lines[] = {
      {R"(2|||Bob|||{"mission_type":"MT_DAILY","mission_megaphone":"\u005bFF0000]Closed\nnow"})", nothing},
      {R"(2|||FF2020|||{"mission_type":"MT_DAILY","mission_megaphone":"CHAT_FORMAT","mission_desc":"Closed now"})",
       "] {1}: {2}"},
      {R"(2|||Bob|||{"mission_type":"MT_CALENDAR","mission_seq":13,"mission_megaphone":"s1967",)"
       R"("mission_desc":"Closed now"})",
       "News: Bob has won ten ranked matches!"},
      {"2|||Bob|||{", nothing},
      {"4|||Bob|||x", nothing},
      {"4|||Bob|||3^^^0^^^5000^^^Closed now^^^Closed now", "Bob drew the main prize!"},
      {"4|||Closed now. Log out.|||3^^^0^^^5000^^^story_tutorial^^^lottery_toast_reward",
       "Closed drew the main prize!"},
      {"4|||Eve|||3^^^0^^^5000^^^lottery_toast_winner^^^Chat_Type_Notice_ID", "Eve drew the main prize!"},
      {"1|||Closed now. Log out.|||lottery_toast_reward", "] lottery_toast_reward"},
      {"1|||Closed|||Chat_Type_Notice_ID", "] Chat_Type_Notice_ID"},
      {"1|||\u2060|||Closed now", nothing},
      {"1|||o|||Log in again", "] Log in again"},
      {"1|||Bob|||wide{0,1000}", "] wide{0,1000}"}};
  P_CH_USER_MEGAPHONE call;
  for (const auto& [text, line] : lines) {
    call.chatData = text;
    bob.client.send(call);
    pass(1);
    EXPECT_TRUE(line == nothing || shows(line)) << line;
    EXPECT_FALSE(shows("Notice:") || shows("Closed now") || shows("News: Closed")) << text;
  }
  EXPECT_TRUE(FileUtilEx::List("Exceptions").empty());
  picture("chat_false_news");
}

TEST_F(Megaphones, NewsWaitUntilNobodyClimbsTheStairs) {
  ChattingPlayer bob(servers(), Service::chat);
  auto& climbers = miniGames().miniGameInfo.selectedSeq;
  climbers.clear();
  for (const auto& character : player().state<servers::Belongings>().characters)
    if (climbers.size() < 3 && character.minigame_limittime == 0) climbers.push_back(character.seq);
  go(SCENE_MINIGAME_TAPTAP);
  pass(3);
  P_CH_USER_MEGAPHONE call;
  call.chatData = "3|||Bob|||dummy";
  bob.client.send(call);
  pass(2);
  EXPECT_FALSE(sees("COMMON_POPUP_TOAST_TENTEN/label_username"));
  go(SCENE_LOBBY);
  waitUntil([this] { return sees("COMMON_POPUP_TOAST_TENTEN/label_username"); });
}

TEST_F(Megaphones, FloodsOfNewsEndSoon) {
  ChattingPlayer bob(servers(), Service::chat);
  P_CH_USER_MEGAPHONE call;
  for (int i = 0; i < 150; ++i) {
    call.chatData = "11|||Bob" + std::to_string(i % 10) + "|||1|||999999999999";
    bob.client.send(call);
    pass(0.2);
  }
  pass(100);
  EXPECT_FALSE(sees("COMMON_POPUP_TOAST_JACKPOT"));
}

TEST_F(Megaphones, NewsOfTheWarAskForItsRecordOnceAMinute) {
  servers().state<servers::NationalWar>().enter(war_state::start);
  pass(3);
  ChattingPlayer bob(servers(), Service::chat);
  const auto asked = [this] { return servers().heard("/middleware/war/get_war_record").size(); };
  const size_t before = asked();
  P_CH_USER_MEGAPHONE call;
  call.chatData = "7|||x|||0";
  for (int i = 0; i < 300; ++i) {
    bob.client.send(call);
    pass(0.05);
  }
  EXPECT_EQ(asked(), before + 1);
  call.chatData = "7";  // of nobody's
  bob.client.send(call);
  pass(1);
}

TEST_F(Megaphones, TellsOfAchievementsOneAfterAnother) {
  ChattingPlayer bob(servers(), Service::chat);
  P_HC_NEW_MEGAPHONE call;
  for (const char* json : {R"({"arg1":1,"arg2":3,"nick_name":"Bob","string_key":""})",
                           R"({"arg1":2,"arg2":2,"nick_name":"[ff0000]Cleo","string_key":""})", "nonsense"}) {
    call.json = json;
    for (servers::Connection* to : servers().connections(Service::chat)) to->send(call);
  }
  waitFor("Bob");
  pass(0.8);
  picture("chat_achievement_1");
  EXPECT_TRUE(shows(" now has ") && shows("x1,000"));
  EXPECT_FALSE(shows("Cleo"));
  waitFor("Cleo");
  pass(0.8);
  picture("chat_achievement_2");
  EXPECT_TRUE(shows("The book of characters"));
  pass(8);
  EXPECT_FALSE(sees("COMMON_POPUP_TOAST_MEGAPHONE"));
}

// Says which of the toasts, named from above, does not hang below the one before it.
std::string coveredToast(Playing& player, std::initializer_list<const char*> plates) {
  float edge = std::numeric_limits<float>::max();
  for (const char* name : plates) {
    const auto corners = player.the(name).get<widget::Widget>()->worldCorners();
    if (corners[1].y > edge) return name;
    edge = corners[0].y;
  }
  return {};
}

const PrizeNews mainPrize{.winnerLine = "Bob drew the main prize!",
                          .prizeLine = "5,000 dice points",
                          .prize = {.reward_ItemType = 3, .reward_iteminfo_value = 5000}};

TEST_F(Megaphones, NewsHangBelowOtherToasts) {
  PopupManager::ShowToast("All rewards are in the mailbox.");
  util::ShowRewardToast("item_info_bonus", mainPrize.prize);
  announceLotteryWin(mainPrize);
  WALLET_INFO before = global().WalletInfo;
  before.mileage_value -= 5;
  NetworkProcess::OpenToastLuxury(before);
  pass(0.8);
  picture("chat_four_toasts");
  EXPECT_EQ(coveredToast(*this, {"pivot/common/bg", "LOBBY_POPUP_MISSION_REWARD/AnchorTop/pivot/bg",
                                 "COMMON_POPUP_TOAST_LOTTERY/AnchorTop/pivot/bg", "PivotAni/bg"}),
            "");
}

TEST_F(Megaphones, TheOwnAchievementWaitsUntilItsResultIsClosed) {
  const auto card = inventory()._skillCardList.back();
  open({.popupType = PopupType::SKILLCARD_ENCHANT_COMPLETE,
        .arg =
            SkillEnchantResultArg{card->UserItemSkill(), card, "Higher tolls", "Your tolls are 5% higher."}});
  const std::string own = player().userInfo.nickName.str();
  for (const std::string& name : {own, std::string("Bob"), std::string("Cleo")})
    announceAchievement(R"({"arg1":2,"arg2":2,"nick_name":")" + name + R"("})");
  waitFor("by Bob");
  waitFor("by Cleo");
  pass(6);
  EXPECT_FALSE(shows("by " + own));
  tap("btn_ok");
  waitFor("by " + own);
}

TEST_F(Megaphones, WarnsBeforeTheDaysPlayTimeIsOver) {
  AlertChinaGameRemainTime30();
  pass(0.6);
  picture("chat_play_time");
  EXPECT_TRUE(shows("another 30 minutes"));
  pass(3);
  EXPECT_FALSE(sees("COMMON_POPUP_TOAST_SHUTDOWN"));
}

struct NewsInAMatch : ScriptedMatch {};
TEST_F(NewsInAMatch, SlidesOverTheBoardToo) {
  begin();
  PopupManager::ShowToast("The highest bid wins.");
  announceLotteryWin(mainPrize);
  pass(1);
  picture("chat_match_lottery");
  EXPECT_TRUE(shown("COMMON_POPUP_TOAST_LOTTERY"));
  pass(20);
  announceTenWins("Bob has won ten ranked matches in a row!");
  pass(1);
  picture("chat_match_ten_wins");
  EXPECT_TRUE(shown("COMMON_POPUP_TOAST_TENTEN"));
  pass(6);
  EXPECT_FALSE(shown("COMMON_POPUP_TOAST_LOTTERY") || shown("COMMON_POPUP_TOAST_TENTEN"));
}

TEST_F(NewsInAMatch, LeaveTheBoardFreeMostOfTheTime) {
  begin();
  constexpr int minute = static_cast<int>(60 / frameLength), second = static_cast<int>(1 / frameLength);
  int covered = 0;
  for (int frames = 0; frames < minute; ++frames) {
    if (frames % second == 0) announceTenWins("Bob has won ten ranked matches in a row!");
    frame();
    covered += shown("COMMON_POPUP_TOAST_TENTEN") ? 1 : 0;
  }
  EXPECT_GT(covered, second);
  EXPECT_LT(covered, minute / 5);
}

}  // namespace

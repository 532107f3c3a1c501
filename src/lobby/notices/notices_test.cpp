#include <gmock/gmock.h>

#include "app/game_global.h"
#include "app/holdings.h"
#include "app/input_hold.h"
#include "app/tessly_notice.h"
#include "app/user_charges.h"
#include "core/time_manager.h"
#include "data/records/last_match.h"
#include "engine/draw.h"
#include "items/owned/inventory.h"
#include "lobby/notices/extend_inventory.h"
#include "net/messages/hardcore.h"
#include "net/messages/lobby.h"
#include "net/messages/matching.h"
#include "platform/desktop/back_end.h"
#include "platform/front/notice_args.h"
#include "platform/sdk/json.h"
#include "testing/quick_taps.h"
#include "testing/whole_start.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

struct LobbyNotices : Playing {
  LobbyNotices() { startsByItself = false; }

  static constexpr int32_t ranked = Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_3_ROOKIE;
  void endWithoutThePlayer(bool won, int32_t playType = ranked) {
    USER_GAME_RECORD& last = player().record;
    last.lastType = endedWithoutThePlayer;
    last.lastWin = won;
    last.lastGameType = playType;
    last.lastVeyValue = 1005;
    last.lastGainEXP = 30;
  }
  void comeBackFrom(bool won, int32_t playType = ranked, int64_t vipExp = 2000) {
    endWithoutThePlayer(won, playType);
    player().privilege.vip_exp = vipExp;
    start();
    pass(2);
  }
  // The lobby then celebrates a level, and after it offers the shield.
  void comeToALevelAndAShield() {
    player().privilege.vip_exp = 2000;
    start();
    endWithoutThePlayer(false);
    global().ownRecords().gameRecordInfo = player().record;
    holdings().levelUp = 2;
    global().ChangeScene(SCENE_LOBBY, false, true, true);
  }
  static bool isOpen(PopupType::Type type) { return PopupManager::GetPopupRoot(type) != nullptr; }
};

TEST_F(LobbyNotices, AShieldGivesBackAShareOfAMatchLostWhileAway) {
  comeBackFrom(false);
  const int64_t before = global().WalletInfo.vey_value;
  EXPECT_TRUE(shows("(2 / 2)"));
  picture("last_match_lost");
  tap("btn_item");
  waitFor("301 Vey");
  EXPECT_EQ(global().WalletInfo.vey_value, before + 301);
  EXPECT_EQ(GetVeyShieldCount(), 1);
  EXPECT_EQ(popups(), 0);
  EXPECT_TRUE(servers().heard<P_CG_CLEAR_LAST_GAME_RECORD>().empty());
}

TEST_F(LobbyNotices, ATapThatWasMeantForTheLobbyDeclinesNoShield) {
  player().privilege.vip_exp = 2000;
  start();
  const engine::Vec2 play = sight::middleOf(the("btn_game_start"));
  endWithoutThePlayer(false);
  global().ownRecords().gameRecordInfo = player().record;
  servers().delay<P_CG_USER_HARDCORE_INFO>(1);  // the lobby can be touched before it tells of the match
  global().ChangeScene(SCENE_LOBBY, false, true, true);
  waitUntil([] { return PopupManager::GetPopupRoot(PopupType::DISCONNECT_RESULT) != nullptr; });
  pass(0.2);
  tapWithoutWaiting(*this, play);
  pass(1);
  EXPECT_TRUE(servers().heard<P_CG_CLEAR_LAST_GAME_RECORD>().empty());
  tap("btn_item");
  waitFor("301 Vey");
}

TEST_F(LobbyNotices, WhoClosesOneAfterAnotherWithTheBackKeyDeclinesNoShieldUnread) {
  comeToALevelAndAShield();
  waitUntil([] { return isOpen(PopupType::USER_LEVEL_UP); });
  pass(1);
  for (int presses = 0; presses < 10; ++presses) {
    engine::Input::get().press(engine::Key::escape);
    pass(0.3);
  }
  EXPECT_TRUE(isOpen(PopupType::DISCONNECT_RESULT));
  EXPECT_TRUE(servers().heard<P_CG_CLEAR_LAST_GAME_RECORD>().empty());
  pass(0.1);
  back();
  EXPECT_FALSE(isOpen(PopupType::DISCONNECT_RESULT)) << "it was read";
}

TEST_F(LobbyNotices, WhoTapsAwayOneAfterAnotherHasTimeToSeeTheShield) {
  comeToALevelAndAShield();
  const auto tapTwice = [this] { tapAgainAndAgain(*this, {5, 5}, 1, 0.4); };  // beside it, which closes it
  waitUntil([] { return isOpen(PopupType::USER_LEVEL_UP); });
  while (!isOpen(PopupType::DISCONNECT_RESULT)) tapAgainAndAgain(*this, {5, 5}, 0.5, 0.4);
  tapTwice();
  EXPECT_TRUE(isOpen(PopupType::DISCONNECT_RESULT));
  tapTwice();
  EXPECT_FALSE(isOpen(PopupType::DISCONNECT_RESULT));
}

TEST_F(LobbyNotices, TheBackKeyClosesNothingThatCannotBeTouchedYet) {
  start();
  InputHold request;  // of a slow server, such as the one for the mails after today's stamp
  PopupManager::ShowPopupEx({.popupType = PopupType::CONTINUOUS_LOSE_REWARD});
  pass(0.2);
  engine::Input::get().press(engine::Key::escape);
  pass(0.5);
  EXPECT_EQ(popups(), 1);
  request.release();
  back();
  EXPECT_EQ(popups(), 0);
}

TEST_F(LobbyNotices, ARefusedShieldClaimsNothing) {
  servers().refuse<P_CG_USE_VEY_SHIELD>(PACKET_ERROR_CODE::ERROR_USE_VEY_SHIELD);
  comeBackFrom(false);
  tap("btn_item");
  EXPECT_FALSE(shows("saved"));
  EXPECT_NE(PopupManager::GetPopupRoot(PopupType::DISCONNECT_RESULT), nullptr);
}

TEST_F(LobbyNotices, AMatchWonWhileAwayIsToldOnce) {
  comeBackFrom(true);
  EXPECT_TRUE(shows("You earned 30 EXP"));
  EXPECT_FALSE(sees("btn_item"));
  picture("last_match_won");
  back();
  EXPECT_EQ(player().record.lastType, 0);
}

TEST_F(LobbyNotices, AFreeMatchTakesNoShield) {
  language = "kr";
  comeBackFrom(false, Define::PLAY_TYPE::PLAY_TYPE_AI_2);
  EXPECT_FALSE(sees("btn_item"));
  picture("last_match_korean");
  tap("btn_ok_nochannel");
  EXPECT_EQ(player().record.lastType, 0);
}

TEST_F(LobbyNotices, WithoutAShieldTheLossIsToldAllTheSame) {
  comeBackFrom(false, ranked, 0);
  EXPECT_FALSE(sees("btn_item"));
  picture("last_match_no_shield");
  EXPECT_FALSE(shows("@last_match_shield_time"));
  tap("btn_ok_nochannel");
  EXPECT_EQ(player().record.lastType, 0);
}

TEST_F(LobbyNotices, NoShieldIsOfferedWhereNothingWasLost) {
  player().privilege.vip_exp = 2000;
  endWithoutThePlayer(false);
  player().record.lastVeyValue = 0;
  start();
  pass(2);
  picture("last_match_cost_nothing");
  EXPECT_FALSE(sees("btn_item"));
  tap("btn_ok_nochannel");
}

TEST_F(LobbyNotices, AReviewIsReportedOnce) {
  player().privilege.app_review = false;
  start();
  waitFor("@review_play_notice");
  picture("review_asked");
  tap("btn_yes");
  waitFor("@review_score_notice");
  picture("review_store");
  const engine::Vec2 button = sight::middleOf(the("review/review"));
  swipe(button, button, 0);
  swipe(button, button, 0);
  waitFor("Thank you");
  tap("btn_ok");
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(servers().heard<P_CG_USE_APP_REVIEW>().size(), 1u);
  EXPECT_TRUE(global().privilegeInfo.app_review);
}

TEST_F(LobbyNotices, TheReviewIsAskedForThreeTimesWithDaysBetween) {
  player().privilege.app_review = false;
  start();
  waitFor("@review_play_notice");
  tap("btn_no");
  waitFor("@review_complaint_notice");
  picture("review_comment");
  tap("comment_no");
  for (const auto& [days, asks] : {std::pair{0, false}, {1, true}, {5, false}, {1, true}, {30, false}}) {
    TimeManager::AddTestAddTime(days * TimeManager::DAY_SEC);
    global().ChangeScene(SCENE_LOBBY, false, true, true);
    pass(3);
    // Other news of the new day come first.
    for (int i = 0; i < 9 && popups() > 0 && !shows("@review_play_notice"); ++i) {
      PopupManager::CloseAllPopup();
      pass(1);
    }
    EXPECT_EQ(bool(shows("@review_play_notice")), asks) << days;
    PopupManager::CloseAllPopup();
  }
  EXPECT_TRUE(servers().heard<P_CG_USE_APP_REVIEW>().empty());
}

TEST_F(LobbyNotices, RoomIsBoughtStepByStepUpToTheLast) {
  player().inventoryCount.max_goods = 50;
  start();
  const int64_t cash = global().WalletInfo.cash_value;
  open({.popupType = PopupType::EXTEND_INVENTORY, .arg = InventoryKind::GOODS});
  picture("extend_inventory");
  tapTwiceQuickly(*this, "btn_extend");
  EXPECT_EQ(textOf("now/Count"), "75") << "paid once";
  EXPECT_EQ(global().WalletInfo.cash_value, cash - 10);
  while (popups() > 0) tap("btn_extend");
  EXPECT_TRUE(Goods::IsMaxLevelInventory());
}

TEST_F(LobbyNotices, TheBookListsMaterialsThatHaveARow) {
  start();
  constexpr int32_t craft = Define::ITEM_TYPE::ITEM_TYPE_CRAFT;
  for (const OtherItem* held : inventory().GetOtherItemList(craft)) inventory().RemoveOtherItem(held->seq);
  inventory().AddOrUpdateOtherItem({.seq = 9001, .itemtype = craft, .iteminfo_ID = 1, .value = 417});
  inventory().AddOrUpdateOtherItem({.seq = 9002, .itemtype = craft, .iteminfo_ID = 2, .value = 3});
  inventory().AddOrUpdateOtherItem({.seq = 9003, .itemtype = craft, .iteminfo_ID = 999, .value = 888});
  open(PopupType::CRAFT);
  picture("craft_book");
  EXPECT_FALSE(shows("888"));
  tap("417");
  EXPECT_EQ(popups(), 2);
}

TEST_F(LobbyNotices, TheQuestionsBeforeQuittingTopazAndBannersOpenAndClose) {
  start();
  for (int i = 0; i < 3; ++i)
    Brevant::TesslyNotice::Instance().imageNotice.emplace_back(Tessly::Json::parse("{}"));
  const std::pair<const char*, PopupInfo> all[] = {
      {"topaz", {.popupType = PopupType::TOPAZ_INFO}},
      {"quit", {.popupType = PopupType::ENDING}},
      {"quit_advert", {.popupType = PopupType::ENDING_AD}},
      {"banners", {.popupType = PopupType::IMG_BANNER_NOTICE, .arg = ImageNoticeArg{.MaxIndex = 9}}}};
  for (const auto& [name, popup] : all) {
    open(popup);
    picture(name);
    EXPECT_EQ(popups(), 1) << name;
    back();
    EXPECT_EQ(popups(), 0) << name;
  }
}

TEST_F(LobbyNotices, TheBackKeyClosesOneThingAtATimeAndThenAsksToQuit) {
  start();
  go(SCENE_CHANNEL);
  tap("btn_03");
  ASSERT_EQ(popups(), 1);
  back();
  EXPECT_TRUE(popups() == 0 && scene() == SCENE_CHANNEL);
  back();
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  for (int time = 0; time < 2; ++time) {
    back();
    EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::ENDING));
    back();
    EXPECT_EQ(popups(), 0);
  }
}

TEST_F(LobbyNotices, TheQuitDialogLeadsWhereThePlatformsNoticeSays) {
  startsAsAWhole = true;
  start();
  tap("@update_download");
  waitUntil([this] { return canTap("@login_play"); }, 30);
  const auto png = engine::Screen::draw().resized(320, 180).encodePng();
  servers().replace("/ending.png", [png](const servers::WebRequest&) {
    return servers::WebReply{.body = std::string(png.begin(), png.end())};
  });
  const std::string link = "https://games.example/new?from=exit";
  const boost::json::object info{
      {"image_path", servers().address() + "/ending.png"}, {"url", link}, {"link", "market://details"}};
  servers().replace("/billing/StandInAdverts",  // with adverts the other dialog would ask
                    [](const servers::WebRequest&) { return servers::WebReply{.status = 404}; });
  servers().replace("/ending-popup/info", [info](const servers::WebRequest&) {
    return servers::json({{"status", 1}, {"result", {{"exists", 1}, {"info", info}}}});
  });
  tap("@login_play");
  reachTheLobby(*this);
  waitUntil(sight::takesTouches);
  back();
  pass(1);
  EXPECT_FALSE(sees("TextureDefault"));
  desktop::recordCalls();
  tap("btn_image");
  tap("btn_more");
  const auto opened = desktop::heard("System.openURL");
  ASSERT_EQ(opened.size(), 2u);
  EXPECT_THAT(opened[0].text(0), testing::StartsWith(link + "&uid="));
  EXPECT_THAT(opened[1].text(0), testing::HasSubstr("?r_gcode="));
  tap("btn_end");
  EXPECT_TRUE(world().quitting());
  // Code that still runs in this frame may ask for popups.
  EXPECT_EQ(PopupManager::GetPopupRoot(PopupType::VIP), nullptr);
}

TEST_F(LobbyNotices, TheAdvertBeforeLeavingWaitsForItsTime) {
  start();
  const int64_t now = ::now();
  global().ownRecords()._ads.SetUserAdvertisingInfo({.type = ADVERTISING_TYPE::AD_GAME_END,
                                                     .currentCount = 1,
                                                     .repeatTime = now + 300,
                                                     .resetTime = now + 3600});
  open(PopupType::ENDING_AD);
  picture("quit_advert_locked");
  EXPECT_TRUE(shows("@quit_ad_repeat"));
  EXPECT_FALSE(canTap("btn_ad"));
}

}  // namespace

#include "servers/play_boxes.h"

#include "app/game_global.h"
#include "data/tables/data_manager.h"
#include "items/owned/play_boxes.h"
#include "match/core/ingame_main.h"
#include "net/messages/play_boxes.h"
#include "rules/alert_marks.h"
#include "servers/malls.h"
#include "servers/match/hosted_match.h"
#include "testing/playing.h"
#include "ui/popup_types.h"
#include "widgets/progress_bar.h"

namespace {

struct PlayBoxes : Playing {
  void pick(const char* name) { tap({"item", name}); }
  servers::PlayBoxes& held() { return player().state<servers::PlayBoxes>(); }
  size_t mails() { return player().state<servers::Mailbox>().mails.size(); }
};

TEST_F(PlayBoxes, AFullOneOpensWithKeys) {
  EXPECT_TRUE(isMarked(Mark::playBox));
  tap("btn_menu");
  tap("btn_play_box");
  pass(1);
  picture("play_boxes");
  tap("btn_info");
  picture("play_box_guide");
  back();
  pick("@playbox_silver");
  tap("btn_open_disable");
  waitFor("@playbox_undone");
  back();
  pick("@playbox_wooden");
  picture("play_box_info");
  tap("btn_probability");
  waitFor("70%");
  back();
  const size_t before = mails();
  tap("btn_open");
  pass(1.2);
  picture("play_box_opening");
  waitFor(text::of("playbox_reward_title", "Wooden Box"));
  pass(0.5);
  picture("play_box_result");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(mails(), before + 2);
  EXPECT_TRUE(shows("@playbox_empty"));
  EXPECT_EQ(playBoxes().keys(PLAYBOX_KEY_TYPE::NORMAL).key_count, 2);
  EXPECT_EQ(playBoxLesson.get(), PlayBoxLesson::hasOpened);
}

TEST_F(PlayBoxes, MissingKeysCostWhatIsShown) {
  held().keys[0].key_count = held().keys[0].buy_count = 1;
  player().wallet.social_value = 299;
  restart();
  const auto diamonds = [&] { return player().wallet.cash_value + player().wallet.cash_p_value; };
  const int64_t before = diamonds();
  open(PopupType::PLAYBOX_NEW);
  pick("Royal Box");
  tap("btn_open");
  waitFor("for 50 diamonds");
  picture("play_box_keys");
  tap("buy_button");
  waitFor("From the Royal Box");
  back();
  EXPECT_EQ(diamonds(), before - 50);
}

TEST_F(PlayBoxes, AreThereAlsoWhenTheirKindsAreToldLater) {
  P_GC_PLAYBOX_DATA kinds;
  kinds.configDic = tables().playBoxConfigDic;
  kinds.itemPlayBoxInfoArray = std::exchange(DataManager::get().playBoxInfoList, {});
  playBoxes().LoadPlayBox(held().boxes);
  EXPECT_TRUE(playBoxes()._playBoxList.empty());
  player().send(kinds);
  pass(0.2);
  EXPECT_EQ(playBoxes()._playBoxList.size(), 4u);
}

TEST_F(PlayBoxes, GiftPointsPayForMissingKeysFirst) {
  const int64_t before = global().WalletInfo.social_value;
  open(PopupType::PLAYBOX_NEW);
  pick("Royal Box");
  tap("btn_open");
  EXPECT_FALSE(sees("buy_button"));
  EXPECT_EQ(textOf("gp_count"), "100");
  tap("gp_button");
  waitFor("From the Royal Box");
  back();
  EXPECT_EQ(global().WalletInfo.social_value, before - 100);
}

TEST_F(PlayBoxes, AreFilledByARankedMatchAndOpenedBesideItsResult) {
  tap("btn_game_start");
  tap("btn_03");
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME && world().findComponent<ingame_main>(); }, 30);
  const auto match = servers::HostedMatch::of(player());
  pass(20);
  for (const auto& one : world().findComponent<ingame_main>()->_players)
    if (one->PlayerID() != player().id) match->GiveUp(one->PlayerID());
  waitFor("@match_again", 90);
  pass(4);
  picture("play_boxes_after_a_match");
  EXPECT_EQ(playBoxes()._playBoxList.at(1).userItemPlayBox.gauge, 160);
  const size_t before = mails();
  pick("@playbox_wooden");
  picture("play_box_in_the_result");
  tap("btn_open");
  waitFor(text::of("playbox_reward_title", "Wooden Box"));
  tap("Anchor/btn_ok");
  pass(1);
  EXPECT_EQ(mails(), before + 2);
  EXPECT_EQ(scene(), SCENE_GAME);
  EXPECT_TRUE(shows("@playbox_empty"));
  EXPECT_FALSE(sees("playbox_alert"));
}

TEST_F(PlayBoxes, ComeBackAfterARefusalOrALostConnection) {
  open(PopupType::PLAYBOX_NEW);
  servers().refuse<P_CG_PLAYBOX_OPEN>(PACKET_ERROR_CODE::ERROR_PLAYBOX_OPEN_NOT_ENOUGHT_KEY);
  pick("@playbox_wooden");
  tap("btn_open");
  pass(2);
  EXPECT_FALSE(shows("@playbox_empty"));
  servers().restore();
  servers().delay<P_CG_PLAYBOX_OPEN>(servers::Servers::forever);
  pick("@playbox_wooden");
  tap("btn_open");
  pass(1);
  EXPECT_TRUE(shows("@playbox_empty"));
  servers().restore();
  servers().cut();
  waitFor(connectionLost);
  tap("OK");
  pass(1);
  restart();
  open(PopupType::PLAYBOX_NEW);
  EXPECT_EQ(playBoxes()._playBoxList.size(), 4u);
  EXPECT_FALSE(shows("@playbox_empty"));
}

TEST_F(PlayBoxes, FillOnceAndAnEventsRunsOut) {
  playBoxes().OPEN_BOX_INFO.emplace();  // the rewards of an opened box were not shown yet
  open(PopupType::PLAYBOX_NEW);
  held().boxes[3].expire_date = servers().clock.now() + 10;
  held().boxes[1].gauge = 190;
  servers::fillPlayBoxes(player(), true);
  pass(1.5);
  const auto shownPart = [this] {
    return the("PlayBoxPanel/Grid").child(1).inChildren<widget::ProgressBar>(true)->value();
  };
  EXPECT_NEAR(shownPart(), 0.8, 0.05);
  pass(2);
  back();
  open(PopupType::PLAYBOX_NEW);
  EXPECT_EQ(shownPart(), 1) << "it does not rise again";
  pick("@playbox_party");
  waitFor("@playbox_time_over");
  pass(1);
  EXPECT_FALSE(shows("@playbox_party"));
}

TEST_F(PlayBoxes, AreFilledForDiamonds) {
  const PlayBox& box = playBoxes()._playBoxList.at(1);
  const int64_t diamonds = global().WalletInfo.cash_value;
  NetworkProcess::Send_CG_PLAYBOX_CHARGE_GAUGE(box.userItemPlayBox.seq);
  pass(0.5);
  EXPECT_EQ(playBoxes()._playBoxList.at(1).userItemPlayBox.gauge, 200);
  EXPECT_EQ(global().WalletInfo.cash_value, diamonds - 8);
}

TEST_F(PlayBoxes, KeysGrowBackInTheLobby) {
  held().keys[0].recharge_base_time -= 1795;
  restart();
  waitUntil([] { return playBoxes().keys(PLAYBOX_KEY_TYPE::NORMAL).key_count == 4; });
}

struct KoreanPlayBoxes : Playing {
  KoreanPlayBoxes() { language = "kr"; }
};
TEST_F(KoreanPlayBoxes, Fit) {
  open(PopupType::PLAYBOX_NEW);
  picture("play_boxes_kr");
  tap({"item", "@playbox_party"});
  tap("btn_open");
  waitFor("파티 상자 보상");
  tap("btn_ok");
}

}  // namespace

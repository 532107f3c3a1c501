/*
 * Plays the box draw against the test servers, from the popup through the opening scene and back
 * to the shop, and compares what is paid, drawn and shown. BoxDraw holds the shared steps: open
 * the box, draw, wait for the end. They depend on their order, because waitForTheEnd expects the
 * opening to be running and closes the result itself, after which a test can open the box again.
 * The derived fixtures set the account or hold back the start in their constructors.
 */
#include "app/game_global.h"
#include "commerce/draws/shop_parts.h"
#include "commerce/shared/box_gacha_group.h"
#include "commerce/shared/draw_state.h"
#include "core/player_options.h"
#include "core/saved.h"
#include "core/sound_manager.h"
#include "core/time_manager.h"
#include "data/records/diamonds.h"
#include "net/messages/gacha.h"
#include "net/messages/owned_items.h"
#include "servers/trade.h"
#include "testing/own_and_said.h"
#include "testing/playing.h"
#include "ui/popup_types.h"

namespace {

struct BoxDraw : Playing {
  void openBox() {
    Saved<std::string>("Shop").set("seen");
    open({.popupType = PopupType::SELECT_GACHA, .arg = SelectGachaType::BoxGacha});
  }
  void drawTen() {
    openBox();
    tap("2_button/btn_gacha");
    tap("btn_ok");
    waitUntil([&] { return scene() == SCENE::SCENE_BOX_GACHA_PRODUCTION; });
  }
  // The seconds limit the wait, so 0.5 after a skip also proves that the animation was cut short.
  // The last step closes the result with the back key.
  void waitForTheEnd(double seconds) {
    waitUntil([&] { return scene() != SCENE::SCENE_BOX_GACHA_PRODUCTION; }, seconds);
    pass(1);
    EXPECT_EQ(scene(), SCENE::SCENE_SHOP);
    EXPECT_TRUE(shows("@box_gacha_result"));
    picture("box_result");
    back();
  }
  // A price of 2 makes ten draws cost 20. The replaced handler takes the price of one draw and
  // answers with one item whatever was asked, so it suits the single draw.
  void priceOneDraw(const ITEM_BASE& price) {
    P_GC_BOX_GACHA_SCHEDULE priced;
    priced.scheduleInfo = {price, {price.itemType, price.itemInfoID, 10 * price.itemValue}};
    player().send(priced);
    // The price is copied into the handler, which runs after this method has returned.
    servers().replace([price](servers::Player& player, const P_CG_BOX_GACHA_RUN&) {
      servers::pay(player, price.itemType, price.itemValue, price.itemInfoID);
      P_GC_BOX_GACHA_RUN reply;
      reply.info = {.season = 1, .runCnt = 1};
      reply.info.ids[0] = 1;
      player.send(reply);
    });
  }
  static int64_t diamonds() { return diamondsIn(global().WalletInfo); }
};

TEST_F(BoxDraw, WhatIsDrawnIsSoldOut) {
  global().ownRecords().userStampInfo = {Define::USER_STAMP_TYPE::NEWBIE_2WEEK, now() + 200000};
  const int64_t before = diamonds();
  openBox();
  picture("box_draw");
  tap("btn_info");
  picture("box_guide");
  back();
  back();
  drawTen();
  pass(2);
  picture("box_rattles");
  pass(1.8);
  picture("box_opens");
  waitForTheEnd(3);
  // Ten draws together cost 90, though a single one costs 10.
  EXPECT_EQ(diamonds(), before - 90);
  EXPECT_EQ(box_draw::lastDrawn().size(), 10u);
  EXPECT_THAT(differencesFrom(player()), testing::IsEmpty());
  // A sold-out prize has no percent and adds nothing, so the prizes that are left must share the
  // full 100.
  float sum = 0;
  for (const BoxPrize& prize : box_draw::GetBoxGachaList()) sum += prize.percent.value_or(0);
  EXPECT_NEAR(sum, 100, 0.01);
  openBox();
  waitFor("14/24");
  tap("btn_probability");
  EXPECT_FALSE(shows("@box_gacha_sold_out")) << "what is left comes first";
  scrollTo("scrollView", "@box_gacha_sold_out");
  picture("box_prizes");
}

struct NewcomersBoxDraw : BoxDraw {
  NewcomersBoxDraw() { account = servers::AccountKind::newPlayer; }
};

// Goes by the shop's own buttons and draws once without skipping, so 23 of 24 are left.
TEST_F(NewcomersBoxDraw, IsFoundInTheShop) {
  Saved<std::string>("Shop").set("seen");
  while (popups() > 0) back();
  tap("btn_shop");
  tap("btn_06");
  tap("1_button/btn_gacha");
  tap("btn_ok");
  waitUntil([&] { return scene() == SCENE::SCENE_BOX_GACHA_PRODUCTION; });
  waitForTheEnd(10);
  tap("btn_06");
  waitFor("23/24");
  tap("btn_probability");
  scrollTo("scrollView", "@box_gacha_sold_out");
}

// Declines the skip once and then accepts it. Two draws of ten leave 4 of 24, so the third is
// turned down by the game and the server hears two requests.
TEST_F(BoxDraw, IsSkippedAndGivesNoMoreThanItHolds) {
  drawTen();
  pass(1);
  back();
  tap("btn_cancel");
  back();
  tap("btn_ok");
  waitForTheEnd(0.5);
  drawTen();
  P_GC_REFRESH_BOX_GACHA_INFO told;  // the server tells this after a lost connection
  told.info = drawState().BoxGachaInfo;
  player().send(told);
  tap("btn_skip");
  waitForTheEnd(0.5);
  EXPECT_EQ(box_draw::lastDrawn().size(), 10u);
  openBox();
  tap("2_button/btn_gacha");
  waitFor("@box_gacha_too_few");
  EXPECT_EQ(servers().heard<P_CG_BOX_GACHA_RUN>().size(), 2u);
}

// Holds back the start, so that the music can be turned off before the game runs.
struct QuietBoxDraw : BoxDraw {
  QuietBoxDraw() { startsByItself = false; }
};

TEST_F(QuietBoxDraw, LeavesNoMusicBehind) {
  options::lobbyMusic.set(0);
  start();
  drawTen();
  tap("btn_skip");
  waitForTheEnd(0.5);
  EXPECT_EQ(SoundManager::GetSound(true).GetCurrentAudioClip(), nullptr);
}

TEST_F(BoxDraw, ShowsHowManyPiecesAreLeftToPayWith) {
  constexpr int32_t pieces = Define::ITEM_TYPE::ITEM_TYPE_CRAFT, brass = 1;
  priceOneDraw({pieces, brass, 2});
  const int64_t before = servers::countedItem(player(), pieces, brass).value;
  // The count after the draw arrives late, which is why the second wait gets three times the usual
  // patience.
  servers().delay<P_CG_USER_ITEM_OTHER_LIST>(1);  // for each of its many pages
  openBox();
  waitFor(std::to_string(before));
  tap("1_button/btn_gacha");
  tap("btn_ok");
  waitUntil([&] { return scene() == SCENE::SCENE_BOX_GACHA_PRODUCTION; });
  waitForTheEnd(patience);
  openBox();
  waitFor(std::to_string(before - 2), 3 * patience);
  picture("box_for_pieces");
}

TEST_F(BoxDraw, CostsNothingBeforeItsPriceIsTold) {
  servers().replace([](servers::Player& player, const P_CG_BOX_GACHA_SCHEDULE&) {
    player.send(P_GC_BOX_GACHA_SCHEDULE());
  });
  // The fixture has already started the game with the real schedule, so it must log in again to
  // get the empty one.
  restart();
  openBox();
  tap("1_button/btn_gacha");
  waitFor("@loading");
  servers().restore();
  pass(65);
  tap("1_button/btn_gacha");
  waitFor("10 Diamonds");
}

TEST_F(BoxDraw, IsPaidForInGiftPointsToo) {
  priceOneDraw({Define::ITEM_TYPE::ITEM_TYPE_SOCIAL, 0, 37});
  openBox();
  waitFor("37");
  picture("box_for_gift_points");
  tap("1_button/btn_gacha");
  tap("btn_ok");
  waitUntil([&] { return scene() == SCENE::SCENE_BOX_GACHA_PRODUCTION; });
  waitForTheEnd(patience);
}

// The cut comes once the opening has begun. The scene must still end by itself, and the ten drawn
// items stay counted.
TEST_F(BoxDraw, IsKeptWhenTheConnectionIsCutMeanwhile) {
  drawTen();
  servers().cut();
  waitForTheEnd(20);
  pass(10);
  EXPECT_EQ(drawState().BoxGachaInfo.HasItemCount(), 10);
  EXPECT_TRUE(canTap("COMMON_POPUP_RESIZE_OK/btn_ok"));
}

}  // namespace

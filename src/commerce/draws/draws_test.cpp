/*
 * Plays the shops for characters, cards and goods and the select draw against the test servers, by
 * tapping what a player would tap. The tests compare what the screen shows, what the game holds
 * and which requests the servers have heard. Draws does not start by itself, so a test can change
 * the player, the catalogue or the language before it calls start or enter. Guides and reveals
 * cover the shop on the way, which is why skipGuides, watchReveal and closePopups stand between
 * the steps.
 */
#include "servers/draws.h"

#include "app/bundle_change.h"
#include "app/game_global.h"
#include "app/privileges.h"
#include "commerce/draws/gacha_popup_base.h"
#include "core/probability.h"
#include "core/time_manager.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "missions/board/mission_manager.h"
#include "net/messages/gacha.h"
#include "net/messages/lobby.h"
#include "servers/malls.h"
#include "servers/servers.h"
#include "servers/trade.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/gui_manager.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"
#include "ui/texture_manager.h"

namespace {

constexpr int32_t gachaMall = Define::MALL_TYPE::MALL_TYPE_GACHA;
// Besides being tapped, the button for ten serves as the sign that a shop of draws is open.
constexpr const char *one = "1_button/btn_gacha", *ten = "10_button/btn_gacha";

class Draws : public Playing {
 protected:
  Draws() { startsByItself = false; }

  // Six taps are the limit, so a guide that does not go away fails the test later instead of
  // holding it here.
  void skipGuides() {
    for (int taps = 0; taps < 6 && shows(text::of("guide_tap_to_go_on")); ++taps) tapAt({640, 60});
  }
  // Guides can open on the screen and again in its shop, hence the two skips. The button's name is
  // spelled differently on the screen of characters.
  void enter(int32_t scene) {
    start();
    go(scene);
    skipGuides();
    tap(scene == SCENE_CHARACTER ? "btn_gacha" : "Btn_gacha");
    skipGuides();
  }
  // Leads from a login or a lost connection to the goods shop. The lobby has to be online and take
  // touches first, and the four seconds let its popups open, so that closePopups catches them.
  void reachGoodsShopBy(const char* button) {
    waitUntil([&] { return canTap(button); }, 30);
    tap(button);
    waitUntil([this] { return scene() == SCENE_LOBBY && player().isOnline() && sight::takesTouches(); }, 40);
    pass(4);
    closePopups();
    go(SCENE_GOODS);
    skipGuides();
    tap("Btn_gacha");
    skipGuides();
  }
  void comeBack() {
    waitFor(connectionLost, 20);
    reachGoodsShopBy("OK");
  }
  void closePopups() {
    GUIManager::Instance()->DestroyAllPopup();
    pass(0.5);
  }
  // Gives the server's own entry by reference, so that a test can change a limit or an end. Tests
  // that do so change it before they enter the shop.
  MALL_INFO& listed(int32_t mall, int32_t product) {
    return servers().state<servers::Catalogue>().entry(gachaMall, mall, product);
  }
  void await(const Thing& thing) {
    waitUntil([&] { return canTap(thing); }, 20);
  }
  // Skips the reveal with the back key, and then leaves it.
  void watchReveal() {
    // Stops when the button for ten can be tapped again, or after 30 steps of half a second.
    for (int steps = 0; steps < 30 && !canTap(ten); ++steps) {
      back();
      pass(0.5);
    }
  }
  // The scene alone is not enough, as it can change before the shop in it is open, so the button
  // for ten is awaited too.
  void switchTo(const char* tab, int32_t to) {
    tap(tab);
    waitUntil([&] { return scene() == to && sees(ten); });
    pass(1);
    skipGuides();
  }
  size_t purchases() { return servers().heard<P_CG_BUY_GACHA_MALL>().size(); }
  static int64_t diamonds() { return global().WalletInfo.cash_value; }
};

// Follows one shortcut to a shop and one to a screen, and expects the guide to be told at each.
// When it has been skipped and left, no second guide may lie beneath it.
TEST_F(Draws, AGuidedShortcutExplainsWhereItLeads) {
  using Move = UIDefine::DIRECT_MOVE_TYPE;
  // Visits both screens first, because their own guides open at the first visit.
  enter(SCENE_CHARACTER);
  go(SCENE_DICE);
  skipGuides();
  for (const auto& [move, told] : {std::pair(Move::CHARACTER_DRAW, "draw_guide_list"),
                                   std::pair(Move::DICE_SCENE, "guide_tap_to_go_on")}) {
    go(SCENE_LOBBY);
    DirectMoveManager::Instance().StartMove(DirectMoveManager::GUIDE_SHORT_CUT, move, "", true);
    pass(2);
    EXPECT_TRUE(shows(text::of(told))) << move;
    picture("guided_" + std::to_string(move));
    tapAt({640, 360});
    pass(1);
    picture("guided_next");
    skipGuides();
    back();
    pass(0.5);
    EXPECT_FALSE(shows(text::of("guide_tap_to_go_on"))) << "another one lay behind it";
  }
}

// Leaves the cards while they are being locked. The way to the draws must end that state, or its
// LockMessage would stand over the shop.
TEST_F(Draws, ShortcutsBetweenThemAndTheCardsFindTheScreenInOrder) {
  using Move = UIDefine::DIRECT_MOVE_TYPE;
  const auto follow = [this](Move::Type code) {
    DirectMoveManager::Instance().StartMove(DirectMoveManager::GUIDE_SHORT_CUT, code);
    pass(1);
    skipGuides();
  };
  enter(SCENE_SKILL);
  follow(Move::SKILLCARD_EQUIP);
  EXPECT_FALSE(sees(ten));
  tap("btn_lock");
  picture("cards_locking");
  follow(Move::SKILLCARD_DRAW);
  EXPECT_TRUE(sees(ten));
  EXPECT_FALSE(sees("LockMessage"));
  picture("draws_after_locking");
}

TEST_F(Draws, TenCharactersAreOwnedAndPaidAndTheirMileageIsClaimed) {
  enter(SCENE_CHARACTER);
  picture("draw_characters");
  const size_t owned = inventory()._characterList.size();
  const int64_t before = diamonds();
  tap(ten);
  tap("btn_cancel");
  // A cancelled question sends no request.
  EXPECT_EQ(purchases(), 0u);
  tap(ten);
  tap("btn_ok");
  closePopups();
  EXPECT_EQ(inventory()._characterList.size(), owned + 10);
  EXPECT_EQ(diamonds(), before - 270);
  EXPECT_TRUE(shows("230/300"));

  // At 230 of 300 another ten would reach the last step, so the game warns of the mileage; the
  // test declines.
  tap(ten);
  tap("btn_ok");
  EXPECT_TRUE(shows("@OVER_MIX_MILEAGE_POINT_GACHA"));
  tap("btn_cancel");
  tap("mileage/btn_reward");
  picture("draw_mileage");
  EXPECT_FALSE(sees("reward_1/on"));
  // Claiming this reward takes 200 points, so 230 become 30. The reward itself comes by mail, as a
  // ticket.
  tap("reward_2/on/btn_reward");
  tap("btn_ok");
  tap("btn_ok");
  EXPECT_EQ(popups(), 0);
  EXPECT_TRUE(shows("30/300"));
  EXPECT_EQ(player().state<servers::Mailbox>().mails.back().itemType,
            Define::ITEM_TYPE::ITEM_TYPE_CHARACTER_TICKET);
  back();
  EXPECT_FALSE(sees(ten));
  EXPECT_EQ(scene(), SCENE_CHARACTER);
}

// One free draw, ten for tickets and one more for a ticket make 12 cards, while the diamonds stay
// as they were.
TEST_F(Draws, AFreeDrawAndTicketsCostNoMoney) {
  enter(SCENE_SKILL);
  picture("draw_cards");
  const size_t owned = inventory()._skillCardList.size();
  const int64_t before = diamonds();
  tap(one);
  tap("btn_ok");
  closePopups();
  // With the free draw used up, the button shows the price in diamonds again.
  EXPECT_EQ(textOf("1_button/btn_gacha/price/label"), "10");
  tap(one);
  picture("draw_question");
  EXPECT_TRUE(shows("Price: 10 Diamonds"));
  tap("btn_cancel");
  tap({"GACHA_MALL_LIST", "@draw_name_legends"});
  tap(one);
  picture("draw_tickets");
  tap("btn_x10");
  closePopups();
  tap(one);
  tap("btn_ok");
  closePopups();
  EXPECT_EQ(textOf("1_button/btn_gacha/price/label"), "1");
  EXPECT_EQ(inventory()._skillCardList.size(), owned + 12);
  EXPECT_EQ(diamonds(), before);

  // Without tickets, the button for another draw shows the price.
  tap(one);
  tap("btn_ok");
  pass(1);
  back();
  await("btn_one_more");
  EXPECT_EQ(textOf("btn_one_more/lblPrice"), "30");
  EXPECT_EQ(diamonds(), before);
}

// Both kinds of account go the same way, so the expected numbers are counted from what each one
// owns at the start.
struct DrawsOf : Draws, testing::WithParamInterface<servers::AccountKind> {};
INSTANTIATE_TEST_SUITE_P(SampleAndHoarder, DrawsOf,
                         testing::Values(servers::AccountKind::sample, servers::AccountKind::hoarder));

TEST_P(DrawsOf, FromTheLobbyThroughAllThreeShops) {
  account = GetParam();
  start();
  tap("btn_inventory");
  tap("btn_character");
  pass(1);
  skipGuides();
  tap("btn_gacha");
  skipGuides();
  // Looks at the odds from within the question, and buys after that. The expected value is the
  // first prize's share of all weights: with weights 2, 3 and 5 it would be 0.2, as GetProbValue
  // writes it.
  const auto buyTen = [&](int32_t mall, int32_t table, const char* name) {
    const auto prizes = servers::prizesOf(mall, table);
    double sum = 0;
    for (const servers::Prize& prize : prizes) sum += prize.weight;
    tap(ten);
    tap("btn_probability");
    pass(0.5);
    picture(name);
    EXPECT_TRUE(shows(util::GetProbValue(prizes.at(0).weight / sum))) << name;
    back();
    tap("btn_ok");
  };
  // Characters, cards and goods, in this order. The cards grow by 20, because they are drawn a
  // second time from the result.
  const auto owned = [] {
    return std::array{inventory()._characterList.size(), inventory()._skillCardList.size(),
                      inventory()._lstGoods.size()};
  };
  const auto before = owned();
  const int64_t money = diamonds();

  buyTen(GACHA_MALL_INDEX_CHARACTER, 4, "way_odds_characters");
  await("btn_skip");
  tap("btn_skip");
  watchReveal();
  switchTo("btn_tab_skill", SCENE_SKILL);
  buyTen(GACHA_MALL_INDEX_SKILLCARD, 5, "way_odds_cards");
  pass(1);
  tap("btn_all_view");
  await("btn_one_more");
  picture("way_cards");
  tap("btn_one_more");
  pass(1);
  tap("btn_all_view");
  await("btn_exit");
  tap("btn_exit");
  EXPECT_TRUE(shows("100/300"));
  switchTo("btn_tab_goods", SCENE_GOODS);
  buyTen(GACHA_MALL_INDEX_GOODS, 6, "way_odds_goods");
  watchReveal();
  picture("way_goods");

  EXPECT_EQ(owned(), (std::array{before[0] + 10, before[1] + 20, before[2] + 10}));
  // The sum is 270 for characters, twice 90 for cards and 180 for goods, 630 in all. The next line
  // checks that the game and the server agree on what is left.
  EXPECT_EQ(diamonds(), money - 270 - 2 * 90 - 180);
  EXPECT_EQ(diamonds(), player().wallet.cash_value);
  back();
  skipGuides();
  back();
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

// Looks at every frame of the switch, since a short glimpse of the screen behind would be gone by
// the time the switch has ended. A frame counts as bare when the Anchor of the current root screen
// is active.
TEST_F(Draws, ATabShowsNothingOfTheScreenBehindItsShop) {
  enter(SCENE_SKILL);
  for (const auto [tab, to] : {std::pair{"btn_tab_character", SCENE_CHARACTER},
                               {"btn_tab_goods", SCENE_GOODS},
                               {"btn_tab_skill", SCENE_SKILL}}) {
    int bareFrames = 0;
    const auto watch = [](int& count) -> engine::Routine {
      for (;; co_await engine::nextFrame())
        if (const auto screen = GUIManager::Instance()->_goCurrentRootUI)
          count += screen->find("Anchor")->active();
    };
    const auto watching = engine::startFree(watch(bareFrames), "watch");
    switchTo(tab, to);
    // The routine writes to bareFrames by reference, so it has to end before this pass of the loop
    // does.
    watching.end();
    EXPECT_EQ(bareFrames, 0) << tab;
  }
}

// Begins at the shop, at the lobby by a shortcut, and at the screen of characters. However many
// tabs are used in between, one step back must lead to where the visit began, not to the tab
// before.
TEST_F(Draws, TheWayBackEndsWhereTheVisitBegan) {
  start();
  go(SCENE_SHOP);
  skipGuides();
  tap("btn_03");
  pass(1);
  skipGuides();
  switchTo("btn_tab_skill", SCENE_SKILL);
  // The same tab a second time must not add a step to the way back.
  switchTo("btn_tab_skill", SCENE_SKILL);
  back();
  pass(1);
  EXPECT_EQ(scene(), SCENE_SHOP);
  back();
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);

  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, UIDefine::DIRECT_MOVE_TYPE::GOODS_DRAW);
  pass(1);
  skipGuides();
  back();
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);

  go(SCENE_CHARACTER);
  skipGuides();
  tap("btn_gacha");
  skipGuides();
  switchTo("btn_tab_goods", SCENE_GOODS);
  back();
  pass(1);
  EXPECT_EQ(scene(), SCENE_CHARACTER);
  EXPECT_FALSE(sees(ten));
}

// The wallet starts 6 points below the most, so two draws of 3 points fill it exactly and the
// third is the first to lose any.
TEST_F(Draws, LuxuryPointsThatWouldBeLostAreWarnedOfAndABonusIsTold) {
  const int64_t most = setting(GLOBAL_DATA::MAX_WALLET_MILEAGE_POINT);
  player().wallet.mileage_value = most - 6;  // a draw gives 3
  enter(SCENE_CHARACTER);
  EXPECT_TRUE(sees("event_balloon"));
  for (int draw = 0; draw < 2; ++draw) {
    tap(one);
    tap("btn_ok");
    watchReveal();
  }
  tap(one);
  picture("draw_luxury_warning");
  EXPECT_TRUE(shows(text::of("OVER_MILEAGE_POINT_WARN")));
  tap("btn_cancel");
  EXPECT_EQ(purchases(), 2u);
  tap(one);
  // The first yes answers the warning, the second the purchase.
  tap("btn_ok");
  tap("btn_ok");
  await("btn_confirm");
  pass(2);
  tap("btn_confirm");
  EXPECT_EQ(purchases(), 3u);
  EXPECT_TRUE(shows("3,000 Gold"));
}

// One point below the most, the draw brings the warning, and the question about tickets follows
// when it is accepted. Ten of the 12 tickets go in a single request.
TEST_F(Draws, TicketsAreAskedAboutAfterTheWarningOfLostLuxuryPoints) {
  constexpr int32_t starsOfTheWeek = 3;
  servers::grant(player(), Define::ITEM_TYPE::ITEM_TYPE_GACHA_TICEKT, 12, starsOfTheWeek);
  player().wallet.mileage_value = setting(GLOBAL_DATA::MAX_WALLET_MILEAGE_POINT) - 1;
  enter(SCENE_CHARACTER);
  tap({"GACHA_MALL_LIST", "@draw_name_stars"});
  tap(one);
  picture("draw_luxury_and_tickets");
  EXPECT_TRUE(shows(text::of("OVER_MILEAGE_POINT_WARN")));
  tap("btn_ok");
  tap("btn_x10");
  EXPECT_EQ(purchases(), 1u);
}

// The picture for the stars takes two seconds, and by then another draw is chosen. It must not
// appear there, yet it must be at hand when the stars are chosen again.
TEST_F(Draws, ALateBannerDoesNotCoverTheNextDraw) {
  servers().replace("/misc/MiscDisplayImageInfo", [](const servers::WebRequest&) {
    return servers::success({{"lstDisplayImageInfo",
                              boost::json::array{boost::json::object{
                                  {"info_type", 20001}, {"product_id", 2}, {"banner_image", "stars.png"}}}}});
  });
  enter(SCENE_CHARACTER);
  TextureManager::s3Address() = servers().address() + "/images/";
  const std::string path = "/images/" + std::string(TextureManager::GetServerString()) + "/en/stars.png";
  servers().replace(path, [](const servers::WebRequest&) {
    const auto png = engine::Picture{1, 1, {0xFF808080}}.encodePng();
    return servers::WebReply{.body = {png.begin(), png.end()}};
  });
  servers().delay(path, 2);
  tap({"GACHA_MALL_LIST", "@draw_name_stars"});
  tap({"GACHA_MALL_LIST", "@draw_name_gold"});
  // Longer than the delay of 2, so the late picture has arrived when the test looks.
  pass(3);
  EXPECT_FALSE(sees("img_texture/img"));
  tap({"GACHA_MALL_LIST", "@draw_name_stars"});
  EXPECT_TRUE(sees("img_texture/img"));
}

TEST_F(Draws, ATabThatLeadsIntoALessonLeavesTheScreenUsable) {
  enter(SCENE_CHARACTER);
  // The mission is added when the shop is already open, so that the lesson begins at the tab and
  // not on the way in.
  MissionInfo guide;
  guide.mission_category = Define::MISSION_CATEGORY::MC_GUIDE;
  guide.tutorial_filename = "tutorial_skillcard_gacha";
  missionManager().MissionDuelistType = 1;
  ASSERT_TRUE(missionManager().AddOrUpdateMissionInfo(std::make_shared<MissionInfo>(guide)));
  global().ownRecords().privilegeInfo.tutorial.fill(0);
  tap("btn_tab_skill");
  waitUntil([this] { return scene() == SCENE_SKILL; });
  pass(2);
  ASSERT_TRUE(SceneMessageEx::current()->IsPlayingTutorial());
  picture("draw_tab_lesson");
  // A waiting popup left behind would cover the lesson.
  EXPECT_FALSE(sees("COMMON_POPUP_WAITING_GACHA_SHOP"));
}

// The last two entries lead to the same tab, so the shop is also switched to while it is already
// open.
TEST_F(Draws, TheTabsLeadThroughAllShopsInKorean) {
  language = "kr";
  enter(SCENE_GOODS);
  picture("draw_goods_kr");
  for (const auto [tab, to] : {std::pair{"btn_tab_skill", SCENE_SKILL},
                               {"btn_tab_character", SCENE_CHARACTER},
                               {"btn_tab_goods", SCENE_GOODS},
                               {"btn_tab_goods", SCENE_GOODS}}) {
    switchTo(tab, to);
    EXPECT_TRUE(canTap(ten));
  }
  tap({"GACHA_MALL_LIST", "@draw_name_imprints"});
  picture("draw_imprints_kr");
  tap(ten);
  tap("btn_ok");
  closePopups();
  // The chosen row decides which product is asked for.
  EXPECT_EQ(servers().heard<P_CG_BUY_GACHA_MALL>().back().productID, 52);
}

TEST_F(Draws, WhatStandsInTheWayIsToldAndNothingIsSent) {
  // Leaves room for nine characters, one too few for a draw of ten.
  player().inventoryCount.max_character =
      int32_t(player().state<servers::Belongings>().characters.size()) + 9;
  listed(GACHA_MALL_INDEX_CHARACTER, 5).buyLimit = 1;
  enter(SCENE_CHARACTER);
  tap(ten);
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::EXTEND_INVENTORY));
  back();
  // Changes the game's own wallet, so the game itself has to notice that 29 diamonds are too few.
  // It does so before the question opens, which is why no button for the odds is there.
  global().ownRecords().WalletInfo.cash_value = 29;
  tap(one);
  EXPECT_TRUE(shows(text::of("r_low_cash")));
  EXPECT_FALSE(sees("btn_probability"));
  closePopups();
  EXPECT_EQ(purchases(), 0u);

  tap({"GACHA_MALL_LIST", "@draw_name_gold"});
  tap(one);
  tap("btn_ok");
  closePopups();
  picture("draw_gold");
  EXPECT_TRUE(shows("6,000"));
  // Now both the gold and the one permitted draw are used up, and the limit has to be told first.
  global().ownRecords().WalletInfo.gold_value = 0;
  tap(one);
  EXPECT_TRUE(shows("used all your draws")) << "they would buy gold for nothing";
  EXPECT_EQ(purchases(), 1u);
}

// After a refusal the player comes back with the money untouched. After a cut that follows the
// request, the ten goods are there, paid once with 180 and counted as one purchase.
TEST_F(Draws, ARefusalAndALostConnectionLoseNothing) {
  startsAsAWhole = true;
  start();
  waitUntil([this] { return canTap("@update_download"); }, 30);
  tap("@update_download");
  reachGoodsShopBy("@login_play");
  const size_t owned = inventory()._lstGoods.size();
  const int64_t before = diamonds();
  servers().refuse<P_CG_BUY_GACHA_MALL>(PACKET_ERROR_CODE::ERROR_BUY_GACHA_MALL);
  tap(ten);
  tap("btn_ok");
  picture("draw_refused");
  EXPECT_TRUE(shows("@ERROR_BUY_GACHA_MALL"));
  // Has to be lifted before the next draw, or that would be refused as well.
  servers().restore();
  comeBack();
  EXPECT_EQ(diamonds(), before);

  tap(ten);
  tap("btn_ok");
  servers().cut();
  comeBack();
  EXPECT_EQ(inventory()._lstGoods.size(), owned + 10);
  EXPECT_EQ(diamonds(), before - 180);
  EXPECT_EQ(allMall().userInfo(listed(GACHA_MALL_INDEX_GOODS, 22)).buyCount, 1);
}

// Both offers of the stars end 20 seconds from now on the server's clock, so the row leaves the
// list while the shop is open. The wait of 25 seconds leaves a little over.
TEST_F(Draws, ADrawThatEndsLeavesTheListAndNewPricesCloseTheShop) {
  listed(GACHA_MALL_INDEX_CHARACTER, 3).endDate = listed(GACHA_MALL_INDEX_CHARACTER, 4).endDate =
      servers().clock.now() + 20;
  enter(SCENE_CHARACTER);
  tap({"GACHA_MALL_LIST", "@draw_name_stars"});
  waitUntil([&] { return !shows("@draw_name_stars"); }, 25);
  tap(one);
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(bundleChange()._isIgnoreChangedBundle);
  P_GC_REFRESH_WEB_DATA notice;
  notice.webRefreshType = Define::WEB_REFRESH_TYPE::ALL_MALL_INFO;
  // Emptied before the notice goes out, so that the game finds nothing on sale when it asks for
  // the catalogue again.
  servers().state<servers::Catalogue>().entries.clear();
  player().send(notice);
  pass(0.5);
  EXPECT_FALSE(sees(ten));
  EXPECT_FALSE(bundleChange()._isIgnoreChangedBundle) << "what held it is gone";
  tap("btn_ok");
  skipGuides();
  tap("btn_gacha");
  EXPECT_TRUE(shows("Nothing is on sale"));
  EXPECT_TRUE(canTap("btn_gacha"));
}

// There are three free sets. The first is left and seen again, the second and third replace it,
// and the last one is taken on leaving, which brings ten mails. Then the paid select draw takes
// its place with 5 of 5 left.
TEST_F(Draws, TheSelectDrawIsDrawnAgainUntilItsLastSetIsTaken) {
  start();
  tap("btn_shop");
  pass(1);
  skipGuides();
  tap("btn_05");
  picture("select_draw");
  const auto& mails = player().state<servers::Mailbox>().mails;
  const size_t before = mails.size();
  EXPECT_TRUE(shows("3 of 3 left"));
  tap("select_gacha/btn_gacha");
  tap("btn_ok");
  await("btn_select/btn_exit");
  tap("btn_select/btn_exit");
  // A copy, because the next set overwrites the list in the draw state.
  const auto first = drawState().userSelectGachaInfo.selectCardList;
  EXPECT_TRUE(shows("2 of 3 left"));
  tap("select_gacha/btn_gacha");
  tap("btn_ok");
  await("btn_again_on");
  picture("select_set");
  // Opening it again shows the set that still waits, so no second draw has been run.
  EXPECT_EQ(servers().heard<P_CG_RUN_SELECT_GACHA>().size(), 1u);

  tap("btn_again_on");
  tap("btn_ok");
  await("btn_again_on");
  EXPECT_NE(drawState().userSelectGachaInfo.selectCardList, first);
  tap("btn_again_on");
  tap("btn_ok");
  await("btn_select/btn_exit");
  picture("select_last_set");
  // The last free set can be neither drawn again nor bought, so leaving is the way on.
  EXPECT_FALSE(sees("btn_again_on") || sees("btn_buy"));
  tap("btn_select/btn_exit");
  EXPECT_EQ(popups(), 1);
  EXPECT_TRUE(shows("5 of 5 left"));
  EXPECT_EQ(mails.size(), before + 10);

  // The paid one is not taken by itself.
  tap("select_gacha/btn_gacha");
  tap("btn_ok");
  await("btn_again_on");
  picture("select_paid");
  EXPECT_EQ(servers().heard<P_CG_RECEIVE_FREE_SELECT_GACHA>().size(), 1u);
}

// Buys the first set instead of drawing on, and expects the message of success.
TEST_F(Draws, ASelectedSetThatIsTakenEarlyIsSaidToBeInTheMail) {
  start();
  open(PopupType::SELECT_GACHA);
  tap("select_gacha/btn_gacha");
  tap("btn_ok");
  await("btn_buy");
  tap("btn_buy");
  tap("btn_ok");
  EXPECT_TRUE(shows("@s_selectGacha_SuccessBuy"));
}

// The flag is set by hand while a set still waits. It must not make the game treat that set as the
// last, so the button to buy has to be there again.
TEST_F(Draws, ASetWaitsForAnAnswerAlsoAfterARefusedDraw) {
  start();
  open(PopupType::SELECT_GACHA);
  tap("select_gacha/btn_gacha");
  tap("btn_ok");
  await("btn_buy");
  tap("btn_select/btn_exit");
  drawState().isLastFreeSelectGacha = true;  // as the refused draw of the last free set leaves it
  tap("select_gacha/btn_gacha");
  tap("btn_ok");
  await("btn_buy");
}

// The select draw has no draw of ten, so its row shows a button of its own and hides the usual
// one. When its period ends, the message leads back to the lobby.
TEST_F(Draws, AShopMayListTheSelectDrawUntilItsPeriodEnds) {
  player().state<servers::DrawRecords>().select.selectGachaState = Define::SELECT_GACHA_STATE::PAID_POSSIBLE;
  enter(SCENE_GOODS);
  // Asks the open shop directly for a list that includes the select draw.
  GUIManager::Instance()->_goCurrentRootUI->inChildren<GachaPopupBase>(false)->MakeScrollButtons(true);
  tap({"GACHA_MALL_LIST", "@select_gacha"});
  picture("draw_select_row");
  EXPECT_FALSE(sees(ten));
  EXPECT_TRUE(canTap("select_gacha/btn_gacha"));

  const int64_t end = *draws::paidSelectDrawEnd();
  // The server and the game each keep their own time, so both are moved to the end.
  servers().clock.set(end);
  TimeManager::SetUTCStandard(end);
  waitFor("@s_selectGacha_endtime");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

}  // namespace

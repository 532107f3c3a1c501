/*
 * Plays the dice screen as a player would, by tapping widgets, against servers that run inside the
 * test. The usual course is to arrange the player's belongings at the server, call enter() or
 * start(), tap, and then compare texts, inventory, wallet and the requests that were heard.
 * atServer(), setDust() and servers() deal with the server's side, while dust(), wallet() and
 * worn() read the client's. Arrangements made before the start reach the client with the login.
 */
#include "net/messages/dice.h"

#include "app/game_global.h"
#include "collection/dice/dice_growth.h"
#include "collection/dice/dice_requests.h"
#include "collection/dice/gui_dice.h"
#include "collection/dice/hole_args.h"
#include "collection/dice/list_panel.h"
#include "collection/dice/sell_panel.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_character_upgrade.h"
#include "data/tables/data_manager.h"
#include "items/dice_rows/small_dice.h"
#include "items/owned/inventory.h"
#include "net/messages/characters.h"
#include "net/messages/gacha.h"
#include "rules/alert_marks.h"
#include "servers/mastery.h"
#include "servers/trade.h"
#include "session/keep_alive.h"
#include "testing/lost_reply.h"
#include "testing/quick_taps.h"
#include "testing/random_player.h"
#include "testing/whole_start.h"
#include "text/string_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/make.h"
#include "widgets/measure.h"

namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;
using ITEM = Define::ITEM_TYPE;
using CODE = PACKET_ERROR_CODE;

// The itemInfoID of the dice kinds in the tables the tests run with; the expected orders, prices
// and names below depend on those rows.
constexpr int32_t red = 1, wood = 2, white = 3, forest = 5, candy = 6, ice = 8, night = 10, jewel = 11,
                  golden = 12, royal = 13, plain = 14;

struct DiceScreen : RandomPlayer {
  // The game waits for start(), which leaves a test time to arrange the player first.
  DiceScreen() { startsByItself = false; }

  // The result of the search is dereferenced unchecked, so the player must own a dice of this
  // kind.
  USER_ITEM_DICE& atServer(int32_t id) {
    return *std::ranges::find(player().state<servers::Belongings>().dice, id,
                              &USER_ITEM_DICE::iteminfo_dice_ID);
  }
  // Grants the difference to what is there, which may be negative: from 500 to 449 it grants -51.
  void setDust(int32_t id, int64_t count) {
    servers::grant(player(), ITEM::ITEM_TYPE_DICE_DUST,
                   count - servers::amountOf(player(), ITEM::ITEM_TYPE_DICE_DUST, id), id);
  }
  // Marks the four guides as seen by storing their own names, so that they don't open over the
  // widgets a test wants to tap.
  void skipGuides() {
    for (const char* guide : {"DiceEquip", "DiceEnchant", "DiceHole", "DiceSell"})
      Saved<std::string>(guide).set(guide);
  }
  void enter(const char* tab = nullptr) {
    start();
    openTheScreen(tab);
  }
  // Separate from enter() for tests that have already started or have logged in again.
  void openTheScreen(const char* tab = nullptr) {
    skipGuides();
    go(SCENE_DICE);
    if (tab) tap(tab);
  }

  GUIdice& screen() { return *DirectMoveManager::currentScreen()->inChildren<GUIdice>(); }
  std::vector<int32_t> listed() {
    std::vector<int32_t> ids;
    for (const ITEM_DICE* kind : screen().lstDice()) ids.push_back(kind->itemInfoID);
    return ids;
  }
  // A row may lie outside the visible part of the list, so it is scrolled into view and a frame
  // passes before its object is taken. A kind that isn't listed gives an empty reference.
  engine::Ref<engine::Object> row(int32_t id) {
    auto& rows = screen()._guiDiceRight().rows;
    const auto index = rows.find([id](const ITEM_DICE* kind) { return kind->itemInfoID == id; });
    if (!index) return {};
    rows.scrollTo(*index);
    frame();
    return rows.row(*index)->object();
  }
  void choose(int32_t id, Where where = Where::current()) { tap(row(id), where); }
  // The whole course of a paid step: the button, the confirmation and the closing of the result,
  // which must have opened by then.
  void buy(const char* button, const char* confirmation) {
    tap(button);
    tap(confirmation);
    tap("DICE_POPUP_TRANSCEND/btn_close");
  }

  static int64_t dust(int32_t id) { return inventory().GetOwnDiceDustCount(id); }
  static const WALLET_INFO& wallet() { return global().WalletInfo; }
  static const USER_EQUIP_INFO& worn() { return global().EquipInfo; }
};

TEST_F(DiceScreen, ADiceIsEquippedEnchantedTranscendedAndCarved) {
  start();
  pass(1);
  EXPECT_TRUE(isMarked(Mark::dice));
  tap("btn_inventory");
  tap("btn_dice");
  waitFor("@dice_guide_equip_list");
  picture("dice_guide");
  tap("Guide/bg");
  tap("Guide/bg");
  // Called late on purpose: the first guide has to appear above, and just the remaining ones are
  // skipped.
  skipGuides();
  EXPECT_EQ(listed().front(), red) << "the equipped one comes first";
  EXPECT_THAT(listed(), AllOf(Not(Contains(royal)), Not(Contains(plain))));

  choose(jewel);
  tap("btn_equip");
  EXPECT_EQ(worn().dice.iteminfo_dice_ID, jewel);
  EXPECT_EQ(popups(), 0);
  EXPECT_TRUE(shows(text::of("dice_hole_grade_notice", 6)));
  pass(3);
  picture("dice_equip");

  tap("btn_tab_enchant");
  // No dice is chosen on this tab yet, so the tap must end in a hint.
  tap("btn_compose");
  EXPECT_TRUE(shows("@s_dice_enchant_unSelect"));
  choose(jewel);
  pass(3);
  picture("dice_enchant");
  // Gold and price are read before the tap, because afterwards NextStep would answer for another
  // grade.
  const int64_t gold = wallet().gold_value, price = dice::NextStep(*tables()._itemDiceMap.find(jewel)).gold;
  tap("btn_enchant");
  picture("dice_enchanted");
  EXPECT_TRUE(shows(text::of("dice_maxupgrade", "Jewel Dice", 6)));
  // The stored value is one lower than the grade in the text: 5 is shown as 6.
  EXPECT_EQ(worn().dice.enchant_value, 5);
  EXPECT_EQ(wallet().gold_value, gold - price);
  EXPECT_EQ(textOf("lb_dust_num"), "470/MAX");
  waitFor(text::of("mastery_dicecarve_alert_result", 3));
  // At the top grade a further tap must send nothing, so the count of requests stays at 1.
  tap("btn_enchant");
  EXPECT_EQ(servers().heard<P_CG_ENCHANT_DICE>().size(), 1u);

  tap("btn_tab_transcend");
  EXPECT_THAT(listed(), ElementsAre(jewel, golden, candy));
  choose(jewel);
  pass(3);
  picture("dice_holes");
  tap("btn_transcend");
  picture("dice_open_question");
  tap("transcend_button");
  // Going back while the result is still opening must not leave the screen, which the next check
  // confirms.
  if (!sees("DICE_POPUP_TRANSCEND/btn_close")) back();  // it is still opening
  EXPECT_EQ(scene(), SCENE_DICE);
  waitUntil([&] { return sees("DICE_POPUP_TRANSCEND/btn_close"); });
  picture("dice_opened");
  EXPECT_TRUE(shows(text::of("mastery_Goods_trans_result", 1)));
  tap("DICE_POPUP_TRANSCEND/btn_close");
  // Opening the first socket took 100 of the 470 dust that was left after the enchantment.
  EXPECT_EQ(dust(jewel), 370);
  EXPECT_THAT(listed(), ElementsAre(golden, candy)) << "the new socket is chosen, and these could go into it";

  choose(candy);
  pass(3);
  picture("dice_candidate");
  tap("DICE_UI_TRANSCEND/btn_carve");
  picture("dice_carve_question");
  tap("carve_button");
  waitUntil([&] { return sees("DICE_POPUP_TRANSCEND/btn_close"); });
  picture("dice_carved");
  back();
  // Beyond the enchantment, opening the socket and carving together cost 1000 gold.
  EXPECT_EQ(wallet().gold_value, gold - price - 1000);
  EXPECT_EQ(worn().dice.dice_id[0], candy);
  // The carved dice also becomes the second one worn, through second_dice_seq in the reply.
  EXPECT_EQ(worn().secondDice.iteminfo_dice_ID, candy);
  EXPECT_EQ(textOf("transcend_option/Label"), "Toll discount +6%");
  tap("btn_option");
  picture("dice_carve_info");
  tap("btn_play");
  back();

  choose(golden);
  // The question compares the old ability with the new one. It is left by back(), so the number of
  // carving requests checked below stays at 1.
  tap("Replace");
  EXPECT_TRUE(shows("Toll discount +6%  >  Golden cow tolls +12%"));
  back();
  tap("btn_tab_equip");
  picture("dice_equip_carved");
  EXPECT_EQ(servers().heard<P_CG_DICE_HOLE_UPDATE>().size(), 1u);
  tap("dice_panel/grid/hole_2");
  EXPECT_TRUE(shows("@item_hole_tip"));
  tap("ITEM_DICE_SMALL");
  EXPECT_EQ(textOf("lbl_dice_name"), text::of("dice_candy"));
  back();
  back();
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

TEST_F(DiceScreen, ADiceIsMadeOfItsDustAndRefusalsSayWhy) {
  // 5 dust is enough to make a royal dice, while 3 is short of the 12 that the ice dice needs.
  setDust(royal, 5);
  setDust(ice, 3);
  atServer(night).expeditionLock = true;
  enter("btn_tab_enchant");
  // A dice away on an expedition ranks behind the others, whatever its grade.
  EXPECT_EQ(listed().back(), night);
  choose(night);
  EXPECT_TRUE(shows("@s_error_expedition_lock"));
  // The purse is emptied so that both dust and gold are missing; the message has to name the dust.
  const int64_t gold = std::exchange(global().ownRecords().WalletInfo.gold_value, 0);
  choose(ice);
  tap("btn_enchant");
  EXPECT_TRUE(shows("@s_Dicedust_leak")) << "gold alone wouldn't help";
  EXPECT_EQ(textOf("lb_need_dust"), "12");
  global().ownRecords().WalletInfo.gold_value = gold;
  tap("btn_able_enchant");
  EXPECT_THAT(listed(), AllOf(Contains(royal), Not(Contains(ice)), Not(Contains(golden))));

  choose(royal);
  tap("btn_info");
  pass(3);
  picture("dice_to_make");
  tap("btn_info");
  tap("btn_play");
  EXPECT_FALSE(sees("btn_equip"));
  back();
  tap("btn_compose");
  EXPECT_TRUE(shows(text::of("dice_create", "Royal Dice")));
  EXPECT_TRUE(inventory().IsOwnDice(royal));
  // Making the dice used up the 5 dust, and the next grade asks for 10.
  EXPECT_EQ(textOf("lb_dust_num"), "0/10");

  global().ownRecords().WalletInfo.gold_value = 10;
  choose(white);
  tap("btn_enchant");
  EXPECT_EQ(popups(), 1);
  // With 10 gold the price can't be paid, so the tap opens a popup and no request goes out.
  EXPECT_TRUE(servers().heard<P_CG_ENCHANT_DICE>().empty());
}

TEST_F(DiceScreen, HurriedTapsPayForOneStepAtATime) {
  // Enough dust for further grades, so a stray second tap would be able to pay for another step.
  setDust(royal, 500);
  enter("btn_tab_enchant");
  choose(royal);
  const auto enchanted = [this] { return servers().heard<P_CG_ENCHANT_DICE>().size(); };
  // The position is fixed before the first tap. Once the dice is made, the button for enchanting
  // stands there, and the second tap must not press it.
  tapHurriedly(*this, sight::middleOf(the("btn_compose")), 2);
  pass(1);
  EXPECT_TRUE(inventory().IsOwnDice(royal));
  EXPECT_EQ(enchanted(), 0u) << "another price has come there";
  tapHurriedly(*this, sight::middleOf(the("btn_enchant")), 2);
  pass(1);
  EXPECT_EQ(enchanted(), 1u);
}

// 90 percent of 1001 is 900.9 and gives 900. For 42 percent off 100, 58 * 0.01 * 100 comes out
// just under 58 in floating point and gives 57.
TEST(DicePrices, TheDiscountIsCutOffNotRounded) {
  EXPECT_EQ(dice::discounted(1001, 10), 900);
  EXPECT_EQ(dice::discounted(100, 42), 57);
}

TEST_F(DiceScreen, SocketsTakeNoAbilityTwice) {
  // The stored value 5 is the top grade, which lets these dice take part in carving.
  for (const int32_t id : {forest, night, jewel}) atServer(id).enchant_value = 5;
  // The amounts lie around the price of a first socket, which is 100: jewel is one short and night
  // has just enough. The 449 for golden pay for two sockets but not for a third.
  setDust(golden, 449);
  setDust(jewel, 99);
  setDust(night, 100);
  enter("btn_tab_transcend");
  // The first tap narrows the list to dice whose next socket can be paid for, and the second tap
  // lifts that again.
  tap("tab/btn_carve");
  EXPECT_THAT(listed(), AllOf(Contains(night), Not(Contains(jewel))));
  tap("tab/btn_carve");
  choose(golden);
  buy("btn_transcend", "transcend_button");
  choose(forest);
  // The ability of forest clashes with one that golden has already, so it is refused before any
  // question opens.
  EXPECT_TRUE(shows("@cannot_carve_alert_desc"));
  choose(night);
  buy("DICE_UI_TRANSCEND/btn_carve", "carve_button");
  EXPECT_THAT(listed(), AllOf(Not(Contains(night)), Not(Contains(golden))));

  // Royal shares a group with night, which now sits in socket 0. For socket 0 night itself is
  // passed over, so nothing clashes; for socket 1 it counts.
  const ITEM_DICE& ofTheSameGroup = *tables()._itemDiceMap.find(royal);
  EXPECT_FALSE(dice::overlaps(*inventory().GetDice(golden), 0, ofTheSameGroup))
      << "it would replace the other";
  EXPECT_TRUE(dice::overlaps(*inventory().GetDice(golden), 1, ofTheSameGroup));

  choose(candy);
  tap("hole_1");
  EXPECT_TRUE(sees("btn_ability")) << "the candidate is dropped, the socket stays chosen";
  tap("hole_1");
  EXPECT_FALSE(sees("btn_ability"));
  buy("btn_transcend", "transcend_button");
  tap("hole_2");
  tap("btn_transcend");
  EXPECT_TRUE(shows("@non_dice_fragment_alert"));
  // Two sockets have been opened by now, and the refused third must not change the step that is
  // shown.
  EXPECT_EQ(textOf("select_item/star/transcend/lb_step"), "2");
  tap("select_item/img_dice");
  EXPECT_TRUE(shows("@dice_choose_to_carve"));
}

TEST_F(DiceScreen, EachTabRemembersItsOrder) {
  enter();
  tap("btn_recent");
  auto order = listed();
  EXPECT_THAT(std::span(order).first(3), ElementsAre(red, white, wood)) << "the worn one stays in front";
  tap("btn_recent");
  // The second tap turns the direction round. The worn dice ranks before age is compared, so it
  // stays at the front and the rest is reversed.
  std::reverse(order.begin() + 1, order.end());
  EXPECT_EQ(listed(), order);
  tap("btn_tab_enchant");
  EXPECT_EQ(listed().front(), candy);
  tap("btn_recent");
  const auto orderToEnchant = listed();
  EXPECT_NE(orderToEnchant.front(), candy);
  std::map<std::string, std::vector<int32_t>> further;
  // These two tabs need just to differ from their usual order; what they showed is kept to compare
  // after the restart.
  for (const std::string tab : {"transcend", "sell"}) {
    tap("btn_tab_" + tab);
    const auto usual = listed();
    tap("btn_recent");
    further[tab] = listed();
    EXPECT_NE(further[tab], usual) << tab;
  }
  // The inventory is loaded anew here, so the orders can survive only through what was saved on
  // the device.
  restart();
  go(SCENE_DICE);
  EXPECT_EQ(listed(), order);
  tap("btn_tab_enchant");
  EXPECT_EQ(listed(), orderToEnchant);
  for (const auto& [tab, chosen] : further) {
    tap("btn_tab_" + tab);
    EXPECT_EQ(listed(), chosen) << tab;
  }
}

// The shortcut must open the socket tab without a tap on it; the hint waited for belongs to that
// tab.
TEST_F(DiceScreen, AShortcutOpensItsTab) {
  start();
  skipGuides();
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, UIDefine::DIRECT_MOVE_TYPE::DICE_HOLE);
  waitFor("@dice_choose_to_carve");
}

TEST_F(DiceScreen, DustIsSoldByHand) {
  enter("btn_tab_sell");
  picture("dice_sell");
  tap("btn_sell");
  EXPECT_TRUE(shows("@s_dice_sellEmpty"));
  choose(candy);
  hold("btn_plus", 1.33);
  EXPECT_THAT(textOf("lblCur"), testing::AnyOf("5", "6"))
      << "after a second ten a second, and one at the release";
  // A tap in the middle of the slider takes half of the 500 dust.
  tap("Slider");
  pass(2);
  picture("dice_sell_amount");
  EXPECT_EQ(textOf("lblCur"), "250");
  tap("@dice_add_to_sale");
  EXPECT_THAT(listed(), Not(Contains(golden))) << "its dust is paid in powder";
  choose(candy);
  // 250 are already in the sale, so no more than the remaining 250 can be added.
  EXPECT_EQ(textOf("lblMax"), "250");
  tap("btn_minus");
  tap("btn_plus");
  tap("@dice_add_to_sale");
  choose(jewel);
  tap("btn_plus");
  tap("@dice_add_to_sale");
  picture("dice_sell_list");
  // Tapping the entry in the sale list takes jewel out again, which leaves candy alone in the sum
  // below.
  tap({"ITEM_DICE_SELL", "@dice_jewel"});

  const int64_t gold = wallet().gold_value;
  tap("btn_sell");
  picture("dice_sell_question");
  EXPECT_TRUE(shows(text::of("dice_sell_ask", "15,060 Gold")));
  // Putting dust up for sale must not lower the inventory; that waits for the server's reply.
  EXPECT_EQ(dust(candy), 500);
  tap("btn_ok");
  // 250 and 1 make 251 dust at 60 gold, the 15,060 of the question, and 249 of the 500 remain.
  EXPECT_EQ(wallet().gold_value, gold + 251 * 60);
  EXPECT_EQ(dust(candy), 249);
  EXPECT_TRUE(shows("15,060"));
}

// Builds the toast about a sale's proceeds; gold is text already, with its thousands marked.
std::string soldFor(const std::string& gold) {
  return text::of("Goods_Resell_Alert", strings().GetItemTypeString(Define::ITEM_TYPE::ITEM_TYPE_GOLD, 0),
                  gold);
}

TEST_F(DiceScreen, ALargeSaleGoesInBatchesAndSurvivesARefusal) {
  enter("btn_tab_sell");
  tap("check_btn");
  tap("btn2");
  EXPECT_TRUE(shows("@s_no_sell_dice"));
  tap("check_btn");
  tap("btn1");
  const int64_t gold = wallet().gold_value;
  const std::string total = textOf("btn_sell/price/label");
  const int32_t last = listed().back();

  // First failure: the server refuses the request, and the sale must stand there with the same
  // total.
  servers().refuse<P_CG_RESELL_DICE_DUST>(CODE::ERROR_RESELL_DICE_DUST);
  tap("btn_sell");
  tap("btn_ok");
  if (popups() > 0) back();
  EXPECT_EQ(textOf("btn_sell/price/label"), total);
  // Second failure: the server answers, but all entries of the reply have a seq of 0. That has to
  // count as an error and not as a sale.
  servers().replace([](servers::Player& player, const P_CG_RESELL_DICE_DUST&) {
    P_GC_RESELL_DICE_DUST nothing;
    nothing.walletInfo = player.wallet;
    player.send(nothing);
  });
  expectError("without any of its entries");
  tap("btn_sell");
  tap("btn_ok");
  EXPECT_TRUE(shows("@ERROR_RESELL_DICE_DUST"));
  EXPECT_EQ(wallet().gold_value, gold);

  servers().restore();
  tap("btn_sell");
  tap("btn_ok");
  waitFor(soldFor(total));
  const auto sent = servers().heard<P_CG_RESELL_DICE_DUST>();
  // Four requests: one that was refused, one answered without entries, and two batches of the sale
  // that succeeds. The last batch holds a single record because the one before it took 10.
  ASSERT_EQ(sent.size(), 4u);
  EXPECT_THAT(sent.back().resellValue, ElementsAre(500, 0, 0, 0, 0, 0, 0, 0, 0, 0));
  EXPECT_EQ(dust(last), 0);
  EXPECT_THAT(listed(), ElementsAre(golden, royal));
}

TEST_F(DiceScreen, ASaleThatIsRefusedHalfwayTellsWhatItBrought) {
  enter("btn_tab_sell");
  tap("btn1");
  const int64_t total = screen()._guiDiceSell().sale.worth().price;
  servers().replace([](servers::Player& player, const P_CG_RESELL_DICE_DUST& request) {
    // A last place of 0 marks a batch that isn't full. So the full first batch is sold and the one
    // after it is refused.
    if (request.userItemSeq.back() == 0) return player.refuse(CODE::ERROR_RESELL_DICE_DUST);
    P_GC_RESELL_DICE_DUST sold;
    // Just the seq is filled in, and the amount left stays at its default.
    for (size_t i = 0; i < request.userItemSeq.size(); ++i) sold.userItemInfo[i].seq = request.userItemSeq[i];
    sold.walletInfo = player.wallet;
    player.send(sold);
  });
  tap("btn_sell");
  tap("btn_ok");
  const int64_t left = screen()._guiDiceSell().sale.worth().price;
  EXPECT_GT(left, 0);
  // The toast must name the part that was sold, which is the total less what still stands in the
  // sale.
  waitFor(soldFor(StringManager::GetStringThousandMarking(total - left)));
}

TEST_F(DiceScreen, DustIsExchangedInWholeLots) {
  // A lot is 100 dust: golden has two and a rest, candy is one short, and jewel has exactly one.
  // So candy must be missing from the list.
  setDust(golden, 250);
  setDust(candy, 99);
  setDust(jewel, 100);
  enter("btn_tab_sell");
  tap("btn4");
  EXPECT_THAT(listed(), ElementsAre(golden, jewel));
  tap("DICE_UI_EXCHANGE/btn_guide");
  picture("dice_exchange_guide");
  back();
  choose(golden);
  tap("btn_plus");
  // Choosing another dice drops the amount entered for golden, so the exchange finds nothing to
  // do.
  choose(jewel);
  tap("btn_exchange");
  EXPECT_TRUE(shows("@dice_exchange_none")) << "the amount was meant for the other dice";
  choose(golden);
  EXPECT_EQ(dust(golden), 250);
  // Three taps, but 250 dust holds two lots, so the amount stops at 200.
  for (int i = 0; i < 3; ++i) tap("btn_plus");
  EXPECT_EQ(textOf("lblCur"), "200");
  picture("dice_exchange");
  tap("btn_exchange");
  EXPECT_TRUE(shows(text::of("mastery_dicecarve_alert_result", 2)));
  // Two lots gave 2 fragments, and the rest of 50 stays as dust.
  EXPECT_EQ(dust(golden), 50);

  tap("btn4");
  choose(jewel);
  EXPECT_EQ(textOf("lblCur"), "0");
  tap("btn_cancel");
  EXPECT_TRUE(sees("btn4"));
}

TEST_F(DiceScreen, TheLevelIsRewardedOnceADay) {
  enter();
  const auto money = [] {
    return std::tuple(wallet().gold_value, wallet().cash_value, wallet().mystic_powder_value);
  };
  const auto before = money();
  tap("btn_level_reward");
  // Back must not close the popup while the reward is being drawn, or the player would miss the
  // result.
  back();
  EXPECT_EQ(popups(), 1) << "it is still being drawn";
  waitUntil([&] { return sees("btn_ok"); });
  picture("dice_level_reward");
  const std::string drawn = textOf("pivot/item/lb_item");
  tap("btn_info");
  picture("dice_level_guide");
  // The reward drawn has to be one of the three that the guide lists for the player's level.
  EXPECT_THAT(
      (std::array{textOf("reward_1/lb_reward"), textOf("reward_2/lb_reward"), textOf("reward_3/lb_reward")}),
      Contains(drawn));
  EXPECT_TRUE(shows(text::of("dice_level_reward_Lv", inventory().GetTotalDiceGrade())));
  back();
  tap("btn_ok");
  EXPECT_NE(money(), before);
  EXPECT_TRUE(textOf("lb_time").starts_with("23:59"));
  // The next reward is a day away, so this tap must not send a second request.
  tap("btn_level_reward");
  back();
  EXPECT_EQ(servers().heard<P_CG_DICE_REWARD_LEVEL>().size(), 1u);

  // Sets the due time 3 seconds ahead by the server's clock; the button must change by itself when
  // that time comes.
  inventory()._diceRewardLevelReceiveTime = servers().clock.now() + 3;
  tap("btn_tab_enchant");
  waitFor("@dice_level_reward_receive");
}

TEST_F(DiceScreen, ARefusedSocketLeavesAllAsItWas) {
  enter("btn_tab_transcend");
  choose(golden);
  servers().refuse<P_CG_DICE_HOLE_PUNCHING>(CODE::ERROR_DICE_HOLE_PUNCHING);
  tap("btn_transcend");
  tap("transcend_button");
  pass(0.5);
  picture("dice_refused");
  EXPECT_TRUE(shows("@ERROR_DICE_HOLE_PUNCHING"));
  if (popups() > 0) back();
  // The refusal must leave the 500 dust alone. After restore() the same taps succeed and take 100.
  EXPECT_EQ(dust(golden), 500);
  servers().restore();
  buy("btn_transcend", "transcend_button");
  EXPECT_EQ(dust(golden), 400);
}

// Starts the game with the logos, so that "OK" leads through the login again.
struct DiceCutOff : DiceScreen {
  DiceCutOff() { startsAsAWhole = true; }
};

TEST_F(DiceCutOff, AConnectionLostInASaleSellsNothingTwice) {
  start();
  downloadAndPlay(*this);
  reachTheLobby(*this);
  openTheScreen("btn_tab_sell");
  tap("btn1");
  const int64_t before = dust(candy);
  // The sale takes effect at the server, but the client doesn't get the answer and can't know
  // that.
  loseReply<P_CG_RESELL_DICE_DUST>(servers());
  tap("btn_sell");
  tap("btn_ok");
  waitFor(connectionLost, 20);
  tap("OK");
  reachTheLobby(*this);
  openTheScreen("btn_tab_sell");
  EXPECT_LT(dust(candy), before);
  // After the new login the client shows the server's amount, with the sale counted once. The sale
  // list is empty and the request was not sent again.
  EXPECT_EQ(dust(candy), servers::amountOf(player(), ITEM::ITEM_TYPE_DICE_DUST, candy));
  EXPECT_EQ(textOf("btn_sell/price/label"), "0");
  EXPECT_EQ(servers().heard<P_CG_RESELL_DICE_DUST>().size(), 1u);
}

TEST_F(DiceScreen, AnEventMarksItsDiceUntilItIsOver) {
  // The player is given the dice directly at the server, before the login brings it to the client.
  player().state<servers::Belongings>().dice.push_back(
      {.seq = player().nextSeq(), .iteminfo_dice_ID = royal, .enchant_value = 5, .hole = {0, -1, -1}});
  enter("btn_tab_transcend");
  choose(royal);
  picture("dice_event");
  EXPECT_TRUE(shows("@dice_is_new"));
  tap("btn_option");
  picture("dice_event_bonuses");
  EXPECT_TRUE(shows("Toll discount +3"));
  // A small cell is made by hand inside the open popup, so that its hologram can be tested
  // together with the other marks of the event.
  auto& cell = ITEM_dice_small::at(widget::addChild(the("DICE_POPUP_CARVE_INFO")));
  cell.Init(*inventory().GetDice(royal), false, {});
  cell.UpdateHoloGram();
  pass(0.5);
  EXPECT_TRUE(sees("ITEM_DICE_SMALL/hologram"));

  // The server's clock jumps past the event, and the request lets the client learn the new time.
  // The marks have to go without the screen being opened again.
  servers().clock.set(TimeManager::ToUTCTime("2040-01-02"));
  NetworkProcess::Send_CG_SERVER_TIME();
  pass(2);
  EXPECT_FALSE(shows("@dice_is_new") || shows("Toll discount +3") || sees("ITEM_DICE_SMALL/hologram"));
}

TEST_F(DiceScreen, ADrawRenewsTheBannerBehindTheMachine) {
  enter();
  tap("btn_gacha");
  // Read before the draw, as the banner lies behind the machine and must have changed once the
  // draw is paid.
  const std::string banner = textOf("new_dice_banner/onoff/lbl_title");
  tap("btn_vip/money");
  tap("btn_ok");
  pass(1);
  EXPECT_NE(textOf("new_dice_banner/onoff/lbl_title"), banner);
}

TEST_F(DiceScreen, WhoTapsOnThroughADrawPaysForNoOther) {
  enter();
  tap("btn_gacha");
  const auto drawn = [this] { return servers().heard<P_CG_BUY_GACHA_MALL>().size(); };
  // The place is kept as a point on the screen, because the taps must land there whatever lies
  // over it.
  const engine::Vec2 vip = sight::middleOf(the("btn_vip"));
  tapHurriedly(*this, vip, 2);
  pass(1);
  EXPECT_EQ(drawn(), 0u) << "the question was not read";
  tap("btn_ok");
  waitUntil([this] { return sees("gacha_result/TouchArea"); });
  waitUntil([this] { return !sees("gacha_result/TouchArea"); });  // it goes by itself
  // Comes right after the result has gone, when a player still tapping would hit the button again;
  // the count must stay at 1.
  tapWithoutWaiting(*this, vip);
  pass(1);
  EXPECT_EQ(drawn(), 1u);
  tap("btn_vip");
  waitUntil([this] { return sees("gacha_result/TouchArea"); });
  // These taps fall on the result that is showing. The count went from 1 to 2 through the single
  // tap on the button, and these add nothing.
  tapHurriedly(*this, vip, 4);
  pass(1);
  EXPECT_EQ(drawn(), 2u);
}

TEST_F(DiceScreen, DustDrawnOverAnOpenTabCountsThereAtOnce) {
  player().wallet.mystic_powder_value = 0;  // so the powder shop leads on to the dust machine
  // Draws the featured dust from wherever the player is and then closes popups until none is left,
  // so that the tab beneath can be checked.
  const auto drawFeatured = [this] {
    tap("btn_tab_powdermall");
    tap("slot_0/btn_buy");
    tap("btn_ok");
    pass(1);
    tap("btn_vip/money");
    tap("btn_ok");
    pass(6);
    while (popups() > 0) {
      back();
      pass(0.5);
    }
  };
  setDust(golden, 95);
  enter("btn_tab_transcend");
  choose(golden);
  drawFeatured();
  // The draw brought 10, from 95 to 105. The label of the tab that stayed open has to follow
  // without the dice being chosen again.
  ASSERT_EQ(dust(golden), 105);
  EXPECT_EQ(textOf("select_item/dice/dust/label"), "105");

  tap("btn_tab_sell");
  tap("btn4");
  choose(jewel);
  const int64_t before = dust(jewel);
  drawFeatured();
  ASSERT_GT(dust(jewel), before);
  EXPECT_EQ(textOf("select_item/dice/dust/label"), std::to_string(dust(jewel)));
}

TEST_F(DiceScreen, TheListStaysInItsFrameWhenTheWindowGrows) {
  enter();
  engine::Screen::resize(1280, 960);
  pass(0.2);
  // The lower edge of the list must stay above that of its frame after the window has changed its
  // shape.
  EXPECT_GT(widget::worldBounds(the("DICE_UI_RIGHT/well")).min.y,
            widget::worldBounds(the("Anchor/Right/frame")).min.y);
}

TEST_F(DiceScreen, AVipPaysWhatTheButtonSays) {
  player().privilege.vip_exp = 100;
  enter("btn_tab_enchant");
  choose(jewel);
  picture("dice_vip");
  EXPECT_EQ(textOf("btn_enchant/sale/num"), "5%");
  // 5 percent off a full price of 16,000 gives 15,200, and the purse must lose the same sum that
  // the button names.
  EXPECT_EQ(textOf("btn_enchant/price/label"), "15,200");
  const int64_t gold = wallet().gold_value;
  tap("btn_enchant");
  EXPECT_EQ(wallet().gold_value, gold - 15200);
  // The enchantment reached the top grade, so there is no further price to discount.
  EXPECT_FALSE(sees("btn_enchant/sale"));
}

// No tab asks its rows for these marks.
TEST_F(DiceScreen, ARowCanShowItsLocksAndItsEvent) {
  enter("btn_tab_enchant");
  global().TournamentItemBanLock = [](auto&&...) { return true; };
  global().UserGuildRaidEquipInfo = {{.diceSeq = atServer(wood).seq}};
  // The three rows are fetched before any mark is set, because fetching may scroll, and that would
  // wipe marks set earlier.
  const auto banned = row(ice), raiding = row(wood), boosted = row(royal);  // scrolling draws all rows anew
  banned->get<ITEM_dice_large>()->SetBanLock();
  raiding->get<ITEM_dice_large>()->SetRaidBanLock();
  boosted->get<ITEM_dice_large>()->UpdateHoloGram();
  picture("dice_locks");
  EXPECT_TRUE(sees("ITEM_DICE_LARGE/hologram"));
  EXPECT_TRUE(sees("lock_tournament"));
  EXPECT_TRUE(sees("lock_guildraid"));
}

TEST_F(DiceScreen, ASecondVisitBeginsAfreshAlsoForWhoHasCarved) {
  // A carved socket is described twice: hole holds the seq of the dice inside, and dice_id holds
  // its kind.
  atServer(golden).hole[0] = atServer(candy).seq;
  atServer(golden).dice_id[0] = candy;
  enter("btn_tab_sell");
  tap("btn1");
  tap("btn_tab_transcend");
  choose(golden);
  tap("hole_1");
  // Leaves with a filled sale and a chosen socket behind, so that anything kept by mistake would
  // show in the next visit.
  go(SCENE_LOBBY);
  go(SCENE_DICE);
  EXPECT_TRUE(sees("btn_gacha"));
  go(SCENE_LOBBY);
  // The third visit comes by a shortcut, which has to open the sale tab directly instead of the
  // one with the draw button.
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, UIDefine::DIRECT_MOVE_TYPE::DICE_SELL);
  waitFor("@dice_choose_to_sell");
  EXPECT_FALSE(sees("btn_gacha"));
  tap("btn_tab_transcend");
  tap("DICE_UI_TRANSCEND/btn_guide");
  picture("dice_socket_guide");
  back();
  EXPECT_THAT(listed(), ElementsAre(golden, candy));
}

// Starts with a dice chosen on the socket tab, so that the random taps begin in the midst of a
// purchase.
TEST_F(DiceScreen, TheRandomPlayerFindsNoFlaw) {
  enter("btn_tab_transcend");
  choose(golden);
  playAtRandom(1, 150);
}

// Account and language are set before the start. The test compares no values itself; its pictures
// show whether long texts and large numbers fit on the four tabs.
TEST_F(DiceScreen, FitsInKoreanWithAHoardersDice) {
  account = servers::AccountKind::hoarder;
  language = "kr";
  enter();
  picture("dice_kr_equip");
  tap("btn_tab_enchant");
  choose(golden);
  picture("dice_kr_enchant");
  tap("btn_tab_transcend");
  choose(golden);
  buy("btn_transcend", "transcend_button");
  choose(candy);
  pass(3);
  picture("dice_kr_holes");
  tap("btn_tab_sell");
  picture("dice_kr_sell");
}

TEST_F(DiceScreen, TheSocketsQuestionAlsoAsksForACharactersTicket) {
  start();
  CHAR_TRANSCEND_ABILITY_PROB odds;
  // Ability 1 is listed twice. The text must name it once, so the two different abilities are
  // parted by a single comma.
  odds.additionalAbilities = {{1, 1, 2}};
  open({.popupType = PopupType::DICE_HOLE_BUY,
        .arg = DiceHoleBuyArg{.charSeq = 77,
                              .charTrsdTicket = tables()._charTranscendTicketInfo.at(0),
                              .charTrsdProb = &odds,
                              .eState = DiceHoleBuyArg::CharTranscendMtrl}});
  EXPECT_EQ(std::ranges::count(textOf("lb_ability"), ','), 1);
  // The refusal ends the matter after the request, which the servers have still recorded with the
  // seq 77 from the argument.
  servers().refuse<P_CG_TRANSCEND_CHARACTER>(CODE::ERROR_DICE_HOLE_UPDATE);
  picture("character_ticket_question");
  tap("transcend_button");
  pass(0.5);
  ASSERT_EQ(servers().heard<P_CG_TRANSCEND_CHARACTER>().size(), 1u);
  EXPECT_EQ(servers().heard<P_CG_TRANSCEND_CHARACTER>()[0].userItemSeq, 77);
}

// The request is sent from outside the dice screen, so just the handler that works without a
// screen can bring the changed dice into the inventory.
TEST_F(DiceScreen, ATreasureReachesTheInventoryFromAnywhere) {
  start();
  servers().replace([this](servers::Player& player, const P_CG_REWARD_DICE&) {
    P_GC_REWARD_DICE reply;
    reply.userItemDice = atServer(ice);
    // A value that can be recognised, to prove that the client took over the replied record.
    reply.userItemDice.reward_limittime = 99;
    player.send(reply);
  });
  NetworkProcess::Send_CG_REWARD_DICE(atServer(ice).seq);
  waitUntil([] { return inventory().GetDice(ice)->reward_limittime == 99; });
}

TEST_F(DiceScreen, ADiceTellsWhatItsMasteryAdds) {
  constexpr int32_t candysBoard = 33;
  // The board stores hundredths: 250 in the slot has to appear as 2.5 in the text.
  servers::boardOf(player(), candysBoard).slot[0] = 250;
  enter();
  choose(candy);
  tap({"dice_icon/bg", text::of("dice_candy")});
  picture("dice_mastered");
  EXPECT_TRUE(shows(text::of("mastery_dicebuff_tooltip", "2.5")));
}

}  // namespace

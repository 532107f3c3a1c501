/*
 * Plays imprinting through the real screens against simulated servers, for equipment and for skill
 * cards. A fixture hides how the two screens differ, so that one scenario can run for both with
 * the matching materials. Tests first arrange the servers' records, then enter the screen, tap
 * through it and compare the client's inventory, the stamps and the requests that were heard. The
 * last test calls the rules directly, without a screen.
 */
#include "app/all_mall.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "collection/cards/test_cards.h"
#include "collection/goods/gui_goods.h"
#include "collection/shared/imprint_requests.h"
#include "collection/shared/imprint_shelf.h"
#include "commerce/shared/draw_state.h"
#include "commerce/shared/mall_requests.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "items/info/goods_info.h"
#include "net/messages/gacha.h"
#include "servers/stamps.h"
#include "servers/trade.h"
#include "testing/lost_reply.h"
#include "testing/whole_start.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "widgets/make.h"
#include "widgets/toggle.h"

namespace {

using imprint::Stack;
using testing::ElementsAre;
using testing::IsEmpty;
using ITEM = Define::ITEM_TYPE;
using ERROR = PACKET_ERROR_CODE;

// Each kind has a material that takes in 70 of 100 tries and one that takes in 30.
struct Side {
  const char* name;
  const imprint::Kind* kind;
  int32_t easy, hard;
  const char *easyName, *hardName;
  friend void PrintTo(const Side& side, std::ostream* out) { *out << side.name; }
};
const Side goodsSide{"goods", &imprint::ofGoods, 3, 6, "Compass Print", "Crown Print"},
    cardSide{"cards", &imprint::ofCards, 8, 11, "Twin Print", "Frost Print"};

// Bridges the two screens: equipment is reached through its scene and buttons, cards through the
// card screen. pickFirst notes the seq of the item it taps, and imprinted() reads that item, so
// the one has to run before the other.
struct Imprinter : PlayingCardScreen {
  // Leaves the start to the test, which can then change the servers' records before the game loads
  // them.
  Imprinter() { startsByItself = false; }

  Side side = goodsSide;
  int64_t seq = 0;  // of the item on the bench
  bool isGoods() const { return side.kind == &imprint::ofGoods; }
  GUIgoods& goodsScreen() { return *world().findComponent<GUIgoods>(); }
  void shot(const std::string& name) { picture("imprint_" + std::string(side.name) + "_" + name); }

  void enter(const char* tab = "btn_tab_imprint") {
    start();
    openTheScreen(tab);
  }
  // A null tab leaves the screen as it opens, which suits cards, whose sale is a state and not a
  // tab.
  void openTheScreen(const char* tab) {
    for (const char* guide : {"GoodsEquip", "GoodsSell", "GoodsImprint"})
      Saved<std::string>(guide).set(guide);
    if (isGoods())
      go(SCENE_GOODS);
    else
      openCards();
    if (tab) tap(tab);
  }
  void openSale() {
    if (isGoods())
      tap("btn4");
    else {
      // Sets the state directly where equipment has a button to tap, and lets a moment pass for
      // the panel to appear.
      screen().SetState(SKILL_STATE::IMPRINT_SELL);
      pass(0.1);
    }
  }
  void pickFirst() {
    if (!isGoods()) {
      seq = screen()._lstSkillCard().at(0)->seq();
      return tap(row(0));
    }
    seq = goodsScreen()._lstGoods().at(0)->_seq();
    tap(engine::Ref<engine::Object>(goodsScreen()._guiGoodsRight().rows.row(0)->object()));
  }
  // Changes the servers' records, not the client's, so it has to run before enter() for the game
  // to load the new values.
  void imprintAll(int32_t id, int32_t level) {
    const auto set = [&](auto& list) {
      for (auto& item : list) {
        item.imprintID = id;
        item.imprintLevel = level;
      }
    };
    if (isGoods())
      set(player().state<servers::Belongings>().goods);
    else
      set(serversCards());
  }
  // Reads the client's copy, so a passing check shows that the reply was applied there and not
  // merely handled by the servers.
  std::pair<int32_t, int32_t> imprinted() {
    const auto of = [](const auto& record) { return std::pair(record.imprintID, record.imprintLevel); };
    return isGoods() ? of(inventory().GetGoods(seq)->_userItemGoods)
                     : of(inventory().GetSkillCard(seq)->UserItemSkill());
  }
  int64_t held(int32_t id) { return inventory().GetOtherItemCount(side.kind->materialType, id); }
  int64_t stamps() {
    return inventory().GetOtherItemCount(side.kind->assistanceType, side.kind->assistanceId);
  }
  // Unlike the counts above, this is the servers' own wallet.
  int64_t gold() { return player().wallet.gold_value; }
  std::vector<int32_t> shelf() {
    // The children need not come in the order in which they are displayed. Keying by index
    // restores that order, and rows with a negative index are left out.
    std::map<int, int32_t> ids;
    for (const auto& row : world().findComponent<ImprintShelf>()->object().allInChildren<ITEM_GoodsImprint>())
      if (row->index() >= 0) ids[row->index()] = row->item().iteminfo_ID;
    return {std::views::values(ids).begin(), std::views::values(ids).end()};
  }

  void choose(const char* material) {
    tap(material);
    tap("@imprint_choose");
  }
  // The popup counts from 0, so three taps on plus ask for three tries, unless the highest level
  // or the stock allows fewer.
  void chooseTries(int count) {
    tap("@imprint_own_material");
    while (count-- > 0) tap("btn_plus");
    shot("tries");
    tap("@imprint_choose");
  }
  // Needs an empty assistance slot. A test that has already put stamps there must tap them away
  // first.
  void makeCertain() {
    tap("slot_sub_material/empty");
    tap("btn_auto");
  }
  // Searches for a seed whose first roll from 1 to 100 is 100, which fails any chance below 100%.
  // The generator is then made anew, because the probe has used up that first roll. Nothing else
  // may roll before the try.
  void failNextTry() {
    uint64_t seed = 0;
    while (servers::Chance(seed).between(1, 100) != 100) ++seed;
    player().chance = servers::Chance(seed);
  }
  // Tries to go back at once, which must not close the result, and can confirm it only after two
  // seconds have passed.
  void watch(std::string_view title, const char* name) {
    waitFor(title);
    back();
    EXPECT_EQ(popups(), 1) << "a result stays for two seconds";
    pass(2);
    shot(name);
    tap("OK");
  }
};

struct Imprinting : Imprinter, testing::WithParamInterface<Side> {
  Imprinting() { side = GetParam(); }
};
INSTANTIATE_TEST_SUITE_P(Both, Imprinting, testing::Values(goodsSide, cardSide),
                         testing::PrintToStringParamName());

// Follows one item through its whole life: set, raised by three levels, replaced by another
// material and retrieved. Stamps, gold and materials are checked on the way, so each step depends
// on the state that the one before it left.
TEST_P(Imprinting, AnImprintIsSetRaisedChangedAndRetrieved) {
  enter();
  shot("1_empty");
  // With no item on the bench the button may only answer with a hint.
  tap("btn_imprint/label");
  EXPECT_TRUE(shows("@s_not_select_imprint_material"));
  pickFirst();
  shot("2_materials");
  const int64_t easy = held(side.easy), hard = held(side.hard), before = gold();

  tap(side.easyName);
  shot("3_info");
  tap("@imprint_choose");
  EXPECT_EQ(textOf("lb_percent"), "70%");
  tap("slot_sub_material/empty");
  tap("btn_plus");
  shot("4_stamps");
  tap("@imprint_choose");
  // One stamp adds 10 points to the material's 70.
  EXPECT_EQ(textOf("lb_percent"), "80%");
  // Takes the single stamp out again, since makeCertain starts from an empty slot.
  tap("slot_sub_material/equip");
  makeCertain();
  shot("5_ready");
  EXPECT_EQ(textOf("lb_percent"), "100%");
  tap("btn_imprint/label");
  shot("6_question");
  EXPECT_TRUE(shows("Price: 1,000 Gold"));
  tap("OK");
  watch("Imprinted!", "7_set");
  EXPECT_EQ(imprinted(), std::pair(side.easy, 1));
  // From 70% it takes three stamps of 10 points to reach 100%, so 197 of 200 remain, along with
  // one material and 1,000 gold less.
  EXPECT_EQ(std::tuple(held(side.easy), stamps(), gold()), std::tuple(easy - 1, 197, before - 1000));
  EXPECT_EQ(shelf().at(0), side.easy);
  shot("8_imprinted");

  chooseTries(3);
  makeCertain();
  // Once tries are certain, the label tells the level they reach instead of a percentage: 1 + 3.
  EXPECT_EQ(textOf("lb_percent"), "4 Lv");
  EXPECT_EQ(textOf("btn_imprint/price"), "6,000");
  tap("btn_imprint/label");
  shot("9_raise");
  EXPECT_EQ(textOf("btn_ok/price/label"), "6,000");
  tap("btn_ok");
  watch("Imprint +3!", "10_raised");
  EXPECT_EQ(imprinted(), std::pair(side.easy, 4));

  tap(side.hardName);
  shot("11_compare");
  tap("@imprint_choose");
  makeCertain();
  tap("btn_imprint/label");
  shot("12_replace");
  EXPECT_TRUE(shows("x4"));
  tap("btn_ok");
  watch("Imprinted!", "13_replaced");
  EXPECT_EQ(imprinted(), std::pair(side.hard, 1));
  // Three certain raises took 3 x 3 stamps and the harder material, at 30%, took 7. Replacing the
  // level 4 imprint gave 4 back.
  EXPECT_EQ(stamps(), 197 - 9 - 7 + 4);

  tap("btn_withdraw");
  tap("btn_ok");
  shot("14_retrieve");
  EXPECT_EQ(popups(), 1) << "not before the box is ticked";
  tap("check_btn");
  tap("btn_ok");
  waitFor("@s_recall_imprint_material");
  EXPECT_EQ(imprinted(), std::pair(0, 0));
  // The material spent on the imprint is back, so the count equals the one from before it was
  // used.
  EXPECT_EQ(held(side.hard), hard);
  EXPECT_FALSE(sees("slot/equip") || shows(side.easyName));
  // Puts the item on the bench once more to check that its close button clears the bench.
  pickFirst();
  tap("slot/equip/btn_close");
  EXPECT_FALSE(sees("slot/equip"));
}

// Goes through three ways to get nothing: a failed roll, a refusal by the servers and a connection
// that breaks before any answer. The imprint must still be at level 60 after the first and the
// last.
TEST_P(Imprinting, AFailureLeavesTheItemAndARefusalOrALostConnectionTakesNothing) {
  imprintAll(side.easy, 60);
  enter();
  pickFirst();
  shot("tier");
  EXPECT_TRUE(shows("@imprint_level_desc_1"));
  const int64_t easy = held(side.easy);
  // A different material on an imprinted item makes this a replacement at 30%, so there is a roll
  // that can fail.
  choose(side.hardName);
  failNextTry();
  tap("btn_imprint/label");
  tap("btn_ok");
  watch("Stamps for your trouble: 3", "failed");
  EXPECT_EQ(imprinted(), std::pair(side.easy, 60));

  chooseTries(2);
  // Refuses the requests of both kinds, so the test need not know which one its side sends.
  servers().refuse<P_CG_IMPRINT_GOODS_ENCHANT>(ERROR::ERROR_IMPRINT_GOODS_ENCHANT);
  servers().refuse<P_CG_IMPRINT_SKILLCARD_ENCHANT>(ERROR::ERROR_IMPRINT_SKILLCARD_ENCHANT);
  tap("btn_imprint/label");
  tap("btn_ok");
  pass(1);
  shot("refused");
  EXPECT_TRUE(shows("Nothing was used up"));
  // The chosen tries stay in the slot, so the player can simply try again.
  EXPECT_EQ(textOf("slot_material/equip"), "x2");

  servers().restore();
  // Holds the request back for good, so the servers never carry it out before the connection is
  // cut.
  servers().delay<P_CG_IMPRINT_GOODS_ENCHANT>(servers::Servers::forever);
  servers().delay<P_CG_IMPRINT_SKILLCARD_ENCHANT>(servers::Servers::forever);
  tap("btn_imprint/label");
  tap("btn_ok");
  servers().cut();
  // Lifts the delay so that the restarted game meets servers that answer.
  servers().restore();
  waitFor(connectionLost, 20);
  tap("OK");
  restart();
  EXPECT_EQ(imprinted(), std::pair(side.easy, 60));
  // Compared after a new login, so this is the count that the servers kept.
  EXPECT_EQ(held(side.easy), easy);
}

// Covers the hint for an empty basket, moving a count there and back, a refused sale and one that
// needs several requests.
TEST_P(Imprinting, MaterialsAreSoldForStampsTenKindsAtATime) {
  // Six more stacks of one material, each with its own seq. With those already there they exceed
  // ten, so selling everything needs two requests.
  auto& stacks = player().state<servers::Keepsakes>().others;
  for (int i = 0; i < 6; ++i)
    stacks.push_back({player().nextSeq(), side.kind->materialType, side.hard, 1, -1});
  enter(isGoods() ? "btn_tab_sell" : nullptr);
  openSale();
  tap("sell_impirnt_list/btn_sell");
  EXPECT_TRUE(shows("Choose the materials to sell first."));
  tap(isGoods() ? "btn_level" : "btn_Sort");
  EXPECT_EQ(shelf().at(1), side.easy);

  tap(side.easyName);
  // The popup starts at the full 90, so two taps leave 88 for the basket and 2 on the shelf.
  tap("btn_minus");
  tap("btn_minus");
  shot("sale_count");
  tap("@imprint_choose");
  shot("sale");
  EXPECT_TRUE(shows("x88") && shows("x2"));
  // 88 pieces are worth 88 stamps, so each of them is worth one.
  EXPECT_EQ(textOf("sell_impirnt_list/btn_sell/price"), "88");
  // Tapping the only row in the basket empties it. Equipment closes its sale at that, while cards
  // keep theirs open.
  tap("sell_impirnt_list/GOODS_UI_IMPRINT_ITEM");
  EXPECT_EQ(bool(sees("all_select")), !isGoods()) << "the equipment's sale closes with its last material";
  if (isGoods()) openSale();

  tap("all_select");
  shot("sale_all");
  // Read before the sale, as the basket is empty afterwards.
  const int64_t value = std::stoll(textOf("sell_impirnt_list/btn_sell/price"));
  servers().refuse<P_CG_IMPRINT_MATERIAL_SELL>(ERROR::ERROR_IMPRINT_MATERIAL_SELL);
  tap("sell_impirnt_list/btn_sell");
  tap("OK");
  waitFor("could not be sold");
  servers().restore();
  // Works without choosing again, because a refusal leaves the basket as it was.
  tap("sell_impirnt_list/btn_sell");
  tap("OK");
  waitFor("@s_complete_imprint_sell");
  // One refused request, then two that empty the basket.
  EXPECT_EQ(servers().heard<P_CG_IMPRINT_MATERIAL_SELL>().size(), 3u);
  EXPECT_TRUE(side.kind->ownedMaterials().empty());
  EXPECT_EQ(stamps(), 200 + value);
}

// Starts the game with the logos, so that "OK" leads through the login again.
struct ImprintingCutOff : Imprinting {
  ImprintingCutOff() { startsAsAWhole = true; }
};
INSTANTIATE_TEST_SUITE_P(Both, ImprintingCutOff, testing::Values(goodsSide, cardSide),
                         testing::PrintToStringParamName());

// Here the servers do carry out the sale and only their reply is lost. The client must neither
// send the request again after the new login nor keep the input locked that the sale held while it
// waited.
TEST_P(ImprintingCutOff, AConnectionLostInASaleSellsNothingTwiceAndLeavesNothingLocked) {
  start();
  downloadAndPlay(*this);
  reachTheLobby(*this);
  openTheScreen(isGoods() ? "btn_tab_sell" : nullptr);
  openSale();
  tap("all_select");
  EXPECT_EQ(held(side.easy), 90);
  loseReply<P_CG_IMPRINT_MATERIAL_SELL>(servers());
  tap("sell_impirnt_list/btn_sell");
  tap("OK");
  waitFor(connectionLost, 20);
  tap("OK");
  reachTheLobby(*this);
  // Tapping has to work again, although the sale never got as far as its own end.
  EXPECT_TRUE(canTap("btn_inventory"));
  EXPECT_EQ(servers().heard<P_CG_IMPRINT_MATERIAL_SELL>().size(), 1u);
  EXPECT_EQ(held(side.easy), 0);
}

TEST_F(Imprinter, WhoIsShortOfGoldIsToldUnlessClassPointsPay) {
  // One less than the 1,000 that the imprint costs.
  player().wallet.gold_value = 999;
  enter();
  pickFirst();
  choose(side.easyName);
  // Choosing a material that cannot be paid for opens the offer. Once it is dismissed, the button
  // itself gives the reason.
  ASSERT_EQ(popups(), 1) << "the offer of more gold";
  back();
  tap("btn_imprint/label");
  EXPECT_TRUE(shows("@s_imprint_not_enough_cost"));

  // Sets the client's record and the servers' alike. With just one of them, the screen and the
  // servers would disagree about the points.
  global().ownRecords().UserMembershipInfo = player().state<servers::Membership>().info = {
      .groupID = 1, .classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_R, .currentPoint = 45};
  tap("btn_imprint/label");
  // Confirms without ticking the box for points. Gold is still short, so no request may go out.
  tap("OK");
  pass(0.5);
  back();
  EXPECT_TRUE(servers().heard<P_CG_IMPRINT_GOODS>().empty());
  makeCertain();
  tap("btn_imprint/label");
  tap("Checkbox");
  picture("member");
  tap("OK");
  watch("@imprint_set", "member_set");
  const P_CG_IMPRINT_GOODS sent = servers().heard<P_CG_IMPRINT_GOODS>().at(0);
  // An imprint paid in points uses none of the player's own materials.
  EXPECT_TRUE(sent.useMembership && sent.userItemMaterialCount == 0);
  // 45 points less the 30 that this imprint costs.
  EXPECT_EQ(global().UserMembershipInfo.currentPoint, 15);

  chooseTries(2);
  tap("btn_imprint/label");
  tap("Checkbox");
  picture("member_short");
  // The 15 points left do not cover two tries, so the box refuses the tick and says why.
  EXPECT_TRUE(shows("@m_class_point_lack_alert_desc") && !the("Checkbox").get<widget::Toggle>()->value());
}

// The client holds a worn piece twice, in the inventory and in its slot. The request goes out
// without the screen, and the copy in the slot is the one checked.
TEST_F(Imprinter, AWornPieceLosesItsRetrievedImprintInItsSlotToo) {
  constexpr int32_t wornCrown = 3;
  imprintAll(side.easy, 5);
  // Has to follow the change above, so that the equipped copies carry the imprint as well.
  servers::refreshEquipped(player());
  enter();
  // A reference, so the last check sees what the reply has changed in the slot.
  const USER_ITEM_GOODS& worn = global().EquipInfo.goodsList.goodsList[wornCrown];
  ASSERT_EQ(worn.imprintLevel, 5);
  NetworkProcess::Send_CG_IMPRINT_GOODS_RECALL(worn.seq);
  waitFor("@s_recall_imprint_material");
  EXPECT_EQ(std::pair(worn.imprintID, worn.imprintLevel), std::pair(0, 0));
}

TEST_F(Imprinter, AWornCardShowsItsNewImprintInItsSlotToo) {
  side = cardSide;
  enter();
  const USER_ITEM_SKILL& worn = global().EquipInfo.skillList.skillList[0];
  // Makes sure that the slot holds a card before its seq goes into the reply.
  ASSERT_GT(worn.seq, 0);
  P_GC_IMPRINT_SKILLCARD reply;
  reply.userItemSeq = worn.seq;
  reply.walletInfo = player().wallet;
  reply.imprintID = side.easy;
  reply.imprintLevel = 1;
  // The reply comes without a request, which tests just how the client takes it in.
  player().send(reply);
  pass(0.2);
  EXPECT_EQ(std::pair(worn.imprintID, worn.imprintLevel), std::pair(side.easy, 1));
}

// A guide mission's shortcut leads from any tab to the draws, which hide the tab.
TEST_P(Imprinting, WhatTheDrawsBringIsThereOnReturn) {
  using Move = UIDefine::DIRECT_MOVE_TYPE;
  for (const char* guide : {"GachaGoods", "GachaSkill"}) Saved<std::string>(guide).set(guide);
  // Jumps to the draws, plays the reply to a purchase that was never requested, skips the show and
  // goes back. What arrives is a stack of five of the given material.
  const auto draw = [this](int32_t id) {
    DirectMoveManager::Instance().StartMove(DirectMoveManager::GUIDE_SHORT_CUT,
                                            isGoods() ? Move::GOODS_DRAW : Move::SKILLCARD_DRAW);
    P_GC_BUY_GACHA_MALL_IMPRINT reply;
    reply.walletInfo = player().wallet;
    reply.userItemInfo = {Stack{player().nextSeq(), side.kind->materialType, id, 5, -1}};
    player().send(reply);
    pass(0.2);
    tap("btn_skip");
    pass(1);
    tap("btn_confirm");
    pass(0.2);
    back();
    pass(0.2);
  };
  // Starts without any material of this kind, so the shelf can only fill from the draws.
  std::erase_if(player().state<servers::Keepsakes>().others,
                [&](const Stack& stack) { return stack.itemtype == side.kind->materialType; });
  enter();
  pickFirst();
  shot("no_materials");
  EXPECT_TRUE(shows("You have no"));
  EXPECT_THAT(shelf(), IsEmpty());
  draw(side.hard);
  shot("drawn_for_the_bench");
  EXPECT_THAT(shelf(), ElementsAre(side.hard));

  if (isGoods()) tap("btn_tab_sell");
  openSale();
  // The sale is hidden during the draw and has to look at the inventory again when it is enabled.
  draw(side.easy);
  shot("drawn_for_the_sale");
  EXPECT_THAT(shelf(), ElementsAre(side.hard, side.easy));
}

// Starts at level 98 with 100 as the highest, so a third try must not be accepted.
TEST_F(Imprinter, TheHighestLevelLimitsTheTries) {
  imprintAll(side.easy, 98);
  // Leaves 4 of the 200 stamps, which is too few for two certain tries.
  servers::pay(player(), side.kind->assistanceType, 196, side.kind->assistanceId);
  enter();
  pickFirst();
  chooseTries(3);
  EXPECT_EQ(textOf("slot_material/equip"), "x2");
  tap("slot_sub_material/empty");
  dragBy("Slider", {300, 0});
  picture("stamps_short");
  // Two tries from 70% need 2 x 3 = 6 stamps and 4 are held, so the slider stops short and the
  // popup says so.
  EXPECT_TRUE(shows("@imprint_assistance_short") && textOf("lblCur") == "4" && textOf("lblMax") == "6");
  tap("@imprint_choose");
  // Four stamps make a pool of 40. That completes one try with its missing 30 but not the second,
  // so 98 + 1 is certain.
  EXPECT_EQ(textOf("lb_percent"), "99 Lv");
  const int64_t before = stamps();
  // Stands in for the servers' own handling to raise the item to 100 and give two stamps back. The
  // reply carries only their number, so the client has to add them itself.
  servers().replace([](servers::Player& player, const P_CG_IMPRINT_GOODS_ENCHANT& request) {
    servers::grant(player, goodsSide.kind->assistanceType, 2, goodsSide.kind->assistanceId);
    P_GC_IMPRINT_GOODS_ENCHANT reply;
    reply.userItemSeq = request.userItemSeq;
    reply.walletInfo = player.wallet;
    reply.imprintID = goodsSide.easy;
    reply.imprintLevel = 100;
    reply.returnUserItemAssistanceCount = 2;
    player.send(reply);
  });
  tap("btn_imprint/label");
  tap("btn_ok");
  waitFor(text::of("imprint_returned", 2));
  pass(1.5);
  picture("raised_with_stamps");
  tap("OK");
  tap("@imprint_own_material");
  EXPECT_EQ(stamps(), before + 2) << "the reply names no stack for them";
  EXPECT_TRUE(shows("@s_max_imprint_enhance"));

  open({.popupType = PopupType::GOODS_POPUP_INFO, .arg = GoodsInfoArg{._goods = inventory().GetGoods(seq)}});
  picture("imprint_goods_info");
  EXPECT_TRUE(the("imprint/info").find("imprint/lv")->get<widget::Label>()->text() == "Lv100");
}

// Checks two reasons for leaving a material off the shelf: the table bars it from the card, or its
// effect does not go with the card's buff.
TEST_F(Imprinter, ACardIsNotOfferedWhatDoesNotSuitIt) {
  constexpr int32_t tollShield = 7, itsBuff = 31;
  side = cardSide;
  language = "kr";
  serversCards().push_back({.seq = player().nextSeq(), .iteminfo_skill_ID = tollShield});
  enter();
  screen().SortBy(UIDefine::SORT_STATE::NEW_DESCENDING, true);
  pass(0.5);
  const auto& listed = screen()._lstSkillCard();
  const auto found = std::ranges::find(listed, tollShield, &SkillCard::iteminfo_skill_ID);
  // Stops here if the card is not listed, as the next line dereferences the result.
  ASSERT_NE(found, listed.end());
  screen().AddDummySkillCard(*found, true);
  pass(0.5);
  tap(row(0));
  EXPECT_THAT(shelf(), ElementsAre(12, 11, 10, 9, 2)) << "the table bars 8 from this card";
  // Turns the card's buff into a debuff while the screen is open. The next offer, after a material
  // is chosen, has to drop 9.
  edit(*tables().GetBuffInfo(itsBuff)).buffEffectType = BUFF_EFFECT_TYPE::BET_DEBUFF;
  tap("@imprint_frost");
  tap("@imprint_choose");
  picture("imprint_korean");
  EXPECT_THAT(shelf(), ElementsAre(12, 11, 10, 2)) << "9 raises tolls, which no debuff may";
  tap("SKILL_UI_IMPRINT/btn_guide");
  picture("imprint_guide_korean");
}

// The reply states total counts, so what is new has to be worked out against the stock: 2 more of
// one material, none of the one that shrank, and all 5 of a new stack.
TEST_F(Imprinter, ADrawTellsWhatItAddedAndItsRowsCanBePicked) {
  start();
  Stack more = imprint::ofGoods.ownedMaterials().at(0), fewer = imprint::ofGoods.ownedMaterials().at(1);
  more.value += 2;
  fewer.value -= 1;
  P_GC_BUY_GACHA_MALL_IMPRINT drawn;
  drawn.walletInfo = player().wallet;
  drawn.userItemInfo = {more, fewer, Stack{player().nextSeq(), ITEM::ITEM_TYPE_GOODS_IMPRINT, 6, 5, -1}};
  player().send(drawn);
  pass(0.2);
  const auto count = [](int64_t value) { return testing::Field(&Stack::value, value); };
  ASSERT_THAT(lobbyState()._newImprints, ElementsAre(count(2), count(5)));
  // The inventory takes over the total, not the difference.
  EXPECT_EQ(inventory().GetOtherItemCount(more.seq), more.value);

  open({.popupType = PopupType::IMPRINT_GACHA_RESULT_SELL, .arg = lobbyState()._newImprints});
  picture("imprints_drawn");
  EXPECT_TRUE(shows("x2") && shows("x5"));
  back();

  // An ordinary message serves as the place to put a single row, without the popup that normally
  // holds it.
  open({.message = "\n\n\n\n\n"});  // room for a row
  auto& row = items::placed<ITEM_imprint_list>(widget::addChild(the("Anchor/btn_ok").parent()->child(0)),
                                               ITEM_imprint_list::templatePath);
  bool picks = false;
  // The callback flips picks and returns it, so the first tap has to show the frame and the second
  // to hide it.
  row.Initialize(lobbyState()._newImprints[1], [&](ITEM_imprint_list&) { return picks = !picks; });
  tap("@imprint_rare");
  EXPECT_TRUE(sees("frame_select") && shows("x5"));
  tap("@imprint_rare");
  EXPECT_FALSE(sees("frame_select"));
}

// Draws 5,000 pieces so that the price gets long enough for the two popups to differ in how they
// write it.
TEST_F(Imprinter, ADrawsWorthReadsTheSameInItsResultAndInItsSale) {
  start();
  lobbyState()._newImprints = {Stack{player().nextSeq(), ITEM::ITEM_TYPE_GOODS_IMPRINT, 6, 5000, -1}};
  open(PopupType::IMPRINT_GACHA_RESULT);
  tap("btn_skip");
  picture("imprint_worth_result");
  const std::string worth = textOf("btn_sell/lblPrice");
  tap("btn_confirm");
  open({.popupType = PopupType::IMPRINT_GACHA_RESULT_SELL, .arg = lobbyState()._newImprints});
  tap("btn_allselect");
  tap("@imprint_rare");
  picture("imprint_worth_sale");
  EXPECT_EQ(textOf("btn_sell/lblPrice"), worth);
}

// Two taps and a wait must not open the stone, and the third tap does. The materials are then
// sold, once from the list and once straight from the result.
TEST_F(Imprinter, ThreeTapsBreakTheStoneOfADraw) {
  side = cardSide;
  enter(nullptr);
  // Buys for real: the entry comes from the mall's table, the request goes to the servers, and the
  // wait ends when a popup is open.
  const auto draw = [&](int32_t productID) {
    const MALL_INFO* entry = allMall().GetMallInfo(Define::MALL_TYPE::MALL_TYPE_GACHA,
                                                   GACHA_MALL_INDEX_IMPRINT_SKILLCARD, productID);
    NetworkProcess::Send_CG_BUY_GACHA_MALL(entry->seq, productID, -1, 0);
    waitUntil([&] { return popups() > 0; });
  };
  draw(42);
  tap("imprint_position");
  tap("imprint_position");
  picture("reveal_stone_cracked");
  pass(2);
  EXPECT_FALSE(sees("btn_confirm"));
  tap("imprint_position");
  waitUntil([&] { return canTap("btn_confirm"); }, 20);
  pass(0.5);
  picture("reveal_imprint");
  tap("btn_confirm");
  // Gives the first entry a name by which the taps below can reach it.
  the("grid_panel/grid").child(0).setName("first");
  tap("btn_allselect");
  tap("first");
  picture("reveal_imprint_sale");
  tap("@reveal_sell");
  tap("btn_ok");
  // What is sold leaves the list at once.
  EXPECT_FALSE(sees("first"));
  EXPECT_EQ(servers().heard<P_CG_IMPRINT_MATERIAL_SELL>().at(0).value[0],
            lobbyState()._newImprints.at(0).value);
  back();

  draw(41);
  tap("btn_skip");
  tap("result_ui/btn_sell");
  tap("btn_ok");
  waitUntil([&] { return popups() == 0; });
}

// Checks the arithmetic alone. The material takes in 30 of 100 tries and a stamp adds 10 points,
// so 70 points are missing for each try.
TEST_F(Imprinter, AssistanceFillsOneTryAfterTheOther) {
  // The rules read the tables, which the start loads.
  start();
  struct Case {
    int64_t tries, stamps, percent, certain, needed;
  };
  for (const Case& row : {Case{1, 0, 30, 0, 7},
                          {1, 3, 60, 0, 7},
                          {1, 7, 100, 1, 7},
                          {2, 5, 80, 0, 14},
                          {3, 10, 100, 1, 21},
                          {3, 99, 100, 3, 21}}) {
    // With 3 tries and 99 stamps the pool of 990 would complete 14 tries, but the result is held
    // to 3. With 1 try and 3 stamps, 30 points complete none and the chance is 60%.
    const imprint::Attempt attempt{imprint::ofGoods, imprint::Target{1, side.hard, 1},
                                   Stack{.iteminfo_ID = side.hard, .value = row.tries},
                                   Stack{.value = row.stamps}};
    EXPECT_EQ(std::tuple(attempt.odds().percent, attempt.odds().certain, GetCountForMaxProb(attempt)),
              std::tuple(row.percent, row.certain, row.needed));
  }
}

}  // namespace

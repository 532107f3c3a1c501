#include "app/game_global.h"
#include "collection/goods/goods_args.h"
#include "collection/goods/goods_rules.h"
#include "collection/goods/gui_goods.h"
#include "items/owned/inventory.h"
#include "net/messages/mastery.h"
#include "net/messages/owned_items.h"
#include "servers/mastery.h"
#include "servers/stamps.h"
#include "testing/lost_reply.h"
#include "testing/quick_taps.h"
#include "testing/whole_start.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using enum GOODS_STATE;
using testing::ElementsAre;

constexpr int32_t scarf = 2, horseshoe = 5, magnet = 6, key = 7, lantern = 12, umbrella = 15,
                  crystalBall = 20, treasureMap = 21, boot = 22, crown = 23, egg = 24, lanternMould = 10007,
                  polish = 20000, finePolish = 20001, royalPolish = 20002, nameSeal = 30000,
                  starStone = 40000;

struct GoodsScreen : Playing {
  GoodsScreen() { startsByItself = false; }

  std::vector<USER_ITEM_GOODS>& atServer() { return player().state<servers::Belongings>().goods; }
  void enter(const char* tab = nullptr) {
    start();
    openTheScreen(tab);
  }
  void openTheScreen(const char* tab = nullptr) {
    for (const char* guide : {"GoodsEquip", "GoodsEnchantSmelt", "GoodsTranscend", "GoodsSell",
                              "GoodsImprint", "MasteryGoodsDecomposition"})
      Saved<std::string>(guide).set(guide);
    go(SCENE_GOODS);
    if (tab) tap(tab);
  }
  GUIgoods& screen() { return *DirectMoveManager::currentScreen()->inChildren<GUIgoods>(); }
  size_t listed(int32_t id) { return std::ranges::count(screen()._lstGoods(), id, &Goods::_id); }

  // Scrolls to the first listed piece that fits, and taps it or a button on it.
  GoodsPtr pick(int32_t id, std::function<bool(const Goods&)> fits = {}, const char* button = ".") {
    auto& rows = screen()._guiGoodsRight().rows;
    const auto index =
        rows.find([&](const GoodsPtr& goods) { return goods->_id() == id && (!fits || fits(*goods)); });
    if (!index) giveUp("The list has no " + std::to_string(id), Where::current());
    const GoodsPtr goods = rows[*index];
    rows.scrollTo(*index);
    pass(0.1);
    engine::Object& row = rows.row(*index)->object();
    const std::string name = row.name();
    const engine::Ref<engine::Object> kept = row;
    row.setName("picked");
    tap(*button == '.' ? "picked" : ("picked/" + std::string(button)).c_str());
    kept->setName(name);
    return goods;
  }
  void addSpare(int32_t id, int32_t grade, int count) {
    while (count-- > 0) atServer().push_back({.seq = player().nextSeq(), .iteminfo_ID = id, .grade = grade});
  }
  // Makes the next attempt succeed or fail.
  void rigTranscend(bool success) {
    const auto roll = [](uint64_t seed) { return servers::Chance(seed).between(0, 99); };
    uint64_t seed = 0;
    while (roll(seed) != (success ? 0 : 99)) ++seed;
    player().chance = servers::Chance(seed);
  }
  void watch(const char* name = nullptr) {
    waitFor(text::of("guide_tap_to_go_on"));
    if (name) picture(name);
    tap("GOODS_POPUP_TRANSCEND/Background");
  }
};

TEST_F(GoodsScreen, TheLobbyLeadsHereAndTheFirstVisitIsExplained) {
  start();
  tap("btn_inventory");
  tap("btn_goods");
  waitFor("@goods_guide_equip");
  picture("goods_guide");
  back();
  back();
  picture("goods_equip");
  tap("GOODS_UI_EQUIP/btn_guide");
  tap("tab_enchant");
  EXPECT_TRUE(shows("@goods_help_enchant_3"));
  EXPECT_FALSE(shows("@goods_help_equip_1"));
  picture("goods_help");
  back();
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, UIDefine::DIRECT_MOVE_TYPE::GOODS_SELL);
  waitUntil([&] { return screen()._State() == SELL; });
  back();
  back();
  waitUntil([&] { return scene() == SCENE_LOBBY; });
}

TEST_F(GoodsScreen, ASubSlotIsBoughtAndFilledAndGoesWithItsMainSlot) {
  enter();
  const int64_t diamonds = player().wallet.cash_value;
  const GoodsPtr piece = pick(horseshoe);
  tap("btn_equip");
  picture("goods_slots");
  tapHurriedly(*this, sight::middleOf(the("GOODS_UI_EQUIP_NEW/slot_05")), 2);
  pass(1);
  EXPECT_EQ(player().wallet.cash_value, diamonds) << "hurried taps pay unasked";
  tap("btn_crystal");
  EXPECT_EQ(player().wallet.cash_value, diamonds - 5);
  tap("GOODS_UI_EQUIP_NEW/slot_05");
  EXPECT_TRUE(shows(text::of("CHANGE_GOODS", 2, "Horseshoe")));
  EXPECT_EQ(piece->GetEquipSlotIndex(), 4);
  picture("goods_slots_filled");
  back();
  EXPECT_EQ(screen()._State(), EQUIP);
  tap("btn_switch");
  picture("goods_sub_slots");
  EXPECT_EQ(textOf("GOODS_UI_EQUIP/slot_01/name"), piece->_name());
  EXPECT_TRUE(sees("GOODS_UI_EQUIP/label_sub") && !sees("GOODS_UI_EQUIP/label_main"));

  tap("btn_switch");
  tap("slot_01");
  tap("btn_unequip");
  EXPECT_TRUE(shows("Warm Scarf and the 2-star Horseshoe"));
  const auto sent = servers().heard<P_CG_EQUIP_USER_GOODS>().back().userItemSeq;
  EXPECT_THAT((std::array{sent[0], sent[4], sent[5]}), ElementsAre(0, 0, -1));

  pick(horseshoe);
  tap("btn_equip");
  tap("GOODS_UI_EQUIP_NEW/slot_05");
  EXPECT_TRUE(shows("@goods_slot_noti_02"));
  EXPECT_FALSE(piece->IsEquipped());

  back();
  pick(umbrella);
  tap("btn_equip");
  tap("GOODS_UI_EQUIP_NEW/slot_01");
  tap("GOODS_UI_EQUIP_NEW/slot_02");
  tap("btn_unequip");
  EXPECT_TRUE(shows(text::of("UNEQUIP_GOODS", 3, "Boxing Glove")));
  back();
  pick(umbrella);
  tap("btn_unequip");
  EXPECT_FALSE(wearing::in(0) || wearing::in(1));
}

TEST_F(GoodsScreen, ThePlayerIsToldWhatDoesNotGoTogether) {
  enter();
  const GoodsPtr piece = pick(umbrella);
  tap("btn_restrict");
  EXPECT_TRUE(shows(text::of("goods_restrict_desc", "Umbrella")));
  picture("goods_restrictions");
  back();
  tap("btn_equip");
  EXPECT_TRUE(shows("@goods_slot_noti_03"));
  picture("goods_slots_restricted");
  EXPECT_TRUE(sees("GOODS_UI_EQUIP_NEW/slot_02/restrict") && !sees("GOODS_UI_EQUIP_NEW/slot_01/restrict"));
  EXPECT_EQ(wearing::whyNot(*piece, 1).key, "goods_slot_noti_03");
  tap("GOODS_UI_EQUIP_NEW/slot_01");
  EXPECT_EQ(piece->GetEquipSlotIndex(), 0);
  back();
  pick(horseshoe);
  tap("btn_restrict");
  EXPECT_TRUE(shows("@goods_restrict_none"));
}

TEST_F(GoodsScreen, WhatIsLockedIsNeitherSoldNorSmelted) {
  enter();
  tap("btn_lock");
  const GoodsPtr piece = pick(key, &Goods::IsMaxExp, "btn_lock_on");
  EXPECT_TRUE(piece->_isLock());
  picture("goods_locking");
  pick(scarf, {}, "btn_lock_on");
  back();
  EXPECT_EQ(screen()._State(), EQUIP);
  EXPECT_TRUE(sees("slot_01/lock_on"));
  tap("btn_tab_enchant");
  pick(key, &Goods::_isLock);
  EXPECT_TRUE(shows("@s_goods_enchant_lock"));
  tap("btn_tab_sell");
  EXPECT_EQ(std::ranges::count(screen()._lstGoods(), piece), 0);
  ASSERT_TRUE(wearing::in(1) && !wearing::in(1)->_isLock());
  EXPECT_EQ(std::ranges::count(screen()._lstGoods(), wearing::in(1)->_seq(), &Goods::_seq), 0)
      << "a worn piece can't be sold";
}

TEST_F(GoodsScreen, EnchantingFillsTheGaugeAndLeadsOnToSmelting) {
  enter("btn_tab_enchant");
  picture("goods_enchant_waiting");
  const GoodsPtr piece = pick(horseshoe);
  EXPECT_EQ(screen()._lstGoods().front()->_id(), royalPolish);
  tap("btn_enchant");
  EXPECT_TRUE(shows("@s_no_material_enchant"));
  const int64_t gold = player().wallet.gold_value;
  const auto gauge = [this] { return the("ProgressBarCur").get<widget::ProgressBar>()->value(); };
  const float before = gauge();
  pick(magnet);
  pick(polish);
  tap("ITEM_GOODS_CHOSEN");
  EXPECT_EQ(screen().panel()->chosen().size(), 1u);
  pick(polish);
  pass(2);
  picture("goods_enchant");
  const Enchantment promised{piece, screen().panel()->chosen()};
  tap("btn_enchant");
  pass(0.4);
  picture("goods_enchant_rising");
  waitUntil([&] { return sees("stamp"); });
  pass(0.4);
  picture("goods_enchant_done");
  EXPECT_NE(gauge(), before);
  EXPECT_GE(inventory().GetGoods(piece->_seq())->_exp(), promised.expAfter());
  EXPECT_EQ(player().wallet.gold_value, gold - promised.price());
  EXPECT_FALSE(inventory().GetGoods(promised.materials[0]->_seq()));
  EXPECT_EQ(listed(horseshoe), 0u);

  pass(2);
  const Goods& grown = *inventory().GetGoods(piece->_seq());
  while (!Enchantment{grown.ShallowCopy(), screen().panel()->chosen()}.whyNoMore())
    pick(listed(royalPolish) ? royalPolish : finePolish);
  pick(lantern);
  EXPECT_TRUE(shows(text::of("GOODS_ENCHANT_SLOT_EXP_MAX")));
  tap("btn_enchant");
  tap("btn_ok");
  back();  // "back" ends the animation early
  waitUntil([&] { return sees("stamp"); }, 1);
  waitUntil([&] { return screen()._State() == SMELT; });
  EXPECT_FALSE(sees("stamp"));
  pass(3);
  picture("goods_smelt");
  tap("btn_smelt");
  picture("goods_smelt_random");
  tap("btn_random_smelt");
  waitFor("Smelted!");
  pass(0.4);
  picture("goods_smelted");
  EXPECT_FALSE(inventory().GetGoods(piece->_seq()));
  EXPECT_EQ(inventory().GetGoods(atServer().back().seq)->_star(), 3);
  tap("btn_ok");
  EXPECT_EQ(screen()._State(), ENCHANT_SELECT);
}

TEST_F(GoodsScreen, AWornPieceIsFilledButNotSmelted) {
  addSpare(royalPolish, 2, 8);
  enter("btn_tab_enchant");
  const GoodsPtr worn = pick(scarf);
  while (!Enchantment{worn, screen().panel()->chosen()}.whyNoMore()) pick(royalPolish);
  tap("btn_enchant");
  tap("btn_ok");
  back();
  waitUntil([&] { return screen()._State() == ENCHANT_SELECT; });
  EXPECT_TRUE(shows(text::of("s_goods_enchant_equip")));
  EXPECT_TRUE(inventory().GetGoods(worn->_seq())->IsMaxExp());
}

TEST_F(GoodsScreen, AMouldATicketAndASealEachDoTheirOwn) {
  enter("btn_tab_enchant");
  pick(key, &Goods::IsMaxExp);
  ASSERT_EQ(screen()._lstGoods().size(), 1u);
  pick(lanternMould);
  tap("slot_material/ITEM_GOODS_SMALL");
  pick(lanternMould);
  tap("btn_random_smelt");
  EXPECT_EQ(popups(), 0);
  picture("goods_smelt_mould");
  tap("btn_fix_smelt");
  tap("btn_ok");
  waitFor("Smelted!");
  tap("btn_ok");
  EXPECT_EQ(atServer().back().iteminfo_ID, lantern);
  EXPECT_EQ(inventory().GetGoodsItemSeq(lanternMould), -1);

  const int64_t gold = player().wallet.gold_value;
  const GoodsPtr ball = pick(crystalBall, &Goods::IsMaxExp);
  tap("btn_random_smelt");
  tap("GOODS_POPUP_SMELT_RANDOM/btn_random_smelt");
  waitFor("Smelted!");
  tap("btn_ok");
  EXPECT_EQ(player().wallet.gold_value, gold);
  EXPECT_FALSE(freeSmeltTicket(*ball));

  const GoodsPtr map = pick(treasureMap, &Goods::IsMaxExp);
  pick(nameSeal);
  tap("@rank_name_seal_result");
  tap("btn_ok");
  waitFor("@rank_name_seal_result_success");
  EXPECT_TRUE(shows(player().userInfo.nickName.str() + " Treasure Map"));
  EXPECT_TRUE(inventory().GetGoods(map->_seq())->IsEdition());
}

TEST_F(GoodsScreen, NobodyIsOfferedGoldForASmeltThatIsRefused) {
  enter("btn_tab_enchant");
  const GoodsPtr map = pick(treasureMap, &Goods::IsMaxExp);
  tap("btn_random_smelt");
  map->_userItemGoods.expeditionLock = true;
  global().ownRecords().WalletInfo.gold_value = 0;
  tap("GOODS_POPUP_SMELT_RANDOM/btn_random_smelt");
  EXPECT_TRUE(shows("@s_error_expedition_lock"));
}

TEST_F(GoodsScreen, TranscendingWinsAndLosesStars) {
  enter("btn_tab_transcend");
  const int64_t seq = pick(treasureMap)->_seq();
  const auto grade = [&] { return inventory().GetGoods(seq)->_transcendGrade(); };
  tap("btn_transcend");
  EXPECT_TRUE(shows("@s_no_material_transcend"));
  pass(3);
  picture("goods_transcend_empty");
  pick(boot);
  EXPECT_EQ(textOf("lb_probability"), "50%");
  pick(starStone);
  EXPECT_EQ(textOf("lb_probability"), "90%");
  picture("goods_transcend");
  pick(starStone);  // one too many, which stays
  rigTranscend(true);
  tap("btn_transcend");
  picture("goods_transcend_question");
  EXPECT_TRUE(shows("Price: " + textOf("btn_transcend/price/label") + " Gold"));
  tap("btn_ok");
  back();
  EXPECT_EQ(popups(), 1);  // "back" doesn't close it before its end
  watch("goods_transcend_success");
  EXPECT_TRUE(shows(text::of("mastery_goods_alert_result", 1)));
  EXPECT_EQ(grade(), 1);

  pick(starStone);
  rigTranscend(false);
  tap("btn_transcend_safe");
  tap("btn_ok");
  watch();
  EXPECT_EQ(grade(), 1);
  pick(starStone);
  rigTranscend(false);
  tap("btn_transcend");
  tap("btn_ok");
  watch("goods_transcend_failure");
  EXPECT_EQ(grade(), 0);
  EXPECT_EQ(listed(starStone), 3u);
}

TEST_F(GoodsScreen, TheLastStarBringsAnAbilityThatCanBeChanged) {
  enter("btn_tab_transcend");
  const int64_t seq = pick(egg, &Goods::_transcendGrade)->_seq();
  const auto ability = [&] { return inventory().GetGoods(seq)->_transcendAbility(); };
  for (int i = 0; i < 5; ++i) pick(starStone);
  pick(boot);
  EXPECT_TRUE(shows("@GOODS_TRANSCEND_SLOT_MAX"));
  rigTranscend(true);
  tap("btn_transcend");
  tap("btn_ok");
  watch();
  watch("goods_ability_won");
  EXPECT_EQ(screen()._State(), TRANSCEND_FULL);
  pass(3);
  picture("goods_transcended");
  tap("btn_option");
  EXPECT_TRUE(shows("25"));  // four abilities are left, each with the same chance
  picture("goods_abilities");
  back();

  const int64_t topaz = player().wallet.topaz_vlaue;
  for (const int64_t paid : {0, 50}) {  // the first change is paid with the ticket
    const int32_t before = ability();
    const std::string shown = textOf("transcend_option/lb_title");
    tap("btn_change_option");
    picture("goods_change_question" + std::to_string(paid));
    EXPECT_TRUE(shows(paid > 0 ? "Price: 50 Topaz" : "@shop_price_line"));
    tap("btn_ok");
    waitFor(text::of("guide_tap_to_go_on"));
    EXPECT_EQ(textOf("transcend_option/lb_title"), shown) << "it gives away where the reel stops";
    watch();
    EXPECT_NE(ability(), before);
    EXPECT_NE(textOf("transcend_option/lb_title"), shown);
    EXPECT_TRUE(shows(text::of("mastery_goods_alert_result", 1)));
    EXPECT_EQ(player().wallet.topaz_vlaue, topaz - paid);
  }
}

TEST_F(GoodsScreen, ALargeSaleGoesInBatchesAndTellsItsTotal) {
  addSpare(magnet, 0, 8);
  enter("btn_tab_sell");
  picture("goods_sell_empty");
  tap("btn1");
  const GoodsList chosen = screen().panel()->chosen();
  ASSERT_GT(chosen.size(), 20u);
  EXPECT_EQ(listed(polish), 4u);
  EXPECT_EQ(listed(starStone), 0u);  // it is paid in another currency than the sale's first piece
  int64_t total = 0;
  for (const GoodsPtr& goods : chosen) total += goods->_sellPrice();
  picture("goods_sell");
  const int64_t gold = player().wallet.gold_value;
  tap("btn_sell");
  tap("btn_ok");
  waitFor(text::format("{0:N0}", total) + " Gold");
  EXPECT_EQ(servers().heard<P_CG_RESELL_GOODS>().size(), (chosen.size() + 9) / 10);
  EXPECT_EQ(player().wallet.gold_value, gold + total);
  EXPECT_EQ(inventory()._lstGoods.size(), atServer().size());
  EXPECT_EQ(listed(starStone), 6u);
}

TEST_F(GoodsScreen, APrizeThatIsSoldAtOnceLeavesTheList) {
  enter();
  const GoodsPtr prize = inventory()._lstGoods.back();
  const size_t before = screen()._lstGoods().size();
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::GOODS_GACHA_RESULT, .arg = GoodsDrawResultArg{._goodsList = {prize}}});
  tap("btn_skip");
  tap("goods_get/btn_sell");
  tap("btn_ok");
  waitFor(text::format("{0:N0} ", prize->_sellPrice()));
  EXPECT_EQ(screen()._lstGoods().size(), before - 1);
}

TEST_F(GoodsScreen, AShortcutToOrFromTheDrawsFindsTheScreenInOrder) {
  using Move = UIDefine::DIRECT_MOVE_TYPE;
  const auto follow = [this](Move::Type code) {
    DirectMoveManager::Instance().StartMove(DirectMoveManager::GUIDE_SHORT_CUT, code);
    pass(1);
  };
  enter("btn_tab_sell");
  const GoodsPtr prize = inventory().GetGoods(inventory().GetGoodsItemSeq(magnet));
  const size_t before = listed(magnet);
  follow(Move::GOODS_DRAW);
  EXPECT_FALSE(sees("btn_tab_sell"));
  open({.popupType = PopupType::GOODS_GACHA_RESULT, .arg = GoodsDrawResultArg{._goodsList = {prize}}});
  tap("btn_skip");
  tap("goods_get/btn_sell");
  tap("btn_ok");
  EXPECT_TRUE(shows(text::format("{0:N0} ", prize->_sellPrice())));
  EXPECT_EQ(listed(magnet), before - 1);

  follow(Move::GOODS_EQUIP);
  EXPECT_TRUE(sees("btn_tab_sell")) << "the draws would hide the tab";
  tap("btn_lock");
  follow(Move::GOODS_DRAW);
  EXPECT_FALSE(sees("LockMessage"));
  picture("goods_draws");
}

TEST_F(GoodsScreen, DecomposingPaysInFragments) {
  addSpare(boot, 4, 12);
  enter("btn_tab_sell");
  tap("btn3");
  picture("goods_decompose_empty");
  pick(egg);
  tap("ITEM_GOODS_CHOSEN");
  EXPECT_EQ(screen()._State(), SELL);
  tap("btn3");
  pick(boot);
  EXPECT_EQ(screen()._lstGoods().size(), 16u);
  while (listed(boot) > 0) screen().panel()->OnLargeItemClick(GoodsPtr(screen()._lstGoods().front()));
  pass(0.5);
  picture("goods_decompose");
  tap("btn_decom");
  tap("btn_ok");
  waitFor(text::of("mastery_goods_alert_result", 32));
  waitFor(text::of("mastery_goods_alert_result", 2));
  EXPECT_EQ(servers().heard<P_CG_MASTERY_FRAGMENT>().size(), 2u);
  EXPECT_EQ(inventory().GetGoodsItemSeq(boot), -1);
  EXPECT_EQ(screen()._State(), SELL);
}

TEST_F(GoodsScreen, ARefusalOrAnEmptyAnswerLeavesTheChoiceAsItWas) {
  enter("btn_tab_sell");
  pick(magnet);
  servers().replace([](servers::Player& player, const P_CG_RESELL_GOODS&) {
    P_GC_RESELL_GOODS nothing;
    nothing.walletInfo = player.wallet;
    player.send(nothing);
  });
  tap("btn_sell");
  tap("btn_ok");
  EXPECT_TRUE(shows("@goods_went_wrong"));
  EXPECT_EQ(servers().heard<P_CG_RESELL_GOODS>().size(), 1u);
  EXPECT_EQ(screen().panel()->chosen().size(), 1u);

  tap("btn_tab_enchant");
  pick(horseshoe);
  pick(magnet);
  servers().refuse<P_CG_ENCHANT_GOODS>(PACKET_ERROR_CODE::ERROR_ENCHANT_GOODS);
  tap("btn_enchant");
  picture("goods_refused");
  EXPECT_TRUE(shows("@ERROR_ENCHANT_GOODS"));
  EXPECT_EQ(screen().panel()->chosen().size(), 1u);

  servers().restore();
  pass(5);
  servers().replace([](servers::Player& player, const P_CG_ENCHANT_GOODS&) {
    P_GC_ENCHANT_GOODS stranger;
    stranger.userItemInfo.seq = 987654321;
    stranger.walletInfo = player.wallet;
    player.send(stranger);
  });
  expectError("changed goods 987654321, which the player does not own");
  tap("btn_enchant");
  waitUntil([&] { return screen()._State() == ENCHANT_SELECT; });
  EXPECT_TRUE(shows("@goods_went_wrong"));
}

TEST_F(GoodsScreen, ASaleThatStopsHalfwayTellsWhatItHasBrought) {
  addSpare(magnet, 0, 8);
  enter("btn_tab_sell");
  tap("btn1");
  const GoodsList chosen = screen().panel()->chosen();
  int64_t firstTen = 0;
  for (size_t i = 0; i < 10; ++i) firstTen += chosen.at(i)->_sellPrice();
  bool isFirst = true;
  servers().replace([&](servers::Player& player, const P_CG_RESELL_GOODS& request) {
    if (!std::exchange(isFirst, false)) return player.refuse(PACKET_ERROR_CODE::ERROR_RESELL_GOODS);
    P_GC_RESELL_GOODS sold;
    sold.userItemSeq = request.userItemSeq;
    sold.walletInfo = player.wallet;
    player.send(sold);
  });
  tap("btn_sell");
  tap("btn_ok");
  waitFor(text::format("{0:N0}", firstTen) + " Gold");
  EXPECT_EQ(screen().panel()->chosen().size(), chosen.size() - 10);
}

// Starts the game with the logos, so that "OK" leads through the login again.
struct GoodsCutOff : GoodsScreen {
  GoodsCutOff() {
    startsAsAWhole = true;
    account = servers::AccountKind::hoarder;
  }
};

TEST_F(GoodsCutOff, AConnectionLostInASaleSellsNothingTwice) {
  start();
  downloadAndPlay(*this);
  reachTheLobby(*this);
  openTheScreen("btn_tab_sell");
  const size_t owned = atServer().size();
  loseReply<P_CG_RESELL_GOODS>(servers());
  tap("btn1");
  tap("btn_sell");
  tap("btn_ok");
  waitFor(connectionLost, 20);
  tap("OK");
  reachTheLobby(*this);
  openTheScreen("btn_tab_sell");
  EXPECT_EQ(servers().heard<P_CG_RESELL_GOODS>().size(), 1u);
  EXPECT_EQ(atServer().size(), owned - 10);
  EXPECT_EQ(inventory()._lstGoods.size(), owned - 10);
}

TEST_F(GoodsScreen, MoreRoomDoesNotBringAChosenMaterialBack) {
  enter("btn_tab_enchant");
  pick(horseshoe);
  pick(magnet);
  tap("AnchorTopLeft/count/btn_extend");
  tap("COMMON_POPUP_EXTEND_INVENTORY/btn_extend");
  EXPECT_TRUE(shows(text::of("GOODS_EXTEND_INVEN_COMPLETE", 100)));
  EXPECT_EQ(listed(magnet) + listed(horseshoe), 0u);
}

TEST_F(GoodsScreen, TheQuestionBeforeTakingOffClosesWithItsAnswer) {
  enter();
  int agreed = 0;
  open({.popupType = PopupType::GOODS_UNEQUIP, .arg = UnequipArg{wearing::in(3), [&] { ++agreed; }}});
  picture("goods_unequip");
  tap("btn_unequip");
  EXPECT_EQ(agreed, 1);
  EXPECT_EQ(popups(), 0);
}

TEST_F(GoodsScreen, WhatATournamentOrARaidHoldsIsMarkedAndRefused) {
  enter();
  const int64_t banned = inventory().GetGoodsItemSeq(magnet), both = inventory().GetGoodsItemSeq(horseshoe);
  global().TournamentItemBanLock = [=](auto, int64_t seq) { return seq == banned || seq == both; };
  auto& raid = global().UserGuildRaidEquipInfo.emplace_back();
  raid.goodsSeq[0] = both;
  raid.goodsSeq[1] = inventory().GetGoodsItemSeq(lantern);
  pick(magnet);
  EXPECT_FALSE(sees("lock_tournament"));  // the lock doesn't show where a piece can still be worn
  back();
  tap("btn_tab_sell");
  pick(magnet);
  EXPECT_TRUE(shows(text::of("s_error_ban_lock")));
  EXPECT_TRUE(sees("lock_tournament") && sees("lock_guildraid") && sees("lock_icon"));
  picture("goods_held");
  pick(lantern);
  EXPECT_TRUE(shows(text::of("preset_alert_02")));
  tap("btn1");
  EXPECT_EQ(listed(magnet) + listed(horseshoe) + listed(lantern), 3u);
}

TEST_F(GoodsScreen, AMemberWithoutGoldIsStillAskedAboutPoints) {
  player().wallet.gold_value = 0;
  enter("btn_tab_transcend");
  pick(treasureMap);
  pick(starStone);
  tap("btn_transcend");
  EXPECT_FALSE(shows("Try to ascend"));
  back();
  USER_MEMBERSHIP_INFO& membership = global().ownRecords().UserMembershipInfo;
  membership.groupID = 1;
  membership.classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_A;
  player().state<servers::Membership>().info = membership;
  tap("btn_transcend");
  EXPECT_TRUE(sees("Membersip/label"));
  tap("btn_ok");  // the membership has no points left, so nothing is sent
  EXPECT_THAT(servers().heard<P_CG_TRANSCEND_GOODS>(), testing::IsEmpty());
  back();
  membership.currentPoint = 1000;
  player().state<servers::Membership>().info = membership;
  tap("btn_tab_imprint");
  picture("goods_member_imprint");
  tap("btn_tab_transcend");
  pick(treasureMap);
  pick(starStone);
  picture("goods_member_transcend");
  tap("btn_transcend");
  tap("Checkbox");
  tap("btn_ok");
  watch();
  EXPECT_TRUE(servers().heard<P_CG_TRANSCEND_GOODS>().at(0).useMembership);
  EXPECT_EQ(membership.currentPoint, 990);
}

TEST_F(GoodsScreen, AVipPaysLessForEnchantingAlsoOnALowScreen) {
  player().privilege.vip_exp = 500;
  enter("btn_tab_enchant");
  engine::Screen::resize(1280, 576);
  pass(0.2);
  const int64_t gold = player().wallet.gold_value;
  pick(horseshoe);
  pick(polish);
  pass(0.5);
  picture("goods_discount");
  EXPECT_EQ(textOf("sale/discount"), "10%");
  EXPECT_EQ(textOf("original_price"), "1,000");
  tap("btn_enchant");
  pass(0.45);
  picture("goods_doors");
  EXPECT_EQ(player().wallet.gold_value, gold - 900);
  pass(4);
  tap("btn_tab_transcend");
  pick(treasureMap);
  picture("goods_low_transcend");
}

TEST_F(GoodsScreen, ASealedPieceShowsItsOwnersNameInTurns) {
  std::ranges::find(atServer(), treasureMap, &USER_ITEM_GOODS::iteminfo_ID)->nameTagID = 1;
  enter();
  auto& rows = screen()._guiGoodsRight().rows;
  const size_t index = rows.find([](const GoodsPtr& goods) { return goods->IsEdition(); }).value();
  rows.scrollTo(index);
  pass(0.1);
  const auto name = rows.row(index)->object().find("name")->get<widget::Label>();
  waitUntil([&] { return name->text() == player().userInfo.nickName.str(); });
  waitUntil([&] { return name->text() == "Treasure Map"; });
}

TEST_F(GoodsScreen, TheScreenIsSharedAndItsLogoGoesAgain) {
  enter();
  tap("btn_capture");
  pass(2);
  picture("goods_share");
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::SCREENSHOT));
  EXPECT_FALSE(sees("ScrrenShotLogo/logo"));
}

TEST_F(GoodsScreen, ANewPlayerIsToldWhyAListIsEmpty) {
  atServer().clear();
  player().equip.goodsList = {};
  enter();
  EXPECT_TRUE(shows("@goods_list_none_owned"));
  picture("goods_nothing");
  tap("btn_tab_imprint");
  EXPECT_TRUE(shows("@goods_list_none_grown"));
  tap("btn_tab_sell");
  tap("btn3");
  EXPECT_TRUE(shows("@Goods_not_decom"));
}

TEST_F(GoodsScreen, ATutorialSmeltsWithoutTheServer) {
  enter("btn_tab_enchant");
  const USER_ITEM_GOODS dummy = screen().AddDummyGoodsByForce(9000, horseshoe, 0, 3600, 0, 1);
  screen().RefreshGoods();
  EXPECT_EQ(screen()._lstGoods().front()->_seq(), dummy.seq);
  screen().OnReceive_GC_SMELT_GOODS(dummy.seq, {.seq = 9001, .iteminfo_ID = lantern, .grade = 1});
  pass(0.8);
  picture("goods_smelting");
  EXPECT_EQ(popups(), 0);
  waitFor("Smelted!");
  EXPECT_FALSE(inventory().GetGoods(dummy.seq));
  EXPECT_THAT(servers().heard<P_CG_SMELT_GOODS>(), testing::IsEmpty());
}

TEST_F(GoodsScreen, AHoardIsShownInKorean) {
  account = servers::AccountKind::hoarder;
  language = "kr";
  enter();
  picture("goods_kr_equip");
  EXPECT_EQ(screen()._lstGoods().size(), 1000u);
  EXPECT_LT(screen()._guiGoodsRight().object().allInChildren<ITEM_goods_large_list>(true).size(), 30u);
  tap("btn_recent");
  EXPECT_LT(screen()._lstGoods()[0]->_seq(), screen()._lstGoods()[1]->_seq());
  EXPECT_TRUE(screen()._lstGoods().back()->IsEquipped());
  tap("btn_tab_enchant");
  pick(horseshoe, std::not_fn(&Goods::IsMaxExp));
  pick(magnet);
  picture("goods_kr_enchant");
  tap("btn_tab_transcend");
  pick(crown);
  picture("goods_kr_transcend");
  tap("btn_tab_sell");
  picture("goods_kr_sell");
  tap("btn1");
  tap("btn_sell");
  tap("btn_ok");
  waitUntil([&] { return screen().panel()->chosen().empty(); }, 30);
  EXPECT_EQ(listed(magnet), 0u);
}

TEST_F(GoodsScreen, APieceTellsWhatItsMasteryAdds) {
  constexpr int32_t crownsBoard = 13;
  servers::boardOf(player(), crownsBoard).slot[0] = 250;
  enter();
  pick(crown);
  picture("goods_mastered");
  EXPECT_TRUE(shows(text::of("active_prob_add_desc", "2.5")));
}

}  // namespace

#include "app/all_mall.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "collection/characters/character_popups.h"
#include "commerce/reveals/reveal_args.h"
#include "commerce/reveals/simple_card.h"
#include "commerce/reveals/spin_drag.h"
#include "commerce/shared/draw_state.h"
#include "commerce/shared/mall_requests.h"
#include "core/saved.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "items/owned/inventory.h"
#include "net/messages/characters.h"
#include "net/messages/equipment.h"
#include "net/messages/gacha.h"
#include "net/messages/imprint.h"
#include "net/messages/membership.h"
#include "net/messages/skill_cards.h"
#include "servers/malls.h"
#include "servers/trade.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/make.h"

namespace {

using ITEM = Define::ITEM_TYPE;
using enum PACKET_ERROR_CODE::Type;

TEST(SpinDrag, AlwaysStopsWithACardInFront) {
  const struct {
    float dragged;  // 1 is the width of the screen
    double held;
    float stopsAt;
  } cases[] = {{0.15f, 1, 48},    {-0.15f, 1, -48}, {0.24f, 1, 48}, {0.242f, 1, 48},
               {0.25f, 0.1, 168}, {-15, 0.2, -312}, {1.85f, 1, 24}};
  for (const auto& one : cases) {
    SpinDrag spin;
    spin.OnPress(true, 0);
    spin.OnDrag(one.dragged);
    spin.OnPress(false, one.held);
    for (int i = 0; i < 200; ++i) spin.advance(0.02f);
    EXPECT_TRUE(spin.isStill());
    EXPECT_EQ(spin.angle(), one.stopsAt) << one.dragged;
  }
}

TEST(SpinDrag, ATapTurnsOneStepAndTheNextDragGoesOnFromThere) {
  SpinDrag spin;
  spin.OnPress(true, 0);
  spin.OnPress(false, 0.1);
  spin.OnClick(false);
  spin.advance(0.1f);
  spin.OnClick(false);
  spin.advance(0.3f);
  EXPECT_EQ(spin.angle(), -24);
  spin.OnPress(true, 1);
  spin.OnDrag(0.1f);
  EXPECT_FLOAT_EQ(spin.target(), -4);
}

struct Reveals : Playing {
  Reveals() { startsByItself = false; }

  void enter(int32_t scene) {
    start();
    for (const char* guide : {"CharacterEquip", "GoodsEquip", "SkillEquip", "DiceEquip"})
      Saved<std::string>(guide).set("seen");
    go(scene);
  }
  void draw(int32_t mallIndex, int32_t productID) {
    const MALL_INFO* entry = allMall().GetMallInfo(Define::MALL_TYPE::MALL_TYPE_GACHA, mallIndex, productID);
    waitUntil([&] { return popups() == 0; });
    NetworkProcess::Send_CG_BUY_GACHA_MALL(entry->seq, productID, -1, 0);
    waitUntil([&] { return popups() > 0; });
  }
  void await(const Thing& thing, double seconds = 20) {
    waitUntil([&] { return canTap(thing); }, seconds);
  }
  // Pixels in a unit of the screen, which is 1280 wide in any shape.
  static float measure() { return static_cast<float>(engine::Screen::width()) / 1280; }
  void tapFromMiddle(float x, float y) {
    const engine::Vec2 middle(static_cast<float>(engine::Screen::width()) / 2,
                              static_cast<float>(engine::Screen::height()) / 2);
    tapAt(middle + engine::Vec2(x, y) * measure());
  }
  void tapMiddle() { tapFromMiddle(0, 10); }
  void loseConnection() {
    servers().cut();
    waitFor(connectionLost);
    tap("OK");
    pass(1);
    restart();
  }
  static bool isOpen(PopupType::Type popupType) { return PopupManager::GetPopupRoot(popupType) != nullptr; }
  servers::Belongings& belongings() { return player().state<servers::Belongings>(); }
};

struct RevealsInKorean : Reveals {
  RevealsInKorean() { language = "kr"; }
};

TEST_F(Reveals, CharactersComeOneByOneAndMayBeSoldAtOnce) {
  enter(SCENE_CHARACTER);
  const size_t before = inventory()._characterList.size();
  draw(GACHA_MALL_INDEX_CHARACTER, 2);
  pass(1.2);
  picture("reveal_character_movie");
  EXPECT_FALSE(sees("btn_confirm"));
  await("btn_confirm");
  pass(2);
  picture("reveal_character");
  EXPECT_EQ(textOf("cur_label"), "1");
  tap("btn_confirm");
  pass(2);
  back();
  EXPECT_EQ(textOf("cur_label"), "3");
  tap("btn_skip");
  await("btn_allselect");
  EXPECT_EQ(inventory()._characterList.size(), before + 10);
  tap("btn_allselect");
  picture("reveal_character_sale");
  tap("btn_sell");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(inventory()._characterList.size(), before);
  EXPECT_FALSE(isOpen(PopupType::CHARACTER_SELL_POPUP));
}

TEST_F(Reveals, CharactersBringTheFragmentsThatAreTold) {
  const auto fragments = [] {
    int64_t all = 0;
    for (const MASTERY_INFO& one : tables()._dicMasteryInfo)
      all += inventory().GetOtherItemCount(ITEM::ITEM_TYPE_FRAGMENT, one._masteryId);
    return all;
  };
  enter(SCENE_CHARACTER);
  const int64_t before = fragments();
  draw(GACHA_MALL_INDEX_CHARACTER, 2);
  await("btn_skip");
  tap("btn_skip");
  await("btn_allselect");
  back();
  EXPECT_GT(fragments(), before);
  EXPECT_TRUE(shows("Mastery fragments received: " + std::to_string(fragments() - before)));
}

TEST_F(Reveals, ATapSkipsTheMovieAndTheBonusIsToldInTheEnd) {
  PRODUCT_BONUS_INFO bonus;
  bonus.productType = Define::PRODUCT_TYPE::PRODUCT_TYPE_GACHA_MALL;
  bonus.productID = 1;
  bonus.buyCount = 1;
  bonus.endDateTime = servers().clock.now() + 1000;
  bonus.bonusReward[0].reward_ItemType = ITEM::ITEM_TYPE_GOLD;
  bonus.bonusReward[0].reward_iteminfo_value = 777;
  enter(SCENE_CHARACTER);
  allMall().BonusClear();
  allMall().AddBonusItem(bonus);
  draw(GACHA_MALL_INDEX_CHARACTER, 1);
  pass(0.3);
  EXPECT_FALSE(sees("btn_confirm"));
  tapMiddle();
  pass(0.2);
  EXPECT_TRUE(canTap("btn_confirm"));
  pass(2);
  back();
  EXPECT_FALSE(isOpen(PopupType::COMMON_GACHA_RESULT));
  EXPECT_TRUE(shows("777 Gold"));
}

TEST_F(Reveals, EveryGradeHasItsShow) {
  start();
  CharacterDrawResultArg all{._Type = CharacterDrawResultArg::CHARACTER_SEVERAL};
  for (int32_t grade = 0; grade <= 10; ++grade)
    all._lstCharacter.push_back(
        Character::Create({.seq = 1, .iteminfo_char_ID = grade == 0 ? 13 : 2, .grade = grade}));
  open({.popupType = PopupType::COMMON_GACHA_RESULT, .arg = all});
  pass(1);
  picture("reveal_stone");
  const auto clips =
      PopupManager::GetPopupRoot(PopupType::COMMON_GACHA_RESULT)->object().get<engine::ClipPlayer>();
  std::set<std::string> played;
  for (size_t grade = 1; grade <= 10; ++grade) {
    tap("btn_confirm");
    for (const auto& clip : clips->states())
      if (clips->playing(clip->name)) played.insert(clip->name);
    EXPECT_EQ(played.size(), grade) << "one more with each grade";
  }
  EXPECT_EQ(the("art_cam_2").find("AnchorTop")->scale().x, 0);
  picture("reveal_character_coming");
  pass(2);
  picture("reveal_character_best");
  back();
  back();
  pass(3);
  open({.popupType = PopupType::COMMON_GACHA_RESULT,
        .arg = CharacterDrawResultArg{._Type = CharacterDrawResultArg::SKILL_MIX,
                                      ._lstSkillCard = {SkillCard::Create(22)}}});
  pass(2);
  picture("reveal_mixed_card");
  EXPECT_TRUE(shows("@card_taxi"));
}

TEST_F(Reveals, PrizesAreOwnedAlsoWhenTheConnectionIsCutMeanwhile) {
  enter(SCENE_CHARACTER);
  const size_t characters = belongings().characters.size(), cards = belongings().skillCards.size(),
               goods = belongings().goods.size();
  draw(GACHA_MALL_INDEX_CHARACTER, 1);
  pass(0.5);
  loseConnection();
  go(SCENE_SKILL);
  draw(GACHA_MALL_INDEX_SKILLCARD, 12);
  pass(1);
  tap("btn_all_view");
  loseConnection();
  go(SCENE_GOODS);
  draw(GACHA_MALL_INDEX_GOODS, 21);
  loseConnection();
  EXPECT_EQ(inventory()._characterList.size(), characters + 1);
  EXPECT_EQ(inventory()._skillCardList.size(), cards + 10);
  EXPECT_EQ(inventory()._lstGoods.size(), goods + 1);
  EXPECT_EQ(servers().heard<P_CG_BUY_GACHA_MALL>().size(), 3u);
}

TEST_F(Reveals, OnTheRingADragSpinsAndATapTurnsACard) {
  enter(SCENE_SKILL);
  draw(GACHA_MALL_INDEX_SKILLCARD, 12);
  pass(1.2);
  picture("reveal_ring");
  const auto placeOfFirst = [&] { return the("card_01").position().x; };
  tapFromMiddle(-260, 20);
  EXPECT_GT(placeOfFirst(), 200);
  tapFromMiddle(260, 20);
  EXPECT_NEAR(placeOfFirst(), 0, 1);
  dragBy("card_01/img_skillcard_back", {-200 * measure(), 0});
  pass(1.5);
  EXPECT_NEAR(the("card_03").position().x, 0, 1);
  EXPECT_EQ(textOf("btn_all_view/lblPrice"), "0/10");

  tapMiddle();
  await("btn_confirm");
  picture("reveal_ring_card");
  tap("btn_confirm");
  EXPECT_EQ(textOf("btn_all_view/lblPrice"), "1/10");
  tap("btn_all_view");
  pass(1.2);
  picture("reveal_ring_all");
  await("btn_exit");
  pass(0.5);
  picture("reveal_ring_result");
  tapFromMiddle(-210, -100);
  pass(0.5);
  picture("reveal_ring_opened");
  EXPECT_EQ(popups(), 2) << "a small card opens";
  tap("pivot/btn_close");
  pass(0.5);
  EXPECT_EQ(textOf("btn_one_more/lblPrice"), "90");
  tap("btn_exit");
  EXPECT_EQ(popups(), 0);
}

TEST_F(Reveals, WhoTapsOnHurriedlyIsHeardByOkOnceItCouldBeRead) {
  enter(SCENE_SKILL);
  draw(GACHA_MALL_INDEX_SKILLCARD, 12);
  pass(1.2);
  const engine::Vec2 place = sight::middleOf(the("btn_all_view"));
  tapWithoutWaiting(*this, place);
  waitUntil([this] { return sees("btn_exit"); });
  tapHurriedly(*this, place, 0.8);
  EXPECT_TRUE(isOpen(PopupType::SKILLCARD_GACHA_RESULT_UI));
  tapHurriedly(*this, place, 0.6);
  EXPECT_FALSE(isOpen(PopupType::SKILLCARD_GACHA_RESULT_UI));
}

TEST_F(Reveals, TheRingCanBeSkippedAndASingleCardEndsAtItsButton) {
  enter(SCENE_SKILL);
  draw(GACHA_MALL_INDEX_SKILLCARD, 14);
  pass(1);
  back();
  back();
  await("btn_exit", 1);
  back();
  draw(GACHA_MALL_INDEX_SKILLCARD, 13);
  pass(1);
  EXPECT_FALSE(sees("btn_all_view"));
  tapMiddle();
  await("btn_one_more");
  tap("btn_confirm");
  EXPECT_FALSE(isOpen(PopupType::SKILLCARD_GACHA_RESULT_UI));
}

TEST_F(Reveals, TheLastFreeSelectDrawIsTakenWithoutAsking) {
  enter(SCENE_SKILL);
  const auto& mails = player().state<servers::Mailbox>().mails;
  const size_t before = mails.size();
  NetworkProcess::Send_CG_RUN_SELECT_GACHA();
  pass(0.2);
  tapMiddle();
  await("btn_again_on");
  picture("reveal_select");
  for (int round = 0; round < 30 && sees("btn_again_on"); ++round) {
    tap("btn_again_on");
    tap("btn_ok");
    tapMiddle();
    await("btn_select/btn_exit");
  }
  EXPECT_FALSE(sees("btn_buy"));
  EXPECT_EQ(servers().heard<P_CG_RECEIVE_FREE_SELECT_GACHA>().size(), 1u);
  tap("btn_select/btn_exit");
  EXPECT_FALSE(drawState().isLastFreeSelectGacha);
  EXPECT_EQ(mails.size(), before + 10) << "one for each card";
}

TEST_F(Reveals, APackDealsFiveCardsAtATime) {
  start();
  CardDrawResultArg seven{._GachaDisplayResource = "skillcard_pack_premium", .Grade = 1};
  for (const int32_t id : {1, 15, 22, 34, 7, 4, 29}) seven._LstSkillCard.push_back(SkillCard::Create(id));
  open({.popupType = PopupType::SKILLCARD_GACHA_RESULT, .arg = seven});
  picture("reveal_pack");
  await("btn_all_view");
  tap("pivot_3/img_skillcard_back");
  pass(0.6);
  picture("reveal_pack_dealt");
  back();
  pass(1);
  picture("reveal_pack_turned");
  tap("btn_confirm");
  tap("btn_skip");
  EXPECT_FALSE(sees("pivot_1/img_skillcard_back"));
  tap("pivot_2/img_skillcard_back");
  tap("pivot_3/img_skillcard_back");
  back();
  EXPECT_EQ(popups(), 0);
}

TEST_F(Reveals, AFreeCardOfAVipComesInAPack) {
  enter(SCENE_SKILL);
  P_GC_USE_VIP_PRIVILEGE gift;
  gift.vipPrivilegeType = GACHA_MALL_INDEX_SKILLCARD;
  gift.privilegeInfo = player().privilege;
  gift.userItemInfo_Skill[0] = {.seq = player().nextSeq(), .iteminfo_skill_ID = 22, .limittime = -1};
  gift.userItemInfo_Character[0] = {.seq = player().nextSeq(), .iteminfo_char_ID = 2, .grade = 1};
  gift.userItemInfo_goods[0] = {.seq = player().nextSeq(), .iteminfo_ID = 1, .grade = 1};
  player().send(gift);
  tap("btn_skip");
  waitFor(text::of("reveal_tap_card"));
  picture("reveal_free_card");
  tapAt({100, 400});
  await("btn_confirm");  // beside it, where nothing else could be meant
  EXPECT_FALSE(shows(text::of("reveal_tap_card")));
  EXPECT_FALSE(sees("btn_all_view") || sees("btn_one_more"));
  back();
  EXPECT_EQ(popups(), 0);
  EXPECT_TRUE(inventory().HasSkillCard(gift.userItemInfo_Skill[0].seq));
  EXPECT_TRUE(inventory().GetCharacter(gift.userItemInfo_Character[0].seq, false));
  EXPECT_TRUE(inventory().GetGoods(gift.userItemInfo_goods[0].seq));
}

TEST_F(Reveals, ARefusedDustDrawCostsNothingAndCanBeTriedAgain) {
  enter(SCENE_DICE);
  tap("btn_gacha");
  const std::string gold = textOf("purse_0");
  servers().refuse<P_CG_BUY_GACHA_MALL>(ERROR_BUY_GACHA_MALL);
  tap("btn_normal");
  tap("btn_ok");
  waitFor("This offer has ended");
  go(SCENE_DICE);
  tap("btn_gacha");
  EXPECT_EQ(textOf("purse_0"), gold);
  servers().restore();
  tap("btn_normal");
  tap("btn_ok");
  await("TouchArea");
  EXPECT_NE(textOf("purse_0"), gold);
}

TEST_F(Reveals, EquipmentIsSoldFromItsCubeOrFromTheList) {
  enter(SCENE_GOODS);
  const size_t before = inventory()._lstGoods.size();
  draw(GACHA_MALL_INDEX_GOODS, 21);
  pass(0.9);
  picture("reveal_cube");
  tap("btn_skip");
  picture("reveal_goods");
  tap("goods_get/btn_sell");
  tap("btn_ok");
  waitUntil([&] { return popups() == 0; });
  EXPECT_EQ(inventory()._lstGoods.size(), before);

  draw(GACHA_MALL_INDEX_GOODS, 22);
  await("btn_confirm");
  tap("btn_confirm");
  tap("btn_allselect");
  tap("Sell");
  EXPECT_TRUE(shows("@s_no_sell_goods"));
  the("grid_panel/grid").child(3).setName("fourth");
  tap("fourth");
  picture("reveal_goods_sale");
  tap("Sell");
  if (sees("btn_ok")) tap("btn_ok");
  EXPECT_FALSE(sees("fourth"));
  EXPECT_EQ(inventory()._lstGoods.size(), before + 9);
  back();
  EXPECT_EQ(popups(), 0);
}

TEST_F(Reveals, BoxesOpenOneAfterAnotherUpToTheFirstEmptyOne) {
  start();
  RandomBoxArg mail;
  mail._userMailInfo.iteminfo_ID = 1;
  const auto put = [&](int box, int place, int32_t type, int32_t id, int64_t value) {
    USER_MAIL_INFO& reward = mail._packet.userMailInfo[box][place];
    reward.seq = 1;
    reward.itemType = type;
    reward.iteminfo_ID = id;
    reward.itemValue = value;
  };
  put(0, 0, ITEM::ITEM_TYPE_GOLD, 0, 5000);
  put(0, 1, ITEM::ITEM_TYPE_CHARACTER, 3, 2);
  put(1, 0, ITEM::ITEM_TYPE_DICE_DUST, 2, 30);
  put(3, 0, ITEM::ITEM_TYPE_GOLD, 0, 1);
  open({.popupType = PopupType::RANDOM_BOX, .arg = mail});
  picture("reveal_box");
  await("btn_ok");
  pass(0.5);
  picture("reveal_box_rewards");
  EXPECT_TRUE(shows("Gold 5,000"));
  tap("btn_ok");
  tapMiddle();
  EXPECT_TRUE(sees("btn_ok"));
  EXPECT_FALSE(shows("Gold 5,000"));
  tap("btn_ok");
  EXPECT_EQ(popups(), 0);

  open({.popupType = PopupType::RANDOM_BOX, .arg = mail});
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::RANDOM_BOX)->call("OnRandomBoxAppeared"));
  EXPECT_FALSE(sees("box_shake/icon"));
  await("btn_ok");
}

TEST_F(Reveals, TheDustMachineCountsWhatWasWonAndAsksOnlyOnce) {
  enter(SCENE_DICE);
  tap("btn_gacha");
  picture("reveal_dust");
  const int64_t gold = player().wallet.gold_value;
  int64_t dust = 0;
  const auto newDust = [&dust] {
    const int64_t before = std::exchange(dust, 0);
    for (const OtherItem* held : inventory().GetOtherItemList(ITEM::ITEM_TYPE_DICE_DUST)) dust += held->value;
    return dust - before;
  };
  newDust();
  tap("btn_normal");
  tap("btn_probability");
  pass(0.5);
  picture("reveal_dust_odds");
  EXPECT_TRUE(sees("default/name/label_title")) << "the chances have come";
  back();
  tap("btn_ok");
  pass(1);
  picture("reveal_dust_counting");
  await("TouchArea");
  pass(0.5);
  picture("reveal_dust_won");
  EXPECT_EQ(textOf("piece_count/num"), "+" + std::to_string(newDust()));
  EXPECT_EQ(global().WalletInfo.gold_value, gold - 3000);
  tap("TouchArea");
  tap("btn_normal");
  back();
  await("TouchArea", 1.5);
  EXPECT_EQ(textOf("piece_count/num"), "+" + std::to_string(newDust()));
  back();
  tap("dice_vip_list/bg");
  picture("reveal_dust_vip");
  back();

  tap("btn_vip/money");
  tap("btn_ok");
  EXPECT_EQ(textOf("btn_vip/money/label"), "40");
  loseConnection();
  EXPECT_EQ(servers().heard<P_CG_BUY_GACHA_MALL>().size(), 3u);
}

TEST_F(Reveals, TheDustMachineClosesWhenASaleEnds) {
  servers()
      .state<servers::Catalogue>()
      .entry(Define::MALL_TYPE::MALL_TYPE_GACHA, GACHA_MALL_INDEX_DICE_DUST, 34)
      .endDate = servers().clock.now() + 20;
  enter(SCENE_DICE);
  tap("btn_gacha");
  EXPECT_TRUE(shows("00:00:"));
  waitUntil([&] { return scene() == SCENE_LOBBY; }, 25);
  EXPECT_FALSE(isOpen(PopupType::DICE_DUST_GACHA));
}

TEST_F(Reveals, APackOfEightChosenCardsGivesOneOfThem) {
  enter(SCENE_MYCARD_PACK);
  tap("btn_open");
  EXPECT_TRUE(shows("@mycard_pack_not_enough_slot"));
  pass(3);
  picture("my_pack_empty");
  tap("btn_view_option");
  engine::Object& list = the("simple/ScrollView/Grid");
  for (size_t i = 0, named = 0; i < list.childCount(); ++i)
    if (list.child(i).find("card") && list.child(i).active())
      list.child(i).setName("pick" + std::to_string(named++));
  for (const int i : {0, 1, 1, 2, 3, 4, 5, 6, 7, 8, 9}) tap("pick" + std::to_string(i));
  EXPECT_EQ(textOf("lb_num"), "8/8");
  tap("left/SkillSlot_02_pivot");
  EXPECT_EQ(textOf("lb_num"), "7/8");
  tap("pick9");
  picture("my_pack_full");

  tap("btn_open");
  tap("btn_ok");
  await("btn_confirm");
  picture("my_pack_won");
  tap("btn_confirm");
  const USER_ITEM_SKILL prize = belongings().skillCards.back();
  EXPECT_EQ(std::ranges::count(servers().heard<P_CG_USE_MY_CARD_PACK>().at(0).skillcardIDs,
                               prize.iteminfo_skill_ID),
            1);
  EXPECT_TRUE(inventory().HasSkillCard(prize.seq));
  EXPECT_EQ(textOf("lb_num"), "0/8");
  back();
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

TEST_F(Reveals, TheNextPackKeepsNoLightOfCardsThatWereLeftUnturned) {
  start();
  CardDrawResultArg ten{._isAniSkipEnable = true};
  for (const int32_t id : {1, 34, 22, 15, 34, 1, 1, 1, 1, 1})
    ten._LstSkillCard.push_back(SkillCard::Create(id));
  open({.popupType = PopupType::SKILLCARD_GACHA_RESULT, .arg = ten});
  tapMiddle();
  tap("pivot_1/img_skillcard_back");
  picture("reveal_pack_hints");
  EXPECT_TRUE(sees("eff_skillcard_gacha_6sung"));
  tap("btn_confirm");
  await("btn_all_view");
  EXPECT_FALSE(sees("eff_skillcard_gacha_6sung"));
}

TEST_F(Reveals, ABoughtPackOffersTheNextAtItsPrice) {
  start();
  int again = 0;
  open({.popupType = PopupType::SKILLCARD_GACHA_RESULT,
        .arg = CardDrawResultArg{._OneMore = true,
                                 ._gachaInfo = tables().GetGachaMallInfo(GACHA_MALL_INDEX_SKILLCARD, 15),
                                 ._LstSkillCard = {SkillCard::Create(22)},
                                 ._productID = 15,
                                 .drawAgain = [&] { ++again; }}});
  tap("btn_skip");
  back();
  await("btn_confirm");
  picture("reveal_pack_again");
  EXPECT_EQ(textOf("btn_one_more/lblPrice"), "2,000");
  tap("btn_one_more");
  EXPECT_EQ(again, 1);
  EXPECT_EQ(popups(), 0);
}

TEST_F(Reveals, ADealtSetIsShownAtOnceAndTheTutorialsCardTurnsAtATap) {
  start();
  open({.popupType = PopupType::SKILLCARD_GACHA_RESULT_UI,
        .arg = CardDrawResultArg{
            ._LstSkillCard = {SkillCard::Create(1), SkillCard::Create(22), SkillCard::Create(34)},
            ._isSelectGacha = true,
            ._isNotShuffle = true,
            ._isDirectAllView = true}});
  picture("reveal_select_direct");
  EXPECT_TRUE(shows("@card_taxi"));
  tap("btn_select/btn_exit");

  open({.popupType = PopupType::SKILLCARD_GACHA_RESULT_UI,
        .arg = CardDrawResultArg{._LstSkillCard = {SkillCard::Create(34)}, ._lstSkillRareState = {34}}});
  tap("tutorial_skillcard_back");
  await("btn_confirm");
  picture("reveal_super_rare");
  tap("btn_confirm");
  EXPECT_EQ(popups(), 0);
}

TEST_F(Reveals, APlainCardShowsOnlyItsOwnGrade) {
  start();
  open({.popupType = PopupType::OK, .message = "-"});
  auto& face =
      widget::addTemplate(PopupManager::GetPopupRoot(PopupType::OK)->object(), GachaSimpleCard::templatePath)
          ->getOrAdd<GachaSimpleCard>();
  face.SetInfo(*SkillCard::Create(34));
  frame();
  picture("reveal_plain_card");
  EXPECT_TRUE(face.object().find("6star/eff_6star")->activeInHierarchy());
  face.SetInfo(*SkillCard::Create(22));
  EXPECT_FALSE(face.object().find("6star")->active());
  EXPECT_TRUE(face.object().find("5star")->active());
  EXPECT_TRUE(shows("@card_taxi"));
}

TEST_F(RevealsInKorean, TheirTextsFitALowScreen) {
  enter(SCENE_DICE);
  engine::Screen::resize(1280, 576);
  pass(0.2);
  tap("btn_gacha");
  tap("btn_normal");
  tap("btn_ok");
  picture("reveal_dust_kr");
  await("TouchArea");
  pass(0.5);
  picture("reveal_dust_won_kr");
  back();
  back();
  go(SCENE_SKILL);
  draw(GACHA_MALL_INDEX_SKILLCARD, 12);
  pass(1);
  EXPECT_TRUE(shows("@reveal_turn_all"));
  back();
  back();
  await("btn_exit");
  picture("reveal_ring_kr");
  back();
  draw(GACHA_MALL_INDEX_IMPRINT_SKILLCARD, 41);
  tap("btn_skip");
  picture("reveal_imprint_kr");
  back();
  go(SCENE_CHARACTER);
  draw(GACHA_MALL_INDEX_CHARACTER, 2);
  pass(0.3);
  back();
  pass(2);
  picture("reveal_character_kr");
  tap("btn_skip");
  tap("btn_allselect");
  picture("reveal_character_sale_kr");
  back();
  go(SCENE_GOODS);
  draw(GACHA_MALL_INDEX_GOODS, 21);
  tap("btn_skip");
  picture("reveal_goods_kr");
  back();
  go(SCENE_MYCARD_PACK);
  picture("my_pack_kr");
}

}  // namespace

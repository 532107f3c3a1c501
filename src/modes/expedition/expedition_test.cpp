#include "net/messages/expedition.h"

#include "app/privileges.h"
#include "app/web_data_manager.h"
#include "core/build_setting.h"
#include "core/time_manager.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "modes/expedition/expedition_items.h"
#include "modes/expedition/expedition_loadout.h"
#include "modes/expedition/expedition_manager.h"
#include "platform/desktop/back_end.h"
#include "platform/front/local_push.h"
#include "rules/alert_marks.h"
#include "servers/expedition.h"
#include "session/ads_manager.h"
#include "testing/quick_taps.h"
#include "testing/random_player.h"
#include "testing/sight.h"
#include "testing/whole_start.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using State = Define::EXPEDITION_STATE_TYPE;

struct Expedition : Playing {
  servers::Expedition& sent() { return player().state<servers::Expedition>(); }
  void goThere() {  // and past the explanations
    go(SCENE_EXPEDITION);
    pass(1);
    picture("expedition_first");
    back();
    back();
    pass(0.5);
  }
  void setClock(int64_t time) {
    servers().clock.set(time);
    TimeManager::SetUTCStandard(time);
  }
  void pack() {
    tap("info_expedition/btn_setting");
    pass(0.5);
    tap("btn_auto");
    tap("btn_ok");
    pass(1);
    ASSERT_TRUE(expeditions::isComplete(sent().info.equipInfo));
  }
};

TEST_F(Expedition, IsSentOutSkipsTheWaitAndSpendsItsCoins) {
  const EXPEDITION_INFO_DATA& best = *tables()._expeditionInfoDataMap.find(5);
  const auto coins = [&] { return inventory().GetOtherItemCount(best.rewardItemType, best.rewardItemId); };
  tap("btn_menu");
  tap("btn_minigame");
  waitUntil([this] { return scene() == SCENE_MINIGAME; });
  pass(1);
  back();
  pass(0.5);
  tap("expedition/btn");
  waitUntil([this] { return scene() == SCENE_EXPEDITION; });
  pass(1);
  back();
  back();
  pass(0.5);  // what explains the screens
  tap("btn_start");
  pass(0.5);
  picture("expedition_not_packed");
  tap("OK");
  pass(0.5);
  picture("expedition_loadout_empty");
  tap("btn_auto");
  pass(0.3);
  picture("expedition_loadout");
  tap("btn_ok");
  pass(1);
  const auto& loadout = sent().info.equipInfo;
  EXPECT_TRUE(inventory().GetCharacter(loadout.characterSeq, false)->userItemCharacter.expeditionLock);

  const int32_t before = coins();
  for (int round = 0; round < 5; ++round) {
    sent().nextResult = true;
    tap(round == 0 ? "btn_start" : "btn_continue");
    tap("OK");
    pass(1.5);
    if (round == 1) picture("expedition_away");
    const int64_t diamonds = player().wallet.cash_value;
    tapHurriedly(*this, sight::middleOf(the("btn_skip")), 1.5);
    pass(0.5);  // which pay for nothing yet
    if (round == 0) picture("expedition_skip");
    tap("btn_use");
    waitUntil([&] { return sent().info.currentState != State::DISPATCH; });
    EXPECT_LT(player().wallet.cash_value, diamonds);
    pass(1);
    if (round == 0 || round == 4) picture("expedition_won_" + std::to_string(round));
    back();
    pass(1);
  }
  picture("expedition_over");
  tap("btn_end");
  picture("expedition_reward");
  EXPECT_TRUE(shows("+" + std::to_string(best.rewardItemValue)));
  pass(2);
  EXPECT_EQ(sent().info.currentState, State::IDLE);
  EXPECT_EQ(coins(), before + best.rewardItemValue);
  EXPECT_EQ(textOf("info_expedition/Grid/5/lb"), std::to_string(coins()));

  tap("btn_shop");
  pass(0.5);
  tap("tab_5");
  pass(0.5);
  picture("expedition_shop");
  tap("btn_purchase");
  tap("OK");
  pass(1);
  picture("expedition_bought");
  EXPECT_TRUE(shows(text::of("s_expedition_buy_success")));
  EXPECT_EQ(coins(), before + best.rewardItemValue - 60);
  EXPECT_EQ(textOf("purse/label"), std::to_string(coins()));
  back();
  pass(0.5);
  EXPECT_TRUE(shows("72")) << "the next one costs more";
  back();
  back();
  waitUntil([this] { return scene() == SCENE_MINIGAME; });
}

TEST_F(Expedition, ALossEndsIt) {
  goThere();
  pack();
  sent().nextResult = false;
  tap("btn_start");
  tap("OK");
  pass(1);
  tap("info_expedition/btn_setting");
  EXPECT_TRUE(shows(text::of("s_expedition_equip_error_dispatch")));
  tap("btn_versus");
  pass(0.5);
  picture("expedition_versus_waits");
  sent().info.endTime = servers().clock.now() + 20;
  P_GC_EXPEDITION_INFO sooner;
  sooner.info = sent().info;
  player().send(sooner);
  pass(2);
  picture("expedition_versus_plays");
  tapAt({20, 300});
  pass(0.5);
  picture("expedition_fight");
  waitUntil([&] { return sent().info.currentState == State::RESULT; }, 40);
  EXPECT_EQ(servers().heard<P_CG_EXPEDITION_COMPLETE>().size(), 1u);
  pass(1);
  picture("expedition_lost");
  back();
  pass(0.5);
  tap("btn_end");
  pass(2);
  EXPECT_EQ(sent().info.currentState, State::IDLE);
}

TEST_F(Expedition, NobodyPaysToShortenOneThatIsOver) {
  goThere();
  pack();
  tap("btn_start");
  tap("OK");
  pass(1);
  tap("btn_skip");
  pass(0.5);
  servers().refuse<P_CG_EXPEDITION_COMPLETE>(PACKET_ERROR_CODE::ERROR_EXPEDITION_COMPLETE);
  setClock(sent().info.endTime);
  pass(1);
  picture("expedition_almost_back");
  EXPECT_FALSE(sees("btn_use"));
  pass(4);
  tap("btn_skip");
  pass(0.3);
  EXPECT_FALSE(sees("btn_use"));
  EXPECT_TRUE(shows("@expedition_almost_back"));
}

TEST_F(Expedition, AnAdvertBringsItBackSooner) {
  AdsManager::Initialize();
  waitUntil([] { return AdsManager::CanAds(ADVERTISING_TYPE::AD_TYPE_EXPEDITION); });
  goThere();
  pack();
  tap("btn_start");
  tap("OK");
  pass(1);
  const int64_t end = sent().info.endTime;
  tap("btn_skip");
  pass(0.5);
  picture("expedition_advert");
  EXPECT_TRUE(shows("FREE(3/3)"));
  tap("btn_ad");
  waitFor("@stand_in_advert_question");
  tap("btn_ok");
  pass(2);
  EXPECT_LT(sent().info.endTime, end);
  EXPECT_FALSE(PopupManager::GetPopupRoot(PopupType::EXPEDITION_TIME_REDUCE));
}

TEST_F(Expedition, ALostConnectionWhileItSetsOutLocksNothing) {
  goThere();
  pack();
  servers().delay<P_CG_EXPEDITION_DISPATCH>(servers::Servers::forever);
  tap("btn_start");
  tap("OK");
  pass(0.5);
  servers().cut();
  servers().restore();
  tap("OK");
  pass(1);
  waitUntil([this] { return scene() == SCENE_LOBBY && popups() == 0; });
}

TEST_F(Expedition, ItsRecordIsAskedForAgainWhereTheLoginsWasRefused) {
  sent().info.currentState = State::RESULT;
  sent().info.continousWincount = 2;
  servers().refuse<P_CG_EXPEDITION_INFO>(PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION);
  restart();
  servers().restore();
  ASSERT_FALSE(expedition().UsrExpeditionInfo());
  goThere();
  picture("expedition_asked_again");
  EXPECT_EQ(expedition().wins(), 2);
  EXPECT_TRUE(canTap("btn_end"));
}

TEST_F(Expedition, AnOpponentsLoadoutCanOnlyBeLookedAt) {
  goThere();
  tap("1/PI_ITEM/PI_Character");
  pass(1);
  picture("expedition_rival");
  EXPECT_FALSE(sees("btn_ok") || sees("btn_auto") || sees("label_desc"));
  tap("SkillSlot_01/SKILLCARD_SMALL_LIST");
  pass(0.4);
  EXPECT_FALSE(sees("bg_black"));
}

TEST_F(Expedition, ItsPlacesAreFilledOneByOneButForALockedOne) {
  goThere();
  tap("info_expedition/btn_setting");
  pass(0.5);
  tap("PI_GOODS_05/ITEM_GOODS_SMALL");
  EXPECT_TRUE(shows(text::of("goods_slot_noti_01")));
  for (const char* place : {"character/off", "PI_DICE", "PI_GOODS_01/ITEM_GOODS_SMALL"}) {
    tap(place);
    pass(0.4);
    tap("list_right/info_name");
    tap("btn_equip");
    pass(0.6);
  }
  tap("SkillSlot_04/SKILLCARD_SMALL_LIST");
  pass(0.4);
  tap("list_left/info_name");
  pass(0.3);
  picture("expedition_cards");
  tap("btn_equip");
  pass(0.6);
  tap("btn_ok");
  pass(1);
  const auto& loadout = sent().info.equipInfo;
  EXPECT_TRUE(loadout.characterSeq > 0 && loadout.diceSeq > 0 && loadout.goodsSeq[0] > 0);
  EXPECT_GT(loadout.skillcardSeq[3], 0);
  EXPECT_EQ(loadout.goodsSeq[4], -1);
  EXPECT_EQ(popups(), 0);
  tap("info_expedition/btn_setting");
  pass(0.5);
  picture("expedition_packed");
  EXPECT_FALSE(sees("size/character/on/txt_img/CHARACTER_SMALL_LIST/pivot/lock_expedition"));
}

TEST_F(Expedition, ARefusalTellsWhyAndLosesNothing) {
  goThere();
  tap("info_expedition/btn_setting");
  pass(0.5);
  tap("btn_auto");
  servers().refuse<P_CG_EXPEDITION_EQUIP>(PACKET_ERROR_CODE::ERROR_EXPEDITION_EQUIP);
  tap("btn_ok");
  pass(0.5);
  EXPECT_TRUE(shows(text::of("ERROR_EXPEDITION_EQUIP")));
  EXPECT_FALSE(sees("character/off"));
  servers().restore();
  tap("btn_ok");
  pass(1);
  servers().refuse<P_CG_EXPEDITION_DISPATCH>(PACKET_ERROR_CODE::ERROR_EXPEDITION_DISPATCH);
  tap("btn_start");
  tap("OK");
  pass(0.5);
  EXPECT_TRUE(shows(text::of("ERROR_EXPEDITION_DISPATCH")));
  servers().restore();
  pass(3);
  tap("btn_start");
  tap("OK");
  pass(1);
  EXPECT_EQ(sent().info.currentState, State::DISPATCH);
  servers().refuse<P_CG_EXPEDITION_REDUCE>(PACKET_ERROR_CODE::ERROR_EXPEDITION_REDUCE);
  tap("btn_skip");
  tap("btn_use");
  pass(0.5);
  EXPECT_TRUE(shows(text::of("ERROR_EXPEDITION_REDUCE")));
  servers().restore();
  pass(3);
  servers().refuse<P_CG_EXPEDITION_COMPLETE>(PACKET_ERROR_CODE::ERROR_EXPEDITION_COMPLETE);
  tap("btn_skip");
  tap("btn_use");
  pass(1.5);
  EXPECT_EQ(sent().info.currentState, State::DISPATCH);
  servers().restore();
  waitUntil([this] { return sent().info.currentState != State::DISPATCH; });
}

TEST_F(Expedition, ItsScreenStaysOpenWhileTheResultsServiceHangs) {
  goThere();
  pack();
  tap("btn_start");
  tap("OK");
  pass(1);
  servers().delay<P_CG_EXPEDITION_COMPLETE>(servers::Servers::forever);
  sent().info.endTime = servers().clock.now() + 2;
  P_GC_EXPEDITION_INFO sooner;
  sooner.info = sent().info;
  player().send(sooner);
  pass(15);
  EXPECT_TRUE(canTap("btn_versus"));
  pass(60);
  EXPECT_EQ(popups(), 0) << "the connection stands";
  servers().restore();
  waitUntil([this] { return sent().info.currentState != State::DISPATCH; }, 60);
}

// From the logos on, so that "OK" leads through the login again.
struct ExpeditionCutOff : Expedition {
  ExpeditionCutOff() { startsAsAWhole = true; }
};

TEST_F(ExpeditionCutOff, ComesBackMeanwhile) {
  downloadAndPlay(*this);
  reachTheLobby(*this);
  goThere();
  pack();
  sent().nextResult = true;
  tap("btn_start");
  tap("OK");
  pass(1);
  servers().cut();
  sent().info.endTime = servers().clock.now();
  waitFor(connectionLost);
  tap("OK");
  reachTheLobby(*this);
  EXPECT_EQ(expedition().GetState(), EExpeditionState::Complete);
  go(SCENE_EXPEDITION);
  pass(2);
  picture("expedition_came_back_meanwhile");
  EXPECT_EQ(sent().info.continousWincount, 1);
}

struct ExpeditionLogin : Playing {
  ExpeditionLogin() { startsByItself = false; }
  void startRecorded() {
    desktop::recordCalls();
    start();
    pass(1);
  }
  static bool isReminded() {  // that it could set out
    return std::ranges::any_of(desktop::heard("MessagePlugin.SendLocalPush"), [](const desktop::Call& call) {
      return call.integer(0) == LocalPushController::CANGOBUTWAIT_EXPEDITION_PUSH_INDEX;
    });
  }
};

TEST_F(ExpeditionLogin, LearnsOfItAndOfAllPurchases) {
  servers().replace([](servers::Player& who, const P_CG_EXPEDITION_INFO&) {
    P_GC_EXPEDITION_INFO reply;
    reply.info.endTime = who.servers.clock.now() + 3600;
    who.send(reply);
  });
  servers().replace([](servers::Player& who, const P_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST& request) {
    P_GC_REFRESH_EXPEDITION_SHOP_BUY_LIST page;
    page.reqPageNum = request.reqPageNum;
    page.maxPageNum = 1;
    page.productList.fill({.productID = 7, .buyCount = request.reqPageNum + 1});
    who.send(page);
  });
  start();
  pass(1);
  EXPECT_GT(reminderFacts().expeditionEndTime, servers().clock.now());
  ASSERT_EQ(expedition()._userExpeditionShopList.size(), 1u);
  EXPECT_EQ(expedition()._userExpeditionShopList[0].buyCount, 2);
  EXPECT_EQ(expedition().GetState(), EExpeditionState::Ing);
  EXPECT_FALSE(isMarked(Mark::miniGame));
  expedition().setUsrExpeditionInfo({.endTime = now() - 1});
  EXPECT_EQ(expedition().GetState(), EExpeditionState::Complete);
  EXPECT_TRUE(isMarked(Mark::miniGame));
}

TEST_F(ExpeditionLogin, AFirstAnswerThatTellsNothingIsMadeUpFor) {
  auto& said = player().state<servers::Expedition>();
  said.bought[tables()._expeditionShopInfoMap.find(0).front().id] = 1;
  bool isFirst = true;
  servers().replace([&](servers::Player& who, const P_CG_EXPEDITION_INFO&) {
    P_GC_EXPEDITION_INFO reply;
    if (!std::exchange(isFirst, false)) reply.info = who.state<servers::Expedition>().info;
    who.send(reply);
  });
  said.info.currentShopID = tables()._expeditionShopResetInfoMap.begin()->id;
  start();
  pass(70);
  EXPECT_TRUE(expedition().shopWindow());
  EXPECT_EQ(expedition()._userExpeditionShopList.size(), 1u) << "of the period that was told late";
}

TEST_F(ExpeditionLogin, WhoHasEnoughFreeItemsIsReminded) {
  startRecorded();
  EXPECT_EQ(expedition().GetState(), EExpeditionState::CanGoButWait);
  EXPECT_TRUE(isReminded());
}

TEST_F(ExpeditionLogin, ANewcomerWearsAllThereIs) {
  account = servers::AccountKind::newPlayer;
  startRecorded();
  EXPECT_FALSE(isReminded());
  EXPECT_EQ(expedition().GetState(), EExpeditionState::Wait);
  go(SCENE_EXPEDITION);
  pass(1);
  back();
  back();
  pass(0.5);
  tap("info_expedition/btn_setting");
  tap("btn_auto");
  picture("expedition_newcomer");
  EXPECT_TRUE(shows(text::of("expedition_too_little")));
}

TEST_F(Expedition, AnItemsPowerComesFromItsTables) {
  using enum Define::ITEM_TYPE::Type;
  const auto powerOf = [](const LoadoutItem& item) {
    return expeditions::PowerPoints(item.itemType).GetItemPowerPoint(item);
  };
  const auto character = [](int32_t level) {
    const int64_t exp = Character::LevelToExpMin(1, 0, level);
    return LoadoutItem::othersOwn(ITEM_TYPE_CHARACTER,
                                  {.character = Character::Create({.iteminfo_char_ID = 1, .exp = exp})});
  };
  const auto dice = [](int64_t enchant) {
    return LoadoutItem::othersOwn(ITEM_TYPE_DICE,
                                  {.dice = USER_ITEM_DICE{.iteminfo_dice_ID = 1, .enchant_value = enchant}});
  };
  const auto goods = [](int32_t id) {
    return LoadoutItem::othersOwn(ITEM_TYPE_GOODS, {.goods = Goods::Create({.iteminfo_ID = id})});
  };
  const auto card = [](int32_t id, int32_t imprint = 0, int64_t until = -1) {
    return LoadoutItem::othersOwn(
        ITEM_TYPE_SKILLCARD,
        {.card =
             SkillCard::Create({.iteminfo_skill_ID = id, .limittime = until, .enchantAbilityID = imprint})});
  };
  const auto& weights = *tables()._expeditionPowerPointInfo;
  auto& cardsOfTheWeek = WebDataManager::instance()._lstSkillWinningInfo;
  cardsOfTheWeek.clear();
  const struct {
    LoadoutItem weaker, stronger;
    int32_t difference;
  } pairs[] = {
      {character(1), character(2), weights.charLevelPoint},
      {dice(0), dice(1), weights.diceGradePoint[1] - weights.diceGradePoint[0]},
      {goods(221), goods(21), weights.goodsGradePoint},  // the same hat, of grade 3 and 4
      {card(4), card(7), weights.skillGradePoint[1] - weights.skillGradePoint[0]},  // of level 2 and 3
      {card(1), card(1, 5), weights.skillEnchantFlag},
  };
  for (const auto& [weaker, stronger, difference] : pairs) {
    EXPECT_GT(difference, 0);
    EXPECT_EQ(powerOf(stronger) - powerOf(weaker), difference) << "of item type " << weaker.itemType;
  }

  const int32_t plain = powerOf(card(1));
  cardsOfTheWeek = {{.ItemGroup = 901}};
  EXPECT_EQ(powerOf(card(1)), plain + tables().GetExpeditionItemRankPoint(ITEM_TYPE_SKILLCARD, 1));
  EXPECT_EQ(powerOf(card(1, 5, servers().clock.now() + 60)), 0) << "it lasts only for a time";
  EXPECT_EQ(powerOf({ITEM_TYPE_SKILLCARD, 1}), 0) << "nobody owns it";

  const std::vector<LoadoutItem> spare = expeditions::candidates(ITEM_TYPE_DICE);
  ASSERT_GT(spare.size(), 1u);
  EXPECT_GT(powerOf(spare.front()), powerOf(spare.back()));
}

struct ExpeditionOfAHoarder : Expedition {
  ExpeditionOfAHoarder() {
    account = servers::AccountKind::hoarder;
    language = "kr";
  }
};

TEST_F(ExpeditionOfAHoarder, IsPackedFromThousands) {
  goThere();
  tap("info_expedition/btn_setting");
  pass(0.5);
  BuildSetting::_isQA = true;
  tap("SkillSlot_01/SKILLCARD_SMALL_LIST");
  pass(0.5);
  picture("expedition_hoarder_cards");
  EXPECT_TRUE(sees("info_powerpoint")) << "for testers";
  BuildSetting::_isQA = false;
  back();
  pass(0.5);
  tap("PI_GOODS_01/ITEM_GOODS_SMALL");
  pass(0.5);
  back();
  pass(0.5);
  tap("btn_auto");
  pass(0.5);
  picture("expedition_hoarder");
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(expeditions::isComplete(sent().info.equipInfo));
  tap("btn_start");
  tap("확인");
  pass(1);
  tap("btn_skip");
  pass(0.5);
  picture("expedition_korean");
  back();
  pass(0.5);
  tap("info/btn_guide");
  pass(0.5);
  picture("expedition_rules_korean");
  back();
  tap("btn_shop");
  pass(0.5);
  picture("expedition_shop_korean");
}

TEST_F(Expedition, ItsFirstVisitIsIntroduced) {
  DataManager::get().LocalTutorialStates.erase("tutorial_expedition_start");
  go(SCENE_EXPEDITION);
  waitFor("@lesson_expedition_start");
  pass(1);
  picture("expedition_lesson");
  tapAt({640, 100});
  pass(2);
  picture("expedition_lesson_over");
  EXPECT_FALSE(shows("@lesson_expedition_start"));
}

TEST_F(Expedition, ItsShopIsFullAgainInTheNextPeriod) {
  const EXPEDITION_SHOP_INFO& first = tables()._expeditionShopInfoMap.find(0).front();
  ASSERT_GT(first.buyCount, 0);
  sent().bought[first.id] = first.buyCount;
  expedition()._userExpeditionShopList = {{first.id, first.buyCount}};
  const int32_t period = sent().info.currentShopID;
  goThere();
  tap("btn_shop");
  pass(0.5);
  EXPECT_TRUE(sees("complete"));
  setClock(expedition().shopWindow()->endDate - 2);
  waitUntil([&] { return !sees("complete"); });
  EXPECT_NE(sent().info.currentShopID, period);
  picture("expedition_shop_renewed");

  back();
  pass(0.5);
  go(SCENE_MINIGAME);
  setClock(expedition().shopWindow()->endDate);
  const size_t asked = servers().heard<P_CG_EXPEDITION_INFO>().size();
  go(SCENE_EXPEDITION);
  pass(2);
  EXPECT_GT(expedition().shopWindow()->endDate, servers().clock.now())
      << "it ended while the player was away";
  EXPECT_EQ(servers().heard<P_CG_EXPEDITION_INFO>().size(), asked + 1);
}

TEST_F(Expedition, ItsShopIsAskedForAgainByAServerWhoseClockIsBehind) {
  goThere();
  const int32_t period = sent().info.currentShopID;
  servers().replace([](servers::Player& who, const P_CG_EXPEDITION_INFO&) {
    P_GC_EXPEDITION_INFO asBefore;
    asBefore.info = who.state<servers::Expedition>().info;
    who.send(asBefore);
  });
  setClock(expedition().shopWindow()->endDate - 1);
  pass(3);
  EXPECT_EQ(expedition().UsrExpeditionInfo()->currentShopID, period);
  servers().restore();
  pass(4);
  EXPECT_NE(expedition().UsrExpeditionInfo()->currentShopID, period);
}

TEST_F(Expedition, ComesBackAlsoWhenTheClockIsSetBackMeanwhile) {
  goThere();
  pack();
  tap("btn_start");
  tap("OK");
  pass(1);
  servers().refuse<P_CG_EXPEDITION_COMPLETE>(PACKET_ERROR_CODE::ERROR_EXPEDITION_COMPLETE);
  const int64_t end = sent().info.endTime;
  setClock(end);
  pass(2);
  setClock(end - 10);
  servers().restore();
  pass(5);
  EXPECT_EQ(sent().info.currentState, State::DISPATCH);
  waitUntil([&] { return sent().info.currentState != State::DISPATCH; });
}

TEST_F(Expedition, ItsCoinsAreToldOnceAlsoToWhoLeavesAtOnce) {
  goThere();
  pack();
  sent().info.currentState = State::RESULT;
  sent().info.continousWincount = 1;
  P_GC_EXPEDITION_INFO over;
  over.info = sent().info;
  player().send(over);
  go(SCENE_LOBBY);
  go(SCENE_EXPEDITION);
  pass(1);
  tap("btn_end");
  pass(0.3);
  const std::string told = "+" + std::to_string(tables()._expeditionInfoDataMap.find(1)->rewardItemValue);
  EXPECT_TRUE(shows(told));
  go(SCENE_LOBBY);
  go(SCENE_EXPEDITION);
  pass(1);
  EXPECT_FALSE(shows(told));
}

TEST_F(Expedition, TheNextOpponentIsHiddenFromTheStart) {
  goThere();
  pack();
  sent().nextResult = true;
  tap("btn_start");
  tap("OK");
  pass(1);
  sent().info.endTime = servers().clock.now() + 5;
  P_GC_EXPEDITION_INFO sooner;
  sooner.info = sent().info;
  player().send(sooner);
  tap("btn_versus");
  pass(1);
  EXPECT_TRUE(sees("info/character/PI_ITEM/PI_Character"));
  expectError("an unknown character");
  P_GC_EXPEDITION_VS_INFO changed;
  changed.vsInfo = sent().opponents;
  changed.vsInfo[0].iteminfo_char_ID = 99999;
  player().send(changed);
  pass(0.3);
  picture("expedition_unknown_rival");
  EXPECT_FALSE(sees("info/character/PI_ITEM/PI_Character")) << "it would be the last one's face";
  waitUntil([&] { return sent().info.currentState != State::DISPATCH; }, 40);
  pass(1);
  back();
  pass(1);
  tap("btn_continue");
  tap("OK");
  pass(1);
  servers().delay<P_CG_EXPEDITION_VS_INFO>(2);
  tap("btn_versus");
  pass(0.3);
  EXPECT_FALSE(sees("info/character/PI_ITEM/PI_Character"));
}

using ExpeditionAtRandom = RandomPlayer;

TEST_F(ExpeditionAtRandom, NothingBreaks) {
  go(SCENE_EXPEDITION);
  playAtRandom(2, 100);
}

}  // namespace

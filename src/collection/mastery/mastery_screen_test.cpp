#include "collection/cards/test_cards.h"
#include "core/saved.h"
#include "data/records/define.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "items/loadouts/loadout_item.h"
#include "items/owned/inventory.h"
#include "items/owned/mastery_manager.h"
#include "lobby/match_setting/game_setting_arg.h"
#include "net/messages/lobby.h"
#include "net/messages/mastery.h"
#include "servers/malls.h"
#include "servers/mastery.h"
#include "servers/trade.h"
#include "testing/quick_taps.h"
#include "testing/random_player.h"
#include "testing/sight.h"
#include "testing/whole_start.h"
#include "ui/popup_types.h"

namespace {

using ITEM = Define::ITEM_TYPE;
using CODE = PACKET_ERROR_CODE;
// The sample account has lit nodes of the rocket and the wall.
constexpr int32_t rocket = 3, wall = 4, penguin = 21, candy = 33;

struct Mastery : PlayingCardScreen {
  void openBoards(const char* tab = "@mastery_tab_2") {
    Saved<bool>("MASTERY_0").set(true);
    go(SCENE_MASTERY);
    tap(tab);
  }
  void letItLand() {
    waitUntil([this] { return canTap("btn_mastery_fragment"); });
  }
  std::string lit() { return textOf("slot/label_count"); }
  int64_t fragments() { return servers::amountOf(player(), ITEM::ITEM_TYPE_FRAGMENT, rocket); }
  size_t runs() { return servers().heard<P_CG_MASTERY_RUN>().size(); }
};

struct PreparedMastery : Mastery {
  PreparedMastery() { startsByItself = false; }
  USER_MASTERY_INFO& complete(int32_t masteryId, int32_t abilityId) {
    USER_MASTERY_INFO& board = servers::boardOf(player(), masteryId);
    board.slot.fill(40);
    board.rewardValue = 25;
    board._abilityId = abilityId;
    return board;
  }
};

TEST_F(Mastery, IsAskedForAgainWhereTheLoginsRequestWasRefused) {
  servers().refuse<P_CG_REFRESH_MASTERY_INFO>(CODE::ERROR_UI_LOCKED_FUNCTION);
  restart();
  servers().restore();
  ASSERT_FALSE(MasteryManager::IsValidMastery(masteries().GetMastery(rocket)));
  openBoards();
  picture("mastery_asked_again");
  EXPECT_EQ(lit(), "4/25");
}

TEST_F(Mastery, ARunLightsANodeARewardIsClaimedAndTheCardShowsTheBonus) {
  servers().delay<P_CG_MASTERY_RUN>(0);  // what is seen on the way depends on the moment
  tap("btn_inventory");
  tap("btn_mastery");
  for (const char* step : {"mastery_tip_1", "mastery_tip_2", "mastery_tip_3"}) {
    pass(0.3);
    picture(step);
    tapAt({640, 30});
  }
  tap("@mastery_tab_2");
  picture("mastery_board");
  EXPECT_EQ(lit(), "4/25");

  tap("btn_mastery_fragment");
  picture("mastery_question");
  tap("btn_probability");
  picture("mastery_odds");
  EXPECT_TRUE(shows("4%"));
  back();
  tapWithoutWaiting(*this, sight::middleOf(the("@mastery_use_one")));
  pass(0.8);
  picture("mastery_wandering");
  EXPECT_EQ(lit(), "4/25");
  EXPECT_FALSE(canTap("btn_back"));
  letItLand();
  pass(0.2);
  picture("mastery_landed");
  EXPECT_EQ(lit(), "5/25");
  EXPECT_EQ(textOf("btn_mastery_fragment/price"), "11");
  EXPECT_TRUE(sees("ico_1/on"));

  tap("btn_reward");
  pass(0.4);
  picture("mastery_rewards");
  tap("reward_1/button");
  pass(0.3);
  picture("mastery_claimed");
  EXPECT_TRUE(sees("reward_1/off"));
  tap("reward_2/button");
  EXPECT_EQ(servers().heard<P_CG_MASTERY_REWARD>().size(), 1u);
  back();
  waitFor("@mastery_goods_reward_alert");
  EXPECT_FALSE(sees("ico_1/on"));
  EXPECT_EQ(player().state<servers::Mailbox>().mails.back().itemValue, 5000);

  const float bonus = servers::boardOf(player(), rocket).MasteryIncrease();
  tap("btn_back");
  openCards();
  search("rocket");
  tap("pivot_right/SKILLCARD_ICON/bg");
  picture("mastery_on_the_card");
  EXPECT_TRUE(shows(text::of("Mastery_skillbuff_tooltip", text::format("{0:F1}", bonus))));
}

TEST_F(Mastery, LaterRunsAreNotAskedForCanBeSkippedAndClearAMission) {
  player().chance = servers::Chance(5);  // a dark star each time
  openBoards();
  tap("btn_mastery_fragment");
  tap("@mastery_use_one");
  back();
  EXPECT_EQ(lit(), "5/25");
  EXPECT_EQ(scene(), SCENE_MASTERY);
  tap("btn_mastery_master_fragment");
  tap("TouchBlock");
  EXPECT_EQ(textOf("label_mission"), "2/3");
  tap("btn_mastery_fragment");
  waitFor("@mastery_m_clear");
  picture("mastery_mission");
  EXPECT_EQ(lit(), "7/25");
  EXPECT_EQ(fragments(), 10);
  EXPECT_TRUE(shows("Mission bonus +1%"));

  tap("@Mastery_reward_1");
  picture("mastery_values");
  EXPECT_EQ(textOf("slot_25/reward_bg"), "2%");
  tap("@mastery_tab_3");
  tap("btn_mastery_master_fragment");
  EXPECT_TRUE(shows("@Mastery_ing"));
}

TEST_F(Mastery, ARunIsPaidOnceThoughSomethingElseIsRefusedMeanwhile) {
  openBoards();
  tap("btn_mastery_fragment");
  tap("@mastery_use_one");
  letItLand();
  pass(1);
  servers().delay<P_CG_MASTERY_RUN>(5);
  servers().refuse<P_CG_SCHEDULE_INFO>(CODE::ERROR_UI_LOCKED_FUNCTION);
  servers().delay<P_CG_SCHEDULE_INFO>(1);
  tap("btn_mastery_fragment");
  net::send(P_CG_SCHEDULE_INFO());
  pass(2);
  tapAt(sight::middleOf(the("btn_mastery_fragment")));
  pass(10);
  EXPECT_EQ(runs(), 2u);
}

TEST_F(PreparedMastery, WithoutFragmentsTopazPays) {
  servers::pay(player(), ITEM::ITEM_TYPE_MASTERY_MASTER_FRAGMENT, 60, 1);
  player().wallet.topaz_vlaue = 30;
  start();
  openBoards();
  tap("@card_money_bag");
  tap("btn_mastery_fragment");
  EXPECT_TRUE(shows("@mastery_normalgacha_fail"));
  tap("btn_mastery_master_fragment");
  picture("mastery_topaz");
  tap("btn_topaz");
  letItLand();
  EXPECT_EQ(lit(), "1/25");
  EXPECT_EQ(player().wallet.topaz_vlaue, 10);
  for (const auto& card : inventory()._skillCardList)
    if (inventory().hasHiddenCard(card->iteminfo_skill_ID())) EXPECT_FALSE(card->Mastery.IsValid);

  tap("btn_mastery_master_fragment");
  tap("btn_topaz");
  pass(1);
  EXPECT_EQ(runs(), 1u);
  EXPECT_TRUE(shows("@LOW_TOPAZ_POINT"));
}

TEST_F(Mastery, AFullBoardGivesAnAbilityThatCanBeDrawnAgain) {
  openBoards();
  tap("@card_wall");
  pass(0.6);
  picture("mastery_full");
  tap("btn_ability_change");
  tap("btn_ability_change_off");
  waitFor("@mastery_no_have_ability");
  back();
  tap("btn_reward");
  tap("reward_3/ITEM_ALLTYPE_ICON");
  picture("mastery_step_info");
  back();
  tap("reward_2/ITEM_ALLTYPE_ICON");
  picture("mastery_step_item");
  back();
  tap("reward_1/button");
  tap("reward_2/button");
  tap("reward_3/button");
  picture("mastery_ability");
  tap("MASTERY_POPUP_ABILITY_CHANGE_RANDOM/btn_close");
  waitFor("@master_ability_applied");
  pass(0.5);
  back();
  const auto held = [this] {
    return text::of(
        tables().GetMasteryAbilityInfo(servers::boardOf(player(), wall).AbilityId())->desc.view());
  };
  const std::string first = held();
  EXPECT_EQ(textOf("mission/label_ability"), first);

  const int64_t topaz = player().wallet.topaz_vlaue;
  tap("btn_ability_change");
  picture("mastery_abilities");
  tap("MASTERY_POPUP_ABILITY_CHANGE/btn_probability");
  picture("mastery_ability_odds");
  EXPECT_EQ(popups(), 2);
  back();
  tap("MASTERY_POPUP_ABILITY_CHANGE/btn_ability_change");
  tap("MASTERY_POPUP_ABILITY_CHANGE_RANDOM/btn_close");
  EXPECT_NE(held(), first);
  EXPECT_EQ(the("ability_grid/on").parent()->find("label_ability")->get<widget::Label>()->text(), held());
  EXPECT_EQ(player().wallet.topaz_vlaue, topaz - 50);
  pass(0.5);
  back();
  EXPECT_EQ(textOf("mission/label_ability"), held());
}

TEST_F(PreparedMastery, ADrawnAbilityIsRevealedOnAnyScreen) {
  P_GC_MASTERY_ABILITY_GACHA drawn;
  drawn.info = complete(candy, 3002);
  drawn.userWalletInfo = player().wallet;
  start();
  player().send(drawn);
  pass(0.7);
  picture("mastery_reel");
  EXPECT_FALSE(canTap("btn_close"));
  pass(0.8);
  picture("mastery_reel_stops");
  EXPECT_THAT(textOf("rill_move/list_01/Label"), testing::EndsWith(" Surge"));
  EXPECT_THAT(textOf("option_info/lb_info"), testing::EndsWith(" +8"));
  tap("btn_close");
  EXPECT_EQ(popups(), 0);
}

TEST_F(PreparedMastery, ACharacterShowsItsBonusUntilTheMissionsPartRunsOut) {
  const MASTERY_INFO* row = tables().GetMasteryInfoByType(Define::MASTERY_TYPE::CHARACTER,
                                                          player().equip.character.iteminfo_char_ID);
  ASSERT_TRUE(row);
  USER_MASTERY_INFO& board = complete(row->_masteryId, 1002);
  board.missionValue = 2;
  board.limitTime = servers().clock.now() + 60;
  start();
  Saved<std::string>("CharacterEquip").set("seen");
  open({.popupType = PopupType::POPUP_GAME_SETTING,
        .arg = GameSettingArg{._selectPlayType = SELECT_PLAY_TYPE::MATCH, ._isHost = true}});
  tap("user_info/btn_open");
  tap("CHARACTER_SMALL_LIST");
  picture("mastery_before_a_match");
  EXPECT_TRUE(shows(text::of("EventDice_Stat2", 12)));
  while (popups() > 0) back();
  LoadoutItem{.itemType = ITEM::ITEM_TYPE_CHARACTER, .seq = player().equip.character.seq}.tellAbout();
  EXPECT_TRUE(shows(text::of("EventDice_Stat2", 12)));
  back();

  go(SCENE_CHARACTER);
  tap("@character_stats");
  picture("mastery_on_the_character");
  EXPECT_TRUE(shows(text::of("EventDice_Stat2", 12)));
  EXPECT_TRUE(shows("@mastery_ability_1002_desc"));
  go(SCENE_LOBBY);
  pass(60);
  go(SCENE_CHARACTER);
  tap("@character_stats");
  EXPECT_TRUE(shows(text::of("EventDice_Stat2", 10)));
}

TEST_F(PreparedMastery, EquipmentAndDiceTellTheirBonusAlsoWhereTheyAreChosen) {
  constexpr int32_t map = 11, mapType = 21;
  const ITEM_GOODS* worn =
      data::firstWhere(tables()._itemGoodsMap, [](const ITEM_GOODS& row) { return row.type == mapType; });
  player().equip.goodsList.goodsList[0].iteminfo_ID = worn->itemInfoID;
  player().equip.secondDice.iteminfo_dice_ID = 6;
  complete(map, -1);
  complete(candy, -1);
  start();
  open({.popupType = PopupType::POPUP_GAME_SETTING,
        .arg = GameSettingArg{._selectPlayType = SELECT_PLAY_TYPE::MATCH, ._isHost = true}});
  tap("user_info/btn_open");
  tap("PI_GOODS_01/ITEM_GOODS_SMALL");
  picture("mastery_of_worn_equipment");
  EXPECT_TRUE(shows(text::of("active_prob_add_desc", 10)));
  back();
  pass(1);
  tap("dice_second/PI_DICE");
  tap("dice_icon/bg");
  picture("mastery_of_the_second_dice");
  EXPECT_TRUE(shows("10%"));
}

TEST_F(PreparedMastery, AMissionIsAnnouncedThoughThePlayerTurnsToAnotherTab) {
  servers::boardOf(player(), rocket).missionCount = 2;
  start();
  openBoards();
  tap("btn_mastery_fragment");
  tap("@mastery_use_one");
  back();
  tapAt(sight::middleOf(the("btn_tab_4")));
  EXPECT_TRUE(sees("btn_tab_4/on"));
  waitFor("@mastery_m_clear");
  tap("btn_tab_2");
  EXPECT_FALSE(sees("FX_mission"));
}

TEST_F(PreparedMastery, RefusalsAreToldAndLeaveNothingLocked) {
  complete(rocket, 501);
  servers().refuse<P_CG_MASTERY_RUN>(CODE::ERROR_USER_MASTERY);
  servers().refuse<P_CG_MASTERY_REWARD>(CODE::ERROR_MASTERY_REWARD);
  servers().refuse<P_CG_MASTERY_ABILITY_GACHA>(CODE::ERROR_MASTERY_ABILITY_GACHA);
  start();
  openBoards();
  tap("btn_mastery_fragment");
  tap("@mastery_use_one");
  letItLand();
  EXPECT_TRUE(shows("@ERROR_USER_MASTERY"));
  EXPECT_FALSE(sees("FX_Select"));
  tap("btn_ability_change");
  tap("MASTERY_POPUP_ABILITY_CHANGE/btn_ability_change");
  waitFor("@mastery_change_refused");
  back();
  tap("@card_wall");
  tap("btn_reward");
  tap("reward_1/button");
  waitFor("@mastery_reward_refused");
  EXPECT_FALSE(sees("reward_1/off"));
}

TEST_F(Mastery, ALateAnswerLightsOnlyItsOwnBoard) {
  servers().delay<P_CG_MASTERY_RUN>(6);
  openBoards();
  tap("btn_mastery_fragment");
  tapWithoutWaiting(*this, sight::middleOf(the("@mastery_use_one")));
  go(SCENE_LOBBY);
  openBoards();
  tap("@card_money_bag");
  EXPECT_EQ(masteries().GetMastery(rocket).EnableNodeCount(), 4);
  waitUntil([] { return masteries().GetMastery(rocket).EnableNodeCount() == 5; });
  pass(0.3);
  EXPECT_FALSE(sees("FX_random")) << "the light of the other board's run";
  EXPECT_EQ(lit(), "0/25");
  tap("@card_rocket");
  EXPECT_EQ(lit(), "5/25");
}

TEST_F(Mastery, ARunIsPaidOnceByTapsThatOvertakeItsAnswer) {
  servers().delay<P_CG_MASTERY_RUN>(3);
  openBoards();
  tap("btn_mastery_fragment");
  const engine::Vec2 again = sight::middleOf(the("btn_mastery_fragment"));
  tapWithoutWaiting(*this, sight::middleOf(the("@mastery_use_one")));
  pass(1);
  EXPECT_TRUE(sees("PivotLoading")) << "the game seems to hang";
  tapHurriedly(*this, again, 4);
  pass(1);
  EXPECT_EQ(runs(), 1u);
}

TEST_F(Mastery, ANodeOutsideTheBoardIsNotShown) {
  servers().replace([](servers::Player& who, const P_CG_MASTERY_RUN&) {
    P_GC_MASTERY_RUN reply;
    reply.info = servers::boardOf(who, rocket);
    reply.walletInfo = who.wallet;
    reply.slotIndex = 25;
    reply.info.missionCount = 1;
    who.send(reply);
  });
  expectError("unknown node 25");
  openBoards();
  tap("btn_mastery_fragment");
  tap("@mastery_use_one");
  letItLand();
  EXPECT_FALSE(sees("FX_Select"));
}

struct MasteryCutOff : Mastery {
  MasteryCutOff() { startsAsAWhole = true; }
};

TEST_F(MasteryCutOff, ARunWhoseAnswerIsLostIsSeenAfterTheNextLogin) {
  downloadAndPlay(*this);
  const auto comeToTheBoards = [this] {
    reachTheLobby(*this);
    openBoards();
  };
  servers().replace([this](servers::Player& who, const P_CG_MASTERY_RUN&) {
    servers::boardOf(who, rocket).slot[0] = 20;
    servers().cut();
  });
  comeToTheBoards();
  tap("btn_mastery_fragment");
  tap("@mastery_use_one");
  waitFor(connectionLost, 20);
  tap("OK");
  comeToTheBoards();
  EXPECT_EQ(lit(), "5/25");
  EXPECT_TRUE(canTap("btn_mastery_fragment"));
  EXPECT_EQ(runs(), 1u);
}

TEST_F(PreparedMastery, AMissionsBonusRunsOutBeforeThePlayersEyes) {
  USER_MASTERY_INFO& board = servers::boardOf(player(), rocket);
  board.missionValue = 9;
  board.missionID = 2;
  board.limitTime = servers().clock.now() + 20;
  start();
  openBoards();
  EXPECT_TRUE(shows("Mission bonus +3%"));
  EXPECT_TRUE(shows("@mastery_bonus_stays")) << "it can't grow";
  picture("mastery_highest_bonus");
  waitFor("Mission bonus +0%", 25);
  EXPECT_FALSE(shows("@mastery_bonus_stays"));
}

TEST_F(PreparedMastery, AllPagesOfBoardsAreAskedFor) {
  servers().replace([](servers::Player& who, const P_CG_REFRESH_MASTERY_INFO& request) {
    P_GC_REFRESH_MASTERY_INFO page;
    page.reqPageNum = request.reqPageNum;
    page.maxPageNum = 2;
    page.info[3] = {.id = request.reqPageNum + 1};
    who.send(page);
  });
  start();
  pass(1);
  EXPECT_EQ(servers().heard<P_CG_REFRESH_MASTERY_INFO>().size(), 3u);
  EXPECT_EQ(masteries().GetMastery(3).id, 3);
}

TEST_F(PreparedMastery, EveryKindFitsInKorean) {
  language = "kr";
  complete(penguin, 1002);
  complete(candy, 3001);
  start();
  openBoards("btn_tab_1");
  picture("mastery_kr_1");
  tap("btn_fragment");
  picture("mastery_kr_bag");
  EXPECT_TRUE(shows("@mastery_piece_rocket"));
  back();
  for (const std::string tab : {"3", "4", "2"}) {
    tap("btn_tab_" + tab);
    pass(0.6);
    picture("mastery_kr_" + tab);
    tap("chapter_list/btn_guide");
    picture("mastery_kr_guide_" + tab);
    back();
    pass(0.5);
  }
}

TEST_F(Mastery, EachVisitBeginsWithTheFirstTab) {
  openBoards("btn_tab_2");
  EXPECT_FALSE(sees("btn_tab_1/on"));
  go(SCENE_LOBBY);
  go(SCENE_MASTERY);
  EXPECT_TRUE(sees("btn_tab_1/on"));
}

TEST_F(Mastery, AKindWithoutAnOpenBoardIsLocked) {
  for (const MASTERY_INFO* row : tables().GetOpenMasteryTable(Define::MASTERY_TYPE::GOODS))
    edit(*row)._openDate = servers().clock.now() + 3600;
  engine::Screen::resize(1280, 576);
  openBoards("btn_tab_1");
  picture("mastery_locked_tab");
  EXPECT_TRUE(shows("@mastery_wait"));
  EXPECT_TRUE(sees("btn_tab_1/off/lock"));
  EXPECT_TRUE(sees("btn_tab_2/on"));
}

using MasteryAtRandom = RandomPlayer;

TEST_F(MasteryAtRandom, NothingBreaks) {
  go(SCENE_MASTERY);
  playAtRandom(1, 120);
}

}  // namespace

#include "net/messages/map_tuning.h"

#include <gmock/gmock.h>

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map_tuning.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "match/board/match_stage.h"
#include "missions/board/mission_manager.h"
#include "net/messages/match_board.h"
#include "net/messages/missions.h"
#include "net/messages/packet_ids.h"
#include "rules/board/rounding.h"
#include "servers/match/hosted_match.h"
#include "servers/trade.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "text/format.h"
#include "tuning/map/gui_map_tuning.h"
#include "tuning/map/tuning_state.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

namespace {

using enum Define::ITEM_TYPE::Type;

struct MapTuning : Playing {
  const USER_BLOCK_ENHANCE_INFO* block(int32_t id) { return tuning::GetBlockEnhanceInfo(id); }
  void giveLandmark(int32_t id, int32_t level = 1) {
    player().state<servers::Keepsakes>().landmarks.push_back({player().nextSeq(), id, level});
  }
};

TEST_F(MapTuning, ACityIsEnhancedUpToItsHighestLevel) {
  go(SCENE_MAP_TUNING);
  pass(1);
  picture("tuning_board");
  tap("city_2/block_ani/sprite");
  picture("choose_ability");
  tap("group_enhance_list/center");
  tap("btn_enhance");
  picture("enhance_question");
  EXPECT_TRUE(shows("Price: "));
  tap("btn_ok");
  pass(1);
  ASSERT_TRUE(block(2));
  EXPECT_EQ(block(2)->blockAbilityId, 2);
  picture("enhanced");
  for (int level = 2; level <= 5; ++level) {
    tapHurriedly(*this, sight::middleOf(the("btn_enhance")), 1.5);
    pass(0.5);
    EXPECT_EQ(block(2)->level, level) << "asked only once, and paid once";
  }
  EXPECT_TRUE(sees("btn_landmark_on"));
  picture("highest");
  tap("btn_enhance");
  EXPECT_EQ(servers().heard<P_CG_BLOCK_ENHANCE_UPGRADE>().size(), 5u);
  tap("btn_reset");
  picture("reset_question");
  EXPECT_TRUE(shows("Price: "));
  tap("btn_ok");
  pass(1);
  picture("reset");
  EXPECT_FALSE(block(2));
}

TEST_F(MapTuning, BriskTapsRaiseACityLevelByLevelAndCloseItAtOnce) {
  go(SCENE_MAP_TUNING);
  tap("city_2/block_ani/sprite");
  tap("group_enhance_list/center");
  tap("btn_enhance");
  tap("btn_ok");
  pass(1);
  const engine::Vec2 enhance = sight::middleOf(the("btn_enhance")), close = sight::middleOf(the("btn_close"));
  tapBriskly(*this, enhance, 1.8);
  EXPECT_GE(block(2)->level, 3);
  pass(1);
  tapWithoutWaiting(*this, enhance);
  tapWithoutWaiting(*this, close);
  pass(1);
  EXPECT_EQ(popups(), 0);
}

TEST_F(MapTuning, EachOfSomeSteadyTapsCountsUnlessItOvertakesTheAnswer) {
  go(SCENE_MAP_TUNING);
  tap("city_2/block_ani/sprite");
  tap("group_enhance_list/center");
  tap("btn_enhance");
  tap("btn_ok");
  pass(1);
  const auto tapThrice = [this] { tapAgainAndAgain(*this, sight::middleOf(the("btn_enhance")), 1.5, 0.4); };
  servers().delay<P_CG_BLOCK_ENHANCE_UPGRADE>(0.9);
  tapThrice();
  pass(1);
  EXPECT_EQ(block(2)->level, 2) << "the second was in vain, and the third came right after the answer";
  servers().delay<P_CG_BLOCK_ENHANCE_UPGRADE>(0.3);
  tapThrice();
  pass(1);
  EXPECT_EQ(block(2)->level, 5);
}

TEST_F(MapTuning, TheSeasonsEndTakesAwayTheCityThatIsLookedAt) {
  go(SCENE_MAP_TUNING);
  tap("city_3/block_ani/sprite");
  pass(0.5);
  EXPECT_TRUE(shows("Level. 5"));
  player().equip.blockEnhanceInfo = {};
  tuning::season().endTime = servers().clock.now();
  waitFor("Level. 0");
  pass(1);
  picture("next_season");
  tap("group_enhance_list/right");
  tap("btn_enhance");
  tap("btn_ok");
  waitFor("Level. 1");
  tap("btn_close");
  EXPECT_EQ(textOf("Label_Level"), "Lv. 1");
  tap("city_3/block_ani/sprite");
  tuning::season().endTime = servers().clock.now() + 3;
  tap("btn_reset");
  pass(4);
  picture("reset_of_a_past_season");
  EXPECT_TRUE(shows("@tuning_season_over"));
  EXPECT_FALSE(sees("btn_ok"));
}

TEST_F(MapTuning, TheBoardStaysInViewWhenTheWindowIsResized) {
  const auto place = [&](const char* name) { return sight::middleOf(the(name)); };
  go(SCENE_MAP_TUNING);
  pass(1);
  for (const int width : {1700, 960}) {
    engine::Screen::resize(width, 720);
    pass(0.2);
    picture("board_" + std::to_string(width));
    const engine::Vec2 city = place("city_2/block_ani/char_mount"), sign = place("buff_Info");
    go(SCENE_LOBBY);
    go(SCENE_MAP_TUNING);
    pass(1);
    EXPECT_NEAR(city.y, place("city_2/block_ani/char_mount").y, 1) << width;
    EXPECT_NEAR(sign.y, place("buff_Info").y, 1) << width;
  }
}

TEST_F(MapTuning, ALandmarkIsDrawnGrowsAndIsPlaced) {
  go(SCENE_MAP_TUNING);
  tap("btn_gacha");
  EXPECT_EQ(textOf("1_button/btn_gacha/price/label"), "12/1") << "tickets";
  picture("draws");
  tap("2_button");
  EXPECT_TRUE(shows("Price: Landmark Ticket x10"));
  tap("btn_ok");
  pass(1.5);
  picture("direction");
  waitFor("You have drawn");
  pass(2);
  picture("drawn");
  EXPECT_EQ(servers::amountOf(player(), ITEM_TYPE_LANDMARK_TICKET), 2);
  tap("btn_confirm");
  tap("btn_close");

  // A mail has brought the landmark that was drawn. The account owns the windmill as well.
  tap("btn_landmark");
  picture("landmarks");
  tap({"MAPTUNING_LANDMARK_LIST", "Windmill"});
  picture("windmill");
  tap("btn_level_up");
  picture("level_up_question");
  tap("btn_ok");
  pass(1);
  tap("btn_level_up");
  pass(1);
  EXPECT_TRUE(shows("Lv.3"));
  tap("btn_breakthrough");
  tap("btn_ok");
  pass(4);
  picture("broken_through");
  tap("btn_equip");
  pass(1);
  picture("placing");
  tap("city_4/block_ani/sprite");
  pass(1);
  EXPECT_EQ(servers().heard<P_CG_ENHANCED_LANDMARK_EQUIP>().size(), 0u)
      << "that city is below its highest level";
  tap("city_3/block_ani/sprite");
  pass(1);
  ASSERT_TRUE(block(4));
  EXPECT_EQ(block(4)->landmarkId, 11);
  EXPECT_EQ(block(4)->landmarkLevel, 3);
  picture("placed");

  // The city's popup leads to its landmark, which stays in the city after a breakthrough.
  tap("city_3/block_ani/sprite");
  tap("btn_landmark_on");
  pass(0.5);
  EXPECT_TRUE(sees("btn_unequip"));
  tap("btn_breakthrough");
  tap("btn_ok");
  pass(4);
  EXPECT_EQ(block(4)->landmarkId, 12);
  tap("ascension2");
  pass(0.3);
  picture("of_a_city");
  tap("btn_unequip");
  tap("btn_ok");
  pass(0.5);
  EXPECT_EQ(block(4)->landmarkId, 0);
  EXPECT_TRUE(canTap("btn_equip"));
}

TEST_F(MapTuning, TheLandmarkThatIsPromisedComesByMailAndFindsItsCity) {
  go(SCENE_MAP_TUNING);
  tap("btn_gacha");
  for (int draws = 0; draws < 3; ++draws) {
    tap("2_button");
    tap("btn_ok");
    pass(0.5);
    if (!shows("You have drawn")) back();  // skips the show
    waitFor("You have drawn");
    tap("btn_confirm");
  }
  tap("btn_close");
  open(PopupType::MAIL);
  tap("btn_all");
  pass(3);
  while (popups() > 0) {
    back();
    pass(0.5);
  }
  tap("btn_landmark");
  tap({"MAPTUNING_LANDMARK_LIST", "Castle"});
  tap("btn_equip");
  pass(0.5);
  tap("city_3/block_ani/sprite");
  pass(1);
  EXPECT_EQ(block(4)->landmarkId, 50);
  picture("castle");
}

struct MapTuningInKorean : MapTuning {
  MapTuningInKorean() { language = "kr"; }
};

TEST_F(MapTuningInKorean, EveryPageFits) {
  go(SCENE_MAP_TUNING);
  tap("title_title/btn_guide");
  pass(0.3);
  picture("kr_guide");
  for (int step = 0; step < 3; ++step) tap("guide/bg");
  tap("AnchorTopRight/btn_guide");
  picture("kr_how");
  tap("btn_close");
  tap("city_2/block_ani/sprite");
  picture("kr_city");
  tap("btn_close");
  tap("btn_landmark");
  tap("icon_info");
  picture("kr_landmark_guide");
  back();
  tap({"MAPTUNING_LANDMARK_LIST", "풍차"});
  picture("kr_landmarks");
  tap("main/btn_close");
  tap("btn_gacha");
  picture("kr_draws");
  tap("icon_info");
  picture("kr_draw_guide");
  back();
  tap("tab_brick_shop");
  tap("tab_piece_sell");
  picture("kr_pieces");
  tap("btn_close");
  tap("btn_mission");
  picture("kr_missions");
}

struct MapTuningOfAHoarder : MapTuning {
  MapTuningOfAHoarder() { account = servers::AccountKind::hoarder; }
};

TEST_F(MapTuningOfAHoarder, EveryPageFits) {
  go(SCENE_MAP_TUNING);
  pass(0.5);
  picture("hoarder_board");
  tap("city_3/block_ani/sprite");
  picture("hoarder_city");
  tap("btn_close");
  tap("btn_landmark");
  picture("hoarder_landmarks");
  tap("main/btn_close");
  tap("btn_gacha");
  picture("hoarder_draws");
  tap("tab_brick_shop");
  picture("hoarder_packages");
  tap("tab_piece_sell");
  picture("hoarder_pieces");
}

TEST_F(MapTuning, EnhancedCitiesAndLandmarksWorkInTheNextMatch) {
  size_t slot = 0;
  for (const BLOCK_ENHANCE_LEVEL_EXP& row : tables().BlockEnhanceLevelInfos)  // whichever comes first
    player().equip.blockEnhanceInfo[slot++] = {
        .blockId = row._blockId, .level = 5, .blockAbilityId = 1, .landmarkId = 10, .landmarkLevel = 10};
  servers().options.dealsCards = false;  // nothing else changes the city
  go(SCENE_CHANNEL);
  tap("btn_03");
  tap("btn_start");
  waitUntil([&] { return servers::HostedMatch::of(player()); });
  const auto match = servers::HostedMatch::of(player());
  waitUntil([&] { return scene() == SCENE_GAME && match->waiting() == BoardRules::Waiting::roll; }, 90);
  match->setAutoPlay(player(), true);
  const auto isMine = [&](const Block& block) {
    return block.GetOwner() == player().id && block.GetBlockType() == Block::BT_DEAL;
  };
  waitUntil([&] { return std::ranges::any_of(match->Board(), isMine); }, 120);
  const Block& city = *std::ranges::find_if(match->Board(), isMine);
  const int32_t id = city.GetId();
  const auto& main = *world().findComponent<ingame_main>();
  waitUntil([&] { return main.ExpectBlock(id).Owner() == player().id; }, 60);
  EXPECT_EQ(match->tollOf(city), util::GetMoneyFromDoubleType(double(city.plainToll()) * 1.3));
  EXPECT_EQ(match->tollOf(city), main.GetBlockCurrentToll(&main.ExpectBlock(id))) << "both reckon alike";

  const_cast<Block&>(city).SetGrade(city.highestGrade());
  P_GC_GET_BLOCK grown;
  grown.playerID = player().id;
  grown.currentBlockID = grown.blockID = id;
  grown.grade = city.highestGrade();
  player().send(grown);
  const auto region = main.object().get<MatchStage>()->GetRegion(id);
  waitUntil([&] { return region->findDeep("ENHANCED_LANDMARK").alive(); }, 60);
  pass(14);
  EXPECT_EQ(main.ExpectBlock(id).Grade(), city.GetGrade());
  picture("in_the_match");

  // A landmark of the highest level takes effect in its owner's next turn.
  const auto works = [&] {
    return main.ExpectBlock(id).GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_LM_INCREASE_BLOCK_TOLL);
  };
  waitUntil(works, 90);
  EXPECT_EQ(match->tollOf(city), main.GetBlockCurrentToll(&main.ExpectBlock(id)));
  picture("landmark_at_work");
}

TEST_F(MapTuning, ARefusalOrALostConnectionLeavesNothingLocked) {
  go(SCENE_MAP_TUNING);
  tap("city_2/block_ani/sprite");
  servers().refuse<P_CG_BLOCK_ENHANCE_UPGRADE>(PACKET_ERROR_CODE::ERROR_MAPTUNING_BLOCK_ENHANCE_UPGRADE);
  tap("btn_enhance");
  tap("btn_ok");
  pass(1);
  EXPECT_FALSE(block(2));
  EXPECT_EQ(inventory().GetOtherItemCount(ITEM_TYPE_BLOCK_PIECE, 0), 900);
  picture("tuning_refused");
  servers().restore();
  pass(3);
  tap("btn_enhance");
  pass(1);
  EXPECT_TRUE(block(2));
  tap("btn_close");
  tap("btn_gacha");
  servers().delay<P_CG_ENHANCED_LANDMARK_BUY>(servers::Servers::forever);
  tap("1_button");
  tap("btn_ok");
  servers().cut();
  waitFor("The connection was lost");
  EXPECT_TRUE(canTap("OK"));
}

TEST_F(MapTuning, AnAbilityThatNoTableKnowsClosesTheCity) {
  servers().replace([](servers::Player& player, const P_CG_BLOCK_ENHANCE_UPGRADE& request) {
    P_GC_BLOCK_ENHANCE_UPGRADE reply;
    reply.info = {.blockId = request._blockId, .level = 1, .blockAbilityId = 99};
    reply.walletInfo = player.wallet;
    player.send(reply);
  });
  go(SCENE_MAP_TUNING);
  tap("city_2/block_ani/sprite");
  tap("btn_enhance");
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(shows("select block current abilityid 99 info not found"));
  EXPECT_EQ(popups(), 0);
}

TEST_F(MapTuning, LandmarksAreNoLongerNewOnceTheyWereSeenFromTheirCity) {
  go(SCENE_MAP_TUNING);
  pass(0.5);
  EXPECT_TRUE(sees("btn_landmark/new"));
  tap("city_3/block_ani/sprite");
  tap("btn_landmark_on");
  tap("main/btn_close");
  pass(0.5);
  EXPECT_FALSE(sees("btn_landmark/new"));
}

TEST_F(MapTuning, TheBackKeyEndsThePlacingAndStaysAtTheBoard) {
  go(SCENE_MAP_TUNING);
  pass(0.5);
  tap("btn_landmark");
  tap({"MAPTUNING_LANDMARK_LIST", "Windmill"});
  tap("btn_equip");
  pass(0.5);
  back();
  pass(0.5);
  EXPECT_TRUE(canTap("btn_landmark"));
}

TEST_F(MapTuning, PiecesBecomeBricksAndThoseBuyPackages) {
  go(SCENE_MAP_TUNING);
  tap("btn_gacha");
  tap("tab_piece_sell");
  pass(0.5);
  picture("pieces");
  tap({"ITEM_LANDMARKPIECE_LIST", "Lighthouse Piece"});
  tap({"ITEM_LANDMARKPIECE_LIST", "Windmill Piece"});
  tap("btn_minus");
  tap("btn_minus");
  picture("chosen_pieces");
  tap("btn_sell/btn_sell");
  picture("sale_question");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(inventory().GetOtherItemCount(ITEM_TYPE_LANDMARK_BRICK, -1), 350 + (12 + 38) * 5);
  tap("btn_able_enchant");
  pass(0.5);
  picture("spare_pieces");
  EXPECT_FALSE(shows("Windmill Piece")) << "the Windmill's next breakthroughs take them";
  tap("tab_brick_shop");
  pass(0.5);
  picture("packages");
  tap({"btn_purchase", "City Piece x50"});
  tap("btn_ok");
  pass(1);
  picture("package_bought");
  EXPECT_LT(inventory().GetOtherItemCount(ITEM_TYPE_LANDMARK_BRICK, -1), 350 + (12 + 38) * 5);
}

TEST_F(MapTuning, ALandmarkIsBoughtOnceAndNotByWhoOwnsIt) {
  servers::grant(player(), ITEM_TYPE_LANDMARK_BRICK, 3000);
  restart();
  go(SCENE_MAP_TUNING);
  tap("btn_gacha");
  tap("tab_brick_shop");
  giveLandmark(50);
  tap({"btn_purchase", "Castle"});
  tap("btn_ok");
  picture("landmark_refused");
  EXPECT_TRUE(shows("@ERROR_BUY_BRICK_MALL"));
  player().state<servers::Keepsakes>().landmarks.pop_back();
  tap({"btn_purchase", "Castle"});
  tap("btn_ok");
  tap("OK");
  scrollTo("group_brickstore/Scroll View", {"btn_purchase", "Castle"});
  tap({"btn_purchase", "Castle"});
  EXPECT_TRUE(shows("@s_expedition_buycount_over"));
  EXPECT_EQ(servers::amountOf(player(), ITEM_TYPE_LANDMARK_BRICK), 350 + 3000 - 1500);
}

TEST_F(MapTuning, ASeasonThatIsToldAgainDisturbsNoChoice) {
  const auto tellAgain = [this] {
    net::send(P_CG_REFRESH_BLOCK_ENHANCE_INFO());
    net::send(P_CG_REFRESH_BLOCK_ENHANCE_SCHEDULE());
    pass(1);
  };
  go(SCENE_MAP_TUNING);
  tap("btn_gacha");
  tap("tab_piece_sell");
  pass(0.5);
  tap({"ITEM_LANDMARKPIECE_LIST", "Lighthouse Piece"});
  tellAgain();
  EXPECT_FALSE(sees("btn_sell/dim"));
  tap("btn_close");
  tap("btn_landmark");
  tap({"MAPTUNING_LANDMARK_LIST", "Windmill"});
  tap("btn_equip");
  pass(0.5);
  tellAgain();
  EXPECT_FALSE(sees("btn_landmark")) << "its city is still to be chosen";
}

TEST_F(MapTuning, MoreStacksAreSoldThanARequestTakesUntilOneIsRefused) {
  constexpr int64_t firstCount = 21, lastCount = 31;
  for (int64_t count = firstCount; count <= lastCount; ++count)
    player().state<servers::Keepsakes>().others.push_back(
        {.seq = player().nextSeq(), .itemtype = ITEM_TYPE_LANDMARK_PIECE, .iteminfo_ID = 1, .value = count});
  restart();
  go(SCENE_MAP_TUNING);
  tap("btn_gacha");
  tap("tab_piece_sell");
  for (int64_t count = firstCount; count <= lastCount; ++count) {
    const Thing row{"ITEM_LANDMARKPIECE_LIST", text::format("{0}/{0}", count)};
    tap(row);
    if (count % 4 == 1) dragBy(row, {0, 200});  // the last one of its line
  }
  servers().delay<P_CG_ENHANCED_LANDMARK_PIECE_SELL>(1);
  tap("btn_sell/btn_sell");
  servers().clock.after(2, [this] {  // between the two answers
    servers().refuse<P_CG_ENHANCED_LANDMARK_PIECE_SELL>(
        PACKET_ERROR_CODE::ERROR_MAPTUNING_LANDMARK_PIECE_SELL);
  });
  tap("btn_ok");
  waitFor("The pieces could not be sold");
  picture("refused_sale");
  EXPECT_TRUE(shows("31/31"));
  EXPECT_FALSE(shows("30/30"));
  EXPECT_TRUE(sees("btn_sell/dim")) << "it is chosen anew";
}

TEST_F(MapTuning, MissionsAreClaimedByWeekAndDay) {
  go(SCENE_MAP_TUNING);
  tap("btn_mission");
  pass(0.5);
  EXPECT_TRUE(shows("Week 2"));
  picture("tuning_missions");
  tap({"background", "Log in"});
  pass(0.5);
  EXPECT_FALSE(shows("Log in"));
  tap("btn_tab_5day");
  EXPECT_TRUE(shows("Opens in 3d"));
  picture("locked_day");
  tap("btn_weekly_list");
  pass(0.2);
  picture("weeks");
  tap("week_1");
  tap("btn_recieve_all");
  waitUntil([this] { return !sees("btn_recieve_all/on"); }, 30);
  EXPECT_EQ(servers().heard<P_CG_REWARD_USER_RESERVED_MISSION>().size(), 9u * 2) << "of nine days, two each";
  picture("all_received");
  const int64_t tomorrow = servers().clock.now() + TimeManager::DAY_SEC;
  servers().clock.set(tomorrow);
  TimeManager::SetUTCStandard(tomorrow);
  pass(2);
  tap("btn_tab_2day");
  EXPECT_TRUE(sees("btn_recieve_all/on")) << "the next day has begun";
}

TEST_F(MapTuning, AMissionThatIsRefusedHoldsUpNoOther) {
  go(SCENE_MAP_TUNING);
  tap("btn_mission");
  pass(0.5);
  servers().refuse<P_CG_REWARD_USER_RESERVED_MISSION>(PACKET_ERROR_CODE::ERROR_RECEIVE_MISSION_REWARD);
  tap("btn_recieve_all");
  pass(20);
  EXPECT_EQ(servers().heard<P_CG_REWARD_USER_RESERVED_MISSION>().size(), 9u * 2);
}

TEST_F(MapTuning, WhoHasRewardsLeftIsToldOnTheLastDay) {
  const int64_t end = missionManager().end_time(*missionManager().GetPeriodWeeksMainMission());
  servers().clock.set(end - 7200);
  TimeManager::SetUTCStandard(end - 7200);
  waitFor("@tuning_rewards_at_stake", 20);
  pass(0.5);
  picture("tuning_rewards_at_stake");
  tap("btn_ok");
  waitUntil([this] { return sees("btn_recieve_all/on"); });
  pass(0.5);
  picture("tuning_rewards_taken");
  back();
  servers().delay<P_CG_USER_RESERVED_MISSION_LIST>(2);
  NetworkProcess::Send_CG_USER_MISSION_LIST(-1, -1);
  pass(10);
  EXPECT_EQ(popups(), 0) << "the same missions, loaded anew";
}

}  // namespace

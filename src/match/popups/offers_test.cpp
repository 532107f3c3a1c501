// Offers and ways out, in front of a game server.
#include "core/game_state.h"
#include "data/records/effect_types.h"
#include "data/records/play_type_category.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "items/cards/large_card.h"
#include "items/goods_rows/small_goods.h"
#include "match/core/match_holds.h"
#include "match/core/story_match.h"
#include "match/pieces/alert_control.h"
#include "match/popups/bankrupt_cause.h"
#include "match/popups/cross_block_popup.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "match/popups/popup_openers.h"
#include "match/popups/result_popup.h"
#include "match/script/test_script.h"
#include "rules/play_rules.h"
#include "text/string_manager.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Type = Define::PLAY_TYPE;
using TYPE = INGAME_POPUP_TYPE;

struct OfferPopups : ScriptedMatch {
  void beginIn(int32_t playType, const std::string& more = "") {
    begin("room playType=" + std::to_string(playType) + " " + more);
    requests();
  }
  ingame_popup_manager& popups() const { return ingame_popup_manager::of(main()); }
  std::string labelOf(std::string_view name, std::string_view path = "") const {
    const auto place = shown(name, path);
    return place ? place->inChildren<widget::Label>()->text() : "hidden";
  }
  static constexpr int32_t ranked = Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_PRO;
};

TEST_F(OfferPopups, CountTheLoansOfWhoBorrows) {
  beginIn(ranked,
          "\nmap maxLoanCount=3\nseat 1 _loanCount=2\nGIVE_TURN toId=2 remainedCycle=20\n"
          "LOAN playerID=1 amount=5000000 causeValue=-1\nwait 1.5");
  EXPECT_EQ(labelOf("laon_text_title"), "Loans left: 1");
  picture("loan");
}

TEST_F(OfferPopups, LendAtTheBlockThatTakesTheMoney) {
  beginIn(ranked, "\nGIVE_TURN toId=1 remainedCycle=9\nLOAN playerID=1 amount=5000000 causeValue=2\nwait 1");
  EXPECT_FALSE(popups().IsPopupOpen());
  play("MOVE_FORWARD playerID=1 step=4 fakeStep=4 causeType=-1\nwait 1");
  EXPECT_TRUE(popups().GetActivePopup(TYPE::LOAN));
  picture("loan_on_the_way");
  popups().CurPopupObject()->Ok(), pass(1);
  EXPECT_THAT(requests(), ElementsAre(testing::HasSubstr("CG_LOAN _useLoan=1")));
}

TEST_F(OfferPopups, DrawWhatIsTakenOver) {
  beginIn(ranked, "\nblock 4 owner=2 grade=3\nBUYOUT playerID=1 blockId=4\nwait 0.5");
  EXPECT_EQ(shown("stand", "picture")->get<widget::Sprite>()->name(), "landmark_blue");
  picture("take_over");
}

TEST_F(OfferPopups, StayAwayWhenTheServerHasGoneOnMeanwhile) {
  begin("block 4 owner=2 grade=1\nGIVE_TURN playerID=2 toId=1 remainedCycle=9");
  for (const bool goesOn : {false, true}) {
    send(std::string("BUYOUT playerID=1 blockId=4\nSELECT_PRISON_BREAK_WAY playerID=1 breakCharge=5") +
         (goesOn ? "\nGIVE_TURN playerID=1 toId=2 remainedCycle=9" : ""));
    pass(1);
    ASSERT_EQ(popups().CurPopupType(), INGAME_POPUP_TYPE::ACQUIRING);
    popups().CurPopupObject()->SimpleCancel();
    settle();
    pass(1);
    EXPECT_EQ(popups().CurPopupType() == INGAME_POPUP_TYPE::PRISON_BREAK, !goesOn);
    if (popups().CurPopupObject()) popups().CurPopupObject()->SimpleCancel();
    pass(1);
  }
}

TEST_F(OfferPopups, PutThePanelBackHoweverABetEnds) {
  beginIn(ranked, "\nmap blockBettingType=2\nblock 4 owner=1 grade=2");
  const auto hud = stage().GetHUD(1);
  const engine::Vec3 home = hud->position();
  for (const bool isAnswered : {true, false}) {
    play("BETTING playerID=1 blockId=4 enable=true\nwait 1");
    ASSERT_TRUE(hud->get<widget::Panel>());
    const engine::Vec3 place = shown("HUD_01_position")->worldPosition();
    EXPECT_LT((hud->worldPosition() - place).length(), 0.01);
    tap("betting_button_icon_x2");
    pass(0.3);
    picture("bet_in_steps");
    if (isAnswered)
      popups().CurPopupObject()->Ok();
    else
      popups().CurPopupObject()->SimpleCancel();
    pass(1);
    EXPECT_FALSE(hud->get<widget::Panel>());
    EXPECT_NEAR(hud->position().y, home.y, 0.01);
    EXPECT_EQ(requests().size(), isAnswered ? 1u : 0u);
  }
}

struct SeenThrough : OfferPopups, testing::WithParamInterface<std::pair<int32_t, const char*>> {};

TEST_P(SeenThrough, WhileAFingerRestsOnTheMap) {
  const auto [bettingType, offer] = GetParam();
  beginIn(ranked, "\nmap blockBettingType=" + std::to_string(bettingType) + "\nblock 4 owner=1 grade=2");
  const auto alphaOf = [this](std::string_view name) { return shown(name)->get<widget::Widget>()->alpha(); };
  play(std::string(offer) + " playerID=1 blockId=4\nwait 1");
  const auto popup = popups().CurPopupObject();
  const auto map = shown("btn_map");
  ASSERT_TRUE(popup && map);
  const float backdrop = alphaOf("img_blackbox");
  const engine::Vec2 spot(engine::Camera::ofLayer(map->layer())->worldToScreen(map->worldPosition()));
  engine::Input::get().touch(0, spot, engine::TouchPhase::began);
  pass(0.5);
  EXPECT_LT(popup->object().get<widget::Panel>()->alpha(), 0.3f);
  EXPECT_LT(alphaOf("img_blackbox"), 0.1f);
  picture("offer_seen_through");
  engine::Input::get().touch(0, spot, engine::TouchPhase::ended);
  pass(0.2);
  EXPECT_EQ(popup->object().get<widget::Panel>()->alpha(), 1);
  EXPECT_EQ(alphaOf("img_blackbox"), backdrop);
}
INSTANTIATE_TEST_SUITE_P(Offers, SeenThrough,
                         testing::Values(std::pair{0, "BUYOUT"},
                                         std::pair{3, "BETTING enable=true sweetCount=1,1"},
                                         std::pair{5, "BETTING enable=true schoolCount=1,3"}));

TEST_F(OfferPopups, KeepTheTutorialsBetFromTheBackKey) {
  beginIn(ranked, "\nblock 4 owner=1 grade=2");
  for (const bool isTutorial : {false, true}) {
    global().isIngameTutorial = isTutorial;
    play("BETTING playerID=1 blockId=4 enable=true\nwait 1");
    engine::Input::get().press(engine::Key::escape);
    pass(1);
    EXPECT_EQ(bool(popups().GetActivePopup(TYPE::BETTING)), isTutorial);
  }
}

TEST_F(OfferPopups, LendTheirPanelToAnAlertUntilItGoes) {
  begin();
  const auto alerts = stage().GetCharAlert(2);
  const auto bubble = alerts->OnShowAlert("INGAME_STATUS_ALERT_LOAN");
  const auto mount = bubble->parent();
  MatchToasts::of(main()).UIAlertMoveToDepth100PanelParentAndDisableToRevert(*bubble);
  pass(0.5);
  EXPECT_EQ(bubble->parent(), popups().panel());
  alerts->Off("INGAME_STATUS_ALERT_LOAN");
  pass(1);
  EXPECT_EQ(bubble->parent(), mount);
}

TEST_F(OfferPopups, WaitForTheCrystals) {
  beginIn(ranked, "\nblock 4 owner=1 grade=2");
  main().state<MatchHolds>()._isFinishCrystalAnimation = false;
  play("BETTING playerID=1 blockId=4 enable=true\nwait 1");
  EXPECT_EQ(popups().CurPopupType(), TYPE::NONE);
  main().state<MatchHolds>()._isFinishCrystalAnimation = true;
  pass(0.2);
  EXPECT_EQ(popups().CurPopupType(), TYPE::BETTING);
}

TEST_F(OfferPopups, AddBetsUpInTheirGalaxy) {
  beginIn(ranked, "galaxyData.galaxyID=2\nblock 4 owner=1 grade=2");
  const int64_t plain = main().GetBlockCurrentToll(&block(4));
  BUFF_INFO earlier = *tables().GetBuffInfo(BUFF_TYPE::BFT_BETTING_TYPE_2);
  const auto factor = static_cast<int64_t>(earlier.value) + 3;
  earlier.value = 3;
  block(4).GetBuffControl().AddBuff(earlier);
  play("BETTING playerID=1 blockId=4 enable=true\nwait 1");
  tap("betting_button_icon_x4");
  pass(0.3);
  EXPECT_EQ(labelOf("lb_betting"), "x" + std::to_string(factor));
  EXPECT_EQ(labelOf("text_apply_toll"), StringManager::GetStringFromMoney(plain * factor, true));
  picture("bet_in_galaxy");
}

TEST_F(OfferPopups, KeepTheBoardCoveredWhenTheTimeOfTheFirstIsOver) {
  beginIn(ranked);
  popups().Show(TYPE::EXIT), pass(5);
  popups().Show(TYPE::RANK_SHIELD), pass(7);
  EXPECT_FALSE(shown("INGAME_POPUP_EXIT"));
  EXPECT_TRUE(shown("img_blackbox"));
  popups().CurPopupObject()->Cancel(), pass(1);
  EXPECT_FALSE(shown("img_blackbox"));
}

struct OpenOffer : OfferPopups, testing::WithParamInterface<const char*> {};

TEST_P(OpenOffer, EndsWithTheMatch) {
  beginIn(ranked, "\nblock 4 owner=2 grade=1\nGIVE_TURN toId=1 remainedCycle=9\n" + std::string(GetParam()) +
                      " playerID=1\nwait 1");
  ASSERT_TRUE(popups().IsWaitingDecision());
  send(
      "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 "
      "playResultInfoList[0]._isWin=true");
  pass(13);
  picture("offer_gone_with_the_match");
  EXPECT_FALSE(popups().IsPopupOpen());
  EXPECT_TRUE(shown("img_blackbox")) << "behind the result";
  EXPECT_THAT(requests(), IsEmpty());
}
INSTANTIATE_TEST_SUITE_P(Kinds, OpenOffer,
                         testing::Values("LOAN amount=5000000 causeValue=-1", "BUYOUT blockId=4",
                                         "OVER_LIMIT_BETTING"));

TEST_F(OfferPopups, TakeNoBailThatHasNoPrice) {
  beginIn(
      ranked,
      "galaxyData.galaxyID=3\nSELECT_PRISON_BREAK_WAY playerID=1 breakCharge=-1 discountValue=10\nwait 1");
  EXPECT_FALSE(shown("PRISON_DISCOUNT"));
  picture("prison_without_bail");
  tap("button_galaxy_prison");
  popups().CurPopupObject()->Ok();
  pass(1);
  EXPECT_THAT(requests(), IsEmpty());
  tap("button_dice");
  pass(1);
  EXPECT_THAT(requests(), ElementsAre(testing::HasSubstr("SELECT_PRISON_BREAK_WAY")));
}

struct WayOut : OfferPopups, testing::WithParamInterface<std::pair<int32_t, bool>> {};

// The computer also fills the seats of ranked matches, which cost something to leave.
TEST_P(WayOut, IsShownOnlyAgainstTheComputerByChoice) {
  const auto [playType, isShown] = GetParam();
  beginIn(playType);
  EXPECT_EQ(shown("ai_mode_btn_exit")->childCount() > 0, isShown);
  engine::Input::get().press(engine::Key::escape);
  pass(0.5);
  EXPECT_EQ(popups().CurPopupType() == TYPE::EXIT, isShown);
}
INSTANTIATE_TEST_SUITE_P(Kinds, WayOut,
                         testing::Values(std::pair(Type::PLAY_TYPE_AI_3, true),
                                         std::pair(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_PRO_AI, false)));

TEST_F(OfferPopups, LeaveTheBoardCoveredForTheQuestionBelowThem) {
  beginIn(Type::PLAY_TYPE_AI_3, "\nblock 4 owner=2 grade=1");
  PopupOpeners::of(main()).ShowExitPopup();
  play("BUYOUT playerID=1 blockId=4\nwait 1");
  picture("offer_over_exit");
  tap("ingame_button_takeover_cancel");
  pass(1);
  EXPECT_TRUE(popups().GetActivePopup(TYPE::EXIT));
  EXPECT_TRUE(shown("img_blackbox"));
  tap("btn_cancel");
  pass(1);
  EXPECT_FALSE(shown("img_blackbox"));
}

TEST_F(OfferPopups, GiveATeamNoQuickMatch) {
  beginIn(Type::PLAY_TYPE_GRADE_TEAM_4_PRO, "\nseat 1 _isBankrup=true\nwait 1");
  tap("btn_quick_start");
  pass(0.5);
  EXPECT_EQ(popups().CurPopupType(), TYPE::NONE);
  picture("no_quick_match");
}

TEST_F(OfferPopups, LeaveForAQuickMatch) {
  beginIn(Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_PRO, "\nseat 1 _isBankrup=true\nwait 1");
  tap("btn_quick_start");
  ASSERT_EQ(popups().CurPopupType(), TYPE::QUICK_START);
  EXPECT_TRUE(shown("img_blackbox")) << "the board behind it could be touched";
  pass(0.5), picture("quick_start");
  popups().CurPopupObject()->Ok();
  pass(0.5);
  EXPECT_THAT(requests(), ElementsAre(testing::HasSubstr("EXIT_PLAY")));
}

// A match can end at a level from which on a deck has to be full.
TEST_F(OfferPopups, LeadToTheLobbyWhereTheNextMatchIsLocked) {
  begin();
  global().EquipInfo.skillList.skillList[0].seq = 0;
  global().OwnerInfo.exp = std::numeric_limits<int64_t>::max(), global()._QuickMatch.Use = true;
  util::leaveForQuickMatch();
  EXPECT_EQ(global()._nextScene, GameGlobal::SCENE::SCENE_LOBBY);
  EXPECT_FALSE(global()._QuickMatch.Use) << "it would begin with the next look at the channels";
}

TEST_F(OfferPopups, AreRefusedOnceAStoryHasItsResult) {
  gameState<StoryMatch>().isPlaying = true;
  begin();
  EXPECT_FALSE(shown("btn_story_mode_exit")) << "nobody leaves before the tutorial is done";
  global().privilegeInfo.tutorial.fill(1);
  play("anew");
  tap("btn_story_mode_exit");
  EXPECT_EQ(labelOf("text_question"), strings().GetString("story_exit_popup"));
  gameState<StoryMatch>().isResultReceived = true;
  EXPECT_FALSE(popups().Show(TYPE::QUICK_START));
}

TEST_F(OfferPopups, TellOfOthersWhoKeepTheMatchWaiting) {
  begin();
  PopupOpeners& openers = PopupOpeners::of(main());
  openers.start(openers.ShowWaitingOtherPlayerPopup());
  pass(0.8);
  EXPECT_FALSE(shown("INGAME_ALERT_WAITING_OPPONENT"));
  pass(0.5);
  EXPECT_TRUE(shown("INGAME_ALERT_WAITING_OPPONENT"));
  play("APPLY_START_ITEM\nwait 0.2");
  EXPECT_FALSE(shown("INGAME_ALERT_WAITING_OPPONENT"));
}

TEST_F(OfferPopups, LetTheToastOfTheMapGoFirst) {
  begin();
  MatchToasts& toasts = MatchToasts::of(main());
  toasts._goMapAbilityToastPopup = engine::Object::create("toast of the map");
  toasts.ShowCommonToastPopup("s1685", "s1686", 2);
  pass(1.5);
  EXPECT_FALSE(shown("INGAME_ALERT_TREASURE_ISLAND"));
  pass(0.5);
  EXPECT_TRUE(shown("INGAME_ALERT_TREASURE_ISLAND"));
}

TEST_F(OfferPopups, ShowTheCardOfWhoWouldComeIn) {
  beginIn(ranked, "\nmap maxLoanCount=3\nseat 1 characterSub[0].iteminfo_char_ID=6 characterSub[0].grade=2");
  const std::string offer = "LOAN playerID=1 amount=5000000 causeValue=-1 isTeamChangeGame=true\nwait 1";
  play(offer);
  ASSERT_TRUE(shown("INGAME_POPUP_LOAN_TEAM_CHANGE", "skillcard"));
  EXPECT_EQ(shown("skillcard", "pivot")->inChildren<ITEM_skillcard_large_list_new>()->GetInfoID(), 7);
  picture("loan_with_change");
  tap("laon_button_teamchange");
  pass(1);
  EXPECT_THAT(requests(), ElementsAre(testing::HasSubstr("LOAN")));

  player(1).EquipInfo().characterSub[0].grade = 0;  // too low for its skill
  play(offer);
  EXPECT_FALSE(shown("INGAME_POPUP_LOAN_TEAM_CHANGE", "skillcard"));
}

TEST_F(OfferPopups, ShowTheCardOrTheGoodsThatBroughtAPlayerDown) {
  beginIn(Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_PRO,
          "\nseat 1 _isBankrup=true _bankruptCauseType=5001 _bankruptCauseID=2\nwait 2");
  const auto panel = shown("popup_lose_cause");
  ASSERT_TRUE(panel);
  EXPECT_EQ(panel->inChildren<ITEM_goods_small_list>()->_goods()->_id(), 2);
  picture("brought_down_by_goods");
  tap("btn_detail"), pass(0.5), picture("goods_in_the_match");
  tap("btn_ok"), pass(0.5);
  EXPECT_FALSE(shown("btn_1set"));

  auto& cause = *panel->get<popup_bankrupt_cause>();
  cause.Show(999, 7);
  pass(0.5);
  EXPECT_EQ(panel->inChildren<ITEM_skillcard_large_list_new>()->GetInfoID(), 7);
  EXPECT_FALSE(shown("goods_pivot"));
  const float in = panel->find("pivot")->position().x;
  tap("skillcard_pivot");  // the card lets it through
  pass(0.5);
  EXPECT_GT(panel->find("pivot")->position().x, in + 200);

  for (const auto& [type, id] : {std::pair(1000, 7), {5, -1}, {5, 987'654}, {5001, 987'654}, {100'000, 2}}) {
    cause.Show(type, id);
    EXPECT_FALSE(panel->active()) << type << ' ' << id;
  }
  errors();  // of the card that no table knows
}

TEST_F(OfferPopups, LeaveWithTheShieldOnceItsToastHasBeenRead) {
  beginIn(Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_PRO, "\nseat 1 _isBankrup=true ladder_point=500\nwait 1");
  main().PreRankpointLadder = 500, main().LoseRankpointLadder = 120;
  global().WalletInfo.cash_value = 1000;
  tap("btn_exit", "main/btn_exit");
  pass(0.5);
  picture("exit_ranked");
  tap("btn_lp");
  pass(0.5);
  picture("rank_shield");
  for (int twice = 0; twice < 2; ++twice) tap("shield_button_buy");
  pass(0.5);
  picture("rank_shield_bought");
  EXPECT_THAT(requests(), IsEmpty());
  pass(5);
  EXPECT_THAT(requests(),
              ElementsAre(testing::AllOf(testing::HasSubstr("EXIT_PLAY"), testing::HasSubstr("Shield"))));
}

TEST_F(OfferPopups, DropAToastWhileTheCardsOfATieAreDrawn) {
  begin();
  ASSERT_TRUE(popups().ShowFresh(TYPE::DRAW));
  MatchToasts::of(main()).ShowCommonToastPopup("s1685", "s1686", 2);
  pass(0.5);
  EXPECT_FALSE(shown("INGAME_ALERT_TREASURE_ISLAND"));
}

TEST_F(OfferPopups, TellWhatEveryCrossingBrings) {
  beginIn(ranked);
  engine::assets::recordMissing(true);
  auto* popup = popups().Show<popup_cross_block>(TYPE::LUCKY_CROSS_BLOCK);
  ASSERT_TRUE(popup);
  using Block = BoardBlock;
  for (const int32_t blockType :
       {Block::BT_GET_ACQUIRING, Block::BT_GET_BLOCK, Block::BT_LOTTO, Block::BT_GO_TAX,
        Block::BT_DONATE_BLOCK, Block::BT_TORNADO, Block::BT_GO_START, Block::BT_GUN_SALUTE,
        Block::BT_PANDORA_BOX, Block::BT_ROBBERY, Block::BT_GO_TAROT, Block::BT_GO_SPECIAL_BLOCK,
        Block::BT_GET_BLOCK_BY_COUNT})
    for (const bool enable : {false, true}) {
      popup->Show(blockType, enable);
      for (const char* line : {"main/text_title", "main/text_sub"})  // no key, and nothing left to fill in
        EXPECT_THAT(labelOf("INGAME_POPUP_LUCKY_ROAD", line), testing::MatchesRegex("[A-Z][a-z]*[ '][^_{]*"))
            << blockType;
    }
  pass(0.5);
  EXPECT_THAT(engine::assets::missing(), testing::Not(testing::Contains(testing::HasSubstr("Voice"))));
  engine::assets::recordMissing(false);
  picture("crossing");
  pass(4);
  EXPECT_FALSE(shown("INGAME_POPUP_LUCKY_ROAD"));
  EXPECT_EQ(popups().CurPopupType(), TYPE::NONE);
}

TEST_F(OfferPopups, NameAFeeInEveryKindOfMatch) {
  for (int32_t playType = 0; playType < Type::PLAY_TYPE_TERMINATE; ++playType) {
    const PlayTypeCategory* kind = PlayTypeCategory::of(playType);
    if (!kind || kind->isNone) continue;
    const CHANNEL_GRADE_INFO* row = tables().GetChannelGradeInfo(playType);
    EXPECT_TRUE(row && row->bettingPrice[0] > 0 && row->maxuser == kind->maxUserCount) << playType;
  }
}

TEST_F(OfferPopups, TakeNoPointsFromWhoHadNone) {
  beginIn(ranked);
  main().PreRankpointLadder = 0;
  play(
      "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 "
      "playResultInfoList[0]._ladderpoint=-20\nwait 1");
  EXPECT_EQ(labelOf("icon_LP", "text"), "0LP");
  EXPECT_FALSE(shown("btn_lp"));
}

TEST_F(OfferPopups, KeepAResultWhoseTimeIsOverUntilTheShieldIsDecided) {
  beginIn(Type::PLAY_TYPE_MATCHUP_ARENA_INDIVIDUAL);
  main().PreRankpointLadder = 500;
  play(
      "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 "
      "playResultInfoList[0]._ladderpoint=-20\nwait 1");
  tap("btn_lp");
  pass(8);
  ASSERT_TRUE(popups().GetActivePopup(TYPE::RANK_SHIELD));
  EXPECT_TRUE(world.findComponent<popup_result>());
  popups().CurPopupObject()->Cancel();
  pass(1);
  EXPECT_NE(global().currentScene, GameGlobal::SCENE::SCENE_GAME);
}

TEST_F(OfferPopups, TellAWinningTeamItsExtrasInPlainWords) {
  beginIn(Type::PLAY_TYPE_GRADE_TEAM_4_PRO);
  play(
      "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 playResultInfoList[0]._isWin=true "
      "playResultInfoList[0]._isBreakThroughVey=true playResultInfoList[0]._breakThroughVey=12000000 "
      "playResultInfoList[1]._playerId=3 playResultInfoList[1]._bettingVey=9000000 "
      "playResultInfoList[2]._playerId=2 playResultInfoList[2]._bettingVey=4000000\nwait 1");
  EXPECT_EQ(labelOf("text_loan_player"), "Your partner bet 4M");
  EXPECT_THAT(labelOf("frame_win", "text_vey"), testing::StartsWith("12M"));
}

TEST_F(OfferPopups, StampABestBlowOnTheSeasonsMap) {
  beginIn(ranked,
          "mapID=4\nGAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 "
          "playResultInfoList[0]._isWin=true playResultInfoList[0]._damageVey=9000000 "
          "playResultInfoList[1]._playerId=2\nwait 2");
  EXPECT_TRUE(shown("ICON_STAMP_BESTBLOW") && shown("bestblow"));
  picture("result_best_blow");
}

TEST_F(OfferPopups, TellWhoHasLostWhatDidItAndWhereToGrow) {
  beginIn(ranked,
          "\nseat 1 ladder_point=50 _bankruptCauseType=5 _bankruptCauseID=1\n"
          "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 "
          "playResultInfoList[0]._ladderpoint=-20 "
          "playResultInfoList[0]._originalVey=9000000 playResultInfoList[1]._playerId=2 "
          "playResultInfoList[1]._isWin=true\nwait 2");
  const auto result = world.findComponent<popup_result>();
  ASSERT_TRUE(result);
  EXPECT_TRUE(result->object().find("AnchorRight/popup_lose_cause")->active());
  picture("result_lost");
  tap("stronger", "dice");
  using SCENE = GameGlobal::SCENE;
  EXPECT_EQ(global().currentScene,
            engine::ComponentType::find("DiceSceneMessage") ? SCENE::SCENE_DICE : SCENE::SCENE_LOBBY);
}

}  // namespace

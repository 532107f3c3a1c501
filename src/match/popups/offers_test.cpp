// Offers and ways out, in front of a game server.
#include "app/lobby_state.h"
#include "core/game_state.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "items/cards/large_card.h"
#include "match/core/match_holds.h"
#include "match/core/story_match.h"
#include "match/pieces/alert_control.h"
#include "match/popups/block_info.h"
#include "match/popups/popup_openers.h"
#include "match/popups/test_popups.h"
#include "rules/play_rules.h"
#include "text/bitmap_money.h"
#include "text/format.h"
#include "text/string_manager.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Type = Define::PLAY_TYPE;
using TYPE = INGAME_POPUP_TYPE;

struct OfferPopups : ScriptedPopups {};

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
  popups().CurPopupObject()->Ok();
  pass(1);
  EXPECT_THAT(requests(), ElementsAre(testing::HasSubstr("CG_LOAN _useLoan=1")));
}

TEST_F(OfferPopups, LendAlsoWhereThePieceDoesNotComeByAnyMore) {
  beginIn(ranked, "\nGIVE_TURN toId=1 remainedCycle=9\nLOAN playerID=1 amount=5000000 causeValue=0\nwait 3");
  EXPECT_TRUE(popups().GetActivePopup(TYPE::LOAN));
}

TEST_F(OfferPopups, LendOnceTheTollHasBeenSeenToEmptyThePurse) {
  beginIn(ranked, "\nseat 1 _playMoney=8000000\nGIVE_TURN toId=1 remainedCycle=9");
  send(
      "PAY_TOLL playerID=1 toId=2 fromBeforeMoney=8000000 toBeforeMoney=10000000 amount=19000000\n"
      "LOAN playerID=1 amount=5000000 causeValue=-1");
  ASSERT_TRUE(passUntil([this] { return popups().GetActivePopup(TYPE::LOAN).alive(); }, 12));
  pass(0.5);
  picture("loan_for_a_toll");
  const engine::Object& own = *stage().GetHUD(1);
  const auto says = [&](const char* path) { return own.find(path)->get<widget::Label>()->text(); };
  EXPECT_EQ(says("main/txt_money"), text::bitmapMoney(0));
  EXPECT_EQ(says("main/txt_vey"), text::bitmapMoney(player(1).VeyMoney));
  EXPECT_FALSE(own.find("move_vey")->active()) << "it would tell the same once more";
}

TEST_F(OfferPopups, LendAfterAFewSecondsHoweverMuchHasBeenPaidBefore) {
  beginIn(ranked, "\nGIVE_TURN toId=1 remainedCycle=9");
  for (int payments = 0; payments < 4; ++payments)
    send("PAY_TAX playerID=1 buildingCount=1 fromBeforeMoney=10000000 curAmount=2000000");
  send("LOAN playerID=1 amount=5000000 causeValue=-1");
  EXPECT_TRUE(passUntil([this] { return popups().GetActivePopup(TYPE::LOAN).alive(); }, 6));
}

TEST_F(OfferPopups, AskAboutALoanUntilTheServerHasDecided) {
  beginIn(Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_PRO, "\nGIVE_TURN toId=1 remainedCycle=9");
  const auto ask = [this](const std::string& how) {
    play("LOAN playerID=1 amount=5000000 " + how + "\nwait 1");
  };
  ask("causeValue=-1");
  play("LOAN_RESULT playerID=2 amount=5000000\nwait 1");
  EXPECT_TRUE(popups().IsWaitingDecision());
  for (const char* how : {"causeValue=-1", "causeValue=-1 isTeamChangeGame=true", "causeValue=2"}) {
    play("LOAN_RESULT playerID=1 amount=5000000\nwait 3");
    EXPECT_FALSE(popups().IsWaitingDecision());
    ask(how);
  }
  play("PAY_TAX playerID=1 buildingCount=1 fromBeforeMoney=5000000 curAmount=5000000\nBANKRUPT playerID=1");
  pass(12);
  EXPECT_THAT(requests(), IsEmpty());
}

struct Shortage {
  int32_t playType;
  const char *toll, *loan, *paid, *question = "match_loan_ask";
};
void PrintTo(const Shortage& shortage, std::ostream* out) { *out << shortage.playType << shortage.loan; }
struct EmptyPurse : OfferPopups, testing::WithParamInterface<Shortage> {};

TEST_P(EmptyPurse, IsAskedAboutALoanWithWhatItHasPaid) {
  const auto& [playType, toll, loan, paid, question] = GetParam();
  beginIn(playType,
          "\nmap maxLoanCount=3\nseat 1 _playMoney=8000000 characterSub[0].iteminfo_char_ID=6\n"
          "GIVE_TURN toId=1 remainedCycle=9");
  send(std::string("PAY_TOLL playerID=1 toId=2 fromBeforeMoney=8000000 toBeforeMoney=10000000 amount=") +
       toll + "\nLOAN playerID=1 amount=5000000 causeValue=-1" + loan);
  ASSERT_TRUE(passUntil([this] { return popups().IsWaitingDecision(); }, 12));
  pass(0.5);
  picture("loan_after_payment");
  EXPECT_EQ(labelOf("paid"), paid);
  EXPECT_TRUE(reads(strings().GetString(question)));
}
constexpr const char* fromBoth = "You paid 8M in cash and 1M 400K in Vey.";
INSTANTIATE_TEST_SUITE_P(Kinds, EmptyPurse,
                         testing::Values(Shortage{ScriptedPopups::ranked, "9400000", "", fromBoth},
                                         Shortage{ScriptedPopups::ranked, "9400000", " isTeamChangeGame=true",
                                                  fromBoth, "match_change_ask"},
                                         Shortage{Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL, "9400000", "",
                                                  fromBoth, "match_loan_ask_lent"},
                                         Shortage{ScriptedPopups::ranked, "8000000", "", "hidden"},
                                         Shortage{Type::PLAY_TYPE_AI_2, "9400000", "", "hidden",
                                                  "match_loan_ask_free"}));

TEST_F(OfferPopups, DrawWhatIsTakenOver) {
  beginIn(ranked, "\nblock 4 owner=2 grade=3\nBUYOUT playerID=1 blockId=4\nwait 0.5");
  EXPECT_EQ(shown("stand", "picture")->get<widget::Sprite>()->name(), "landmark_blue");
  picture("take_over");
}

TEST_F(OfferPopups, TellWhatATakeOverBrings) {
  beginIn(
      ranked,
      "\nblock 1 owner=1 grade=1\nblock 2 owner=2 grade=1\nblock 4 owner=1 grade=1\nblock 5 owner=1 grade=1\n"
      "block 7 owner=2 grade=1\nwait 0.5");
  ASSERT_EQ(main().GetColorGroup(block(2).Group()), (std::vector{1, 2, 4, 5}));
  for (const auto& [id, factor, said] :
       {std::tuple(7, 1, "Your toll: {0}"), {2, 2, "Your toll: {0} · Completes your colour!"}}) {
    play(text::format("BUYOUT playerID=1 blockId={0}\nwait 0.5", id));
    const int64_t toll = factor * main().GetBlockCurrentToll(&block(id));
    EXPECT_TRUE(reads(text::format(said, StringManager::GetStringFromMoney(toll, false)))) << id;
    tap("ingame_button_takeover_cancel");
  }
  picture("take_over_completes");
}

TEST_F(OfferPopups, PromiseTheTollThatTheNewOwnerWillTake) {
  const std::string built = " blockEnhanceInfo[0].blockId=7 blockEnhanceInfo[0].level=5";
  beginIn(ranked, "\nseat 1" + built + " blockEnhanceInfo[0].blockAbilityId=1\nseat 2" + built +
                      " blockEnhanceInfo[0].blockAbilityId=3\nblock 7 owner=2 grade=1\nwait 0.5");
  const int64_t before = main().GetBlockCurrentToll(&block(7));
  play("BUYOUT playerID=1 blockId=7\nwait 0.5");
  const std::string promised = labelOf("gain");
  tap("ingame_button_takeover_cancel");
  play("CHANGE_BLOCK_OWNER playerID=1 blockID=7 newOwnerID=1 grade=1 causeType=-1\nwait 3");
  const int64_t toll = main().GetBlockCurrentToll(&block(7));
  EXPECT_NE(toll, before);
  EXPECT_EQ(promised, "Your toll: " + StringManager::GetStringFromMoney(toll, false));
}

TEST_F(OfferPopups, PromiseTheTollOfAResortAmongThoseOfTheNewOwner) {
  beginIn(ranked, "\nblock 3 owner=2 grade=2\nblock 9 owner=2 grade=2\nwait 0.5");
  const auto promised = [this] {
    play("BUYOUT playerID=1 blockId=3\nwait 0.5");
    const std::string toll = labelOf("gain");
    tap("ingame_button_takeover_cancel");
    pass(0.5);
    return toll;
  };
  const auto ofGrade = [this](int32_t grade) {
    return "Your toll: " + StringManager::GetStringFromMoney(main().GetBlockToll(block(3), grade), false);
  };
  EXPECT_EQ(promised(), ofGrade(1));
  play("CHANGE_BLOCK_OWNER playerID=1 blockID=9 newOwnerID=1 grade=1 causeType=-1\nwait 3");
  EXPECT_EQ(promised(), ofGrade(2));
}

struct EndingBuff : OfferPopups, testing::WithParamInterface<const char*> {};

TEST_P(EndingBuff, IsNoPartOfTheTollThatATakeOverPromises) {
  beginIn(ranked, "\nblock 7 owner=2 grade=1\nwait 0.5");
  const int64_t toll = main().GetBlockCurrentToll(&block(7));
  play(std::string("ADD_BUFF_TO_BLOCK playerID=2 triggerPlayerID=2 buffValue=2 blockID=7 ") + GetParam());
  play("wait 0.5\nBUYOUT playerID=1 blockId=7\nwait 0.5");
  ASSERT_EQ(main().GetBlockCurrentToll(&block(7)), 2 * toll);
  EXPECT_TRUE(reads("Your toll: " + StringManager::GetStringFromMoney(toll, false)));
}
INSTANTIATE_TEST_SUITE_P(FullColourAndLastTurn, EndingBuff,
                         testing::Values("buffType=7 turnCount=-1", "buffType=9 turnCount=1"));

TEST_F(OfferPopups, TellThatAFriendlyBetLeavesTheOwnVeyAlone) {
  beginIn(Type::PLAY_TYPE_FREE_INDIVIDUAL_2, "\nblock 4 owner=1 grade=3\nwait 0.5");
  play("BETTING playerID=1 blockId=4 enable=true\nwait 1");
  tap("betting_button_icon_x4");
  pass(0.5);
  picture("bet_in_a_friendly_match");
  EXPECT_TRUE(reads("Your own Vey is safe"));
}

TEST_F(OfferPopups, KeepASecondTapOnTheirAnswerFromTheBoard) {
  beginIn(ranked, "\nblock 4 owner=2 grade=3\nBUYOUT playerID=1 blockId=4\nwait 1");
  const BlockInfo& card = *main().object().get<BlockInfo>();
  tap("ingame_button_takeover_cancel");
  pass(0.3);
  tapBlock(4);
  pass(0.5);
  EXPECT_FALSE(card.IsShowBlockInfoPopup());
  tapBlock(4);
  pass(0.5);
  EXPECT_TRUE(card.IsShowBlockInfoPopup());
}

TEST_F(OfferPopups, ForACityEndWhenItsOwnerGoes) {
  beginIn(Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_PRO,
          "\nseat 2 _playMoney=500\nseat 3 _playMoney=500\nblock 4 owner=2 grade=3\n"
          "GIVE_TURN toId=1 remainedCycle=9\nBUYOUT playerID=1 blockId=4\nwait 1");
  const auto leave = [this](int id) {
    play(
        text::format("EXIT_PLAY userId={0}\nMOVE_MONEY playerID={0} fromId={0} toId=-2 fromBeforeMoney=500 "
                     "amount=500 causeType=-1\nBANKRUPT playerID={0} causeType=-1 causeID=-1\nwait 1",
                     id));
  };
  leave(3);
  EXPECT_TRUE(popups().GetActivePopup(TYPE::ACQUIRING));
  EXPECT_THAT(requests(), IsEmpty());
  leave(2);
  EXPECT_FALSE(popups().GetActivePopup(TYPE::ACQUIRING));
  EXPECT_THAT(requests(), ElementsAre("CG_BUYOUT _blockID=4"));
}

TEST_F(OfferPopups, TakeNoTapThatWasMeantForTheBoard) {
  beginIn(ranked, "\nwait 1");
  send("LOAN playerID=1 amount=5000000 causeValue=-1");
  ASSERT_TRUE(passUntil([this] { return bool(popups().GetActivePopup(TYPE::LOAN)); }));
  tap("laon_button_giveup");
  engine::Input::get().press(engine::Key::escape);
  pass(1);
  EXPECT_THAT(requests(), IsEmpty());
  tap("laon_button_giveup");
  pass(1);
  EXPECT_THAT(requests(), ElementsAre("CG_LOAN _subCharEquipIndex=-1")) << "it is refused";
}

TEST_F(OfferPopups, AskOnceMoreWhenTheBackKeyWouldMeanBankruptcy) {
  beginIn(ranked, "\nLOAN playerID=1 amount=5000000 causeValue=-1\nwait 1.5");
  const auto pressBack = [this] {
    engine::Input::get().press(engine::Key::escape);
    pass(0.6);
  };
  const auto asks = [this] { return bool(shown("COMMON_POPUP_RESIZE_YES_NO")); };
  pressBack();
  picture("loan_give_up");
  EXPECT_TRUE(asks());
  pressBack();
  EXPECT_FALSE(asks());
  EXPECT_TRUE(popups().GetActivePopup(TYPE::LOAN));
  EXPECT_THAT(requests(), IsEmpty());
  pressBack();
  tap("COMMON_POPUP_RESIZE_YES_NO", "Anchor/btn_ok");
  pass(1);
  EXPECT_FALSE(asks());
  EXPECT_THAT(requests(), ElementsAre("CG_LOAN _subCharEquipIndex=-1"));
}

TEST_F(OfferPopups, KeepATapThatComesTooLateFromTheBoard) {
  beginIn(ranked, "\nblock 4 owner=2 grade=3\nBUYOUT playerID=1 blockId=4\nwait 1");
  const BlockInfo& card = *main().object().get<BlockInfo>();
  ASSERT_TRUE(passUntil([this] { return !popups().IsPopupOpen(); }));
  tapBlock(4);
  pass(0.5);
  EXPECT_FALSE(card.IsShowBlockInfoPopup());
  tapBlock(4);
  pass(0.5);
  EXPECT_TRUE(card.IsShowBlockInfoPopup());
}

TEST_F(OfferPopups, StayAwayWhenTheServerHasGoneOnMeanwhile) {
  begin("block 4 owner=2 grade=1\nGIVE_TURN playerID=2 toId=1 remainedCycle=9");
  for (const auto& [offer, type] :
       {std::pair("SELECT_PRISON_BREAK_WAY playerID=1 breakCharge=5", TYPE::PRISON_BREAK),
        {"LOAN playerID=1 amount=5000000 causeValue=-1", TYPE::LOAN},
        {"LOAN playerID=1 amount=5000000 causeValue=99", TYPE::LOAN}})
    for (const bool goesOn : {false, true}) {
      send(std::string("BUYOUT playerID=1 blockId=4\n") + offer +
           (goesOn ? "\nGIVE_TURN playerID=1 toId=2 remainedCycle=9" : ""));
      pass(1);
      ASSERT_EQ(popups().CurPopupType(), TYPE::ACQUIRING);
      popups().CurPopupObject()->SimpleCancel();
      settle();
      pass(1);
      EXPECT_EQ(popups().CurPopupType() == type, !goesOn) << offer;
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

struct MoneyQuestion : OfferPopups, testing::WithParamInterface<const char*> {};

TEST_P(MoneyQuestion, LeavesTheOwnPurseInSight) {
  beginIn(ranked, "\nwait 1");
  const auto isBeforePopups = [this] { return bool(stage().GetHUD(1)->get<widget::Panel>()); };
  ASSERT_FALSE(isBeforePopups());
  play(std::string(GetParam()) + " playerID=1\nwait 1");
  EXPECT_TRUE(isBeforePopups());
  popups().CurPopupObject()->Cancel();
  pass(1);
  EXPECT_FALSE(isBeforePopups());
}
INSTANTIATE_TEST_SUITE_P(Kinds, MoneyQuestion,
                         testing::Values("LOAN amount=5000000 causeValue=-1",
                                         "LOAN amount=5000000 causeValue=-1 isTeamChangeGame=true",
                                         "SELECT_PRISON_BREAK_WAY breakCharge=5"));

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
    global().takeRole({.learns = isTutorial});
    play("BETTING playerID=1 blockId=4 enable=true\nwait 1");
    engine::Input::get().press(engine::Key::escape);
    pass(1);
    EXPECT_EQ(bool(popups().GetActivePopup(TYPE::BETTING)), isTutorial);
  }
}

TEST_F(OfferPopups, WaitForTheCrystals) {
  beginIn(ranked, "\nblock 4 owner=1 grade=2");
  main().notes<MatchHolds>()._isFinishCrystalAnimation = false;
  play("BETTING playerID=1 blockId=4 enable=true\nwait 1");
  EXPECT_EQ(popups().CurPopupType(), TYPE::NONE);
  main().notes<MatchHolds>()._isFinishCrystalAnimation = true;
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

TEST_F(OfferPopups, PromiseTheTollThatATunedCityWillHave) {
  beginIn(ranked,
          "\nseat 1 blockEnhanceInfo[0].blockId=4 blockEnhanceInfo[0].level=3 "
          "blockEnhanceInfo[0].blockAbilityId=1\nblock 4 owner=1 grade=2");
  const int64_t plain = block(4).GetToll(2);
  ASSERT_GT(main().GetBlockCurrentToll(&block(4)), plain);
  play("BETTING playerID=1 blockId=4 enable=true\nwait 1");
  tap("betting_button_icon_x4");
  pass(0.3);
  picture("bet_on_a_tuned_city");
  const std::string promised = labelOf("text_apply_toll");
  block(4).GetBuffControl().AddBuff(*tables().GetBuffInfo(BUFF_TYPE::BFT_BETTING_TYPE_2));
  EXPECT_EQ(promised, text::bitmapMoney(main().GetBlockCurrentToll(&block(4))));
}

TEST_F(OfferPopups, KeepTheBoardCoveredWhenTheTimeOfTheFirstIsOver) {
  beginIn(ranked);
  popups().Show(TYPE::EXIT);
  pass(5);
  popups().Show(TYPE::RANK_SHIELD);
  pass(7);
  EXPECT_FALSE(shown("INGAME_POPUP_EXIT"));
  EXPECT_TRUE(shown("img_blackbox"));
  popups().CurPopupObject()->Cancel();
  pass(1);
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
  EXPECT_TRUE(shown("btn_exit", "main/btn_exit"));
  EXPECT_FALSE(shown("btn_quick_start")) << "it would always refuse";
  PopupOpeners::of(main()).OnQuickStartBtnClick();
  pass(0.5);
  EXPECT_EQ(popups().CurPopupType(), TYPE::NONE);
  picture("no_quick_match");
}

TEST_F(OfferPopups, LeaveForAQuickMatch) {
  beginIn(Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_PRO, "\nseat 1 _isBankrup=true\nwait 1");
  tap("btn_quick_start");
  ASSERT_EQ(popups().CurPopupType(), TYPE::QUICK_START);
  EXPECT_TRUE(shown("img_blackbox")) << "the board behind it could be touched";
  pass(0.5);
  picture("quick_start");
  popups().CurPopupObject()->Ok();
  pass(0.5);
  EXPECT_THAT(requests(), ElementsAre(testing::HasSubstr("EXIT_PLAY")));
}

// A match can end at a level from which on a deck has to be full.
TEST_F(OfferPopups, LeadToTheLobbyWhereTheNextMatchIsLocked) {
  begin();
  global().ownRecords().EquipInfo.skillList.skillList[0].seq = 0;
  global().ownRecords().OwnerInfo.exp = std::numeric_limits<int64_t>::max();
  util::leaveForQuickMatch({});
  EXPECT_EQ(global()._nextScene, GameGlobal::SCENE::SCENE_LOBBY);
  EXPECT_FALSE(lobbyState()._QuickMatch) << "it would begin with the next look at the channels";
}

TEST_F(OfferPopups, AreRefusedOnceAStoryHasItsResult) {
  gameState<StoryMatch>().isPlaying = true;
  begin();
  EXPECT_FALSE(shown("btn_story_mode_exit")) << "nobody leaves before the tutorial is done";
  global().ownRecords().privilegeInfo.tutorial.fill(1);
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
  ASSERT_TRUE(passUntil([this] { return main().IsReadOk; }, 20));
  pass(1.5);
  picture("others_still_see_their_start_items");
  EXPECT_TRUE(shown("INGAME_ALERT_WAITING_OPPONENT"));
  play("GIVE_TURN toId=1 remainedCycle=9");
  EXPECT_FALSE(shown("INGAME_ALERT_WAITING_OPPONENT"));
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
  EXPECT_THAT(requests(), ElementsAre("CG_LOAN _useLoan=1")) << "the substitute at place 0 comes in";
  play(offer);
  tap("laon_button_laon");
  pass(1);
  EXPECT_THAT(requests(), ElementsAre("CG_LOAN _useLoan=1 _subCharEquipIndex=-1"));

  player(1).EquipInfo().characterSub[0].grade = 0;  // too low for its skill
  play(offer);
  EXPECT_FALSE(shown("INGAME_POPUP_LOAN_TEAM_CHANGE", "skillcard"));
}

TEST_F(OfferPopups, TellWhoIsOutWhatTheMatchHasBroughtAndCost) {
  beginIn(Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_PRO, "\nseat 1 _playMoney=0\nGIVE_TURN toId=1 remainedCycle=9");
  main().PreRankpointLadder = 12;  // the player has no more to lose
  PopupOpeners::of(main()).ShowExitPopup();
  pass(0.5);
  EXPECT_EQ(labelOf("text_question"), strings().GetString("match_leave_stakes"));
  tap("btn_cancel");
  pass(0.5);
  play("BANKRUPT playerID=1 causeType=-1 causeID=-1 exp=7 ladderpoint=-30\nwait 12");
  tap("btn_exit", "main/btn_exit");
  pass(0.5);
  EXPECT_EQ(labelOf("text_question"), strings().Format("s2983", {7, "12"}));
}

TEST_F(OfferPopups, TellThatALostMatchEndsTheWar) {
  beginIn(Type::PLAY_TYPE_NATIONAL_WAR_TEAM, "");
  main().PreRankpointLadder = 500;
  PopupOpeners::of(main()).ShowExitPopup();
  pass(0.5);
  picture("exit_war");
  EXPECT_FALSE(shown("btn_lp")) << "a shield would keep nothing";
  EXPECT_EQ(labelOf("text_question"), strings().GetString("match_leave_contest"));
}

TEST_F(OfferPopups, TellThatAPartnerIsLeft) {
  beginIn(Type::PLAY_TYPE_GRADE_TEAM_4_PRO, "");
  PopupOpeners::of(main()).ShowExitPopup();
  pass(0.5);
  picture("exit_team");
  EXPECT_EQ(labelOf("text_question"), strings().GetString("match_leave_partner"));
}

TEST_F(OfferPopups, LeaveWithTheShieldOnce) {
  beginIn(Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_PRO, "\nseat 1 _isBankrup=true ladder_point=500\nwait 1");
  main().PreRankpointLadder = 500;
  main().LoseRankpointLadder = 120;
  global().ownRecords().WalletInfo.cash_value = 1000;
  tap("btn_exit", "main/btn_exit");
  pass(0.5);
  picture("exit_ranked");
  tap("btn_lp");
  pass(0.5);
  picture("rank_shield");
  for (int twice = 0; twice < 2; ++twice) tap("shield_button_buy");
  pass(0.5);
  EXPECT_THAT(requests(),
              ElementsAre(testing::AllOf(testing::HasSubstr("EXIT_PLAY"), testing::HasSubstr("Shield"))));
}

TEST_F(OfferPopups, LeaveWithTheShieldThoughSomethingElseOpensMeanwhile) {
  beginIn(Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_PRO, "\nseat 1 _isBankrup=true ladder_point=500\nwait 1");
  main().PreRankpointLadder = 500;
  main().LoseRankpointLadder = 120;
  global().ownRecords().WalletInfo.cash_value = 1000;
  tap("btn_exit", "main/btn_exit");
  pass(0.5);
  tap("btn_lp");
  pass(0.5);
  tap("shield_button_buy");
  pass(0.2);
  send("ON_MINI_BATTLE playerID=2 curMiniBattlePlayerCount=2 targetMiniBattlePlayer=3");
  pass(0.7);
  EXPECT_FALSE(shown("INGAME_POPUP_GENIUS_SHIELD"));
  pass(5);
  EXPECT_THAT(requests(),
              ElementsAre(testing::AllOf(testing::HasSubstr("EXIT_PLAY"), testing::HasSubstr("Shield"))));
}

TEST_F(OfferPopups, WhoNeverSaysThatTheyHaveChosenFallsSilentWithTheirTurn) {
  begin("GIVE_TURN playerID=1 toId=2 remainedCycle=9");
  for (const auto& [question, alert] :
       {std::pair{"SELECT_REGION playerID=2", "INGAME_STATUS_ALERT_SKILL_WAITING"},
        {"SELECT_BLOCK playerID=2 _causeId=980000", "INGAME_STATUS_ALERT_SKILL_TARGET_CITY"}}) {
    play(std::string(question) + "\nwait 3");
    EXPECT_TRUE(shown(alert)) << question;
    play("GIVE_TURN playerID=2 toId=1 remainedCycle=9\nwait 1");
    EXPECT_FALSE(shown(alert)) << question;
  }
}

TEST_F(OfferPopups, LeaveNoWordOverWhoseTurnIsOver) {
  begin("room seats=3\nGIVE_TURN toId=2 remainedCycle=9\nwait 1");
  for (const char* status :
       {"LOAN playerID=2 amount=5000000 causeValue=-1", "SHARED_STATUS playerID=2 status=USING_RPG_SCROLL",
        "SHARED_STATUS playerID=2 status=USING_SCHOOL_BADGE",
        "SHARED_STATUS playerID=2 status=USING_POTION_RECIPE"}) {
    play(std::string(status) + "\nwait 1");
    const auto alert = stage().GetCharAlert(2)->CurAlert();
    EXPECT_TRUE(alert && alert->active()) << status;
    play("GIVE_TURN playerID=2 toId=3 remainedCycle=9\nwait 1\nGIVE_TURN playerID=3 toId=2 remainedCycle=9");
    EXPECT_FALSE(alert && alert->active()) << status;
  }
}

}  // namespace

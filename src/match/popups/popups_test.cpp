// The popups of a match, in front of the rules server of this device; its results in front of a game server too.
#include <gtest/gtest.h>

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/test_room.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "engine/assets.h"
#include "engine/input.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/core/recording_server.h"
#include "match/local/dummy_server.h"
#include "match/local/local_match.h"
#include "match/popups/betting_popups.h"
#include "match/popups/buff_slot_popup.h"
#include "match/popups/exit_popup.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_end.h"
#include "match/popups/match_offers.h"
#include "match/popups/offer_popups.h"
#include "match/popups/result_popup.h"
#include "net/messages/match_turn.h"
#include "text/string_manager.h"

namespace {

using engine::Object;
using engine::Ref;
using TYPE = INGAME_POPUP_TYPE;
using Waiting = dummy_server::Waiting;

struct MatchPopupTest : testing::Test {
  MatchPopupTest() {
    global().currentScene = GameGlobal::SCENE::SCENE_GAME;
    StringManager::Instance().LoadData("en");
    engine::assets::instantiate("Prefab/INGAME_UI_ROOT");
    Object& place = Object::create("MainMessage");
    server = &place.add<dummy_server>();
    server->InitTestEnv();
    main = &place.add<ingame_main>();
    main->useServer(*server);
    main->CurrentMyPlayerID = global().OwnerInfo.accountSeq;
    main->LoadMapRows();
    place.add<MatchOffers>();
    place.add<MatchEnd>();
    popups = &ingame_popup_manager::of(*main);
  }

  void pass(double seconds) {
    for (double t = 0; t < seconds; t += 0.05) world.frame(0.05);
  }
  void begin() {
    const auto board = engine::assets::instantiate("Prefab/" + main->_mapBaseInfo->blockPrefabPath.str());
    main->CreateBlocks(readBoard(*board, main->_regionMap));
    main->StartPlaying();
    server->SetInGame(*main);
  }

  engine::World world;
  dummy_server* server = nullptr;
  ingame_main* main = nullptr;
  ingame_popup_manager* popups = nullptr;
};

TEST_F(MatchPopupTest, AnswerEveryOfferOfAMatch) {
  engine::random::seed(7);
  begin();
  std::set<int32_t> seen;
  for (int i = 0; i < 20000 && !server->IsOver(); ++i) {
    pass(0.05);
    if (!main->isIdle()) continue;
    if (server->waiting() == Waiting::roll) {
      main->OnDiceButton(0, false);
    } else if (const Ref<popup_base> popup = popups->CurPopupObject(); popup && popup->IsShow()) {
      seen.insert(popups->CurPopupType());
      switch (engine::random::range(0, 3)) {
        case 0:
          popup->Ok();
          break;
        case 1:
          popup->Cancel();
          break;
        default:  // the answer comes by key, past the popup
          engine::Input::get().press(engine::Key::space);
          pass(0.05);
          engine::Input::get().endFrame();
          pass(0.05);
          EXPECT_FALSE(popup->IsShow());
      }
      popup->Ok();  // a second tap on the closing popup
    }
  }
  EXPECT_TRUE(server->IsOver()) << "waits for " << static_cast<int>(server->waiting()) << " with popup "
                                << popups->CurPopupType();
  EXPECT_EQ(seen, (std::set<int32_t>{TYPE::ACQUIRING, TYPE::BETTING, TYPE::PRISON_BREAK, TYPE::LOAN}));

  pass(6);
  const auto result = world.findComponent<popup_result>();
  ASSERT_TRUE(result);
  const std::string winner = main->GetPlayer(server->Winner())->NickName();
  EXPECT_EQ(result->object().find("frame_win/label")->get<widget::Label>()->text(), winner + " wins!");

  result->QuickStart();
  pass(5);
  const auto next = world.findComponent<dummy_server>();
  ASSERT_TRUE(next);
  EXPECT_EQ(next->waiting(), Waiting::roll);
}

TEST_F(MatchPopupTest, RefuseEachOtherOrGiveWay) {
  main->object().get<MatchOffers>()->destroyNow();  // nobody has offered anything
  EXPECT_FALSE(popups->GetActivePopup(TYPE::EXIT));
  const Player borrower(*main, std::make_shared<GameUser>());
  const Ref<popup_base> exit = popups->Show(TYPE::EXIT);
  ASSERT_TRUE(exit);
  EXPECT_TRUE(exit->IsShow());  // there is nothing to fill in
  EXPECT_FALSE(popups->IsWaitingDecision());
  EXPECT_TRUE(popups->coversBoard());

  auto* loan = popups->Show<popup_loan>(TYPE::LOAN);
  ASSERT_NE(loan, nullptr);
  loan->Show(borrower, 5'000'000, {});
  EXPECT_TRUE(popups->IsWaitingDecision());
  exit->Cancel();  // the older one closes without taking the newer one's place
  pass(0.5);
  EXPECT_FALSE(exit->object().active());
  EXPECT_EQ(popups->CurPopupObject().get(), loan);

  loan->Cancel();
  pass(0.5);
  EXPECT_EQ(popups->CurPopupType(), TYPE::NONE);
  EXPECT_FALSE(popups->coversBoard());

  ASSERT_TRUE(popups->Admit(TYPE::OWN_QUEST, *exit));  // as one that gives way
  exit->Show();
  EXPECT_TRUE(popups->Show(TYPE::LOAN));
  EXPECT_FALSE(exit->IsShow());
  ASSERT_TRUE(popups->Admit(TYPE::SELECT_CHARM, *exit));  // as one beside which nothing else opens
  EXPECT_FALSE(popups->Show(TYPE::LOAN));
  popups->ResetCurPopup();

  main->IsAutoPlay = true;
  EXPECT_FALSE(popups->Show(TYPE::LOAN));
  EXPECT_TRUE(popups->Show(TYPE::EXIT));
}

// The bets of other maps, opened in place of the plain one, and what each of them answers.
struct Bet {
  const char* name;
  std::function<popup_base*(ingame_popup_manager&, int32_t block)> open;
  std::vector<std::string> taps;
  bool ok;
  int32_t buff;  // that the block has then; 0: none
};
void PrintTo(const Bet& bet, std::ostream* out) { *out << bet.name; }
struct MatchBetTest : MatchPopupTest, testing::WithParamInterface<Bet> {};

TEST_P(MatchBetTest, SendsWhatWasChosen) {
  engine::random::seed(7);
  begin();
  for (int i = 0; i < 20000 && popups->CurPopupType() != TYPE::BETTING; ++i) {
    pass(0.05);
    if (!main->isIdle()) continue;
    if (server->waiting() == Waiting::roll) main->OnDiceButton(0, false);
    if (popups->CurPopupObject() && popups->CurPopupType() != TYPE::BETTING)
      popups->CurPopupObject()->Cancel();
  }
  ASSERT_EQ(server->waiting(), Waiting::betting);
  const int32_t block = main->ExpectPlayer(main->_currentTurnUserId).CurrentBlockId();
  popups->CurPopupObject()->SimpleCancel();
  main->object().get<MatchOffers>()->destroyNow();

  const Bet& bet = GetParam();
  popup_base* const popup = bet.open(*popups, block);
  ASSERT_NE(popup, nullptr);
  pass(1);
  for (const std::string& path : bet.taps) {
    const auto button = popup->object().find(path)->get<widget::Button>();
    if (button->activeAndEnabled()) button->onClick();
  }
  if (bet.ok)
    popup->Ok();
  else
    popup->Cancel();
  pass(1);
  EXPECT_NE(server->waiting(), Waiting::betting);
  for (const int32_t type : {BUFF_TYPE::BFT_BETTING_TYPE_1, BUFF_TYPE::BFT_BETTING_TYPE_2})
    EXPECT_EQ(main->ExpectBlock(block).GetBuffControl().GetBuffByType(type) != nullptr, type == bet.buff)
        << type;
}

auto inSteps(bool second) {
  return [second](ingame_popup_manager& popups, int32_t block) -> popup_base* {
    auto* popup = popups.Show<popup_betting_stack>(TYPE::BETTING_STACK);
    popup->Show(block, second);
    return popup;
  };
}
auto withSweets(int32_t choco, int32_t candy) {
  return [choco, candy](ingame_popup_manager& popups, int32_t block) -> popup_base* {
    auto* popup = popups.Show<popup_betting_sweety>(TYPE::BETTING_SWEETY);
    popup->Show(1, block, choco, candy);
    return popup;
  };
}
auto withDish(int32_t dish) {
  return [dish](ingame_popup_manager& popups, int32_t block) -> popup_base* {
    auto* popup = popups.Show<popup_betting_camp>(TYPE::BETTING_CAMP);
    popup->Show(block, 0, dish);
    return popup;
  };
}
const std::string cook = "betting_season_event_map/betting_button_icon_cooking";
INSTANTIATE_TEST_SUITE_P(
    Maps, MatchBetTest,
    testing::Values(Bet{"first step", inSteps(true), {"betting_button_icon_x2"}, true, 1},
                    Bet{"second step", inSteps(true), {"betting_button_icon_x4"}, true, 2},
                    Bet{"second step is locked", inSteps(false), {"betting_button_icon_x4"}, true, 0},
                    Bet{"given up", inSteps(true), {"betting_button_icon_x4"}, false, 0},
                    Bet{"chocolate is chosen beforehand", withSweets(1, -1), {}, false, 1},
                    Bet{"candy", withSweets(1, 1), {"betting_button_candy"}, true, 2},
                    Bet{"candy is declined", withSweets(-1, 1), {"betting_button_cookie"}, true, 0},
                    Bet{"candy is there already", withSweets(-1, 0), {"betting_button_candy"}, true, 0},
                    Bet{"a dish", withDish(1), {cook}, true, 1}, Bet{"no dish", withDish(-1), {}, false, 0}));

TEST_F(MatchPopupTest, StopTheSlotsAtTheirResult) {
  auto* slots = popups->Show<popup_buff_slot>(TYPE::SELECT_COW_KING);
  ASSERT_NE(slots, nullptr);
  slots->Show(1, {-1});
  slots->ShowResult(1);
  pass(3.5);
  const auto what = slots->object().find("what/button_left")->get<widget::Sprite>();
  EXPECT_EQ(what->name(), "ingame_img_block_buff_slot_toll");
  EXPECT_TRUE(what->picture());
  EXPECT_EQ(slots->object().find("who/text")->get<widget::Label>()->text(), "NONE");
  EXPECT_TRUE(slots->IsShow());
  pass(5);
  EXPECT_FALSE(slots->object().active());
}

TEST_F(MatchPopupTest, SayNoWhenTheTimeIsOver) {
  const RecordingServer& asked = RecordingServer::takeOver(*main);
  const Ref<popup_base> exit = popups->Show(TYPE::EXIT);
  Object::create("time_count", &exit->object());
  exit->Show();
  const float limit = main->MapLogicInfo().normalPopupTime;
  pass(limit - 0.2);
  EXPECT_TRUE(exit->IsShow());
  pass(1);
  EXPECT_FALSE(exit->object().active());
  EXPECT_TRUE(asked.sent<P_CG_EXIT_PLAY>().empty());
}

// --- matches of the game server

struct OnlineResultTest : MatchPopupTest {
  OnlineResultTest() {
    RecordingServer::takeOver(*main);
    main->PreRankpointLadder = 12;
    testRoom().playType = Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_3_PRO;
  }
  popup_result* end(BATTLE_RESULT_PLAYER_INFO mine) {
    auto message = std::make_unique<P_GC_GAME_END>();
    message->roomInitPlaySuccess = true;
    for (auto& row : message->playResultInfoList) row._playerId = -1;
    mine._playerId = main->CurrentMyPlayerID;
    message->playResultInfoList[1] = mine;
    main->StartPlaying();
    main->Receiver(std::move(message));
    pass(9);
    return world.findComponent<popup_result>().get();
  }
  static std::string text(const engine::Component& popup, std::string_view path) {
    const auto part = popup.object().find(path);
    return part ? part->inChildren<widget::Label>(true)->text() : "missing";
  }
};

TEST_F(OnlineResultTest, TellWhatWasWon) {
  const popup_result* popup = end({._isWin = true,
                                   ._originalVey = 1'000'000,
                                   ._currentVey = 3'000'000,
                                   ._exp = 40,
                                   ._ladderpoint = 1250,
                                   ._lpBurningRate = 5});
  ASSERT_NE(popup, nullptr);
  EXPECT_EQ(popup->object().name(), "INGAME_RESULT_CHAMPIONSHIP_WIN_NEW");
  EXPECT_EQ(text(*popup, "frame_win/text_money"), StringManager::GetStringFromMoney(2'000'000, true));
  EXPECT_EQ(text(*popup, "reward/reward_list/icon_LP/text_burning/text"), "+1,250 LP");
  EXPECT_EQ(text(*popup, "reward/reward_list/icon_LP/text_burning/text_bonus"), "(LP +05)");
  EXPECT_EQ(text(*popup, "reward/reward_list/icon_EXP/text"), "+40 EXP");
}

TEST_F(OnlineResultTest, OfferTheLostPoints) {
  popup_result* popup = end({._ladderpoint = -30});
  ASSERT_NE(popup, nullptr);
  // The player had only 12 points to lose.
  EXPECT_EQ(text(*popup, "reward/reward_list/icon_LP/text"), "-12 LP");
  EXPECT_EQ(main->LoseRankpointLadder, 12);
  EXPECT_TRUE(popup->object().find("btn_lp")->active());

  popup->RankShield();
  const Ref<popup_base> shield = popups->CurPopupObject();
  ASSERT_TRUE(shield);
  EXPECT_EQ(text(*shield, "rank_eff/change_rank/Label"), "0");
  shield->Ok();  // too dear
  EXPECT_TRUE(shield->IsShow());
}

TEST_F(OnlineResultTest, GoOnWithAQuickMatch) {
  popup_result* popup = end({._isWin = true});
  ASSERT_NE(popup, nullptr);
  popup->QuickStart();
  ASSERT_EQ(popups->CurPopupType(), TYPE::QUICK_START);
  popups->CurPopupObject()->Ok();
  for (int frames = 0; frames < 30 && !lobbyState()._QuickMatch; ++frames) pass(1 / 60.0);
  ASSERT_TRUE(lobbyState()._QuickMatch);
  EXPECT_EQ(lobbyState()._QuickMatch->PlayType, Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_3_PRO);
  pass(0.5);
  EXPECT_FALSE(lobbyState()._QuickMatch);  // the channel screen has acted on it
  EXPECT_EQ(global().currentScene, GameGlobal::SCENE::SCENE_CHANNEL);
}

TEST(RankShieldPrice, StaysWithinItsLimits) {  // 1 for each 10 points
  EXPECT_EQ(popup_rank_shield::PriceOf(19).value, 5);
  EXPECT_EQ(popup_rank_shield::PriceOf(129).value, 12);
  EXPECT_EQ(popup_rank_shield::PriceOf(9000).value, 50);
}

}  // namespace

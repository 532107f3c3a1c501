// What the players' panels show of a match on this device.
#include <gmock/gmock.h>

#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/core/ingame_main.h"
#include "match/core/recording_server.h"
#include "match/hud/hud_purses.h"
#include "match/hud/ingame_hud.h"
#include "match/hud/match_hud.h"
#include "match/hud/money_control.h"
#include "match/hud/start_money.h"
#include "match/pieces/dice_control.h"
#include "net/messages/match_buffs.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "text/bitmap_money.h"
#include "text/string_manager.h"
#include "widgets/button.h"

namespace {

using SCENE = GameGlobal::SCENE;

// Starts a local match in the game scene and gives it 4 seconds to set itself up before the tests
// look at it. The global state is reset before and after, because tests write the room's type and
// stake into it. The world is a member, so it exists before the constructor's body runs and
// outlives the reset in the destructor.
struct MatchHudTest : testing::Test {
  MatchHudTest() {
    engine::random::seed(1);
    GameGlobal::DoReset();
    global().localMatch.emplace();
    global().ChangeScene(SCENE::SCENE_GAME, false, false, true);
    pass(4);
    main = world.findComponent<ingame_main>();
  }
  ~MatchHudTest() override { GameGlobal::DoReset(); }
  void pass(double seconds) {
    // Time moves in small frames, so that routines which wait for a frame or a clip take their
    // steps in turn instead of in one leap.
    for (double t = 0; t < seconds; t += 0.05) world.frame(0.05);
  }
  std::string shown(int64_t player, std::string_view path) const {
    const auto found = main->object().get<MatchHud>()->Of(player)->object().find(path);
    // A path that is not found gives a text of its own, so the comparison fails with a readable
    // message instead of a crash.
    return found ? found->get<widget::Label>()->text() : "missing";
  }

  engine::World world;
  engine::Ref<ingame_main> main;
};

TEST_F(MatchHudTest, ShowsMoneyOnceItHasArrived) {
  Player &first = main->ExpectPlayer(1), &second = main->ExpectPlayer(2);
  EXPECT_EQ(shown(1, "main/txt_name"), first.NickName());
  EXPECT_EQ(shown(1, "main/txt_money"), text::bitmapMoney(10'000'000));
  EXPECT_EQ(shown(2, "main/ranking/rank_ani/txt_rankingNum"), "1");

  // Both begin with 10,000,000. The first pays 4,000,000 and gets 1,000,000 back, so they end at
  // 7,000,000 and 13,000,000, and the lead goes to the second.
  const engine::Pending paid = first.PayToll(second, first.PlayMoney, second.PlayMoney, 4'000'000, 0);
  const engine::Pending again = second.MoveMoney(first, second.PlayMoney, first.PlayMoney, 1'000'000);
  // The pending stands for what is shown, not just for the sum: it is still open right after the
  // call.
  EXPECT_FALSE(paid.done());
  pass(10);
  EXPECT_TRUE(paid.done());
  EXPECT_TRUE(again.done());
  EXPECT_EQ(shown(1, "main/txt_money"), text::bitmapMoney(7'000'000));
  EXPECT_EQ(shown(2, "main/txt_money"), text::bitmapMoney(13'000'000));
  EXPECT_EQ(shown(1, "main/ranking/rank_ani/txt_rankingNum"), "2");
  const auto underWay = world.find("INGAME_UI_ROOT/Anchor/Panel/HUD_Money/effect_MoneyInfo");
  EXPECT_FALSE(underWay && underWay->active());
}

TEST_F(MatchHudTest, LightsThePanelOfWhoHasTheTurn) {
  const auto lit = [&](int64_t player) {
    return main->object().get<MatchHud>()->Of(player)->object().find("main/UserInfo_line")->active();
  };
  // The two players are 1 and 2, so 3 minus the one gives the other.
  const int64_t now = main->_currentTurnUserId, other = 3 - now;
  EXPECT_TRUE(lit(now) && !lit(other));
  main->ExpectPlayer(now).LostTurn();
  main->ExpectPlayer(other).GetTurn();
  EXPECT_TRUE(lit(other) && !lit(now));
}

TEST_F(MatchHudTest, TellsWhatIsPlayedFor) {
  ROOM_INFO& room = global().RoomInfo;
  room.playType = Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE;
  room.roomGameMoney = 10'000;
  StartMoney& money = *main->object().get<StartMoney>();
  const engine::Pending shown = money.start(money.Play());
  pass(5);
  EXPECT_TRUE(shown.done());
  const auto figure = world.find("MatchUIRoot/INGAME_UI_ROOT/AnchorTop/bg_turn_new/game_money_new/Table");
  ASSERT_TRUE(figure);
  const auto amount = figure->find("txt_num")->get<widget::Label>();
  EXPECT_EQ(amount->text(), StringManager::GetStringFromMoney(10'000));
  // The expected 12,000 fits 15 and 5 percent added up to 20 percent of 10,000. One on top of the
  // other would give 12,075.
  money.ModifyBreakThroughVey(1, 15, false);
  money.ModifyBreakThroughVey(1, 5, true);
  EXPECT_EQ(amount->text(), StringManager::GetStringFromMoney(12'000));
}

TEST_F(MatchHudTest, LetsThePlayerTakeTheDiceBack) {
  const auto button = world.find("MatchUIRoot/INGAME_UI_ROOT/AnchorBottom/auto_progress");
  const auto roll = main->object().get<MatchStage>()->_diceControl;
  ASSERT_TRUE(button && !button->active());
  // Delivers the server's answer about automatic play for the player at this device, then lets its
  // effects play out.
  const auto play = [&](bool on, double seconds = 2) {
    P_GC_AUTO_PLAY answer;
    answer.type = P_GC_AUTO_PLAY::ID;
    answer.playerID = main->CurrentMyPlayerID;
    answer.on = on;
    main->Receiver(std::make_unique<P_GC_AUTO_PLAY>(answer));
    pass(seconds);
  };
  pass(5);
  ASSERT_TRUE(roll->IsActive());
  play(true);
  EXPECT_TRUE(button->active());
  EXPECT_FALSE(roll->IsActive());

  // Kept so that the local server can be put back after the click. Meanwhile the request is only
  // recorded, which leaves the button in its waiting state and automatic play still on.
  MatchServer& local = main->server();
  RecordingServer::takeOver(*main);  // the game server has to agree
  button->find("main/btn_auto_progress")->get<widget::Button>()->clicked(*button);
  main->useServer(local);
  EXPECT_TRUE(button->find("main/btn_auto_progress_wait")->active());
  EXPECT_TRUE(main->IsAutoPlay);

  // A tenth of a second is short enough to catch the button on its way out: still visible as a
  // whole, but no longer to be pressed.
  play(false, 0.1);
  EXPECT_TRUE(button->active());
  EXPECT_FALSE(button->find("main/btn_auto_progress")->active());  // asked again, it would end the next one
  pass(2);
  EXPECT_FALSE(button->active());
  EXPECT_TRUE(roll->IsActive());
}

TEST_F(MatchHudTest, TellsWhichBuffThePieceCarries) {
  Player& player = main->ExpectPlayer(1);
  const auto below = [&](std::string_view alert) {
    return world.find("MatchUIRoot/INGAME_UI_ROOT/Anchor/Panel/alert_mount/" + std::string(alert));
  };
  BUFF_INFO slow;
  slow.buffType = BUFF_TYPE::BFT_SLOW;
  slow.buffEffectType = BUFF_EFFECT_TYPE::BET_DEBUFF;
  // The placeholder is filled with the buff's value, so the panel reads "3 steps less".
  slow.buffDesc = "{0} steps less";
  slow.value = 3;
  slow.remainTurnCount = 2;
  player.SetBuff(slow, 57);
  pass(0.5);
  EXPECT_EQ(shown(1, "skill_status_infomation/window/scroll_text"), "3 steps less");
  const auto alert = below("INGAME_STATUS_ALERT_SKILL_DEBUFF");
  ASSERT_TRUE(alert && alert->active());
  const auto turns = alert->find("main/skill_turn")->get<widget::Label>();
  EXPECT_EQ(turns->text(), strings().Format("p_skillbuffturn", {2}));
  player.DecreaseBuffRemainCount();
  EXPECT_EQ(turns->text(), strings().Format("p_skillbuffturn", {1}));
  // Together with the one above, these are three decreases for a buff of two turns, so the text is
  // also checked past its last turn.
  player.DecreaseBuffRemainCount(), player.DecreaseBuffRemainCount();
  EXPECT_EQ(turns->text(), strings().Format("p_skillbuffcount", {"1"})) << "it is not endless";

  P_GC_REMOVE_BUFF_FROM_CHAR gone;
  gone.type = P_GC_REMOVE_BUFF_FROM_CHAR::ID;
  gone.targetPlayerID = 1;
  main->Receiver(std::make_unique<P_GC_REMOVE_BUFF_FROM_CHAR>(gone));
  pass(8);
  EXPECT_EQ(player.GetBuffInfo().buffType, 0);
  EXPECT_FALSE(alert->active());
  EXPECT_FALSE(main->object().get<MatchHud>()->Of(1)->object().find("skill_status_infomation")->active());
}

TEST_F(MatchHudTest, CountsThePointsOfARaid) {
  global().RoomInfo.playType = Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL;
  StartMoney& money = *main->object().get<StartMoney>();
  money.start(money.Play());
  const auto figure =
      world.find("MatchUIRoot/INGAME_UI_ROOT/AnchorTop/bg_turn_new/game_money_new/Table/txt_num");
  const auto points = figure->get<widget::Label>();
  EXPECT_EQ(points->text(), "0");
  main->AddGuildRaidCurrency(250'000'000);
  // Looks once during the count and once after it: the figure passes 1 on its way to 3 and does
  // not jump there.
  pass(0.3);
  EXPECT_EQ(points->text(), "1");
  pass(1.5);
  EXPECT_EQ(points->text(), "3");
  // Added to the 250,000,000 already there, this would overflow an int64_t. The total has to stop
  // at the largest value.
  main->AddGuildRaidCurrency(std::numeric_limits<int64_t>::max());
  EXPECT_EQ(main->_guildRaidAchieveCurrency.get(), std::numeric_limits<int64_t>::max());
}

TEST_F(MatchHudTest, ShowsTheWayOutWhenOnlyOthersGoOn) {
  const auto exit = world.find("MatchUIRoot/INGAME_UI_ROOT/AnchorTopLeft/btn_exit");
  const auto goBankrupt = [&](int64_t id) {
    Player& player = main->ExpectPlayer(id);
    // The flag alone tells nobody, so the event is raised as well, and the exit button gets a
    // second to respond.
    player.Bankruptcy = true;
    player.wentBankrupt(player);
    pass(1);
  };
  pass(5);
  // Two more players, put straight into the match, who can play on after both people at this
  // device are out.
  for (const int64_t computer : {-11, -12}) {
    const auto user = std::make_shared<GameUser>();
    user->_userInfo->accountSeq = computer;
    main->_players.emplace_back(new Player(*main, user));
  }
  goBankrupt(1);
  EXPECT_FALSE(exit->active());  // somebody at this device still plays
  // With 1, 2 and -12 bankrupt only -11 is left, so the match is as good as over and needs no way
  // out.
  main->ExpectPlayer(-12).Bankruptcy = true;
  goBankrupt(2);
  EXPECT_FALSE(exit->active());  // nor when the match is about to end
  main->ExpectPlayer(-12).Bankruptcy = false;
  // The event is raised again because clearing the flag of -12 does not announce itself. Now -11
  // and -12 play on without anybody from this device.
  goBankrupt(2);
  EXPECT_TRUE(exit->active());
}

TEST_F(MatchHudTest, TellsOneRestrictionAfterTheOther) {
  const auto alert =
      main->object().get<MatchHud>()->Of(1)->object().findDeep("INGAME_START_ITEM_RESTRICT_BUFF");
  ASSERT_TRUE(alert && !alert->active());
  pass(5);
  // Three restrictions arrive at once, but only two titles are expected: 99 must be passed over
  // without holding up the one behind it.
  for (const int64_t type : {1, 99, 6}) {
    P_GC_EFFECT_SCRIPT message;
    message.type = P_GC_EFFECT_SCRIPT::ID;
    message.playerID = 1;
    message._effectType = Define::EFFECT_SCRIPT_TYPE::EFFECT_WAR_RESTRICT;
    message.addValues[0] = type;
    main->Receiver(std::make_unique<P_GC_EFFECT_SCRIPT>(message));
  }
  std::vector<std::string> titles;
  for (int i = 0; i < 100; ++i) {
    pass(0.05);
    const std::string title =
        alert->active() ? alert->find("main/text_01")->get<widget::Label>()->text() : "";
    if (!title.empty() && (titles.empty() || titles.back() != title)) titles.push_back(title);
    // No text may be shown with a placeholder still unfilled.
    EXPECT_EQ(alert->find("main/text_02")->get<widget::Label>()->text().find('{'), std::string::npos);
  }
  EXPECT_THAT(titles, testing::ElementsAre(strings().GetString("war_no_shield"),
                                           strings().GetString("war_short_turns")));
  EXPECT_FALSE(alert->active());
}

TEST(Money, MakesPilesBesideTheStartMoney) {
  global().RoomInfo.roomGameStart = 1000;
  // Measured against a start money of 1000: below 10 there is no pile, not even for a debt; 600
  // reaches level 6, and 5000 goes no higher. The pairs 9 and 10, 599 and 600 sit on either side
  // of a step.
  const std::pair<int64_t, int> cases[] = {{-5, 0}, {9, 0}, {10, 1}, {599, 5}, {600, 6}, {5000, 6}};
  for (const auto& [money, level] : cases) EXPECT_EQ(money_control::GetMoneyLevel(money), level) << money;
  // This test has no fixture to undo its change of the room.
  GameGlobal::DoReset();
}

}  // namespace

// What the players' panels show of a match on this device.
#include <gmock/gmock.h>

#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "engine/draw.h"
#include "engine/input.h"
#include "engine/log.h"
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
#include "match/local/chance_player.h"
#include "match/local/dummy_server.h"
#include "match/pieces/dice_control.h"
#include "match/popups/bankrupt_cause.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/result_popup.h"
#include "net/messages/match_buffs.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "text/string_manager.h"
#include "widgets/button.h"

namespace {

using SCENE = GameGlobal::SCENE;

struct MatchHudTest : testing::Test {
  MatchHudTest() {
    engine::random::seed(1);
    GameGlobal::DoReset();
    GameGlobal::Instance().localMatch.emplace();
    GameGlobal::Instance().ChangeScene(SCENE::SCENE_GAME, false, false, true);
    pass(4);
    main = world.findComponent<ingame_main>();
  }
  ~MatchHudTest() override { GameGlobal::DoReset(); }
  void pass(double seconds) {
    for (double t = 0; t < seconds; t += 0.05) world.frame(0.05);
  }
  std::string shown(int64_t player, std::string_view path) const {
    const auto found = main->object().get<MatchHud>()->Of(player)->object().find(path);
    return found ? found->get<widget::Label>()->text() : "missing";
  }

  engine::World world;
  engine::Ref<ingame_main> main;
};

TEST_F(MatchHudTest, ShowsMoneyOnceItHasArrived) {
  Player &first = main->ExpectPlayer(1), &second = main->ExpectPlayer(2);
  EXPECT_EQ(shown(1, "main/txt_name"), first.NickName());
  EXPECT_EQ(shown(1, "main/txt_money"), HudPurses::moneyText(10'000'000));
  EXPECT_EQ(shown(2, "main/ranking/rank_ani/txt_rankingNum"), "1");

  const engine::Pending paid = first.PayToll(second, first.PlayMoney, second.PlayMoney, 4'000'000, 0);
  const engine::Pending again = second.MoveMoney(first, second.PlayMoney, first.PlayMoney, 1'000'000);
  EXPECT_FALSE(paid.done());
  pass(10);
  EXPECT_TRUE(paid.done());
  EXPECT_TRUE(again.done());
  EXPECT_EQ(shown(1, "main/txt_money"), HudPurses::moneyText(7'000'000));
  EXPECT_EQ(shown(2, "main/txt_money"), HudPurses::moneyText(13'000'000));
  EXPECT_EQ(shown(1, "main/ranking/rank_ani/txt_rankingNum"), "2");
  const auto underWay = world.find("INGAME_UI_ROOT/Anchor/Panel/HUD_Money/effect_MoneyInfo");
  EXPECT_FALSE(underWay && underWay->active());
}

TEST_F(MatchHudTest, LightsThePanelOfWhoHasTheTurn) {
  const auto lit = [&](int64_t player) {
    return main->object().get<MatchHud>()->Of(player)->object().find("main/UserInfo_line")->active();
  };
  const int64_t now = main->_currentTurnUserId, other = 3 - now;
  EXPECT_TRUE(lit(now) && !lit(other));
  main->ExpectPlayer(now).LostTurn();
  main->ExpectPlayer(other).GetTurn();
  EXPECT_TRUE(lit(other) && !lit(now));
}

TEST_F(MatchHudTest, TellsWhatIsPlayedFor) {
  ROOM_INFO& room = GameGlobal::Instance().RoomInfo;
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
  money.ModifyBreakThroughVey(1, 15, false);
  money.ModifyBreakThroughVey(1, 5, true);
  EXPECT_EQ(amount->text(), StringManager::GetStringFromMoney(12'000));
}

TEST_F(MatchHudTest, LetsThePlayerTakeTheDiceBack) {
  const auto button = world.find("MatchUIRoot/INGAME_UI_ROOT/AnchorBottom/auto_progress");
  const auto roll = main->object().get<MatchStage>()->_diceControl;
  ASSERT_TRUE(button && !button->active());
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

  MatchServer& local = main->server();
  RecordingServer::takeOver(*main);  // the game server has to agree
  button->find("main/btn_auto_progress")->get<widget::Button>()->clicked(*button);
  main->useServer(local);
  EXPECT_TRUE(button->find("main/btn_auto_progress_wait")->active());
  EXPECT_TRUE(main->IsAutoPlay);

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
  slow.buffDesc = "{0} steps less";
  slow.value = 3;
  slow.remainTurnCount = 2;
  player.SetBuff(slow, 57);
  pass(0.5);
  EXPECT_EQ(shown(1, "skill_status_infomation/window/scroll_text"), "3 steps less");
  const auto alert = below("INGAME_STATUS_ALERT_SKILL_DEBUFF");
  ASSERT_TRUE(alert && alert->active());
  const auto turns = alert->find("main/skill_turn")->get<widget::Label>();
  EXPECT_EQ(turns->text(), StringManager::Instance().Format("p_skillbuffturn", {2}));
  player.DecreaseBuffRemainCount();
  EXPECT_EQ(turns->text(), StringManager::Instance().Format("p_skillbuffturn", {1}));
  player.DecreaseBuffRemainCount(), player.DecreaseBuffRemainCount();
  EXPECT_EQ(turns->text(), StringManager::Instance().Format("p_skillbuffcount", {"1"}))
      << "it is not endless";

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
  GameGlobal::Instance().RoomInfo.playType = Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL;
  StartMoney& money = *main->object().get<StartMoney>();
  money.start(money.Play());
  const auto figure =
      world.find("MatchUIRoot/INGAME_UI_ROOT/AnchorTop/bg_turn_new/game_money_new/Table/txt_num");
  const auto points = figure->get<widget::Label>();
  EXPECT_EQ(points->text(), "0");
  main->AddGuildRaidCurrency(250'000'000);
  pass(0.3);
  EXPECT_EQ(points->text(), "1");
  pass(1.5);
  EXPECT_EQ(points->text(), "3");
  main->AddGuildRaidCurrency(std::numeric_limits<int64_t>::max());
  EXPECT_EQ(main->_guildRaidAchieveCurrency.get(), std::numeric_limits<int64_t>::max());
}

TEST_F(MatchHudTest, ShowsTheWayOutWhenOnlyOthersGoOn) {
  const auto exit = world.find("MatchUIRoot/INGAME_UI_ROOT/AnchorTopLeft/btn_exit");
  const auto goBankrupt = [&](int64_t id) {
    Player& player = main->ExpectPlayer(id);
    player.Bankruptcy = true;
    player.wentBankrupt(player);
    pass(1);
  };
  pass(5);
  for (const int64_t computer : {-11, -12}) {
    const auto user = std::make_shared<GameUser>();
    user->_userInfo->accountSeq = computer;
    main->_players.emplace_back(new Player(*main, user));
  }
  goBankrupt(1);
  EXPECT_FALSE(exit->active());  // somebody at this device still plays
  main->ExpectPlayer(-12).Bankruptcy = true;
  goBankrupt(2);
  EXPECT_FALSE(exit->active());  // nor when the match is about to end
  main->ExpectPlayer(-12).Bankruptcy = false;
  goBankrupt(2);
  EXPECT_TRUE(exit->active());
}

TEST_F(MatchHudTest, TellsOneRestrictionAfterTheOther) {
  const auto alert =
      main->object().get<MatchHud>()->Of(1)->object().findDeep("INGAME_START_ITEM_RESTRICT_BUFF");
  ASSERT_TRUE(alert && !alert->active());
  pass(5);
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
    EXPECT_EQ(alert->find("main/text_02")->get<widget::Label>()->text().find('{'), std::string::npos);
  }
  const StringManager& texts = StringManager::Instance();
  EXPECT_THAT(titles,
              testing::ElementsAre(texts.GetString("war_no_shield"), texts.GetString("war_short_turns")));
  EXPECT_FALSE(alert->active());
}

TEST_F(MatchHudTest, TellsWhatHasBroughtThePlayerDown) {
  const auto place = world.find("MatchUIRoot/INGAME_UI_ROOT/AnchorRight/popup_lose_cause");
  ASSERT_TRUE(place && !place->active());
  auto& cause = place->getOrAdd<popup_bankrupt_cause>();
  struct Case {
    int32_t type, id;
    const char* shown;  // none: it is hidden
  };
  for (const Case& c : {Case{999, 1, "skillcard_pivot"},
                        {1000, 1, nullptr},
                        {5001, 1, "goods_pivot"},
                        {5001, 987654, nullptr},
                        {100'000, 1, nullptr},
                        {1, -1, nullptr}}) {
    cause.Show(c.type, c.id);
    EXPECT_EQ(place->active(), c.shown != nullptr) << c.type << " " << c.id;
    for (const char* kind : {"skillcard_pivot", "goods_pivot"})
      if (c.shown)
        EXPECT_EQ(place->find("pivot")->find(kind)->active(), std::string(kind) == c.shown) << c.type;
  }
}

// Two people with one finger, from the first throw until they have left the match.
TEST_F(MatchHudTest, IsPlayedByTouchAlone) {
  const auto frame = [&](int count) {
    while (count-- > 0) {
      world.frame(0.1);
      engine::Input::get().endFrame();
    }
  };
  const auto tap = [&](const engine::Object& place) {
    const engine::Vec2 point(engine::Camera::ofLayer(place.layer())->worldToScreen(place.worldPosition()));
    engine::Input::get().touch(0, point, engine::TouchPhase::began);
    frame(3);
    engine::Input::get().touch(0, point, engine::TouchPhase::ended);
    frame(2);
  };
  const auto shown = [](engine::Object& below, std::string_view name) {
    std::vector<engine::Object*> found;
    below.forEach([&](engine::Object& part) {
      const bool fits = name.empty() ? part.get<widget::Button>().alive() : part.name() == name;
      if (fits && part.activeInHierarchy()) found.push_back(&part);
    });
    return found;
  };
  engine::Input::get() = engine::Input();
  const auto server = world.findComponent<dummy_server>();
  const ingame_popup_manager& popups = ingame_popup_manager::of(*main);
  const auto screen = world.find("MatchUIRoot");
  ASSERT_TRUE(screen);
  int throws = 0;
  for (int i = 0; i < 20000 && !world.findComponent<popup_result>(); ++i) {
    frame(5);
    const auto popup = popups.CurPopupObject();
    if (popup && popup->IsShow()) {
      const auto buttons = shown(popup->object(), "");
      ASSERT_FALSE(buttons.empty());
      tap(*buttons[engine::random::range(0, static_cast<int>(buttons.size()))]);
    } else if (main->isIdle() && server->waiting() == dummy_server::Waiting::roll) {
      const auto roll = shown(*screen, "btn_roll");
      ASSERT_EQ(roll.size(), 1) << "after " << throws << " throws";
      tap(*roll[0]);
      ++throws;
    }
  }
  ASSERT_TRUE(world.findComponent<popup_result>()) << "after " << throws << " throws";
  frame(10);
  tap(*shown(*screen, "frame_win").at(0));
  frame(20);
  EXPECT_EQ(GameGlobal::Instance().currentScene, SCENE::SCENE_LOBBY);
}

// In the middle of a walk, of a count of money or of a question.
TEST(Match, EndsCleanlyWhenTheWindowIsClosed) {
  std::vector<std::string> errors;
  const int listener = engine::addLogListener([&](const engine::LogEntry& entry) {
    if (entry.kind != engine::LogKind::log && !entry.text.starts_with("not built"))
      errors.push_back(entry.text);
  });
  for (const int frames : {5, 90, 260, 400, 555}) {
    engine::random::seed(frames);
    GameGlobal::DoReset();
    GameGlobal::Instance().localMatch.emplace();
    engine::World world;
    GameGlobal::Instance().ChangeScene(SCENE::SCENE_GAME, false, false, true);
    for (int i = 0; i < frames; ++i) {
      world.frame(0.1);
      const auto main = world.findComponent<ingame_main>();
      if (main && !main->object().get<ChancePlayer>()) main->object().add<ChancePlayer>().Init(*main, frames);
    }
  }
  GameGlobal::DoReset();
  engine::removeLogListener(listener);
  EXPECT_THAT(errors, testing::ElementsAre());
}

TEST(Money, MakesPilesBesideTheStartMoney) {
  GameGlobal::Instance().RoomInfo.roomGameStart = 1000;
  const std::pair<int64_t, int> cases[] = {{-5, 0}, {9, 0}, {10, 1}, {599, 5}, {600, 6}, {5000, 6}};
  for (const auto& [money, level] : cases) EXPECT_EQ(money_control::GetMoneyLevel(money), level) << money;
  GameGlobal::DoReset();
}

}  // namespace

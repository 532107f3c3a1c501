#include "app/content_records.h"
#include "core/sound_manager.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_tables.h"
#include "modes/minigames/hub/players.h"
#include "modes/minigames/shared/mini_games.h"
#include "modes/minigames/stairs/stairs_screen.h"
#include "net/messages/matching.h"
#include "net/messages/mini_games.h"
#include "servers/minigames.h"
#include "testing/random_player.h"
#include "widgets/listener.h"

namespace {

using stairs::DIRECTION;
using stairs::ENVIROMENT;

// --- what lies ahead

struct StairsTrack : TablesTest {
  stairs::Track track;
};

TEST_F(StairsTrack, PresetsTakeTurnsFromTheirStepOn) {
  tables.put("minigame_block_preset", "id | blockList | step_limit | ratio",
             {"1 | 1,1,1,1,1,1,1 | 0 | 3", "2 | 2,1,1,1,1,1,1 | 0 | 2", "3 | 2,2,1,1,1,1,1 | 100 | 5"});
  track.CreateBlockTree();
  EXPECT_EQ(track.BlockIndex(), 504);
  int32_t late = 0;
  for (int32_t start = 0; start < 504; start += 7) {
    if (start >= 7 && start < 98) EXPECT_NE(track.isTurn(start), track.isTurn(start - 7)) << start;
    const bool isThird = track.isTurn(start + 1);
    EXPECT_FALSE(isThird && (start < 100 || track.isTurn(start - 6))) << start;
    late += isThird;
  }
  EXPECT_GT(late, 0);
  EXPECT_FALSE(track.isTurn(504));
}

TEST_F(StairsTrack, ItemsLieInTheirRangeAndNeverTwoOnAStep) {
  tables.put("minigame_item", "id | minStep | maxStep | count | spriteName",
             {"1 | 10 | 12 | 3 | ", "2 | 11 | 14 | 9 | "});
  track.CreateItemTree();
  EXPECT_THAT(track.ItemTree(),
              testing::ElementsAre(testing::Pair(10, 1), testing::Pair(11, 1), testing::Pair(12, 1),
                                   testing::Pair(13, 2), testing::Pair(14, 2)));
  EXPECT_EQ(track.itemAt(9), std::nullopt);

  tables.put("minigame_item", "id | minStep | maxStep | count", {"3 | 13 | 2147483647 | 20"});
  store.LoadData();
  track.CreateItemTree();
  EXPECT_EQ(track.ItemTree().size(), 25u);

  tables.put("minigame_item", "id | minStep | maxStep | count", {"4 | 20 | 2147483647 | 2000000000"});
  store.LoadData();
  track.CreateItemTree();
  EXPECT_LE(track.ItemTree().size(), 200u);
}

TEST(StairsDay, GoesByWithTheHeight) {
  const std::pair<float, ENVIROMENT> cases[] = {{0, ENVIROMENT::DAY},    {5.97f, ENVIROMENT::EVENING},
                                                {12, ENVIROMENT::NIGHT}, {23.88f, ENVIROMENT::DAY},
                                                {44, ENVIROMENT::DAWN},  {-1, ENVIROMENT::NONE}};
  for (const auto& [height, part] : cases) EXPECT_EQ(stairs::GetEnvironment(height), part) << height;
}

// --- the game

struct Stairs : RandomPlayer {
  void choose() {
    auto& chosen = miniGames().miniGameInfo.selectedSeq;
    chosen.clear();
    for (const auto& character : player().state<servers::Belongings>().characters)
      if (chosen.size() < 3 && character.minigame_limittime == 0) chosen.push_back(character.seq);
  }
  void enter() {
    choose();
    go(SCENE_MINIGAME_TAPTAP);
    waitUntil([&] { return game().isPlaying(); }, 15);
    pass(0.1);  // the first frame takes no taps
  }
  stairs::GameTab& game() { return world().findComponent<GUIminigameTapTap>()->game; }
  bool mustTurn() { return game().CurrentBlock()->Direction() != game().Direction(); }

  // Without the rest that follows each tap of the test player.
  void press(bool isRightStep = true) {
    const char* own = mustTurn() == isRightStep ? "btn_2" : "btn_1";
    const char* name = game().IsFever() ? "btn_3" : own;
    engine::Object& button = the(name);
    widget::Listener::of(button).press(button, true);
  }
  void climb(int32_t steps) {
    for (const int32_t goal = game().steps() + steps; game().steps() < goal && game().isPlaying(); pass(0.2))
      press();
  }
  bool isPaused() { return sees("stop_popup/window"); }
};

TEST_F(Stairs, TakeTheirMusicWithThem) {
  const auto music = [] { return SoundManager::GetSound(true).LastInfo().soundName; };
  enter();
  EXPECT_EQ(music(), "Sound/BGM_Minigame");
  go(SCENE_CHANNEL);
  EXPECT_EQ(music(), "Sound/BGM_Lobby");
}

TEST_F(Stairs, AreClimbedIntoFeverAndEndInAReward) {
  enter();
  picture("stairs_begin");
  tap(mustTurn() ? "btn_2" : "btn_1");
  EXPECT_EQ(game().steps(), 1);
  climb(14);
  picture("stairs_combo");
  while (!game().IsFever()) climb(1);
  const float left = game().timeLeft();
  const int32_t before = game().steps();
  press();
  pass(0.3);
  picture("stairs_fever");
  EXPECT_EQ(game().steps(), before + 2);
  climb(8);
  EXPECT_FLOAT_EQ(game().timeLeft(), left);
  EXPECT_FALSE(servers().heard<P_CG_MINIGAME_REWARD>().empty());
  waitUntil([&] { return !game().IsFever(); });
  pass(1.2);

  const int32_t score = game().steps();
  for (int32_t turn = 1; turn <= 3; ++turn) {
    press(false);
    pass(0.5);
    if (turn == 1) picture("stairs_fall");
    if (turn < 3) waitUntil([&] { return game().isPlaying(); });
    EXPECT_EQ(game().steps(), score);
    pass(0.2);
  }
  picture("stairs_next");
  ASSERT_EQ(servers().heard<P_CG_MINIGAME_END>().size(), 1u);
  EXPECT_EQ(servers().heard<P_CG_MINIGAME_END>()[0].finalStep, score);
  pass(5);
  picture("stairs_reward");
  EXPECT_TRUE(sees("reward_popup/LockInput"));
  while (scene() == SCENE_MINIGAME_TAPTAP) {
    tapAt({640, 300});
    pass(2);
  }
  EXPECT_EQ(scene(), SCENE_MINIGAME);
  EXPECT_EQ(miniGames().MinigameScore(Define::MINIGAME_TYPE::tabtab), score);
  enter();
  climb(3);
  picture("stairs_again");  // on the same steps
  EXPECT_EQ(game().steps(), 3);
}

TEST_F(Stairs, WaitWhileThePlayerPauses) {
  enter();
  climb(5);
  back();
  EXPECT_TRUE(isPaused()) << "the back key pauses";
  picture("stairs_paused");
  const float left = game().timeLeft();
  pass(3);
  EXPECT_EQ(game().timeLeft(), left);
  tap("Go on");
  climb(2);
  EXPECT_FALSE(isPaused());
  tap("btn_stop");
  tap("Give up");
  const auto pauses = servers().heard<P_CG_MINIGAME_PAUSE>();
  EXPECT_EQ(pauses.size(), 4u);
  EXPECT_FALSE(pauses.back().isPause);
  ASSERT_EQ(servers().heard<P_CG_MINIGAME_END>().size(), 1u);
  EXPECT_EQ(servers().heard<P_CG_MINIGAME_END>()[0].finalStep, 7);
}

TEST_F(Stairs, StandStillWhileThePlayerPausesWhateverIsAnsweredLate) {
  servers().delay<P_CG_MINIGAME_PAUSE>(1.5);
  enter();
  climb(5);
  back();
  pass(3);
  tap("Go on");
  climb(1);
  tap("btn_stop");
  const float left = game().timeLeft();
  pass(1.2);
  EXPECT_EQ(game().timeLeft(), left);
  tap("Go on");
  pass(0.5);
  EXPECT_TRUE(game().isPlaying());
}

TEST_F(Stairs, WaitWhileAnInvitationCoversThem) {
  enter();
  climb(5);
  P_GC_SUGGEST_GUEST offer;
  offer.pt = Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2;
  offer.mapID = 1;
  offer.slot = 1;
  offer.hostID = servers().person(0).id;
  player().send(offer);
  waitFor("invites you");
  pass(0.5);
  picture("stairs_invited");
  const float left = game().timeLeft();
  pass(3);
  EXPECT_EQ(game().timeLeft(), left);
  tap("Not now");
  tap("Go on");
  climb(2);
  EXPECT_EQ(game().steps(), 7);
  EXPECT_TRUE(servers().heard<P_CG_MINIGAME_END>().empty());
  player().send(offer);
  waitFor("invites you");
  pass(0.5);
  tap("btn_on");
  tap("btn_start");
  waitUntil([this] { return scene() != SCENE_MINIGAME_TAPTAP; });
  pass(1);
  ASSERT_EQ(servers().heard<P_CG_MINIGAME_END>().size(), 1u) << "what has been reached counts";
  EXPECT_EQ(servers().heard<P_CG_MINIGAME_END>()[0].finalStep, 7);
}

TEST_F(Stairs, WhoGivesUpInAFeverEndsIt) {
  enter();
  while (!game().IsFever()) climb(1);
  back();
  tap("Give up");
  EXPECT_EQ(world().time.scale, 1);
  waitUntil([this] { return bool(sees("reward_popup/LockInput")); });
  go(SCENE_LOBBY);
  enter();
  EXPECT_FALSE(sees("reward_popup/LockInput")) << "the result of a game whose player was called elsewhere";
}

TEST_F(Stairs, WhoRunsOutOfTimeLeavesTheirStepToTheNext) {
  enter();
  const auto character = minigames::chosenCharacter(0);
  ASSERT_TRUE(character);
  EXPECT_NEAR(game().timeLeft(), minigames::hitPoints(*character), 1);
  climb(3);
  const auto* block = game().CurrentBlock();
  pass(game().timeLeft() - 3);
  picture("stairs_last_seconds");
  EXPECT_EQ(textOf("character_pivot1/ani_main/time_count/time_num"), "3");
  const auto height = [&] {
    return block->object().worldPosition().y - the("game_game_camera").worldPosition().y;
  };
  const float before = height();
  waitUntil([&] { return game().tryCount() == 2 && game().isPlaying(); });
  EXPECT_EQ(game().CurrentBlock(), block);
  EXPECT_NEAR(height(), before, 0.01);
  EXPECT_EQ(game().steps(), 3);
  pass(1.1);
  climb(40);
  EXPECT_GE(game().steps(), 43) << "recycled steps follow each other";
}

TEST_F(Stairs, AFallOnATurnUndoesIt) {
  enter();
  while (mustTurn()) climb(1);
  const DIRECTION way = game().Direction();
  press(false);  // turns where the stairs go straight on
  EXPECT_NE(game().Direction(), way);
  waitUntil([&] { return game().isPlaying(); });
  EXPECT_FALSE(sees("character_pivot1")) << "who fell is gone";
  EXPECT_TRUE(sees("character_pivot2"));
  picture("stairs_after_a_fall");
  EXPECT_EQ(game().Direction(), way);
  EXPECT_EQ(game().tryCount(), 2);
}

TEST_F(Stairs, ARefusedGameLeadsBack) {
  servers().refuse<P_CG_MINIGAME_START>(-1);  // each server has its own reasons
  choose();
  go(SCENE_MINIGAME_TAPTAP);
  waitUntil([&] { return scene() == SCENE_MINIGAME; });
  pass(1);
}

TEST_F(Stairs, AResultThatDoesNotCountBringsNoPrize) {
  servers().refuse<P_CG_MINIGAME_END>(PACKET_ERROR_CODE::ERROR_MINIGAME_END);
  enter();
  climb(40);
  back();
  tap("Give up");
  waitUntil([&] { return scene() == SCENE_MINIGAME; });
  EXPECT_TRUE(shows("didn't count"));
  EXPECT_EQ(miniGames().MinigameScore(Define::MINIGAME_TYPE::tabtab), 0);
}

TEST_F(Stairs, ARefusedRewardStopsNoClimber) {
  servers().refuse<P_CG_MINIGAME_REWARD>(PACKET_ERROR_CODE::ERROR_MINIGAME_REWARD);
  enter();
  while (game().isPlaying() && servers().heard<P_CG_MINIGAME_REWARD>().empty()) climb(1);
  waitFor("can't be given");
  const int32_t before = game().steps();
  climb(5);
  EXPECT_TRUE(game().isPlaying());
  EXPECT_GE(game().steps(), before + 5);
}

TEST_F(Stairs, ALostConnectionLocksNothing) {
  enter();
  while (!game().IsFever()) climb(1);
  EXPECT_GT(world().time.scale, 1);
  servers().cut();
  waitFor("The connection was lost", 20);
  tap("OK");
  waitUntil([&] { return scene() == SCENE_LOBBY; });
  EXPECT_EQ(world().time.scale, 1);
  pass(2);
  tap("btn_menu");
}

TEST_F(Stairs, AreClimbedAtRandom) {
  enter();
  playAtRandom(1, 150);
}

struct UntaughtStairs : Stairs {
  UntaughtStairs() { startsByItself = false; }
};

TEST_F(UntaughtStairs, AreExplainedBeforeTheFirstGame) {
  player().privilege.tutorial.at(tables().GetTutorial("tutorial_minigame_play")->tutorialIndex) = 0;
  start();
  choose();
  go(SCENE_MINIGAME_TAPTAP);
  waitFor("Climb with the left button");
  pass(1);
  picture("stairs_lesson");
  EXPECT_TRUE(servers().heard<P_CG_MINIGAME_START>().empty());
  while (!game().isPlaying()) {
    tapAt({640, 360});
    pass(0.5);
  }
  EXPECT_EQ(servers().heard<P_CG_MINIGAME_START>().size(), 1u);
}

struct KoreanStairs : Stairs {
  KoreanStairs() { language = "kr"; }
};

TEST_F(KoreanStairs, FitTheirButtons) {
  enter();
  climb(4);
  back();
  picture("stairs_korean");
}

TEST_F(Stairs, AreAsFastAtAnyFrameRate) {
  enter();
  struct Seen {
    int32_t steps;
    float time, camera;
  };
  const auto play = [&](int rate) {
    const int32_t steps = game().steps();
    const float time = game().timeLeft();
    for (int frame = 0; frame < 2 * rate; ++frame) {
      if (frame % (rate / 5) == 0) press();
      world().frame(1.0 / rate);
    }
    for (int frame = 0; frame < rate / 2; ++frame) world().frame(1.0 / rate);
    return Seen{game().steps() - steps, time - game().timeLeft(),
                std::abs(the("game_game_camera").position().y)};
  };
  const Seen slow = play(30), fast = play(60);
  EXPECT_EQ(slow.steps, 10);
  EXPECT_EQ(fast.steps, slow.steps);
  EXPECT_NEAR(fast.time, slow.time, 0.001);
  EXPECT_NEAR(fast.camera, slow.camera, 1);
}

}  // namespace

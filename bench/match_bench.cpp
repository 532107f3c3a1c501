// Frames of a match, with all that is seen of it.
#include <benchmark/benchmark.h>

#include "app/game_global.h"
#include "engine/frame_list.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/local/chance_player.h"
#include "match/local/local_match.h"
#include "match/script/script_player.h"
#include "text/format.h"

namespace {

struct PlayedMatch {
  engine::World world;
  PlayedMatch() {
    // Seeded before the match begins, and the player below gets a fixed seed as well, so that
    // repetitions play under the same conditions.
    engine::random::seed(7);
    beginLocalMatch();
    while (!world.findComponent<ingame_main>()) world.frame(1.0 / 30);
    const auto main = world.findComponent<ingame_main>();
    main->object().add<ChancePlayer>().Init(*main, 7);
    while (world.time.now < 60) world.frame(1.0 / 30);  // some houses stand by then
  }
  // The body of a destructor runs before members go, so the match is reset while its world still
  // exists.
  ~PlayedMatch() { GameGlobal::DoReset(); }
};

// The fixed number of iterations makes every repetition cover the same stretch: 2,000 frames of
// 1/60 s, about 33 s of match time from second 60 on.
void matchFrame(benchmark::State& state) {
  PlayedMatch match;
  engine::FrameList frame;
  for (auto _ : state) {
    match.world.frame(1.0 / 60);
    recordFrame(frame);
  }
}
BENCHMARK(matchFrame)
    ->Unit(benchmark::kMicrosecond)
    ->Iterations(2000)
    ->Repetitions(3)
    ->ReportAggregatesOnly();

// Four players with pets. All blocks but the corners are built up and have a buff, and the pieces keep walking.
std::string lateMatch() {
  constexpr int blocks = 24, seats = 4, turns = 60;
  // Kept apart because one loop adds to both, and every line about the room, seats and blocks has
  // to stand before the first step.
  std::string head = "room seats=4\n", steps;
  for (int seat = 1; seat <= seats; ++seat)
    head += text::format("seat {0} dice.iteminfo_dice_ID=1 petInfo.seq={0} petInfo.id=2 petInfo.stamina=60\n",
                         seat);
  for (int id = 1; id < blocks; ++id) {
    if (id % 6 == 0) continue;  // the corners
    // Block 7 goes to player 7 % 4 + 1 = 4. Leaving out 6, 12 and 18 makes 20 owned blocks.
    const int owner = id % seats + 1;
    head += text::format("block {0} owner={1} grade=3\n", id, owner);
    steps += text::format(
        "ADD_BUFF_TO_BLOCK playerID={1} blockID={0} buffType=4 buffValue=2 triggerPlayerID={1} turnCount=-1 "
        "causeType=-1\n",
        id, owner);
  }
  // The players take turns, 15 each; the dice 2 and 3 agree with the 5 steps of the move.
  for (int turn = 0; turn < turns; ++turn)
    steps += text::format(
        "GIVE_TURN toId={0} remainedCycle=3 diceNum=2 diceId=1\nTHROW_DICE playerID={0} dice1=2 dice2=3 "
        "throwDiceId=1\n"
        "MOVE_FORWARD playerID={0} step=5 fakeStep=5 causeType=-1\n",
        turn % seats + 1);
  return head + steps;
}

void lateMatchFrame(benchmark::State& state) {
  engine::World world;
  const ScriptPlayer& script = ScriptPlayer::begin(lateMatch());
  while (!script.match() || script.match()->_currentTurnUserId < 1) world.frame(1.0 / 30);
  engine::FrameList frame;
  for (auto _ : state) {
    world.frame(1.0 / 60);
    recordFrame(frame);
  }
  // The measured frames last 3000 / 60 = 50 s. Had the script ended within them, some would have
  // shown a match without movement.
  if (script.isDone()) state.SkipWithError("the match has stood still");
  GameGlobal::DoReset();
}
BENCHMARK(lateMatchFrame)
    ->Unit(benchmark::kMicrosecond)
    ->Iterations(3000)
    ->Repetitions(3)
    ->ReportAggregatesOnly();

}  // namespace

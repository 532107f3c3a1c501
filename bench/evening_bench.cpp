// What an evening costs: the longest frame of the start, and for a player who owns 3,000 cards that of all
// screens, and the memory that stays in use.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "app/game_global.h"
#include "collection/cards/test_cards.h"
#include "engine/device.h"
#include "engine/memory.h"
#include "match/entry/match_making.h"
#include "testing/frame_time.h"
#include "testing/fresh_start.h"
#include "ui/popup_manager.h"

namespace {

struct Visitor : PlayingCardScreen {
  Visitor() {
    emptyHome();
    forgetProgram();
    account = servers::AccountKind::hoarder;
    start();
    if (inventory()._skillCardList.size() < 3000) throw std::runtime_error("the cards have not come");
  }
  void TestBody() override {}

  void backToTheLobby() {
    PopupManager::CloseAllPopup();
    global().ChangeScene(SCENE_LOBBY);
    passUntil([this] { return scene() == SCENE_LOBBY; }, patience);
    pass(1);
  }

  // Calls `leave` with the name of each screen that was open.
  void seeAllScreens(const std::function<void(const std::string&)>& leave) {
    for (int32_t screen = SCENE_LOBBY + 1; screen < SCENE_NUM; ++screen) {
      const std::string name(SceneFlow::GetSceneMessageName(screen));
      if (engine::ComponentType::find(name) == nullptr) continue;
      global().ChangeScene(screen);
      pass(2);
      leave(name);
      backToTheLobby();
    }
  }

  void playAMatch() {
    constexpr int32_t playType = Define::PLAY_TYPE::PLAY_TYPE_AI_2;
    NetworkProcess::Send_CG_SINGLE_MATCH(playType, 1, -1, 1);
    pass(60);
    backToTheLobby();
  }
};

// The slowest of several things that were timed one by one.
struct Slowest {
  double milliseconds = 0;
  std::string name;
  void add(const std::string& what) {
    const double took = takeLongestFrame();
    if (took <= milliseconds) return;
    milliseconds = took;
    name = what;
  }
  void tell(benchmark::State& state) const {
    state.SetIterationTime(milliseconds / 1000);
    state.SetLabel(name);
  }
};

void timed(benchmark::internal::Benchmark* benchmark) {
  benchmark->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1)->Repetitions(3);
}

void openingTheSlowestScreen(benchmark::State& state) {
  engine::reserveMemory(256);  // as the game does
  for (auto _ : state) {
    Visitor visitor;
    Slowest slowest;
    takeLongestFrame();
    visitor.seeAllScreens([&](const std::string& name) { slowest.add(name); });
    slowest.tell(state);
  }
}
BENCHMARK(openingTheSlowestScreen)->Apply(timed);

void sortingAndFilteringThousandsOfCards(benchmark::State& state) {
  engine::reserveMemory(256);
  for (auto _ : state) {
    Visitor visitor;
    Slowest slowest;
    visitor.openCards();
    takeLongestFrame();
    visitor.tap("btn_Latest");
    slowest.add("newest first");
    visitor.tap("btn_Latest");
    slowest.add("oldest first");
    visitor.search("rocket");
    slowest.add("found by name");
    if (visitor.screen().SkillCardListCount() < 10) state.SkipWithError("found nothing");
    slowest.tell(state);
  }
}
BENCHMARK(sortingAndFilteringThousandsOfCards)->Apply(timed);

// From the logos to the title, with everything downloaded before.
struct Returning : Playing {
  Returning() {
    emptyHome();
    forgetProgram();
    startsAsAWhole = true;
    start();
    tap("Download");
    reachTheTitle();
  }
  void TestBody() override {}
  void reachTheTitle() {
    waitUntil([this] { return world().sceneName() == "scene_login"; }, 20);
    pass(1);
  }
};

void aLaterStart(benchmark::State& state) {
  engine::reserveMemory(256);
  for (auto _ : state) {
    Returning player;
    takeLongestFrame();
    player.restart();
    player.reachTheTitle();
    state.SetIterationTime(takeLongestFrame() / 1000);
  }
}
BENCHMARK(aLaterStart)->Apply(timed);

// What any frame costs on this machine.
void theLobbyAtRest(benchmark::State& state) {
  for (auto _ : state) {
    Visitor visitor;
    visitor.pass(5);
    takeLongestFrame();
    visitor.pass(5);
    state.SetIterationTime(takeLongestFrame() / 1000);
  }
}
BENCHMARK(theLobbyAtRest)->Apply(timed);

// What the process holds, but for memory that is free for its next use. The stand-in servers and the test
// player are counted as well: they live in the same program.
double megabytesHeld() {
  return static_cast<double>(engine::device::memory().used - static_cast<int64_t>(mallinfo2().fordblks)) /
         (1 << 20);
}

void memoryOfAnEvening(benchmark::State& state) {
  constexpr int rounds = 10;
  for (auto _ : state) {
    Visitor visitor;
    for (int round = 1; round <= rounds; ++round) {
      visitor.seeAllScreens([](const std::string&) {});
      visitor.playAMatch();
      if (round == 2 || round == rounds)
        state.counters["MB after " + std::to_string(round)] = megabytesHeld();
    }
  }
}
BENCHMARK(memoryOfAnEvening)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace

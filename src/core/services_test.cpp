// Services that run on the world's clocks: schedules, tracked routines, the log of the game.
#include <gmock/gmock.h>

#include "core/coroutine_manager.h"
#include "core/mlog.h"
#include "core/object_pools.h"
#include "core/schedule_manager.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "testing/log_watch.h"

namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;

struct ServicesTest : testing::Test {
  engine::World world;
  void pass(int seconds) {
    for (int i = 0; i < 4 * seconds; ++i) world.frame(0.25);
  }
};

TEST_F(ServicesTest, SingletonsAreMadeOnFirstUseAndOutliveScenes) {
  expectError("no scene called another");
  EXPECT_FALSE(ScheduleManager::IsVaild());
  EXPECT_EQ(ScheduleManager::Instance().object().name(), "_ScheduleManager");
  const engine::Ref<ScheduleManager> one = ScheduleManager::Instance();
  world.loadScene("another");
  pass(1);
  EXPECT_EQ(one.get(), &ScheduleManager::Instance());
}

TEST_F(ServicesTest, SchedulesWaitForTheirCondition) {
  bool waits = true;
  int looks = 0, done = 0;
  ScheduleManager& schedules = ScheduleManager::Instance();
  schedules.AddOrUpdate({"bet", [&] { return ++looks, waits; }, [&] { ++done; }});
  schedules.Run("unknown");
  schedules.Run("bet");
  schedules.Run("bet");
  EXPECT_EQ(looks, 1);
  pass(3);
  EXPECT_EQ(looks, 4);

  schedules.Stop("bet");
  waits = false;
  pass(3);
  EXPECT_EQ(done, 0);
  schedules.Run("bet");
  EXPECT_EQ(done, 1);
  pass(3);
  EXPECT_EQ(done, 1);

  // After it has run once it can run again, and takes a new condition while it waits.
  waits = true;
  schedules.Run("bet");
  schedules.AddOrUpdate({"bet", [] { return false; }, [&] { done = 100; }});
  pass(2);
  EXPECT_EQ(done, 2);

  // An action may ask for the next round itself.
  schedules.AddOrUpdate({"again", [] { return false; }, [&] { ++done, schedules.Run("again"); }});
  schedules.Run("again");
  EXPECT_EQ(done, 3);
}

engine::Routine last(float seconds, bool fails) {
  co_await engine::seconds(seconds);
  if (fails) throw std::runtime_error("broken animation");
}

TEST_F(ServicesTest, TellsWhenTheLastTrackedRoutineHasEnded) {
  expectError("broken animation");
  CoroutineManager& manager = CoroutineManager::Instance();
  int complete = 0;
  const engine::Subscription listening = manager.OnAllCoroutinesComplete.listen([&] { ++complete; });
  manager.StartTrackedCoroutine(last(1, false));
  manager.StartTrackedCoroutine(last(2, true));
  EXPECT_EQ(manager.CoroutineCount(), 2);
  pass(1);
  world.frame(0.1);
  EXPECT_EQ(manager.CoroutineCount(), 1);
  EXPECT_EQ(complete, 0);
  pass(2);
  EXPECT_EQ(manager.CoroutineCount(), 0);
  EXPECT_EQ(complete, 1);

  int called = 0;
  manager.Invoke([&] { ++called; }, 1);
  manager.Invoke([&] { called += 10; }, 1).end();
  manager.Invoke(last(1, false), [&] { called += 100; });
  pass(2);
  EXPECT_EQ(called, 101);
}

TEST_F(ServicesTest, PoolsUseTheirCopiesAgain) {
  engine::Object& board = engine::Object::create("board");
  engine::Object& original = engine::Object::create("clock");
  original.add<engine::ClipPlayer>();
  original.setActive(false);
  InGameObjectPool<engine::ClipPlayer> pool(&board, original);
  const engine::Ref<engine::ClipPlayer> first = pool.rent(), second = pool.rent();
  EXPECT_EQ(board.childCount(), 2u);
  EXPECT_TRUE(first->object().activeInHierarchy());
  pool.giveBack(first);
  EXPECT_FALSE(first->object().active());
  EXPECT_EQ(pool.rent(), first);
  second->object().destroyNow();
  pool.giveBack(second);
  EXPECT_EQ(pool.count(), 0u);
}

TEST_F(ServicesTest, GameLogFollowsItsSwitch) {
  MLog::SetLogEnable(false);
  std::vector<std::string> heard;
  const int id = engine::addLogListener([&](const engine::LogEntry& entry) { heard.push_back(entry.text); });
  std::string critical, trace;
  MLog::OnCriticalLog(
      [&](const std::string& line, const std::string& where) { critical = line, trace = where; });
  for (int i = 0; i < 41; ++i) MLog::Log("line " + std::to_string(i));
  MLog::LogCritical("lost");
  EXPECT_TRUE(heard.empty());
  EXPECT_THAT(critical, EndsWith("] lost"));
  EXPECT_THAT(trace, HasSubstr("testing::Test::Run"));
  EXPECT_THAT(trace, Not(HasSubstr("MLog::")));

  MLog::SetLogEnable(true);
  ASSERT_EQ(heard.size(), 40u);
  EXPECT_THAT(heard.front(), EndsWith("] line 2"));
  EXPECT_EQ(heard.front().rfind("[0:.000] [0:.000] ", 0), 0u);

  heard.clear();
  MLog::SetMaxLineLength(3);
  MLog::SetFilters({"주사위"});
  MLog::Log("주사위를 던진다");
  MLog::Log("other");
  EXPECT_THAT(heard, ElementsAre("[0:.000] 주사위"));
  MLog::SetMaxLineLength(0);
  MLog::SetFilters({});
  MLog::SetLogEnable(false);
  MLog::OnCriticalLog({});
  engine::removeLogListener(id);
}

}  // namespace

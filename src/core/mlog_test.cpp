#include "core/mlog.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/world.h"

namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;

struct GameLog : testing::Test {
  engine::World world;
  std::vector<std::string> heard;
  const int listener =
      engine::addLogListener([this](const engine::LogEntry& entry) { heard.push_back(entry.text); });
  ~GameLog() override { engine::removeLogListener(listener); }
};

TEST_F(GameLog, FollowsItsSwitch) {
  MLog::SetLogEnable(false);
  std::string critical, trace;
  MLog::OnCriticalLog([&](const std::string& line, const std::string& where) {
    critical = line;
    trace = where;
  });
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
  MLog::OnCriticalLog({});
}

TEST_F(GameLog, KeepsToItsFiltersAndItsLength) {
  MLog::SetMaxLineLength(3);
  MLog::SetFilters({"주사위"});
  MLog::Log("주사위를 던진다");
  MLog::Log("other");
  EXPECT_THAT(heard, ElementsAre("[0:.000] 주사위"));
}

}  // namespace

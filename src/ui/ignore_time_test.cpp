#include "ui/ignore_time.h"

#include <gtest/gtest.h>

#include "core/time_manager.h"
#include "engine/world.h"
#include "widgets/make.h"

namespace {

struct TimeNotes : testing::Test {
  TimeNotes() {
    widget::addChild(row, "desc").add<widget::Label>().setText("an ability");
    TimeManager::SetUTCStandard(now);
  }
  widget::Label& note() { return *row.find("note")->get<widget::Label>(); }
  engine::Color colorFor(int64_t start) {
    IgnoreTime::ShowTime(row, {.startTime = start, .path = "desc", .name = "note"});
    return note().color();
  }

  static constexpr int64_t now = 1'700'000'000;
  engine::World world;
  engine::Object& row = engine::Object::create("row");
};

TEST_F(TimeNotes, TellWhenSomethingEnds) {
  for (const auto& [end, text] : {std::pair(now, "E : 2023/11/14 22:13:20"), {int64_t(-1), "E : - "}}) {
    IgnoreTime::ShowTime(row, {.endTime = end, .isEndTime = true, .path = "desc", .name = "note"});
    EXPECT_EQ(note().text(), text);
  }
  EXPECT_EQ(row.childCount(), 2u);  // the second took the first one's place
  EXPECT_EQ(note().object().position().y, 0);

  IgnoreTime::OnOff.set(false);
  IgnoreTime::ShowTime(row, {.endTime = now, .isEndTime = true, .path = "desc", .name = "note"});
  EXPECT_FALSE(row.find("note"));
}

TEST_F(TimeNotes, AreGreenOnceItHasBegun) {
  EXPECT_EQ(colorFor(now), (engine::Color{1, 0, 0}));
  EXPECT_EQ(note().text(), "S : 2023/11/14 22:13:20");
  TimeManager::AddTestAddTime(1);
  IgnoreTime::OnChangeStartEnd();
  EXPECT_EQ(note().color(), (engine::Color{0, 1, 0}));
  EXPECT_EQ(colorFor(-1), (engine::Color{0, 1, 0}));
  EXPECT_EQ(note().text(), "S : - ");
}

}  // namespace

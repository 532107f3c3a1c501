#include "ui/tab_binders.h"

#include <gmock/gmock.h>

#include "data/records/define.h"
#include "engine/assets.h"
#include "widgets/grid.h"
#include "widgets/label.h"
#include "widgets/test_screen.h"

namespace {

using engine::Object;

struct Binders : testing::Test, widget::TestScreen {};

TEST_F(Binders, ALadderShowsOneGradeAtATime) {
  using enum Define::RANK_LADDER_GROUP_GRADE::Type;
  Object& ladder = Object::create("ladder", &anchor);
  for (const char* name : {"none", "placement", "bronze", "silver", "gold", "platinum", "diamond", "master",
                           "challenger", "genius"})
    Object::create("rank", &Object::create(name, &ladder)).add<widget::Label>();
  const auto shown = [&] {
    std::string names;
    for (size_t i = 0; i < ladder.childCount(); ++i)
      if (ladder.child(i).active()) names += ladder.child(i).name();
    return names;
  };
  UIDefine::LadderGradeImage image;
  image.Initialize(ladder);
  image.SetLabel("rank", "nowhere");
  EXPECT_EQ(shown(), "");
  image.Set(RANK_LADDER_GROUP_BATCH);
  EXPECT_EQ(shown(), "placement");
  image.Set(RANK_LADDER_GROUP_GOLD);
  image.SetLabel("rank", "7");
  EXPECT_EQ(shown(), "gold");
  EXPECT_EQ(image._goPrevGrade, ladder.find("placement"));
  EXPECT_EQ(ladder.find("gold/rank")->get<widget::Label>()->text(), "7");
}

TEST_F(Binders, ASortButtonTurnsItsArrow) {
  const auto made = engine::assets::instantiate("Prefab/frames/sort_button", &anchor);
  UIDefine::SortButton button;
  button.Init(*made);
  button.SetEnable(true);
  button.SetArrowUp(true);
  const auto arrow = made->find("arrow_updown")->get<widget::Sprite>();
  EXPECT_TRUE(made->find("on")->active());
  EXPECT_THAT(arrow->name(), testing::EndsWith("Skill_sort_up"));
  button.SetArrowUp(false);
  EXPECT_THAT(arrow->name(), testing::EndsWith("Skill_sort_down"));
}

TEST_F(Binders, TabsAreAsWideAsTheirNumberAllows) {
  Object& strip = Object::create("strip", &anchor);
  strip.add<widget::Grid>();
  auto& tabs = strip.add<UITab>();
  tabs._tabs = {{2, 300}, {3, 200}};
  for (int i = 0; i < 2; ++i) {
    Object& tab = Object::create("tab", &strip);
    tabs._backgroundWidges.push_back(tab.add<widget::Widget>());
    tabs._boxColliderWidges.push_back(tab.add<widget::Collider>());
  }
  tabs.UpdateAll(2);
  tabs.UpdateAll(4);  // there is no width for four tabs, so the last one stays
  EXPECT_EQ(tabs._backgroundWidges[1]->width(), 300);
  EXPECT_EQ(tabs._boxColliderWidges[1]->size.x, 300);
  EXPECT_EQ(strip.child(1).position().x - strip.child(0).position().x, 300);
}

}  // namespace

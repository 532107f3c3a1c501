#include "ui/parts/animators.h"

#include "data/settings/global_so.h"
#include "data/settings/settings_asset.h"
#include "ui/parts/test_parts.h"
#include "ui/spring_val.h"
#include "widgets/progress_bar.h"

namespace {

using namespace engine;
using namespace widget;
using testing::ElementsAre;

struct Animators : PartsScreen {};

TEST_F(Animators, FadeAndFillOverTime) {
  load(R"(<widget path="group"><widget path="inner" active="0"/></widget>
    <component class="TweenObjectAlphaPingPong" _goTarget="group" _isRecurcive="1" _from="0.2" _duration="1"
               _animationCurve="linear 0:0 0.5:1 1:1"/>
    <progress path="bar"><component class="UpdateUIProgressBarByTime" duration="2"/></progress>)");
  for (int round = 0; round < 2; ++round) {
    EXPECT_FLOAT_EQ(the<Widget>("group/inner").alpha(), 0.2f);
    EXPECT_EQ(the<ProgressBar>("bar").value(), 0);
    frame(5);
    EXPECT_NEAR(the<Widget>("group/inner").alpha(), 1, 0.01f);
    EXPECT_NEAR(the<ProgressBar>("bar").value(), 0.25f, 0.01f);
    frame(20);
    EXPECT_EQ(the<ProgressBar>("bar").value(), 1);
    showAgain();
  }
}

TEST_F(Animators, ANoticeClosesByItselfUnlessItIsHiddenBefore) {
  load(R"(<popup path="notice"><component class="DelayPopupOut" _seconds="1"/></popup>)");
  int told = 0;
  for (int twice = 0; twice < 2; ++twice)
    the<DelayPopupOut>("notice").SetAction(*anchor.get<Panel>(), [&] { ++told; });
  frame(8);
  showAgain();
  frame(8);
  EXPECT_EQ(told, 0);
  frame(8);
  EXPECT_EQ(told, 1);
  EXPECT_FALSE(at("notice").active());
}

TEST_F(Animators, BadgesTakeTurns) {
  load(R"(<widget path="{one,two}" active="0"><component class="TweenAlpha" from="0" to="1" duration="1"
      curve="linear 0:0 0.5:1 1:0"/></widget>
    <component class="GUIWidgetAlphaRolling" _target1="one" _target2="two"/>)");
  the<GUIWidgetAlphaRolling>().Begin();
  std::string seen;
  for (int i = 0; i < 25; ++i) {
    frame();
    const float one = the<Widget>("one").alpha(), two = the<Widget>("two").alpha();
    EXPECT_LT(std::min(one, two), 0.01f) << i;
    if (const char now = one > two ? '1' : '2'; std::max(one, two) > 0.5f && !seen.ends_with(now))
      seen += now;
  }
  EXPECT_EQ(seen, "212");
  the<GUIWidgetAlphaRolling>().End(true, false);
  frame(3);
  EXPECT_EQ(the<Widget>("one").alpha(), 1);
  EXPECT_FALSE(at("two").active());
}

TEST_F(Animators, EditionsBreatheInStep) {
  load(R"(<widget path="{early,late}" alpha="0.9"><component class="EditionTweenAlpha"/></widget>)");
  std::vector<bool> looks;
  auto &early = the<EditionTweenAlpha>("early"), &late = the<EditionTweenAlpha>("late");
  early.Initialize(true, [&](bool look) { looks.push_back(look); });
  frame(3);
  late.Initialize(true);
  frame(2);
  const float before = early.value();
  EXPECT_EQ(late.value(), before);
  frame();
  EXPECT_NE(early.value(), before);
  frame(int(20 * util::LoadSo<GlobalSo>().editionTweenAlphaDuration));
  EXPECT_THAT(looks, ElementsAre(false, true));
  early.Initialize(false);
  frame();
  EXPECT_FLOAT_EQ(early.value(), 0.9f);
}

TEST_F(Animators, NumbersRunToTheirEnd) {
  load(R"(<component class="SmoothVal"/><component class="SpringVal" _MaxDiff="10"/>)");
  std::vector<int> steps;
  const auto note = [&](float value) { steps.push_back(int(std::lround(value))); };
  int arrived = 0;
  the<SmoothVal>().Play(note, 0, 0, 8, 100);
  the<SpringVal>().OnFinished = [&] { ++arrived; };
  the<SpringVal>().SetTargetVal(8);
  frame(3);
  EXPECT_NEAR(the<SpringVal>().CurVal, 3, 0.01f);
  frame(20);
  EXPECT_EQ(arrived, 1);
  top->setActive(false);
  the<SmoothVal>().Play(note, 1, 0, 50, 0);
  EXPECT_THAT(steps, ElementsAre(0, 1, 3, 6, 8, 50));
}

TEST_F(Animators, AFadeGoesThereAndBack) {
  Object& object = box("glow", {0, 0, 10, 10});
  int cycles = 0;
  object.add<TweenAlphaPingPong>().cycle.add([&] { ++cycles; });
  frame(25);
  EXPECT_NEAR(object.get<Widget>()->alpha(), 0.75f, 0.01f);
  frame(16);
  EXPECT_EQ(cycles, 1);
}

TEST_F(Animators, AJumpBouncesBack) {
  Object& die = Object::create("die");
  std::vector<int> bounces;
  TweenJump& jump = TweenJump::Begin(die, 1, {}, {2, 0}, 1, 1, 2);
  jump.SetDelegate([&](int left, int, int) { bounces.push_back(left); });
  frame(5);
  EXPECT_NEAR(die.position().y, 1, 0.01f);
  frame(9);
  EXPECT_NEAR(die.position().x, 1.96f, 0.02f) << "a little back from where it came down";
  EXPECT_GT(die.position().y, 0.1f);
  frame(11);
  EXPECT_TRUE(jump.IsDone());
  EXPECT_THAT(bounces, ElementsAre(2, 1));
}

}  // namespace

/*
 * Builds small screens from markup or by hand, changes a text, a visibility or a position, and
 * checks where the icons, frames and depths around it end up. What follows a text is read after
 * two frames, because the layout needs time to settle; switching an object on or off, raising
 * depths and measuring bounds are read at once.
 */
#include "ui/parts/label_layout.h"

#include "ui/parts/screen_shape.h"
#include "ui/parts/test_parts.h"

namespace {

using namespace engine;
using namespace widget;

struct LabelLayout : PartsScreen {};

TEST_F(LabelLayout, FollowWhatChangesLater) {
  load(R"(<widget path="{icon,badge,pushed}" width="20" height="20"/>
    <label path="text" pivot="left" text="Hi">
      <component class="GUILabelIconAttacher"><_labelIconAttacherInfo _uiWidget="icon" _algin="RIGHT"/></component>
      <component class="GUILabelIconAttacherActive" SelfGO="icon" TargetGO="badge"/>
      <component class="UILabelIconPusher" _icons="pushed" _label="text" _pivotEdge="Right"/>
    </label>
    <widget path="pinned" at="0,90"><component class="FixObjectPostion"/></widget>
    <row path="handle" at="0,-200" width="100" height="100"/>)");
  Label& text = the<Label>("text");
  frame(2);
  text.setText("A longer text");
  frame(2);
  const float width = text.width();
  // The pushed widget is 20 wide and has no offset, so its middle rests 10 beyond the right edge
  // of the label, which starts at x 0.
  EXPECT_NEAR(at("pushed").position().x, width + 10, 0.2f);
  text.setText("Hi");
  frame(2);
  EXPECT_NEAR(at("pushed").position().x, width + 10, 0.2f) << "it is never pulled back";

  at("badge").setActive(false);
  // No frame runs in between: the icon has to move as soon as the badge is switched.
  EXPECT_FLOAT_EQ(at("icon").position().x, text.width() + 11.5f);
  at("badge").setActive(true);
  EXPECT_FLOAT_EQ(at("icon").position().x, text.width() + 60);

  down({0, -200});
  at("pinned").setPosition({50, 50});
  frame();
  EXPECT_EQ(at("pinned").position().x, 50);
  up({0, -200});
  frame();
  EXPECT_NEAR(at("pinned").position().y, 90, 0.01f);
}

TEST_F(LabelLayout, MeasureAndReorderWhenAsked) {
  load(
      R"(<widget path="a/deep" width="101" height="30" depth="3"/><widget path="hidden" depth="1" active="0"/>
    <panel path="menu" depth="2"><component class="UIUpdatePanelDepth" _depth="70"/></panel>
    <component class="AddDepthHelper" _addDepthValue="10"/><component class="WidgetBoundsHelper"/>
)");
  the<AddDepthHelper>().Apply();
  // 3 + 10, and below it 1 + 10: an inactive widget is raised as well.
  EXPECT_EQ(the<Widget>("a/deep").depth(), 13);
  EXPECT_EQ(the<Widget>("hidden").depth(), 11);
  the<WidgetBoundsHelper>().UpdateBounds(*top);
  EXPECT_EQ(the<WidgetBoundsHelper>().Width, 101);
  the<UIUpdatePanelDepth>("menu").Initialize();
  the<UIUpdatePanelDepth>("menu").Refresh();
  EXPECT_EQ(the<Panel>("menu").depth(), 70);
}

TEST_F(LabelLayout, IconsAndFramesFollowALabel) {
  Label& text = label(100, 30);
  text.setPivot(Pivot::left);
  text.object().setPosition({});
  Object &icon = box("icon", {0, 0, 20, 20}), &frame_ = box("frame", {0, 0, 20, 20});
  // Off while the components are added, so that enabled() and its Refresh() find the target and
  // the width limit already set.
  text.object().setActive(false);
  auto& resizer = text.object().add<GUIWidgetResizerFromLabel>();
  resizer._target = frame_.get<Widget>();
  resizer._maxWidth = 200;
  text.object().add<GUILabelIconAttacher>().GetInfo() = {
      {icon.get<Widget>(), LabelIconAttacherInfo::ALIGN::RIGHT, {5, 0}}};
  text.object().setActive(true);
  for (const bool isLong : {true, false}) {
    text.setText(isLong ? "A text that is far too long for one line" : "Hi");
    frame(2);
    // The long text stops at 200, with the frame at 220 and the icon at 205; the short one must
    // shrink all three again.
    EXPECT_EQ(text.width() == 200, isLong);
    EXPECT_EQ(frame_.get<Widget>()->width(), text.width() + 20);
    EXPECT_EQ(icon.position().x, text.width() + 5);
  }
}

}  // namespace

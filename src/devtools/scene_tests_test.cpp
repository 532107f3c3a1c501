#include "devtools/scene_tests.h"

#include "devtools/inspector.h"
#include "engine/input.h"
#include "servers/play_boxes.h"
#include "testing/playing.h"
#include "tutorial/shared/spot_light.h"
#include "widgets/widget.h"

namespace {

using devtools::inspect;
using engine::Input;
using engine::Key;
using testing::AllOf;
using testing::HasSubstr;

struct ClipTests : testing::Test {
  void pass(double seconds) {
    constexpr double frame = 0.05;
    for (; seconds > 1e-6; seconds -= frame) {
      world.frame(frame);
      Input::get().endFrame();
    }
  }
  void press(Key key) {
    Input::get().press(key);
    pass(0.05);
  }
  engine::World world;
};

TEST_F(ClipTests, StepWithTheArrows) {
  engine::Object& piece = engine::Object::create("piece");
  auto& clips = piece.add<engine::ClipPlayer>();
  for (const char* name : {"a", "b", "c"})
    clips.add(engine::Clip::parse("<clip><move at.x=\"0:0 1:1\"/></clip>"), name);
  auto& test = piece.add<devtools::AnimationTestCtrl>();
  for (const auto& [key, name] : {std::pair(Key::right, "b"), std::pair(Key::right, "c"),
                                  std::pair(Key::right, "a"), std::pair(Key::left, "c")}) {
    press(key);
    EXPECT_EQ(test.currentAniName(), name);
    EXPECT_TRUE(clips.playing(name));
  }
  expectError("No Ani");
  inspect("AnimationTestCtrl._index=3");
}

TEST_F(ClipTests, PlayTheNextClipAtASpace) {
  engine::Object& piece = engine::Object::create("piece");
  auto& clips = piece.add<engine::ClipPlayer>();
  for (const char* name : {"a", "b"})
    clips.add(engine::Clip::parse("<clip><move at.x=\"0:0 1:1\"/></clip>"), name);
  auto& test = piece.add<devtools::CharacterAniTest>();
  pass(1.5);
  EXPECT_TRUE(clips.playing("b"));  // by itself
  test.destroyNow();
  piece.add<devtools::CharacterAniTest>().isAutoPlay = false;
  pass(1.5);
  EXPECT_FALSE(clips.playing());
  press(Key::space);
  EXPECT_TRUE(clips.playing("b"));
}

struct SceneTests : Playing {};

TEST_F(SceneTests, TheSpotLightFollowsTheKeys) {
  inspect("add TestF12 btn_game_start");
  const auto light = [] { return engine::World::current().findComponent<GUISpotLight>(); };
  const auto holeAfter = [&](Key pressed) {
    Input::get().press(pressed);
    pass(0.5);
    return light() ? light()->hole() : engine::Rect();
  };
  const engine::Rect atPlace = holeAfter(Key::f10);
  picture("spot_light_at_a_place");
  EXPECT_NEAR((atPlace.center() - engine::Vec2(640, 360)).length(), 0, 2);
  EXPECT_EQ(atPlace.width, 200);
  const auto& button = *the("btn_game_start").inChildren<widget::Widget>();
  const engine::Rect onButton = holeAfter(Key::f11);
  picture("spot_light_on_button");
  EXPECT_EQ(onButton.width, static_cast<float>(button.width()));
  const engine::Rect withSize = holeAfter(Key::f12);
  picture("spot_light_with_a_size");
  EXPECT_EQ(withSize.width, 200);
  EXPECT_NEAR((withSize.center() - onButton.center()).length(), 0, 2);
  EXPECT_GT((withSize.center() - atPlace.center()).length(), 100);
  holeAfter(Key::f9);
  EXPECT_FALSE(light());
}

TEST_F(SceneTests, ThePlayBoxesAreAsTheServerSentThem) {
  const int64_t first = player().state<servers::PlayBoxes>().boxes[0].seq;
  servers::tellPlayBoxes(player());
  pass(1);
  EXPECT_THAT(inspect("add PlayBoxDataSo"),
              AllOf(HasSubstr("playBoxConfigList.0:"), HasSubstr("playBoxInfoList[0]."),
                    HasSubstr("_playBoxList[0].seq:" + std::to_string(first))));
}

}  // namespace

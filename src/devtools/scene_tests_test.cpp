#include "devtools/scene_tests.h"

#include "devtools/inspector.h"
#include "engine/input.h"
#include "servers/play_boxes.h"
#include "testing/playing.h"
#include "tutorial/shared/spot_light.h"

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
  const auto isLit = [] {
    const auto light = engine::World::current().findComponent<GUISpotLight>();
    return light && light->isShown();
  };
  const auto key = [this](Key pressed) {
    Input::get().press(pressed);
    pass(0.5);
  };
  for (const auto& [pressed, name] :
       {std::pair(Key::f10, "spot_light_at_a_place"), std::pair(Key::f11, "spot_light_on_button"),
        std::pair(Key::f12, "spot_light_with_a_size")}) {
    key(pressed);
    EXPECT_TRUE(isLit()) << name;
    picture(name);
  }
  key(Key::f9);
  EXPECT_FALSE(isLit());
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

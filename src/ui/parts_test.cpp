// The message box, and small parts of templates that do their work alone.
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "core/resource_manager.h"
#include "engine/assets.h"
#include "engine/world.h"
#include "ui/msg_box.h"
#include "ui/presentation_parts.h"
#include "widgets/button.h"
#include "widgets/make.h"
#include "widgets/panel.h"

namespace {

using engine::Object;
using engine::Ref;

// Runs the message box against a template folder of its own, which holds a single popup, and puts
// the usual folder back at the end.
struct MsgBoxTest : testing::Test {
  const std::string usual = engine::assets::folder();
  // The process number keeps test runs at the same time out of each other's folder.
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("boxes" + std::to_string(getpid()));
  engine::World world;

  MsgBoxTest() {
    const auto path = folder / "UI_Prefab/Common_popup";
    std::filesystem::create_directories(path);
    std::ofstream(path / "popup_M_Type03.xml") << R"(<object>
      <label path="txt_title"/> <label path="txt_body"/>
      <button path="my_btn_ok_2"/> <button path="btn_cancel"/> <button path="other"/>
      <clip name="popup_out" length="0.5"/>
    </object>)";
    engine::assets::setFolder(folder.string());
    Object::create("Camera", &Object::create("UI Root"));
  }
  ~MsgBoxTest() override {
    engine::assets::setFolder(usual);
    std::filesystem::remove_all(folder);
  }
  Ref<Object> show(MsgBox::MsgDelegate answered = {}) {
    return MsgBox::ShowSimpleMsg(MsgBox::YES_NO, MsgBox::SIZE_M, "Quit", "Leave?", std::move(answered));
  }
  void press(const Object& box, std::string_view button) {
    box.find(button)->get<widget::Button>()->onClick();
    // 15 frames of 0.05 make 0.75, longer than the closing clip's 0.5, so a box that closes is
    // gone when this returns.
    for (int i = 0; i < 15; ++i) world.frame(0.05);
  }
};

TEST_F(MsgBoxTest, AsksAndStaysUntilItIsClosed) {
  std::vector<MsgBox::MSG> answers;
  const Ref<Object> box = show([&](Object& asked, MsgBox::MSG answer) {
    answers.push_back(answer);
    // Only "no" closes the box, so it must survive the first answer.
    if (answer == MsgBox::MSG::NO) MsgBox::Main().CloseMsg(asked);
  });
  ASSERT_TRUE(box);
  EXPECT_EQ(box->find("txt_body")->get<widget::Label>()->text(), "Leave?");
  press(*box, "other");
  press(*box, "my_btn_ok_2");
  EXPECT_TRUE(box);
  press(*box, "btn_cancel");
  EXPECT_FALSE(box);
  EXPECT_THAT(answers, testing::ElementsAre(MsgBox::MSG::YES, MsgBox::MSG::NO));

  const Ref<Object> plain = show();
  press(*plain, "btn_cancel");
  EXPECT_FALSE(plain) << "nobody asked: it closes by itself";
  // There is no template for the large size here, so no box comes back.
  EXPECT_FALSE(MsgBox::ShowSimpleMsg(MsgBox::YES, MsgBox::SIZE_L, "", ""));
}

struct PartsTest : testing::Test {
  engine::World world;
  Object& object = Object::create("object");
};

TEST_F(PartsTest, FrameGrowsWithItsLabels) {
  auto& frame = object.add<widget::Widget>();
  frame.setSize(200, 40);
  auto& resize = object.add<ResizeByLabel>();
  for (const auto [width, height] : {std::pair{80, 24}, {130, 18}}) {
    auto& label = Object::create("label", &object).add<widget::Label>();
    // Clamped labels keep the size they are given, so the sums below do not depend on a font.
    label.setOverflow(widget::Overflow::clamp);
    label.setSize(width, height);
    resize._baseLabel.push_back(label);
  }
  world.frame(0.1);
  // Widths add up and the greater height counts, each with 20 more: 80 + 130 + 20 = 230, and 24 +
  // 20 = 44.
  EXPECT_EQ(frame.width(), 230);
  EXPECT_EQ(frame.height(), 44);
}

TEST_F(PartsTest, TurnsAboutTheWorldsAxis) {
  object.setAngles({0, 0, 90});
  auto& turn = object.add<Rotate>();
  turn._type = Rotate::TYPE::Y;
  world.frame(0.5);
  const engine::Vec3 forward = object.worldRotation() * engine::Vec3(0, 0, 1);
  // After the roll by 90 degrees the object's own y axis lies along the world's x. Turning about
  // that one would leave forward.x at 0; a quarter turn about the world's y makes it 1.
  EXPECT_NEAR(forward.x, 1, 0.001f);
}

TEST_F(PartsTest, StorySceneEndsWithItsLastClip) {
  auto& player = object.add<engine::ClipPlayer>();
  player.add(engine::Clip::parse(R"(<clip name="one" length="0.2"/>)"));
  player.add(engine::Clip::parse(R"(<clip name="two" length="0.2"/>)"));
  object.add<StorySceneAniPlayer>();
  const Ref<Object> scene = object;
  for (int i = 0; i < 3; ++i) world.frame(0.1);
  ASSERT_TRUE(scene);
  // 0.3 has passed, so the first clip of 0.2 is over and the second runs; after 0.7 both are over
  // and the object is destroyed.
  EXPECT_TRUE(player.playing("two"));
  for (int i = 0; i < 4; ++i) world.frame(0.1);
  EXPECT_FALSE(scene);
}

}  // namespace

#include "ui/msg_box.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/assets.h"
#include "engine/world.h"
#include "widgets/button.h"
#include "widgets/label.h"

namespace {

using engine::Object;
using engine::Ref;

struct MsgBoxTest : testing::Test {
  const std::string usual = engine::assets::folder();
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
    for (int i = 0; i < 15; ++i) world.frame(0.05);
  }
};

TEST_F(MsgBoxTest, AsksAndStaysUntilItIsClosed) {
  std::vector<MsgBox::MSG> answers;
  const Ref<Object> box = show([&](Object& asked, MsgBox::MSG answer) {
    answers.push_back(answer);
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
  EXPECT_FALSE(MsgBox::ShowSimpleMsg(MsgBox::YES, MsgBox::SIZE_L, "", ""));
}

}  // namespace

// Screens outside of the match: one is shown, the others wait as they were left.
#include "ui/gui_manager.h"

#include <gtest/gtest.h>

#include "app/game_global.h"
#include "engine/world.h"
#include "testing/log_watch.h"
#include "ui/template_class.h"
#include "widgets/button.h"
#include "widgets/label.h"

namespace {

struct GUISample : UIRootEx {
  Bound<widget::Label> title{this, "AnchorTopLeft/title"};
  Bound<widget::Button> next{this, "Anchor/btn_next"};
  int taps = 0;

  void Initialize() override {
    UIRootEx::Initialize();
    next->clicked.set([this] { title->setText(std::to_string(++taps)); }, this);
  }
};
const TemplateClass<GUISample> registered{"GUISample", "SAMPLE_UI_ROOT"};

TEST(Screens, KeepTheirStateOrAreMadeAnew) {
  expectError("NO_SUCH_UI_ROOT");
  global().currentScene = SCENE::SCENE_LOBBY;
  engine::World world;
  GUIManager& gui = *GUIManager::Instance();
  const auto open = [&](int32_t scene, const char* name) {
    auto* screen = dynamic_cast<GUISample*>(gui.CreateCurrentRootUI(scene, "GUISample", name));
    world.frame(0.05);
    return engine::Ref<GUISample>(screen);
  };
  const auto lobby = open(SCENE::SCENE_LOBBY, "Prefab/SAMPLE_UI_ROOT");
  ASSERT_TRUE(lobby);
  lobby->next->clicked(lobby->next->object());
  EXPECT_EQ(lobby->title->text(), "1");

  const auto room = open(SCENE::SCENE_ROOM, "Prefab/SAMPLE_UI_ROOT");
  EXPECT_FALSE(lobby->object().active());
  EXPECT_EQ(open(SCENE::SCENE_LOBBY, "Prefab/SAMPLE_UI_ROOT").get(), lobby.get());
  EXPECT_TRUE(lobby->object().active());
  EXPECT_FALSE(room) << "rooms are always new";

  EXPECT_FALSE(open(SCENE::SCENE_SHOP, "Prefab/NO_SUCH_UI_ROOT"));
  open(SCENE::SCENE_LOGIN, "Prefab/SAMPLE_UI_ROOT");
  EXPECT_FALSE(lobby) << "after a new login nothing is left";
}

}  // namespace

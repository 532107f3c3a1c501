#include "ui/popup_layers.h"

#include "ui/popup_manager.h"
#include "ui/test_ui.h"

namespace {

using engine::Object;

struct PopupLayers : UiTest {
  PopupLayers() { game().currentScene = GameGlobal::SCENE::SCENE_LOBBY; }
};

TEST_F(PopupLayers, AreFoundByNameAndATemplateMayAskForTheUppermost) {
  EXPECT_EQ(popupLayer("LAST_DEPTH"), nullptr);
  const auto popup = PopupManager::ShowPopupEx({.message = "hello"});
  EXPECT_EQ(popupLayer("LAST_DEPTH")->_GoPopup, popup);
  EXPECT_EQ(popupLayer("DEPTH1"), popupLayer("LAST_DEPTH"));
  EXPECT_EQ(popupLayer("UI"), nullptr);

  Object& above = Object::create("above");
  above.setLayer(engine::layerByName("DEPTH5"));
  EXPECT_EQ(GUIManager::Instance()->SetPopup(above, true), popupLayer("DEPTH5"));
}

}  // namespace

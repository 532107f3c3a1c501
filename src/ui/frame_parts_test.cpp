// The layers by name, the placeholders of templates, and the way back to a tournament.
#include <gmock/gmock.h>

#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "ui/popup_layers.h"
#include "ui/popup_manager.h"
#include "ui/prefab_instance.h"
#include "ui/test_ui.h"

using engine::Object;
using SCENE = GameGlobal::SCENE;

namespace {

struct FrameParts : UiTest {
  FrameParts() { game().currentScene = SCENE::SCENE_LOBBY, GUIManager::Instance(); }
};

TEST_F(FrameParts, LayersAreFoundByNameAndATemplateMayAskForTheUppermost) {
  EXPECT_EQ(popupLayer("LAST_DEPTH"), nullptr);
  const auto popup = PopupManager::ShowPopupEx({.message = "hello"});
  EXPECT_EQ(popupLayer("LAST_DEPTH")->_GoPopup, popup);
  EXPECT_EQ(popupLayer("DEPTH1"), popupLayer("LAST_DEPTH"));
  EXPECT_EQ(popupLayer("UI"), nullptr);

  Object& above = Object::create("above");
  above.setLayer(engine::layerByName("DEPTH5"));
  EXPECT_EQ(GUIManager::Instance()->SetPopup(above, true), popupLayer("DEPTH5"));
}

TEST_F(FrameParts, APlaceholderDropsStaleCopiesOfItsPiece) {
  Object& holder = Object::create("PI_STAR");
  Object::create("ITEM_STAR (1)", &holder), Object::create("glow", &holder);
  auto& placeholder = holder.add<PrefabInstance>();
  placeholder._prefab = "Prefab/ITEM_STAR";
  placeholder.Initialize(), pass(0.1);
  EXPECT_TRUE(placeholder.Instance() && holder.find("glow"));
  EXPECT_EQ(holder.childCount(), 2u);
}

TEST(TheWayBack, LeadsToATournamentsScreenOnlyInItsPhase) {
  auto& info = cup().info.emplace();
  info.timestampForRegistrationBegin = 100, info.timestampForRegistrationEnd = 200;
  info.timestampForDoingMatchBegin = 300, info.timestampForDoingMatchEnd = 400;
  info.timestampForShowResultBegin = 500, info.timestampForShowResultEnd = 600;
  struct Case {
    int32_t scene, first, last;
  };
  for (const auto& [scene, first, last] : {Case{SCENE::SCENE_TOURNAMENT_LOBBY, 101, 300},
                                           {SCENE::SCENE_TOURNAMENT_MATCH, 301, 500},
                                           {SCENE::SCENE_TOURNAMENT_REWARD, 501, 600}})
    for (const int32_t time : {first - 1, first, last, last + 1}) {
      TimeManager::SetUTCStandard(time);
      EXPECT_EQ(SceneRules::of(scene).backTo() == scene, first <= time && time <= last)
          << scene << ' ' << time;
    }
}

}  // namespace

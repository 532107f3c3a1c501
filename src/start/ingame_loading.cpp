#include "start/ingame_loading.h"

#include "app/game_global.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/object.h"
#include "rules/play_type_helper.h"

namespace {

using SCENE = GameGlobal::SCENE;

engine::Ref<engine::Object> showLoadingScreen(engine::Ref<engine::Object> shown) {
  const GameGlobal& global = GameGlobal::Instance();
  const bool isWar =
      global._nextScene == SCENE::SCENE_GAME && PlayTypeHelper::IsPlayNationalWar(global.currentGradeType);
  if (!shown)
    shown = engine::assets::instantiate(isWar ? "Prefab/GUI/NationalWar/NATIONAL_WAR_LOADING"
                                              : "Prefab/COMMON_LOADING");
  if (!shown) {
    engine::logError("there is no loading screen");
    return {};
  }
  shown->keepAcrossScenes();
  auto& loading = shown->getOrAdd<IngameLoading>();
  if (isWar)
    loading.ShowNationalWar();
  else if (global._nextScene == SCENE::SCENE_RUN || global.GetPrevScene() == SCENE::SCENE_RUN)
    loading.ShowRun();
  else
    loading.Show();
  return shown;
}
const auto connected = SceneFlowNeeds::get().showLoadingScreen = showLoadingScreen;

}  // namespace

void IngameLoading::Show() { object().setActive(true); }
void IngameLoading::ShowNationalWar() { engine::notBuilt("IngameLoading.ShowNationalWar"); }
void IngameLoading::ShowRun() { engine::notBuilt("IngameLoading.ShowRun"); }

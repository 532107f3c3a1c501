#include "app/application.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "core/saved.h"
#include "data/tables/data_manager.h"
#include "platform/log/brevant_common_log.h"

namespace {
struct TutorialEntry {
  bool showsOtherAccountButton = false;
};
}  // namespace

void ClearVariables() {
  dropGameState();
  global()._teamTagEquipInfo.reset();
  global().ownRecords()._ads.Clear();
}

void PlayTutorialInGame(bool isShowOtherAccountButton) {
  gameState<TutorialEntry>().showsOtherAccountButton = isShowOtherAccountButton;
  global().takeRole({.learns = true});
  global().ChangeScene(GameGlobal::SCENE::SCENE_GAME);
  BrevantCommonLog::TrackerEventFunnelTutorialStart();
}

bool IsShowOtherAccountButton() { return gameState<TutorialEntry>().showsOtherAccountButton; }

void noteLessonHeard(const std::string& lesson) {
  if (lesson.empty()) return;
  Saved<bool>(lesson).set(true);
  DataManager::get().LocalTutorialStates.insert_or_assign(lesson, true);
}

bool IsGuideTutorialInProcess() {
  const auto& controller = global().currentSceneMsg;
  return controller && controller->IsPlayingTutorial();
}

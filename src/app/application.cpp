#include "app/application.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "core/single_routines.h"
#include "platform/log/brevant_common_log.h"
#include "platform/sdk/info_settings.h"

namespace {

struct TutorialEntry {
  bool _isShowOtherAccountButton = false;
};

}  // namespace

void ClearVariables() {
  dropGameState();
  util::ClearSingleRoutines();
  GameGlobal& global = GameGlobal::Instance();
  global._QuickMatch.Use = global._isReceiveWaitReward = false;
  global._teamTagEquipInfo.reset();
  global._dicCheckIngameSpotAds.clear();
  global._ads.Clear();
}

void PlayTutorialInGame(bool isShowOtherAccountButton) {
  GameGlobal& global = GameGlobal::Instance();
  global.isObserverMode = false;
  gameState<TutorialEntry>()._isShowOtherAccountButton = isShowOtherAccountButton;
  global.isIngameTutorial = true;
  global.ChangeScene(GameGlobal::SCENE::SCENE_GAME);
  BrevantCommonLog::TrackerEventFunnelTutorialStart();
}

bool IsShowOtherAccountButton() { return gameState<TutorialEntry>()._isShowOtherAccountButton; }

bool IsGuideTutorialInProcess() {
  const auto& controller = GameGlobal::Instance().currentSceneMsg;
  return controller && controller->IsPlayingTutorial();
}

std::string GetDeviceID() { return Brevant::TesslyInfoSettings::Instance().Account.udid; }

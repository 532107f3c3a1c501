#include "modes/world_run/hud/run_manager.h"

#include "data/records/rows_world_run.h"
#include "modes/world_run/hud/alerts.h"
#include "modes/world_run/hud/small_parts.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "text/format.h"
#include "ui/awaited_motions.h"
#include "ui/template_class.h"
#include "widgets/make.h"

using engine::Ref;
using engine::Routine;

namespace {
const TemplateClass<UIRunManager> registered{"UIRunManager", "RUN_UI_INGAME"};
}

void UIRunManager::Initialize() {
  UIRootEx::Initialize();
  RunController* const run = RunController::current();
  if (!run) return;
  run->hud.center = *centerGo_;
  run->hud.effects = *effectGo_;
  for (const auto& part : object().allInChildren<RunPart>(true)) part->Initialize(*run);
  listen(run->events.stageBegins, &UIRunManager::BeginStage);
  listen(run->events.missionGrows, [this] { PlayAni("ani_run_title"); });
  listen(run->events.moveCounted, [this](int32_t count) {
    SetMoveTitleComboCount(count);
    PlayAni("ani_run_move_title");
  });
  run->events.itemCollected.listen(*this, &UIRunManager::collect);
}

void UIRunManager::PlayAni(const std::string& clip) {
  if (const auto player = object().get<engine::ClipPlayer>()) {
    player->stop(clip);
    player->play(clip);
  }
}

void UIRunManager::SetMoveTitleComboCount(int32_t count) {
  text_nuber_nomalLabel_->setText(text::format("{0}", count));
}

Routine UIRunManager::BeginStage(int32_t missionID) {
  if (const auto buff = run::partBeside<UIRunLucky>(*this)) buff->Show();
  co_await ShowToastMission(missionID);
}

Routine UIRunManager::ShowToastMission(int32_t missionID) {
  const auto toast = widget::addTemplate(*popupsGo_, "Prefab/Run/UI/RUN_INGAME_ALERT_MISSION");
  if (!toast) co_return;
  co_await toast->getOrAdd<UIRunAlertMission>().Show(missionID);
  const MISSION_RUN_INFO* mission = worldRun().userWorldRunInfo.GetMissionInfo();
  if (!mission || mission->ID != missionID || mission->mission != MISSION_RUN_INFO::MoveCharacter) co_return;
  if (const auto help = run::partBeside<UIRunHelp>(*this)) {
    help->StartPlay();
    help->FadeIn();
  }
}

Routine UIRunManager::collect(engine::SpritePtr item) {
  const auto flying = widget::addTemplate(*centerGo_, "Prefab/Run/UI/run_get_mission_ui");
  const auto counter = run::partBeside<UIRunInfo>(*this);
  if (!flying || !counter) co_return;
  co_await flying->getOrAdd<UIRunGetMissionItem>().Initialize(item, counter->counter(),
                                                              [this] { PlayAni("ani_run_title"); });
  if (flying) flying->destroy();
}

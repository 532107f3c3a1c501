#include "maps/ghost_city/ghost_city_scenery.h"

#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/camera_control.h"
#include "ui/awaited_motions.h"

namespace {
constexpr float hauntingTime = 4;
}

engine::Routine GhostCityChangeMapBG(const MatchStage& stage) {
  const auto spirits = stage._goMapBG ? stage._goMapBG->find("background/event_back") : nullptr;
  if (!spirits) co_return;
  playClips(spirits, "monster_change");
  co_await engine::seconds(hauntingTime);
  playClips(spirits, "monster_change_end");
}

engine::Routine CastleChangeMapBG(const MatchStage& stage) {
  if (!stage._goMapBG) co_return;
  const auto bats = stage._goMapBG->find("eff_event"), chain = stage._goMapBG->find("chain");
  if (!bats || !chain) co_return;
  playClips(chain, "chain_skill");
  const auto camera = stage._cameraControl;
  camera->_targetObj = nullptr;
  camera->_traceTarget = true;
  camera->_targetSize = 3.7f;
  camera->PlayAnim("anim_camera_monster2");
  bats->setActive(true);
  co_await engine::seconds(hauntingTime);
  bats->setActive(false);
  camera->_traceTarget = false;
  camera->start(camera->ZoomOut(0.3f));
  playClips(chain, "chain_idle");
}

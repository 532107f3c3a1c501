#include "match/aiming/block_pick.h"

#include "core/sound_manager.h"
#include "engine/input.h"
#include "engine/physics.h"
#include "match/board/match_stage.h"
#include "match/board_markers.h"
#include "match/core/match_views.h"
#include "match/effects/block_highlight.h"
#include "match/effects/toll_labels.h"
#include "match/popups/block_info.h"
#include "widgets/events.h"

namespace {

const engine::ComponentClass<Block_Pick> registered{"Block_Pick"};
const MatchView<Block_Pick> matchView{ViewOrder::blockPick};

}  // namespace

void Block_Pick::created() { stage_ = object().get<MatchStage>(); }

void Block_Pick::takeBoard() {
  board_ = BoardHold(stage_->main());
  object().get<BlockInfo>()->HideBlockInfoPopup();
  object().get<TollLabels>()->stepAside();
}

void Block_Pick::end() {
  board_ = {};
  if (std::exchange(onBlockPick_, nullptr)) object().get<BlockHighlight>()->clear();
}

void Block_Pick::update() {
  const auto& touches = engine::Input::get().touches();
  if (!isPicking() || touches.empty() || touches.front().phase != engine::TouchPhase::began) return;
  // A button, the backdrop of a popup, or the prompt itself may lie over a block.
  const engine::Vec2 screen = touches.front().position;
  if (widget::Events::get().handling() || object().get<BlockInfo>()->isCovered(screen)) return;
  if (const auto camera = engine::Camera::ofLayer(stage_->_goMapBlock->layer()))
    ScreenMouseRay(engine::Vec2(camera->screenToWorld({screen.x, screen.y, 0})));
}

void Block_Pick::ScreenMouseRay(engine::Vec2 worldPoint) {
  for (const auto& hit : engine::collidersAt(worldPoint)) {
    const auto link = dynamic_cast<block_link*>(linkOf(hit->object()).get());
    const auto line = link ? stage_->GetRegionLine(link->GetBlockID()) : nullptr;
    if (!line || !line->active() || !isPicking()) continue;
    const auto tell = onBlockPick_;  // end() forgets it
    SoundManager::Play({.soundName = "Sound/FX_Skill_Character"});
    end();
    return tell(link->GetBlockID());
  }
}

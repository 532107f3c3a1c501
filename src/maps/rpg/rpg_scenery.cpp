#include "maps/rpg/rpg_scenery.h"

#include "engine/sprite_renderer.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "ui/awaited_motions.h"
#include "ui/template_parts.h"

namespace {

struct Phase {
  const char *change, *idle, *portal, *charge, *chargeName;
};
constexpr Phase night{"ingame_bg_change", "ingame_bg_night_idle", "block_black",
                      "Effect/Prefab/ingame/eff_6thRPG_block_Night_Charge", "change_to_night"};
constexpr Phase day{"ingame_bg_change2", "ingame_bg_day_idle", "block_gold",
                    "Effect/Prefab/ingame/eff_6thRPG_block_Day_Charge", "change_to_day"};

}  // namespace

engine::Routine RpgChangeMapBG(const MatchStage& stage, bool isNight) {
  if (!stage._goMapBG) co_return;
  const Phase& phase = isNight ? night : day;
  std::vector<MatchStage::Place> portals;
  for (const auto& block : stage.main()._blocks) {
    const auto portal = partOfBlock(stage, block->Id(), "block_ani");
    if (block->BlockType() != BoardBlock::BT_PORTAL || !portal) continue;
    portals.push_back(portal);
    util::DelayDeactiveByEffectAlive(childFrom(*portal, phase.chargeName, phase.charge));
  }
  co_await util::WaitAnimation(stage._goMapBG, phase.change);
  playClips(stage._goMapBG, phase.idle);
  for (const auto& portal : portals) {
    const auto gate = portal->find("sprite/block_blue");
    if (const auto pictures = gate ? gate->get<MultipleSpriteContainer>() : nullptr)
      gate->get<engine::SpriteRenderer>()->setPicture(pictures->GetSprite(phase.portal));
  }
}

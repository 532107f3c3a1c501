#include "match/buffs/board_shows.h"

#include "data/records/rows_theme_ability.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "engine/sprite_renderer.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/board_markers.h"
#include "match/buffs/trails.h"
#include "match/core/causes.h"
#include "text/format.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/texture.h"

using engine::Routine;
using Block = BoardBlock;

namespace {

const engine::ComponentClass<BoardShows> registered{"BoardShows"};

const char* badgeOf(int32_t guardianType) {
  switch (guardianType) {
    case block_guardian::GUARDIAN_TYPE::BLACK:
      return "effects/4guardian_G";
    case block_guardian::GUARDIAN_TYPE::WHITE:
      return "effects/4guardian_P";
    case block_guardian::GUARDIAN_TYPE::BLUE:
      return "effects/4guardian_B";
    default:
      return "effects/4guardian_R";
  }
}

Routine showPoints(BoardShows::Place mark) {
  co_await util::WaitAnimation(mark->find("main"), "ingame_4guardians_power_font");
  if (mark) mark->setActive(false);
}

}  // namespace

BoardShows& BoardShows::of(MatchStage& stage) { return stage.object().getOrAdd<BoardShows>(); }

void BoardShows::created() { _stage = object().get<MatchStage>(); }

Routine BoardShows::ShowSpecialGiftEvenEffect(int64_t playerID, engine::Vec3 from) {
  for (const auto& block : _stage->main()._blocks) {
    const bool takesNoGift =
        cause::isAnyOf(block->BlockType(), {Block::BT_CENTRAL, Block::BT_CAMP, Block::BT_CANON_ODD,
                                            Block::BT_CANON, Block::BT_MAT, Block::BT_MAT_TOWER});
    if (takesNoGift || block->IsEmpty() || block->Owner() != playerID) continue;
    co_await engine::seconds(0.08);
    Trails::of(*_stage).StartTrailToBlockEffect(from, _stage->GetRegion(block->Id())->worldPosition());
  }
}

// --- the four guardians ------------------------------------------------------------------------------------

Routine BoardShows::CoShowGetGuardianPointEffect(int32_t guardianType, int32_t guardianPoint,
                                                 engine::Vec3 from) {
  const Place fire = _goGuardiansFires[guardianType];
  Trails& trails = Trails::of(*_stage);
  const Place trail = fire ? trails.take("Effect/Prefab/map/eff_4guardians_power_get") : nullptr;
  if (!trail) co_return;
  trail->setWorldPosition({from.x, from.y, -20});
  const Place badge = util::Find(*trail, "Materaial");
  if (const auto picture = badge ? badge->get<engine::SpriteRenderer>() : nullptr)
    picture->setPicture(badgeOf(guardianType));
  co_await util::WaitAnimation(badge, "ingame_4guardians_power_get");
  playClips(badge, "gold_cow_trail");
  co_await Trails::fly(trail, from, fire->worldPosition());

  if (const Place tail = trails.take("Effect/Prefab/eff_4guardians_trail_hit")) {
    tail->setWorldPosition(fire->worldPosition());
    util::DelayDeactiveByEffectAlive(tail, {}, true);
  }
  if (const Place mark =
          trails.take("Prefab/INGAME_UI_ROOT/ingame_4guardians_power_font", _stage->UIEffectRoot.get())) {
    util::TransToUIWorldPoint(*mark, *fire);
    writePart(mark, "txt", text::format("+{0}", guardianPoint));
    start(showPoints(mark));
  }
}

// The tens of an ability's id name its guardian.
Routine BoardShows::showGuardianCircle(int32_t abilityId, bool isUsed) {
  const auto* ability = DataManager::get().GuardianAbilityDatas.find(isUsed ? abilityId : _guardianAbilityId);
  const auto circles = _goGuardiansCircles.find(abilityId % 100 / 10);
  if (abilityId < 1 || !ability || circles == _goGuardiansCircles.end()) co_return;
  const Place circle = ability->rare != 0 ? circles->second.rare : circles->second.plain;
  if (!circle) co_return;
  circle->setActive(true);
  co_await util::WaitAnimation(circle, isUsed ? "FX_4guardians_in" : "FX_4guardians_activated");
  if (isUsed)
    playClips(circle, "FX_4guardians_loop");
  else if (circle)
    circle->setActive(false);
}

// --- the clockwork -----------------------------------------------------------------------------------------

void BoardShows::glowMatsOf(int64_t playerID) const {
  for (const auto& [blockId, owner] : _ownMatBlocks)
    if (const Place mat =
            owner == playerID ? partOfBlock(*_stage, blockId, "block_ani/sprite/block_white") : nullptr)
      util::DelayDeactiveByEffectAlive(
          childFrom(*mat, "eff_8th_block_glow", "Effect/Prefab/map/eff_8th_block_glow"), {}, true);
}

void BoardShows::ActiveMatTowerAbility(int32_t activeTowerAbility, std::string_view aniName) const {
  using Ability = Define::CLOCKWORK_ABILITY_TYPE;
  for (const auto& [ability, blockId] : _stage->main()._matTowerIds) {
    const bool isItsOwn =
        ability == activeTowerAbility && (ability == Ability::DAGGER || ability == Ability::WAND);
    if (isItsOwn || activeTowerAbility == Ability::DAGGERWAND)
      playClips(partOfBlock(*_stage, blockId, "block_ani/sprite"), aniName);
  }
}

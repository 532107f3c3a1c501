/*
 * Flies effects over the board and shows another where they land. The public starters pick
 * templates and colours and launch `run` or `shoot`, which take objects from a pool, move them
 * with `fly` and hide them. Being inactive is what marks a pooled object as free, so hiding it is
 * also how it is given back.
 */
#include "match/buffs/trails.h"

#include "engine/assets.h"
#include "match/board/board_place.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/gold_cow.h"
#include "match/core/match_rules.h"
#include "match/core/theme_trait.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "text/format.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using engine::Pending;
using engine::Routine;

namespace {
const engine::ComponentClass<Trails> registered{"Trails"};
}

// Adds the component on first use, so nobody has to set it up.
Trails& Trails::of(MatchStage& stage) { return stage.object().getOrAdd<Trails>(); }

void Trails::created() { stage_ = object().get<MatchStage>(); }

Trails::Effect Trails::take(const std::string& path, engine::Object* parent) {
  std::vector<Effect>& pool = trailEffectMap_[path];
  // Entries whose object has been destroyed are passed over, not handed out.
  const auto free = std::ranges::find_if(pool, [](const Effect& one) { return one && !one->active(); });
  // The parent counts just for a new object; one that is reused stays where it was first put.
  const Effect effect = free != pool.end() ? *free
                                           : engine::assets::instantiate(
                                                 path, parent ? parent : stage_->_particleEffectRoot.get());
  if (!effect) return {};
  // A template that could not be made leaves nothing in the pool, so the next call tries again.
  if (free == pool.end()) pool.push_back(effect);
  effect->setActive(true);
  return effect;
}

Routine Trails::fly(Effect trail, Point start, Point dest) {
  if (!trail) co_return;
  // The given heights are dropped: the flight goes at a fixed z in front of the blocks, from start
  // to end.
  trail->setWorldPosition({start.x, start.y, overTheBoard});
  co_await util::MovePosition(*trail, {dest.x, dest.y, overTheBoard}, 1);
  buffEffect_control::putAway(trail);
}

// A negative colour index leaves the template's own colours. The arrival effect is taken after the
// flight, not before, so it is not seen or held during that second.
Routine Trails::run(Point start, Point dest, std::string trail, std::string stand, int32_t colorIndex) {
  const auto colored = [&](const std::string& path) {
    const Effect effect = take(path);
    if (effect && colorIndex >= 0) buffEffect_control::color(*effect, colorIndex, false);
    return effect;
  };
  co_await fly(colored(trail), start, dest);
  const Effect arrival = stand.empty() ? nullptr : colored(stand);
  if (!arrival) co_return;
  arrival->setWorldPosition(dest);
  // Waiting here is what makes the caller's `Pending` last until the arrival effect is over.
  co_await util::DelayDeactiveByEffectAlive(arrival);
}

Pending Trails::StartTrailEffect(Point from, Point dest, std::string effect, std::string destEffect) {
  return start(run(from, dest, std::move(effect), std::move(destEffect), -1), "StartTrailEffect");
}

Pending Trails::StartTrailToBlockEffect(Point from, Point dest) {
  return StartTrailEffect(from, dest, "Effect/Prefab/skill/eff_giftbox_trail",
                          "Effect/Prefab/skill/eff_giftbox_upgrade");
}

// --- cows

bool Trails::isCake() const { return themeTrait<GoldCowLook>(stage_->main()).isCake; }

std::string Trails::goldCowTrail() const {
  return isCake() ? "Effect/Prefab/eff_gold_cake_trail" : "Effect/Prefab/eff_gold_cow_trail";
}

Pending Trails::StartTrailEffect(Point from, Point dest) {
  return StartTrailEffect(from, dest, goldCowTrail());
}

Pending Trails::StartGoldCowTrailEffect(Point from, Point dest) {
  const int32_t step = stage_->main().state<GoldCow>().CurGoldCowStep;
  // Outside steps 1 to 4 nothing is started, and the empty `Pending` counts as done. Step 2 ends
  // in "eff_gold_cow_upgrade3_2", while the cake has one effect for all steps.
  if (step < 1 || step > 4) return {};
  return StartTrailEffect(from, dest, goldCowTrail(),
                          isCake() ? "Effect/Prefab/eff_gold_cake_upgrade_1"
                                   : text::format("Effect/Prefab/eff_gold_cow_upgrade3_{0}", step));
}

Pending Trails::StartCowkingTrailEffect(Point from, Point dest, int64_t owner) {
  const auto piece = stage_->GetIngameCharacter(owner);
  // An owner without a piece gets colour 0.
  return start(run(from, dest, "Effect/Prefab/eff_cow_king_trail", "Effect/Prefab/eff_cow_king_upgrade",
                   piece ? piece->ColorIndex : 0));
}

// --- cannons

Pending Trails::StartCanonTrailEffect(const engine::Object& from, engine::Object& to, int32_t teamIndex,
                                      std::string trailEffect, std::string standEffect) {
  // The start is read now, but the target is kept as an object, because the burst is attached to
  // it later.
  return start(shoot(from.worldPosition(), to, teamIndex, std::move(trailEffect), std::move(standEffect)));
}

Routine Trails::shoot(Point from, Effect to, int32_t teamIndex, std::string trail, std::string stand) {
  // Shows one of the two coloured parts and hides the other, which a reused object may still have
  // on. Any other team index hides both.
  const auto inColor = [teamIndex](const Effect& effect, const std::string& part) {
    showPart(effect, part + "_red", teamIndex == 0);
    showPart(effect, part + "_blue", teamIndex == 1);
    return effect;
  };
  co_await fly(inColor(take(trail), "eff_5th_bomb_trail"), from, to->worldPosition());
  // The target may have gone during the flight, and then there is no burst. The burst is not
  // awaited, so the shot is over on landing.
  if (const auto place = to ? util::Find(*to, "block_ani") : nullptr)
    util::DelayDeactiveByEffectAlive(inColor(childFrom(*place, "BOOM", stand), "eff_5th_bomb"), {}, true);
}

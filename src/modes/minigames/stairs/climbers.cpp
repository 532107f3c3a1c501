/*
 * Puts the three climbers on the screen and animates them. Each has nested objects: an outer pivot
 * with clips that move the whole figure, a main part, and an inner one that is mirrored and holds
 * the model. CreateCharacters makes the models, Reset returns the objects to their first poses,
 * and bringOn sets out who climbs and who waits. A walk is a routine on the screen, and it ends as
 * soon as another walk or animation is asked for. Solid and flat models keep their clips under
 * different names and in different places, which playerOf and the name prefix even out.
 */
#include "modes/minigames/stairs/climbers.h"

#include "core/object_trees.h"
#include "data/records/rows_character.h"
#include "engine/assets.h"
#include "items/owned/character.h"
#include "match/team_colors.h"
#include "modes/minigames/shared/mini_games.h"
#include "ui/awaited_motions.h"
#include "ui/item_models.h"

namespace stairs {

namespace {

constexpr std::string_view body = "INGAME_CHARACTER";

// Divides the widths it finds, so it may run only once for a model: a second time would leave a
// twenty-fifth. Materials without these properties are left as they are.
void thinOutlines(const Object& model) {
  for (const auto& part : model.allInChildren<engine::Renderer>(true))
    for (const char* const line : {"_OutlineMin", "_OutlineMax"})
      if (engine::Material& material = part->material(); material.has(line))
        material.set(line, material.get<float>(line) / 5);
}

}  // namespace

Climbers::Climbers(engine::Component& screen)
    : screen_(screen),
      goPivotSDPosition_(&screen, "Anchor/game/game_layer/character_pivot{1..3}"),
      mains_(&screen, "Anchor/game/game_layer/character_pivot{1..3}/ani_main"),
      goPivotSDRotation_(&screen, "Anchor/game/game_layer/character_pivot{1..3}/ani_main/reverse_scail") {}

// Makes one climber per frame, which spreads the loading over several frames. When a chosen
// character is gone, its place stays without a model and the others are still made.
engine::Routine Climbers::CreateCharacters() {
  for (int32_t i = 0; i < count; ++i) {
    const auto character = minigames::chosenCharacter(i);
    if (character && character->characterInfo) MakeCharacter(i, *character->characterInfo);
    util::FlipMesh(*goPivotSDRotation_[i], true, goPivotSDRotation_[i]->scale());
    co_await engine::nextFrame();
  }
}

void Climbers::MakeCharacter(int32_t index, const ITEM_CHARACTER& row) {
  Object& place = *goPivotSDRotation_[index];
  // The model is looked up by name later, so an older one must be gone from this place first.
  util::DestroyChildrenDetached(place);
  const engine::Vec3 scale = place.scale();
  // The model is made under an unmirrored parent, whichever way the place was facing;
  // CreateCharacters flips it afterwards.
  place.setScale({std::abs(scale.x), scale.y, scale.z});
  is3DCharacter_[index] = util::isSolid(row);
  const auto model = engine::assets::instantiate(util::characterModel(row).path, &place);
  if (!model) return;
  model->setName(body);
  if (is3DCharacter_[index]) thinOutlines(*model);
  util::SetSDCharacterColor(model, 0);
}

void Climbers::Reset() {
  // The poses are noted at the first call, so that call must come before any climber has been
  // moved. Later calls go back to the same poses.
  if (poses_.empty())
    for (const auto* list : {&goPivotSDPosition_, &mains_, &goPivotSDRotation_})
      for (const auto& part : *list) poses_.push_back({*part, {part->position(), part->scale()}});
  for (const auto& [part, pose] : poses_) {
    if (!part) continue;
    part->setPosition(pose.position);
    part->setScale(pose.scale);
    part->setAngles({});
    part->setActive(true);
  }
  for (int32_t i = 0; i < count; ++i) PlayAnimation(i, ANIMATION::IDLE);
}

// Empty when the climber has no model; callers check for that. A solid model has its player on a
// child, a flat one on itself.
Ref<engine::ClipPlayer> Climbers::playerOf(int32_t index) const {
  auto model = goPivotSDRotation_[index]->find(body);
  if (model && is3DCharacter_[index]) model = model->find("main_3d");
  return model ? model->get<engine::ClipPlayer>() : nullptr;
}

void Climbers::bringOn(int32_t index) {
  for (int32_t i = 0; i < index; ++i) show(i, false);  // earlier climbers lie where their way out has ended
  for (int32_t i = index; i < count; ++i) {
    const Object& place = *goPivotSDRotation_[i];
    const engine::Vec3 scale = place.scale();
    // The model lies inside a scaled place, so the offset is divided by the scale. Climber 1 waits
    // at 1190 and climber 2 at 1280, on the same side even when the place is mirrored, because
    // scale.x keeps its sign.
    if (const auto model = place.find(body))
      model->setPosition(i == index ? engine::Vec3()
                                    : engine::Vec3(float(i * 90 + 1100) / scale.x, 290 / scale.y, 0));
    PlayAnimation(i, ANIMATION::IDLE);
  }
}

void Climbers::PlayAnimation(int32_t index, ANIMATION type) {
  // A walk left running would go on to its next clip or to idle and replace the animation asked
  // for here, whichever climber that is for.
  walk_.end();
  struct Clips {
    std::string_view name, pivot;
  };
  // In the order of ANIMATION, whose value is the index. An empty pivot means that only the model
  // plays.
  constexpr Clips clips[] = {{"idle", ""},
                             {"spend_final", "lobby_minigame_character_out"},
                             {"lose", "lobby_minigame_character_timeover"},
                             {"warp_close", ""}};
  const Clips& played = clips[size_t(type)];
  if (!played.pivot.empty()) playAnew(goPivotSDPosition_[index]->get<engine::ClipPlayer>(), played.pivot);
  const std::string name =
      std::string(is3DCharacter_[index] ? "" : util::flatClips) + std::string(played.name);
  const auto player = playerOf(index);
  if (!player) return;
  // Set before playing: idle repeats until something else is played, while the others run once.
  if (const auto state = player->state(name))
    state->wrap = type == ANIMATION::IDLE ? engine::Wrap::loop : engine::Wrap::once;
  playAnew(player, name);
}

void Climbers::walk(int32_t index) {
  walk_.end();
  walk_ = screen_->start(MoveAnimation(index));
}

// The pivots of all three play the walking clip, but only the model of this climber walks. It goes
// through the walk and the landing, one after the other, and then stands idle.
engine::Routine Climbers::MoveAnimation(int32_t index) {
  for (const auto& pivot : goPivotSDPosition_)
    playAnew(pivot->get<engine::ClipPlayer>(), "lobby_minigame_character_walk");
  const std::string prefix(is3DCharacter_[index] ? "" : util::flatClips);
  const auto player = playerOf(index);
  if (!player) co_return;
  for (const char* const clip : {"walk_mini", "walk_landing"}) {
    player->stop();
    co_await util::WaitAnimation(player, prefix + clip);
    // Checked again after each wait, as the model may have been destroyed in the meantime.
    if (!player) co_return;
  }
  if (const auto idle = player->state(prefix + "idle")) idle->wrap = engine::Wrap::loop;
  playAnew(player, prefix + "idle");
}

void Climbers::mirror(int32_t index) const {
  Object& place = *goPivotSDRotation_[index];
  util::FlipMesh(place, true, place.scale());
}

void Climbers::standOn(const MinigameBlock& block) const {
  for (const auto& pivot : goPivotSDPosition_) {
    const engine::Vec3 place = pivot->position();
    // A block's z grows with its height, so the climbers need a new depth for each block; 3 less
    // keeps them in front of it. Their x and y stay, since it is the stairs that move.
    pivot->setPosition({place.x, place.y, block.object().position().z - 3});
  }
}

}  // namespace stairs

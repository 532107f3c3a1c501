/*
 * Puts a character's model on a popup's panel and keeps it moving. Each show removes the model
 * before it, then turns and colours the new one and starts two routines for it: one draws it over
 * the panel in every frame, the other plays its clips. Both run under the same name, so the next
 * show can stop them together, and both end by themselves when the model is gone.
 */
#include "match/pieces/character_stage.h"

#include "core/object_trees.h"
#include "data/records/rows_character.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/draw.h"
#include "engine/random.h"
#include "match/pieces/character_model.h"
#include "match/team_colors.h"
#include "rules/play_rules.h"
#include "ui/item_models.h"
#include "ui/panel_depths.h"
#include "ui/presentation_parts.h"

void CharacterStage::show(const ITEM_CHARACTER& character) {
  owner_->stop("character model");
  util::DestroyChildrenDetached(*place_);
  const bool isSolid = util::isSolid(character);
  const auto model = engine::assets::instantiate(util::characterModel(character).path, place_.get());
  if (!model) return;
  model->setLayer(place_->layer(), true);
  owner_->start(bringToFront(model), "character model");
  const auto solid = isSolid ? model->find("main_3d") : nullptr;
  const engine::Vec3 size = model->scale();
  if (solid) util::FlipMesh(*model, true, {-size.x, size.y, size.z});
  if (const auto flipper = model->get<FlipSpriteActivator>()) flipper->Flip_Active = true;
  color_ = util::GetRandomNum(0, 3, color_);
  util::SetSDCharacterColor(model, color_);
  owner_->start(perform(solid ? solid : model, solid != nullptr), "character model");
}

engine::Routine CharacterStage::bringToFront(engine::Ref<engine::Object> model) {
  while (model) {
    util::drawOverPanel(*model);
    co_await engine::nextFrame();
  }
}

// The figure rests and does something else by turns.
engine::Routine CharacterStage::perform(engine::Ref<engine::Object> body, bool isSolid) {
  std::vector<std::string> clips{"idle", "in_turn", "build", "good", "bad", "win", "lose"};
  // Goes in behind "idle", which must stay in front, as the resting clip is taken from there.
  if (isSolid) clips.insert(clips.begin() + 1, "idle_random");
  const std::string prefix(isSolid ? "" : util::flatClips);
  auto& player = body->getOrAdd<engine::ClipPlayer>();
  const auto idles = body->get<CharacterIdleAnimationSelector>();
  const auto somethingElse = [&] {
    if (idles) return idles->GetRandomIdleAnimation();
    // Begins at 1 to leave out the resting clip.
    return prefix + clips[engine::random::range(1, static_cast<int>(clips.size()))];
  };
  while (body) {
    co_await player.run(prefix + clips.front());
    co_await engine::nextFrame();  // a model may lack its clips
    // The player is part of the body and must not be used once that is gone.
    if (!body) co_return;
    co_await player.run(somethingElse());
    co_await engine::nextFrame();
  }
}

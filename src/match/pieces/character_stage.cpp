#include "match/pieces/character_stage.h"

#include "core/object_trees.h"
#include "data/records/rows_character.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/draw.h"
#include "match/pieces/character_model.h"
#include "match/team_colors.h"
#include "rules/play_rules.h"
#include "ui/item_models.h"
#include "ui/presentation_parts.h"

void CharacterStage::show(const ITEM_CHARACTER& character) {
  owner_->stop("character model");
  util::DestroyChildrenDetached(*place_);
  const bool isSolid = character.use3D >= 1;
  const std::string path = (isSolid ? "Character/" : "Prefab/") + character.prefabName.str();
  const auto model = engine::assets::instantiate(util::GetCharacterResourceObject(path).path, place_.get());
  if (!model) return;
  model->setLayer(place_->layer(), true);
  owner_->start(bringToFront(model), "character model");
  const auto solid = isSolid ? model->find("main_3d") : nullptr;
  if (const engine::Vec3 size = model->scale(); solid)
    util::FlipMesh(*model, true, {-size.x, size.y, size.z});
  if (const auto flipper = model->get<FlipSpriteActivator>()) flipper->Flip_Active = true;
  colour_ = util::GetRandomNum(0, 3, colour_);
  util::SetSDCharacterColor(model, colour_);
  owner_->start(perform(solid ? solid : model, solid != nullptr), "character model");
}

// The model is no widget, so it is told to lie over what the popup's panel draws.
engine::Routine CharacterStage::bringToFront(engine::Ref<engine::Object> model) const {
  for (; model; co_await engine::nextFrame())
    for (const auto& part : model->allInChildren<engine::Renderer>())
      part->material().queue = panel_->firstQueue() + panel_->queueCount();
}

engine::Routine CharacterStage::perform(engine::Ref<engine::Object> body, bool isSolid) {
  std::vector<std::string> clips{"idle", "in_turn", "build", "good", "bad", "win", "lose"};
  if (isSolid) clips.insert(clips.begin() + 1, "idle_random");
  const std::string prefix = isSolid ? "" : "ingame_character_";
  auto& player = body->getOrAdd<engine::ClipPlayer>();
  const auto idles = body->get<CharacterIdleAnimationSelector>();
  for (bool rests = true; body; rests = !rests) {
    std::string clip = rests || !idles ? "" : idles->GetRandomIdleAnimation();
    if (clip.empty()) clip = prefix + clips[rests ? 0 : util::GetRandomNum(0, int32_t(clips.size()) - 1, 0)];
    co_await player.run(clip);
    co_await engine::nextFrame();  // a model may lack its clips
  }
}

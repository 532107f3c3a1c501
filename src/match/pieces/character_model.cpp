/*
 * Hands out the idle clips of a model in turn and shifts the face texture when a clip asks for
 * another face. The trigger passes a face name on through its event; each selector below "main_3d"
 * signs up for it in started and looks the name up in its own list.
 */
#include "match/pieces/character_model.h"

#include "engine/clip.h"
#include "engine/random.h"
#include "engine/renderer.h"
#include "ui/find.h"

namespace {

const engine::ComponentClass<CharacterIdleAnimationSelector> selector{"CharacterIdleAnimationSelector"};
const engine::ComponentClass<CharacterFaceUVTrigger> trigger{
    "CharacterFaceUVTrigger", {{"FaceSelector", &CharacterFaceUVTrigger::FaceSelector}}};
const engine::ComponentClass<CharacterFaceUVSelector> face{"CharacterFaceUVSelector"};

}  // namespace

std::string CharacterIdleAnimationSelector::GetRandomIdleAnimation() {
  auto& names = listIdleAnimationName_;
  if (names.empty()) {
    names = {"idle"};
    // With the clips idle_a and idle_b the list becomes idle, idle_a, idle, idle_b, idle. Without
    // a clip player it is just idle. It is built once, at the first call.
    if (const auto player = object().get<engine::ClipPlayer>())
      for (const auto& state : player->states())
        if (state->name.find("idle_") != std::string::npos) names.insert(names.end(), {state->name, "idle"});
    next_ = engine::random::range(0, static_cast<int>(names.size()));
  }
  const std::string& name = names[next_];
  next_ = (next_ + 1) % names.size();
  return name;
}

void CharacterFaceUVSelector::FaceUVData::fields(engine::FieldVisitor& f) {
  f("_face_name", _face_name);
  f("_uv_offset_x", _uv_offset_x);
  f("_uv_offset_y", _uv_offset_y);
}

void CharacterFaceUVSelector::started() {
  const auto model = util::FindParentRecursive(object(), "main_3d");
  if (const auto asking = model ? model->get<CharacterFaceUVTrigger>() : nullptr)
    asking->eventFaceSelector.listen(*this, &CharacterFaceUVSelector::FaceSelector);
}

void CharacterFaceUVSelector::FaceSelector(std::string face_name) {
  const auto renderer = object().get<engine::Renderer>();
  if (!renderer) return;
  // A name that is not listed leaves the texture as it is.
  for (const FaceUVData& data : Face_List)
    if (data._face_name == face_name)
      renderer->material().textureOffset = {data._uv_offset_x, data._uv_offset_y};
}

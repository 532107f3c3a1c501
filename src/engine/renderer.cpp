#include "engine/renderer.h"

#include "engine/assets.h"
#include "engine/object.h"

namespace engine {

namespace {
const Material& plainMaterial() {
  static const MaterialPtr plain = Material::make("Sprites/Default");
  return *plain;
}
}  // namespace

void Renderer::setSharedMaterial(MaterialPtr material) {
  material_ = std::move(material);
  own_ = false;
}

Material& Renderer::material() {
  if (!own_) material_ = std::make_shared<Material>(material_ ? *material_ : plainMaterial());
  own_ = true;
  return *material_;
}

DrawOrder Renderer::order() const {
  return {material_ ? material_->queue : 3000, object().worldPosition().z, depth};
}

Appearance Renderer::look(const TexturePtr& otherwise) const {
  if (!material_ && overrides.empty()) return {.paint = {otherwise}, .tint = {}, .fill = 1};
  return appearance(material_ ? *material_ : plainMaterial(), overrides, otherwise);
}

void Renderer::fields(FieldVisitor& f) {
  f("depth", depth);
  f.shared("material", material_);  // a copy shares it until it asks for its own
  std::string shader = material_ ? material_->shader() : std::string();
  const std::string before = shader;
  f("shader", shader);
  if (shader != before) material().setShader(shader);
  std::string texture = material_ ? material_->texturePath : std::string();
  const std::string textureBefore = texture;
  f("texture", texture);
  if (texture != textureBefore) {
    material().texturePath = texture;
    material().setTexture(assets::texture(texture));
  }
  int queue = material_ ? material_->queue : 3000;
  const int queueBefore = queue;
  f("queue", queue);
  if (queue != queueBefore) material().queue = queue;
  // Clips move numbers of the material: "_FillAmount", "_HueShift", ...
  for (const char* name : {"_FillAmount", "_Alpha", "_HueShift", "_Sat", "_Val", "_OutLineSpread"}) {
    if (!material_ || !material_->has(name)) continue;
    const float was = material_->get<float>(name, 0);
    float value = was;
    f(name, value);
    if (value != was) material().set(name, value);
  }
}

}  // namespace engine

#include "engine/renderer.h"

#include "engine/assets.h"
#include "engine/object.h"

namespace engine {

namespace {
const Material& plainMaterial() {
  static const MaterialPtr plain = Material::make("Sprites/Default");
  return *plain;
}

// Shows the visitor a value that is kept elsewhere, and stores it there when it was changed.
template <class T, class Store>
void visit(FieldVisitor& f, const char* name, T value, Store store) {
  const T before = value;
  f(name, value);
  if (value != before) store(value);
}
}  // namespace

void Renderer::setSharedMaterial(MaterialPtr material) {
  material_ = std::move(material);
  isOwnMaterial_ = false;
}

Material& Renderer::material() {
  if (!isOwnMaterial_) material_ = std::make_shared<Material>(material_ ? *material_ : plainMaterial());
  isOwnMaterial_ = true;
  return *material_;
}

DrawOrder Renderer::order() const {
  return {material_ ? material_->queue : DrawOrder::usualQueue, object().worldPosition().z, depth};
}

Appearance Renderer::look(const TexturePtr& otherwise) const {
  if (!material_ && overrides.empty()) return {.paint = {otherwise}, .tint = {}, .fill = 1};
  return appearance(material_ ? *material_ : plainMaterial(), overrides, otherwise);
}

void Renderer::fields(FieldVisitor& f) {
  f("depth", depth);
  f.shared("material", material_);  // a copy shares it until it asks for its own
  visit<std::string>(f, "shader", material_ ? material_->shader() : "",
                     [this](const std::string& shader) { material().setShader(shader); });
  visit<std::string>(f, "texture", material_ ? material_->texturePath : "", [this](const std::string& path) {
    material().texturePath = path;
    material().setTexture(assets::texture(path));
  });
  visit<int>(f, "queue", material_ ? material_->queue : DrawOrder::usualQueue,
             [this](int queue) { material().queue = queue; });
  // Numbers of the material that clips move, each with the one that it is until somebody sets it.
  constexpr std::pair<const char*, float> numbers[] = {
      {"_FillAmount", 1}, {"_Alpha", 0}, {"_HueShift", 0}, {"_Sat", 1}, {"_Val", 1}, {"_OutLineSpread", 0}};
  for (const auto& [name, usual] : numbers)
    if (material_ && material_->has(name))
      visit<float>(f, name, material_->get<float>(name, usual),
                   [this, name](float value) { material().set(name, value); });
}

}  // namespace engine

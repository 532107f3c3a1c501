/*
 * Works out how to draw something from its material and the renderer's own values. A fixed table
 * says which properties each shader name knows and how it blends, and appearance() asks for every
 * value by name. The renderer's value goes before the material's, and that before a usual one. A
 * property that a known shader does not list is passed over even if it is set, and an unknown
 * shader leaves just the texture.
 */
#include "engine/material.h"

#include "engine/log.h"

namespace engine {

namespace {

struct Shader {
  std::string_view name;
  std::vector<std::string_view> properties;  // besides "_MainTex"
  Blend blend = Blend::alpha;
};

const Shader* findShader(std::string_view name) {
  // Static, so that the pointer handed out stays valid after the call.
  static const Shader all[] = {
      {"Sprites/Default", {"_Color", "_FillAmount"}},
      {"Unlit/Transparent Colored", {"_Color"}},
      {"Unlit/Transparent Colored GrayScale", {"_Color"}},
      {"Unlit/Transparent Masked", {"_Color", "_Mask"}},
      {"Unlit/Transparent Masked GrayScale", {"_Color", "_Mask"}},
      {"Custom/SimpleSpriteOutline", {"_Color", "_OutLineSpread"}},
      {"Effects/ParticleScaleAlphaAdditive", {"_TintColor", "_Scaling", "_Center"}, Blend::additive},
      {"Effects/ParticleScaleAlphaBlended", {"_TintColor", "_Scaling", "_Center"}},
      {"Sprites/TeamTint", {"_Alpha", "_HueShift", "_Sat", "_Val", "_Color"}},
      {"Characters/Colored",
       {"_ColorR", "_ColorG", "_ColorB", "_ColorA", "_PivotFactor", "_OutlineMin", "_OutlineMax"}},
  };
  const auto found =
      std::find_if(std::begin(all), std::end(all), [&](const Shader& one) { return one.name == name; });
  return found == std::end(all) ? nullptr : found;
}

}  // namespace

void Properties::set(std::string_view name, Value value) {
  // The map compares string views directly, so changing a known value makes no new string for its
  // name.
  const auto known = values_.find(name);
  if (known == values_.end())
    values_.emplace(name, std::move(value));
  else
    known->second = std::move(value);
}

const Properties::Value* Properties::find(std::string_view name) const {
  const auto found = values_.find(name);
  return found == values_.end() ? nullptr : &found->second;
}

MaterialPtr Material::make(std::string_view shader) {
  auto made = std::make_shared<Material>();
  made->setShader(shader);
  return made;
}

void Material::setShader(std::string_view shader) {
  // The unknown name is kept all the same; has() then knows "_MainTex" alone.
  if (findShader(shader) == nullptr) logErrorOnce("there is no shader called " + std::string(shader));
  shader_ = shader;
}

bool Material::has(std::string_view property) const {
  if (property == "_MainTex") return true;
  const Shader* shader = findShader(shader_);
  return shader != nullptr && std::find(shader->properties.begin(), shader->properties.end(), property) !=
                                  shader->properties.end();
}

Appearance appearance(const Material& material, const Properties& own, const TexturePtr& otherwise) {
  Appearance result;
  const Shader* shader = findShader(material.shader());
  const auto value = [&]<class T>(std::string_view name, T usual) {
    if (shader != nullptr && !material.has(name)) return usual;
    // The material's value serves as the fallback for the renderer's. A value stored with another
    // type than T counts as missing.
    return own.get<T>(name, material.get<T>(name, usual));
  };
  result.paint.texture = value("_MainTex", TexturePtr());
  // This also replaces a null texture that was set on purpose by name.
  if (!result.paint.texture) result.paint.texture = otherwise;
  if (shader == nullptr) return result;
  result.paint.blend = shader->blend;
  result.tint = value("_Color", Color());
  result.fill = clamp01(value("_FillAmount", 1.f));

  Look& look = result.paint.look;
  look.grey = shader->name.ends_with(" GrayScale");
  look.mask = value("_Mask", TexturePtr());
  look.hueShift = value("_HueShift", 0.f);
  look.saturation = value("_Sat", 1.f);
  look.value = value("_Val", 1.f);
  // This value is what is taken away: 0.25 leaves three quarters of the tint's alpha, and the
  // usual 0 leaves it whole.
  result.tint.a *= 1 - value("_Alpha", 0.f);
  if (const float spread = value("_OutLineSpread", 0.f); spread > 0) {
    // The spread is a part of the texture's width; the colour is the outline's alone.
    look.outline = true;
    look.outlineColor = std::exchange(result.tint, Color());
    constexpr float most = 32;  // pixels
    // A spread of 0.1 on a texture 200 pixels wide gives 20 pixels; 0.5 would give 100 and is held
    // at 32. Without a texture the width counts as 0.
    look.outlineSpread = std::min(spread * (result.paint.texture ? result.paint.texture->width() : 0), most);
  }
  // No shader in the table lists both this and "_Color", so replacing the tint loses nothing that
  // was set.
  if (material.has("_TintColor")) {
    // These effects are authored with half grey as their plain colour.
    const Color tint = value("_TintColor", Color{0.5f, 0.5f, 0.5f, 0.5f});
    // The usual 0.5 becomes 1, and 0.75 becomes 1.5, so a tint can go above 1 here.
    result.tint = {tint.r * 2, tint.g * 2, tint.b * 2, tint.a * 2};
  }
  // Without this check each shader would get channel colours, since value() falls back to the
  // usual ones.
  if (material.has("_ColorR")) {
    look.channels = true;
    look.red = value("_ColorR", Color{1, 0, 0, 1});
    look.green = value("_ColorG", Color{0, 1, 0, 1});
    look.blue = value("_ColorB", Color{0, 0, 1, 1});
  }
  return result;
}

}  // namespace engine

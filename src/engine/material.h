// How a thing of the scene looks, by the names of its shader's properties. There are no shader programs
// behind it: each name stands for a way to blend and a look of the texture.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

#include "engine/draw.h"

namespace engine {

// Values by property name. A vector is a colour's four numbers.
class Properties {
 public:
  using Value = std::variant<float, Color, TexturePtr>;

  void set(std::string_view name, Value value);
  const Value* find(std::string_view name) const;
  template <class T>
  T get(std::string_view name, T otherwise = {}) const {
    const Value* value = find(name);
    const T* own = value == nullptr ? nullptr : std::get_if<T>(value);
    return own == nullptr ? otherwise : *own;
  }
  bool empty() const { return values_.empty(); }
  void clear() { values_.clear(); }

 private:
  std::map<std::string, Value, std::less<>> values_;
};

class Material;
using MaterialPtr = std::shared_ptr<Material>;

class Material {
 public:
  static MaterialPtr make(std::string_view shader);  // an unknown one is logged, and draws plainly

  const std::string& shader() const { return shader_; }
  void setShader(std::string_view shader);    // the values stay
  bool has(std::string_view property) const;  // whether the shader knows it

  void set(std::string_view property, Properties::Value value) { values.set(property, std::move(value)); }
  template <class T>
  T get(std::string_view property, T otherwise = {}) const {
    return values.get<T>(property, otherwise);
  }
  TexturePtr texture() const { return get<TexturePtr>("_MainTex"); }
  void setTexture(TexturePtr texture) { set("_MainTex", std::move(texture)); }

  std::string texturePath;  // in the store, when it was named in a template
  Vec2 textureOffset;       // of "_MainTex", upwards
  int queue = DrawOrder::usualQueue;
  Properties values;

 private:
  std::string shader_;
};

// How to draw something: its material, together with the values that only this renderer has.
struct Appearance {
  Paint paint;
  Color tint;
  float fill = 1;  // how much of it shows, from the left
};
Appearance appearance(const Material& material, const Properties& own, const TexturePtr& otherwise);

}  // namespace engine

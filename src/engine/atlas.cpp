#include "engine/atlas.h"

#include <charconv>
#include <pugixml.hpp>
#include <sstream>

#include "engine/text_error.h"

namespace engine {

namespace {

template <size_t N>
std::string joined(const float (&numbers)[N]) {
  std::ostringstream text;
  for (size_t i = 0; i < N; ++i) text << (i == 0 ? "" : ",") << numbers[i];
  return text.str();
}

template <size_t N>
std::array<float, N> numbers(std::string_view file, const pugi::xml_node& node, const char* name,
                             std::array<float, N> otherwise) {
  const pugi::xml_attribute attribute = node.attribute(name);
  if (!attribute) return otherwise;
  const std::string_view text = attribute.value();
  const char *at = text.data(), *end = at + text.size();
  std::array<float, N> all{};
  for (float& number : all) {
    const auto [stop, error] = std::from_chars(at, end, number);
    if (error != std::errc())
      throw TextError("sprite " + std::string(node.attribute("name").value()) + ": " + name + "=\"" +
                          attribute.value() + '"',
                      lineOf(file, node.offset_debug()));
    at = std::min(stop + 1, end);
  }
  return all;
}

}  // namespace

std::string Atlas::write() const {
  pugi::xml_document document;
  pugi::xml_node atlas = document.append_child("atlas");
  for (const auto& [name, sprite] : sprites) {
    pugi::xml_node node = atlas.append_child("sprite");
    node.append_attribute("name") = name.c_str();
    const auto& [x, y, width, height] = sprite.area;
    node.append_attribute("area") = joined({x, y, width, height}).c_str();
    const auto& [left, bottom, right, top] = sprite.border;
    if (left + bottom + right + top > 0)
      node.append_attribute("border") = joined({left, bottom, right, top}).c_str();
    if (!(sprite.pivot == Vec2{0.5f, 0.5f}))
      node.append_attribute("pivot") = joined({sprite.pivot.x, sprite.pivot.y}).c_str();
    if (sprite.pixelsPerUnit != SpriteImage().pixelsPerUnit)
      node.append_attribute("pixelsPerUnit") = sprite.pixelsPerUnit;
  }
  std::ostringstream text;
  document.save(text, "", pugi::format_indent | pugi::format_no_declaration);
  return text.str();
}

Atlas Atlas::read(std::string_view text, const TexturePtr& texture) {
  pugi::xml_document document;
  if (const auto result = document.load_buffer(text.data(), text.size()); !result)
    throw TextError(result.description(), lineOf(text, result.offset));
  Atlas atlas;
  for (const pugi::xml_node& node : document.child("atlas").children("sprite")) {
    SpriteImage sprite;
    sprite.name = node.attribute("name").value();
    sprite.texture = texture;
    const auto area = numbers<4>(text, node, "area", {});
    sprite.area = {area[0], area[1], area[2], area[3]};
    const auto border = numbers<4>(text, node, "border", {});
    sprite.border = {border[0], border[1], border[2], border[3]};
    const auto pivot = numbers<2>(text, node, "pivot", {0.5f, 0.5f});
    sprite.pivot = {pivot[0], pivot[1]};
    sprite.pixelsPerUnit = node.attribute("pixelsPerUnit").as_float(sprite.pixelsPerUnit);
    atlas.sprites.emplace(sprite.name, std::move(sprite));
  }
  return atlas;
}

}  // namespace engine

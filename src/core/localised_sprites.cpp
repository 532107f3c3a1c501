#include "core/localised_sprites.h"

#include "core/language.h"
#include "core/resource_manager.h"
#include "engine/assets.h"
#include "engine/picture_name.h"
#include "engine/sprite_renderer.h"
#include "engine/text_parts.h"

namespace {

// The name of the file that has a renderer's picture, without its folder.
std::string sheetOf(std::string_view picture) {
  const std::string_view atlas = engine::atlasOf(picture);
  return std::string(atlas.empty() ? engine::lastPart(picture) : atlas);
}

}  // namespace

std::string_view pictureLanguage() {
  return localisedSpriteFolder().substr(std::string_view("Sprite_").size());
}

std::string_view localisedSpriteFolder() { return Language::ofArt().pictures; }

std::string localisedPicture(std::string_view name) {
  const std::string own = std::string(localisedSpriteFolder()) + std::string(name);
  return engine::assets::exists(own) ? own : "Sprite" + std::string(name);
}

void AdjustSpriteRendererLocalizing(engine::Object& obj) {
  const std::string folder = std::string(localisedSpriteFolder()) + '/';
  for (const auto& renderer : obj.allInChildren<engine::SpriteRenderer>(true)) {
    const std::string path = folder + sheetOf(renderer->picture());
    if (!renderer->sprite() || !ResourceManager::Has(path)) continue;
    auto sprite = std::make_shared<engine::SpriteImage>(*renderer->sprite());
    sprite->texture = engine::assets::texture(path);
    sprite->pivot = {0.5f, 0.5f};
    if (sprite->texture) renderer->setSprite(std::move(sprite));
  }
}

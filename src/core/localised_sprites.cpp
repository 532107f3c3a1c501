#include "core/localised_sprites.h"

#include "core/resource_manager.h"
#include "engine/assets.h"
#include "engine/sprite_renderer.h"

namespace {

// A renderer names its picture "atlas/name", or by the path of a file of its own.
std::string sheetOf(const std::string& picture) {
  const std::string first = picture.substr(0, picture.find('/'));
  return engine::assets::exists("Atlas/" + first, "xml") ? first : picture.substr(picture.rfind('/') + 1);
}

}  // namespace

std::string_view localisedSpriteFolder() {
  using Language = ResourceManager::LANGUAGE_TYPE;
  switch (ResourceManager::LangType()) {
    case Language::LT_JAPANESE:
      return "Sprite_jp";
    case Language::LT_CHINESE:
      return "Sprite_cs";
    case Language::LT_TAIWAN:
      return "Sprite_ct";
    case Language::LT_ENGLISH:
    case Language::LT_VIETNAMESE:
    case Language::LT_THAI:
    case Language::LT_INDONESIAN:
    case Language::LT_MALAY:
    case Language::LT_RUSSIAN:
      return "Sprite_en";
    default:
      return "Sprite_local";
  }
}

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

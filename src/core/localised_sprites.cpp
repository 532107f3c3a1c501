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

void AdjustSpriteRendererLocalizing(engine::Object& obj) {
  const bool isKorean = ResourceManager::LangType() == ResourceManager::LANGUAGE_TYPE::LT_KOREAN;
  const std::string folder = "Sprite_" + std::string(isKorean ? "local" : util::GetResourceLanguage()) + '/';
  for (const auto& renderer : obj.allInChildren<engine::SpriteRenderer>(true)) {
    const std::string path = folder + sheetOf(renderer->picture());
    if (!renderer->sprite() || !ResourceManager::Has(path)) continue;
    auto sprite = std::make_shared<engine::SpriteImage>(*renderer->sprite());
    sprite->texture = engine::assets::texture(path);
    sprite->pivot = {0.5f, 0.5f};
    if (sprite->texture) renderer->setSprite(std::move(sprite));
  }
}

#include "ui/texture_guider.h"

#include <algorithm>

namespace {

const engine::ComponentClass<TextureGuider> registered{"TextureGuider"};

}  // namespace

std::string TextureGuider::GetTexture(std::string_view name) const {
  const auto found = std::ranges::find(arrTexture, name, &AidTextureGuider::name);
  return found == arrTexture.end() ? "" : found->texture;
}

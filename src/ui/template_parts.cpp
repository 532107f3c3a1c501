#include "ui/template_parts.h"

#include "engine/letter_case.h"
#include "engine/sprite_renderer.h"

namespace {

using engine::ComponentClass;

const ComponentClass<ColorKeeper> keeper{"ColorKeeper"};
const ComponentClass<ColorKeeperMaker> keeperMaker{"ColorKeeperMaker"};
const ComponentClass<VIPLevelUpControl> vip{"VIPLevelUpControl",
                                            {{"OnLevelChange", &VIPLevelUpControl::OnLevelChange}}};
const ComponentClass<FlipSprite> flipSprite{"FlipSprite"};
const ComponentClass<MultipleSpriteContainer> container{"MultipleSpriteContainer"};

// The name in "atlas/name".
std::string_view ownName(std::string_view picture) { return picture.substr(picture.rfind('/') + 1); }

}  // namespace

void ColorKeeperMaker::MakeColorKeeper() {
  for (const auto& widget : object().allInChildren<widget::Widget>(true))
    widget->object().getOrAdd<ColorKeeper>();
}

void VIPLevelUpControl::fields(engine::FieldVisitor& f) {
  f("_FillAmount1", _FillAmount[0]), f("_FillAmount2", _FillAmount[1]);
  f("_FillAmount3", _FillAmount[2]), f("_FillAmount4", _FillAmount[3]);
  f("_Card1", _Card[0]), f("_Card2", _Card[1]), f("_Card3", _Card[2]), f("_Card4", _Card[3]);
}

void VIPLevelUpControl::lateUpdate() {
  for (size_t i = 0; i < _Card.size(); ++i)
    if (_Card[i]) _Card[i]->setFillAmount(_FillAmount[i]);
}

void VIPLevelUpControl::OnLevelChange() {
  if (_OnEventLevelChangeCb) _OnEventLevelChangeCb();
}

void FlipSprite::Flip(bool flip) {
  const auto renderer = object().get<engine::SpriteRenderer>();
  if (!renderer || flip_sprite.empty()) return;
  const bool flipped = renderer->picture() == flip_sprite;
  if (flip == flipped) return;
  if (flip) origin_sprite_ = renderer->picture();
  renderer->setPicture(flip ? flip_sprite : origin_sprite_);
}

std::string MultipleSpriteContainer::GetSprite(std::string_view name) const {
  for (const std::string& picture : _sprites)
    if (engine::sameButForCase(ownName(picture), name)) return picture;
  return {};
}

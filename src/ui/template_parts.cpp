#include "ui/template_parts.h"

#include "engine/letter_case.h"
#include "engine/log.h"
#include "engine/numbers.h"
#include "engine/text_parts.h"

namespace {

using engine::ComponentClass;

const ComponentClass<ColorKeeper> keeper{"ColorKeeper"};
const ComponentClass<ColorKeeperMaker> keeperMaker{"ColorKeeperMaker"};
const ComponentClass<ComponentGroup> group{"ComponentGroup"};
const ComponentClass<KeyValueData> values{"KeyValueData"};
const ComponentClass<VIPLevelUpControl> vip{"VIPLevelUpControl",
                                            {{"OnLevelChange", &VIPLevelUpControl::OnLevelChange}}};
const ComponentClass<FlipSprite> flipSprite{"FlipSprite"};
const ComponentClass<MultipleSpriteContainer> container{"MultipleSpriteContainer"};
const ComponentClass<MultipleSpriteController> controller{"MultipleSpriteController"};

std::string findPicture(const std::vector<std::string>& pictures, std::string_view name) {
  for (const std::string& picture : pictures)
    if (engine::sameButForCase(engine::lastPart(picture), name)) return picture;
  return {};
}

}  // namespace

void ColorKeeperMaker::MakeColorKeeper() {
  for (const auto& widget : object().allInChildren<widget::Widget>(true))
    widget->object().getOrAdd<ColorKeeper>();
}

void ComponentGroup::SetActiveOnly(int groupIndex) {
  for (int i = 0; i < std::ssize(_groups); ++i)
    if (_groups[i]) _groups[i]->setActive(i == groupIndex);
}

void KeyValueData::Set(std::string_view key, std::string_view value) {
  _KV = {{std::string(key), std::string(value)}};
}

std::string KeyValueData::Value(std::string_view key) const {
  const auto found = std::ranges::find(_KV, key, &KV::key);
  return found == _KV.end() ? std::string() : found->value;
}

int KeyValueData::AsInt(std::string_view key) const { return engine::toNumber<int>(Value(key)).value_or(0); }
float KeyValueData::AsFloat(std::string_view key) const {
  return engine::toNumber<float>(Value(key)).value_or(0);
}

void VIPLevelUpControl::fields(engine::FieldVisitor& f) {
  f("_FillAmount1", _FillAmount[0]);
  f("_FillAmount2", _FillAmount[1]);
  f("_FillAmount3", _FillAmount[2]);
  f("_FillAmount4", _FillAmount[3]);
  f("_Card1", _Card[0]);
  f("_Card2", _Card[1]);
  f("_Card3", _Card[2]);
  f("_Card4", _Card[3]);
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
  return findPicture(_sprites, name);
}

void MultipleSpriteController::SetSpriteByIndex(int index) {
  if (index < 0 || index >= std::ssize(frames))
    return engine::logWarning("MultipleSpriteController No Index Sprite");
  if (sprite) sprite->setPicture(frames[index]);
}

void MultipleSpriteController::SetSpriteBySpriteName(std::string_view name) {
  const std::string picture = findPicture(frames, name);
  if (picture.empty())
    return engine::logWarning("MultipleSpriteController has no sprite " + std::string(name));
  if (sprite) sprite->setPicture(picture);
}

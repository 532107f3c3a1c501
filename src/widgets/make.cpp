#include "widgets/make.h"

#include "engine/assets.h"
#include "widgets/measure.h"

namespace widget {

using engine::Object;
using engine::Ref;

Object& addChild(Object& parent, std::string_view name) { return Object::create(name, &parent); }

Ref<Object> addTemplate(Object& parent, std::string_view path) {
  return engine::assets::instantiate(path, &parent);
}

Object& addCopy(Object& parent, const Object& original) {
  Object& copy = original.instantiate(&parent);
  copy.setName(original.name());
  copy.setPosition({});
  copy.setRotation({});
  copy.setScale({1, 1, 1});
  copy.setLayer(parent.layer(), true);
  return copy;
}

Sprite& addSprite(Object& parent, std::string_view atlas, std::string_view name, int depth) {
  Sprite& sprite = addChild(parent, "Sprite").add<Sprite>();
  sprite.setAtlas(atlas);
  sprite.setName(name);
  sprite.setDepth(depth);
  sprite.useNativeSize();
  return sprite;
}

Collider& addWidgetCollider(Object& object) {
  Collider& collider = object.getOrAdd<Collider>();
  if (const Ref<Widget> own = object.get<Widget>()) {
    own->fitCollider();
  } else if (const Bounds box = bounds(object); !box.empty) {
    collider.center = box.center();
    collider.size = box.size();
  }
  return collider;
}

void addDepth(Object& object, int amount) {
  if (amount == 0) return;
  for (const Ref<Widget>& widget : object.allInChildren<Widget>(true))
    widget->setDepth(widget->depth() + amount);
}

}  // namespace widget

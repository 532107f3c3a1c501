// Widgets made by code.
#pragma once

#include "widgets/collider.h"
#include "widgets/sprite.h"

namespace widget {

// A new object or a copy with the original's name: at place 0, scale 1, on the parent's layer.
engine::Object& addChild(engine::Object& parent, std::string_view name = "GameObject");
engine::Object& addCopy(engine::Object& parent, const engine::Object& original);
// A template's content, where the template puts it: see engine::assets::instantiate.
engine::Ref<engine::Object> addTemplate(engine::Object& parent, std::string_view path);

Sprite& addSprite(engine::Object& parent, std::string_view atlas, std::string_view name, int depth = 0);

// A collider as large as the object's widget or, without one, as everything below it.
Collider& addWidgetCollider(engine::Object& object);

void addDepth(engine::Object& object, int amount);  // to every widget at and below it, inactive ones included

}  // namespace widget

// Values that designers tune without touching code. A class declares them with their defaults; content
// changes some of them in a template of the class's name:
//
//   content/ui/ScriptableObject/GlobalSo.xml:  <object><component class="GlobalSo" editionTo="2"/></object>
//
//   util::LoadSo<GlobalSo>().editionTo
#pragma once

#include "engine/component.h"

namespace util {

const engine::Component& LoadSo(const engine::ComponentType& type);

template <class T>
const T& LoadSo() {
  return static_cast<const T&>(LoadSo(engine::componentType<T>()));
}

// After an update: each class is looked up again when it is next asked for. What was handed out has ended.
void ForgetSo();

}  // namespace util

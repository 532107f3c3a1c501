// Small things done with objects, beyond engine::Object and ui/find.h.
#pragma once

#include "engine/object.h"

namespace TransformEx {
void DestroyChildren(engine::Object& t);  // hidden at once, gone with the frame
}

// An advert's icon, and the one that takes its place while the player has a pass that spares all adverts.
class UIFreeAdvertisingIcon {
 public:
  void Initialize(engine::Ref<engine::Object> adObj, engine::Ref<engine::Object> adFreeObj);  // once
  void Refresh() const;
  void AllDisableIcon() const;

 private:
  engine::Ref<engine::Object> adObj_, adFreeObj_;
  bool initialized_ = false;
};

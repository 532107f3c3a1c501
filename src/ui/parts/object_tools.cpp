#include "ui/parts/object_tools.h"

#include "data/tables/data_manager.h"

using engine::Object;
using engine::Ref;

void TransformEx::DestroyChildren(Object& t) {
  for (size_t i = 0; i < t.childCount(); ++i) {
    Object& child = t.child(i);
    child.setActive(false);
    child.destroy();
  }
}

void UIFreeAdvertisingIcon::Initialize(Ref<Object> adObj, Ref<Object> adFreeObj) {
  if (!std::exchange(initialized_, true)) {
    adObj_ = adObj;
    adFreeObj_ = adFreeObj;
  }
}

void UIFreeAdvertisingIcon::Refresh() const {
  if (!adObj_ || !adFreeObj_) return;
  const bool spared = tables().IsFreeAdvertising();
  adObj_->setActive(!spared);
  adFreeObj_->setActive(spared);
}

void UIFreeAdvertisingIcon::AllDisableIcon() const {
  for (const Ref<Object>& icon : {adObj_, adFreeObj_})
    if (icon) icon->setActive(false);
}

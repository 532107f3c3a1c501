#include "ui/prefab_instance.h"

#include "widgets/make.h"

namespace {
const engine::ComponentClass<PrefabInstance> registered{"PrefabInstance"};
}  // namespace

void PrefabInstance::fields(engine::FieldVisitor& f) {
  f("_prefab", _prefab);
  f("_addDepth", _addDepth);
  f("_uiDepthRefWidget", _uiDepthRefWidget);
  f("_zPos", _zPos);
}

void PrefabInstance::Initialize() {
  if (std::exchange(initialized_, true)) return;
  if (_uiDepthRefWidget) _addDepth = _uiDepthRefWidget->depth() + 1;
  if (_zPos != 0) {
    const engine::Vec3 place = object().worldPosition();
    object().setWorldPosition({place.x, place.y, _zPos});
  }
  if (_prefab.empty()) return;
  const std::string name = _prefab.substr(_prefab.rfind('/') + 1);
  for (size_t i = 0; i < object().childCount(); ++i)
    if (object().child(i).name().find(name) != name.npos) object().child(i).destroy();
  instance_ = AddChild(object(), _prefab);
}

engine::Ref<engine::Object> PrefabInstance::AddChild(engine::Object& parent, std::string_view path) const {
  const auto made = widget::addTemplate(parent, path);
  if (!made) return {};
  made->setLayer(parent.layer(), true);
  widget::addDepth(*made, _addDepth);
  return made;
}

void PrefabInstance::destroyed() {
  if (instance_) instance_->destroy();
}

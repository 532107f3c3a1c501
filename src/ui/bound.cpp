#include "ui/bound.h"

#include "engine/log.h"
#include "widgets/panel.h"

namespace {

std::vector<DeclaredPart>* recording = nullptr;

const engine::ComponentClass<RUVBinding> markers{"RUVBinding"};
const engine::ComponentClass<RUVBindingManager> manager{"RUVBindingManager"};

}  // namespace

std::vector<DeclaredPart> declaredParts(const engine::ComponentType& type) {
  std::vector<DeclaredPart> parts;
  std::vector<DeclaredPart>* const outer = std::exchange(recording, &parts);
  const std::unique_ptr<engine::Component> sample(type.create());
  recording = outer;
  return parts;
}

void BoundBase::declare(const char* kind, bool (*fits)(engine::Object&)) const {
  if (recording != nullptr) recording->push_back({path_, kind, optional_, fits});
}

engine::Ref<engine::Object> BoundBase::place() const {
  engine::Object& top = owner_->object();
  if (path_ == ".") return top;
  if (const auto object = top.find(path_)) return object;
  engine::Ref<engine::Object> first;
  for (const auto& marker : top.allInChildren<RUVBinding>(true)) {
    if (marker->_path != path_) continue;
    if (first)
      engine::logWarning("Binding Duplicate Key : " + path_ + " GameObjectName : " + marker->object().name());
    else
      first = marker->object();
  }
  return first;
}

void BoundBase::complain() const {
  if (optional_ || std::exchange(complained_, true)) return;
  engine::logWarning("Binding Not Find Object : " + owner_->object().path() + " " + path_);
}

engine::Object& RUVBindingManager::GetDefaultSceneObject() {
  static engine::Ref<engine::Object> holder;
  if (!holder) {
    holder = engine::Object::create("RUVBindingManager");
    holder->keepAcrossScenes();
    holder->add<RUVBindingManager>();
  }
  holder->getOrAdd<widget::Panel>().setEnabled(false);  // nothing below it is ever drawn
  return *holder;
}

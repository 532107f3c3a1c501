// Which classes of screens, popups, rows and pieces were on the screen, out of all that are registered.
#pragma once

#include "engine/world.h"
#include "ui/template_class.h"

class SeenClasses {
 public:
  void note(const engine::World& world) {
    for (const engine::Ref<engine::Object>& root : world.roots())
      for (const auto& component : root->allInChildren<engine::Component>()) seen_.insert(&component->type());
  }

  std::vector<std::string> missing() const {
    std::set<std::string> names;
    for (const TemplateUse& use : templateUses())
      if (!seen_.contains(use.type)) names.insert(use.type->name);
    return {names.begin(), names.end()};
  }

 private:
  std::set<const engine::ComponentType*> seen_;
};

#include "match/core/match_views.h"

#include <map>

namespace {

std::map<ViewOrder, const engine::ComponentType*>& views() {
  static std::map<ViewOrder, const engine::ComponentType*> views;
  return views;
}

}  // namespace

void registerMatchView(ViewOrder order, const engine::ComponentType& type) {
  if (!views().emplace(order, &type).second)
    throw std::logic_error("two views of the match have the place of " + std::string(type.name));
}

void addMatchViews(engine::Object& controller) {
  for (const auto& [order, type] : views()) controller.add(*type);
}

#include "match/core/match_views.h"

namespace {

using View = std::pair<int, const engine::ComponentType*>;

std::vector<View>& views() {
  static std::vector<View> views;
  return views;
}

}  // namespace

void registerMatchView(int order, const engine::ComponentType& type) { views().emplace_back(order, &type); }

std::vector<const engine::ComponentType*> matchViews() {
  // Names settle ties, so that the order never depends on the linker.
  std::ranges::sort(views(), {}, [](const View& view) { return std::tie(view.first, view.second->name); });
  std::vector<const engine::ComponentType*> types;
  for (const auto& [order, type] : views()) types.push_back(type);
  return types;
}

void addMatchViews(engine::Object& controller) {
  for (const engine::ComponentType* type : matchViews()) controller.add(*type);
}

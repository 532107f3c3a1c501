#include "missions/shared/guide_page.h"

namespace {
auto& pages() {
  static std::map<int32_t, GuidePage::Maker> all;
  return all;
}
}  // namespace

GuidePage::Maker GuidePage::of(int32_t naviType) {
  const auto found = pages().find(naviType);
  return found == pages().end() ? nullptr : found->second;
}

void GuidePage::enter(int32_t naviType, Maker page) { pages().emplace(naviType, page); }

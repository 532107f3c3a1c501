#include "missions/shared/guide_page.h"

namespace {
auto& kinds() {
  static std::map<int32_t, GuidePage::Kind> all;
  return all;
}
}  // namespace

const GuidePage::Kind& GuidePage::of(int32_t naviType) {
  static const Kind plainBanner;
  const auto found = kinds().find(naviType);
  return found == kinds().end() ? plainBanner : found->second;
}

void GuidePage::enter(int32_t naviType, Kind kind) { kinds().emplace(naviType, std::move(kind)); }

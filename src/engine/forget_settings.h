// For who forgets many settings at once. Most files include settings.h, and none of them needs this.
#pragma once

#include <functional>
#include <string>

namespace engine::settings {

void removeIf(const std::function<bool(const std::string& key)>& isMeant);

}  // namespace engine::settings

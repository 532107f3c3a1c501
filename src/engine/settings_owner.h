// Settings that each of several people on one device has for itself.
#pragma once

#include <string_view>

namespace engine::settings {

// Puts aside for `from` what `isOwned` names, and takes out again what was put aside for `to`.
void changeOwner(std::string_view from, std::string_view to, bool (*isOwned)(std::string_view key));

}  // namespace engine::settings

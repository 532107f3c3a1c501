#pragma once

#include "core/deployment.h"

namespace desktop {

// Where the player lives, as two letters. Only the deployment can tell.
inline std::string countryCode() { return deployment().text("country", "US"); }

}  // namespace desktop

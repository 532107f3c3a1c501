// How much is drawn, as the player has chosen it in the settings.
#pragma once

#include "core/saved.h"

namespace options {

enum class Graphics { low = -1, normal, high };

inline const DeviceSaved<Graphics> graphics{"GRAPHIC_HIGH", Graphics::normal};

}  // namespace options

// How much is drawn, as the player has chosen it in the settings.
#pragma once

#include "core/saved.h"
#include "core/stored_setting_keys.h"

namespace options {

enum class Graphics { low = -1, normal, high };

inline const DeviceSaved<Graphics> graphics{StoredSettingKeys::GRAPHIC_HIGH, Graphics::normal};

}  // namespace options

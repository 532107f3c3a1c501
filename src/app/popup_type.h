// The type of a popup, for all that pass one on. Its values stand in ui/popup_types.h: included here, every new one
// would rebuild all code that opens popups.
#pragma once

#include <cstdint>

namespace PopupType {
enum Type : int32_t;
}

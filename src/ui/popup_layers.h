// The popups' layers by name, for tutorials and guides that point into them.
#pragma once

#include "ui/gui_layer.h"

// "DEPTH1" to "DEPTH5", or "LAST_DEPTH" for the uppermost with a popup. Null for none, and in the match.
const GUILayer* popupLayer(std::string_view name);

// Which popups and overlays are on the screen.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/object.h"
#include "ui/popup_info.h"

bool isPopupShown(PopupType::Type popupType);            // also one outside of the layers, such as a toast
std::vector<engine::Ref<engine::Object>> shownPopups();  // those in the layers, the lowest first

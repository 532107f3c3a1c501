// The GUIManager, for what also runs in the match and between scenes.
#pragma once

#include "ui/gui_manager.h"

GUIManager* currentGui();  // null where GUIManager::IsValidScene says no

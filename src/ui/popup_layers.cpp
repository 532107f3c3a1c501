#include "ui/popup_layers.h"

#include "ui/current_gui.h"
#include "ui/gui_manager.h"

const GUILayer* popupLayer(std::string_view name) {
  const GUIManager* gui = currentGui();
  if (!gui) return nullptr;
  if (name == "LAST_DEPTH") {
    const int last = gui->GetLastPopupDepth();
    return last >= 0 ? &gui->layer(last) : nullptr;
  }
  for (int i = 0; i < GUIManager::MAX_POPUP; ++i)
    if (name == engine::layerName(gui->layer(i)._Layer)) return &gui->layer(i);
  return nullptr;
}

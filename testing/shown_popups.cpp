#include "testing/shown_popups.h"

#include "engine/text_parts.h"
#include "engine/world.h"
#include "ui/gui_manager.h"
#include "ui/popup_types.h"

bool isPopupShown(PopupType::Type popupType) {
  const std::string_view path = popupTemplate(popupType).path;
  return engine::World::current().find(engine::lastPart(path)).alive();
}

std::vector<engine::Ref<engine::Object>> shownPopups() {
  std::vector<engine::Ref<engine::Object>> open;
  const GUIManager* gui = GUIManager::IsValidScene() ? GUIManager::Instance() : nullptr;
  if (gui == nullptr) return open;
  for (int layer = 0; layer < GUIManager::MAX_POPUP; ++layer)
    if (const auto& popup = gui->layer(layer)._GoPopup) open.push_back(popup);
  return open;
}

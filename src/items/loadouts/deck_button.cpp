#include "items/loadouts/deck_button.h"

#include "text/text_of.h"
#include "ui/popup_manager.h"

std::string deckName(int32_t index) { return text::of("SKILL_PRESET_NAME2", index + 1); }

void tellDeck(int32_t index) { PopupManager::ShowToastID("SKILL_PRESET_EQUIP", {deckName(index)}); }

void showDeckButton(const engine::Object& button, bool isLocked, bool isChosen) {
  const auto showFace = [&button](std::string_view name, bool isShown) {
    if (const auto face = button.find(name)) face->setActive(isShown);
  };
  showFace("lock", isLocked);
  showFace("on", !isLocked && isChosen);
  showFace("off", !isLocked && !isChosen);
}

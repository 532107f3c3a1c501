#include "items/loadouts/deck_button.h"

void showDeckButton(const engine::Object& button, bool isLocked, bool isChosen) {
  const auto showFace = [&button](std::string_view name, bool isShown) {
    if (const auto face = button.find(name)) face->setActive(isShown);
  };
  showFace("lock", isLocked);
  showFace("on", !isLocked && isChosen);
  showFace("off", !isLocked && !isChosen);
}

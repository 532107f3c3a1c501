// What a phone's system would show by itself, the game shows on a desktop.
#include "platform/desktop/back_end.h"
#include "ui/popup_manager.h"

namespace {

[[maybe_unused]] const bool registered = [] {
  desktop::useToast([](std::string_view text) { PopupManager::ShowToast(text); });
  return true;
}();

}  // namespace

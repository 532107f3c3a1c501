// What a phone's system would show by itself, the game shows on a desktop.
#include "platform/desktop/back_end.h"
#include "platform/desktop/sheets.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"

namespace {

engine::Task<bool> askSheet(desktop::Sheet sheet) {
  return ask({.popupType = sheet.no.empty() ? PopupType::TITLE_OK : PopupType::TITLE_OKCANCEL,
              .taskName = sheet.title,
              .message = sheet.message,
              .okBtnName = sheet.yes,
              .cancelBtnName = sheet.no});
}
const engine::Fill toasts{desktop::toast, [](std::string_view text) { PopupManager::ShowToast(text); }},
    sheets{desktop::showSheet, askSheet};

}  // namespace

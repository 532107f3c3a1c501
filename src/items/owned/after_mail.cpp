#include "items/owned/after_mail.h"

#include "app/mission_link.h"
#include "data/records/define.h"
#include "items/owned/mailbox.h"
#include "items/owned/popup_stores.h"

namespace {
std::vector<void (*)()>& steps() {
  static std::vector<void (*)()> all;
  return all;
}
}  // namespace

AfterMailBox::AfterMailBox(void (*step)()) { steps().push_back(step); }

void CloseMailBox() {
  mailbox().RefreshMail();
  popupStores().RefreshPopupStore();
  MissionLink::get().refresh();
  MissionLink::get().reload([] {
    MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_SHOW_MAILBOX);
    NetworkProcess::Send_CG_USER_MAIL_LIST();
    NetworkProcess::Send_CG_USER_POPUPSTORE_LIST();
    NetworkProcess::Send_CG_USER_SMART_POPUPSTORE_LIST();
    NetworkProcess::Send_CG_USER_MAIL_ETC_LIST(0);
    for (const auto step : steps()) step();
  });
}

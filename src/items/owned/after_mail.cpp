#include "items/owned/after_mail.h"

#include "app/input_hold.h"
#include "app/mission_link.h"
#include "data/records/define.h"
#include "engine/log.h"
#include "items/owned/mailbox.h"
#include "items/owned/popup_stores.h"

using engine::notBuilt;

void CloseMailBox() {
  mailbox().RefreshMail();
  popupStores().RefreshPopupStore();
  MissionLink::get().refresh();
  notBuilt("MissionManager.WebGetMissionDatas");  // the rest waits for it
  const InputHold hold;
  MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_SHOW_MAILBOX);
  NetworkProcess::Send_CG_USER_MAIL_LIST();
  NetworkProcess::Send_CG_USER_POPUPSTORE_LIST();
  NetworkProcess::Send_CG_USER_SMART_POPUPSTORE_INFO();
  NetworkProcess::Send_CG_USER_MAIL_ETC_LIST(0);
  notBuilt("CompleteItemManager.RefreshAll");
}

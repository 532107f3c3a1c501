#include "items/owned/after_mail.h"

#include "app/input_hold.h"
#include "engine/log.h"
#include "items/owned/popup_stores.h"

using engine::notBuilt;

void CloseMailBox() {
  notBuilt("Inventory.RefreshMail");
  popupStores().RefreshPopupStore();
  notBuilt("MissionManager.RefreshUserMission");
  notBuilt("MissionManager.WebGetMissionDatas");  // the rest waits for it
  const InputHold hold;
  notBuilt("MissionManager.Send_CG_NOTICE_USER_MISSION");  // MLT_SHOW_MAILBOX, -1
  notBuilt("NetworkProcess.Send_CG_USER_MAIL_LIST");
  NetworkProcess::Send_CG_USER_POPUPSTORE_LIST();
  NetworkProcess::Send_CG_USER_SMART_POPUPSTORE_INFO();
  notBuilt("NetworkProcess.Send_CG_USER_MAIL_ETC_LIST");  // page 0
  notBuilt("CompleteItemManager.RefreshAll");
}

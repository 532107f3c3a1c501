// The mailbox: gifts, the offers that are held for the player, and letters with the open surveys behind them.
#pragma once

#include <set>

#include "data/records/kinds.h"
#include "items/owned/mailbox.h"
#include "missions/mail/mail_requests.h"
#include "missions/mail/mail_rows.h"
#include "ui/popup_base.h"
#include "ui/rows.h"
#include "ui/tabs.h"

enum class MAIL_BOX_TABS { MailBox, PopupStore, MailETC };

class POPUP_common_popup_mailbox : public POPUP_Base {
 public:
  static POPUP_common_popup_mailbox* current();  // none while it is closed

  void OnInitialized() override;
  void destroyed() override;
  // Asks for what a mail holds, unless the player has no room for it. The indexes are for a selection box.
  void SendReceive(const USER_MAIL_INFO& mailInfo, const SelectIndexes& selectIndex = {});
  void SendReceive(const USER_MAIL_ETC_INFO& mailInfo, const SelectIndexes& selectIndex = {});

 private:
  void refresh();  // the open tab, and the marks
  engine::Routine dropWhatRunsOut();
  void Refresh_MailBox();
  void Refresh_PopupStore();
  void Refresh_MailBoxETC();
  void markLetters();
  void showEmpty(bool isEmpty);
  std::string toastFor(ItemKind itemType, int64_t itemValue, int32_t itemInfoID) const;
  void ShowReceiveToast();
  void open(const MailEntry& entry);
  void OnCheckedBoxItem(bool isUpdate);
  engine::Task<void> answerTo(net::Sent request, int64_t mailSeq);
  engine::Routine ProcessBtnAll(ALL_RECEIVE_STATE state);
  bool IsAllReceiveType(const USER_MAIL_INFO& mailInfo) const;
  // Notes in `blocked_` what there is no room for.
  const USER_MAIL_INFO* nextToReceive(const std::set<int64_t>& refused);
  void OnFinishAllReceive(ALL_RECEIVE_STATE state, bool hasTaken, bool isRefused);
  void sayWhyNothingCame(ALL_RECEIVE_STATE state, bool hasTaken);
  void OnButton_btn_close();

  Tabs<MAIL_BOX_TABS> tabs_{
      this,
      {{MAIL_BOX_TABS::MailBox, "Anchor/tab/btn_tab_item", "Anchor/list_box"},
       {MAIL_BOX_TABS::PopupStore, "Anchor/tab/btn_tab_Special", "Anchor/list_box_PopupStore"},
       {MAIL_BOX_TABS::MailETC, "Anchor/tab/btn_tab_ETC", "Anchor/list_box_ETC"}}};
  Rows<ITEM_common_popup_mailbox_list> gifts_{this, "Anchor/list_box/ScrollView",
                                              "Prefab/COMMON_POPUP_MAILBOX_LIST"};
  Rows<PopupStore_Item> offers_{this, "Anchor/list_box_PopupStore/ScrollView",
                                "Prefab/COMMON_POPUP_MAILBOX_LIST_Special_reward"};
  Rows<ITEM_common_popup_mailbox_list> letters_{this, "Anchor/list_box_ETC/ScrollView",
                                                "Prefab/COMMON_POPUP_MAILBOX_LIST"};
  Bound<widget::Button> goBtnAll_{this, "Anchor/list_box/btn_all"},
      goBtnWallet_{this, "Anchor/list_box/btn_wallet"}, checkBoxObj_{this, "Anchor/list_box/CheckBox"};
  Bound<engine::Object> checkBoxItemObj_{this, "Anchor/list_box/CheckBox/checkbox/check"};
  Bound<engine::Object> goEmpty_{this, "Anchor/empty"}, goEmptyGift_{this, "Anchor/empty/lbl_gift"},
      goEmptyPopupStore_{this, "Anchor/empty/lbl_noPopup"}, goEmptyETC_{this, "Anchor/empty/lbl_noETC"};

  std::string receiveToast_;               // for what is being taken
  std::optional<USER_MAIL_INFO> blocked_;  // the last one that the player has no room for
  bool hasBeenLeft_ = false;
};

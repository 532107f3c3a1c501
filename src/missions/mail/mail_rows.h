// The rows of the mailbox.
#pragma once

#include <optional>

#include "data/records/kinds.h"
#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/web_survey.h"
#include "items/icons/item_parts.h"
#include "ui/countdown.h"
#include "ui/rows.h"
#include "widgets/button.h"

bool isOutdatedMaterial(ItemKind itemType, int32_t itemInfoID);  // for crafting, and its time is over

// A gift, a letter or a survey.
struct MailEntry {
  USER_MAIL_INFO mail = {};  // of a letter: the same fields
  std::optional<USER_MAIL_ETC_INFO> letter = {};
  std::shared_ptr<const SurveyInfo::Survey> survey = {};

  static MailEntry of(const USER_MAIL_ETC_INFO& letter);
};

class ITEM_common_popup_mailbox_list : public ListRow<MailEntry> {
 public:
  void Show(const MailEntry& entry) override;

  // One of them is shown. The mailbox sets what they do.
  Bound<widget::Button> receive{this, "btn_reward"}, view{this, "btn_view"},
      viewTaken{this, "btn_reward_recieve"};

 private:
  void showSurvey(const SurveyInfo::Survey& survey);

  Bound<widget::Label> lblFrom_{this, "nickname"}, lblMessage_{this, "des"}, lblCount_{this, "count"};
  Countdown lblLimitTime_{this, "time_count"};
  items::Part time_{this, "time_count"}, icon_{this, "img/list_box/PI_ICON"},
      goClear_{this, "img/list_box/clear"};
};

class PopupStore_Item : public ListRow<USER_POPUPSTORE_INFO> {
 public:
  void Show(const USER_POPUPSTORE_INFO& offer) override;

 private:
  void OnButton_btn_Receive();

  Bound<widget::Label> lbDesc_{this, "des"};
  Countdown lbRemainTime_{this, "time_count"};
  items::Part time_{this, "time_count"};
  Bound<widget::Button> goBtnReceive_{this, "btn_reward"};
  bool isSmart_ = false;  // an offer that follows goods on trial
};

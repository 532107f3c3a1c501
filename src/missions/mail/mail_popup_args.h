// What the mailbox tells the popups that it opens. SPECIAL_MAIL takes a USER_MAIL_ETC_INFO and SURVEY a
// SurveyInfo::Survey.
#pragma once

#include <optional>

#include "data/records/mail_records.h"

struct SelectionBoxArg {  // SELECTION_BOX, with one of the two
  std::optional<USER_MAIL_INFO> mailInfo = {};
  std::optional<USER_MAIL_ETC_INFO> mailInfoETC = {};
  int32_t iteminfo_ID = 0;
  bool isView = false;  // only to look at
};

// A test player in front of the event guide.
#pragma once

#include "data/records/define.h"
#include "servers/mailbox.h"
#include "servers/missions.h"
#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

struct EventGuide : Playing {
  void openAt(int32_t kind) {
    open({.popupType = PopupType::USER_GUIDE_POPUP, .arg = kind});
    pass(1);
  }
  size_t mails() { return player().state<servers::Mailbox>().mails.size(); }
};

struct EventGuideMissions : EventGuide {
  void complete() {
    for (const int32_t done :
         {Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD, Define::MISSION_LOG_TYPE::MLT_SHOW_MAILBOX,
          Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_PRACTICE})
      servers::countMission(player(), done);
    pass(0.5);
  }
};

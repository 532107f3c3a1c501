// A row of the mission popup: a mission with its state and the button that fits it.
#pragma once

#include "items/icons/item_parts.h"
#include "missions/board/mission_manager.h"
#include "ui/countdown.h"
#include "ui/rows.h"

struct MissionEntry {
  enum TYPE { NORMAL, PERIOD, VERIFY_EMAIL, ADS, DOWNLOAD };
  TYPE type = NORMAL;
  MissionManager::Mission mission;  // not of adverts and the e-mail; a download may have one
  int32_t advertisingType = 0;
  bool isLink = false;  // the row says that it belongs to a chain
};

// Template "Prefab/COMMON_POPUP_MISSION_LIST".
class ITEM_common_popup_mission_list : public ListRow<MissionEntry> {
 public:
  void Show(const MissionEntry& entry) override;

 private:
  using Part = items::Part;
  using Label = Bound<widget::Label>;
  // The same buttons stand there twice, for missions with and without a day of their own.
  struct Buttons {
    Buttons(ITEM_common_popup_mission_list* row, const std::string& path);
    Part root, on, off, go, done, onTouch, offTouch, goTouch, effect;
    Label offText, offCount, goCount;
    Countdown offRemain, goRemain;
  };

  void reset();
  void showMission(Buttons& buttons);
  void showTimeLeft(Buttons& buttons);
  void showEmail();
  void showAdvert();
  void showDownload();
  void SetName();
  void SetReward();
  void OnButton_btn_receive();
  void OnButton_btn_short_cut();
  void OnClick_Ads();
  void OnClick_Download();
  int64_t endTime() const;
  void RefreshOwner() const;

  Part goBgNormal_{this, "normal_mission"}, goBgSpecial_{this, "special_mission"}, icon_{this, "PI_ICON"},
      img_common_{this, "img_common"}, goLinkMission_{this, "continue"};
  Label lblName_{this, "name"}, lblDesc_{this, "des"}, continueML_{this, "continue/Label"};
  Buttons goBtnNormalMission_{this, "mission"}, goBtnTimeMission_{this, "weekly_mission"};
  Part goBtnVerifyEmail_{this, "verify_email"}, emailTouch_{this, "verify_email/btn_go/background"},
      goBtnAds_{this, "mission/btn_ad"}, goBtnDownload_{this, "mission/btn_download"},
      downloadTouch_{this, "mission/btn_download/background"},
      downloadHint_{this, "mission/btn_download/label"};
  Countdown downloadRemain_{this, "mission/btn_download/lblRemain"};
  bool isOnRewardRequest_ = false;
};

// The small panels that tell who the player is and what they are after.
#pragma once

#include "lobby/hub/hub_parts.h"
#include "widgets/progress_bar.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

class GUILobbyUserInfo : public engine::Component {
 public:
  void Refresh();
  void created() override;

 private:
  Bound<widget::Label> _lblNick{this, "user_info/user_name/label"};
  Bound<widget::Texture> _texVipGrade{this, "user_info/user_name/ico_vip"};
  Bound<engine::Object> _newGO{this, "user_info/user_name/new"};
  Bound<widget::Label> _lblLevel{this, "user_info/user_level/label"};
  Bound<widget::Label> _lblExp{this, "level_gauge/label"};
  Bound<widget::ProgressBar> _prgExp{this, "level_gauge"};
  Bound<engine::Object> vipButton_{this, "btn_vip"};
  Bound<engine::Object> _goNationalFlag{this, "national_flag"};
  Bound<widget::Texture> _texNationalFlag{this, "national_flag/flag"};
  Bound<engine::Object> _goPinButton{this, "pin_button"};
  Bound<widget::Texture> _texPinButton{this, "pin_button/icon_pin_button"};
};

// The store's achievements and leaderboard.
class GUILobbyGameCenter : public engine::Component {
 public:
  void Refresh();
  void created() override;

 private:
  void OnButton_btn_google();

  Bound<engine::Object> _goBtnGoogle{this, "btn_google"};
  Bound<engine::Object> _goBtnGoogleMore{this, "btn_google/google"};
  Bound<engine::Object> achievements_{this, "btn_google/google/btn_01"};
  Bound<engine::Object> leaderboard_{this, "btn_google/google/btn_02"};
};

class GUILobbyDuelistPassInfo : public engine::Component {
 public:
  void Refresh();
  void created() override;
  void disabled() override { _particleGo->setActive(false); }

 private:
  engine::Routine UpdateResetTimeCo();

  Bound<engine::Object> _newGo{this, "btn_pass_lv"};
  Bound<widget::Label> _levelLabel{this, "btn_pass_lv/table/lb_lv"};
  Bound<widget::Label> _pointLabel{this, "exp_gauge/label"};
  Bound<widget::ProgressBar> _progressBar{this, "exp_gauge"};
  Bound<widget::Label> _resetTimeLabel{this, "btn_pass_lv/time"};
  Bound<engine::Object> _particleGo{this, "eff_level_up"};
  bool askedForNextPass_ = false;
};

// The guide mission in progress, or that of the week.
class GUILobbyMissionInfo : public engine::Component {
 public:
  void Refresh();
  void created() override;

 private:
  void OnButton_btn_guide_mission();
  void UpdateGuideMissionText(std::string_view title, bool claimable);

  Bound<engine::Object> link_{this, "guide_mission/btn_link"};
  Bound<widget::Label> _lblGuideMissionTitle{this, "guide_mission/Label"};
};

class GUILobbyMembershipInfo : public engine::Component {
 public:
  void Refresh();
  void created() override;

 private:
  Bound<engine::Object> _iconRoot{this, "btn_class"};
  Bound<widget::Sprite> _membershipIcon{this, "btn_class/icon"};
};

// For a screen that wants to show the gambler season; the lobby does not.
class GUILobbyGamblerSeasonInfo : public engine::Component {
 public:
  void Refresh();
  void created() override;
  void disabled() override { _goEffLevelUp->setActive(false); }

 private:
  engine::Routine ShowLevelUpEffect();

  Bound<engine::Object> button_{this, "btn_seson_lv"};
  Bound<widget::Label> _lblSeason{this, "btn_seson_lv/table/lb_season"};
  Bound<widget::Label> _lblLevel{this, "btn_seson_lv/table/lb_lv"};
  Bound<engine::Object> _goEffLevelUp{this, "eff_level_up"};
  bool _showGamblerLevelUpPopup = false;
};

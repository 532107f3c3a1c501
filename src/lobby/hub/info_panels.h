// The lobby's small panels about the player, from their name and level to their membership.
#pragma once

#include "lobby/hub/hub_parts.h"
#include "widgets/progress_bar.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

// Keeps no state of its own beyond its bound widgets: Refresh reads the name, level, experience
// and emblems afresh, so it must be called after any of them change.
class GUILobbyUserInfo : public engine::Component {
 public:
  void Refresh();
  void created() override;

 private:
  Bound<widget::Label> lblNick_{this, "user_info/user_name/label"};
  Bound<widget::Texture> texVipGrade_{this, "user_info/user_name/ico_vip"};
  Bound<engine::Object> newGO_{this, "user_info/user_name/new"};
  Bound<widget::Label> lblLevel_{this, "user_info/user_level/label"};
  Bound<widget::Label> lblExp_{this, "level_gauge/label"};
  Bound<widget::ProgressBar> prgExp_{this, "level_gauge"};
  Bound<engine::Object> vipButton_{this, "btn_vip"};
  // Flag and pin button each have an object to switch and a texture to fill; Refresh hands over
  // both pairs together, as one place is shared by the two.
  Bound<engine::Object> goNationalFlag_{this, "national_flag"};
  Bound<widget::Texture> texNationalFlag_{this, "national_flag/flag"};
  Bound<engine::Object> goPinButton_{this, "pin_button"};
  Bound<widget::Texture> texPinButton_{this, "pin_button/icon_pin_button"};
};

// The store's achievements and leaderboard.
class GUILobbyGameCenter : public engine::Component {
 public:
  void Refresh();
  void created() override;

 private:
  void OnButton_btn_google();

  Bound<engine::Object> goBtnGoogle_{this, "btn_google"};
  // Holds the two buttons below, and its active state tells whether they are out.
  Bound<engine::Object> goBtnGoogleMore_{this, "btn_google/google"};
  Bound<engine::Object> achievements_{this, "btn_google/google/btn_01"};
  Bound<engine::Object> leaderboard_{this, "btn_google/google/btn_02"};
};

class GUILobbyDuelistPassInfo : public engine::Component {
 public:
  void Refresh();
  void created() override;
  // An effect cut short by hiding the panel would otherwise still be active when the panel
  // returns.
  void disabled() override { particleGo_->setActive(false); }

 private:
  // Ends with the pass, so Refresh has to start it again for the next one.
  engine::Routine UpdateResetTimeCo();

  Bound<engine::Object> newGo_{this, "btn_pass_lv"};
  Bound<widget::Label> levelLabel_{this, "btn_pass_lv/table/lb_lv"};
  Bound<widget::Label> pointLabel_{this, "exp_gauge/label"};
  Bound<widget::ProgressBar> progressBar_{this, "exp_gauge"};
  Bound<widget::Label> resetTimeLabel_{this, "btn_pass_lv/time"};
  Bound<engine::Object> particleGo_{this, "eff_level_up"};
};

// The guide mission in progress, or that of the week.
class GUILobbyMissionInfo : public engine::Component {
 public:
  void Refresh();
  void created() override;

 private:
  void OnButton_btn_guide_mission();
  // Every branch of Refresh that sets a title goes through here, so title and reward label change
  // together.
  void UpdateGuideMissionText(std::string_view title, bool claimable);

  Bound<engine::Object> link_{this, "guide_mission/btn_link"};
  // Lies beside the link, not inside it, so a title such as "loading" can be read while the link
  // is hidden.
  Bound<widget::Label> lblGuideMissionTitle_{this, "guide_mission/Label"};
};

// Shows the icon of the membership's class, or nothing when there is no membership or no row for
// its class.
class GUILobbyMembershipInfo : public engine::Component {
 public:
  void Refresh();
  void created() override;

 private:
  Bound<engine::Object> iconRoot_{this, "btn_class"};
  Bound<widget::Sprite> membershipIcon_{this, "btn_class/icon"};
};

// The player's level in the gambler season.
class GUILobbyGamblerSeasonInfo : public engine::Component {
 public:
  void Refresh();
  void created() override;
  void disabled() override { goEffLevelUp_->setActive(false); }

 private:
  // Waits for a quiet moment before it uses up the gained levels.
  engine::Routine ShowLevelUpEffect();

  Bound<engine::Object> button_{this, "btn_seson_lv"};
  Bound<widget::Label> lblSeason_{this, "btn_seson_lv/table/lb_season"};
  Bound<widget::Label> lblLevel_{this, "btn_seson_lv/table/lb_lv"};
  Bound<engine::Object> goEffLevelUp_{this, "eff_level_up"};
};

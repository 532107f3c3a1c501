// The headquarters' lower left corner: the daily check-in, what the dispatch does, and the ways to the
// guild's features.
#pragma once

#include "ui/countdown.h"
#include "widgets/button.h"
#include "widgets/label.h"

class GUIAgit;
struct GUILD_DISPATCH_INFO;

// Initialize must come first: it sets owner_, which load(), the emblem button and the skin button
// use. After that Refresh can be called at any time and as often as needed.
class GUIAgitGuildMenu : public engine::Component {
 public:
  void Initialize(GUIAgit& owner);
  // Draws from data already held, and sends a request only for the stamp info when a reward waits
  // and the info is missing. A repeated call replaces a running dispatch wait.
  void Refresh();
  // Static, as it only sends three requests and touches no widget; it returns before any reply is
  // there.
  static void askAboutDispatch();

 private:
  void RefreshStampBtn();
  void RefreshNew() const;
  void RefreshDispatch();
  // Expects a visit that is open now, since it counts down to the visit's end.
  void showVisit(const GUILD_DISPATCH_INFO& visit);
  // Started under its own name, by which RefreshDispatch can stop it.
  engine::Routine Co_WaitDispatchTime(int64_t start);
  engine::Routine load();
  engine::Routine stamp();
  engine::Routine takeStampReward();
  void OnButton_btn_open_close() const;
  void OnButton_btn_skin_change() const;
  static void OnButton_btn_guild_dispatch();

  engine::Ref<GUIAgit> owner_;
  // Set from the tap until the reply and the requests that follow it are done. One flag serves
  // both, so a reward can't be taken while a check-in is still running.
  bool isAsking_ = false;  // for the check-in or its reward

  // Shown only during the time of guild matches.
  Bound<engine::Object> goBtnGuildMatch_{this, "AnchorBottom/btn_guild_go/btn_guild_go"};
  Bound<widget::Button> goBtnOpenClose_{this, "AnchorBottomLeft/menu/widget_menu/btn_open_close"};
  // RefreshStampBtn decides which of these three states of the check-in are visible.
  Bound<widget::Button> goBtnStampAttend_{
      this, "AnchorBottomLeft/menu/btn_guild_attendance/btn_guild_attendance_attend"},
      goBtnStampReward_{this, "AnchorBottomLeft/menu/btn_guild_attendance/btn_guild_attendance_reward"},
      goBtnStampRemainTime_{this,
                            "AnchorBottomLeft/menu/btn_guild_attendance/btn_guild_attendance_remain_time"};
  // Lies below the remaining-time button and so appears and vanishes with it.
  Countdown lblStampRemainTime_{
      this, "AnchorBottomLeft/menu/btn_guild_attendance/btn_guild_attendance_remain_time/lbl"};
  Bound<widget::Button> stampInfo_{this, "AnchorBottomLeft/menu/btn_guild_attendance_info/bg"},
      members_{this, "AnchorBottomLeft/menu/btn_guild_member/bg"},
      skin_{this, "AnchorBottomLeft/menu/btn_guild_agit_edit/btn_off"};
  // newLook_ is a child of the skin button with a mark of its own, apart from the badge for skin
  // rewards that the button itself carries.
  Bound<engine::Object> goBtnGuildSkin_{this, "AnchorBottomLeft/menu/btn_guild_agit_edit"},
      newLook_{this, "AnchorBottomLeft/menu/btn_guild_agit_edit/update"};
  // Bound as plain objects, because the tap is taken by each one's child "bg", while the badge is
  // set on the object itself.
  Bound<engine::Object> goBtnWidgetGuildWidget_{
      this, "AnchorBottomLeft/menu/widget_menu/menu/menu_grid/btn_guild_guild_wars"},
      goBtnWidgetGuildMission_{this, "AnchorBottomLeft/menu/widget_menu/menu/menu_grid/btn_guild_mission"},
      goBtnWidgetGuildEmblem_{this, "AnchorBottomLeft/menu/widget_menu/menu/menu_grid/btn_guild_emblem"},
      shop_{this, "AnchorBottomLeft/menu/widget_menu/menu/menu_grid/btn_guild_shop"},
      goBtnWidgetGuildHistory_{this, "AnchorBottomLeft/menu/widget_menu/menu/menu_grid/btn_guild_history"},
      goBtnWidgetGuildDispatch_{this, "AnchorBottomLeft/menu/widget_menu/menu/menu_grid/btn_guild_Dispatch"};
  // The parent of the dispatch button, its text and its countdown: switching this one off hides
  // all three. The spaces belong to the path and must match the prefab.
  Bound<engine::Object> goGuildDispatch_{this, "AnchorBottomLeft/menu/btn_guild_Until Visit Time"};
  Bound<widget::Button> goBtnGuildDispatch_{
      this, "AnchorBottomLeft/menu/btn_guild_Until Visit Time/btn_guild_attendance_reward"};
  Bound<widget::Label> dispatchText_{
      this, "AnchorBottomLeft/menu/btn_guild_Until Visit Time/btn_guild_attendance_reward/label"};
  Countdown lblGuildDispatchTime_{
      this, "AnchorBottomLeft/menu/btn_guild_Until Visit Time/btn_guild_attendance_remain_time/update/lbl"};
};

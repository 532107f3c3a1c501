// The headquarters' lower left corner: the daily check-in, what the dispatch does, and the ways to the
// guild's features.
#pragma once

#include "ui/countdown.h"
#include "widgets/button.h"
#include "widgets/label.h"

class GUIAgit;

class GUIAgitGuildMenu : public engine::Component {
 public:
  void Initialize(GUIAgit& owner);
  void Refresh();

 private:
  void RefreshStampBtn();
  void RefreshNew() const;
  void RefreshDispatch();
  engine::Routine load();
  engine::Routine loadStampInfo();
  engine::Routine stamp();
  engine::Routine takeStampReward();
  void OnButton_btn_open_close() const;
  void OnButton_btn_skin_change() const;
  static void OnButton_btn_guild_dispatch();

  engine::Ref<GUIAgit> _owner;
  bool isAsking_ = false;  // for the check-in or its reward

  Bound<engine::Object> _goBtnGuildMatch{this, "AnchorBottom/btn_guild_go/btn_guild_go"};
  Bound<widget::Button> _goBtnOpenClose{this, "AnchorBottomLeft/menu/widget_menu/btn_open_close"};
  Bound<widget::Button> _goBtnStampAttend{
      this, "AnchorBottomLeft/menu/btn_guild_attendance/btn_guild_attendance_attend"},
      _goBtnStampReward{this, "AnchorBottomLeft/menu/btn_guild_attendance/btn_guild_attendance_reward"},
      _goBtnStampRemainTime{this,
                            "AnchorBottomLeft/menu/btn_guild_attendance/btn_guild_attendance_remain_time"};
  Countdown _lblStampRemainTime{
      this, "AnchorBottomLeft/menu/btn_guild_attendance/btn_guild_attendance_remain_time/lbl"};
  Bound<widget::Button> stampInfo_{this, "AnchorBottomLeft/menu/btn_guild_attendance_info/bg"},
      members_{this, "AnchorBottomLeft/menu/btn_guild_member/bg"},
      skin_{this, "AnchorBottomLeft/menu/btn_guild_agit_edit/btn_off"};
  Bound<engine::Object> _goBtnGuildSkin{this, "AnchorBottomLeft/menu/btn_guild_agit_edit"},
      newLook_{this, "AnchorBottomLeft/menu/btn_guild_agit_edit/update"};
  Bound<engine::Object> _goBtnWidgetGuildWidget{
      this, "AnchorBottomLeft/menu/widget_menu/menu/menu_grid/btn_guild_guild_wars"},
      _goBtnWidgetGuildMission{this, "AnchorBottomLeft/menu/widget_menu/menu/menu_grid/btn_guild_mission"},
      _goBtnWidgetGuildEmblem{this, "AnchorBottomLeft/menu/widget_menu/menu/menu_grid/btn_guild_emblem"},
      shop_{this, "AnchorBottomLeft/menu/widget_menu/menu/menu_grid/btn_guild_shop"},
      _goBtnWidgetGuildHistory{this, "AnchorBottomLeft/menu/widget_menu/menu/menu_grid/btn_guild_history"},
      _goBtnWidgetGuildDispatch{this, "AnchorBottomLeft/menu/widget_menu/menu/menu_grid/btn_guild_Dispatch"};
  Bound<engine::Object> _goGuildDispatch{this, "AnchorBottomLeft/menu/btn_guild_Until Visit Time"};
  Bound<widget::Button> _goBtnGuildDispatch{
      this, "AnchorBottomLeft/menu/btn_guild_Until Visit Time/btn_guild_attendance_reward"};
  Countdown _lblGuildDispatchTime{
      this, "AnchorBottomLeft/menu/btn_guild_Until Visit Time/btn_guild_attendance_remain_time/update/lbl"};
};

// The block of the channel screen that starts ranked matches. One spot holds the ladder's button, the
// national war's or that of LP burning; a second set of them has the hardcore mode's button beside it.
#pragma once

#include "lobby/burning/burning.h"
#include "lobby/match_setting/game_setting_arg.h"
#include "ui/bound.h"
#include "ui/pavlek_localize.h"
#include "ui/popup_info.h"

class GUIChannelMatchButton_Mode : public engine::Component {
 public:
  virtual void InitComponent();
  virtual void SetInfo();
  void UpdateNationalWarEffect();
  void ProcessAutoMatch();
  void OnButton_Btn_Confirm(const GameSettingArg& again = {});  // `again`: the match to be played once more

 protected:
  virtual void showTimes();  // once a second
  void open(PopupInfo popup) const;

 private:
  // What decides which button is shown.
  struct Situation {
    bool isWar = false;
    bool isBurning = false;  // the player has switched LP burning on
    int32_t warState = 0;
    LpBurning::State burningTime = LpBurning::off;  // the hours in which that can be done
    bool isSeries = false;                          // of automatic matches
    bool operator==(const Situation&) const = default;
  };
  static Situation situation();

  void showButtons();
  void showLadderButton();
  void showWarButton();
  engine::Routine tick();
  void showLpBurningTime();
  void showNationalWarTime();
  void ExecuteConfirm(GameSettingArg setting);
  void goOnWithAutoMatch();
  void OnButton_btn_lp_burning();
  void OnButton_btn_lp_burning_off();
  void OnButton_btn_ladder_rank_guide();
  void askToToggleBurning(std::string_view titleKey, std::string question);

  Situation shown_;
  Bound<engine::Object> btnGenius_{this, "btn_03"}, btnNationalWar_{this, "btn_06"}, btnLp_{this, "btn_07"};
  Bound<engine::Object> goLadderRankInfo_{this, "btn_03/btn_guide"};
  Bound<engine::Object> goLadderRankInfoLpBurning_{this, "btn_07/btn_guide"};
  Bound<engine::Object> autoMatchingObj_{this, "btn_03/auto_matching"};
  Bound<engine::Object> goLpBurningBtn_{this, "btn_03/btn_lp_ticket"}, giveUp_{this, "btn_07/btn_giveup"};
  Bound<engine::Object> time_{this, "btn_03/time"};
  Bound<PavlekLocalize> ladderDesc_{this, "btn_03/label_desc"}, warDesc_{this, "btn_06/label_desc"};
  Bound<widget::Label> ladderTimer_{this, "btn_03/time/Label"};
  Bound<widget::Label> warTitle_{this, "btn_06/label"}, warTimer_{this, "btn_06/Label_timer"};
  Bound<widget::Label> burningTimer_{this, "btn_07/Label_timer"};
  Bound<widget::Label> tickets_{this, "btn_03/btn_lp_ticket/ico_ticket/label_num"};
  Bound<widget::Sprite> warPicture_{this, "btn_06/img_back"};
};

class GUIChannelMatchButton_Normal final : public GUIChannelMatchButton_Mode {};

class GUIChannelMatchButton_Hardcore final : public GUIChannelMatchButton_Mode {
 public:
  void InitComponent() override;
  void SetInfo() override;
  void ActiveHardcoreMode();
  void OnButton_btn_hardcore();

 private:
  void showTimes() override;
  engine::Routine enter();

  Bound<engine::Object> btnHardcore_{this, "btn_hardcore"}, guide_{this, "btn_hardcore/btn_guide"};
  Bound<PavlekLocalize> mlPlayLP_{this, "btn_hardcore/label_desc"};
  Bound<widget::Label> lblPlayTimer_{this, "btn_hardcore/Label_timer"};
  Bound<engine::Object> goHardcoreActiveEffect_{this, "btn_hardcore/img_back/eff_hardcore_bg"};
};

class GUIChannelMatchButton final : public engine::Component {
 public:
  void Initialize();
  void SetInfo();
  void UpdateNationalWarEffect() { shown().UpdateNationalWarEffect(); }
  void ProcessAutoMatch() { shown().ProcessAutoMatch(); }
  void OnButton_btn_genius(const GameSettingArg& again = {}) { shown().OnButton_Btn_Confirm(again); }
  void OnButton_btn_hardcore() { guiHardcore_->OnButton_btn_hardcore(); }
  void ActiveHardcoreMode() { guiHardcore_->ActiveHardcoreMode(); }

 private:
  GUIChannelMatchButton_Mode& shown() const;

  Bound<engine::Object> normal_{this, "normal"}, hardcore_{this, "hardcore"};
  Bound<engine::Object> lockedHardcore_{this, "normal/no_hardcore"};
  engine::Ref<GUIChannelMatchButton_Normal> guiNormal_;
  engine::Ref<GUIChannelMatchButton_Hardcore> guiHardcore_;
};

// In ranked matches and those of guilds the server may offer a player to raise what the match is played for.
// Everybody is told of the choice.
#include "match/popups/over_limit_betting.h"

#include "data/records/define.h"
#include "match/core/match_requests.h"
#include "match/popups/match_popup.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "widgets/button.h"
#include "widgets/label.h"

using enum Define::BETTING_TYPE::Type;

namespace {

class POPUP_ingame_popup_over_limit_betting : public popup_base {
 private:
  void OnShow() override {
    takesBackKey_ = false;
    for (int32_t level = 0; level < BETTING_MAX; ++level)
      buttons_[level]->clicked.set([this, level] { OnBettingClick(level); }, this);
    OnBettingClick(BETTING_NORMAL);
  }
  void OnBettingClick(int32_t index) {
    selectedIndex_ = index;
    for (int32_t level = 0; level < BETTING_MAX; ++level) {
      marks_[level]->setActive(level == selectedIndex_);
      descriptions_[level]->setActive(level == selectedIndex_);
    }
  }
  // However the popup is closed, also by the end of its time, it answers with what is selected.
  void OnAnswer(bool bOk) override {
    NetworkProcess::Send_CG_OVER_LIMIT_BETTING(selectedIndex_);
    CloseWith(bOk);
  }

  int32_t selectedIndex_ = -1;
  BoundList<widget::Button> buttons_{this, "betting_button_{1..3}"};
  BoundList<engine::Object> marks_{this, "betting_button_{1..3}/img_select"},
      descriptions_{this, "betting_text_info/desc_{1..3}"};
};
const MatchPopup<POPUP_ingame_popup_over_limit_betting> popup{"POPUP_ingame_popup_over_limit_betting",
                                                              "INGAME_POPUP_OVER_LIMIT_BETTING"};
const TemplateClass<popup_ingame_popup_toast_over_limit_betting> toast{
    "popup_ingame_popup_toast_over_limit_betting", "INGAME_POPUP_TOAST_OVER_LIMIT_BETTING"};

}  // namespace

engine::Routine popup_ingame_popup_toast_over_limit_betting::CoShow(int32_t bettingType, bool isOwn,
                                                                    int32_t breakthroughRatio) {
  if (isOwn && breakthroughRatio < 1) co_return;
  normal_->setActive(bettingType == BETTING_NORMAL);
  over_->setActive(bettingType == BETTING_OVER);
  limit_->setActive(bettingType == BETTING_LIMIT_OVER);
  const char* level = "olbsys_popup_normal_name";
  if (bettingType == BETTING_OVER) level = "olbsys_popup_over_name";
  if (bettingType == BETTING_LIMIT_OVER) level = "olbsys_popup_limit_name";
  description_->setText(isOwn ? strings().Format("olbsys_alert_bt", {breakthroughRatio})
                              : strings().Format("olbsys_alert_selectenemy", {strings().GetString(level)}));
  co_await util::DelayDeactive(object(), 1.5f);
}

#include "missions/attendance/stamp_cells.h"

#include "core/sound_manager.h"
#include "data/records/membership_records.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_membership.h"
#include "items/icons/alltype_icon.h"
#include "missions/shared/reward_panel.h"
#include "rules/stamp_rules.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/template_class.h"

using namespace ExtensionDefine;

static const TemplateClass<ITEM_stamp_reward> marker{"ITEM_stamp_reward", "ITEM_STAMP_REWARD"};

void celebrateStamp() {
  SoundManager::PlayEffect("FX_Stamp");
  PopupManager::ShowToastID("stamp_by_mail");
}

// --- a day

void ITEM_month_stamp::Initialize(const USER_WEEK_STAMP_INFO& userWeekStampInfo,
                                  const WEEK_STAMP_INFO& weekStampInfo) {
  show(weekStampInfo.count, stampsOn(userWeekStampInfo), CanReceive(userWeekStampInfo),
       weekStampInfo.rewardItemInfo);
  goVip_->setActive(weekStampInfo.vipGrade >= 1);
  lblVip_->setText(text::of("s_daily_1", weekStampInfo.vipGrade));
  goFrameViolet_->setActive(weekStampInfo.violet_line == 1);
}

void ITEM_month_stamp::Initialize(const USER_MEMBERSHIP_INFO& userMembershipInfo,
                                  const MEMBERSHIP_STAMP_INFO& membershipStamp) {
  show(membershipStamp.day, userMembershipInfo.stampValue, CanReceive(userMembershipInfo),
       membershipStamp.rewardInfo);
  items::hide(goVip_, goFrameViolet_);
}

void ITEM_month_stamp::show(int32_t day, int32_t taken, bool canTake, const REWARD_ITEM_INFO& reward) {
  goStamp_->setActive(taken >= day);
  goFrameGreen_->setActive(taken + 1 == day && canTake);
  ITEM_alltype_icon::at(*icon_).Initialize(reward);
  lblCount_->setText(
      strings().GetCountStringFromItemType(reward.reward_ItemType, reward.reward_iteminfo_value));
}

void ITEM_month_stamp::PlayStamp() {
  goFrameGreen_->setActive(false);
  playStamp(*goStamp_);
}

// --- a bonus

void ITEM_stamp_reward::Initialize(const USER_MONTH_STAMP_ATTEND_BONUS& month,
                                   const ATTEND_BONUS_INFO& bonus) {
  object().setPosition({START_POSITION + GAUGE_WIDTH / STAMP_MONTH_DAYS * float(bonus.countDay), 0, 0});
  complete_->setActive(IsCompleteByAttendBonusInfo(month, bonus));
  goReceiveEffect_->setActive(CanReceiveByAttendBonusInfo(month, bonus));
  ITEM_alltype_icon::at(*icon_).Initialize(bonus.rewardItemInfo);
  rewardCountLabel_->setText(strings().GetCountStringFromItemType(
      bonus.rewardItemInfo.reward_ItemType, bonus.rewardItemInfo.reward_iteminfo_value));
  numDayLabel_->setText(std::to_string(bonus.countDay));
}

void ITEM_stamp_reward::UpdateAnimation() {
  playStamp(*complete_);
  goReceiveEffect_->setActive(false);
}

void ITEM_stamp_reward::UpdateScale() { goItem_->setScale(goItem_->scale() * 1.2f); }

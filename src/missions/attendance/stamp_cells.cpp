#include "missions/attendance/stamp_cells.h"

#include "core/sound_manager.h"
#include "data/records/membership_records.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_membership.h"
#include "engine/clip.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/mailbox.h"
#include "rules/stamp_rules.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/template_class.h"

using namespace ExtensionDefine;

static const TemplateClass<ITEM_stamp_reward> marker{"ITEM_stamp_reward", "ITEM_STAMP_REWARD"};

void playStamp(engine::Object& mark) {
  mark.setActive(true);
  if (const auto player = mark.get<engine::ClipPlayer>()) player->stop(), player->play("ico_stamp_in");
}

void celebrateStamp() {
  SoundManager::PlayEffect("FX_Stamp");
  NetworkProcess::Send_CG_USER_MAIL_LIST();
  PopupManager::ShowToastID("stamp_by_mail");
}

// --- a day

void ITEM_month_stamp::Initialize(const USER_WEEK_STAMP_INFO& userWeekStampInfo,
                                  const WEEK_STAMP_INFO& weekStampInfo) {
  show(weekStampInfo.count, userWeekStampInfo.stampCount, CanReceive(userWeekStampInfo),
       weekStampInfo.rewardItemInfo);
  _goVip->setActive(weekStampInfo.vipGrade >= 1);
  _lblVip->setText(text::of("s_daily_1", weekStampInfo.vipGrade));
  _goFrameViolet->setActive(weekStampInfo.violet_line == 1);
}

void ITEM_month_stamp::Initialize(const USER_MEMBERSHIP_INFO& userMembershipInfo,
                                  const MEMBERSHIP_STAMP_INFO& membershipStamp) {
  show(membershipStamp.day, userMembershipInfo.stampValue, CanReceive(userMembershipInfo),
       membershipStamp.rewardInfo);
  items::hide(_goVip, _goFrameViolet);
}

void ITEM_month_stamp::show(int32_t day, int32_t taken, bool canTake, const REWARD_ITEM_INFO& reward) {
  _goStamp->setActive(taken >= day);
  _goFrameGreen->setActive(taken + 1 == day && canTake);
  ITEM_alltype_icon::at(*icon_).Initialize(reward);
  _lblCount->setText(StringManager::Instance().GetCountStringFromItemType(reward.reward_ItemType,
                                                                          reward.reward_iteminfo_value));
}

void ITEM_month_stamp::PlayStamp() {
  _goFrameGreen->setActive(false);
  playStamp(*_goStamp);
}

// --- a bonus

void ITEM_stamp_reward::Initialize(const USER_MONTH_STAMP_ATTEND_BONUS& month,
                                   const ATTEND_BONUS_INFO& bonus) {
  object().setPosition({START_POSITION + GAUGE_WIDTH / MONTH * float(bonus.countDay), 0, 0});
  complete_->setActive(IsCompleteByAttendBonusInfo(month, bonus));
  _goReceiveEffect->setActive(CanReceiveByAttendBonusInfo(month, bonus));
  ITEM_alltype_icon::at(*icon_).Initialize(bonus.rewardItemInfo);
  _rewardCountLabel->setText(StringManager::Instance().GetCountStringFromItemType(
      bonus.rewardItemInfo.reward_ItemType, bonus.rewardItemInfo.reward_iteminfo_value));
  _numDayLabel->setText(std::to_string(bonus.countDay));
}

void ITEM_stamp_reward::UpdateAnimation() {
  playStamp(*complete_);
  _goReceiveEffect->setActive(false);
}

void ITEM_stamp_reward::UpdateScale() { _goItem->setScale(_goItem->scale() * 1.2f); }

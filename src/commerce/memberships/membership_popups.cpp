// The player's membership: class, class points, the way to the next month's class, and what each class
// brings.
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/player_status.h"
#include "commerce/memberships/benefit_parts.h"
#include "core/dates.h"
#include "core/time_manager.h"
#include "data/records/codec.h"
#include "data/records/define.h"
#include "data/records/rows_mall.h"
#include "data/records/stamp_types.h"
#include "data/tables/data_manager.h"
#include "data/tables/price_tiers.h"
#include "text/price_texts.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/membership_renewal.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/panel.h"
#include "widgets/progress_bar.h"

namespace {

constexpr int32_t classes = Define::MEMBERSHIP_CLASS_TYPE::CLASS_SS;

const USER_MEMBERSHIP_INFO& own() { return global().UserMembershipInfo; }
std::string grouped(int64_t value) { return text::format("{0:N0}", value); }

const MEMBERSHIP_INFO* rowOf(int32_t classType) { return tables().GetMembershipInfoTable().find(classType); }
std::string nameOf(int32_t classType) {
  const MEMBERSHIP_INFO* row = rowOf(classType);
  return row ? text::of(row->classNameIndex.view()) : std::string();
}

// What has to be spent in a month for that class.
int32_t thresholdOf(int32_t classType) {
  const MEMBERSHIP_INFO* row = rowOf(classType);
  return row ? wholeDollarsOf(row->priceTier).value_or(0) : 0;
}

struct BenefitInfoArg {
  bool isNextMonthly = false;
  int32_t classType = 0;
};

auto membershipChanges() {
  return engine::changesOf([] {
    const USER_MEMBERSHIP_SCHEDULE& schedule = eventStates().UserMembershipSchedule;
    return std::pair(data::contentOf(own(), schedule, global().userStampInfo),
                     now() <= schedule.nextPreviewTime);
  });
}

// --- this month

class POPUP_common_popup_membership : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void Refresh();
  void PointText();
  void SetProgress(int32_t accumulatePoint);
  void showTrial();
  void showAllInfoButton(bool isShown);
  void ShowAllInfoPopup(bool isNext);

  Rows<ITEM_common_popup_membership_benefit_list> grid_{this, "Benefit_Info/ScrollView",
                                                        "Prefab/COMMON_POPUP_MEMBERSHIP_BENEFIT_LIST"};
  Bound<widget::Sprite> icon_{this, "Class_Info/My_Class/Icon_Class"};
  items::Part bar_{this, "Class_Info/My_Class/Class_Point/Point/lb_bar"},
      trial_{this, "Class_Info/My_Class/Class_Newbie"},
      trialInfo_{this, "Class_Info/My_Class/Class_Newbie/Btn_info"},
      trialTip_{this, "Class_Info/My_Class/Class_Newbie/Btn_info/Tooltip"},
      allInfoPopupButton_{this, "Benefit_Info/btn_Benefit_detail"},
      nextButton_{this, "Class_Info/Next_Class/btn_next_detail"}, list_{this, "Benefit_Info/ScrollView"},
      detail_{this, "Benefit_Info/BENEFIT_DETAIL_PIVOT/COMMON_POPUP_MEMBERSHIP_BENEFIT_DETAIL"};
  Bound<widget::Label> title_{this, "POPUP_BOX/title/Label_Title"},
      noClass_{this, "Class_Info/My_Class/lb_not_found_class_info"},
      points_{this, "Class_Info/My_Class/Class_Point/Point/lb_MyCP"},
      most_{this, "Class_Info/My_Class/Class_Point/Point/lb_Max"},
      onlyPoints_{this, "Class_Info/My_Class/Class_Point/Point/lb_MyCP_center"},
      className_{this, "Class_Info/My_Class/lb_title"}, next_{this, "Class_Info/Next_Class/lb_guide"},
      benefitTitle_{this, "Benefit_Info/Title/lb_title"};
  Countdown trialTime_{this, "Class_Info/My_Class/Class_Newbie/lb_count"};
  Bound<widget::ProgressBar> gauge_{this, "Class_Info/Next_Class/gauge/gauge_bar"};
  BoundList<engine::Object> on_{
      this, "Class_Info/Next_Class/gauge/pivotReward/ITEM_COMMON_POPUP_MEMBERSHIP_CLASS_{1..4}/item_on"},
      off_{this,
           "Class_Info/Next_Class/gauge/pivotReward/ITEM_COMMON_POPUP_MEMBERSHIP_CLASS_{1..4}/item_off"};
};
const Popup<POPUP_common_popup_membership> membership{"POPUP_common_popup_membership"};
using Membership = POPUP_common_popup_membership;

void Membership::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); }, "POPUP_BOX/btn_close");
  util::closeWhenMembershipRenews(*this, [this] { Close(); });
  items::onTap(*allInfoPopupButton_, *this, [this] { ShowAllInfoPopup(false); });
  items::onTap(*nextButton_, *this, [this] { ShowAllInfoPopup(true); });

  items::onTap(*trialInfo_, *this, [this] { trialTip_->setActive(!trialTip_->active()); });
  items::hide(trialTip_, detail_);
  grid_.tapped = [this](const Benefit& benefit) {
    detail_->getOrAdd<POPUP_common_popup_membership_benefit_detail>().Show(benefit);
  };
  listen(membershipChanges(), &Membership::Refresh);
  Refresh();
}

void Membership::Refresh() {
  const bool isMember = util::HasMembership();
  const MEMBERSHIP_INFO* row = isMember ? rowOf(own().classType) : nullptr;
  icon_->object().setActive(row != nullptr);
  if (row) icon_->setName(row->classIconPath.str());
  const bool isOnTrial = util::IsMembershipNewbie();
  noClass_->object().setActive(!isMember || (isOnTrial && !row));
  noClass_->setText(text::of(isOnTrial ? "membership_trial_tip" : "membership_none"));
  const int32_t shown = row ? own().classType : classes;  // players without a membership see the best class
  className_->setText(row ? nameOf(shown) : std::string());
  showAllInfoButton(!util::IsMembershipNewbie());
  showTrial();

  PointText();
  SetProgress(own().accumulatePoint);
  grid_.update(benefitsOf(
      row ? own().groupID : std::max(own().groupID, eventStates().UserMembershipSchedule.currentGroupID),
      shown));
  title_->setText(text::of("membership_class_now_" + std::to_string(TimeManager::NowMonth())));
  benefitTitle_->setText(text::of("membership_benefits_guide", nameOf(shown)));
}

void Membership::PointText() {
  const bool isAlone = util::IsMembershipNewbie() || own().classType < 1 || own().currentPoint < 1;
  onlyPoints_->object().setActive(isAlone);
  points_->object().setActive(!isAlone);
  most_->object().setActive(!isAlone);
  bar_->setActive(!isAlone);
  onlyPoints_->setText(grouped(own().currentPoint));
  points_->setText(grouped(own().currentPoint));
  const MEMBERSHIP_INFO* row = rowOf(own().classType);
  most_->setText(row ? grouped(row->classPoint) : std::string());
}

void Membership::SetProgress(int32_t accumulatePoint) {
  int32_t reached = 0;
  for (int32_t one = 1; one <= classes; ++one) {
    const bool isReached = accumulatePoint >= thresholdOf(one);
    on_[one - 1]->setActive(isReached);
    off_[one - 1]->setActive(!isReached);
    if (isReached) reached = one;
  }
  constexpr float step = 1.f / classes;
  const int32_t from = reached > 0 ? thresholdOf(reached) : 0,
                to = thresholdOf(std::min(reached + 1, classes));
  gauge_->setValue(std::min(1.f, float(reached) * step + float(std::max(0, accumulatePoint - from)) /
                                                             float(std::max(1, to - from)) * step));
  next_->setText(accumulatePoint < thresholdOf(1)
                     ? text::of("membership_next_desc_2")
                     : text::of("membership_next_desc_1", nameOf(own().NextClassType())));
}

void Membership::showTrial() {
  const USER_STAMP_INFO& stamp = global().userStampInfo;
  trial_->setActive(util::IsMembershipNewbie());
  if (!util::IsMembershipNewbie()) return;
  trialTime_.until(stampType::trialEnd(stamp.type, stamp.limitTime), [](int64_t left) {
    return text::of("HOTDEAL_TIME", Countdown::colouredDaysOrClock(left));
  });
}

// The benefits reach down to the frame where no button stands below them.
void Membership::showAllInfoButton(bool isShown) {
  if (allInfoPopupButton_->active() == isShown) return;
  allInfoPopupButton_->setActive(isShown);
  const float added = isShown ? -68 : 68;
  widget::Panel& list = *list_->get<widget::Panel>();
  list.setClipRegion(list.clipCenter() - engine::Vec2(0, added / 2),
                     list.clipSize() + engine::Vec2(0, added));
}

void Membership::ShowAllInfoPopup(bool isNext) {
  const int32_t classType = isNext ? own().NextClassType() : own().classType;
  open({.popupType = PopupType::MEMBERSHIP_BENEFIT_INFO,
        .arg = BenefitInfoArg{isNext, classType < 0 ? classes : classType}});
}

// --- the benefits of every class, now or next month

class POPUP_common_popup_membership_benefit_info : public PopupWith<BenefitInfoArg> {
 public:
  void OnInitialized() override;

 private:
  void OnPageMove(int move);
  void Refresh();

  std::vector<const MEMBERSHIP_INFO*> membershipInfoList_;
  int selectedIndex_ = 0;

  Rows<ITEM_common_popup_membership_benefit_list> grid_{this, "Class_Info/Benefit_Info/ScrollView",
                                                        "Prefab/COMMON_POPUP_MEMBERSHIP_BENEFIT_LIST"};
  Bound<widget::Label> popupTitle_{this, "POPUP_BOX/title/Label_Title"};
  items::Part info_{this, "Class_Info"}, nextMonth_{this, "Class_Info/My_Class/Next_Month"},
      left_{this, "Class_Info/My_Class/btn_Left"}, right_{this, "Class_Info/My_Class/btn_Right"},
      detail_{this, "Class_Info/Benefit_Info/BENEFIT_DETAIL_PIVOT/COMMON_POPUP_MEMBERSHIP_BENEFIT_DETAIL"},
      wait_{this, "Adjust_Info"};
  Bound<widget::Sprite> icon_{this, "Class_Info/My_Class/Icon_Class"};
  Bound<widget::Label> title_{this, "Class_Info/My_Class/lb_title"},
      cash_{this, "Class_Info/My_Class/lb_info"},
      points_{this, "Class_Info/My_Class/Class_Point/Point/lb_CP"},
      opens_{this, "Adjust_Info/Balloon/lb_message"};
  Countdown remaining_{this, "Adjust_Info/Balloon/lb_count"};
};
const Popup<POPUP_common_popup_membership_benefit_info> benefits{
    "POPUP_common_popup_membership_benefit_info"};
using Benefits = POPUP_common_popup_membership_benefit_info;

void Benefits::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); }, "POPUP_BOX/btn_close");
  util::closeWhenMembershipRenews(*this, [this] { Close(); }, false);  // the popup below it tells
  items::onTap(*left_, *this, [this] { OnPageMove(-1); });
  items::onTap(*right_, *this, [this] { OnPageMove(1); });
  detail_->setActive(false);
  grid_.tapped = [this](const Benefit& benefit) {
    detail_->getOrAdd<POPUP_common_popup_membership_benefit_detail>().Show(benefit);
  };
  for (const MEMBERSHIP_INFO& row : tables().GetMembershipInfoTable())
    if (row.classType != 0) membershipInfoList_.push_back(&row);

  popupTitle_->setText(text::of(arg().isNextMonthly ? "m_benefits_next_month" : "m_benefits_now"));
  const auto asked = std::ranges::find(membershipInfoList_, arg().classType, &MEMBERSHIP_INFO::classType);
  const bool isKnown = util::HasMembership() && asked != membershipInfoList_.end();
  selectedIndex_ = isKnown ? int(asked - membershipInfoList_.begin()) : int(membershipInfoList_.size()) - 1;
  listen(membershipChanges(), &Benefits::Refresh);
  Refresh();
}

void Benefits::OnPageMove(int move) {
  const int pages = int(membershipInfoList_.size());
  if (pages == 0) return;
  selectedIndex_ += move;
  if (selectedIndex_ >= pages) selectedIndex_ = 0;
  if (selectedIndex_ < 0) selectedIndex_ = pages - 1;
  grid_.scrollTo(0);
  Refresh();
}

void Benefits::Refresh() {
  const USER_MEMBERSHIP_SCHEDULE& schedule = eventStates().UserMembershipSchedule;
  const bool isWaiting = arg().isNextMonthly && now() <= schedule.nextPreviewTime;
  info_->setActive(!isWaiting);
  wait_->setActive(isWaiting);
  opens_->setText(text::of("membership_comming_soon", data::dayText(schedule.nextPreviewTime)));
  remaining_.until(schedule.nextPreviewTime, Countdown::colouredDaysOrClock);
  if (membershipInfoList_.empty()) return;

  const MEMBERSHIP_INFO& row = *membershipInfoList_[selectedIndex_];
  icon_->setName(row.classIconPath.str());
  title_->setText(text::of(row.classNameIndex.view()));
  cash_->setText(text::of("class_condition", GetPriceTierString(row.priceTier)));
  points_->setText(std::to_string(row.classPoint));
  nextMonth_->setActive(arg().isNextMonthly && row.classType == own().NextClassType());

  std::vector<Benefit> all =
      benefitsOf(arg().isNextMonthly ? schedule.nextGroupID : schedule.currentGroupID, row.classType);
  const auto& now = tables().GetMembershipBenefitsList(own().groupID, row.classType);
  for (Benefit& benefit : all)
    benefit.isNew = arg().isNextMonthly &&
                    std::ranges::count(now, benefit.contentsType, &MEMBERSHIP_BENEFITS::contentsType) == 0;
  grid_.update(std::move(all));
}

}  // namespace

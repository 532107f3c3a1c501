// The event guide's page of attendance: stamps for everybody, and a card for members.
#include "app/game_global.h"
#include "commerce/adverts/spot_ads.h"
#include "data/records/define.h"
#include "data/records/rows_membership.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "missions/attendance/attendance_requests.h"
#include "missions/attendance/stamp_boards.h"
#include "missions/board/mission_manager.h"
#include "missions/shared/guide_page.h"
#include "net/messages/attendance.h"
#include "net/messages/membership.h"
#include "rules/alert_marks.h"
#include "rules/stamp_rules.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/panel_depths.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/ui_events.h"

namespace {

using ExtensionDefine::CanReceive;

const USER_MEMBERSHIP_INFO& membership() { return global().UserMembershipInfo; }
bool hasStamps() { return membership().GetBenefits(Define::MEMBERSHIP_BENEFITS_TYPE::STAMP) != nullptr; }

void ShowStampGuide() { PopupManager::ShowPopupEx({.popupType = PopupType::STAMP_GUIDE}); }

void tellNewCard(StampBoards::Board) { PopupManager::ShowToastID("Attend_check_alert"); }

// --- for everybody

class ITEM_popup_stamp_normal : public engine::Component {
 public:
  void Initialize(engine::Component& page, std::function<void(StampBoards::Board)> ended) {
    boards_.Initialize(page);
    boards_.countDown(std::move(ended));
    items::onTap(*guide_, *this, ShowStampGuide);
  }
  void showCards() { boards_.showCards(); }
  void stamped(const P_GC_USE_WEEK_STAMP& reply) { boards_.stamped(reply); }
  void collected(const P_GC_USE_MONTH_STAMP_ATTEND_BONUS& reply) { boards_.collected(reply); }

 private:
  StampBoards boards_{this};
  items::Part guide_{this, "btn_guide"};
};
const engine::ComponentClass<ITEM_popup_stamp_normal> normal{"ITEM_popup_stamp_normal"};

// --- for members

class ITEM_popup_stamp_membership : public engine::Component {
 public:
  void Initialize() {
    rows_ = tables().GetMembershipStampInfoNow();
    if (rows_.size() < days_.size())
      engine::logError("The membership's stamps have only " + std::to_string(rows_.size()) + " days");
    items::onTap(*check_, *this, [this] { OnCheck(); });
    Refresh();
  }

  void Refresh() {
    for (size_t day = 0; day < days_.size(); ++day) {
      days_[day]->setActive(day < rows_.size());
      if (day < rows_.size()) days_[day]->getOrAdd<ITEM_month_stamp>().Initialize(membership(), *rows_[day]);
    }
    check_->setActive(CanReceive(membership()) && !rows_.empty());
  }

  void PlayStamp(int32_t stampCount) {
    check_->setActive(CanReceive(membership()));
    if (stampCount < 1 || stampCount > int32_t(std::min(rows_.size(), days_.size())))
      return engine::logError("There is no stamp " + std::to_string(stampCount) +
                              " on the membership's card");
    days_[stampCount - 1]->getOrAdd<ITEM_month_stamp>().PlayStamp();
    celebrateStamp();
  }

 private:
  void OnCheck() {
    if (!CanReceive(membership())) return;
    check_->setActive(false);
    start(offerAgain<P_GC_USE_MEMBERSHIP_STAMP>(NetworkProcess::Send_CG_USE_MEMBERSHIP_STAMP(), check_,
                                                [] { return CanReceive(membership()); }));
  }

  BoundList<engine::Object> days_{this, "box_28day/item/ITEM_STAMP_{01..28}"};
  items::Part check_{this, "box_28day/Check"};
  std::vector<const MEMBERSHIP_STAMP_INFO*> rows_;
};
const engine::ComponentClass<ITEM_popup_stamp_membership> members{"ITEM_popup_stamp_membership"};

// --- the page

class BANNER_Attendance : public GuidePage {
 public:
  void created() override;
  void Show(const USER_GUIDE_POPUP&) override;

 private:
  enum class Tab { normal, membership };
  void endMembership();
  static void bindTip(const BANNER_Attendance& page, const items::Part& button, const items::Part& tip) {
    tip->setActive(false);
    items::onTap(*button, page, [&tip] {
      util::RedepthPanel(*tip, 1);
      tip->setActive(!tip->active());
    });
  }

  Tabs<Tab> tabs_{this,
                  {{Tab::normal, "Tab_Bar/Tab/btn_Normal_Stamp", "Normal_Stamp"},
                   {Tab::membership, "Tab_Bar/Tab/btn_Membership_Stamp", "Membership_Stamp"}}};
  items::Part normal_{this, "Normal_Stamp"}, membership_{this, "Membership_Stamp"};
  items::Part info7_{this, "Normal_Stamp/box_7day/btn_info"},
      tip7_{this, "Normal_Stamp/box_7day/tooltip_option"}, info28_{this, "Normal_Stamp/box_28day/btn_info"},
      tip28_{this, "Normal_Stamp/box_28day/tooltip_option"};
  items::Part lock_{this, "Tab_Bar/Tab/btn_Membership_Stamp/off/lock"},
      timeBox_{this, "Tab_Bar/Tab/btn_Membership_Stamp/time"};
  Countdown time_{this, "Tab_Bar/Tab/btn_Membership_Stamp/time/time"};
  bool isMembershipRefresh_ = false;
};
const GuidePageClass<BANNER_Attendance> page{Define::USER_GUIDE_POPUP::STAMP, "BANNER_Attendance"};

void BANNER_Attendance::created() {
  bindTip(*this, info7_, tip7_);
  bindTip(*this, info28_, tip28_);
  tabs_.whyNot = [this](Tab tab) -> Refusal {
    if (tab == Tab::normal) return {};
    if (!hasStamps()) return Refusal::toast("cannot_use_ms_attendance");
    if (isMembershipRefresh_) return Refusal::toast("membership_reset_alert_desc");
    return {};
  };
  tabs_.opened = [this](Tab tab) {
    if (tab == Tab::membership) membership_->getOrAdd<ITEM_popup_stamp_membership>().Refresh();
  };
  // The page's own mark stands for both cards, and who has stamped one would take the other for stamped, too.
  engine::whenChanged(util::CanReceiveStamp).listen(*this, [this](bool isDue) {
    tabs_.mark(Tab::normal, isDue);
  });
  engine::whenChanged([] { return CanReceive(membership()); }).listen(*this, [this](bool isDue) {
    tabs_.mark(Tab::membership, isDue);
  });
  engine::Broker::common().listen<EVENT_MEMBERSHIP_REFRESH>(*this,
                                                            [this](const EVENT_MEMBERSHIP_REFRESH& event) {
                                                              if (event.isRefresh) endMembership();
                                                            });
  on<P_GC_USE_WEEK_STAMP>(*this, [this](const P_GC_USE_WEEK_STAMP& reply) {
    normal_->getOrAdd<ITEM_popup_stamp_normal>().stamped(reply);
  });
  on<P_GC_USE_MONTH_STAMP_ATTEND_BONUS>(*this, [this](const P_GC_USE_MONTH_STAMP_ATTEND_BONUS& reply) {
    normal_->getOrAdd<ITEM_popup_stamp_normal>().collected(reply);
  });
  const auto showCards = [this](const PACKET_BASE&) {
    normal_->getOrAdd<ITEM_popup_stamp_normal>().showCards();
  };
  on<P_GC_MONTH_STAMP_ATTEND_BONUS_INFO>(*this, showCards);
  on<P_GC_REFRESH_STAMP_INFO>(*this, showCards);
  on<P_GC_USE_MEMBERSHIP_STAMP>(*this, [this](const P_GC_USE_MEMBERSHIP_STAMP& reply) {
    membership_->getOrAdd<ITEM_popup_stamp_membership>().PlayStamp(reply.membershipInfo.stampValue);
  });
}

void BANNER_Attendance::Show(const USER_GUIDE_POPUP&) {
  missionManager().Send_CG_NOTICE_USER_MISSION(Define::MISSION_LOG_TYPE::MLT_WEEK_STAMP_OPEN);
  const MEMBERSHIP_INFO* row = tables().GetMembershipInfoTable().find(membership().classType);
  tabs_.button(Tab::membership).SetLabel(text::of(row ? row->classNameIndex.view() : "stamp_members_tab"));

  normal_->getOrAdd<ITEM_popup_stamp_normal>().Initialize(*this, tellNewCard);

  const bool isMember = hasStamps();
  timeBox_->setActive(isMember);
  lock_->setActive(!isMember);
  if (isMember) {
    membership_->getOrAdd<ITEM_popup_stamp_membership>().Initialize();
    // A server may be late with the new period; the old card stays open then.
    const bool isRunning = membership().resetTime > now();
    time_.until(membership().resetTime, Countdown::colouredDaysOrClock, [this, isRunning] {
      if (isRunning && membership().resetTime > 0) endMembership();
    });
  }
  tabs_.open(CanReceive(membership()) && !isMembershipRefresh_ ? Tab::membership : Tab::normal);
}

// The card's stamps were the old membership's. The new one has its card when the page is opened again.
void BANNER_Attendance::endMembership() {
  isMembershipRefresh_ = true;
  timeBox_->setActive(false);
  if (!tabs_.isOpen(Tab::membership)) return;
  PopupManager::ShowToastID("membership_reset_alert_desc");
  tabs_.open(Tab::normal);
}

// --- the boards in a window of their own

class POPUP_lobby_popup_stamp_new : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { leave(); });
    items::onTap(*info_, *this, ShowStampGuide);
    boards_.Initialize(*this);
    boards_.countDown([this](StampBoards::Board board) {
      tellNewCard(board);
      leave();
    });
    on<P_GC_USE_WEEK_STAMP>(*this, [this](const P_GC_USE_WEEK_STAMP& reply) {
      boards_.stamped(reply);
      showSpotAds_ = true;
    });
    on<P_GC_USE_MONTH_STAMP_ATTEND_BONUS>(*this, [this](const P_GC_USE_MONTH_STAMP_ATTEND_BONUS& reply) {
      boards_.collected(reply);
      showSpotAds_ = true;
    });
  }

 private:
  void leave() {
    boards_.stop();
    missionManager().Send_CG_NOTICE_USER_MISSION(Define::MISSION_LOG_TYPE::MLT_WEEK_STAMP_OPEN);
    Close();
    if (std::exchange(showSpotAds_, false)) spotAds().CheckSpotAds(SpotAdsCtrl::GET_ATTEND_REWARD, 1);
  }

  StampBoards boards_{this};
  items::Part info_{this, "title/btn_info"};
  bool showSpotAds_ = false;
};
const Popup<POPUP_lobby_popup_stamp_new> boardsPopup{"POPUP_lobby_popup_stamp_new"};

// --- how stamps work

class POPUP_lobby_popup_stamp_guide : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
  }
};
const Popup<POPUP_lobby_popup_stamp_guide> guide{"POPUP_lobby_popup_stamp_guide"};

}  // namespace

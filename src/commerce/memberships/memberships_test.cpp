#include "app/event_states.h"
#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "testing/playing.h"
#include "ui/popup_types.h"
#include "ui/ui_events.h"

namespace {

using enum Define::MEMBERSHIP_CLASS_TYPE::Type;

struct Memberships : Playing {
  static constexpr int32_t withShield = 2;  // the benefits of every other month
  static USER_MEMBERSHIP_INFO& own() { return global().ownRecords().UserMembershipInfo; }
  void join(int32_t classType, int32_t spent, int32_t group = 1) {
    own() = {.groupID = group, .classType = classType, .currentPoint = 80, .accumulatePoint = spent};
    const int64_t now = ::now();
    eventStates().UserMembershipSchedule = {1, now - 100, now - 200, 2, now + 900000, now + 500000};
  }
};

TEST_F(Memberships, AMemberSeesTheClassItsPointsAndTheWayToTheNext) {
  join(CLASS_R, 35);
  open(PopupType::MEMBERSHIP_INFO);
  pass(0.5);
  picture("membership");
  EXPECT_TRUE(shows("@membership_class_now_6"));
  EXPECT_EQ(textOf("Point/lb_MyCP"), "80");
  EXPECT_TRUE(shows(text::of("membership_next_desc_1", text::of("class_gold"))));
  tap("@benefit_pass");
  pass(0.3);
  picture("membership_benefit");
  EXPECT_TRUE(shows(text::of("benefit_pass_desc", 15)));
  tap("Dim");
  tap("btn_Benefit_detail");
  pass(0.5);
  picture("membership_classes");
  tap("btn_Right");
  EXPECT_TRUE(shows("@class_gold"));
  tap("btn_Right");
  tap("btn_Right");
  EXPECT_TRUE(shows("@class_bronze"));
  back();
  tap("btn_next_detail");
  pass(0.5);
  picture("membership_next_waits");
  EXPECT_TRUE(shows("@membership_comming_soon"));
  back();
  eventStates().UserMembershipSchedule.nextPreviewTime = 1;
  tap("btn_next_detail");
  pass(0.5);
  picture("membership_next");
  EXPECT_TRUE(shows("@membership_yours_next"));
  back();
  publish(EVENT_MEMBERSHIP_REFRESH{true});
  pass(0.6);
  EXPECT_EQ(popups(), 0);
}

TEST_F(Memberships, TheRankShieldTellsHowItIsPaid) {
  join(CLASS_R, 35, withShield);
  open(PopupType::MEMBERSHIP_INFO);
  scrollTo("ScrollView", "@benefit_shield");
  tap("@benefit_shield");
  pass(0.3);
  picture("membership_shield");
  EXPECT_TRUE(shows("@benefit_shield_desc"));
}

TEST_F(Memberships, WhoIsNoMemberIsToldHowToBecomeOne) {
  open(PopupType::MEMBERSHIP_INFO);
  pass(0.5);
  picture("membership_none");
  EXPECT_TRUE(shows("@membership_none"));
  EXPECT_TRUE(shows("@membership_next_desc_2"));
}

TEST_F(Memberships, NewcomersAreMembersForAWhile) {
  join(CLASS_A, 0);
  global().ownRecords().userStampInfo = {Define::USER_STAMP_TYPE::NEWBIE_1WEEK, now() + 3600};
  open(PopupType::MEMBERSHIP_INFO);
  pass(0.5);
  EXPECT_TRUE(shows("8d left"));  // the first week ends in an hour, and a second one follows
  EXPECT_FALSE(sees("btn_Benefit_detail"));
  tap("Class_Newbie/Btn_info");
  pass(0.3);
  picture("membership_trial");
  EXPECT_EQ(textOf("My_Class/lb_title"), text::of("class_bronze"));
  back();
  join(CLASS_W, 0);
  open(PopupType::MEMBERSHIP_INFO);
  pass(0.5);
  picture("membership_trial_only");
  EXPECT_EQ(textOf("lb_not_found_class_info"), text::of("membership_trial_tip"));
}

struct KoreanMemberships : Memberships {
  KoreanMemberships() { language = "kr"; }
};
TEST_F(KoreanMemberships, FitTheirWindows) {
  join(CLASS_S, 35, withShield);
  open(PopupType::MEMBERSHIP_INFO);
  pass(0.4);
  picture("membership_kr");
  scrollTo("ScrollView", "@benefit_shield");
  tap("@benefit_shield");
  pass(0.3);
  picture("membership_shield_kr");
  tap("Dim");
  tap("btn_Benefit_detail");
  pass(0.4);
  picture("membership_classes_kr");
}

}  // namespace

#include "net/messages/attendance.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "net/messages/adverts.h"
#include "net/messages/membership.h"
#include "rules/stamp_rules.h"
#include "servers/mailbox.h"
#include "servers/stamps.h"
#include "session/ads_manager.h"
#include "testing/own_and_said.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_base.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"
#include "widgets/make.h"

namespace {

struct Stamping : Playing {
  Stamping() { startsByItself = false; }
  void begin() {
    servers().state<servers::DailyLife>().isOn = true;
    start();
  }
  size_t mails() { return player().state<servers::Mailbox>().mails.size(); }
  void openPage() {
    open({.popupType = PopupType::USER_GUIDE_POPUP, .arg = int32_t(Define::USER_GUIDE_POPUP::STAMP)});
    pass(0.6);
  }
  static constexpr int64_t day = TimeManager::DAY_SEC;
};

TEST_F(Stamping, TodaysStampIsTakenOnceAndTomorrowAgain) {
  begin();
  waitFor("@stamp_tab");
  pass(0.6);
  picture("stamps_of_members");  // it greets the player
  tap("Membership_Stamp/box_28day/Check");
  pass(0.8);
  picture("stamped_as_member");
  EXPECT_EQ(global().UserMembershipInfo.stampValue, 10);
  EXPECT_TRUE(sees("ITEM_STAMP_10/Pivot/ico_stamp"));
  EXPECT_FALSE(sees("Membership_Stamp/box_28day/Check"));
  EXPECT_TRUE(sees({"to_take", "@stamp_tab"}));
  EXPECT_TRUE(sees("btn_Normal_Stamp/new")) << "the stamps for everybody are still to be had";
  EXPECT_FALSE(sees("btn_Membership_Stamp/new"));

  tap("btn_Normal_Stamp");
  pass(0.3);
  picture("stamps_of_the_week");
  tap("box_7day/btn_info");
  picture("stamps_explained");
  EXPECT_TRUE(sees("box_7day/tooltip_option"));
  tap("box_7day/btn_info");
  EXPECT_FALSE(sees("box_7day/tooltip_option"));
  tap("box_7day/btn_info");
  const size_t before = mails();
  tap("box_7day/Check");
  EXPECT_FALSE(sees("box_7day/tooltip_option")) << "any tap hides it";
  pass(0.8);
  picture("stamped_today");
  EXPECT_EQ(stamps().userWeekStampInfo.stampCount, 4);
  EXPECT_GT(mails(), before);
  EXPECT_TRUE(sees("ITEM_STAMP_04/Pivot/ico_stamp"));
  EXPECT_FALSE(sees("box_7day/Check"));
  tap("box_28day/Check");
  pass(0.8);
  picture("bonus_of_the_month");
  EXPECT_EQ(stamps().userMonthStampAttendRewardInfo.rewardID, 2);
  EXPECT_FALSE(sees("box_28day/Check"));
  EXPECT_FALSE(sees({"to_take", "@stamp_tab"}) || sees("btn_Normal_Stamp/new"));

  const int64_t tomorrow = servers().clock.now() + day;
  servers().clock.set(tomorrow);
  TimeManager::SetUTCStandard(tomorrow);
  while (popups() > 0) back();
  openPage();
  tap("btn_Normal_Stamp");
  tap("box_7day/Check");
  pass(0.8);
  EXPECT_EQ(stamps().userWeekStampInfo.stampCount, 5);
}

TEST_F(Stamping, ACardThatRunsOutIsToldAlsoWhileTheMembersTabIsOpen) {
  servers().state<servers::DailyLife>().isOn = true;
  player().state<servers::DailyStamps>().month.resetNextTime = servers().clock.now() + 30;
  begin();
  waitFor("Attendance");
  pass(0.6);
  EXPECT_TRUE(sees("Membership_Stamp/box_28day/Check"));
  EXPECT_EQ(stamps().userMonthStampAttendRewardInfo.accumulateDay, 13);
  waitFor("@Attend_check_alert", 40);
  waitUntil([this] { return !servers().heard<P_CG_MONTH_STAMP_ATTEND_BONUS_INFO>().empty(); });
  waitUntil([] { return stamps().userMonthStampAttendRewardInfo.accumulateDay == 0; });
}

TEST_F(Stamping, AFullCardGivesWayToTheNextWithoutALogin) {
  servers().state<servers::DailyLife>().isOn = true;
  USER_WEEK_STAMP_INFO& card = player().state<servers::DailyStamps>().week;
  card.stampCount = 7;
  card.resetNextTime = servers().clock.now() + 30;
  begin();
  waitFor("Attendance");
  tap("btn_Normal_Stamp");
  EXPECT_TRUE(sees("ITEM_STAMP_07/Pivot/ico_stamp"));
  waitFor("@Attend_check_alert", 40);
  pass(0.5);
  picture("next_week_card");
  EXPECT_FALSE(sees("ITEM_STAMP_07/Pivot/ico_stamp"));
  EXPECT_EQ(textOf("box_7day/time/time"), "") << "its end comes with its first stamp";
  tap("box_7day/Check");
  pass(0.8);
  EXPECT_EQ(stamps().userWeekStampInfo.stampCount, 1);
  EXPECT_EQ(textOf("box_7day/time/time"), text::of("Attend_remain_time", "7d"));
}

TEST_F(Stamping, AMembershipsStampsEndWithItAndTheNextHasItsOwn) {
  servers().state<servers::DailyLife>().isOn = true;
  player().state<servers::Membership>().info.resetTime = servers().clock.now() + 30;
  begin();
  waitFor("Attendance");
  pass(0.6);
  EXPECT_TRUE(sees("Membership_Stamp/box_28day/Check"));
  waitFor("@membership_reset_alert_desc", 40);
  picture("stamps_of_an_ended_membership");
  EXPECT_FALSE(sees("btn_Membership_Stamp/time"));
  EXPECT_FALSE(sees("Membership_Stamp/box_28day/Check"));
  waitUntil([] { return global().UserMembershipInfo.stampValue == 0; });
  EXPECT_EQ(global().UserMembershipInfo.classType, 2) << "by what was spent";
  pass(4);
  tap("btn_Membership_Stamp");
  waitFor("@membership_reset_alert_desc");
  while (popups() > 0) back();
  pass(4);
  picture("lobby_with_the_next_membership");
  openPage();
  tap("Membership_Stamp/box_28day/Check");
  pass(0.8);
  EXPECT_EQ(global().UserMembershipInfo.stampValue, 1);
}

TEST_F(Stamping, ANewcomersTrialEndsWithTheSecondCard) {
  servers().state<servers::DailyLife>().isOn = true;
  auto& trial = player().state<servers::Membership>();
  trial.isTrial = true;
  trial.info.accumulatePoint = 0;
  trial.info.resetTime = servers().clock.now() + 30;
  player().state<servers::DailyStamps>().kind = {Define::USER_STAMP_TYPE::NEWBIE_2WEEK,
                                                 servers().clock.now() + 30};
  begin();
  waitFor("Attendance");
  pass(0.6);
  EXPECT_TRUE(sees("Membership_Stamp/box_28day/Check"));
  waitFor("@membership_reset_alert_desc", 40);
  waitUntil([] { return global().UserMembershipInfo.classType == 0; });
  waitUntil([] { return global().userStampInfo.type == Define::USER_STAMP_TYPE::NEWBIE_3WEEK; });
  while (popups() > 0) back();
  pass(4);
  picture("lobby_after_a_trial");
}

struct TrialMember : Stamping {
  TrialMember() { account = servers::AccountKind::newPlayer; }
};

TEST_F(TrialMember, IsToldTheSameEndOfTheTrialEverywhere) {
  const int64_t twoDaysBeforeAMonth = TimeManager::ToUTCTime("2026-12-29 17:00:00");
  servers().clock.set(twoDaysBeforeAMonth);
  begin();
  pass(2);
  while (popups() > 0) back();
  openPage();
  picture("trial_in_events");
  EXPECT_EQ(textOf("btn_Membership_Stamp/time/time"), "14d");
  back();
  open(PopupType::MEMBERSHIP_INFO);
  pass(0.5);
  picture("trial_in_membership");
  EXPECT_TRUE(shows("14d left"));
}

TEST_F(TrialMember, IsPromisedWhatTheNextCardBrings) {
  servers().state<servers::DailyLife>().isOn = true;
  auto& own = player().state<servers::DailyStamps>();
  own.week.resetNextTime = servers().clock.now() + 30;
  own.kind = {Define::USER_STAMP_TYPE::NEWBIE_2WEEK, own.week.resetNextTime};
  begin();
  waitFor("Attendance");
  tap("btn_Normal_Stamp");
  const char* const firstReward = "box_7day/ITEM_STAMP_01/Pivot/Count/label";
  const std::string asNewcomer = textOf(firstReward);
  waitFor("@Attend_check_alert", 40);
  pass(4);
  picture("card_after_a_newcomers");
  const std::string promised = textOf(firstReward);
  EXPECT_NE(promised, asNewcomer);
  tap("box_7day/Check");
  pass(0.8);
  EXPECT_EQ(promised, std::to_string(player().state<servers::Mailbox>().mails.back().itemValue));
}

TEST_F(Stamping, AStampMayPutOffTheCardsEnd) {
  servers().state<servers::DailyLife>().isOn = true;
  int64_t& end = player().state<servers::DailyStamps>().week.resetNextTime;
  end = servers().clock.now() + 30;
  begin();
  waitFor("Attendance");
  tap("btn_Normal_Stamp");
  pass(0.5);
  end += 2 * day;
  tap("box_7day/Check");
  pass(0.8);
  EXPECT_THAT(textOf("box_7day/time/time"), testing::HasSubstr("3d"));
  for (int i = 0; i < 20; ++i) {
    pass(2);
    ASSERT_FALSE(shows("@Attend_check_alert"));
  }
}

TEST_F(Stamping, WhoComesBackHasABetterCard) {
  servers().state<servers::DailyLife>().isOn = true;
  auto& held = player().state<servers::DailyStamps>();
  held.kind = {Define::USER_STAMP_TYPE::COMEBACK_CASHER, servers().clock.now() + 5 * day};
  held.week.type = held.month.type = held.kind.type;
  begin();
  waitFor("Attendance");
  tap("btn_Normal_Stamp");
  pass(0.6);
  picture("stamps_of_those_who_come_back");
  EXPECT_EQ(textOf("ITEM_STAMP_04/Pivot/Count/label"), "6,000");
  tap("box_7day/Check");
  pass(0.8);
  EXPECT_EQ(stamps().userWeekStampInfo.stampCount, 4);
}

TEST_F(Stamping, WhatAStampBringsIsCountedThoughItsPageWasLeft) {
  begin();
  waitFor("Attendance");
  tap("btn_Normal_Stamp");
  pass(0.5);
  servers().delay<P_CG_USE_WEEK_STAMP>(2);
  const size_t before = mails();
  tap("box_7day/Check");
  back();
  pass(3);
  ASSERT_GT(mails(), before);
  EXPECT_THAT(differencesFrom(player()), testing::IsEmpty());
}

struct StampPage : Stamping {
  StampPage() { startsByItself = true; }
};

TEST_F(StampPage, ARefusedStampIsOfferedAgain) {
  stamps().userWeekStampInfo.stampTime = 0;
  servers().refuse<P_CG_USE_WEEK_STAMP>(PACKET_ERROR_CODE::ERROR_USE_WEEK_STAMP);
  openPage();
  picture("stamps_without_membership");
  tap("box_7day/Check");
  pass(1);
  EXPECT_TRUE(sees("box_7day/Check"));
  while (popups() > 1) back();
  tap("btn_Membership_Stamp");
  waitFor("@cannot_use_ms_attendance");
  tap("box_7day/btn_info");
  picture("stamps_explained");
  tap("box_7day/btn_info");
  tap("btn_guide");
  picture("stamps_guide");
}

// No popup type leads to this window.
TEST_F(StampPage, TheBoardsAlsoFitAWindowOfTheirOwn) {
  open(PopupType::STAMP_GUIDE);
  engine::Object& guide = the("LOBBY_POPUP_STAMP_GUIDE");
  guide.setActive(false);
  const auto made = widget::addTemplate(*guide.parent(), "Prefab/LOBBY_POPUP_STAMP_NEW");
  auto& popup = dynamic_cast<POPUP_Base&>(*made->addByName("POPUP_lobby_popup_stamp_new"));
  stamps().userWeekStampInfo.stampTime = 0;
  popup.OnInitialized();
  pass(0.3);
  picture("stamps_alone");
  player().state<servers::DailyStamps>().week.stampTime = 0;
  tap("box_7day/Check");
  pass(0.8);
  EXPECT_EQ(stamps().userWeekStampInfo.stampCount, 5);
  made->destroy();
  guide.setActive(true);
}

TEST_F(StampPage, ADayOfAdvertsIsStampedStepByStep) {
  AdsManager::Initialize();
  waitUntil(AdsManager::IsLoaded);
  open(PopupType::STAMP_AD);
  pass(0.5);
  picture("stamp_adverts");
  EXPECT_FALSE(canTap("ITEM_STAMP_AD_2/btn_ad"));
  const size_t before = mails();
  tap("ITEM_STAMP_AD_1/btn_ad");
  tap("@stand_in_advert_watch");
  waitFor("@AD_reward_alert_desc");
  pass(0.6);
  picture("stamp_adverts_first");
  EXPECT_EQ(mails(), before + 1);
  EXPECT_TRUE(sees("ITEM_STAMP_AD_1/ico_stamp"));
  pass(1);
  tap("ITEM_STAMP_AD_2/btn_ad");
  tap("@stand_in_advert_watch");
  waitFor("@AD_reward_alert_desc");
  EXPECT_EQ(servers().heard<P_CG_USE_ADVERTISING>().back().advertisingValue, 2);
}

TEST_F(StampPage, ADayMayHaveMoreAdvertsThanPlaces) {
  AdsManager::Initialize();
  waitUntil(AdsManager::IsLoaded);
  constexpr int32_t type = ADVERTISING_TYPE::AD_DAILY_NORMAL_STAMP;
  ADS_INFO& sixth = edit(tables()._adsInfoList[0]);
  sixth.type = type;
  sixth.value = sixth.repeat_count = 6;
  USER_ADVERTISING_INFO watched{type, 4, 4, 0, now() + 1000};
  global().ownRecords()._ads.SetUserAdvertisingInfo(watched);
  servers().replace([&](servers::Player& player, const P_CG_USE_ADVERTISING& asked) {
    watched.value = watched.currentCount = asked.advertisingValue;
    P_GC_USE_ADVERTISING reply;
    reply.advertisingType = type;
    reply.userAdvertisingInfo = watched;
    player.send(reply);
  });
  servers().replace([&](servers::Player& player, const P_CG_ADVERTISING_LIST& asked) {
    P_GC_ADVERTISING_LIST reply;
    reply.reqPageNum = asked.reqPageNum;
    reply.list[0] = watched;
    player.send(reply);
  });
  open(PopupType::STAMP_AD);
  pass(0.5);
  for (const int32_t step : {5, 6}) {
    EXPECT_EQ(textOf("ITEM_STAMP_AD_5/num"), text::of("stamp_ad_step", step));
    tap("ITEM_STAMP_AD_5/btn_ad");
    tap("@stand_in_advert_watch");
    waitFor("@AD_reward_alert_desc");
    pass(1.5);
    picture("stamp_adverts_" + std::to_string(step));
    EXPECT_EQ(servers().heard<P_CG_USE_ADVERTISING>().back().advertisingValue, step);
  }
  EXPECT_TRUE(shows("@lobby_ad_npc_desc_2")) << "the day is done";
}

TEST_F(StampPage, TheNextDayOfAdvertsIsAskedForOnce) {
  const USER_ADVERTISING_INFO yesterday{ADVERTISING_TYPE::AD_DAILY_NORMAL_STAMP, 1};
  global().ownRecords()._ads.SetUserAdvertisingInfo(yesterday);
  servers().replace([=](servers::Player& player, const P_CG_ADVERTISING_LIST& asked) {
    P_GC_ADVERTISING_LIST reply;
    reply.reqPageNum = asked.reqPageNum;
    reply.list[0] = yesterday;
    player.send(reply);
  });
  const size_t asked = servers().heard<P_CG_ADVERTISING_LIST>().size();
  open(PopupType::STAMP_AD);
  pass(5);
  EXPECT_EQ(servers().heard<P_CG_ADVERTISING_LIST>().size(), asked + 1);
}

struct KoreanStamps : StampPage {
  KoreanStamps() { language = "kr"; }
};
TEST_F(KoreanStamps, FitTheirPage) {
  openPage();
  picture("stamps_kr");
  back();
  open(PopupType::STAMP_AD);
  pass(0.4);
  picture("stamp_adverts_kr");
}

}  // namespace

#include "net/messages/missions.h"

#include <gmock/gmock.h>

#include <boost/json.hpp>

#include "app/game_global.h"
#include "app/misc_requests.h"
#include "app/patch_version.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "items/owned/mailbox.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "missions/board/mission_manager.h"
#include "missions/board/mission_packets.h"
#include "net/messages/offers.h"
#include "servers/adverts.h"
#include "servers/malls.h"
#include "servers/missions.h"
#include "session/ads_manager.h"
#include "testing/playing.h"
#include "testing/sight.h"
#include "testing/whole_start.h"
#include "text/text_of.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

namespace {

using Type = Define::USER_MISSION_TYPE;
using Category = Define::MISSION_CATEGORY;
using Log = Define::MISSION_LOG_TYPE;
using testing::ElementsAre;

constexpr int64_t day = 24 * 3600;

// --- definitions

MissionInfo read(std::string_view json) {
  const boost::json::value value = boost::json::parse(json);
  MissionInfo mission;
  mission.ParseJson(value);
  return mission;
}

TEST(MissionDefinition, TakesItsRewardFromEitherForm) {
  EXPECT_EQ(read(R"({"mission_type":"MT_DAILY","reward_type":1,"reward_value":"5","reward":{"type":3}})")
                .reward.reward_iteminfo_value,
            5);
  EXPECT_EQ(read(R"({"mission_type":2,"reward":{"type":3,"value":7}})").reward.reward_iteminfo_value, 7);
  EXPECT_FALSE(read(R"({"mission_type":"2"})").hasReward());
  EXPECT_THROW(read(R"({"mission_type":"MT_NONSENSE"})"), data::JsonError);
}

TEST(MissionDefinition, LacksWhatIsSentAsNull) {
  const MissionInfo one = read(
      R"({"mission_type":"MT_BUNDLE_MAIN","reward":null,"achieve":null,"missions":null,"mission_title":"t"})");
  EXPECT_FALSE(one.hasReward() || !one.missions.empty());
  EXPECT_EQ(one.mission_title, "t");
}

TEST(MissionDefinition, PartsKnowWhatTheyArePartOf) {
  const MissionInfo main = read(R"({"mission_type":"MT_PURCHASE_MAIN","mission_seq":9,"days":3,
      "sub":[{"mission_type":"MT_PURCHASE_SUB","mission_seq":91,"reward_type":1}]})");
  ASSERT_EQ(main.missions.size(), 1u);
  EXPECT_EQ(main.missions[0]->mainSeq, 9);
  EXPECT_EQ(main.missions[0]->days, 3);
  EXPECT_EQ(main.itemMissionViewTime, 3 * day);
}

TEST(MissionDefinition, ComesBackFromAMegaphone) {
  const MissionInfo sent = read(R"({"mission_type":"MT_CALENDAR","mission_seq":5,"mission_category":17,
      "complete_type":5,"complete_arg1":"4","reward_type":1,"reward_value":2,"mission_megaphone":"m"})");
  const MissionInfo got = read(sent.ToJson(3));
  EXPECT_EQ(got.key(), sent.key());
  EXPECT_EQ(got.complete.iValue, 4);
  EXPECT_EQ(got.optionValue_sender_megaphone, 3);
  EXPECT_EQ(read(R"({"mission_type":"MT_DAILY"})").ToJson(3), "");
}

TEST(MissionDefinition, TheMembersListIsTheReplyItself) {
  const boost::json::value reply = boost::json::parse(
      R"([{"mission_type":"MT_MEMBERSHIP","mission_seq":1},{"mission_type":"MT_MEMBERSHIP"}])");
  PacketReceiveMembershipMissions packet;
  packet.JsonToPacket(reply);
  EXPECT_EQ(packet.lstItem.size(), 1u);
}

// --- rules

struct MissionRules : testing::Test {
  static constexpr int64_t now = 1'781'697'600;  // a Wednesday, at noon
  MissionRules() { TimeManager::SetUTCStandard(now); }

  void add(MissionInfo mission) {
    if (mission.mission_category == 0) mission.mission_category = Category::MC_EVENT;
    missions.AddOrUpdateMissionInfo(std::make_shared<const MissionInfo>(std::move(mission)));
  }
  static MissionInfo mission(int32_t type, int64_t seq, int64_t goal = 1) {
    MissionInfo one;
    one.mission_type = type, one.mission_seq = seq;
    one.complete.key = Log::MLT_CONNECTED, one.complete.value = goal;
    one.end_time = now + day;
    return one;
  }
  void progress(int32_t type, int64_t seq, int64_t cval, bool rval = false, int64_t begin = 0) {
    missions.AddOrUpdateUserMissionInfo(
        USER_MISSION_INFO{
            .mission_type = type, .mission_seq = seq, .cval = cval, .rval = rval, .begin_time = begin},
        -1);
  }
  MissionManager& missions = missionManager();
};

TEST_F(MissionRules, AMissionBeginsFiveSecondsEarlyAndEndsOnTime) {
  MissionInfo one = mission(Type::MT_DAILY, 1);
  one.start_time = now + 5;
  EXPECT_TRUE(missions.IsValidMission(one));
  one.start_time = now + 6;
  EXPECT_FALSE(missions.IsValidMission(one));
  one.start_time = 0, one.end_time = now;
  EXPECT_FALSE(missions.IsValidMission(one));
}

TEST_F(MissionRules, ABoughtMissionAndItsPartsRunFromThePurchaseOn) {
  MissionInfo main = mission(Type::MT_PURCHASE_MAIN, 9), part = mission(Type::MT_PURCHASE_SUB, 91);
  main.days = part.days = 3, part.mainSeq = 9;
  progress(Type::MT_PURCHASE_MAIN, 9, 0, false, now - day);
  EXPECT_EQ(missions.end_time(main), now + 2 * day);
  EXPECT_EQ(missions.end_time(part), now + 2 * day);
}

TEST_F(MissionRules, NewcomersMissionsLastAsLongAsTheirWeeks) {
  MissionInfo one = mission(Type::MT_CALENDAR, 1);
  one.requirement_type = Define::USER_STAMP_TYPE::NEWBIE_ALL;
  const auto endFor = [&](int32_t stamp) {
    global().userStampInfo = {stamp, now};
    return (missions.end_time(one) - now) / day;
  };
  EXPECT_THAT((std::array{endFor(11), endFor(12), endFor(13), endFor(14), endFor(0)}),
              ElementsAre(21, 14, 7, 0, 1));
}

TEST_F(MissionRules, WhatWasRewardedIsNotStoredAgain) {
  progress(Type::MT_DAILY, 1, 1, true), progress(Type::MT_GUIDE, 2, 1, true);
  add(mission(Type::MT_DAILY, 1)), add(mission(Type::MT_GUIDE, 2));
  EXPECT_FALSE(missions.GetMission({Type::MT_DAILY, 1}));
  EXPECT_TRUE(missions.GetMission({Type::MT_GUIDE, 2}));
}

TEST_F(MissionRules, WhoHasFinishedTheBoughtMissionsMayBuyTheNext) {
  global().privilegeInfo.purchase_mission = 1;
  progress(Type::MT_PURCHASE_MAIN, 1, 1, true);
  for (const int32_t group : {1, 2}) {
    MissionInfo main = mission(Type::MT_PURCHASE_MAIN, group);
    main.purchase_group = group;
    add(main);
  }
  EXPECT_TRUE(missions.CanBuyPurchaseMission());
}

TEST_F(MissionRules, TodayIsTheLatestDayThatHasMissions) {
  MissionInfo main = mission(Type::MT_PERIOD_MAIN, 1);
  for (const int32_t weekDay : {1, 2, 4}) {
    auto part = std::make_shared<MissionInfo>(mission(Type::MT_PERIOD_SUB, 10 + weekDay));
    part->week_day = weekDay;
    main.missions.push_back(part);
  }
  const auto startedDaysAgo = [&](double days) {
    main.start_time = now - static_cast<int64_t>(days * day);
    add(main);
    return missions.GetTodaysDayNumOfPeriod();
  };
  EXPECT_EQ(missions.GetTodaysDayNumOfPeriod(), 1) << "without such missions";
  EXPECT_EQ(startedDaysAgo(2.5), 2);
  EXPECT_EQ(startedDaysAgo(10), 4);
  for (const int32_t weekDay : {1, 4}) progress(Type::MT_PERIOD_SUB, 10 + weekDay, 1);
  EXPECT_EQ(missions.GetRewardPossiblePeriodMissionCount(-1), 2);
  startedDaysAgo(1.5);
  EXPECT_EQ(missions.GetRewardPossiblePeriodMissionCount(-1), 1) << "the fourth day lies ahead";
}

TEST_F(MissionRules, OnlyTheFirstMissionOfAChainThatIsLeftCounts) {
  global().userStampInfo = {Define::USER_STAMP_TYPE::NEWBIE_1WEEK, now + day};
  for (int32_t step = 1; step <= 3; ++step) {
    MissionInfo one = mission(Type::MT_CONTENTS, step);
    one.mission_category = Category::MC_CONTENTS;
    one.mission_group = 1, one.mission_groupseq = step;
    one.contents.eUserType = MissionInfo::Newbie;
    add(one);
  }
  progress(Type::MT_CONTENTS, 1, 1, true), progress(Type::MT_CONTENTS, 2, 0),
      progress(Type::MT_CONTENTS, 3, 1);
  EXPECT_EQ(missions.GetContentsMissionRewardPossibleMissionCount(), 0);
  progress(Type::MT_CONTENTS, 2, 1);
  EXPECT_EQ(missions.GetContentsMissionRewardPossibleMissionCount(), 1);
}

// --- as the player meets them

struct Missions : Playing {
  static constexpr const char* practice = "Play 1 practice match";

  void openMissions() { open(PopupType::MISSION), tap("btn_nomal_mission"); }
  void playPractice() {
    askForPracticeMatch();
    const auto match = [this] { return world().findComponent<ingame_main>(); };
    waitUntil([&] { return match() && match()->_remainedCycle > 0; }, 60);
    match()->GiveUp(false);
    waitUntil([this] { return scene() == SCENE_LOBBY; }, 60);
    pass(2);
    while (popups() > 0) back();
  }
  void setClock(int64_t time) { servers().clock.set(time), TimeManager::SetUTCStandard(time), pass(2); }
  size_t mails() { return player().state<servers::Mailbox>().mails.size(); }
  void count(int32_t logType, int64_t amount = 1) {
    servers::countMission(player(), logType, amount), pass(0.5);
  }
  size_t claims() { return servers().heard<P_CG_REWARD_USER_MISSION>().size(); }
};

TEST_F(Missions, AMatchAdvancesAMissionWhoseButtonThenPays) {
  openMissions();
  picture("missions");
  EXPECT_TRUE(sees({"Go", practice}));
  back();
  playPractice();
  picture("lobby_with_reward");
  tap("btn_mission"), tap("btn_nomal_mission");
  const size_t before = mails();
  picture("mission_done");
  tap({"Claim", practice});
  EXPECT_TRUE(shows("Mission complete!"));
  EXPECT_EQ(mails(), before + 1);
  EXPECT_FALSE(shows(practice));
}

TEST_F(Missions, AnUnfinishedOneLeadsToItsFeature) {
  openMissions();
  tap({"Go", practice});
  waitUntil([this] { return scene() == SCENE_CHANNEL; });
}

TEST_F(Missions, AtMidnightTheDailyOnesBeginAnew) {
  count(Log::MLT_PLAY_TYPE_PRACTICE);
  openMissions();
  EXPECT_TRUE(sees({"Claim", practice}));
  back();
  const int64_t midnight = (servers().clock.now() / day + 1) * day;
  setClock(midnight + 1);
  EXPECT_TRUE(shows("A new day!"));
  picture("new_day");
  pass(3);
  EXPECT_FALSE(shows("A new day!"));
  openMissions();
  EXPECT_TRUE(sees({"Go", practice}));
}

TEST_F(Missions, AreAskedForOnceHoweverManyBeginMeanwhile) {
  const char* const lists[] = {"missions", "purchase_missions2", "guild_skin_missions2",
                               "membership_missions", "itemMissions"};
  for (const std::string list : lists) servers().delay("/mission/" + list, 1);
  const auto asked = [this] { return servers().heard("/mission/missions").size(); };
  const size_t before = asked();
  missionManager().WebGetMissionDatas();
  for (const int64_t seq : {11, 12}) {
    P_GC_INSERT_USER_MISSION begun;
    begun.userMissionInfo = {.mission_type = Type::MT_CALENDAR, .mission_seq = seq};
    player().send(begun);
  }
  pass(3);
  EXPECT_EQ(asked(), before + 1);
  EXPECT_GT(missionManager().MissionInfoCount(), 0);
}

TEST_F(Missions, ARefusedClaimLosesNothing) {
  count(Log::MLT_PLAY_TYPE_PRACTICE);
  openMissions();
  servers().refuse<P_CG_REWARD_USER_MISSION>(PACKET_ERROR_CODE::ERROR_RECEIVE_MISSION_REWARD);
  tap({"Claim", practice});
  pass(1);
  while (popups() > 1) back();
  servers().restore();
  tap({"Claim", practice});
  EXPECT_TRUE(shows("Mission complete!"));
}

TEST_F(Missions, TheLastRewardOfTheWeekBringsTheMainOne) {
  setClock((servers().clock.now() / day + 3) * day + 3600);  // Saturday, when all days are open
  count(Log::MLT_CONNECTED, 7), count(Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, 7);
  while (popups() > 0) back();
  open(PopupType::MISSION);
  tap("btn_weekly_mission");
  for (int weekDay = 1; weekDay <= 7; ++weekDay) {
    tap("tab/day" + std::to_string(weekDay));
    if (weekDay == 4) picture("week");
    for (int part = 0; part < 2; ++part) tap("weekly_mission/btn_on/background"), pass(1);
  }
  EXPECT_EQ(claims(), 15u);
  EXPECT_TRUE(shows("100%"));
  picture("week_done");
}

TEST_F(Missions, BonusMissionsAreBoughtAndThenRun) {
  servers().replace([](servers::Player& player, const P_CG_BUY_ITEM_PACKAGE& request) {
    player.wallet.cash_value -= 300;
    servers::beginBoughtMissions(player, 1);
    P_GC_BUY_ITEM_PACKAGE reply;
    reply.productID = request.productID;
    reply.walletInfo = player.wallet, reply.privilegeInfo = player.privilege;
    player.send(reply);
  });
  openMissions();
  tap("btn_buy_mission");
  picture("bonus_for_sale");
  const int64_t before = player().wallet.cash_value;
  tap("btn_purchase_iap"), tap("btn_ok");
  pass(2);
  EXPECT_EQ(player().wallet.cash_value, before - 300);
  EXPECT_TRUE(shows("Play 3 ranked matches"));
  picture("bonus_running");
}

struct NewcomersMissions : Missions {
  NewcomersMissions() { account = servers::AccountKind::newPlayer; }
};

TEST_F(NewcomersMissions, HaveAProgrammeAndRewardsForLevels) {
  open(PopupType::MISSION);
  tap("btn_contents_mission");
  picture("beginners");
  count(Log::MLT_PLAY_TYPE_GRADE_AND_GUILD);
  const size_t before = mails();
  tap("mission/btn_on/background");
  pass(1);
  EXPECT_GT(mails(), before);
  tap("btn_Membership_mission");
  picture("members");
  tap("btn_level_mission");
  picture("levels");
  tap("Button_Buy/btn_purchase_iap");
  EXPECT_TRUE(shows("Buy Level package?"));
}

TEST_F(NewcomersMissions, CloseWithTheSaleOfTheLevelPackage) {
  openMissions();
  global().userStampInfo.limitTime = 0;
  pass(1);
  EXPECT_TRUE(shows(text::of("level_sell_deadline_alert")));
  EXPECT_EQ(popups(), 0);
}

TEST_F(Missions, AnAdvertsMissionAlsoPaysWithoutWatchingOne) {
  AdsManager::Initialize();
  pass(3);
  for (int match = 0; match < 3; ++match)
    servers::countForAdvert(player(), ADVERTISING_TYPE::AD_NORMAL_MISSION_PLAY_INGAME);
  pass(1);
  openMissions();
  tap({"Claim", "Play 3 matches"});
  picture("advert_reward");
  const size_t before = mails();
  const int64_t gold = player().wallet.gold_value;
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(mails() > before || player().wallet.gold_value > gold);
  EXPECT_EQ(popups(), 1);
}

TEST_F(Missions, AWatchedAdvertBringsTheOtherReward) {
  AdsManager::Initialize(), waitUntil(AdsManager::IsLoaded);
  for (int match = 0; match < 3; ++match)
    servers::countForAdvert(player(), ADVERTISING_TYPE::AD_NORMAL_MISSION_PLAY_INGAME);
  const int32_t before = mailbox().GetMailDefaultCount();
  pass(1), openMissions(), tap({"Claim", "Play 3 matches"}), tap("btn_ad"), tap("btn_ok");
  waitUntil([&] { return mailbox().GetMailDefaultCount() == before + 1; });
  EXPECT_TRUE(shows("Mission complete! Diamonds 10"));
  EXPECT_EQ(popups(), 1);
  picture("advert_watched");
}

TEST_F(NewcomersMissions, PayMoreAfterAnAdvert) {
  AdsManager::Initialize(), waitUntil(AdsManager::IsLoaded);
  count(Log::MLT_PLAY_TYPE_GRADE_AND_GUILD);
  open(PopupType::MISSION), tap("btn_contents_mission"), tap({"Claim", "Play 1 ranked match"});
  picture("beginners_advert");
  const int32_t before = mailbox().GetMailDefaultCount();
  tap("btn_ad_Plus"), tap("btn_ok");
  waitUntil([&] { return mailbox().GetMailDefaultCount() > before; });
  picture("beginners_advert_watched");
  EXPECT_EQ(popups(), 1);
  EXPECT_TRUE(canTap({"Claim", "Watch 1 advert"}));
}

TEST_F(NewcomersMissions, ShowNoRewardThatTheServerDidNotGive) {
  AdsManager::Initialize(), waitUntil(AdsManager::IsLoaded);
  count(Log::MLT_PLAY_TYPE_GRADE_AND_GUILD);
  servers().replace([](servers::Player& player, const P_CG_REWARD_CONTENTS_USER_MISSION&) {
    player.send(P_GC_REWARD_CONTENTS_USER_MISSION());
  });
  open(PopupType::MISSION), tap("btn_contents_mission"), tap({"Claim", "Play 1 ranked match"});
  tap("btn_ok"), pass(1);
  EXPECT_FALSE(shows("Mission complete!"));
  tap("btn_ad_Plus"), tap("btn_ok"), waitFor(text::of("error_receive_AD"));
  EXPECT_FALSE(shows("Mission complete!"));
}

TEST_F(Missions, NewContentIsOfferedInARowOfItsOwn) {
  global().patch_additional_version = global().patch_version + 1, additionalDownloadBytes.set(12 << 20);
  openMissions(), picture("download");
  tap("btn_download/background"), picture("download_question");
  EXPECT_TRUE(shows("12"));
  tap("btn_cancel");
}

struct MissionsCutOff : Missions {
  MissionsCutOff() { startsAsAWhole = true; }
};

TEST_F(MissionsCutOff, TheRewardStillWaits) {
  downloadAndPlay(*this), reachTheLobby(*this);
  count(Log::MLT_PLAY_TYPE_PRACTICE), openMissions(),
      scrollTo("list_box_nomal_mission/ScrollView", {"Claim", practice});
  servers().delay<P_CG_REWARD_USER_MISSION>(servers::Servers::forever);
  tap({"Claim", practice}), servers().cut(), servers().restore();
  waitFor("connection was lost"), tap("OK"), reachTheLobby(*this);
  openMissions(), scrollTo("list_box_nomal_mission/ScrollView", {"Claim", practice}),
      tap({"Claim", practice});
  EXPECT_TRUE(shows("Mission complete!"));
}

struct KoreanMissions : Missions {
  KoreanMissions() { account = servers::AccountKind::newPlayer, language = "kr"; }
};

TEST_F(KoreanMissions, FitTheirRows) {
  open(PopupType::MISSION);
  for (const std::string tab : {"nomal", "weekly", "buy", "level", "contents", "Membership"})
    tap("btn_" + tab + "_mission"), pass(0.5), picture("korean_" + tab);
}

TEST_F(Missions, BackFromTheBrowserTheVerifiedAddressIsKnown) {
  openMissions();
  EXPECT_TRUE(shows("Verify your e-mail address"));
  servers().replace("/misc/VerifiedEmail",
                    [](const servers::WebRequest&) { return servers::success({{"verified", 1}}); });
  world().pause(true), world().pause(false), pass(1);
  EXPECT_FALSE(shows("Verify your e-mail address"));
}

}  // namespace

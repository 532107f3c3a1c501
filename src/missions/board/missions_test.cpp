#include "net/messages/missions.h"

#include "app/game_global.h"
#include "app/lobby_requests.h"
#include "app/patch_version.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_mission.h"
#include "data/tables/data_manager.h"
#include "items/owned/mailbox.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "missions/board/mission_manager.h"
#include "net/messages/offers.h"
#include "servers/adverts.h"
#include "servers/malls.h"
#include "servers/missions.h"
#include "servers/stamps.h"
#include "session/ads_manager.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "testing/sight.h"
#include "testing/whole_start.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

namespace {

using Type = Define::USER_MISSION_TYPE;
using Log = Define::MISSION_LOG_TYPE;

constexpr int64_t day = TimeManager::DAY_SEC;

struct Missions : Playing {
  static constexpr const char* practice = "@mission_practice";

  void openMissions() {
    open(PopupType::MISSION);
    tap("btn_nomal_mission");
  }
  void playPractice() {
    askForPracticeMatch();
    const auto match = [this] { return world().findComponent<ingame_main>(); };
    waitUntil([&] { return match() && match()->_remainedCycle > 0; }, 60);
    match()->GiveUp(false);
    waitUntil([this] { return scene() == SCENE_LOBBY; }, 60);
    pass(2);
    while (popups() > 0) back();
  }
  void setClock(int64_t time) {
    servers().clock.set(time);
    TimeManager::SetUTCStandard(time);
    pass(2);
  }
  size_t mails() { return player().state<servers::Mailbox>().mails.size(); }
  void count(int32_t logType, int64_t amount = 1) {
    servers::countMission(player(), logType, amount);
    pass(0.5);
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
  tap("btn_mission");
  tap("btn_nomal_mission");
  const size_t before = mails();
  picture("mission_done");
  tap({"@mission_claim", practice});
  EXPECT_TRUE(shows("@new_misson_popup_alert"));
  EXPECT_EQ(mails(), before + 1);
  EXPECT_FALSE(shows(practice));
}

TEST_F(Missions, EachPaysWhatItShowsAndOnlyOnce) {
  setClock((servers().clock.now() / day + 7 - (servers().clock.now() / day + 3) % 7) * day + 3600);  // Monday
  const MissionManager& missions = missionManager();
  std::vector<MissionManager::Mission> all;
  for (const MissionManager::Missions& some :
       {missions.GetCommonMissionList(), missions.GetCommonChainList(),
        missions.GetPeriodMissionList(MissionManager::allDays), missions.GetMissionList(Type::MT_WEEK),
        missions.GetMissionList(Type::MT_GUILD_DAILY), missions.GetMissionList(Type::MT_GUILD_WEEKLY),
        missions.GetMissionList(Type::MT_PERSONAL_GUILD), missions.GetMissionList(Type::MT_GUILD_SKIN)})
    std::ranges::copy_if(some, std::back_inserter(all), [&](const auto& one) {
      const bool isSpare = one->mission_type == Type::MT_WEEK && !missions.GetUserMission(one->key());
      return missions.IsValidMission(*one) && !isSpare;
    });
  EXPECT_GT(all.size(), 20u);
  for (const auto& one : all) {
    SCOPED_TRACE(text::format("type {0}, number {1}", one->mission_type, one->mission_seq));
    servers::countMission(player(), one->complete.key, one->complete.value);
    const size_t before = mails();
    for (int claim = 0; claim < 2; ++claim) {
      NetworkProcess::Send_CG_REWARD_USER_MISSION(one->key());
      pass(0.2);
    }
    const auto& mailed = player().state<servers::Mailbox>().mails;
    const auto isReward = [&](const USER_MAIL_INFO& mail) {
      return mail.itemType == one->reward.reward_ItemType &&
             mail.iteminfo_ID == one->reward.reward_iteminfoID &&
             mail.itemValue == one->reward.reward_iteminfo_value;
    };
    EXPECT_EQ(std::count_if(mailed.begin() + std::ptrdiff_t(before), mailed.end(), isReward), 1);
    while (popups() > 0) back();
  }
}

TEST_F(Missions, HurriedTapsOnAClaimLeadNowhere) {
  count(Log::MLT_PLAY_TYPE_PRACTICE);
  openMissions();
  const engine::Vec2 place = sight::middleOf(the({"@mission_claim", practice}));
  tapHurriedly(*this, place, 5);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_EQ(popups(), 1);
  pass(0.5);
  tapAt(place);
  pass(1);
  EXPECT_TRUE(scene() != SCENE_LOBBY || popups() != 1) << "who has paused means the next row";
}

TEST_F(Missions, AnUnfinishedOneLeadsToItsFeature) {
  openMissions();
  tap({"Go", practice});
  waitUntil([this] { return scene() == SCENE_CHANNEL; });
}

TEST_F(Missions, AtMidnightTheDailyOnesBeginAnew) {
  count(Log::MLT_PLAY_TYPE_PRACTICE);
  openMissions();
  EXPECT_TRUE(sees({"@mission_claim", practice}));
  back();
  const int64_t midnight = (servers().clock.now() / day + 1) * day;
  setClock(midnight + 1);
  EXPECT_TRUE(shows("@mission_reset_title"));
  picture("new_day");
  pass(3);
  EXPECT_FALSE(shows("@mission_reset_title"));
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

TEST_F(Missions, OneThatBeginsCoversNothingWhileTheirServiceHangs) {
  servers().delay("/mission/missions", servers::Servers::forever);
  missionManager().ClearMissionList();
  P_GC_INSERT_USER_MISSION begun;
  begun.userMissionInfo = {.mission_type = Type::MT_CALENDAR, .mission_seq = 11};
  player().send(begun);
  pass(2);
  EXPECT_TRUE(missionManager().isLoading());
  EXPECT_TRUE(canTap("btn_message"));
}

TEST_F(Missions, ARefusedClaimLosesNothing) {
  count(Log::MLT_PLAY_TYPE_PRACTICE);
  openMissions();
  servers().refuse<P_CG_REWARD_USER_MISSION>(PACKET_ERROR_CODE::ERROR_RECEIVE_MISSION_REWARD);
  tap({"@mission_claim", practice});
  pass(1);
  while (popups() > 1) back();
  servers().restore();
  tap({"@mission_claim", practice});
  EXPECT_TRUE(shows("@new_misson_popup_alert"));
}

TEST_F(Missions, TheLastRewardOfTheWeekBringsTheMainOne) {
  setClock((servers().clock.now() / day + 3) * day + 3600);  // Saturday, when all days are open
  count(Log::MLT_CONNECTED, 7);
  count(Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, 7);
  while (popups() > 0) back();
  open(PopupType::MISSION);
  tap("btn_weekly_mission");
  for (int weekDay = 1; weekDay <= 7; ++weekDay) {
    tap("tab/day" + std::to_string(weekDay));
    if (weekDay == 4) picture("week");
    for (int part = 0; part < 2; ++part) {
      tap("weekly_mission/btn_on/background");
      pass(1);
    }
  }
  EXPECT_EQ(claims(), 15u);
  EXPECT_TRUE(shows("100%"));
  picture("week_done");
}

TEST_F(Missions, ANewWeekOpensItsFirstDay) {
  open(PopupType::MISSION);
  tap("btn_weekly_mission");
  const int64_t today = servers().clock.now() / day;
  setClock((today + 7 - (today + 3) % 7) * day + 1);  // Monday
  pass(3);
  picture("new_week");
  EXPECT_FALSE(shows("are done"));
  back();
  pass(1);
  EXPECT_FALSE(shows("@WEEK_MISSION_ALL_CLEAR")) << "last week's wasn't finished";
}

TEST_F(Missions, BonusMissionsAreBoughtAndThenRun) {
  servers().replace([](servers::Player& player, const P_CG_BUY_ITEM_PACKAGE& request) {
    player.wallet.cash_value -= 300;
    servers::beginBoughtMissions(player, 1);
    P_GC_BUY_ITEM_PACKAGE reply;
    reply.productID = request.productID;
    reply.walletInfo = player.wallet;
    reply.privilegeInfo = player.privilege;
    player.send(reply);
  });
  openMissions();
  tap("btn_buy_mission");
  picture("bonus_for_sale");
  const int64_t before = player().wallet.cash_value;
  tap("btn_purchase_iap");
  tap("btn_ok");
  pass(2);
  EXPECT_EQ(player().wallet.cash_value, before - 300);
  EXPECT_TRUE(shows("Play 3 ranked matches"));
  picture("bonus_running");
}

TEST_F(Missions, AllBonusMissionsTogetherBringTheBonus) {
  servers::beginBoughtMissions(player(), 1);
  count(Log::MLT_PLAY_TYPE_GRADE_AND_GUILD, 3);
  global().ownRecords().privilegeInfo.purchase_mission = 1;
  const auto main = missionManager().GetPurchaseMainMission(1);
  std::vector<MissionPrimaryKey> keys;
  for (const auto& part : missionManager().GetPurchaseMissionList(1)) keys.push_back(part->key());
  keys.push_back(main->key());
  const size_t before = mails();
  for (const MissionPrimaryKey& key : keys) {
    NetworkProcess::Send_CG_REWARD_USER_MISSION(key);
    pass(1);
  }
  EXPECT_EQ(mails(), before + 4);
  EXPECT_EQ(player().state<servers::Mailbox>().mails.back().itemValue, main->reward.reward_iteminfo_value);
}

struct NewcomersMissions : Missions {
  NewcomersMissions() { account = servers::AccountKind::newPlayer; }
};

TEST_F(NewcomersMissions, LeadNowhereThatIsStillLocked) {
  const MissionManager& missions = missionManager();
  size_t count = 0;
  for (const MissionManager::Missions& all :
       {missions.GetCommonMissionList(), missions.GetCommonChainList(), missions.GetContentsMissionList(),
        missions.GetMembershipMissionList(), missions.GetPeriodMissionList(MissionManager::allDays)})
    for (const auto& one : all)
      if (one->short_cut > 0) {
        ++count;
        EXPECT_TRUE(DirectMoveManager::CanMove(DirectMoveManager::Move(one->short_cut), true))
            << one->mission_desc << one->short_cut;
      }
  EXPECT_GT(count, 15u);
}

TEST_F(NewcomersMissions, HaveAProgrammeAndRewardsForLevels) {
  open(PopupType::MISSION);
  tap("btn_contents_mission");
  picture("beginners");
  count(Log::MLT_PLAY_TYPE_GRADE_AND_GUILD);
  const int64_t end = std::exchange(global().ownRecords().userStampInfo.limitTime, 0);
  EXPECT_EQ(missionManager().GetContentsMissionRewardPossibleMissionCount(), 0) << "their tab is gone";
  global().ownRecords().userStampInfo.limitTime = end;
  const size_t before = mails();
  tap("mission/btn_on/background");
  pass(1);
  EXPECT_GT(mails(), before);
  count(Log::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN, 2);
  tap("btn_Membership_mission");
  picture("members");
  EXPECT_FALSE(canTap({"btn_go/background", "2 / 2"})) << "there is nothing left to play for";
  EXPECT_FALSE(canTap("btn_on/background"));
  EXPECT_EQ(missionManager().GetMembershipMissionRewardPossibleMissionCount(), 0) << "for members only";
  tap("btn_level_mission");
  picture("levels");
  EXPECT_TRUE(shows(text::of("levelup_mission_level", tables().LevelUpPackageList[0].level)));
  tap("Button_Buy/btn_purchase_iap");
  EXPECT_TRUE(shows("Buy Level package?"));
}

TEST_F(NewcomersMissions, CloseWithTheSaleOfTheLevelPackage) {
  openMissions();
  global().ownRecords().userStampInfo.limitTime = 0;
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
  tap({"@mission_claim", text::of("ad_mission_matches", 3)});
  picture("advert_reward");
  const size_t before = mails();
  tap("btn_ok");
  pass(1);
  EXPECT_GT(mails(), before);
  EXPECT_EQ(popups(), 1);
}

TEST_F(Missions, AWatchedAdvertBringsTheOtherReward) {
  AdsManager::Initialize();
  waitUntil(AdsManager::IsLoaded);
  for (int match = 0; match < 3; ++match)
    servers::countForAdvert(player(), ADVERTISING_TYPE::AD_NORMAL_MISSION_PLAY_INGAME);
  const int32_t before = mailbox().GetMailDefaultCount();
  pass(1);
  openMissions();
  tap({"@mission_claim", text::of("ad_mission_matches", 3)});
  tap("btn_ad");
  tap("btn_ok");
  waitUntil([&] { return mailbox().GetMailDefaultCount() == before + 1; });
  EXPECT_TRUE(shows(text::of("new_misson_popup_alert", "10 Diamonds")));
  EXPECT_EQ(popups(), 1);
  picture("advert_watched");
}

TEST_F(NewcomersMissions, LeaveAnOpenWindowWhenTheirWeeksEnd) {
  open(PopupType::MISSION);
  tap("btn_contents_mission");
  global().ownRecords().userStampInfo =
      player().state<servers::DailyStamps>().kind = {Define::USER_STAMP_TYPE::NEWBIE_4WEEK, now() + 1};
  pass(3);
  EXPECT_FALSE(sees("btn_contents_mission"));
  EXPECT_FALSE(sees("list_box_contents_mission"));
  picture("beginners_over");
}

TEST_F(NewcomersMissions, ASecondTapOnAClaimDoesNotReachTheNextOne) {
  count(Log::MLT_PLAY_TYPE_GRADE_AND_GUILD);
  open(PopupType::MISSION);
  tap("btn_contents_mission");
  tapTwiceQuickly(*this, "mission/btn_on/background");
  pass(1);
  EXPECT_TRUE(shows("@new_misson_popup_alert"));
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_EQ(popups(), 1);
}

TEST_F(NewcomersMissions, PayMoreAfterAnAdvert) {
  AdsManager::Initialize();
  waitUntil(AdsManager::IsLoaded);
  count(Log::MLT_PLAY_TYPE_GRADE_AND_GUILD);
  open(PopupType::MISSION);
  tap("btn_contents_mission");
  tap({"@mission_claim", text::of("mission_ranked_match", 1)});
  picture("beginners_advert");
  const int32_t before = mailbox().GetMailDefaultCount();
  tap("btn_ad_Plus");
  tap("btn_ok");
  waitUntil([&] { return mailbox().GetMailDefaultCount() == before + 2; });  // the reward and the advert's
  EXPECT_TRUE(shows("1,000 Gold + 5 Diamonds"));
  picture("beginners_advert_watched");
  EXPECT_EQ(popups(), 1);
  EXPECT_TRUE(canTap({"@mission_claim", text::of("ad_mission_adverts", 1)}));
}

TEST_F(NewcomersMissions, ShowNoRewardThatTheServerDidNotGive) {
  AdsManager::Initialize();
  waitUntil(AdsManager::IsLoaded);
  count(Log::MLT_PLAY_TYPE_GRADE_AND_GUILD);
  servers().replace([](servers::Player& player, const P_CG_REWARD_CONTENTS_USER_MISSION&) {
    player.send(P_GC_REWARD_CONTENTS_USER_MISSION());
  });
  open(PopupType::MISSION);
  tap("btn_contents_mission");
  tap({"@mission_claim", text::of("mission_ranked_match", 1)});
  tap("btn_ok");
  pass(1);
  EXPECT_FALSE(shows("Mission complete!"));
  tap("btn_ad_Plus");
  tap("btn_ok");
  waitFor(text::of("error_receive_AD"));
  EXPECT_FALSE(shows("Mission complete!"));
}

TEST_F(Missions, NewContentIsOfferedInARowOfItsOwn) {
  global().patch_additional_version = global().patch_version + 1;
  additionalDownloadBytes.set(12 << 20);
  openMissions();
  picture("download");
  tap("btn_download/background");
  picture("download_question");
  EXPECT_TRUE(shows("Download 12 MB"));
  tap("btn_cancel");
}

struct MissionsCutOff : Missions {
  MissionsCutOff() { startsAsAWhole = true; }
};

TEST_F(MissionsCutOff, TheRewardStillWaits) {
  downloadAndPlay(*this);
  reachTheLobby(*this);
  count(Log::MLT_PLAY_TYPE_PRACTICE);
  openMissions();
  scrollTo("list_box_nomal_mission/ScrollView", {"@mission_claim", practice});
  servers().delay<P_CG_REWARD_USER_MISSION>(servers::Servers::forever);
  tap({"@mission_claim", practice});
  servers().cut();
  servers().restore();
  waitFor(connectionLost);
  tap("OK");
  reachTheLobby(*this);
  openMissions();
  scrollTo("list_box_nomal_mission/ScrollView", {"@mission_claim", practice});
  tap({"@mission_claim", practice});
  EXPECT_TRUE(shows("@new_misson_popup_alert"));
}

struct KoreanMissions : Missions {
  KoreanMissions() {
    account = servers::AccountKind::newPlayer;
    language = "kr";
  }
};

TEST_F(KoreanMissions, FitTheirRows) {
  open(PopupType::MISSION);
  for (const std::string tab : {"nomal", "weekly", "buy", "level", "contents", "Membership"}) {
    tap("btn_" + tab + "_mission");
    pass(0.5);
    picture("korean_" + tab);
  }
}

TEST_F(Missions, BackFromTheBrowserTheVerifiedAddressIsKnown) {
  const auto tell = [this](int32_t verified) {
    servers().replace("/misc/VerifiedEmail", [verified](const servers::WebRequest&) {
      return servers::success(
          {{"verified", verified}, {"reward", {{"itemType", 3}, {"itemInfoID", 1}, {"itemValue", 500}}}});
    });
  };
  tell(0);
  openMissions();
  waitFor("@mission_email_desc");
  tell(1);
  world().focus(false);
  world().focus(true);
  pass(1);
  picture("verified");
  EXPECT_TRUE(shows("@new_misson_popup_alert"));
  EXPECT_FALSE(shows("@mission_email_desc"));
}

}  // namespace

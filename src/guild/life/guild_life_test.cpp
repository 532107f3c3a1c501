#include "servers/guild_life.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/holdings.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_guild.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "guild/life/dispatches.h"
#include "guild/management/guild_info_popup.h"
#include "guild/shared/guild_requests.h"
#include "items/owned/inventory.h"
#include "missions/board/mission_manager.h"
#include "net/messages/errors.h"
#include "net/messages/guild.h"
#include "net/messages/guild_dispatch.h"
#include "net/messages/guild_raid.h"
#include "net/messages/guild_shop.h"
#include "net/messages/missions.h"
#include "rules/board/raid_score.h"
#include "servers/guild.h"
#include "servers/guild_raid.h"
#include "servers/mailbox.h"
#include "servers/missions.h"
#include "servers/trade.h"
#include "session/keep_alive.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "text/text_of.h"
#include "ui/popup_info.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/texture.h"

namespace {

constexpr int64_t hour = TimeManager::HOUR_SEC, day = TimeManager::DAY_SEC;
using Grade = servers::GuildMember::Grade;

struct GuildLife : Playing {
  void enter(PopupType::Type popupType) {
    load();
    open(popupType);
    pass(0.5);
  }
  void load() {
    GuildManager& guild = GuildManager::instance();
    guild.SendOwnerGuildInfo();
    guild.SendOwnerInfo();
    NetworkProcess::Send_CG_GUILD_DISPATCH_INFO();
    NetworkProcess::Send_CG_GUILD_DISPATCH_REWARD_INFO();
    pass(0.5);
  }
  servers::Guild& own() { return *servers::guilds(servers()).of(player()); }
  servers::Dispatches& dispatches() { return own().state<servers::Dispatches>(); }
  size_t mails() { return player().state<servers::Mailbox>().mails.size(); }
  // The guild visits the second place, and stays for some hours.
  void beginVisit() {
    const int64_t now = servers().clock.now();
    GUILD_DISPATCH_INFO& info = dispatches().info;
    info.selectDispatchIndex = info.beforeRewardId = 2;
    info.selectDispatchTimePresetId = 1;
    info.startTime = now - hour;
    info.endTime = now + 5 * hour;
  }
};

struct GuildDispatch : GuildLife {};

TEST_F(GuildDispatch, TheMasterChoosesPlaceAndTime) {
  enter(PopupType::GUILD_POPUP_DISPATCH);
  picture("dispatch");
  EXPECT_TRUE(shows("@dispatch_area_harbour"));
  EXPECT_TRUE(shows(text::of("dispatch_changes_left", 5, 5)));
  tap("CheckBox");
  picture("dispatch_supplies");
  tap("CheckBox");
  tap({"btn_view List", "@dispatch_area_forest"});
  picture("dispatch_may_bring");
  back();
  tap("btn_info");
  picture("dispatch_guide");
  back();
  tap("item_Question Mark");
  picture("dispatch_surprise");
  EXPECT_TRUE(shows("@free_dispatch_reward_item_info"));
  back();
  const int64_t before = dispatches().info.commonCoinCount;
  tap({"btn_normal_Dispatch", "@dispatch_area_harbour"});
  picture("dispatch_when");
  tap("preset2");
  tap("Btn/btn_ok");
  EXPECT_TRUE(shows(text::of("dispatch_price", 100)));
  tap("btn_ok");
  pass(0.5);
  picture("dispatch_sent");
  EXPECT_TRUE(dispatches().info.isSendDispatch);
  EXPECT_EQ(dispatches().info.selectDispatchTimePresetId, 2);
  EXPECT_EQ(dispatches().info.commonCoinCount, before - 100);
  EXPECT_TRUE(shows("@dispatch_visit"));
  EXPECT_TRUE(sees({"btn_normal_Dispatching", "@dispatch_area_harbour"}));
  EXPECT_TRUE(shows("@dispatch_sent"));
  tap({"Btn_RewardChange", "@dispatch_area_harbour"});
  EXPECT_TRUE(shows("@cannot_change_dispatch_reward"));
  back();
  EXPECT_EQ(popups(), 0);
}

TEST_F(GuildDispatch, ARewardIsChangedForCoinsOrOnceForNothing) {
  enter(PopupType::GUILD_POPUP_DISPATCH);
  const int32_t before = dispatches().slots[1].dispatchId;
  tap({"Btn_RewardChange", "@dispatch_area_harbour"});
  picture("dispatch_change");
  tap("btn_Change");
  pass(0.5);
  EXPECT_NE(dispatches().slots[1].dispatchId, before);
  EXPECT_EQ(GuildManager::instance()._arrGuildDispatchRewardInfo[1].coinCount, 1);
  EXPECT_TRUE(shows("4 of 5"));
  back();

  dispatches().info.beforeRewardId = 3;
  dispatches().slots[2].guage = 50;
  enter(PopupType::GUILD_POPUP_DISPATCH);
  picture("dispatch_visited");
  servers().delay<P_CG_GUILD_DISPATCH_CHANGE_REWARD_FREE>(1);
  tap({"cover", "@dispatch_area_forest"});
  if (canTap({"cover", "@dispatch_area_forest"})) tap({"cover", "@dispatch_area_forest"});
  pass(1.5);
  EXPECT_FALSE(sees("cover"));
  const auto asked = servers().heard<P_CG_GUILD_DISPATCH_CHANGE_REWARD_FREE>();
  ASSERT_EQ(asked.size(), 1u);
  EXPECT_EQ(asked[0].selectIndex, 3);
}

TEST_F(GuildDispatch, MadePeopleLeadTheirGuildThemselves) {
  servers::Guilds& all = servers::guilds(servers());
  all.leave(own(), player());
  servers::Guilds::join(*all.find(2), player());
  own().emblemEnds = {};
  restart();
  for (const int64_t end : {servers().clock.today() + 18 * hour, servers().clock.tomorrow() + day}) {
    pass(2);
    load();
    EXPECT_TRUE(guild().GuildDispatchInfo->endTime == end);
    servers().clock.set(end);
  }
  EXPECT_GT(own().emblemEnds[1], servers().clock.now() - day);
}

TEST_F(GuildDispatch, ARewardThatAnotherAdminHasJustChangedIsKept) {
  enter(PopupType::GUILD_POPUP_DISPATCH);
  tap({"Btn_RewardChange", "@dispatch_area_harbour"});
  GUILD_DISPATCH_REWARD_INFO& harbour = dispatches().slots[1];
  harbour.dispatchId = harbour.dispatchId == 3 ? 4 : 3;
  tap("btn_Change");
  pass(0.5);
  picture("dispatch_reward_changed_by_another");
  EXPECT_TRUE(shows("@dispatch_outdated"));
  EXPECT_EQ(popups(), 1);
  EXPECT_TRUE(servers().heard<P_CG_GUILD_DISPATCH_CHANGE_REWARD>().empty());
}

TEST_F(GuildDispatch, TheChoiceOfATimeStandsUntilAnotherAdminHasSentOne) {
  enter(PopupType::GUILD_POPUP_DISPATCH);
  tap({"btn_normal_Dispatch", "@dispatch_area_harbour"});
  NetworkProcess::Send_CG_GUILD_DISPATCH_INFO();
  pass(1);
  EXPECT_EQ(popups(), 2) << "nothing has changed";
  beginVisit();
  NetworkProcess::Send_CG_GUILD_DISPATCH_INFO();
  pass(1);
  picture("dispatch_outdated");
  EXPECT_EQ(popups(), 1);
  EXPECT_TRUE(shows("@dispatch_outdated"));
}

TEST_F(GuildDispatch, AVisitedPlaceKeepsItsReward) {
  beginVisit();
  const int32_t shown = dispatches().slots[1].dispatchId;
  NetworkProcess::Send_CG_GUILD_DISPATCH_CHANGE_REWARD(2);
  pass(0.5);
  EXPECT_EQ(dispatches().slots[1].dispatchId, shown);
  EXPECT_TRUE(shows("@ERROR_GUILD_DISPATCH_CHANGE_REWARD"));
}

TEST_F(GuildDispatch, WhoMayNotSendOneIsToldWhy) {
  own().member(player().id)->grade = Grade::GUILD_USER_USER;
  own().member(servers().signIn("bob").id)->grade = Grade::GUILD_USER_MASTER;  // and has sent none yet
  enter(PopupType::GUILD_POPUP_DISPATCH);
  tap({"btn_normal_Dispatch", "@dispatch_area_harbour"});
  EXPECT_TRUE(shows("@str_guild_user_forbidden"));
  back();
  own().member(player().id)->grade = Grade::GUILD_USER_MASTER;
  own().member(player().id)->joinTime = servers().clock.now() - 7 * day + 60;
  enter(PopupType::GUILD_POPUP_DISPATCH);
  tap({"btn_normal_Dispatch", "@dispatch_area_harbour"});
  EXPECT_TRUE(shows("@str_dispatch_7day"));
  back();
  own().member(player().id)->joinTime = 0;
  dispatches().info.commonCoinCount = 99;
  enter(PopupType::GUILD_POPUP_DISPATCH);
  tap({"btn_normal_Dispatch", "@dispatch_area_harbour"});
  EXPECT_TRUE(shows("@str_dispatch_common_coin_lack"));
  EXPECT_TRUE(servers().heard<P_CG_GUILD_DISPATCH_SEND>().empty());
}

TEST_F(GuildDispatch, ARefusedOneCanBeSentAgain) {
  enter(PopupType::GUILD_POPUP_DISPATCH);
  // Another admin has changed the reward.
  dispatches().slots[1].dispatchId = dispatches().slots[1].dispatchId == 3 ? 4 : 3;
  tap({"btn_normal_Dispatch", "@dispatch_area_harbour"});
  tap("Btn/btn_ok");
  tap("btn_ok");
  pass(0.5);
  EXPECT_TRUE(shows("@dispatch_check_fail_alert_desc"));
  EXPECT_EQ(popups(), 1);
  tap({"btn_normal_Dispatch", "@dispatch_area_harbour"});
  tap("Btn/btn_ok");
  tap("btn_ok");
  pass(0.5);
  EXPECT_TRUE(dispatches().info.isSendDispatch);
}

TEST_F(GuildDispatch, MembersSupplyItUntilItIsFullOrOver) {
  beginVisit();
  dispatches().slots[1].guage = 60;
  dispatches().slots[1].accumulateCount = 4;
  enter(PopupType::GUILD_POPUP_SUPPLY);
  pass(2);
  picture("supplies");
  EXPECT_TRUE(shows("60 / 100"));
  tap("btn_Change");
  tap("btn_ok");
  pass(2);
  picture("supplies_given");
  EXPECT_TRUE(shows("75 / 100")) << "the fifth brings a bonus";
  EXPECT_TRUE(sees({"my", text::of("str_dispatch_supply_bonus", 5)}));
  dispatches().slots[1].guage = 100;
  NetworkProcess::Send_CG_GUILD_DISPATCH_REWARD_INFO();
  waitFor("100 / 100");
  tap("btn_Change");
  EXPECT_TRUE(shows("@str_dispatch_support_max"));
  servers().clock.set(servers().clock.now() + 5 * hour);
  NetworkProcess::Send_CG_SERVER_TIME();
  waitFor("@str_dispatch_time_out_toast");
  pass(1);
  EXPECT_EQ(popups(), 0);
}

TEST_F(GuildDispatch, AGiftThatComesTooLateShowsHowMuchThereIs) {
  beginVisit();
  dispatches().slots[1].guage = 90;
  enter(PopupType::GUILD_POPUP_SUPPLY);
  tap("btn_Change");
  dispatches().slots[1].guage = 100;  // another member's
  tap("btn_ok");
  waitFor("100 / 100");
}

TEST_F(GuildDispatch, AnOpenListKeepsTheVisitsDayAndSeesItsEnd) {
  const auto pass = [this](int64_t time) {
    servers().clock.set(time);
    TimeManager::SetUTCStandard(time);
    Playing::pass(1);
  };
  enter(PopupType::GUILD_POPUP_DISPATCH);
  tap({"btn_normal_Dispatch", "@dispatch_area_harbour"});
  tap("Btn/btn_ok");
  tap("btn_ok");
  Playing::pass(1);
  const std::string told = textOf("label_Visiting Time");
  const GUILD_DISPATCH_INFO visit = dispatches().info;
  pass(visit.startTime - hour);
  EXPECT_EQ(textOf("label_Visiting Time"), told) << "it is today now";
  EXPECT_TRUE(shows("@dispatch_sent"));
  pass(visit.startTime + 1);
  picture("dispatch_there");
  EXPECT_EQ(textOf("label_Visiting Time"), told);
  EXPECT_TRUE(shows("@dispatch_under_way"));
  pass(visit.endTime - 60);
  waitUntil([] { return GuildManager::instance().GuildDispatchInfo->isReward; });
  pass(visit.endTime + 1);
  picture("dispatch_over");
  EXPECT_TRUE(sees({"btn_normal_Dispatch", "@dispatch_area_forest"}));
}

TEST_F(GuildDispatch, ARewardThatNobodyTakesComesByMail) {
  beginVisit();
  dispatches().slots[1].guage = 90;
  enter(PopupType::GUILD_POPUP_SUPPLY);
  tap("btn_Change");
  tap("btn_ok");
  pass(1);
  const size_t before = mails();
  dispatches().info.endTime = servers().clock.now() + 5;
  pass(3);
  EXPECT_EQ(mails(), before);
  pass(5);
  ASSERT_EQ(mails(), before + 1);
  const int64_t usual =
      tables().GetGuildDispatchReward(dispatches().slots[1].dispatchId)->reward.reward_iteminfo_value;
  EXPECT_EQ(player().state<servers::Mailbox>().mails.back().itemValue, 2 * usual) << "for a full bar";
}

TEST_F(GuildDispatch, EachVisitNeedsItsOwnSupplies) {
  beginVisit();
  GUILD_DISPATCH_REWARD_INFO& harbour = dispatches().slots[1];
  harbour.guage = 100;
  harbour.accumulateCount = 10;
  dispatches().info.changeDispatchCount = 5;
  dispatches().info.endTime = servers().clock.now() + 2;
  pass(4);
  servers().clock.set(servers().clock.now() + day);
  pass(2);
  beginVisit();
  ++harbour.round;
  enter(PopupType::GUILD_POPUP_SUPPLY);
  tap("btn_Change");
  tap("btn_ok");
  pass(2);
  EXPECT_TRUE(shows("10 / 100"));
  EXPECT_EQ(dispatches().info.changeDispatchCount, 0) << "of the new day";
}

TEST_F(GuildDispatch, HelpForAnotherGuildDoesNotCount) {
  beginVisit();
  player().state<servers::DispatchParts>().all[1] = {
      .guildSeq = own().seq + 1, .index = 2, .round = dispatches().slots[1].round, .count = 3};
  load();
  NetworkProcess::Send_CG_GUILD_DISPATCH_USER_INFO();
  pass(0.5);
  EXPECT_EQ(dispatches::ownPart(), nullptr);
  const size_t before = mails();
  dispatches().info.endTime = servers().clock.now() + 2;
  pass(4);
  EXPECT_EQ(mails(), before);
}

TEST_F(GuildDispatch, ItsRewardIsShown) {
  P_GC_GUILD_DISPATCH_REWARD told;
  told.reward = {Define::ITEM_TYPE::ITEM_TYPE_GOLD, 0, 5000};
  told.masterRewardInfo[2] = {Define::ITEM_TYPE::ITEM_TYPE_GUILD_DISPATCH_CHANGE_COIN, 2, 3};
  open({.popupType = PopupType::GUILD_POPUP_DISPATCH_REWARD, .arg = told});
  picture("dispatch_reward");
  EXPECT_TRUE(shows("5,000"));
  EXPECT_TRUE(sees("Coin_03"));
  EXPECT_FALSE(sees("Coin_01"));
  back();
  told.masterRewardInfo = {};
  open({.popupType = PopupType::GUILD_POPUP_DISPATCH_REWARD, .arg = told});
  EXPECT_FALSE(sees("Add Reward"));
}

struct GuildShop : GuildLife {};

TEST_F(GuildShop, SellsBuffsAndItems) {
  enter(PopupType::GUILD_POPUP_SHOP);
  picture("guild_shop");
  const int64_t before = inventory().GetGuildCoinCount();
  tap("btn_info");
  picture("guild_shop_help");
  back();  // closes only the help
  tap({"btn_purchase_buff", "@guild_buff_gold"});
  tap("btn_ok");
  pass(0.5);
  picture("guild_shop_bought");
  EXPECT_TRUE(shows(text::of("guildshop_buy_success", "Golden Week")) && shows("@guildshop_buff_use"));
  tap("btn_ok");
  EXPECT_LT(inventory().GetGuildCoinCount(), before);
  EXPECT_TRUE(sees({"btn_apply", "@guild_buff_gold"}));
  const size_t mailsBefore = mails();
  tap("btn_tab_item_off");
  picture("guild_shop_items");
  tap("btn_purchase_normal");
  picture("guild_shop_question");
  EXPECT_TRUE(shows("Price: Guild Token x10"));
  tap("btn_ok");
  pass(0.5);
  picture("guild_shop_mailed");
  EXPECT_TRUE(shows("@guildshop_buy_success"));
  tap("btn_ok");
  EXPECT_EQ(mails(), mailsBefore + 1);
}

TEST_F(GuildShop, AsksAnewWhenAnAdminHasChangedThePrice) {
  own().skins = {1, 2};
  own().skin = 2;
  enter(PopupType::GUILD_POPUP_SHOP);
  const int64_t before = inventory().GetGuildCoinCount();
  tap({"btn_purchase_buff", "@guild_buff_gold"});
  own().skin = 1;
  tap("btn_ok");
  pass(1);
  picture("guild_shop_asks_anew");
  EXPECT_TRUE(shows("@question_changed"));
  EXPECT_EQ(inventory().GetGuildCoinCount(), before);
  const std::string full =
      std::to_string(data::firstWhere(tables()._guildShopInfoBuffList, [](const auto& row) {
                       return row.nameStringIndex.view() == "guild_buff_gold";
                     })->useItemValue);
  EXPECT_TRUE(sees({"btn_purchase_buff", full})) << "also after a no";
  tap("btn_ok");
  pass(0.5);
  EXPECT_LT(inventory().GetGuildCoinCount(), before);
}

TEST_F(GuildShop, ARefusalCostsNothing) {
  enter(PopupType::GUILD_POPUP_SHOP);
  const int64_t before = inventory().GetGuildCoinCount();
  servers().refuse<P_CG_BUY_GUILD_SHOP>(PACKET_ERROR_CODE::ERROR_BUY_GUILD_SHOP);
  tap({"btn_purchase_buff", "@guild_buff_gold"});
  tap("btn_ok");
  pass(0.5);
  picture("guild_shop_refused");
  EXPECT_EQ(inventory().GetGuildCoinCount(), before);
}

TEST_F(GuildShop, APriceThatCannotBeConfirmedIsNotPaid) {
  enter(PopupType::GUILD_POPUP_SHOP);
  servers().replace("/guild/GuildInfo", [](const servers::WebRequest&) { return servers::failure(-1); });
  tap({"btn_purchase_buff", "@guild_buff_gold"});
  tap("btn_ok");
  pass(0.5);
  picture("guild_shop_no_price");
  EXPECT_TRUE(shows("@nothing_paid"));
  EXPECT_TRUE(servers().heard<P_CG_BUY_GUILD_SHOP>().empty());
}

TEST_F(GuildShop, SellsNothingForTooFewTokens) {
  servers::pay(player(), Define::ITEM_TYPE::ITEM_TYPE_CRAFT, inventory().GetGuildCoinCount(),
               Define::GUILD_COIN_ITEMINFO_ID);
  inventory().UpdateOtherItem(
      servers::countedItem(player(), Define::ITEM_TYPE::ITEM_TYPE_CRAFT, Define::GUILD_COIN_ITEMINFO_ID));
  enter(PopupType::GUILD_POPUP_SHOP);
  tap({"btn_purchase_buff", "@guild_buff_gold"});
  EXPECT_TRUE(shows("@toast_non_guildshopcoin"));
  EXPECT_TRUE(servers().heard<P_CG_BUY_GUILD_SHOP>().empty());
}

TEST_F(GuildShop, ALostConnectionBuysNothingTwice) {
  enter(PopupType::GUILD_POPUP_SHOP);
  servers().delay<P_CG_BUY_GUILD_SHOP>(servers::Servers::forever);
  tap({"btn_purchase_buff", "@guild_buff_gold"});
  tap("btn_ok");
  pass(0.5);
  servers().cut();
  waitFor(connectionLost);
  picture("guild_shop_cut");
  tap("btn_ok");
  servers().restore();
  pass(3);
  EXPECT_EQ(servers().heard<P_CG_BUY_GUILD_SHOP>().size(), 1u);
}

struct GuildMissions : GuildLife {};

TEST_F(GuildMissions, AFinishedOnePaysOnce) {
  servers::countMission(player(), Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD);
  enter(PopupType::MISSION_GUILD);
  picture("guild_missions");
  tap("tab_daily");
  picture("guild_missions_daily");
  tap("btn_guide");
  picture("guild_missions_guide");
  back();
  const size_t before = mails();
  servers().refuse<P_CG_REWARD_USER_MISSION>(PACKET_ERROR_CODE::ERROR_RECEIVE_MISSION_REWARD);
  tap("btn_on/background");
  pass(0.5);
  EXPECT_TRUE(sees("btn_on")) << "what was refused is not taken";
  servers().restore();
  servers().delay<P_CG_REWARD_USER_MISSION>(1);
  tap("btn_on/background");
  picture("guild_mission_paid");
  if (canTap("btn_on/background")) tap("btn_on/background");
  pass(1.5);
  EXPECT_EQ(mails(), before + 1);
  EXPECT_FALSE(sees("btn_on"));
}

TEST_F(GuildMissions, ASecondTapOnAClaimDoesNotReachTheNextOne) {
  servers::countMission(player(), Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD);
  enter(PopupType::MISSION_GUILD);
  tap("tab_daily");
  tapTwiceQuickly(*this, "btn_on/background");
  pass(1);
  EXPECT_FALSE(sees("btn_on"));
  EXPECT_EQ(scene(), SCENE_LOBBY) << "the next one leads to its match";
}

TEST_F(GuildMissions, ANewMembersButtonsMarkNoRewardThatHasToWait) {
  load();
  const MissionManager& missions = missionManager();
  const auto marked = [&] { return missions.GetRewardPossibleGuildMissionCount(true, true, true); };
  const auto all = missions.GetMissionList(Define::USER_MISSION_TYPE::MT_PERSONAL_GUILD);
  const auto ofToday =
      std::ranges::find(all, Define::USER_MISSION_TYPE::MT_WEEKDAY, &MissionInfo::mission_type);
  ASSERT_NE(ofToday, all.end());
  const int32_t others = marked();
  missionManager().AddOrUpdateUserMissionInfo(USER_MISSION_INFO{.mission_type = (*ofToday)->mission_type,
                                                                .mission_seq = (*ofToday)->mission_seq,
                                                                .cval = (*ofToday)->complete.value},
                                              -1);
  EXPECT_EQ(marked(), others + 1);
  GuildManager::instance()._ownerInfo->join_time = now() - 6 * day;
  EXPECT_EQ(marked(), others);
}

TEST_F(GuildMissions, TheWeeksOnesTellTheirTimeAndLeadToTheirMatch) {
  enter(PopupType::MISSION_GUILD);
  tap("tab_week");
  picture("guild_missions_weekly");
  const std::string left = textOf("tab_week/on/lb_time");
  missionManager().guild_mission_weekly_endtime += day;
  missionManager().changed();
  EXPECT_NE(textOf("tab_week/on/lb_time"), left) << "the next week's have come";
  tap("btn_go/background");
  pass(1);
  picture("guild_mission_way");
  EXPECT_EQ(scene(), SCENE_CHANNEL);
}

TEST_F(GuildMissions, ANewDaysOnesTakeThePlaceOfYesterdays) {
  enter(PopupType::MISSION_GUILD);
  tap("tab_daily");
  servers().clock.set(servers().clock.today() + day - 1);
  TimeManager::SetUTCStandard(servers().clock.now());
  pass(15);
  picture("guild_missions_of_the_new_day");
  EXPECT_TRUE(sees("btn_go"));
}

struct GuildRankings : GuildLife {};

TEST_F(GuildRankings, ShowTheOwnGuildAndFindOthers) {
  enter(PopupType::GUILD_RANKING);
  pass(0.5);
  picture("guild_ranking");
  EXPECT_TRUE(sees({"myInfo", "DiceOwls"}));
  tap("btn_myrank");
  picture("guild_ranking_near");
  tap({"ScrollViewOwnerNear/btn_detail_info", "LuckySeven"});
  pass(0.5);
  picture("guild_ranking_details");
  EXPECT_EQ(popups(), 2);
  back();
  tap("btn_allrank");
  tap("btn_search_rank");
  type("Input", "VelvetPaw");
  tap("btn_search");
  pass(0.5);
  picture("guild_ranking_found");
  EXPECT_TRUE(sees({"search/pivot", "VelvetPaw"}));
  type("Input", "Nobody");
  tap("btn_search");
  pass(0.5);
  EXPECT_TRUE(shows("@GUILD_SEARCH_NONE"));
  EXPECT_FALSE(sees("search/pivot"));
}

TEST_F(GuildRankings, TheWeeksRewardsAndResult) {
  load();
  GuildManager::instance().SendGuildSchedule();
  pass(0.3);
  open(PopupType::GUILD_RANKING_REWARD_VIEW);
  picture("guild_week_rewards");
  const GuildManager& guild = GuildManager::instance();
  const RANK_REWARD_GUILD_INFO* const tier = guild.GetRankRewardGuildInfo(*guild._ownerGuildInfo);
  ASSERT_TRUE(tier);
  EXPECT_EQ(textOf(the("my_reward").parent()->find("title/label")), text::of(tier->rankStringIndex.view()));
  back();
  P_GC_USE_RANK_REWARD_GUILD paid;
  for (size_t i = 0; i < paid.userMailInfo_rank.size(); ++i) {
    const auto seq = static_cast<int64_t>(i) + 1;
    paid.userMailInfo_rank[i] = {
        .seq = seq, .itemType = Define::ITEM_TYPE::ITEM_TYPE_GOLD, .itemValue = 1000 * seq};
  }
  paid.commonCoin = 70;
  open({.popupType = PopupType::GUILD_RANKING_REWARD_RESULT, .arg = paid});
  picture("guild_week_result");
  EXPECT_TRUE(shows("@guild_shared_coin")) << "the master sees it first";
  EXPECT_FALSE(shows("3,000"));
  EXPECT_FALSE(sees("reward_guild4"));
}

struct GuildRaidRankings : GuildLife {
  void enterSeason() {
    load();
    schedules().UserGuildRaidSchedule.season = 2;
    servers().replace("/guild/GuildRaidGuildRankList", [](const servers::WebRequest& request) {
      boost::json::array ranked;
      for (const auto& guild : servers::guilds(request.servers).all()) {
        boost::json::object one = guild->describe();
        one["raidRank"] = std::ssize(ranked) + 1;
        one["raidPoint"] = 1000 / (std::ssize(ranked) + 1);
        ranked.push_back(std::move(one));
      }
      return servers::success({{"myRank", 1}, {"myScore", 1000}, {"lstUserInfo", ranked}});
    });
  }
};

TEST_F(GuildRaidRankings, ShowGuildsPlayersRewardsAndTheBestGuild) {
  enterSeason();
  servers::bookRaid(player(), 10'000'000);
  open(PopupType::GUILD_RAID_RANKING);
  pass(0.5);
  picture("raid_ranking_guilds");
  EXPECT_TRUE(sees({"myInfo", "DiceOwls"}));
  tap("btn_myrank");
  tap("btn_personal");
  picture("raid_ranking_players");
  EXPECT_TRUE(sees({"myInfo", player().userInfo.nickName.str()}));
  EXPECT_TRUE(sees({"myInfo", "DiceOwls"}));
  tap({"btn_detail_info", "RosyMaple9"});
  pass(1);
  picture("raid_ranking_profile");
  EXPECT_EQ(popups(), 2);
  back();
  tap("tab/btn_guild");
  tap({"btn_detail_info", "SixSails"});
  pass(0.5);
  picture("raid_ranking_guild");
  EXPECT_EQ(popups(), 2);
  back();
  back();
  open(PopupType::GUILD_RAID_RANKING_REWARD);
  picture("raid_rewards");
  tap("guild_reward_2set/item_1/item");
  pass(0.3);
  picture("raid_reward_item");
  EXPECT_EQ(popups(), 2) << "what it is";
  back();
  pass(0.3);
  EXPECT_TRUE(sees("my_reward"));
  tap("btn_raid_personal");
  picture("raid_rewards_players");
  back();
  open(PopupType::GUILD_RAID_BEST_GUILD_INFO);
  pass(0.5);
  picture("raid_heroes");
  EXPECT_TRUE(sees("first"));
  EXPECT_TRUE(sees({"guild_info", servers::guilds(servers()).all()[0]->name}));
}

TEST_F(GuildRaidRankings, APlayersPointsReachTheTierThatNamesThem) {
  enterSeason();
  const auto tiers = tables().GetGuildRaidScoreRankInfoList(2);
  auto& byPoints = edit(*tiers.back());
  byPoints.minRank = byPoints.maxRank = 0;
  byPoints.rateValue = 20 * util::scorePerRaidPoint;
  GuildUserInfo& self = GuildManager::instance()._lstGuildRaidRankUserInfo.emplace_back();
  self.account_seq = player().id;
  self.raidRank = 400;
  for (const auto& [points, isReached] : {std::pair{19, false}, {20, true}}) {
    self.raidPoint = points;
    open(PopupType::GUILD_RAID_RANKING_REWARD);
    tap("btn_raid_personal");
    EXPECT_EQ(sees("my_reward"), isReached) << points;
    back();
  }
}

TEST_F(GuildRaidRankings, AGuildFarBelowHasNoMedal) {
  enterSeason();
  auto& byPoints = edit(*tables().GetGuildRaidGuildRankInfoList(1).back());
  byPoints.minRank = byPoints.maxRank = 0;
  byPoints.rateValue = 10'000;
  servers().replace("/guild/GuildRaidGuildRankList", [this](const servers::WebRequest&) {
    boost::json::object far = own().describe();
    far["guildname"] = "[FF0000]Far\nAway";
    far["raidRank"] = 400;
    far["raidPoint"] = 300'000'000;
    return servers::success({{"myRank", 400}, {"myScore", 300'000'000}, {"lstUserInfo", {far}}});
  });
  open(PopupType::GUILD_RAID_RANKING);
  pass(0.5);
  picture("raid_ranking_far");
  EXPECT_EQ(textOf("name/label_guildname"), "Far Away");
  EXPECT_FALSE(the("grade/Texture").get<widget::Texture>()->texture());
  back();
  open(PopupType::GUILD_RAID_RANKING_REWARD);
  picture("raid_rewards_far");
  EXPECT_THAT(textOf(the("best_guild/my_reward").parent()->find("title/rank/label_num")),
              testing::HasSubstr("100%"));
  back();
  GuildInfo unplaced = *GuildManager::instance()._ownerGuildInfo;
  unplaced.raidRank = 0;
  open({.popupType = PopupType::GUILD_INFO, .arg = GuildInfoArg{unplaced, true}});
  picture("raid_guild_unplaced");
  EXPECT_EQ(textOf("rank/label_rank"), "-");
}

TEST_F(GuildRaidRankings, AResultHasOnlyWhatWasPaid) {
  P_GC_GUILD_RAID_REWARD paid;
  paid.season = 1;
  paid.guildRank = 1;
  paid.damageRank = 5000;
  paid.guildScore = paid.damageScore = 250'000'000;
  USER_MAIL_INFO& gold = paid.userMailInfoGuildRank[0];
  gold.seq = 1;
  gold.itemType = Define::ITEM_TYPE::ITEM_TYPE_GOLD;
  gold.itemValue = 1000;
  open({.popupType = PopupType::GUILD_RAID_RANKING_REWARD_RESULT, .arg = paid});
  picture("raid_result_guild");
  EXPECT_FALSE(sees("best_shot"));
  back();
  paid.userMailInfoDamageRank = paid.userMailInfoGuildRank;
  open({.popupType = PopupType::GUILD_RAID_RANKING_REWARD_RESULT, .arg = paid});
  picture("raid_result");
  EXPECT_TRUE(sees("best_shot/normal")) << "no tier goes by this rank";
}

struct GuildStamps : GuildLife {};

TEST_F(GuildStamps, TheirRewardsAreExplained) {
  enter(PopupType::GUILD_STAMP_REWARD);
  picture("guild_stamps");
  EXPECT_TRUE(shows("yesterday: 6. That is step 1"));
}

struct GuildTickets : GuildLife {};

TEST_F(GuildTickets, BuyMoreMatches) {
  enter(PopupType::CHARGE_GUILD_TICKET);
  picture("guild_ticket");
  const int64_t diamonds = global().WalletInfo.cash_value;
  const int32_t matches = holdings().userGuildInfo.guildPlayCount;
  tap("btn_buy");
  pass(0.5);
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(servers().heard<P_CG_BUY_GUILD_PLAY_COUNT>().size(), 1u);
  EXPECT_GT(holdings().userGuildInfo.guildPlayCount, matches);
  EXPECT_LT(global().WalletInfo.cash_value, diamonds);
}

struct GuildMenu : GuildLife {
  // On a wide screen the window reaches down to the edge.
  void tapAboveTheWindow() { tapAt({700, engine::Screen::height() - 5.0f}); }
};

TEST_F(GuildMenu, LeadsToRankingsTeamsAndLentItems) {
  go(SCENE_GUILD_AGIT);
  pass(1);
  EXPECT_TRUE(sees("btn_guild_guild_wars/new"));
  enter(PopupType::GUILD_POPUP_WIDGET);
  picture("guild_menu");
  tap("btn_guild_ranking");
  pass(0.5);
  EXPECT_TRUE(shows("@guild_ranking_title"));
  back();
  tap("btn_guild_day");
  picture("guild_menu_times");
  back();
  EXPECT_TRUE(sees("btn_raid_support_item/new"));
  tap("btn_preset_setting");
  picture("guild_menu_teams");
  tapAboveTheWindow();
  tap("btn_ok");
  picture("guild_menu_team_filled");
  tap("btn_setting_close");
  pass(0.5);
  EXPECT_EQ(servers().heard<P_CG_GUILD_RAID_EQUIP>().size(), 1u);
  EXPECT_FALSE(sees("preset_setting"));
  tap("btn_raid_support_item");
  pass(0.5);
  picture("guild_menu_lend");
  tap("GoodsSlot");
  picture("guild_menu_lend_goods");
  tap("list_right/PI");
  tap("btn_equip");
  pass(0.5);
  tap("btn_save");
  pass(1);
  picture("guild_menu_lent");
  EXPECT_GT(player().state<servers::RaidRecord>().lentGoods, 0);
  EXPECT_TRUE(GuildManager::instance().IsRaidSupportItemRegistered());
  EXPECT_FALSE(sees("btn_raid_support_item/new"));
  back();
  pass(0.5);
  EXPECT_FALSE(sees("btn_guild_guild_wars/new"));
}

TEST_F(GuildMenu, BackClosesAPanelFirstWhichKeepsWhatWasSetUp) {
  player().state<servers::RaidRecord>().teams[0] = servers::wornTeam(player());
  NetworkProcess::Send_CG_GUILD_RAID_USER_INFO();
  enter(PopupType::GUILD_POPUP_WIDGET);
  tap("btn_preset_setting");
  tap("SkillSlot_01");
  tap("list_left/PI");
  tap("btn_equip");
  pass(0.5);
  back();
  pass(0.5);
  EXPECT_EQ(servers().heard<P_CG_GUILD_RAID_EQUIP>().size(), 1u);
  EXPECT_FALSE(sees("preset_setting"));
  tap("btn_raid_support_item");
  tap("GoodsSlot");
  tap("list_right/PI");
  tap("btn_equip");
  pass(0.5);
  NetworkProcess::Send_CG_GUILD_RAID_EQUIP_INFO();
  pass(0.5);
  back();
  picture("guild_menu_not_lent");
  EXPECT_TRUE(shows("@helpitem_popup_01"));
  tap("btn_cancel");
  tap("btn_save");
  pass(1);
  EXPECT_GT(player().state<servers::RaidRecord>().lentGoods, 0) << "no news took the choice back";
  back();
  back();
  EXPECT_EQ(popups(), 0);
}

struct KoreanGuildLife : GuildLife {
  KoreanGuildLife() { language = "kr"; }
};

TEST_F(KoreanGuildLife, FitsItsPopups) {
  load();
  GuildManager::instance().SendGuildSchedule();
  beginVisit();
  for (const PopupType::Type popup :
       {PopupType::GUILD_POPUP_SHOP, PopupType::MISSION_GUILD, PopupType::GUILD_RANKING,
        PopupType::GUILD_STAMP_REWARD, PopupType::GUILD_POPUP_SUPPLY, PopupType::CHARGE_GUILD_TICKET,
        PopupType::GUILD_RANKING_REWARD_VIEW, PopupType::GUILD_RAID_RANKING,
        PopupType::GUILD_RAID_RANKING_REWARD, PopupType::GUILD_RAID_BEST_GUILD_INFO,
        PopupType::GUILD_POPUP_DISPATCH, PopupType::GUILD_DISPATCH_GUIDE, PopupType::GUILD_MISSION_GUIDE}) {
    enter(popup);
    picture("kr_" + std::to_string(popup));
    back();
  }
  enter(PopupType::GUILD_POPUP_SHOP);
  tap("btn_tab_item_off");
  picture("kr_shop_items");
  tap("btn_purchase_normal");
  picture("kr_shop_question");
  back();
  back();
  dispatches().info = {.commonCoinCount = 1500, .beforeRewardId = -1};
  enter(PopupType::GUILD_POPUP_DISPATCH);
  tap({"Btn_RewardChange", "@dispatch_area_harbour"});
  picture("kr_dispatch_change");
  back();
  tap({"btn_normal_Dispatch", "@dispatch_area_harbour"});
  picture("kr_dispatch_when");
  back();
  back();
  go(SCENE_CHANNEL);
  pass(1);
  picture("kr_channels");
  go(SCENE_GUILD_AGIT);
  pass(1);
  enter(PopupType::GUILD_POPUP_WIDGET);
  picture("kr_guild_menu");
  tap("btn_preset_setting");
  picture("kr_guild_menu_teams");
}

}  // namespace

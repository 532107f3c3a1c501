#include "net/messages/rankings.h"

#include "app/event_states.h"
#include "app/game_global.h"
#include "app/ladder_users.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_rank.h"
#include "data/tables/data_manager.h"
#include "engine/settings.h"
#include "items/owned/mailbox.h"
#include "items/player_display.h"
#include "match/entry/match_making.h"
#include "net/messages/errors.h"
#include "net/messages/matching.h"
#include "net/messages/mini_games.h"
#include "rules/event_times.h"
#include "servers/hardcore.h"
#include "servers/mailbox.h"
#include "servers/rankings.h"
#include "society/rankings/odd_season.h"
#include "society/rankings/ranking_args.h"
#include "society/rankings/ranking_rows.h"
#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"

namespace {

constexpr int64_t hour = TimeManager::HOUR_SEC, day = TimeManager::DAY_SEC, week = 7 * day;

struct Rankings : Playing {
  size_t mails() { return player().state<servers::Mailbox>().mails.size(); }
  void openRanking() {
    tap("btn_ranking");
    waitUntil([] { return PopupManager::GetPopupRoot(PopupType::RANK); });
  }
  // A text of the row with this mark.
  std::string marked(const char* mark, const char* label) { return textOf(the(mark).parent()->find(label)); }
  void later(int64_t seconds) {
    servers().clock.set(servers().clock.now() + seconds);
    restart();
  }
};

TEST_F(Rankings, ShowTheOwnRowAndLeadToTheOthers) {
  openRanking();
  pass(1);
  picture("ranking_top");
  tap("btn_my_rank");
  pass(1);
  const std::string me = player().userInfo.nickName.str();
  EXPECT_EQ(marked("my_ranking", "lb_name"), me);
  picture("ranking_my_place");
  tap("arrow_left");
  tap("btn_my_rank");
  pass(1);
  picture("ranking_masters");
  EXPECT_TRUE(sees("top_ranking/on/label_master"));
  EXPECT_EQ(marked("my_ranking", "lb_name"), me);
  tap("arrow_right");
  for (const char* tab : {"tab/best_blow", "tab/vey", "tab/hardcore"}) {
    tap(tab);
    pass(0.5);
    picture("ranking_" + std::string(tab).substr(4));
  }
  EXPECT_FALSE(sees("my_ranking")) << "has never played a hardcore match";
  servers::bookHardcore(player(), true, 3000);
  back();
  openRanking();
  pass(1);
  tap("tab/hardcore");
  pass(0.5);
  EXPECT_EQ(marked("my_ranking", "lb_name"), me);
  tap({"PI_IMG", servers().person(42).userInfo.nickName.str()});
  waitUntil([] { return PopupManager::GetPopupRoot(PopupType::USER_INFO); });
  waitFor(servers().person(42).userInfo.nickName.str());
  back();
  back();
  EXPECT_EQ(popups(), 0);
  EXPECT_GE(servers().heard<P_CG_REFRESH_LADDER_RANK_SCHEDULE>().size(), 3u);
}

TEST_F(Rankings, TheBestDamageShowsWhoHasMovedSinceTheLastRound) {
  later(week);
  pass(2);
  openRanking();
  pass(1);
  tap("tab/best_blow");
  pass(1);
  picture("ranking_damage_moved");
  EXPECT_TRUE(sees("Sprite_arrow"));
}

TEST_F(Rankings, ItsRewardsAndGuidesAreExplained) {
  openRanking();
  pass(1);
  tap("reward_info/btn_reward_view");
  picture("ranking_rewards");
  EXPECT_EQ(marked("genius/now", "lb_rank"), "31 - 100");
  tap("Honours");
  picture("ranking_honours");
  EXPECT_TRUE(sees("reward0/lb_name"));
  back();
  back();
  tap("info/btn_guide");
  picture("ranking_guide");
  EXPECT_TRUE(sees("guide_genius"));
  back();
  tap("tab/best_blow");
  tap("info/btn_guide");
  picture("ranking_damage_guide");
  EXPECT_TRUE(sees("guide_info_balloon"));
  tap("reward_info/btn_reward_view");
  picture("ranking_damage_rewards");
  EXPECT_EQ(marked("genius/now", "lb_rank"), "11 - 30");
}

TEST_F(Rankings, WhoIsNotAmongTheBestSeesWhatIsMissingToTheNextReward) {
  servers().replace([](servers::Player& account, const P_CG_USER_DAMAGE_LADDER_INFO&) {
    P_GC_USER_DAMAGE_LADDER_INFO reply;
    reply.info.season = 1;
    reply.info.maxDamage = 2'000'000;
    account.send(reply);
  });
  servers().replace("/friend/GetDamageLadderRankList", [](const auto&) {
    return servers::success({{"myScore", 2'000'000}, {"lstUserInfo", boost::json::array()}});
  });
  openRanking();
  pass(1);
  tap("tab/best_blow");
  pass(0.5);
  picture("ranking_damage_unranked");
  EXPECT_TRUE(shows("Better prize: +3M"));
}

struct LadderBeginner : Rankings {
  LadderBeginner() { startsByItself = false; }
};

TEST_F(LadderBeginner, HasALadderOfTheirOwn) {
  player().record.ladderType = Define::LADDER_TYPE_NEWBIE;
  player().record.ladderPlayCount = 12;
  player().record.rewardLadderSeason = 0;
  player().record.rewardLadderRound = 4;
  start();
  openRanking();
  pass(1);
  picture("ranking_newbie");
  EXPECT_TRUE(sees("new_Top30") && shows("CalmDuke3"));
  tap("reward_info/btn_reward_view");
  picture("ranking_newbie_rewards");
  back();
  tap("grade_info/btn_guide");
  picture("ranking_newbie_guide");
  back();
  tap("btn_match");
  waitUntil([this] { return scene() == SCENE_CHANNEL; });
}

TEST_F(LadderBeginner, SeesNoErrorWhileTheListIsOnItsWay) {
  player().record.ladderType = Define::LADDER_TYPE_NEWBIE;
  player().record.ladderPlayCount = 12;
  player().record.ladder_point = 0;
  player().record.rewardLadderSeason = 0;
  player().record.rewardLadderRound = 4;
  start();
  servers().delay("/friend/GetNewbieLadderRankList", 3);
  PopupManager::ShowPopupEx({.popupType = PopupType::RANK});
  pass(1);
  picture("ranking_newbie_loading");
  EXPECT_FALSE(shows("CalmDuke3") || sees("error_network"));
  waitFor("CalmDuke3");
  back();
  servers().replace("/friend/GetNewbieLadderRankList", [](const auto&) {
    return servers::success({{"peopleCount", 40}, {"myRank", 0}, {"lstUserInfo", boost::json::array()}});
  });
  openRanking();
  waitUntil([this] { return sees("error_network"); });
  picture("ranking_newbie_empty");
  EXPECT_EQ(textOf("rank/lb_rank"), "100%") << "without a point";
}

TEST_F(LadderBeginner, IsPlacedFirst) {
  player().record.ladderPlayCount = 3;
  start();
  openRanking();
  pass(1);
  picture("ranking_placement");
  EXPECT_TRUE(shows("3/5"));
}

// --- rewards

TEST_F(Rankings, ARoundIsPaidOnce) {
  const size_t before = mails();
  servers::countRankedMatch(player(), true);
  servers().clock.set(servers().clock.now() + week);
  servers::countRankedMatch(player(), true);
  restart();  // the last match went on over the round's end
  waitFor("Round 2 is over");
  picture("ranking_round_end");
  EXPECT_GT(mails(), before);
  const size_t paid = mails();
  tap("btn_ok");
  go(SCENE_SHOP);
  go(SCENE_LOBBY);
  pass(2);
  EXPECT_FALSE(shows("is over"));
  EXPECT_EQ(mails(), paid);
}

TEST_F(Rankings, ASeasonIsPaidOnceAlsoWhenTheConnectionBreaks) {
  constexpr int64_t pay = 555;
  servers().replace([this](servers::Player& account, const P_CG_USE_RANK_REWARD_LADDER&) {
    // It is paid, and the answer is lost.
    REWARD_ITEM_INFO reward;
    reward.reward_ItemType = Define::ITEM_TYPE::ITEM_TYPE_CASH;
    reward.reward_iteminfo_value = pay;
    servers::mail(account, reward);
    account.record.rewardLadderSeason = 1;
    account.record.rewardLadderRound = 5;
    account.record.ladderSeason = 2;
    account.record.ladderRound = 1;
    servers().cut();
  });
  later(5 * week);
  pass(2);
  servers().restore();
  restart();
  pass(3);
  EXPECT_FALSE(PopupManager::GetPopupRoot(PopupType::RANKING_SEASON_END));
  const auto& mails = player().state<servers::Mailbox>().mails;
  EXPECT_EQ(std::ranges::count(mails, pay, &USER_MAIL_INFO::itemValue), 1);
}

TEST_F(Rankings, TheEndsOfRoundsAndSeasonsAreToldByTheirLadder) {
  LadderResultArg end{.ladderType = Define::LADDER_TYPE_NORMAL,
                      .grade = 6,
                      .season = 1,
                      .round = 5,
                      .rank = 900,
                      .totalCount = 5200,
                      .ladderPoint = 1850};
  end.rewardItem[0].reward_ItemType = Define::ITEM_TYPE::ITEM_TYPE_CASH;
  end.rewardItem[0].reward_iteminfo_value = 300;
  open({.popupType = PopupType::RANKING_SEASON_END, .arg = end});
  picture("ranking_season_end");
  EXPECT_TRUE(shows("Gold 2"));
  tap("btn_ok");
  EXPECT_EQ(popups(), 0);

  struct Case {
    int64_t rank, total, points;
    const char* text;
  };
  for (const auto& [rank, total, points, text] : {Case{30, 40, 10, "No. 30"}, Case{31, 40, 10, "77.50%"},
                                                  Case{40, 40, 10, "100%"}, Case{0, 40, 10, "-"}}) {
    end.ladderType = Define::LADDER_TYPE_NEWBIE;
    end.rank = rank;
    end.totalCount = total;
    end.ladderPoint = points;
    open({.popupType = PopupType::LAST_SEASON_RANKING, .arg = end});
    EXPECT_EQ(textOf("rank_season/lb_rank"), text);
    back();
  }
  open({.popupType = PopupType::RANKING_SEASON_END, .arg = end});
  tap("btn_ok");
  pass(1);
  picture("ranking_invite");
  EXPECT_TRUE(shows(player().userInfo.nickName.str() + ", the big league"));
}

TEST_F(Rankings, ANewGradeIsToldAfterThePlacement) {
  P_GC_USER_GAME_RECORD record;
  record.usergamerecord = player().record;
  record.usergamerecord.ladderPlayCount = 4;
  player().send(record);
  pass(0.2);
  EXPECT_FALSE(ladderUsers()._isChangeLadderGrade);
  record.usergamerecord.ladderPlayCount = 5;
  record.usergamerecord.ladder_grade = 6;
  record.usergamerecord.ladder_point = 1850;
  player().record = record.usergamerecord;
  player().send(record);
  pass(0.2);
  EXPECT_TRUE(ladderUsers()._isChangeLadderGrade);
  go(SCENE_SHOP);
  go(SCENE_LOBBY);
  waitFor("You start as Gold");
  picture("ranking_placed");
  waitFor("You are Gold");
  pass(1);
  picture("ranking_new_grade");
  pass(4);
  EXPECT_FALSE(PopupManager::GetPopupRoot(PopupType::RANKING_GRADE_UP));
}

TEST_F(Rankings, TheBestDamagesEndIsToldByRankOrScore) {
  LadderResultArg end{
      .rankingType = LadderResultArg::BEST_DAMAGE, .season = 1, .rank = 7, .ladderPoint = 26'400'000};
  open({.popupType = PopupType::LAST_SEASON_RANKING, .arg = end});
  picture("ranking_damage_end");
  EXPECT_EQ(textOf("rank_season/lb_rank"), "7");
  back();
  end.rank = -1;
  end.ladderPoint = 6'000'000;
  open({.popupType = PopupType::LAST_SEASON_RANKING, .arg = end});
  EXPECT_EQ(textOf("rank_season/lb_rank"), "5M+");
}

TEST_F(Rankings, ADamageSeasonIsPaidOnce) {
  servers::countRankedMatch(player(), true);
  later(7 * week);
  waitFor("@raid_dmrank_reward");
  EXPECT_TRUE(sees("LOBBY_POPUP_LAST_RANKING/mail"));
  const size_t paid = mails();
  tap("btn_ok");
  restart();
  pass(3);
  EXPECT_FALSE(shows("Best damage"));
  EXPECT_EQ(mails(), paid);
}

struct KoreanRankings : Rankings {
  KoreanRankings() { language = "kr"; }
};

TEST_F(KoreanRankings, Fit) {
  openRanking();
  pass(1);
  picture("kr_ranking");
  tap("tab/best_blow");
  picture("kr_damage");
  tap("tab/hardcore");
  picture("kr_hardcore");
  back();
  for (const auto& [type, name] : {std::pair{PopupType::RANK_REWARD, "kr_rewards"},
                                   {PopupType::RANK_REWARD_HONOR, "kr_honours"},
                                   {PopupType::RANK_GUIDE, "kr_guide"},
                                   {PopupType::SEASON_ACHIEVEMENT, "kr_season"},
                                   {PopupType::LOBBY_GAMBLER_INFO, "kr_level"},
                                   {PopupType::ODDRANKING, "kr_odd"},
                                   {PopupType::ODDRANKING_INFO, "kr_odd_guide"},
                                   {PopupType::HALL_OF_FAME, "kr_hall"}}) {
    open(type);
    pass(1);
    picture(name);
    back();
    pass(0.5);
  }
}

// --- the gambler season

TEST_F(Rankings, TheSeasonHasALevelAndThreeRankings) {
  tap("btn_seson_lv");
  pass(0.5);
  picture("season_level");
  EXPECT_THAT(textOf("season_lv/title/table/lb_lv"), testing::StartsWith("Lv "));
  tap("btn_info");
  picture("season_level_guide");
  back();
  tap("btn_achievement");
  pass(1);
  picture("season_rankings");
  tap("btn_myrank_view");
  pass(0.5);
  EXPECT_EQ(marked("my_ranking", "lb_name"), player().userInfo.nickName.str());
  for (const std::string kind : {"level", "best", "vey"}) {
    tap("tab/" + kind);
    EXPECT_TRUE(sees("rank_list_my/" + kind)) << kind;
  }
  tap("btn_myrank_view");
  pass(0.5);
  picture("season_rankings_vey");
  const size_t asked = servers().heard("/friend/GetGamblerRankList").size();
  EXPECT_EQ(asked, 3u);
  back();
  tap("btn_achievement");
  pass(1);
  EXPECT_EQ(servers().heard("/friend/GetGamblerRankList").size(), asked);
  back();
  TimeManager::SetUTCStandard(now() + day);
  tap("btn_achievement");
  pass(1);
  EXPECT_EQ(servers().heard("/friend/GetGamblerRankList").size(), 2 * asked) << "the same hour, a day later";
  tap("btn_info");
  picture("season_guide");
}

// --- the odd ranking

TEST_F(Rankings, TheOddRankingOpensAlsoWhileItsRewardHangs) {
  for (int win = 0; win < 21; ++win) servers::countRankedMatch(player(), true);
  restart();
  pass(5);
  servers().delay<P_CG_ODD_RANK_REWARD>(servers::Servers::forever);
  later(5 * day + 2 * hour);
  pass(2);
  tap("menu_grid/btn_menu");
  tap("btn_oddranking");
  waitUntil([this] { return sees("my_ranking_frame"); }, 40);
}

TEST_F(Rankings, TheOddRankingShowsWhoIsPaidBestAndPaysOnce) {
  const auto openOdd = [this] {
    tap("menu_grid/btn_menu");
    tap("btn_oddranking");
    pass(1);
  };
  openOdd();
  picture("odd_waiting");
  EXPECT_TRUE(shows("You have no group yet"));
  back();
  back();
  servers::countRankedMatch(player(), false);
  restart();
  pass(5);
  openOdd();
  picture("odd_last");
  EXPECT_EQ(textOf({"lb_rank", player().userInfo.nickName.str()}), "30");
  EXPECT_FALSE(sees({"odd_ranking", player().userInfo.nickName.str()}));
  back();
  back();
  for (int win = 0; win < 21; ++win) servers::countRankedMatch(player(), true);
  openOdd();
  picture("odd_ranking");
  EXPECT_EQ(marked("my_ranking_frame", "lb_name"), player().userInfo.nickName.str());
  EXPECT_TRUE(sees({"odd_ranking", player().userInfo.nickName.str()})) << "the fifth is paid well";
  tap({"reward/bg_box", player().userInfo.nickName.str()});
  picture("odd_reward");
  back();
  tap("btn_reward");
  picture("odd_rewards");
  back();
  tap("btn_info");
  picture("odd_guide");
  back();
  back();
  back();

  const size_t before = mails();
  later(5 * day + 2 * hour);
  waitFor("Rank 5 is odd");
  pass(1);
  picture("odd_result");
  EXPECT_GT(mails(), before);
  EXPECT_EQ(mailbox().GetMaliAllLastSeq(), player().state<servers::Mailbox>().mails.back().seq);
  const size_t paid = mails();
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(marked("my_ranking_frame", "lb_name"), player().userInfo.nickName.str());
  back();
  openOdd();
  EXPECT_EQ(mails(), paid);
}

TEST_F(Rankings, TheOddRankingPaysWhereverThePlayerIs) {
  for (int win = 0; win < 21; ++win) servers::countRankedMatch(player(), true);
  later(5 * day + 2 * hour);
  go(SCENE_SHOP);
  waitFor("Rank 5 is odd", 65);
  EXPECT_THAT(servers().heard<P_CG_ODD_RANK_REWARD>(), testing::SizeIs(1));
}

TEST_F(Rankings, AnEvenRankIsPaidLessAndEachWeekBeginsAnew) {
  for (int win = 0; win < 22; ++win) servers::countRankedMatch(player(), true);
  servers().clock.set(servers().clock.now() + 5 * day + 2 * hour);
  servers::countRankedMatch(player(), true);  // too late for a better rank
  restart();
  waitFor("An even rank this time");
  pass(1);
  picture("odd_result_even");
  EXPECT_EQ(player().state<servers::Mailbox>().mails.back().itemValue, 500);
  later(2 * day);
  EXPECT_LT(oddSeason().UserOddRankingInfo.group, 0);
}

TEST_F(Rankings, ANewPlaceInTheOddRankingIsToldOnceInTheLobby) {
  const auto isTold = [this] { return bool(sees("ODDRANKING_POPUP_MEGAPHONE")); };
  const auto isOver = [&] { return !isTold(); };
  servers::countRankedMatch(player(), false);
  restart();
  waitUntil(isTold);
  waitUntil(isOver);
  EXPECT_FALSE(passUntil([this] { return bool(shows("You are in the odd ranking")); }, 6));
  for (int win = 0; win < 21; ++win) servers::countRankedMatch(player(), true);
  go(SCENE_SHOP);
  go(SCENE_LOBBY);
  waitUntil(isTold);
  pass(1.5);
  picture("odd_changed");
  EXPECT_EQ(textOf("ODDRANKING_CHANGED_ITEM_1/lb_rank"), "30");
  EXPECT_EQ(textOf("ODDRANKING_CHANGED_ITEM_2/lb_rank"), "5");
  EXPECT_TRUE(sees("good"));
  waitUntil(isOver);
  go(SCENE_SHOP);
  go(SCENE_LOBBY);
  EXPECT_FALSE(passUntil(isTold, 6)) << "nothing has changed since";

  for (int win = 0; win < 21; ++win) servers::countRankedMatch(player(), true);
  go(SCENE_SHOP);
  go(SCENE_LOBBY);
  waitUntil(isTold);
  open(PopupType::HALL_OF_FAME);
  pass(0.5);
  EXPECT_FALSE(isTold()) << "it would lie over the next window";
}

TEST_F(Rankings, ANewPlaceInTheOddRankingIsToldAgainIfTheTutorHasCoveredIt) {
  const auto isTold = [this] { return bool(sees("ODDRANKING_POPUP_MEGAPHONE")); };
  servers::countRankedMatch(player(), false);
  restart();
  waitUntil(isTold);
  engine::settings::remove("tutorial_lv2_guide");
  DataManager::get().LocalTutorialStates.clear();
  ASSERT_TRUE(SceneMessageEx::current()->ProcessTutorialLocal("tutorial_lv2_guide"));
  pass(1);
  EXPECT_FALSE(isTold());
  tap("TUTORIAL_DIALOGUE_GUIDE/main/TouchArea");
  go(SCENE_SHOP);
  go(SCENE_LOBBY);
  waitUntil(isTold);
}

TEST_F(Rankings, APlaceInTheLastOddRankingSaysNothingAboutThisOne) {
  for (int win = 0; win < 21; ++win) servers::countRankedMatch(player(), true);
  const auto isTold = [this] { return bool(sees("ODDRANKING_POPUP_MEGAPHONE")); };
  restart();
  waitUntil(isTold);
  servers().clock.set(servers().clock.now() + week);  // the player is away meanwhile
  for (int win = 0; win < 21; ++win) servers::countRankedMatch(player(), true);
  restart();
  pass(5);
  while (popups() > 0) {
    back();
    pass(0.5);
  }
  waitUntil(isTold);
}

// --- the hall of fame

TEST_F(Rankings, TheHallOfFameNamesTheWinners) {
  open(PopupType::HALL_OF_FAME);
  pass(1);
  picture("hall_of_fame");
  for (const auto& [cup, winner] : {std::pair("First Park Cup", 11), {"Summer Night Cup", 57}})
    EXPECT_EQ(textOf({"lb_id", cup}), servers().person(winner).userInfo.nickName.str());
  EXPECT_TRUE(shows("+300"));
}

TEST_F(Rankings, AFinalIsPlayedBackBehindALoadingScreen) {
  open(PopupType::HALL_OF_FAME);
  tap({"btn_replay", "Summer Night Cup"});
  waitUntil([this] { return scene() == SCENE_GAME; });
  picture("replay_loading");
  EXPECT_TRUE(sees("COMMON_LOADING"));
  waitFor("You are watching this match");
  picture("replay");
}

TEST_F(Rankings, ALateReplayLeadsNobodyAwayFromTheirSearch) {
  servers().delay<P_CG_TOURNAMENT_TOP_RECORD>(12);
  open(PopupType::HALL_OF_FAME);
  tap({"btn_replay", "Summer Night Cup"});
  waitUntil([this] { return canTap("Panel/btn_close"); });
  back();
  servers().delay<P_CG_AUTO_MATCH>(20);
  NetworkProcess::Send_CG_AUTO_MATCH(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2, 1);
  waitUntil([this] { return scene() == SCENE_GAME; }, 40);
  EXPECT_FALSE(global().isObserverMode);
}

TEST_F(Rankings, ARefusedReplayIsToldAndPaysNothingLater) {
  servers().refuse<P_CG_TOURNAMENT_TOP_RECORD>(PACKET_ERROR_CODE::ERROR_TOURNAMENT_WINNER);
  open(PopupType::HALL_OF_FAME);
  tap({"btn_replay", "Summer Night Cup"});
  pass(0.5);
  EXPECT_TRUE(shows("result could not be loaded"));
  EXPECT_EQ(tournaments().observeTournamentID, 0);
}

TEST_F(Rankings, AServiceThatFailsOrABrokenConnectionLeavesNothingLocked) {
  servers().replace("/friend/GetGeniusLadderRankList",
                    [](const auto&) { return servers::WebReply{.status = 500}; });
  tap("btn_ranking");
  pass(1);
  picture("ranking_failed");
  EXPECT_FALSE(global().IsLockPacket());
  while (popups() > 0) back();
  servers().restore();
  openRanking();
  pass(1);
  EXPECT_TRUE(shows("CalmDuke3"));
  servers().cut();
  waitFor("The connection was lost.", 20);
  EXPECT_TRUE(canTap("OK"));
}

TEST_F(Rankings, AHardcoreBracketMayHaveNoEnd) {
  for (const auto& [min, max, text] : {std::tuple{101, -1, "101+"}, {2, 100, "2 - 100"}, {1, 1, "1"}}) {
    HARDCORE_REWARD_DATA row;
    row.minRank = min;
    row.maxRank = max;
    EXPECT_EQ(bracketOf(row, false).text, text);
  }
}

TEST_F(Rankings, WhoeverIsPromisedAnHonourHasIt) {
  constexpr int32_t behindAll = 3000;
  const auto isPromised = [](const RANKER_HONOR_REWARD& row, std::string_view name) {
    return std::ranges::any_of(row.rankerRewardInfo,
                               [&](const auto& honour) { return honour.rewardName.view() == name; });
  };
  size_t count = 0;
  for (const RANKER_HONOR_REWARD& row : tables()._rankerHonorRewardEffect)
    for (const int32_t rank : {row.minRank, row.maxRank}) {
      SCOPED_TRACE(text::format("grade {0}, rank {1}", row.grade, rank));
      const int32_t reached = row.grade > 0 ? behindAll : rank;
      const bool hasLandmark =
          util::ChangeRankerLandMark("plain", Define::LADDER_TYPE_NORMAL, reached, false) != "plain";
      EXPECT_EQ(hasLandmark, isPromised(row, "honor_landmark"));
      EXPECT_EQ(!util::RankerFrameName(reached, row.grade).empty(), isPromised(row, "honor_frame"));
      ++count;
    }
  EXPECT_EQ(count, 10u);
}

}  // namespace

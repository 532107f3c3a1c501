#include "app/game_global.h"
#include "app/match_entry.h"
#include "app/war_restrictions.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "items/owned/mailbox.h"
#include "modes/war/interleague.h"
#include "modes/war/prizes.h"
#include "modes/war/war_news.h"
#include "modes/war/war_rewards.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/national_war.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

namespace {

struct War : Playing {
  servers::NationalWar& season() { return servers().state<servers::NationalWar>(); }
  const InterleagueManager& known() { return InterleagueManager::instance(); }
  void enter(int32_t state) {
    season().enter(state);
    pass(1);
  }

  void startMatch() {
    tap("btn_national_war_start");
    tap("btn_06");
    pass(0.5);
    picture("war_match_setting");
    tap("btn_start");
    waitUntil([this] { return scene() == SCENE_GAME && !servers().heard<P_CG_READY_OK>().empty(); }, 60);
  }
  // The other one, or the player, gives up.
  void endMatch(bool isWon) {
    const auto match = servers::HostedMatch::of(player());
    for (const auto& seat : match->seats())
      if ((seat.id == player().id) != isWon) return match->GiveUp(seat.id);
  }
};

struct SilentWar : War {
  SilentWar() { startsByItself = false; }
};

TEST_F(SilentWar, IsNotDeniedBeforeItIsKnown) {
  servers().replace("/middleware/war/get_war_info",
                    [](const servers::WebRequest&) { return servers::WebReply{.status = 500}; });
  start();
  go(SCENE_NATIONAL_WAR);
  pass(1);
  EXPECT_EQ(textOf("lb_notice"), text::of("loading"));
  EXPECT_FALSE(shows("@war_ranking_waiting"));
  go(SCENE_LOBBY);
  go(SCENE_NATIONAL_WAR_READY);
  pass(1);
  EXPECT_EQ(textOf("match_info/Timer"), text::of("loading"));
}

TEST_F(War, IsPreparedWithRestrictionsAndThenFought) {
  pass(1);
  picture("war_lobby_ready");
  EXPECT_TRUE(shows("The war is near"));
  tap("National_war/Root");
  pass(1.5);
  picture("war_ready");
  EXPECT_EQ(scene(), SCENE_NATIONAL_WAR_READY);
  tap("btn_Resrict");
  picture("war_restrictions");
  tap("No shields");
  tap("Short turns");
  tap("exite_option");
  picture("war_restrictions_chosen");
  EXPECT_EQ(textOf("extra_points/lb_count"), "5");
  tap("Apply");
  pass(0.5);
  picture("war_restricted");
  EXPECT_EQ(season().fighter(player()).restricts.restrict_3, 6);

  enter(war_state::start);
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  pass(1);
  picture("war_lobby_running");
  const int32_t before = season().wins[war_group::A];
  startMatch();
  EXPECT_EQ(global().RoomInfo.SkillInfo[0].war_skill_index, known().currentCardId());
  pass(8);
  picture("war_match");
  endMatch(true);
  EXPECT_EQ(season().wins[war_group::A], before + 1 + 5);
  pass(1.5);
  picture("war_banner");
  pass(4.5);
  picture("war_match_won");
  waitFor("@match_again", 40);
  pass(1);
  picture("war_match_result");
  back();
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 40);
  pass(3);
  picture("war_lobby_after_win");
  tap("National_war/Root");
  pass(1.5);
  picture("war_scores");
  EXPECT_EQ(textOf("war_result/top/count/lb_count"), "Wins: " + std::to_string(before + 6));
  EXPECT_EQ(textOf("my_rank/lb_score"), "Wins: 6");
}

TEST_F(War, AnnouncesAndPaysItsResultOnce) {
  auto& own = season().fighter(player());
  own.win = 40;
  own.lose = 1;  // the best of all
  enter(war_state::start);
  tap("National_war/Root");
  pass(1);
  tap("btn_reward_view");
  pass(0.3);
  picture("war_rewards_wins");
  EXPECT_TRUE(shows("20 wins or more"));
  tap("tab_rank");
  pass(0.3);
  picture("war_rewards_rank");
  back();
  tap("btn_guide");
  pass(0.3);
  picture("war_guide");
  EXPECT_TRUE(shows("The side with more wins"));
  back();
  const size_t gifts = player().state<servers::Mailbox>().mails.size();
  enter(war_state::open);
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  const size_t paid = gifts + 4;  // two for the rank, two for the wins
  EXPECT_EQ(player().state<servers::Mailbox>().mails.size(), paid);
  pass(1.5);
  picture("war_decided");
  waitFor("Wins: 40");
  pass(2);
  picture("war_result");
  EXPECT_EQ(textOf("reward_myteam/lb_wins"), "Wins: 40");
  EXPECT_EQ(textOf("reward_mybest/items/reward0/lb_count"), "200") << "for the first rank";
  EXPECT_EQ(textOf("reward_myteam/items/reward0/lb_count"), "80,000");
  restart();
  waitFor("Wins: 40");
  tap("btn_close");
  tap("National_war/Root");
  pass(4);
  picture("war_over");
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(player().state<servers::Mailbox>().mails.size(), paid);
}

TEST_F(War, EndsTheSearchForAnOpponentWithItsMatches) {
  enter(war_state::start);
  tap("btn_national_war_start");
  tap("btn_06");
  pass(0.5);
  servers().replace([](servers::Player&, const P_CG_AUTO_MATCH&) {});
  tap("btn_start");
  pass(1);
  enter(war_state::wait);
  picture("war_search_over");
  EXPECT_TRUE(shows("The matches are over."));
  waitUntil([this] { return popups() == 0; });
}

TEST_F(War, EndsNoMatchThatWasFound) {
  enter(war_state::start);
  tap("btn_national_war_start");
  tap("btn_06");
  pass(0.5);
  tap("btn_start");
  waitUntil([] { return matchEntry().isInGameReady(); });
  enter(war_state::wait);
  EXPECT_FALSE(shows("@war_matches_over"));
  waitUntil([this] { return scene() == SCENE_GAME; });
}

TEST_F(War, ClosesWhatPreparesForItsMatchesWithThem) {
  enter(war_state::start);
  tap("btn_national_war_start");
  tap("btn_06");
  pass(0.5);
  tap("btn_Resrict");
  enter(war_state::wait);
  EXPECT_TRUE(shows("The matches are over."));
  waitUntil([this] { return popups() == 0; });
}

TEST_F(War, BringsItsRewardToWhoIsInTheLobby) {
  season().fighter(player()).win = 40;
  enter(war_state::start);
  pass(2);
  const size_t before = player().state<servers::Mailbox>().mails.size();
  enter(war_state::open);
  pass(2);
  ASSERT_GT(player().state<servers::Mailbox>().mails.size(), before);
  EXPECT_EQ(mailbox().GetMaliAllLastSeq(), player().state<servers::Mailbox>().mails.back().seq);
}

TEST_F(War, ItsResultIsInPlaceAfterABriefLookAtTheScores) {
  enter(war_state::start);
  tap("National_war/Root");
  go(SCENE_LOBBY);
  enter(war_state::open);
  tap("National_war/Root");
  pass(3);
  picture("war_result_after_a_look");
  for (const char* side : {"war_result/top", "war_result/bottom"})
    EXPECT_EQ(the(side).position().x, 0) << side;
}

TEST_F(War, ItsBannerTellsWhoIsAheadAndThatItIsDecided) {
  InterleagueManager::instance()._warGroupRecord = {{war_group::A, 9}, {war_group::B, 4}};
  showWarBanner(false);
  waitUntil([this] { return sees("normal/count_left"); });
  pass(1);
  picture("war_standing");
  EXPECT_TRUE(sees("crown_left"));
  EXPECT_EQ(textOf("normal/count_left"), "9");
  EXPECT_EQ(textOf("normal/count_right"), "4");
  EXPECT_FALSE(sees("crown_right"));
  showWarBanner(true);
  pass(1);
  EXPECT_TRUE(shows("The war is decided!"));
  EXPECT_FALSE(sees("normal/count_left"));
  pass(4);
  InterleagueManager::instance()._warGroupRecord[1].win_count = 9;
  showWarBanner(true);
  pass(2);
  picture("war_tie_told");
  EXPECT_TRUE(shows("The war is decided!"));
  EXPECT_FALSE(sees("crown_left") || sees("crown_right")) << "a tie has no winner";
}

TEST_F(War, ItsBannerOverABoardTellsWhatHasChanged) {
  enter(war_state::start);
  startMatch();
  pass(3);
  showWarBanner(false);
  pass(1);
  EXPECT_TRUE(sees("normal/count_left"));
  showWarBanner(true);
  pass(1);
  picture("war_banner_over_a_board");
  EXPECT_TRUE(shows("The war is decided!"));
}

TEST_F(War, CountsItsLastMatches) {
  enter(war_state::start);
  startMatch();
  enter(war_state::wait);
  pass(150);
  EXPECT_EQ(season().state, war_state::wait);
  endMatch(true);
  waitUntil([this] { return season().state == war_state::open; }, 120);
  EXPECT_EQ(season().fighter(player()).win, 1);
  EXPECT_TRUE(std::ranges::any_of(player().state<servers::Mailbox>().mails,
                                  [](const auto& mail) { return mail.nickName.view() == "mail_contest"; }));
}

TEST_F(War, ATieCrownsNobody) {
  enter(war_state::start);
  season().wins = {1200, 1200};
  enter(war_state::open);
  waitUntil([this] { return sees("AnchorTop/pivot/result"); });
  pass(1);
  picture("war_tie_banner");
  EXPECT_FALSE(sees("crown_left") || sees("crown_right"));
  tap("National_war/Root");
  pass(3);
  picture("war_tie");
  EXPECT_FALSE(sees("war_result/top/crown") || sees("war_result/bottom/crown"));
}

TEST_F(War, ShowsTheCardsOfTheSide) {
  tap("National_war/Root");
  pass(1);
  tap("All cards");
  pass(0.3);
  picture("war_cards");
  EXPECT_EQ(the("skillcard_grid").childCount(), 3u);
  for (const war_skill_card& card : known()._warSkillCardInfo)
    EXPECT_TRUE(shows(text::of(tables()._itemSkillCardMap.find(known().cardId(card))->nameStrID.view())));
  back();
  tap("Change");
  pass(0.3);
  picture("war_card_change");
  back();
  tap("Anchor/decription/map");
  pass(0.3);
  picture("war_map");
  back();
  tap("btn_Resrict");
  tap("icon_info");
  pass(0.3);
  picture("war_restrict_guide");
}

TEST_F(War, ABattleOfTwoAgainstTwoIsToldInPoints) {
  season().mode = war_mode::FACTION_BATTLE;
  enter(war_state::ready);
  picture("war_battle_lobby");
  tap("National_war/Root");
  pass(1.5);
  picture("war_battle_ready");
  EXPECT_FALSE(sees("btn_Resrict"));
  enter(war_state::start);
  pass(1);
  tap("National_war/Root");
  pass(1);
  picture("war_battle_scores");
  EXPECT_TRUE(shows("1187 points"));
  tap("btn_guide");
  pass(0.3);
  picture("war_battle_guide");
  EXPECT_TRUE(shows("The side with more points"));
  back();
  back();
  pass(1);
  startMatch();
  pass(8);
  picture("war_battle_match");
}

TEST_F(War, ARefusedChoiceOfRestrictionsStaysOpen) {
  tap("National_war/Root");
  pass(1);
  tap("btn_Resrict");
  tap("No thieves");
  for (const servers::WebReply& reply : {servers::failure(1), servers::WebReply{.status = 500}}) {
    servers().replace("/middleware/war/war_restrict", [reply](const auto&) { return reply; });
    tap("Apply");
    pass(0.5);
    picture("war_refused");
    EXPECT_FALSE(shows("The restrictions could not be changed."));  // the toast would lie over the error
    tap("OK");
    waitFor("The restrictions could not be changed.");
    pass(4);
  }
  EXPECT_EQ(known()._warUserRestrictInfo.restrict_2, 0);
  servers().restore();
  tap("Apply");
  pass(0.5);
  EXPECT_EQ(known()._warUserRestrictInfo.restrict_2, 5);
  EXPECT_FALSE(sees("btn_Resrict/Label"));
}

TEST_F(War, WhoHearsNothingOfItsNextPartAsks) {
  constexpr double night = 8 * servers::hour;
  EXPECT_TRUE(shows("The war is near"));
  servers().clock.set(servers().clock.now() + int64_t(night));
  world().frame(night);
  pass(3);
  picture("war_after_a_night");
  EXPECT_FALSE(shows("00:00:00"));
}

TEST_F(War, NewsThatDoNotComeAreMissedAloud) {
  servers().replace("/middleware/war/get_war_info", [](const auto&) { return servers::failure(1); });
  enter(war_state::start);
  servers().restore();
  tap("OK");
  waitFor("The news of the war did not arrive.");
  picture("war_no_news");
  EXPECT_EQ(known()._warMode, war_mode::SINGLE_RESTRICT);  // what was known stays
}

TEST_F(War, ANewSeasonThatWasRefusedIsKnownAMinuteLater) {
  enter(war_state::eof - 1);
  servers().replace("/middleware/war/get_war_info", [](const auto&) { return servers::failure(1); });
  enter(war_state::eof);
  servers().restore();
  tap("OK");
  pass(70);
  EXPECT_EQ(known()._warSeasonInfo.season_id, season().season);
  EXPECT_EQ(popups(), 0);
}

TEST_F(War, ANewSeasonIsKnownSoonAlsoIfItsServiceLearnsOfItLate) {
  enter(war_state::final);
  pass(70);
  const std::string path = "/middleware/war/get_war_info";
  const auto usual = servers::WebAnswer::all().at(path);
  int32_t late = 1;
  servers().replace(path, [&](const servers::WebRequest& request) {
    season().season -= late;
    const auto reply = usual(request);
    season().season += std::exchange(late, 0);
    return reply;
  });
  enter(war_state::eof);
  pass(10);
  EXPECT_EQ(known()._warSeasonInfo.season_id, season().season);
}

// The war stands in the place of ranked matches until the first loss.
TEST_F(War, OnceLostRankedMatchesAreBack) {
  enter(war_state::start);
  go(SCENE_CHANNEL);
  pass(1);
  picture("war_channel");
  EXPECT_TRUE(sees("btn_06") && !sees("btn_03"));
  tap("btn_02");
  pass(0.3);
  picture("war_channel_practice");
  go(SCENE_LOBBY);
  pass(1);
  season().fighter(player()).lose = 1;
  enter(war_state::start);
  go(SCENE_CHANNEL);
  pass(1);
  picture("war_channel_lost");
  EXPECT_TRUE(sees("btn_03") && !sees("btn_06"));
}

struct WarOfANewcomer : War {
  WarOfANewcomer() { account = servers::AccountKind::newPlayer; }
};

TEST_F(WarOfANewcomer, LeavesThemTheirMatches) {
  enter(war_state::start);
  picture("war_newcomer_lobby");
  EXPECT_FALSE(sees("National_war/Root"));
  go(SCENE_CHANNEL);
  pass(1);
  picture("war_newcomer_channel");
  EXPECT_TRUE(sees("btn_03") && !sees("btn_06"));
}

struct WarOfAHoarder : War {
  WarOfAHoarder() { account = servers::AccountKind::hoarder; }
};

TEST_F(WarOfAHoarder, OpensItsScreens) {
  tap("National_war/Root");
  pass(1.5);
  picture("war_hoarder_ready");
  tap("All cards");
  pass(0.3);
  back();
  enter(war_state::start);
  tap("National_war/Root");
  pass(1);
  picture("war_hoarder_scores");
  tap("btn_reward_view");
  pass(0.3);
  back();
}

TEST_F(War, ShowsAsManyCardsAsTheSeasonHas) {
  tap("National_war/Root");
  pass(1);
  InterleagueManager& war = InterleagueManager::instance();
  for (const int32_t id : {3, 4, 6, 9}) war._warSkillCardInfo.push_back({id, 5000 + id * 1000, id});
  tap("All cards");
  pass(0.3);
  picture("war_seven_cards");
  EXPECT_EQ(the("skillcard_grid").childCount(), 7u);
  back();
  war._listSkillCardPlayCount = {
      {.group_id = war_group::A, .count = war._warSkillCardInfo[1].play_count + 1}};
  open({.popupType = PopupType::NATIONAL_WAR_SKILLCARD_INFO, .arg = true});
  picture("war_third_card");
  EXPECT_EQ(the("skillcard_grid").childCount(), 1u);
  EXPECT_TRUE(shows(
      text::of(tables()._itemSkillCardMap.find(war._warSkillCardInfo[2].skill_card_id)->nameStrID.view())));
  back();
  for (war_skill_card& card : war._warSkillCardInfo) card.skill_card_id = 3;  // for every step
  open({.popupType = PopupType::NATIONAL_WAR_SKILLCARD_INFO, .arg = true});
  picture("war_card_in_force");
  EXPECT_EQ(the("skillcard_grid").childCount(), 1u);
}

TEST_F(War, IsPreparedWithoutACard) {
  InterleagueManager::instance()._warSkillCardInfo.clear();
  tap("National_war/Root");
  pass(1.5);
  picture("war_no_card");
  EXPECT_TRUE(sees("national_skill"));
  EXPECT_FALSE(canTap("national_skill/skillcard"));
}

TEST_F(War, ARowTellsThePlayersOwnPrizes) {
  tap("National_war/Root");
  pass(1);
  InterleagueManager::instance()._warGroupRecord = {{war_group::A, 9}, {war_group::B, 4}};
  for (const bool isRank : {true, false}) {
    auto& row = engine::assets::instantiate(
                    "Prefab/GUI/NationalWar/NATIONAL_WAR_POPUP_MY_RANKING_REWARD_LIST", &the("match_info"))
                    ->getOrAdd<ITEM_national_war_popup_my_ranking_reward_list>();
    row.object().setPosition({0, -404, 0});
    if (isRank)
      row.InitializedRanking(2);
    else
      row.InitializedWinCount(12);
    pass(0.1);
    picture(isRank ? "war_own_rank" : "war_own_wins");
    EXPECT_TRUE(shows(isRank ? "No. 2" : "Wins: 12"));
    EXPECT_TRUE(shows(isRank ? "180" : "40,000"));  // the player's side is ahead
    EXPECT_FALSE(shows(isRank ? "200" : "80,000")) << "the prize of a better one";
    row.object().setActive(false);
  }
}

struct WarInKorean : War {
  WarInKorean() { language = "kr"; }
};

TEST_F(WarInKorean, FitsItsScreens) {
  tap("National_war/Root");
  pass(1.5);
  picture("war_kr_ready");
  tap("btn_Resrict");
  picture("war_kr_restrictions");
  back();
  for (const int32_t state : {war_state::start, war_state::wait, war_state::open}) {
    enter(state);
    go(SCENE_LOBBY);
    pass(4);
    tap("National_war/Root");
    pass(1);
    picture("war_kr_" + std::to_string(state));
  }
  tap("btn_reward_view");
  pass(0.3);
  picture("war_kr_rewards");
}

TEST_F(War, ALostConnectionWhileChoosingLeavesNothingLocked) {
  tap("National_war/Root");
  pass(1);
  tap("btn_Resrict");
  tap("No shields");
  servers().delay("/middleware/war/war_restrict", servers::Servers::forever);
  tap("Apply");
  servers().cut();
  waitFor("The connection was lost", 20);
  servers().restore();
  tap("OK");
  pass(3);
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  tap("btn_menu");
}

TEST_F(War, TheLeagueOfNationsIsAskedForByItsNumbers) {
  const auto periods = WebNetworkMgr::SendInterleagueInfo();
  const auto schedule = WebNetworkMgr::SendScheduleInterleagueInfo();
  const auto users = WebNetworkMgr::SendInterleagueUsersRanking(1, player().id, nation_code::GLOBAL);
  const auto nations = WebNetworkMgr::SendInterleagueNationRanking(1);
  waitUntil([&] { return periods.done() && schedule.done() && users.done() && nations.done(); });
  EXPECT_EQ(periods.value()->rep.info.at(0).id, 1);
  EXPECT_EQ(schedule.value()->rep.info.size(), 1u);
  EXPECT_EQ(users.value()->rep.users_ranking.at(1).rank, 2);
  EXPECT_EQ(users.value()->rep.my_ranking.account_seq, player().id);
  EXPECT_EQ(nations.value()->rep.nations_ranking.at(0).nation, nation_code::KR);
}

// Whoever waits for the season knows whether all of it has come; what has come is kept.
TEST_F(War, ASeasonThatComesInPartIsKeptInPart) {
  servers().replace("/middleware/war/get_war_record", [](const auto&) { return servers::failure(1); });
  season().matches[war_group::A] = 77;
  const auto all = InterleagueManager::SendWarWaitAll();
  waitUntil([&] { return all.done(); });
  EXPECT_FALSE(all.value());
  EXPECT_EQ(known().GetNationalWarMyGroupPlayCount(), 77);
}

}  // namespace

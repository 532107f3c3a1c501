// What the contests owe a player who does something else, and what they leave each other.
#include "app/bundle_change.h"
#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "app/match_entry.h"
#include "app/story_flow.h"
#include "app/tournament_state.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "engine/draw.h"
#include "engine/settings.h"
#include "items/owned/mailbox.h"
#include "match/core/story_match.h"
#include "match/entry/match_making.h"
#include "net/messages/arena.h"
#include "net/messages/final_tournament.h"
#include "net/messages/mail.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "net/messages/offers.h"
#include "net/messages/rankings.h"
#include "net/messages/shop.h"
#include "net/messages/story.h"
#include "platform/front/local_push.h"
#include "rules/alert_marks.h"
#include "rules/tournament_rules.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/national_war.h"
#include "servers/team_tag.h"
#include "servers/tournament_final.h"
#include "servers/tournament_league.h"
#include "servers/tournament_loadout.h"
#include "testing/match_end.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "testing/whole_start.h"
#include "tournament/shared/lobby_states.h"
#include "tournament/shared/test_loadouts.h"
#include "tournament/shared/test_result.h"
#include "tournament/team_tag/team_tag_state.h"
#include "ui/bundle_notice.h"
#include "ui/chat_window.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"
#include "widgets/listener.h"

namespace {

using servers::Cup;
using servers::Finals;
using servers::League;
using servers::TeamTag;

struct AllContests : Playing {
  Cup& cup() { return servers().state<Cup>(); }
  League& league() { return servers().state<League>(); }
  Finals& finals() { return servers().state<Finals>(); }
  TeamTag& teamTag() { return servers().state<TeamTag>(); }
  int64_t time() { return servers().clock.now(); }

  void moveCup(int64_t time) {
    cup().moveOn(time - servers().clock.now());
    pass(1);
  }
  void moveFinal(int64_t time) {
    finals().moveOn(time - servers().clock.now());
    pass(1);
  }
  void playFinal() {
    finals().begin();
    finals().finalists = {&servers().person(70), &player()};
    moveFinal(finals().times.timestampForRegistrationBegin + 10);
    waitFor("your loadouts aren't complete");
  }
  void invite() {
    P_GC_SUGGEST_GUEST offer;
    offer.pt = Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2;
    offer.mapID = 1;
    offer.hostID = servers().person(0).id;
    player().send(offer);
    pass(2);
  }
  void openCup() { tap("Anchor/tournament/Root"); }
  void confirmLeavingAfter(double seconds) {
    servers().replace([this, seconds](servers::Player& to, const P_CG_LEAVE_MATCH&) {
      P_GC_MATCHING_NOTICE notice;
      notice.cause = Define::MatchingNoticeCause::MNC_LEAVE_MATCH_SCENE;
      servers().clock.after(seconds, [&to, notice] { to.send(notice); });
    });
  }
  const char* const call = "Your tournament match begins!";
};

TEST_F(AllContests, LeaveEachOtherTheTimeForLoadouts) {
  league().begin(30);
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  go(SCENE_TOURNAMENT_LOBBY);
  pass(2);
  tap("Receipt_Button");
  pass(1);
  picture("contests_cup");
  EXPECT_TRUE(sees("btn_auto") && shows("Round 1"));
  back();
  pass(1);
  go(SCENE_FINAL_TOURNAMENT_READY);
  pass(1);
  picture("contests_final");
  EXPECT_TRUE(sees("btn_auto") && shows("Game 1"));
  back();
  pass(1);
  go(SCENE_LEAGUE_TOURNAMENT_LOBBY);
  pass(2);
  tap("Receipt_Button");
  pass(1);
  picture("contests_league");
  EXPECT_TRUE(sees("btn_auto") && shows("Early rounds"));
}

TEST_F(AllContests, CallAgainOverAWindowThatALateAnswerOpens) {
  cup().apply(player());
  moveCup(cup().info.timestampForRegistrationEnd + 2);
  moveCup(cup().info.timestampForStageBegin[3] + 20);
  waitFor(call);
  PopupManager::ShowPopupEx({.popupType = PopupType::MAIL});
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
}

TEST_F(AllContests, AreNotRefusedByWhoWasAboutToDoSomethingElse) {
  cup().apply(player());
  moveCup(cup().info.timestampForRegistrationEnd + 2);
  open(PopupType::MAIL);
  moveCup(cup().info.timestampForStageBegin[3] - 3);
  waitUntil([this] { return popups() == 2; });
  engine::Input::get().press(engine::Key::escape);
  pass(0.6);
  tapWithoutWaiting(*this, {5, 5});
  pass(1);
  EXPECT_TRUE(shows(call));
  tapAt({5, 5});
  back();
  pass(1);
  EXPECT_TRUE(shows(call)) << "only its buttons answer it";
}

TEST_F(AllContests, CallAFinalistInTheShop) {
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  go(SCENE_SHOP);
  moveFinal(finals().times.timestampForStageBegin[0] - 3);
  waitFor(call);
  picture("contests_shop_final");
  EXPECT_TRUE(shows("Time left: 01:"));
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
}

TEST_F(AllContests, AreNotCoveredByTheNoticeOfNewContent) {
  cup().apply(player());
  moveCup(cup().info.timestampForRegistrationBegin + 1);
  bundleChange()._isChangedBundle = true;
  bundleChange()._changeBundlePopupMsg = "New content!";
  ShowBundleChangePopup();
  pass(1);
  EXPECT_TRUE(shows("New content!"));
  moveCup(cup().info.timestampForStageBegin[3] + 5);
  waitFor(call);
  tap("btn_cancel");
  pass(1);
  EXPECT_FALSE(shows("New content!")) << "the player may still go there";
  moveCup(cup().info.timestampForStageEnd[0] + 5);
  tap("btn_ok");
  go(SCENE_SHOP);
  waitFor("New content!");
}

TEST_F(AllContests, HaveTheirButtonCoveredByNoOtherNews) {
  const auto isTold = [this] { return sees("GUILD_POPUP_MISSION_GUIDE"); };
  cup().apply(player());
  moveCup(cup().info.timestampForRegistrationEnd + 2);
  tellNews({.popupType = PopupType::GUILD_MISSION_GUIDE});
  waitUntil(isTold);
  moveCup(cup().info.timestampForStageBegin[3] + 5);
  waitFor(call);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  pass(3);
  EXPECT_FALSE(isTold());
  go(SCENE_LOBBY);
  waitUntil(isTold);
}

TEST_F(AllContests, HaveTheirButtonCoveredByNoLatePrizeOrOffer) {
  player().state<servers::Mailbox>().mails.clear();
  servers::mail(player(), {Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD_TICKET, 1, 1, {}, {}});
  restart();
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] - 4);
  servers().delay<P_CG_RECEIVE_MAIL>(10);
  tap("btn_message");
  tap("btn_reward");
  waitFor(call);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  P_GC_USER_POPUPSTORE offer;
  offer.popupstoreID = 2;
  player().send(offer);
  pass(10);
  EXPECT_TRUE(canTap("Match_Start_Button"));
  back();
  waitFor("Spin the ring");
}

TEST_F(AllContests, CallOnlyForAsLongAsTheMatchCanBeJoined) {
  cup().apply(player());
  while (popups() > 0) {
    back();
    pass(1);
  }
  moveCup(cup().info.timestampForStageBegin[3] + 5);
  waitFor(call);
  picture("contests_call_counts_down");
  EXPECT_TRUE(shows("Time left: 0"));
  moveCup(cup().info.timestampForStageBegin[3] + cup().info.timeForWaiting[3] + 1);
  pass(2);
  EXPECT_FALSE(shows(call));
}

TEST_F(AllContests, CallAgainAfterADialogThatTookTheCallsPlace) {
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  go(SCENE_SHOP);
  moveFinal(finals().times.timestampForStageBegin[0] + 5);
  waitFor(call);
  PopupManager::ShowPopupEx({.message = "Something else"});
  pass(2);
  EXPECT_FALSE(shows(call));
  tap("btn_ok");
  waitFor(call);
  tap("btn_cancel");
  pass(3);
  EXPECT_FALSE(shows(call)) << "it was answered";
}

TEST_F(AllContests, DoNotTellOfAPlaceThatIsLostMeanwhile) {
  const char* const news = "you are one of its players";
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] + 5);
  waitFor(call);
  tap("btn_cancel");
  go(SCENE_SHOP);
  go(SCENE_LOBBY);
  waitFor(news);
  tellAtOnce({.message = "Another contest calls"});
  pass(1);
  moveCup(cup().info.timestampForStageBegin[3] + cup().info.timeForWaiting[3] + 2);
  tap("btn_ok");
  waitFor("You did not come");
  tap("btn_ok");
  pass(2);
  EXPECT_FALSE(shows(news));
}

TEST_F(AllContests, CallAlsoWhileAServiceHangs) {
  playFinal();
  cup().apply(player());
  while (popups() > 0) {
    back();
    pass(1);
  }
  servers().delay("/middleware/war/get_war_info", servers::Servers::forever);
  InterleagueManager::SendWarInfo(web::locked);
  moveCup(cup().info.timestampForStageBegin[3] + 5);
  waitFor(call);
  tap("btn_cancel");
  pass(1);
  EXPECT_FALSE(canTap("btn_menu")) << "the answer is still awaited";
  moveFinal(finals().times.timestampForStageBegin[0] + 5);
  waitFor(call);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  EXPECT_TRUE(canTap("Match_Start_Button"));
}

TEST_F(AllContests, CallWhoSearchesForAnotherMatchAlsoIfTheServersAreSlowToEndThat) {
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] - 10);
  servers().replace([](servers::Player&, const P_CG_AUTO_MATCH&) {});
  confirmLeavingAfter(4);
  go(SCENE_CHANNEL);
  NetworkProcess::Send_CG_AUTO_MATCH(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE, 1);
  open(PopupType::COMMON_MATCH);
  waitFor(call, 20);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  tap("Match_Start_Button");
  pass(5);
  EXPECT_EQ(scene(), SCENE_TOURNAMENT_ROOM);
  EXPECT_EQ(servers().heard<P_CG_LEAVE_MATCH>().size(), 1u);
  EXPECT_EQ(matchEntry().stage, MatchEntry::Stage::searching) << "the cup's match is still awaited";
}

TEST_F(AllContests, KeepWhoseEarlierSearchTheServersEndMeanwhile) {
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] - 10);
  servers().replace([](servers::Player&, const P_CG_AUTO_MATCH&) {});
  confirmLeavingAfter(20);
  go(SCENE_CHANNEL);
  NetworkProcess::Send_CG_AUTO_MATCH(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE, 1);
  open(PopupType::COMMON_MATCH);
  waitFor(call, 20);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  tap("Match_Start_Button");
  pass(1);
  P_GC_MATCHING_NOTICE notice;
  notice.cause = Define::MatchingNoticeCause::MNC_START_FAILED;
  player().send(notice);
  pass(25);
  EXPECT_EQ(scene(), SCENE_TOURNAMENT_ROOM);
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(servers().heard<P_CG_AUTO_MATCH>().size(), 2u);
}

TEST_F(AllContests, LeadNobodyOutOfTheMatchThatTheyWereCalledToTwice) {
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] + 20);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  confirmLeavingAfter(14);
  moveFinal(finals().times.timestampForStageBegin[0] + 5);
  waitFor(call);
  tap("btn_ok");
  pass(1);
  waitFor(call, 15);
  tap("btn_ok");  // the servers are slow, so the player is asked again
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; }, 20);
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  pass(15);
  EXPECT_EQ(scene(), SCENE_GAME);
}

// One service hangs, and this has asked it.
struct Asker {
  const char* name;
  void (*prepare)(servers::Servers&);
  std::vector<sight::Thing> taps;
  int32_t scene = GameGlobal::SCENE::SCENE_LOBBY;
};
void PrintTo(const Asker& asker, std::ostream* out) { *out << asker.name; }

struct ContestsWhileAServiceHangs : AllContests, testing::WithParamInterface<Asker> {
  ContestsWhileAServiceHangs() { startsByItself = false; }
};

constexpr double forever = servers::Servers::forever;
template <class Request>
void hang(servers::Servers& servers) {
  servers.delay<Request>(forever);
}
const Asker askers[] = {
    {"Ranking", hang<P_CG_REFRESH_LADDER_RANK_SCHEDULE>, {"btn_ranking"}},
    {"Final",
     [](auto& servers) {
       auto& finals = servers.template state<Finals>();
       finals.begin();
       finals.moveOn(finals.times.timestampForStageBegin[0] + 5 - servers.clock.now());
       hang<P_CG_FINAL_TOURNAMENT_PLAYER_INFO>(servers);
     },
     {"Anchor/finaltournament/FINAL_TOURNAMENT_LOBBY_BUTTON/Root"}},
    {"WorldRun",
     [](auto& servers) { servers.delay("/friend/GetWorldRunRankList", forever); },
     {"btn_menu", "btn_worldrun"}},
    {"Arena",
     [](auto& servers) {
       auto& arena = servers.template state<servers::NationalWar>();
       arena.mode = war_mode::MATCHUP_ARENA;
       arena.enter(war_state::start);
       hang<P_CG_MATCHUP_ARENA_EQUIP_INFO>(servers);
     },
     {"btn_preset"},
     GameGlobal::SCENE::SCENE_MATCHUP_ARENA},
    {"Payment",
     [](auto& servers) { servers.template delay<P_CG_BUY_RECOMMEND_MALL>(20); },
     {{"btn_purchase", "75"}, "btn_ok"},
     GameGlobal::SCENE::SCENE_SHOP},
};
INSTANTIATE_TEST_SUITE_P(, ContestsWhileAServiceHangs, testing::ValuesIn(askers),
                         [](const auto& one) { return one.param.name; });

TEST_P(ContestsWhileAServiceHangs, CallAllTheSame) {
  GetParam().prepare(servers());
  start();
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] - 25);
  pass(8);  // the lobby tells its news
  while (popups() > 0) {
    back();
    pass(1);
  }
  Saved<std::string>("Shop").set("seen");
  if (scene() != GetParam().scene) {
    go(GetParam().scene);
    pass(1);
  }
  for (const Thing& button : GetParam().taps) tap(button);
  waitUntil([this] { return shows(call); }, 20);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
}

TEST_F(AllContests, TakeNoMessageAwayWithACall) {
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  go(SCENE_SHOP);
  PopupManager::ShowPopupEx({.message = "You have bought it"});
  pass(1);
  moveFinal(finals().times.timestampForStageBegin[0] + 5);
  waitFor(call);
  tap("btn_cancel");
  waitFor("You have bought it");
  tap("btn_ok");
  pass(3);
  EXPECT_EQ(popups(), 0) << "both were answered";
}

TEST_F(AllContests, WaitUntilALessonIsOver) {
  constexpr const char* lesson = "tutorial_newbie_guide_popup";
  engine::settings::remove(lesson);
  DataManager::get().LocalTutorialStates.erase(lesson);
  ASSERT_TRUE(SceneMessageEx::current()->ProcessTutorialLocal(lesson));
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] + 5);
  tellNews({.message = "Something new"});
  for (int words = 0; words < 3; ++words) {
    pass(1);
    tap("TUTORIAL_DIALOGUE_GUIDE/main/TouchArea");
  }
  pass(1);
  tap("btn_game_start");
  waitFor(call);
  tap("btn_cancel");
  waitFor("Something new");
}

TEST_F(AllContests, CallNobodyWhoseConnectionIsLost) {
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] - 3);
  servers().cut();
  waitFor("The connection was lost.");
  pass(5);
  EXPECT_FALSE(shows(call));
}

TEST_F(AllContests, WarnOfAnInvitationOnlyWhileItHolds) {
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] - 120);
  invite();
  tap("Join");
  waitFor("@Tournament_40");
  pass(31);
  EXPECT_EQ(popups(), 0);
}

TEST_F(AllContests, LetNobodyInviteWhoWaitsForTheTeamsGame) {
  teamTag().apply(player());
  pass(3);
  teamTag().moveTo(teamTag().day()._matchStartTime + 5);
  waitFor("Your team's match begins!");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
  invite();
  EXPECT_EQ(popups(), 0);
}

TEST_F(AllContests, RemindAgainAfterADialogThatTookTheRemindersPlace) {
  const char* const reminder =
      "Grand Final\nYou have a place in the tournament, but your loadouts aren't complete";
  playFinal();
  restart();
  waitFor(reminder);
  PopupManager::ShowPopupEx({.message = "Something else"});
  pass(1);
  EXPECT_FALSE(shows(reminder));
  tap("btn_ok");
  waitFor(reminder);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_READY; });
}

TEST_F(AllContests, EndTheSearchOfWhoTheyLeadAway) {
  const auto search = [this] {
    go(SCENE_CHANNEL);
    servers().replace([](servers::Player&, const P_CG_AUTO_MATCH&) {});
    NetworkProcess::Send_CG_AUTO_MATCH(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE, 1);
    open(PopupType::COMMON_MATCH);
  };
  league().begin(30);
  league().apply(player());
  pass(2);
  search();
  league().cancel();
  waitFor("The tournament has been cancelled");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  EXPECT_EQ(servers().heard<P_CG_LEAVE_MATCH>().size(), 1u) << "its match would begin in the lobby";
  search();
  playFinal();
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_READY; });
  EXPECT_EQ(servers().heard<P_CG_LEAVE_MATCH>().size(), 2u) << "its match would take them away";
}

TEST_F(AllContests, TellAllTheirNews) {
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] + Cup::joining + 1);
  waitFor("Park Cup\nYou did not come");
  league().begin(30);
  league().cancel();
  cup().cancel();
  tap("btn_ok");
  waitFor("League tournament\nThe tournament has been cancelled");
  tap("btn_ok");
  waitFor("Park Cup\nThe tournament has been cancelled");
  tap("btn_ok");
  cup().cancel();
  pass(2);
  EXPECT_EQ(popups(), 0) << "each is told once";
}

TEST_F(AllContests, TellAfterANewStartWhatWasDecidedMeanwhile) {
  cup().apply(player());
  league().begin(30);
  league().apply(player());
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  servers().cut();
  moveCup(cup().info.timestampForStageBegin[3] + Cup::joining + 1);
  league().moveOn(league().times.registerEnd + 1 - time());
  league().brackets.back().find(player())->who = &servers().person(90);  // all places were taken
  league().moveOn(league().times.matchBegin + 5 - time());
  moveFinal(finals().times.timestampForStageBegin[0] + Finals::joining + 1);
  restart();
  std::set<std::string> told;
  for (int i = 0; i < 3; ++i) {
    waitUntil([this] { return canTap("btn_ok"); }, 20);
    for (const char* news : {"Park Cup\nYour tournament match is decided. Your opponent wins.",
                             "League tournament\nThe tournament has begun. This time",
                             "Grand Final\nA game of the final was decided without you. Your score: 0 : 1"})
      if (shows(news)) told.insert(news);
    picture("contests_told_after_start_" + std::to_string(i));
    tap("btn_ok");
    pass(1);
  }
  EXPECT_EQ(told.size(), 3u);
  restart();
  pass(10);
  EXPECT_EQ(popups(), 0) << "each is told once";
}

TEST_F(AllContests, WarnAtTheStartIfAMatchHasComeNearMeanwhile) {
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] - util::longestMatch - 60);
  while (popups() > 0) {
    back();
    pass(1);
  }
  go(SCENE_CHANNEL);
  pass(1);
  tap("btn_03");
  pass(90);
  EXPECT_EQ(popups(), 1);
  tap("btn_start");
  pass(1);
  picture("contests_warned_at_start");
  EXPECT_TRUE(shows("Play anyway?\nIt begins in 19:"));
  tap("btn_ok");
  waitUntil([] { return bool(PopupManager::GetPopupRoot(PopupType::COMMON_MATCH)); });
}

TEST_F(AllContests, WarnOfAMatchOnlyAsLongAsItCanBeJoined) {
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] + 20);
  tap("btn_cancel");
  go(SCENE_CHANNEL);
  tap("btn_03");
  EXPECT_TRUE(shows("Play anyway?\nTime left: 01:"));
  pass(Cup::joining);
  waitFor("You did not come");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(popups(), 0);
}

TEST_F(AllContests, CallATeamsPlayerInTheShop) {
  teamTag().apply(player());
  pass(3);
  go(SCENE_SHOP);
  teamTag().moveTo(teamTag().day()._matchStartTime + 5);
  waitFor("Your team's match begins!");
  picture("contests_shop_team");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
}

TEST_F(AllContests, WarnBeforeEachOtherMatch) {
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  moveFinal(finals().times.timestampForStageBegin[0] - 100);
  go(SCENE_CHANNEL);
  pass(2);
  for (const char* button : {"chnnel_list/btn_01", "chnnel_list/btn_02", "btn_03"}) {
    SCOPED_TRACE(button);
    tap(button);
    pass(0.5);
    EXPECT_TRUE(shows("@Tournament_40"));
    tap("btn_cancel");
    pass(0.5);
    EXPECT_EQ(popups(), 0);
  }
  open(PopupType::OPTION);
  tap("gameInfoBtn");
  tap("btn_tutorial");
  EXPECT_TRUE(shows("@Tournament_40"));
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
}

TEST_F(AllContests, CallWhoWatchesAnotherMatch) {
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  moveCup(cup().info.timestampForStageBegin[3] + 120);
  moveFinal(finals().times.timestampForStageBegin[0] - 100);
  openCup();
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_MATCH; });
  pass(5);
  tap("btn_observer");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_GAME; });
  pass(10);
  moveFinal(finals().times.timestampForStageBegin[0] + 5);
  waitFor(call);
  picture("contests_final_calls_a_watcher");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
}

TEST_F(AllContests, TellWhoPlaysSomethingLongOfTheirOwnMatch) {
  const auto beforeTheRound = [this](int64_t seconds) {
    moveCup(cup().info.timestampForStageBegin[Cup::stages - 1] - seconds);
  };
  tournamentLobby()._isTournamentAnimation = true;  // the draw has been shown
  marksChanged()();
  cup().apply(player());
  beforeTheRound(util::longestMatch + 60);
  NetworkProcess::Send_CG_SINGLE_MATCH(Define::PLAY_TYPE::PLAY_TYPE_AI_2, 1, -1, 1);
  waitUntil([this] { return canTap("btn_roll"); }, 60);
  beforeTheRound(110);
  waitFor("Your tournament match begins in");
  picture("contests_near_in_a_match");
  beforeTheRound(-1);
  waitFor("@own_match_begins");
  pass(1.5);
  picture("contests_joinable_in_a_match");
  tap("btn_ok");
  pass(1);
  picture("contests_leaving_for_a_match");
  tap("btn_ok");
  waitFor(call, 30);
}

TEST_F(AllContests, WarnAgainAfterAStagesLongStory) {
  tournamentLobby()._isTournamentAnimation = true;
  marksChanged()();
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[Cup::stages - 1] - util::longestMatch - 30);
  while (popups() > 0) {
    back();
    pass(1);
  }
  storyFlow.Start(1, 1, false, false);
  pass(1);
  moveCup(cup().info.timestampForStageBegin[Cup::stages - 1] - util::longestMatch + 30);
  for (int i = 0; i < 200 && !shows("@Tournament_40"); ++i) {
    tapAt({640, 360});
    pass(0.5);
  }
  EXPECT_TRUE(shows("@Tournament_40"));
  picture("contests_near_after_a_story");
  EXPECT_TRUE(servers().heard<P_CG_STORYMODE_MATCH>().empty());
  tap("btn_cancel");
  pass(1);
  EXPECT_EQ(popups(), 0);
}

TEST_F(AllContests, CallWhoStaysOnAResult) {
  cup().apply(player());
  NetworkProcess::Send_CG_SINGLE_MATCH(Define::PLAY_TYPE::PLAY_TYPE_AI_2, 1, -1, 1);
  waitUntil([this] { return canTap("btn_roll"); }, 60);
  moveCup(cup().info.timestampForStageBegin[3] + 5);
  pass(10);
  EXPECT_FALSE(shows(call)) << "the match is played first";
  endMatch(*this, true);
  waitFor(call);
  picture("contests_call_on_a_result");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  pass(3);
  tap("Match_Start_Button");
  waitUntil([this] { return canTap("btn_roll"); }, 60);
}

TEST_F(AllContests, CallWhoIsToldAStagesEnd) {
  go(SCENE_STORYMODE);
  tap("PI_CUR/btn_start");
  waitUntil([this] { return canTap("btn_skip"); });
  tap("btn_skip");
  waitUntil([this] { return canTap("btn_roll"); }, 60);
  const auto match = servers::HostedMatch::of(player());
  cup().apply(player());
  match->GiveUp(match->seats()[1].id);
  waitFor("Tap to go on", 60);
  pass(1.5);
  tap("touch");
  waitFor("My purse is as empty");
  moveCup(cup().info.timestampForStageBegin[3] + 5);
  waitFor(call);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  pass(3);
  tap("Match_Start_Button");
  waitUntil([this] { return canTap("btn_roll"); }, 60);
  EXPECT_FALSE(gameState<StoryMatch>().isPlaying) << "the cup's match is none of the story's";
}

TEST_F(AllContests, CallWhoWatchesTheOwnTeam) {
  teamTag().apply(player());
  cup().apply(player());
  teamTag().moveTo(teamTag().day()._matchStartTime + 5);
  pass(3);
  auto& players = teamTag().groupOf(player())->players;
  std::swap(players[0], players[1]);
  waitFor("Your team's match begins!");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_GAME; }, 90);
  pass(10);
  ASSERT_TRUE(global().isTeamTagObserver);
  moveCup(cup().info.timestampForStageBegin[3] + 5);
  waitFor(call);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  pass(3);
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  pass(20);  // nothing of the team's game comes here
  EXPECT_FALSE(global().isTeamTagObserver);
}

TEST_F(AllContests, CallToEachMatchThoughTheyBeginAtOnce) {
  playFinal();
  cup().apply(player());
  while (popups() > 0) {
    back();
    pass(1);
  }
  global().chooseMatch(Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2, 1);
  global().hostRoom({});
  go(SCENE_ROOM);
  cup().moveOn(cup().info.timestampForStageBegin[3] + 5 - time());
  moveFinal(finals().times.timestampForStageBegin[0] + 5);
  waitFor(std::string("Grand Final\n") + call);
  tap("btn_cancel");
  waitFor(std::string("Park Cup\n") + call);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
}

TEST_F(AllContests, CallToAFinalsGameOnlyUntilItIsPlayed) {
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  finals().winners[0] = 2;
  tournaments().RefreshFinalTournamentInfos();
  moveFinal(finals().times.timestampForStageBegin[0] + 5);
  pass(5);
  EXPECT_FALSE(shows(call));
}

TEST_F(AllContests, TellAFinalistWhoWasElsewhereThatTheGameIsLost) {
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  go(SCENE_SHOP);
  moveFinal(finals().times.timestampForStageBegin[0] + 5);
  waitFor(call);
  tap("btn_cancel");
  moveFinal(finals().times.timestampForStageBegin[0] + Finals::joining + 1);
  waitFor("You did not come to your tournament match", 30);
  picture("contests_final_missed");
  tap("btn_ok");
  pass(30);
  EXPECT_EQ(popups(), 0) << "it is told once";
}

TEST_F(AllContests, TellAFinalistWhoPlayedSomethingElseThatTheGameIsLost) {
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  NetworkProcess::Send_CG_SINGLE_MATCH(Define::PLAY_TYPE::PLAY_TYPE_AI_2, 1, -1, 1);
  waitUntil([this] { return canTap("btn_roll"); }, 60);
  moveFinal(finals().times.timestampForStageBegin[0] + Finals::joining + 1);
  EXPECT_EQ(finals().winners[0], 1);
  servers::HostedMatch::of(player())->leave(player());
  confirmResult(*this);
  waitFor("You did not come to your tournament match", 30);
}

TEST_F(AllContests, CallATeamsPlayerToLaterGamesToo) {
  teamTag().apply(player());
  pass(3);
  go(SCENE_SHOP);
  teamTag().moveTo(teamTag().day()._matchStartTime + 5);
  waitFor("Your team's match begins!");
  tap("btn_cancel");
  TeamTag::Group& group = *teamTag().groupOf(player());
  group.players[0] = &servers().person(80);
  group.players[1] = &player();
  waitUntil([&] { return group.isPlaying; }, 90);
  pass(5);
  servers::HostedMatch::of(*group.players[0])->leave(*group.players[0]);
  waitFor("Your team's match begins!", 40);
}

TEST_F(AllContests, CallATeamsPlayerWhoseGroupIsToldLate) {
  for (const bool isFormedLate : {false, true}) {
    SCOPED_TRACE(isFormedLate);
    teamTag().moveTo(teamTag().day()._registStartTime + (isFormedLate ? TeamTag::dayLength : 0) + 10);
    pass(3);
    teamTag().apply(player());
    restart();
    pass(3);
    if (isFormedLate)
      servers().replace([](servers::Player& to, const P_CG_TEAM_TAG_TOURNAMENT_USER_INFO& request) {
        P_GC_TEAM_TAG_TOURNAMENT_USER_INFO reply;
        reply._flag = request._flag;
        reply._info._applyed = true;
        reply._info._groupId = -1;
        to.send(reply);
      });
    servers().refuse<P_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO>(
        PACKET_ERROR_CODE::ERROR_TEAM_TAG_TOURNAMENT_GROUP_INFO);
    teamTag().moveTo(teamTag().day()._matchStartTime + 5);
    pass(3);
    EXPECT_FALSE(shows("Your team's match begins!"));
    servers().restore();
    waitFor("Your team's match begins!", 30);
    tap("btn_cancel");
  }
}

TEST_F(AllContests, TellWhoHasAppliedThatTheTeamTagMatchIsCalledOff) {
  teamTag().apply(player());
  pass(3);
  NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_USER_INFO(0);
  go(SCENE_TEAM_TAG_READY);
  pass(1);
  teamTag().info._teamTagTournament._isCancel = true;
  teamTag().moveTo(time());
  waitFor("The tournament has been cancelled.");
  picture("contests_team_called_off");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(AllContests, CallWhoseEntryComesAfterTheTable) {
  cup().apply(player());
  servers().delay<P_CG_TOURNAMENT_PLAYER_INFO>(3);
  moveCup(cup().info.timestampForStageBegin[3] + 20);
  waitFor(call);
}

struct ContestsAfterALogin : AllContests {
  ContestsAfterALogin() {
    startsAsAWhole = true;
    startsByItself = false;
  }
};

TEST_F(ContestsAfterALogin, AreAskedForTheirTablesWhereverTheStageBegins) {
  cup().begin(Cup::registration + Cup::pause - 90);
  start();
  downloadAndPlay(*this);
  reachTheLobby(*this);
  go(SCENE_SHOP);
  const int64_t begin = cup().info.timestampForStageBegin[3];
  ASSERT_LT(time(), begin);
  pass(static_cast<double>(begin - time() - 1));
  const size_t before = servers().heard<P_CG_TOURNAMENT_MATCHTABLE_INFO>().size();
  pass(5);
  EXPECT_GT(servers().heard<P_CG_TOURNAMENT_MATCHTABLE_INFO>().size(), before);
}

TEST_F(AllContests, AskForATableOnlyNowAndThen) {
  league().begin(30);
  const auto asked = [this] {
    return servers().heard<P_CG_TOURNAMENT_MATCHTABLE_INFO>().size() +
           servers().heard<P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO>().size();
  };
  for (const int32_t scene : {SCENE_TOURNAMENT_MATCH, SCENE_LEAGUE_TOURNAMENT_MATCH}) {
    moveCup(cup().info.timestampForStageBegin[3] + 5);
    league().moveOn(league().times.stageBegin[2] + 5 - time());
    pass(1);
    go(scene);
    pass(1);
    const size_t before = asked();
    for (int i = 0; i < 2; ++i)  // as when something else asks for it, too
    {
      NetworkProcess::Send_CG_TOURNAMENT_PLAYER_INFO();
      NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_PLAYER_INFO();
    }
    pass(5);
    EXPECT_LT(asked(), before + 3) << scene;
  }
}

TEST_F(AllContests, ShowTheCupsButtonOnceItsRegistrationBegins) {
  cup().begin(-20);
  pass(1);
  EXPECT_FALSE(sees("Anchor/tournament/Root"));
  waitUntil([this] { return sees("Anchor/tournament/Root"); }, 30);
  waitFor("Apply now");
}

TEST_F(AllContests, HaveRoomForEachOthersButtons) {
  league().begin();
  finals().begin();
  waitFor("your loadouts aren't complete");
  tap("btn_cancel");
  moveCup(cup().info.timestampForRegistrationEnd + 2);
  waitUntil([this] { return sees("tournament_betting"); });
  for (const char* contest : {"tournament", "National_war", "leagueTournament", "finaltournament", "teamtag"})
    EXPECT_TRUE(sees(contest)) << contest;
  for (const int height : {576, 720, 960}) {
    engine::Screen::resize(1280, height);
    pass(2);
    latestLines().world("Otter: who is up for a match?");
    pass(0.5);
    picture("lobby_all_contests_" + std::to_string(height));
    const auto heightOf = [this](const char* part) { return sight::middleOf(the(part)).y; };
    EXPECT_GE(heightOf("Backgorund/band") - heightOf("tournament/TOURNAMENT_LOBBY_BUTTON/Root/name"), 28)
        << height;
    for (const auto& listener : the("LOBBY_UI_ROOT").allInChildren<widget::Listener>())
      if (!listener->click.empty() && sight::isSeen(listener->object()))
        EXPECT_EQ(sight::whyOutOfReach(listener->object()), "") << listener->object().path() << height;
  }
}

TEST_F(AllContests, TellWhoHasAppliedInVain) {
  cup().apply(player());
  moveCup(cup().info.timestampForRegistrationEnd + 1);
  cup().bracket.find(player())->who = &servers().person(90);  // all places were taken
  moveCup(cup().info.timestampForDoingMatchBegin + 5);
  waitFor("Park Cup\nThe tournament has begun. This time all places were taken.");
  tap("btn_ok");
  go(SCENE_SHOP);
  go(SCENE_LOBBY);
  pass(5);
  EXPECT_EQ(popups(), 0) << "it is told once";
}

TEST_F(AllContests, LeaveWhoHasLostAloneWithLaterLoadouts) {
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] + Cup::joining + 1);  // the player hasn't come
  ASSERT_TRUE(cup().bracket.find(player())->isOut);
  waitFor("You did not come to your tournament match");
  picture("contests_missed");
  tap("btn_ok");
  EXPECT_FALSE(reminderFacts().tournament) << "the device would call to the next match";
  moveCup(cup().info.timestampForStageEnd[2] + 10);
  pass(3);
  EXPECT_FALSE(shows("your loadouts aren't complete"));
  openCup();
  pass(3);
  EXPECT_EQ(scene(), SCENE_TOURNAMENT_MATCH);
}

TEST_F(AllContests, RemindWhoHasWonOfTheLastRoundsLoadouts) {
  go(SCENE_TOURNAMENT_LOBBY);
  pass(2);
  tap("Receipt_Button");
  pass(0.5);
  fillStages(*this, 2);
  tap("btn_ok");
  pass(1);
  back();
  moveCup(cup().info.timestampForRegistrationEnd + 1);
  auto& seat = *cup().bracket.find(player());
  moveCup(cup().info.timestampForStageEnd[2] - 5);
  seat.isOut = false;
  seat.stage = 2;
  while (popups() > 0) {
    back();
    pass(1);
  }
  servers().refuse<P_CG_USER_TOURNAMENT_EQUIP_INFO>(PACKET_ERROR_CODE::ERROR_TOURNAMENT_MATCHTABLE_IN_GROUP);
  pass(8);
  servers().restore();
  waitFor("your loadouts aren't complete", 20);
  picture("contests_reminded");
  tap("btn_ok");
  pass(1);
  picture("contests_last_rounds");
  EXPECT_TRUE(shows("Round 3") && sees("character/off")) << "nothing is set up for these";
  back();
  pass(1);
  EXPECT_TRUE(shows("Loadouts"));
}

TEST_F(AllContests, TellThatTheCupsRegistrationHasEnded) {
  go(SCENE_TOURNAMENT_LOBBY);
  pass(2);
  tap("Receipt_Button");
  pass(0.5);
  fillStages(*this, 2);
  servers().clock.set(cup().info.timestampForRegistrationEnd - 3);
  TimeManager::SetUTCStandard(servers().clock.now());
  waitFor("Registration is over.");
  picture("contests_late");
  EXPECT_FALSE(sees("btn_auto"));
}

TEST_F(AllContests, BringTheCupsRewardsAtOnce) {
  P_GC_TOURNAMENT_REWARD reward;
  reward.rewardMailInfo[0].seq = 99'999;
  reward.rewardMailInfo[0].limitTime = -1;
  player().send(reward);
  pass(0.5);
  EXPECT_NE(mailbox().GetMailDefault(99'999), nullptr);
}

TEST_F(AllContests, BringRewardsThatAreMailedLate) {
  cup().apply(player());
  moveCup(cup().info.timestampForRegistrationEnd + 2);
  moveCup(cup().info.timestampForShowResultBegin + 1);
  pass(3);
  servers::mail(player(), {Define::ITEM_TYPE::ITEM_TYPE_GOLD, 0, 100, {}, {}}, "mail_contest");
  pass(15);
  EXPECT_EQ(mailbox().GetMaliAllLastSeq(), player().state<servers::Mailbox>().mails.back().seq);
}

TEST_F(AllContests, TellWhoSearchesOnlyThatTheTournamentIsCalledOff) {
  league().begin(30);
  league().apply(player());
  league().apply(servers().signIn("somebody else"));
  league().moveOn(league().times.stageBegin[2] + 5 - time());
  waitFor(call);
  tap("btn_ok");
  tap("Match_Start_Button");
  pass(1);
  league().cancel();
  pass(3);
  EXPECT_TRUE(shows("League tournament\nThe tournament has been cancelled."));
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(AllContests, EndASearchWhenTheCupGetsOtherTimes) {
  cup().apply(player());
  cup().apply(servers().signIn("somebody else"));
  moveCup(cup().info.timestampForStageBegin[3] + 20);
  tap("btn_ok");
  tap("Match_Start_Button");
  pass(1);
  cup().moveOn(-60);
  waitFor("This part of the tournament is over");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  EXPECT_FALSE(servers().heard<P_CG_LEAVE_MATCH>().empty());
}

TEST_F(AllContests, LetACupsPlayerGoFromTheTeamsRoom) {
  teamTag().apply(player());
  cup().apply(player());
  teamTag().moveTo(teamTag().day()._matchStartTime + 5);
  waitFor("Your team's match begins!");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
  pass(3);
  moveCup(cup().info.timestampForStageBegin[3] + 5);
  waitFor(call);
  picture("contests_cup_calls_the_team");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  pass(TeamTag::waiting);
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  EXPECT_EQ(global().RoomInfo.playType, Define::PLAY_TYPE::PLAY_TYPE_TOURNAMENT_INDIVIDUAL);
}

TEST_F(AllContests, EndASearchForAnOtherOnesMatch) {
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  cup().apply(player());
  cup().apply(servers().signIn("somebody else"));
  moveCup(cup().info.timestampForStageBegin[3] + 20);
  tap("btn_ok");
  tap("Match_Start_Button");
  pass(1);
  moveFinal(finals().times.timestampForStageBegin[0] + 5);
  waitFor(call);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  EXPECT_EQ(servers().heard<P_CG_LEAVE_MATCH>().size(), 1u);
  pass(3);
  picture("contests_from_cup_to_final");
  EXPECT_EQ(scene(), SCENE_FINAL_TOURNAMENT_ROOM);
}

TEST_F(AllContests, CallAlsoWhoseEntriesWereRefused) {
  cup().apply(player());
  league().begin(30);
  league().apply(player());
  finals().begin();
  finals().finalists = {&servers().person(70), &player()};
  const auto refuse = [this]<class... Requests>() {
    (servers().refuse<Requests>(PACKET_ERROR_CODE::ERROR_TOURNAMENT_MATCHTABLE_IN_GROUP), ...);
  };
  refuse.operator()<P_CG_TOURNAMENT_PLAYER_INFO, P_CG_LEAGUE_TOURNAMENT_PLAYER_INFO,
                    P_CG_FINAL_TOURNAMENT_INFO, P_CG_FINAL_TOURNAMENT_PLAYER_INFO>();
  moveCup(cup().info.timestampForStageBegin[3] + 5);
  league().moveOn(league().times.stageBegin[2] + 5 - time());
  moveFinal(finals().times.timestampForStageBegin[0] + 5);
  pass(10);
  EXPECT_FALSE(shows(call));
  servers().restore();
  std::set<std::string> called;
  for (int i = 0; i < 3; ++i) {
    waitFor(call, 20);
    for (const char* contest : {"Park Cup", "League tournament", "Grand Final"})
      if (shows(std::string(contest) + "\n" + call)) called.insert(contest);
    tap("btn_cancel");
  }
  EXPECT_EQ(called.size(), 3u);
}

TEST_F(AllContests, CallWhoWaitsWhereOneAppliesAlsoIfTheEntryWasRefused) {
  go(SCENE_TOURNAMENT_LOBBY);
  pass(2);
  tap("Receipt_Button");
  pass(0.5);
  fillStages(*this, 2);
  tap("btn_ok");
  pass(2);
  servers().clock.set(cup().info.timestampForStageBegin[3] - 3);
  TimeManager::SetUTCStandard(time());
  servers().refuse<P_CG_TOURNAMENT_PLAYER_INFO>(PACKET_ERROR_CODE::ERROR_TOURNAMENT_MATCHTABLE_IN_GROUP);
  pass(10);
  servers().restore();
  waitFor(call, 20);
}

TEST_F(AllContests, CallAgainAfterTheMatchOfAnOtherOne) {
  playFinal();
  cup().apply(player());
  while (popups() > 0) {
    back();
    pass(1);
  }
  moveCup(cup().info.timestampForStageBegin[3] + 2);
  waitFor(std::string("Park Cup\n") + call);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  moveFinal(finals().times.timestampForStageBegin[0] + 2);
  waitFor(std::string("Grand Final\n") + call);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  pass(3);
  servers::HostedMatch::of(player())->leave(servers().person(70));
  confirmResult(*this);
  waitFor(std::string("Park Cup\n") + call, 20);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
}

TEST_F(AllContests, CallNobodyAwayFromAMatchThatIsFound) {
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] + 20);
  waitFor("Park Cup\nYour tournament match begins!");
  tap("btn_ok");
  tap("Match_Start_Button");
  moveFinal(finals().times.timestampForStageBegin[0] + 5);
  waitFor("Grand Final\nYour tournament match begins!");
  waitFor("Everybody is here!");
  pass(0.5);
  EXPECT_FALSE(shows(call)) << "it can't be answered any more";
  waitUntil([this] { return scene() == SCENE_GAME; });
  servers::HostedMatch::of(player())->leave(player());
  confirmResult(*this);
  waitFor("Grand Final\nYour tournament match begins!", 40);
}

TEST_F(AllContests, CallAgainWhenTheWayToTheMatchWasRefused) {
  const char* const teamsCall = "Your team's match begins!";
  teamTag().apply(player());
  pass(3);
  go(SCENE_SHOP);
  teamTag().moveTo(teamTag().day()._matchStartTime + 5);
  waitFor(teamsCall);
  servers().refuse<P_CG_TEAM_TAG_TOURNAMENT_USER_INFO>(PACKET_ERROR_CODE::ERROR_TEAM_TAG_TOURNAMENT_JOIN);
  tap("btn_ok");
  pass(3);
  EXPECT_FALSE(shows(teamsCall));
  open({.popupType = PopupType::OK, .message = "Nobody reads that."});
  servers().restore();
  waitFor(teamsCall, 20);
  pass(1);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TEAM_TAG_MATCH; });
}

TEST_F(AllContests, CallAgainWhomAnEarlierMatchTakesOutOfTheRoom) {
  cup().apply(player());
  servers().delay<P_CG_SINGLE_MATCH>(6);
  NetworkProcess::Send_CG_SINGLE_MATCH(Define::PLAY_TYPE::PLAY_TYPE_AI_2, 1, -1, 1);
  moveCup(cup().info.timestampForStageBegin[3] + 5);
  waitFor(call);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  waitUntil([this] { return scene() == SCENE_GAME; }, 20);
  pass(3);
  servers::HostedMatch::of(player())->leave(player());
  confirmResult(*this);
  waitFor(call, 20);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  pass(3);
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
}

struct UnstartedContests : AllContests {
  void beginInVain(int32_t room) {
    waitFor(call);
    tap("btn_ok");
    waitUntil([&] { return scene() == room; });
    tap("Match_Start_Button");
    waitUntil([this] { return scene() == SCENE_GAME; }, 30);
    pass(1);
    player().send(P_GC_GAME_END());
    waitFor("The match could not be started. Please try again.");
    pass(3);
    tap("btn_ok");
  }
};

TEST_F(UnstartedContests, LeaveTheirPlayerInTheWaitingRoom) {
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] + 5);
  beginInVain(SCENE_TOURNAMENT_ROOM);
  EXPECT_EQ(scene(), SCENE_TOURNAMENT_ROOM);
  EXPECT_TRUE(canTap("Match_Start_Button"));
}

TEST_F(UnstartedContests, TellWhoMissesThemAfterwards) {
  cup().apply(player());
  moveCup(cup().info.timestampForStageBegin[3] + 5);
  beginInVain(SCENE_TOURNAMENT_ROOM);
  go(SCENE_LOBBY);
  if (shows(call)) tap("btn_cancel");
  P_GC_TOURNAMENT_NOTICE_DEFAULT_WIN missed;
  missed.stage = Cup::stages;
  cup().bracket.find(player())->isOut = true;
  player().send(missed);
  waitFor("You did not come to your tournament match");
}

TEST_F(UnstartedContests, CallAFinalistAgain) {
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  moveFinal(finals().times.timestampForStageBegin[0] + 5);
  beginInVain(SCENE_FINAL_TOURNAMENT_ROOM);
  waitFor(call);
  picture("contests_called_again");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_FINAL_TOURNAMENT_ROOM; });
}

TEST_F(AllContests, TellAfterAMiniGameThatTheCupIsCalledOff) {
  cup().apply(player());
  moveCup(time());
  NetworkProcess::Send_CG_TOURNAMENT_PLAYER_INFO();
  pass(1);
  go(SCENE_MINIGAME_TAPTAP);
  pass(1);
  cup().cancel();
  pass(1);
  EXPECT_FALSE(shows("The tournament has been cancelled."));
  go(SCENE_LOBBY);
  waitFor("The tournament has been cancelled.");
}

TEST_F(AllContests, TellAFinalistAfterAMatchThatTheFinalIsCalledOff) {
  playFinal();
  while (popups() > 0) {
    back();
    pass(1);
  }
  NetworkProcess::Send_CG_SINGLE_MATCH(Define::PLAY_TYPE::PLAY_TYPE_AI_2, 1, -1, 1);
  waitUntil([this] { return canTap("btn_roll"); }, 60);
  finals().cancel();
  pass(1);
  servers::HostedMatch::of(player())->leave(player());
  confirmResult(*this);
  waitFor("Grand Final\nThe final has been cancelled.", 30);
}

TEST_F(AllContests, TakeALeagueThatIsAnnouncedAtMidnightForTheNewDays) {
  cup().end();
  const int64_t midnight = servers().clock.today() + servers::day;
  servers().clock.set(midnight - 13);
  TimeManager::SetUTCStandard(midnight - 13);
  pass(10);  // the other contests tell of themselves
  P_GC_LEAGUE_TOURNAMENT_INFO info;
  info.timestampForRegistrationBegin = 3600;
  info.timestampForShowResultEnd = 7200;
  player().send(info);
  pass(0.1);
  EXPECT_EQ(::league().timeInfo->registStartTime, midnight + 3600);
  info.timestampForShowResultEnd = servers::day;
  player().send(info);
  pass(0.1);
  EXPECT_EQ(::league().timeInfo->registStartTime, midnight - servers::day + 3600) << "it is still on";
}

TEST_F(AllContests, GoOnOverMidnightAlsoAfterALogin) {
  league().end();  // the stand-ins' own
  const int64_t midnight = servers().clock.today() + servers::day;
  P_GC_LEAGUE_TOURNAMENT_INFO info;
  info.timestampForRegistrationBegin = servers::day - 600;
  info.timestampForDoingMatchEnd = servers::day + 600;
  info.timestampForShowResultEnd = servers::day + 900;
  for (const bool goesOn : {true, false}) {
    const int64_t time = midnight + (goesOn ? 300 : 600);
    servers().clock.set(time);
    TimeManager::SetUTCStandard(time);
    player().send(info);
    pass(0.1);
    EXPECT_EQ(::league().timeInfo->registStartTime, midnight - 600 + (goesOn ? 0 : servers::day));
  }
}

}  // namespace

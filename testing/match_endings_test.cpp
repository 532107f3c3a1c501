// Does every kind of match end well, however it ends? Afterwards the player is back in the lobby, and owns what the
// servers say. And each search that is broken off is told, or begins again.
#include "app/interleague_manager.h"
#include "data/records/define.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "modes/arena/arena_loadout.h"
#include "net/messages/matching.h"
#include "servers/arena.h"
#include "servers/hardcore.h"
#include "servers/match/hosted_match.h"
#include "servers/match/rooms.h"
#include "servers/national_war.h"
#include "servers/stamps.h"
#include "testing/own_and_said.h"
#include "testing/sign_in.h"
#include "ui/popup_types.h"

namespace {

using Type = Define::PLAY_TYPE;

struct Kind {
  const char* name;
  int32_t playType;
  int war = -1;  // the mode that the season has to be in
  bool isHardcore = false;
};
const Kind kinds[] = {
    {"ranked", Type::PLAY_TYPE_GRADE_INDIVIDUAL_2},
    {"ranked_of_three", Type::PLAY_TYPE_GRADE_INDIVIDUAL_3},
    {"ranked_teams", Type::PLAY_TYPE_GRADE_TEAM_4},
    {"guild", Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_GUILD_MINOR},
    {"hardcore", Type::PLAY_TYPE_GRADE_INDIVIDUAL_2, -1, true},
    {"computer", Type::PLAY_TYPE_AI_2},
    {"three_computers", Type::PLAY_TYPE_AI_4},
    {"war", Type::PLAY_TYPE_NATIONAL_WAR_INDIVIDUAL, war_mode::SINGLE},
    {"war_of_factions", Type::PLAY_TYPE_NATIONAL_WAR_TEAM, war_mode::FACTION_BATTLE},
    {"restricted_war", Type::PLAY_TYPE_NATIONAL_WAR_RESTRICT_INDIVIDUAL, war_mode::SINGLE_RESTRICT},
    {"arena", Type::PLAY_TYPE_MATCHUP_ARENA_INDIVIDUAL, war_mode::MATCHUP_ARENA}};

enum class End { won, lost, lastRound, wonAfterRestart, lostAfterCut, wonAway, lostAway };
constexpr const char* endNames[] = {
    "won", "lost", "last_round", "won_after_restart", "lost_after_cut", "won_away", "lost_away"};

struct AnyMatch : Playing {
  AnyMatch() { logsIn = startsByItself = false; }

  void closeAll() {
    pass(4);
    for (int tries = 0; tries < 25 && popups() > 0; ++tries) {
      back();
      pass(1.5);
    }
  }
  void enterLobby(int war) {
    if (war >= 0) {
      auto& season = servers().state<servers::NationalWar>();
      season.mode = static_cast<decltype(season.mode)>(war);
      season.enter(war_state::start);
    }
    start();
    signInToTheLobby(*this);
    closeAll();
    if (war != war_mode::MATCHUP_ARENA) return;
    player().state<servers::ArenaLoadout>().info = arena::bestLoadout();
    go(SCENE_SHOP);
    go(SCENE_LOBBY);
    closeAll();  // where the game asks for it
  }
  engine::Ref<ingame_main> main() { return world().findComponent<ingame_main>(); }
  void awaitMatch() {
    waitUntil([this] { return main() && main()->_remainedCycle > 0; }, 90);
    pass(3);
  }
  void decide(bool isWon) {
    const auto match = servers::HostedMatch::of(player());
    for (const auto& seat : match->seats())
      if ((seat.id == player().id) != isWon) match->GiveUp(seat.id);
  }
  void finish(bool isWon) {
    if (canTap("@match_auto")) {
      tap("@match_auto");
      pass(1);
    }
    const auto match = servers::HostedMatch::of(player());
    waitUntil([&] { return match->waiting() == servers::HostedMatch::Waiting::roll; }, 60);
    decide(isWon);
    leaveResult();
  }
  void leaveResult() {
    const auto hasResult = [this] { return sees("btn_lobby") || shows("@match_tap_to_close"); };
    waitUntil([&] { return hasResult() || canTap("main/btn_exit"); }, 90);
    if (hasResult()) {
      pass(3);
      return back();
    }
    tap("main/btn_exit");
    pass(1);
    tap("btn_ok");  // the player is out, while others play on
  }
  void play(End end) {
    switch (end) {
      case End::won:
      case End::lost:
        return finish(end == End::won);
      case End::lastRound:
        main()->OnAutoPlay(true);
        waitUntil(
            [this] {
              world().time.scale = 20;
              return !main() || main()->_isGameEnd;
            },
            900);
        world().time.scale = 1;
        return leaveResult();
      case End::wonAfterRestart:
        restart();
        signIn(*this);
        awaitMatch();
        return finish(true);
      case End::lostAfterCut:
        servers().cut();
        waitFor(connectionLost, 20);
        tap("OK");
        awaitMatch();
        return finish(false);
      case End::wonAway:
      case End::lostAway:
        servers().cut();
        pass(1);
        decide(end == End::wonAway);
        restart();
        return signIn(*this);
    }
  }
  void returnToTheLobby() {
    const auto isOut = [this] {
      return scene() != SCENE_GAME && scene() != SCENE_LOGIN && global()._nextScene == 0 &&
             !global().IsLockPacket();
    };
    waitUntil([&] { return isOut() || canTap("main/btn_exit"); }, 90);
    if (!isOut()) {
      leaveResult();
      waitUntil(isOut, 90);
    }
    closeAll();
    if (scene() != SCENE_LOBBY) {
      go(SCENE_LOBBY);
      closeAll();
    }
    pass(6);
  }
};

struct EveryMatch : AnyMatch, testing::WithParamInterface<std::tuple<Kind, End>> {};
TEST_P(EveryMatch, EndsWell) {
  const auto& [kind, end] = GetParam();
  enterLobby(kind.war);
  if (kind.isHardcore) player().state<servers::HardcoreMode>().info.actived = true;
  go(SCENE_CHANNEL);
  NetworkProcess::Send_CG_AUTO_MATCH(kind.playType, 1, -1, -1, {}, 0, kind.isHardcore);
  open(PopupType::COMMON_MATCH);
  awaitMatch();
  play(end);
  returnToTheLobby();
  std::vector<std::string> differences = differencesFrom(player());
  std::erase_if(differences,
                [](const auto& one) { return one.starts_with("user.logintime"); });  // the first login's
  EXPECT_THAT(differences, testing::IsEmpty());
}
// Each kind with one of the endings; tools/compare-all plays all.
std::vector<std::tuple<Kind, End>> matches() {
  std::vector<std::tuple<Kind, End>> all;
  for (size_t kind = 0; kind < std::size(kinds); ++kind)
    for (size_t end = 0; end < std::size(endNames); ++end)
      if (std::getenv("PAVLEK_ALL") || end == kind % std::size(endNames))
        all.emplace_back(kinds[kind], End(end));
  return all;
}
INSTANTIATE_TEST_SUITE_P(Each, EveryMatch, testing::ValuesIn(matches()), [](const auto& one) {
  const std::string kind = std::get<Kind>(one.param).name;
  return kind + '_' + endNames[size_t(std::get<End>(one.param))];
});

// Where a search begins: the buttons that lead to the match's set-up.
struct Way {
  const char* name;
  SceneKind scene;
  const char* button;
  int war = -1;
  bool isSeries = false;  // one match after the other
};
const Way ways[] = {
    {"ranked", Playing::SCENE_CHANNEL, "btn_03"},
    {"ranked_series", Playing::SCENE_CHANNEL, "btn_03", -1, true},
    {"guild", Playing::SCENE_CHANNEL, "btn_04"},
    {"war", Playing::SCENE_CHANNEL, "btn_06", war_mode::SINGLE},
    {"war_series", Playing::SCENE_CHANNEL, "btn_06", war_mode::SINGLE, true},
    {"arena", Playing::SCENE_MATCHUP_ARENA, "btn_gamestart", war_mode::MATCHUP_ARENA},
    {"arena_series", Playing::SCENE_MATCHUP_ARENA, "btn_gamestart", war_mode::MATCHUP_ARENA, true}};

struct EverySearch : AnyMatch, testing::WithParamInterface<Way> {};
TEST_P(EverySearch, IsToldOrBeginsAgainWhenItBreaksOff) {
  const Way& way = GetParam();
  enterLobby(way.war);
  // Only members may play one match after the other.
  global().ownRecords().UserMembershipInfo = player().state<servers::Membership>().info = {
      .groupID = 1, .classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_SS};
  servers().replace([](servers::Player& who, const P_CG_AUTO_MATCH&) {
    P_GC_MATCHING_NOTICE notice;
    notice.cause = Define::MatchingNoticeCause::MNC_MATCHING_BREAKED;
    who.servers.clock.after(4, [&who, notice] { who.send(notice); });
  });
  go(way.scene);
  pass(1);
  tap(way.button);
  pass(1);
  if (way.isSeries) {
    tap("btn_auto_settiing");
    pass(0.7);
    tap("option5/on_off_bt");
    pass(0.3);
    tap("Ok_Button");
    pass(0.5);
  }
  ASSERT_EQ(global().IsAutoMatch(), way.isSeries);
  tap("btn_start");
  pass(2);
  const size_t asked = servers().heard<P_CG_AUTO_MATCH>().size();
  waitUntil(
      [&] { return shows("@r_MNC_MATCHING_BREAKED") || servers().heard<P_CG_AUTO_MATCH>().size() > asked; },
      40);
}
INSTANTIATE_TEST_SUITE_P(From, EverySearch, testing::ValuesIn(ways),
                         [](const auto& one) { return std::string(one.param.name); });

}  // namespace

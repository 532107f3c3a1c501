// An evening with the game, chapter by chapter (testing/evening.h). It is for tools/evening: too long for
// ./check, and what it comes across is tested in the features' own folders.
#include "testing/evening.h"

#include <fstream>

#include "app/content_records.h"
#include "app/game_global.h"
#include "data/records/define_types.h"
#include "data/records/war_constants.h"
#include "items/owned/inventory.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "servers/guild.h"
#include "servers/match/hosted_match.h"
#include "servers/national_war.h"
#include "servers/stamps.h"
#include "servers/team_tag.h"
#include "servers/tournament.h"
#include "testing/interruption.h"
#include "ui/popup_manager.h"

namespace {

using enum SceneFlow::SCENE::Type;

// The name serves as the test's name and begins the names of its pictures, so it must be unique
// and made of letters, digits and underscores. prepare is a plain function pointer, so a lambda
// given for it can capture nothing.
struct Chapter {
  std::string name;
  std::function<void(Evening&)> visit;
  void (*prepare)(Evening&) = nullptr;  // before the start
};

// What the lobby's buttons lead to, or those of another screen.
std::function<void(Evening&)> by(std::vector<const char*> way, int32_t scene = SCENE_LOBBY) {
  // Captured by value, as the visit runs long after this function has returned. The names in the
  // way are bare pointers and must live as long, as literals do. lookAround calls the inner
  // function on each entry, from the lobby. An empty way makes the screen itself the chapter.
  return [=](Evening& guest) {
    guest.lookAround([&guest, way, scene] {
      if (scene != SCENE_LOBBY) {
        global().ChangeScene(scene);
        guest.pass(1.5);
      }
      // For {"btn_menu", "btn_guide"}, btn_menu is left out when btn_guide can already be tapped,
      // since another tap might close the menu. The last button is tapped in any case.
      for (size_t i = 0; i < way.size(); ++i)
        if (i + 1 == way.size() || !guest.canTap(way[i + 1]))  // a menu may be open already
        {
          guest.tap(way[i]);
          guest.pass(0.3);
        }
    });
  };
}

// A visit for lists whose rows lead to pages of their own.
std::function<void(Evening&)> eachRow(std::function<void(Evening&)> visit) {
  // Set before the visit, because keys are made from the first touch on. It need not be set back:
  // each test has an Evening of its own.
  return [=](Evening& guest) {
    guest.eachRow = true;
    visit(guest);
  };
}

// A visit for things that are paid with the store's money.
std::function<void(Evening&)> buying(std::function<void(Evening&)> visit) {
  return [=](Evening& guest) {
    interruption::signInAtPlatform(guest);
    visit(guest);
  };
}

// Used as a chapter's prepare, so that these are in place before start().
void beginFirstEvening(Evening& guest) {
  guest.startsAsAWhole = true;
  guest.isTaught = false;
  guest.account = servers::AccountKind::newPlayer;
}

// Does what the lessons ask for, whatever it is.
void learn(Evening& guest, int steps) {
  // The order is a ranking: in each round the first of these that can be tapped is held, and the
  // others wait.
  constexpr const char* asked[] = {"TouchArea",
                                   "btn_touch",
                                   "btn_roll",
                                   "ingame_button_takeover",
                                   "btn_use",
                                   "btn_buy",
                                   "INGAME_RESULT_STORY_WIN/touch",
                                   "COMMON_NICKNAMEINPUTPOPUP/btn_close",
                                   "btn_game_start",
                                   "txt_name",
                                   "btn_ok"};
  for (; steps > 0; --steps) {
    const auto next = std::ranges::find_if(asked, [&](const char* one) { return bool(guest.canTap(one)); });
    if (next != std::end(asked)) guest.hold(*next, 0.5);
    guest.watch(1);
  }
}

// From the game's first frame, with the download.
void reachTheTitle(Evening& guest) {
  // Ends with scene_login on the screen, where tapPlay finds its button.
  guest.watch(6);
  guest.tap("btn_ok");
  guest.watch(6);
  guest.waitUntil([&] { return guest.world().sceneName() == "scene_login"; }, 30);
  guest.watch(3);
}

// The button is found by its text, so any language but kr goes by the English word.
void tapPlay(Evening& guest) { guest.tap(guest.language == "kr" ? "게임 시작" : "Play"); }

void firstEvening(Evening& guest) {
  reachTheTitle(guest);
  tapPlay(guest);
  guest.watch(20);
  learn(guest, 150);
}

// Blocked, being closed, and out of order.
void refusedEvening(Evening& guest) {
  reachTheTitle(guest);
  for (const int32_t result : {-2, -3, -77}) {
    // Each round replaces the handler of the one before. It is called after this line is done, so
    // it holds the result by value.
    guest.servers().replace("/login/LoginProcess", [=](const auto&) { return servers::failure(result); });
    tapPlay(guest);
    guest.pass(3);
    guest.picture(guest.chapter + ".refused" + std::to_string(result));
    if (guest.canTap("btn_ok")) {
      guest.tap("btn_ok");
      guest.pass(1);
    }
    // The next round taps the title's button again, so no popup may be left over it.
    PopupManager::CloseAllPopup();
    guest.pass(1);
  }
}

void enterMatch(Evening& guest, int32_t map) {
  constexpr int32_t playType = Define::PLAY_TYPE::PLAY_TYPE_AI_2;
  NetworkProcess::Send_CG_SINGLE_MATCH(playType, 1, -1, map);
  guest.watch(12);
}

// Map 1 is watched for ten minutes and every other map for one; leaveMatch then gives up what is
// still being played.
void match(Evening& guest, int32_t map) {
  enterMatch(guest, map);
  const auto main = guest.world().findComponent<ingame_main>();
  // ASSERT_TRUE returns from this function, which skips the rest of the chapter, leaveMatch
  // included.
  ASSERT_TRUE(main);
  main->OnAutoPlay(true);
  guest.watch(map == 1 ? 600 : 60);
  guest.leaveMatch();
}

// Says yes to whatever is offered, and looks at the rest in between.
void matchByHand(Evening& guest) {
  constexpr int longest = 500;  // seconds
  enterMatch(guest, 1);
  // Counts touches by path, so that the choice falls on what was used least. With counts of 2, 0
  // and 1 the second is taken; among equals the first in reach wins.
  std::map<std::string, int> uses;
  for (int seconds = 0; seconds < longest && guest.scene() == guest.SCENE_GAME; ++seconds) {
    engine::Ref<engine::Object> next;
    for (const auto& one : sight::reachable()) {
      const std::string path = one->path();
      if (path.find("exit") != path.npos || path.find("auto") != path.npos) continue;
      if (!next || uses[path] < uses[next->path()]) next = one;
    }
    // Every third second the throw goes first if it is possible, so that the other buttons do not
    // hold up the match.
    if (guest.canTap("btn_roll") && seconds % 3 == 0)
      guest.hold("btn_roll", 0.5);
    else if (next) {
      ++uses[next->path()];
      guest.tapAt(sight::middleOf(*next));
    }
    guest.watch(1);
  }
  guest.leaveMatch();
}

// Makes each kind of draw once and ten times, and looks at the results.
void draws(Evening& guest) {
  const auto skipGuides = [&] {
    for (int taps = 0; taps < 6 && (guest.shows("Tap to go on") || guest.shows("화면을 눌러 계속")); ++taps)
      guest.tapAt({640, 60});
  };
  // The draw's own button being in reach again is the sign that the result is over. During seconds
  // 0 to 3 the reveal is left to play. From 4 on btn_all_view is preferred, and without it back is
  // pressed on even seconds.
  const auto watchReveal = [&](const char* button) {
    constexpr int longest = 40;  // seconds
    for (int seconds = 0; seconds < longest && !guest.canTap(button); ++seconds) {
      guest.watch(1);
      if (seconds > 3 && guest.canTap("btn_all_view")) {
        guest.tap("btn_all_view");
        guest.watch(3);
      } else if (seconds > 3 && seconds % 2 == 0)
        guest.back();
    }
  };
  guest.go(SCENE_CHARACTER);
  guest.pass(1);
  skipGuides();
  guest.tap("btn_gacha");
  guest.pass(1);
  skipGuides();
  for (const char* tab : {"btn_tab_character", "btn_tab_skill", "btn_tab_goods"}) {
    // A tab that cannot be tapped is passed over, and the draws are still tried on what is shown.
    if (guest.canTap(tab)) {
      guest.tap(tab);
      guest.watch(2);
      skipGuides();
      guest.watch(1);
    }
    for (const char* button : {"1_button/btn_gacha", "10_button/btn_gacha"}) {
      if (!guest.canTap(button)) continue;
      guest.tap(button);
      guest.watch(1);
      if (guest.canTap("btn_ok")) guest.tap("btn_ok");
      watchReveal(button);
    }
  }
}

std::function<void(Evening&)> miniGame(int32_t scene, std::vector<const char*> buttons) {
  return [=](Evening& guest) {
    constexpr size_t players = 3;
    constexpr int longest = 60;  // seconds
    // Filled up to three and not cleared, so characters already chosen stay. This comes before the
    // change of scene, so that the players are chosen when the mini game opens.
    std::vector<int64_t>& chosen = miniGames().miniGameInfo.selectedSeq;
    for (const auto& [seq, one] : inventory()._characterList)
      if (chosen.size() < players) chosen.push_back(seq);
    guest.go(scene);
    for (int seconds = 0; seconds < longest && guest.scene() == scene; ++seconds) {
      for (const char* button : buttons)
        if (guest.canTap(button)) guest.tap(button);
      guest.watch(1);
    }
  };
}

// --- contests at their several times

template <class State>
State& stateOf(Evening& guest) {
  // A reference to the servers' own state. Callers must bind it with auto&, as changes to a copy
  // would not reach the servers.
  return guest.servers().state<State>();
}

void callToTheCup(Evening& guest) {
  auto& cup = stateOf<servers::Cup>(guest);
  cup.apply(guest.player());
  // The argument is a distance and not a time: with the stage at 1000 and the clock at 400 it is
  // 620, which leads to 20 seconds after the stage begins. The player applies before that.
  cup.moveOn(cup.info.timestampForStageBegin[3] + 20 - guest.servers().clock.now());
  guest.pass(2);
}

void callToTheTeam(Evening& guest) {
  auto& teams = stateOf<servers::TeamTag>(guest);
  teams.apply(guest.player());
  // Unlike the cup's moveOn, this is given the time itself, 5 seconds after the match starts.
  teams.moveTo(teams.day()._matchStartTime + 5);
  guest.pass(5);
}

void beginArena(Evening& guest) {
  auto& season = stateOf<servers::NationalWar>(guest);
  season.mode = war_mode::MATCHUP_ARENA;
  season.enter(war_state::start);
}

// Unlike a prepare, first runs after the start, and only once: it is not repeated when lookAround
// enters again.
std::function<void(Evening&)> after(void (*first)(Evening&), int32_t scene) {
  return [=](Evening& guest) {
    first(guest);
    by({}, scene)(guest);
  };
}

// The contest is a template argument because prepare, a plain function pointer, could not carry it
// as a captured value.
template <servers::Contest contest>
void give(Evening& guest) {
  servers::ContestTurn::give(guest.servers(), contest);
}

// The plain boards and all themes. The chapters are listed before the tables are loaded.
std::vector<int32_t> maps() {
  // The path is relative, so the program must run from the folder that holds content. If the file
  // cannot be opened, the list is empty and no map gets a chapter.
  std::vector<int32_t> maps;
  std::ifstream table("content/tables/map_list.csv");
  for (std::string line; std::getline(table, line);) {
    // atoi stops at the first character that is no digit, so a line that begins with "101," gives
    // 101. Kept are 1 to 6 and 101 to 199.
    const int32_t map = std::atoi(line.c_str());  // 0 for a comment and the head
    if ((map >= 1 && map <= 6) || (map > 100 && map < 200)) maps.push_back(map);
  }
  return maps;
}

// Called while the tests are being registered, before any of them runs, so the variable must be
// set by then.
std::vector<Chapter> chapters() {
  // Only when it is asked for.
  if (std::getenv("PAVLEK_EVENING") == nullptr) return {};
  std::vector<Chapter> all = {
      {"first_evening", firstEvening, beginFirstEvening},
      {"refused_evening", refusedEvening, beginFirstEvening},
      {"lobby_menu", by({"btn_menu"})},
      {"lobby_bag", by({"btn_inventory"})},
      {"settings", by({"btn_setting"})},
      {"profile", by({"character_info/pivot"})},
      {"mail", by({"btn_message"})},
      {"missions", by({"btn_mission"})},
      {"events", eachRow(by({"btn_today_guide"}))},
      {"attendance", by({"btn_menu", "menu/btn_attendance"})},
      {"community", by({"btn_menu", "btn_community"})},
      {"fame", by({"btn_menu", "btn_hall_of_fame "})},
      {"ranking", by({"btn_ranking"})},
      {"odd_ranking", by({"btn_menu", "btn_oddranking"})},
      {"chat", by({"btn_chat"})},
      {"schedule", by({"btn_menu", "btn_schedule"})},
      {"guide", eachRow(by({"btn_menu", "btn_guide"}))},
      {"membership", by({"btn_menu", "btn_membership"})},
      {"decoration", by({"btn_menu", "btn_decorating"})},
      {"badges", by({"btn_menu", "btn_badge"})},
      {"play_boxes", by({"btn_menu", "btn_play_box"})},
      {"lucky_pot", by({"btn_menu", "btn_luckypot"})},
      {"game_record", by({"btn_menu", "btn_game_record"})},
      {"vey_mall", by({"btn_menu", "btn_vey_mall"})},
      {"vey", by({"my_vey"})},
      {"vip", by({"btn_vip"})},
      {"banner_mall", buying(by({"btn_banner_mall_default"}))},
      {"diamonds", buying(by({"btn_diamond"}))},
      {"gold", by({"btn_gold"})},
      {"topaz", by({"btn_topaz"})},
      {"world_run", by({"btn_menu", "btn_worldrun"})},
      {"characters", by({}, SCENE_CHARACTER)},
      {"dice", by({}, SCENE_DICE)},
      {"cards", eachRow(by({}, SCENE_SKILL))},
      {"equipment", by({}, SCENE_GOODS)},
      {"mastery", by({}, SCENE_MASTERY)},
      {"pets", by({}, SCENE_PET)},
      {"recipes", by({}, SCENE_COMPLETE)},
      {"books", by({}, SCENE_COLLECT)},
      {"shop", buying(by({}, SCENE_SHOP))},
      {"draws", draws},
      {"card_pack", by({}, SCENE_MYCARD_PACK)},
      {"box_draw", by({}, SCENE_BOX_GACHA_PRODUCTION)},
      {"channels", by({}, SCENE_CHANNEL)},
      {"match_setting", by({"btn_03"}, SCENE_CHANNEL)},
      {"single_modes", by({"btn_01"}, SCENE_CHANNEL)},
      {"friendly", by({"btn_02"}, SCENE_CHANNEL)},
      {"map_tuning", by({}, SCENE_MAP_TUNING)},
      {"research", by({}, SCENE_RESEARCH)},
      {"headquarters", by({}, SCENE_GUILD_AGIT)},
      {"mini_games", by({}, SCENE_MINIGAME)},
      {"stairs", miniGame(SCENE_MINIGAME_TAPTAP, {"btn_1", "btn_2", "LockInput"})},
      {"penalty", miniGame(SCENE_MINIGAME_PENALTY, {"btn_arrow_left", "LockInput"})},
      {"expedition", by({}, SCENE_EXPEDITION)},
      {"trial", by({}, SCENE_CHALLENGE)},
      {"story", by({}, SCENE_STORYMODE)},
      {"side_stories", by({}, SCENE_STORYMODE_SUB)},
      {"duelist", buying(by({}, SCENE_DUELIST_PASS))},
      {"guild_create", by({}, SCENE_GUILD_CREATE),
       [](Evening& guest) {
         // The result of of() is used at once, so the player must belong to a guild at this point.
         auto& guilds = servers::guilds(guest.servers());
         guilds.leave(*guilds.of(guest.player()), guest.player());
       }},
      {"new_day",
       [](Evening& guest) {
         // Pictures what comes up by itself, before lookAround begins by closing it.
         guest.watch(5);
         by({})(guest);
       },
       [](Evening& guest) { stateOf<servers::DailyLife>(guest).isOn = true; }},

      {"cup_registration", by({}, SCENE_TOURNAMENT_LOBBY)},
      {"cup_called", after(callToTheCup, SCENE_LOBBY)},
      {"cup_table", after(callToTheCup, SCENE_TOURNAMENT_MATCH)},
      {"cup_room", after(callToTheCup, SCENE_TOURNAMENT_ROOM)},
      {"league_registration", by({}, SCENE_LEAGUE_TOURNAMENT_LOBBY), give<servers::Contest::league>},
      {"league_table", by({}, SCENE_LEAGUE_TOURNAMENT_MATCH), give<servers::Contest::league>},
      {"league_room", by({}, SCENE_LEAGUE_TOURNAMENT_ROOM), give<servers::Contest::league>},
      {"final_ready", by({}, SCENE_FINAL_TOURNAMENT_READY), give<servers::Contest::finals>},
      {"final_table", by({}, SCENE_FINAL_TOURNAMENT_MATCH), give<servers::Contest::finals>},
      {"team_tag_ready", by({}, SCENE_TEAM_TAG_READY)},
      {"team_tag_called", after(callToTheTeam, SCENE_LOBBY)},
      {"team_tag_match", after(callToTheTeam, SCENE_TEAM_TAG_MATCH)},
      {"war_ready", by({}, SCENE_NATIONAL_WAR_READY)},
      {"war", by({}, SCENE_NATIONAL_WAR),
       [](Evening& guest) { stateOf<servers::NationalWar>(guest).enter(war_state::start); }},
      {"arena", by({}, SCENE_MATCHUP_ARENA), beginArena},
  };
  all.push_back({"match_by_hand", matchByHand});
  for (const int32_t map : maps())
    all.push_back({"match_" + std::to_string(map), [map](Evening& guest) { match(guest, map); }});
  return all;
}

// Does not start by itself, because prepare has to come first.
struct AnEvening : Evening, testing::WithParamInterface<Chapter> {
  AnEvening() { startsByItself = false; }
};
// Without the variable there are no chapters, and GoogleTest would report a suite without
// instances as a failure.
GTEST_ALLOW_UNINSTANTIATED_PARAMETERIZED_TEST(AnEvening);

TEST_P(AnEvening, Has) {
  // Set before anything else, as the pictures' names begin with it.
  chapter = GetParam().name;
  if (GetParam().prepare) GetParam().prepare(*this);
  start();
  GetParam().visit(*this);
}
// The chapters' names take the place of running numbers, so a filter can pick one by its name.
INSTANTIATE_TEST_SUITE_P(Chapters, AnEvening, testing::ValuesIn(chapters()),
                         [](const auto& info) { return info.param.name; });

}  // namespace

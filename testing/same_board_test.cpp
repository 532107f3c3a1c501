// Does who comes back into a match, or joins it late, see what who was there all along sees? Whenever the match stands
// still, the board is looked at for some seconds, before and after: pictures, texts, pieces and lasting effects must be
// the same.
//
// Here it is a few scripts and the first turns of a match; tools/compare-all plays all.
#include <filesystem>
#include <fstream>
#include <regex>

#include "data/records/rows_map_tuning.h"
#include "data/tables/data_manager.h"
#include "engine/sprite_renderer.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/calm.h"
#include "match/entry/match_making.h"
#include "match/pieces/ingame_character.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/script/test_script.h"
#include "net/messages/match_snapshot.h"
#include "net/messages/match_turn.h"
#include "servers/match/hosted_match.h"
#include "servers/match/recording.h"
#include "servers/match/standing_landmarks.h"
#include "testing/sign_in.h"
#include "widgets/sprite.h"

namespace {

const bool playsAll = std::getenv("PAVLEK_ALL") != nullptr;

const std::regex meant(
    // It is nobody's turn, and what was open has closed.
    "popup_panel/|alert_mount/"
    "|auto_progress|hud_active|UserInfo_line|lock_roll|INGAME_BTN_ROLL|dice_button_guide|"
    "movable_tolls|charm_tolls_num|block_sides|/face/o|block_shade|TOLL_PLATE|"
    "SUGAR_HIGH_CANDY/body/effect_build_small|WESTERN_TARGET_MARKS/|fairy_dice|eff_wedding_guide|"
    // The server doesn't tell who has used which card; a pet comes again with its owner's next move.
    "skill_history|/PET_|"
    // The server lays charms anew by a message that follows the snapshot, and scripts have none.
    "eff_skill_Charm_|eff_skill_Grave_|"
    // This passes, and a script has no opening.
    "COMMON_RECONNECTED|eff_dust|eff_stars|eff_money_in_tax|game_money_new|"
    "(eff_dive_zone|eff_starwars_portal)$|"
    // What a piece was to find on its way is taken at once, for that walk isn't told again.
    "WESTERN_WEAPON_OBJECT|btn_theme/icon = (pistol|shot_gun)$|_WEDDING_BOUQUET|ingame_wedding_bouquet|"
    // A barrel that has blown is followed by the next one, which may have come meanwhile.
    "Roulette_Ani_Root/main/pirate |"
    // The server's snapshot has these, that of a script only where it says so.
    "minibattle_number|/COW_KING");

using Things = std::map<std::string, int>;  // and how many of each

bool isVisible(const engine::Object& one) {
  const engine::Vec3 scale = one.worldScale();
  return one.activeInHierarchy() && std::abs(scale.x) > 0.001f && std::abs(scale.y) > 0.001f;
}
// Whose colour it has, however bright.
std::string hueOf(const engine::Color& color) {
  const float half = std::max({color.r, color.g, color.b}) / 2;
  return {color.r > half ? 'r' : '-', color.g > half ? 'g' : '-', color.b > half ? 'b' : '-'};
}
Things see(engine::World& world) {
  Things things;
  const auto add = [&](const engine::Object& object, const std::string& what) {
    const std::string path = object.path();
    const size_t piece = path.find("Char_");  // it may hang on its block, or only stand there
    ++things[(piece == path.npos ? path : path.substr(piece)) + what];
  };
  for (const auto& root : world.roots()) {
    for (const auto& part : root->allInChildren<engine::SpriteRenderer>())
      if (isVisible(part->object()) && !part->object().inParents<ingame_character>() && part->color.a > 0.02f)
        add(part->object(), " = " + part->picture() + ' ' + hueOf(part->color));
    for (const auto& widget : root->allInChildren<widget::Widget>()) {
      const engine::Object& object = widget->object();
      if (!widget->visible() || !isVisible(object)) continue;
      if (const auto label = object.get<widget::Label>(); label && !label->text().empty())
        add(object, " \"" + label->text() + '"');
      if (const auto sprite = object.get<widget::Sprite>()) add(object, " = " + sprite->name());
    }
    root->forEach([&](engine::Object& one) {
      if (one.name().starts_with("eff_") && isVisible(one)) add(one, "");
    });
  }
  for (const auto& [id, piece] : world.findComponent<MatchStage>()->_characters) {
    const engine::Vec3 place = piece->object().worldPosition() * 4;
    if (piece->IsShown())
      ++things[text::format("piece {0} at {1},{2}", id, std::lround(place.x), std::lround(place.y))];
  }
  return things;
}

struct Look {
  Look(auto& game, engine::World& world) : always(see(world)), ever(always) {
    for (int moment = 1; moment < 14; ++moment) {
      game.pass(0.85);
      const Things now = see(world);
      for (auto& [thing, count] : always) count = std::min(count, now.contains(thing) ? now.at(thing) : 0);
      for (const auto& [thing, count] : now) ever[thing] = std::max(ever[thing], count);
    }
  }
  Things always, ever;  // what was there all the time, and what at any time
};

std::string missing(const std::string& sign, const Things& here, const Things& there) {
  std::string all;
  for (const auto& [thing, count] : here)
    if (count > (there.contains(thing) ? there.at(thing) : 0) && !std::regex_search(thing, meant))
      all += '\n' + sign + thing;
  return all;
}
void expectSame(const Look& before, const Look& after, const std::string& when) {
  EXPECT_EQ(missing("- ", before.always, after.ever) + missing("+ ", after.always, before.ever), "") << when;
}

// --- scripts

struct Case {
  std::filesystem::path file;
  std::string me, way;  // "anew" only shows the match anew; after a "snapshot" the player chooses no more
  friend void PrintTo(const Case& one, std::ostream* out) { *out << one.file; }
};

struct SameBoard : ScriptedMatch, testing::WithParamInterface<Case> {
  void comeBack(size_t line) {
    pass(4);
    const auto hand = SkillCardHud::of(main());
    if (!isCalm(main()) || ingame_popup_manager::of(main()).CurPopupObject()) return;
    if (hand && (hand->busy || hand->isCancelBarShown() || hand->VisibleSkillCard())) return;
    const Look before(*this, world);
    play(GetParam().way + "\nwait 5");
    expectSame(before, Look(*this, world), "line " + std::to_string(line));
  }
  // Taps what the script has the player tap.
  void act(const ScriptLine& cue) {
    const size_t slash = std::min(cue.argument.find('/'), cue.argument.size());
    const std::string name = cue.argument.substr(0, slash);
    const std::string path = cue.argument.substr(std::min(slash + 1, cue.argument.size()));
    if (cue.word == "tapBlock") {
      pass(0.5);
      tapBlock(int32_t(cue.number()));
    }
    if (cue.word == "hidden") passUntil([&] { return !shown(name, path); }, 5);
    if (cue.word == "shown" || cue.word == "tap") passUntil([&] { return bool(shown(name, path)); }, 20);
    if (cue.word == "tap" && shown(name, path)) {
      pass(0.5);
      tap(name, path);
    }
  }
};

TEST_P(SameBoard, IsSeenAfterComingBack) {
  std::ifstream in(GetParam().file);
  std::vector<std::string> lines;
  for (std::string line; std::getline(in, line);) lines.push_back(line);
  const std::regex isHead("(#|room |seat |map |block ).*|");
  size_t at = 0;
  std::string head;
  for (; std::regex_match(lines.at(at), isHead); ++at) head += lines[at] + '\n';
  script = ScriptPlayer::begin(head, GetParam().me);
  script->hasActor = true;
  passUntil([this] { return script->isDone(); });
  for (; at < lines.size(); ++at) {
    if (lines[at].starts_with("snapshot")) continue;
    script->append(lines[at]);
    while (passUntil([this] { return script->isDone() || script->cue; }, 25) && script->cue) {
      act(*script->cue);
      script->cue.reset();
    }
    if (!script->isDone()) break;  // it waits for a choice that nobody makes any more
    if (lines[at].starts_with("wait") || at + 1 == lines.size() || lines[at + 1].empty()) comeBack(at + 1);
  }
  errors();
}

std::vector<Case> cases() {
  std::vector<Case> all;
  if (!playsAll)
    return {{"src/maps/lost_city/lost_city.txt", "1", "anew"},
            {"src/maps/ghost_city/castle.txt", "1", "snapshot"}};
  for (const char* folder : {"src/maps", "docs/scripts"})
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
      if (file.path().extension() == ".txt" && file.path().stem() != "CMakeLists")
        for (const auto& [me, way] :
             {std::pair("1", "anew"), {"1", "snapshot"}, {"2", "snapshot"}, {"watcher", "snapshot"}})
          all.push_back({file.path(), me, way});
  std::ranges::sort(all, {}, [](const Case& one) { return std::tie(one.file, one.me, one.way); });
  return all;
}
INSTANTIATE_TEST_SUITE_P(In, SameBoard, testing::ValuesIn(cases()), [](const auto& one) {
  return one.param.file.stem().string() + '_' + one.param.me + '_' + one.param.way;
});

// --- whole matches at the server, of a player with enhanced cities

struct Return {
  const char* name;
  int32_t playType;
  bool restarts;
};
struct SameMatch : Playing, testing::WithParamInterface<Return> {
  SameMatch() { logsIn = false; }

  engine::Ref<ingame_main> main() { return world().findComponent<ingame_main>(); }
  void settle() {
    pass(1);
    waitUntil([this] { return isCalm(*main()); }, 200);
    pass(3);
  }
  // The server waits at the end of each of the player's turns.
  void holdTurns() {
    servers().replace([this](servers::Player& from, const P_CG_FINISH_TURN& request) {
      if (&from == &player())
        isTurnOver = true;
      else
        match->arrive(from, request.type);
    });
  }
  void comeBack(int turn) {
    settle();
    const Look before(*this, world());
    std::vector<P_GC_ENHANCED_LANDMARK_BUILD> landmarks;
    for (const auto& [room, recording] : servers().state<servers::Recordings>().byRoom)
      std::ranges::copy(servers::standingLandmarks(*recording), std::back_inserter(landmarks));
    bool isAsked = false;
    servers().replace(
        [&, snapshot = match->snapshotFor(player().id)](servers::Player& who, const P_CG_CONTINUE_INGAME&) {
          who.send(snapshot);
          isAsked = true;
          for (const auto& landmark : landmarks) who.send(landmark);
        });
    if (GetParam().restarts) {
      restart();
      signIn(*this);
    } else {
      servers().cut();
      waitFor(connectionLost, 20);
      tap("OK");
    }
    waitUntil([&] { return isAsked || match->IsOver(); }, 60);
    if (isAsked) {  // else the match has ended meanwhile
      waitFor("@match_reconnected");
      settle();
      expectSame(before, Look(*this, world()), "turn " + std::to_string(turn));
    }
    servers().restore();
    holdTurns();
    match->resume(player());
  }
  std::shared_ptr<servers::HostedMatch> match;
  bool isTurnOver = false;
};

TEST_P(SameMatch, IsSeenAfterComingBack) {
  signInToTheLobby(*this);
  size_t slot = 0;
  for (const auto& row : tables().BlockEnhanceLevelInfos)
    player().equip.blockEnhanceInfo[slot++] = {
        .blockId = row._blockId, .level = 5, .blockAbilityId = 3, .landmarkId = 10, .landmarkLevel = 10};
  holdTurns();
  NetworkProcess::Send_CG_SINGLE_MATCH(GetParam().playType, 1, -1, 1);
  waitUntil([this] { return (match = servers::HostedMatch::of(player())) != nullptr; });
  waitUntil([this] { return main() && main()->_remainedCycle > 0; }, 60);
  main()->OnAutoPlay(true);
  for (int turn = 1; playsAll || turn <= 3; ++turn) {
    waitUntil([this] { return isTurnOver || match->IsOver(); }, 200);
    if (match->IsOver()) break;
    isTurnOver = false;
    if (turn % 3 == 0)
      comeBack(turn);
    else
      match->arrive(player(), P_CG_FINISH_TURN::ID);
  }
}
std::vector<Return> returns() {
  using Type = Define::PLAY_TYPE;
  std::vector<Return> all{{"a_cut", Type::PLAY_TYPE_AI_2, false}};
  if (playsAll)
    all.insert(all.end(), {{"a_restart", Type::PLAY_TYPE_AI_2, true},
                           {"a_cut_among_four", Type::PLAY_TYPE_AI_4, false},
                           {"a_restart_among_four", Type::PLAY_TYPE_AI_4, true}});
  return all;
}
INSTANTIATE_TEST_SUITE_P(After, SameMatch, testing::ValuesIn(returns()),
                         [](const auto& one) { return std::string(one.param.name); });

}  // namespace

// Maps bring figures of their own. Here they are stood in for by objects that only have the clips.
#include "data/records/effect_types.h"
#include "engine/clip.h"
#include "match/board/stage_parts.h"
#include "match/script/test_script.h"

namespace {

using Map = MAP_ABILITY_TYPE;
using Clips = std::vector<std::string>;

// Sets one figure on a block and records which of its clips the match plays. A test calls begin,
// then stand, then playedIn once for every step it wants to check.
struct ThemeFigures : ScriptedMatch {
  void stand(int32_t blockId, const std::string& path, const std::string& clipPrefix, const Clips& clips) {
    const size_t slash = path.rfind('/');
    const auto parent = slash == path.npos ? stage().GetRegion(blockId)
                                           : partOfBlock(stage(), blockId, path.substr(0, slash));
    // The parent must exist already, so the block's own parts have to be there after begin.
    figure = engine::Object::create(path.substr(slash + 1), parent.get()).add<engine::ClipPlayer>();
    prefix = clipPrefix;
    // Every clip gets the same short length, so that a row of three fits well into the wait in
    // playedIn.
    for (const std::string& clip : clips)
      figure->add(engine::Clip::parse("<clip name='c' length='0.3'/>"), prefix + clip);
  }

  // What the figure plays meanwhile, in its order.
  Clips playedIn(const std::string& steps) {
    Clips played;
    send(steps + "\nwait 2");
    passUntil([&] {
      for (const auto& state : figure->states()) {
        // The prefix is cut off, which lets the expected lists name "lock" for each map's own
        // clip.
        const std::string clip = state->name.substr(prefix.size());
        // States are looked at again and again, so a clip counts when it is enabled and differs
        // from the last one noted.
        if (state->enabled && (played.empty() || played.back() != clip)) played.push_back(clip);
      }
      return script->isDone();
    });
    return played;
  }

  // In these tests a positive count keeps the player in prison, and 0 lets them out.
  static std::string prison(int player, int turns) {
    return "ON_PRISON blockId=6 playerID=" + std::to_string(player) +
           " remainedCount=" + std::to_string(turns);
  }

  engine::Ref<engine::ClipPlayer> figure;
  std::string prefix;
};

// One map's prison: where the figure stands, how its clips begin, and what it should play when it
// locks, when one of two prisoners leaves, and when the last one leaves. Path and prefix are
// separate because they can differ, as with GHOSTCITY and "monster2".
struct Prison {
  int32_t map;
  std::string path, prefix;
  Clips locked, oneStays, lastLeaves;
};
// googletest finds this by its name and uses it to print the parameter.
void PrintTo(const Prison& prison, std::ostream* out) { *out << "map " << prison.map; }

struct ThemePrisons : ThemeFigures, testing::WithParamInterface<Prison> {};

TEST_P(ThemePrisons, LockAndOpenWithTheirOwnClips) {
  const Prison& one = GetParam();
  begin("room seats=2\nseat 1 _currentBlockId=6\nseat 2 _currentBlockId=6\nmap mapAbilityID=" +
        std::to_string(one.map));
  // The three lists share clips such as "lock_stand"; the set hands each one to the figure once.
  std::set<std::string> all;
  for (const Clips& clips : {one.locked, one.oneStays, one.lastLeaves})
    all.insert(clips.begin(), clips.end());
  stand(6, "block_ani/" + one.path, one.prefix, {all.begin(), all.end()});

  EXPECT_EQ(playedIn(prison(1, 3)), one.locked);
  // Going from 3 turns to 2 only counts down, so the figure stays still.
  EXPECT_EQ(playedIn(prison(1, 2)), Clips());
  // The second prisoner enters without a check, to set up the case where one stays behind.
  play(prison(2, 3) + "\nwait 2");
  EXPECT_EQ(playedIn(prison(1, 0)), one.oneStays);
  // Player 1 leaves the block before player 2 is let out, so nobody else is on it for the last
  // check.
  play("MOVE_TO_BLOCK playerID=1 blockID=7 causeType=-1");
  EXPECT_EQ(playedIn(prison(2, 0)), one.lastLeaves);
}

// Rows that several maps share. With locksAgain the door closes by "lock_up" for whoever is left,
// where other maps use "lock".
const Clips locks{"lock", "lock_stand"}, locksAgain{"unlock", "lock_up", "lock_stand"},
    opens{"unlock", "stand"}, makesWay{"out", "in", "idle"};

INSTANTIATE_TEST_SUITE_P(
    Maps, ThemePrisons,
    testing::Values(Prison{Map::MAT_MYSTERY_MANSION, "ingame_object_prison_mystery",
                           "ingame_object_prison_mystery_", Clips{"lock_supermoon", "lock_stand"},
                           Clips{"unlock", "lock", "lock_stand"}, opens},
                    Prison{Map::MAT_CHAMPION, "ingame_object_prison_champion",
                           "ingame_object_prison_champion_", locks, Clips{"unlock", "lock", "lock_stand"},
                           opens},
                    Prison{Map::MAT_CASTLE, "INGAME_OBJECT_PRISON_GHOSTCITY",
                           "ingame_object_prison_monster2_", locks, locksAgain, opens},
                    Prison{Map::MAT_DESERT, "INGAME_OBJECT_PRISON_FRONT", "ingame_object_prison_", locks,
                           locksAgain, opens},
                    Prison{Map::MAT_SUMMER_SPORTS, "FISHING", "ingame_summer_prison_fishing_", makesWay,
                           makesWay, makesWay}));

// This figure hangs directly in the region, and two sets of clips take turns on it: the fish goes
// out before the shark comes in, and the shark leaves before the fish returns.
TEST_F(ThemeFigures, TheSharkSwimsWhileSomebodySitsInPrison) {
  begin("room seats=2\nseat 1 _currentBlockId=6");
  stand(6, "fish", "ingame_object_prison_fish_",
        {"1_in", "1_idle", "1_out", "2_out", "shark_in", "shark_idle", "shark_out"});
  EXPECT_EQ(playedIn(prison(1, 3)), (Clips{"2_out", "shark_in", "shark_idle"}));
  EXPECT_EQ(playedIn(prison(1, 0)), (Clips{"shark_out", "1_in", "1_idle"}));
}

// Two players stand on block 3 after the first step. When player 1 flies off, a new balloon comes
// for player 2; when player 2 follows, the balloon leaves and none replaces it.
TEST_F(ThemeFigures, AnotherBalloonComesOnlyForWhoIsLeftBehind) {
  begin("room seats=2\nseat 2 _currentBlockId=3\nblock 3 type=35");
  stand(3, "block_ani/HOT_AIR_BALLOON", "ingame_adventure_balloon_", makesWay);
  EXPECT_EQ(playedIn("MOVE_TO_BLOCK playerID=1 blockID=3 causeType=-1"), (Clips{"in", "idle"}));
  EXPECT_EQ(playedIn("MOVE_TO_BLOCK playerID=1 blockID=9 causeType=4023"), makesWay);
  EXPECT_EQ(playedIn("MOVE_TO_BLOCK playerID=2 blockID=9 causeType=4023"), Clips{"out"});
}

// The greeting plays once, and the figure then goes back to "idle".
TEST_F(ThemeFigures, TheDolphinGreetsWhoArrives) {
  begin("room seats=2\nblock 3 type=23");
  stand(3, "block_ani/DOLPHIN", "ingame_summer_event_dolphin_", {"idle", "idle_random"});
  EXPECT_EQ(playedIn("MOVE_FORWARD playerID=1 step=3 fakeStep=3 causeType=-1"),
            (Clips{"idle_random", "idle"}));
}

}  // namespace

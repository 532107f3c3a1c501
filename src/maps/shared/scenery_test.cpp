// The maps' boards and what moves around them.
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/sprite_renderer.h"
#include "maps/ghost_city/ghost_city_scenery.h"
#include "maps/rpg/rpg_scenery.h"
#include "match/board_markers.h"
#include "match/script/test_script.h"
#include "text/text_of.h"

namespace {

using testing::EndsWith;

// Reads what the scenery shows: the picture on a part of a block, and the clip that a named object
// plays.
struct MapScenery : ScriptedMatch {
  std::string pictureOn(int32_t blockId, const std::string& part) const {
    return stage().GetRegion(blockId)->find("block_ani/" + part)->get<engine::SpriteRenderer>()->picture();
  }
  // The first test keeps an object that isn't shown from being dereferenced; it counts as not
  // playing.
  bool plays(std::string_view name, std::string_view clip) const {
    return shown(name) && shown(name)->get<engine::ClipPlayer>()->playing(clip);
  }
};

TEST_F(MapScenery, EveryMapHasItsBoardItsPicturesAndItsNames) {
  begin("room views=0");
  // Maps may share a board. The set lets each board be built and read once, while the checks above
  // it run for every map.
  std::set<std::string> boards;
  for (const MAP_BASE_INFO& map : tables()._mapBaseInfoList) {
    SCOPED_TRACE(map.name.str());
    EXPECT_TRUE(engine::assets::exists("Prefab/" + map.bgPrefabPath.str(), "xml"));
    EXPECT_TRUE(engine::assets::exists("Sprite/setting_map/" + map.spritePath.str(), "webp"));
    // A text that comes back equal to its key counts as missing.
    EXPECT_NE(text::of(map.name.str() + "_about"), map.name.str() + "_about");
    const bool hasOwnGuide =
        engine::assets::exists(text::format("Prefab/GUI/MapGuide/MAP_GUIDE_{0:000}", map.id), "xml");
    // A map with a guide template of its own needs none of the three lines; any other map needs
    // them all.
    for (const std::string line : {"_guide_1", "_guide_2", "_guide_3"})
      EXPECT_TRUE(hasOwnGuide || text::of(map.spritePath.str() + line) != map.spritePath.str() + line);
    if (!boards.insert(map.blockPrefabPath.str()).second) continue;
    const auto board = engine::assets::instantiate("Prefab/" + map.blockPrefabPath.str());
    std::vector<engine::Ref<engine::Object>> regions;
    EXPECT_EQ(readBoard(*board, regions).size(), board->allInChildren<block_link>(true).size());
    for (const auto& link : board->allInChildren<BaseBlockLink>(true)) {
      EXPECT_NE(text::of(link->blockName), link->blockName);
      if (link->popupSpriteName.empty()) continue;
      EXPECT_TRUE(engine::assets::exists("Sprite/ingame_block_info/" + link->popupSpriteName, "webp"));
    }
    board->destroy();
  }
  EXPECT_FALSE(boards.empty());
}

TEST_F(MapScenery, ABlockChangesAtOnceAndItsSignAfterAFlash) {
  begin("room mapID=108");
  // The list holds three entries, and the middle one, block 99, is given no type. The two real
  // changes around it must come through all the same.
  play(
      "CHANGE_BLOCK_TYPE changeCount=3 blockList[0].blockID=21 blockList[0].blockType=15 "
      "blockList[1].blockID=99 blockList[2].blockID=3 blockList[2].blockType=50");
  // The type is new at once, while the picture of block 21 still ends in _28 a second later,
  // during the flash. Only after it does the picture end in _15.
  EXPECT_EQ(block(21).BlockType(), BoardBlock::BT_TORNADO);
  pass(1);
  picture("lost_city_change");
  EXPECT_TRUE(plays("lostcity_random_block_center", "anim_lostcity_center_block_black"));
  EXPECT_TRUE(shown("eff_block_3") && shown("eff_block_1"));
  EXPECT_THAT(pictureOn(21, "tile00_d_01_03"), EndsWith("_28"));
  pass(2);
  picture("lost_city_changed");
  EXPECT_FALSE(shown("eff_map_lostcity") || shown("eff_block_3"));
  // The signs must hold both after an empty script and after "anew".
  for (const char* when : {"", "anew"}) {
    play(when);
    EXPECT_THAT(pictureOn(21, "tile00_d_01_03"), EndsWith("_15")) << when;
    EXPECT_EQ(pictureOn(21, "block_good"), "board/blocks_bad") << when;
    EXPECT_EQ(pictureOn(3, "block_good"), "board/blocks_good") << when;
  }
}

TEST_F(MapScenery, SpiritsComeForFourSeconds) {
  begin("room mapID=109");
  // Started directly, without a message from the server. The first look comes after 2 seconds and
  // the second after 4.2, just past the end of the four.
  stage().start(GhostCityChangeMapBG(stage()));
  pass(2);
  picture("ghost_city_change");
  EXPECT_TRUE(plays("event_back", "monster_change"));
  pass(2.2);
  EXPECT_TRUE(plays("event_back", "monster_change_end"));
}

TEST_F(MapScenery, TheCastleRattlesItsChainAndTheCameraComesBack) {
  begin("room mapID=110");
  const auto camera = engine::Camera::ofLayer(stage()._goMapBG->layer());
  // Kept before the routine starts, as the measure for both later checks: more than 0.05 away from
  // it during the event, within 0.01 of it afterwards.
  const float size = camera->size;
  stage().start(CastleChangeMapBG(stage()));
  pass(2);
  picture("castle_change");
  EXPECT_TRUE(shown("eff_event") && plays("chain", "chain_skill"));
  EXPECT_GT(std::abs(camera->size - size), 0.05);
  pass(3);
  EXPECT_TRUE(plays("chain", "chain_idle"));
  EXPECT_NEAR(camera->size, size, 0.01);
}

TEST_F(MapScenery, PortalsFollowDayAndNight) {
  begin("room mapID=132");
  // Night comes first and day second in the same match, so the second round also shows that the
  // portals turn back from black to gold.
  for (const auto& [isNight, portal] : {std::pair(true, "block_black"), std::pair(false, "block_gold")}) {
    stage().start(RpgChangeMapBG(stage(), isNight));
    pass(3);
    picture(std::string("rpg_") + portal);
    EXPECT_THAT(pictureOn(21, "sprite/block_blue"), EndsWith(portal));
  }
}

TEST_F(MapScenery, TheOctopusBlowsTheBubbleBeforeItIsThere) {
  begin("room mapID=121\nblock 14 owner=2 grade=1");
  // Sent and not played to its end, because the test has to look in the middle: the octopus is
  // already at work while the bubble is still absent. The wait for its clip gives up after 10
  // seconds.
  send("ADD_BUFF_TO_BLOCK blockID=14 buffType=551 triggerPlayerID=1 turnCount=2");
  EXPECT_TRUE(passUntil([&] { return plays("P_Octopus", "gimmick"); }, 10));
  EXPECT_FALSE(shown("BUBBLE"));
  settle();
  pass(1);
  picture("aqua_bubble");
  EXPECT_TRUE(shown("BUBBLE") && plays("P_Octopus", "idle"));
  // A second block gets the buff after the turn has passed on, and this time the octopus comes to
  // rest in its angry clip.
  play(
      "GIVE_TURN toId=2 remainedCycle=10 diceNum=2\nADD_BUFF_TO_BLOCK blockID=13 buffType=551 "
      "triggerPlayerID=1");
  EXPECT_TRUE(plays("P_Octopus", "idle_angry"));
}

TEST_F(MapScenery, AConcertTurnsTheSearchlightsOn) {
  begin("room mapID=115\nblock 14 owner=2 grade=1");
  // The wait belongs to the script, so the clip is looked for two seconds after the buff.
  play("ADD_BUFF_TO_BLOCK blockID=14 buffType=521 causeType=4521 triggerPlayerID=2 turnCount=2\nwait 2");
  picture("idol_concert");
  EXPECT_TRUE(plays("eff_idolsocer_concert_center", "ingame_IdolSoccer_consert_ready"));
}

TEST_F(MapScenery, TentsGrowWithTheirSide) {
  begin("room mapID=131");
  for (const int32_t city : {1, 2, 5}) block(city).SetOwner(1);
  // The order number decides the side: an even one has its tent on block 9, an odd one on block
  // 21. The two add up to 30, so 30 - own is the other side's tent: 30 - 9 = 21, and 30 - 21 = 9.
  const int32_t own = player(1).PlayInfo()._orderNum % 2 == 0 ? 9 : 21;
  const auto tent = [&](int32_t id) {
    return stage().GetRegion(id)->find("block_ani/INGAME_OBJECT_CIRCUS")->get<engine::ClipPlayer>();
  };
  EXPECT_TRUE(tent(own)->playing("ingame_object_circus_level2_in"));
  EXPECT_FALSE(tent(30 - own)->playing("ingame_object_circus_level2_in"));
  // Three cities brought the tent to level 2; these six make nine and bring the effect of the
  // highest level, whose ending B or R follows the side.
  for (const int32_t city : {7, 8, 10, 11, 13, 14}) block(city).SetOwner(1);
  pass(0.5);
  picture("circus_highest");
  EXPECT_TRUE(shown(own == 9 ? "eff_Circus_maxLv_B" : "eff_Circus_maxLv_R"));
}

}  // namespace

#include "devtools/inspector.h"

#include <gmock/gmock.h>

#include "devtools/map_tools.h"
#include "match/script/test_script.h"
#include "servers/play_boxes.h"
#include "testing/playing.h"
#include "tutorial/shared/spot_light.h"

namespace {

using devtools::inspect;
using testing::AllOf;
using testing::HasSubstr;

TEST(Inspector, PutsComponentsIntoTheSceneAndChangesThem) {
  engine::World world;
  engine::Object& list = engine::Object::create("row", &engine::Object::create("list"));
  EXPECT_THAT(inspect("BlockDownTest"), HasSubstr("the scene has no"));
  EXPECT_THAT(inspect("add BlockDownTest list/row"),
              AllOf(HasSubstr("_speed:0.02"), HasSubstr("_maxValue:0.5")));
  ASSERT_TRUE(list.get<devtools::BlockDownTest>());
  EXPECT_THAT(inspect("BlockDownTest._speed=0.25"), HasSubstr("_speed:0.25"));
  EXPECT_FLOAT_EQ(list.get<devtools::BlockDownTest>()->_speed, 0.25f);
  EXPECT_THAT(inspect("row"), AllOf(HasSubstr("BlockDownTest"), HasSubstr("_speed:0.25")));

  EXPECT_THAT(inspect("add MapTestController"), HasSubstr("dice.y:2"));
  EXPECT_THAT(inspect("MapTestController.dice.y=6"), HasSubstr("dice.y:6"));
  EXPECT_THAT(inspect("MapTestController.AddStackTrace \"here\""), HasSubstr(": here"));
  const struct {
    const char *line, *answer;
  } wrong[]{
      {"BlockDownTest._speed=fast", "is no number"},      {"BlockDownTest.depth=1", "has no field \"depth\""},
      {"BlockDownTest.Rise", "has no method Rise"},       {"add Nothing", "no component class Nothing"},
      {"add BlockDownTest nowhere", "no object nowhere"}, {"nowhere", "no object nowhere"}};
  for (const auto& [line, answer] : wrong) EXPECT_THAT(inspect(line), HasSubstr(answer)) << line;
}

struct MapTools : ScriptedMatch {};

TEST_F(MapTools, TellOfTheMatchAndItsBlocks) {
  begin("room seats=2\nblock 2 owner=2 grade=3");
  inspect("add MapTestController");
  inspect("MapTestController.InitMapData");
  EXPECT_THAT(inspect("MapTestController.InitMapData"),
              AllOf(HasSubstr("player 1: Ada"), HasSubstr("Bruno")));
  EXPECT_EQ(devtools::MapTestController::Instance()->playerList().size(), 2u);
  EXPECT_THAT(inspect("MapTestController.InitMap4thBuffData"), HasSubstr("buff.buffID:1"));

  inspect("add MapBlockInfoController");
  const std::string told = inspect("MapBlockInfoController.Init 2");
  EXPECT_THAT(told, AllOf(HasSubstr("등급:3"), HasSubstr("owner:2"), HasSubstr("룸이주는배수:1")));
  EXPECT_THAT(told, HasSubstr("최종값:" + std::to_string(main().GetBlockCurrentToll(&block(2)))));
  EXPECT_THAT(told, testing::Not(HasSubstr("버프타입")));
  BUFF_INFO buff;
  buff.buffType = 7, buff.value = 1.5;
  block(2).GetBuffControl().AddBuff(buff, false);
  EXPECT_THAT(inspect("MapBlockInfoController"), HasSubstr("버프타입:7 값:1.5"));
}

TEST_F(MapTools, OpenTheGuideOfAnyMap) {
  begin("room seats=2");
  inspect("add MapTestController");
  inspect("MapTestController.mapID=2");
  inspect("MapTestController.ShowMapGuide");
  pass(1);
  picture("map_guide_in_match");
  EXPECT_TRUE(shown("MAP_POPUP_GUIDE"));
}

TEST_F(MapTools, LetBlocksSinkUnderPlayersAndRiseAgain) {
  begin("room seats=2");
  const auto region = stage().GetRegion(player(1).CurrentBlockId());
  const float start = region->worldPosition().y;
  inspect("add BlockDownTest");
  inspect("BlockDownTest.Initialize");
  frame();
  EXPECT_NEAR(region->worldPosition().y, start - 0.02f, 1e-4);
  pass(2);
  EXPECT_NEAR(region->worldPosition().y, start - 0.5f, 1e-4);
  picture("sunken_block");
  for (const int64_t id : {1, 2}) player(id).OverwriteCurrentBlock(5);
  pass(2);
  EXPECT_NEAR(region->worldPosition().y, start, 1e-4);
}

struct InTheLobby : Playing {};

TEST_F(InTheLobby, TheSpotLightFollowsTheKeys) {
  inspect("add TestF12 btn_game_start");
  const auto isLit = [] {
    const auto light = engine::World::current().findComponent<GUISpotLight>();
    return light && light->isShown();
  };
  const auto key = [this](engine::Key pressed) { engine::Input::get().press(pressed), pass(0.5); };
  for (const auto& [pressed, name] : {std::pair(engine::Key::f10, "spot_light_at_a_place"),
                                      std::pair(engine::Key::f11, "spot_light_on_button"),
                                      std::pair(engine::Key::f12, "spot_light_with_a_size")}) {
    key(pressed);
    EXPECT_TRUE(isLit()) << name;
    picture(name);
  }
  key(engine::Key::f9);
  EXPECT_FALSE(isLit());
}

TEST_F(InTheLobby, ThePlayBoxesAreAsTheServerSentThem) {
  servers::tellPlayBoxes(player());
  pass(1);
  EXPECT_THAT(inspect("add PlayBoxDataSo"),
              AllOf(HasSubstr("playBoxConfigList.0:"), HasSubstr("playBoxInfoList[0]."),
                    HasSubstr("_playBoxList[0].seq:")));
}

}  // namespace

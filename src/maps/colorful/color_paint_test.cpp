#include "data/records/effect_types.h"
#include "engine/settings.h"
#include "engine/sprite_renderer.h"
#include "match/board/stage_parts.h"
#include "match/script/test_script.h"

namespace {

using ColorfulMap = ScriptedMatch;

std::string buff(int type, int value) {
  return "ADD_BUFF_TO_BLOCK playerID=1 triggerPlayerID=1 blockID=2 buffType=" + std::to_string(type) +
         " buffValue=" + std::to_string(value);
}

TEST_F(ColorfulMap, TheBrushComesForTheFirstCompletedBlockAndForEverySixthAfterIt) {
  begin("room seats=2 mapID=117\nblock 2 owner=1 grade=1");
  std::vector<int> swept;
  for (int i = 1; i <= 7; ++i) {
    send(buff(BUFF_TYPE::BFT_COLOR_MONOPOLY, 2));
    if (passUntil([this] { return static_cast<bool>(shown("3rd_Brush_1")); }, 1.5)) swept.push_back(i);
    settle();
    pass(3);
  }
  EXPECT_THAT(swept, testing::ElementsAre(1, 7));
}

TEST_F(ColorfulMap, WhoHasReadTheFirstGuideTwiceGetsNeither) {
  engine::settings::setInt("COLORFUL_MAP_GUIDE_1", 2);
  begin("room seats=2 mapID=117\nblock 2 owner=1 grade=1");
  play(buff(BUFF_TYPE::BFT_MONOPOLY_COLORFUL, 2));
  EXPECT_TRUE(shown("ColorPaint_bloack"));
  EXPECT_FALSE(shown("INGAME_ALERT_COLOR_BLOCK"));
}

TEST_F(ColorfulMap, TheSecondGuideWaitsUntilTheFirstOneIsRead) {
  begin("room seats=2 mapID=117\nblock 2 owner=1 grade=1");
  play(buff(BUFF_TYPE::BFT_MONOPOLY_COLORFUL, 2) + "\nwait 1");
  EXPECT_TRUE(shown("INGAME_ALERT_COLOR_BLOCK", "alert_01"));
  pass(9);
  EXPECT_FALSE(shown("INGAME_ALERT_COLOR_BLOCK"));
  play(buff(BUFF_TYPE::BFT_MONOPOLY_COLORFUL, 2) + "\nwait 1");
  EXPECT_TRUE(shown("INGAME_ALERT_COLOR_BLOCK", "alert_02"));
}

TEST_F(ColorfulMap, EachOfFourPaintsInTheirOwnColour) {
  begin(
      "room seats=4 teams=1 mapID=117\nblock 2 owner=1 grade=1\nblock 5 owner=2 grade=1\n"
      "block 8 owner=3 grade=1\nblock 10 owner=4 grade=1");
  std::vector<engine::Color> colors;
  for (const auto& [painter, city] : {std::pair(1, 2), {2, 5}, {3, 8}, {4, 10}}) {
    play(text::format("ADD_BUFF_TO_BLOCK playerID={0} triggerPlayerID={0} blockID={1} buffType=535", painter,
                      city));
    const auto paint = partOfBlock(stage(), city, "block_ani/PI_Paint")->findDeep("ColorPaint_bloack");
    const engine::Color color = paint->get<engine::SpriteRenderer>()->color;
    EXPECT_EQ(std::ranges::count(colors, color), 0) << painter;
    colors.push_back(color);
  }
}

}  // namespace

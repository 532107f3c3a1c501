#include "match/pieces/dice_manager.h"

#include "core/game_state.h"
#include "data/records/user_equip.h"
#include "engine/mesh.h"
#include "match/core/story_match.h"
#include "match/local/test_match.h"
#include "match/script/test_script.h"

namespace {

struct ThrownDice : ScriptedMatch {
  DiceManager& dice() const { return *world.findComponent<DiceManager>(); }
};

TEST_F(ThrownDice, EveryPanelsDiceFlyInAndOnlyThoseThrownAreSeen) {
  begin("room seats=4");
  for (int64_t id = 1; id <= 4; ++id) {
    const int32_t place = stage().GetHUDIndex(id), diceId = player(id).EquipInfo().dice.iteminfo_dice_ID;
    const std::string die = std::to_string(place) + "_Player_Dice";
    dice().ThrowDice(player(id), place, diceId, {3, 4, 0});
    pass(0.1);
    EXPECT_GT(shown(die + "1", "dice_Tr")->position().length(), 1) << place;
    pass(1.3);
    if (place % 2 == 1) picture("dice_" + die);
    dice().ThrowDice(player(id), place, diceId, {5, 0, 0});
    EXPECT_TRUE(shown(die + "1"));
    EXPECT_FALSE(shown(die + "2"));
    dice().HideDice(place);
  }
}

TEST_F(ThrownDice, StrongDiceFlashAndLeaveSparksBehind) {
  begin("room seats=2\nseat 1 dice.iteminfo_dice_ID=9 dice.enchant_value=5\nseat 2 dice.iteminfo_dice_ID=9");
  for (const int64_t id : {1, 2}) {
    dice().ThrowDice(player(id), stage().GetHUDIndex(id), 9, {3, 4, 0});
    pass(0.35);
    EXPECT_EQ(shown("dice_flash_red") != nullptr, id == 1);
    EXPECT_EQ(shown("TailEF") != nullptr, id == 1);
    picture("dice_of_level_" + std::to_string(id == 1 ? 5 : 0));
    dice().HideDice(stage().GetHUDIndex(id));
  }
}

TEST_F(ThrownDice, OnlyTheStorysLessonsThrowDiceThatNobodyHas) {
  begin("room seats=2");
  dice().ThrowDice(player(1), 0, 777, {1, 2, 0});
  EXPECT_FALSE(shown("0_Player_Dice1"));
  EXPECT_THAT(errors(), testing::ElementsAre(testing::HasSubstr("id:777")));
  gameState<StoryMatch>().isTutorial = true;
  dice().ThrowDice(player(1), 0, 777, {1, 2, 0});
  EXPECT_TRUE(shown("0_Player_Dice1"));
}

struct DiceAtRest : DrawnMatch {};

TEST_F(DiceAtRest, DiceEndWithTheirFaceToTheViewer) {
  const auto dice = match()->object().get<DiceManager>();
  const Player& player = *match()->_players.front();
  const int32_t id = player.EquipInfo().dice.iteminfo_dice_ID;
  // Where the faces with 1 to 6 eyes are on the unturned cube.
  constexpr engine::Vec3 middles[] = {{0, 1, 0}, {0, 0, -1}, {1, 0, 0}, {-1, 0, 0}, {0, 0, 1}, {0, -1, 0}};
  for (int32_t face = 1; face <= 6; ++face) {
    dice->HideDice(0);
    dice->ThrowDice(player, 0, id, {face, 0, 0});
    pass(1.6);
    const auto shown = world.find("DiceRoot")->inChildren<engine::MeshRenderer>();
    ASSERT_TRUE(shown);
    std::array<float, 6> depth;  // the face with the lowest value looks to the viewer
    for (int i = 0; i < 6; ++i) depth[i] = shown->object().toWorld().direction(middles[i]).z;
    EXPECT_EQ(std::ranges::min_element(depth) - depth.begin() + 1, face);
  }
}

}  // namespace

// The rules of single maps that stand in the rows of their abilities.
#include "maps/shared/ability_rows.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "data/tables/test_tables.h"
#include "engine/world.h"
#include "maps/circus/circus_rules.h"
#include "maps/fifth/siege.h"
#include "maps/magic_school/magic_card_buff.h"
#include "match/core/ingame_main.h"

namespace {

using Block = BoardBlock;

// A start and three cities with a toll of 1000, the last two of them camps; two players.
struct AbilityRows : TablesTest {
  // The map is set before the blocks are made and the players join, so `main` has its rules by
  // then. The block ids used below count from 0, the start.
  AbilityRows() {
    global().RoomSetting(Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_2, 1, 2, 0);
    main.LoadMapRows();
    main._mapLogicInfo = &map;
    main.CreateBlocks({{.type = Block::BT_START},
                       {.type = Block::BT_DEAL, .tolls = {1000}},
                       {.type = Block::BT_DEAL, .tolls = {1000}, .campId = 7},
                       {.type = Block::BT_DEAL, .tolls = {1000}, .campId = 7}});
    for (const int32_t id : {1, 2}) {
      global().Users[id - 1]->_userInfo->accountSeq = id;
      global().Users[id - 1]->_playInfo._orderNum = id;
      main.JoinUser(global().Users[id - 1]);
    }
  }
  // Switches the map to the ability and gives it these rows. A test calls it before it asks for a
  // rule.
  void theme(int32_t ability, std::initializer_list<std::string_view> rows) {
    map.mapAbilityID = ability;
    tables.put("map_ability_" + std::to_string(ability), "conditionType | conditionValue1 | scriptList",
               rows);
  }

  // `main` keeps a pointer to this. Being declared before `world`, it is made first and destroyed
  // last.
  MAP_LOGIC_INFO map;
  engine::World world;
  ingame_main& main = engine::Object::create("MainMessage").add<ingame_main>();
};

// Cities 1 and 3 stand on the odd side: two tolls make 2000, and times 1.5, the factor in
// toll(2,1.5), that is 3000. City 2 is alone on the other side, so its 1000 is halved by
// toll(1,0.5).
TEST_F(AbilityRows, TheCircusTakesTheTollsOfItsSideByItsLevel) {
  theme(31, {"74 | 0 | level(3,3)", "74 | 0 | level(2,2)", "75 | 0 | toll(1,0.5)", "75 | 0 | toll(2,1.5)"});
  main.ExpectBlock(1).SetOwnerAndGrade(1, 1, false, -1);
  main.ExpectBlock(2).SetOwnerAndGrade(1, 1, false, -1);
  main.ExpectBlock(3).SetOwnerAndGrade(2, 1, false, -1);
  EXPECT_EQ(GetCircusToll(main, Block::BT_CIRCUS_ODD), 3000);
  EXPECT_EQ(GetCircusToll(main, Block::BT_CIRCUS), 500);
  // The odd side is expected to yield nothing now, although city 3 belongs to the other player.
  main.ExpectPlayer(1).Bankruptcy = true;
  EXPECT_EQ(GetCircusToll(main, Block::BT_CIRCUS_ODD), 0);
}

// The flag picks the row: true the one with 45, false the one with 44. In card(5,30,40) the number
// 6 gives 30, while 5, equal to the first argument, gives 40; in card(10,1,2) the number 5 gives
// 2.
TEST_F(AbilityRows, MagicCardsAreFoundInAnyOrder) {
  theme(29, {"32 | 44 | card(10,1,2)", "32 | 45 | card(5,30,40)"});
  EXPECT_EQ(UseMagicCardBuffInfo(main, true)->GetValue(6), 30);
  EXPECT_EQ(UseMagicCardBuffInfo(main, true)->GetValue(5), 40);
  EXPECT_EQ(UseMagicCardBuffInfo(main, false)->GetValue(5), 2);
}

// Cities 2 and 3 share camp 7, and only the first of them gets the ability. The 9 comes from
// start(41,7,9); the row with 40 and the one that lacks its arguments must not disturb the search.
TEST_F(AbilityRows, TheFirstBlockOfACampHasItsAbility) {
  theme(27, {"32 | 0 | start(40,7,8)", "32 | 0 | start(41,7,9)", "32 | 0 | start(41)"});
  EXPECT_EQ(GetCampAbilityId(main, 2), 9);
  EXPECT_EQ(GetCampAbilityId(main, 3), -1);
}

// The phase can be read but "many" can't. Were the count taken as 0, nine signs would already fill
// a city.
TEST_F(AbilityRows, NoCityIsFullOfSignsByARuleThatCannotBeRead) {
  theme(22, {"53 | 0 | tarot(1,many)"});
  EXPECT_FALSE(Mat4th_Ability(main).isFull(9));
}

}  // namespace

#include "servers/mastery.h"

#include <gtest/gtest.h>

#include "data/records/first_map.h"
#include "data/tables/data_manager.h"
#include "servers/match/loadouts.h"
#include "servers/test_client.h"

namespace servers {
namespace {

TEST(Masteries, TheBonusOfABoardIsTakenIntoAMatch) {
  constexpr int32_t penguinsBoard = 21, penguinsSecondForm = 6, ability = 1002;
  DataManager::get().LoadData();
  Servers servers({.account = AccountKind::sample});
  TestClient client(servers);
  Player& ann = client.logIn("ann");
  USER_MASTERY_INFO& board = boardOf(ann, penguinsBoard);
  board.slot.fill(40);
  board.rewardValue = 25;
  board._abilityId = ability;
  ann.equip.character.iteminfo_char_ID = penguinsSecondForm;
  const USER_EQUIP_INFO equip = takeLoadout(ann, firstMap).equip;
  EXPECT_EQ(equip.masteryCharacter.increaseInfo.masteryActiveRate, 1000);
  EXPECT_EQ(equip.masteryCharacter.masteryAbilityId, ability);
}

}  // namespace
}  // namespace servers

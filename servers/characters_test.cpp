#include "net/messages/characters.h"

#include <gtest/gtest.h>

#include "data/records/rows_character_upgrade.h"
#include "data/tables/data_manager.h"
#include "servers/owned_items.h"
#include "servers/test_client.h"

namespace servers {
namespace {

TEST(Characters, KeepWhatTheyAscendedToWhenTheyEvolveByChance) {
  constexpr int32_t fox = 1, cat = 7, highest = 10, higherTolls = 1, plus = 3;
  DataManager::get().LoadData();
  Servers servers({.account = AccountKind::hoarder});
  TestClient client(servers);
  Player& ann = client.logIn("ann");
  std::set<int32_t> became;
  for (int i = 0; i < 40; ++i)
    for (const int32_t ability : {higherTolls, plus}) {
      USER_ITEM_CHARACTER& one = ann.state<Belongings>().characters.emplace_back();
      one = {.seq = ann.nextSeq(), .iteminfo_char_ID = fox, .grade = highest, .transcendId = ability};
      one.exp = highestExp(fox, highest);
      P_CG_SMELT_CHARACTER request;
      request.userItemSeq = one.seq;
      const USER_ITEM_CHARACTER result = client.ask<P_GC_SMELT_CHARACTER>(request).userItemInfo;
      became.insert(result.iteminfo_char_ID);
      const auto* odds = tables().GetCharTrsdAbilityIdList(result.iteminfo_char_ID, result.grade);
      if (std::ranges::count(*odds->abilities, ability) > 0)
        EXPECT_EQ(result.transcendId, ability);
      else
        EXPECT_EQ(std::ranges::count(*odds->abilities, result.transcendId), 1) << result.transcendId;
    }
  EXPECT_TRUE(became.contains(fox) && became.contains(cat)) << "with the plus ability, and without it";
}

}  // namespace
}  // namespace servers

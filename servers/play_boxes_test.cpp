#include "servers/play_boxes.h"

#include <gtest/gtest.h>

#include "data/tables/data_manager.h"
#include "servers/servers.h"

namespace servers {
namespace {

TEST(PlayBoxServer, BoxesComeWithTheLastPlacementMatch) {
  DataManager::get().LoadData();
  Servers servers({.account = AccountKind::newPlayer});
  Player& ann = servers.signIn("ann");
  const auto count = [&] {
    return std::ranges::count_if(ann.state<PlayBoxes>().boxes, [](const auto& box) { return box.seq != 0; });
  };
  for (int match = 1; match <= 6; ++match) {
    ++ann.record.ladderPlayCount;
    fillPlayBoxes(ann, true);
    EXPECT_EQ(count(), std::max(match - 4, 0));
  }
}

}  // namespace
}  // namespace servers

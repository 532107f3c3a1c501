#include "match/board/hud_places.h"

#include "match/script/test_script.h"

namespace {

using HudPlaces = ScriptedMatch;

TEST_F(HudPlaces, PartnersFaceEachOtherFromEverySeat) {
  begin("room teams=1 views=0");
  for (const auto& [own, partner] : {std::pair{1, 2}, {2, 1}, {3, 4}, {4, 3}}) {
    main().CurrentMyPlayerID = own;
    EXPECT_EQ(GetHUDIndex(main(), partner), 2) << own;
    std::set<int32_t> taken;
    for (const int64_t id : {1, 2, 3, 4}) taken.insert(GetHUDIndex(main(), id));
    EXPECT_EQ(taken, (std::set<int32_t>{0, 1, 2, 3})) << own;
  }
}

}  // namespace

#include "maps/wedding/wedding_model.h"
#include "match/script/test_script.h"
#include "text/format.h"

namespace {

using Wedding = ScriptedMatch;

TEST_F(Wedding, TheGuideShowsWhereTheBouquetChangesHands) {
  begin("room seats=4 teams=1 mapID=148 views=0");
  for (const auto& [playerID, block] : {std::pair(2, 20), {3, 4}, {4, 5}})
    play(text::format("MOVE_FORWARD playerID={0} step={1} fakeStep={1} causeType=-1", playerID, block));
  constexpr int32_t good = 211, bad = 221;
  struct Case {
    int32_t ability;
    int64_t holder;
    std::vector<int32_t> blocks;
  };
  WeddingModel& model = main().state<WeddingModel>();
  for (const Case& c : {Case{bad, 1, {5, 6, 7, 8}},
                        {good, 3, {5, 6, 7}},
                        {good, 1, {}},
                        {good, 2, {}},
                        {bad, 2, {}},
                        {bad, 3, {}}}) {
    model.bouquet.setAbility(c.ability);
    model.bouquet.AttachToPlayer(c.holder);
    EXPECT_EQ(model.guideBlocks(main()), c.blocks) << c.ability << " with " << c.holder;
  }
}

}  // namespace

#include "match/effects/toll_plates.h"

#include "match/script/test_script.h"
#include "text/short_amount.h"
#include "widgets/label.h"
#include "widgets/measure.h"
#include "widgets/sprite.h"

namespace {

struct Plates : ScriptedMatch {
  std::string on(int32_t block) const {
    const auto marks = stage()._uiRoot->find("block_marks");
    const auto place = stage().GetRegion(block)->worldPosition();
    std::string said;
    for (size_t i = 0; i < marks->childCount(); ++i) {
      const engine::Object& plate = marks->child(i);
      const auto label = plate.active() ? plate.find("toll") : nullptr;
      const auto spot = widget::seenFrom(place, *stage().GetRegion(block), plate);
      if (label && std::abs(plate.worldPosition().x - spot.x) < 0.01f &&
          std::abs(plate.worldPosition().y - spot.y) < 0.2f)
        said +=
            plate.find("owner")->get<widget::Sprite>()->name() + " " + label->get<widget::Label>()->text();
    }
    return said;
  }
};

TEST_F(Plates, SayWhoseEachBlockIsAndWhatItCosts) {
  begin("block 4 owner=2 grade=1\nGIVE_TURN toId=2 remainedCycle=20 diceNum=2\nwait 1");
  const auto toll = [this] { return text::shortAmount(main().GetBlockCurrentToll(&block(4))); };
  EXPECT_EQ(on(4), "owner_blue " + toll());
  EXPECT_EQ(on(5), "");
  play("CHANGE_BLOCK_GRADE blockID=4 grade=3\nwait 2");
  EXPECT_EQ(on(4), "owner_blue " + toll());
  main().ExpectBlock(4).SetOwnerAndGrade(1, 3, false, -1);
  play("PAUSE_TURN playerID=2 bIs=false\nwait 1");
  EXPECT_EQ(on(4), "owner_red " + toll());
}

}  // namespace

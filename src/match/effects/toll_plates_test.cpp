#include "match/effects/toll_plates.h"

#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "text/format.h"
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

// At both sides of the ring the blocks of the back tell their tolls where pieces of the front have their heads.
TEST_F(Plates, LeaveTheFacesOfPiecesAndTheirBlocksFree) {
  begin(
      "room seats=2\nseat 1 _currentBlockId=5\nseat 2 _currentBlockId=19\nblock 7 owner=1 grade=3\n"
      "block 8 owner=2 grade=3\nblock 16 owner=1 grade=3\nblock 17 owner=2 grade=3");
  const engine::Object& marks = *stage()._uiRoot->find("block_marks");
  const auto check = [&](const char* when) {
    pass(1), picture(when);
    std::vector<widget::Bounds> signs;
    stage()._uiRoot->forEach([&](engine::Object& one) {
      const bool isSign =
          one.name() == "INGAME_BLOCK_TOLL_PLATE" || one.name() == "INGAME_ALERT_MOVABLE_TOLLS_DANGER";
      if (isSign && one.activeInHierarchy()) signs.push_back(widget::bounds(*one.find("bg"), &marks));
    });
    ASSERT_EQ(signs.size(), 4u) << when;
    const auto isCovered = [&](engine::Vec3 spot) {
      return std::ranges::any_of(signs, [&](const widget::Bounds& sign) {
        return spot.x > sign.min.x && spot.x < sign.max.x && spot.y > sign.min.y && spot.y < sign.max.y;
      });
    };
    const auto onScreen = [&](const engine::Object& from, float up) {
      return marks.toWorld().inverse().point(
          widget::seenFrom(from.worldPosition() + engine::Vec3(0, up), from, marks));
    };
    for (const int32_t id : {5, 19})
      EXPECT_FALSE(isCovered(onScreen(*stage().GetRegion(id), 0))) << when << ": read as the toll of " << id;
    for (const int64_t id : {1, 2}) {
      const engine::Object& piece = stage().GetIngameCharacter(id)->object();
      EXPECT_FALSE(isCovered(onScreen(piece, 0.6f))) << when << ": the face of " << id;
    }
  };
  check("faces_before_the_turn");
  play("GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nPAUSE_TURN playerID=1 bIs=false\nwait 1");
  check("faces_and_the_reach");
}

// The front corner of the first block behind each side corner is the back corner of the last one before it.
TEST_F(Plates, LeaveTheHousesBelowTheSideCornersFree) {
  begin(
      "room seats=2\nseat 1 _currentBlockId=12\nseat 2 _currentBlockId=12\nblock 5 owner=1 grade=1\n"
      "block 7 owner=2 grade=1\nblock 17 owner=2 grade=1\nblock 19 owner=1 grade=1\n"
      "GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nPAUSE_TURN playerID=1 bIs=false\nwait 1");
  pass(1), picture("side_corners");
  const engine::Object& marks = *stage()._uiRoot->find("block_marks");
  for (const int32_t id : {5, 19}) {
    const engine::Object& region = *stage().GetRegion(id);
    const engine::Vec3 roof = marks.toWorld().inverse().point(
        widget::seenFrom(region.worldPosition() + engine::Vec3(0, 0.35f), region, marks));
    stage()._uiRoot->forEach([&](engine::Object& one) {
      if (one.name() != "INGAME_BLOCK_TOLL_PLATE" || !one.activeInHierarchy()) return;
      const widget::Bounds box = widget::bounds(*one.find("bg"), &marks);
      EXPECT_FALSE(roof.x > box.min.x && roof.x < box.max.x && roof.y > box.min.y && roof.y < box.max.y)
          << id;
    });
  }
}

// A toll that makes way for the piece on the next block stays on its own one.
TEST_F(Plates, MakeWayWithoutLeavingTheirBlocks) {
  begin(
      "room seats=2\nseat 1 _currentBlockId=0\nseat 2 _currentBlockId=4\nblock 1 owner=2 grade=1\n"
      "block 5 owner=1 grade=1\nblock 23 owner=1 grade=1");
  pass(1), picture("tolls_beside_pieces");
  engine::Object& marks = *stage()._uiRoot->find("block_marks");
  const auto onScreen = [&](int32_t id) {
    const engine::Object& region = *stage().GetRegion(id);
    return marks.toWorld().inverse().point(widget::seenFrom(region.worldPosition(), region, marks)).x;
  };
  const float block = std::abs(onScreen(1) - onScreen(2));
  std::vector<float> plates;
  marks.forEach([&](const engine::Object& one) {
    if (one.name() == "INGAME_BLOCK_TOLL_PLATE" && one.active()) plates.push_back(one.position().x);
  });
  ASSERT_EQ(plates.size(), 3u);
  for (const int32_t id : {1, 5, 23})
    EXPECT_TRUE(std::ranges::any_of(plates, [&](float x) { return std::abs(x - onScreen(id)) < block / 2; }))
        << id;
}

// On wide screens the tolls of the back stand so close that one hides what lies below the other.
TEST_F(Plates, LeaveTheFactorsOfTheirNeighboursFree) {
  std::string head = "room seats=2\nseat 1 _currentBlockId=1\nseat 2 _currentBlockId=1";
  for (int id = 2; id < 24; ++id)
    if (id % 6 != 0)
      head += "\nblock " + std::to_string(id) + " owner=" + std::to_string(id % 2 + 1) + " grade=3";
  begin(head);
  const auto marks = stage()._uiRoot->find("block_marks");
  const std::vector<int> raised{2, 8, 10, 15, 16, 21};
  for (const int id : raised)
    play("ADD_BUFF_TO_BLOCK playerID=1 buffType=1 turnCount=3 triggerPlayerID=2 buffValue=4 blockID=" +
         std::to_string(id));
  const auto check = [&](const char* when) {
    pass(1), picture(when);
    for (const int id : raised) {
      const auto factor = stage().GetRegion(id)->findDeep("INGAME_EFFECT_MULTIPLE_PRICE");
      ASSERT_TRUE(factor && factor->active()) << id;
      const engine::Vec3 at =
          marks->toWorld().inverse().point(widget::seenFrom(factor->worldPosition(), *factor, *marks));
      stage()._uiRoot->forEach([&](engine::Object& one) {
        if (one.name() != "INGAME_BLOCK_TOLL_PLATE" || !one.activeInHierarchy()) return;
        const widget::Bounds box = widget::bounds(*one.find("bg"), marks.get());
        EXPECT_FALSE(at.x > box.min.x && at.x < box.max.x && at.y > box.min.y && at.y < box.max.y)
            << when << ": the factor of " << id;
      });
    }
  };
  check("factors_before_the_turn");
  play("GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nPAUSE_TURN playerID=1 bIs=false\nwait 1");
  check("factors_and_the_reach");
}

// A late board in reach: large labels stand among the small plates, and a piece's face among both.
TEST_F(Plates, LeaveOneAnotherFreeWhereManyMakeWay) {
  std::string head = "room seats=2\nseat 1 _currentBlockId=13\nseat 2 _currentBlockId=20";
  for (const int id : {13, 14, 20, 21, 22}) head += text::format("\nblock {0} owner=1 grade=3", id);
  for (const int id : {1, 15, 16, 17, 19, 23}) head += text::format("\nblock {0} owner=2 grade=3", id);
  begin(head);
  play("GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nPAUSE_TURN playerID=1 bIs=false\nwait 1");
  pass(1), picture("many_make_way");
  const engine::Object& marks = *stage()._uiRoot->find("block_marks");
  std::vector<widget::Bounds> signs;
  stage()._uiRoot->forEach([&](engine::Object& one) {
    const bool isSign =
        one.name() == "INGAME_BLOCK_TOLL_PLATE" || one.name() == "INGAME_ALERT_MOVABLE_TOLLS_DANGER";
    if (isSign && one.activeInHierarchy()) signs.push_back(widget::bounds(*one.find("bg"), &marks));
  });
  ASSERT_EQ(signs.size(), 11u);
  for (size_t i = 0; i < signs.size(); ++i)
    for (size_t k = 0; k < i; ++k) {
      const float across =
          std::min(signs[i].max.x, signs[k].max.x) - std::max(signs[i].min.x, signs[k].min.x);
      const float up = std::min(signs[i].max.y, signs[k].max.y) - std::max(signs[i].min.y, signs[k].min.y);
      EXPECT_FALSE(across > 10 && up > 6) << i << " and " << k << " at " << signs[i].min.x;
    }
}

}  // namespace

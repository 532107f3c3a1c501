#include "match/effects/toll_plates.h"

#include "engine/draw.h"
#include "match/camera_control.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "text/format.h"
#include "text/short_amount.h"
#include "widgets/label.h"
#include "widgets/measure.h"
#include "widgets/sprite.h"

namespace {

struct Plates : ScriptedMatch {
  engine::Object& marks() const { return *stage()._uiRoot->find("block_marks"); }
  engine::Vec3 onScreen(const engine::Object& from, engine::Vec3 away = {}) const {
    return marks().toWorld().inverse().point(widget::seenFrom(from.worldPosition() + away, from, marks()));
  }

  static engine::Vec3 tipOf(const engine::Object& plate) {
    return plate.position() + plate.find("tail")->position() * plate.scale().x;
  }

  // How far from the middle of the block the toll's tail ends: from 1 on it is another block's ground.
  float missedBy(const engine::Object& plate, int32_t block) const {
    const engine::Object& region = *stage().GetRegion(block);
    const engine::Vec3 way = tipOf(plate) - onScreen(region);
    const engine::Vec3 size = onScreen(region, {0.82f, 0.4555f}) - onScreen(region);
    return std::abs(way.x / size.x) + std::abs(way.y / size.y);
  }

  std::string on(int32_t block) const {
    std::string said;
    marks().forEach([&](const engine::Object& one) {
      if (one.name() == "INGAME_BLOCK_TOLL_PLATE" && one.active() && missedBy(one, block) < 1)
        said += one.find("plate/owner")->get<widget::Sprite>()->name() + " " +
                one.find("plate/toll")->get<widget::Label>()->text();
    });
    return said;
  }

  // The frames of all tolls, small and large.
  std::vector<widget::Bounds> tolls() const {
    std::vector<widget::Bounds> found;
    stage()._uiRoot->forEach([&](engine::Object& one) {
      const auto frame = one.name() == "INGAME_BLOCK_TOLL_PLATE"             ? one.find("plate/bg")
                         : one.name() == "INGAME_ALERT_MOVABLE_TOLLS_DANGER" ? one.find("bg")
                                                                             : nullptr;
      if (frame && frame->activeInHierarchy()) found.push_back(widget::bounds(*frame, &marks()));
    });
    return found;
  }

  static bool isIn(const widget::Bounds& box, engine::Vec3 spot) {
    return spot.x > box.min.x && spot.x < box.max.x && spot.y > box.min.y && spot.y < box.max.y;
  }
  bool isCovered(engine::Vec3 spot) const {
    return std::ranges::any_of(tolls(), [&](const widget::Bounds& toll) { return isIn(toll, spot); });
  }
};

constexpr std::string_view ownTurn =
    "GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nPAUSE_TURN playerID=1 bIs=false\nwait 1";

TEST_F(Plates, SayWhoseEachBlockIsAndWhatItCosts) {
  begin("block 4 owner=2 grade=1\nGIVE_TURN toId=2 remainedCycle=20 diceNum=2\nwait 1");
  const auto toll = [this] { return text::shortAmount(main().GetBlockCurrentToll(&block(4))); };
  EXPECT_EQ(on(4), "owner_blue " + toll());
  EXPECT_EQ(on(5), "");
  play("CHANGE_BLOCK_GRADE blockID=4 grade=3\nwait 2");
  EXPECT_EQ(on(4), "owner_blue " + toll());
  play("CHANGE_BLOCK_OWNER playerID=1 blockID=4 newOwnerID=1 grade=3 causeType=-1\nwait 4");
  EXPECT_EQ(on(4), "owner_red " + toll());
}

// A late board with pieces at the corners: many tolls have to stand elsewhere, and still say whose they are.
TEST_F(Plates, PointToTheirBlocksWhereverTheyStand) {
  std::string head =
      "room seats=4\nseat 1 _currentBlockId=18\nseat 2 _currentBlockId=5\nseat 3 _currentBlockId=19\n"
      "seat 4 _currentBlockId=11";
  std::vector<int32_t> owned;
  for (int32_t id = 1; id < 24; ++id)
    if (id % 6 != 0) {
      owned.push_back(id);
      head += text::format("\nblock {0} owner={1} grade={2}", id, id % 4 + 1, id % 3 + 1);
    }
  begin(head);
  const auto check = [&](const char* when) {
    pass(1);
    picture(when);
    std::vector<const engine::Object*> plates;
    marks().forEach([&](const engine::Object& one) {
      if (one.name() == "INGAME_BLOCK_TOLL_PLATE" && one.active()) plates.push_back(&one);
    });
    ASSERT_EQ(plates.size(), owned.size());
    std::vector<engine::Vec3> places;
    for (const auto* plate : plates) places.push_back(plate->position());
    pass(0.5);
    for (size_t i = 0; i < owned.size(); ++i) {
      EXPECT_LT((plates[i]->position() - places[i]).length(), 1) << when << ": does not rest: " << owned[i];
      EXPECT_LT(missedBy(*plates[i], owned[i]), 1) << when << ": " << owned[i];
      EXPECT_FALSE(isCovered(tipOf(*plates[i]))) << when << ": the tail to " << owned[i];
    }
  };
  check("tolls_of_a_late_board");
  engine::Screen::resize(960, 720);  // leaves room between the board and the panels
  pass(1);
  stage()._cameraControl->MainCamera()->size *= 0.85f;
  check("tolls_from_close_by");
  engine::Screen::resize(1280, 720);
  play(std::string(ownTurn));
  check("tolls_and_the_reach");
  // There the panels leave no room for all factors beside the tolls in front.
  engine::Screen::resize(1600, 720);
  for (const int id : {2, 20, 21, 22})
    play("ADD_BUFF_TO_BLOCK playerID=1 buffType=1 turnCount=3 triggerPlayerID=2 buffValue=4 blockID=" +
         std::to_string(id));
  check("tolls_on_a_wide_screen");
}

// At both sides of the ring the blocks of the back tell their tolls where pieces of the front have their heads.
TEST_F(Plates, LeaveTheFacesOfPiecesFree) {
  begin(
      "room seats=2\nseat 1 _currentBlockId=5\nseat 2 _currentBlockId=19\nblock 7 owner=1 grade=3\n"
      "block 8 owner=2 grade=3\nblock 16 owner=1 grade=3\nblock 17 owner=2 grade=3");
  const auto check = [&](const char* when) {
    pass(1);
    picture(when);
    EXPECT_EQ(tolls().size(), 4u) << when;
    for (const int64_t id : {1, 2}) {
      const engine::Object& figure = *stage().GetIngameCharacter(id)->RenderObject()->find("main");
      EXPECT_FALSE(isCovered(onScreen(figure, {0, 0.6f}))) << when << ": the face of " << id;
    }
  };
  check("faces_before_the_turn");
  play(std::string(ownTurn));
  check("faces_and_the_reach");
}

// The front corner of the first block behind each side corner is the back corner of the last one before it.
TEST_F(Plates, LeaveTheHousesBelowTheSideCornersFree) {
  begin(
      "room seats=2\nseat 1 _currentBlockId=12\nseat 2 _currentBlockId=12\nblock 4 owner=1 grade=3\n"
      "block 5 owner=1 grade=1\nblock 7 owner=2 grade=3\nblock 17 owner=2 grade=3\n"
      "block 19 owner=1 grade=1\nblock 20 owner=1 grade=3\n" +
      std::string(ownTurn));
  pass(1);
  picture("side_corners");
  for (const int32_t id : {4, 5, 19, 20})
    for (const float up : {0.35f, 0.6f})
      EXPECT_FALSE(isCovered(onScreen(*stage().GetRegion(id), {0, up}))) << id << " at " << up;
}

// Anywhere else a neighbour's toll would seem to change.
TEST_F(Plates, TellBesideThemHowLongTheyAreRaised) {
  begin(
      "room seats=2\nseat 1 _currentBlockId=1\nblock 10 owner=1 grade=3\nblock 21 owner=2 grade=3\n"
      "ADD_BUFF_TO_BLOCK playerID=1 buffType=4 buffValue=30 turnCount=2 triggerPlayerID=1 blockID=10\n"
      "ADD_BUFF_TO_BLOCK playerID=2 buffType=4 buffValue=30 turnCount=2 triggerPlayerID=2 blockID=21\nwait "
      "1");
  pass(1);
  picture("raised_for_two_turns");
  const std::vector<widget::Bounds> plates = tolls();
  ASSERT_EQ(plates.size(), 2u);
  for (const int32_t id : {10, 21}) {
    const widget::Bounds turns = widget::bounds(*stage().GetBlockAlert(id)->CurAlert(), &marks());
    EXPECT_TRUE(std::ranges::any_of(plates, [&](const widget::Bounds& toll) {
      const engine::Vec3 way = turns.center() - toll.center();
      return std::abs(way.x) < 150 && std::abs(way.y) < 26 && !isCovered(turns.center());
    })) << id;
  }
}

// Also where a button stands beside the board.
TEST_F(Plates, TellEverywhereHowTheyAreRaised) {
  const std::vector<int32_t> raised{1, 4, 5, 7, 10, 17, 19, 20};
  std::string head =
      "room seats=2\nseat 1 _currentBlockId=13 petInfo.seq=1 petInfo.id=2 petInfo.stamina=60 "
      "petInfo.onTriggerAbilityIds=1,2,3\nseat 2 _currentBlockId=14";
  for (const int32_t id : raised) head += text::format("\nblock {0} owner=1 grade=1", id);
  begin(head);
  for (const int32_t id : raised)
    play("ADD_BUFF_TO_BLOCK playerID=1 buffType=4 buffValue=30 turnCount=2 triggerPlayerID=1 blockID=" +
         std::to_string(id));
  play(std::string(ownTurn));
  for (const int width : {960, 1280, 1600}) {
    engine::Screen::resize(width, 720);
    pass(1);
    picture("raised_at_" + std::to_string(width));
    std::vector<widget::Bounds> buttons;
    for (const char* name : {"btn_lang", "btn_emoticon", "btn_movable_tolls"})
      buttons.push_back(widget::bounds(*shown(name), &marks()));
    const auto isFree = [&](engine::Vec3 spot) {
      return !isCovered(spot) &&
             std::ranges::none_of(buttons, [&](const widget::Bounds& button) { return isIn(button, spot); });
    };
    for (const int32_t id : raised) {
      const auto factor = stage().GetRegion(id)->findDeep("INGAME_EFFECT_MULTIPLE_PRICE");
      const auto turns = stage().GetBlockAlert(id)->CurAlert();
      EXPECT_TRUE(factor->find("main/number_sub")->activeInHierarchy() && isFree(onScreen(*factor)))
          << "the factor of " << id << " at " << width;
      EXPECT_TRUE(turns->find("main")->activeInHierarchy() &&
                  isFree(widget::bounds(*turns, &marks()).center()))
          << "the turns of " << id << " at " << width;
    }
  }
}

TEST_F(Plates, StayWhereTheyAreWhileACardIsShown) {
  begin(
      "room seats=2\nblock 10 owner=1 grade=3\nblock 14 owner=1 grade=3\nGIVE_TURN toId=2 diceNum=2\nwait 1");
  const auto places = [this] {
    std::vector<float> found;
    for (const widget::Bounds& toll : tolls()) found.push_back(toll.min.x);
    return found;
  };
  const std::vector<float> usual = places();
  ASSERT_EQ(usual.size(), 2u);
  send("USE_SKILLCARD playerID=2 skillId=1 targetBlockID=-1");
  pass(1.2);
  picture("beside_a_card");
  EXPECT_TRUE(shown("img_SkillCard"));
  EXPECT_EQ(places(), usual);
  settle();
}

// What the player presses stands over the board in places that only some matches or moments use.
TEST_F(Plates, MakeWayForButtons) {
  begin(
      "room seats=2\nseat 1 petInfo.seq=1 petInfo.id=2 petInfo.stamina=60 petInfo.onTriggerAbilityIds=1,2,3\n"
      "block 4 owner=1 grade=3\nblock 5 owner=1 grade=3\nblock 19 owner=2 grade=3\nblock 20 owner=2 grade=3\n"
      "ADD_BUFF_TO_BLOCK playerID=1 buffType=1 turnCount=3 triggerPlayerID=2 buffValue=4 blockID=5\n"
      "GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nAUTO_PLAY playerID=1 on=true\nwait 1");
  for (const int width : {960, 1280, 1600}) {
    engine::Screen::resize(width, 720);
    pass(1);
    picture("buttons_" + std::to_string(width));
    const auto factor = stage().GetRegion(5)->findDeep("INGAME_EFFECT_MULTIPLE_PRICE");
    ASSERT_EQ(tolls().size(), 4u);
    for (const char* name : {"btn_auto_progress", "btn_lang"}) {
      const widget::Bounds button = widget::bounds(*shown(name), &marks());
      for (const widget::Bounds& toll : tolls())
        for (const engine::Vec3 spot : {toll.min, toll.max, toll.center()})
          EXPECT_FALSE(isIn(button, spot)) << name << " at " << width;
      EXPECT_FALSE(isIn(button, onScreen(*factor)) && !isCovered(onScreen(*factor)))
          << name << " at " << width;
    }
  }
}

// On wide screens the tolls of the back stand so close that one hides what lies below the other.
TEST_F(Plates, LeaveTheFactorsOfTheirNeighboursFree) {
  std::string head = "room seats=2\nseat 1 _currentBlockId=1\nseat 2 _currentBlockId=1";
  for (int id = 2; id < 24; ++id)
    if (id % 6 != 0)
      head += "\nblock " + std::to_string(id) + " owner=" + std::to_string(id % 2 + 1) + " grade=3";
  begin(head);
  const std::vector<int> raised{2, 8, 10, 15, 16, 21};
  for (const int id : raised)
    play("ADD_BUFF_TO_BLOCK playerID=1 buffType=1 turnCount=3 triggerPlayerID=2 buffValue=4 blockID=" +
         std::to_string(id));
  const auto check = [&](const char* when) {
    pass(1);
    picture(when);
    for (const int id : raised) {
      const auto factor = stage().GetRegion(id)->findDeep("INGAME_EFFECT_MULTIPLE_PRICE");
      ASSERT_TRUE(factor && factor->active()) << id;
      const auto label =
          stage().GetBlockAlert(id)->CurAlert(1);  // says what has to be paid, and nothing else
      EXPECT_EQ(isCovered(onScreen(*factor)), label && label->active()) << when << ": the factor of " << id;
    }
  };
  check("factors_before_the_turn");
  play(std::string(ownTurn));
  check("factors_and_the_reach");
}

// A late board in reach: large labels stand among the small plates, and a piece's face among both.
TEST_F(Plates, LeaveOneAnotherFreeWhereManyMakeWay) {
  std::string head = "room seats=2\nseat 1 _currentBlockId=13\nseat 2 _currentBlockId=20";
  for (const int id : {13, 14, 20, 21, 22}) head += text::format("\nblock {0} owner=1 grade=3", id);
  for (const int id : {1, 15, 16, 17, 19, 23}) head += text::format("\nblock {0} owner=2 grade=3", id);
  begin(head);
  play(std::string(ownTurn));
  pass(1);
  picture("many_make_way");
  const std::vector<widget::Bounds> signs = tolls();
  ASSERT_EQ(signs.size(), 11u);
  for (size_t i = 0; i < signs.size(); ++i)
    for (size_t k = 0; k < i; ++k) {
      const float across =
          std::min(signs[i].max.x, signs[k].max.x) - std::max(signs[i].min.x, signs[k].min.x);
      const float up = std::min(signs[i].max.y, signs[k].max.y) - std::max(signs[i].min.y, signs[k].min.y);
      EXPECT_FALSE(across > 10 && up > 6) << i << " and " << k << " at " << signs[i].min.x;
    }
}

// Elsewhere it would be read as a neighbour's, and players look for it where it was in the last turn.
TEST_F(Plates, KeepTheirFactorsInPlaceAndOffOtherHouses) {
  std::string head = "room seats=4\nseat 1 _currentBlockId=10\nseat 2 _currentBlockId=12";
  std::vector<int32_t> owned;
  for (int32_t id = 1; id < 24; ++id)
    if (id % 3 != 0) {
      owned.push_back(id);
      head += text::format("\nblock {0} owner={1} grade=4", id, id % 4 + 1);
    }
  begin(head);
  for (const int32_t id : owned)
    play("ADD_BUFF_TO_BLOCK playerID=1 buffType=1 turnCount=-1 triggerPlayerID=2 buffValue=4 blockID=" +
         std::to_string(id));
  const auto isOnHouse = [&](engine::Vec3 spot, int32_t id) {
    const engine::Object& region = *stage().GetRegion(id);
    return isIn({onScreen(region, {-0.2f, -0.1f}), onScreen(region, {0.5f, 0.9f})}, spot);
  };
  for (const int width : {960, 1280, 1600}) {
    std::map<int32_t, engine::Vec3> places;
    engine::Screen::resize(width, 720);
    for (const std::string_view turn :
         {std::string_view("GIVE_TURN playerID=1 toId=2 diceNum=2\nwait 1"), ownTurn}) {
      play(turn);
      pass(1);
      picture(text::format("factors_{0}_{1}", width, turn == ownTurn ? "own" : "other"));
      for (const int32_t id : owned) {
        const auto factor = stage().GetRegion(id)->findDeep("INGAME_EFFECT_MULTIPLE_PRICE");
        if (!factor->find("main/number_sub")->activeInHierarchy()) continue;  // below a warning
        const engine::Vec3 place = onScreen(*factor);
        EXPECT_LT((place - places.try_emplace(id, place).first->second).length(), 16)
            << id << " at " << width;
        EXPECT_FALSE(isCovered(place)) << id << " at " << width;
        for (const int32_t other : owned)
          EXPECT_FALSE(other != id && isOnHouse(place, other)) << id << " on " << other << " at " << width;
      }
      EXPECT_EQ(places.size(), owned.size());
    }
  }
}

TEST_F(Plates, MakeWayForWhatAThemeCountsOverTheBoard) {
  begin(
      "room mapID=160\nseat 1 _currentBlockId=2\nblock 8 owner=2 grade=4\nblock 10 owner=2 grade=4\n"
      "block 11 owner=2 grade=3\nblock 13 owner=2 grade=3\nblock 14 owner=1 grade=4\n" +
      std::string(ownTurn));
  picture("tolls_around_a_gauge");
  const widget::Bounds gauge = widget::bounds(*shown("INGAME_GAUGE_DRX", "popup/btn_signboard/bg"), &marks());
  ASSERT_EQ(tolls().size(), 5u);
  for (const widget::Bounds& toll : tolls()) EXPECT_FALSE(isIn(gauge, toll.center()));
}

}  // namespace

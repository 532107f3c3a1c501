// A match that is shown anew from its model looks as the one that was played up to there.
#include "engine/sprite_renderer.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "widgets/label.h"
#include "widgets/measure.h"
#include "widgets/sprite.h"

namespace {

struct ShownAnew : ScriptedMatch {
  // The pictures of the board, all that is written, and where the pieces stand.
  std::multiset<std::string> seen() const {
    std::multiset<std::string> things;
    for (const auto& block : main()._blocks)
      for (const auto& part : stage().GetRegion(block->Id())->allInChildren<engine::SpriteRenderer>())
        if (!part->object().inParents<ingame_character>())
          things.insert("block " + std::to_string(block->Id()) + ": " + part->picture() + ", red " +
                        std::to_string(std::lround(part->color.r * 10)));
    for (const auto& [id, piece] : stage()._characters) {
      const engine::Vec3 place = piece->object().worldPosition();
      if (piece->IsShown())
        things.insert("piece " + std::to_string(id) + " at " + std::to_string(std::lround(place.x * 4)) +
                      ',' + std::to_string(std::lround(place.y * 4)));
    }
    for (const auto& root : world.roots())
      for (const auto& label : root->allInChildren<widget::Label>())
        if (label->object().activeInHierarchy() && !label->text().empty())
          things.insert(label->object().name() + " says " + label->text());
    return things;
  }
  void expectSameAnew(const std::string& name) {
    picture(name + "_played");
    const auto played = seen();
    play("anew\nwait 3");
    picture(name + "_anew");
    const auto anew = seen();
    std::vector<std::string> lost, added;
    std::ranges::set_difference(played, anew, std::back_inserter(lost));
    std::ranges::set_difference(anew, played, std::back_inserter(added));
    EXPECT_THAT(lost, testing::IsEmpty());
    EXPECT_THAT(added, testing::IsEmpty());
  }
  size_t objectCount() const {
    size_t count = 0;
    for (const auto& root : world.roots()) root->forEach([&count](engine::Object&) { ++count; });
    return count;
  }
};

TEST_F(ShownAnew, InTheMiddleOfAMatchOfFour) {
  begin(R"(room seats=4
           GIVE_TURN toId=2 remainedCycle=18 diceNum=2 diceId=3
           MOVE_FORWARD playerID=2 step=4 fakeStep=4 causeType=-1
           GET_BLOCK playerID=2 blockID=4 grade=1
           CHANGE_BLOCK_GRADE playerID=2 blockID=4 grade=3 causeType=-1
           ADD_BUFF_TO_BLOCK playerID=2 blockID=4 buffType=9 buffValue=2 triggerPlayerID=2 turnCount=-1 causeType=-1
           GET_BLOCK playerID=1 blockID=9 grade=1
           GET_BLOCK playerID=4 blockID=14 grade=2
           GIVE_TURN playerID=2 toId=3 remainedCycle=18 diceNum=2 diceId=1
           MOVE_FORWARD playerID=3 step=6 fakeStep=6 causeType=-1
           ON_PRISON playerID=3 blockId=6 remainedCount=3
           PAY_TAX playerID=4 buildingCount=1 curAmount=10000000 fromBeforeMoney=10000000
           BANKRUPT playerID=4 causeType=-1
           wait
           GIVE_TURN playerID=3 toId=1 remainedCycle=17 diceNum=2 diceId=1
           PAUSE_TURN playerID=1 bIs=false
           wait 6)");
  expectSameAnew("anew_four");
  EXPECT_EQ(shown("remain_cycle_count_label")->get<widget::Label>()->text(), "17");
  requests();
  tap("btn_roll");
  EXPECT_THAT(requests(), testing::ElementsAre(testing::HasSubstr("THROW_DICE")));
}

TEST_F(ShownAnew, ForASpectator) {
  begin(R"(room seats=4 teams=1 me=watcher
           APPLY_START_ITEM
           GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1
           PAUSE_TURN playerID=1 bIs=false
           THROW_DICE playerID=1 dice1=1 dice2=3 throwDiceId=1
           MOVE_FORWARD playerID=1 step=4 fakeStep=4 causeType=-1
           GET_BLOCK playerID=1 blockID=4 grade=1
           GIVE_TURN playerID=1 toId=3 remainedCycle=18 diceNum=2 diceId=1
           PAUSE_TURN playerID=3 bIs=false
           wait 6)");
  expectSameAnew("anew_spectator");
}

TEST_F(ShownAnew, WithWhatBuffsHaveMadeOfTheDiceAndThePieces) {
  begin(R"(GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1
           PAUSE_TURN playerID=1 bIs=false
           ADD_BUFF_TO_CHAR targetPlayerID=1 triggerPlayerID=1 buffType=34 turnCount=2 causeType=1001
           ADD_BUFF_TO_CHAR targetPlayerID=2 triggerPlayerID=1 buffType=57 turnCount=2 causeType=1001
           wait 6)");
  EXPECT_TRUE(shown("triple", "btn_roll"));
  EXPECT_THAT(seen(), testing::Contains(testing::EndsWith("says Throws one die only")));
  const widget::Bounds first = widget::worldBounds(*shown("INGAME_STATUS_ALERT_SKILL_BUFF", "main/bg")),
                       second = widget::worldBounds(*shown("INGAME_STATUS_ALERT_SKILL_DEBUFF", "main/bg"));
  EXPECT_TRUE(first.max.x < second.min.x || second.max.x < first.min.x || first.max.y < second.min.y ||
              second.max.y < first.min.y);
  expectSameAnew("anew_buffs");
  EXPECT_TRUE(shown("triple", "btn_roll"));
}

TEST_F(ShownAnew, InTheMiddleOfAWalkTheMatchGoesOnAndNothingIsLeftBehind) {
  begin("GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nanew\nwait 2");
  const size_t before = objectCount();
  const engine::Vec3 camera = world.find("Main Camera")->position();
  send(
      "MOVE_FORWARD playerID=1 step=7 fakeStep=7 causeType=-1\nMOVE_FORWARD playerID=2 step=2 fakeStep=2 "
      "causeType=-1");
  pass(1.2);
  main().start(main().ShowAnew());
  play("anew\nwait 2");
  EXPECT_EQ(stage().GetIngameCharacter(1)->CurrentBlock, 7);
  EXPECT_EQ(stage().GetIngameCharacter(2)->CurrentBlock, 2);
  EXPECT_EQ(world.find("Main Camera")->position(), camera);
  EXPECT_EQ(objectCount(), before);
}

}  // namespace

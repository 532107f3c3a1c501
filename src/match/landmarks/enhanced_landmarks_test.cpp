#include "engine/assets.h"
#include "engine/particles.h"
#include "engine/sprite_renderer.h"
#include "match/aiming/test_cards.h"
#include "match/board/block_control.h"
#include "match/effects/block_highlight.h"

namespace {

struct EnhancedLandmark : ScriptedCards {
  void beginWith(int32_t landmarkId, int32_t grade) {
    begin(
        text::format("room seats=4\nseat 2 blockEnhanceInfo[0].blockId=4 blockEnhanceInfo[0].level=1 "
                     "blockEnhanceInfo[0].landmarkId={0}\nblock 4 owner=2 grade={1}",
                     landmarkId, grade));
  }
  void say(bool isBuild) {
    play(text::format("ENHANCED_LANDMARK_BUILD playerID=2 currentBlockID=4 isBuild={0}", isBuild ? 1 : 0));
  }
  void upgrade() {
    block(4).SetGrade(block(4).MaxGrade(), true);
    pass(3);
  }
  std::vector<std::string> tops() const {  // what is seen on the block
    std::vector<std::string> names;
    stage().GetRegion(4)->forEach([&](engine::Object& part) {
      if (!part.activeInHierarchy() || part.worldScale().y < 0.05f) return;
      if (part.name() == "ENHANCED_LANDMARK") names.push_back("enhanced");
      if (part.name().starts_with("INGAME_OBJECT_BUILDING4_CHAR")) names.push_back("ordinary");
    });
    return names;
  }
};

using testing::ElementsAre;

TEST_F(EnhancedLandmark, WaitsForTheHighestGradeIsShownAnewAndGivesWayAgain) {
  beginWith(10, 2);
  say(true);
  pass(1);
  EXPECT_THAT(tops(), ElementsAre());
  upgrade();
  EXPECT_THAT(tops(), ElementsAre("enhanced"));
  EXPECT_TRUE(shown("ENHANCED_LANDMARK", "pivot/ENHANCED_LANDMARK_EFFECT"));
  play("RUN_ENHANCED_LANDMARK playerID=2 currentBlockID=4 landmarkID=10 abilityID=1");
  pass(0.5);
  EXPECT_EQ(textOf("INGAME_ALERT_ITEM_STATUS_LANDMARK", "main/text_02"), "Windmill");
  const auto stars = shown("ENHANCED_LANDMARK_EFFECT", "stars");
  EXPECT_GT(stars->get<engine::ParticleSystem>()->count(), 0u);
  picture("landmark");
  play("anew");
  EXPECT_THAT(tops(), ElementsAre("enhanced"));
  say(false);
  EXPECT_THAT(tops(), ElementsAre("ordinary"));
}

TEST_F(EnhancedLandmark, GivesWayToAnOrdinaryOneAsBrightAsBefore) {
  const auto colors = [this] {
    std::vector<engine::Color> all;
    const auto mount = stage().GetRegion(4)->findDeep("building_mount");
    for (const auto& sprite : mount->allInChildren<engine::SpriteRenderer>(false))
      all.push_back(sprite->color);
    return all;
  };
  const auto darken = [this](bool isDark) {
    main().object().get<BlockHighlight>()->ChangeAllBlockDark(isDark);
  };
  beginWith(10, 3);
  const auto before = colors();
  darken(true);
  say(true);
  pass(3);
  darken(false);
  EXPECT_THAT(tops(), ElementsAre("enhanced"));
  say(false);
  EXPECT_EQ(colors(), before);
}

TEST_F(EnhancedLandmark, ABuildThatIsCalledOffLeavesTheOrdinaryOne) {
  beginWith(10, 2);
  say(true);
  say(false);
  upgrade();
  EXPECT_THAT(tops(), ElementsAre("ordinary"));
  say(true);
  pass(0.25);
  say(false);
  pass(2);  // while the ordinary one falls
  EXPECT_THAT(tops(), ElementsAre("ordinary"));
}

TEST_F(EnhancedLandmark, ComesBackWithItsCity) {
  beginWith(10, 3);
  say(true);
  pass(2);
  block(4).ClearOwner();
  pass(2);
  EXPECT_THAT(tops(), ElementsAre());
  const engine::Pending built = block(4).SetOwnerAndGrade(2, 3, false, -1);
  EXPECT_TRUE(passUntil([&] { return built.done(); }));
  EXPECT_THAT(tops(), ElementsAre("enhanced"));
}

TEST_F(EnhancedLandmark, RisesWhereAGhostStood) {
  beginWith(10, 3);
  play("CHANGE_BLOCK_OWNER playerID=3 blockID=4 newOwnerID=3 grade=3 causeType=-1\nwait 4");
  play("BANKRUPT playerID=3 causeType=-1 causeID=-1\nwait 3\nGET_BLOCK playerID=2 blockID=4 grade=3");
  say(true);
  pass(3);
  picture("landmark_after_a_ghost");
  EXPECT_THAT(tops(), ElementsAre("enhanced"));
  EXPECT_NEAR(stage()._blockControl->building(4)->scale().y, 1, 0.01);
}

TEST_F(EnhancedLandmark, IsNotBuiltForWhoTakesOverFromABankrupt) {
  beginWith(10, 2);
  say(true);
  play("BANKRUPT playerID=2 causeType=-1 causeID=-1\nwait 1\nGET_BLOCK playerID=3 blockID=4 grade=3\nwait 3");
  EXPECT_THAT(tops(), ElementsAre("ordinary"));
}

TEST_F(EnhancedLandmark, IsNotBuiltForWhoTakesOverBeforeTheHighestGrade) {
  beginWith(10, 2);
  say(true);
  play("CHANGE_BLOCK_OWNER playerID=3 blockID=4 newOwnerID=3 grade=2 causeType=-1\nwait 3");
  upgrade();
  EXPECT_THAT(tops(), ElementsAre("ordinary"));
  play("CHANGE_BLOCK_OWNER playerID=2 blockID=4 newOwnerID=2 grade=3 causeType=-1\nwait 6");
  EXPECT_THAT(tops(), ElementsAre("enhanced")) << "it has come back";
}

TEST_F(EnhancedLandmark, WhatTheTablesLackIsPlainOrNotShown) {
  beginWith(999, 3);
  say(true);
  pass(2);
  EXPECT_THAT(tops(), ElementsAre("enhanced"));
  const auto drawingOf = [](const engine::Ref<engine::Object>& model) {
    return model->inChildren<engine::SpriteRenderer>(true)->picture();
  };
  EXPECT_EQ(drawingOf(shown("ENHANCED_LANDMARK")), drawingOf(engine::assets::instantiate(plainLandmark)));
  play(
      "RUN_ENHANCED_LANDMARK playerID=-1 currentBlockID=4 landmarkID=10 abilityID=1\n"
      "RUN_ENHANCED_LANDMARK playerID=2 currentBlockID=4 landmarkID=10 abilityID=999");
  EXPECT_FALSE(shown("INGAME_ALERT_ITEM_STATUS_LANDMARK"));
  play("ENHANCED_LANDMARK_BUILD playerID=2 currentBlockID=99 isBuild=1");
  EXPECT_EQ(errors().size(), 1u);
  EXPECT_FALSE(main().IsBuildEnhanceLandmark(99));
}

}  // namespace

#include "ui/scene_message_ex.h"

#include "app/game_global.h"
#include "app/privileges.h"
#include "platform/front/player_helpers.h"
#include "testing/playing.h"

namespace {

using SceneMessages = Playing;

TEST_F(SceneMessages, ATutorialIsDoneByItsFlagOrByTheVersionServersWord) {
  global().ownRecords().privilegeInfo.tutorial = {1, 0, 0};
  global().patch_TutorialPassList = {2};
  EXPECT_FALSE(SceneMessageEx::IsTutorialCompleted("tutorial_skillcard_gacha"));
  EXPECT_TRUE(SceneMessageEx::IsTutorialCompleted("tutorial_ingame"));
  EXPECT_TRUE(SceneMessageEx::IsTutorialCompleted("tutorial_skillcard_equip"));
  EXPECT_TRUE(util::IsClearIngameTutorial());
  expectError("NULL tutorialName:nothing");
  EXPECT_TRUE(SceneMessageEx::IsTutorialCompleted("nothing"));
}

struct Director : TutorialDirector {
  bool play(SceneMessageEx&, std::string_view phaseList) override {
    name = phaseList;
    return true;
  }
  std::string_view playing() const override { return name; }
  void ToggleTutorialQuit() override {}
  void BreakTutorial() override { name.clear(); }
  void Release() override {}
  std::string name;
};

TEST_F(SceneMessages, ASceneKeepsQuietWhileItsTutorialPlays) {
  SceneMessageEx& scene = *SceneMessageEx::current();
  global().ownRecords().privilegeInfo.tutorial = {1, 0};
  scene.object().add<Director>();
  EXPECT_FALSE(scene.ProcessTutorial("tutorial_ingame"));
  EXPECT_TRUE(util::CanWinningBoastToast());
  EXPECT_TRUE(scene.ProcessTutorial("tutorial_skillcard_gacha"));
  EXPECT_EQ(scene.GetPlayingTutorialName(), "tutorial_skillcard_gacha");
  EXPECT_FALSE(util::CanWinningBoastToast());
  scene.BreakTutorial();
  EXPECT_FALSE(scene.IsPlayingTutorial());
}

TEST(SceneActions, SomeRunAtOnceAndTheOthersOneAFrame) {
  struct Controller : SceneMessageEx {
    void Initialize() override {
      for (const char letter : {'a', 'b', 'c'}) AddAction(PhaseType::Else, [=, this] { done += letter; });
      AddAction(PhaseType::Init, {});
      AddAction(PhaseType::Init, [this] {
        done += '1';
        AddAction(PhaseType::Init, [this] { done += '2'; });
      });
      PlayActionInit();
      PlayActionPhase();
    }
    std::string done;
  };
  engine::World world;
  const Controller& scene = engine::Object::create("scene").add<Controller>();
  EXPECT_EQ(scene.done, "12a");
  world.frame(0);
  world.frame(0);
  world.frame(0);
  EXPECT_EQ(scene.done, "12abc");
}

}  // namespace

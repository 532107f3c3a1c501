/*
 * Plays through the tabs of the pet screen by taps and waits. One fixture runs the guides and
 * measures where a pet stands at two screen heights, and a derived one walks the same tabs in
 * Korean. The Korean walk takes pictures and asserts nothing itself, so its lines are a route:
 * each tap needs the screen that the one before it opened.
 */
#include "pets/gui_pet.h"

#include "pets/test_pets.h"

namespace {

struct PetTabs : PetScreen {};

TEST_F(PetTabs, TrainingShopAndLanguagesExplainThemselvesInTwoSteps) {
  enter("btn_tab_training");
  for (const std::string tab : {"training", "shop", "lang"}) {
    // enter has opened the training tab already, so a tab that is on isn't tapped again.
    if (!sees("btn_tab_" + tab + "/on")) tap("btn_tab_" + tab);
    tap("AnchorTopLeft/btn_guide");
    for (const std::string step : {"1", "2"}) {
      pass(0.3);
      picture("tips_" + step + "_btn_tab_" + tab);
      EXPECT_TRUE(sees(tab + "/step_" + step));
      tapAt({640, 30});
    }
    pass(0.4);
    EXPECT_FALSE(sees(tab + "/step_2"));
  }
}

TEST_F(PetTabs, APetStandsAlikeInItsYardOnEveryScreen) {
  const auto inYard = [this](int height) {
    restart();
    engine::Screen::resize(1280, height);
    enter();
    std::vector<float> seen;
    const auto measure = [&](const std::string& kind) {
      const engine::Object& yard = the("pet_icon");
      const engine::Ref<engine::Object> pet = yard.find("hatch_state/pet/" + kind + "/transform");
      // The pet's place as seen from the room, so that the scale of the screen cancels out and
      // only a shift or stretch inside the yard counts.
      const engine::Matrix place = yard.find("room")->toWorld().inverse() * pet->toWorld();
      seen.push_back(place.origin.y);
      seen.push_back(place.up.length());
    };
    measure("PET_HEDGEHOG");
    tap("btn_tab_lang");
    tap("Puppy");
    measure("PET_PUPPY");
    return seen;
  };
  EXPECT_THAT(inYard(960), testing::Pointwise(testing::FloatNear(0.5), inYard(576)));
}

struct KoreanPetTabs : PetTabs {
  KoreanPetTabs() { language = "kr"; }
};
TEST_F(KoreanPetTabs, FitTheirTabs) {
  enter("btn_tab_training");
  picture("kr_training");
  tap("btn_tab_shop");
  pass(0.3);
  picture("kr_shop");
  tap({"list_bg", "교본"});
  pass(0.3);
  picture("kr_books");
  tap("btn_tab_lang");
  pass(0.3);
  tap("강아지");
  pass(0.3);
  picture("kr_languages");
  tap("btn_tab_training");
  tap("강아지");
  tap("btn_skill");
  pass(0.3);
  picture("kr_lesson");
  tap("btn_stat");
  pass(0.3);
  tap("right_stat_info/iq/btn_plus");
  picture("kr_points");
  tap("btn_stat_learn");
  pass(0.3);
  picture("kr_question");
}

}  // namespace

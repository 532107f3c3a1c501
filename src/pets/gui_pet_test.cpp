#include "pets/gui_pet.h"

#include "pets/test_pets.h"

namespace {

struct PetTabs : PetScreen {};

TEST_F(PetTabs, TrainingShopAndLanguagesExplainThemselvesInTwoSteps) {
  enter("btn_tab_training");
  for (const std::string tab : {"training", "shop", "lang"}) {
    if (!sees("btn_tab_" + tab + "/on")) tap("btn_tab_" + tab);
    tap("AnchorTopLeft/btn_guide");
    for (const std::string step : {"1", "2"}) {
      pass(0.3), picture("tips_" + step + "_btn_tab_" + tab);
      EXPECT_TRUE(sees(tab + "/step_" + step));
      tapAt({640, 30});
    }
    pass(0.4);
    EXPECT_FALSE(sees(tab + "/step_2"));
  }
}

struct KoreanPetTabs : PetTabs {
  KoreanPetTabs() { language = "kr"; }
};
TEST_F(KoreanPetTabs, FitTheirTabs) {
  enter("btn_tab_training"), picture("kr_training"), tap("btn_tab_shop"), pass(0.3), picture("kr_shop");
  tap({"list_bg", "교본"}), pass(0.3), picture("kr_books"), tap("btn_tab_lang"), pass(0.3);
  tap("강아지"), pass(0.3), picture("kr_languages");
  tap("btn_tab_training"), tap("강아지"), tap("btn_skill"), pass(0.3), picture("kr_lesson");
  tap("btn_stat"), pass(0.3), tap("right_stat_info/iq/btn_plus"), picture("kr_points");
  tap("btn_stat_learn"), pass(0.3), picture("kr_question");
}

}  // namespace

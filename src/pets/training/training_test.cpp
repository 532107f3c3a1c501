#include "core/time_manager.h"
#include "data/records/rows_pet.h"
#include "net/messages/pets.h"
#include "pets/shared/pet_manager.h"
#include "pets/test_pets.h"
#include "pets/training/training_rules.h"
#include "text/text_of.h"

namespace {

struct PetTraining : PetScreen {
  void enter() { PetScreen::enter("btn_tab_training"); }
};

struct PreparedPetTraining : PetTraining {
  PreparedPetTraining() { startsByItself = false; }
};

TEST_F(PetTraining, TimeAndPriceFollowThePoints) {
  EXPECT_EQ(pet_training::secondsOfTraining(3), 1800);
  EXPECT_EQ(pet_training::priceOfTraining(3), 6 * 2);
  for (const auto& [seconds, units] : {std::pair(301, 2), {300, 1}, {1, 1}})
    EXPECT_EQ(pet_training::priceToFinishNow(seconds), units * 2);
  PET_ITEM_DATA book;
  book.educationTime = 1200;
  EXPECT_EQ(pet_training::priceOfLesson(book), 8);
  book.educationTime = 100;
  EXPECT_EQ(pet_training::priceOfLesson(book), 2) << "never less than for five minutes";
}

TEST_F(PetTraining, PointsAreTrainedAndDiamondsEndTheTraining) {
  enter();
  picture("training");
  tap("btn_stat");
  waitFor("Choose a pet first.");
  tap("Puppy");
  pass(0.3);
  picture("training_chosen");
  const USER_PET_INFO before = owned(puppy);
  tap("btn_stat");
  pass(0.3);
  tap("right_stat_info/stamina/btn_plus");
  tap("right_stat_info/stamina/btn_plus");
  tap("right_stat_info/talent/btn_plus");
  tap("right_stat_info/talent/btn_minus");
  picture("training_points");
  EXPECT_EQ(textOf("time/remain_time"), "00:20:00");
  tap("btn_stat_learn");
  pass(0.3);
  picture("training_question");
  tap("stat_learn/btn_ok");
  pass(0.4);
  picture("training_begun");
  EXPECT_EQ(owned(puppy).healthTraining, 2);
  EXPECT_EQ(owned(puppy).currentStatPoint, before.currentStatPoint - 2);

  tap("Puppy");
  pass(0.3);
  picture("training_finish_now");
  const int64_t cash = player().wallet.cash_value;
  tap("immediately_learn/btn_ok");
  pass(0.5);
  picture("training_result");
  EXPECT_GE(owned(puppy).health, before.health + 2);
  EXPECT_EQ(player().wallet.cash_value, cash - 8);
  tap("Btn/btn_ok");
  pass(0.2);
}

TEST_F(PetTraining, NobodyPaysToFinishOneThatIsOver) {
  enter();
  tap("Puppy");
  tap("btn_stat");
  tap("right_stat_info/stamina/btn_plus");
  tap("btn_stat_learn");
  pass(0.3);
  tap("stat_learn/btn_ok");
  pass(0.4);
  tap("Puppy");
  pass(0.3);
  EXPECT_TRUE(sees("immediately_learn/btn_ok"));
  const int64_t end = owned(puppy).trainingTime;
  servers().clock.set(end);
  TimeManager::SetUTCStandard(end);
  pass(0.5);
  picture("training_is_over");
  EXPECT_FALSE(sees("immediately_learn/btn_ok"));
  EXPECT_TRUE(shows("@pet_training_completed"));
}

TEST_F(PetTraining, PaidTrainingIsOverAtOnce) {
  enter();
  tap("Puppy");
  tap("btn_stat");
  tap("right_stat_info/iq/btn_max");
  const USER_PET_INFO before = owned(puppy);
  tap("btn_immediate_completion");
  pass(0.3);
  picture("training_paid_question");
  tap("btn_ok");
  pass(0.6);
  EXPECT_EQ(owned(puppy).trainingTime, 0);
  EXPECT_GE(owned(puppy).inteligence, before.inteligence + before.currentStatPoint);
  EXPECT_EQ(servers().heard<P_CG_PET_TRAINING_RESULT>().size(), 1u);
}

TEST_F(PetTraining, ARefusedTrainingAsksForNoResultAndKeepsThePoints) {
  enter();
  tap("Puppy");
  tap("btn_stat");
  tap("right_stat_info/iq/btn_plus");
  servers().refuse<P_CG_PET_TRAINING>(PACKET_ERROR_CODE::ERROR_PET_TRAINING);
  tap("btn_immediate_completion");
  tap("btn_ok");
  pass(0.6);
  picture("training_refused");
  EXPECT_TRUE(servers().heard<P_CG_PET_TRAINING_RESULT>().empty());
  EXPECT_EQ(textOf("use_stat_point/status_point"), "1");
  EXPECT_TRUE(canTap("btn_stat_learn"));
}

TEST_F(PetTraining, ABookTeachesWhereItFits) {
  enter();
  tap("Duckling");
  tap("btn_skill");
  pass(0.3);
  picture("books");
  tap("Book of Cities");
  waitFor("can't be used");
  tap("Book of Dice");
  pass(0.2);
  picture("book_read");
  EXPECT_TRUE(shows(text::of("pet_book_effect", 2, 11)));
  tap("btn_choice");
  pass(0.2);
  picture("book_chosen");
  tap("skill/base_ability/row");
  waitFor("needs an extra slot");
  tap({"ScrollView_add_skill/Label_skill", "Free slot"});
  pass(0.2);
  picture("book_slot");
  tap("btn_application");
  pass(0.3);
  picture("book_question");
  tap("skill_book_learn/btn_ok");
  pass(0.4);
  picture("book_begun");
  EXPECT_EQ(owned(duck).extendAbilityTraining, 6);
}

TEST_F(PreparedPetTraining, ABookSaysWhatItReplacesAndThatThePetStaysAtHome) {
  owned(duck).extendAbility[0] = 3;
  player().equip.petEquipInfo.equipPetSeq = owned(duck).seq;
  start();
  enter();
  tap("Duckling");
  tap("btn_skill");
  tap("Book of Dice");
  tap("btn_choice");
  tap("ScrollView_add_skill/Label_skill");
  tap("btn_application");
  pass(0.3);
  picture("book_replaces");
  EXPECT_TRUE(shows("forgets"));
  EXPECT_TRUE(shows("@pet_learn_warning"));
}

TEST_F(PetTraining, ABookThatIsSoldMeanwhileIsOfferedNoMore) {
  enter();
  tap("Duckling");
  tap("btn_skill");
  tap("Book of Dice");
  tap("btn_choice");
  pass(0.2);
  tap("btn_warehouse");
  tap("btn_tab_skill");
  tap("Book of Dice");
  tap("btn_sell");
  pass(0.3);
  tap("btn_plus");
  tap({"btn_sell", "40"});
  waitFor("Sold!");
  back();
  pass(0.3);
  picture("books_after_sale");
  EXPECT_FALSE(shows("Book of Dice"));
  EXPECT_TRUE(shows("Tap a book to read"));
  EXPECT_FALSE(sees("select_guide_cancel")) << "the choice has ended with it";
}

TEST_F(PetTraining, ARefusedLessonCostsNothingAndCanBeTriedAgain) {
  const auto teach = [this] {
    tap("Book of Dice");
    tap("btn_choice");
    tap({"ScrollView_add_skill/Label_skill", "Free slot"});
    tap("btn_application");
    tap("btn_complete_immediately");
  };
  enter();
  tap("Duckling");
  tap("btn_skill");
  const int64_t cash = player().wallet.cash_value;
  servers().refuse<P_CG_PET_EDUCATION>(PACKET_ERROR_CODE::ERROR_PET_EDUCATION);
  teach();
  pass(0.6);
  picture("lesson_refused");
  EXPECT_TRUE(servers().heard<P_CG_PET_EDUCATION_RESULT>().empty());
  EXPECT_EQ(player().wallet.cash_value, cash);
  servers().restore();
  teach();
  pass(1);
  EXPECT_EQ(owned(duck).extendAbility[0], 6);
  EXPECT_EQ(player().wallet.cash_value, cash - 8);
}

TEST_F(PreparedPetTraining, WhoHasFinishedIsSentHome) {
  owned(puppy).trainingTime = servers().clock.now() - 5;
  owned(puppy).healthTraining = 1;
  start();
  enter();
  tap("Puppy");
  waitFor("See in the pet house");
}

TEST_F(PetTraining, ALostConnectionLeavesNothingHalfDone) {
  enter();
  tap("Puppy");
  tap("btn_stat");
  tap("right_stat_info/iq/btn_plus");
  const int64_t cash = player().wallet.cash_value;
  servers().delay<P_CG_PET_TRAINING>(servers::Servers::forever);
  tap("btn_immediate_completion");
  tap("btn_ok");
  pass(0.3);
  servers().cut();
  pass(3);
  picture("training_cut");
  EXPECT_EQ(player().wallet.cash_value, cash);
  EXPECT_TRUE(servers().heard<P_CG_PET_TRAINING_RESULT>().empty());
}

TEST_F(PetTraining, ItsGuideOpensAndCloses) {
  enter();
  tap("training/left_stat_skill_info/btn_guide");
  pass(0.3);
  picture("training_guide");
  EXPECT_TRUE(sees("COMMON_POPUP_PET_TRAINING_GUIDE"));
  back();
  pass(0.3);
  EXPECT_EQ(popups(), 0);
}

}  // namespace

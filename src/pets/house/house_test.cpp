#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "items/owned/item_lists.h"
#include "net/messages/pets.h"
#include "pets/house/gui_pet_house.h"
#include "pets/shared/pet_manager.h"
#include "pets/shared/popup_args.h"
#include "pets/test_pets.h"
#include "servers/trade.h"
#include "testing/quick_taps.h"
#include "ui/popup_types.h"
#include "widgets/progress_bar.h"

namespace {

using ITEM = Define::ITEM_TYPE;

struct PetHouse : PetScreen {
  std::string name() { return textOf("content/Label_pet_name"); }
};

struct PreparedPetHouse : PetHouse {
  PreparedPetHouse() { startsByItself = false; }
};

TEST_F(PetHouse, TheBagLeadsToTheHouse) {
  tap("btn_inventory");
  tap("btn_pet");
  for (const char* step : {"pet_house_tip_1", "pet_house_tip_2", "pet_house_tip_3"}) {
    pass(0.3);
    picture(step);
    tapAt({640, 30});
  }
  pass(0.4);
  picture("pet_house");
  EXPECT_EQ(name(), "Hedgehog") << "who comes along is shown first";
  EXPECT_EQ(textOf("pet_count/value"), "8");
  tap("btn_tab_stat");
  picture("pet_house_condition");
  tap("btn_tab_lock_2");
  waitFor("Coming soon!");
}

TEST_F(PetHouse, ATapOnAnAnimalShowsIt) {
  enter();
  for (const auto& [kind, figure] : {std::pair{"Duckling", "PET_DUCK"},
                                     {"Puppy", "PET_PUPPY"},
                                     {"Duckling", "PET_DUCK"},
                                     {"Turtle", "PET_TURTLE"},
                                     {"Bunny", "PET_BUNNY"},
                                     {"Baby Dragon", "PET_DRAGON"}}) {
    if (!sees(kind)) dragBy({"ItemInfo", "Turtle"}, {0, 260});
    tap(kind);
    pass(1.4);
    picture(std::string("pet_") + kind);
    EXPECT_EQ(name(), kind);
    const auto shown = the("pet_icon/hatch_state").allInChildren<LobbyPet>();
    ASSERT_EQ(shown.size(), 1u) << kind;
    EXPECT_EQ(shown[0]->object().name(), figure);
  }
}

TEST_F(PetHouse, AnEggHatches) {
  enter();
  const int32_t held = pets().PetCount();
  EXPECT_TRUE(sees("btn_tab_house/new"));
  tap("Ready!");
  picture("egg_question");
  tap("btn_ok");
  for (const char* moment : {"egg_shakes", "egg_glows", "egg_opens", "egg_hatched"}) {
    pass(0.65);
    picture(moment);
    EXPECT_LE(the("pet_icon/hatch_state").allInChildren<LobbyPet>().size(), 1u)
        << "who stood there made room";
  }
  pass(2);
  picture("egg_happy");
  EXPECT_EQ(pets().PetCount(), held + 1);
  EXPECT_FALSE(sees("Ready!") || sees("btn_tab_house/new"));
}

TEST_F(PetHouse, TheBackKeyLeavesNoHatchingEgg) {
  enter();
  tap("Ready!");
  tap("btn_ok");
  for (int presses = 0; presses < 3; ++presses) {
    engine::Input::get().press(engine::Key::escape);
    pass(0.5);
  }
  EXPECT_EQ(scene(), SCENE_PET);
  back();
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(PetHouse, AnEggThatNeedsTimeLeavesThePetInItsPlace) {
  enter();
  dragBy({"ItemInfo", "Turtle"}, {0, 260});
  tap({"pet_egg", "Speckled Egg"});
  waitFor("The egg still needs some time.");
  EXPECT_EQ(name(), "Hedgehog");
  tap("btn_feeding");
  waitFor("Apple");
}

TEST_F(PetHouse, ARefusedEggStaysAnEgg) {
  enter();
  servers().refuse<P_CG_PET_HATCHING>(PACKET_ERROR_CODE::ERROR_PET_HATCHING);
  tap("Ready!");
  tap("btn_ok");
  waitFor("The egg could not hatch yet.");
  picture("hatching_refused");
  EXPECT_EQ(pets().AllPetCount() - pets().PetCount(), 2);
  EXPECT_EQ(name(), "Hedgehog");
  EXPECT_TRUE(sees("Ready!"));
  tap("btn_feeding");
  waitFor("Apple");
}

TEST_F(PetHouse, ALostConnectionLeavesNothingLocked) {
  enter();
  tap("Puppy");
  tap("btn_feeding");
  tap("Apple");
  servers().delay<P_CG_PET_FOOD>(servers::Servers::forever);
  tap("btn_use");
  servers().cut();
  pass(3);
  picture("pet_cut");
  EXPECT_TRUE(canTap("OK"));
  EXPECT_EQ(pets().GetPet(owned(puppy).seq).eatCnt, 0);
}

TEST_F(PetHouse, FoodFillsItsBars) {
  enter();
  tap("Puppy");
  const USER_PET_INFO before = owned(puppy);
  const auto stamina = [this] {
    return the("gauge_stamina_love/stamina/gauge_bar").get<widget::ProgressBar>()->value();
  };
  const float emptier = stamina();
  tap("btn_feeding");
  pass(0.3);
  picture("pet_food");
  tap("btn_tab_toy");
  waitFor("Your pet is waiting for its food!");
  tap("Cherry Cake");
  picture("pet_food_chosen");
  tap("btn_use");
  pass(1.2);
  picture("pet_eats");
  pass(4);
  picture("pet_has_eaten");
  EXPECT_GT(owned(puppy).level, before.level);
  EXPECT_EQ(textOf("lv/level"), std::to_string(owned(puppy).level));
  EXPECT_EQ(textOf("btn_feeding/price/value"), "4");
  EXPECT_EQ(textOf("stamina/value"), std::to_string(owned(puppy).stamina));
  EXPECT_GT(stamina(), emptier);
}

TEST_F(PetHouse, ALevelBeyondTheHighestEndsTheShowToo) {
  enter();
  tap("Puppy");
  EVENT_UPDATE_PET_LEVEL_UP event{owned(puppy)};
  event.PetInfo.level = std::numeric_limits<int32_t>::max();
  event.PetInfo.exp += 10;
  engine::Broker::common().publish(event);
  pass(5);
  tap("btn_feeding");
}

TEST_F(PetHouse, BarsFillOnlyForWhoHasEaten) {
  enter();
  tap("Turtle");
  const std::string exp = textOf("exp/value");
  tap("Puppy");
  tap("btn_feeding");
  tap("Cherry Cake");
  tap("btn_use");
  tap("Turtle");
  for (int i = 0; i < 8; ++i) {
    pass(0.2);
    EXPECT_EQ(textOf("exp/value"), exp);
  }
}

TEST_F(PetHouse, TheNumberOfThingsToGiveIsChosen) {
  enter();
  PetItemArg use{.item = *inventory().GetOtherItem(ITEM::ITEM_TYPE_PET_FOOD, 1), .most = 2};
  int32_t given = 0;
  use.chosen = [&](int32_t amount) { given = amount; };
  open({.popupType = PopupType::PET_USE_ITEM, .arg = use});
  pass(0.3);
  tap("btn_max");
  picture("pet_use");
  EXPECT_EQ(textOf("count/lblCur"), "2");
  tap("btn_minus");
  EXPECT_EQ(textOf("count/lblCur"), "1");
  tap("btn_plus");
  tap("btn_confirm");
  EXPECT_EQ(given, 2);
}

TEST_F(PreparedPetHouse, AToyWinsItsHeartAndATapSkipsTheShow) {
  owned(puppy).heartExp = 0;  // so its bar fills twice, which takes longer than this test looks
  start();
  enter();
  tap("Puppy");
  const std::string shown = textOf("love/value");
  tap("btn_play");
  pass(0.3);
  picture("pet_toys");
  EXPECT_EQ(textOf({"ItemName/effect", "Frisbee"}), text::of("pet_toy_effect", 25));
  tap("Frisbee");
  tap("btn_use");
  tap("levelup_ani_skip");
  picture("pet_has_played");
  EXPECT_EQ(owned(puppy).heartExp, 25);
  EXPECT_EQ(textOf("icon_love/Label"), "1") << "the step that it has reached";
  EXPECT_NE(textOf("love/value"), shown);
  EXPECT_EQ(textOf("btn_play/price/value"), "4");
  EXPECT_TRUE(canTap("btn_play"));
}

TEST_F(PetHouse, TheFirstNameIsFreeTheNextOneIsNot) {
  enter();
  int64_t cash = player().wallet.cash_value;
  tap("btn_name");
  pass(0.3);
  picture("pet_name");
  type("anchor/info/area", "x");
  tap("Btn/btn_ok");
  waitFor("A nickname has 2 to 12 letters.");
  type("anchor/info/area", "Spike");
  tap("Btn/btn_ok");
  picture("pet_name_question");
  tap("confirm/btn_ok");
  pass(0.5);
  EXPECT_EQ(name(), "Spike");
  EXPECT_EQ(player().wallet.cash_value, cash);
  player().wallet.cash_value = cash = 30;
  NetworkProcess::Send_CG_UPDATE_WALLET_INFO();
  pass(0.3);
  tap("btn_name");
  pass(0.3);
  picture("pet_name_paid");
  type("anchor/info/area", "Spike");
  tap("Btn_2/btn_ok");
  tap("confirm/btn_ok");
  waitFor("@ERROR_PET_NICKNAME");
  tap("btn_name");
  pass(0.3);
  type("anchor/info/area", "Bob");
  tap("Btn_2/btn_ok");
  tap("confirm/btn_ok");
  pass(0.5);
  EXPECT_EQ(name(), "Bob");
  EXPECT_EQ(player().wallet.cash_value, cash - 30);
}

TEST_F(PetHouse, ADoubleTapPaysForNoNameThatWasNotReadAgain) {
  engine::Screen::resize(1600, 720);  // the form slides back from the keyboard, and its last button comes up
  enter();
  tap("btn_name");
  pass(0.3);
  type("anchor/info/area", "Spike");
  tapTwiceQuickly(*this, "Btn/btn_ok");
  EXPECT_TRUE(servers().heard<P_CG_PET_NICKNAME_CHANGE>().empty());
  tap("confirm/btn_ok");
  pass(0.5);
  EXPECT_EQ(name(), "Spike");
}

TEST_F(PetHouse, APetIsGivenAwayOnlyOnceThatIsAgreed) {
  enter();
  tap("btn_give_up");
  waitFor("comes along into your matches");
  tap("Turtle");
  tap("btn_give_up");
  pass(0.3);
  picture("pet_goodbye");
  tap("Btn/btn_ok");
  EXPECT_TRUE(servers().heard<P_CG_PET_KILL>().empty());
  tap("CheckBox");
  tap("Btn/btn_ok");
  pass(0.5);
  picture("pet_gone");
  EXPECT_EQ(name(), "Hedgehog");
  EXPECT_FALSE(sees("Turtle"));
}

TEST_F(PetHouse, ThingsAreSold) {
  enter();
  tap("btn_warehouse");
  pass(0.3);
  picture("pet_things");
  const int64_t gold = player().wallet.gold_value;
  tap("Apple");
  tap("btn_sell");
  pass(0.3);
  tap("btn_plus");
  picture("pet_sale");
  tap({"btn_sell", "40"});
  waitFor("Sold!");
  picture("pet_things_after_sale");
  EXPECT_EQ(player().wallet.gold_value, gold + 40);
  EXPECT_EQ(textOf({"item_count/label", "Apple"}), "10");
  tap("Languages");
  pass(0.3);
  picture("pet_languages_held");
}

TEST_F(PreparedPetHouse, AFinishedTrainingShowsWhatItBrought) {
  USER_PET_INFO& pet = owned(hedgehog);
  pet.trainingTime = servers().clock.now() + 4;
  pet.healthTraining = 4;
  pet.agilityTraining = 2;
  player().equip.petEquipInfo.equipPetSeq = 0;
  start();
  enter();
  tap("Hedgehog");
  pass(0.2);
  picture("pet_learns");
  pass(4);
  picture("pet_has_learnt");
  tap("traning_check/button");
  pass(0.4);
  picture("pet_result");
  EXPECT_TRUE(shows("+4"));
  EXPECT_FALSE(sees("bonus_status_bar")) << "it was no luckier than that";
  tap("Btn/btn_ok");
  EXPECT_FALSE(sees("traning_check"));
}

TEST_F(PreparedPetHouse, OnePetWalksInTheLobbyAndARefusedOneDoesNot) {
  for (const int32_t kind : {hedgehog, puppy}) claimHearts(kind, 4, 200);
  start();
  enter();
  tap("btn_lobby/off");
  waitFor("@lobbypet_toast_1");
  EXPECT_EQ(player().equip.petEquipInfo.lobbyPetSeq, owned(hedgehog).seq);
  tap("Puppy");
  servers().refuse<P_CG_PET_LOBBY_FIX>(PACKET_ERROR_CODE::ERROR_PET_LOBBY);
  tap("btn_lobby/off");
  picture("pet_lobby_question");
  tap("btn_ok");
  pass(0.5);
  EXPECT_TRUE(sees("btn_lobby/off")) << "the switch goes back";
  EXPECT_EQ(player().equip.petEquipInfo.lobbyPetSeq, owned(hedgehog).seq);
  servers().restore();
  go(SCENE_PET);
  pass(0.3);
  tap("Puppy");
  EXPECT_TRUE(sees("btn_lobby/off")) << "the switch is where the server has it";
}

TEST_F(PetHouse, APetWalksInTheLobbyOnlyWithItsReward) {
  enter();
  tap("Turtle");
  tap("btn_lobby/off");
  waitFor("until you have its lobby reward");
}

TEST_F(PetHouse, TheListIsSortedByEitherButton) {
  enter();
  const auto isAbove = [&](const char* one, const char* other) {
    const engine::Vec3 a = the(one).worldPosition(), b = the(other).worldPosition();
    return std::abs(a.y - b.y) > 0.05 ? a.y > b.y : a.x < b.x;
  };
  EXPECT_TRUE(isAbove("Puppy", "Turtle")) << "by level";
  tap("btn_Latest");
  pass(0.3);
  picture("pets_by_stamina");
  EXPECT_TRUE(isAbove("Turtle", "Puppy"));
  tap("btn_Sort");
  tap("btn_Sort");
  pass(0.3);
  EXPECT_TRUE(isAbove("Puppy", "Turtle")) << "by level again";
  tap("btn_Latest");
  pass(0.3);
  EXPECT_TRUE(isAbove("Hedgehog", "Bunny")) << "who comes along stays first";
}

TEST_F(PetHouse, TheListKnowsWhatAPetHasJustBecome) {
  enter();
  tap("Puppy");
  tap("btn_feeding");
  tap("Cherry Cake");
  tap("btn_use");
  if (canTap("levelup_ani_skip")) tap("levelup_ani_skip");  // late answers may outlast it
  waitUntil(
      [this] { return textOf({"info/right/Lv/level", "Puppy"}) == std::to_string(owned(puppy).level); });
}

TEST_F(PetHouse, ALaterTabWithMoreRowsShowsThemWhole) {
  enter();
  tap("btn_warehouse");
  pass(0.1);
  tap("btn_tab_toy");
  pass(0.3);
  picture("pet_two_rows");
  const auto height = [this](const char* toy) {
    return the({"PET_ITEM/ItemInfo/BG", toy}).get<widget::Widget>()->height();
  };
  EXPECT_EQ(height("Kite"), height("Drum"));
}

struct NewPlayersPets : PetHouse {
  NewPlayersPets() { account = servers::AccountKind::newPlayer; }
};

TEST_F(NewPlayersPets, AnEmptyHouseLeadsToTheShop) {
  enter();
  pass(0.3);
  picture("pet_house_empty");
  tap("btn_shop");
  pass(0.3);
  EXPECT_TRUE(sees("btn_tab_shop/on"));
}

struct FirstEgg : PetHouse {
  FirstEgg() {
    account = servers::AccountKind::newPlayer;
    startsByItself = false;
  }
};

TEST_F(FirstEgg, IsHatchedWithALittleHelp) {
  servers::addEgg(player(), 2).lifeTime = servers().clock.now() - 1;
  player().privilege.tutorial.at(tables().GetTutorial("tutorial_pet_guide")->tutorialIndex) = 0;
  start();
  enter();
  pass(0.8);
  picture("first_egg_lesson");
  tapAt({640, 360});
  pass(1);
  picture("first_egg");
  tap("Ready!");
  tap("btn_ok");
  pass(1);
  picture("first_egg_shakes");
  pass(3);
  picture("first_pet");
  EXPECT_EQ(pets().PetCount(), 1);
  EXPECT_TRUE(canTap("btn_feeding"));
}

struct KoreanPets : PetHouse {
  KoreanPets() { language = "kr"; }
};
TEST_F(KoreanPets, FitTheirHouse) {
  enter();
  pass(0.4);
  picture("pet_house_kr");
}

}  // namespace

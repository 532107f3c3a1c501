#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/board/stage_parts.h"
#include "match/pets/ingame_pet_manager.h"
#include "match/script/test_script.h"
#include "widgets/label.h"

namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

struct Pets : ScriptedMatch {
  void beginAs(const std::string& me) {
    begin("room seats=3 me=" + me +
          "\nseat 1 petInfo.seq=1 petInfo.id=1 petInfo.stamina=60 petInfo.onTriggerAbilityIds=1,0,3"
          "\nseat 2 petInfo.seq=2 petInfo.id=2 petInfo.stamina=60 petInfo.onTriggerAbilityIds=0,2,0");
  }
  void giveTurn(int to) {
    const std::string id = std::to_string(to),
                      rounds = std::to_string(main().MapLogicInfo().battleTotalCycle);
    play("GIVE_TURN toId=" + id + " remainedCycle=" + rounds +
         " diceNum=2\nPAUSE_TURN bIs=false playerID=" + id);
    pass(2);
  }
  IngamePetManager::PetObject* pet(int64_t id) const {
    return main().object().get<IngamePetManager>()->GetPet(id);
  }
  bool isSeen(int64_t id) const { return pet(id)->figure->activeInHierarchy(); }
  bool sitsOn(int64_t id, int32_t blockId) const {
    const engine::Vec3 a = pet(id)->Root->worldPosition();
    return isSeen(id) && std::abs(a.x - partOfBlock(stage(), blockId, "block_ani")->worldPosition().x) < 0.01;
  }
  std::string words(std::string_view name, std::string_view path) const {
    const auto label = shown(name, path);
    return label ? std::string(label->get<widget::Label>()->text()) : "";
  }
  static constexpr const char* button = "INGAME_BTN_PET_LANG";
  static constexpr const char* alert = "INGAME_ALERT_PET_LANG";
};

TEST_F(Pets, FollowTheirOwnersAndAreShownAnew) {
  beginAs("1");
  EXPECT_FALSE(pet(3));
  EXPECT_FALSE(isSeen(1));
  giveTurn(1);
  EXPECT_TRUE(isSeen(1));
  EXPECT_FALSE(isSeen(2));
  EXPECT_EQ(pet(1)->RenderObject->position().z, -9);

  send("MOVE_FORWARD playerID=1 step=5 fakeStep=5 causeType=-1");
  EXPECT_TRUE(passUntil([this] { return !isSeen(1); }, 3));
  settle();
  pass(1);
  EXPECT_TRUE(sitsOn(1, 4));
  play("anew");
  EXPECT_TRUE(sitsOn(1, 4));
  EXPECT_FALSE(isSeen(2));

  giveTurn(2);
  EXPECT_EQ(pet(1)->RenderObject->position().z, -7);
  play("MOVE_TO_BLOCK playerID=2 blockID=14 causeType=-1");
  pass(1);
  EXPECT_TRUE(sitsOn(2, 13));
  picture("pets_on_the_board");
}

TEST_F(Pets, StayWhereGoodsHoldTheirOwnerBack) {
  beginAs("1");
  giveTurn(1);
  play(
      "MOVE_FORWARD playerID=1 step=5 fakeStep=5 causeType=-1\nMOVE_TO_BLOCK playerID=1 blockID=9 "
      "causeType=5001");
  pass(1);
  EXPECT_TRUE(sitsOn(1, 4));
}

TEST_F(Pets, ThePanelClosesAtATapBesideIt) {
  beginAs("1");
  giveTurn(1);
  tap(button, "btn_lang");
  ASSERT_TRUE(shown(button, "use"));
  tap("Roll_btn_point");
  EXPECT_FALSE(shown(button, "use"));
  EXPECT_FALSE(shown("Empty_Click"));
}

TEST_F(Pets, GoWithABankruptOwner) {
  beginAs("1");
  giveTurn(2);
  ASSERT_TRUE(isSeen(2));
  play("BANKRUPT playerID=2");
  EXPECT_FALSE(isSeen(2));
  play("anew");
  EXPECT_FALSE(isSeen(2));
}

TEST_F(Pets, AreSeenByATeamsWatcherOnceTheirOwnersMove) {
  beginAs("teamWatcher");
  main()._remainedCycle = 3;
  play("anew");
  EXPECT_FALSE(isSeen(1));
  play("MOVE_FORWARD playerID=1 step=2 fakeStep=2 causeType=-1");
  pass(1);
  EXPECT_TRUE(isSeen(1));
}

TEST_F(Pets, MakeWayForATame) {
  beginAs("1");
  giveTurn(1);
  const std::string ghost = std::to_string(BUFF_TYPE::BFT_CASPER);
  play("ADD_TAME_TO_CHAR playerID=2 targetPlayerID=1 buffType=" + ghost);
  EXPECT_FALSE(isSeen(1));
  play("MOVE_FORWARD playerID=1 step=3 fakeStep=3 causeType=-1\nanew");
  EXPECT_FALSE(isSeen(1));
  play("REMOVE_TAME_FROM_CHAR playerID=1 targetPlayerId=1 buffType=" + ghost);
  EXPECT_TRUE(sitsOn(1, 2));
}

TEST_F(Pets, ALanguageIsUsedOnceInTheOwnTurn) {
  const auto asksToSpeak = Contains(HasSubstr("USE_PET_LANG"));
  beginAs("1");
  giveTurn(2);
  tap(button, "btn_lang");
  tap(button, "use/slots/attack");
  tap(button, "use/btn_use");
  EXPECT_TRUE(shown(button, "use/btn_use/Dim"));
  giveTurn(1);
  EXPECT_FALSE(shown(button, "use"));

  tap(button, "btn_lang");
  tap(button, "use/slots/defence");
  tap(button, "use/btn_use");
  EXPECT_TRUE(shown(button, "use/inducing_desc"));
  EXPECT_THAT(requests(), Not(asksToSpeak));
  tap(button, "use/slots/attack");
  picture("pet_languages");
  tap(button, "use/btn_use");
  EXPECT_THAT(requests(), Contains(HasSubstr("USE_PET_LANG usePetSlot=2")));
  tap(button, "use/btn_use");
  EXPECT_THAT(requests(), Not(asksToSpeak));

  play("USE_PET_LANG playerID=1 usePetSlot=2\nUSE_PET_STAMINA playerID=1 petUseStamina=15\nanew");
  EXPECT_EQ(words(button, "gauge_stamina/gauge_bar/value"), "45");
  tap(button, "btn_lang");
  EXPECT_THAT(words(button, "alert/desc"), HasSubstr("once"));
  pass(2.2);
  EXPECT_FALSE(shown(button, "alert"));

  play("USE_PET_LANG playerID=1 usePetSlot=-1\nUSE_PET_STAMINA playerID=1 petUseStamina=70");
  tap(button, "btn_lang");
  EXPECT_EQ(words(button, "gauge_stamina/gauge_bar/value"), "0");
  EXPECT_THAT(words(button, "alert/desc"), HasSubstr("tired"));
  picture("pet_tired");
}

TEST_F(Pets, AreHeardOnceInATurn) {
  beginAs("3");
  giveTurn(1);
  giveTurn(2);
  const std::string again = "USE_PET_LANG playerID=2 usePetSlot=1\n";
  play(again);
  send(again + again + again + "GIVE_TURN playerID=2 toId=1 remainedCycle=9 diceNum=2");
  EXPECT_TRUE(passUntil([this] { return main()._currentTurnUserId == 1; }, 1));
  send(again);
  EXPECT_TRUE(passUntil([this] { return bool(shown(alert)); }, 5));
  settle();
}

struct PetsSeenBy : Pets, testing::WithParamInterface<std::string> {};

TEST_P(PetsSeenBy, EverybodyHearsALanguage) {
  beginAs(GetParam());
  giveTurn(1);
  giveTurn(2);
  EXPECT_EQ(bool(shown(button)), GetParam() == "1" || GetParam() == "2");
  play("USE_PET_LANG playerID=2 usePetSlot=0\nUSE_PET_LANG playerID=2 usePetSlot=3");
  EXPECT_FALSE(shown(alert));

  play("USE_PET_LANG playerID=1 usePetSlot=0");
  send("USE_PET_LANG playerID=2 usePetSlot=1");
  ASSERT_TRUE(passUntil([this] { return bool(shown(alert)); }, 5));
  pass(1);
  EXPECT_EQ(words(alert, "info/text/lang_title/title"), "Keep off!");
  ASSERT_TRUE(shown(alert, "info/pet/Pet_2"));
  EXPECT_NEAR(shown(alert, "info/pet/Pet_2")->worldScale().x, 1, 0.01);
  EXPECT_FALSE(shown(alert, "info/pet/Pet_1"));
  EXPECT_FALSE(isSeen(2));
  picture("pet_speaks_" + GetParam());
  settle();
  EXPECT_FALSE(shown(alert));
  EXPECT_TRUE(isSeen(2));
}
INSTANTIATE_TEST_SUITE_P(Seats, PetsSeenBy, testing::Values("1", "2", "3", "watcher"));

}  // namespace

#include <map>

#include "app/content_records.h"
#include "app/game_global.h"
#include "collection/cards/enchant_tab.h"
#include "collection/cards/mix_panels.h"
#include "collection/cards/pass_level_arg.h"
#include "collection/cards/skill_editions.h"
#include "collection/cards/test_cards.h"
#include "collection/cards/transcend_rules.h"
#include "data/records/define.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "net/messages/errors.h"
#include "net/messages/season_pass.h"
#include "rules/alert_marks.h"
#include "servers/malls.h"
#include "testing/log_watch.h"
#include "tuning/craft/complete_items.h"
#include "tutorial/lessons/scene_acts.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using enum SKILL_STATE;
using enum Define::ITEM_TYPE::Type;
using Error = PACKET_ERROR_CODE;

constexpr int32_t marketDay = 9, crane = 27, pirate = 34, portal = 42;
const USER_MEMBERSHIP_INFO member{
    .groupID = 1, .classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_R, .currentPoint = 45};

// The tables are new for each test, so a test may bend a sample row.
template <class Row>
Row& edit(const Row& row) {
  return const_cast<Row&>(row);
}

struct CardUpgrades : PlayingCardScreen {
  void openTab(const std::string& name) { openCards(), tap("btn_tab_" + name); }
  cards::Card pick(std::string_view name) {
    search(name);
    const cards::Card card = screen()._lstSkillCard().at(0);
    return tap(row(0)), card;
  }
  engine::Ref<engine::Object> material(int index) {
    return the("pivot_enchant_inventory").inChildren<UIGridReuse>()->GetRowObjectByIndex(index);
  }
  size_t chosenMaterials() { return screen().panel<GUISkillEnchantIventory>().chosen().size(); }
  static size_t owned(int32_t id) {
    return std::ranges::count(inventory()._skillCardList, id, &SkillCard::iteminfo_skill_ID);
  }
  static int32_t inks() { return inventory().GetOtherItemCount(ITEM_TYPE_SKILLENCHANT_MATERIAL, -1); }
  void expectBothSidesAgree() {
    EXPECT_EQ(inventory()._skillCardList.size(), serversCards().size());
    EXPECT_EQ(global().WalletInfo.gold_value, player().wallet.gold_value);
  }
  // Says yes, and does not wait for what follows as a tap does.
  void agreeAndPass(double seconds) {
    PopupManager::GetPopupRoot(PopupType::OKCANCEL)->Accept(), pass(seconds);
  }
  void setClock(int64_t time) { servers().clock.set(time), TimeManager::SetUTCStandard(time), pass(1); }
};

struct PreparedUpgrades : CardUpgrades {
  PreparedUpgrades() { startsByItself = false; }
  USER_ITEM_SKILL& lastOf(int32_t id) {
    return *std::ranges::find(serversCards() | std::views::reverse, id, &USER_ITEM_SKILL::iteminfo_skill_ID);
  }
};

struct KoreanHoardersUpgrades : CardUpgrades {
  KoreanHoardersUpgrades() { account = servers::AccountKind::hoarder, language = "kr"; }
};

// --- enchanting

TEST_F(CardUpgrades, InksFillTheGaugeAndAnAbilityAppearsOnTheCard) {
  openTab("enchant"), picture("enchant_empty"), tap("btn_once_enchant");
  EXPECT_TRUE(shows("Choose a card first."));
  const cards::Card card = pick("rocket");
  const int32_t before = inks();
  tap(material(9)), tap("btn_once_enchant"), tap("btn_ok"), pass(3);
  EXPECT_GT(card->enchant_exp(), 0);
  EXPECT_EQ(inks(), before - 1);
  EXPECT_EQ(popups(), 0);

  tap("btn_auto"), pass(2), picture("enchant_chosen");
  EXPECT_LT(chosenMaterials(), 6u);
  tap("btn_once_enchant"), agreeAndPass(0.7), picture("enchant_running");
  tap("acquire/btn_ok"), pass(1), picture("enchant_done");
  const int32_t first = card->enchant_ability_id();
  EXPECT_GT(first, 0);
  EXPECT_TRUE(sees("PI_SKILL/enchant/ability/title"));
  EXPECT_TRUE(shows("Again 1/3"));

  tap("btn_effect"), tap("btn_ok"), tap("acquire/btn_ok");
  EXPECT_NE(card->enchant_ability_id(), first);
  EXPECT_EQ(textOf("btn_effect/price/label"), "2");
  expectBothSidesAgree();
  global().UserMembershipInfo = member;
  back();
  EXPECT_TRUE(sees("not_select_card/card"));
  // The balloon tells that points can pay for a card's first enchant.
  EXPECT_TRUE(sees("MEMBERSHIP_BALLOON_PIVOT/Balloon"));
}

TEST_F(CardUpgrades, ANamePlateGoesAloneAndMakesAnEdition) {
  openTab("enchant"), search("gate");
  const cards::Card card = screen()._lstSkillCard().at(0);
  drag(row(0), "not_select_card/card", 0.4);
  tap(material(0)), tap(material(1)), picture("enchant_naming");
  EXPECT_TRUE(shows("One of these is enough."));
  tap("Engrave"), tap("btn_ok"), pass(1), back();
  EXPECT_TRUE(card->IsEdition());
  EXPECT_FALSE(shows("Name Plate"));
}

TEST_F(CardUpgrades, ARefusedEnchantKeepsItsMaterialsUntilOneDriesUp) {
  servers().refuse<P_CG_ENCHANT_SKILL>(Error::ERROR_ENCHANT_SKILL);
  openTab("enchant"), pick("rocket"), tap("btn_date"), tap(material(0)), tap(material(1)), tap("img_0");
  tap("btn_once_enchant"), tap("btn_ok"), pass(1);
  EXPECT_EQ(chosenMaterials(), 1u);
  EXPECT_EQ(Saved<int32_t>("_eSort").get(), 3);
  setClock(screen().panel<GUISkillEnchantIventory>().chosen()[0].item.limittime);
  EXPECT_EQ(chosenMaterials(), 0u);
  EXPECT_EQ(textOf("btn_once_enchant/price/label"), "0");
  tap("btn_material_inventory"), picture("enchant_all_materials");
  EXPECT_TRUE(shows("Dried up"));
}

// The tutorial shows the result without sending a request.
TEST_F(CardUpgrades, ALessonEnchantsACardThatNobodyOwns) {
  const auto act = [](std::initializer_list<const char*> args) {
    TutorialPhase phase;
    phase.type = TUTORIAL_PHASE_TYPE::CUSTOM;
    for (const char* one : args) phase._argList.push_back(one);
    SceneActs::of(SCENE_SKILL)->act(phase);
  };
  openTab("enchant"), screen().panel<GUISkillEnchant>().IsTutorial = true;
  act({"CLIENT_ONLY_DISPLAY_DUMMY_CARD", "32"}), tap(row(0));
  act({"CLIENT_ADD_OTHER_ITEM", "30", "2", "1"}), act({"CLIENT_INIT_ENCHANT_MATERIAL", "2"});
  tap(material(0)), pass(1), picture("lesson_unowned"), tap("btn_once_enchant");
  EXPECT_EQ(popups(), 0);
  act({"CLIENT_SHOW_ENCHANT_RESULT", "2"}), tap("acquire/btn_ok"), pass(1),
      picture("lesson_unowned_enchanted");
  EXPECT_TRUE(shows("Again 1/3"));
  act({"CLIENT_ADD_OTHER_ITEM", "31", "1", "1"}), act({"CLIENT_REFRESH_TICKET"}), tap("btn_effect");
  act({"CLIENT_SHOW_CHANGE_ABILITY", "3", "32"}), tap("acquire/btn_ok"), pass(1), picture("lesson_redrawn");
  EXPECT_TRUE(sees("PI_SKILL/enchant/ability/title"));
  EXPECT_EQ(screen().panel<GUISkillEnchant>().Selected_Card()->enchant_ability_id(), 3);
  EXPECT_EQ(servers().heard<P_CG_ENCHANT_SKILL>().size(), 0u);
}

TEST_F(CardUpgrades, ManyMaterialsAreSoldTenAtATime) {
  openTab("mix"), scrollTo("pivot_skill_mix/ScrollView", "Sell inks"), tap("Sell inks");
  const int32_t before = inks();
  for (int i = 0; i < 13; ++i) tap(material(0));
  picture("material_sale");
  servers().refuse<P_CG_SELL_SKILL_ENCHANT_MATERIAL>(Error::ERROR_SELL_SKILL_ENCHANT_MATERIAL);
  tap("btn_sell"), tap("btn_ok"), waitFor("The materials could not be sold."), servers().restore();
  EXPECT_EQ(inks(), before);
  tap("btn_sell"), tap("btn_ok"), pass(1);
  EXPECT_EQ(servers().heard<P_CG_SELL_SKILL_ENCHANT_MATERIAL>().size(), 3u);
  EXPECT_EQ(inks(), before - 13);
  expectBothSidesAgree();
  back(), scrollTo("pivot_skill_mix/ScrollView", "Sell cards"), tap("Sell cards");
  EXPECT_EQ(screen().GetState(), SELL);
}

TEST_F(CardUpgrades, AMaterialThatDriesUpDoesNotSpoilTheSaleOfAnother) {
  const int32_t redInk = 3;
  auto& ink = edit(*tables().GetSkillEnchantMaterial(redInk));
  ink.rewardItemInfo.reward_ItemType = ITEM_TYPE_SKILLENCHANT_TICKET,
  ink.rewardItemInfo.reward_iteminfoID = 1;
  openTab("mix"), scrollTo("pivot_skill_mix/ScrollView", "Sell inks"), tap("Sell inks");
  const auto listed = [this](int index) { return material(index)->get<EnchantMaterialInfo>()->item(); };
  const MaterialInfo oldest = listed(0), third = listed(2);
  tap(material(2)), tap(material(2));
  EXPECT_FALSE(shows("Blue Ink"));
  tap(the("pivot_skill_mix").inChildren<UIGridReuse>()->GetRowObjectByIndex(0));
  EXPECT_EQ(listed(0), third);

  servers().delay<P_CG_SELL_SKILL_ENCHANT_MATERIAL>(3);
  const int32_t before = inks();
  tap("btn_sell"), tap("btn_ok"), setClock(oldest.item.limittime), waitFor(text::of("sk_mat_resell_alert_2"));
  EXPECT_EQ(inks(), before - 1);
}

// --- mixing

TEST_F(CardUpgrades, AMixThatIsLeftDuringItsEffectStillShowsItsCard) {
  openTab("mix"), tap("Lucky Mix"), tap("btn_auto"), tap("btn_mix"), agreeAndPass(0.4), back();
  waitUntil([this] { return popups() == 1; });
  expectBothSidesAgree();
}

TEST_F(CardUpgrades, AMixGivesACardAndMileageThatBuysAReward) {
  openTab("mix"), picture("mix_list"), tap("Lucky Mix"), tap("btn_mix");
  EXPECT_TRUE(shows("Fill all six slots first."));
  const size_t before = serversCards().size();
  tap("btn_more"), picture("mix_more"), back();
  tap("btn_auto"), picture("mix_filled"), tap("btn_mix"), agreeAndPass(0.6), picture("mix_running");
  pass(0.5), picture("mix_flash"), waitFor("Your new card"), pass(2), picture("mix_result"),
      tap("btn_confirm"), pass(2);
  EXPECT_EQ(serversCards().size(), before - 5);
  EXPECT_EQ(inventory().GetSkillCard(serversCards().back().seq)->skillCardInfo()->level, 4);
  EXPECT_TRUE(shows("Points: 40"));
  expectBothSidesAgree();

  picture("mix_mileage"), tap("btn_reward"), picture("mix_rewards");
  EXPECT_FALSE(sees("reward_2/on/btn_reward"));
  tap("Take"), tap("btn_ok"), waitFor("The reward is in your mailbox."), tap("btn_ok");
  EXPECT_TRUE(shows("Points: 0"));
  EXPECT_EQ(player().state<servers::Mailbox>().mails.back().itemType, ITEM_TYPE_SKILLCARD_TICKET);
  EXPECT_EQ(popups(), 0);
}

TEST_F(CardUpgrades, SlotsTakeOnlyWhatFitsAndARefusedMixKeepsThem) {
  openTab("mix"), tap("Rocket Workshop"), picture("mix_wants"), search("hammer");
  const int64_t hammer = screen()._lstSkillCard().at(0)->seq();
  const GUISkillMix& mix = screen().panel<GUISkillMix>();
  const auto slot = [this](const char* place) { return engine::Ref(the(place).child(0)); };
  drag(row(0), slot("SkillSlot_01"), 0.4);
  EXPECT_TRUE(shows("That card doesn't fit this slot."));
  drag(row(0), slot("SkillSlot_03"), 0.4);
  EXPECT_TRUE(mix.HasSkillCard(hammer));
  dragBy(slot("SkillSlot_03"), {25, 0}, 0.4), picture("mix_put_back");
  EXPECT_TRUE(mix.HasSkillCard(hammer));
  EXPECT_TRUE(sees("SkillSlot_03/texture"));
  drag(slot("SkillSlot_03"), slot("SkillSlot_04"), 0.4);
  EXPECT_FALSE(mix.HasSkillCard(hammer));

  servers().refuse<P_CG_MIX_SKILLCARD>(Error::ERROR_MIX_SKILLCARD);
  tap("input/btn_close"), tap("btn_auto"), tap("btn_mix");
  EXPECT_TRUE(shows("4 stars or more"));
  tap("btn_ok"), waitFor("The cards could not be combined.");
  servers().restore(), tap("btn_mix"), tap("btn_ok"), pass(3);
  EXPECT_EQ(serversCards().back().iteminfo_skill_ID, 32);
}

TEST_F(CardUpgrades, ARecipeAndAnEditionLeaveTheirListsWhenTheyEnd) {
  const int64_t end = TimeManager::ToUTCTime("2037-01-01");
  openTab("mix"), setClock(end);
  EXPECT_FALSE(shows("Rocket Workshop"));
  setClock(end - 10), tap("btn_tab_edition_mix");
  EXPECT_TRUE(shows("Wonders of the World"));
  pass(12);
  EXPECT_FALSE(shows("Wonders of the World"));
  EXPECT_TRUE(shows("Legends"));
}

TEST_F(CardUpgrades, ATicketPaysForAMixAndFullMileageIsWarnedOf) {
  const int64_t gold = player().wallet.gold_value;
  global().UserMembershipInfo = member;
  openTab("mix"), tap("Great Mix"), tap("btn_auto");
  EXPECT_EQ(textOf("btn_mix/price/label"), "1");
  EXPECT_FALSE(sees("MEMBERSHIP_BALLOON_PIVOT_MIX/Balloon"));
  tap("btn_mix"), tap("btn_ok"), waitFor("Your new card"), tap("btn_confirm");
  EXPECT_EQ(servers().heard<P_CG_MIX_SKILLCARD>().at(0).enchantType, 3);
  EXPECT_EQ(player().wallet.gold_value, gold);
  EXPECT_EQ(textOf("btn_mix/price/label"), "3,000");
  picture("mix_member");
  EXPECT_TRUE(sees("MEMBERSHIP_BALLOON_PIVOT_MIX/Balloon"));

  global().WalletInfo.mileage_value = 999'999;
  skillMixMileage().SetUserSkillMixInfo({3, 190});
  back(), tap("Lucky Mix"), tap("btn_auto"), tap("btn_mix"), tap("btn_ok"),
      waitFor("luxury points are nearly full");
  tap("btn_ok"), waitFor("This recipe's points are nearly full"), tap("btn_cancel");
  EXPECT_EQ(servers().heard<P_CG_MIX_SKILLCARD>().size(), 1u);
  edit(*cards::recipesOnSale().at(1)).slotGrade[0] = 2;  // this recipe takes cards with one or two stars
  back(), tap("Small Mix"), tap("btn_auto"), tap("Mix for free"), tap("btn_ok"), waitFor("Your new card");
  EXPECT_EQ(servers().heard<P_CG_MIX_SKILLCARD>().size(), 2u);
}

TEST_F(CardUpgrades, AMileageRecipeThatEndsWhileItIsOpenLeadsToTheLobby) {
  openTab("mix");
  cards::Recipe recipe = *cards::recipesOnSale().at(0);
  recipe.endDateTime = "2027-01-01 00:00:00";
  screen().panel<GUISkillMixMileage>().SetInfo(recipe), screen().SetState(MIX_MILEAGE), tap("btn_reward");
  setClock(*cards::endOf(recipe)), waitUntil([this] { return scene() == SCENE_LOBBY; });
  EXPECT_FALSE(shows("Mix rewards"));
}

TEST_F(CardUpgrades, AMemberMayPayWithPoints) {
  const auto withPoints = [this](const char* button) {
    tap(button), tap("Checkbox"), tap("btn_ok"), pass(1);
  };
  openTab("enchant");
  global().UserMembershipInfo = member;
  pick("rocket"), tap(material(9)), picture("member_enchant"), withPoints("btn_once_enchant");
  EXPECT_TRUE(servers().heard<P_CG_ENCHANT_SKILL>().at(0).useMembership);
  tap("btn_tab_mix"), tap("Rocket Workshop"), tap("btn_auto"), withPoints("btn_mix"), tap("btn_confirm");
  EXPECT_TRUE(servers().heard<P_CG_MIX_SKILLCARD>().at(0).useMembership);
  tap("btn_tab_imprint"), tap(row(0)), picture("member_imprint");
  tap("btn_tab_transcend"), pick("jackpot"), tap(row(0)), withPoints("btn_transcend/btn_transcend");
  EXPECT_TRUE(servers().heard<P_CG_TRANSCEND_SKILLCARD>().at(0).useMembership);
}

// --- transcending

TEST_F(PreparedUpgrades, TheLastChangeForGoldLeavesOnlyTickets) {
  lastOf(crane).transcendEnchantCount = 9, lastOf(crane).transcendExp += 3150;
  start(), openTab("transcend"), pick("crane"), tap(row(0)), tap("Again 9/10"), tap("btn_ok");
  waitFor("Keep this one"), pass(1), tap("left/btn_select"), tap("Keep this one"), pass(1),
      picture("transcend_spent");
  EXPECT_TRUE(sees("btn_reinforce_off"));
  tap(row(0));
  EXPECT_TRUE(shows("This card takes no more cards."));
}

TEST_F(CardUpgrades, FedCardsRaiseTheStepOnTheCardAndItsAbilityIsChosen) {
  openTab("transcend");
  const cards::Card card = pick("jackpot");
  tap("btn_option"), picture("transcend_options"), back(), tap("pivot_skill_transcend/btn_guide"),
      picture("transcend_guide"), back();
  tap(row(0)), tap(row(1));
  EXPECT_TRUE(shows("These cards fill the gauge already."));
  pass(2), picture("transcend_chosen");
  tap("btn_transcend/btn_transcend"), tap("btn_ok"), waitFor("Tap to go on"), pass(1),
      picture("transcend_step"), back();
  pass(1), picture("transcend_first"), tap("transcend_option_step1/btn_ok");
  EXPECT_EQ(card->GetTranscendLevel(), 1);
  EXPECT_EQ(textOf("select_card/lb_step"), "1");

  search("market"), tap(row(0)), tap("btn_transcend/btn_transcend"), tap("btn_ok"), pass(2);
  EXPECT_EQ(textOf("lb_value"), "50%");
  tap(row(0)), tap("btn_transcend/btn_transcend"), tap("btn_ok"), waitFor("Tap to go on"), pass(1), back(),
      pass(1);
  const int32_t drawn = card->UserItemSkill().transcendAbilityIDTemp;
  if (!sees("right/btn_select/on")) tap("right/btn_select");
  picture("transcend_choice"), tap("Keep this one"), pass(1);
  EXPECT_EQ(card->UserItemSkill().transcendAbilityID1, drawn);
  EXPECT_EQ(textOf("select_card/lb_step"), "2");
  expectBothSidesAgree();
}

TEST_F(CardUpgrades, AtTheLastStepATicketDrawsAgainAndAMissingOneIsBought) {
  openTab("transcend");
  const cards::Card card = pick("crane");
  const auto keepTheOld = [this] {
    waitFor("Keep this one"), pass(1), tap("left/btn_select"), tap("Keep this one"), pass(1);
  };
  picture("transcend_last"), tap("btn_effect"), tap("btn_ok"), keepTheOld();
  EXPECT_EQ(textOf("btn_effect/price/label"), "0");
  tap("btn_effect"), picture("transcend_buy"), tap("Buy"), keepTheOld();
  EXPECT_EQ(servers().heard<P_CG_TRANSCEND_SKILLCARD_ABILITY_CHANGE>().size(), 2u);
  EXPECT_EQ(card->UserItemSkill().transcendAbilityID1, 1);
  EXPECT_EQ(card->UserItemSkill().transcendAbilityIDTemp, 0);
  expectBothSidesAgree();
}

TEST_F(PreparedUpgrades, AChoiceThatWasLeftOpenIsAskedOnTheNextVisit) {
  lastOf(crane).transcendAbilityIDTemp = 5;
  start(), openCards(), waitFor("Keep this one"), pass(1), back(), tap("Keep this one");
  EXPECT_TRUE(shows("Choose one of the two abilities."));
  servers().refuse<P_CG_TRANSCEND_SKILLCARD_ABILITY_SELECT>(
      Error::ERROR_EXIT_ON_CG_TRANSCEND_SKILLCARD_ABILITY_SELECT);
  tap("right/btn_select"), tap("Keep this one"), pass(1);
  servers().restore(), tap("Keep this one"), pass(1);
  EXPECT_EQ(lastOf(crane).transcendAbilityID1, 5);
  EXPECT_EQ(popups(), 0);
}

TEST_F(CardUpgrades, ATranscendenceThatIsRefusedOrCutOffSpendsAndLocksNothing) {
  const auto feed = [this] {
    pick("jackpot"), tap(row(0)), tap("btn_transcend/btn_transcend"), tap("btn_ok"), pass(1);
  };
  servers().refuse<P_CG_TRANSCEND_SKILLCARD>(Error::ERROR_EXIT_ON_CG_TRANSCEND_SKILLCARD);
  openTab("transcend"), feed();
  EXPECT_EQ(screen().GetState(), TRANSCEND);
  EXPECT_TRUE(shows("The card could not transcend."));
  servers().restore(), servers().delay<P_CG_TRANSCEND_SKILLCARD>(servers::Servers::forever), feed();
  EXPECT_FALSE(canTap("btn_transcend/btn_transcend"));
  servers().cut(), pass(15), picture("transcend_cut");
  EXPECT_TRUE(shows("The connection was lost."));
  EXPECT_TRUE(canTap("OK"));
  expectBothSidesAgree();
}

TEST_F(CardUpgrades, AStepBringsFragmentsOfTheCardsMastery) {
  openTab("transcend"), picture("transcend_empty"), pick("rocket");
  tap(row(0)), tap("btn_transcend/btn_transcend"), tap("btn_ok"), waitFor("Tap to go on"), pass(1), back();
  pass(1), picture("transcend_fragments");
  EXPECT_TRUE(shows(text::of("mastery_Skill_trans_result", 1)));
  tap("transcend_option_step1/btn_ok");
  EXPECT_TRUE(shows(text::of("mastery_skill_alert_result", 1)));
}

TEST_F(CardUpgrades, TheFirstStepAndEventsHaveAbilitiesOfTheirOwn) {
  const auto offered = [] {
    std::vector<int32_t> ids;
    for (const auto* ability : cards::nextAbilitiesOf(*SkillCard::Create(portal))) ids.push_back(ability->id);
    return ids;
  };
  const int64_t now = ::now();
  auto& first = edit(tables()._skillCardTranscendProbpInfoFirstList[0]);
  first.idList = tables()._skillCardTranscendProbpInfoList[1].idList;
  EXPECT_EQ(offered(), (std::vector{3, 4, 5}));
  edit(*first.eventIdList) = {3, 1, 2}, first.startTime = now, first.endTime = now + 100;
  EXPECT_EQ(offered(), (std::vector{3, 2}));

  auto& event = edit(*tables()._mapSkillTranscendStatBuffInfoMap.find(1));
  edit(*tables()._itemSkillCardMap.find(portal)).type = event.type;
  edit(*event.skillIDList) = {portal}, event.skillTranscendIDList = {5, 4}, event.endTime = now + 50;
  EXPECT_EQ(offered(), (std::vector{3, 2, 5}));
  setClock(now + 100);
  EXPECT_EQ(offered(), (std::vector{3, 4, 5}));
}

TEST_F(CardUpgrades, TheSeasonPassAsksForItsLevelWithTheTicketsPopup) {
  servers().refuse<P_CG_LEVELUP_DUELIST>(Error::ERROR_ENCHANT_SKILL);
  open({.popupType = PopupType::SKILL_POPUP_TRANSCEND_BUY,
        .arg = PassLevelArg{"One level up?", "ranker_craft_btn", ITEM_TYPE_GOLD, 0, 700}});
  picture("transcend_buy_level"), tap("Engrave");
  EXPECT_EQ(servers().heard<P_CG_LEVELUP_DUELIST>().size(), 1u);
  EXPECT_TRUE(servers().heard<P_CG_TRANSCEND_SKILLCARD_BUY_ITEM_OTHER>().empty());
}

// --- editions

TEST_F(CardUpgrades, AnEditionIsMadeOfItsPartsEvenIfThePlayerLeavesItsEffect) {
  EXPECT_TRUE(sees("btn_inventory/new"));
  openTab("edition_mix"), picture("edition_list");
  EXPECT_TRUE(sees("btn_tab_edition_mix/new"));
  const auto lockAll = [](bool isLocked) {
    for (const cards::Card& card : inventory()._skillCardList) card->setLock(isLocked);
    completeItems().Dirty();
  };
  lockAll(true), pass(0.2);
  EXPECT_FALSE(shows("Ready"));
  lockAll(false), pass(0.2);
  EXPECT_TRUE(shows("Ready"));
  const size_t before = serversCards().size(), pirates = owned(pirate);
  const auto choose = [this] {
    tap(the("pivot_right").inChildren<UIGridReuse>()->GetRowObjectByIndex(0));
    for (const char* part : {"jackpot", "catch", "bag of"}) {
      if (!sees("search/input")) tap("btn_Search");
      type("search/input", part), tap(row(0));
    }
    tap("input/btn_close");
  };
  servers().refuse<P_CG_USE_SKILLCARD_EDITION_ITEM>(Error::ERROR_USE_MISSION_COMPLETE_ITEM);
  choose(), picture("edition_parts"), tap("Make it"), tap("btn_ok"), tap("Choose a card"),
      servers().restore();
  choose(), tap("Make it"), tap("btn_ok"), waitFor("Your new card"), pass(0.6), picture("edition_made"),
      tap("btn_ok");
  EXPECT_EQ(owned(pirate), pirates + 1);
  EXPECT_EQ(inventory()._skillCardList.size(), before - 2);

  tap("Legends"), tap(the("pivot_right").inChildren<UIGridReuse>()->GetRowObjectByIndex(0));
  tap(row(0)), tap(row(0)), tap("Make it"), agreeAndPass(0.7), picture("edition_running");
  global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY), pass(3);
  EXPECT_EQ(inventory()._skillCardList.size(), before - 3);
  EXPECT_EQ(popups(), 0);
  expectBothSidesAgree();
}

TEST_F(CardUpgrades, TwoSlotsForOneCardNeedTwoThatCanBeSpared) {
  const auto isComplete = [](std::string_view parts) {
    skillEditions().load(
        R"([{"index": "176722560002skilledition", "_editionSkillId": 38, "_listPartSkillInfo": )" +
        std::string(parts) + "}]");
    return isMarked(Mark::skillCard);
  };
  ASSERT_EQ(owned(portal), 1u);
  EXPECT_FALSE(isComplete(R"({"0": [42], "1": [42]})"));
  EXPECT_TRUE(isComplete(R"({"0": [42], "1": [42, 9]})"));
  auto& end = edit(*data::firstWhere(tables()._skillCardEdition, [](const auto& row) {
                return row.index == "176722560002skilledition";
              })).startEnd;
  const auto before = std::exchange(end, 1);
  EXPECT_FALSE(isMarked(Mark::skillCard)) << "it is over";
  end = before;
  EXPECT_FALSE(isComplete(R"({"0": [42]})"));
  for (const cards::Card& card : inventory()._skillCardList)
    card->setLock(card->iteminfo_skill_ID() == marketDay);
  EXPECT_FALSE(isComplete(R"({"0": [42], "1": [42, 9]})"));
  expectError("EditionSkillInfo can't be read");
  EXPECT_FALSE(isComplete("{"));
}

TEST_F(CardUpgrades, ATransformationOffersACardThatMayBeGivenUp) {
  TRANSFORM_SKILL_SCHEDULE_INFO row;
  row._id = 7, row._itemID = row._rewardItemID = portal;
  auto& list = skillTransforms()._listTransformSkill = {{&row}};
  P_GC_TRANSFORM_SKILL_INFO_LIST page;
  page.itemList[0] = {.id = 99}, page.itemList[1] = {.id = 7, .gauge = 100, .rewarded = 1};
  page.maxPageNum = 1;
  player().send(page), pass(1), skillTransforms().RefreshSkillTransformCount();
  EXPECT_EQ(servers().heard<P_CG_TRANSFORM_SKILL_INFO_LIST>().back().reqPageNum, 1);
  EXPECT_TRUE(list[0]._isComplete());
  inventory().GetSkillCard(list[0]._targetSeq)->setLock(true), skillTransforms().RefreshSkillTransformCount();
  EXPECT_TRUE(list[0]._isEnable);
  EXPECT_EQ(list[0]._targetSeq, -1);
  list.clear();
}

// --- all tabs

struct CutUpgrades : CardUpgrades {
  template <class Request>
  void cutAfter(const char* button) {
    servers().delay<Request>(servers::Servers::forever);
    tap(button), tap("btn_ok"), servers().cut(), waitFor("The connection was lost.", 20), pass(1);
    EXPECT_EQ(servers().heard<Request>().size(), 1u);
    EXPECT_TRUE(canTap("OK"));
    expectBothSidesAgree();
  }
};

TEST_F(CutUpgrades, AnEnchantSpendsNothing) {
  openTab("enchant"), pick("rocket"), tap(material(9)), cutAfter<P_CG_ENCHANT_SKILL>("btn_once_enchant");
}

TEST_F(CutUpgrades, AMixSpendsNothing) {
  openTab("mix"), tap("Lucky Mix"), tap("btn_auto"), cutAfter<P_CG_MIX_SKILLCARD>("btn_mix");
}

TEST_F(CutUpgrades, AnEditionSpendsNothing) {
  openTab("edition_mix"), tap("Legends"),
      tap(the("pivot_right").inChildren<UIGridReuse>()->GetRowObjectByIndex(0));
  tap(row(0)), tap(row(0)), cutAfter<P_CG_USE_SKILLCARD_EDITION_ITEM>("Make it");
}

TEST_F(CardUpgrades, EachTabHasItsGuide) {
  openCards();
  for (const std::string tab : {"mix", "enchant", "transcend", "edition"}) {
    tap("btn_tab_" + tab + (tab == "edition" ? "_mix" : "")), tap("AnchorTopLeft/btn_guide"),
        picture("guide_" + tab);
    EXPECT_TRUE(sees("overlay/" + tab));
    tapAt({600, 300});
  }
  tap("btn_tab_enchant"), tap(row(0)), tap("btn_start_deck_desc"), picture("guide_enchant_steps");
  back();
  EXPECT_FALSE(sees("tutorial/inks"));
}

TEST_F(KoreanHoardersUpgrades, EveryTabIsReadable) {
  openTab("enchant"), tap(row(0)), tap("btn_auto"), pass(2), picture("kr_enchant");
  tap("btn_start_deck_desc"), picture("kr_enchant_steps"), tap("TouchClose/BC");
  tap("btn_tab_mix"), picture("kr_mix_list"), tap("행운 합성"), tap("btn_auto"), picture("kr_mix");
  tap("btn_tab_transcend"), tap(row(0)), tap(row(0)), pass(2), picture("kr_transcend");
  tap("btn_tab_edition_mix"), picture("kr_editions");
  EXPECT_TRUE(shows("제작 가능"));
}

}  // namespace

#include "collection/cards/pass_level_arg.h"
#include "collection/cards/test_upgrades.h"
#include "collection/cards/transcend_rules.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "net/messages/errors.h"
#include "net/messages/season_pass.h"
#include "servers/test_client.h"
#include "testing/quick_taps.h"

namespace {

using enum SKILL_STATE;
using enum Define::ITEM_TYPE::Type;
using Error = PACKET_ERROR_CODE;

constexpr int32_t crane = 27;

TEST_F(PreparedUpgrades, TheLastChangeForGoldLeavesOnlyTickets) {
  lastOf(crane).transcendEnchantCount = 9;
  lastOf(crane).transcendExp += 3150;
  start();
  openTab("transcend");
  pick("crane");
  tap(row(0));
  tap(text::of("Skill_Enchant_Button1", 9, 10));
  tap("btn_ok");
  waitFor("@trsd_keep_chosen");
  pass(1);
  tap("left/btn_select");
  tap("@trsd_keep_chosen");
  pass(1);
  picture("transcend_spent");
  EXPECT_TRUE(sees("btn_reinforce_off") && canTap("btn_effect"));
  tap(row(0));
  EXPECT_TRUE(shows("@Sk_trscd_material_select_notice"));
}

TEST_F(CardUpgrades, FedCardsRaiseTheStepOnTheCardAndItsAbilityIsChosen) {
  openTab("transcend");
  const cards::Card card = pick("jackpot");
  tap("btn_option");
  picture("transcend_options");
  back();
  tap("pivot_skill_transcend/btn_guide");
  picture("transcend_guide");
  back();
  tap(row(0));
  tap(row(1));
  EXPECT_TRUE(shows("@trsd_material_select_exp_max"));
  pass(2);
  picture("transcend_chosen");
  tap("btn_transcend/btn_transcend");
  tap("btn_ok");
  waitFor("@trsd_touch");
  pass(1);
  picture("transcend_step");
  back();
  pass(1);
  picture("transcend_first");
  back();
  EXPECT_EQ(card->GetTranscendLevel(), 1);
  EXPECT_EQ(textOf("select_card/lb_step"), "1");

  search("market");
  tap(row(0));
  tap("btn_transcend/btn_transcend");
  tap("btn_ok");
  pass(2);
  EXPECT_EQ(textOf("lb_value"), "50%");
  tap(row(0));
  tap("btn_transcend/btn_transcend");
  tap("btn_ok");
  waitFor("@trsd_touch");
  pass(1);
  back();
  pass(1);
  const int32_t drawn = card->UserItemSkill().transcendAbilityIDTemp;
  if (!sees("right/btn_select/on")) tap("right/btn_select");
  picture("transcend_choice");
  tap("@trsd_keep_chosen");
  pass(1);
  EXPECT_EQ(card->UserItemSkill().transcendAbilityID1, drawn);
  EXPECT_EQ(textOf("select_card/lb_step"), "2");
  expectBothSidesAgree();
}

TEST_F(PreparedUpgrades, WhatTheGaugeCantTakeIsToldBeforeItIsLost) {
  constexpr int32_t jackpot = 31;
  serversCards().push_back({.seq = player().nextSeq(), .iteminfo_skill_ID = jackpot});
  start();
  openTab("transcend");
  pick("jackpot");
  search("jackpot");
  tap(row(0));
  tap("btn_transcend/btn_transcend");
  picture("transcend_question");
  EXPECT_TRUE(shows(text::of("trsd_part_is_lost", 13))) << "100 of 800";
}

TEST_F(CardUpgrades, AStepThatIsWaitedForShowsIt) {
  servers().delay<P_CG_TRANSCEND_SKILLCARD>(3);
  openTab("transcend");
  pick("jackpot");
  tap(row(0));
  tap("btn_transcend/btn_transcend");
  tapWithoutWaiting(*this, sight::middleOf(the("btn_ok")));
  pass(1);
  EXPECT_TRUE(sees("PivotLoading"));
  waitFor("@trsd_touch");
}

TEST_F(CardUpgrades, AtTheLastStepATicketDrawsAgainAndAMissingOneIsBought) {
  openTab("transcend");
  const cards::Card card = pick("crane");
  const auto keepTheOld = [this] {
    waitFor("@trsd_keep_chosen");
    pass(1);
    tap("left/btn_select");
    tap("@trsd_keep_chosen");
    pass(1);
  };
  picture("transcend_last");
  tap("btn_effect");
  tap("btn_ok");
  keepTheOld();
  EXPECT_EQ(textOf("btn_effect/price/label"), "0");
  tap("btn_effect");
  picture("transcend_buy");
  tap("@trsd_buy");
  keepTheOld();
  EXPECT_EQ(servers().heard<P_CG_TRANSCEND_SKILLCARD_ABILITY_CHANGE>().size(), 2u);
  EXPECT_EQ(card->UserItemSkill().transcendAbilityID1, 1);
  EXPECT_EQ(card->UserItemSkill().transcendAbilityIDTemp, 0);
  expectBothSidesAgree();
}

TEST_F(CardUpgrades, EachStepDrawsAnAbilityThatIsListedForIt) {
  const auto& steps = tables()._skillCardTranscendRequireExpInfoList;
  const int32_t food = tables()._skillCardTranscendFixedConsumeInfoList[0].id;
  servers::TestClient client(servers());
  servers::Player& ann = client.logIn("ann");
  auto& owned = ann.state<servers::Belongings>().skillCards;
  ann.wallet.gold_value = 1'000'000'000'000;
  const int64_t target = ann.nextSeq(), fed = ann.nextSeq();
  int drawn = 0;
  for (const ITEM_SKILLCARD& row : tables()._itemSkillCardMap)
    for (int32_t level = 0; level < std::ssize(steps); ++level)
      for (int tries = 0; tries < 3; ++tries) {
        const USER_ITEM_SKILL card{
            .seq = target, .iteminfo_skill_ID = row.id, .transcendExp = steps[level].exp - 1};
        const auto listed = cards::nextAbilitiesOf(*SkillCard::Create(card, ann.id));
        if (listed.empty() || row.id == food) continue;
        owned = {card, {.seq = fed, .iteminfo_skill_ID = food}};
        P_CG_TRANSCEND_SKILLCARD request;
        request.userItemSeq = target;
        request.seq_list[0] = fed;
        const USER_ITEM_SKILL after = client.ask<P_GC_TRANSCEND_SKILLCARD>(request).userItemInfo;
        const int32_t ability = level == 0 ? after.transcendAbilityID1 : after.transcendAbilityIDTemp;
        EXPECT_EQ(std::ranges::count(listed, ability, &cards::TranscendAbility::id), 1)
            << row.id << " at " << level;
        ++drawn;
      }
  EXPECT_GT(drawn, 0);
}

TEST_F(PreparedUpgrades, AChoiceThatWasLeftOpenIsAskedOnTheNextVisit) {
  lastOf(crane).transcendAbilityIDTemp = 5;
  start();
  openCards();
  waitFor("@trsd_keep_chosen");
  pass(1);
  back();
  tap("@trsd_keep_chosen");
  EXPECT_TRUE(shows("@trsd_ability_select_notice"));
  servers().refuse<P_CG_TRANSCEND_SKILLCARD_ABILITY_SELECT>(
      Error::ERROR_EXIT_ON_CG_TRANSCEND_SKILLCARD_ABILITY_SELECT);
  tap("right/btn_select");
  tap("@trsd_keep_chosen");
  pass(1);
  servers().restore();
  tap("@trsd_keep_chosen");
  pass(1);
  EXPECT_EQ(lastOf(crane).transcendAbilityID1, 5);
  EXPECT_EQ(popups(), 0);
}

TEST_F(CardUpgrades, ATranscendenceThatIsRefusedOrCutOffSpendsAndLocksNothing) {
  const auto feed = [this] {
    pick("jackpot");
    tap(row(0));
    tap("btn_transcend/btn_transcend");
    tap("btn_ok");
    pass(1);
  };
  servers().refuse<P_CG_TRANSCEND_SKILLCARD>(Error::ERROR_EXIT_ON_CG_TRANSCEND_SKILLCARD);
  openTab("transcend");
  feed();
  EXPECT_EQ(screen().GetState(), TRANSCEND);
  EXPECT_TRUE(shows("@ERROR_EXIT_ON_CG_TRANSCEND_SKILLCARD"));
  servers().restore();
  servers().delay<P_CG_TRANSCEND_SKILLCARD>(servers::Servers::forever);
  feed();
  EXPECT_FALSE(canTap("btn_transcend/btn_transcend"));
  servers().cut();
  pass(15);
  picture("transcend_cut");
  EXPECT_TRUE(shows(connectionLost));
  EXPECT_TRUE(canTap("OK"));
  expectBothSidesAgree();
}

TEST_F(PreparedUpgrades, WhereverAnImprovedCardGoesThePlayerIsTold) {
  for (USER_ITEM_SKILL& card : serversCards()) card.enchantAbilityID = 1;
  start();
  openTab("transcend");
  pick("jackpot");
  tap(row(0));
  tap("btn_transcend/btn_transcend");
  picture("transcend_improved");
  EXPECT_TRUE(shows("@improved_among_them"));
  tap("btn_cancel");
  screen().SetState(SELL);
  pass(0.3);
  tap(row(0));
  tap("btn_sell");
  picture("sell_improved");
  EXPECT_TRUE(shows("@improved_among_them"));
}

TEST_F(CardUpgrades, AStepBringsFragmentsOfTheCardsMastery) {
  openTab("transcend");
  picture("transcend_empty");
  pick("rocket");
  tap(row(0));
  tap("btn_transcend/btn_transcend");
  tap("btn_ok");
  waitFor("@trsd_touch");
  pass(1);
  back();
  pass(1);
  picture("transcend_fragments");
  EXPECT_TRUE(shows(text::of("mastery_Skill_trans_result", 1)));
  tap("transcend_option_step1/btn_ok");
  EXPECT_TRUE(shows(text::of("mastery_skill_alert_result", 1)));
}

TEST_F(CardUpgrades, TheSeasonPassAsksForItsLevelWithTheTicketsPopup) {
  servers().refuse<P_CG_LEVELUP_DUELIST>(Error::ERROR_ENCHANT_SKILL);
  open({.popupType = PopupType::SKILL_POPUP_TRANSCEND_BUY,
        .arg = PassLevelArg{"One level up?", "ranker_craft_btn", ITEM_TYPE_GOLD, 0, 700}});
  picture("transcend_buy_level");
  EXPECT_TRUE(shows("One level up?") && shows("700"));
  tap("@ranker_craft_btn");
  EXPECT_EQ(servers().heard<P_CG_LEVELUP_DUELIST>().size(), 1u);
  EXPECT_TRUE(servers().heard<P_CG_TRANSCEND_SKILLCARD_BUY_ITEM_OTHER>().empty());
}

}  // namespace

/*
 * Plays mixes on the cards screen against a simulated server and compares what is shown with the
 * cards, wallet and requests on the server's side. Each test opens the mix tab, picks a recipe or
 * sets one, and goes on by taps, drags and changes of the clock. Tests on PreparedUpgrades change
 * the server's cards first and then call start(), so the game begins with the changed cards. The
 * others use the fixture's cards as they are.
 */
#include "collection/cards/mix_panels.h"

#include "app/content_records.h"
#include "collection/cards/test_upgrades.h"
#include "net/messages/errors.h"
#include "net/messages/skill_cards.h"
#include "servers/mailbox.h"

namespace {

using enum SKILL_STATE;
using enum Define::ITEM_TYPE::Type;
using Error = PACKET_ERROR_CODE;

TEST_F(CardUpgrades, AMixThatIsLeftDuringItsEffectStillShowsItsCard) {
  servers().delay<P_CG_MIX_SKILLCARD>(0);  // or strict ones answer after the effect was left
  openTab("mix");
  tap("@mix_lucky");
  tap("btn_auto");
  tap("btn_mix");
  agreeAndPass(0.4);
  back();
  EXPECT_EQ(screen().GetState(), MIX_MILEAGE) << "the effect holds the back key";
  // The back key has just been shown to do nothing here, so the state is set directly to leave in
  // the middle of the effect.
  screen().SetState(MIX_LIST);
  waitFor("@reveal_mixed");
  expectBothSidesAgree();
}

TEST_F(CardUpgrades, AMixGivesACardAndMileageThatBuysAReward) {
  openTab("mix");
  picture("mix_list");
  tap("@mix_lucky");
  // The slots are still empty, so this brings an error message instead of the question.
  tap("btn_mix");
  EXPECT_TRUE(shows("@s_skill_mix_error1"));
  const size_t before = serversCards().size();
  tap("btn_more");
  picture("mix_more");
  back();
  tap("btn_auto");
  picture("mix_filled");
  tap("btn_mix");
  picture("mix_question");
  EXPECT_TRUE(shows("Price: "));
  // This wait and the next one stop inside the effect, so that the pictures catch two different
  // moments of it.
  agreeAndPass(0.6);
  picture("mix_running");
  pass(0.5);
  picture("mix_flash");
  waitFor("@reveal_mixed");
  pass(2);
  picture("mix_result");
  tap("btn_confirm");
  pass(2);
  // Six cards go in and one comes out: with 20 cards before, 15 would be left.
  EXPECT_EQ(serversCards().size(), before - 5);
  // The new card is the last one in the server's list. Looking up its serial number in the
  // inventory proves that the client has received it too.
  EXPECT_EQ(inventory().GetSkillCard(serversCards().back().seq)->skillCardInfo()->level, 4);
  EXPECT_TRUE(shows(text::of("mix_mileage_points", 40)));
  expectBothSidesAgree();

  picture("mix_mileage");
  tap("btn_reward");
  picture("mix_rewards");
  // 40 points are not enough for the second reward, so it has no button to tap.
  EXPECT_FALSE(sees("reward_2/on/btn_reward"));
  tap("@mix_mileage_take");
  tap("btn_ok");
  waitFor("@s_MixMileage_Reward");
  tap("btn_ok");
  // The reward has used up the 40 points that the mix brought.
  EXPECT_TRUE(shows(text::of("mix_mileage_points", 0)));
  // The reward comes by mail, so the mailbox is checked and not the inventory.
  EXPECT_EQ(player().state<servers::Mailbox>().mails.back().itemType, ITEM_TYPE_SKILLCARD_TICKET);
  EXPECT_EQ(popups(), 0);
}

TEST_F(PreparedUpgrades, AMixSaysWhenNoOtherCardFits) {
  serversCards().resize(14);  // nine are in the decks, and the others have few stars
  start();
  openTab("mix");
  tap("@mix_small");
  // Checked before the automatic choice as well, since the notice may appear only once the fitting
  // cards have gone into the slots.
  EXPECT_FALSE(shows("@mix_no_cards"));
  tap("btn_auto");
  picture("mix_no_cards");
  EXPECT_TRUE(shows("@mix_no_cards"));
  back();
  tap("@mix_lucky");
  tap("btn_auto");
  EXPECT_TRUE(shows("@mix_no_cards"));
}

TEST_F(PreparedUpgrades, AutoLeavesImprovedCopiesAlone) {
  // Loops over a copy, because push_back on the list being walked could move its elements and
  // break the loop.
  for (USER_ITEM_SKILL twin : std::vector(serversCards())) {
    // A serial number of its own makes the twin a separate card.
    twin.seq = player().nextSeq();
    twin.enchantAbilityID = 1;
    serversCards().push_back(twin);
  }
  start();
  openTab("mix");
  tap("@mix_small");
  tap("btn_auto");
  tap("@mix_do_free");
  // The ordinary question proves that no improved copy was chosen, as one would have brought the
  // other warning, which is expected at the end.
  EXPECT_TRUE(shows("@s1944"));
  tap("btn_cancel");
  // Frees a slot, so that an improved card can be put in by hand.
  tap("SkillSlot_01");
  const auto& left = screen()._lstSkillCard();
  const auto improved =
      std::ranges::find_if(left, [](const auto& card) { return card->enchant_ability_id() > 0; });
  // Rows have the order of _lstSkillCard, so the distance from its beginning is the row number.
  tap(row(int(improved - left.begin())));
  tap("@mix_do_free");
  EXPECT_TRUE(shows("@Skill_Enchant_MixAlert"));
}

TEST_F(PreparedUpgrades, AutoPrefersFewStarsToAnEmptyGauge) {
  const auto stars = [](const USER_ITEM_SKILL& card) {
    return SkillCard::Create(card.iteminfo_skill_ID)->skillCardInfo()->level;
  };
  // The comparison gives 1 for a card with one star and 0 for one with two or more. The cards with
  // more stars thus have the empty gauges, and the two preferences pull in opposite directions.
  for (USER_ITEM_SKILL& card : serversCards()) card.enchant_exp = stars(card) < 2;
  start();
  openTab("mix");
  tap("@mix_small");
  tap("btn_auto");
  const GUISkillMix& mix = screen().panel<GUISkillMix>();
  // A multiset keeps equal values, so its size is the number of chosen cards. A set would shrink
  // six ones to a single entry.
  std::multiset<int32_t> chosen;
  for (const USER_ITEM_SKILL& card : serversCards())
    if (mix.HasSkillCard(card.seq)) chosen.insert(stars(card));
  EXPECT_THAT(chosen, testing::Each(1));
  // Needed beside the check above, since Each also accepts an empty container.
  EXPECT_EQ(chosen.size(), 6u);
}

TEST_F(CardUpgrades, SlotsTakeOnlyWhatFitsAndARefusedMixKeepsThem) {
  openTab("mix");
  tap("@mix_rocket");
  picture("mix_wants");
  // Narrows the list, so that row 0 is the card this test drags.
  search("hammer");
  const int64_t hammer = screen()._lstSkillCard().at(0)->seq();
  const GUISkillMix& mix = screen().panel<GUISkillMix>();
  const auto slot = [this](const char* place) { return engine::Ref(the(place).child(0)); };
  drag(row(0), slot("SkillSlot_01"), 0.4);
  EXPECT_TRUE(shows("@s_skill_mix_error5"));
  drag(row(0), slot("SkillSlot_03"), 0.4);
  EXPECT_TRUE(mix.HasSkillCard(hammer));
  // Too short a way to leave the slot, so the card returns to its place.
  dragBy(slot("SkillSlot_03"), {25, 0}, 0.4);
  picture("mix_put_back");
  EXPECT_TRUE(mix.HasSkillCard(hammer));
  EXPECT_TRUE(sees("SkillSlot_03/texture"));
  // Slot 4 does not take this card either, but the drag has carried it out of slot 3, so it is no
  // longer in the mix at all.
  drag(slot("SkillSlot_03"), slot("SkillSlot_04"), 0.4);
  EXPECT_FALSE(mix.HasSkillCard(hammer));

  servers().refuse<P_CG_MIX_SKILLCARD>(Error::ERROR_MIX_SKILLCARD);
  // Clears the search, so that the automatic choice has the whole list again.
  tap("input/btn_close");
  tap("btn_auto");
  tap("btn_mix");
  EXPECT_TRUE(shows("4 stars or more"));
  tap("btn_ok");
  waitFor("@ERROR_MIX_SKILLCARD");
  servers().restore();
  // There is no second tap on btn_auto: the mix can only go through if the refusal left the cards
  // in their slots.
  tap("btn_mix");
  tap("btn_ok");
  pass(3);
  EXPECT_EQ(serversCards().back().iteminfo_skill_ID, 32);
}

TEST_F(CardUpgrades, ARecipeAndAnEditionLeaveTheirListsWhenTheyEnd) {
  const int64_t end = TimeManager::ToUTCTime("2037-01-01");
  openTab("mix");
  EXPECT_TRUE(shows("@mix_rocket"));
  // The clock stands exactly at the end, and the recipe is already gone: the end is not part of
  // its time.
  setClock(end);
  EXPECT_FALSE(shows("@mix_rocket"));
  setClock(end - 10);
  tap("btn_tab_edition_mix");
  EXPECT_TRUE(shows("@edition_wonders"));
  // From ten seconds before the end, twelve more lead two seconds past it, while the screen stays
  // open.
  pass(12);
  EXPECT_FALSE(shows("@edition_wonders"));
  EXPECT_TRUE(shows("@edition_legends"));
}

TEST_F(CardUpgrades, ATicketPaysForAMixAndFullMileageIsWarnedOf) {
  const int64_t gold = player().wallet.gold_value;
  global().ownRecords().UserMembershipInfo = memberWithPoints;
  openTab("mix");
  tap("@mix_great");
  tap("btn_auto");
  // The price is one ticket. Once that is spent, the same label shows 3,000.
  EXPECT_EQ(textOf("btn_mix/price/label"), "1");
  EXPECT_FALSE(sees("MEMBERSHIP_BALLOON_PIVOT_MIX/Balloon"));
  tap("btn_mix");
  tap("btn_ok");
  waitFor("@reveal_mixed");
  tap("btn_confirm");
  EXPECT_EQ(servers().heard<P_CG_MIX_SKILLCARD>().at(0).enchantType,
            Define::FREE_TICKET_ENCHANT_TYPE::FREE_TICKET_ENCHANT_SKILLCARD_MIX);
  EXPECT_EQ(player().wallet.gold_value, gold);
  EXPECT_EQ(textOf("btn_mix/price/label"), "3,000");
  picture("mix_member");
  EXPECT_TRUE(sees("MEMBERSHIP_BALLOON_PIVOT_MIX/Balloon"));

  // High enough that the mileage of one more mix would pass the limit and bring the warning.
  global().ownRecords().WalletInfo.mileage_value = 999'999;
  tap("btn_auto");
  tap("btn_mix");
  tap("btn_ok");
  waitFor("@OVER_MILEAGE_POINT_WARN");
  tap("btn_cancel");
  skillMixMileage().SetUserSkillMixInfo({3, 190});
  back();
  tap("@mix_lucky");
  tap("btn_auto");
  tap("btn_mix");
  tap("btn_ok");
  // The two warnings come one after the other: agreeing to the first leads to the second, and
  // cancelling either sends nothing.
  waitFor("@OVER_MILEAGE_POINT_WARN");
  tap("btn_ok");
  waitFor("@OVER_MIX_MILEAGE_POINT_WARN");
  tap("btn_cancel");
  EXPECT_EQ(servers().heard<P_CG_MIX_SKILLCARD>().size(), 1u);
  // The recipe takes cards with one or two stars; now its first slot takes only two.
  edit(*cards::recipesOnSale().at(1)).slotGrade[0] = 2;
  back();
  tap("@mix_small");
  tap("btn_auto");
  tap("@mix_do_free");
  tap("btn_ok");
  waitFor("@reveal_mixed");
  // The mix paid by ticket and this free one make two, so neither of the cancelled mixes was sent.
  EXPECT_EQ(servers().heard<P_CG_MIX_SKILLCARD>().size(), 2u);
}

TEST_F(CardUpgrades, AMileageRecipeThatEndsWhileItIsOpenLeadsToTheLobby) {
  openTab("mix");
  // A copy gets its own end without changing the record that others use. It lives until the test
  // ends, as the panel may go on pointing to it.
  cards::Recipe recipe = *cards::recipesOnSale().at(0);
  recipe.endDateTime = "2027-01-01 00:00:00";
  screen().panel<GUISkillMixMileage>().SetInfo(recipe);
  screen().SetState(MIX_MILEAGE);
  tap("btn_reward");
  setClock(*cards::endOf(recipe));
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  EXPECT_FALSE(shows("@mix_mileage_title"));
}

TEST_F(CutUpgrades, AMixIsNotRepeated) {
  openTab("mix");
  tap("@mix_lucky");
  tap("btn_auto");
  cutAfter<P_CG_MIX_SKILLCARD>("btn_mix");
}

}  // namespace

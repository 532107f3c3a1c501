/*
 * Plays server messages into a small match and checks both the model and what is seen of equipment
 * on panels, pieces and in the middle of the board. The tests open a match with given seats, send
 * or play messages, let time pass and then look. The times matter, since many checks ask what is
 * visible in the middle of an animation. Tests of EquipmentSeenBy run once for each viewer, so
 * they hold for the owner, another player and a watcher.
 */
#include "app/guild_support_items.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "match/goods/test_goods.h"
#include "match/pieces/buff_effect_control.h"
#include "match/popups/ingame_popup_manager.h"

namespace {

// Changes a table's row until the end of the test.
void change(const int32_t& field, int32_t value) { edit(field) = value; }

TEST_F(Equipment, SlotsComeWithTheTollsAndHideWhatAMasteryCovers) {
  // Seats 1 and 2 have the same mastery on their first slot, yet only seat 2's is covered below.
  // The viewer of seat 1 still sees his own goods.
  open("seats=4",
       "seat 1 masteryGoods[0].masteryAbilityId=103\nseat 2 masteryGoods[0].masteryAbilityId=103\n"
       "GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nPAUSE_TURN playerID=1 bIs=false\nwait 2");
  // The slots must not show before the tolls do.
  EXPECT_FALSE(onPanel(1, "goods_slot"));
  stage().tollsShown(true);
  pass(0.3);
  picture("slots");
  EXPECT_EQ(shownCount(1, 0), "3");
  EXPECT_TRUE(!isCovered(1, 0) && isCovered(2, 0) && !isCovered(2, 1));

  // One message for each way a slot can change: goods that work, a count update, a refresh that
  // puts in other goods and a switch of two slots.
  play(run(2, coin, 0, 2, "haveRun=true") + run(2, map, 3, 7) +
       "UPDATE_GOODS_COUNT playerID=3 targetPlayerID=3 goodsID=13 slotIdx=1 activeCount=0\n"
       "REFRESH_GOODS_INFO playerID=4 goodsID=2 slotIdx=3 activeCount=5\n"
       "CHANGE_GOODS_SLOT playerID=1 fromGoodsSlotId=1 toGoodsSlotId=5");
  // The switch exchanges entries 1 and 5 and leaves the other six as they were.
  EXPECT_EQ(player(1).PlayInfo()._curGoodsSlots, (std::array{0, 5, 2, 3, 4, 1, 6, 7}));
  // The same checks run again after "anew", so the slots have to be rebuilt from the model and not
  // from what earlier messages left on the screen.
  for (const bool isAnew : {false, true}) {
    if (isAnew) {
      play("anew");
      stage().tollsShown(true);
    }
    EXPECT_TRUE(!isCovered(2, 0) && shownCount(2, 0) == "(hidden)") << "the count stays a secret";
    // The map has no count to lose: it stays at -1 although the message said 7.
    EXPECT_EQ(count(2, 3), -1);
    EXPECT_EQ(shownCount(3, 1), "0");
    EXPECT_TRUE(slot(4, 3).GoodsId() == 2 && shownCount(4, 3) == "5");
    // Position 1 now shows what is worn in slot 5, with the count of that slot.
    EXPECT_TRUE(slot(1, 1).GoodsId() == horseshoe && shownCount(1, 1) == "4");
  }
}

TEST_F(Equipment, TheTextOfASlotIsHiddenWithTheTolls) {
  open();
  stage().tollsShown(true);
  pass(0.3);
  PlayerGoods::of(stage(), 1)->HUDGoods().OnClickGoodsInfo(slot(1, 0));
  EXPECT_EQ(says(1, "goods_slot/slot_01_info/text"), "+1% start money");
  // Hiding the slots has to close the text, so that it is not open when they return.
  stage().tollsShown(false);
  stage().tollsShown(true);
  EXPECT_FALSE(onPanel(1, "goods_slot/slot_01_info"));
}

INSTANTIATE_TEST_SUITE_P(Everybody, EquipmentSeenBy, testing::Values("1", "2", "watcher"));

TEST_P(EquipmentSeenBy, EachKindOfAlertIsShownByItsOwnersPanel) {
  openAsViewer();
  // Seat 1 has a plain alert, seat 4 one with a transcend ability, and seat 2's goods are blocked
  // by those of seat 3. The last needs two cards, one on each panel.
  send(run(1, coin, 0, 2) + run(4, coin, 0, 1, "transcendAbilityId=1") +
       run(2, coin, 0, 0, "activeDefeceGoodsId=16 activeDefeceGoodsPlayerId=3 isMasteryProtection=true"));
  pass(1.5);
  picture(std::string("cards_") + GetParam());
  EXPECT_EQ(says(1, "GOODS_BONUS/goods_ani/main/back/txt_info/text_02"), "+1% start money");
  EXPECT_TRUE(hasCard(4, "main/back/txt_tran"));
  EXPECT_TRUE(hasCard(2, "blocked") && has(stage().GetHUD(2), "eff_goods_count_defense"));
  EXPECT_TRUE(hasCard(3, "main_highlight") && hasCard(3, "defends"));
  EXPECT_FALSE(main().isIdle()) << "the defender is waited for";
  settle();
  pass(1);
  for (const int id : {1, 2, 3, 4}) EXPECT_FALSE(hasCard(id));
  EXPECT_TRUE(count(1, 0) == 2 && count(2, 0) == 0 && count(3, 2) == 2);

  // Each seat gets a different display, so all four can be checked in a single moment.
  send(
      "CHANGE_GOODS_SLOT playerID=2 fromGoodsSlotId=1 toGoodsSlotId=5\n"
      "ADD_USER_GOODS_ACTIVE_RATE_DECREASE_INFO targetPlayerId=3 causeType=1040001 "
      "userGoodsActiveRateDecreaseInfo.goodsId=16 userGoodsActiveRateDecreaseInfo.value=5\n"
      "ACTIVE_CHAR_SPECIAL_ABILITY playerID=4 goodsId=5\n" +
      run(1, watch, 1, 3));
  pass(1.3);
  picture(std::string("counts_") + GetParam());
  // The watch goes from 1 to 3, so the first label holds the old number and the second the new
  // one.
  EXPECT_EQ(says(1, "goods_counter/GOODS_COUNTER_R/slot_num/img_bg1/text_num"), "1");
  EXPECT_EQ(says(1, "goods_counter/GOODS_COUNTER_R/slot_num/img_bg2/text_num"), "3");
  EXPECT_TRUE(onPanel(2, "goods_switch") && onPanel(3, "goods_counter/MASTERY_GOODS/Grid/rate") &&
              onPanel(4, "CharacterSpecialAbilityAlert"));
  EXPECT_EQ(player(3).PlayInfo()._goodsActiveRateDecrease[0].value, 5);
  settle();
  pass(1);
  EXPECT_FALSE(onPanel(1, "goods_counter/GOODS_COUNTER_R") || onPanel(2, "goods_switch"));
}

TEST_F(Equipment, WhatHoldsTheNextMessageBack) {
  open();
  // Each row holds a message, whether a card appears, and whether the match stays busy meanwhile.
  // An imprint direction suppresses the card, and transcend ability 1 holds the match only with
  // isTranscendEffect=2.
  const std::tuple<std::string, bool, bool> cases[] = {
      // shown, waited for
      {run(1, coin, 0, 2), true, false},
      {run(1, bell, 2, 1), true, true},
      {run(1, bell, 2, 1, "imprintDirection=1"), false, false},
      {run(1, coin, 0, 2, "isTranscendEffect=2 transcendAbilityId=1"), true, true},
      {run(1, coin, 0, 2, "isTranscendEffect=2 transcendAbilityId=77"), true, false},
      {run(1, coin, 0, 2, "isTranscendEffect=1 transcendAbilityId=1"), true, false},
      {run(1, coin, 0, 2, "activeDefeceGoodsId=999 activeDefeceGoodsPlayerId=2"), true, false},
      {run(1, 17, 7, 2), false, false},  // not worn
      {run(-1, coin, 0, 0), false, false}};
  for (const auto& [message, isShown, isWaitedFor] : cases) {
    send(message);
    pass(0.5);
    EXPECT_EQ(hasCard(1), isShown) << message;
    EXPECT_EQ(!main().isIdle(), isWaitedFor) << message;
    settle();
    // The card has to be gone before the next row, or it would count as that row's card.
    EXPECT_TRUE(passUntil([&] { return !hasCard(1); }, 4)) << message;
  }
  // The last row names player -1 with a count of 0, and seat 1's coin must not take it over.
  EXPECT_EQ(count(1, 0), 2);
}

TEST_F(Equipment, WhatFitsNoSlotChangesNothing) {
  open();
  // The first message carries count 0 for unknown goods in slot 0, where the coin is. The coin
  // must keep its 3. The switch names -4 and 8, both outside the slots 0 to 7.
  play(run(1, 999, 0, 0) + run(1, bell, 99, 0) +
       "CHANGE_GOODS_SLOT playerID=1 fromGoodsSlotId=-4 toGoodsSlotId=8");
  pass(2.5);
  EXPECT_EQ(errors().size(), 1u);
  EXPECT_TRUE(count(1, 0) == 3 && ConvertGoodsSlot(player(1), 0) == 0 && !onPanel(1, "goods_switch"));
}

TEST_F(Equipment, GoodsWaitForADecisionThatIsOpen) {
  open("seats=4", "block 4 owner=2 grade=1\nGIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1");
  // The buyout opens a decision, and the message right after it has to wait. Neither the card nor
  // the count may change before the decision ends.
  send("BUYOUT playerID=1 blockId=4\n" + run(2, coin, 0, 2));
  pass(2);
  ASSERT_TRUE(ingame_popup_manager::of(main()).IsWaitingDecision());
  EXPECT_TRUE(!hasCard(2) && count(2, 0) == 3);
  EXPECT_TRUE(passUntil([&] { return hasCard(2); })) << "when the time for it has run out";
}

TEST_F(Equipment, EveryEffectOfATypeIsSeenOnThePiece) {
  open();
  std::set<std::string> seen;
  const auto types = {3, 4, 6, 7, 10, 12, 13, 15, 18, 24, 29, 30, 31, 32, 35, 42, 43, 56, 57, 61};
  for (const int32_t type : types) {
    // The type is changed in the coin's own table row, so one piece of equipment can stand for all
    // types in turn.
    change(goodsRow(coin)->type, type);
    // Without clearing, a type that has no effect would pass on the one left by the type before
    // it.
    stage().GetCharEffect(2)->ClearBuffEffect();
    play(run(2, coin, 0, 2, "isTranscendEffect=1") + (type == 3 ? "wait 2.1" : ""));
    const auto effect = stage().GetCharEffect(2)->CurBuffEffect();
    ASSERT_TRUE(effect) << type;
    seen.insert(effect->name());
  }
  // A set drops equal names, so two types sharing an effect would make it smaller than the list of
  // 20.
  EXPECT_EQ(seen.size(), types.size()) << "each has its own";
}

TEST_F(Equipment, ALaterAlertKeepsTheCardAndASwitchWaitsForBoth) {
  open();
  // The second alert comes while the first card is still up, and the switch follows at once. One
  // second later the card is still there and the switch has not begun.
  play(run(1, coin, 0, 2) + "wait 1\n" + run(1, horseshoe, 5, 3) +
       "CHANGE_GOODS_SLOT playerID=1 fromGoodsSlotId=0 toGoodsSlotId=5\nwait 1");
  EXPECT_TRUE(hasCard(1) && !onPanel(1, "goods_switch"));
  EXPECT_TRUE(passUntil([&] { return onPanel(1, "goods_switch") && !hasCard(1); }, 2));
}

TEST_F(Equipment, EditionsTitlesRepairsAndImprintsHaveTheirOwnSteps) {
  // The horseshoe gets a title and transcend ability 2 gets type 10. With the name tags below,
  // every special step has goods that lead to it.
  change(goodsRow(horseshoe)->titleID, 1);
  change(tables()._goodsTranscendAbilityMap.find(2)->ability_type, 10);
  open("seats=4", "seat 1 goodsList.goodsList[0].nameTagID=1\nseat 3 goodsList.goodsList[2].nameTagID=1");
  // Four alerts start together: an edition with an imprint, a title, a transcend ability, and a
  // defence whose defender wears an edition.
  send(run(1, coin, 0, 2, "imprintId=1") + run(2, horseshoe, 5, 1) +
       run(4, coin, 0, 2, "transcendAbilityId=2") +
       run(2, coin, 0, 2, "imprintId=1 activeDefeceGoodsId=16 activeDefeceGoodsPlayerId=3"));
  pass(0.8);
  picture("editions");
  // At 0.8 seconds the banner is up and the card isn't, since the banner comes first.
  EXPECT_TRUE(shown("alert_ranker_edition_hud1") && !hasCard(1));
  EXPECT_TRUE(onPanel(2, "character_title_bonus") && !hasCard(2));
  // An opening brace in the text would mean that a placeholder was not filled in.
  EXPECT_EQ(
      stage().GetHUD(2)->find("character_title_bonus/main/text_02")->get<widget::Label>()->text().find('{'),
      std::string::npos);
  EXPECT_TRUE(shown("alert_ranker_edition_hud3") && !hasCard(3));
  EXPECT_TRUE(has(stage().GetHUD(4), "eff_goods_EmergencyRepair"));
  const std::string imprint = "IMPRINT_SLOT/IMPRINT_ALERT_HUD";
  // These two lines fix the order for seat 1: the card appears without the imprint, and the
  // imprint appears once the card has gone.
  EXPECT_TRUE(passUntil([&] { return hasCard(1) && !onPanel(1, imprint); }, 2));
  EXPECT_TRUE(passUntil([&] { return !hasCard(1) && onPanel(1, imprint); }, 3));
  // The imprint belongs to the defender, so it shows on panel 3 although the message names seat 2.
  EXPECT_TRUE(passUntil([&] { return onPanel(3, imprint) && !onPanel(2, imprint); }, 3));
}

TEST_F(Equipment, ACardOfAnEditionHasTheBannerToo) {
  open("seats=4", "seat 2 skillList.skillList[0].iteminfo_skill_ID=4 skillList.skillList[0].nameTagID=1");
  // The banner is for the player who uses the card, seat 2, and not for the target, seat 3.
  send("USE_SKILLCARD playerID=2 result=1 skillId=4 targetPlayerID=3");
  EXPECT_TRUE(passUntil([&] { return shown("alert_ranker_edition_hud2").alive(); }, 2));
  settle();
  EXPECT_FALSE(shown("alert_ranker_edition_hud2"));
}

TEST_F(Equipment, SomeWorkOnlyAsThePiecePassesTheStart) {
  change(goodsRow(coin)->type, 69);
  open("seats=4", text::format("seat 1 _currentBlockId=21 _startBlockType={0}", int(BoardBlock::BT_START)));
  // Goods of this type have been announced but must not work yet: no card, and the count is still
  // 3.
  play(run(1, coin, 0, 2) + "wait 1");
  EXPECT_TRUE(!hasCard(1) && count(1, 0) == 3);
  // The move takes the piece over the start, and only then do the card and the lower count of 2
  // appear.
  send("MOVE_FORWARD playerID=1 step=8 fakeStep=8 causeType=-1");
  EXPECT_TRUE(passUntil([&] { return hasCard(1) && count(1, 0) == 2; }, 8));
}

TEST_P(EquipmentSeenBy, AListOfCountsIsShownAndThenItsCause) {
  openAsViewer();
  const std::string list = "UPDATE_GOODS_LIST_ACTIVE_COUNT",
                    head = "UPDATE_GOODS_LIST_COUNT playerID=1 targetPlayerID=2 causeSkillID=1";
  // The coin keeps its 3 under the protection of a mastery, which is why its place gets the
  // shield.
  send(head + recount(0, coin, 0, 3, true) + recount(1, map, 3, 0) + recount(2, watch, 1, 0) +
       recount(3, bell, 2, 1));
  pass(1);
  picture("list");
  EXPECT_TRUE(has(shown(list, "Grid/ITEM_GOODS_SMALL_0"), "eff_goods_count_defense"));
  // Four entries were sent, but only three places are filled.
  EXPECT_TRUE(shown(list, "Grid/ITEM_GOODS_SMALL_2") && !shown(list, "Grid/ITEM_GOODS_SMALL_3"));
  EXPECT_TRUE(count(2, 1) == 0 && count(2, 3) == -1);
  // The list goes first, then the counter comes on the owner's panel, and the popup for the cause
  // follows.
  EXPECT_TRUE(passUntil([&] { return !shown(list) && onPanel(2, "goods_counter/GOODS_COUNTER_R"); }, 3));
  EXPECT_TRUE(passUntil([&] { return shown("INGAME_POPUP_GOODS_INVALIDATE").alive(); }, 3));
  settle();

  // With directionType=1 the same kind of message skips the list and plays on the owner's panel.
  send(head + " directionType=1" + recount(0, bell, 2, 1, true));
  pass(0.6);
  EXPECT_TRUE(!shown(list) && has(onPanel(2, "goods_counter/MASTERY_GOODS"), "eff_goods_count_defense"));
  pass(1.3);
  EXPECT_TRUE(main().isIdle() && !onPanel(2, "goods_counter/MASTERY_GOODS"));
}

TEST_P(EquipmentSeenBy, EachPlaceOfTheStripPlaysItsOwnEntriesInTurnAndThenTheStripGoes) {
  openAsViewer();
  const std::string strip = "UPDATE_GOODS_LIST_ACTIVE_COUNT_NEW",
                    hide = "EFFECT_SCRIPT playerID=2 _effectType=35";
  const auto plays = [&](int place, std::string_view effect) {
    return has(shown(strip, "Grid/ITEM_GOODS_SMALL_" + std::to_string(place)), effect);
  };
  // The first message asks for a strip to go when none is there, which must do no harm. The one
  // with addValues[0]=1 brings it.
  play(hide + "\n" + hide + " addValues[0]=1");
  // Place 1 gets two entries, one shielded and one not, while place 2 gets a seal. The request to
  // hide comes right behind them and has to wait for both places.
  send("UPDATE_GOODS_LIST_COUNT playerID=1 targetPlayerID=2 causeSkillID=1" + recount(0, watch, 1, 1, true) +
       recount(1, horseshoe, 5, 3) +
       "\nUPDATE_SEAL_GOODS playerID=2 sealGoodsList=0,0,2 sealGoodsIndex=0,0,1\n" + hide);
  pass(0.5);
  picture("strip");
  EXPECT_TRUE(plays(1, "eff_goods_count_defense") && plays(2, "eff_skill_myturn_lock"));
  // While the strip is up it takes the place of the list, and the popup waits.
  EXPECT_FALSE(shown("UPDATE_GOODS_LIST_ACTIVE_COUNT") || shown("INGAME_POPUP_GOODS_INVALIDATE"));
  pass(0.6);
  // An entry lasts 0.7 seconds, so at 0.5 the first one plays with its shield, and at 1.1 the
  // second one without.
  EXPECT_TRUE(plays(1, "eff_skill_myturn_ActiveCount") && !plays(1, "eff_goods_count_defense"));
  EXPECT_TRUE(passUntil([&] { return !shown(strip) && shown("INGAME_POPUP_GOODS_INVALIDATE"); }, 2));
  // The third entry of the seal list is 2, and it becomes the turns left for slot 2.
  EXPECT_EQ(player(2).PlayInfo()._curGoodsRemainTurnByImprint[2], 2);
}

TEST_P(EquipmentSeenBy, ShieldsStayUntilTheyAreTakenOff) {
  openAsViewer();
  play(
      "SHARED_STATUS playerID=1 status=ACTIVE_LOAN_POWER\nSHARED_STATUS playerID=2 "
      "status=ACTIVE_ITEM_SHIELD\nanew");
  // Both shields are checked after "anew", so they must come from the stored state and not only
  // from the message.
  EXPECT_TRUE(onPiece(1, "eff_loan_defence") && onPiece(2, "eff_item_defence"));
  play(
      "SHARED_STATUS playerID=1 status=DEACTIVE_LOAN_POWER\nSHARED_STATUS playerID=2 "
      "status=BREAK_ITEM_SHIELD");
  EXPECT_TRUE(onPiece(2, "eff_skill_ShieldBreaker"));
  // Again after "anew": a shield that was merely hidden on the piece would come back here.
  play("anew");
  EXPECT_FALSE(onPiece(1, "eff_loan_defence") || onPiece(2, "eff_item_defence"));
}

TEST_F(Equipment, TheSecondMovementEndsOnThePieceThatItHasWornDown) {
  open();
  // The cause of the list is skill card 1, and its type decides which effect ends it.
  change(tables()._itemSkillCardMap.find(1)->type, 252);
  send("UPDATE_GOODS_LIST_COUNT playerID=1 targetPlayerID=2 causeSkillID=1" + recount(0, coin, 0, 2));
  EXPECT_TRUE(passUntil([&] { return shown("eff_Skill_TheSecondMovement_2").alive(); }, 10));
  settle();
}

TEST_F(Equipment, WhatIsLentForARaidCountsApart) {
  open(text::format("seats=2 playType={0}", int(Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL)), "", 2);
  const GuildRaidSupportGoods& lent = player(1).SupportGoods();
  // A slotIdx of -1 means the lent goods. They start at 4 and work once, which leaves 3.
  play("REFRESH_GOODS_INFO playerID=1 goodsID=2 slotIdx=-1 activeCount=4\n" + run(1, 2, -1, 3) + "wait 0.5");
  EXPECT_TRUE(hasCard(1) && lent.CurGoodsActiveCount() == 3);
  // The list of counts reaches the lent goods through the same -1.
  play("UPDATE_GOODS_LIST_COUNT playerID=2 targetPlayerID=1 causeSkillID=-1" + recount(0, 2, -1, 1));
  EXPECT_EQ(lent.CurGoodsActiveCount(), 1);
  // The first refresh is for a worn slot, the second for the lent goods. The counter therefore has
  // to start at 4 and not at 1.
  send(
      "REFRESH_GOODS_INFO playerID=1 goodsID=2 slotIdx=1 activeCount=1\n"
      "REFRESH_GOODS_INFO playerID=1 goodsID=13 slotIdx=-1 activeCount=4\n" +
      run(1, watch, -1, 6));
  pass(0.5);
  EXPECT_EQ(says(1, "goods_counter/GOODS_COUNTER_R/slot_num/img_bg1/text_num"), "4");
  EXPECT_EQ(says(1, "goods_counter/GOODS_COUNTER_R/slot_num/img_bg2/text_num"), "6");
}

TEST_F(Equipment, MasteriesRatesAndSealsChangeTheModel) {
  open("seats=4 views=0", "seat 1 masteryGoods[1].masteryAbilityId=106 masteryGoods[2].masteryAbilityId=101");
  const std::string mastery =
      "INVOKE_MASTERY_ABILITY playerID=1 infos[0].abilityType=106 infos[0].itemId=13 ";
  play(mastery +
       "infos[0].activeValue=4 infos[1].abilityType=101 infos[1].itemId=13 infos[1].activeValue=9\n" +
       mastery +
       "infos[0].activeValue=7 masteryType=1\nUPDATE_PLAY_INFO_GOODS_RATE playerID=1 goodsActiveRate=15\n"
       "RUN_IMPRINT targetPlayerId=1 abilityType=30005 imprintId=3 abilityValue=2\n"
       "RUN_IMPRINT targetPlayerId=1 abilityType=30005 imprintId=8 abilityValue=5\n"
       "REFRESH_GOODS_INFO playerID=1 goodsID=2 slotIdx=8\n" +
       run(1, watch, 1, 5));
  // The first message stored 4. The second, with masteryType=1, carries 7 and must not replace it.
  EXPECT_EQ(player(1).EquipInfo().masteryGoods[1].masteryAbilityValue, 4);
  // Ability 101 came with the value 9, but nothing is stored for it.
  EXPECT_EQ(player(1).EquipInfo().masteryGoods[2].masteryAbilityValue, -1);
  EXPECT_EQ(player(1).PlayInfo()._goodsActiveRate, 15);
  // Imprint 3 fills its own entry with 2. Imprint 8 lies beyond the eight entries 0 to 7 and
  // changes none of them.
  EXPECT_EQ(player(1).PlayInfo()._curGoodsRemainTurnByImprint, (std::array{0, 0, 0, 2, 0, 0, 0, 0}));
  // The refresh for slot 8 must not be taken for lent goods, which this match doesn't have.
  EXPECT_TRUE(count(1, 1) == 5 && !player(1).SupportGoods().IsVaild());
}

}  // namespace

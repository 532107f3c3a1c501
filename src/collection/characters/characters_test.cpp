#include "app/game_global.h"
#include "collection/characters/character_screen.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_character_upgrade.h"
#include "data/tables/data_manager.h"
#include "engine/draw.h"
#include "items/characters/large_portrait.h"
#include "items/owned/character_titles.h"
#include "items/owned/wallet_rules.h"
#include "net/messages/gacha.h"
#include "net/messages/owned_items.h"
#include "servers/mastery.h"
#include "servers/owned_items.h"
#include "servers/stamps.h"
#include "servers/test_client.h"
#include "servers/trade.h"
#include "testing/log_watch.h"
#include "testing/quick_taps.h"
#include "testing/random_player.h"
#include "testing/wheel_drag.h"
#include "testing/whole_start.h"
#include "text/display_names.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using enum PACKET_ERROR_CODE::Type;
constexpr int32_t fox = 1, foxCaptain = 2, rabbit = 3, bear = 4, cat = 7, pig = 9, lion = 11, dragon = 12,
                  stone = 13;

struct CharacterScreen : Playing {
  CharacterScreen() { startsByItself = false; }

  void enter() {
    start();
    openTheScreen();
  }
  void openTheScreen() {
    for (const char* tab : {"Equip", "Enchant", "Title", "Sell", "Transcend"})
      Saved<std::string>(std::string("Character") + tab).set("seen");
    PopupManager::CloseAllPopup();
    go(SCENE_CHARACTER);
  }
  GUIcharacter& screen() { return *DirectMoveManager::currentScreen()->get<GUIcharacter>(); }
  std::vector<USER_ITEM_CHARACTER>& owned() { return player().state<servers::Belongings>().characters; }
  USER_ITEM_CHARACTER& last(int32_t id, int32_t grade) {
    return *std::find_if(owned().rbegin(), owned().rend(),
                         [&](auto& one) { return one.iteminfo_char_ID == id && one.grade == grade; });
  }
  CharacterPtr held(int64_t seq) { return inventory().GetCharacter(seq, false); }
  bool isListed(int64_t seq) {
    return std::ranges::count(screen().list->characters(), seq, &Character::seq) > 0;
  }

  // Scrolls to its cell and gives that a name.
  Thing cell(int64_t seq) {
    const Characters& listed = screen().list->characters();
    const int index = int(std::ranges::find(listed, seq, &Character::seq) - listed.begin());
    auto& grid = *screen().list->object().find("ScrollView/ScrollView/Grid")->get<UIGridReuse>();
    grid.MoveToLineImmediately(index / 4, UIGridReuse::CENTER);
    grid.Refresh();
    for (const auto& row : grid.LstItem()) row->object().setName(row->Index == index ? "wanted" : "other");
    return "wanted";
  }
  void wear(int64_t seq) {
    tap(cell(seq));
    tap("btn_ok");
  }
  int64_t add(int32_t id, int32_t grade, int64_t exp) {
    owned().push_back({.seq = player().nextSeq(), .iteminfo_char_ID = id, .grade = grade, .exp = exp});
    return owned().back().seq;
  }
  void settle() {
    waitUntil([&] { return canTap("btn_tab_equip") || popups() > 0; });
  }
};

TEST_F(CharacterScreen, EvolvingByChanceTakesThePriceAndBringsAGradeThatAreShown) {
  start();
  servers::TestClient client(servers());
  servers::Player& ann = client.logIn("ann");
  auto& characters = ann.state<servers::Belongings>().characters;
  const int64_t seq = ann.nextSeq();
  int evolved = 0;
  for (const ITEM_CHARACTER& row : tables()._itemCharacterMap)
    for (int32_t grade = 0; grade <= row.max_enchant; ++grade) {
      const auto character = characters::sample(row.itemInfoID, grade, tables().GetCharacterMaxLevel(grade));
      const characters::RandomEvolve offer(*character);
      if (!offer.isPossible || characters::whyNotEvolveByChance(*character)) continue;
      const auto odds = tables().GetRandomSmeltCharProbList(offer.probId);
      SCOPED_TRACE(text::format("{0} at {1}", row.itemInfoID, grade));
      characters = {{.seq = seq, .iteminfo_char_ID = row.itemInfoID, .grade = grade}};
      characters[0].exp = servers::highestExp(row.itemInfoID, grade);
      ann.wallet.gold_value = ann.wallet.cash_value = 1'000'000;
      P_CG_SMELT_CHARACTER request;
      request.userItemSeq = seq;
      const auto reply = client.ask<P_GC_SMELT_CHARACTER>(request);
      EXPECT_EQ(servers::amountOf(ann, offer.priceType), 1'000'000 - offer.price);
      EXPECT_EQ(reply.userItemInfo.grade, offer.resultGrade);
      const auto* drawn = data::firstWhere(
          odds, [&](auto& one) { return one.itemInfoID == reply.userItemInfo.iteminfo_char_ID; });
      EXPECT_TRUE(drawn && drawn->rate[offer.resultGrade] > 0) << reply.userItemInfo.iteminfo_char_ID;
      ++evolved;
    }
  EXPECT_GT(evolved, 0);
}

TEST_F(CharacterScreen, AnotherOneIsEquippedAndStandsInTheLobby) {
  start();
  tap("@lobby_bag");
  tap("btn_character");
  picture("characters_guide");
  tap("Guide/bg");
  tap("Guide/bg");
  picture("characters_equip");
  tap(cell(player().equip.character.seq));
  EXPECT_TRUE(shows("@Equipped_Character_Alert"));

  const int64_t chosen = last(cat, 7).seq;
  tap(cell(chosen));
  pass(2);
  picture("characters_compare");
  EXPECT_TRUE(shows("+"));
  tap("btn_ok");
  EXPECT_EQ(player().equip.character.seq, chosen);
  EXPECT_EQ(screen().list->characters().front()->seq(), chosen);
  tap("btn_info");
  pass(2);
  picture("characters_stats");
  back();
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_EQ(the("character_info/pivot").inChildren<GUICharacterLargePrefab>()->_charID, cat);
}

TEST_F(CharacterScreen, TheDifferenceIsThatOfTheNumbersBesideIt) {
  constexpr int32_t foxesBoard = 2;
  servers::boardOf(player(), foxesBoard).slot[0] = 900;
  enter();
  tap(cell(last(cat, 7).seq));
  pass(2);
  picture("characters_compare_mastered");
  const auto number = [this](const char* label) { return std::stoi(widget::stripMarkup(textOf(label))); };
  ASSERT_EQ(textOf("equip/stat_02/lbl_name"), textOf("change/stat_03/lbl_name"));
  const int32_t worn = number("equip/stat_02/lblVal"), other = number("change/stat_03/lblVal");
  EXPECT_EQ(number("change/stat_03/lbl_num"), other - worn);
  EXPECT_EQ(number("equip/stat_02/lbl_num"), worn - other);
}

TEST_F(CharacterScreen, SortsWithTheEquippedOneFirstAndThoseAwayLast) {
  const int64_t away = last(cat, 7).seq;
  last(cat, 7).expeditionLock = true;
  enter();
  const auto& listed = screen().list->characters();
  const auto middle = [&] { return std::span(listed).subspan(1, listed.size() - 2); };
  EXPECT_TRUE(std::ranges::is_sorted(middle(), std::greater(), &Character::grade));
  tap("btn_level");
  EXPECT_TRUE(std::ranges::is_sorted(middle(), std::less(), &Character::grade));
  tap("btn_recent");
  EXPECT_TRUE(std::ranges::is_sorted(middle(), std::less(), &Character::seq));
  tap("btn_recent");
  EXPECT_TRUE(std::ranges::is_sorted(middle(), std::greater(), &Character::seq));
  EXPECT_EQ(listed.front()->seq(), player().equip.character.seq);
  EXPECT_EQ(listed.back()->seq(), away);
  tap(cell(away));
  EXPECT_TRUE(shows("@s_error_expedition_lock"));
  EXPECT_EQ(popups(), 0);
}

TEST_F(CharacterScreen, EachVisitBeginsSortedByGrade) {
  enter();
  tap("btn_recent");
  go(SCENE_LOBBY);
  openTheScreen();
  EXPECT_TRUE(std::ranges::is_sorted(std::span(screen().list->characters()).subspan(1), std::greater(),
                                     &Character::grade));
}

TEST_F(CharacterScreen, FeedingShowsAForecastThenTheLevelRisesAndTheFeedsAreGone) {
  enter();
  const int64_t target = player().equip.character.seq, gold = player().wallet.gold_value;
  const size_t before = owned().size();
  tap("btn_tab_enchant");
  picture("characters_enchant_empty");
  tap(cell(last(stone, 3).seq));
  EXPECT_TRUE(shows("@r_char_enchant_error1"));
  pass(3);
  tap(cell(target));
  tap("btn_character_auto_select");
  pass(0.3);
  picture("characters_forecast");
  EXPECT_EQ(textOf("up_level"), "Lv. 3~4");
  EXPECT_EQ(textOf("btn_enchant_feed_select/price"), "1,600");

  tap("btn_enchant_feed_select");
  picture("characters_feeds");
  tap("btn_enchant_confirm");
  EXPECT_FALSE(canTap("btn_tab_equip"));
  waitFor("@character_tap_to_skip");
  pass(0.5);
  picture("characters_gauge");
  waitFor("@character_level_up");
  pass(0.4);
  picture("characters_level_up");
  settle();
  EXPECT_GE(held(target)->_level(), 3);
  EXPECT_EQ(global().EquipInfo.character.exp, player().equip.character.exp);
  EXPECT_EQ(inventory()._characterList.size(), before - 12);
  EXPECT_EQ(util::GetWalletCount(Define::ITEM_TYPE::ITEM_TYPE_GOLD), gold - 1600);
  EXPECT_EQ(screen().GetState(), CharacterState::ENCHANT_SELECT_FEED);
  EXPECT_TRUE(screen().enchant->feeds().empty());
}

TEST_F(CharacterScreen, TheOnlyCharacterHasNobodyToFeedOn) {
  account = servers::AccountKind::newPlayer;
  enter();
  tap("btn_tab_enchant");
  tap(cell(player().equip.character.seq));
  picture("characters_no_feeds");
  EXPECT_TRUE(shows("@character_no_feeds"));
}

TEST_F(CharacterScreen, HurriedTapsOnThePriceFeedNobodyUnasked) {
  enter();
  tap("btn_tab_enchant");
  tap(cell(player().equip.character.seq));
  tap("btn_character_auto_select");
  tapHurriedly(*this, sight::middleOf(the("btn_enchant_feed_select")), 2);
  pass(1);
  EXPECT_TRUE(canTap("btn_enchant_confirm"));
  EXPECT_THAT(servers().heard<P_CG_ENCHANT_CHARACTER>(), testing::IsEmpty());
}

TEST_F(CharacterScreen, AStoneFeedsAsMuchAsItIsPaidFor) {
  enter();
  const int64_t target = player().equip.character.seq, gold = player().wallet.gold_value;
  const int64_t exp = player().equip.character.exp;
  const int64_t promised = characters::Feeding(*held(target), {held(last(stone, 3).seq)}).expSum();
  tap("btn_tab_enchant");
  tap(cell(target));
  tap(cell(last(stone, 3).seq));
  tap("btn_enchant_feed_select");
  tap("btn_enchant_confirm");
  tap("btn_ok");
  waitUntil([&] { return player().wallet.gold_value == gold - 250; });
  EXPECT_GE(player().equip.character.exp, exp + promised);
}

TEST_F(CharacterScreen, ValuableFeedsAreAskedForAndTheResultCanBeSkipped) {
  last(bear, 1).exp = 8900;
  enter();
  const int64_t target = last(bear, 1).seq, valuable = last(bear, 4).seq;
  tap("btn_tab_enchant");
  drag(cell(target), "Card_back", 0.5);
  tap(cell(player().equip.character.seq));
  EXPECT_TRUE(shows("@r_char_enchnat_error2"));
  tap(cell(valuable));
  tap(cell(last(pig, 0).seq));
  EXPECT_TRUE(shows("@GOODS_ENCHANT_SLOT_EXP_MAX"));
  pass(3);
  tap("btn_enchant_feed_select");
  tap("btn_enchant_confirm");
  picture("characters_valuable");
  const auto asked = PopupManager::GetPopupRoot(PopupType::CHARACTER_ENCHANT_LIST);
  EXPECT_EQ(asked->object().inChildren<ITEM_character_small_list>()->_character()->seq(), valuable);
  back();
  EXPECT_TRUE(servers().heard<P_CG_ENCHANT_CHARACTER>().empty());

  tap("btn_enchant_confirm");
  tap("btn_ok");
  waitFor("@character_tap_to_skip");
  tapAt({900, 300});
  EXPECT_TRUE(shows("@CHARACTER_ENCHANT_MAX2"));
  settle();
  EXPECT_FALSE(held(valuable));
  EXPECT_TRUE(canTap("btn_evolve_fix"));
}

TEST_F(CharacterScreen, ALockedOneAtItsLastLevelIsToBeUnlockedFirst) {
  last(bear, 1).exp = 8900;
  last(bear, 1).locked = true;
  enter();
  tap("btn_tab_enchant");
  tap(cell(last(bear, 1).seq));
  tap(cell(last(bear, 4).seq));
  tap("btn_enchant_feed_select");
  tap("btn_enchant_confirm");
  tap("btn_ok");
  waitFor("@cannot_smelt_lock_character");
  EXPECT_EQ(screen().GetState(), CharacterState::ENCHANT_SELECT_TARGET);
}

TEST_F(CharacterScreen, EvolvingWithAStoneAddsAGradeAndEarnsATitle) {
  enter();
  const int64_t target = last(rabbit, 3).seq;
  const size_t before = owned().size();
  tap("btn_tab_enchant");
  tap(cell(target));
  picture("characters_ready_to_evolve");
  tap("btn_evolve_fix");
  picture("characters_evolve_fix");
  tap("btn_char");
  tap("OK");
  pass(1);
  picture("characters_evolving");
  waitFor("@character_evolved");
  pass(1);
  picture("characters_evolved");
  tap("btn_confirm");
  EXPECT_EQ(held(target)->grade(), 4);
  EXPECT_EQ(inventory()._characterList.size(), before - 1);

  waitFor("@title_gained");
  pass(0.4);
  picture("characters_title_gain");
  EXPECT_TRUE(shows("@title_garden_party"));
  tap("btn_ok");
  EXPECT_TRUE(titles::isUnlocked(4));
  EXPECT_FALSE(titles::IsNewCharacterIcon());
}

TEST_F(CharacterScreen, EvolvingWarnsOfAnImprovedMaterial) {
  for (USER_ITEM_CHARACTER& one : owned())
    if (one.iteminfo_char_ID == stone) one.transcendId = 1;
  enter();
  tap("btn_tab_enchant");
  tap(cell(last(rabbit, 3).seq));
  tap("btn_evolve_fix");
  tap("btn_char");
  EXPECT_TRUE(shows("@char_evolve_improved_material"));
}

TEST_F(CharacterScreen, EvolvingByChanceCostsGold) {
  enter();
  const int64_t target = last(rabbit, 3).seq, gold = player().wallet.gold_value;
  tap("btn_tab_enchant");
  tap(cell(target));
  tap("btn_evolve_random");
  picture("characters_evolve_random");
  EXPECT_FALSE(sees("event/min"));
  tap("btn_wallet");
  EXPECT_TRUE(shows("40,000"));
  tap("OK");
  waitFor("@character_evolved");
  tap("btn_confirm");
  EXPECT_EQ(held(target)->grade(), 4);
  EXPECT_EQ(util::GetWalletCount(Define::ITEM_TYPE::ITEM_TYPE_GOLD), gold - 40'000);
  settle();
}

TEST_F(CharacterScreen, TranscendingAddsAnAbilityAndTicketsChangeIt) {
  servers::pay(player(), Define::ITEM_TYPE::ITEM_TYPE_CHAR_TRANSCEND_TICKET, 1, 2);
  enter();  // the golden ticket is still listed, with a count of 0
  const int64_t target = last(cat, 7).seq;
  tap("btn_tab_transcend");
  EXPECT_EQ(screen().list->characters().size(), 2u);
  picture("characters_transcend_empty");
  tap(cell(target));
  tap("btn_transcend");
  picture("characters_transcend_question");
  EXPECT_TRUE(shows("@shop_price_line"));
  tap("OK");
  waitFor("@guide_tap_to_go_on");
  picture("characters_transcended");
  const int32_t first = held(target)->userItemCharacter.transcendId;
  EXPECT_GT(first, 0);
  tapAt({100, 100});
  pass(0.5);
  picture("characters_transcend_again");
  tap("btn_option");
  picture("characters_transcend_options");
  EXPECT_TRUE(shows("33.3"));
  back();
  tap("btn_transcend");
  tap("OK");
  waitFor("@guide_tap_to_go_on");
  back();
  EXPECT_NE(held(target)->userItemCharacter.transcendId, first);
  EXPECT_EQ(textOf("btn_transcend/price"), "9");
}

TEST_F(CharacterScreen, ThePlusAbilityLeadsToThePlusForm) {
  enter();
  const int64_t target = last(fox, 10).seq;
  tap("btn_tab_transcend");
  tap(cell(target));
  tap("btn_transcend_evolve");
  picture("characters_plus");
  tap("btn_char");
  waitFor("@character_evolved");
  tap("btn_confirm");
  EXPECT_EQ(held(target)->iteminfo_char_ID(), foxCaptain);
  waitFor("@title_park_legends");
  tap("btn_ok");
  EXPECT_FALSE(screen().card->character());
  EXPECT_TRUE(inventory().hasHiddenCard(2));
  EXPECT_EQ(inventory()._titleList.size(), 1u) << "the title is asked for together with the card";
}

TEST_F(CharacterScreen, SellingPaysAndLeavesOutTheLockedAndTheEquipped) {
  enter();
  const int64_t kept = last(pig, 0).seq, gold = player().wallet.gold_value;
  tap("btn_lock");
  tap(cell(kept));
  picture("characters_lock");
  EXPECT_TRUE(last(pig, 0).locked);
  back();
  EXPECT_EQ(screen().GetState(), CharacterState::EQUIP);

  tap("btn_tab_sell");
  picture("characters_sell_empty");
  EXPECT_FALSE(isListed(kept));
  tap(cell(player().equip.character.seq));
  EXPECT_TRUE(shows("@r_char_buy_error1"));
  pass(3);
  tap("btn3");
  picture("characters_sell");
  EXPECT_FALSE(isListed(last(stone, 3).seq)) << "it is sold for other money";
  tap("btn_sell");
  waitFor("1,500");
  EXPECT_EQ(servers().heard<P_CG_RESELL_CHARACTER>().size(), 2u);
  EXPECT_EQ(util::GetWalletCount(Define::ITEM_TYPE::ITEM_TYPE_GOLD), gold + 1500);
  EXPECT_EQ(inventory()._characterList.size(), owned().size());
  EXPECT_TRUE(held(kept));
}

TEST_F(CharacterScreen, WhatADrawBroughtIsSoldOverTheSellTabAndAShortcutLeavesTheDraw) {
  using Move = UIDefine::DIRECT_MOVE_TYPE;
  enter();
  const int64_t sold = last(pig, 0).seq, chosen = last(stone, 3).seq;
  tap("btn_tab_sell");
  tap(cell(chosen));
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, Move::CHARACTER_DRAW);
  pass(1);
  open({.popupType = PopupType::CHARACTER_SELL_POPUP, .arg = Characters{held(sold)}});
  tap("btn_allselect");
  tap("btn_sell");
  const int64_t price = Character::Create({.iteminfo_char_ID = pig})->_sellPrice();
  waitFor(text::format("{0:N0}", price));
  EXPECT_FALSE(held(sold) || isListed(sold));
  EXPECT_EQ(servers().heard<P_CG_RESELL_CHARACTER>().size(), 1u) << "what the tab had chosen waits";

  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, Move::CHARACTER_TITLE);
  pass(0.5);
  EXPECT_FALSE(screen().IsEnableGachaPopup());
  EXPECT_TRUE(sees("btn_Search"));
}

TEST_F(CharacterScreen, CharactersAreDraggedIntoASaleAndOutOfIt) {
  enter();
  const int64_t seq = last(stone, 3).seq;
  tap("btn_tab_sell");
  drag(cell(seq), "drop", 0.5);
  EXPECT_FALSE(isListed(seq));
  dragBy("sell_character/CHARACTER_SMALL_LIST", {0, 230}, 0.5);
  EXPECT_TRUE(isListed(seq));
}

TEST_F(CharacterScreen, TheCharacterThatIsHeldIsDroppedWhereverTheListWasScrolled) {
  for (int i = 0; i < 80; ++i) add(stone, 3, 0);
  enter();
  tap("btn_tab_sell");
  const auto& grid = *screen().list->object().find("ScrollView/ScrollView/Grid")->get<UIGridReuse>();
  const int64_t held = screen().list->characters()[1]->seq();
  dragWhileScrolling(*this, *grid.GetRowObjectByIndex(1), the("drop"));
  const auto chosen = the("sell_character/CHARACTER_SMALL_LIST").inChildren<ITEM_character_small_list>();
  EXPECT_EQ(chosen->_character()->seq(), held);
}

TEST_F(CharacterScreen, ASaleThatSellsNothingIsNotRepeated) {
  enter();
  tap("btn_tab_sell");
  servers().replace([](servers::Player& player, const P_CG_RESELL_CHARACTER&) {
    P_GC_RESELL_CHARACTER nothing;
    nothing.walletInfo = player.wallet;
    player.send(nothing);
  });
  tap("btn4");
  tap("btn_sell");
  tap("OK");
  waitFor("@ERROR_RESELL_CHARACTER");
  EXPECT_EQ(servers().heard<P_CG_RESELL_CHARACTER>().size(), 1u);
}

TEST_F(CharacterScreen, TitlesAreEquippedSearchedAndFiltered) {
  enter();
  tap("btn_tab_title");
  picture("characters_titles");
  tap({"btn_L", "@title_park_heroes"});
  EXPECT_FALSE(sees({"btn_R/effectPivot", "@title_park_friends"}));
  tap({"btn_equip", "@title_park_friends"});
  EXPECT_EQ(player().equip.titleID, 1);
  EXPECT_TRUE(sees({"btn_R/effectPivot", "@title_park_friends"}));

  tap("btn_Search");
  type("search/input", "DRAG");
  pass(0.5);
  picture("characters_title_search");
  EXPECT_TRUE(shows("@title_crown_and_flame") && !shows("@title_park_friends"));
  type("search/input", "DRAG x");
  waitFor("@search_finds_nothing");
  tap("search/btn_close");
  screen().title->OnSelectedCharacter(pig);
  pass(0.5);
  picture("characters_titles_of_the_pig");
  EXPECT_TRUE(shows("@title_night_market") && !shows("@title_crown_and_flame"));
  tap("btn_Abilityselection");
  tap("list_1");
  tap("@ability_name_5");
  tap("btn_ok");
  EXPECT_TRUE(shows("@title_garden_party") && !shows("@title_night_market"));
  screen().title->OnAbilitySort({});
  pass(0.2);
  EXPECT_FALSE(shows("@title_night_market") || shows("@title_garden_party"));
  tap("btn_Search");
  type("search/input", "x");
  type("search/input", "");
  pass(0.5);
  EXPECT_TRUE(shows("@title_night_market")) << "an emptied search leads out of a filter that nothing passes";
  tap("search/btn_close");
  tap("btn_Reset");
  tap("btn_unequip");
  EXPECT_EQ(global().EquipInfo.titleID, 0);
}

TEST_F(CharacterScreen, AHiddenCardIsEquippedAndGivenBack) {
  enter();
  const int64_t cash = player().wallet.cash_value;
  EXPECT_FALSE(sees("btn_change_skill"));
  wear(last(cat, 7).seq);
  tap("btn_change_skill");
  picture("characters_hidden_cards");
  tap("Anchor/btn_info");
  back();  // closes only the explanation
  const auto nameOf = [](int32_t id) {
    return text::of(SkillCard::Create(id)->skillCardInfo()->nameStrID.view());
  };
  tap({"btn_change", nameOf(15)});
  picture("characters_hidden_change");
  tap("Btn_sell");
  tap("OK");
  waitFor("@_s_hidden_card_change2");
  tap("OK");
  EXPECT_EQ(last(cat, 7).hidden_card, 15);
  EXPECT_EQ(popups(), 0);

  tap("btn_change_skill");
  tap("checkbox_transform_filter");
  EXPECT_TRUE(shows("@list_is_empty"));
  tap("checkbox_transform_filter");
  tap("btn_Search");
  type("search/input", nameOf(25));
  pass(0.5);
  tap("btn_change");
  tap("Btn_sell");
  EXPECT_TRUE(shows("@_s_hidden_card_rollback"));
  tap("OK");
  waitFor("@_s_hidden_card_change2");
  tap("OK");
  EXPECT_EQ(last(cat, 7).hidden_card, -1);
  EXPECT_EQ(player().wallet.cash_value, cash - 30 - 50);

  wear(owned().front().seq);
  EXPECT_EQ(global().EquipInfo.character.hidden_card, 0);
}

TEST_F(CharacterScreen, AMemberChangesTheHiddenCardForPoints) {
  enter();
  const int64_t cash = player().wallet.cash_value;
  global().ownRecords().UserMembershipInfo = player().state<servers::Membership>().info = {
      .groupID = 1, .classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_R, .currentPoint = 45};
  wear(last(bear, 4).seq);
  EXPECT_FALSE(sees("Balloon/Icon")) << "its card can't be changed";
  wear(last(cat, 7).seq);
  EXPECT_TRUE(sees("Balloon/Icon"));
  tap("btn_change_skill");
  tap("btn_change");
  tap("Checkbox");
  picture("characters_member");
  EXPECT_EQ(textOf("Btn_sell/price"), text::of("membership_free"));
  tap("Btn_sell");
  tap("OK");
  waitFor("@_s_hidden_card_change2");
  EXPECT_TRUE(servers().heard<P_CG_EQUIP_CHARACTER_HIDDEN_CARD>().at(0).useMembership);
  EXPECT_EQ(player().wallet.cash_value, cash);
  EXPECT_EQ(global().UserMembershipInfo.currentPoint, 25);
}

TEST_F(CharacterScreen, TranscendingGivesFragmentsOfItsMastery) {
  constexpr int32_t fragment = Define::ITEM_TYPE::ITEM_TYPE_FRAGMENT, ofTheFox = 2;
  last(fox, 10).transcendId = 1;
  enter();
  const int32_t before = inventory().GetOtherItemCount(fragment, ofTheFox);
  tap("btn_tab_transcend");
  tap(cell(last(fox, 10).seq));
  tap("btn_transcend");
  tap("transcend_button");
  waitFor("@guide_tap_to_go_on");
  picture("characters_fragments");
  EXPECT_TRUE(sees("reward_fragments"));
  EXPECT_EQ(inventory().GetOtherItemCount(fragment, ofTheFox), before + 2);
  back();
  EXPECT_TRUE(shows(text::of("mastery_character_alert_result", 2)));
}

TEST_F(CharacterScreen, ARefusalIsToldAndLeavesNothingLocked) {
  enter();
  servers().refuse<P_CG_TRANSCEND_CHARACTER_FIX>(ERROR_TRANSCEND_CHARACTER);
  tap("btn_tab_transcend");
  tap(cell(last(fox, 10).seq));
  tap("btn_transcend_evolve");
  tap("btn_char");
  EXPECT_TRUE(shows("@ERROR_TRANSCEND_CHARACTER"));
  back();
  EXPECT_EQ(popups(), 0);
}

// Starts the game with the logos, so that "OK" leads through the login again.
struct CharactersCutOff : CharacterScreen {
  CharactersCutOff() { startsAsAWhole = true; }
  void enter() {
    start();
    downloadAndPlay(*this);
    arrive();
  }
  void arrive() {
    reachTheLobby(*this);
    openTheScreen();
  }
  void comeBack() {
    waitFor(connectionLost);
    tap("OK");
    arrive();
  }
};

TEST_F(CharactersCutOff, ARefusedEvolveLeavesTheCharacterAsItWas) {
  enter();
  servers().refuse<P_CG_SEMLT_CHARACTER_MATERIAL>(ERROR_SMELT_CHARACTER);
  tap("btn_tab_enchant");
  tap(cell(last(rabbit, 3).seq));
  tap("btn_evolve_fix");
  tap("btn_char");
  tap("OK");
  EXPECT_TRUE(shows("@ERROR_SMELT_CHARACTER"));
  comeBack();  // after this refusal the server closes the connection
  EXPECT_EQ(held(last(rabbit, 3).seq)->grade(), 3);
}

TEST_F(CharactersCutOff, ALostConnectionInTheMiddleOfAResultSpendsNothingTwice) {
  enter();
  const int64_t target = player().equip.character.seq;
  tap("btn_tab_enchant");
  tap(cell(target));
  tap("btn_character_auto_select");
  tap("btn_enchant_feed_select");
  tap("btn_enchant_confirm");
  waitFor("@character_tap_to_skip");
  servers().cut();
  comeBack();
  EXPECT_EQ(screen().card->character()->_exp(), player().equip.character.exp);
  EXPECT_EQ(screen().list->characters().size(), owned().size());
  EXPECT_FALSE(shows("Success") || shows("@character_tap_to_skip"));
  EXPECT_EQ(servers().heard<P_CG_ENCHANT_CHARACTER>().size(), 1u);
}

TEST_F(CharacterScreen, ADrawThatBroughtNothingSaysSo) {
  enter();
  P_GC_BUY_GACHA_MALL_CHARACTER nothing;
  nothing.walletInfo = player().wallet;
  player().send(nothing);
  waitFor("not possible");
}

TEST_F(CharacterScreen, AShortcutOpensItsTabAndMoreRoomIsBought) {
  enter();
  back();
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                          UIDefine::DIRECT_MOVE_TYPE::CHARACTER_SELL);
  waitFor("@character_sell_choose");
  tap("btn_extend");
  tap("btn_extend/sell");
  waitFor(text::of("GOODS_EXTEND_INVEN_COMPLETE", 75));
  EXPECT_TRUE(shows("/75"));
}

TEST_F(CharacterScreen, AnEventShowsItsAbilityAndLowersThePriceOfTranscending) {
  servers().clock.set(TimeManager::ToUTCTime("2026-01-03"));
  enter();
  const int64_t gold = player().wallet.gold_value;
  tap("btn_tab_transcend");
  tap(cell(last(cat, 7).seq));
  picture("characters_event");
  EXPECT_EQ(textOf("new_char_event_skill/title"), text::of("goods_warm_scarf"));
  EXPECT_TRUE(shows("15,000") && shows("25%"));
  tap("btn_transcend");
  tap("OK");
  waitFor("@guide_tap_to_go_on");
  back();
  EXPECT_EQ(player().wallet.gold_value, gold - 15'000);
}

TEST_F(CharacterScreen, AnEventThatEndsBehindTheQuestionIsAskedAboutAnew) {
  servers().clock.set(TimeManager::ToUTCTime("2026-01-03"));
  enter();
  const int64_t gold = player().wallet.gold_value, later = TimeManager::ToUTCTime("2026-03-03");
  tap("btn_tab_transcend");
  tap(cell(last(cat, 7).seq));
  tap("btn_transcend");
  EXPECT_TRUE(shows("15,000 Gold"));
  servers().clock.set(later);
  TimeManager::SetUTCStandard(later);
  tap("OK");
  EXPECT_EQ(player().wallet.gold_value, gold);
  EXPECT_TRUE(shows("20,000 Gold"));
  EXPECT_EQ(textOf("btn_transcend/price"), "20,000");
  tap("OK");
  waitFor("@guide_tap_to_go_on");
  back();
  EXPECT_EQ(player().wallet.gold_value, gold - 20'000);
}

TEST_F(CharacterScreen, AGoldenTicketPaysForTheSecondTranscendAndTheDetailsTellWhatTheyBrought) {
  enter();
  tap("btn_tab_transcend");
  tap(cell(last(cat, 7).seq));
  tap("btn_transcend");
  tap("OK");
  waitFor("@guide_tap_to_go_on");
  back();
  picture("characters_golden_ticket");

  tap("btn_transcend");
  picture("characters_golden_ticket_asked");
  tap("transcend_button");
  waitFor("@guide_tap_to_go_on");
  back();
  EXPECT_EQ(textOf("btn_transcend/price"), "10") << "the golden ticket is spent, the plain ones are next";
  tap("btn_tab_equip");
  wear(last(cat, 7).seq);
  tap("btn_info");
  pass(2);
  picture("characters_details");
  EXPECT_EQ(textOf("details/transcend_info"),
            util::describeTranscendence(*characters::abilityOf(*held(last(cat, 7).seq))));
}

TEST_F(CharacterScreen, AFreeTicketPaysForEvolving) {
  USER_ITEM_CHARACTER& ready = last(fox, 1);
  ready.grade = 2;
  ready.exp = 13'500;
  const int64_t target = ready.seq, gold = player().wallet.gold_value;
  servers::grant(player(), Define::ITEM_TYPE::ITEM_TYPE_FREE_ENCHANT, 1, 1);
  enter();
  tap("btn_tab_enchant");
  tap(cell(target));
  tap("btn_evolve_random");
  tap("btn_wallet");
  EXPECT_TRUE(shows("@char_evolve_free_ticket_pop_desc"));
  tap("OK");
  waitFor("@character_evolved");
  tap("btn_confirm");
  settle();
  EXPECT_EQ(player().wallet.gold_value, gold);
  EXPECT_FALSE(inventory().GetOtherItem(Define::ITEM_TYPE::ITEM_TYPE_FREE_ENCHANT, 1));
}

TEST_F(CharacterScreen, AFreeTicketPaysForTheFirstTranscend) {
  constexpr int32_t ticket = Define::ITEM_TYPE::ITEM_TYPE_FREE_ENCHANT, forTranscending = 21;
  servers::grant(player(), ticket, 1, forTranscending);
  enter();
  const int64_t gold = player().wallet.gold_value;
  tap("btn_tab_transcend");
  tap(cell(last(cat, 7).seq));
  picture("characters_free_transcend");
  EXPECT_EQ(textOf("btn_transcend/price"), "1");
  tap("btn_transcend");
  tap("OK");
  waitFor("@guide_tap_to_go_on");
  EXPECT_EQ(player().wallet.gold_value, gold);
  EXPECT_FALSE(inventory().GetOtherItem(ticket, forTranscending));
}

TEST_F(CharacterScreen, OnlyTheWaysToEvolveThatAreOpenAreOffered) {
  servers().clock.set(TimeManager::ToUTCTime("2026-01-03"));
  const int64_t withAStone = add(dragon, 8, 1'000'000'000), inAnEvent = add(fox, 2, 13'500);
  enter();
  tap("btn_tab_enchant");
  tap(cell(withAStone));
  picture("characters_only_fixed");
  EXPECT_FALSE(shows("@character_evolve_about"));
  tap("btn_evolve");
  EXPECT_TRUE(canTap("btn_char") && !sees("btn_wallet"));

  back();
  tap("btn_character_enchant_cancel");
  tap(cell(last(fox, 10).seq));
  picture("characters_only_random");
  EXPECT_FALSE(shows("stone"));
  EXPECT_EQ(textOf("btn_evolve/price"), "100");

  tap("btn_character_enchant_cancel");
  tap(cell(inAnEvent));
  tap("btn_evolve_random");
  picture("characters_evolve_event");
  EXPECT_TRUE(sees("event/min") && shows("@smelt_event"));
  tap("btn_wallet");
  tap("OK");
  EXPECT_GE(held(inAnEvent)->grade(), 3);
}

TEST_F(CharacterScreen, WhatAnEventPromisedIsNotPaidForAfterItsEnd) {
  servers().clock.set(TimeManager::ToUTCTime("2026-01-03"));
  const int64_t ready = add(fox, 2, 13'500), later = TimeManager::ToUTCTime("2026-03-03");
  enter();
  const int64_t gold = player().wallet.gold_value;
  tap("btn_tab_enchant");
  tap(cell(ready));
  tap("btn_evolve_random");
  tap("btn_wallet");
  servers().clock.set(later);
  TimeManager::SetUTCStandard(later);
  tap("OK");
  waitFor("@end_event_alert_desc");
  picture("characters_evolve_event_over");
  EXPECT_EQ(player().wallet.gold_value, gold);
  EXPECT_FALSE(shows("@smelt_event"));
  tap("btn_wallet");
  tap("OK");
  waitFor("@character_evolved");
  EXPECT_EQ(player().wallet.gold_value, gold - 20'000);
}

TEST_F(CharacterScreen, TheLastLevelOfTheLastGradeUnlocksItsHiddenCard) {
  constexpr int32_t lionsCard = 30;
  const int64_t target = add(lion, 10, 0);
  player().privilege.vip_exp = 500;
  enter();
  owned().back().exp = Character::MaxExp(lion, 10) - 1;
  inventory().UpdateUserItemCharacter(owned().back());
  tap("btn_tab_enchant");
  tap(cell(target));
  tap(cell(last(bear, 4).seq));
  picture("characters_vip");
  EXPECT_EQ(textOf("DiscountVIP/num"), "10%");
  tap("btn_enchant_feed_select");
  tap("btn_enchant_confirm");
  tap("btn_ok");
  waitFor("@GOODS_SMELT_ERROR2");
  waitUntil([&] { return inventory().hasHiddenCard(lionsCard); });
  EXPECT_EQ(screen().GetState(), CharacterState::ENCHANT_SELECT_TARGET);
  EXPECT_TRUE(sees("hiddencard_alert"));
}

TEST_F(CharacterScreen, ThoseHeldForATournamentOrARaidCanOnlyBeEquipped) {
  enter();
  const int64_t banned = last(cat, 7).seq, raiding = last(rabbit, 3).seq;
  global().TournamentItemBanLock = [=](auto, int64_t seq) { return seq == banned; };
  global().UserGuildRaidEquipInfo.emplace_back().characterSeq = raiding;
  tap("btn_tab_enchant");
  tap(cell(banned));
  picture("characters_held");
  EXPECT_TRUE(shows("@s_error_ban_lock"));
  pass(3);
  tap(cell(raiding));
  EXPECT_TRUE(shows("@preset_alert_02"));
  for (const char* tab : {"btn_tab_sell", "btn_tab_transcend"}) {
    tap(tab);
    EXPECT_FALSE(isListed(banned) || isListed(raiding)) << tab;
  }
  tap("btn_tab_equip");
  wear(banned);
  EXPECT_EQ(player().equip.character.seq, banned);
  wear(raiding);
  EXPECT_EQ(player().equip.character.seq, raiding);
}

TEST_F(CharacterScreen, TheHintsGiveWayToTheMatchSettings) {
  enter();
  tap("btn_tab_transcend");
  PopupManager::Instance().OnPopupTypesAdd(PopupType::POPUP_GAME_SETTING);
  EXPECT_FALSE(sees("TranscendMessage/about"));
  PopupManager::Instance().OnPopupTypesRemove(PopupType::POPUP_GAME_SETTING);
  EXPECT_TRUE(sees("TranscendMessage/about") && !sees("EnchantMessage/about"));
}

TEST_F(CharacterScreen, TheScreenIsSharedAndItsLogoGoesAgain) {
  enter();
  tap("btn_capture");
  pass(1);
  picture("characters_shared");
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::SCREENSHOT));
  EXPECT_FALSE(sees("logo/picture"));
}

TEST_F(CharacterScreen, FitsInKoreanOnAWideScreen) {
  language = "kr";
  enter();
  engine::Screen::resize(1280, 576);
  pass(0.2);
  wear(last(cat, 7).seq);
  picture("characters_kr_equip");
  tap("btn_tab_enchant");
  tap(cell(last(bear, 4).seq));
  tap("btn_character_auto_select");
  pass(1);
  picture("characters_kr_enchant");
  for (const char* tab : {"title", "sell", "transcend"}) {
    tap(std::string("btn_tab_") + tab);
    picture(std::string("characters_kr_") + tab);
  }
}

TEST_F(CharacterScreen, AHoarderGetsRowsOnlyForWhatIsSeen) {
  account = servers::AccountKind::hoarder;
  enter();
  for (const char* tab : {"enchant", "title", "transcend", "sell"}) tap(std::string("btn_tab_") + tab);
  tap("btn3");
  EXPECT_GE(inventory()._characterList.size(), 500u);
  EXPECT_LT(screen().object().allInChildren<ITEM_character_small_list>(true).size(), 70u);
}

using CharactersAtRandom = RandomPlayer;

TEST_F(CharactersAtRandom, NothingBreaks) {
  go(SCENE_CHARACTER);
  playAtRandom(8, 150);
}

}  // namespace

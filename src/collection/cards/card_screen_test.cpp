/*
 * Plays the card screen as a player would, with taps, drags and typed searches against a test
 * server, and compares three things: what the screen shows, what the server has stored, and which
 * requests it has heard. The fixtures differ in the account and in when the game starts. Where the
 * server's data has to be special, a test changes it first and calls start() itself; otherwise the
 * game already runs and openCards() comes first. Requests can be refused, delayed or lost on the
 * way, and the deck on the screen must then agree with the server's again.
 */
#include "app/game_global.h"
#include "app/web_data_manager.h"
#include "collection/cards/deck_panel.h"
#include "collection/cards/test_cards.h"
#include "core/time_manager.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "net/messages/errors.h"
#include "net/messages/gacha.h"
#include "net/messages/owned_items.h"
#include "net/messages/skill_cards.h"
#include "testing/lost_reply.h"
#include "testing/wheel_drag.h"
#include "testing/whole_start.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/measure.h"

namespace {

using enum SKILL_STATE;
using SaveDeck = P_CG_EQUIP_USER_SKILLCARD_DECK;

constexpr int32_t rocket = 32, taxi = 22;  // the rocket is in no deck, the taxi in the first slot

struct CardScreen : PlayingCardScreen {
  // Reads the deck on the screen, with 0 for an empty slot. It can differ from equippedIn, which
  // reads the server's record, until a change is stored or taken back.
  int32_t shownIn(int slot) {
    const cards::Card& card = screen().panel<GUISkillEquip>().shown().at(slot);
    return card ? card->iteminfo_skill_ID() : 0;
  }
  int32_t equippedIn(int slot) { return player().equip.skillList.skillList.at(slot).iteminfo_skill_ID; }
  engine::Ref<engine::Object> slot(int index) {
    return screen().panel<GUISkillEquip>().GetSkillCardBySlotIndex(index).object();
  }
};

struct HoardersCards : CardScreen {
  HoardersCards() { account = servers::AccountKind::hoarder; }
};

TEST_F(HoardersCards, TheCardThatIsHeldIsDroppedWhereverTheListWasScrolled) {
  openCards();
  // The card is noted before the drag, because row 0 no longer exists once the list has scrolled
  // away from it.
  const cards::Card held = cards::cardOf(*row(0)->get<GUIRuvDragDropItem>());
  dragWhileScrolling(*this, *row(0), *slot(0));
  EXPECT_FALSE(row(0)) << "the list was scrolled";
  EXPECT_EQ(screen().panel<GUISkillEquip>().shown().at(0)->seq(), held->seq());
}

// Leaves the start to the test, so that cards, decks and wallet can be changed on the server
// before the game loads them.
struct PreparedCards : CardScreen {
  PreparedCards() { startsByItself = false; }
};

TEST_F(HoardersCards, ACardFoundAmongThousandsIsDraggedIntoADeckAndPlayedWith) {
  tap("btn_inventory");
  tap("btn_skillcard");
  picture("cards_guide");
  // The guide of the deck tab has three steps, and each tap takes one of them away.
  for (int step = 0; step < 3; ++step) tapAt({640, 30});
  ASSERT_EQ(screen().SkillCardListCount(), 3000u);
  picture("cards_deck");

  tap("deck_2");
  EXPECT_TRUE(shows(text::of("SKILL_PRESET_EQUIP", "Deck 2")));
  search("ROCK");
  ASSERT_GT(screen().SkillCardListCount(), 50u);
  for (const cards::Card& card : screen()._lstSkillCard()) ASSERT_EQ(card->iteminfo_skill_ID(), rocket);
  drag(row(1), slot(0), 0.4);
  picture("cards_equipped");
  EXPECT_EQ(equippedIn(0), rocket);
  tap("deck_1");
  // Deck 1 still has the taxi in its first slot, so the rocket went into deck 2 alone.
  EXPECT_EQ(shownIn(0), taxi);
  tap("deck_2");
  EXPECT_EQ(shownIn(0), rocket);
  // The deck is noted while its panel is still there, to be compared with the stored one after the
  // way into the match.
  const cards::DeckSeqs built = cards::seqsOf(screen().panel<GUISkillEquip>().shown());

  tap("btn_back");
  tap("btn_game_start");
  tap("btn_03");
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  // The rocket is in slot 0, and the first three slots are the hand that a match begins with, so
  // it must turn up without a draw.
  waitFor("@card_rocket", 60);
  pass(12);
  picture("cards_in_the_match");
  EXPECT_EQ(player().decks.seq_list[player().decks.index], built);
}

TEST_F(CardScreen, ADrawOfCardsThatNoTableKnowsIsTold) {
  openCards();
  // The error has to be announced before the packet that causes it is sent.
  expectError("unknown card");
  P_GC_BUY_GACHA_MALL_SKILLCARD drawn;
  // The reply carries the current wallet, so the unknown card is the one thing in it that is out
  // of the ordinary.
  drawn.walletInfo = player().wallet;
  drawn.userItemInfo[0] = {.seq = 987654, .iteminfo_skill_ID = 987654};
  player().send(drawn);
  pass(0.5);
  EXPECT_TRUE(shows("@s1941"));
  EXPECT_EQ(popups(), 0);
}

TEST_F(CardScreen, ACardIsTappedIntoASlotOrLeftWhereItIs) {
  openCards();
  search("rocket");
  tap(row(0));
  picture("cards_choosing");
  EXPECT_EQ(screen().GetState(), INVEN_EQUIP);
  // A choice can be given up in two ways, with the back key or by a tap beside the slots. Neither
  // may send a deck.
  back();
  EXPECT_EQ(screen().GetState(), INVEN);
  tap(row(0));
  tapAt({900, 200});
  EXPECT_EQ(screen().GetState(), INVEN);
  EXPECT_TRUE(servers().heard<SaveDeck>().empty());

  tap(row(0));
  tap(slot(4));
  EXPECT_TRUE(shows(text::of("CHANGE_SKILLCARD", 6, "Rocket")));
  EXPECT_EQ(equippedIn(4), rocket);
  tap(row(0));
  picture("cards_in_the_deck");
  EXPECT_TRUE(shows("@skill_in_deck"));
  // The rocket already lies in slot 4, so slot 5 refuses it. The screen decides that by itself,
  // which is why the server has still heard of one deck only.
  tap(slot(5));
  EXPECT_TRUE(shows("@r_skill_set_error2"));
  EXPECT_EQ(servers().heard<SaveDeck>().size(), 1u);

  // With the choice over, a tap on a slot opens the details of its card instead of equipping
  // something.
  tap(slot(4));
  picture("cards_detail");
  EXPECT_EQ(popups(), 1);
}

TEST_F(CardScreen, SlotsAreSwappedAndTakeTheCardTheyAreDroppedOn) {
  openCards();
  // Noted before the swap, since afterwards slot 1 holds the taxi.
  const int32_t second = shownIn(1);
  drag(slot(0), slot(1));
  EXPECT_EQ(equippedIn(0), second);
  EXPECT_EQ(equippedIn(1), taxi);
  tap("btn_view_option");
  picture("cards_simple");
  search("rocket");
  // Equipping works in this direction too: the slot is dragged onto a card of the list and takes
  // that card.
  drag(slot(2), row(0));
  EXPECT_EQ(equippedIn(2), rocket);
  // Dropped where nothing takes it, the card has to return to its slot and be visible there again.
  dragBy(slot(2), {0, 300});
  pass(1);
  EXPECT_TRUE(sees(slot(2)->find("texture")));
}

TEST_F(CardScreen, ASearchThatFindsNothingSaysSoAndItsEndListsAllCards) {
  openCards();
  search("volcano x");
  EXPECT_TRUE(shows("@skill_search_nothing"));
  type("search/input", "whirl");
  drag(row(0), slot(8), 0.4);
  EXPECT_EQ(equippedIn(8), idAt(0)) << "the next search finds again";
  type("search/input", "volcano x");
  // Closing the input ends the search, so the count goes from nothing back to all the cards the
  // server has.
  tap("input/btn_close");
  EXPECT_EQ(screen().SkillCardListCount(), serversCards().size());
}

TEST_F(PreparedCards, AnEmptyPresetBeginsAsACopyAndAGapTakesTheNextCard) {
  // Preset 1 is left without any card and preset 2 with a gap at slot 4. The tabs count from one,
  // so these are deck_2 and deck_3.
  player().decks.seq_list[1] = {};
  player().decks.seq_list[2][4] = 0;
  start();
  openCards();
  tap("deck_2");
  EXPECT_EQ(player().decks.seq_list[1], player().decks.seq_list[0]);
  EXPECT_TRUE(sees("deck_2/on"));
  tap("deck_3");
  EXPECT_EQ(shownIn(4), 0);
  search("rocket");
  // The card is aimed at slot 0, which is taken by another group. It lands in slot 4 because a gap
  // is filled before a card is replaced.
  drag(row(0), slot(0), 0.4);
  EXPECT_EQ(equippedIn(4), rocket);
}

TEST_F(CardScreen, ALockedPresetSaysWhatOpensIt) {
  VIP_INFO belowEveryDeck;
  belowEveryDeck.grade = 0;
  // The record is a local of this test, so the usual pointer must be put back before the test
  // ends.
  const VIP_INFO* usual = std::exchange(global().ownRecords().curUserVipInfo, &belowEveryDeck);
  openCards();
  tap("deck_3");
  picture("cards_locked_preset");
  global().ownRecords().curUserVipInfo = usual;
  EXPECT_TRUE(shows("@s_skill_preset_VIP"));
  EXPECT_EQ(player().decks.index, 0);
}

TEST_F(PreparedCards, ADeckWithTwinsKeepsThePlayerUntilItIsMended) {
  auto& equipped = player().equip.skillList.skillList;
  // The second taxi has to be known in three places, among the owned cards, in the equipped deck
  // and in the preset, or the server's data would contradict itself.
  serversCards().push_back({.seq = player().nextSeq(), .iteminfo_skill_ID = taxi});
  equipped[5] = serversCards().back();
  player().decks.seq_list[0][5] = equipped[5].seq;
  start();
  openCards();
  back();
  EXPECT_TRUE(shows("@r_skill_set_error"));
  search("rocket");
  tap(row(0));
  // Replacing the twin mends the deck, and the same back key that was refused now leads to the
  // lobby.
  tap(slot(5));
  back();
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

struct FewCards : PreparedCards {
  FewCards() { account = servers::AccountKind::newPlayer; }
};

TEST_F(FewCards, WhoHasNoneInPlaceOfATwinMayLeave) {
  USER_ITEM_SKILL& twin = player().equip.skillList.skillList[5];
  // The test rests on there being exactly as many cards as slots. With a tenth card the player
  // could mend the deck and would be kept on the screen.
  ASSERT_EQ(serversCards().size(), 9u);
  serversCards()[5].iteminfo_skill_ID = twin.iteminfo_skill_ID = equippedIn(0);
  start();
  openCards();
  back();
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(CardScreen, ADeckThatTheServerDoesNotTakeIsShownAsItWas) {
  openCards();
  search("rocket");
  // Storing a deck takes two requests. Here the first is refused, further down the other one, and
  // in both cases the slot must show the taxi again.
  servers().refuse<SaveDeck>(PACKET_ERROR_CODE::ERROR_MAP_PRESET_EQUIP);
  drag(row(0), slot(0), 0.4);
  picture("cards_refused");
  EXPECT_EQ(shownIn(0), taxi);

  servers().restore();
  servers().refuse<P_CG_EQUIP_USER_SKILLCARD>(PACKET_ERROR_CODE::ERROR_MAP_PRESET_EQUIP);
  drag(row(0), slot(0), 0.4);
  EXPECT_EQ(shownIn(0), taxi);
}

// The deck that is shown lacks a card which the server's has, so a tab sends it first.
TEST_F(CardScreen, ATabWaitsUntilTheServerHasTheDeck) {
  // Only the game forgets the card, not the server, so slot 3 is empty on the screen and filled in
  // the stored deck.
  inventory().RemoveSkillCard(cards::equippedSeqs()[3]);
  openCards();
  servers().refuse<SaveDeck>(PACKET_ERROR_CODE::ERROR_MAP_PRESET_EQUIP);
  screen().openTab(SELL);
  pass(1);
  // The refused deck keeps the player on the old tab, and no waiting state is left behind.
  EXPECT_EQ(screen().GetState(), INVEN);

  servers().restore();
  servers().delay<P_CG_EQUIP_USER_SKILLCARD>(2);
  screen().openTab(SELL);
  // One second into a delay of two, the screen must still be waiting. SELL belongs to the mix
  // button, so the wait ends in MIX_LIST.
  pass(1);
  EXPECT_EQ(screen().GetState(), PACKET_WAIT_FOR_MIX_BUTTON);
  EXPECT_TRUE(sees("Start_deck/label"));
  waitUntil([this] { return screen().GetState() == MIX_LIST; });
  EXPECT_EQ(equippedIn(3), 0);
}

TEST_F(CardScreen, EachTabListsItsOwnCardsAndHasItsOwnHeader) {
  openCards();
  tap("btn_view_option");
  const size_t owned = screen().SkillCardListCount();
  // Sets are compared without regard to order, so a tab that merely sorts another tab's cards
  // differently would be noticed.
  std::set<std::set<cards::Card>> lists;
  for (const std::string tab : {"transcend", "imprint", "enchant"}) {
    SCOPED_TRACE(tab);
    search("o");
    // The search is begun in the old tab to show that a change of tab ends it.
    tap("btn_tab_" + tab);
    picture("cards_tab_" + tab);
    EXPECT_FALSE(screen()._guiSkillRight().isSearching());
    // The simple view chosen before is kept by the other tabs, but enchanting has none. The button
    // is tried again after the loop, when the enchant tab is still open.
    EXPECT_EQ(screen()._guiSkillRight().isSimpleView(), tab != "enchant");
    EXPECT_GT(screen().SkillCardListCount(), 0u);
    EXPECT_LT(screen().SkillCardListCount(), owned);
    const auto& listed = screen()._lstSkillCard();
    EXPECT_TRUE(lists.emplace(listed.begin(), listed.end()).second) << "another tab has the same";
    EXPECT_EQ(bool(sees("add_imprint/btn_book")), tab == "imprint");
    if (tab == "imprint") continue;
    tap("btn_lock");
    EXPECT_FALSE(sees("LockMessage/label"));
    pass(3);
  }
  tap("btn_view_option");
  picture("cards_no_simple_view");
  EXPECT_FALSE(screen()._guiSkillRight().isSimpleView());

  tap("btn_tab_mix");
  scrollTo("pivot_skill_mix/ScrollView", "@mix_btn_imprint_sell");
  picture("cards_tab_mix");
  tap("@mix_btn_imprint_sell");
  picture("cards_print_sale");
  EXPECT_EQ(screen().GetState(), IMPRINT_SELL);
  back();
  tap("btn_lock");
  EXPECT_EQ(screen().GetState(), INVEN_LOCK);
  EXPECT_EQ(screen().SkillCardListCount(), owned);
  back();
  tap("btn_capture");
  pass(1);
  picture("cards_shared");
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::SCREENSHOT));
}

TEST_F(CardScreen, TheGuideOfEachTabIsShownOnlyOnItsFirstVisit) {
  const auto readGuide = [this](const std::string& tab, int steps) {
    // The picture is taken in the loop's first clause, so it is made even for zero steps, when
    // only the check that no guide is shown remains.
    for (picture("cards_guide_" + tab); steps > 0; --steps) {
      EXPECT_TRUE(the("Anchor/Guide").find("overlay")->active()) << tab;
      tapAt({640, 30});
    }
    EXPECT_FALSE(the("Anchor/Guide").find("overlay")->active()) << tab;
  };
  go(SCENE_SKILL);
  readGuide("equip", 3);
  const std::string tabs[] = {"mix", "enchant", "transcend", "imprint", "edition_mix"};
  for (const std::string& tab : tabs) {
    tap("btn_tab_" + tab);
    readGuide(tab, 1);
  }
  // The second round expects no step at all, since each guide was read in the first.
  for (const std::string& tab : tabs) {
    tap("btn_tab_" + tab);
    readGuide(tab, 0);
  }
}

TEST_F(PreparedCards, WhoLacksGoldForAnEnchantComesBackToThatTab) {
  player().wallet.gold_value = 0;
  start();
  openCards();
  tap("btn_tab_enchant");
  search("rocket");
  tap(row(0));
  tap(the("pivot_enchant_inventory").inChildren<UIGridReuse>()->GetRowObjectByIndex(0));
  tap("btn_once_enchant");
  picture("cards_no_gold");
  back();
  // The tab that was left for lack of gold is remembered for one return only: the first visit
  // opens ENCHANT, the next one INVEN again.
  for (const SKILL_STATE first : {ENCHANT, INVEN}) {
    go(SCENE_LOBBY);
    go(SCENE_SKILL);
    EXPECT_EQ(screen().GetState(), first);
  }
}

TEST_F(PreparedCards, ACardThatIsHeldElsewhereIsMarkedAndRefused) {
  const int64_t inRaid = player().nextSeq(), away = player().nextSeq();
  serversCards().push_back({.seq = inRaid, .iteminfo_skill_ID = rocket});
  serversCards().push_back({.seq = away, .iteminfo_skill_ID = rocket});
  serversCards().back().expeditionLock = true;
  start();
  // The raid's deck is set in the game after the start, while the expedition lock comes with the
  // server's card.
  global().UserGuildRaidEquipInfo.emplace_back().skillcardSeq[0] = inRaid;
  openCards();
  search("rocket");
  const int last = static_cast<int>(screen().SkillCardListCount()) - 1;
  ASSERT_EQ(screen()._lstSkillCard()[last]->seq(), away);
  drag(row(last), slot(0), 0.4);
  picture("cards_held");
  EXPECT_TRUE(shows(text::of("s_error_expedition_lock")));
  EXPECT_EQ(shownIn(0), taxi);
  // The deck tab does not heed the raid, so its mark is missing here. In the sale below it is
  // shown, and a tap on the card gives the reason.
  EXPECT_FALSE(sees("lock_guildraid"));

  screen().SetState(SELL);
  search("rocket");
  tap(row(static_cast<int>(screen().SkillCardListCount()) - 2));
  picture("cards_held_sale");
  EXPECT_TRUE(shows(text::of("preset_alert_02")) && sees("lock_guildraid"));
  tap("btn_view_option");
  pass(3);
  picture("cards_held_simple");
}

TEST_F(PreparedCards, TabsWithoutACardSaySo) {
  // Cards, presets and equipped deck are emptied together, so that no slot refers to a card that
  // is gone.
  serversCards().clear();
  player().decks.seq_list = {};
  player().equip.skillList.skillList = {};
  start();
  openCards();
  picture("cards_none");
  tap("btn_tab_imprint");
  picture("cards_none_to_imprint");
  EXPECT_TRUE(shows(text::of("s_not_exist_skillimprint")));
  tap("btn_tab_enchant");
  EXPECT_TRUE(shows(text::of("enchant_no_cards")));
  tap("btn_tab_transcend");
  EXPECT_TRUE(shows(text::of("trsd_no_inf_skill")));
  tap("btn_tab_edition_mix");
  // This tab speaks up only after a recipe was tapped, unlike the others, which do so on opening.
  tap(the("pivot_right").inChildren<UIGridReuse>()->GetRowObjectByIndex(0));
  EXPECT_TRUE(shows(text::of("editionmix_no_parts")));
  screen().SetState(SELL);
  pass(0.2);
  picture("cards_none_to_sell");
  EXPECT_TRUE(sees("skill_sell_empty/label"));
}

// With an account of the platform, which is signed in again without a question after a lost connection.
struct CardsCutOff : CardScreen {
  CardsCutOff() { startsAsAWhole = true; }
  void SetUp() override {
    start();
    downloadAndPlay(*this);
    comeToTheCards();
  }
  void comeToTheCards() {
    reachTheLobby(*this);
    openCards();
  }
  void comeBack() {
    waitFor(connectionLost, 20);
    tap("OK");
    comeToTheCards();
  }
};

TEST_F(CardsCutOff, ALostDeckIsAsBeforeAndALostSaleIsNotRepeated) {
  // The connection is cut in place of storing the deck, so the server still has the old one after
  // the return.
  servers().replace([this](servers::Player&, const SaveDeck&) { servers().cut(); });
  search("rocket");
  drag(row(0), slot(0), 0.4);
  comeBack();
  EXPECT_EQ(shownIn(0), taxi);

  const size_t owned = serversCards().size();
  // Here the server does carry out the sale and just the answer is lost. A repeated request would
  // sell twice, so one request and one card less are expected.
  loseReply<P_CG_SKILLCARD_SELL>(servers());
  screen().SetState(SELL);
  tap(row(0));
  tap("btn_sell");
  tap("btn_ok");
  comeBack();
  EXPECT_EQ(servers().heard<P_CG_SKILLCARD_SELL>().size(), 1u);
  EXPECT_EQ(serversCards().size(), owned - 1);
  EXPECT_EQ(screen().SkillCardListCount(), owned - 1);
}

TEST_F(CardScreen, TheLockModeLocksAndEndsWithTheBackKey) {
  openCards();
  tap("btn_lock");
  const cards::Card first = screen()._lstSkillCard()[0];
  tap(row(0)->find("lock/btns/btn_lock_on"));
  picture("cards_lock_mode");
  EXPECT_TRUE(first->isLock());
  EXPECT_FALSE(sees(row(0)->find("text")));
  tap("btn_view_option");
  picture("cards_lock_simple");
  // The simple view has its lock buttons under another path, but they act on the same card.
  tap(row(0)->find("lock/grid/btn_lock_off"));
  EXPECT_FALSE(first->isLock());
  back();
  EXPECT_EQ(screen().GetState(), INVEN);
  EXPECT_FALSE(sees("btn_lock_on"));
  tap("btn_view_option");
  EXPECT_TRUE(sees(row(0)->find("text")));
}

TEST_F(CardScreen, TheListIsSortedAndItsRoomExtended) {
  openCards();
  // It takes two taps to bring the newest card to the front.
  tap("btn_Latest");
  tap("btn_Latest");
  EXPECT_EQ(screen()._lstSkillCard()[0]->seq(), serversCards().back().seq);
  const int32_t room = player().inventoryCount.max_skillcard;
  tap("SKill_count/btn_extend");
  tap("COMMON_POPUP_EXTEND_INVENTORY/btn_extend");
  EXPECT_EQ(textOf("SKill_count"), text::format("{0}/{1}", serversCards().size(), room + 25));
}

TEST_F(HoardersCards, ASwipeScrollsAndTheListKeepsItsPlaceWhenACardIsEquipped) {
  openCards();
  search("rocket");
  const float list = static_cast<float>(engine::Screen::width()) * 0.75f;
  for (int swipes = 0; swipes < 4; ++swipes) {
    swipe({list, 140}, {list, 440}, 0);
    pass(1);
  }
  // Row 0 is gone once the list has scrolled far enough to reuse it. It must still be gone at the
  // end, or equipping would have thrown the list back to its top.
  EXPECT_FALSE(row(0));
  // A few rows past the first one in use, so that the tap meets a row well inside the view.
  const int shown = the("Anchor/pivot_right").inChildren<UIGridReuse>()->StartIndex() + 4;
  tap(row(shown));
  tap(slot(0));
  EXPECT_EQ(player().equip.skillList.skillList[0].seq, screen()._lstSkillCard()[shown]->seq());
  EXPECT_FALSE(row(0));
}

TEST_F(CardScreen, TheListStaysInItsFrameWhenTheWindowGrows) {
  openCards();
  engine::Screen::resize(1280, 960);
  pass(0.2);
  EXPECT_GT(widget::worldBounds(the("SKILL_UI_RIGHT/well")).min.y,
            widget::worldBounds(the("Anchor/Right/frame")).min.y);
  const auto height = [this](int index) { return row(index)->get<widget::Widget>()->height(); };
  // Measured on a row made at the opening, to be compared with row 11, which appears only after
  // scrolling.
  const int before = height(0);
  dragBy("SKILL_UI_RIGHT/ScrollView/ScrollView", {0, 300});
  pass(0.5);
  EXPECT_EQ(height(11), before) << "of a row that was made later";
}

TEST_F(CardScreen, TheTipAndTheCardsOfTheDayOpenAndClose) {
  openCards();
  tap("btn_start_deck_desc");
  picture("cards_tip");
  tap("tab_addcard");
  EXPECT_TRUE(shows("@skill_tip_added"));
  back();
  tap("btn_todaycard");
  picture("cards_today");
  EXPECT_FALSE(shows("@skill_tip_added"));
  EXPECT_TRUE(shows("@card_paint"));
  back();
  pass(0.5);
  // The back key closes the popup alone and does not leave the screen as well.
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(scene(), SCENE_SKILL);
}

TEST_F(CardScreen, TheEndOfTheHotTimeLeadsToTheLobby) {
  const int64_t now = ::now();
  // The hot time ends four seconds from now, so it runs out while the screen is open.
  WebDataManager::instance()._lstSkillMixHottime = {{.startDate = now - 3600, .endDate = now + 4}};
  openCards();
  waitFor("@s_Hottime_End");
  tap("OK");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(CardScreen, AShortcutLeadsToTheDeck) {
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                          UIDefine::DIRECT_MOVE_TYPE::SKILLCARD_EQUIP);
  waitFor("@skill_start_deck");
  pass(1);
  EXPECT_FALSE(DirectMoveManager::Instance().HasWork());
}

TEST_F(CardScreen, TwoErrorsOfTheTabsAreTheScreensOwn) {
  openCards();
  // Both errors arrive without a request before them. The first is shown with its code, the second
  // opens the transcend tab.
  player().refuse(PACKET_ERROR_CODE::ERROR_USE_MISSION_COMPLETE_ITEM);
  pass(0.5);
  EXPECT_TRUE(shows("code:77"));
  player().refuse(PACKET_ERROR_CODE::ERROR_EXIT_ON_CG_TRANSCEND_SKILLCARD);
  pass(0.5);
  EXPECT_EQ(screen().GetState(), TRANSCEND);
}

struct KoreanCards : HoardersCards {
  KoreanCards() { language = "kr"; }
};

TEST_F(KoreanCards, FitTheirScreen) {
  openCards();
  // Only the first consonants of the syllables are typed, and the rocket must still come first.
  search("ㄹㅋ");
  picture("cards_korean");
  EXPECT_EQ(idAt(0), rocket);
  tap("btn_change_todaycard");
  picture("cards_change_korean");
  back();
  screen().SetState(SELL);
  tap("btn_view_option");
  tap(row(0));
  picture("cards_sale_korean");
}

TEST_F(CardScreen, EnchantsFromALevelOnWhicheverWayLeadsThere) {
  // Level 3 is below the 6 that the message names, so the tab stays shut and the state unchanged.
  global().ownRecords().OwnerInfo.exp = tables().UserLevelToExp(3);
  openCards();
  tap("btn_tab_enchant");
  EXPECT_TRUE(shows(text::of("level_lock_enchant", 6)));
  EXPECT_EQ(screen().GetState(), INVEN);
}

}  // namespace

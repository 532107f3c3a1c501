#include "app/holdings.h"
#include "app/privileges.h"
#include "app/web_data_manager.h"
#include "collection/cards/card_alert_args.h"
#include "collection/cards/deck_panel.h"
#include "collection/cards/item_ratings.h"
#include "collection/cards/test_cards.h"
#include "core/time_manager.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "net/messages/errors.h"
#include "net/messages/lobby_events.h"
#include "net/messages/membership.h"
#include "net/messages/owned_items.h"
#include "net/messages/skill_cards.h"
#include "testing/whole_start.h"
#include "tutorial/lessons/scene_acts.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using enum SKILL_STATE;
using SaveDeck = P_CG_EQUIP_USER_SKILLCARD_DECK;

constexpr int32_t rocket = 32, taxi = 22;  // the rocket is in no deck, the taxi in the first slot

struct CardScreen : PlayingCardScreen {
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

struct PreparedCards : CardScreen {
  PreparedCards() { startsByItself = false; }
};

TEST_F(HoardersCards, ACardFoundAmongThousandsIsDraggedIntoADeckAndPlayedWith) {
  tap("btn_inventory"), tap("btn_skillcard"), picture("cards_guide");
  for (int step = 0; step < 3; ++step) tapAt({640, 30});
  ASSERT_EQ(screen().SkillCardListCount(), 3000u);
  picture("cards_deck");

  tap("deck_2");
  EXPECT_TRUE(shows("You play with Deck 2."));
  search("ROCK");
  ASSERT_GT(screen().SkillCardListCount(), 50u);
  for (const cards::Card& card : screen()._lstSkillCard()) ASSERT_EQ(card->iteminfo_skill_ID(), rocket);
  drag(row(1), slot(0), 0.4), picture("cards_equipped");
  EXPECT_EQ(equippedIn(0), rocket);
  tap("deck_1");
  EXPECT_EQ(shownIn(0), taxi);
  tap("deck_2");
  EXPECT_EQ(shownIn(0), rocket);
  const cards::DeckSeqs built = cards::seqsOf(screen().panel<GUISkillEquip>().shown());

  tap("btn_back"), tap("btn_game_start"), tap("btn_03"), tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  waitFor("Rocket", 60), pass(12), picture("cards_in_the_match");
  EXPECT_EQ(player().decks.seq_list[player().decks.index], built);
}

TEST_F(CardScreen, ACardIsTappedIntoASlotOrLeftWhereItIs) {
  openCards(), search("rocket"), tap(row(0)), picture("cards_choosing");
  EXPECT_EQ(screen().GetState(), INVEN_EQUIP);
  back();
  EXPECT_EQ(screen().GetState(), INVEN);
  tap(row(0)), tapAt({900, 200});
  EXPECT_EQ(screen().GetState(), INVEN);
  EXPECT_TRUE(servers().heard<SaveDeck>().empty());

  tap(row(0)), tap(slot(4));
  EXPECT_TRUE(shows("6-star Rocket is in your deck."));
  EXPECT_EQ(equippedIn(4), rocket);
  tap(row(0)), tap(slot(5));
  EXPECT_TRUE(shows("in your deck already"));
  EXPECT_EQ(servers().heard<SaveDeck>().size(), 1u);

  tap(slot(4)), picture("cards_detail");
  EXPECT_EQ(popups(), 1);
}

TEST_F(CardScreen, SlotsAreSwappedAndTakeTheCardTheyAreDroppedOn) {
  openCards();
  const int32_t second = shownIn(1);
  drag(slot(0), slot(1));
  EXPECT_EQ(equippedIn(0), second);
  EXPECT_EQ(equippedIn(1), taxi);
  tap("btn_view_option"), picture("cards_simple"), search("rocket");
  drag(slot(2), row(0));
  EXPECT_EQ(equippedIn(2), rocket);
  dragBy(slot(2), {0, 300}), pass(1);
  EXPECT_TRUE(sees(slot(2)->find("texture")));
  tap("input/btn_close");
  EXPECT_EQ(screen().SkillCardListCount(), serversCards().size());
  search("volcano x");
  EXPECT_TRUE(shows("No card has that name."));
  type("search/input", "whirl"), drag(row(0), slot(8), 0.4);
  EXPECT_EQ(equippedIn(8), idAt(0));
}

TEST_F(PreparedCards, AnEmptyPresetBeginsAsACopyAndAGapStaysAGap) {
  player().decks.seq_list[1] = {};
  player().decks.seq_list[2][4] = 0;
  start(), openCards(), tap("deck_2");
  EXPECT_EQ(player().decks.seq_list[1], player().decks.seq_list[0]);
  EXPECT_TRUE(sees("deck_2/on"));
  tap("deck_3");
  EXPECT_EQ(shownIn(4), 0);
  search("rocket"), drag(row(0), slot(0), 0.4);
  EXPECT_EQ(equippedIn(4), rocket);
}

TEST_F(CardScreen, ALockedPresetSaysWhatOpensIt) {
  VIP_INFO belowEveryDeck;
  belowEveryDeck.grade = 0;
  const VIP_INFO* usual = std::exchange(global().curUserVipInfo, &belowEveryDeck);
  openCards(), tap("deck_3"), picture("cards_locked_preset");
  global().curUserVipInfo = usual;
  EXPECT_TRUE(shows("This deck opens at VIP"));
  EXPECT_EQ(player().decks.index, 0);
}

TEST_F(PreparedCards, ADeckWithTwinsKeepsThePlayerUntilItIsMended) {
  auto& equipped = player().equip.skillList.skillList;
  serversCards().push_back({.seq = player().nextSeq(), .iteminfo_skill_ID = taxi});
  equipped[5] = serversCards().back(), player().decks.seq_list[0][5] = equipped[5].seq;
  start(), openCards(), back();
  EXPECT_TRUE(shows("Replace it first."));
  search("rocket"), tap(row(0)), tap(slot(5)), back();
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(CardScreen, ADeckThatTheServerDoesNotTakeIsShownAsItWas) {
  openCards(), search("rocket");
  servers().refuse<SaveDeck>(PACKET_ERROR_CODE::ERROR_MAP_PRESET_EQUIP);
  drag(row(0), slot(0), 0.4), picture("cards_refused");
  EXPECT_EQ(shownIn(0), taxi);

  servers().restore(), servers().refuse<P_CG_EQUIP_USER_SKILLCARD>(PACKET_ERROR_CODE::ERROR_MAP_PRESET_EQUIP);
  drag(row(0), slot(0), 0.4);
  EXPECT_EQ(shownIn(0), taxi);
}

// The deck that is shown lacks a card which the server's has, so a tab sends it first.
TEST_F(CardScreen, ATabWaitsUntilTheServerHasTheDeck) {
  inventory().RemoveSkillCard(cards::equippedSeqs()[3]);
  openCards();
  servers().refuse<SaveDeck>(PACKET_ERROR_CODE::ERROR_MAP_PRESET_EQUIP);
  screen().openTab(SELL), pass(1);
  EXPECT_EQ(screen().GetState(), INVEN);

  servers().restore(), servers().delay<P_CG_EQUIP_USER_SKILLCARD>(2);
  screen().openTab(SELL), pass(1);
  EXPECT_EQ(screen().GetState(), PACKET_WAIT_FOR_MIX_BUTTON);
  EXPECT_TRUE(sees("Start_deck/label"));
  waitUntil([this] { return screen().GetState() == MIX_LIST; });
  EXPECT_EQ(equippedIn(3), 0);
}

TEST_F(CardScreen, EachTabListsItsOwnCardsAndHasItsOwnHeader) {
  openCards(), tap("btn_view_option");
  const size_t owned = screen().SkillCardListCount();
  for (const std::string tab : {"transcend", "imprint", "enchant"}) {
    SCOPED_TRACE(tab);
    search("o"), tap("btn_tab_" + tab), picture("cards_tab_" + tab);
    EXPECT_FALSE(screen()._guiSkillRight().isSearching());
    EXPECT_EQ(screen()._guiSkillRight().isSimpleView(), tab != "enchant");
    EXPECT_GT(screen().SkillCardListCount(), 0u);
    EXPECT_LT(screen().SkillCardListCount(), owned);
    EXPECT_EQ(bool(sees("add_imprint/btn_book")), tab == "imprint");
    if (tab == "imprint") continue;
    tap("btn_lock");
    EXPECT_FALSE(sees("LockMessage/label"));
    pass(3);
  }
  tap("btn_view_option"), picture("cards_no_simple_view");
  EXPECT_FALSE(screen()._guiSkillRight().isSimpleView());

  tap("btn_tab_mix"), scrollTo("pivot_skill_mix/ScrollView", "Sell imprints"), picture("cards_tab_mix");
  tap("Sell imprints"), picture("cards_print_sale");
  EXPECT_EQ(screen().GetState(), IMPRINT_SELL);
  back(), tap("btn_lock");
  EXPECT_EQ(screen().GetState(), INVEN_LOCK);
  EXPECT_EQ(screen().SkillCardListCount(), owned);
  back(), tap("btn_capture"), pass(1), picture("cards_shared");
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::SCREENSHOT));
}

TEST_F(CardScreen, TheGuideOfEachTabIsShownOnItsFirstVisit) {
  Saved<std::string>("SkillEquip").set("SkillEquip");
  go(SCENE_SKILL);
  for (const std::string tab : {"mix", "enchant", "transcend", "imprint", "edition_mix"}) {
    tap("btn_tab_" + tab), picture("cards_guide_" + tab);
    EXPECT_TRUE(the("Anchor/Guide").find("overlay")->active()) << tab;
    tapAt({640, 30});
    EXPECT_FALSE(the("Anchor/Guide").find("overlay")->active()) << tab;
  }
}

TEST_F(PreparedCards, WhoLacksGoldForAnEnchantComesBackToThatTab) {
  player().wallet.gold_value = 0;
  start(), openCards(), tap("btn_tab_enchant"), search("rocket"), tap(row(0));
  tap(the("pivot_enchant_inventory").inChildren<UIGridReuse>()->GetRowObjectByIndex(0));
  tap("btn_once_enchant"), picture("cards_no_gold"), back();
  for (const SKILL_STATE first : {ENCHANT, INVEN}) {
    go(SCENE_LOBBY), go(SCENE_SKILL);
    EXPECT_EQ(screen().GetState(), first);
  }
}

TEST_F(PreparedCards, ACardThatIsHeldElsewhereIsMarkedAndRefused) {
  const int64_t inRaid = player().nextSeq(), away = player().nextSeq();
  serversCards().push_back({.seq = inRaid, .iteminfo_skill_ID = rocket});
  serversCards().push_back({.seq = away, .iteminfo_skill_ID = rocket});
  serversCards().back().expeditionLock = true;
  start();
  global().UserGuildRaidEquipInfo.emplace_back().skillcardSeq[0] = inRaid;
  openCards(), search("rocket");
  const int last = static_cast<int>(screen().SkillCardListCount()) - 1;
  ASSERT_EQ(screen()._lstSkillCard()[last]->seq(), away);
  drag(row(last), slot(0), 0.4), picture("cards_held");
  EXPECT_TRUE(shows(text::of("s_error_expedition_lock")));
  EXPECT_EQ(shownIn(0), taxi);
  EXPECT_FALSE(sees("lock_guildraid"));

  screen().SetState(SELL), search("rocket");
  tap(row(static_cast<int>(screen().SkillCardListCount()) - 2)), picture("cards_held_sale");
  EXPECT_TRUE(shows(text::of("preset_alert_02")) && sees("lock_guildraid"));
  tap("btn_view_option"), pass(3), picture("cards_held_simple");
}

TEST_F(PreparedCards, TabsWithoutACardSaySo) {
  serversCards().clear();
  player().decks.seq_list = {}, player().equip.skillList.skillList = {};
  start(), openCards(), picture("cards_none"), tap("btn_tab_imprint"), picture("cards_none_to_imprint");
  EXPECT_TRUE(shows(text::of("s_not_exist_skillimprint")));
  screen().SetState(SELL), pass(0.2), picture("cards_none_to_sell");
  EXPECT_TRUE(sees("skill_sell_empty/label"));
}

// With an account of the platform, which is signed in again without a question after a lost connection.
struct CardsCutOff : CardScreen {
  CardsCutOff() { startsAsAWhole = true; }
  void SetUp() override { start(), downloadAndPlay(*this), comeToTheCards(); }
  void comeToTheCards() {
    reachTheLobby(*this);
    openCards();
  }
  void comeBack() { waitFor("The connection was lost", 20), tap("OK"), comeToTheCards(); }
};

TEST_F(CardsCutOff, NeitherTheDeckNorASaleIsLeftHalfDone) {
  servers().replace([this](servers::Player&, const SaveDeck&) { servers().cut(); });
  search("rocket"), drag(row(0), slot(0), 0.4), comeBack();
  EXPECT_EQ(shownIn(0), taxi);

  servers().replace([this](servers::Player&, const P_CG_SKILLCARD_SELL&) { servers().cut(); });
  screen().SetState(SELL), tap(row(0)), tap("btn_sell"), tap("btn_ok"), comeBack();
  EXPECT_EQ(screen().SkillCardListCount(), serversCards().size());
}

TEST_F(CardScreen, TheLockModeLocksAndEndsWithTheBackKey) {
  openCards(), tap("btn_lock");
  const cards::Card first = screen()._lstSkillCard()[0];
  tap(row(0)->find("lock/btns/btn_lock_on")), picture("cards_lock_mode");
  EXPECT_TRUE(first->isLock());
  EXPECT_FALSE(sees(row(0)->find("text")));
  tap("btn_view_option"), picture("cards_lock_simple"), tap(row(0)->find("lock/grid/btn_lock_off"));
  EXPECT_FALSE(first->isLock());
  back();
  EXPECT_EQ(screen().GetState(), INVEN);
  EXPECT_FALSE(sees("btn_lock_on"));
  tap("btn_view_option");
  EXPECT_TRUE(sees(row(0)->find("text")));
}

TEST_F(CardScreen, TheListIsSortedAndItsRoomExtended) {
  openCards(), tap("btn_Latest"), tap("btn_Latest");
  EXPECT_EQ(screen()._lstSkillCard()[0]->seq(), serversCards().back().seq);
  const int32_t room = player().inventoryCount.max_skillcard;
  tap("SKill_count/btn_extend"), tap("COMMON_POPUP_EXTEND_INVENTORY/btn_extend");
  EXPECT_EQ(textOf("SKill_count"), text::format("{0}/{1}", serversCards().size(), room + 25));
}

TEST_F(HoardersCards, ASwipeScrollsAndTheListKeepsItsPlaceWhenACardIsEquipped) {
  openCards(), search("rocket");
  const float list = static_cast<float>(engine::Screen::width()) * 0.75f;
  for (int swipes = 0; swipes < 4; ++swipes) swipe({list, 140}, {list, 440}, 0), pass(1);
  EXPECT_FALSE(row(0));
  const int shown = the("Anchor/pivot_right").inChildren<UIGridReuse>()->StartIndex() + 4;
  tap(row(shown)), tap(slot(0));
  EXPECT_EQ(player().equip.skillList.skillList[0].seq, screen()._lstSkillCard()[shown]->seq());
  EXPECT_FALSE(row(0));
}

TEST_F(CardScreen, TheTipAndTheCardsOfTheDayOpenAndClose) {
  openCards(), tap("btn_start_deck_desc"), picture("cards_tip"), tap("tab_addcard");
  EXPECT_TRUE(shows("The six cards"));
  back(), tap("btn_todaycard"), picture("cards_today");
  EXPECT_TRUE(shows("Toll Shield"));
  back();
  EXPECT_EQ(scene(), SCENE_SKILL);
}

TEST_F(CardScreen, TheEndOfTheHotTimeLeadsToTheLobby) {
  const int64_t now = ::now();
  WebDataManager::instance()._lstSkillMixHottime = {{.startDate = now - 3600, .endDate = now + 4}};
  openCards(), waitFor("hot time for mixing has ended"), tap("OK");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(CardScreen, AShortcutLeadsToTheDeck) {
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                          UIDefine::DIRECT_MOVE_TYPE::SKILLCARD_EQUIP);
  waitFor("Starting hand"), pass(1);
  EXPECT_FALSE(DirectMoveManager::Instance().HasWork());
}

TEST_F(CardScreen, AnEnchantChangesTheCardAndUsesUpItsMaterials) {
  P_GC_ENCHANT_SKILL reply;
  reply.walletInfo = player().wallet;
  reply.userItemInfo = serversCards().back();
  reply.userItemInfo.enchant_exp = 30;
  const OtherItem& material =
      *inventory().GetOtherItemList(Define::ITEM_TYPE::ITEM_TYPE_SKILLENCHANT_MATERIAL).at(0);
  reply.userItemOther[0] = material;
  reply.userItemOther[0].value = 0;
  player().send(reply), pass(0.2);
  EXPECT_EQ(inventory().GetSkillCard(reply.userItemInfo.seq)->enchant_exp(), 30);
  EXPECT_EQ(inventory().GetOtherItem(reply.userItemOther[0].seq), nullptr);
}

TEST_F(CardScreen, ALessonMayPlayAWholeEnchantWithoutTheServer) {
  const auto act = [this](std::vector<std::string> args) {
    TutorialPhase phase;
    phase.type = TUTORIAL_PHASE_TYPE::CUSTOM;
    for (std::string& one : args) phase._argList.push_back(std::move(one));
    SceneActs::of(SCENE_SKILL)->act(phase), pass(1);
  };
  const int64_t gold = player().wallet.gold_value;
  openCards();
  act({"CLIENT_SKILL_GACHA_1EA", "1"}), pass(3), picture("lesson_draw");
  EXPECT_EQ(popups(), 1);
  for (int closed = 0; closed < 5 && popups() > 0; ++closed) back(), pass(1);
  screen().SetState(ENCHANT), pass(1);
  act({"CLIENT_SKILL_SORT"}), act({"CLIENT_ONLY_DISPLAY_DUMMY_CARD", "1"}), tap(row(0));
  act({"CLIENT_ADD_OTHER_ITEM", "30", "1", "5"}), act({"CLIENT_INIT_ENCHANT_MATERIAL", "1"});
  picture("lesson_enchant");
  act({"CLIENT_SHOW_ENCHANT_RESULT", "1"}), pass(2), picture("lesson_enchanted");
  for (int closed = 0; closed < 5 && popups() > 0; ++closed) back(), pass(1);
  act({"CLIENT_ADD_OTHER_ITEM", "31", "1", "1"}), act({"CLIENT_REFRESH_TICKET"});
  act({"CLIENT_SHOW_CHANGE_ABILITY", "2", "1"}), pass(1), picture("lesson_changed");
  EXPECT_EQ(global().WalletInfo.gold_value, gold);
}

TEST_F(CardScreen, TwoErrorsOfTheTabsAreTheScreensOwn) {
  openCards();
  player().refuse(PACKET_ERROR_CODE::ERROR_USE_MISSION_COMPLETE_ITEM), pass(0.5);
  EXPECT_TRUE(shows("code:77"));
  player().refuse(PACKET_ERROR_CODE::ERROR_EXIT_ON_CG_TRANSCEND_SKILLCARD), pass(0.5);
  EXPECT_EQ(screen().GetState(), TRANSCEND);
}

// --- selling

struct CardSale : HoardersCards {
  int64_t chooseForSale(int count) {
    openCards(), screen().SetState(SELL), tap("btn_view_option");
    int64_t price = 0;
    for (int i = 0; i < count; ++i) {
      price += screen()._lstSkillCard()[0]->skillCardInfo()->sellRewardInfo.itemValue;
      tap(row(0));
    }
    return price;
  }
};

TEST_F(CardSale, ManyCardsGoInBatchesOfTenAndAreToldOnce) {
  const int64_t gold = player().wallet.gold_value, price = chooseForSale(12);
  picture("cards_sale");
  tap("btn_sell"), tap("btn_ok"), waitFor("Sold!"), picture("cards_sold");
  EXPECT_TRUE(shows(text::format("{0:N0}", price)));
  EXPECT_EQ(servers().heard<P_CG_SKILLCARD_SELL>().size(), 2u);
  EXPECT_EQ(global().WalletInfo.gold_value, gold + price);
  EXPECT_EQ(inventory()._skillCardList.size(), 2988u);
  tap("btn_sell");
  EXPECT_TRUE(shows("Choose the cards to sell first."));
}

TEST_F(CardSale, ASaleThatFailsKeepsItsCards) {
  chooseForSale(2);
  const size_t listed = screen().SkillCardListCount();
  tap(engine::Ref(the("SKILL_UI_SELL").inChildren<ITEM_skillcard_simple_list>()->object()));
  EXPECT_EQ(screen().SkillCardListCount(), listed + 1);

  servers().replace([](servers::Player& player, const P_CG_SKILLCARD_SELL&) {
    P_GC_SKILLCARD_SELL nothing;
    nothing.walletInfo = player.wallet;
    player.send(nothing);
  });
  tap("btn_sell"), tap("btn_ok"), pass(1);
  EXPECT_EQ(servers().heard<P_CG_SKILLCARD_SELL>().size(), 1u);
  EXPECT_TRUE(shows("could not be sold"));
  pass(4), servers().restore(),
      servers().refuse<P_CG_SKILLCARD_SELL>(PACKET_ERROR_CODE::ERROR_SKILLCARD_SELL);
  tap("btn_sell"), tap("btn_ok"), picture("cards_sale_refused");
  EXPECT_TRUE(shows("could not be sold"));
  EXPECT_EQ(screen().SkillCardListCount(), listed + 1);
  EXPECT_EQ(inventory()._skillCardList.size(), 3000u);
}

// --- the subscription

TEST_F(HoardersCards, ASubscriberChoosesTheCardOfTheDay) {
  const auto candidate = [this](int index) {
    return the("skillcard_list").inChildren<UIGridReuse>()->GetRowObjectByIndex(index);
  };
  const auto inForce = [this] { return engine::Ref(the("skillcard_grid/card_1").child(0)); };
  openCards(), tap("btn_change_todaycard"), tap(candidate(0)), picture("cards_change");
  tap(inForce()), picture("cards_changed");
  EXPECT_EQ(player().privilege.subscribe_skillEquipID, rocket);
  back(), search("rocket"), tap(row(0));
  EXPECT_TRUE(shows("Your subscription card is of this kind."));

  tap("btn_change_todaycard"), tap("btn_Reset");
  EXPECT_FALSE(sees("btn_Reset"));
  drag(candidate(1), inForce(), 0.4);
  EXPECT_EQ(privilegeInfo().subscribe_skillEquipID, 31);
  tap("skillcard_list/btn_Search"), type("skillcard_list/search/input", "toll"), tap(candidate(0));
  EXPECT_TRUE(shows("in one of your decks"));

  privilegeInfo().subscribe_limitTime = now() + 2;
  waitFor("Your card subscription has ended."), pass(2);
  EXPECT_TRUE(sees("btn_todaycard"));
  type("search/input", "jackpot"), tap(row(0)), tap("btn_ok");
  EXPECT_EQ(player().privilege.subscribe_skillEquipID, -1);
}

TEST_F(HoardersCards, ASubscriptionIsExtendedOnlyInItsLastDays) {
  const_cast<ITEM_SKILLCARD*>(tables()._itemSkillCardMap.find(rocket))->season = 99'999;
  openCards(), tap("btn_change_todaycard");
  EXPECT_FALSE(sees("TimeInfo/btn_extend"));
  tap(the("skillcard_list").inChildren<UIGridReuse>()->GetRowObjectByIndex(0)), picture("cards_subscribed");
  EXPECT_TRUE(shows("Your subscription lasts"));
  privilegeInfo().subscribe_limitTime = now() + 7200;
  pass(1.5), picture("cards_last_hours"), tap("TimeInfo/btn_extend");
  EXPECT_TRUE(shows(text::of("skill_subscribe_extend_req")));
  tap("btn_ok"), pass(1), picture("cards_extend");
}

// --- results and choices

TEST_F(CardScreen, TheEnchantsReelStopsBeforeItCanBeClosed) {
  const cards::Card card = inventory()._skillCardList.back();
  USER_ITEM_SKILL after = card->UserItemSkill();
  after.enchantAbilityID = 1;
  int refreshed = 0;
  open({.popupType = PopupType::SKILLCARD_ENCHANT_COMPLETE,
        .arg = SkillEnchantResultArg{after, card, "Higher tolls", "Your tolls are 5% higher."},
        .okAction = [&] { ++refreshed; }});
  back(), picture("cards_reel");
  EXPECT_EQ(popups(), 1);
  waitFor("New ability!"), pass(0.3), picture("cards_new_ability"), tap("btn_ok");
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(refreshed, 2);
  EXPECT_EQ(card->enchant_ability_id(), 1);

  after.nameTagID = 1;
  open({.popupType = PopupType::COMPLETE_POPUP_SKILLCARD_RANKER_NAME,
        .arg = SkillEditionResultArg{after},
        .okAction = [&] { ++refreshed; }});
  picture("cards_edition"), tap("btn_close");
  EXPECT_EQ(refreshed, 3);
}

TEST_F(CardScreen, TheLastCardTappedIsTransformed) {
  servers().replace([](servers::Player& player, const P_CG_REWARD_TRANSFORM_SKILL& request) {
    P_GC_REWARD_TRANSFORM_SKILL reply;
    reply.userIteminfo = {.seq = request.itemSeq, .iteminfo_skill_ID = rocket};
    player.send(reply);
  });
  const cards::Cards offered(inventory()._skillCardList.begin(), inventory()._skillCardList.begin() + 6);
  bool isClosed = false;
  open({.popupType = PopupType::COMPLETE_POPUP_SELECT_SKILLCARD,
        .arg = SelectSkillCardArg{7, offered, [&] { isClosed = true; }}});
  tap("btn_ok");
  EXPECT_TRUE(shows("Choose the card to transform first."));
  const auto grid = the("COMPLETE_POPUP_SELECT_SKILLCARD").inChildren<UIGridReuse>();
  tap(grid->GetRowObjectByIndex(2)), tap(grid->GetRowObjectByIndex(0)), pass(2), picture("cards_select");
  tap("btn_ok"), tap("COMMON_POPUP_RESIZE_YES_NO/btn_ok");
  EXPECT_TRUE(isClosed);
  EXPECT_EQ(inventory().GetSkillCard(offered[0]->seq())->iteminfo_skill_ID(), rocket);
}

TEST_F(CardScreen, ARatingWithRewardTellsTheGameServerEvenWhenItFails) {
  const std::string path = "/misc/MiscSkillCardRatingAndReward";
  servers().replace([](servers::Player&, const P_CG_SCORING_SKILL_CARD&) {});
  servers().replace(path, [](const servers::WebRequest&) {
    return servers::success({{"skillcardRatingItem", {{"typeSeason", "9:1"}, {"rating", 4.5}}}});
  });
  float rating = 0;
  WebNetworkMgr::SendMiscSkillCardRatingAndReward(
      [&](const auto& reply) { rating = reply ? reply->item.rating : 0; }, "9:1", 3.5f, false);
  pass(1);
  EXPECT_EQ(rating, 4.5f);
  EXPECT_EQ(servers().heard(path).at(0).text("userRating"), "3.5");
  EXPECT_EQ(servers().heard(path).at(0).number("userKey"), player().id);

  servers().replace(path, [](const servers::WebRequest&) { return servers::WebReply{.status = 500}; });
  WebNetworkMgr::SendMiscSkillCardRatingAndReward({}, "9:1", 1, false), pass(1);
  EXPECT_EQ(servers().heard<P_CG_SCORING_SKILL_CARD>().size(), 2u);
}

TEST_F(CardScreen, RatingsOfEquipmentComeAsAListAndAsAnAverage) {
  const std::string own = "/misc/MiscGoodsRatingUserPointList", average = "/misc/MiscGoodsRatingAveragePoint";
  servers().replace(own, [](const servers::WebRequest&) {
    return servers::success(
        {{"lstGoodsRatingItem", {{{"goodsType", 3}, {"rating", 2}}, {{"goodsType", 5}, {"rating", 1.5}}}}});
  });
  servers().replace(average, [](const servers::WebRequest& request) {
    return servers::success(
        {{"goodsRatingItem", {{"goodsType", request.number("goodsType")}, {"rating", 4}}}});
  });
  std::vector<GoodsRatingItem> listed;
  GoodsRatingItem mean;
  WebNetworkMgr::SendMiscGoodsRatingUserPointList(
      [&](const auto& reply) { listed = reply ? reply->lstItem : listed; }, false);
  WebNetworkMgr::SendMiscGoodsRatingAveragePoint(
      [&](const auto& reply) { mean = reply ? reply->item : mean; }, 7, false);
  pass(1);
  ASSERT_EQ(listed.size(), 2u);
  EXPECT_EQ(std::pair(listed[1].goodsType, listed[1].rating), std::pair(5, 1.5f));
  EXPECT_EQ(std::pair(mean.goodsType, mean.rating), std::pair(7, 4.f));
}

struct KoreanCards : HoardersCards {
  KoreanCards() { language = "kr"; }
};

TEST_F(KoreanCards, FitTheirScreen) {
  openCards(), search("ㄹㅋ"), picture("cards_korean");
  EXPECT_EQ(idAt(0), rocket);
  tap("btn_change_todaycard"), picture("cards_change_korean"), back();
  screen().SetState(SELL), tap("btn_view_option"), tap(row(0)), picture("cards_sale_korean");
}

}  // namespace

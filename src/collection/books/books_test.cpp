/*
 * Plays through the books of equipment, cards, characters and imprints as a player would: opens a
 * popup, taps, types and checks what is then in sight. A test that needs other data changes the
 * server's belongings before `start()`, or the loaded tables and the inventory after it, and does
 * so before opening what should show it. Random walks at the end look for flaws without a fixed
 * path.
 */
#include "app/game_global.h"
#include "collection/books/book_args.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_event.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_imprint.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "items/info/character_book_arg.h"
#include "items/owned/book_rules.h"
#include "items/owned/inventory.h"
#include "platform/desktop/back_end.h"
#include "servers/trade.h"
#include "testing/random_player.h"
#include "text/string_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/texture_manager.h"
#include "ui/ui_grid_reuse.h"

namespace {

// The game doesn't start on its own here, so that a test can take things from `owned()` first;
// each test calls `start()` once its belongings are ready.
struct Books : Playing {
  Books() { startsByItself = false; }

  servers::Belongings& owned() { return player().state<servers::Belongings>(); }
};

TEST_F(Books, OfEquipmentVeilsWhatIsMissingUntilItIsOwned) {
  constexpr int32_t horseshoe = 5, oldCompass = 3, lentCompass = 103;
  // Both the horseshoe and the old compass are taken away, which leaves 22 of the 24 kinds. The
  // lent compass added below has another id and makes up for neither, so the count rises only when
  // the horseshoe comes.
  std::erase_if(owned().goods, [](const USER_ITEM_GOODS& goods) {
    return goods.iteminfo_ID == horseshoe || goods.iteminfo_ID == oldCompass;
  });
  owned().goods.push_back({.seq = 987653, .iteminfo_ID = lentCompass, .grade = 1});
  start();
  go(SCENE_GOODS);
  open(PopupType::GOODS_BOOK);
  tap("btn_tab/btn_Latest");
  picture("goods_book");
  EXPECT_TRUE(sees({"black_cover", "@goods_horseshoe"}));
  EXPECT_EQ(textOf("count/Label"), "22 / 24");
  back();
  inventory().AddOrUpdateGoods({.seq = 987654, .iteminfo_ID = horseshoe, .trialtime = -1}, true);
  open(PopupType::GOODS_BOOK);
  tap("btn_tab/btn_Latest");
  EXPECT_FALSE(the({"GOODS_POPUP_BOOK_LIST", "@goods_horseshoe"}).find("black_cover")->active());
  EXPECT_EQ(textOf("count/Label"), "23 / 24") << "what is only lent for a term does not count";
}

TEST_F(Books, OfEquipmentTellsMoreOfAKindNamesTheWeeksWinnersAndSearches) {
  start();
  go(SCENE_GOODS);
  open(PopupType::GOODS_BOOK);
  tap("btn_tab/btn_Latest");
  tap("btn_left");
  picture("goods_book_last_page");
  // Each worn piece gets a seq of its own, 1, 2, 3 and so on, before a piece is opened, so that
  // the check for a missing equip mark is made against worn pieces with distinct numbers.
  for (int64_t seq = 0; USER_ITEM_GOODS & worn : global().ownRecords().EquipInfo.goodsList.goodsList)
    worn.seq = ++seq;
  tap("@goods_treasure_map");
  picture("goods_detail");
  EXPECT_EQ(textOf("des/lb_name"), text::of("goods_treasure_map"));
  EXPECT_FALSE(sees("ITEM_GOODS_SMALL/equip")) << "the book's pieces are not the player's";
  back();
  tap("btn_tab/btn_Sort");
  picture("goods_by_wins");
  tap({"GOODS_POPUP_BOOK_LIST", "1"});
  picture("goods_of_the_week");
  EXPECT_TRUE(shows("@book_week_best"));
  back();
  tap("btn_Search");
  type("search/input", "coin");
  pass(1);
  EXPECT_TRUE(shows("@goods_lucky_coin"));
  // A search changes both numbers: the count is of the entries found, here one that is owned, and
  // not of the whole book.
  EXPECT_EQ(textOf("count/Label"), "1 / 1");
  picture("goods_search");
  EXPECT_FALSE(shows("@search_finds_nothing"));
  type("search/input", "coin x");
  waitFor("@search_finds_nothing");
  picture("goods_search_nothing");
}

TEST_F(Books, OfCardsShowsASeasonAndSearchesAll) {
  // Without card 40, one of the nine entries of the season that opens first is not owned, which
  // makes 8 of 9.
  std::erase_if(owned().skillCards, [](const USER_ITEM_SKILL& card) { return card.iteminfo_skill_ID == 40; });
  start();
  go(SCENE_SKILL);
  open(PopupType::SKILL_BOOK);
  picture("card_book");
  EXPECT_EQ(textOf("count/Label"), "8 / 9");
  tap("@card_gold_rain");
  picture("card_detail_transform");
  EXPECT_TRUE(sees("Transform_detail/Transform/skillcard_grid/IMG_SKILL"));
  EXPECT_FALSE(sees("Transform_detail/btn_detail")) << "both forms are in sight";
  back();
  tap("btn_tab_Edition");
  picture("card_detail");
  back();
  tap("bt_season");
  picture("card_seasons");
  tap("@skillcard_season_book_display_1");
  // The arrows are active only with more than one page, so this tells that season 1 needs at least
  // two.
  EXPECT_TRUE(sees("btn_right"));
  picture("card_book_1");
  tap("btn_Search");
  type("search/input", "pa");
  pass(1);
  picture("card_search");
  // Season 1 is still the chosen one, yet the name of season 2 appears: a search runs over all
  // seasons, and each card found carries the name of its own.
  EXPECT_TRUE(shows("@skillcard_season_book_display_2"));
}

TEST_F(Books, OfCardsHasRoomForManySeasons) {
  allowFlaw("skillcard_season_book_display_");  // most of the fifteen seasons have no name
  start();
  int32_t count = 0;
  // The seasons go round from 1 to 15: the first row gets 1 + 1 % 15 = 2, the fourteenth 15 and
  // the fifteenth 1. The menu then needs three columns of five.
  for (const SkillCardBookInfo& row : tables()._skillCardBookInfoList)
    edit(row).season = std::to_string(1 + ++count % 15);
  go(SCENE_SKILL);
  open(PopupType::SKILL_BOOK);
  tap("bt_season");
  picture("card_many_seasons");
  tap("grid_season/grid/1");
  EXPECT_FALSE(sees("grid_season/grid/1"));
}

TEST_F(Books, LeadToFilmsAndReviews) {
  start();
  const auto film = [](auto& rows) {
    for (const auto& row : rows) edit(row).web_desc_param = "https://example.org/m";
  };
  film(tables()._skillCardBookInfoList);
  film(tables()._goodsBookInfoList);
  film(tables()._characterBookInfoList);
  for (const SkillCardBookInfo& row : tables()._skillCardBookInfoList)
    edit(row).desc_link_index = "https://example.org/r";
  // Static, so that the handler needs no capture and still finds it if called after the test has
  // ended. It is emptied because a repeated run in the same process would begin with the old
  // addresses.
  static std::vector<std::string> pages;
  pages.clear();
  desktop::useBrowser([](const std::string& address) {
    pages.push_back(address);
    return true;
  });
  desktop::replace("CommonPlugin.ShowWebviewByUI", desktop::success());
  desktop::recordCalls();
  const auto lastFilm = [] { return desktop::heard("CommonPlugin.ShowWebviewByUI").back().text(1); };

  go(SCENE_SKILL);
  open(PopupType::SKILL_BOOK);
  tap("@card_volcano");
  picture("card_detail_links");
  tap("btn_review");
  tap("btn_movie_guide");
  pass(1);
  // The review is the only address here: the films go through the plugin call, not the browser.
  EXPECT_EQ(pages, std::vector<std::string>{"https://example.org/r"});
  EXPECT_EQ(lastFilm(), "https://example.org/m/en/skill_s2_936_en.mp4");
  back();
  back();
  go(SCENE_GOODS);
  open(PopupType::GOODS_BOOK);
  tap("@goods_crown");
  picture("goods_detail_film");
  tap("btn_movie_guide");
  pass(1);
  EXPECT_EQ(lastFilm(), "https://example.org/m/en/goods_23_en.mp4");
  back();
  back();
  go(SCENE_CHARACTER);
  open(PopupType::CHARACTER_BOOK);
  tap("@character_fox");
  picture("character_card_film");
  tap("btn_movie_guide");
  pass(1);
  EXPECT_EQ(lastFilm(), "https://example.org/m/en/char_1_en.mp4");
}

TEST_F(Books, OfCharactersLeadsToTheirCards) {
  start();
  go(SCENE_CHARACTER);
  open(PopupType::CHARACTER_BOOK);
  picture("character_book");
  tap("@character_fox");
  picture("book_character_card");
  EXPECT_EQ(textOf("character_info/name"), text::of("character_fox"));
  tap("btn_ability");
  picture("character_abilities");
  tap("btn_right");
  back();
  back();
  const auto evolved = Character::Create({.seq = -1, .iteminfo_char_ID = 2, .grade = 5});
  open({.popupType = PopupType::CHARACTER_BOOK_INFO,
        .arg = CharacterBookCardArg{.character = evolved, .IsShowCurrentGrade = true}});
  picture("character_with_hidden_card");
  tap("hidden card/PI_SKILL");
  EXPECT_TRUE(shows("@_s_hidden_card_not_use"));
  tap("ico_info");
  picture("hidden_card_info");
  back();
  back();
  EXPECT_EQ(popups(), 0);
}

// Asks for two characters, each with its own grade shown and without. The name must be that of the
// id asked for in all four cases, and `frame_high_grade` must be there exactly when
// `IsShowCurrentGrade` is false.
TEST_F(Books, ACharactersCardShowsWhoWasAskedFor) {
  start();
  constexpr int32_t fox = 1, foxCaptain = 2;
  const struct {
    int32_t id;
    bool isOwnGrade;
    const char* name;
  } cases[] = {{fox, true, "Fox"},
               {fox, false, "Fox"},
               {foxCaptain, true, "Fox Captain"},
               {foxCaptain, false, "Fox Captain"}};
  for (const auto& [id, isOwnGrade, name] : cases) {
    const auto asked = Character::Create({.seq = -1, .iteminfo_char_ID = id, .grade = 3});
    open({.popupType = PopupType::CHARACTER_BOOK_INFO,
          .arg = CharacterBookCardArg{.character = asked, .IsShowCurrentGrade = isOwnGrade}});
    EXPECT_EQ(textOf("character_info/name"), name);
    EXPECT_EQ(bool(sees("frame_high_grade")), !isOwnGrade) << name;
    back();
  }
}

TEST_F(Books, OfCharactersHasACardForEachLineOfEvolution) {
  start();
  go(SCENE_CHARACTER);
  open(PopupType::CHARACTER_BOOK);
  const auto& rows = tables()._characterBookInfoList;
  for (const CharacterBookInfo& row : rows) {
    const int32_t first = util::GetCharacterGroup(row.iteminfo_id);
    const std::string name = strings().GetItemTypeString(Define::ITEM_TYPE::ITEM_TYPE_CHARACTER, first);
    EXPECT_TRUE(shows(name) || sees(name)) << row.iteminfo_id;
    // Compares each row with every other in both directions: two rows share a `group` exactly when
    // the rule puts their characters into the same one. A line that is split, or a group that
    // joins two lines, fails here.
    for (const CharacterBookInfo& other : rows)
      EXPECT_EQ(row.group == other.group, first == util::GetCharacterGroup(other.iteminfo_id))
          << row.iteminfo_id << " and " << other.iteminfo_id;
  }
}

TEST_F(Books, ACharactersAbilitiesAreThoseOfItsStats) {
  start();
  go(SCENE_CHARACTER);
  auto& first = edit(tables()._characterStatsMap.find(1)[0]);
  // An ability that doesn't change the stats.
  first.abilityType = Define::ABILITY_TYPE::ABILITY_REACTIVE_CHAR_SKILL;
  open(PopupType::CHARACTER_BOOK);
  tap("@character_fox");
  tap("btn_ability");
  EXPECT_EQ(the("CHARACTER_POPUP_BOOK_INFO/ScrollView").inChildren<UIGridReuse>()->TotalListCount, 3);
}

TEST_F(Books, ACharacterThatTheyDontKnowHasNoCard) {
  start();
  go(SCENE_CHARACTER);
  bool isClosed = false;
  // The popup has no card to show for character 101 and has to close by itself. It must still call
  // `okAction`, or a caller that goes on only from there would wait forever.
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::CHARACTER_BOOK_INFO,
       .arg = CharacterBookCardArg{.character = Character::Create({.seq = -1, .iteminfo_char_ID = 101})},
       .okAction = [&] { isClosed = true; }});
  pass(1);
  EXPECT_EQ(popups(), 0);
  EXPECT_TRUE(isClosed) << "whoever asked for it waits";
}

TEST_F(Books, OfCharactersUnveilsALineOnceOneOfItIsOwned) {
  // Both have to go, since owning either of the two would lift the veil. Later only 6 comes back,
  // and that must be enough for the whole line.
  std::erase_if(owned().characters, [](const USER_ITEM_CHARACTER& one) {
    return one.iteminfo_char_ID == 5 || one.iteminfo_char_ID == 6;
  });
  start();
  go(SCENE_CHARACTER);
  open(PopupType::CHARACTER_BOOK);
  picture("character_book_veiled");
  EXPECT_TRUE(sees({"black_cover", "@character_penguin"}));
  back();
  inventory().AddCharacter({.seq = 987654, .iteminfo_char_ID = 6}, false);
  open(PopupType::CHARACTER_BOOK);
  EXPECT_FALSE(sees({"black_cover", "@character_penguin"}));
}

TEST_F(Books, OfCardsShowsWhatASeasonsDrawCanGive) {
  constexpr int32_t missing = 1, last = 2;
  std::erase_if(owned().skillCards, [](const auto& card) { return card.iteminfo_skill_ID == missing; });
  start();
  go(SCENE_SKILL);
  // Each card of season 1 with an id above 2 joins the list of those left out, so that cards 1 and
  // 2 remain for the draw. The player lacks card 1, which tests that the page of a draw doesn't
  // ask what is owned.
  const auto& leftOut = *tables()._ticketDetailSkillGachaList.find(1)->lstSeasonBanList;
  for (const ITEM_SKILLCARD& card : tables()._itemSkillCardMap)
    if (card.season == 1 && card.id > last) edit(leftOut).push_back(card.id);
  open({.popupType = PopupType::SKILL_BOOK,
        .arg = SkillCardBookArg{._CurrentSeason = "1", ._skillGacha = true}});
  picture("card_book_of_a_draw");
  EXPECT_FALSE(sees("count/Label"));
  EXPECT_FALSE(sees("bt_season"));
  const auto showsCard = [this](int32_t id) {
    return bool(shows(strings().GetItemTypeString(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, id)));
  };
  EXPECT_TRUE(showsCard(missing) && showsCard(last));
  EXPECT_FALSE(showsCard(last + 1));
  EXPECT_FALSE(sees("black_cover")) << "a card that the player lacks can be drawn like the others";
  tap("btn_Search");
  type("search/input", "pa");
  pass(1);
  EXPECT_FALSE(shows("@skillcard_season_book_display_2")) << "a search stays with the draw";
}

TEST_F(Books, ACharactersCardShowsItsEventUntilThatEnds) {
  start();
  go(SCENE_CHARACTER);
  // The event runs from 10 before now to 100 after, so it is on when the card opens. Moving the
  // clock by 100 reaches `end_time` while the card stays open, and the card has to drop the skill
  // by itself.
  auto& event = edit(tables()._lstCharacterStatBuffInfoMap[0]);
  const int64_t now = ::now();
  event.id = 1;
  event.grade = 10;
  event.charSpecialAbilityId = 2;
  event.start_time = now - 10;
  event.end_time = now + 100;
  open(PopupType::CHARACTER_BOOK);
  tap("@character_fox");
  picture("character_card_event");
  EXPECT_TRUE(sees("new_char_event_skill/skill"));
  TimeManager::AddTestAddTime(100);
  pass(1.1);
  EXPECT_FALSE(sees("new_char_event_skill/skill"));
}

TEST_F(Books, OfImprintsTellsWhatAMaterialDoes) {
  start();
  go(SCENE_GOODS);
  open({.popupType = PopupType::IMPRINT_BOOK, .arg = ImprintType::Goods});
  picture("imprint_book");
  tap("@imprint_crown");
  picture("book_imprint_tooltip");
  EXPECT_TRUE(shows("@imprint_crown_desc"));
  back();
  tap("btn_tab/btn_All");
  picture("imprint_book_all");
  EXPECT_EQ(textOf("count/Label"), "6 / 6");
}

TEST_F(Books, OfImprintsCountsThoseThatAreOwnedAndReturnsFromASearchToItsTab) {
  start();
  go(SCENE_SKILL);
  const OtherItem* storm = inventory().GetOtherItem(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD_IMPRINT, 12);
  ASSERT_TRUE(storm);
  // The inventory hands out a read-only item, so a changed copy is given back to it. An imprint
  // with the value 0 counts as not owned, which gives 1 of 2.
  USER_ITEM_OTHER used = *storm;
  used.value = 0;
  inventory().UpdateOtherItem(used);
  open({.popupType = PopupType::IMPRINT_BOOK, .arg = ImprintType::SkillCard});
  picture("imprint_book_cards");
  EXPECT_EQ(textOf("count/Label"), "1 / 2");
  // A tab is chosen on purpose before the search, so that the last check can tell whether the book
  // remembered it.
  tap("btn_tab/btn_Advanced");
  tap("btn_Search");
  type("search/input", "o");
  pass(1);
  picture("imprint_search");
  tap("search/input/btn_close");
  pass(1);
  EXPECT_TRUE(sees("btn_Advanced/on")) << "back at the tab where the search began";
}

TEST_F(Books, HelpWithAPictureFromTheImageHost) {
  start();
  TextureManager::s3Address() = servers().address() + "/images/";
  // Answers only for the picture in the folder of the language and gives 404 for others, so a
  // wrong address can't pass. The picture is 3 pixels wide, and the check of the width below tells
  // that this one is shown.
  servers().replace("/images/*", [](const servers::WebRequest& request) {
    if (!request.path.ends_with("/en/help.png")) return servers::WebReply{.status = 404};
    const auto png = engine::Picture{3, 1, std::vector<uint32_t>(3, 0xFF80C0FF)}.encodePng();
    return servers::WebReply{.body = {png.begin(), png.end()}};
  });
  open({.popupType = PopupType::ITEM_WEB_HELP, .arg = std::string("help.png")});
  pass(1);
  picture("book_help");
  const auto shown = the("Anchor/img").get<widget::Texture>()->texture();
  ASSERT_TRUE(shown);
  EXPECT_EQ(shown->width(), 3);
  back();
  EXPECT_EQ(popups(), 0);
}

// An account of another kind, with the game in Korean. `startsByItself` is left alone here, so the
// test goes to a scene without calling `start()`.
struct HoardersBooks : Playing {
  HoardersBooks() {
    account = servers::AccountKind::hoarder;
    language = "kr";
  }
};

TEST_F(HoardersBooks, OpenInKorean) {
  go(SCENE_GOODS);
  open(PopupType::GOODS_BOOK);
  tap("btn_right");
  tap("btn_Search");
  // A single consonant is typed, as it stands in the field while a Korean syllable is still being
  // written.
  type("search/input", "ㅁ");
  pass(1);
  picture("goods_search_kr");
  back();
  go(SCENE_SKILL);
  open(PopupType::SKILL_BOOK);
  tap("bt_season");
  picture("card_seasons_kr");
  tap("grid_season/grid/1");
  tap("btn_right");
  picture("card_book_kr");
  back();
  open({.popupType = PopupType::IMPRINT_BOOK, .arg = ImprintType::SkillCard});
  tap("btn_tab/btn_All");
  picture("imprints_kr");
  back();
  go(SCENE_CHARACTER);
  open(PopupType::CHARACTER_BOOK);
  tap("@character_fox");
  picture("character_card_kr");
  tap("btn_ability");
  picture("character_abilities_kr");
  back();
  back();
  go(SCENE_COLLECT);
  picture("collections_kr");
  while (!canTap("@goods_golden_egg")) tap("Guide/guide/bg");
  // The guide has been tapped away by now, in as many taps as it took to reach the egg.
  tap("@goods_golden_egg");
  picture("collection_kr");
}

struct AWalkThroughTheBooks : RandomPlayer {};

// Each walk begins with a fresh start, because a walk may end with a lost connection.
TEST_F(AWalkThroughTheBooks, FromTheCollectionsFindsNoFlaw) {
  go(SCENE_COLLECT);
  playAtRandom(5, 120);
}
TEST_F(AWalkThroughTheBooks, FromTheCardsFindsNoFlaw) {
  go(SCENE_SKILL);
  open(PopupType::SKILL_BOOK);
  playAtRandom(6, 120);
}
TEST_F(AWalkThroughTheBooks, FromTheCharactersFindsNoFlaw) {
  go(SCENE_CHARACTER);
  open(PopupType::CHARACTER_BOOK);
  playAtRandom(7, 120);
}

}  // namespace

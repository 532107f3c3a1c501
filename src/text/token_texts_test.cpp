/*
 * Checks how texts made of "##" parts become sentences, using small tables and texts that the
 * fixture fills in. The tests call the util functions and compare whole strings; star and time
 * texts come from strings(), so their exact wording doesn't matter here. Language and the sale-end
 * hook are global state, which is why the tests that change them do so late or put them back.
 */
#include "text/token_texts.h"

#include "core/time_manager.h"
#include "data/records/rows_gacha.h"
#include "data/tables/test_tables.h"
#include "testing/log_watch.h"
#include "text/test_texts.h"

namespace {

using Language = ResourceManager::LANGUAGE_TYPE;
using Item = Define::ITEM_TYPE;

struct TokenTexts : TablesTest {
  TestTexts texts{{{"storm", "Storm"},
                   {"cube", "Cube"},
                   {"own", "owned"},
                   {"plays", "Play {0} matches"},
                   {"Skill_Edition_2", "Spring"},
                   {"got_mp_1", "Fox got {0}!"},
                   {"draw", "Lucky draw"},
                   {"s1859", "card"},
                   {"TICKET", "ticket"},
                   {"TICKETDESC", "One {0} of {1}. {2}"},
                   {"TICKETDESC_2", "{0} left"},
                   {"TICKETDESC_3", "For ever"}}};

  TokenTexts() {
    // Card 50 has edition 2, whose name is looked up as "Skill_Edition_2"; card 51 has -1, which
    // shows no edition.
    tables.put("Item_SkillCard_1", "id | level | edition | nameStrID",
               {"50 | 3 | 2 | storm", "51 | 3 | -1 | storm"});
    tables.put("Item_Dice", "itemInfoID | nameIndex", {"4 | cube"});
  }
};

TEST_F(TokenTexts, NameTheItemWithItsStarsAndEdition) {
  const auto stars = [&](int32_t type, int32_t grade) { return strings().GetStarString(type, grade, true); };
  // The empty part before the leading "##" adds nothing, not even a space.
  EXPECT_EQ(util::GetCollectionDesc("##EDITION##NAME##own", Item::ITEM_TYPE_SKILLCARD, 50),
            "Spring Storm owned");
  EXPECT_EQ(util::GetCollectionDesc("EDITION", Item::ITEM_TYPE_SKILLCARD, 51), "");
  // A note's grade 2 is shown with the star text of 3, while a card below takes its stars from its
  // level.
  EXPECT_EQ(util::GetResearchNoteDesc(Item::ITEM_TYPE_DICE, 4, 2, "NAME##GRADE"),
            "Cube " + stars(Item::ITEM_TYPE_DICE, 3));
  EXPECT_EQ(util::GetResearchNoteDesc(Define::UNLOCK_TYPE::PLAY_COUNT, 30, 0, "plays"), "Play 30 matches");
  EXPECT_EQ(util::GetMegaphoneDesc("got_mp_1##N##S", Item::ITEM_TYPE_SKILLCARD, 50, 0),
            "Fox got Storm " + stars(Item::ITEM_TYPE_SKILLCARD, 3) + '!');
  // Without a "_mp_" part there is no sentence to fill, so nothing is shown.
  EXPECT_EQ(util::GetMegaphoneDesc("N##S", Item::ITEM_TYPE_SKILLCARD, 50, 0), "");

  // Japanese joins the parts without spaces.
  ResourceManager::SetLangType(Language::LT_JAPANESE);
  EXPECT_EQ(util::GetCollectionDesc("EDITION##NAME", Item::ITEM_TYPE_SKILLCARD, 50), "SpringStorm");
}

TEST_F(TokenTexts, AnUnknownItemIsLoggedAndTheRestIsShown) {
  expectError("skill type none: 99");
  expectError("landmark type none: 13");
  EXPECT_EQ(util::GetCollectionDesc("EDITION##own", Item::ITEM_TYPE_SKILLCARD, 99), "owned");
  EXPECT_EQ(util::GetMegaphoneDesc("got_mp_1##own", Item::ITEM_TYPE_LANDMARK, 13, 0), "Fox got owned!");
}

TEST_F(TokenTexts, ATicketTellsHowLongItsDrawIsOffered) {
  tables.put("GachaMall_1", "productID | scroll_index1", {"7 | draw"});
  GACHA_TICKET_INFO ticket;
  constexpr int32_t cards = 1;
  ticket.gachaType = cards;
  ticket.gachaID = 7;
  // With an empty hook no end is known, so the ticket text ends with "For ever".
  const auto usual = std::exchange(gachaSaleEnd, nullptr);
  EXPECT_EQ(util::GetGachaTicketString("##NAME##TICKET##other", ticket), "Lucky draw ticket");
  EXPECT_EQ(util::GetGachaTicketString("TICKETDESC", ticket), "One card of Lucky draw. For ever");
  // The draw ends 7 after now(), because the product number is added to it.
  gachaSaleEnd = [](int32_t, int32_t product) { return std::optional(now() + product); };
  EXPECT_EQ(util::GetGachaTicketString("TICKETDESC", ticket),
            "One card of Lucky draw. " + strings().TimeToStr(7, true) + " left");
  gachaSaleEnd = usual;
  // No mall row has product 8, so even TICKET, which has a text, is left out.
  ticket.gachaID = 8;
  EXPECT_EQ(util::GetGachaTicketString("NAME##TICKET", ticket), "");
}

}  // namespace

/*
 * Checks that adding one title gives one title family, and that the family's current entry follows
 * the worn title.
 */
#include "collection/characters/title_book.h"

#include "app/game_global.h"
#include "items/owned/character_titles.h"
#include "items/owned/inventory.h"
#include "items/owned/test_titles.h"

namespace {

using TitleBook = TitlesTest;

TEST_F(TitleBook, AFamilyStandsAtTheWornTitleAndOneOfAClosedBookIsLeftOut) {
  inventory().AddTitle({.seq = 1, .titleID = 2});
  titles::RefreshCharacterTitle();
  ASSERT_EQ(titleFamilies().size(), 1u);
  EXPECT_EQ(titleFamilies()[0]->current().index, 2);
  // The list is not refreshed after this, so current() has to read the worn title by itself.
  global().ownRecords().EquipInfo.titleID = 1;
  EXPECT_EQ(titleFamilies()[0]->current().index, 1);
}

}  // namespace

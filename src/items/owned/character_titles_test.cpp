#include "items/owned/character_titles.h"

#include <gmock/gmock.h>

#include "app/account_saved.h"
#include "core/saved.h"
#include "items/owned/inventory.h"
#include "items/owned/test_titles.h"

namespace {

using CharacterTitles = TitlesTest;

TEST_F(CharacterTitles, WhoEarnsATitle) {
  for (const auto& [id, grade, exp, earned] : {std::tuple<int, int, int, std::set<int32_t>>{100, 5, 0, {1}},
                                               {100, 4, 99, {}},
                                               {100, 4, 100, {1}},
                                               {130, 0, 0, {1}},
                                               {130, 9, 0, {1, 2}},
                                               {140, 5, 0, {}}}) {
    inventory().AddCharacter({.seq = 1, .iteminfo_char_ID = id, .grade = grade, .exp = exp}, false);
    titles::RefreshCharacterTitle();
    EXPECT_EQ(inventory()._hsCharacterTitle, earned) << id << " of grade " << grade;
    inventory().RemoveCharacter(1);
  }
  inventory().AddCharacter({.seq = titles::firstLentSeq, .iteminfo_char_ID = 130, .grade = 9}, false);
  titles::RefreshCharacterTitle();
  EXPECT_TRUE(inventory()._hsCharacterTitle.empty()) << "it is only lent";
}

TEST_F(CharacterTitles, ABrokenListOfNewTitlesIsEmptied) {
  const AccountSaved<std::string> stored{"{account}_NEW_CHARACTER_TITLE_LIST"};
  stored.set(",3,x,9");
  EXPECT_THAT(titles::GetNewCharacterTitleList(), testing::ElementsAre(3));
  EXPECT_EQ(stored.get(), "");
}

}  // namespace

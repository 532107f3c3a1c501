// What records answer with the help of the tables.
#include "data/records/box_gacha.h"
#include "data/records/match_history.h"
#include "data/records/user_account.h"
#include "data/records/web_ranking.h"
#include "data/tables/test_tables.h"
#include "text/test_texts.h"

namespace {

struct RowLookups : TablesTest {};

TEST_F(RowLookups, ABoxHoldsWhatWasNotDrawn) {
  tables.put("box_gacha_prob", "index", {"1", "2", "3"});
  USER_BOX_GACHA_INFO box;
  box.ids[1] = 1;
  EXPECT_EQ(box.CurrentItemCount(), 2);
}

TEST_F(RowLookups, ComputerPlayersHaveKeysForNames) {
  const TestTexts texts{{"nick_poppy", "Poppy"}};
  const auto nameOf = [](const char* nick) {
    USER_INFO account;
    account.nickName = nick;
    return UserInfo::CreateLadderOwner(account, {}, 0, {}).nickname;
  };
  EXPECT_EQ(nameOf("nick_poppy"), "Poppy");
  EXPECT_EQ(nameOf("Kim"), "Kim");
}

}  // namespace

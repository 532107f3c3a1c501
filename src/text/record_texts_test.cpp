// What records answer with the help of the string tables.
#include <gtest/gtest.h>

#include "data/records/match_history.h"
#include "data/records/user_account.h"
#include "data/records/web_ranking.h"
#include "text/test_texts.h"

namespace {

TEST(RecordTexts, ComputerPlayersHaveKeysForNames) {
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

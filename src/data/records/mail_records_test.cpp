/*
 * Checks that a badge takes its giver from the message and stays empty when the message is no JSON
 * object.
 */
#include "data/records/mail_records.h"

#include <gtest/gtest.h>

namespace {

TEST(MailRecords, ReadWhoGaveABadge) {
  USER_MAIL_INFO mail;
  mail.seq = 8;
  // The account number comes as a text and is too large for 32 bits.
  mail.message = R"({"from_nickname": "kim", "key": "badge_gift", "from_account_seq": "5000000000"})";
  const USER_MAIL_BADGE_INFO badge(mail);
  EXPECT_EQ(badge.seq, 8);
  EXPECT_EQ(badge.from_nickname, "kim");
  EXPECT_EQ(badge.key, "badge_gift");
  EXPECT_EQ(badge.from_account_seq, 5000000000);
  for (const char* other : {"", "hello", "[1]"}) {
    mail.message = other;
    EXPECT_EQ(USER_MAIL_BADGE_INFO(mail).key, "") << other;
  }
}

}  // namespace

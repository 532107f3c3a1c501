/*
 * Fills the shared mailbox with hand-made records and checks what it keeps and in which order. The
 * helpers build a gift or a letter from its number and its end, and gifts() reads the list back as
 * bare numbers. Ends are given relative to now(), and the second test moves the clock on to let
 * its letters run out.
 */
#include "items/owned/mailbox.h"

#include "core/time_manager.h"
#include "data/records/define.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using testing::ElementsAre;

std::vector<int64_t> gifts() {
  std::vector<int64_t> seqs;
  for (const USER_MAIL_INFO& mail : mailbox()._lstMail) seqs.push_back(mail.seq);
  return seqs;
}

USER_MAIL_INFO gift(int64_t seq, int64_t limit, int32_t textKind = 0) {
  return {seq, "", "", textKind, 0, limit, 0, ITEM_TYPE_GOLD, 1};
}
USER_MAIL_ETC_INFO letter(int64_t seq, int64_t limit, bool isTaken = false) {
  return {gift(seq, limit), isTaken};
}

TEST(Mailbox, ShowWhatRunsOutFirst) {
  TimeManager::SetUTCStandard(1'800'000'000);
  const int64_t now = ::now();
  for (const auto& [seq, limit] : std::map<int64_t, int64_t>{
           {1, now + 10}, {2, -1}, {3, now + 2 * TimeManager::DAY_SEC}, {4, now + 100}, {5, now + 200000}})
    mailbox().AddMail(gift(seq, limit));
  EXPECT_THAT(gifts(), ElementsAre(5, 4, 3, 2, 1));
  mailbox().SetMailSort();
  // Gift 3 ends in two days and gift 5 later, in 200000 seconds, yet 5 stands before 3. Gift 2 has
  // the end -1 and comes last.
  EXPECT_THAT(gifts(), ElementsAre(1, 4, 5, 3, 2));

  // A gift whose end has passed is still added, and adding puts the highest number first again.
  mailbox().AddMail(gift(9, now - 1));
  mailbox().AddMail(gift(9, -1));  // it is held already
  mailbox().AddMail(gift(0, -1));
  EXPECT_THAT(gifts(), ElementsAre(9, 5, 4, 3, 2, 1));
  mailbox().RefreshMail();
  EXPECT_THAT(gifts(), ElementsAre(5, 4, 3, 2, 1));
}

TEST(Mailbox, KeepBadgesAndLettersApart) {
  const int64_t now = ::now();
  Mailbox& box = mailbox();
  // A textKind of 3 makes this a badge, which the count of gifts leaves out.
  box.AddMail(gift(7, -1, 3));
  EXPECT_EQ(box.GetMailDefaultCount(), 0);
  EXPECT_EQ(box.GetMailAll(7)->seq, 7);
  box.AddMail(letter(20, now + 9));
  box.AddMail(letter(21, now + 9));
  box.AddMail(letter(22, -1));
  // The same number replaces letter 20, so two letters remain and one is not taken yet.
  box.AddMail(letter(20, now + 9, true));
  EXPECT_EQ(box.GetMailETCCount(false), 2);
  EXPECT_EQ(box.GetMailETCCount(true), 1);
  EXPECT_TRUE(box.GetMailETCAtIndex(1)->isReceive);
  EXPECT_EQ(box.GetMaliAllLastSeq(), 7);
  box.DelMail(20);
  box.DelMail(7);
  EXPECT_EQ(box.GetMailAllCount(), 2);
  TimeManager::SetUTCStandard(now + 10);
  box.RefreshMail();
  EXPECT_EQ(box.GetMailAllCount(), 0);
}

}  // namespace

#include "app/lobby_state.h"
#include "data/records/define.h"
#include "items/owned/inventory.h"
#include "net/messages/friends.h"
#include "net/messages/mail.h"
#include "testing/playing.h"

namespace {

struct MailReceipts : Playing {};

TEST_F(MailReceipts, AnImprintTicketBringsWhatWasNotHeldBefore) {
  // The lobby has come to the last requests of its start.
  waitUntil([this] { return !servers().heard<P_CG_USER_RECOMMEND_INFO>().empty(); }, 40);
  constexpr int32_t kind = Define::ITEM_TYPE::ITEM_TYPE_CRAFT;
  inventory().AddOrUpdateOtherItem({.seq = 9001, .itemtype = kind, .iteminfo_ID = 901, .value = 4});
  P_GC_RECEIVE_MAIL_IMPRINT_TICKET ticket;
  ticket.createItem[0] = {.seq = 9002, .itemtype = kind, .iteminfo_ID = 902, .value = 1};
  ticket.updateItem[0] = {.seq = 9001, .itemtype = kind, .iteminfo_ID = 901, .value = 7};
  player().send(ticket), pass(0.5);
  const auto count = [](int value) { return testing::Field(&USER_ITEM_OTHER::value, value); };
  EXPECT_THAT(lobbyState()._newImprints, testing::ElementsAre(count(1), count(3)));
  EXPECT_EQ(inventory().GetOtherItem(9001)->value, 7);
}

}  // namespace

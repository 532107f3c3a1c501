#include "app/lobby_state.h"
#include "data/records/define.h"
#include "items/owned/inventory.h"
#include "lobby/start_up/test_visits.h"
#include "net/messages/mail.h"

namespace {

using MailReceipts = LobbyVisits;

TEST_F(MailReceipts, AnImprintTicketBringsWhatWasNotHeldBefore) {
  start();
  waitForStart();
  constexpr int32_t kind = Define::ITEM_TYPE::ITEM_TYPE_CRAFT;
  inventory().AddOrUpdateOtherItem({.seq = 9001, .itemtype = kind, .iteminfo_ID = 901, .value = 4});
  P_GC_RECEIVE_MAIL_IMPRINT_TICKET ticket;
  ticket.createItem[0] = {.seq = 9002, .itemtype = kind, .iteminfo_ID = 902, .value = 1};
  ticket.updateItem[0] = {.seq = 9001, .itemtype = kind, .iteminfo_ID = 901, .value = 7};
  tell(ticket);
  const auto count = [](int value) { return testing::Field(&USER_ITEM_OTHER::value, value); };
  EXPECT_THAT(lobbyState()._newImprints, testing::ElementsAre(count(1), count(3)));
  EXPECT_EQ(inventory().GetOtherItem(9001)->value, 7);
}

}  // namespace

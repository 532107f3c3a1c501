#include "platform/desktop/test_desktop.h"
#include "platform/sdk/message.h"

namespace {

using namespace Tessly;

TEST_F(Desktop, ShowsAReminderWhenItIsDueUnlessItIsForWhoDoesNotPlay) {
  Message::SendLocalPush(1, true, 1, "Pavlek", "Replaced");
  Message::SendLocalPush(2, true, 1, "Pavlek", "Cancelled");
  Message::SendLocalPush(1, true, 3, "Pavlek", "Your dice are ready");
  Message::SendLocalPush(3, false, 1, "Pavlek", "Come back");
  Message::CancelLocalPush(2);
  pass(2);
  EXPECT_FALSE(shows("Replaced") || shows("Cancelled") || shows("Your dice") || shows("Come back"));
  waitFor("Your dice are ready", 2);
}

}  // namespace

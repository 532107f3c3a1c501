#include "platform/desktop/test_desktop.h"
#include "platform/sdk/message.h"

namespace {

using namespace Tessly;

TEST_F(Desktop, ShowsAReminderWhenItIsDue) {
  Message::SendLocalPush(1, false, 1, "Pavlek", "Replaced");
  Message::SendLocalPush(2, false, 1, "Pavlek", "Cancelled");
  Message::SendLocalPush(1, false, 3, "Pavlek", "Your dice are ready");
  Message::CancelLocalPush(2);
  pass(2);
  EXPECT_FALSE(shows("Replaced") || shows("Cancelled") || shows("Your dice"));
  waitFor("Your dice are ready", 2);
}

}  // namespace

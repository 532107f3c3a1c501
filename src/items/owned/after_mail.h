#pragma once

// The mailbox has closed: what ran out meanwhile goes, and what its mails may have changed is asked for anew.
void CloseMailBox();

// What else a feature does then: `const AfterMailBox recount{[] { ... }};`
struct AfterMailBox {
  explicit AfterMailBox(void (*step)());
};

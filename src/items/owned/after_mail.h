#pragma once

// To be called when the mailbox has closed. Removes what has run out meanwhile, and asks again for what mails
// may have changed.
void CloseMailBox();

// A feature registers here what else it has to do then: `const AfterMailBox recount{[] { ... }};`.
struct AfterMailBox {
  explicit AfterMailBox(void (*step)());
};

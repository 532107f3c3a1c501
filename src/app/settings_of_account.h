// One device remembers things for several accounts.
#pragma once

#include <cstdint>

// To be called when an account logs in: from now on each `Saved` is its own.
void useSettingsOf(int64_t account);

// The account that logged in last was withdrawn. Those of other accounts stay, and of the device's at least the
// language, the flag of local reminders, the versions of the bundles, the login services and the id.
void forgetSettingsOfAccount();

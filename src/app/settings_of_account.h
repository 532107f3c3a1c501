// One device remembers things for several accounts.
#pragma once

#include <cstdint>

// To be called when an account logs in: from now on each `Saved` is its own.
void useSettingsOf(int64_t account);

// The account was withdrawn. Only the language, the flag of local reminders, the versions of the bundles and the
// device's id stay.
void forgetAllSettings();

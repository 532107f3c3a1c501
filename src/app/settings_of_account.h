// One device remembers things for several accounts.
#pragma once

#include <cstdint>

// To be called when an account logs in: from now on each `Saved` is its own.
void useSettingsOf(int64_t account);

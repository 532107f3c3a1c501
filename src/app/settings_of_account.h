// One device remembers things for several accounts.
#pragma once

#include <cstdint>

// To be called when an account logs in. What the settings hold of the former one is put aside until that one
// is back.
void useSettingsOf(int64_t account);

// What is free now and then; the times stand in `holdings().userChargeInfo`.
#pragma once

#include <cstdint>

int64_t GetFreeChargeCount();  // of Vey; they pile up as far as the VIP grade allows

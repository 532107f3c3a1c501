// What is free now and then; the times stand in `holdings().userChargeInfo`.
#pragma once

#include <cstdint>

int64_t GetFreeChargeCount();  // of Vey; they pile up as far as the VIP grade allows

// Shields, which give back a share of the Vey lost in a match. They come back once a day.
int32_t GetVeyShieldCount();
int64_t GetVeyShiledRemainTime();  // seconds until then

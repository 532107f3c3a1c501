// What is free now and then; the times stand in `holdings().userChargeInfo`.
#pragma once

#include <cstdint>

int64_t GetFreeChargeCount();       // of Vey; they pile up as far as the VIP grade allows
int64_t GetFreeChargeRemainTime();  // seconds until the next; 0 when there is no room for it

// Shields, which give back a share of the Vey lost in a match. They come back once a day.
int32_t GetVeyShieldCount();
int64_t GetVeyShieldRemainTime();  // seconds until then

// Buying back Vey that was lost in a match, by the same rule.
int32_t GetVeyRecoveryCount();
int64_t GetVeyRecoveryRemainTime();

// What the player gets for free from time to time. The times stand in `holdings().userChargeInfo`.
#pragma once

#include <cstdint>

int64_t GetFreeChargeCount();       // free charges of Vey; they add up to as many as the VIP grade allows
int64_t GetFreeChargeRemainTime();  // seconds until the next one; 0 when no more can add up

// Shields, which give back a share of the Vey lost in a match. They come back once a day.
int32_t GetVeyShieldCount();
int64_t GetVeyShieldRemainTime();  // seconds until then

// How often the player can buy back Vey that was lost in a match. These chances come back once a day, too.
int32_t GetVeyRecoveryCount();
int64_t GetVeyRecoveryRemainTime();

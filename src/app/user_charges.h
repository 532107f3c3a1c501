// What the player gets for free from time to time. The times stand in `holdings().userChargeInfo`.
#pragma once

#include <cstdint>

int64_t GetFreeChargeCount();       // free charges of Vey; they add up to as many as the VIP grade allows
int64_t GetFreeChargeRemainTime();  // seconds until the next one; 0 when no more can add up

// What comes back one by one, such as the matches for the guild: a new one each `each` seconds, until all are
// there at `fullAt`.
struct Recharge {
  int64_t count = 0;  // there now
  bool isFull = true;
  int64_t untilNext = 0;  // seconds; 0 when it is full, and in the second in which one has come
};
Recharge recharge(int64_t most, int64_t fullAt, int64_t each, int64_t now);

// Shields, which give back a share of the Vey lost in a match. They come back once a day.
int32_t GetVeyShieldCount();
int64_t GetVeyShieldRemainTime();  // seconds until then

// How often the player can buy back Vey that was lost in a match. These chances come back once a day, too.
int32_t GetVeyRecoveryCount();
int64_t GetVeyRecoveryRemainTime();

// What buffs make of a toll: those on its block, and the one on who pays it.
#pragma once

#include <cstdint>
#include <span>

struct BUFF_INFO;

constexpr double fullColourFactor = 2;  // of the tolls in a colour that is all one side's
constexpr double onePercent = 0.01F;    // no exact hundredth: the server reckons tolls with this one

// `percent` is added to what the buffs add. No toll grows to more than 999 times, unless a buff or `most`
// allow it.
double tollMultiplier(std::span<const BUFF_INFO> buffs, double percent = 0, int64_t most = -1);

// How much of a toll a player with that buff pays, in percent. Of some buffs only the server knows it: they count as
// none.
double tollShareOf(int32_t buffType, double value);

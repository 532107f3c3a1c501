// What the stores' price tiers come to.
#pragma once

#include <cstdint>
#include <optional>

std::optional<int32_t> wholeDollarsOf(int32_t priceTier);  // rounded up; none for a tier without a price

// Buffs on blocks that come in a plain and a stronger kind, for those who ask for either.
#pragma once

#include <array>

#include "data/records/effect_types.h"

using BuffKinds = std::array<int32_t, 2>;
inline constexpr BuffKinds statueBuffs{BUFF_TYPE::BFT_STATUES, BUFF_TYPE::BFT_STATUES_FORCE},
    trainerBuffs{BUFF_TYPE::BFT_SPARTA_TRAINOR, BUFF_TYPE::BFT_SPARTA_TRAINOR_FORCE};

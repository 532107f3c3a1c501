// Where skill cards are offered, the strongest comes first.
#pragma once

#include <array>
#include <cstdint>

class SkillCard;

namespace util {

std::array<int64_t, 5> strengthOf(const SkillCard& card);  // to be compared; as long as that of equipment

}  // namespace util

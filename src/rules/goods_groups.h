// Which equipment can't be worn together.
#pragma once

#include <cstdint>
#include <vector>

std::vector<int32_t> typesExcludedBy(int32_t goodsType);  // itself among them

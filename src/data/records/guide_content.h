#pragma once

#include <cstdint>
#include <string_view>

std::string_view guideContentName(int32_t content);  // of an EContent; empty for what is none

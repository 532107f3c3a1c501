#pragma once

#include <cstdint>
#include <string>

// A line of any chat, with its sender's name in the colour of their VIP grade.
std::string MakeChatString(std::string_view text, std::string_view nickname, int32_t vipGrade, int32_t sex);

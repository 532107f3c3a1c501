#pragma once

#include <cstdint>
#include <string>

// What other people wrote or are called, as nothing but text: without markup and control characters, and cut
// after so many bytes, which is as much as anybody may write.
std::string plainText(std::string_view written, size_t longest = 1024);

// A line of any chat, with its sender's name in the colour of their VIP grade.
std::string MakeChatString(std::string_view text, std::string_view nickname, int32_t vipGrade, int32_t sex);

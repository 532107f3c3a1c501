// Words that bring a present: each player gets it once, for saying the word in the chat.
#pragma once

#include <string_view>

void ProcessChatWordReward(std::string_view text);  // asks for the present when the whole line is such a word

// Words that bring a present: each player gets it once, for saying the word in the chat.
#pragma once

#include <string_view>

// When the whole line is such a word: asks for the present, or tells the player that they have had it.
void ProcessChatWordReward(std::string_view text);

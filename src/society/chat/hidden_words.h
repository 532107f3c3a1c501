// A word that is worth a present to whoever says it first.
#pragma once

#include <string_view>

void ProcessChatWordReward(std::string_view text);  // asks for the present when the whole line is such a word

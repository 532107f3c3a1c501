// How the cards of themes write what the player has too little of: in red.
#pragma once

#include <string>

inline std::string lacking(const std::string& note) { return "[FF6B5E]" + note + "[-]"; }

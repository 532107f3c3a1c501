// The text of a map's ability that gives a buff, where it quotes arguments of the ability's script.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

struct MAP_ABILITY_INFO;

// None for a kind of buff whose text quotes none, or which is told in a way of its own.
std::optional<std::string> mapBuffText(int32_t buffType, const MAP_ABILITY_INFO& row);

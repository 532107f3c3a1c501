// Names in templates and clips that stand for several.
#pragma once

#include <string>
#include <utility>
#include <vector>

namespace engine {

// "slot_{1..3}" stands for slot_1, slot_2 and slot_3, "{01..03}" for numbers of two digits, "btn_{ok,no}" for
// btn_ok and btn_no. Each name comes with what the braces became; a plain one stands for itself. Throws
// std::invalid_argument for braces that say neither.
std::vector<std::pair<std::string, std::string>> repeated(const std::string& name);

}  // namespace engine

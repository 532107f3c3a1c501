// Names of classes and functions as the source has them.
#pragma once

#include <string>

namespace engine {

std::string demangled(const char* symbol);  // the symbol itself when it stands for none

}  // namespace engine

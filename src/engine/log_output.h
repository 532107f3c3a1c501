// Where the log's lines go, besides to its listeners.
#pragma once

#include <cstdio>

namespace engine {

void setLogOutput(std::FILE* file);  // stderr until it is set; null: nowhere
void forgetWhatWasLoggedOnce();      // it is said again the next time

}  // namespace engine

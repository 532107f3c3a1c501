// Where the log's lines go, besides to its listeners.
#pragma once

#include <cstdio>

namespace engine {

// stderr until it is set; null: nowhere. A file begins with what was logged before it was there.
void setLogOutput(std::FILE* file);
void forgetWhatWasLoggedOnce();  // lines of logErrorOnce may appear again

}  // namespace engine

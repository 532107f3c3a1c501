#include "engine/demangle.h"

#include <cxxabi.h>

#include <cstdlib>

std::string engine::demangled(const char* symbol) {
  int status = 0;
  char* const name = abi::__cxa_demangle(symbol, nullptr, nullptr, &status);
  std::string text = name != nullptr ? name : symbol;
  std::free(name);
  return text;
}

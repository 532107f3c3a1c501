#include "text/string_manager.h"

namespace {
std::unique_ptr<StringManager>& instance() {
  static std::unique_ptr<StringManager> one;
  return one;
}
}  // namespace

StringManager& StringManager::Instance() {
  if (!instance()) instance().reset(new StringManager);
  return *instance();
}

void StringManager::DoReset() { instance().reset(); }

#include "core/last_error.h"

namespace util {

namespace {
int32_t lastCode = -1;
std::string lastMessage;
}  // namespace

void SetLastError(int32_t code, std::string_view message) {
  lastCode = code + 10000;
  lastMessage = message;
}

int32_t GetLastErrorValue() { return lastCode; }

std::string GetLastError() { return '(' + lastMessage + ':' + std::to_string(lastCode) + ')'; }

}  // namespace util

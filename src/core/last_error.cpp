#include "core/last_error.h"

#include "core/program_state.h"

namespace util {

namespace {
int32_t lastCode = -1;
std::string lastMessage;
const ProgramState forgotten{[] {
  lastCode = -1;
  lastMessage.clear();
}};
}  // namespace

void SetLastError(int32_t code, std::string_view message) {
  lastCode = code + clientErrors;
  lastMessage = message;
}

int32_t GetLastErrorValue() { return lastCode; }

std::string GetLastError() { return '(' + lastMessage + ':' + std::to_string(lastCode) + ')'; }

}  // namespace util

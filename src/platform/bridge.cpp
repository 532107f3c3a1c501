#include "platform/bridge.h"

#include <atomic>

#include "core/program_state.h"
#include "engine/log.h"
#include "engine/main_thread.h"

namespace bridge {

namespace {

constinit NativeSide nativeSide = nullptr;
std::atomic<int> program = 0;  // counts restarts: a message sent to an earlier program is dropped
const ProgramState forgotten{[] { ++program; }};

std::map<std::string, void (*)(std::string_view)>& receivers() {
  static std::map<std::string, void (*)(std::string_view)> all;
  return all;
}

}  // namespace

bool flag(const Value& value) { return value == Value(true); }

int64_t integer(const Value& value) {
  if (const auto* narrow = std::get_if<int32_t>(&value)) return *narrow;
  const auto* wide = std::get_if<int64_t>(&value);
  return wide ? *wide : 0;
}

std::string text(const Value& value) {
  const auto* held = std::get_if<std::string>(&value);
  return held ? *held : "";
}

Value Call::argument(size_t place) const {
  for (const Value& value : arguments) {
    if (std::holds_alternative<CallbackId>(value)) continue;
    if (place == 0) return value;
    --place;
  }
  return {};
}

const CallbackId* Call::callbackId() const {
  for (const Value& value : arguments)
    if (const auto* id = std::get_if<CallbackId>(&value)) return id;
  return nullptr;
}

NativeSide useNativeSide(NativeSide side) { return std::exchange(nativeSide, side); }

bool hasNativeSide() { return nativeSide != nullptr; }

Value invoke(const Call& call) { return nativeSide ? nativeSide(call) : Value(); }

Receiver::Receiver(const char* name, void (*onComplete)(std::string_view)) { receivers()[name] = onComplete; }

void sendMessage(std::string receiver, std::string message) {
  const int addressee = program;
  engine::onMainThread([addressee, receiver = std::move(receiver), message = std::move(message)] {
    if (addressee != program) return;
    const auto found = receivers().find(receiver);
    if (found == receivers().end()) return engine::logError("nobody receives the messages for " + receiver);
    found->second(message);
  });
}

}  // namespace bridge

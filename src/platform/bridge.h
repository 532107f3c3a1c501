// The bridge to the device's side of the SDKs: static methods of its classes are called by name, and its
// answers come back as texts for a named receiver. On a desktop that side is platform/desktop/.
#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

namespace bridge {

// A text, but a type of its own, so that the native side finds it even in a call that it does not know.
struct CallbackId {
  std::string text;
  bool operator==(const CallbackId&) const = default;
};

using Value = std::variant<std::monostate, bool, int32_t, int64_t, float, std::string, CallbackId>;

// A value of another kind reads as false, 0 or empty.
bool flag(const Value& value);
int64_t integer(const Value& value);
std::string text(const Value& value);

template <class T>
Value boxed(const T& value) {
  if constexpr (std::is_enum_v<T>)
    return static_cast<int32_t>(value);
  else if constexpr (std::is_convertible_v<T, std::string_view>)
    return std::string(value);
  else
    return value;
}

struct Call {
  std::string plugin, method;
  std::vector<Value> arguments;

  // `place` counts from 0 and leaves the callback id out.
  Value argument(size_t place) const;
  bool flag(size_t place) const { return bridge::flag(argument(place)); }
  int64_t integer(size_t place) const { return bridge::integer(argument(place)); }
  std::string text(size_t place) const { return bridge::text(argument(place)); }
  const CallbackId* callbackId() const;
};

using NativeSide = Value (*)(const Call&);
NativeSide useNativeSide(NativeSide side);  // returns the one before; null: a device without one
bool hasNativeSide();
Value invoke(const Call& call);

template <class... Arguments>
Value call(std::string plugin, std::string method, const Arguments&... arguments) {
  return invoke({std::move(plugin), std::move(method), {boxed(arguments)...}});
}

struct Receiver {
  Receiver(const char* name, void (*onComplete)(std::string_view message));
};
// To be called by the native side, on any thread. The receiver gets the message at the beginning of the next
// frame.
void sendMessage(std::string receiver, std::string message);

}  // namespace bridge

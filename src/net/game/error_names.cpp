#include "net/game/error_names.h"

#include <array>
#include <utility>

#include "net/messages/packet_ids.h"

namespace {

using Code = PACKET_ERROR_CODE;

// The compiler knows the names, so no second list of them has to follow the first one. What it calls this
// function ends in "[code = PACKET_ERROR_CODE::ERROR_BUY_ITEM]", and in "[code = (PACKET_ERROR_CODE::Type)7]"
// for a number that no code has.
template <Code::Type code>
constexpr std::string_view nameOf() {
  constexpr std::string_view before = "[code = PACKET_ERROR_CODE::";
  const std::string_view function = __PRETTY_FUNCTION__;
  const size_t at = function.find(before);
  if (at == std::string_view::npos) return {};
  const size_t begin = at + before.size();
  return function.substr(begin, function.find(']', begin) - begin);
}

template <int32_t first, int32_t... places>
constexpr auto namesFrom(std::integer_sequence<int32_t, places...>) {
  return std::array<std::string_view, sizeof...(places)>{
      nameOf<static_cast<Code::Type>(first + places)>()...};
}

// Each server's codes follow its first one. This is how far they are looked for.
using Places = std::make_integer_sequence<int32_t, 500>;
constexpr auto ofGameServer = namesFrom<0>(Places());
constexpr auto ofRelay = namesFrom<Code::ERROR_OBSERVER_BEGIN>(Places());
static_assert(ofGameServer[Code::ERROR_BUY_ITEM] == "ERROR_BUY_ITEM");

}  // namespace

std::string net::errorName(int32_t errorCode) {
  const bool isRelays = errorCode >= Code::ERROR_OBSERVER_BEGIN;
  const int32_t place = isRelays ? errorCode - Code::ERROR_OBSERVER_BEGIN : errorCode;
  const auto& names = isRelays ? ofRelay : ofGameServer;
  const bool isNamed = place >= 0 && place < std::ssize(names) && !names[place].empty();
  return isNamed ? std::string(names[place]) : std::to_string(errorCode);
}

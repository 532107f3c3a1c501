// How many bytes of messages the running match still has to play. While it is behind, what follows stays with the
// servers.
#pragma once

#include <cstddef>

namespace net {

inline constinit size_t (*bytesToPlay)() = [] { return size_t(0); };

}  // namespace net

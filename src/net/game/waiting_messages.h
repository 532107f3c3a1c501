// How many bytes of messages the running match still has to play. While it is behind, what follows stays with the
// servers.
#pragma once

#include <cstddef>

#include "engine/hook.h"

namespace net {

inline engine::Hook<size_t()> bytesToPlay;

}  // namespace net

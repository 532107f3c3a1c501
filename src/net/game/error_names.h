#pragma once

#include <cstdint>
#include <string>

namespace net {

// The name of a PACKET_ERROR_CODE, which is also the key of its text; the number when it has none.
std::string errorName(int32_t errorCode);

}  // namespace net

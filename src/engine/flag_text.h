// Flags as the log and the web services spell them.
#pragma once

namespace engine {

constexpr const char* flagText(bool flag) { return flag ? "True" : "False"; }

}  // namespace engine

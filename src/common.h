// Compiled once and put before every file: only what nearly all of them use, nothing of our own.
#pragma once

#include <algorithm>
#include <array>
#include <boost/json/value.hpp>
#include <chrono>
#include <cmath>
#include <coroutine>
#include <cstdint>
#include <cstring>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

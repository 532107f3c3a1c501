/*
 * Switches the whole process to another time zone until the object is destroyed.
 */
#pragma once

#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

// A device that is nine hours ahead of UTC.
class KoreanZone {
 public:
  // POSIX counts hours west of UTC, hence the minus.
  KoreanZone() { setenv("TZ", "KST-9", 1), tzset(); }
  ~KoreanZone() {
    if (before_)
      setenv("TZ", before_->c_str(), 1);
    else
      unsetenv("TZ");
    tzset();
  }

 private:
  static std::optional<std::string> given() {
    const char* const zone = std::getenv("TZ");
    return zone ? std::optional<std::string>(zone) : std::nullopt;
  }
  // Initialized before the constructor's body runs, so it still reads the old TZ.
  const std::optional<std::string> before_ = given();
};

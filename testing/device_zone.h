#pragma once

#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

// A device in another time zone: "IST-5:30" is five and a half hours ahead of UTC.
class DeviceZone {
 public:
  explicit DeviceZone(const char* zone) {
    setenv("TZ", zone, 1);
    tzset();
  }
  DeviceZone(const DeviceZone&) = delete;
  ~DeviceZone() {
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
  const std::optional<std::string> before_ = given();
};

struct KoreanZone : DeviceZone {
  KoreanZone() : DeviceZone("KST-9") {}
};

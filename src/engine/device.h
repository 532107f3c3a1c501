// What the program runs on, and what it may ask of it.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine::device {

struct Application {
  std::string id = "pavlek", version = "1.0.0";
};
Application& application();

// "Linux API-33": by the two digits behind the first "-" the game chooses how finely it draws.
std::string operatingSystem();
std::string model();
std::string id();  // made at the first start, then always the same
// The setting that holds the id. Whoever deletes the player's settings keeps it.
constexpr const char* idSetting = "DeviceId";

bool isOnline();  // connected to some network, whatever lies behind it
// Whether it leads to the device itself, such as "localhost:80" or "http://127.0.0.1/list". It takes no network then.
bool isOwnAddress(std::string_view address);

enum class Orientation { landscape, portrait };
Orientation orientation();

struct Memory {
  int64_t used = 0;   // by this program
  int64_t total = 0;  // of the device
};
Memory memory();

bool openAddress(const std::string& address);  // in the browser
void copyText(const std::string& text);        // to the clipboard
void vibrate();                                // a short buzz, where the device can

}  // namespace engine::device

#include "engine/device.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <fstream>
#include <random>

#include "engine/draw.h"
#include "engine/letter_case.h"
#include "engine/settings.h"
#include "engine/text_parts.h"

namespace engine::device {

namespace {

bool isInstalled(const std::string& program) {
  const char* const folders = std::getenv("PATH");
  return folders && std::ranges::any_of(splitAt(folders, ":"), [&](std::string_view folder) {
           return access((std::string(folder) + '/' + program).c_str(), X_OK) == 0;
         });
}

}  // namespace

Application& application() {
  static Application own;
  return own;
}

std::string operatingSystem() { return std::string(SDL_GetPlatform()) + " API-33"; }

std::string model() {
  utsname names{};
  return uname(&names) == 0 ? std::string(names.sysname) + ' ' + names.machine : SDL_GetPlatform();
}

std::string id() {
  std::string known = settings::getText(idSetting);
  if (!known.empty()) return known;
  std::random_device source;
  for (int i = 0; i < 32; ++i) known += "0123456789abcdef"[source() & 15];
  settings::setText(idSetting, known);
  return known;
}

bool isOnline() {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return false;
  bool isConnected = false;
  for (const ifaddrs* one = all; one != nullptr; one = one->ifa_next) {
    const bool hasAddress = one->ifa_addr != nullptr &&
                            (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
    const bool isRunning = (one->ifa_flags & IFF_RUNNING) != 0,
               isLoopback = (one->ifa_flags & IFF_LOOPBACK) != 0;
    if (hasAddress && isRunning && !isLoopback) isConnected = true;
  }
  freeifaddrs(all);
  return isConnected;
}

bool isOwnAddress(std::string_view address) {
  if (const size_t scheme = address.find("://"); scheme != address.npos) address.remove_prefix(scheme + 3);
  address = address.substr(0, address.find('/'));
  address.remove_prefix(address.rfind('@') + 1);  // a name and a password
  const std::string_view host = address.substr(0, address.find(':'));
  const bool isLoopback = host.starts_with("127.") && host.find_first_not_of("0123456789.") == host.npos;
  return sameButForCase(host, "localhost") || isLoopback || address.starts_with("[::1]");
}

Orientation orientation() {
  return Screen::height() > Screen::width() ? Orientation::portrait : Orientation::landscape;
}

Memory memory() {
  Memory reading;
  reading.total = int64_t(SDL_GetSystemRAM()) << 20;
  std::ifstream file("/proc/self/statm");
  int64_t size = 0, resident = 0;
  if (file >> size >> resident) reading.used = resident * sysconf(_SC_PAGESIZE);
  return reading;
}

bool openAddress(const std::string& address) {
  // What is no address would reach the system's opener as one of its options or as a file, and a file may be a
  // program.
  const std::string scheme = lowerCase(address.substr(0, address.find(':')));
  const bool isAddress = address.find("://") == scheme.size() || scheme == "mailto";
  const bool isPlain = scheme.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789+.-") == scheme.npos;
  if (!isAddress || !isPlain || scheme.starts_with('-') || scheme == "file") return false;
#ifdef __linux__
  // SDL starts this program, and reports a success even if there is none.
  if (!isInstalled("xdg-open")) return false;
#endif
  return SDL_OpenURL(address.c_str()) == 0;
}

void copyText(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

void vibrate() {
  constexpr int milliseconds = 400;
  static SDL_Haptic* const motor = []() -> SDL_Haptic* {
    if (SDL_InitSubSystem(SDL_INIT_HAPTIC) != 0 || SDL_NumHaptics() < 1) return nullptr;
    SDL_Haptic* const first = SDL_HapticOpen(0);
    if (first == nullptr || SDL_HapticRumbleInit(first) == 0) return first;
    SDL_HapticClose(first);
    return nullptr;
  }();
  if (motor != nullptr) SDL_HapticRumblePlay(motor, 1, milliseconds);
}

}  // namespace engine::device

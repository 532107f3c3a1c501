// One program for all that needs the whole client, because it has a gigabyte. PAVLEK_FUZZ names the kind of input.
#pragma once

#include <map>
#include <string_view>

struct ClientKind {
  using Hear = void (*)(std::string_view input);
  ClientKind(std::string_view name, Hear hear) { all().emplace(name, hear); }
  static std::map<std::string_view, Hear>& all() {
    static std::map<std::string_view, Hear> kinds;
    return kinds;
  }
};

#include "engine/repeated.h"

#include <stdexcept>
#include <string_view>

#include "engine/numbers.h"

namespace engine {

std::vector<std::pair<std::string, std::string>> repeated(const std::string& name) {
  const size_t open = name.find('{'), close = name.find('}', open);
  if (open == name.npos) return {{name, ""}};
  std::string_view choice;
  if (close != name.npos) choice = std::string_view(name).substr(open + 1, close - open - 1);
  const auto unreadable = [&] {
    return std::invalid_argument('"' + name + "\" has no range like {0..4} and no list like {on,off}");
  };
  std::vector<std::pair<std::string, std::string>> all;
  const auto rest = repeated(close == name.npos ? "" : name.substr(close + 1));
  const auto add = [&](std::string_view part) {
    for (const auto& [end, number] : rest)
      all.emplace_back(name.substr(0, open) + std::string(part) + end, part);
  };
  const auto number = [&](std::string_view text) {
    const auto value = toNumber<int>(text);
    if (!value) throw unreadable();
    return *value;
  };
  if (const size_t dots = choice.find(".."); dots != choice.npos) {
    const std::string_view from = choice.substr(0, dots);
    const int last = number(choice.substr(dots + 2));
    for (int i = number(from); i <= last; ++i) {
      std::string written = std::to_string(i);
      if (from.starts_with('0') && written.size() < from.size())
        written.insert(0, from.size() - written.size(), '0');
      add(written);
    }
  } else if (choice.find(',') != choice.npos) {
    for (size_t comma = 0; comma != choice.npos;) {
      comma = choice.find(',');
      add(choice.substr(0, comma));
      if (comma != choice.npos) choice.remove_prefix(comma + 1);
    }
  } else {
    throw unreadable();
  }
  return all;
}

}  // namespace engine

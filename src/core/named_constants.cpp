#include "core/named_constants.h"

NamedConstants::NamedConstants(std::string_view asInTheSource) {
  for (int32_t next = 0; !asInTheSource.empty(); ++next) {
    const std::string_view item = takeListed(asInTheSource);
    const size_t equals = item.find('=');
    if (equals != item.npos) next = std::stoi(std::string(item.substr(equals + 1)));
    all_.emplace_back(engine::trimmed(item.substr(0, equals)), next);
  }
}

std::string NamedConstants::name(int32_t value) const {
  for (const auto& [name, known] : all_)
    if (known == value) return std::string(name);
  return std::to_string(value);
}

std::optional<int32_t> NamedConstants::value(std::string_view name) const {
  for (const auto& [known, value] : all_)
    if (known == name) return value;
  return {};
}

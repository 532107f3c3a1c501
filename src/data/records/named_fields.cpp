#include "data/records/named_fields.h"

#include <charconv>

#include "engine/numbers.h"

namespace data {
namespace {

[[noreturn]] void refuse(const Field& field, std::string_view text) {
  throw std::invalid_argument("\"" + std::string(text) + "\" does not fit " + std::string(field.name));
}

template <class Number>
void setNumber(const Field& field, std::string_view text) {
  const auto value = engine::toNumber<Number>(text);
  if (!value) refuse(field, text);
  std::memcpy(field.at, &*value, sizeof *value);
}

template <class Number>
std::string numberText(const Field& field) {
  Number value;
  std::memcpy(&value, field.at, sizeof value);
  char text[40];
  return {text, std::to_chars(text, std::end(text), value).ptr};
}

}  // namespace

std::string Field::text() const {
  if (kind == Kind::text) return {static_cast<const char*>(at), strnlen(static_cast<const char*>(at), size)};
  if (kind == Kind::real) return size == 8 ? numberText<double>(*this) : numberText<float>(*this);
  if (size == 8) return numberText<int64_t>(*this);
  if (size == 4) return numberText<int32_t>(*this);
  if (size == 2) return numberText<int16_t>(*this);
  return *static_cast<const char*>(at) ? "1" : "0";
}

void Field::set(std::string_view text) const {
  if (kind == Kind::text) {
    if (text.size() > size) refuse(*this, text);
    std::memset(at, 0, size);
    std::memcpy(at, text.data(), text.size());
  } else if (kind == Kind::real && size == 8) {
    setNumber<double>(*this, text);
  } else if (kind == Kind::real) {
    setNumber<float>(*this, text);
  } else if (size == 8) {
    setNumber<int64_t>(*this, text);
  } else if (size == 4) {
    setNumber<int32_t>(*this, text);
  } else if (size == 2) {
    setNumber<int16_t>(*this, text);
  } else {
    if (text != "0" && text != "1") refuse(*this, text);
    *static_cast<bool*>(at) = text == "1";
  }
}

void NamedFields::text(std::string& text, int32_t size) {
  const char* names = std::exchange(names_, nullptr);
  const size_t before = name_.size();
  enter(names);
  text.resize(std::clamp<int64_t>(size, 0, longestList));
  each_({name_, Field::Kind::text, text.data(), text.size()});
  name_.resize(before);
}

void NamedFields::enter(const char*& names) {
  if (!names) return;
  const std::string_view left = names;
  const std::string_view name = left.substr(0, left.find(','));
  names += std::min(name.size() + 1, left.size());
  while (*names == ' ') ++names;

  if (!name_.empty()) name_ += '.';
  const size_t bracket = name.find('[');
  const bool counts = bracket != name.npos && !std::isdigit(name[bracket + 1]);
  name_ += name.substr(0, counts ? bracket : name.npos);
  if (!counts) return;
  name_ += "[" + std::to_string(met_[name_]++) + "]";
  name_ += name.substr(name.find(']') + 1);
}

}  // namespace data

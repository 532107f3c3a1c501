/*
 * Turns a name with braces into the names it stands for. It goes through the braces from left to
 * right and multiplies the names so far by the choices of each, then adds the text behind the last
 * braces. Both the number of names and the work are bounded: the first by `most`, the second by
 * what is taken from the budget.
 */
#include "engine/repeated.h"

#include <optional>
#include <stdexcept>
#include <string_view>

#include "engine/budget.h"
#include "engine/numbers.h"

namespace engine {

namespace {

constexpr size_t most = 1000;  // names; our own content stays far below

// "1..3" or "01..03".
std::optional<std::vector<std::string>> numbersFrom(std::string_view first, std::string_view last) {
  // An empty or unreadable end, as in "..3", makes the whole range count as none, and `repeated`
  // throws.
  const auto from = toNumber<int>(first), to = toNumber<int>(last);
  if (!from || !to) return {};
  // Only a leading zero in the first number asks for padding: "08..10" has two digits and gives
  // 08, 09, 10, while "8..10" gives 8, 9, 10.
  const size_t digits = first.starts_with('0') ? first.size() : 0;
  std::vector<std::string> all;
  // Stops at 1001 names, one more than allowed, so that a huge range costs little here and still
  // fails the check in `repeated`. The 64-bit counter can step past the largest int.
  for (int64_t i = *from; i <= *to && all.size() <= most; ++i) {
    std::string written = std::to_string(i);
    if (written.size() < digits) written.insert(0, digits - written.size(), '0');
    all.push_back(std::move(written));
  }
  return all;
}

// What braces with this text in them stand for; none when that is neither a range nor a list.
std::optional<std::vector<std::string>> choicesIn(std::string_view text) {
  if (const size_t dots = text.find(".."); dots != text.npos)
    return numbersFrom(text.substr(0, dots), text.substr(dots + 2));
  size_t comma = text.find(',');
  if (comma == text.npos) return {};
  std::vector<std::string> all;
  // Empty pieces count: "a,,b" gives a, an empty text and b.
  for (; comma != text.npos; comma = text.find(',')) {
    all.emplace_back(text.substr(0, comma));
    text.remove_prefix(comma + 1);
  }
  all.emplace_back(text);
  return all;
}

}  // namespace

std::vector<std::pair<std::string, std::string>> repeated(const std::string& name) {
  Budget budget(1 << 20);
  return repeated(name, budget);
}

std::vector<std::pair<std::string, std::string>> repeated(const std::string& name, Budget& budget) {
  // Starts with one empty name, so that the first braces have something to multiply and a name
  // without braces comes out once.
  std::vector<std::pair<std::string, std::string>> all{{"", ""}};
  size_t at = 0;
  for (size_t open = name.find('{'); open != name.npos; open = name.find('{', at)) {
    const size_t close = name.find('}', open);
    const auto choices =
        close == name.npos ? std::nullopt : choicesIn(name.substr(open + 1, close - open - 1));
    if (!choices)
      throw std::invalid_argument('"' + name + "\" has no range like {0..4} and no list like {on,off}");
    budget.take(choices->size());
    if (all.size() * choices->size() > most)
      throw std::invalid_argument('"' + name + "\" stands for more than " + std::to_string(most) + " names");
    const std::string between = name.substr(at, open - at);
    std::vector<std::pair<std::string, std::string>> longer;
    for (const auto& [start, first] : all)
      for (const std::string& choice : *choices) {
        budget.take(start.size() + between.size() + 2 * choice.size());
        // The second text comes from the first braces alone, since `at` is 0 only before them:
        // "a{1..2}_{x,y}" gives a1_x and a1_y with "1", a2_x and a2_y with "2".
        longer.emplace_back(start + between + choice, at == 0 ? choice : first);
      }
    all = std::move(longer);
    at = close + 1;
  }
  budget.take(all.size() * (name.size() - at));
  for (auto& [start, first] : all) start += name.substr(at);
  return all;
}

}  // namespace engine

// Regular expressions in the syntax of RE2. The time of a search grows evenly with the length of the text, so
// expressions from outside can't hold up the game.
#pragma once

#include <memory>
#include <string_view>

namespace re2 {
class RE2;
}

class Pattern {
 public:
  explicit Pattern(std::string_view expression);  // a faulty expression is logged, and never matches
  ~Pattern();

  bool isFoundIn(std::string_view text) const;

 private:
  std::unique_ptr<re2::RE2> expression_;
};

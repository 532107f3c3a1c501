// What was asked of the servers within one call, and whether it is still open. The game's own questions are repeated
// until they are answered, so who keeps this needn't ask again.
#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace net {

class Questions {
 public:
  // What the two transports keep as long as a question is open.
  struct Mark {
    bool isAnswered = false;
  };
  static std::shared_ptr<Mark> begin();  // null unless somebody keeps the present questions
  // Whether its asker still relies on an answer, so that no refusal is the last word.
  static bool isKept(const std::shared_ptr<Mark>& mark) { return mark.use_count() > 1; }

  Questions() = default;
  explicit Questions(const std::function<void()>& ask);
  bool areOpen() const;
  bool areAnswered() const;  // all; false when nothing was asked

 private:
  std::vector<std::shared_ptr<Mark>> marks_;
};

}  // namespace net

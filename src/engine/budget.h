// What may be made of a text from outside. A few letters can ask for gigabytes: by names that stand for a thousand, by
// parts that repeat within others. So whoever reads such a text takes from here what it is about to write or to look
// through, counted in letters.
#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

namespace pugi {
class xml_node;
}

namespace engine {

class Budget {
 public:
  explicit Budget(size_t letters) : left_(letters) {}

  void take(size_t letters) {  // throws when there is less left, and from then on
    isUsedUp_ |= letters > left_;
    if (isUsedUp_) throw std::invalid_argument("it is too large to be read to its end");
    left_ -= letters;
  }
  bool isUsedUp() const { return isUsedUp_; }

 private:
  size_t left_;
  bool isUsedUp_ = false;
};

// For names and clips within such a text; `repeated` (engine/repeated.h) and `Clip::parse` give others a budget.
std::vector<std::pair<std::string, std::string>> repeated(const std::string& name, Budget& budget);
std::shared_ptr<const class Clip> parseClip(const pugi::xml_node& element, Budget& budget,
                                            ptrdiff_t* readsAt = nullptr);

}  // namespace engine

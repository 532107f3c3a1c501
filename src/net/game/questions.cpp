#include "net/game/questions.h"

#include <algorithm>

#include "engine/log.h"

namespace net {

namespace {
constinit std::vector<std::shared_ptr<Questions::Mark>>* present = nullptr;
}

std::shared_ptr<Questions::Mark> Questions::begin() {
  return present ? present->emplace_back(std::make_shared<Mark>()) : nullptr;
}

Questions::Questions(const std::function<void()>& ask) {
  const auto before = std::exchange(present, &marks_);
  engine::guarded("question", ask);
  present = before;
}

bool Questions::areOpen() const {
  return std::ranges::any_of(marks_, [](const auto& mark) { return !mark->isAnswered && isKept(mark); });
}

bool Questions::areAnswered() const {
  return !marks_.empty() &&
         std::ranges::all_of(marks_, &Mark::isAnswered, [](const auto& mark) { return *mark; });
}

}  // namespace net

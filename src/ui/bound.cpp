#include "ui/bound.h"

#include <ranges>

#include "engine/log.h"
#include "engine/numbers.h"
#include "widgets/panel.h"

namespace {

std::vector<DeclaredPart>* recording = nullptr;

const engine::ComponentClass<RUVBinding> markers{"RUVBinding"};
const engine::ComponentClass<RUVBindingManager> manager{"RUVBindingManager"};

}  // namespace

std::vector<DeclaredPart> declaredParts(const engine::ComponentType& type) {
  std::vector<DeclaredPart> parts;
  std::vector<DeclaredPart>* const outer = std::exchange(recording, &parts);
  const std::unique_ptr<engine::Component> sample(type.create());
  recording = outer;
  return parts;
}

void BoundBase::declare(const char* kind, bool (*fits)(engine::Object&)) const {
  if (recording != nullptr) recording->push_back({path_, kind, optional_, fits});
}

engine::Ref<engine::Object> BoundBase::place() const {
  engine::Object& top = owner_->object();
  if (path_ == ".") return top;
  if (const auto object = top.find(path_)) return object;
  engine::Ref<engine::Object> first;
  for (const auto& marker : top.allInChildren<RUVBinding>(true)) {
    if (marker->_path != path_) continue;
    if (first)
      engine::logWarning("Binding Duplicate Key : " + path_ + " GameObjectName : " + marker->object().name());
    else
      first = marker->object();
  }
  return first;
}

void BoundBase::complain() const {
  if (optional_ || std::exchange(complained_, true)) return;
  engine::logWarning("Binding Not Find Object : " + owner_->object().path() + " " + path_);
}

std::vector<std::string> numberedPaths(std::string_view pattern) {
  const size_t open = pattern.find('{'), dots = pattern.find("..", open), close = pattern.find('}', dots);
  if (const size_t end = pattern.find('}', open); end != pattern.npos && dots > end) {
    std::vector<std::string> paths;
    for (const auto name : std::views::split(pattern.substr(open + 1, end - open - 1), ','))
      paths.push_back(
          std::string(pattern).replace(open, end - open + 1, std::string(name.begin(), name.end())));
    return paths;
  }
  if (close == pattern.npos) return {std::string(pattern)};
  const auto number = [](std::string_view digits) { return engine::toNumber<int>(digits).value_or(0); };
  const std::string_view first = pattern.substr(open + 1, dots - open - 1);
  const int last = number(pattern.substr(dots + 2, close - dots - 2));
  std::vector<std::string> paths;
  for (int i = number(first); i <= last; ++i) {
    std::string digits = std::to_string(i);
    if (digits.size() < first.size()) digits.insert(0, first.size() - digits.size(), '0');
    paths.push_back(std::string(pattern.substr(0, open)) + digits + std::string(pattern.substr(close + 1)));
  }
  return paths;
}

engine::Object& RUVBindingManager::GetDefaultSceneObject() {
  static engine::Ref<engine::Object> holder;
  if (!holder) {
    holder = engine::Object::create("RUVBindingManager");
    holder->keepAcrossScenes();
    holder->add<RUVBindingManager>();
  }
  holder->getOrAdd<widget::Panel>().setEnabled(false);  // nothing below it is ever drawn
  return *holder;
}

#include "testing/random_player.h"

#include "engine/random.h"
#include "ui/template_class.h"
#include "widgets/text_input.h"

using engine::Object;
using engine::Ref;

namespace {

constexpr size_t stepsTold = 12;

const std::string texts[] = {
    "", "Fox", "0", "-1", "99999999999999999999", "여우 굴", "%s [FF0000] \" '", " ", std::string(300, 'w')};

}  // namespace

void RandomPlayer::playAtRandom(uint64_t seed, int steps) {
  chance_.seed(seed);
  engine::random::seed(seed);
  try {
    for (int i = 0; i < steps && !HasFailure(); ++i) {
      step();
      noteWhatIsShown();
      for (const std::string& error : takeErrors()) ADD_FAILURE() << "In the log: " << error;
    }
  } catch (const testing::AssertionException&) {  // reported already
  }
  if (!HasFailure()) return;
  std::printf("PAVLEK_SEED=%llu ended with:\n", static_cast<unsigned long long>(seed));
  for (size_t i = done_.size() - std::min(done_.size(), stepsTold); i < done_.size(); ++i)
    std::printf("  %zu. %s\n", i + 1, done_[i].c_str());
  picture("random_player");
}

void RandomPlayer::step() {
  const int roll = below(100);
  if (world().quitting()) {
    done_.push_back("start again");
    restart();
  } else if (roll < 1 && logsIn) {
    done_.push_back("lose the connection");
    allowError("NetworkProcess.DisconnectInGame");  // a match that cannot be resumed says so
    servers().cut();
    follow(Where::current());
  } else if (roll < 12) {
    done_.push_back("back");
    back();
  } else if (const Ref<Object> object = roll < 95 ? leastUsed() : nullptr) {
    use(*object);
  } else {
    done_.push_back("wait");
    pass(2);
    lookOver(Where::current());
  }
}

// What is new is tried first, so that the way leads on and not in circles.
Ref<Object> RandomPlayer::leastUsed() {
  sight::Objects least;
  int fewest = INT_MAX;
  for (const Ref<Object>& one : sight::reachable()) {
    const int uses = uses_[one->path()];
    if (uses < fewest) least.clear(), fewest = uses;
    if (uses == fewest) least.push_back(one);
  }
  return least.empty() ? nullptr : least[below(static_cast<int>(least.size()))];
}

// By its place and without waiting: a person also taps what is just about to go.
void RandomPlayer::use(Object& object) {
  const std::string path = object.path();
  ++uses_[path];
  const engine::Vec2 place = sight::middleOf(object);
  const int roll = below(100);
  if (object.get<widget::TextInput>()) {
    const std::string& text = texts[below(std::size(texts))];
    done_.push_back("type \"" + text.substr(0, 20) + "\" into " + path);
    swipe(place, place, 0);
    engine::Input::get().type(text);
    frame();
    if (roll < 50) engine::Input::get().press(engine::Key::enter);
  } else if (roll < 10) {
    constexpr int farthest = 300;  // pixels
    done_.push_back("drag " + path);
    const float across = float(below(2 * farthest) - farthest), up = float(below(2 * farthest) - farthest);
    swipe(place, place + engine::Vec2(across, up), roll < 4 ? 1 : 0);
  } else if (roll < 18) {
    done_.push_back("tap twice " + path);
    swipe(place, place, 0), swipe(place, place, 0);
  } else {
    done_.push_back("tap " + path);
    swipe(place, place, 0);
  }
  follow(Where::current());
}

void RandomPlayer::noteWhatIsShown() {
  for (const Ref<Object>& root : world().roots())
    for (const auto& component : root->allInChildren<engine::Component>()) seen_.insert(&component->type());
}

std::vector<std::string> RandomPlayer::neverSeen() const {
  std::set<std::string> names;
  for (const TemplateUse& use : templateUses())
    if (!seen_.contains(use.type)) names.insert(use.type->name);
  return {names.begin(), names.end()};
}

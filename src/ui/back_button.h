// The back key closes what lies uppermost: each screen and popup puts an entry on the stack when it opens,
// and a press serves the newest one whose object is still shown.
#pragma once

#include "engine/object.h"

class BackButtonController : public engine::Component {
 public:
  static BackButtonController& instance();  // made on first use

  struct Item {
    int index = -1;
  };
  // `serve` runs while `shown` (the component's own object, unless another is given) is there and active.
  // A component has one action: a newer one replaces it in its older entries as well.
  static Item AddComponentEvent(engine::Component& owner, std::function<void()> serve,
                                engine::Object* shown = nullptr);
  template <class T>
  static Item AddComponentEvent(T& owner, void (T::*serve)(), engine::Object* shown = nullptr) {
    return AddComponentEvent(owner, [&owner, serve] { (owner.*serve)(); }, shown);
  }
  // As AddComponentEvent, but the entry stays on the stack after a press, until it is removed or its owner is
  // gone or hidden.
  static Item Keep(engine::Component& owner, std::function<void()> serve);
  static void Remove(Item item);  // nothing for one that is no longer there

  // While this is set, a press reaches the stack only in the match. Each new entry clears it.
  bool Wait = false;
  void WaitFor(float seconds);

  void update() override;

 private:
  struct Entry {
    int index;
    engine::Ref<engine::Component> owner;
    engine::Ref<engine::Object> shown;
    std::function<void()> serve;
    bool stays = false;
  };
  void press();
  bool serveNewest();  // false: the stack is empty
  void toggleQuitDialog();
  engine::Routine wait(float seconds);
  engine::Routine rest();

  std::vector<Entry> stack_;
  int nextIndex_ = 0;
  int32_t scene_ = 0;     // whose entries these are
  bool resting_ = false;  // true for a moment after a press
  engine::Ref<engine::Object> quitDialog_;
};

// What takes the back key beside the stack, in this order. The first that answers true has served it.
enum class BackKeyOrder {
  // outside of the match: before the stack
  tutorial,
  // in the match: before the stack
  chat,
  // in the match, and `exit` in the world run too: once the stack is empty
  autoPlay,
  blockTolls,
  emoticons,
  petEmotions,
  skillCard,
  skillHistory,
  mapItem,
  messages,
  exit,
};
//   const BackKey registered{BackKeyOrder::blockTolls, [] { return hideBlockTolls(); }};
struct BackKey {
  BackKey(BackKeyOrder order, std::function<bool()> serve);
};

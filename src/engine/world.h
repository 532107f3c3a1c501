// Everything that lives: the scene's objects, the frame and its clocks, the routines. One at a time; tests
// make their own.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object.h"
#include "engine/routine.h"

namespace engine {

struct Time {
  double now = 0;   // scaled seconds since the start: every wait, delay, tween, clip and particle
  float frame = 0;  // scaled length of this frame
  float unscaledFrame = 0;
  double real = 0;   // never scaled or paused
  double fixed = 0;  // the fixed-step clock
  float scale = 1;
  uint64_t count = 0;  // frames since the start
};

class World {
 public:
  World();
  ~World();  // quit hooks first, then everything is destroyed
  World(const World&) = delete;
  static World& current() {
    if (current_ == nullptr) throw std::logic_error("there is no world");
    return *current_;
  }
  static bool exists() { return current_ != nullptr; }

  Time time;
  static constexpr float fixedStep = 0.02f;
  double longestFrame = 1e9;  // the most seconds that a frame adds to the scaled time, however long it took

  // One whole frame that lasts `seconds` of real time.
  void frame(double seconds);

  // Engine systems that take part in each frame, in the order added.
  void on(Phase phase, std::function<void()> system);

  // --- scenes
  // Replaces the scene's objects once the calling code has ended, in the next frame at the latest: what the
  // caller sets after the request, the new scene's hooks can read.
  void loadScene(std::string_view name);
  const std::string& sceneName() const { return sceneName_; }
  // Finds an active object by its name, among the persistent ones, too. "A/B" is the object at "B" below "A",
  // also when that is hidden.
  Ref<Object> find(std::string_view path) const;
  template <class T>
  Ref<T> findComponent() const {
    for (const auto* set : {&roots_, &persistent_})
      for (const auto& root : *set)
        if (Ref<T> found = root->inChildren<T>()) return found;
    return {};
  }
  std::vector<Ref<Object>> roots() const;  // of the scene, then the persistent ones

  void pause(bool on);
  void focus(bool on);
  void requestQuit() { quitting_ = true; }
  bool quitting() const { return quitting_; }

  // --- for waits and hooks
  void wakeAt(Phase phase, Execution& execution);
  void wakeAfter(double seconds, bool real, Execution& execution);
  void wakeWhenReady(Execution& execution);
  // Goes on with the next routines, maybe still in this frame.
  void wakeSoon(Execution& execution, uint64_t ticket);

 private:
  friend class Object;
  friend class Component;
  struct Sleeper {
    RoutineHandle routine;
    uint64_t ticket;
    uint64_t frame;
  };
  struct Alarm : Sleeper {
    double due;
    uint64_t order;
  };
  struct Hooked {
    // Null for a component that was removed while the hooks were being called.
    std::vector<Component*> components;
    bool gaps = false;
  };

  void begin(Phase phase);
  void wakePolled();
  void runHooks(Hooked& hooked, void (Component::*hook)(), const char* name);
  void runAlarms(std::vector<Alarm>& alarms, double now);
  void enroll(Component& component, bool on);
  void swapScene();
  void numberObjects();  // after the tree has changed
  void bury();

  inline static World* current_ = nullptr;
  std::vector<std::unique_ptr<Object>> roots_, persistent_;
  std::vector<std::unique_ptr<Object>> deadObjects_;
  std::vector<std::unique_ptr<Component>> deadComponents_;
  std::vector<Ref<Object>> toDestroy_;
  std::vector<Ref<Component>> componentsToDestroy_;
  Hooked starting_, updating_, animating_, lateUpdating_, fixedStepping_;
  std::deque<std::function<void()>> systems_[phaseCount];  // one that runs may add another
  std::vector<Sleeper> sleeping_[phaseCount], polling_;
  std::vector<Sleeper> spare_;  // room for the next list, so that waiting allocates nothing
  std::vector<Alarm> scaledAlarms_, realAlarms_;
  uint64_t alarmOrder_ = 0;
  std::string sceneName_, nextScene_;
  bool quitting_ = false, treeChanged_ = false;
};

inline double realTime() { return World::current().time.real; }  // seconds that no pause holds up

// Clears the static state of a class whenever a world begins:
//   const engine::Reset reset{[] { hearing = {}; }};
struct Reset {
  explicit Reset(void (*action)());
};

// How a scene is made: registered beside what builds it.
struct Scene {
  Scene(std::string_view name, std::function<void()> build);
};

}  // namespace engine

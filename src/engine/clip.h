// Authored motion: clips, and the component that plays them.
//
// A clip says how fields change over time, one element for each object that moves, addressed by its path
// below the animated one. Attributes are its place, its activity and the fields of its components, by the
// names that a template uses; their text is that of a Curve, with one number for each part of the value:
//
//   <clip name="ingame_alert_in" length="0.4" wrap="loop">         length: else up to its last key or event
//     <move path="Anchor/icon" scale="0:0 0.2:1.2 0.3:1" color="0:#ffffff00 0.2:#ffffffff"/>
//     <move at.x="0:-200 0.3:0" angles="linear 0:0,0,0 0.4:0,0,360" active="0:1 0.4:0"/>
//     <event time="0.2" method="PlayBounceEffect" argument="2"/>     called on the animated object
//   </clip>
//
// It stands inside the element of a template, whose object then plays it, or alone in a file.
#pragma once

#include <cmath>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.h"
#include "engine/curve.h"

namespace pugi {
class xml_node;
}

namespace engine {

enum class Wrap { once, loop };

class Clip {
 public:
  struct Track {
    std::string path;          // of the object
    std::string field;         // "at", "angles", "scale", "active" or a component's field; "color.a": a part
    std::vector<Curve> parts;  // x or r first; a single one moves all parts of the value
  };
  struct Event {
    float time = 0;
    std::string method;
    Argument argument;
  };

  std::string name;
  float length = 0;
  Wrap wrap = Wrap::once;
  std::vector<Track> tracks;
  std::vector<Event> events;  // by time

  // Reads a clip from its element. Throws std::invalid_argument with the reason; `readsAt` is then the place
  // in the text of the child with the error.
  static std::shared_ptr<const Clip> parse(const pugi::xml_node& element, ptrdiff_t* readsAt = nullptr);
  static std::shared_ptr<const Clip> parse(std::string_view text);  // throws a TextError
};
using ClipPtr = std::shared_ptr<const Clip>;

class ClipPose;

// A clip as a player holds it. All of it may be set, also while it plays.
class ClipState : public Referable {
 public:
  ClipState(std::string_view name, ClipPtr clip);
  ~ClipState() override;

  const std::string name;
  const ClipPtr clip;
  bool enabled = false;
  float time = 0;
  float speed = 1;
  Wrap wrap;

  float length() const { return clip->length; }
  void setNormalizedTime(float part) { time = part * length(); }

 private:
  friend class ClipPlayer;
  void findNextEvent();

  std::unique_ptr<ClipPose> pose_;
  std::optional<Completion> over_;  // completed for those who wait for the end
  uint64_t run_ = 0;                // grows with each start and end
  double clock_ = 0;                // the time of the last step
  size_t next_ = 0;                 // index of the next event; when playing backwards, of the one after it
  float arrived_ = NAN;             // the time for which next_ holds
  bool backwards_ = false;
};

// Plays clips on its object, one at a time. Of a clip that it lacks nothing starts, and a played test fails.
class ClipPlayer : public Component {
 public:
  enum class Queue { afterOthers, now };

  std::string defaultClip;         // none: the first
  bool playAutomatically = false;  // whenever the object appears

  // Stops the other clips and returns whether this one plays; for a missing one nothing is stopped. It begins
  // at the time of its state: to play it in reverse, first set the time to its length and the speed to -1. If
  // it plays already, it just plays on.
  bool play(std::string_view name);
  bool play();  // the default clip
  // The same, to be awaited: done when the clip is over, was stopped or cannot go on; at once if it did not
  // start.
  Pending run(std::string_view name);
  // Plays a clip, or the default one, from its start, even if it plays already. A missing one only stops the
  // others.
  bool replay(std::string_view name);
  bool replay();
  bool queue(std::string_view name, Queue when = Queue::afterOthers);  // from its start
  void stop();  // the pose stays; the clip is back at its start
  void stop(std::string_view name);
  void sample(std::string_view name, float time);  // the pose of that time, without playing or events

  bool playing() const;
  bool playing(std::string_view name) const;  // true also for a queued clip
  bool has(std::string_view name) const { return state(name).alive(); }
  Ref<ClipState> state(std::string_view name) const;
  std::vector<Ref<ClipState>> states() const;  // in the order added

  void add(ClipPtr clip, std::string_view name = {});  // under its own name or another; replaces

  void fields(FieldVisitor& f) override;
  void copied(const Component& original) override;
  void enabled() override;
  void disabled() override;
  void animate() override;

 private:
  void start(ClipState& state);
  void startQueued();
  void end(ClipState& state);
  static void release(ClipState& state);  // lets those go on who wait for its end
  void advance(ClipState& state, double now);
  // False when the method of an event has changed what plays.
  bool cross(ClipState& state, float to, bool last);

  std::vector<std::shared_ptr<ClipState>> states_;
  std::vector<std::string> queue_;
};

}  // namespace engine

#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/clip_pose.h"
#include "engine/missing_assets.h"
#include "engine/world.h"

namespace engine {

namespace {

const ComponentClass<ClipPlayer> registered{"ClipPlayer"};

// Players that appear or begin a clip while the frame's clips move, or later. They take its pose all the same, so that
// nothing is drawn as it was before.
std::vector<Ref<ClipPlayer>> late;
bool clipsHaveBegun = false;

void noteIfLate(ClipPlayer& player) {
  if (clipsHaveBegun && (late.empty() || late.back().get() != &player)) late.emplace_back(player);
}

void poseLateOnes() {
  for (size_t i = 0; i < late.size(); ++i)  // a pose may show more of them
    if (const Ref<ClipPlayer> player = late[i]; player && player->activeAndEnabled())
      for (const Ref<ClipState>& state : player->states())
        if (state && state->enabled) player->sample(state->name, state->time);
  late.clear();
}

const Reset inEachWorld{[] {
  clipsHaveBegun = false;
  World& world = World::current();
  world.on(Phase::endOfUpdate, [] {
    late.clear();
    clipsHaveBegun = true;
  });
  world.on(Phase::animation, poseLateOnes);  // before `lateUpdate`, which places some of what clips move
  world.on(Phase::destroy, [] {
    poseLateOnes();
    clipsHaveBegun = false;
  });
}};

// The clip that plays when none is named.
Ref<ClipState> defaultOf(const ClipPlayer& player) {
  if (!player.defaultClip.empty()) return player.state(player.defaultClip);
  const std::vector<Ref<ClipState>> all = player.states();
  return all.empty() ? nullptr : all.front();
}

}  // namespace

void assets::noteMissingMotion(const Object& object, std::string_view clip) {
  if (recordingMissing && !clip.empty()) noteMissing("motion " + object.path() + ": " + std::string(clip));
}

ClipState::ClipState(std::string_view name, ClipPtr clip)
    : name(name), clip(std::move(clip)), wrap(this->clip->wrap) {}
ClipState::~ClipState() = default;

// An event at the time where the clip stands is still to come when the clip was set there, and is past when
// the clip got there by playing.
void ClipState::findNextEvent() {
  const bool backwards = speed < 0, stayed = time == arrived_;
  if (stayed && backwards == backwards_) return;
  const bool isStillToCome = !stayed;
  // In the list the events that come next stand behind the others, and before them when playing backwards.
  const bool belongsToFront = isStillToCome == backwards;
  const auto standsInFront = [&](const Clip::Event& event) {
    return event.time < time || (event.time == time && belongsToFront);
  };
  const auto& events = clip->events;
  next_ = std::partition_point(events.begin(), events.end(), standsInFront) - events.begin();
  backwards_ = backwards;
  arrived_ = time;
}

Ref<ClipState> ClipPlayer::state(std::string_view name) const {
  for (const auto& state : states_)
    if (state->name == name) return Ref<ClipState>(state.get());
  return {};
}

std::vector<Ref<ClipState>> ClipPlayer::states() const {
  std::vector<Ref<ClipState>> all;
  for (const auto& state : states_) all.emplace_back(state.get());
  return all;
}

void ClipPlayer::add(ClipPtr clip, std::string_view name) {
  if (clip == nullptr) return;
  auto made = std::make_shared<ClipState>(name.empty() ? clip->name : name, clip);
  for (auto& state : states_) {
    if (state->name != made->name) continue;
    end(*state);
    state = std::move(made);
    return;
  }
  states_.push_back(std::move(made));
}

void ClipPlayer::start(ClipState& state) {
  state.enabled = true;
  ++state.run_;
  state.clock_ = World::current().time.now;
  state.pose_ = std::make_unique<ClipPose>(state.clip, object());
  noteIfLate(*this);
}

void ClipPlayer::end(ClipState& state) {
  state.enabled = false;
  state.time = 0;
  state.arrived_ = NAN;
  ++state.run_;
  release(state);
}

void ClipPlayer::release(ClipState& state) {
  if (state.over_) std::exchange(state.over_, {})->state()->finishLater();
}

bool ClipPlayer::play(std::string_view name) {
  const Ref<ClipState> chosen = state(name);
  if (!chosen) {
    assets::noteMissingMotion(object(), name);
    return false;
  }
  queue_.clear();
  for (const auto& other : states_)
    if (other->enabled && other.get() != chosen.get()) end(*other);
  if (!chosen->enabled) start(*chosen);
  return true;
}

bool ClipPlayer::play() {
  const Ref<ClipState> own = defaultOf(*this);
  return own && play(own->name);
}

bool ClipPlayer::replay(std::string_view name) {
  stop();
  return play(name);
}

bool ClipPlayer::replay() {
  stop();
  return play();
}

Pending ClipPlayer::run(std::string_view name) {
  if (!play(name) || !activeAndEnabled()) return {};
  auto& over = state(name)->over_;
  if (!over) over.emplace();
  return *over;
}

bool ClipPlayer::queue(std::string_view name, Queue when) {
  const Ref<ClipState> chosen = state(name);
  if (!chosen) {
    assets::noteMissingMotion(object(), name);
    return false;
  }
  if (when == Queue::now) stop();
  queue_.emplace_back(name);
  startQueued();
  return true;
}

void ClipPlayer::startQueued() {
  const auto enabled = [](const auto& state) { return state->enabled; };
  while (!queue_.empty() && std::none_of(states_.begin(), states_.end(), enabled)) {
    const Ref<ClipState> next = state(queue_.front());
    queue_.erase(queue_.begin());
    if (!next) continue;
    next->time = next->speed < 0 ? next->length() : 0;
    start(*next);
  }
}

void ClipPlayer::stop() {
  queue_.clear();
  for (const auto& state : states_) end(*state);
}

void ClipPlayer::stop(std::string_view name) {
  std::erase(queue_, name);
  if (const Ref<ClipState> chosen = state(name)) end(*chosen);
}

void ClipPlayer::sample(std::string_view name, float time) {
  if (const Ref<ClipState> chosen = state(name)) ClipPose(chosen->clip, object()).apply(time);
}

bool ClipPlayer::playing() const {
  return !queue_.empty() ||
         std::any_of(states_.begin(), states_.end(), [](const auto& state) { return state->enabled; });
}

bool ClipPlayer::playing(std::string_view name) const {
  const Ref<ClipState> chosen = state(name);
  return (chosen && chosen->enabled) || std::find(queue_.begin(), queue_.end(), name) != queue_.end();
}

void ClipPlayer::fields(FieldVisitor& f) {
  f("defaultClip", defaultClip);
  f("playAutomatically", playAutomatically);
}

void ClipPlayer::copied(const Component& original) {
  for (const auto& state : static_cast<const ClipPlayer&>(original).states_) {
    states_.push_back(std::make_shared<ClipState>(state->name, state->clip));
    states_.back()->speed = state->speed;
    states_.back()->wrap = state->wrap;
  }
}

void ClipPlayer::enabled() {
  for (const auto& state : states_) state->clock_ = World::current().time.now;
  noteIfLate(*this);
  if (!playAutomatically) return;
  // What plays whenever the object appears begins anew, also when the object was hidden before its end.
  const Ref<ClipState> own = defaultOf(*this);
  if (own && own->enabled && own->time > 0 && own->wrap == Wrap::once) end(*own);
  if (!playing()) play();
}

void ClipPlayer::disabled() {
  for (const auto& state : states_) release(*state);
}

// Each event sees the pose of its own time, however much of the clip the frame spans.
bool ClipPlayer::cross(ClipState& state, float to, bool last) {
  const Ref<ClipPlayer> self(this);
  const uint64_t run = state.run_;
  const auto& events = state.clip->events;
  const bool backwards = state.speed < 0;
  bool posed = false;
  state.findNextEvent();
  while (backwards ? state.next_ > 0 : state.next_ < events.size()) {
    const Clip::Event& event = events[backwards ? state.next_ - 1 : state.next_];
    if (!last && (backwards ? event.time <= to : event.time >= to)) break;
    const float speed = state.speed;
    state.next_ += backwards ? -1 : 1;
    state.time = state.arrived_ = event.time;
    state.pose_->apply(event.time);
    posed = event.time == to;
    if (self && activeAndEnabled()) object().send(event.method, event.argument);
    if (!self || !activeAndEnabled() || !state.enabled || state.run_ != run || state.time != event.time ||
        state.speed != speed)
      return false;
  }
  if (!posed) state.pose_->apply(to);
  state.time = state.arrived_ = to;
  return self && state.run_ == run;
}

void ClipPlayer::advance(ClipState& state, double now) {
  const float length = state.length();
  float left = static_cast<float>(now - std::exchange(state.clock_, now)) * state.speed;
  while (true) {
    const float to = state.time + left, end = state.speed < 0 ? 0 : length;
    const bool last = left != 0 && (state.speed < 0 ? to <= 0 : to >= length);
    const bool goesOn = cross(state, last ? end : to, last);
    if (!goesOn || !last) return;
    if (state.wrap == Wrap::once || length <= 0) break;
    left = to - end;
    // What nobody could follow is passed over: a clip of a nanosecond has millions of rounds in a frame.
    constexpr float mostRounds = 100;
    if (std::abs(left) > mostRounds * length) left = std::fmod(left, length);
    state.time = length - end;
    state.arrived_ = NAN;
  }
  const auto over = std::exchange(state.over_, {});
  this->end(state);
  if (over) over->complete();
}

void ClipPlayer::animate() {
  const Ref<ClipPlayer> self(this);
  const double now = World::current().time.now;
  for (size_t i = 0; i < states_.size(); ++i) {
    const std::shared_ptr<ClipState> state = states_[i];  // its events may remove it
    if (!state->enabled) {
      state->clock_ = now;
      continue;
    }
    if (state->pose_ == nullptr) start(*state);  // somebody has set `enabled`
    advance(*state, now);
    if (!self || !activeAndEnabled()) return;
  }
  startQueued();
}

}  // namespace engine

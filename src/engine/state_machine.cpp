/*
 * Keeps one current state and lets the object's ClipPlayer play the clip that belongs to it.
 * `play` notes the state and the moment it began; `animate` compares the time since then with the
 * clip's length and moves on to the next state. The player is looked up at each use, so a state
 * can also hold without player or clip.
 */
#include "engine/state_machine.h"

#include "engine/object.h"
#include "engine/world.h"

namespace engine {

namespace {
const ComponentClass<StateMachine> registered{"StateMachine"};
}

Ref<ClipState> StateMachine::clipOf(std::string_view name) const {
  const Ref<ClipPlayer> player = object().get<ClipPlayer>();
  if (!player) return {};
  for (const State& state : states)
    if (state.name == name) return player->state(state.clip.empty() ? state.name : state.clip);
  return {};
}

bool StateMachine::play(std::string_view name, float normalizedTime) {
  const auto known = [&](const State& state) { return state.name == name; };
  if (std::none_of(states.begin(), states.end(), known)) return false;
  current_ = name;
  begun_ = World::current().time.now;
  const Ref<ClipPlayer> player = object().get<ClipPlayer>();
  if (!player) return true;
  player->stop();
  if (const Ref<ClipState> clip = clipOf(name)) {
    clip->setNormalizedTime(normalizedTime);
    // Moved back by the time skipped: starting a clip of 2 seconds at 0.5 sets the beginning 1
    // second ago, so `normalizedTime` answers 0.5 at once.
    begun_ -= clip->time;
    player->play(clip->name);
  }
  return true;
}

float StateMachine::normalizedTime() const {
  const Ref<ClipState> clip = clipOf(current_);
  // A state without a clip counts as over, so one that names a next state passes on at the
  // following `animate`.
  if (!clip || clip->length() <= 0) return 1;
  // Measured by the clock and not by the clip, so it keeps growing past the clip's end.
  return static_cast<float>((World::current().time.now - begun_) / clip->length());
}

void StateMachine::refresh() {
  const Ref<ClipState> clip = clipOf(current_);
  if (clip && clip->enabled) object().get<ClipPlayer>()->sample(clip->name, clip->time);
}

std::vector<std::string> StateMachine::clips() const {
  std::vector<std::string> names;
  if (const Ref<ClipPlayer> player = object().get<ClipPlayer>())
    for (const auto& state : player->states()) names.push_back(state->name);
  return names;
}

void StateMachine::enabled() {
  if (states.empty()) return;
  const std::string state =
      current_.empty() ? states.front().name : current_;  // a copy: `play` sets `current_`
  // Enabling again starts the current state from its beginning, not from where it was.
  play(state);
}

void StateMachine::animate() {
  const auto state = std::ranges::find(states, current_, &State::name);
  if (state != states.end() && !state->next.empty() && normalizedTime() >= 1) play(state->next);
}

}  // namespace engine

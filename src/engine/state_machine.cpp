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
    begun_ -= clip->time;
    player->play(clip->name);
  }
  return true;
}

float StateMachine::normalizedTime() const {
  const Ref<ClipState> clip = clipOf(current_);
  if (!clip || clip->length() <= 0) return 1;
  return static_cast<float>((World::current().time.now - begun_) / clip->length());
}

void StateMachine::refresh() {
  follow();
  const Ref<ClipState> clip = clipOf(current_);
  if (clip && clip->enabled) object().get<ClipPlayer>()->sample(clip->name, clip->time);
}

void StateMachine::setInteger(std::string_view parameter, int value) {
  integers_.insert_or_assign(std::string(parameter), value);
}

int StateMachine::integer(std::string_view parameter) const {
  const auto found = integers_.find(parameter);
  return found == integers_.end() ? 0 : found->second;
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
  play(state);
}

void StateMachine::follow() {
  for (const Rule& rule : rules) {
    const bool here = rule.from.empty() ? current_ != rule.to : current_ == rule.from;
    if (!here || integer(rule.parameter) != rule.value) continue;
    play(rule.to);
    return;
  }
  for (const State& state : states)
    if (state.name == current_ && !state.next.empty() && normalizedTime() >= 1) {
      play(state.next);
      return;
    }
}

void StateMachine::animate() { follow(); }

}  // namespace engine

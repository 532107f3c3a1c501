// What a skill card's text needs to know of the running match (match/core/told_match_facts.cpp).
#pragma once

#include <cstdint>

struct USER_PLAY_INFO;

class MatchFacts {
 public:
  static const MatchFacts& get() { return *told_; }

  // Whether a match is played at this device; a watched one doesn't count.
  virtual bool isRunning() const = 0;
  virtual int32_t lastMiniBattleMultiple() const = 0;
  // These describe the player at this device. Both throw where there is none.
  virtual const USER_PLAY_INFO& playInfo() const = 0;
  virtual int64_t transcendValue(int32_t cardId, int32_t abilityType) const = 0;

 protected:
  MatchFacts() { told_ = this; }
  ~MatchFacts() = default;

 private:
  inline static const MatchFacts* told_ = nullptr;
};

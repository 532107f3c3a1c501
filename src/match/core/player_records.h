// What a player brought into the match from outside, made ready for look-ups.
#pragma once

#include <cstdint>
#include <map>
#include <vector>

struct GameUser;
struct TRIAL_BUFF_DATA;
struct USER_BLOCK_ENHANCE_INFO;
struct WAR_RESTRICT_INFO;

class PlayerRecords {
 public:
  // What the player does without in the national war; each kind once.
  const std::vector<const WAR_RESTRICT_INFO*>& WarRestricts() const { return warRestricts_; }
  const std::vector<const TRIAL_BUFF_DATA*>& TrialBuffs(int32_t category) const;
  // What the player has built into a block; none for a block that is as it was.
  const USER_BLOCK_ENHANCE_INFO* BlockEnhance(int32_t blockId) const;
  bool IsHardcorePlayer() const { return isHardcorePlayer_; }

 protected:
  explicit PlayerRecords(const GameUser& user);

 private:
  std::vector<const WAR_RESTRICT_INFO*> warRestricts_;
  std::map<int32_t, std::vector<const TRIAL_BUFF_DATA*>> trialBuffs_;
  std::map<int32_t, const USER_BLOCK_ENHANCE_INFO*> blockEnhancements_;
  bool isHardcorePlayer_ = false;
};

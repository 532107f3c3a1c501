// The creatures and things that skills have set on one player for some turns, in the order they came. The
// server takes them away: one whose turns are over stays until then.
#pragma once

#include <cstdint>
#include <vector>

struct BUFF_INFO;
struct P_GC_ADD_TAME_TO_CHAR;
struct USER_PLAY_INFO;

class TameBuffs {
 public:
  TameBuffs();
  ~TameBuffs();

  const BUFF_INFO* TameBuffInfo(int32_t type) const;  // none when it is not held
  const std::vector<BUFF_INFO>& GetTameBuffInfos() const { return tameBuffInfos_; }

  const BUFF_INFO* AddTameBuff(const P_GC_ADD_TAME_TO_CHAR& p);  // none: three are held already
  bool RemoveTameBuff(int32_t buffType);
  void SetRemainCount(int32_t buffType, int32_t turns);
  void DecreaseBuffRemainCount();
  void takeOver(const USER_PLAY_INFO& playInfo);  // in place of all that are held

 private:
  std::vector<BUFF_INFO> tameBuffInfos_;
};

// Moments; the player's list is as they say.
struct TameComes {
  int64_t playerID;
  int32_t buffType;
};
struct TameGoes {
  int64_t playerID;
  int32_t buffType;
};

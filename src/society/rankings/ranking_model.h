// The lists behind the ranking popup. Each opening loads them anew.
#pragma once

#include <optional>
#include <vector>

#include "data/records/web_user.h"
#include "engine/routine.h"

// The player's place in a list, from 0.
std::optional<size_t> ownPlaceIn(const std::vector<UserInfo>& users);

struct PopupRankingModel {
  using Users = std::vector<UserInfo>;
  static constexpr int32_t MAX_DAMAGE_RANK = 130;
  // Whether the rank has a reward of its own. The others are paid by their score.
  static constexpr bool isPaidByDamageRank(int64_t rank) { return rank >= 1 && rank <= MAX_DAMAGE_RANK; }

  void Initialize();
  // Loads one list after the other. One that fails stays as it was, and the others are still loaded.
  engine::Routine LoadNewbieWebData();
  engine::Routine LoadNormalWebData();

  static bool IsNormal();
  static bool IsBatchPlayer();  // has played too few matches to be placed, also in the beginners' ladder
  static bool IsNewNormal() { return IsNormal() && !IsBatchPlayer(); }
  // True once the service was asked and has sent no players.
  bool isMissing(const Users& users) const { return isLoaded && users.empty(); }
  const UserInfo* MyDamageUserInfo() const;
  static const Users& UserAsset();

  bool isLoaded = false, hasLadder = false;  // the ladder may be missing after all has been asked for
  int32_t Season = -1, PeopleCount = -1, MyRank = -1;
  Users UserNewbie, User, UserGenius, UserChallenger, UserMaster;
  Users UserDamage, PrevUserDamage, UserHardCoreBest, UserHardCoreCurrent;

 private:
  engine::Routine loadDamage();
  void setOwnPlace(int32_t peopleCount, int32_t rank);
};

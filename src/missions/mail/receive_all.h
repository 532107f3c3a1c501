// What several mails have brought together, or a draw from the box. The popup MAIL_ALL_RESULT shows either.
#pragma once

#include <array>
#include <string_view>

#include "core/game_state.h"
#include "data/records/item_base.h"

struct AllReceiveInfo {
  struct Data {
    int32_t itemType = 0;  // Define::ITEM_TYPE
    int64_t itemValue = 0;
    int32_t itemInfoID = -1, grade = -1;
  };
  // In the order in which they are listed.
  enum Kind {
    wallet,
    playBoxKey,
    other,
    character,
    worldRunPower,
    skillCard,
    goods,
    gachaTicket,
    researchCapsule,
    badgeTicket,
    badge,
    matchingCardPoint,
    pet,
    landmark
  };

  void add(Kind kind, const Data& gain) {
    if (gain.itemValue != 0) gains[kind].push_back(gain);
  }
  bool empty() const {
    return std::ranges::all_of(gains, [](const auto& kind) { return kind.empty(); });
  }

  std::array<std::vector<Data>, landmark + 1> gains;
  int64_t lastCharacterSeq = 0, lastSkillSeq = 0, lastGoodsSeq = 0;
  int32_t openedRandomBoxes = 0;  // their contents come as mails of their own
  std::string_view boxesLeft;     // the text that tells of those still in the mailbox
};

// What a draw from the box has sent to the mailbox.
struct AllBoxGachaReceiveInfo {
  std::vector<REWARD_ITEM_INFO> RewardItems;
};

// The run of "receive all" writes here, from the replies.
struct ReceiveAllRun {
  AllReceiveInfo _allReceiveInfo;
};
inline AllReceiveInfo& allReceiveInfo() { return gameState<ReceiveAllRun>()._allReceiveInfo; }

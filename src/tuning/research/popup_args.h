// What the popups of research are told.
#pragma once

#include "tuning/research/chapters.h"

namespace research {

// RESEARCH_ITEM_INFO
struct NoteInfoArg {
  ResearchContent _researchContent = {};  // for a chapter's reward, its head
  bool _isCompleteReward = false;
  REWARD_ITEM_INFO _chapterReward = {};
  std::array<int32_t, 2> _chapterProgressValue{};  // claimed notes, of how many
};

// RESEARCH_CAPSULE_USE
struct CapsuleUseArg {
  int32_t _noteType = 0;
  int32_t _chapterId = 0;
  int32_t _useItemType = 0;  // a Define::ITEM_TYPE: a capsule that is owned, or the money that pays for one
  int32_t _useCount = 0;     // 1, or the price
  int32_t _capsuleId = 0;
};

// RESEARCH_ITEM_REWARD takes the row of the note, or of the chapter's head, whose reward is claimed. What a
// sale of capsules has brought is shown in the same way.
struct RewardArg {
  const RESEARCH_NOTE* _arg = nullptr;
  std::optional<REWARD_ITEM_INFO> sold = {};
};

}  // namespace research

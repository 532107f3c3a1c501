// Quests of the story, and of a match.
#pragma once

#include "data/records/match_extras.h"
#include "data/records/rows_story.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Reports quest progress: the story quests while they run, the same three entries with a success
// value at the end, and a single in-match quest for a user. The quest records come from the data
// headers and are visited as nested members.
struct P_GC_STORYMODE_QUEST : net::MatchMessage<Packet_GC::GC_STORYMODE_QUEST> {
  std::array<STORYMODE_QUEST_ITEM_INFO, 3> _storyModeQuestInfoList;
  void fields(auto&& f) { FIELDS(_storyModeQuestInfoList); }
};

struct P_GC_STORYMODE_END : net::MatchMessage<Packet_GC::GC_STORYMODE_END> {
  // An int32_t starting at 0, not a bool.
  int32_t success = 0;
  std::array<STORYMODE_QUEST_ITEM_INFO, 3> storyModeQuestInfo;
  void fields(auto&& f) { FIELDS(success, storyModeQuestInfo); }
};

struct P_GC_UPDATE_USER_INGAME_QUEST : net::MatchMessage<Packet_GC::GC_UPDATE_USER_INGAME_QUEST> {
  USER_INGAME_QUEST_INFO ingameUserQuest;
  void fields(auto&& f) { FIELDS(ingameUserQuest); }
};

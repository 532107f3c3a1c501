// What the server has told of the player's research: capsules, notes, and the plays that open a chapter.
#pragma once

#include "core/game_state.h"
#include "data/records/research_records.h"
#include "engine/event.h"

struct ResearchHoldings {
  void AddResearchCapsule(const USER_RESEARCH_CAPSULE& capsuleInfo);
  void AddResearchNote(const USER_RESEARCH_NOTE_INFO& rcInfo);
  void AddUserResearchNotePlayCount(const USER_RESEARCH_PLAYCOUNT_INFO& rpi);  // the first of a chapter holds
  int32_t GetResearchCapsuleCount(int32_t chapterId) const;

  std::vector<USER_RESEARCH_CAPSULE> _listResearchCapsule;
  std::vector<USER_RESEARCH_NOTE_INFO> _listResearchNote;
  std::vector<USER_RESEARCH_PLAYCOUNT_INFO> _listResearchNotePlayCount;

  engine::Event<USER_RESEARCH_NOTE_INFO> OnAddResearchNew;  // a note that was not held
  engine::Event<> OnInitlaizeResearchNew;                   // the list of notes has come
};
inline ResearchHoldings& researchHoldings() { return gameState<ResearchHoldings>(); }

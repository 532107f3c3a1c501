// What the server has told of the player's research: capsules, notes, and the plays that open a chapter.
#pragma once

#include <span>

#include "core/game_state.h"
#include "core/kind_of.h"
#include "core/owned_items.h"
#include "data/records/research_records.h"
#include "engine/event.h"

class Goods;
struct USER_ITEM_DICE;

class ResearchHoldings {
 public:
  void AddResearchCapsule(const USER_RESEARCH_CAPSULE& capsuleInfo);
  void AddResearchNote(const USER_RESEARCH_NOTE_INFO& rcInfo) { AddResearchNotes({&rcInfo, 1}); }
  void AddResearchNotes(std::span<const USER_RESEARCH_NOTE_INFO> notes);
  // Only the first record of a chapter counts.
  void AddUserResearchNotePlayCount(const USER_RESEARCH_PLAYCOUNT_INFO& rpi);

  int32_t GetResearchCapsuleCount(int32_t chapterId) const;
  std::vector<USER_RESEARCH_CAPSULE> GetResearchCapsuleList() const;  // without those that are used up

  // The head of a chapter is its note 0. None for what the player has not begun.
  const USER_RESEARCH_NOTE_INFO* GetUserResearchNote(int32_t chapterId, int32_t idx) const;
  std::vector<USER_RESEARCH_NOTE_INFO> GetUserResearchNoteList(int32_t chapterId) const;
  int32_t GetUserResearchNotePlayCount(int32_t noteType, int32_t chapterId) const;
  int32_t fullNotes(int32_t chapterId) const;  // without its head

  // Adds the learned notes that strengthen such an item.
  void GetApplyResearchNoteList(KindOf<Define::NOTE_TYPE> noteType, int32_t itemId, int32_t grade,
                                std::vector<const RESEARCH_NOTE*>& listAbility) const;
  std::vector<const RESEARCH_NOTE*> notesFor(KindOf<Define::NOTE_TYPE> noteType, int32_t itemId,
                                             int32_t grade) const;
  void GetAbilityNoteList(USER_NOTE_INFO& userNoteInfo) const;     // the learned notes with an ability
  void GetAbilityNoteListAll(USER_NOTE_INFO& userNoteInfo) const;  // of every kind that was begun

  bool IsNewIconResearch() const;

  using Chapter = std::pair<int32_t, int32_t>;                            // its note type and id
  CustomDictionary<int32_t, USER_RESEARCH_CAPSULE> _listResearchCapsule;  // by chapter
  // By chapter and idx.
  CustomDictionary<std::pair<Chapter, int32_t>, USER_RESEARCH_NOTE_INFO> _listResearchNote;
  std::map<Chapter, int32_t> _listResearchNotePlayCount;

  engine::Event<USER_RESEARCH_NOTE_INFO> OnAddResearchNew;  // a note that was not held
  engine::Event<> OnInitializeResearchNew;                  // the list of notes has come

 private:
  void learn();

  std::vector<const RESEARCH_NOTE*> learned_;  // rows with an ability whose reward was taken
};
inline ResearchHoldings& researchHoldings() { return gameState<ResearchHoldings>(); }

namespace research {

bool strengthensItems(const RESEARCH_NOTE& note);

// The learned notes that strengthen it.
std::vector<const RESEARCH_NOTE*> notesOf(const Goods& goods);
std::vector<const RESEARCH_NOTE*> notesOf(const USER_ITEM_DICE& dice);

}  // namespace research

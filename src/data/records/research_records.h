// Research notes and capsules.
#pragma once

#include <functional>

#include "data/records/codec.h"
#include "data/records/json_node.h"

struct RESEARCH_NOTE;

struct USER_RESEARCH_CAPSULE {
  int64_t m_account_seq = 0;
  int32_t m_chapter_id = 0;
  int32_t m_quantity = 0;
  void fields(auto&& f) { FIELDS(m_account_seq, m_chapter_id, m_quantity); }
};

// Plays that count toward a note.
struct USER_RESEARCH_PLAYCOUNT_INFO {
  int64_t m_account_seq = 0;
  int32_t m_note_type = 0;  // Define::NOTE_TYPE
  int32_t m_chapter_id = 0;
  int32_t m_idx = 0;
  int32_t m_play_count = 0;
  void fields(auto&& f) { FIELDS(m_account_seq, m_note_type, m_chapter_id, m_idx, m_play_count); }
};

struct USER_RESEARCH_NOTE_INFO {
  int64_t m_account_seq = 0;
  int32_t m_note_type = 0;  // Define::NOTE_TYPE
  int32_t m_chapter_id = 0;
  int32_t m_idx = 0;
  int32_t m_gauge = 0;
  bool m_got_reward = false;
  void fields(auto&& f) { FIELDS(m_account_seq, m_note_type, m_chapter_id, m_idx, m_gauge, m_got_reward); }
  void ParseJson(data::JsonNode node);
};

// A learned note.
struct NOTE_CHAPTER_ID_IDX {
  int32_t chapter_id = -1;
  int32_t idx = -1;
  void fields(auto&& f) { FIELDS(chapter_id, idx); }
};

// The notes that a player has learned, and the abilities that they give to the player's items.
struct USER_NOTE_INFO {
  std::vector<NOTE_CHAPTER_ID_IDX> listChapterData;
  std::vector<const RESEARCH_NOTE*> listAbilityResearchNotes;  // made by GenerateAbilityList
  void fields(auto&& f) { f.counted(listChapterData, 32); }

  // `find` looks a note up in the tables by chapter and index. What it does not know is left out.
  using Find = std::function<const RESEARCH_NOTE*(int32_t chapterId, int32_t idx)>;
  void GenerateAbilityList(const Find& find);

  // The notes that give an item this ability. The item is named by its Define::ITEM_TYPE and its id in the
  // catalogue. For skill cards every ability counts, in GetAbilityNoteList for goods too.
  const RESEARCH_NOTE* GetAbilityNote(int32_t applyType, int32_t applyId, int32_t abilityType) const;
  std::vector<const RESEARCH_NOTE*> GetAbilityNoteList(int32_t applyType, int32_t applyId,
                                                       int32_t abilityType) const;
  // The sum over all notes with that very ability.
  int32_t GetAbilityNoteValue(int32_t applyType, int32_t applyId, int32_t abilityType) const;
};

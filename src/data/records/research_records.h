// Research notes and capsules.
#pragma once

#include "data/records/codec.h"
#include "data/records/json_node.h"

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

// The notes that a player has learned.
struct USER_NOTE_INFO {
  std::vector<NOTE_CHAPTER_ID_IDX> listChapterData;
  void fields(auto&& f) { f.counted(listChapterData, 32); }
};

// Research notes and capsules.
#pragma once

#include "data/records/codec.h"

// Research capsules of one chapter held by the account.
struct USER_RESEARCH_CAPSULE {
  int64_t m_account_seq = 0;
  int32_t m_chapter_id = 0;
  int32_t m_quantity = 0;
  void fields(auto&& f) { FIELDS(m_account_seq, m_chapter_id, m_quantity); }
};

// Plays counted toward one note.
struct USER_RESEARCH_PLAYCOUNT_INFO {
  int64_t m_account_seq = 0;
  int32_t m_note_type = 0;
  int32_t m_chapter_id = 0;
  int32_t m_idx = 0;
  int32_t m_play_count = 0;
  void fields(auto&& f) { FIELDS(m_account_seq, m_note_type, m_chapter_id, m_idx, m_play_count); }
};

// One note's progress gauge and whether its reward was taken. It is also read from JSON inside a
// profile reply: m_account_seq from "account_seq" (read as a 32-bit integer), m_note_type from "note_type",
// m_chapter_id from "chapter_id", m_idx from "idx", m_gauge from "gauge" (integers) and m_got_reward from
// "got_reward" (boolean).
struct USER_RESEARCH_NOTE_INFO {
  int64_t m_account_seq = 0;
  int32_t m_note_type = 0;
  int32_t m_chapter_id = 0;
  int32_t m_idx = 0;
  int32_t m_gauge = 0;
  bool m_got_reward = false;
  void fields(auto&& f) { FIELDS(m_account_seq, m_note_type, m_chapter_id, m_idx, m_gauge, m_got_reward); }
};

// A learned note.
struct NOTE_CHAPTER_ID_IDX {
  int32_t chapter_id = -1;
  int32_t idx = -1;
  void fields(auto&& f) { FIELDS(chapter_id, idx); }
};

struct USER_NOTE_INFO {
  std::array<NOTE_CHAPTER_ID_IDX, 32> listChapterData;
  void fields(auto&& f) { FIELDS(listChapterData); }
};

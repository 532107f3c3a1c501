#include "data/records/research_records.h"

void USER_RESEARCH_NOTE_INFO::ParseJson(data::JsonNode node) {
  node.read("account_seq", m_account_seq);
  node.read("note_type", m_note_type);
  node.read("chapter_id", m_chapter_id);
  node.read("idx", m_idx);
  node.read("gauge", m_gauge);
  node.read("got_reward", m_got_reward);
}

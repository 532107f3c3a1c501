#include "data/records/research_records.h"

#include "data/records/define.h"
#include "data/records/note_targets.h"

void USER_RESEARCH_NOTE_INFO::ParseJson(data::JsonNode node) {
  node.read("account_seq", m_account_seq);
  node.read("note_type", m_note_type);
  node.read("chapter_id", m_chapter_id);
  node.read("idx", m_idx);
  node.read("gauge", m_gauge);
  node.read("got_reward", m_got_reward);
}

void USER_NOTE_INFO::GenerateAbilityList(const Find& find) {
  listAbilityResearchNotes.clear();
  for (const auto& learned : listChapterData)
    if (const RESEARCH_NOTE* note = find(learned.chapter_id, learned.idx))
      listAbilityResearchNotes.push_back(note);
}

const RESEARCH_NOTE* USER_NOTE_INFO::GetAbilityNote(int32_t applyType, int32_t applyId,
                                                    int32_t abilityType) const {
  const bool anyAbility = applyType == Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD;
  for (const RESEARCH_NOTE* note : listAbilityResearchNotes)
    if (strengthens(*note, applyType, applyId) && (anyAbility || note->m_abilityType == abilityType))
      return note;
  return nullptr;
}

std::vector<const RESEARCH_NOTE*> USER_NOTE_INFO::GetAbilityNoteList(int32_t applyType, int32_t applyId,
                                                                     int32_t abilityType) const {
  const bool anyAbility =
      applyType == Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD || applyType == Define::ITEM_TYPE::ITEM_TYPE_GOODS;
  std::vector<const RESEARCH_NOTE*> notes;
  for (const RESEARCH_NOTE* note : listAbilityResearchNotes)
    if (strengthens(*note, applyType, applyId) && (anyAbility || note->m_abilityType == abilityType))
      notes.push_back(note);
  return notes;
}

int32_t USER_NOTE_INFO::GetAbilityNoteValue(int32_t applyType, int32_t applyId, int32_t abilityType) const {
  int32_t sum = 0;
  for (const RESEARCH_NOTE* note : listAbilityResearchNotes)
    if (strengthens(*note, applyType, applyId) && note->m_abilityType == abilityType)
      sum += note->m_abilityValue;
  return sum;
}

#include "items/owned/research_holdings.h"

#include "data/records/define.h"
#include "items/owned/research_marks.h"
#include "net/game/wire.h"
#include "net/messages/research.h"

namespace {

const net::Store capsules{[](const P_GC_USER_CAPSULE& list) {
  for (const auto& capsule : list.listCapsules) researchHoldings().AddResearchCapsule(capsule);
}};

const net::Store notes{[](const P_GC_USER_RESEARCH_NOTE& list) {
  for (const auto& note : list.listNotes) researchHoldings().AddResearchNote(note);
  research::markFirstNotes();
  researchHoldings().OnInitlaizeResearchNew();
}};

const net::Store plays{[](const P_GC_USER_RESEARCH_LOCKED& list) {
  for (const auto& count : list.listNotesLockInfo) researchHoldings().AddUserResearchNotePlayCount(count);
}};

bool isSameChapter(const auto& a, const auto& b) {
  return a.m_note_type == b.m_note_type && a.m_chapter_id == b.m_chapter_id;
}

}  // namespace

void ResearchHoldings::AddResearchCapsule(const USER_RESEARCH_CAPSULE& capsuleInfo) {
  const auto held =
      std::ranges::find(_listResearchCapsule, capsuleInfo.m_chapter_id, &USER_RESEARCH_CAPSULE::m_chapter_id);
  if (held == _listResearchCapsule.end())
    _listResearchCapsule.push_back(capsuleInfo);
  else
    held->m_quantity = capsuleInfo.m_quantity;
}

void ResearchHoldings::AddResearchNote(const USER_RESEARCH_NOTE_INFO& rcInfo) {
  const auto held = std::ranges::find_if(_listResearchNote, [&](const auto& note) {
    return isSameChapter(note, rcInfo) && note.m_idx == rcInfo.m_idx;
  });
  if (held == _listResearchNote.end())
    _listResearchNote.push_back(rcInfo), research::markNewNote(rcInfo), OnAddResearchNew(rcInfo);
  else
    *held = rcInfo;
  if (rcInfo.m_note_type == Define::NOTE_TYPE::SKILLCARD)
    engine::notBuilt("Inventory.GetApplyResearchNoteList");  // anew for the _listAbility of every owned card
}

void ResearchHoldings::AddUserResearchNotePlayCount(const USER_RESEARCH_PLAYCOUNT_INFO& rpi) {
  if (std::ranges::none_of(_listResearchNotePlayCount,
                           [&](const auto& held) { return isSameChapter(held, rpi); }))
    _listResearchNotePlayCount.push_back(rpi);
}

int32_t ResearchHoldings::GetResearchCapsuleCount(int32_t chapterId) const {
  const auto held = std::ranges::find(_listResearchCapsule, chapterId, &USER_RESEARCH_CAPSULE::m_chapter_id);
  return held == _listResearchCapsule.end() ? 0 : held->m_quantity;
}

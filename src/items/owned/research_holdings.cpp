#include "items/owned/research_holdings.h"

#include <map>
#include <set>

#include "app/game_global.h"
#include "data/records/define.h"
#include "data/records/research_chapter.h"
#include "data/records/rows_collection.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "items/owned/research_marks.h"
#include "net/game/wire.h"
#include "net/messages/research.h"
#include "rules/alert_marks.h"

namespace {

const net::OnMessage capsules{[](const P_GC_USER_CAPSULE& list) {
  for (const auto& capsule : list.listCapsules) researchHoldings().AddResearchCapsule(capsule);
}};

const net::OnMessage notes{[](const P_GC_USER_RESEARCH_NOTE& list) {
  researchHoldings().AddResearchNotes(list.listNotes);
  research::markFirstNotes();
  researchHoldings().OnInitializeResearchNew();
}};

const net::OnMessage plays{[](const P_GC_USER_RESEARCH_LOCKED& list) {
  for (const auto& count : list.listNotesLockInfo) researchHoldings().AddUserResearchNotePlayCount(count);
}};

ResearchHoldings::Chapter chapterOf(const auto& record) { return {record.m_note_type, record.m_chapter_id}; }

const RESEARCH_NOTE* rowOf(const USER_RESEARCH_NOTE_INFO& note) {
  return tables().GetResearchNoteListByChapterId(note.m_chapter_id, note.m_idx);
}
bool isFull(const USER_RESEARCH_NOTE_INFO& note) {
  const RESEARCH_NOTE* row = rowOf(note);
  return row && note.m_gauge >= row->m_max_gauge;
}

const MarkSource somethingToDo{Mark::research, [] { return researchHoldings().IsNewIconResearch(); }};

}  // namespace

void ResearchHoldings::AddResearchCapsule(const USER_RESEARCH_CAPSULE& capsuleInfo) {
  _listResearchCapsule[capsuleInfo.m_chapter_id] = capsuleInfo;
}

void ResearchHoldings::AddResearchNotes(std::span<const USER_RESEARCH_NOTE_INFO> notes) {
  bool isAboutCards = false;
  for (const USER_RESEARCH_NOTE_INFO& note : notes) {
    isAboutCards |= note.m_note_type == Define::NOTE_TYPE::SKILLCARD;
    const std::pair key(chapterOf(note), note.m_idx);
    const bool isNew = !_listResearchNote.contains(key);
    _listResearchNote[key] = note;
    if (!isNew) continue;
    research::markNewNote(note);
    OnAddResearchNew(note);
  }
  learn();
  if (!isAboutCards) return;
  for (const auto& card : inventory()._skillCardList)
    card->_listAbility =
        notesFor(Define::NOTE_TYPE::SKILLCARD, card->iteminfo_skill_ID(), card->skillCardInfo()->level);
}

void ResearchHoldings::learn() {
  learned_.clear();
  for (const auto& [key, note] : _listResearchNote)
    if (const RESEARCH_NOTE* row = note.m_got_reward ? rowOf(note) : nullptr;
        row && research::strengthensItems(*row))
      learned_.push_back(row);
  USER_NOTE_INFO& own = global().ownRecords().OwnAbilityNoteInfo;
  own = {};
  GetAbilityNoteList(own);
  own.listAbilityResearchNotes = learned_;
}

void ResearchHoldings::AddUserResearchNotePlayCount(const USER_RESEARCH_PLAYCOUNT_INFO& rpi) {
  _listResearchNotePlayCount.emplace(chapterOf(rpi), rpi.m_play_count);
}

int32_t ResearchHoldings::GetResearchCapsuleCount(int32_t chapterId) const {
  return _listResearchCapsule.contains(chapterId) ? _listResearchCapsule.at(chapterId).m_quantity : 0;
}

std::vector<USER_RESEARCH_CAPSULE> ResearchHoldings::GetResearchCapsuleList() const {
  std::vector<USER_RESEARCH_CAPSULE> left;
  for (const auto& [chapterId, capsule] : _listResearchCapsule)
    if (capsule.m_quantity > 0) left.push_back(capsule);
  return left;
}

const USER_RESEARCH_NOTE_INFO* ResearchHoldings::GetUserResearchNote(int32_t chapterId, int32_t idx) const {
  for (const auto& [key, note] : _listResearchNote)
    if (note.m_chapter_id == chapterId && note.m_idx == idx) return &note;
  return nullptr;
}

std::vector<USER_RESEARCH_NOTE_INFO> ResearchHoldings::GetUserResearchNoteList(int32_t chapterId) const {
  std::vector<USER_RESEARCH_NOTE_INFO> notes;
  for (const auto& [key, note] : _listResearchNote)
    if (note.m_chapter_id == chapterId) notes.push_back(note);
  return notes;
}

int32_t ResearchHoldings::GetUserResearchNotePlayCount(int32_t noteType, int32_t chapterId) const {
  const auto found = _listResearchNotePlayCount.find({noteType, chapterId});
  return found == _listResearchNotePlayCount.end() ? 0 : found->second;
}

int32_t ResearchHoldings::fullNotes(int32_t chapterId) const {
  return static_cast<int32_t>(
      std::ranges::count_if(_listResearchNote | std::views::values, [=](const USER_RESEARCH_NOTE_INFO& note) {
        return note.m_chapter_id == chapterId && note.m_idx > 0 && isFull(note);
      }));
}

void ResearchHoldings::GetApplyResearchNoteList(KindOf<Define::NOTE_TYPE> noteType, int32_t itemId,
                                                int32_t grade,
                                                std::vector<const RESEARCH_NOTE*>& listAbility) const {
  for (const RESEARCH_NOTE* row : learned_)
    if (row->m_note_type == noteType && std::ranges::count(*row->m_apply_ids, itemId) > 0 &&
        row->m_apply_min <= grade && grade <= row->m_apply_max)
      listAbility.push_back(row);
}

std::vector<const RESEARCH_NOTE*> ResearchHoldings::notesFor(KindOf<Define::NOTE_TYPE> noteType,
                                                             int32_t itemId, int32_t grade) const {
  std::vector<const RESEARCH_NOTE*> notes;
  GetApplyResearchNoteList(noteType, itemId, grade, notes);
  return notes;
}

void ResearchHoldings::GetAbilityNoteList(USER_NOTE_INFO& userNoteInfo) const {
  for (const RESEARCH_NOTE* row : learned_)
    userNoteInfo.listChapterData.push_back({row->m_chapter_id, row->m_idx});
}

void ResearchHoldings::GetAbilityNoteListAll(USER_NOTE_INFO& userNoteInfo) const {
  std::set<int32_t> kinds;
  std::set<std::pair<int32_t, int32_t>> listed;
  for (const NOTE_CHAPTER_ID_IDX& note : userNoteInfo.listChapterData)
    listed.emplace(note.chapter_id, note.idx);
  for (const auto& [key, note] : _listResearchNote) {
    if (!kinds.insert(note.m_note_type).second) continue;
    for (const RESEARCH_NOTE& row : tables().GetResearchNoteList(note.m_note_type))
      if (research::strengthensItems(row) && listed.emplace(row.m_chapter_id, row.m_idx).second)
        userNoteInfo.listChapterData.push_back({row.m_chapter_id, row.m_idx});
  }
}

bool ResearchHoldings::IsNewIconResearch() const {
  std::map<int32_t, int32_t> full;  // notes of each chapter
  for (const auto& [key, note] : _listResearchNote) {
    const bool isFullNote = note.m_idx != 0 && isFull(note);
    if (!note.m_got_reward && (isFullNote || GetResearchCapsuleCount(note.m_chapter_id) > 0)) return true;
    if (isFullNote) ++full[note.m_chapter_id];
  }
  return std::ranges::any_of(_listResearchNote | std::views::values,
                             [&](const USER_RESEARCH_NOTE_INFO& note) {
                               return note.m_idx == 0 && !note.m_got_reward &&
                                      full[note.m_chapter_id] >= notesOfChapter;
                             }) ||
         research::IsResearchNoteRedDot();
}

namespace research {

bool strengthensItems(const RESEARCH_NOTE& note) { return note.m_apply_type >= 1 || !note.m_script->empty(); }

std::vector<const RESEARCH_NOTE*> notesOf(const Goods& goods) {
  return researchHoldings().notesFor(Define::NOTE_TYPE::GOODS, goods._id(), goods._grade());
}
std::vector<const RESEARCH_NOTE*> notesOf(const USER_ITEM_DICE& dice) {
  return researchHoldings().notesFor(Define::NOTE_TYPE::DICE, dice.iteminfo_dice_ID, dice.enchant_value);
}

}  // namespace research

/*
 * Keeps the set of chapters with a red dot in the game state. markFirstNotes fills it from the
 * tables and the notes held, after which markNewNote adjusts it and UpdateResearchNoteRedDot takes
 * a chapter out. These tell marksChanged, so whoever draws the dots can ask again. Whether a
 * guild's chapter is usable is also checked at each question about a chapter, so its mark can stay
 * in the set while it is hidden.
 */
#include "items/owned/research_marks.h"

#include <set>

#include "app/guild_manager.h"
#include "data/records/define.h"
#include "data/records/research_chapter.h"
#include "data/records/rows_collection.h"
#include "data/tables/data_manager.h"
#include "items/owned/research_holdings.h"
#include "rules/alert_marks.h"
#include "rules/refusal.h"

namespace {

struct RedDots {
  std::set<int32_t> chapters;
  bool isReady = false;
};
RedDots& redDots() { return gameState<RedDots>(); }

}  // namespace

namespace research {

void markFirstNotes() {
  using Kind = Define::NOTE_TYPE;
  for (const int32_t kind : {Kind::CHARACTER, Kind::DICE, Kind::GOODS, Kind::SKILLCARD, Kind::GUILD}) {
    std::set<int32_t> met;
    for (const RESEARCH_NOTE& row : tables().GetResearchNoteList(kind)) {
      // One row is enough to open the way for markNewNote, which ignores notes before that.
      redDots().isReady = true;
      // Only the first row of a chapter, in the table's order, decides on its mark: for later rows
      // the insert fails and the note isn't looked at.
      if (met.insert(row.m_chapter_id).second && IsResearchNoteRedDot(row.m_chapter_id, row.m_idx))
        redDots().chapters.insert(row.m_chapter_id);
    }
  }
  marksChanged()();
}

void markNewNote(const USER_RESEARCH_NOTE_INFO& note) {
  if (!redDots().isReady || !IsUsableGuild(note.m_chapter_id)) return;
  const bool wasMarked = !redDots().chapters.insert(note.m_chapter_id).second;
  if (wasMarked && note.m_got_reward) redDots().chapters.erase(note.m_chapter_id);
  marksChanged()();
}

bool IsResearchNoteRedDot() {
  return std::ranges::any_of(redDots().chapters, [](int32_t chapter) { return IsUsableGuild(chapter); });
}
bool IsResearchNoteRedDot(int32_t chapterId) {
  return IsUsableGuild(chapterId) && redDots().chapters.contains(chapterId);
}
bool IsResearchNoteRedDot(int32_t chapterId, int32_t index) {
  const USER_RESEARCH_NOTE_INFO* note = researchHoldings().GetUserResearchNote(chapterId, index);
  return researchHoldings().GetResearchCapsuleCount(chapterId) > 0 && note && !note->m_got_reward;
}

void UpdateResearchNoteRedDot(int32_t chapterId) {
  if (redDots().chapters.erase(chapterId) > 0) marksChanged()();
}

Refusal whyNoGuildResearch() {
  const GuildManager& guild = GuildManager::instance();
  if (!GuildManager::IsGuildJoin()) return Refusal::toast("mb_guild_tap_alert_desc");
  // A Refusal counts as true when it holds a reason, so the first obstacle found is the one the
  // player is told.
  if (Refusal isNew = guild.whyNoActivity()) return isNew;
  return guild.IsGuildMatchTime() ? Refusal() : Refusal::toast("NONE_GUILD_TIME");
}

bool IsUsableGuild(int32_t chapterId) {
  return noteTypeOf(chapterId) != Define::NOTE_TYPE::GUILD || !whyNoGuildResearch();
}

}  // namespace research

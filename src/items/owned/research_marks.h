// Which chapters of the research carry a red dot: a note can be worked on, and nobody has looked yet.
#pragma once

#include <cstdint>

#include "rules/refusal.h"

struct USER_RESEARCH_NOTE_INFO;

namespace research {

void markFirstNotes();                                  // to be called when the list of notes has come
void markNewNote(const USER_RESEARCH_NOTE_INFO& note);  // to be called when a new note has come

bool IsResearchNoteRedDot();  // any chapter
bool IsResearchNoteRedDot(int32_t chapterId);
bool IsResearchNoteRedDot(int32_t chapterId, int32_t index);
void UpdateResearchNoteRedDot(int32_t chapterId);  // to be called when the player has looked at the chapter

Refusal whyNoGuildResearch();           // why the player can't take part in the guild's research now
bool IsUsableGuild(int32_t chapterId);  // false for a guild's chapter while they can't

}  // namespace research

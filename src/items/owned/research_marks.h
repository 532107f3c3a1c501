// Which chapters of the research carry a red dot: a note can be worked on, and nobody has looked yet.
#pragma once

#include <cstdint>

struct USER_RESEARCH_NOTE_INFO;

namespace research {

void markFirstNotes();                                  // to be called when the list of notes has come
void markNewNote(const USER_RESEARCH_NOTE_INFO& note);  // to be called when a new note has come

bool IsResearchNoteRedDot();  // any chapter
bool IsResearchNoteRedDot(int32_t chapterId);
bool IsResearchNoteRedDot(int32_t chapterId, int32_t index);
void UpdateResearchNoteRedDot(int32_t chapterId);  // to be called when the player has looked at the chapter
bool IsUsableGuild(int32_t chapterId);             // false for a guild's chapter outside of the guild matches

}  // namespace research

// What all chapters of research have alike.
#pragma once

#include "data/records/define.h"

// The chapter's Define::NOTE_TYPE: 20003 is one of type 2.
constexpr int32_t noteTypeOf(int32_t chapterId) { return chapterId / Define::RESEARCH_NOTE_CHAPTER_SEED; }

constexpr int32_t notesOfChapter = Define::MAX_CHAPTER_CONTENT_COUNT;  // beside its head, which is note 0

// What the number of a research chapter tells.
#pragma once

#include "data/records/define.h"

// The chapter's Define::NOTE_TYPE: 20003 is one of type 2.
constexpr int32_t noteTypeOf(int32_t chapterId) { return chapterId / Define::RESEARCH_NOTE_CHAPTER_SEED; }

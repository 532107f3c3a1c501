#pragma once

#include "data/records/rows_collection.h"

// Whether the note of the research strengthens this item.
inline bool strengthens(const RESEARCH_NOTE& note, int32_t itemType, int32_t itemId) {
  return note.m_apply_type == itemType && std::ranges::count(*note.m_apply_ids, itemId) > 0;
}

// What the texts of a research note quote.
#pragma once

#include "data/records/rows_collection.h"
#include "engine/text_parts.h"
#include "text/format.h"

inline std::vector<text::Value> noteValues(const RESEARCH_NOTE& note) {
  std::vector<text::Value> values;
  for (const std::string_view value : engine::filledParts(note.m_desc_arg.view(), ";"))
    values.emplace_back(value);
  return values;
}

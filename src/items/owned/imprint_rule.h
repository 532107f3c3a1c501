#pragma once

#include "data/records/rows_imprint.h"
#include "data/tables/data_manager.h"

// Whether items of this grade and edition take an imprint.
inline bool takesImprint(ImprintType::Type kind, int32_t grade, int32_t edition) {
  const auto* rule = data::firstWhere(tables().ImprintConstInfos,
                                      [&](const IMPRINT_CONST_INFO& row) { return row.type == kind; });
  return rule && grade >= rule->minGrade && edition >= rule->minEditionNum && edition < rule->maxEditionNum;
}

// The limits among the numbered settings. A table that lacks one, or tells less than 1, sets none: nobody may be kept
// out by a limit of 0.
#pragma once

#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"

inline int32_t uiLimit(UIDefine::TYPE type) {
  const int32_t told = tables().GetUiDefineValue(type);
  return told > 0 ? told : INT32_MAX;
}

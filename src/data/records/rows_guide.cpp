#include "data/records/rows_guide.h"

#include "data/records/row_registry.h"
#include "engine/numbers.h"

TABLE_ROWS(GUIDE_TYPE_INFO, GUIDE_SUBTYPE_INFO, GUIDE_LEFTBUTTON_INFO, GUIDE_RLAYOUT_ONE_INFO,
           GUIDE_RLAYOUT_TWO_INFO, GUIDE_RLAYOUT_THREE_INFO, GUIDE_CTRL_INFO)

std::string guideContentName(int32_t content) { return constantsOf(EContent::None).name(content); }

int32_t guideContent(std::string_view name) {
  if (const auto number = engine::toNumber<int32_t>(name)) return *number;
  return constantsOf(EContent::None).value(name).value_or(EContent::None);
}

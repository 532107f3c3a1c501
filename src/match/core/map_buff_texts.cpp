#include "match/core/map_buff_texts.h"

#include "data/records/rows_map.h"
#include "text/format.h"
#include "text/text_of.h"

std::optional<std::string> mapBuffText(int32_t buffType, const MAP_ABILITY_INFO& row) {
  constexpr int32_t quotesValue = 0, quotesValueAndTurns = 1, quotesValueToo = 39;
  const auto argument = [&row](size_t index) {
    const bool has = !row.scriptList.empty() && index < row.scriptList[0].args.size();
    return has ? row.scriptList[0].args[index] : std::string();
  };
  const std::string told = text::of(row.descIndex.view());
  if (buffType == quotesValue || buffType == quotesValueToo) return text::format(told, argument(1));
  if (buffType == quotesValueAndTurns) return text::format(told, argument(2), argument(1));
  return {};
}

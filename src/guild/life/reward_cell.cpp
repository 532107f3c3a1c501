/*
 * Fills or hides a single reward cell from a mail record, and words two rank bounds as one ordinal
 * or a span.
 */
#include "guild/life/reward_cell.h"

#include "text/string_manager.h"
#include "text/text_of.h"

void guildlife::ResultReward::Init(const USER_MAIL_INFO& info) const {
  // A seq below 1 means an empty record; the icon and count keep their old content under the
  // hidden root.
  root_->setActive(info.seq >= 1);
  if (info.seq < 1) return;
  texIco_->setPath(StringManager::GetTextureNameFromItemType(info.itemType, info.iteminfo_ID));
  lblCount_->setText(strings().GetItemCountString(info.itemType, info.itemValue, info.iteminfo_ID, false));
}

std::string guildlife::rankRange(int64_t least, int64_t most) {
  if (least == most) return text::of("r_RankStringIndex2", StringManager::GetOrdinalNumber(least));
  return text::of("r_RankStringIndex", StringManager::GetOrdinalNumber(least),
                  StringManager::GetOrdinalNumber(most));
}

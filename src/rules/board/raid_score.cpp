#include "rules/board/raid_score.h"

#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"

int64_t util::GuildRaidCalcScore(int64_t score) {
  const int32_t set = tables().GetUiDefineValue(UIDefine::GUILD_RAID_POINT_RATE);
  const int64_t rate = set < 1 ? scorePerRaidPoint : set;
  return score / rate + (score % rate > 0 ? 1 : 0);
}

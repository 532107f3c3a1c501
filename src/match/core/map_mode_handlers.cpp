// What the messages about the maps' own rules change.
#include "app/game_global.h"
#include "app/guild_support_items.h"
#include "data/records/match_player.h"
#include "match/core/ingame_main.h"
#include "net/messages/map_items.h"
#include "net/messages/map_raid.h"
#include "net/messages/match_abilities.h"
#include "rules/play_type_helper.h"

using engine::Routine;

Routine Deferred_GC_SET_MAP_ABILITY_GRADE(ingame_main& main, P_GC_SET_MAP_ABILITY_GRADE p) {
  Player* player = main.GetPlayer(p.targetPlayerID);
  if (!player) co_return;
  player->MapAbilityGrade = p.grade;
  player->mapAbilityGradeChanged(*player);
}
const MatchHandler mapAbilityGrade{Deferred_GC_SET_MAP_ABILITY_GRADE};

Routine Deferred_GC_RUN_GOODS(ingame_main& main, P_GC_RUN_GOODS p) {
  constexpr int32_t slots = 8;
  // With the goods' row, at the target's panel; for the types 66 and 69 when the user passes the start.
  engine::notBuilt("Player.ShowGoodsAlert, UpdateGoodsActiveCount");
  if (const Player* user = main.GetPlayer(p.playerID);
      user && p.slotIdx < 0 && PlayTypeHelper::IsPlayGuildRaid(GameGlobal::Instance().RoomInfo.playType) &&
      user->SupportGoods().goods.iteminfo_ID == p.goodsID)
    user->SupportGoods().SetCurGoodsActiveCount(p.remainCount);
  if (p.slotIdx < 0 || p.slotIdx >= slots) co_return;
  if (Player* owner = main.GetPlayer(p.targetPlayerID))
    owner->PlayInfo()._curGoodsHaveRun[p.slotIdx] = p.haveRun;
  if (Player* user = main.GetPlayer(p.playerID))
    if (auto& left = user->PlayInfo()._curGoodsActiveCount._curGoodsActiveCount; left[p.slotIdx] >= 0)
      left[p.slotIdx] = p.remainCount;
}
const MatchHandler runGoods{Deferred_GC_RUN_GOODS};

Routine Deferred_GC_GUILD_RAID_PLAY_INFO(ingame_main& main, P_GC_GUILD_RAID_PLAY_INFO p) {
  if (p.playerID == main.CurrentMyPlayerID && p.achieveCurrency > 0)
    main._guildRaidAchieveCurrency = p.achieveCurrency;
  co_return;
}
const MatchHandler guildRaidPlayInfo{Deferred_GC_GUILD_RAID_PLAY_INFO};

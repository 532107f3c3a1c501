#include "rules/item_locks.h"

#include "app/game_global.h"

bool ExtensionDefine::IsBanLockTeamTagPreset(TournamentItem::EItem itemType, int64_t seq) {
  return global().IsPresetLockTime && global().IsPresetLockTime() && global()._teamTagEquipInfo &&
         !global()._teamTagGroupInfo.IsObserverState(global().account_Seq, global()._teamTagUserInfo) &&
         global()._teamTagEquipInfo->IsExistItem(itemType, seq);
}

bool ExtensionDefine::IsBanLock(TournamentItem::EItem itemType, int64_t seq) {
  const auto& tournament = global().TournamentItemBanLock;
  return tournament && seq > 0 && (IsBanLockTeamTagPreset(itemType, seq) || tournament(itemType, seq));
}

bool ExtensionDefine::IsRaidBan(TournamentItem::EItem itemType, int64_t seq) {
  const auto holds = [&](const USER_GUILD_RAID_EQUIP_INFO& preset) {
    switch (itemType) {
      case TournamentItem::Character:
        return preset.characterSeq == seq;
      case TournamentItem::Dice:
        return preset.diceSeq == seq;
      case TournamentItem::SkillCard:
        return std::ranges::count(preset.skillcardSeq, seq) > 0;
      case TournamentItem::Goods:
        return std::ranges::count(preset.goodsSeq, seq) > 0;
      default:
        return false;
    }
  };
  return seq > 0 && std::ranges::any_of(global().UserGuildRaidEquipInfo, holds);
}

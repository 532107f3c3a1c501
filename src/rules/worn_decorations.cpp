#include "rules/worn_decorations.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_tip.h"
#include "data/tables/data_manager.h"

int32_t wornDecoration(const USER_DECO_EQUIP_INFO& worn, DecoKind kind) {
  constexpr int32_t noFlag = 0;
  return worn.GetEquipId(util::DecoTypeToIndex(kind), noFlag);
}

int32_t ownDecoration(DecoKind kind) {
  if (kind == Define::DECO_TYPE::MCC) return tables().GetNationalFlagInfo(global().OwnerInfo.mcc).flagID;
  return wornDecoration(global().EquipInfo.decoEquipInfo, kind);
}

int32_t characterOfSkin(int32_t decoration) {
  const auto* skin = tables().DecorationItems.find(decoration);
  return skin && skin->characterSkinID > 0 ? skin->characterSkinID : -1;
}

int32_t skinCharacter(const USER_DECO_EQUIP_INFO& worn) {
  return characterOfSkin(wornDecoration(worn, Define::DECO_TYPE::CHARACTER_SKIN));
}

int32_t ownShownCharacter() {
  const USER_EQUIP_INFO& own = global().EquipInfo;
  const int32_t skin = skinCharacter(own.decoEquipInfo);
  return skin > 0 ? skin : own.character.iteminfo_char_ID;
}

#include "maps/western/western_model.h"

#include "data/records/effect_types.h"
#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"
#include "maps/shared/ability_rows.h"
#include "maps/shared/told_anew.h"
#include "match/core/ingame_main.h"
#include "match/core/map_model.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "net/messages/map_western.h"

using engine::Routine;
using Mark = Define::WESTERN_MARK_TYPES;

WesternRows::WesternRows(const ingame_main& main) : Season(mapSeason(main)) {}

const WESTERN_WEAPON_DATA* WesternRows::weapon(int32_t id) const {
  return tables().GetWesternWeapon(Season, id);
}

const WESTERN_MARK_DATA* WesternRows::mark(int32_t id) const { return tables().GetWesternMark(Season, id); }

const WESTERN_MARK_DATA* WesternRows::realMark(int32_t id) const {
  const WESTERN_MARK_DATA* row = mark(id);
  return row && row->type != Mark::DISABLE ? row : nullptr;
}

std::vector<const WESTERN_WEAPON_DATA*> WesternRows::weaponsBeside(int32_t id) const {
  return tables().GetWesternWeapons(Season, weapon(id) ? weapon(id)->level : 1);
}

bool WesternModel::UpdateEquipWeapon(const ingame_main& main, const WESTERN_WEAPON_INFO& weapon) {
  const WESTERN_WEAPON_DATA* row = WesternRows(main).weapon(weapon.id);
  const bool isAnnounced = _pickupWeaponInfo && main.IsLocalPlayer(_pickupWeaponInfo->PlayerId) &&
                           _pickupWeaponInfo->WeaponId == weapon.id;
  const bool isNew = row && (EquipWeaponId < 1 ? row->type != Define::WESTERN_WEAPON_TYPES::PISTOL
                                               : !isAnnounced && EquipWeaponId != weapon.id);
  EquipWeaponId = weapon.id;
  Bullet = weapon.bullet;
  _isEquipWeaponEnable = weapon.isEnable;
  return isNew;
}

void WesternModel::UpdateMark(const WesternRows& rows, const WESTERN_MARK_INFO& info) {
  const int32_t type = info.GetMarkType(rows.Season);
  if (rows.mark(info.GetCurrentId()) && type >= Mark::HEAD && type <= Mark::BODY) _marks[type] = info;
}

std::map<int32_t, WESTERN_MARK_INFO> WesternModel::Marks(const WesternRows& rows) const {
  auto marks = _marks;
  for (int32_t type = Mark::HEAD; type <= Mark::BODY; ++type)
    if (const WESTERN_MARK_DATA* row = tables().GetWesternMarkType(rows.Season, type))
      marks.try_emplace(type, WESTERN_MARK_INFO{.currentType = type, .markId = row->id});
  return marks;
}

namespace {

Routine Deferred_GC_SPWAN_WESTERN_WEAPON(ingame_main& main, P_GC_SPWAN_WESTERN_WEAPON p) {
  for (const WESTERN_SWPAN_WEAPON_INFO& one : p.weaponInfo) {
    if (!main.GetBlock(one.blockId) || !WesternRows(main).weapon(one.weaponId)) continue;
    if (std::exchange(main.state<WesternModel>().SpawnWeapons[one.blockId], one.weaponId) != one.weaponId)
      main.moment(WeaponAppears{one.blockId});
  }
  co_return;
}
const MatchHandler spawn{Deferred_GC_SPWAN_WESTERN_WEAPON};

Routine Deferred_GC_UPDATE_WESTERN_INFO(ingame_main& main, P_GC_UPDATE_WESTERN_INFO p) {
  if (!main.GetPlayer(p.playerID)) co_return;
  WesternModel& model = main.state<WesternModel>();
  if (p.currentBlockID >= 0) model._pickupWeaponInfo = {p.playerID, p.currentBlockID, p.weaponInfo.id};
  if (!main.IsLocalPlayer(p.playerID)) co_return;
  const WesternRows rows(main);
  const bool isWeaponNew = model.UpdateEquipWeapon(main, p.weaponInfo);
  for (const WESTERN_MARK_INFO& mark : p.markInfos) model.UpdateMark(rows, mark);
  main.moment(WesternInfoChanged{isWeaponNew});
}
const MatchHandler update{Deferred_GC_UPDATE_WESTERN_INFO};

void pickUpFrom(ingame_main& main, int32_t blockId) {
  WesternModel& model = main.state<WesternModel>();
  if (!model._pickupWeaponInfo || model._pickupWeaponInfo->BlockId != blockId) return;
  const WesternModel::PickupWeaponInfo found = *std::exchange(model._pickupWeaponInfo, std::nullopt);
  model.SpawnWeapons.erase(blockId);
  const WESTERN_WEAPON_DATA* row = WesternRows(main).weapon(found.WeaponId);
  if (row && main.IsLocalPlayer(found.PlayerId)) {
    model.EquipWeaponId = row->id;
    model.Bullet = row->bulletCount;
  }
  main.moment(WeaponIsPickedUp{found.PlayerId, blockId});
}

void follow(ingame_main& main) {
  main.at<PiecePasses>(main, [&main](const PiecePasses& piece) { pickUpFrom(main, piece.blockId); });
  // The connection is lost, and the walk that leads to an announced weapon is not told again.
  main.at<MatchForgotten>(main, [&main](const MatchForgotten&) {
    if (const auto& announced = main.state<WesternModel>()._pickupWeaponInfo)
      pickUpFrom(main, announced->BlockId);
  });
  dropUntold<P_GC_SPWAN_WESTERN_WEAPON>(
      main, main.state<WesternModel>().SpawnWeapons,
      [](const P_GC_SPWAN_WESTERN_WEAPON& p) {
        return p.weaponInfo | std::views::transform(&WESTERN_SWPAN_WEAPON_INFO::blockId);
      },
      [&main](int32_t blockId) { main.moment(WeaponIsPickedUp{main.nobody, blockId}); });
}
const ThemeTrait<MapModel> model{{MAP_ABILITY_TYPE::MAT_WESTERN, MAP_ABILITY_TYPE::MAT_WESTERN_EX}, {follow}};

}  // namespace

// The wild west: each player has a weapon and a target with five marks; a throw of the dice shoots at the
// marks with that number. More weapons lie about on the blocks. It is main.state<WesternModel>().
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "data/records/theme_map_records.h"

class ingame_main;
struct WESTERN_MARK_DATA;
struct WESTERN_WEAPON_DATA;

// The rows of the map's season.
struct WesternRows {
  explicit WesternRows(const ingame_main& main);
  const WESTERN_WEAPON_DATA* weapon(int32_t id) const;
  const WESTERN_MARK_DATA* mark(int32_t id) const;
  const WESTERN_MARK_DATA* realMark(int32_t id) const;  // none also for what a disabled mark shows
  // The weapons of the level that this one has; of the first level for an unknown one.
  std::vector<const WESTERN_WEAPON_DATA*> weaponsBeside(int32_t id) const;

  int32_t Season;
};

struct WesternModel {
  // --- of who plays at this device
  int32_t EquipWeaponId = 0;  // below 1: none yet
  int32_t Bullet = 0;         // below 1: they never run out
  bool _isEquipWeaponEnable = true;
  std::map<int32_t, WESTERN_MARK_INFO> _marks;  // by type, as far as the server has told them

  // Returns whether the weapon is to be shown off: the first one unless it is a pistol, a later one unless it
  // was announced and still lies on its block.
  bool UpdateEquipWeapon(const ingame_main& main, const WESTERN_WEAPON_INFO& weapon);
  void UpdateMark(const WesternRows& rows, const WESTERN_MARK_INFO& info);
  std::map<int32_t, WESTERN_MARK_INFO> Marks(const WesternRows& rows) const;  // the others as they begin

  // --- on the board
  std::map<int32_t, int32_t> SpawnWeapons;  // by block
  struct PickupWeaponInfo {
    int64_t PlayerId;
    int32_t BlockId, WeaponId;
  };
  std::optional<PickupWeaponInfo> _pickupWeaponInfo;  // announced, until a piece comes over that block
};

// Moments.
struct WesternInfoChanged {
  bool isWeaponNew;
};
struct WeaponAppears {
  int32_t blockId;
};
struct WeaponIsPickedUp {
  int64_t playerID;
  int32_t blockId;
};

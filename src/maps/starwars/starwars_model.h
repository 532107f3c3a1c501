// The comet frontier: two sides hold the four fields of the board for points, and players open warps on its
// blocks. It is main.state<StarWarsModel>().
#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <vector>

class ingame_main;

struct StarWarsModel {
  enum Direction : int32_t { East, South, West, North };

  int32_t RedTeamScore = 0, BlueTeamScore = 0;
  std::set<int32_t> ownedFields;  // Direction
  // In the order in which they light up.
  static std::vector<int32_t> blocksOf(const ingame_main& main, int32_t field);

  std::set<int32_t> Installed_Warp;    // blocks
  bool is_used_install_warp = false;   // a warp has come or gone since the turn changed hands, whoever's
  std::optional<int32_t> _wrap_count;  // of who plays at this device, once the server has told it
  int32_t WarpCount(const ingame_main& main) const;
  std::vector<int32_t> GetNotInstallWarp(const ingame_main& main) const;
};

struct WarpChanges {  // a moment
  int32_t blockId;
};

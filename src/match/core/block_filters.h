// Which blocks a choice is about. Owners are seen from the player at this device.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

class BoardBlock;
class ingame_main;

// The codes by which tables and the server name owners. The later ones mean something else for each use of the
// blocks.
struct OwnerCode {
  enum Type : int32_t { anybody, mine, enemy, other, nobody, somebody };
};
enum class OwnerCodes {
  line,    // they are outlined, and all others darkened
  effect,  // they are lit up
  dark,    // they are lit up, and all others darkened
  range    // they lie along the way, or share a colour
};
bool isOwnedAs(const ingame_main& main, const BoardBlock& block, int32_t ownerType, OwnerCodes codes);
bool holds(const BoardBlock& block, int32_t buffType);
bool isCity(const BoardBlock& block);
bool isProperty(const BoardBlock& block);  // a city or a resort: what players can own
bool isOwnedCity(const BoardBlock& block);
bool isCityOf(const BoardBlock& block, int64_t playerID);
bool isOpponentsCity(const BoardBlock& block, int64_t playerID);
bool isCanon(const BoardBlock& block);
bool answersArrivals(const BoardBlock& block);  // not while a concert or a barrier of ice is there
bool isThemePlace(const BoardBlock& block);     // a camp, a cannon, a mat, ...: no skill picks or hits these

// --- on the whole board
struct BlockFilter {
  int32_t blockType = 0;   // 0: any, but with an owner's code only cities and resorts
  int32_t ownerType = -1;  // below 1: whoever's
  int32_t skillType = -1;  // some cards need more of a block
  std::vector<int32_t> exclude = {};
};
bool passes(const ingame_main& main, const BoardBlock& block, const BlockFilter& filter, OwnerCodes codes);

// --- along the way
struct BlockRange {
  const BoardBlock& pivot;  // not in it
  int32_t step;
  bool isForward = true;
};
struct RangeFilter {
  int32_t blockType = 0, ownerType = 0;
  std::vector<int32_t> exceptBuffTypes = {};
  bool isCheckDefenceStealCity = false;     // leaves out what cannot be stolen
  std::optional<int32_t> playerRange = {};  // somebody must stand so near before or behind it
};
std::vector<const BoardBlock*> blocksIn(BlockRange range);
std::vector<int32_t> blocksIn(const ingame_main& main, BlockRange range, const RangeFilter& filter);

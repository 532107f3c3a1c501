/*
 * Keeps the lagoon's state in step with the server: one handler stores which blocks are flooded,
 * the other the local player's waves. waveFrom is a pure lookup that both the toast and the wave
 * effect build on.
 */
#include "maps/dive/dive_model.h"

#include "match/core/ingame_main.h"
#include "net/messages/map_dive.h"

Wave waveFrom(int32_t blockId) {
  using enum WaveDirection;
  // Each pair works both ways: from 1 the wave runs RightToLeft to 11, from 11 LeftToRight back to
  // 1. No block may stand in two pairs, as the first match wins.
  static constexpr struct {
    int32_t one, other;
    WaveDirection there, back;
  } pairs[] = {{1, 11, RightToLeft, LeftToRight},  {2, 10, RightToLeft, LeftToRight},
               {22, 14, RightToLeft, LeftToRight}, {23, 13, RightToLeft, LeftToRight},
               {4, 20, DownToUp, UpToDown},        {5, 19, DownToUp, UpToDown},
               {7, 17, DownToUp, UpToDown},        {8, 16, DownToUp, UpToDown}};
  for (const auto& pair : pairs) {
    if (blockId == pair.one) return {pair.there, pair.other};
    if (blockId == pair.other) return {pair.back, pair.one};
  }
  return {};
}

namespace {

engine::Routine Deferred_GC_DIVING_ZONE_INFO(ingame_main& main, P_GC_DIVING_ZONE_INFO p) {
  // Entries for unknown blocks are skipped; if a block comes twice, the later entry stands.
  for (const int32_t entry : p.divingZone)
    if (const PackedSwitch zone(entry); main.GetBlock(zone.number))
      main.state<DiveModel>().zones[zone.number] = zone.isOn;
  co_return;
}
const MatchHandler zoneInfo{Deferred_GC_DIVING_ZONE_INFO};

engine::Routine Deferred_GC_DIVE_SKILL_WAVE_INFO(ingame_main& main, P_GC_DIVE_SKILL_WAVE_INFO p) {
  if (!main.IsLocalPlayer(p.playerID)) co_return;
  // The count and the switch share one word: 0x01000003 means 3 waves that may be used.
  const PackedSwitch waves(p.skillWaveCount);
  main.state<DiveModel>()._skillCount = waves.number;
  main.state<DiveModel>()._isSkillEnable = waves.isOn;
}
const MatchHandler waveInfo{Deferred_GC_DIVE_SKILL_WAVE_INFO};

}  // namespace

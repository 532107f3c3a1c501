// One stat of a character: its name, and its value counting up. Template "Prefab/CHARACTER_STAT_LINE".
#pragma once

#include "items/icons/item_parts.h"
#include "items/owned/character.h"
#include "widgets/progress_bar.h"

struct EVENT_CHARACTER_STAT_BUFF_INFO;

class CharacterStatInfo : public engine::Component {
 public:
  // `val` includes the event's and the mastery's part. `goEnchantPlus` pops up with the rise.
  void SetVal(std::string_view abilityName, int32_t val, int32_t max,
              engine::Ref<engine::Object> goEnchantPlus = {},
              const EVENT_CHARACTER_STAT_BUFF_INFO* eventBuffInfo = nullptr, int32_t masteryValue = 0);
  void SetValForecast(int32_t val, int32_t max, engine::Ref<engine::Object> goEnchantPlus, bool showDiffStat);

 private:
  widget::ProgressBar* masteryBar() const { return proMastery_ ? proMastery_.get() : masteryGauge_.get(); }
  void showRise(engine::Ref<engine::Object> mark, int32_t amount);
  static engine::Routine CoShowEnchantPlus(engine::Ref<engine::Object> mark, int32_t amount);

  Bound<widget::ProgressBar> proDefault_{this, "progress"},
      proMastery_{this, "mastery_progress", mayBeMissing}, masteryGauge_{this, "gauge_mastery", mayBeMissing},
      proForecast_{this, "upgrade_progress", mayBeMissing};
  Bound<widget::Label> lblStatName_{this, "lbl_name"}, lblVal_{this, "progress/lblVal"};
  int32_t val_ = 0;
};

namespace items {
// Fills as many lines as there are stats and hides the others. With `showsRises` a value that has grown since the
// last time says by how much.
void showStats(const BoundList<engine::Object>& lines, const std::vector<Character::Stat>& stats,
               bool showsRises = false);
}  // namespace items

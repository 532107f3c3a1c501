/*
 * Counts a label from one number of points to another over a given time, one step per frame.
 */
#include "guild/shared/raid_point_label.h"

#include "engine/world.h"
#include "text/money_texts.h"

engine::Routine util::ChangeGuildRaidPointLabel(engine::Ref<widget::Label> label, int64_t before, int64_t after,
                                                double time, RaidPointStyle style) {
  // The label may disappear while the routine waits, so it is checked at each use.
  const auto show = [&](int64_t points) {
    if (label)
      label->setText(style.forMoney ? MoneyTexts::GetStringFromRaidPoint(points, style.forBMFont)
                                    : std::to_string(points));
  };
  const double way = static_cast<double>(after - before);
  for (double passed = 0; label && passed < time && before != after;) {
    // From 100 to 200 in 2 seconds, 125 is shown after 0.5.
    show(before + static_cast<int64_t>(way * passed / time));
    co_await engine::nextFrame();
    passed += engine::World::current().time.frame;
  }
  // Sets the exact end value, also when the loop never ran.
  show(after);
}

#include "collection/shared/capacity.h"
#include "collection/shared/exp_gauge.h"
#include "collection/shared/material_slots.h"
#include "collection/shared/price_button.h"
#include "collection/shared/sort_buttons.h"
#include "collection/shared/upgrade_result.h"
#include "items/test_sheet.h"

namespace {

struct Samples : engine::Component {
  Bound<widget::Label> count{this, "AnchorTopLeft/count/ico_gold/lblCount"};
  SortButtons sorts{this, "Anchor/Right/tab/btn_recent", "Anchor/Right/tab/btn_level"};
  MaterialSlots slots{this, "Anchor/Left/slot_{1..6}"};
  Bound<ExpGauge> gauge{this, "Anchor/Left/gauge"};
  PriceButton enchant{this, "Anchor/Left/btn_enchant"};
  items::Part outcome{this, "Anchor/Left/outcome"};

  engine::Routine celebrate(collection::Outcome how) { skipped = co_await showOutcome(outcome, how); }
  std::optional<bool> skipped;
};

struct CollectionParts : ItemSheet {
  Samples& open() {
    auto& samples = widget::addTemplate(place(0, 0), "Prefab/COLLECTION_SAMPLES")->add<Samples>();
    samples.object().getOrAdd<widget::Panel>().setDepth(20);
    collection::showCapacity(*samples.count, 50, 50);
    samples.enchant.show(Define::ITEM_TYPE::ITEM_TYPE_GOLD, 12500);
    samples.slots.show(2, [](size_t, engine::Object&) {});
    samples.sorts.show(UIDefine::SORT_STATE::GRADE_DESCENDING);
    samples.gauge->show(
        [](int64_t exp) {
          return ExpGauge::Level{int32_t(exp / 100), exp / 100 * 100, exp / 100 * 100 + 100, exp >= 300};
        },
        25);
    return samples;
  }
};

TEST_F(CollectionParts, TheGaugeForecastsAndStandsAtItsEndWhenItsRunIsCut) {
  Samples& samples = open();
  samples.gauge->forecast(75);
  pass(0.5);
  picture("collection_parts");
  EXPECT_TRUE(shows("75%") && shows("12,500"));
  samples.gauge->forecast(320);
  pass(0.5);
  EXPECT_TRUE(shows("@gauge_max"));

  const auto running = samples.start(samples.gauge->run(25, 250));
  pass(0.1);
  EXPECT_FALSE(shows("50%"));
  running.end();
  EXPECT_TRUE(shows("50%"));
}

TEST_F(CollectionParts, AnOutcomeEndsByItselfOrByTheBackKey) {
  using enum collection::Outcome;
  Samples& samples = open();
  for (const auto how : {success, great, excellent, failure}) {
    samples.skipped.reset();
    samples.start(samples.celebrate(how));
    pass(0.4);
    picture("collection_outcome_" + std::to_string(int(how)));
    if (how != success) back();
    waitUntil([&] { return samples.skipped.has_value(); });
    EXPECT_EQ(samples.skipped, how != success);
    EXPECT_FALSE(sees("stamp"));
  }
}

}  // namespace

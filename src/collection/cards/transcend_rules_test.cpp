#include "collection/cards/transcend_rules.h"

#include "collection/cards/test_upgrades.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"

namespace {

using TranscendRules = CardUpgrades;

constexpr int32_t portal = 42, crane = 27;

TEST_F(TranscendRules, TheFirstStepAndEventsHaveAbilitiesOfTheirOwn) {
  const auto offered = [](int32_t card = portal) {
    std::vector<int32_t> ids;
    for (const auto* ability : cards::nextAbilitiesOf(*SkillCard::Create(card))) ids.push_back(ability->id);
    return ids;
  };
  const int64_t now = ::now();
  auto& first = edit(tables()._skillCardTranscendProbpInfoFirstList[0]);
  first.idList = tables()._skillCardTranscendProbpInfoList[1].idList;
  EXPECT_EQ(offered(), (std::vector{3, 4, 5}));
  edit(*first.eventIdList) = {3, 1, 2};
  first.startTime = now;
  first.endTime = now + 100;
  EXPECT_EQ(offered(), (std::vector{3, 2}));
  const std::vector<int32_t> usual = offered(crane);
  for (const auto& row : tables()._skillCardTranscendProbpInfoList) {
    edit(*row.eventIdList) = {1};
    edit(row).startTime = now;
    edit(row).endTime = now + 100;
  }
  EXPECT_EQ(offered(crane), usual) << "only cards with a list of their own have events";

  auto& event = edit(*tables()._mapSkillTranscendStatBuffInfoMap.find(1));
  edit(*tables()._itemSkillCardMap.find(portal)).type = event.type;
  edit(*event.skillIDList) = {portal};
  event.skillTranscendIDList = {5, 4};
  event.endTime = now + 50;
  EXPECT_EQ(offered(), (std::vector{3, 2, 5}));
  setClock(now + 100);
  EXPECT_EQ(offered(), (std::vector{3, 4, 5}));
}

}  // namespace

#include "servers/match_events.h"

#include <gtest/gtest.h>

#include "data/records/rows_attendance.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "servers/mailbox.h"
#include "servers/servers.h"

namespace servers {
namespace {

using Prizes = std::map<std::tuple<int32_t, int32_t, int64_t>, int64_t>;  // type, id and value; how often

struct MatchEvents : ::testing::Test {
  MatchEvents() {
    DataManager::get().LoadData();
    ann = &servers.signIn("ann");
  }
  Prizes paidFor(int wins, int32_t map, std::string_view sender) {
    auto& mails = ann->state<Mailbox>().mails;
    const size_t before = mails.size();
    for (int win = 0; win < wins; ++win) countForEvents(*ann, map, true);
    Prizes paid;
    for (size_t i = before; i < mails.size(); ++i)
      if (mails[i].nickName == sender) ++paid[{mails[i].itemType, mails[i].iteminfo_ID, mails[i].itemValue}];
    return paid;
  }
  Servers servers{{.account = AccountKind::newPlayer}};
  Player* ann = nullptr;
};

TEST_F(MatchEvents, AcornsPayTheLadderOnceAndTheRoundAgainAndAgain) {
  const auto& round = tables()._repeat_drop_reward;
  const auto& ladder = tables()._accrue_drop_reward;
  const int64_t all = (ladder.end() - 1)->limit_value, rounds = all / (round.end() - 1)->limit_value;
  Prizes promised;
  const auto promise = [&](const auto& track, int64_t times) {
    for (const DROP_REWARD_TABLE& row : track)
      promised[{row.reward_itemtype, row.reward_iteminfo, row.reward_iteminfo_value}] += times;
  };
  promise(round, rounds);
  promise(ladder, 1);
  constexpr int32_t anotherMap = 2;
  EXPECT_EQ(paidFor(int(all / 2), anotherMap, "mail_match"), promised);
  EXPECT_EQ(ann->privilege.dropreward_accrue_value, all);
  countForEvents(*ann, anotherMap, false);
  EXPECT_EQ(ann->privilege.dropreward_accrue_value, all) << "a defeat";
}

TEST_F(MatchEvents, TenWinsInARowPayEachPrizeOnce) {
  const int32_t map = tables()._customEventInfo->mapID;
  Prizes promised;
  for (const CUSTOM_EVENT_REWARD& row : tables()._lstCustomEventReward)
    if (const REWARD_ITEM_INFO& prize = row.rewardItem[0]; prize.reward_ItemType > 0)
      ++promised[{prize.reward_ItemType, prize.reward_iteminfoID, prize.reward_iteminfo_value}];
  Prizes paid = paidFor(3, map, "mail_event");
  EXPECT_EQ(paid.size(), 1u);
  countForEvents(*ann, map, false);
  paid.merge(paidFor(20, map, "mail_event"));
  EXPECT_EQ(paid, promised);
}

}  // namespace
}  // namespace servers

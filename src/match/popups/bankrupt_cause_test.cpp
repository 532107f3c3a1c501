#include "match/popups/bankrupt_cause.h"

#include "items/cards/large_card.h"
#include "items/goods_rows/small_goods.h"
#include "match/popups/test_popups.h"

namespace {

using Type = Define::PLAY_TYPE;

struct BankruptCause : ScriptedPopups {};

TEST_F(BankruptCause, ShowsTheCardOrTheGoodsThatBroughtAPlayerDown) {
  beginIn(Type::PLAY_TYPE_GRADE_INDIVIDUAL_3_PRO,
          "\nseat 1 _isBankrup=true _bankruptCauseType=5001 _bankruptCauseID=2\nwait 2");
  const auto panel = shown("popup_lose_cause");
  ASSERT_TRUE(panel);
  EXPECT_EQ(panel->inChildren<ITEM_goods_small_list>()->_goods()->_id(), 2);
  picture("brought_down_by_goods");
  tap("btn_detail");
  pass(0.5);
  picture("goods_in_the_match");
  tap("btn_ok");
  pass(0.5);
  EXPECT_FALSE(shown("btn_1set"));

  auto& cause = *panel->get<popup_bankrupt_cause>();
  cause.Show(999, 7);
  pass(0.5);
  EXPECT_EQ(panel->inChildren<ITEM_skillcard_large_list_new>()->GetInfoID(), 7);
  EXPECT_FALSE(shown("goods_pivot"));
  const float in = panel->find("pivot")->position().x;
  tap("skillcard_pivot");  // the card lets it through
  pass(0.5);
  EXPECT_GT(panel->find("pivot")->position().x, in + 200);

  for (const auto& [type, id] : {std::pair(1000, 7), {5, -1}, {5, 987'654}, {5001, 987'654}, {100'000, 2}}) {
    cause.Show(type, id);
    EXPECT_FALSE(panel->active()) << type << ' ' << id;
  }
  errors();  // of the card that no table knows
}

}  // namespace

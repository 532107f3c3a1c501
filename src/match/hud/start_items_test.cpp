#include "match/script/test_script.h"
#include "text/string_manager.h"
#include "widgets/label.h"

namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

struct StartItemsTest : ScriptedMatch {
  std::string textOf(const engine::Ref<engine::Object>& root, std::string_view part) const {
    return std::string(root->findDeep(part)->get<widget::Label>()->text());
  }
};

TEST_F(StartItemsTest, AreCountedOntoTheStartMoneyBeforeTheServerHearsThatAllIsReady) {
  begin("room seats=2 me=1 roomGameStart=10000000");
  EXPECT_LT(main().ElapsedTimeSinceGameStart, 1)
      << "counting money in would take longer, and the server has not sent it";
  send("APPLY_START_ITEM startItemValue[0]=50,10,-1,-1 startItemValue[1]=-1,-1,20,-1");
  ASSERT_TRUE(passUntil([&] { return bool(shown("INGAME_START_ITEM_START_MONEY_BONUS")); }));
  pass(1);
  picture("start_items");
  EXPECT_EQ(textOf(shown("INGAME_START_ITEM_START_MONEY_BONUS"), "text_02"), "More money to begin with");
  EXPECT_THAT(requests(), Not(Contains(HasSubstr("READY_OK"))));
  for (const auto& [id, counted] : {std::pair(2, 12'000'000), std::pair(1, 11'500'000)})
    EXPECT_TRUE(passUntil([&] {
      return textOf(stage().GetHUD(id), "txt_money") == StringManager::GetStringFromMoney(counted, true);
    })) << id;
  settle();
  EXPECT_THAT(requests(), Contains(HasSubstr("READY_OK")));
  // In the end it is the server's figure that stands there.
  EXPECT_EQ(textOf(stage().GetHUD(1), "txt_money"),
            StringManager::GetStringFromMoney(player(1).PlayMoney, true));
  EXPECT_EQ(main()._applyStartItemCount, 2);
}

}  // namespace

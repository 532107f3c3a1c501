#include "match/cards/card_reasons.h"

#include "app/test_room.h"
#include "match/cards/test_hand.h"

namespace {

using testing::HasSubstr;
using CardReasons = HandOfCards;

TEST_F(CardReasons, AReasonQuotesItsNumberWhereTheCardHasOne) {
  sitDown("room views=0");
  testRoom().roomGameStart = 1'000'000;
  rowOf(11).useRestrictionList = parseRestrictions("(23,5)(37,6)(38,30)(78,7)(130,4,2)");
  const HeldCard sideways{.skillId = 11, .useRestrictSkillCardRemainTurnByImprint = 3};
  for (const auto& [restriction, quoted] :
       std::map<int32_t, std::string>{{46, "within 4"},
                                      {23, "least 5"},
                                      {37, "last 6"},
                                      {38, "300K"},
                                      {78, "owns 7"},
                                      {130, "2 of your cities with a toll of x4"},
                                      {157, ": 3"}})
    EXPECT_THAT(reasonText(sideways, nullptr, restriction).value_or(""), HasSubstr(quoted));
  EXPECT_FALSE(reasonText(sideways, nullptr, 39));  // its row says nothing of that
  EXPECT_FALSE(reasonText(HeldCard{4}, nullptr, 16));
  EXPECT_FALSE(reasonText(sideways, nullptr, 9999));
}

}  // namespace

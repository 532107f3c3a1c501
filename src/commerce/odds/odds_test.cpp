/*
 * Checks the odds at two levels. The first test feeds replies and table arguments straight to the
 * functions of odds and compares the lines as short texts. The others open the popup against the
 * test servers and look at what the screen shows, including a reply that can't be read.
 */
#include <gmock/gmock.h>

#include <boost/json/parse.hpp>

#include "commerce/odds/odds_lines.h"
#include "commerce/shared/draw_state.h"
#include "core/probability.h"
#include "servers/draws.h"
#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

using odds::Family;
using testing::ElementsAre;

namespace {

struct Odds : Playing {
  // A heading becomes its name and an outcome its grade and chance, such as "5G 33.3333%". Title
  // rows are left out, so the expectations don't cover them.
  static std::vector<std::string> read(const OddsLines& lines) {
    std::vector<std::string> all;
    for (const OddsLine& line : lines)
      if (line.kind == OddsLine::heading)
        all.push_back(line.name);
      else if (line.kind == OddsLine::outcome)
        all.push_back(line.grade + " " + line.chance.value_or(""));
    return all;
  }
  static auto told(const char* json, Family family, int32_t own = 0) {
    return read(odds::ofReply(boost::json::parse(json), family, own));
  }
  void show(std::any arg) {
    open({.popupType = PopupType::PROBABILITY, .arg = std::move(arg)});
    pass(0.5);
  }
};

// Draws 1 to 4 use the tables 5, 5, 6 and 5. Neighbours with the same table share a heading,
// whether its number comes as 5 or "5", and the last draw stands first; table 6 is missing, so
// draw 3 has no outcomes. The weights 1 and 2 make 1/3 and 2/3, while the 99 at index 11 and the
// key "05" don't count.
TEST_F(Odds, AreTheSharesOfTheWeights) {
  EXPECT_THAT(told(R"({"lstCountProbInfo": {"a": 5, "b": "5", "c": 6, "d": 5}, "lstItemProbablityInfo": {
      "5": [{"itemInfoID": 1, "probArray": [0, 0, 0, 0, 1, 0, 0, 2, 0, 0, 0, 99]}],
      "05": [{"itemInfoID": 3, "probArray": [9]}]}})",
                   Family::characters),
              ElementsAre("Draw no. <4>", "5G 33.3333%", "6 66.6667%", "Draw no. <3>", "Draw no. <1~2>",
                          "5G 33.3333%", "6 66.6667%"));
  // The own ability 1 is taken out together with its weight of 50. That leaves 1 + 7 = 8, so 1/8
  // is 12.5% and 7/8 is 87.5%; the ability of weight 0 isn't listed.
  EXPECT_THAT(told(R"({"lstCountProbInfo": {"0": 1}, "lstItemProbablityInfo": {"1": [
      {"abilityId": 1, "probValue": 50}, {"abilityId": 2, "probValue": 1}, {"abilityId": 3, "probValue": 7},
      {"abilityId": 4, "probValue": 0}]}})",
                   Family::enchants, 1),
              ElementsAre("- 12.5%", "- 87.5%"));
  // The sum of the weights is 0 here, and the share must still read 0% rather than the result of a
  // division by zero.
  EXPECT_THAT(
      told(R"({"lstItemProbablityInfo": {"0": [{"itemType": 84, "probValue": 0}]}})", Family::landmarks),
      ElementsAre("- 0%"));
  EXPECT_THAT(told(R"({"lstCountProbInfo": []})", Family::dust), ElementsAre("<Dice>", "<Dice Dust>"));
  EXPECT_THAT(read(odds::ofRandomBox(14)), ElementsAre("Draw no. <1>", "- 70%", "- 25%", "- 5%",
                                                       "Draw no. <2>", "- 50%", "- 35%", "- 15%"));
  EXPECT_EQ(read(odds::of(MasteryProbabilityArg{0, 1})).at(1), "+0.2% 4%");
  EXPECT_EQ(read(odds::of(MasteryProbabilityArg{2, 1})).back(), "+2 4");
  // The weights are 1 and 3, so the listed prize has 1/4. The other has no line but still counts
  // in the sum.
  EXPECT_THAT(read(odds::of(LuxuryGachaProbabilityArg{{{7, 1}, {0, 3}}})),
              ElementsAre(testing::EndsWith(" 25%")))
      << "the box has another prize, too";
}

// The expected chance is worked out from the weights of the test server, not written down, so it
// follows when those change.
TEST_F(Odds, OfADrawAreThoseThatTheServerDrawsBy) {
  show(ProbabilityArg{.mallIndex = GACHA_MALL_INDEX_SKILLCARD, .gachaID = 11, .itemCount = 1});
  picture("odds_cards");
  const auto prizes = servers::prizesOf(GACHA_MALL_INDEX_SKILLCARD, 2);
  double sum = 0;
  for (const servers::Prize& prize : prizes) sum += prize.weight;
  EXPECT_TRUE(shows(util::GetProbValue(prizes.at(0).weight / sum)));
}

TEST_F(Odds, OfEveryKindCanBeRead) {
  const std::any kinds[] = {ProbabilityArg{0, 0, 2, 10},    ProbabilityArg{0, 2, 21, 1},
                            ProbabilityArg{0, 3, 1, 1},     ProbabilityArg{1},
                            SmeltCharProbabilityArg{2, 3},  SmeltCharProbabilityArg{0, 0, 2},
                            SkillMixProbabilityArg{2},      SkillEnchantProbabilityArg{1, 2},
                            SmeltGoodsProbabilityArg{1},    LuxuryGachaProbabilityArg{{{7, 1}, {34, 3}}},
                            BoxTicketProbabilityArg{10, 2}, BoxTicketProbabilityArg{11, 1},
                            BoxTicketProbabilityArg{23, 1}, BoxTicketProbabilityArg{21, 1},
                            PowderMallProbabilityArg{},     LandMarkGachaProbabilityArg{},
                            MasteryProbabilityArg{0, 1},    MasteryAbilityProbabilityArg{1},
                            ResearchProbabilityArg{0, 1},   ProbabilityArg{0, 4, 42, 10},
                            ProbabilityArg{0, 5, 51, 1}};
  for (int number = 0; const std::any& kind : kinds) {
    show(kind);
    // This label belongs to the layout of outcomes, so a list that is empty or has headings alone
    // fails here.
    EXPECT_TRUE(sees("default/name/label_title")) << number;
    // Number 2 is the draw of mall 3, which is Family::dust.
    if (number++ == 2) picture("odds_dust");
    back();
  }
}

// A text stands where the list of prizes should be, so reading it throws data::JsonError. The
// popup must then say that there are no odds and still close.
TEST_F(Odds, ThatDoNotComeLeaveNothingLocked) {
  servers().replace("/misc/MiscGetItemProbabilityInfo", [](const servers::WebRequest&) {
    return servers::success({{"lstItemProbablityInfo", {{"1", "no list"}}}});
  });
  expectError("The odds can't be read");
  show(ProbabilityArg{.mallIndex = GACHA_MALL_INDEX_SKILLCARD, .gachaID = 11});
  EXPECT_TRUE(shows("@odds_none"));
  tap("btn_close");
  waitUntil([&] { return popups() == 0; });
}

}  // namespace

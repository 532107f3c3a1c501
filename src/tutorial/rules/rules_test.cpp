#include "testing/playing.h"
#include "ui/popup_types.h"

namespace {

struct Rules : Playing {};

TEST_F(Rules, ATopicShowsItsPageAndASearchFindsIt) {
  open(PopupType::MORROWVANE_GUIDE_POPUP);
  picture("rules");
  const std::pair<const char*, const char*> pages[] = {{"How to win", "Last one standing"},
                                                       {"Your turn", "A double gives you another throw"},
                                                       {"When money runs out", "taken from your Vey"},
                                                       {"Cities", "A free city is yours"},
                                                       {"Special blocks", "Tax office"},
                                                       {"Skill cards", "Your deck comes along"}};
  for (const auto& [topic, text] : pages) {
    scrollTo("Scroll View", topic);
    tap(topic);
    pass(0.3);
    picture("rules_" + std::string(topic));
    EXPECT_TRUE(shows(text)) << topic;
  }
  tap("btn_Search");
  type("left/Input", "pris");
  pass(0.5);
  picture("rules_search");
  EXPECT_FALSE(shows("A match"));
  tap("Prison");
  pass(0.3);
  EXPECT_TRUE(shows("A double sets you free"));
  type("left/Input", "xyz");
  waitFor("Nothing is called that");
  tap("Input/btn_close");
  waitFor("A match");
}

struct KoreanRules : Rules {
  KoreanRules() { language = "kr"; }
};

TEST_F(KoreanRules, AreFoundByTheirInitials) {
  open(PopupType::MORROWVANE_GUIDE_POPUP);
  tap("btn_Search");
  type("left/Input", "ㄱㅇ");
  pass(0.5);
  picture("rules_korean");
  tap("감옥");
  waitFor("최대 3턴");
  type("left/Input", "이기는방법");
  pass(0.5);
  EXPECT_TRUE(sees("이기는 방법"));
}

}  // namespace

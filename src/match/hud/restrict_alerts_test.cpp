#include "match/hud/test_hud.h"
#include "net/messages/match_talk.h"

namespace {

TEST_F(MatchHudTest, TellsOneRestrictionAfterTheOther) {
  StringManager::Instance().LoadData("en", true);
  const auto alert =
      main->object().get<MatchHud>()->Of(1)->object().findDeep("INGAME_START_ITEM_RESTRICT_BUFF");
  ASSERT_TRUE(alert && !alert->active());
  pass(5);
  for (const int64_t type : {1, 99, 6}) {
    P_GC_EFFECT_SCRIPT message;
    message.playerID = 1;
    message._effectType = Define::EFFECT_SCRIPT_TYPE::EFFECT_WAR_RESTRICT;
    message.addValues[0] = type;
    main->Receiver(std::make_unique<P_GC_EFFECT_SCRIPT>(message));
  }
  std::vector<std::string> titles;
  for (int i = 0; i < 100; ++i) {
    pass(0.05);
    const std::string title =
        alert->active() ? alert->find("main/text_01")->get<widget::Label>()->text() : "";
    if (!title.empty() && (titles.empty() || titles.back() != title)) titles.push_back(title);
    const std::string& about = alert->find("main/text_02")->get<widget::Label>()->text();
    EXPECT_EQ(about.find_first_of("{_"), std::string::npos) << about;
  }
  EXPECT_THAT(titles, testing::ElementsAre(strings().GetString("war_no_shield"),
                                           strings().GetString("war_short_turns")));
  EXPECT_FALSE(alert->active());
}

}  // namespace

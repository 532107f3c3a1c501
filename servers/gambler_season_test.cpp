#include "servers/gambler_season.h"

#include "net/messages/lobby.h"
#include "servers/mailbox.h"
#include "servers/match/test_hosting.h"

namespace servers {
namespace {

TEST_F(Hosting, EveryMatchBringsSeasonExperienceAlsoALostOne) {
  for (const int32_t playType :
       {int32_t{Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE}, int32_t{Type::PLAY_TYPE_FREE_INDIVIDUAL_2}}) {
    const USER_GAMBLER_INFO loser = gamblerOf(ann.account), winner = gamblerOf(bob.account);
    begin(playType);
    ann.say(P_CG_EXIT_PLAY());
    const int64_t lost = gamblerOf(ann.account).gamblerExp - loser.gamblerExp;
    EXPECT_GT(lost, 0);
    EXPECT_GT(gamblerOf(bob.account).gamblerExp - winner.gamblerExp, lost);
  }
  EXPECT_EQ(gamblerOf(bob.account).gamblerContinuosWinCurrent, 1) << "free matches are for practice";
  const auto told = bob.got<P_GC_USER_GAMBLER_INFO>();
  ASSERT_EQ(told.size(), 2);
  EXPECT_EQ(told[1].userGamblerInfo.gamblerExp, gamblerOf(bob.account).gamblerExp);
}

TEST(GamblerSeasonServer, NewLevelsBringTheirGiftsAndMoreExperience) {
  DataManager::get().LoadData();
  Servers servers({.account = AccountKind::newPlayer});
  Person ann(servers, "ann");
  const auto& mails = ann.account.state<Mailbox>().mails;
  const size_t before = mails.size();
  gainSeasonExperience(ann.account, 99);
  EXPECT_EQ(experienceBonusOf(ann.account), 0);
  EXPECT_EQ(mails.size(), before);
  gainSeasonExperience(ann.account, 201);
  EXPECT_EQ(experienceBonusOf(ann.account), 4);
  EXPECT_EQ(mails.size(), before + 2);
  const auto told = ann.got<P_GC_USER_GAMBLER_LEVEL_UP>();
  ASSERT_EQ(told.size(), 1);
  EXPECT_EQ(told[0].level, 2) << "levels gained";
}

}  // namespace
}  // namespace servers

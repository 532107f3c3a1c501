#include <gtest/gtest.h>

#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "net/messages/story.h"
#include "servers/mailbox.h"
#include "servers/owned_items.h"
#include "servers/test_client.h"

namespace servers {
namespace {

struct LessonServer : testing::Test {
  LessonServer() { DataManager::get().LoadData(); }
  static int32_t indexOf(const char* lesson) { return tables().GetTutorial(lesson)->tutorialIndex; }
  void hear(const char* lesson) { ask(P_CG_USE_TUTORIAL{.tutorialIndex = indexOf(lesson), .state = 1}); }
  void skip(const char* lesson) { ask(P_CG_SKIP_TUTORIAL{.tutorialIndex = indexOf(lesson)}); }
  void ask(const PACKET_BASE& request) {
    client.send(request);
    while (client.next()) {
    }
  }
  size_t mails() { return ann.state<Mailbox>().mails.size(); }

  Servers servers{{.account = AccountKind::newPlayer}};
  TestClient client{servers};
  Player& ann = client.logIn("ann");
  Belongings& owned = ann.state<Belongings>();
};

TEST_F(LessonServer, EachPresentComesOnce) {
  const size_t cards = owned.skillCards.size(), before = mails();
  for (int twice = 0; twice < 2; ++twice) hear("tutorial_skillcard_gacha");
  skip("tutorial_skillcard_gacha");
  EXPECT_EQ(owned.skillCards.size(), cards + 1);
  EXPECT_EQ(mails(), before);

  for (int twice = 0; twice < 2; ++twice) skip("tutorial_goods_gacha");
  hear("tutorial_goods_gacha");
  EXPECT_EQ(mails(), before + 1) << "who leaves a lesson is mailed its present";
  EXPECT_TRUE(owned.goods.empty());
}

TEST_F(LessonServer, DiceAreMadeOfTheDustThatWasGiven) {
  const size_t dice = owned.dice.size();
  hear("tutorial_dice_buy");
  EXPECT_EQ(owned.dice.size(), dice) << "there is no dust yet";
}

}  // namespace
}  // namespace servers

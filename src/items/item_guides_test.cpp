#include "testing/playing.h"

namespace {

struct ItemGuides : Playing {
  ItemGuides() { account = servers::AccountKind::returning; }
};

TEST_F(ItemGuides, WhoComesBackSeesBothPages) {
  waitFor("@guide_comeback_1");
  back();
  picture("guide_comeback");
  EXPECT_EQ(popups(), 1);
  tap("guide_01/pivot/blackcover");
  EXPECT_EQ(popups(), 1);
  tap("guide_02/pivot/blackcover");
  EXPECT_EQ(popups(), 0);
}

}  // namespace

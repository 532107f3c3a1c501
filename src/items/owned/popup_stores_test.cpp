#include "items/owned/popup_stores.h"

#include "net/messages/offers.h"
#include "servers/offers.h"
#include "testing/playing.h"

namespace {

struct PopupStoreList : Playing {};

TEST_F(PopupStoreList, HasAStoreWithALowerIdToo) {
  auto& open = player().state<servers::Offers>().open;
  for (const int32_t id : {20, 5}) {
    open.insert(open.begin(), {id, 0, servers().clock.now() + 3600});
    NetworkProcess::Send_CG_USER_POPUPSTORE_LIST();
    pass(0.5);
  }
  EXPECT_EQ(popupStores().GetPopupStoreCount(), 2);
}

TEST_F(PopupStoreList, ComesInPagesAndLosesWhatRunsOut) {
  servers().replace([](servers::Player& player, const P_CG_USER_POPUPSTORE_LIST& request) {
    P_GC_USER_POPUPSTORE_LIST page;
    page.count = 4;  // one more than the page has
    page.popupstoreInfos = {{{3, 0, 1}, {request.lastID == 0 ? 7 : 10, 0, request.lastID == 0 ? 1 : -1}}};
    player.send(page);
  });
  const size_t before = servers().heard<P_CG_USER_POPUPSTORE_LIST>().size();
  restart();
  pass(2);
  EXPECT_EQ(servers().heard<P_CG_USER_POPUPSTORE_LIST>().size(), before + 3);
  EXPECT_EQ(popupStores().GetPopupInfoAtIndex(1)->popupstoreID, 7);
  popupStores().RefreshPopupStore();
  EXPECT_EQ(popupStores().GetPopupStoreCount(), 1);
  EXPECT_EQ(popupStores().GetPopupStoreLastID(), 10);
}

}  // namespace

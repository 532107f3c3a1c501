#include "commerce/shared/mileage_rows.h"

#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "net/messages/shop.h"
#include "servers/malls.h"
#include "testing/playing.h"
#include "ui/gui_manager.h"

namespace {

using enum Define::MALL_TYPE::Type;

struct MileageRows : Playing {};

struct Shelf : engine::Component {
  Rows<ITEM_mileage_oldmall> products{this, "products", ITEM_mileage_oldmall::templatePath};
};
const engine::ComponentClass<Shelf> shelf{"MileageShelfOfTests"};

TEST_F(MileageRows, AProductOfTheOldMallIsBoughtUntilItIsSoldOut) {
  MALL_INFO entry = allMall().GetMallInfoList(MALL_TYPE_MILEAGE_OLD, 0).at(0);
  entry.buyLimit = 1;
  entry.endDate = now() + 5000;
  servers().replace([entry](servers::Player& player, const P_CG_BUY_MILEAGE_OLDMALL&) {
    P_GC_BUY_MILEAGE_OLDMALL reply;
    reply.walletInfo = player.wallet;
    reply.userMallInfo = servers::countPurchase(player, entry);
    player.send(reply);
  });
  const auto sample = engine::assets::instantiate("Prefab/MILEAGE_ROWS_SAMPLE",
                                                  GUIManager::Instance()->_goCurrentRootUI.get());
  auto& rows = sample->getOrAdd<Shelf>().products;
  rows.set({{&tables()._mileageOldMallMap.find(0)[0], entry, entry.endDate}});
  pass(0.2);
  picture("old_mall_row");
  tap("Pivot/btn_Price");
  tap("btn_ok");
  rows.refresh();
  EXPECT_TRUE(sees("limit/cover"));
  EXPECT_FALSE(sees("Pivot/btn_Price"));
}

}  // namespace

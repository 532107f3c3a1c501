#include "items/pages/banner_mall_page.h"
#include "testing/log_watch.h"
#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"
#include "widgets/make.h"
#include "widgets/panel.h"

namespace {

struct BannerPages : Playing {
  // In a window, as the mall places it.
  BANNER_MALL_TEMPLATE& show(int32_t product, int32_t itemType, int32_t itemId) {
    if (!place_) {
      open({.popupType = PopupType::USER_GUIDE_POPUP}), pass(0.5);
      place_ = widget::addTemplate(the("LOBBY_POPUP_BANNER_GUIDE"), BANNER_MALL_TEMPLATE::templatePath);
      place_->setPosition({151, -32, 0});
      place_->getOrAdd<widget::Panel>().setDepth(900);
    }
    auto& page = place_->getOrAdd<BANNER_MALL_TEMPLATE>();
    page.Initialize(product, itemType, itemId);
    pass(0.5);
    return page;
  }
  engine::Ref<engine::Object> place_;
};

TEST_F(BannerPages, APackageShowsItsItemItsRewardsAndItsPrice) {
  bool bought = false;
  show(101, 8, 2).ClickCallback = [&] { bought = true; };
  picture("banner_mall_dice");
  EXPECT_TRUE(sees("center_list3"));
  EXPECT_FALSE(sees("btn_purchase_iap/bonus"));
  tap("btn_purchase_iap");
  EXPECT_TRUE(bought);
  for (const auto& [type, id] : {std::pair(7, 1), {9, 1}, {22, 1}}) {
    show(101, type, id);
    picture("banner_mall_" + std::to_string(type));
  }
}

TEST_F(BannerPages, AnUnknownProductShowsNothing) {
  expectError("the banner mall's package 999");
  show(999, 8, 2);
  EXPECT_FALSE(sees("center_list3"));
}

}  // namespace

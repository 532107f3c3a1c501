// The shop's scene: what is said of a purchase, and the shortcuts that lead here.
#include "app/all_mall.h"
#include "app/changed_offers.h"
#include "app/game_global.h"
#include "commerce/adverts/spot_ads.h"
#include "commerce/shared/box_gacha_group.h"
#include "commerce/shared/draw_state.h"
#include "commerce/shop/gui_shop.h"
#include "commerce/shop/paid_services.h"
#include "commerce/shop/wallet_mall.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "items/owned/account_updates.h"
#include "items/purchase_dialogs.h"
#include "net/messages/gacha.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "net/messages/offers.h"
#include "net/messages/pets.h"
#include "net/messages/shop.h"
#include "session/scene_catalogue.h"
#include "text/string_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/lock_checks.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

using enum Define::PRODUCT_TYPE::Type;
using SCENE = GameGlobal::SCENE;
using Move = DirectMoveManager::Move;

void refreshShop() { onScreen(&GUIshop::Refresh); }

class ShopSceneMessage : public CataloguedScene {
 public:
  ShopSceneMessage() : CataloguedScene(SCENE::SCENE_SHOP) {}

  void Initialize() override {
    hearPurchases();
    on<P_GC_REFRESH_WEB_DATA>(*this, &ShopSceneMessage::leaveOutdatedOffers);
    on<P_GC_UPDATE_IAP_INFO>(*this, &ShopSceneMessage::followSelectDraw);
    CataloguedScene::Initialize();
    Entry();
  }

  // Checked in each frame: any reply may change the pass, and it also runs out by itself.
  void update() override {
    CataloguedScene::update();
    const int64_t remain = shop::GetDayPassRemainTime(Define::ITEM_TYPE::ITEM_TYPE_DAY_PASS);
    if (std::exchange(passShown_, remain) != remain) onScreen(&GUIshop::RefreshDayPass);
  }

 private:
  void hearPurchases() {
    on<P_GC_BUY_ITEM_WALLET>(*this, [](const P_GC_BUY_ITEM_WALLET& reply) {
      util::tellPurchase(StringManager::GetProductName(reply.productID), [id = reply.productID] {
        NetworkProcess::ShowToastBuyProductWithReward(PRODUCT_TYPE_SHOP_LIST, id);
      });
    });
    on<P_GC_BUY_TOPAZ_MALL>(*this, [](const P_GC_BUY_TOPAZ_MALL& reply) {
      refreshShop();
      util::tellPurchase(StringManager::GetTopazName(reply.productID));
    });
    on<P_GC_BUY_WALLET_MALL>(*this, [](const P_GC_BUY_WALLET_MALL& reply) {
      refreshShop();
      util::tellPurchase(StringManager::GetWalletName(reply.productID));
    });
    const auto recommended = [](const auto& reply) {
      refreshShop();
      util::tellPurchase(StringManager::GetRecommendName(reply.productID),
                         [] { spotAds().CheckSpotAds(SpotAdsCtrl::BUY_RECOMMEND, 1); });
    };
    on<P_GC_BUY_RECOMMEND_MALL>(*this, recommended);
    on<P_GC_PET_BUY_RECOMMEND_MALL>(*this, recommended);
    on<P_GC_BUY_ITEM_PACKAGE>(*this, [](const P_GC_BUY_ITEM_PACKAGE& reply) {
      const SHOP_PACKAGE_INFO* package = tables().GetShopPackageInfo(reply.productID);
      util::tellPurchase(
          package ? StringManager::GetDisplayString(package->nameIndex, package->rewardItemInfo) : "");
    });
  }

  void leaveOutdatedOffers(const P_GC_REFRESH_WEB_DATA& notice) {
    if (changesOffers(notice.webRefreshType) && !util::ProcessIsUserLevelLocked(SCENE::SCENE_LOBBY))
      leaveShop("s2839");
  }

  void followSelectDraw(const P_GC_UPDATE_IAP_INFO&) {
    const POPUP_Base* draw = PopupManager::GetPopupRoot(PopupType::SELECT_GACHA);
    const auto* type = draw ? std::any_cast<SelectGachaType>(&draw->_PopupInfo.arg) : nullptr;
    if (type && *type == SelectGachaType::SelectGacha) NetworkProcess::Send_CG_UPDATE_SELECT_GACHA_INFO();
  }

  int64_t passShown_ = -1;
};

const engine::ComponentClass<ShopSceneMessage> controller{"ShopSceneMessage"};

const Shortcut shortcuts[] = {
    {Move::SHOP, {.arrive = [] { openWalletMall(WalletMallTab::CASH); }}},
    {Move::SHOP_GOLD, {.arrive = [] { openWalletMall(WalletMallTab::GOLD); }}},
    {Move::SHOP_RECOMMEND,
     {.arrive = [] { onScreen(&GUIshop::SelectedTab, GUIshop::SHOP_TAB_PRODUCT_OF_WEEK); }}},
    {Move::SHOP_MEDAL,
     {.arrive =
          [] {
            onScreen(&GUIshop::SelectedTab, GUIshop::SHOP_TAB_MEDAL);
            refreshShop();
          }}},
    {Move::SHOP_TOPAZ,
     {.isOpen = [] { return !allMall().GetMallInfoList(Define::MALL_TYPE::MALL_TYPE_TOPAZ, 0).empty(); }}},
    {Move::BOX_GACHAN,
     {.isOpen = [] { return util::GetBoxGachaEndTime() > now(); },
      .arrive = [] { openSelectGacha(SelectGachaType::BoxGacha); }}},
};

}  // namespace

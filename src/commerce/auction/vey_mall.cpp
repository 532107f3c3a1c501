// The Vey mall: what a player can buy with the stake money that they don't need.
#include "app/all_mall.h"
#include "app/changed_offers.h"
#include "app/game_global.h"
#include "app/mission_link.h"
#include "commerce/auction/auction_panel.h"
#include "commerce/shared/mall_requests.h"
#include "commerce/shared/mall_rules.h"
#include "core/time_manager.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "data/tables/vip_rules.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "items/owned/inventory.h"
#include "items/owned/wallet_rules.h"
#include "items/purchase_dialogs.h"
#include "net/game/questions.h"
#include "net/messages/lobby.h"
#include "net/messages/shop.h"
#include "rules/ladder_grades.h"
#include "text/string_manager.h"
#include "ui/empty_mark.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/ui_events.h"
#include "ui/yes_no_dialog.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using enum Define::ITEM_TYPE::Type;
using enum Define::MALL_TYPE::Type;

// mallIndex() casts these values to numbers that select the mall's entries and the table of
// products, so their order must not change: VIP is 0, NORMAL 1, FLAG_SHIP 2.
enum class RIZODUV_USER_TYPE { VIP, NORMAL, FLAG_SHIP };  // the mall's index, too

// Joins the table's row, which says what is sold, with the mall's entry, which says on what terms.
// The reserve comes from the tab, so the same purse may be enough in one tab and not in another.
struct Product {
  ALL_MALL_INFO row;
  MALL_INFO entry;
  int64_t reserve = 0;  // the amount that must stay in the purse after the purchase

  int64_t price() const { return util::priceOf(entry, row); }
  // The reserve may be reached but not touched: with 100 in the purse and a reserve of 70, a price
  // of 30 passes and 31 does not.
  bool leavesEnough() const { return global().WalletInfo.vey_value - price() >= reserve; }
  int32_t lpLimit() const { return util::neededLadderPoints(entry, row); }
  bool IsLpLimit() const { return util::lacksLadderPoints(entry, row); }
  std::string name() const {
    return StringManager::GetDisplayString(row.nameIndex.view(), row.rewardItemInfo);
  }
};

// Decides the order only. Unlike `util::isSoldOut`, it also counts entries with a limit of 0.
bool isGone(const Product& product) {
  // A negative limit means that there is none, so such a product is never gone. With a limit of 3
  // it is gone from the third purchase on.
  const int32_t limit = product.entry.buyLimit;
  return limit >= 0 && allMall().userInfo(product.entry).buyCount >= limit;
}

// A decoration can be owned only once, so one that the player has counts as sold out.
void sellOutIfOwned(const Product& product) {
  // This changes only the client's own record of purchases, raising the count to the limit. isGone
  // and the row's Show read that record, so it has to happen before the list is sorted and shown.
  if (!util::isOwnedDecoration(product.row)) return;
  USER_MALL_INFO purchases = allMall().userInfo(product.entry);
  purchases.mallSeq = product.entry.seq;
  purchases.buyCount = product.entry.buyLimit;
  allMall().UpdateUserMallInfo(purchases);
}

// Tells the player why a purchase is impossible. The general rules of the malls come first, so the
// toast about the reserve appears only if they have no objection.
bool ProcessCanBuy(const Product& product) {
  if (!util::ProcessCanBuyAllMall(product.entry, product.row)) return false;
  if (!product.leavesEnough()) PopupManager::ShowToastID("r_low_vey2");
  return product.leavesEnough();
}

// The row doesn't buy by itself: the popup sets `buy` on it, and the row calls that with the
// product it shows at the time.
struct ITEM_lobby_popup_rizoduv_list : ListRow<Product> {
  void Show(const Product& product) override;
  std::function<void(const Product&)> buy;

 private:
  void showSaleEnd(int64_t end);

  Part lock_{this, "lock"}, price_{this, "btn_price"}, vip_{this, "ico_vip"}, package_{this, "btn_view"},
      soldOut_{this, "cover"}, count_{this, "count"}, item_{this, "PI_ICON"}, remain_{this, "remain"};
  Label lockText_{this, "lock/label"}, name_{this, "name"}, priceText_{this, "btn_price/lblPrice"},
      countText_{this, "count/label"};
  Bound<widget::Texture> vipIcon_{this, "ico_vip"};
  Countdown remainTime_{this, "remain/label"};
};

void ITEM_lobby_popup_rizoduv_list::Show(const Product& product) {
  const int32_t limit = product.entry.buyLimit, bought = allMall().userInfo(product.entry).buyCount;
  const bool isSoldOut = util::isSoldOut(product.entry);
  // Missing points or a touched reserve only lay a lock over the row. The price button stays, and
  // a tap on it runs the checks that name the reason. A sold-out product shows its cover instead
  // of the lock.
  const bool isLocked = product.IsLpLimit() || !product.leavesEnough();
  lock_->setActive(isLocked && !isSoldOut);
  // If both reasons hold, the points are named rather than the reserve.
  lockText_->setText(product.IsLpLimit() ? pointsNeededText(product.lpLimit())
                                         : text::of("vey_mall_reserve"));
  price_->setActive(!isSoldOut);
  soldOut_->setActive(isSoldOut);
  // Without a limit there is nothing to count. With a limit of 3 and one purchase the text gets 1
  // and 3.
  count_->setActive(limit >= 1 && !isSoldOut);
  countText_->setText(text::of("SKILL_COUNT", bought, limit));
  priceText_->setText(StringManager::GetStringFromMoney(product.price()));
  name_->setText(product.name());
  ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*item_);
  icon.Initialize(product.row.rewardItemInfo, 0, false, Define::ENTER_SHOP_TYPE::RizOduv);
  icon.OffBtnView();
  package_->setActive(util::hasContentsToView(product.row.rewardItemInfo));
  vip_->setActive(util::isForVips(product.row.vipGrade));
  if (vip_->active()) vipIcon_->setPath(StringManager::GetTextureNameVIP(product.row.vipGrade));
  showSaleEnd(product.entry.endDate);
  // The handlers ask for item() when tapped, because `product` is a reference that need not
  // outlive this call.
  items::onTap(*price_, *this, [this] { buy(item()); });
  items::onTap(*package_, *this, [this] {
    // If there is no package to open, the tap counts as one on the price.
    if (!util::OnPackage(item().row.rewardItemInfo)) buy(item());
  });
}

void ITEM_lobby_popup_rizoduv_list::showSaleEnd(int64_t end) {
  remain_->setActive(end >= 1 && !util::isEndless(end));
  // A countdown from an earlier Show would otherwise go on writing into the hidden label.
  if (!remain_->active()) return remainTime_.stop();
  // With a day or more left the time is set into a longer phrase; below that it stands alone, and
  // under one second the text says that the sale is over.
  remainTime_.until(end, [](int64_t left) {
    if (left < 1) return text::of("TIME_OVER_ITEM");
    const std::string time = strings().TimeToStr(left, false);
    return left >= TimeManager::DAY_SEC ? text::of("HOTDEAL_TIME", time) : time;
  });
}

// Refresh rebuilds the open tab from the mall's entries and runs when the tab, the offers or the
// purchases change. SetUserInfo is the smaller step for a changed purse or changed points: it
// keeps the list and only redraws its rows. The auction panel is filled separately, once its
// answers are in.
class POPUP_lobby_popup_rizoduv : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  int32_t mallIndex() const { return int32_t(curTab_.current()); }
  bool isFlagship() const { return curTab_.isOpen(RIZODUV_USER_TYPE::FLAG_SHIP); }
  int64_t tabMinimum() const;

  void Refresh();
  std::vector<MALL_INFO> tabEntries() const;
  std::vector<Product> productsOf(std::span<const MALL_INFO> entries) const;
  static int64_t endOfOffers(std::span<const Product> products);
  void SetUserInfo();
  void showOfferEnd();
  engine::Routine OnButton_btn_buy(Product product);
  engine::Routine askForAuction();
  void OnButton_btn_close();

  Tabs<RIZODUV_USER_TYPE> curTab_{this,
                                  {{RIZODUV_USER_TYPE::FLAG_SHIP, "tab/Tap_btn_flagship"},
                                   {RIZODUV_USER_TYPE::VIP, "tab/Tap_btn_Vip"},
                                   {RIZODUV_USER_TYPE::NORMAL, "tab/Tap_btn_Normal"}}};
  Rows<ITEM_lobby_popup_rizoduv_list> lstRizOduvInfo_{this, "list_box/ScrollView",
                                                      "Prefab/LOBBY_POPUP_RIZODUV_LIST", "vip_tap_none"};
  Label usableVey_{this, "usable_vey/vey"}, reserve_{this, "limit_enter"},
      points_{this, "usable_Lppoint/Label"}, emptyText_{this, "vip_tap_none/label"};
  Part clock_{this, "info_time"}, empty_{this, "vip_tap_none"};
  Countdown refreshTimeLabel_{this, "info_time/refresh_time"};
  Bound<GUILobbyRizOduvAuction> guiLobbyRizoduvAuction_{this, "AnchorTop/bid"};
  int64_t refreshTime_ = -1;  // when the offers change; -1: they don't
};

void POPUP_lobby_popup_rizoduv::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&POPUP_lobby_popup_rizoduv::OnButton_btn_close);
  // The panel stays folded until askForAuction has something to show.
  guiLobbyRizoduvAuction_->Close();
  emptyText_->setText(text::of("shop_0795"));
  lstRizOduvInfo_.decorate = [this](ITEM_lobby_popup_rizoduv_list& row) {
    row.buy = [this](const Product& product) { start(OnButton_btn_buy(product)); };
  };
  EmptyMark::of(*empty_).isKnown = util::knowsMalls;
  // Set before the first tab is opened below, so that this opening fills the list too.
  curTab_.opened = [this](RIZODUV_USER_TYPE) { Refresh(); };

  on<P_GC_BUY_VEY_MALL>(*this, [this](const auto&) { Refresh(); });
  on<P_GC_NTF_RIZODUV_AUCTION_STATE>(*this, [this](const P_GC_NTF_RIZODUV_AUCTION_STATE&) {
    // News about the auction matters only while the panel is unfolded.
    if (guiLobbyRizoduvAuction_->_isShow) guiLobbyRizoduvAuction_->SetInfo();
  });
  on<P_GC_REFRESH_WEB_DATA>(*this, [](const P_GC_REFRESH_WEB_DATA& notice) {
    if (changesOffers(notice.webRefreshType)) util::leaveChangedOffers();
  });
  listen(engine::Broker::common().received<EVENT_BASE_HUD_UPDATE>(),
         [this](const EVENT_BASE_HUD_UPDATE&) { SetUserInfo(); });
  curTab_.open(RIZODUV_USER_TYPE::FLAG_SHIP);
  // Compares the entries' numbers in the order shown, so the list is rebuilt when an offer comes,
  // goes or moves. An entry that changes in some other way but keeps its number and place doesn't
  // count as a change.
  listen(engine::changesOf([this] {
           std::vector<int64_t> offers;
           for (const MALL_INFO& one : tabEntries()) offers.push_back(one.seq);
           return offers;
         }),
         &POPUP_lobby_popup_rizoduv::Refresh);
  start(askForAuction());
}

// Both questions are asked together, and the panel waits for both because it needs the limits
// along with the products. It is given what is stored, so after a failed request that is the
// former data.
engine::Routine POPUP_lobby_popup_rizoduv::askForAuction() {
  const net::Questions asked([] {
    WebNetworkMgr::SendRizOduvAuctionProducts();
    WebNetworkMgr::SendRizOduvAuctionGetConfig();
  });
  co_await engine::until([&] { return asked.areAnswered(); });
  guiLobbyRizoduvAuction_->Show(veyAuctions()._rizoduvAuctionProducts, veyAuctions().limits);
}

// The flagship tab has a reserve of its own; the two others share one, which the auction uses as
// well.
int64_t POPUP_lobby_popup_rizoduv::tabMinimum() const {
  return isFlagship() ? util::veyLimits().flagship_Mininum : util::veyLimits().rizoduv_Mininum;
}

void POPUP_lobby_popup_rizoduv::Refresh() {
  const std::vector<MALL_INFO> entries = tabEntries();
  std::vector<Product> products = productsOf(entries);
  // Without entries there is no clock at all, not even the one for the end of a newcomer's round.
  refreshTime_ = entries.empty() ? -1 : endOfOffers(products);
  for (const Product& product : products) sellOutIfOwned(product);
  // Stable, so each half keeps its display order: of A, B, C and D with A and C gone, the list
  // becomes B, D, A, C.
  std::ranges::stable_partition(products, std::not_fn(isGone));  // what can still be bought comes first
  lstRizOduvInfo_.update(std::move(products));
  SetUserInfo();
  showOfferEnd();
}

// The open tab's entries in the mall, in the order in which they are shown.
std::vector<MALL_INFO> POPUP_lobby_popup_rizoduv::tabEntries() const {
  std::vector<MALL_INFO> entries = allMall().GetMallInfoList(MALL_TYPE_RIZODUV, mallIndex());
  // The flagship tab is the same for everybody, while the other tabs keep only entries meant for
  // the player's ladder type.
  if (!isFlagship())
    std::erase_if(entries, [ladder = global().gameRecordInfo.ladderType](const MALL_INFO& one) {
      return one.userType != ladder;
    });
  std::ranges::stable_sort(entries, {}, &MALL_INFO::displayOrder);
  return entries;
}

// Entries without a row in this tab's table are left out, and so are those that the player's level
// doesn't allow. Row and entry are copied, so a product stays valid after the tables or the mall
// change.
std::vector<Product> POPUP_lobby_popup_rizoduv::productsOf(std::span<const MALL_INFO> entries) const {
  std::vector<Product> products;
  for (const MALL_INFO& entry : entries) {
    const auto* row = data::firstWhere(tables()._rizoduvMap.find(mallIndex()),
                                       [&](const auto& one) { return one.productID == entry.productID; });
    if (row && !util::IsUserLevelLimitAllMall(*row)) products.push_back({*row, entry, tabMinimum()});
  }
  return products;
}

// When the first of these offers ends; -1 if none does. For newcomers all of them end with their round.
int64_t POPUP_lobby_popup_rizoduv::endOfOffers(std::span<const Product> products) {
  std::vector<int64_t> ends;
  // An endDate of -1 means that the offer doesn't end, so it must not win as the smallest value.
  for (const Product& product : products)
    if (product.entry.endDate != -1) ends.push_back(product.entry.endDate);
  if (ladder::IsLadderNewbie()) {
    const int64_t end = ladder::newbieSeasonEnd();
    // A newcomer's round whose end isn't known yields no clock, even if single offers have an end.
    if (end <= 0) return -1;
    ends.push_back(end);
  }
  // With offers that end at 500 and 300 and a round that ends at 400, the clock runs to 300.
  return ends.empty() ? -1 : std::ranges::min(ends);
}

void POPUP_lobby_popup_rizoduv::showOfferEnd() {
  clock_->setActive(refreshTime_ >= 0);
  // A countdown left from another tab has to be stopped, or it would close the mall when it ran
  // out.
  if (refreshTime_ < 0) return refreshTimeLabel_.stop();
  const auto timeLeft = [](int64_t left) { return strings().TimeToStr(left, true); };
  // When the time is up the offers shown are no longer valid, so the mall closes with a message
  // instead of going on with the old list.
  refreshTimeLabel_.until(refreshTime_, timeLeft, [this] {
    PopupManager::ShowToastID("s2839");
    Close();
  });
}

void POPUP_lobby_popup_rizoduv::SetUserInfo() {
  const int64_t least = tabMinimum();
  const std::string reserve = StringManager::GetStringFromMoney(least);
  usableVey_->setText(StringManager::GetStringFromMoney(spendableVey(least)));
  points_->setText(text::format("{0:N0}", global().gameRecordInfo.ladder_point));
  reserve_->setText(isFlagship() ? text::of("r_entering_vey_renew_flagship", reserve, reserve)
                                 : text::of("r_entering_vey_renew", reserve));
  // Locks depend on the purse and the points, so the rows are drawn again even though the products
  // are the same.
  lstRizOduvInfo_.refresh();
}

// --- buying

engine::Routine POPUP_lobby_popup_rizoduv::OnButton_btn_buy(Product product) {
  // The product is taken by value because the routine outlives the tap: while the question is
  // open, a refresh may replace the list that it came from.
  if (!ProcessCanBuy(product)) co_return;
  PopupInfo question{.popupType = PopupType::OKCANCEL,
                     .message = util::withPrice(util::purchaseQuestion(product.name()),
                                                product.row.sell_ItemType, product.price())};
  question.arg = POPUP_common_popup_resize_yes_no::GACHA_INFO{._probOpenID = product.row.probOpenID};
  // Checked a second time because the purse, the points or the offer may have changed while the
  // player was thinking.
  if (!co_await confirm(std::move(question)) || !ProcessCanBuy(product)) co_return;
  const InputHold hold;  // a second tap would buy twice
  // The routine only waits here. The list is brought up to date by the popup's handler for the
  // same reply.
  co_await reply<P_GC_BUY_VEY_MALL>(
      NetworkProcess::Send_CG_BUY_VEY_MALL(product.entry.seq, product.row.productID));
}

// Closing comes first, so the mall is already on its way out when the missions hear of it.
void POPUP_lobby_popup_rizoduv::OnButton_btn_close() {
  Close();
  MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_MOVE_RIZODUV_MENU);
}

// The second name is that of the prefab from which lstRizOduvInfo_ makes its rows, so the two have
// to change together.
const TemplateClass<ITEM_lobby_popup_rizoduv_list> row{"ITEM_lobby_popup_rizoduv_list",
                                                       "LOBBY_POPUP_RIZODUV_LIST"};
const Popup<POPUP_lobby_popup_rizoduv> registered{"POPUP_lobby_popup_rizoduv"};

}  // namespace

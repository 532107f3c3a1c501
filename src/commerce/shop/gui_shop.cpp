/*
 * Fills and runs the shop screen. Initialize binds the buttons and callbacks and opens the first
 * tab; Refresh then ends the running timers, empties the lists, fills them from adverts and mall
 * entries and gives the open tab's list to the grid. A change of tab just shows a list that the
 * last Refresh made. The timers close the circle: when an entry runs out they lead back to
 * Refresh, and when a draw runs out they take the player to the lobby.
 */
#include "commerce/shop/gui_shop.h"

#include "app/game_global.h"
#include "app/remembered.h"
#include "app/visited_contents.h"
#include "commerce/packages/packages.h"
#include "commerce/shared/box_gacha_group.h"
#include "commerce/shared/draw_state.h"
#include "commerce/shared/mall_rules.h"
#include "commerce/shop/paid_services.h"
#include "core/stored_setting_keys.h"
#include "core/time_manager.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_popup_store.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/draw_shop.h"
#include "items/item_info.h"
#include "items/owned/account_updates.h"
#include "lobby/hub/hub_rules.h"
#include "missions/mail/receive_all.h"
#include "rules/ladder_grades.h"
#include "rules/level_locks.h"
#include "session/ads_manager.h"
#include "text/string_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/empty_mark.h"
#include "ui/gui_manager.h"
#include "ui/hud_purses.h"
#include "ui/kit.h"
#include "ui/not_open_yet.h"
#include "ui/popup_types.h"
#include "ui/ui_events.h"
#include "ui/wallet_mall_tab.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using enum Define::MALL_TYPE::Type;
using Move = DirectMoveManager::Move;

// Means that no end time was found: std::min replaces it by the first real one, and if it is still
// there after the loop, no timer is started.
constexpr int64_t never = std::numeric_limits<int64_t>::max();
// Indexed by SHOP_TAB_INFO, so the week tab lists mall 1, membership 2 and material 0. A new tab
// needs its number at the same place; a missing one would silently become 0.
constexpr std::array<int32_t, GUIshop::MAX> mallIndexOfTab{1, 2, 0, util::medalMall};

// Such entries carry -1 because their end is that of the player's own newbie season, which
// listProducts fills in. An entry for the same user type with a real date goes the usual way.
bool isForNewcomersOnly(const MALL_INFO& entry) {
  return entry.userType == Define::USER_STAMP_TYPE::NEWBIE_ALL && entry.endDate == -1;
}
bool isBoxComplete() { return drawState().BoxGachaInfo.CurrentItemCount() <= 0; }

std::string timeLeft(const char* key, int64_t end) {
  return text::of(key, strings().TimeToStr(end - now(), true));
}

// With 5 and 7 stored as seen, the cards 5 and 9 give true because of 9. If all cards were seen,
// packsVisited alone decides, and an empty list gives false.
bool hasUnseenPackCards() {
  const auto& cards = tables()._mycardPackInfoNewList;
  const auto seen = StoredSettingKeys::GetListInt(remembered::packCardsSeen, ",");
  const auto isNew = [&](const MYCARD_PACK_NEW_INFO& card) {
    return std::ranges::count(seen, card.skillcardId) == 0;
  };
  return std::ranges::any_of(cards, isNew) || (!cards.empty() && !remembered::packsVisited);
}

const TemplateClass<GUIshop> registered{"GUIshop", "SHOP_UI_ROOT"};

}  // namespace

void leaveShop(const char* why) {
  // Otherwise the change of scene would wait until they are closed.
  GUIManager::Instance()->DestroyAllPopup();
  // The player can't see the set any more, so it must not be taken without a question.
  drawState().isLastFreeSelectGacha = false;
  global().ChangeScene(SCENE::SCENE_LOBBY);
  // Comes last, since DestroyAllPopup above would otherwise take this message away too.
  PopupManager::ShowPopupEx({.message = text::of(why)});
}

void openSelectGacha(SelectGachaType type) {
  PopupManager::ShowPopupEx({.popupType = PopupType::SELECT_GACHA, .arg = type});
}

void GUIshop::Initialize() {
  UIRootEx::Initialize();
  InitBack([] {
    showPurses()(Purses::none);
    global().PrevScene();
  });
  bindButtons();
  guideCtrl_->Init([] { return EContent::Shop; }, object(), guideButton_.get());
  // On the medal tab a decoration that the player already owns is marked as sold out. Rows that
  // are sold out anyway are passed over, so that this call can't change their mark.
  gridReuse_.decorate = [this](ITEM_recommendshop_list& row) {
    const bool medals = tabButtons_.isOpen(SHOP_TAB_MEDAL);
    row.advertsChanged = [this] { Refresh(); };
    row.ChangePanelViewButton(medals);
    if (medals && !row.IsSoldOut()) row.VisibleSoldOut(util::isOwnedDecoration(row.item()));
  };
  tabButtons_.opened = [this](SHOP_TAB_INFO tab) { showTab(tab); };
  // Keeps ladder newbies out of the medal tab with a toast; an empty Refusal lets the tab open.
  tabButtons_.whyNot = [](SHOP_TAB_INFO tab) {
    return tab == SHOP_TAB_MEDAL && ladder::IsLadderNewbie() ? Refusal::toast("toast_newbie_medalshop")
                                                             : Refusal();
  };
  listen(engine::Broker::common().received<EVENT_BASE_HUD_UPDATE>(),
         [this](const EVENT_BASE_HUD_UPDATE&) { RefreshLuxuryPoint(); });
  listen(accountUpdates().mallChanged, [this](int32_t, int32_t) { RefreshMileageShopNew(); });
  listen(allMall().loaded, &GUIshop::Refresh);
  EmptyMark::of(*empty_).isKnown = util::knowsMalls;
  dicRecommendMallInfo_ = {};
  // Follows the callbacks, because opening a tab relies on showTab being set, and precedes
  // Refresh, which reads the current tab to choose the list for the grid.
  SelectedTab(SHOP_TAB_PRODUCT_OF_WEEK);
  Refresh();
  util::UpdateRecommendShopMarkList();
  if (drawState().BoxGachaInfo.IsBoxGachaResult) showBoxResult();
}

void GUIshop::Release() {
  // The tabs may have left the purses on medals or membership, and the back button on none.
  showPurses()(Purses::usual);
  UIRootEx::Release();
}

void GUIshop::bindButtons() {
  const auto onTap = [this](const Part& part, std::function<void()> action) {
    items::onTap(*part, *this, std::move(action));
  };
  onTap(goMyPack_, [this] {
    // The visible lock is itself the condition: countMyCardPack shows it when no pack runs and
    // hides it while one does.
    if (!goMyPackLock_->active()) global().ChangeScene(SCENE::SCENE_MYCARD_PACK);
  });
  onTap(bannerMall_, [this] { OnButton_btn_banner_mall(); });
  onTap(goBtnShop_, [this] { OnButton_btn_gacha_mall(); });
  onTap(luxuryMallButton_, [this] {
    if (!isExistConfirmGacha_) return PopupManager::ShowToastID("s_ConfirmGacha_Not_Exist");
    open({.popupType = PopupType::LUXURY_SHOP});
  });
  onTap(selectGacha_, [] {
    // Checked at the tap as well as by the countdown. A missing end counts as 0 and so as over.
    if (draws::paidSelectDrawEnd().value_or(0) <= now())
      return PopupManager::ShowToastID("s_selectGacha_Not_Exist");
    openSelectGacha(SelectGachaType::SelectGacha);
  });
  onTap(boxGachaButton_, [] {
    if (util::GetBoxGachaEndTime() >= 1) openSelectGacha(SelectGachaType::BoxGacha);
  });
  // Both buttons share one action; RefreshDayPass shows one of them at a time.
  for (const Part* ticket : {&goBtnDaypassTicketPurchased_, &goBtnDaypassTicketPurchase_})
    onTap(*ticket, [this] {
      if (shop::isStoreReview()) return;
      open({.popupType = PopupType::BANNER_MALL,
            .arg = BannerMallArg{._tabType = BannerMallArg::NO_LIMIT, ._passType = ITEM_TYPE_DAY_PASS}});
    });
  onTap(goIconLuxury_, [] { util::ShowPopupItemGetInfo(ITEM_TYPE_MILEAGE_POINT, 0); });
}

void GUIshop::OnButton_btn_banner_mall() {
  // In a store review the wallet mall opens at its review tab in place of the banner mall, and
  // nothing is tracked. The cast drops the result of open, so that it can stand in the return of a
  // void function.
  if (shop::isStoreReview())
    return void(open({.popupType = PopupType::WALLET_MALL, .arg = WalletMallTab::REVIEW}));
  shop::track(UIDefine::GAME_LOG_CATEGORY_TYPE::SHOW_BANNER_MALL, "none", 0);
  open({.popupType = PopupType::BANNER_MALL, .gameLogEnter = 0});
}

void GUIshop::OnButton_btn_gacha_mall() {
  constexpr std::array draws{Move::CHARACTER_DRAW, Move::SKILLCARD_DRAW, Move::GOODS_DRAW};
  const size_t tab = tables()._gachaShopDefaultTab();
  // The array follows the numbers of the table's default tab: 0 is characters, 1 skill cards and 2
  // goods. For a number beyond these the button does nothing.
  if (tab < draws.size())
    DirectMoveManager::Instance().StartMove(DirectMoveManager::SHOP_NAVIGATION, draws[tab]);
}

void GUIshop::showTab(SHOP_TAB_INFO tab) {
  // Opening the tab counts as having seen its adverts, so the mark goes at once. The next
  // listAdverts sets it anew from isShopAdReady.
  if (tab == SHOP_TAB_MATERIAL && hub::isShopAdReady()) {
    visitedContents().VisitInstantNewIcon(UIDefine::UIInstantNewIconType::RECOMMEND_MALL_MATERIAL);
    tabButtons_.mark(tab, false);
  }
  const Purses purses = tab == SHOP_TAB_MEDAL        ? Purses::medals
                        : tab == SHOP_TAB_MEMBERSHIP ? Purses::membership
                                                     : Purses::usual;
  showPurses()(purses);
  // The luxury points belong to the usual purses, so they are shown on the week and material tabs
  // and hidden on the other two.
  luxury_->setActive(purses == Purses::usual);
  gridReuse_.set(dicRecommendMallInfo_[tab]);
}

void GUIshop::Refresh() {
  // Each Refresh starts its own timers, so the old ones must end first. Otherwise several
  // countdowns would write to the same labels, and each of them could call leaveShop.
  for (engine::RoutineHandle& timer : std::exchange(timers_, {})) timer.end();
  RefreshDayPass();
  RefreshButtonText();
  mllTitle_->setText(text::of("shop_recommend_title", global().OwnerInfo.nickName.str()));
  // The two functions below just append, so without this step each Refresh would double the rows.
  // Adverts go in first because listProducts sorts each list after its last addition, the adverts
  // included.
  dicRecommendMallInfo_ = {};
  listAdverts();
  listProducts();
  gridReuse_.update(dicRecommendMallInfo_[tabButtons_.current()]);
  showMyCardPack();
  drawsNew_->setActive(util::isGachaShopNew());
  NetworkProcess::Send_CG_REFRESH_SELECT_GACHA();
  timers_.push_back(start(countSelectGacha()));
  timers_.push_back(start(countBoxGacha()));
  RefreshLuxuryPoint();
  RefreshMileageShopNew();
  // The lock is shown just when the button would lead to the goods draw and the player's level
  // doesn't allow that scene yet.
  goBtnShop_LevelLock_->setActive(tables()._gachaShopDefaultTab() == GACHA_MALL_INDEX_GOODS &&
                                  util::IsUserLevelLocked(SCENE::SCENE_GOODS));
  guideCtrl_->Show();
}

void GUIshop::listAdverts() {
  int64_t refreshAdsTime = never;
  for (const auto type : AdsManager::materialAdverts) {
    ADS_MALL_INFO entry;
    entry._adsInfo = tables().GetAdsInfo(type);
    if (!entry._adsInfo || !AdsManager::CanAds(type)) continue;
    // This one advert has a fixed end in its table row; for the others the end is the time at
    // which they are reset.
    entry.endDate =
        type == ADVERTISING_TYPE::AD_GACHAMALL_2 ? *entry._adsInfo->endTime : tables().GetAdsResetTime(type);
    if (entry.endDate <= 0) entry.endDate = -1;  // there is no end
    // Just ends that lie ahead count. At time 1000, ends of -1, 900, 1500 and 1200 give a timer
    // for 1200. A past end would make reloadAdvertsAt ask again at once, after every Refresh.
    if (now() < entry.endDate) refreshAdsTime = std::min(refreshAdsTime, entry.endDate);
    dicRecommendMallInfo_[SHOP_TAB_MATERIAL].push_back(entry);
  }
  if (refreshAdsTime != never) timers_.push_back(start(reloadAdvertsAt(refreshAdsTime)));
  tabButtons_.mark(SHOP_TAB_MATERIAL, hub::isShopAdReady());
}

void GUIshop::listProducts() {
  if (ladder::IsLadderNewbie())
    for (MALL_INFO entry : allMall()._lstMallInfo) {
      if (entry.mallType != MALL_TYPE_RECOMMEND || entry.mallIndex != mallIndexOfTab[SHOP_TAB_MATERIAL] ||
          !isForNewcomersOnly(entry))
        continue;
      // Without a season end above 0 the entry keeps -1.
      if (const int64_t end = ladder::newbieSeasonEnd(); end > 0) entry.endDate = end;
      if (util::recommendedProduct(entry)) dicRecommendMallInfo_[SHOP_TAB_MATERIAL].push_back({entry});
    }
  int64_t refreshTime = never;
  for (int tab = 0; tab < MAX; ++tab) {
    auto& list = dicRecommendMallInfo_[tab];
    for (const MALL_INFO& entry : allMall().GetMallInfoList(MALL_TYPE_RECOMMEND, mallIndexOfTab[tab])) {
      // Counts before the filters below, so an entry that isn't shown can also cause a rebuild.
      if (entry.endDate > 0) refreshTime = std::min(refreshTime, entry.endDate);
      // An entry needs a product, a level and a user type that fit the player. Those for newcomers
      // are left to the loop above, which gives them their end date; here they would come without
      // it, and perhaps a second time.
      const ALL_MALL_INFO* product = util::recommendedProduct(entry);
      if (product && !util::IsUserLevelLimitAllMall(*product) && util::IsUserTypeCheck(entry.userType) &&
          !isForNewcomersOnly(entry))
        list.push_back({entry});
    }
    // Membership follows seq, and the stable sort keeps entries with equal seq in the order they
    // came. The other tabs use the order of their mall.
    if (tab == SHOP_TAB_MEMBERSHIP)
      std::ranges::stable_sort(list, {}, &MALL_INFO::seq);
    else
      util::SortAllMall(list, mallIndexOfTab[tab]);
  }
  if (refreshTime != never) timers_.push_back(start(rebuildAt(refreshTime)));
}

engine::Routine GUIshop::rebuildAt(int64_t time) {
  // Waits at least once even if the time is past, so that a Refresh which finds an ended entry
  // can't lead straight into the next one.
  do co_await engine::seconds(0.333);
  while (now() <= time);
  // Refresh ends the handles in timers_, this routine's among them, so it has to remain the last
  // step.
  Refresh();
}

engine::Routine GUIshop::reloadAdvertsAt(int64_t time) {
  while (now() <= time) co_await engine::seconds(0.333);
  // The list of adverts is asked for anew first, and Refresh is handed over as the callback, as it
  // needs the new times.
  AdsManager::Send_CG_ADVERTISING_LIST(*this, [this] { Refresh(); });
}

void GUIshop::showMyCardPack() {
  goMyPackNew_->setActive(hasUnseenPackCards());
  // The plain text and the event text exclude each other: the second is shown while there are
  // unseen cards. Without a current pack both keep their old words, and the countdown shows the
  // lock.
  goMyPackNormal_->object().setActive(!goMyPackNew_->active());
  lblMyPackEvent_->object().setActive(goMyPackNew_->active());
  if (const MYCARD_PACK* pack = tables().GetCurrentMyCardPack()) {
    goMyPackNormal_->setText(text::of(pack->btnStrnIndex1.view()));
    lblMyPackEvent_->setText(text::of(pack->btnStrnIndex2.view()));
  }
  timers_.push_back(start(countMyCardPack()));
}

engine::Routine GUIshop::countMyCardPack() {
  for (;;) {
    // Looked up again every second, so the countdown passes on to another pack if the table names
    // one, and the loop ends when there is none.
    const MYCARD_PACK* pack = tables().GetCurrentMyCardPack();
    if (!pack) break;
    goMyPackLock_->setActive(false);
    lblMyPackRemainTime_->setText(timeLeft("HOTDEAL_TIME", *pack->endtime));
    co_await engine::seconds(1);
  }
  lblMyPackRemainTime_->setText(text::of("TIME_OVER_ITEM"));
  goMyPackLock_->setActive(true);
}

engine::Routine GUIshop::countSelectGacha() {
  const int64_t end = draws::paidSelectDrawEnd().value_or(0);
  const bool runs = now() < end;
  goSelectGachaTime_->setActive(runs);
  goSelectGachaLock_->setActive(!runs);
  // Leaves before the loop, so that a draw which was over already just shows the lock. The player
  // is sent to the lobby only if the draw ends while this countdown runs.
  if (!runs) co_return;
  while (now() < end) {
    selectTime_->setText(timeLeft("Craft_Day_Time2", end));
    co_await engine::seconds(0.5);
  }
  goSelectGachaTime_->setActive(false);
  goSelectGachaLock_->setActive(true);
  leaveShop("s_selectGacha_endtime");
}

engine::Routine GUIshop::countBoxGacha() {
  const int64_t end = util::GetBoxGachaEndTime();
  boxGachaTime_->setActive(now() < end);
  if (now() >= end) co_return;
  while (now() < end) {
    boxTime_->setText(timeLeft("HOTDEAL_TIME", end));
    co_await engine::seconds(1);
  }
  boxGachaTime_->setActive(false);
  // The box opens in a popup of this type too, as openSelectGacha shows, so this is the type to
  // name here.
  publish(EVENT_CLOSED_POPUP{PopupType::SELECT_GACHA});
  leaveShop("box_gacha_end_time");
}

void GUIshop::showBoxResult() {
  // Newcomers get the box back at once as long as something is left in it. The prizes are opened
  // after it, and not at all if there are none.
  if (ladder::IsLadderNewbie() && !isBoxComplete()) openSelectGacha(SelectGachaType::BoxGacha);
  std::vector<REWARD_ITEM_INFO> prizes = box_draw::lastDrawn();
  if (!prizes.empty())
    open({.popupType = PopupType::MAIL_ALL_RESULT, .arg = AllBoxGachaReceiveInfo{std::move(prizes)}});
  // Cleared even if there were no prizes, so that the next Initialize doesn't show the result
  // again. The buttons follow, since the draw may have emptied the box.
  drawState().BoxGachaInfo.IsBoxGachaResult = false;
  RefreshButtonText();
}

void GUIshop::RefreshButtonText() {
  // The box takes the place of the luxury mall's button while it has an end time and items left,
  // so exactly one of the two is shown.
  const bool hasBox = util::GetBoxGachaEndTime() > 0 && !isBoxComplete();
  boxGachaButton_->setActive(hasBox);
  luxuryMallButton_->setActive(!hasBox);
}

void GUIshop::RefreshDayPass() {
  const int64_t remain = shop::GetDayPassRemainTime(ITEM_TYPE_DAY_PASS);
  const int64_t limit = shop::reminderTime(global().privilegeInfo.daypass_iteminfoID);
  // With a limit of 86400 seconds, 90000 left shows the pass alone, 80000 adds the offer to extend
  // it, and 0 shows the purchase button. The offer is active at 0 as well, but it lies below the
  // hidden "Purchased" part.
  goBtnDaypassTicketPurchased_->setActive(remain > 0);
  goBtnDaypassTicketPurchase_->setActive(remain < 1);
  goBtnDaypassTicketPurchasedExtend_->setActive(remain < limit);
  lblDaypassRemainTime_->setText(strings().TimeToStrDay(remain));
}

void GUIshop::RefreshMileageShopNew() {
  isExistConfirmGacha_ = !allMall().GetMallInfoList(MALL_TYPE_MILEAGE, 0).empty();
  // Newcomers don't see the button as disabled when the mileage mall is empty, but a tap still
  // answers with the toast, because it goes by the flag.
  goBtnConfirm_Disable_->setActive(!isExistConfirmGacha_ && !ladder::IsLadderNewbie());
  goBtnConfirm_new_->setActive(isExistConfirmGacha_ && util::IsMileageShopNew());
}

void GUIshop::RefreshLuxuryPoint() {
  lblLuxury_->setText(StringManager::GetStringThousandMarking(global().WalletInfo.mileage_value));
}

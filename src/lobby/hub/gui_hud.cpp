#include "lobby/hub/gui_hud.h"

#include "app/game_global.h"
#include "app/player_status.h"
#include "data/tables/currencies.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "items/item_info.h"
#include "items/owned/inventory.h"
#include "lobby/hub/hub_parts.h"
#include "lobby/hub/hub_rules.h"
#include "net/messages/membership.h"
#include "platform/front/player_helpers.h"
#include "platform/sdk/platform_requests.h"
#include "session/ads_manager.h"
#include "session/disconnect.h"
#include "society/chat/chat_connection.h"
#include "text/money_texts.h"
#include "ui/awaited_motions.h"
#include "ui/chat_window.h"
#include "ui/direct_move_manager.h"
#include "ui/find.h"
#include "ui/gui_manager.h"
#include "ui/hud_purses.h"
#include "ui/hud_switch.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/row_setup.h"
#include "ui/scene_watch.h"
#include "ui/ui_events.h"
#include "ui/wallet_mall_tab.h"
#include "widgets/sprite.h"

using ITEM = Define::ITEM_TYPE;

namespace {

const TemplateClass<GUIhud> registered{"GUIhud", "COMMON_HUD"};

constexpr int32_t enteredFromHud = 200;

struct Purse {
  std::string_view name;
  Purses shownFor;
  int32_t itemType;
  int32_t itemId = 0;     // whose information a tap shows
  int32_t countedId = 0;  // -1: all items of the type
};
constexpr Purse purses[] = {
    {"diamond", Purses::usual, ITEM::ITEM_TYPE_CASH_P},
    {"gold", Purses::usual, ITEM::ITEM_TYPE_GOLD},
    {"topaz", Purses::usual, ITEM::ITEM_TYPE_TOPAZ},
    {"membership_point", Purses::membership, ITEM::ITEM_TYPE_MEMBERSHIP_POINT},
    {"medal", Purses::medals, ITEM::ITEM_TYPE_MEDAL, util::medalId, -1},
    {"medal_silver", Purses::medals, ITEM::ITEM_TYPE_MEDAL_LOWER, util::medalId, -1},
    {"block_piece", Purses::blockPieces, ITEM::ITEM_TYPE_BLOCK_PIECE},
    {"anguish", Purses::anguish, ITEM::ITEM_TYPE_TIME_OF_ANGUISH},
};

// Blocks are also paid for in the usual money.
bool isShown(const Purse& purse, Purses asked) {
  return purse.shownFor == asked || (asked == Purses::blockPieces && purse.shownFor == Purses::usual);
}

int64_t amountIn(const Purse& purse, const WALLET_INFO& wallet) {
  if (const Currency* currency = currencyOf(purse.itemType)) return currency->heldIn(wallet);
  if (purse.itemType == ITEM::ITEM_TYPE_MEMBERSHIP_POINT) return global().UserMembershipInfo.currentPoint;
  return inventory().GetOtherItemCount(purse.itemType, purse.countedId);
}

engine::Ref<GUIhud>& instance() {
  static engine::Ref<GUIhud> hud;
  return hud;
}

Refusal whyNotInRoom() {
  return global().isIn(SCENE::SCENE_ROOM, SCENE::SCENE_TOURNAMENT_ROOM)
             ? Refusal::toast("CANNOT_USE_HUD_MENU")
             : Refusal();
}

void openWalletMall(WalletMallTab tab) {
  if (refused(whyNotInRoom())) return;
  web::SendPostTesslyTrackerGameLog(UIDefine::GAME_LOG_CATEGORY_TYPE::SHOW_WALLET_MALL, "none",
                                    enteredFromHud, -1, "none");
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::WALLET_MALL, .arg = tab, .gameLogEnter = enteredFromHud});
}

void openChat(bool forceGuild) {
  connectChats();
  if (ChatWindow* const chat = ChatWindow::current()) chat->Show(forceGuild);
}

void askForCrafting() {
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::OKCANCEL, .message = text::of("going_to_craft_desc"), .okAction = [] {
         DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                                 UIDefine::DIRECT_MOVE_TYPE::COMPLETE);
       }});
}

const SceneWatch everywhere{[](SceneMessageEx&) {
  if (global().isIn(SCENE::SCENE_LOGIN, SCENE::SCENE_CHARCREATE, SCENE::SCENE_RUN))
    GUIhud::DestroyBaseHud();
  else
    GUIhud::UpdateBaseHud();
}};

}  // namespace

GUIhud* GUIhud::current() { return instance().get(); }

GUIhud* GUIhud::MakeHud() {
  if (global().isIn(SCENE::SCENE_GAME, SCENE::SCENE_RUN)) return nullptr;
  if (GUIManager* gui = GUIManager::Instance(); gui && !instance())
    if (const auto made = engine::assets::instantiate("Prefab/COMMON_HUD", gui->_pivotUIRoot.get()))
      instance() = made->add<GUIhud>();
  return current();
}

void GUIhud::UpdateBaseHud() {
  GUIhud* const hud = MakeHud();
  if (!hud) return;
  hud->SetWalletInfo(global().WalletInfo);
  hud->RefreshAds();
}

void GUIhud::DestroyBaseHud() {
  if (const auto hud = std::exchange(instance(), {})) hud->object().destroyNow();
}

void GUIhud::SetActiveHUD(bool isShown) {
  GUIhud* const hud = current();
  if (!hud || hud->object().active() == isShown) return;
  hud->object().setActive(isShown);
  // Its routines don't run while it is hidden.
  hud->goGuildNotice_->setActive(false);
  if (!isShown) return;
  hud->RefreshAds();
  hud->restart(hud->CoCloseChat(), "CoCloseChat");
}

void GUIhud::UpdateHudChat(std::string_view msg) {
  if (GUIhud* const hud = MakeHud()) hud->SetChatLabel(msg);
}

void GUIhud::UpdateHudGuildChat(std::string_view msg) {
  if (GUIhud* const hud = MakeHud()) hud->SetGuildNotice(msg);
}

void GUIhud::Initialize() {
  UIRootEx::Initialize();
  bindButtons();
  show(Purses::usual);
  goGuildNotice_->setActive(false);
  SetChatLabel("");
  UpdateLatency(util::latencyUntilKnown);
  RefreshAds();

  listen(engine::Broker::common().received<EVENT_BASE_HUD_UPDATE>(),
         [this](const EVENT_BASE_HUD_UPDATE&) { isOutdated_ = true; });
  on<P_GC_USER_MEMBERSHIP_INFO>(*this, [](const P_GC_USER_MEMBERSHIP_INFO&) { UpdateBaseHud(); });
  listen(connection().latencyChanged, &GUIhud::UpdateLatency);
  listen(showPurses(), &GUIhud::show);
  listen(showHud(), SetActiveHUD);
  listen(latestLines().world, [](const std::string& line) { UpdateHudChat(line); });
  listen(latestLines().guild, [](const std::string& line) { UpdateHudGuildChat(line); });
  listen(marksChanged(), [this] { RefreshAds(); });
}

// Not at once, because a reply's items are stored after its wallet, and the HUD counts some of them.
void GUIhud::lateUpdate() {
  if (std::exchange(isOutdated_, false)) UpdateBaseHud();
}

void GUIhud::bindButtons() {
  const auto bind = [this](const std::string& path, std::function<void()> tapped) {
    if (const auto button = util::Find(*panel_, path)) hub::onTap(*button, std::move(tapped));
  };
  bind("diamond/btn_diamond", [] { openWalletMall(WalletMallTab::CASH); });
  bind("gold/btn_gold", [] { openWalletMall(WalletMallTab::GOLD); });
  bind("topaz/btn_topaz", opensPopup(PopupType::TOPAZ_INFO));
  bind("btn_setting", [] {
    if (!refused(whyNotInRoom())) PopupManager::ShowPopupEx({.popupType = PopupType::OPTION});
  });
  bind("btn_chat", [] { openChat(false); });
  bind("NoticeGuild/bg", [] { openChat(true); });
  bind("anguish/btn_reward", askForCrafting);
  for (const Purse& purse : purses)
    bind(std::string(purse.name) + "/ico", [&purse] {
      if (!refused(whyNotInRoom())) util::ShowPopupItemGetInfo(purse.itemType, purse.itemId);
    });
}

void GUIhud::SetWalletInfo(const WALLET_INFO& walletInfo) {
  for (const Purse& purse : purses)
    hub::write(*panel_, std::string(purse.name) + "/cell/label",
               MoneyTexts::GetStringThousandMarking(amountIn(purse, walletInfo)));
}

void GUIhud::show(Purses asked) {
  for (const Purse& purse : purses) hub::show(*panel_, purse.name, isShown(purse, asked));
  const bool on = asked != Purses::noneAndNoTools;
  for (const char* tool : {"btn_setting", "ping"}) hub::show(*panel_, tool, on);
  for (const char* chat : {"btn_chat", "Notice", "Backgorund"})
    hub::show(*panel_, chat, on && !util::IsAppleReview());
}

void GUIhud::UpdateLatency(int64_t latency) {
  if (ping_) ping_->setName(util::GetPingSpriteName(latency));
  engine::log("UpdateLatency: " + std::to_string(latency));
}

void GUIhud::RefreshAds() {
  stop("InvokeRefreshAdsList");
  const hub::DiamondAds ads = hub::diamondAds();
  util::SetActiveNew(*diamondGo_, ads.canShow && !hub::wasVisited(hub::Content::DIAMOND_SHOP));
  if (ads.next && now() < *ads.next) restart(InvokeRefreshAdsList(*ads.next), "InvokeRefreshAdsList");
}

engine::Routine GUIhud::InvokeRefreshAdsList(int64_t time) {
  co_await serverTime(time);
  AdsManager::Send_CG_ADVERTISING_LIST(*this, [this] { RefreshAds(); });
}

void GUIhud::SetChatLabel(std::string_view msg) {
  showLine(*lblChat_, msg);
  hub::show(*panel_, "Backgorund/band", !msg.empty());
  if (!msg.empty() && object().activeInHierarchy()) restart(CoCloseChat(), "CoCloseChat");
}

// The line lies over what screens have at their upper edge.
engine::Routine GUIhud::CoCloseChat() {
  constexpr double longEnoughToRead = 6;
  co_await engine::seconds(longEnoughToRead);
  SetChatLabel("");
}

void GUIhud::SetGuildNotice(std::string_view msg) {
  goGuildNotice_->setActive(true);
  if (const auto player = goGuildNotice_->get<engine::ClipPlayer>()) player->stop();  // back to its start
  if (const auto label = util::GetComponent<widget::Label>(*goGuildNotice_, "label"))
    showLine(*label, text::of("hud_guild_notice", msg));
  restart(CoCloseGuildNotice(), "CoCloseGuildNotice");
}

engine::Routine GUIhud::CoCloseGuildNotice() {
  co_await util::WaitAnimation(engine::Ref<engine::Object>(goGuildNotice_), "hud_guild_notice");
  goGuildNotice_->setActive(false);
}

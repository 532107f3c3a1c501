#include "session/ads_manager.h"

#include "app/content_records.h"
#include "app/game_global.h"
#include "app/input_hold.h"
#include "core/build_setting.h"
#include "core/game_state.h"
#include "core/mlog.h"
#include "core/program_state.h"
#include "core/sound_manager.h"
#include "core/time_window.h"
#include "data/records/rows_ads.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "items/owned/mailbox.h"
#include "net/game/handler_order.h"
#include "net/game/numbered_pages.h"
#include "net/game/wire.h"
#include "platform/log/brevant_common_log.h"
#include "platform/sdk/plugin.h"
#include "rules/alert_marks.h"
#include "rules/content_rules.h"
#include "session/keep_alive.h"
#include "ui/adverts.h"
#include "ui/lock_checks.h"
#include "ui/popup_manager.h"

namespace AdsManager {

namespace {

using engine::Routine;
using PrivateTessly::BaseResult;

constexpr PrivateTessly::Plugin sdk{"MobileAdsPlugin"};

struct Slot {
  enum { unknown, starting, none, ready } backEnd = unknown;
  bool hasAdverts = true;  // false on a desktop that plays against real servers
  std::string _adUnitId;
  bool isCreating = false, isLoaded = false, isOpening = false;
} slot;
const ProgramState forgotten{[] { slot = {}; }};

// Loads one advert in advance.
void CreateAndLoadRewardedAd() {
  if (std::exchange(slot.isCreating, true)) return;
  slot.isLoaded = false;
  sdk.ask(
      "LoadRewardedAd",
      [](const BaseResult& loaded) {
        slot.isCreating = false;
        slot.isLoaded = loaded.IsSuccess();
      },
      slot._adUnitId);
}

void CreateAds() {
  const std::string model = BrevantCommonLog::GetDeviceModel();
  const bool isBanned = data::firstWhere(
      tables()._adsBanInfoList, [&](const ADS_BAN_INFO& row) { return row.ban_deviceModel.view() == model; });
  slot.backEnd =
      isBanned || !slot.hasAdverts || tables()._adsConfigInfo->showAds == -1 ? Slot::none : Slot::ready;
  if (slot.backEnd == Slot::none) return;
  const bool isReal = global().isLive && !BuildSetting::_isQA;
  slot._adUnitId =
      (isReal ? tables()._adsConfigInfo->aos_adUnitId_0 : tables()._adsConfigInfo->aos_test_adUnitId).str();
  CreateAndLoadRewardedAd();
}

Routine CoMobileAdsInit() {
  constexpr float beforeNextTry = 5;
  for (;;) {
    const engine::Answer<bool> isUp;
    sdk.ask("Initialize", [isUp](const BaseResult& answer) {
      slot.hasAdverts = !answer.Data["has_adverts"].exists() || answer.Data["has_adverts"].toBool();
      isUp.complete(answer.IsSuccess());
    });
    if (co_await isUp) co_return CreateAds();
    co_await engine::seconds(beforeNextTry);
  }
}

enum class Showing { watched, left, failed };

engine::Task<Showing> show() {
  const bool wasMusicMute = SoundManager::MuteBGM(), wereEffectsMute = SoundManager::MuteEffectSound();
  SoundManager::SetMuteBGM(true);
  SoundManager::SetMuteEffectSound(true);
  slot.isOpening = true;
  slot.isLoaded = false;
  // The advert may pause the game, which then answers no pings.
  NetworkProcess::Send_CG_DELAYED_PINGPONG(util::LoadSo<GlobalSo>().dealyedPingPongByAds);

  const engine::Answer<Showing> ended;
  sdk.ask("ShowRewardedAd", [=](const BaseResult& answer) {
    SoundManager::SetMuteBGM(wasMusicMute);
    SoundManager::SetMuteEffectSound(wereEffectsMute);
    slot.isOpening = false;
    NetworkProcess::Send_CG_DELAYED_PINGPONG();
    CreateAndLoadRewardedAd();
    ended.complete(!answer.IsSuccess()                ? Showing::failed
                   : answer.Data["rewarded"].toBool() ? Showing::watched
                                                      : Showing::left);
  });
  co_return co_await ended;
}

Routine send(AdsPacket job, std::function<void()>& deliver) {
  const InputHold hold;
  co_await job.SendPacket(deliver);
}

// It goes on when its asker is gone: the player has watched the advert and gets the reward.
Routine run(engine::Ref<engine::Component> asker, AdsPacket job) {
  std::function<void()> deliver;
  if (tables().IsFreeAdvertising()) {
    co_await send(job, deliver);
  } else if (job.isPreSendPacket) {
    co_await send(job, deliver);
    if (!slot.isLoaded)
      CreateAndLoadRewardedAd();
    else if (deliver)
      co_await show();
  } else if (!slot.isLoaded) {
    MLog::Log("Ad Load Fail");
    PopupManager::ShowToastID(job.errorMessage);
    co_return CreateAndLoadRewardedAd();
  } else {
    const Showing showing = co_await show();
    if (showing == Showing::left) co_return;
    if (showing == Showing::watched) co_await send(job, deliver);
  }
  if (deliver) RUVPluginHelper::SendEvent(InAppLog::AdView, job.subject);
  const auto& action = deliver ? deliver : job.onError;
  if (asker && action) action();
}

// --- the player's counts

struct Listeners {
  std::vector<std::function<void()>> waiting;
};

void askForPage(int32_t page) { net::send(P_CG_ADVERTISING_LIST{.reqPageNum = page}); }

struct Resets {
  ~Resets() {
    for (const auto& [type, wait] : byType) wait.end();
  }
  std::map<int32_t, engine::RoutineHandle> byType;
};

struct Told {
  std::map<int32_t, USER_ADVERTISING_INFO> sinceFirstPage;  // by type
  std::set<int32_t> pages;                                  // since then
};

void note(const USER_ADVERTISING_INFO& info) {
  gameState<Told>().sinceFirstPage[info.type] = info;
  global().ownRecords()._ads.SetUserAdvertisingInfo(info);
}

// After a reset the adverts watched before no longer count, even if the server has not said so yet.
engine::Routine forgetAtReset(USER_ADVERTISING_INFO info) {
  co_await serverTime(info.resetTime + 1);
  info.currentCount = info.value = 0;
  note(info);
  marksChanged()();
}

void keep(const USER_ADVERTISING_INFO& info) {
  note(info);
  engine::RoutineHandle& wait = gameState<Resets>().byType[info.type];
  wait.end();
  if (info.resetTime > 0 && (info.currentCount > 0 || info.value > 0))
    wait = engine::startFree(forgetAtReset(info), "advert's reset");
}

const net::OnMessage listed{[](const P_GC_ADVERTISING_LIST& page) {
  Told& told = gameState<Told>();
  if (page.reqPageNum == 0) told = {};
  told.pages.insert(page.reqPageNum);
  std::ranges::for_each(page.list, keep);
  if (net::turnPage(page)) return askForPage(page.reqPageNum + 1);
  // What isn't listed any more counts until all pages are here: a pass may stand on each of them, and those of several
  // lists may come mixed.
  if (std::ssize(told.pages) > page.maxPageNum) {
    Ads& ads = global().ownRecords()._ads;
    ads.Clear();
    for (const auto& [type, info] : told.sinceFirstPage) ads.SetUserAdvertisingInfo(info);
  }
  gameState<AdRequests>()._isRequestFullAdList = false;
  marksChanged()();
  for (const auto& then : std::exchange(gameState<Listeners>().waiting, {})) then();
}};

void takeUse(const P_GC_USE_ADVERTISING& reply) {
  keep(reply.userAdvertisingInfo);
  marksChanged()();
  askForPage(0);  // some missions count watched adverts
  if (reply.userAdvertisingInfo.type == ADVERTISING_TYPE::AD_MINIGAME)
    miniGames().userMiniGameInfo.chargePlayTime = reply.miniGameChargePlayTime;
}
const net::OnMessage used{takeUse, net::afterOthers};

const net::OnMessage updated{[](const P_GC_UPDATE_ADVERTISING& notice) {
  keep(notice.userAdvertisingInfo);
  marksChanged()();
}};

// Gives the dialogs of the floor below their adverts.
const engine::Fill offers{adverts.isOffered, CanAds},
    watches{adverts.watch,
            [](engine::Component& asker, int32_t type, int32_t value, std::function<void()> claimed) {
              watch(asker, type, [claimed](const P_GC_USE_ADVERTISING&) { claimed(); }, value);
            }};

}  // namespace

void ShowToast() { PopupManager::ShowToastID("error_receive_AD"); }

void tellMailedReward() {
  NetworkProcess::Send_CG_USER_MAIL_LIST();
  PopupManager::ShowToastID("AD_reward_alert_desc");
}

AdsPacket claim(int32_t advertisingType, Claimed onSuccess, int32_t value) {
  AdsPacket packet = job(P_CG_USE_ADVERTISING{.advertisingType = advertisingType, .advertisingValue = value},
                         std::move(onSuccess));
  packet.subject = advertisingType;
  return packet;
}

void Initialize() {
  if (slot.backEnd == Slot::starting || slot.backEnd == Slot::ready) return;
  slot.backEnd = Slot::starting;
  engine::startFree(CoMobileAdsInit(), "adverts");
}

bool CanAds(int32_t advertisingType) {
  return slot.backEnd == Slot::ready && (advertisingType == ADVERTISING_TYPE::AD_BEGIN ||
                                         tables().IsOpenAdsByADVERTISING_TYPE(advertisingType));
}

const USER_ADVERTISING_INFO* counterOf(int32_t advertisingType) {
  return global()._ads.GetUserAdvertisingInfoOrNull(advertisingType);
}

bool canWatch(int32_t advertisingType) {
  return CanAds(advertisingType) &&
         tables().CanShowAds(tables().GetAdsInfo(advertisingType), counterOf(advertisingType));
}

bool isMissionReached(int32_t advertisingType) {
  return CanAds(advertisingType) && !tables().IsAdsMaxRepeatCount(advertisingType) &&
         tables().IsAdsMaxValue(advertisingType);
}

const ADS_INFO* diamondAdvert(int32_t advertisingType) {
  const ADS_INFO* reached = nullptr;
  for (const ADS_INFO& row : tables()._adsInfoList) {
    if (row.type != advertisingType || !row.IsOpen(now())) continue;
    if (advertisingType != ADVERTISING_TYPE::AD_CASH_LEVEL) return &row;
    if (row.value <= global().GetMyLevel()) reached = &row;
  }
  return reached;
}

bool IsLoaded() { return slot.isLoaded; }
bool IsOpen() { return slot.isOpening; }

void ShowAds(engine::Component& asker, AdsPacket job) {
  if (slot.isOpening || util::IsRequestAdListFull()) return;
  RUVPluginHelper::SendEvent(InAppLog::AdClick, job.subject);
  if (slot.backEnd == Slot::ready)
    engine::startFree(run(&asker, std::move(job)), "advert");
  else if (job.onError)
    job.onError();
}

void watch(engine::Component& asker, int32_t advertisingType, Claimed onSuccess, int32_t value) {
  ShowAds(asker, claim(advertisingType, std::move(onSuccess), value));
}

void Send_CG_ADVERTISING_LIST() { askForPage(0); }

void Send_CG_ADVERTISING_LIST(engine::Component& asker, std::function<void()> then) {
  gameState<Listeners>().waiting.emplace_back([alive = engine::Ref<engine::Component>(&asker), then] {
    if (alive && then) then();
  });
  gameState<AdRequests>()._isRequestFullAdList = net::isConnected();
  askForPage(0);
}

}  // namespace AdsManager

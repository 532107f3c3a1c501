#include "platform/front/analytics.h"

#include "app/game_global.h"
#include "core/build_setting.h"
#include "core/mlog.h"
#include "core/program_state.h"
#include "data/records/user_advertising.h"
#include "data/tables/load_watch.h"
#include "engine/device.h"
#include "engine/flag_text.h"
#include "engine/world.h"
#include "net/game/after_login.h"
#include "net/game/wire.h"
#include "net/messages/lobby.h"
#include "platform/log/brevant_common_log.h"
#include "platform/sdk/auth.h"
#include "platform/sdk/user.h"

using namespace RUVPluginHelper;
namespace Log = BrevantCommonLog;

namespace {

engine::Ref<AttributionController> attribution;

const engine::ComponentClass<AttributionController> registered{"AttributionController"};
const ProgramState forgotten{[] { IsInitTracker = isTesslyTrackerSession = false; }};

const engine::Fill loading{tablesLoad, [](bool isDone) {
                             SendEvent(isDone ? InAppLog::Init_Load_Complete : InAppLog::Init_Load_Start);
                           }};
const net::AfterLogin entered{net::LoginStep::enterLobbyEvent,
                              [](const P_GC_LOGIN_USER_INFO&) { SendEvent(InAppLog::Enter_Lobby); }};
const net::OnMessage levelReached{
    [](const P_GC_USER_LEVEL_UP& reached) { SendEvent_LevelUp(reached.level); }};

std::string textOf(const Parameter& param) {
  if (const auto* number = std::get_if<int32_t>(&param)) return std::to_string(*number);
  return std::get<std::string>(param);
}

// An ADVERTISING_TYPE is reported by its name.
std::string advertOf(const Parameter& param) {
  const auto* const type = std::get_if<int32_t>(&param);
  return type ? constantName(ADVERTISING_TYPE::Type(*type)) : textOf(param);
}

std::string accountKey() { return std::to_string(global().OwnerInfo.accountSeq); }

void tellLevel(int32_t level) {
  Log::TrackerEventChangeUserInfo(1, "1", level, accountKey(), accountKey(), accountKey());
}

void tellAttribution(InAppLog::Type log, const Parameter& param) {
  AttributionController& to = *attribution;
  const std::string userKey = std::to_string(LocalUserKey());
  const auto tutorial = [&](const char* name) {
    to.Event(name, {{"af_success", "true"}, {"af_content", textOf(param)}});
  };
  switch (log) {
    case InAppLog::Registration:
      return to.Event("af_complete_registration", {{"af_registration_method", textOf(param)},
                                                   {"tessly_key", userKey},
                                                   {"join_type", std::to_string(LocalJoinType())},
                                                   {"guest", engine::flagText(IsLocalGuest())}});
    case InAppLog::Enter_Lobby:
      return to.Event("af_login", {{"tessly_key", userKey}, {"ingame_key", accountKey()}});
    case InAppLog::Tutorial:
      return tutorial("af_tutorial_completion");
    case InAppLog::Tutorial_Exit:
      return tutorial("af_tutorial_completion_exit");
    case InAppLog::InGameTutorial_Start:
      return tutorial("af_tutorial_start");
    case InAppLog::Level:
      to.Event("af_level_achieved", {{"af_level", textOf(param)}});
      return to.Event("level_complete_" + textOf(param));
    case InAppLog::AdClick:
      return to.Event("af_ad_click", {{"af_adrev_ad_type", advertOf(param)}});
    case InAppLog::AdView:
      return to.Event("af_ad_view", {{"af_adrev_ad_type", advertOf(param)}});
    case InAppLog::Purchase: {
      const auto& purchase = std::get<PurchaseInfo>(param);
      return to.Event("af_purchase", {{"tessly_key", userKey},
                                      {"payment_key", purchase.paymentKey},
                                      {"af_order_id", purchase.productId},
                                      {"af_currency", purchase.currency},
                                      {"af_revenue", Tessly::decimal(purchase.revenue)}});
    }
    case InAppLog::Hardcore_Game_Start:
      return;
    default:
      return to.Event(constantName(log));
  }
}

void tellLog(InAppLog::Type log, const Parameter& param) {
  switch (log) {
    case InAppLog::Policy_Accept_Start:
      return Log::TrackerEventFunnelPolicyStart();
    case InAppLog::Policy_Accept_UI_Show:
      return Log::TrackerEventFunnelPolicyShowUI();
    case InAppLog::Policy_Accept_End:
      return Log::TrackerEventFunnelPolicyEnd();
    case InAppLog::Additional_Download_Start:
      return Log::TrackerEventFunnelDownloadStart();
    case InAppLog::Additional_Download_Complete:
      return Log::TrackerEventFunnelDownloadEnd();
    case InAppLog::Login_UI_Show:
      return Log::TrackerEventFunnelAuthShowUI();
    case InAppLog::Tutorial:
      return Log::TrackerEventFunnelTutorialEnd();
    case InAppLog::Level:
      return tellLevel(std::get<int32_t>(param));
    case InAppLog::Enter_Lobby:
      Log::TrackerEventFunnelAuthStart();
      tellLevel(global().GetMyLevel());
      isTesslyTrackerSession = true;
      Log::TrackerEventFunnelAuthEnd();
      Log::TrackerEventFunnelInGame();
      return Log::TrackerEventGamePlayStart();
    default:
      return;
  }
}

}  // namespace

void RUVPluginHelper::SendEvent(InAppLog::Type log, const Parameter& param) {
  MLog::Log("SendEvent " + constantName(log) + (attribution ? "" : ", to nobody"));
  if (!attribution) return;
  engine::guarded("an analytics event", [&] {
    tellAttribution(log, param);
    tellLog(log, param);
  });
}

void RUVPluginHelper::SendEvent_LevelUp(int32_t level) {
  constexpr int32_t milestones[] = {2, 3, 4, 5, 10, 20, 30, 40, 50, 60, 70, 80, 90, 99};
  if (std::ranges::count(milestones, level) != 0) SendEvent(InAppLog::Level, level);
}

int32_t RUVPluginHelper::LocalUserKey() {
  const auto& user = Tessly::User::LocalUser();
  return user ? user->UserKey : 0;
}

int32_t RUVPluginHelper::LocalJoinType() {
  const auto& user = Tessly::User::LocalUser();
  return user ? int32_t(user->JoinType) : 0;
}

bool RUVPluginHelper::IsLocalGuest() { return Tessly::Auth::IsGuestUser(); }

// --- the attribution

AttributionController* AttributionController::instance() { return attribution.get(); }

AttributionController& AttributionController::make() {
  if (!attribution) engine::Object::create("AttributionController").add<AttributionController>();
  return *attribution;
}

void AttributionController::created() {
  attribution = this;
  object().keepAcrossScenes();
}

void AttributionController::Init() {
  if (!std::exchange(isStarted_, true)) start(convert());
}

// The service's answer for an installation that no advertisement has led to.
engine::Routine AttributionController::convert() {
  co_await engine::nextFrame();
  onConversionDataSuccess("{}");
}

std::string AttributionController::installId() const { return isStarted_ ? engine::device::id() : ""; }

void AttributionController::Event(std::string eventName, const Values& eventValues) {
  if (BuildSetting::_isQA) eventName += "_qa";
  MLog::Log("attribution event " + eventName);
  sent(eventName, eventValues);
}

void AttributionController::onConversionDataSuccess(const std::string& conversionData) {
  MLog::Log("onConversionDataSuccess: got conversion data = " + conversionData);
  SendEvent(InAppLog::App_Launch);
}

void AttributionController::onConversionDataFail(const std::string& error) {
  MLog::Log("onConversionDataFail: got conversion data error = " + error);
}

void AttributionController::onAppOpenAttribution(const std::string& data) {
  MLog::Log("onAppOpenAttribution = " + data);
}

void AttributionController::onAppOpenAttributionFailure(const std::string& error) {
  MLog::Log("onAppOpenAttributionFailure error = " + error);
}

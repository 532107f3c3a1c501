// What the platform has to tell the player: notices, pushes and its own pages.
#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/player_status.h"
#include "app/tessly_notice.h"
#include "app/web_pages.h"
#include "core/mlog.h"
#include "core/player_options.h"
#include "data/records/rows_mall.h"
#include "engine/flag_text.h"
#include "net/game/after_login.h"
#include "platform/front/local_push.h"
#include "platform/front/tessly_controller.h"
#include "platform/sdk/info_settings.h"
#include "platform/sdk/json.h"
#include "platform/sdk/tessly_helper.h"
#include "platform/sdk/user.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/wait_lock.h"

using Brevant::knowsServices;
using Brevant::TesslyInfoSettings;
using Brevant::TesslyNotice;
using Tessly::Result;
using Tessly::Message::PUSH_STATUS;

namespace {

// An index out of range yields the first entry, and only an empty queue yields null. With three
// entries, both -1 and 9 give entry 0. The pointer leads into the queue, so it must not be kept
// while the queue is changed.
template <class Queue>
const typename Queue::value_type* entryOf(const Queue& queue, int index) {
  if (queue.empty()) return nullptr;
  return &queue[index >= 0 && index < std::ssize(queue) ? index : 0];
}
const Brevant::ImageNotice* imageNotice(int index) {
  return entryOf(TesslyNotice::Instance().imageNotice, index);
}

std::string codeOr(const Result& result, const std::string& otherwise) {
  return result.ErrorCode ? std::to_string(*result.ErrorCode) : otherwise;
}

void openWebView(const std::string& address) {
  util::showWebPage(address, [](const Result&) { MLog::Log("closeCallBackWebView"); });
}

// Both login steps do nothing unless knowsServices() holds.
const net::AfterLogin imageNotices{net::LoginStep::imageNotices, [](const P_GC_LOGIN_USER_INFO&) {
                                     if (knowsServices()) TesslyController::instance().GetImageNotice();
                                   }};
const net::AfterLogin endingPopup{net::LoginStep::endingPopup, [](const P_GC_LOGIN_USER_INFO&) {
                                    if (knowsServices()) TesslyController::GetEndingPopup();
                                  }};

}  // namespace

// --- notices

void TesslyController::GetUrgentNotice() {
  // Stays true until the request is answered or fails to start; the callback below resets it.
  urgentNotice = true;
  MLog::Log("TesslyController - UrgentNotice");
  // The callback gets copied on its way, so the copies share one lock. reset() frees it at once,
  // without waiting for the last copy to go; should the callback never run, the lock goes with the
  // last copy.
  refreshUrgentNotice([lock = std::make_shared<std::optional<WaitLock>>(std::in_place)] {
    instance().urgentNotice = false;
    lock->reset();
  });
}

// Brings the stored notice up to date. Maintenance info replaces it; a success without info, or
// the code for no maintenance, clears it. After any other error it stays, so that a lost
// connection doesn't look like the end of a maintenance.
void TesslyController::refreshUrgentNotice(const Action& done) {
  try {
    Tessly::Common::RequestMaintenanceInfo([done](const Result& result, const auto& info) {
      // Runs before the stored notice is changed, so done must not expect to find the new one
      // there.
      if (done) done();
      if (info)
        TesslyNotice::Instance().UpdateUrgentNotice(Tessly::Json::parse(info->RawData));
      else if (result.Success || result.ErrorCode == PrivateTessly::TesslyErrorCode::MAINTENANCE_NOT_INFO)
        TesslyNotice::Instance().ClearUrgentNotice();  // there is no maintenance any more
    });
  } catch (const std::exception& problem) {
    MLog::LogWarning(std::string("RequestMaintenanceInfo: ") + problem.what());
    // No answer will come after the request has thrown, so whoever waits, such as the lock in
    // GetUrgentNotice(), is released here.
    if (done) done();
  }
}

engine::Pending TesslyController::GetNormalNotice(Action finishCb) {
  MLog::Log("TesslyController - NormalNotice");
  return TesslyNotice::Instance().GetNormalNotice([finishCb](bool success, const auto& result) {
    // Called only on success, whereas GetImageNotice() and GetBanner() call theirs after a failure
    // as well.
    if (success && finishCb) finishCb();
    if (!success && result && result->ErrorCode) MLog::Log("NormalNotice Exception = " + codeOr(*result, ""));
  });
}

engine::Pending TesslyController::GetImageNotice(Action finishCb) {
  MLog::Log("TesslyController - ImageNotice");
  return TesslyNotice::Instance().GetImageNotice([finishCb](bool success, const auto& result) {
    if (!success && result) MLog::Log("ImageNotice Exception = " + codeOr(*result, result->ErrorMessage));
    if (finishCb) finishCb();
  });
}

int TesslyController::GetImageNoticeCount() { return int(TesslyNotice::Instance().imageNotice.size()); }

// Like the getters below it, falls back to the first notice when the index is out of range; the
// text is empty if there are no notices at all or the notice has no picture.
std::string TesslyController::GetImageNoticeURL(int index) {
  return imageNotice(index) ? imageNotice(index)->image_path : "";
}

std::string TesslyController::GetImageNoticeSmallURL(int index) {
  return imageNotice(index) ? imageNotice(index)->image_path2 : "";
}

std::string TesslyController::GetImageNoticeTargetURL(int index) {
  MLog::Log("TesslyController - GetImageNoticeTargetURL");
  return imageNotice(index) ? imageNotice(index)->url : "";
}

bool TesslyController::IsTopImageNotice(int index) {
  return imageNotice(index) && imageNotice(index)->isTop > 0;
}

int32_t TesslyController::GetImageNoticeIdx(int index) {
  MLog::Log("TesslyController - GetImageNoticeIdx");
  // -1 means that there are no notices; ShowWebView() then leaves the idx parameter out.
  return imageNotice(index) ? imageNotice(index)->idx : -1;
}

void TesslyController::GetBanner(Action finishCb) {
  MLog::Log("TesslyController - GetBanner");
  TesslyNotice::Instance().GetBanner([finishCb](bool success, const auto& result) {
    if (!success && result) MLog::Log("Banner Exception = " + codeOr(*result, ""));
    if (finishCb) finishCb();
  });
}

int TesslyController::GetBannerCount() {
  MLog::Log("TesslyController - GetBannerCount");
  return int(TesslyNotice::Instance().banner.size());
}

// Null only when there are no banners; an index out of range gives the first.
const Brevant::Banner* TesslyController::GetBannerItem(int index) {
  MLog::Log("TesslyController - GetBannerItem");
  return entryOf(TesslyNotice::Instance().banner, index);
}

void TesslyController::GetEndingPopup() {
  MLog::Log("TesslyController - GetEndingPopup");
  TesslyNotice::Instance().GetEndingPopup([](bool success, const auto& result) {
    if (!success) MLog::Log("GetEndingPopup result = " + (result ? codeOr(*result, "Error") : "Error"));
  });
}

// --- push

void TesslyController::ProcessPushPushAlarm(Action onCompleted) {
  // Settles the push status and then calls onCompleted, whichever way it goes. It is called here
  // without a check, so it must not be empty.
  MLog::Log("TesslyController - ProcessPushPushAlarm");
  if (util::IsReview()) return onCompleted();
  // With notifications barred by the system, the platform is told that pushes are off, and the
  // game's own reminders are dropped once it has answered.
  if (!util::IsAosNotificationAllowed()) {
    return UpdateAdPushStatus(true, PUSH_STATUS::PUSH_OFF, [onCompleted] {
      LocalPushController::PushContentsOff();
      onCompleted();
    });
  }
  RequestPushStatus([onCompleted](bool isFirst, int32_t state) {
    // The platform has no status yet: RequestPushStatus() then reports PUSH_ON, and that is
    // registered without asking the player.
    if (isFirst) {
      MLog::Log("TesslyController - ProcessPushPushAlarm isFirst : True, state : " + std::to_string(state));
      UpdateAdPushStatus(true, PUSH_STATUS(state), onCompleted);
    } else if (PUSH_STATUS(state) == PUSH_STATUS::PUSH_ON) {
      CheckPushAlarmUI(onCompleted);
    } else {
      onCompleted();
    }
  });
}

// isFirst is true only if the request worked but brought no status.
void TesslyController::RequestPushStatus(std::function<void(bool isFirst, int32_t state)> onCompleted) {
  Tessly::Message::RequestPushStatus([onCompleted](const Result& result, std::optional<PUSH_STATUS> status) {
    if (!result.Success) {
      MLog::Log(text::format(
          "TesslyController - RequestPushStatus result state : {0}, ErrorCode : {1}, ErrorMessage : {2}",
          options::pushOff.get(), codeOr(result, ""), result.ErrorMessage));
      // Reported as off, though the stored option is left alone. ProcessPushPushAlarm() therefore
      // neither registers anything nor asks the player, and just goes on.
      return onCompleted(false, int32_t(PUSH_STATUS::PUSH_OFF));
    }
    const auto state = int32_t(status.value_or(PUSH_STATUS::PUSH_ON));
    // Despite its name, the option holds the number of the status, not a yes or no.
    options::pushOff.set(state);
    MLog::Log(text::format(
        "TesslyController - RequestPushStatus state : {0}, pushStatus : {1}, pushStatus.HasValue : {2}",
        state, status ? std::to_string(state) : "", engine::flagText(status.has_value())));
    onCompleted(!status, state);
  });
}

// The option is stored only once the platform has accepted the state; after a failure the old
// value stays. onCompleted runs in both cases.
void TesslyController::UpdateAdPushStatus(bool isToast, PUSH_STATUS state, Action onCompleted) {
  Tessly::Message::UpdateAdPushStatus(
      isToast, state, [state, onCompleted](const Result& result, const auto& info) {
        if (result.Success) {
          options::pushOff.set(int32_t(state));
          MLog::Log("TesslyController - UpdateAdPushStatus adPushInfo : " + (info ? info->RawData : ""));
        } else {
          MLog::Log(text::format(
              "TesslyController - UpdateAdPushStatus result state : {0}, ErrorCode : {1} ErrorMessage : {2}",
              int32_t(state), codeOr(result, ""), result.ErrorMessage));
        }
        if (onCompleted) onCompleted();
      });
}

void TesslyController::CheckPushAlarmUI(Action onCompleted) {
  MLog::Log(text::format("TesslyController - CheckPushAlarmUI state : {0}", options::pushOff.get()));
  // The popup takes over onCompleted and calls it after the player's answer. If it can't be shown,
  // the call is made here, or the waiting caller would never go on.
  if (!PopupManager::ShowPopupEx({.popupType = PopupType::AGREED_AD_PUSH, .arg = onCompleted}) && onCompleted)
    onCompleted();
}

void TesslyController::PushAlarmOn() {
  // Set before the request, since its answer clears the flag; the other way round, an immediate
  // answer would leave it set.
  alarmWaiting = true;
  MLog::Log("TesslyController - PushAlarmOn");
  UpdateAdPushStatus(true, PUSH_STATUS::PUSH_ON, [] { instance().alarmWaiting = false; });
}

void TesslyController::PushAlarmOff() {
  // Without a signed-in user there is nothing to wait for, though the update is still sent.
  alarmWaiting = Tessly::User::LocalUser().has_value();
  MLog::Log("TesslyController - PushAlarmOff");
  UpdateAdPushStatus(true, PUSH_STATUS::PUSH_OFF, [] { instance().alarmWaiting = false; });
}

engine::Routine TesslyController::SetTesslyPushToken() {
  // The token belongs to a user, so both the services and the user must be there first. Nothing
  // suspends between this wait and the use of LocalUser() below.
  co_await engine::until([] { return knowsServices() && Tessly::User::LocalUser(); });
  MLog::Log("TesslyController - SetTesslyPushToken");
  // Looked at only after the wait, so a token that arrives in the meantime still counts.
  if (!PushToken) co_return MLog::Log("PushToken null");
  Tessly::Message::RequestRegisterPushToken(
      std::to_string(Tessly::User::LocalUser()->UserKey), PushToken->Value, [](const Result& result) {
        if (!result.Success)
          MLog::Log("RequestRegisterPushToken Exception = " + codeOr(result, "") + " " + result.ErrorMessage);
      });
}

// --- web views

std::string TesslyController::webViewAddress() const {
  constexpr int32_t android = 1;
  // Adds the first parameters, beginning with "?", so WebViewURL must have no query of its own and
  // callers can append more with "&".
  return WebViewURL + text::format("?gcode={0}&mcc={1}&lan={2}&lv={3}&vip={4}&uid={5}&platform={6}",
                                   TesslyInfoSettings::gameCode, TesslyInfoSettings::Instance().Account.mcc,
                                   TesslyHelper::TesslyLanguage(), global().GetMyLevel(), util::vipGrade(),
                                   util::encryptedAccount(), android);
}

void TesslyController::ShowWebView() const {
  if (WebViewURL.empty()) return MLog::Log("WebViewURL length 0");
  openWebView(webViewAddress());
}

// A top notice opens the player's page with its idx added, while any other opens its own address
// in place of that page. An index out of range counts as the first notice.
void TesslyController::ShowWebView(int noticeIndex) const {
  if (WebViewURL.empty()) return MLog::Log("WebViewURL length 0");
  std::string address = webViewAddress();
  if (!IsTopImageNotice(noticeIndex))
    address = GetImageNoticeTargetURL(noticeIndex);
  else if (const int32_t idx = GetImageNoticeIdx(noticeIndex); idx != -1)
    address += "&idx=" + std::to_string(idx);
  // Happens when a notice that isn't a top one has no url, or when there are no notices.
  if (address.empty()) return MLog::Log("ShowWebview noticeIndex: " + std::to_string(noticeIndex));
  openWebView(address);
}

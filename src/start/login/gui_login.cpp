/*
 * Runs the title screen up to the point where LoginSceneMessage takes over the attempt. A press on
 * either button goes through press into OnLoginProcessData, which settles the account, the
 * notifications and the consent one after the other and then calls SendLoginProcessData.
 * ShowLoginButton switches between the button and the progress bar. The bar's routine follows the
 * controller's state and is held in progress_, so that one at most drives the bar.
 */
#include "start/login/gui_login.h"

#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/patch_version.h"
#include "app/version_text.h"
#include "core/language.h"
#include "core/mlog.h"
#include "core/saved.h"
#include "core/sound_manager.h"
#include "data/records/rows_tip.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/flag_text.h"
#include "engine/random.h"
#include "platform/front/analytics.h"
#include "platform/front/tessly_controller.h"
#include "platform/sdk/consent.h"
#include "session/ads_manager.h"
#include "session/disconnect.h"
#include "start/login/login_scene.h"
#include "text/text_of.h"
#include "ui/popup_types.h"
#include "ui/texture_manager.h"
#include "widgets/progress_bar.h"

using engine::Routine;
using Login_State = LoginSceneMessage::Login_State;

namespace {

const TemplateClass<GUIlogin> registered{"GUIlogin", "LOGIN_UI_ROOT"};

// Newer devices show notifications only after the player has agreed, who is asked once. The login goes on
// whatever the answer is.
Routine askForNotifications() {
  namespace Permission = Tessly::AndroidPermission;
  constexpr auto notifications = "POST_NOTIFICATIONS";
  if (!util::NeedCheckAosNotificationAllow()) co_return;
  // -1 stands for a device that has not been asked.
  const DeviceSaved<int32_t> wasAsked{"PushAgreeChk", -1};
  if (wasAsked != -1) co_return;
  // Stored before the question is put, so a player who leaves in the middle of it is not asked
  // again at the next start.
  wasAsked.set(1);
  if (Permission::IsPermissionGranted(notifications)) co_return;
  co_await ask({.message = text::of("notice_android_33")});

  // Turns the callback into something the routine can wait for; the callback completes it through
  // its own copy.
  const engine::Answer<bool> answered;
  Permission::RequestPermission(
      notifications, true, [answered](const Tessly::Result& result, const auto& answer) {
        using Status = decltype(answer.PermissionStatus);
        // An error other than a plain refusal is shown with its code, or with 0 if it has none.
        // After a refusal for good the system no longer asks, so only its settings page can help.
        // A simple refusal passes without a word.
        if (!result.Success && result.ErrorCode != Permission::deniedErrorCode)
          PopupManager::ShowToast(
              text::format("{0}({1})", result.ErrorMessage, result.ErrorCode.value_or(0)));
        else if (!result.Success && answer.PermissionStatus == Status::USER_DENIED_DONT_ASK)
          Permission::ShowApplicationDetailSetting(notifications, [](const auto&...) {});
        // Has to be reached whatever the result is, or the login would wait here forever.
        answered.complete(true);
      });
  co_await answered;
}

// Whether advertisements may be shown. Here too the login goes on whatever the answer is.
engine::Task<bool> askForConsent() {
  using namespace ConsentInformation;
  // Where consent is not required and there is no form to show, advertisements are allowed without
  // a question.
  if (ConsentStatus() != Status::Required && !IsConsentFormAvailable()) co_return true;
  const engine::Answer<bool> dismissed;
  ConsentForm::LoadAndShowConsentFormIfRequired(
      [dismissed](const Tessly::Result& result) { dismissed.complete(result.Success); });
  const bool wasShown = co_await dismissed;
  MLog::Log(text::format("[GDPR] ConsentStatus: {0}, CanRequestAds: {1}, IsConsentFormAvailable: {2}",
                         int(ConsentStatus()), engine::flagText(CanRequestAds()),
                         engine::flagText(IsConsentFormAvailable())));
  co_await engine::nextFrame();
  // If the form could not be loaded or shown, the answer is no, whatever CanRequestAds would say.
  if (!wasShown) co_return false;
  co_return CanRequestAds();
}

}  // namespace

void GUIlogin::Initialize() {
  UIRootEx::Initialize();
  RUVPluginHelper::SendEvent(InAppLog::Login_Start);
  SeasonalTitle::SetSeasonalTexture(*uiTextureBG_);
  goDeveloper_->setActive(false);
  goTitle_->setActive(false);
  goLoginButton_->object().setActive(false);
  uiSlider_->object().setActive(false);
  lblVersion_->setText(util::withVersionServer(util::versionText(util::GetSavedPatchVersion())));
  goLoginButton_->clicked.set([this] { press(false); });
  goOtherLoginButton_->clicked.set([this] { press(true); });
  // Gives the label a text before the bar is first shown.
  showTip(0);
  ShowTitleWaitforSecond();
}

void GUIlogin::Release() {
  UIRootEx::Release();
  RUVPluginHelper::SendEvent(InAppLog::Login_Complete);
}

void GUIlogin::ShowTitleWaitforSecond() { start(TitleWaitforSecond()); }

Routine GUIlogin::TitleWaitforSecond() {
  SoundManager::PlayEffect(Language::current().titleSound);
  co_await engine::nextFrame();
  goTitle_->setActive(true);
  // The first clip plays once and the idle one follows it. Without a clip player the title simply
  // appears.
  if (const auto clips = object().get<engine::ClipPlayer>()) {
    clips->play("login_title_in");
    clips->queue("login_title_idle");
  }
}

void GUIlogin::SetEnableLoginButton(bool enabled) {
  goLoginButton_->setUsable(enabled);
  goOtherLoginButton_->setUsable(enabled);
}

void GUIlogin::ShowLoginButton(bool use, bool offersOtherAccount) {
  goLoginButton_->object().setActive(use);
  // Does not depend on use: the button may stay in sight during an attempt, and
  // SetEnableLoginButton below makes it unusable. Without an access token it is shown in any case.
  goOtherLoginButton_->object().setActive(offersOtherAccount || !TesslyController::hasAccessToken());
  uiSlider_->object().setActive(!use);
  SetEnableLoginButton(use);
  // Ends the running routine before another starts, since two of them would move the bar against
  // each other.
  progress_.end();
  if (!use) progress_ = start(ShowPrograss());
}

void GUIlogin::showTip(int index) {
  const auto& tips = tables()._titleTipInfoList;
  shownTip_ = index;
  // An index past the end, as with an empty table, leaves the label as it is.
  if (index < std::ssize(tips)) uiLabel_->setText(text::of(tips[index].tip_stringIndex.view()));
}

// Nobody knows how long a login takes: the bar fills again and again, each time with another tip.
Routine GUIlogin::ShowPrograss() {
  // The bar is full after 1 / 0.3, about 3.3 seconds, and stays so until 4.5 seconds have passed;
  // then it begins at 0 with another tip.
  constexpr double secondsForTip = 4.5, fillsPerSecond = 0.3;
  // Only success or the end of the controller stops the loop from within. After a failed attempt
  // ShowLoginButton(true) has to end the routine through progress_.
  const auto isLoggingIn = [] {
    const LoginSceneMessage* controller = LoginSceneMessage::current();
    return controller && controller->state() != Login_State::LOGIN_SUCCESS;
  };
  const engine::Time& time = engine::World::current().time;
  double began = time.fixed;
  while (isLoggingIn()) {
    if (time.fixed - began > secondsForTip) {
      const int tips = int(tables()._titleTipInfoList.size());
      const int pick = engine::random::range(0, tips);
      // Draws once more if the tip shown comes up again. The second draw is taken as it is, so a
      // repetition is rarer but still possible.
      showTip(pick != shownTip_ ? pick : engine::random::range(0, tips));
      began = time.fixed;
    }
    uiSlider_->setValue(float(std::min(1.0, (time.fixed - began) * fillsPerSecond)));
    co_await engine::nextFrame();
  }
  uiSlider_->setValue(1);
}

void GUIlogin::press(bool choosesAccount) {
  const LoginSceneMessage* controller = LoginSceneMessage::current();
  if (!controller || connection()._showDisconnectPopup) return;  // that popup has no backdrop
  if (controller->state() != Login_State::NONE) return MLog::LogError("_state != Login_State.NONE");
  start(OnLoginProcessData(choosesAccount));
}

Routine GUIlogin::OnLoginProcessData(bool choosesAccount) {
  // Without an access token there is no account to leave, so the question is skipped. Declining it
  // ends the routine while the buttons are still usable.
  if (choosesAccount && TesslyController::hasAccessToken() &&
      !co_await confirm({.popupType = PopupType::OKCANCEL,
                         .message = text::of("login_leave_account"),
                         .okBtnName = "login_other_account"}))
    co_return;
  if (choosesAccount) StoredSettingKeys::ORDER_ACCOUNT.set(true);
  // press looks only at the controller's state, which does not tell that questions are open, so
  // the buttons are disabled before the first of them.
  SetEnableLoginButton(false);
  co_await askForNotifications();
  co_await engine::endOfFrame();
  if (co_await askForConsent()) AdsManager::Initialize();
  // Looked up again, because the scene may have gone while the player was answering.
  if (LoginSceneMessage* controller = LoginSceneMessage::current()) controller->SendLoginProcessData();
}

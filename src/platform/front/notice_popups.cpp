// What the operators tell the player: a line for a moment, pictures to page through, a maintenance.
#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/remembered.h"
#include "app/tessly_notice.h"
#include "app/web_pages.h"
#include "core/mlog.h"
#include "core/resource_manager.h"
#include "core/time_manager.h"
#include "data/records/define_types.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/assets.h"
#include "engine/flag_text.h"
#include "net/web/web_network_mgr.h"
#include "platform/front/analytics.h"
#include "platform/front/notice_args.h"
#include "platform/front/tessly_controller.h"
#include "platform/sdk/json.h"
#include "platform/sdk/tessly_helper.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/texture_manager.h"
#include "ui/toast_rows.h"
#include "widgets/texture.h"
#include "widgets/toggle.h"

using engine::Object;
using engine::Routine;
using widget::Button;
using widget::Label;

namespace {

// Shows one line of text in one of two layouts and closes without the player's doing. Any Type
// other than "top" lands in the middle.
class POPUP_common_popup_notice_realtime : public PopupWith<RealtimeNoticeArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    const bool isAtTop = arg().Type == "top";
    pivotCenter_->setActive(!isAtTop);
    pivotTop_->setActive(isAtTop);
    // Only the layout at the top shares its place with the toasts.
    if (isAtTop) placeAmongToasts(*anchor_, *plate_);
    lblNoticeCenter_->setText(arg().Notice);
    lblNoticeTop_->setText(arg().Notice);
    start(CoWaitAndClose(isAtTop ? pivotTop_ : pivotCenter_));
  }

 private:
  Routine CoWaitAndClose(engine::Ref<Object> pivot) {
    // Not awaited, unlike the closing motion: the time on screen runs on without waiting for the
    // entry to finish.
    util::WaitAnimation(pivot, "common_popup_in_notice");
    co_await engine::seconds(UIDefine::NotcieRealtimeRemainTime);
    // Has to be over before the pivot is hidden, or the line would vanish in the middle of its
    // motion.
    co_await util::WaitAnimation(pivot, "common_popup_out");
    pivot->setActive(false);
    Close();
  }

  Bound<widget::Anchor> anchor_{this, "AnchorTop"};
  Bound<widget::Widget> plate_{this, "AnchorTop/pivotTopType/bg"};
  Bound<Object> pivotCenter_{this, "Anchor/pivotCenterType"}, pivotTop_{this, "AnchorTop/pivotTopType"};
  Bound<Label> lblNoticeCenter_{this, "Anchor/pivotCenterType/lblMessage"};
  Bound<Label> lblNoticeTop_{this, "AnchorTop/pivotTopType/lblMessage"};
};
const Popup<POPUP_common_popup_notice_realtime> realtime{"POPUP_common_popup_notice_realtime"};

// Pages through the image notices in a circle, starting at CurIndex. The close button replaces the
// next button once MaxIndex + 1 pages were shown. With CurIndex 2 and MaxIndex 2 the player sees
// the notices 2, 0 and 1, counted as 1, 2 and 3 of 3.
class POPUP_common_popup_notifications : public PopupWith<ImageNoticeArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(&POPUP_common_popup_notifications::OnButton_btn_close, "Anchor/btn_cancel");
    btnNext_->clicked.set([this] {
      // Wraps to 0 after the last notice, since the round may have begun in the middle.
      curIndex_ = curIndex_ < arg().MaxIndex ? curIndex_ + 1 : 0;
      SetInfo();
    });
    btnLink_->clicked.set([this] { OnButton_btn_link(); });
    curIndex_ = arg().CurIndex;
    goCheckBox_->setActive(!arg().IsBannerClick);
    goPage_->setActive(!arg().IsBannerClick);
    SetInfo();
  }

 private:
  // Call it exactly once per page shown: it also advances viewCount_, on which the page number and
  // the choice of button depend.
  void SetInfo() {
    lblNoticeCur_->setText(std::to_string(++viewCount_));
    lblNoticeMax_->setText(text::format("/ {0}", arg().MaxIndex + 1));
    // Stops the download of the page just left, so that its picture can't arrive late and cover
    // the new one.
    loading_.end();
    // Takes the old picture away while the new one loads, and lets load() tell from an empty
    // texture that nothing came.
    texImg_->setTexture(nullptr);
    if (const std::string address = TesslyController::GetImageNoticeURL(curIndex_); !address.empty())
      loading_ = start(load(address));
    // viewCount_ already includes this page: with MaxIndex 2 it is 1, 2, then 3, and only the
    // third page has no next one. A notice opened from a banner can be closed at once.
    const bool hasMore = !arg().IsBannerClick && viewCount_ <= arg().MaxIndex;
    btnNext_->object().setActive(hasMore);
    goBtnClose_->setActive(!hasMore);
  }

  // The address is taken by value because the routine goes on after SetInfo(), and the string
  // there, are gone.
  Routine load(std::string address) {
    co_await TextureManager::instance().CoSetDownloadOrCashingTexture(texImg_, address);
    if (!texImg_->texture()) MLog::LogWarning("This notice has no picture: " + address);
  }

  void OnButton_btn_link() const {
    const std::string link = TesslyController::GetImageNoticeTargetURL(curIndex_);
    if (link.empty()) return;
    // The parameters start with "?", so the notice's link is expected to have no query of its own.
    util::OpenURL(text::format("{0}?appId={1}&language={2}", link, util::encryptedAccount(),
                               ResourceManager::GetURLLangType(ResourceManager::LangType())));
  }

  // Leads on to the list of banners, unless this notice was itself opened from a banner, there are
  // no notices, or the list is already open.
  void OnButton_btn_close() {
    constexpr int lastBanner = 9;
    if (toggle_->value()) remembered::noticesHiddenAt.set(now());
    // Read before Close(), as it needs arg(); after closing, only local values are used.
    const int count = arg().IsBannerClick ? 0 : TesslyController::GetImageNoticeCount();
    Close();
    if (count < 1 || PopupManager::GetPopupRoot(PopupType::IMG_BANNER_NOTICE)) return;
    // Caps the list at ten entries: 12 notices give a MaxIndex of 9, 3 notices give 2.
    PopupManager::ShowPopupEx({.popupType = PopupType::IMG_BANNER_NOTICE,
                               .arg = ImageNoticeArg{.MaxIndex = std::min(count - 1, lastBanner)}});
  }

  int32_t curIndex_ = 0, viewCount_ = 0;
  engine::RoutineHandle loading_;
  Bound<Label> lblNoticeCur_{this, "Anchor/page/Label_y"}, lblNoticeMax_{this, "Anchor/page/Label"};
  Bound<widget::Texture> texImg_{this, "Anchor/img"};
  // The picture is itself the button for the link, hence the same path as texImg_.
  Bound<Button> btnLink_{this, "Anchor/img"}, btnNext_{this, "Anchor/btn_next"};
  Bound<widget::Toggle> toggle_{this, "Anchor/checkbox"};
  Bound<Object> goCheckBox_{this, "Anchor/checkbox"}, goPage_{this, "Anchor/page"};
  Bound<Object> goBtnClose_{this, "Anchor/btn_cancel"};
};
const Popup<POPUP_common_popup_notifications> images{"POPUP_common_popup_notifications"};

// Only those on the notice's list get past it; the others may read more, or leave the game by the back key. It
// closes when the maintenance is over.
class POPUP_popup_urgent_notice : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    MLog::Log("UrgentNoticePopup - JSON Contents:" + _PopupInfo.message);
    const std::string message = TesslyHelper::noticeText(_PopupInfo.message);
    lblMessage_->setText(message.empty() ? text::of("update_maintenance") : message);
    // Whether the player may pass is decided at the tap, because closeWhenOver() can have brought
    // in a changed list since the popup opened.
    ok_->clicked.set([this] {
      if (IsPassUser())
        Accept();
      else
        util::OpenURL(tables().GetUrl(Define::eURL_TYPE::NOTICE));
    });
    lblOk_->setText(text::of(IsPassUser() ? "b1017" : "maintenance_details"));
    start(closeWhenOver());
  }

 private:
  // Asks again every 30 seconds. A request that fails leaves the notice as it was, so the popup
  // stays. If the answer arrives only after the condition was checked, the popup closes one round
  // later.
  engine::Routine closeWhenOver() {
    constexpr double pause = 30;  // seconds
    do {
      co_await engine::realSeconds(pause);
      TesslyController::refreshUrgentNotice();
    } while (Brevant::TesslyNotice::Instance().urgentNotice);
    Close();
  }

  // The list holds the user keys as text, hence the conversion. A key of 0 never passes, even if
  // the list had a "0".
  static bool IsPassUser() {
    const auto& notice = Brevant::TesslyNotice::Instance().urgentNotice;
    const int32_t key = RUVPluginHelper::LocalUserKey();
    return key != 0 && notice && std::ranges::count(notice->bypassUserList, std::to_string(key)) != 0;
  }

  Bound<Label> lblMessage_{this, "Anchor/lblMessage"}, lblOk_{this, "Anchor/btn_ok/label"};
  Bound<Button> ok_{this, "Anchor/btn_ok"};
};
const Popup<POPUP_popup_urgent_notice> urgent{"POPUP_popup_urgent_notice"};

// The background of the platform's question whether it may push advertisements.
class POPUP_common_popup_agreed_ad_push : public PopupWith<TesslyController::Action> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    SeasonalTitle::SetSeasonalTexture(*uiTexture_);
    // The answer may come when the popup is already gone, so the popup is held by a reference that
    // can be tested, and the action is copied out of arg(). The action runs after a failure too,
    // because whoever opened the popup waits for it to go on.
    Tessly::Auth::ShowKRAgreeAdPushUI(
        [popup = engine::Ref<POPUP_Base>(this), onCompleted = arg()](const Tessly::Result& result) {
          MLog::Log(text::format("ShowKRAgreeAdPushUI - Success : {0}", engine::flagText(result.Success)));
          if (!result.Success)
            MLog::Log(text::format("ShowKRAgreeAdPushUI result ErrorCode = {0} ErrorMessage = {1}",
                                   result.ErrorCode.value_or(0), result.ErrorMessage));
          if (popup) popup->Close();
          if (onCompleted) onCompleted();
        });
  }

 private:
  Bound<widget::Texture> uiTexture_{this, "Anchor/Background"};
};
const Popup<POPUP_common_popup_agreed_ad_push> adPush{"POPUP_common_popup_agreed_ad_push"};

}  // namespace

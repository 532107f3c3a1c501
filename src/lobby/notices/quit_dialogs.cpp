// Asked before the program ends, by the back key when there is nothing else to close.
#include "app/device_checks.h"
#include "app/tessly_notice.h"
#include "app/web_pages.h"
#include "core/debug_console.h"
#include "core/deployment.h"
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/mailbox.h"
#include "platform/sdk/info_settings.h"
#include "session/ads_manager.h"
#include "session/advert_button.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/texture_manager.h"
#include "widgets/texture.h"

using engine::Object;
using widget::Button;
using widget::Label;

namespace {

std::string withPlayer(const std::string& link) {
  return text::format("{0}&uid={1}", link, util::encryptedAccount());
}

// Opens the page of a notice, and tells it the player's account. Where the link is no web address, the
// platform's list of games opens instead.
void follow(const std::string& link) {
  using Platform = Brevant::TesslyInfoSettings;
  if (link.starts_with("http")) return util::OpenURL(withPlayer(link));
  util::OpenURL(text::format("{0}?r_gcode={1}&market={2}",
                             deployment().text("games_portal", "https://pavlek.example/games"),
                             Platform::gameCode, Platform::TesslyWebApiPlatformMarket));
}

// The question with one of the platform's pictures, if there are any.
class POPUP_common_popup_ending : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "Popup_frame/btn_close");
    btnEnd_->clicked.set(util::ApplicationQuit);
    btnMore_->clicked.set([this] { follow(gameLinkURL_); });
    btnImage_->clicked.set([this] {
      if (!imageLinkURL_.empty()) follow(imageLinkURL_);
    });

    const auto* notice = Brevant::TesslyNotice::Instance().GetEndingPopupInfo();
    btnImage_->setUsable(notice != nullptr);
    txtrDownload_->object().setActive(notice != nullptr);
    if (notice) {
      gameLinkURL_ = notice->gameMoreLinkUrl;
      imageLinkURL_ = notice->imageLinkUrl;
      start(load(notice->imagePathUrl));
    }
    lblDebug_->object().setActive(DebugConsole::_isDebugEndingPopup);
    lblDebug_->setText("GameLinkURL:" + withPlayer(gameLinkURL_) +
                       "\nImageLinkURL:" + withPlayer(imageLinkURL_));
  }

 private:
  // Our own picture stays until the other one is there.
  engine::Routine load(std::string address) {
    co_await TextureManager::instance().CoSetDownloadOrCashingTexture(txtrDownload_, address);
    textureDefault_->setActive(!txtrDownload_->texture());
  }

  std::string gameLinkURL_, imageLinkURL_;
  Bound<Button> btnEnd_{this, "btn_end"}, btnMore_{this, "btn_more"}, btnImage_{this, "btn_image"};
  Bound<Label> lblDebug_{this, "btn_more/lblDebug"};
  Bound<Object> textureDefault_{this, "btn_image/TextureDefault"};
  Bound<widget::Texture> txtrDownload_{this, "btn_image/txtrDowload"};
};
const Popup<POPUP_common_popup_ending> plain{"POPUP_common_popup_ending"};

// The question with the offer of an advert, whose reward comes by mail.
class POPUP_common_popup_ending_ad : public POPUP_Base {
  static constexpr int32_t advert = ADVERTISING_TYPE::AD_GAME_END;

 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    const auto stay = [this] { Close(); };
    InitBack(stay, "Popup_frame/btn_close");
    btnNo_->clicked.set(stay);
    btnEnd_->clicked.set(util::ApplicationQuit);
    btnAd_.onTap([this] { AdsManager::watch(*this, advert, [this](const auto&) { watched(); }); });
    toastAni_->setActive(false);
    Refresh_Btn();
  }

 private:
  void Refresh_Btn() {
    const ADS_INFO* row = tables().GetAdsInfo(advert);
    if (row && !row->IsOpen(now())) row = nullptr;
    if (row) ITEM_alltype_icon::at(*goItem_).Initialize(row->rewardAdsItemInfo);
    lblCount_->setText(row ? text::of("quit_ad_count", row->rewardAdsItemInfo.reward_iteminfo_value) : "");
    btnAd_.refresh(row, [this] { Refresh_Btn(); });
    btnAd_->get<Button>()->setUsable(!btnAd_.isLocked());
    stampAni_->setActive(btnAd_.isLocked());
  }

  void watched() {
    NetworkProcess::Send_CG_USER_MAIL_LIST();
    Refresh_Btn();
    stampAni_->setActive(true);
    toastAni_->setActive(true);
    util::WaitAnimation(stampAni_, "stamp");
    util::WaitAnimation(toastAni_, "toast");
  }

  Bound<Button> btnEnd_{this, "btn_end"}, btnNo_{this, "btn_no"};
  AdvertButton btnAd_{
      this,
      "reward/btn_ad",
      {.path = "reward/btn_ad/lock", .betweenTwo = "quit_ad_repeat", .afterLast = "quit_ad_reset"}};
  Bound<Label> lblCount_{this, "reward/item/count/label"};
  Bound<Object> goItem_{this, "reward/item/item/PI_Icon"}, stampAni_{this, "reward/item/ico_stamp"},
      toastAni_{this, "toast"};
};
const Popup<POPUP_common_popup_ending_ad> withAdvert{"POPUP_common_popup_ending_ad"};

}  // namespace

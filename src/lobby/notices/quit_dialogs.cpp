// Asked before the program ends, by the back key when there is nothing else to close.
#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/tessly_notice.h"
#include "core/debug_console.h"
#include "core/deployment.h"
#include "core/mlog.h"
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/mailbox.h"
#include "platform/front/analytics.h"
#include "platform/front/player_helpers.h"
#include "platform/sdk/info_settings.h"
#include "session/ads_manager.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/lock_checks.h"
#include "ui/parts/object_tools.h"
#include "ui/texture_manager.h"
#include "widgets/texture.h"

using engine::Object;
using widget::Button;
using widget::Label;

namespace {

void quitGame() {
  MLog::Log("Application.Quit");
  engine::World::current().requestQuit();
}

std::string withPlayer(const std::string& link) {
  return text::format("{0}&uid={1}", link, util::encryptedAccount());
}

// The page of a notice, which learns who comes; the platform's list of games for a link that is none.
void follow(const std::string& link) {
  using Platform = Brevant::TesslyInfoSettings;
  if (link.starts_with("http")) return util::OpenURL(withPlayer(link));
  util::OpenURL(text::format("{0}?r_gcode={1}&market={2}",
                             deployment().text("games_portal", "https://pavlek.example/games"),
                             Platform::gameCode, Platform::TesslyWebApiPlatformMarket));
}

// It shows one of the platform's pictures, if there are any.
class POPUP_common_popup_ending : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "Popup_frame/btn_close");
    _btnEnd->clicked.set(quitGame);
    _btnMore->clicked.set([this] { follow(_gameLinkURL); });
    _btnImage->clicked.set([this] {
      if (!_imageLinkURL.empty()) follow(_imageLinkURL);
    });

    const auto* notice = Brevant::TesslyNotice::Instance().GetEndingPopupInfo();
    _btnImage->setUsable(notice != nullptr);
    _txtrDownload->object().setActive(notice != nullptr);
    if (notice) {
      _gameLinkURL = notice->gameMoreLinkUrl, _imageLinkURL = notice->imageLinkUrl;
      start(load(notice->imagePathUrl));
    }
    _lblDebug->object().setActive(DebugConsole::_isDebugEndingPopup);
    _lblDebug->setText("GameLinkURL:" + withPlayer(_gameLinkURL) +
                       "\nImageLinkURL:" + withPlayer(_imageLinkURL));
  }

 private:
  // Our own picture stays until the other one is there.
  engine::Routine load(std::string address) {
    co_await TextureManager::instance().CoSetDownloadOrCashingTexture(_txtrDownload, address);
    _textureDefault->setActive(!_txtrDownload->texture());
  }

  std::string _gameLinkURL, _imageLinkURL;
  Bound<Button> _btnEnd{this, "btn_end"}, _btnMore{this, "btn_more"}, _btnImage{this, "btn_image"};
  Bound<Label> _lblDebug{this, "btn_more/lblDebug"};
  Bound<Object> _textureDefault{this, "btn_image/TextureDefault"};
  Bound<widget::Texture> _txtrDownload{this, "btn_image/txtrDowload"};
};
const Popup<POPUP_common_popup_ending> plain{"POPUP_common_popup_ending"};

// It offers an advert, whose reward comes by mail.
class POPUP_common_popup_ending_ad : public POPUP_Base {
  using Self = POPUP_common_popup_ending_ad;
  static constexpr int32_t advert = ADVERTISING_TYPE::AD_GAME_END;

 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    const auto stay = [this] { Close(); };
    InitBack(stay, "Popup_frame/btn_close");
    _btnNo->clicked.set(stay);
    _btnEnd->clicked.set(quitGame);
    _btnAd->clicked.set(*this, &Self::OnClick_Ads);
    _toastAni->setActive(false);
    _freeAdsIcon.Initialize(*_btnAdIcon, *_btnAdFreeIcon);
    Refresh_Btn();
  }

 private:
  void Refresh_Btn() {
    const DataManager& data = DataManager::get();
    const USER_ADVERTISING_INFO* own = GameGlobal::Instance()._ads.GetUserAdvertisingInfoOrNull(advert);
    const ADS_INFO* row = data.GetAdsInfo(advert);
    if (row && !row->IsOpen(TimeManager::GetCurrentUTCTime())) row = nullptr;
    _freeAdsIcon.Refresh();
    if (row) ITEM_alltype_icon::at(*_goItem).Initialize(row->rewardAdsItemInfo);
    _lblCount->setText(row ? text::of("quit_ad_count", row->rewardAdsItemInfo.reward_iteminfo_value) : "");

    const bool isLocked = !data.CanShowAds(row, own);
    _btnAd->setUsable(!isLocked);
    _btnAdLockGo->setActive(isLocked), _stampAni->setActive(isLocked);
    timer_.stop();
    const auto pause = AdsManager::pauseOf(row, own);
    if (!isLocked || !pause) return;
    _lblNotice->setText(text::of(pause->isRepeat ? "quit_ad_repeat" : "quit_ad_reset"));
    timer_.until(
        pause->end, [](int64_t left) { return StringManager::Instance().TimeToStr(left, true); },
        [this] { AdsManager::Send_CG_ADVERTISING_LIST(*this, [this] { Refresh_Btn(); }); });
  }

  void OnClick_Ads() {
    if (_btnAdLockGo->activeInHierarchy() || util::IsRequestAdListFull()) return;
    RUVPluginHelper::SendEvent(InAppLog::AdClick, std::string("AD_GAME_END"));
    AdsManager::ShowAds(*this, AdsManager::claim(advert, [this](const auto&) { watched(); }));
  }

  void watched() {
    RUVPluginHelper::SendEvent(InAppLog::AdView, std::string("AD_GAME_END"));
    NetworkProcess::Send_CG_USER_MAIL_LIST();
    Refresh_Btn();
    _stampAni->setActive(true), _toastAni->setActive(true);
    util::WaitAnimation(_stampAni, "stamp");
    util::WaitAnimation(_toastAni, "toast");
  }

  UIFreeAdvertisingIcon _freeAdsIcon;
  Bound<Button> _btnEnd{this, "btn_end"}, _btnNo{this, "btn_no"}, _btnAd{this, "reward/btn_ad"};
  Bound<Object> _goItem{this, "reward/item/item/PI_Icon"}, _btnAdLockGo{this, "reward/btn_ad/lock"};
  Bound<Label> _lblNotice{this, "reward/btn_ad/lock/lb_notice"}, _lblCount{this, "reward/item/count/label"};
  Countdown timer_{this, "reward/btn_ad/lock/lb_timer"};
  Bound<Object> _stampAni{this, "reward/item/ico_stamp"}, _toastAni{this, "toast"};
  Bound<Object> _btnAdIcon{this, "reward/btn_ad/icon_ad"},
      _btnAdFreeIcon{this, "reward/btn_ad/icon_remove_ad"};
};
const Popup<POPUP_common_popup_ending_ad> withAdvert{"POPUP_common_popup_ending_ad"};

}  // namespace

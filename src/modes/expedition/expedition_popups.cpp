// How an expedition went, how to shorten one, and what it is all about.
#include "modes/expedition/expedition_popups.h"

#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/wallet_checks.h"
#include "modes/expedition/expedition_manager.h"
#include "session/ads_manager.h"
#include "session/advert_button.h"
#include "text/string_manager.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

constexpr int32_t advert = ADVERTISING_TYPE::AD_TYPE_EXPEDITION;

class POPUP_common_popup_expedition_result : public PopupWith<ExpeditionResultArg> {
 public:
  void OnInitialized() override;

 private:
  void show(bool isWin, std::string_view notice, std::string_view clip);

  items::Part result_{this, "result"};
  Bound<widget::Label> lblNotice_{this, "notice/Label"};
  bool isWin_ = false;
};
const Popup<POPUP_common_popup_expedition_result> result{"POPUP_common_popup_expedition_result"};

void POPUP_common_popup_expedition_result::OnInitialized() {
  PopupWith::OnInitialized();
  if (POPUP_Base* skip = PopupManager::GetPopupRoot(PopupType::EXPEDITION_TIME_REDUCE))
    PopupManager::ClosePopupExImmediately(&skip->object());
  const auto close = [this] {
    if (isWin_ && arg().won) arg().won();
    Close();
  };
  InitBack(close, "result");
  lblNotice_->setText("");
  const auto& opponents = arg().vsInfo;
  const int32_t round = arg().info.currentRound;
  if (round < 0 || round >= std::ssize(opponents))
    return engine::logError("the expedition ended against an unknown opponent: " + std::to_string(round));
  if (opponents[round].accountSeq < 1) return;
  if (opponents[round].winState == Define::EXPEDITION_WINSTATE_TYPE::LOSE)
    show(false, "s_expedition_lose_str", "ani_expedition_lose");
  else if (opponents[round].winState == Define::EXPEDITION_WINSTATE_TYPE::WIN)
    show(true, round + 1 == std::ssize(opponents) ? "s_expedition_5win_str" : "s_expedition_win_str",
         "ani_expedition_win");
}

void POPUP_common_popup_expedition_result::show(bool isWin, std::string_view notice, std::string_view clip) {
  isWin_ = isWin;
  lblNotice_->setText(text::of(notice));
  if (const auto player = result_->get<engine::ClipPlayer>()) player->play(std::string(clip));
}

class POPUP_common_popup_expedition_skip : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void Refresh_Btn();
  void OnButton_btn_use();

  items::Part use_{this, "skip/Grid/btn_use"};
  AdvertButton watch_{this, "skip/Grid/btn_ad", {.path = "skip/Grid/btn_ad/lock"}};
  Bound<widget::Grid> grid_{this, "skip/Grid"};
  Bound<widget::Label> lblReduceCost_{this, "skip/Grid/btn_use/price/count"},
      priceLabel_{this, "skip/Grid/btn_ad/lblPrice"};
  Bound<widget::Texture> money_{this, "skip/Grid/btn_use/price/icon"};
};
using Skip = POPUP_common_popup_expedition_skip;
const Popup<Skip> skip{"POPUP_common_popup_expedition_skip"};

void Skip::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); }, "skip/btn_cancel");
  items::onTap(*use_, *this, [this] { OnButton_btn_use(); });
  watch_.onTap([this] { AdsManager::watch(*this, advert, [this](const auto&) { Close(); }); });
  if (const EXPEDITION_INFO_DATA* step = expedition().step()) {
    lblReduceCost_->setText(StringManager::GetStringThousandMarking(step->reduceTimeItem.itemValue));
    money_->setPath(StringManager::GetTextureNameFromItemType(step->reduceTimeItem.itemType,
                                                              step->reduceTimeItem.itemInfoID));
  }
  Refresh_Btn();
}

void Skip::Refresh_Btn() {
  const ADS_INFO* row = tables().GetAdsInfo(advert);
  const AdvertViews views = viewsOf(row);
  priceLabel_->setText(row ? text::format("FREE({0}/{1})", views.left(), views.most) : "");
  watch_->setActive(AdsManager::CanAds(advert));
  watch_.refresh(row, [this] { Refresh_Btn(); });
  grid_->reposition();
}

void Skip::OnButton_btn_use() {
  const EXPEDITION_INFO_DATA* step = expedition().step();
  if (!step || !util::CheckWallet(step->reduceTimeItem.itemType, step->reduceTimeItem.itemValue)) return;
  NetworkProcess::Send_CG_EXPEDITION_REDUCE();
  Close();
}

struct POPUP_minigame_popup_expedition_guide : POPUP_GuideBase {};
const Popup<POPUP_minigame_popup_expedition_guide> guide{"POPUP_minigame_popup_expedition_guide"};

}  // namespace

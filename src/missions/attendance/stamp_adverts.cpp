// The day's card of adverts: each one that is watched stamps the next cell and pays.
#include "app/player_status.h"
#include "app/visited_contents.h"
#include "data/records/define.h"
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/mailbox.h"
#include "lobby/hub/hub_rules.h"
#include "missions/attendance/stamp_cells.h"
#include "missions/board/mission_manager.h"
#include "missions/shared/reward_panel.h"
#include "session/ads_manager.h"
#include "session/advert_button.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_manager.h"

namespace {

using Advert = ADVERTISING_TYPE;

std::vector<const ADS_INFO*> stepsOf(int32_t type) {
  return data::allWhere(tables()._adsInfoList, [=](const ADS_INFO& row) { return row.type == type; });
}

class ITEM_STAMP_AD : public engine::Component {
 public:
  void Initialize(const ADS_INFO& adsInfo, std::function<void(const ADS_INFO&)> onClick) {
    adsInfo_ = &adsInfo;
    btnAd_.onTap([this, onClick] { onClick(*adsInfo_); });
    numML_->setText(text::of("stamp_ad_step", adsInfo.value));
    ITEM_alltype_icon::at(*icon_).Initialize(adsInfo.rewardAdsItemInfo);
    countML_->setText(strings().GetCountStringFromItemType(adsInfo.rewardAdsItemInfo.reward_ItemType,
                                                           adsInfo.rewardAdsItemInfo.reward_iteminfo_value));
    Refresh();
  }

  void Refresh() {
    const bool isNext = !IsComplete() && AdsManager::CanAds(adsInfo_->type) && CanShowAds();
    btnAd_.refresh();
    iconStampAni_->setActive(IsComplete());
    frameGGo_->setActive(isNext);
    offGo_->setActive(!isNext);
    btnAd_->get<widget::Button>()->setUsable(isNext);
  }

  void Play_StampAni() {
    playStamp(*iconStampAni_);
    frameGGo_->setActive(false);
    offGo_->setActive(true);
    btnAd_->get<widget::Button>()->setUsable(false);
  }
  int32_t step() const { return adsInfo_ ? adsInfo_->value : 0; }

 private:
  bool IsComplete() const {
    const USER_ADVERTISING_INFO* own = AdsManager::counterOf(adsInfo_->type);
    return own && own->value >= adsInfo_->value;
  }
  bool CanShowAds() const {
    if (const USER_ADVERTISING_INFO* own = AdsManager::counterOf(adsInfo_->type))
      return own->value + 1 == adsInfo_->value;
    return std::ranges::none_of(stepsOf(adsInfo_->type),
                                [this](const ADS_INFO* other) { return other->value < adsInfo_->value; });
  }

  Bound<widget::Label> numML_{this, "num"}, countML_{this, "count"};
  items::Part iconStampAni_{this, "ico_stamp"}, frameGGo_{this, "frame_g"}, icon_{this, "PI_ALLTYPE"},
      offGo_{this, "btn_ad/off"};
  AdvertButton btnAd_{this, "btn_ad"};
  const ADS_INFO* adsInfo_ = nullptr;
};
const TemplateClass<ITEM_STAMP_AD> row{"ITEM_STAMP_AD", "ITEM_STAMP_AD"};

class POPUP_lobby_popup_stamp_ad : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void Refresh();
  void countDown();
  void showHost();
  int32_t lastStep() const;
  engine::Routine moveOn();
  void noteVisit() const;
  void OnClick_Ads(const ADS_INFO& adsInfo);
  void watched(const P_GC_USE_ADVERTISING& reply);

  BoundList<engine::Object> steps_{this, "grid/ITEM_STAMP_AD_{1..5}"};
  Countdown time_{this, "time/label"};
  Bound<widget::Label> npcML_{this, "npc/label"};
  int32_t eAdvertisingType_ = Advert::AD_DAILY_NORMAL_STAMP;
  int64_t endAskedAt_ = -1;
  bool isRefreshing_ = false, isOnClick_ = false;
};
const Popup<POPUP_lobby_popup_stamp_ad> popup{"POPUP_lobby_popup_stamp_ad"};
using Card = POPUP_lobby_popup_stamp_ad;

void Card::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  Refresh();
  NetworkProcess::Send_CG_NOTICE_USER_MISSION(Define::MISSION_LOG_TYPE::MLT_LOBBY_ADVERTISING_POPUP_OPEN, -1,
                                              -1, -1);
  noteVisit();
}

// The visit takes the mark off the lobby's button, so it counts only while that button is offered.
void Card::noteVisit() const {
  if (hub::hasStampAd()) visitedContents().VisitInstantNewIcon(UIDefine::UIInstantNewIconType::STAMP_AD);
}

void Card::Refresh() {
  eAdvertisingType_ = util::IsNewbieAdUser() ? Advert::AD_DAILY_NEWBIE_STAMP : Advert::AD_DAILY_NORMAL_STAMP;
  const auto rows = stepsOf(eAdvertisingType_);
  // A day may have more steps than there are places. The later ones come up when it is their turn.
  const USER_ADVERTISING_INFO* own = AdsManager::counterOf(eAdvertisingType_);
  const int32_t places = std::ssize(steps_), next = own ? own->value + 1 : 1;
  const int32_t passed = std::max(std::min(next, lastStep()) - places, 0);
  for (int32_t i = 0; i < places; ++i) {
    const auto row = std::ranges::find(rows, passed + i + 1, [](const ADS_INFO* one) { return one->value; });
    steps_[i]->setActive(row != rows.end());
    if (row != rows.end())
      steps_[i]->getOrAdd<ITEM_STAMP_AD>().Initialize(**row,
                                                      [this](const ADS_INFO& one) { OnClick_Ads(one); });
  }
  countDown();
  showHost();
}

void Card::countDown() {
  const int64_t end = tables().GetAdsResetTime(eAdvertisingType_) + 1;  // its last second counts
  time_.until(
      end, [](int64_t left) { return text::of("stamp_ad_time", strings().TimeToStr(left, true)); },
      [this, end] {
        // Asked once for each end: servers that answer with the same one would be asked without a pause.
        if (endAskedAt_ == end || isRefreshing_) return;
        endAskedAt_ = end;
        isRefreshing_ = true;
        AdsManager::Send_CG_ADVERTISING_LIST(*this, [this] {
          isRefreshing_ = false;
          Refresh();
        });
      });
}

int32_t Card::lastStep() const {
  int32_t last = 0;
  for (const ADS_INFO* row : stepsOf(eAdvertisingType_)) last = std::max(last, row->value);
  return last;
}

void Card::showHost() {
  const USER_ADVERTISING_INFO* own = AdsManager::counterOf(eAdvertisingType_);
  npcML_->setText(text::of(own && own->value == lastStep() ? "lobby_ad_npc_desc_2" : "lobby_ad_npc_desc_1"));
}

void Card::OnClick_Ads(const ADS_INFO& adsInfo) {
  if (std::exchange(isOnClick_, true)) return;
  start([](Card& card) -> engine::Routine {
    co_await engine::seconds(1);
    card.isOnClick_ = false;
  }(*this));
  AdsManager::watch(
      *this, eAdvertisingType_, [this](const P_GC_USE_ADVERTISING& reply) { watched(reply); }, adsInfo.value);
}

engine::Routine Card::moveOn() {
  co_await engine::seconds(1);  // after the stamp
  Refresh();
}

void Card::watched(const P_GC_USE_ADVERTISING& reply) {
  for (const auto& place : steps_) {
    auto& step = place->getOrAdd<ITEM_STAMP_AD>();
    if (step.step() == reply.userAdvertisingInfo.value)
      step.Play_StampAni();
    else if (step.step() == reply.userAdvertisingInfo.value + 1)
      step.Refresh();
  }
  if (reply.userAdvertisingInfo.value >= std::ssize(steps_)) restart(moveOn(), "moveOn");
  showHost();
  AdsManager::tellMailedReward();
}

}  // namespace

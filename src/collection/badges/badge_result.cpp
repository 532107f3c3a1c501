// What a draw has brought, and what a group of badges or the whole collection has paid. A badge that the
// player has already can be exchanged once, for an advert.
#include "app/input_hold.h"
#include "collection/badges/badge_args.h"
#include "collection/badges/badge_rows.h"
#include "data/records/define.h"
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/badges.h"
#include "session/ads_manager.h"
#include "session/advert_button.h"
#include "text/item_count.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"

namespace {

constexpr int32_t advert = ADVERTISING_TYPE::AD_BADGE_CHANGE;
constexpr int32_t badgeItem = Define::ITEM_TYPE::ITEM_TYPE_BADGE;

class POPUP_common_popup_badge_gacha_result : public PopupWith<BadgeResultArg> {
 public:
  void OnInitialized() override;

 private:
  void Refresh_Reward();
  void StartGacha() { start(Refresh_Gacha(), "Refresh_Gacha"); }
  engine::Routine Refresh_Gacha();
  bool IsDuplicateBadge() { return badges().quantityOf(arg().badge->id) > 1; }
  void Refresh_AdsBtn();
  void OnClick_ChangeBadge();
  void exchanged(const P_GC_USE_ADVERTISING& reply);

  items::Part resultGO_{this, "result"}, directionGo_{this, "direction"}, box_{this, "direction/box"},
      icon_{this, "result/PI_ALLTYPE"}, btnOkGo_{this, "result/btn_ok"}, noticeGo_{this, "result/lb_notice"},
      duplicate_{this, "result/duplicate_btn"}, keep_{this, "result/duplicate_btn/btn_get"};
  AdvertButton change_{this,
                       "result/duplicate_btn/btn_change_ad",
                       {.path = "result/duplicate_btn/btn_change_ad/CoolTime",
                        .notice = "lb_CoolTime",
                        .timer = "lb_TimeCount"}};
  Bound<widget::Label> titleML_{this, "result/title/text"}, nameML_{this, "result/lb_name"},
      numML_{this, "result/lb_num"}, left_{this, "result/duplicate_btn/btn_change_ad/lb_change"};
  engine::Vec3 besideExchange_;
  bool isExchanged_ = false;
};
const Popup<POPUP_common_popup_badge_gacha_result> popup{"POPUP_common_popup_badge_gacha_result"};
using Result = POPUP_common_popup_badge_gacha_result;

void Result::OnInitialized() {
  POPUP_Base::OnInitialized();
  besideExchange_ = keep_->position();
  for (const items::Part* button : {&btnOkGo_, &keep_}) items::onTap(**button, *this, [this] { Accept(); });
  change_.onTap([this] { OnClick_ChangeBadge(); });
  // The book shows the badge as soon as this closes, so it can't be closed before the badge is revealed.
  InitBack([this] {
    if (resultGO_->active()) Accept();
  });
  if (arg().eResult == BadgeResultArg::Gacha && arg().badge) return StartGacha();
  items::hide(directionGo_, duplicate_);
  Refresh_Reward();
}

void Result::Refresh_Reward() {
  noticeGo_->setActive(true);
  resultGO_->setActive(true);
  titleML_->setText(text::of("popup_get_badge_reward"));
  const BADGE_REWARD_INFO* row = badgeRewardRow(arg().reward_index);
  if (!row) return;
  const REWARD_ITEM_INFO& item = row->rewardInfo;
  ITEM_alltype_icon::at(*icon_).Initialize(item);
  nameML_->setText(strings().GetItemTypeString(item.reward_ItemType, item.reward_iteminfoID));
  numML_->object().setActive(text::countOf(item) > 1);
  numML_->setText(text::timesText(item));
}

// --- a draw

engine::Routine Result::Refresh_Gacha() {
  const InputHold hold;
  resultGO_->setActive(false);
  directionGo_->setActive(true);
  co_await util::WaitAnimation(engine::Ref<engine::Object>(*box_), "common_popup_mailbox_random_2");
  directionGo_->setActive(false);

  Refresh_AdsBtn();
  const bool isOffered = IsDuplicateBadge() && !isExchanged_;
  const bool isWaiting = change_.isLockedAfterLast();
  duplicate_->setActive(isOffered || isWaiting);
  btnOkGo_->setActive(!isOffered && !isWaiting);
  noticeGo_->setActive(false);
  resultGO_->setActive(true);

  const int32_t id = arg().badge->id;
  titleML_->setText(text::of("popup_get_badge_title"));
  ITEM_alltype_icon::at(*icon_).Initialize(ITEM_alltype_icon::Item{.itemType = badgeItem, .itemInfoID = id});
  nameML_->setText(strings().GetItemTypeString(badgeItem, id));
  numML_->object().setActive(false);
  if (const auto player = resultGO_->get<engine::ClipPlayer>()) player->replay("common_popup_in");
}

// --- exchanging it

void Result::Refresh_AdsBtn() {
  const ADS_INFO* row = tables().GetAdsInfo(advert);
  change_->setActive(AdsManager::CanAds(advert));
  keep_->setPosition({change_->active() ? besideExchange_.x : 0, besideExchange_.y, besideExchange_.z});
  if (!row) return;
  const AdvertViews views = viewsOf(row);
  left_->setText(text::of("badge_change", views.left(), views.most));
  change_.refresh(row, [this] { Refresh_AdsBtn(); });
}

void Result::OnClick_ChangeBadge() {
  AdsManager::AdsPacket job = AdsManager::claim(
      advert, [this](const P_GC_USE_ADVERTISING& reply) { exchanged(reply); }, arg().badge->id);
  job.isPreSendPacket = !AdsManager::IsLoaded();
  AdsManager::ShowAds(*this, std::move(job));
}

void Result::exchanged(const P_GC_USE_ADVERTISING& reply) {
  isExchanged_ = true;
  if (const BADGE::USER_BADGE* given = badges().GetUserBadge(reply.decreaseBadgeID))
    badges().SetUserBadge({given->id, given->quantity - 1});
  const BADGE::USER_BADGE gained{reply.createBadgeID, reply.createBadgeQuantity};
  badges().SetUserBadge(gained);
  *arg().badge = gained;
  StartGacha();
}

}  // namespace

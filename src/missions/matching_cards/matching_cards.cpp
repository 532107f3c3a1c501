// Sixteen cards lie face down. A try turns two; a pair stays open and pays.
#include "missions/matching_cards/matching_cards.h"

#include "app/input_hold.h"
#include "core/sound_manager.h"
#include "data/records/rows_ads.h"
#include "data/records/rows_lobby_event.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/owned/mailbox.h"
#include "items/reward_toasts.h"
#include "missions/shared/guide_page.h"
#include "missions/shared/prize_alert.h"
#include "net/messages/lobby_events.h"
#include "session/ads_manager.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/parts/object_tools.h"
#include "ui/ui_events.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using engine::Routine;
using Slot = Define::MATCHING_CARD_SLOT_STATE;

constexpr int32_t advert = ADVERTISING_TYPE::AD_MATCHING_CARD;

USER_MATCHING_CARD_INFO& board() { return matchingCards().UserMatchingCardInfo; }

constexpr const char *turnsUp = "MATCHING_CARD_Open", *turnsBack = "MATCHING_CARD_Fail",
                     *matches = "MATCHING_CARD_Success", *staysOpen = "MATCHING_CARD_Success_idle";

const char* clipTo(int32_t state) {
  if (state == Slot::MATCHING_CARD_SLOT_OPEN) return turnsUp;
  return state == Slot::MATCHING_CARD_SLOT_REWARDED ? staysOpen : turnsBack;
}

class ITEM_Matching_Card : public engine::Component {
 public:
  std::function<void()> clicked;
  int32_t State = Slot::MATCHING_CARD_SLOT_CLOSE;

  void Initialize() {
    items::onTap(object(), *this, [this] {
      if (clicked) clicked();
    });
  }
  // An id without a row leaves the card as it looks.
  void show(int32_t cardId) {
    const auto* row = tables().GetMatchCardRewardInfo(cardId);
    if (!row) return;
    if (!row->itemCardResource.empty()) icon_->setPath(row->itemCardResource.view());
    itemCount_->setText(text::of(row->rewardText.view()));
  }
  // Jumps into the pose in which the state's clip ends.
  void jumpTo(int32_t state) {
    State = state;
    const char* clip = clipTo(state);
    stop("succeed");
    auto& player = object().getOrAdd<engine::ClipPlayer>();
    player.stop();
    if (const auto motion = player.state(clip)) player.sample(clip, motion->length());
  }
  engine::Pending play(const char* clip) { return object().getOrAdd<engine::ClipPlayer>().run(clip); }
  void succeed() { start(stayOpen(), "succeed"); }

 private:
  Routine stayOpen() {
    co_await play(matches);
    co_await play(staysOpen);
  }

  Bound<widget::Texture> icon_{this, "cardImage/icon"};
  Label itemCount_{this, "cardImage/itemCount"};
};

class BANNER_Matching_Card : public GuidePage {
 public:
  void Show(const USER_GUIDE_POPUP&) override {
    cards_.clear();
    for (size_t slot = 0; slot < places_.size(); ++slot) {
      auto& card = places_[slot]->getOrAdd<ITEM_Matching_Card>();
      card.Initialize();
      card.clicked = [this, slot] { OnSelectCard(int32_t(slot)); };
      cards_.push_back(&card);
    }
    freeAdsIcon_.Initialize(*adIcon_, *adFreeIcon_);
    items::onTap(*adsButton_, *this, [this] { OnClickAds(); });
    on<P_GC_REFRESH_MATCHING_CARD_INFO>(*this, [this](const P_GC_REFRESH_MATCHING_CARD_INFO&) { Begin(); });
    if (!std::exchange(listens_, true))
      engine::Broker::common().listen<EVENT_MATCHING_CARD_INFO>(
          *this, [this](const EVENT_MATCHING_CARD_INFO& turned) { onTurned(turned); });
    Begin();
  }

  void Leave() override {
    Clear();
    if (std::exchange(isMailRefresh_, false)) NetworkProcess::Send_CG_USER_MAIL_LIST();
  }

 private:
  static bool IsWaitInfoPacket() { return board().season < 0; }

  void Begin() {
    stop("result");  // the result that is being shown belongs to the last cards
    Clear();
    loadingObj_->setActive(IsWaitInfoPacket());
    if (IsWaitInfoPacket()) return;
    for (size_t slot = 0; slot < cards_.size(); ++slot) {
      cards_[slot]->show(board().cardIds[slot]);
      cards_[slot]->jumpTo(board().state[slot]);
      if (board().state[slot] == Slot::MATCHING_CARD_SLOT_OPEN) selectedId_[0] = int32_t(slot);
    }
    UpdateAdsOrMatchCardCount();
    resetTime_.until(board().resetTime, [stays = board().resetTime <= 0](int64_t left) {
      return stays ? "" : text::of("mcevent_timedesc", strings().TimeToStrHMS(left));
    });
  }

  void Clear() {
    selectedId_.fill(-1);
    touchBlock_->setActive(false);
  }

  // --- tries, and adverts for more of them
  void UpdateAdsOrMatchCardCount() {
    const ADS_INFO* row = tables().GetAdsInfo(advert);
    const USER_ADVERTISING_INFO* own = AdsManager::counterOf(advert);
    const bool hasTries = board().remainCount >= 1;
    ticketIcon_->setActive(hasTries);
    freeAdsIcon_.AllDisableIcon();
    items::setTouchable(*adsButton_, false);
    adTime_.stop();
    if (hasTries) return lbladsOrCardRemainCount_->setText(text::of("mc_tries", board().remainCount));

    freeAdsIcon_.Refresh();
    if (DataManager::IsInRepeat(row, own))
      return adTime_.until(
          own->repeatTime + 1, [](int64_t left) { return Countdown::minutes(left - 1); },
          [this] { UpdateAdsOrMatchCardCount(); });
    const AdvertViews views = viewsOf(row);
    items::setTouchable(*adsButton_, views.left() > 0);
    lbladsOrCardRemainCount_->setText(text::format("{0}/{1}", views.watched, views.most));
  }

  void OnClickAds() {
    const ADS_INFO* row = tables().GetAdsInfo(advert);
    if (!row || board().remainCount >= 1) return;
    if (!AdsManager::CanAds(advert)) return PopupManager::ShowToastID("ad_retry_alert_desc");
    AdsManager::watch(*this, advert, [this](const auto&) { UpdateAdsOrMatchCardCount(); }, row->value);
  }

  // --- a try
  void OnSelectCard(int32_t slot) {
    if (touchBlock_->active() || IsWaitInfoPacket()) return;
    if (board().remainCount < 1) return PopupManager::ShowToastID("mc_info_fail");
    if (cards_[slot]->State != Slot::MATCHING_CARD_SLOT_CLOSE || std::ranges::count(selectedId_, slot) > 0)
      return;
    start(turn(slot, std::clamp(board().openCount, 0, 1)));
  }

  // After a refusal the card can be chosen again.
  Routine turn(int32_t slot, size_t place) {
    selectedId_[place] = slot;
    const auto sent = NetworkProcess::Send_CG_USER_MATCHING_CARD_RUN(slot);
    if (!co_await reply<P_GC_MATCHING_CARD_RUN>(sent) && selectedId_[place] == slot) selectedId_[place] = -1;
  }

  void onTurned(const EVENT_MATCHING_CARD_INFO& turned) {
    if (turned.slotId < 0 || turned.slotId >= std::ssize(cards_) || !object().activeInHierarchy()) return;
    ITEM_Matching_Card& card = *cards_[turned.slotId];
    card.show(board().cardIds[turned.slotId]);
    card.State = Slot::MATCHING_CARD_SLOT_OPEN;
    SoundManager::PlayEffect("FX_Ingame_Card");
    const engine::Pending isOpen = card.play(turnsUp);
    if (turned.openCount != 2) return;
    isMailRefresh_ = isMailRefresh_ || turned.isReward;
    touchBlock_->setActive(true);
    if (selectedId_[0] < 0 || selectedId_[1] < 0) return Begin();
    start(ResultProcess(isOpen, turned.isFirstReward, turned.isReward), "result");
  }

  Routine ResultProcess(engine::Pending isOpen, bool isFirstReward, bool isReward) {
    const std::array<int32_t, 2> pair = selectedId_;
    const int32_t state = isReward ? Slot::MATCHING_CARD_SLOT_REWARDED : Slot::MATCHING_CARD_SLOT_CLOSE;
    tellResult(board().cardIds[pair[0]], isReward);
    if (isFirstReward) start(ShowFirstRewardPopup());
    UpdateAdsOrMatchCardCount();

    co_await isOpen;
    for (const int32_t slot : pair) {
      cards_[slot]->State = state;
      if (isReward)
        cards_[slot]->succeed();
      else
        cards_[slot]->play(turnsBack);
    }
    SoundManager::PlayEffect(isReward ? "matchcard_sucess" : "matchcard_fail");
    Clear();
  }

  static void tellResult(int32_t cardId, bool isReward) {
    constexpr FadingToastLook look{.offset = {0, -0.085f}};
    if (!isReward) return util::ShowRewardToastAlpha("mc_fail", {}, look);
    if (const auto* row = tables().GetMatchCardRewardInfo(cardId))
      util::ShowRewardToastAlphaUsedText(
          text::of("mc_success") + ' ' + strings().GetItemCountString(row->rewardInfo, false),
          row->rewardInfo, {.playEffect = true, .offset = look.offset});
  }

  Routine ShowFirstRewardPopup() {
    co_await engine::seconds(1);
    if (const REWARD_ITEM_INFO* prize = tables().GetMatchCardFirstRewardInfo())
      announcePrize(text::of("mc_token_popup_title"), *prize);
  }

  Part touchBlock_{this, "card_Area/touchBlock"}, loadingObj_{this, "loading"};
  BoundList<engine::Object> places_{this, "card_Area/Grid/CardItem_{1..16}"};
  Label lbladsOrCardRemainCount_{this, "btn_ad/lblPrice"};
  Countdown resetTime_{this, "time/label_time"}, adTime_{this, "btn_ad/lblPrice"};
  Part adsButton_{this, "btn_ad"}, ticketIcon_{this, "btn_ad/ticket_icon"}, adIcon_{this, "btn_ad/icon_ad"},
      adFreeIcon_{this, "btn_ad/icon_remove_ad"};
  UIFreeAdvertisingIcon freeAdsIcon_;
  std::vector<engine::Ref<ITEM_Matching_Card>> cards_;
  std::array<int32_t, 2> selectedId_{-1, -1};  // the slots of this try
  bool isMailRefresh_ = false, listens_ = false;
};

bool canTurn() {
  return board().remainCount > 0 && std::ranges::count(board().state, Slot::MATCHING_CARD_SLOT_CLOSE) > 0;
}
const GuidePageClass<BANNER_Matching_Card, P_GC_REFRESH_MATCHING_CARD_INFO, P_GC_MATCHING_CARD_RUN> page{
    Define::USER_GUIDE_POPUP::MATCHING_CARD,
    "BANNER_Matching_Card",
    {.runs = [] { return matchingCards().season(); }, .canTake = canTurn}};

}  // namespace

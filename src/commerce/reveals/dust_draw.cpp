// Buying dice dust: up to four kinds of draw beside the machine that tells what came of it.
#include "app/all_mall.h"
#include "app/application.h"
#include "app/game_global.h"
#include "app/scene_flow.h"
#include "collection/dice/dice_growth.h"
#include "commerce/reveals/dust_machine.h"
#include "commerce/shared/draw_state.h"
#include "commerce/shared/mall_requests.h"
#include "commerce/shared/mall_rules.h"
#include "core/time_manager.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/dice_rows/dice_holes.h"
#include "items/owned/book_rules.h"
#include "items/owned/inventory.h"
#include "items/purchase_dialogs.h"
#include "items/small_rows/small_rows.h"
#include "items/wallet_checks.h"
#include "net/messages/gacha.h"
#include "net/messages/shop.h"
#include "net/messages/story.h"
#include "platform/sdk/platform_requests.h"
#include "text/dust_need.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/yes_no_dialog.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

enum Kind : size_t { normal, premium, vip, vipEvent, MAX_TICKET_TYPE };
using Event = UIDefine::GAME_LOG_CATEGORY_TYPE;

void track(Event::Type event, std::string_view label = "none") {
  web::SendPostTesslyTrackerGameLog(event, label, -1, -1, "none");
}

struct Offer {
  MALL_INFO entry;
  const GACHA_MALL_INFO* product;
  int64_t price;
  int32_t ticketID;

  // The dust that it can give.
  std::vector<const ITEM_DICE_DUST*> dusts() const {
    std::vector<const ITEM_DICE_DUST*> rows;
    if (const auto* detail = tables()._mapTicketDetail_DiceDust.find(ticketID))
      for (const int32_t id : detail->lstTicketContainsID)
        if (const auto* dust = tables()._itemDiceDustMap.find(id)) rows.push_back(dust);
    return rows;
  }
};

Offer offerOf(const MALL_INFO& entry, const GACHA_MALL_INFO& product) {
  const int64_t lastTicket = std::ssize(product.gachaProbID) - 1;
  const int32_t count = allMall().userInfo(entry).buyCount;
  auto index = std::clamp<int64_t>(util::stepOfDraw(product, count), 0, lastTicket);
  // A table may leave the later places empty; the last ticket then goes on.
  while (index > 0 && product.gachaProbID[index] < 1) --index;
  return {entry, &product, product.GetBuyValue(count), product.gachaProbID[index]};
}

struct KindButton {
  KindButton(engine::Component* owner, const std::string& name)
      : button(owner, "Gacha/GridButton/" + name),
        title(owner, "Gacha/GridButton/" + name + "/text"),
        price(owner, "Gacha/GridButton/" + name + "/money/label"),
        money(owner, "Gacha/GridButton/" + name + "/money/ico") {}
  Part button;
  Label title, price;
  Bound<widget::Texture> money;
};

struct DustRow : ListRow<const ITEM_DICE_DUST*> {
  void Show(const Item& dust) override { object().getOrAdd<ITEM_dice_dust_item>().Initialize(*dust); }
};

class POPUP_dice_dust_gacha : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  DiceDustGachaAnimationControl& machine() const {
    return object().getOrAdd<DiceDustGachaAnimationControl>();
  }
  template <class Reply>
  void playOn(USER_ITEM_OTHER Reply::* drawn);
  void SetUI_Button();
  void showPurse();
  void showFeaturedDice(const Offer& offer);
  void showEvent(const Offer& offer);
  engine::Routine CheckRefreshTime(int64_t end);
  engine::Routine buy(Kind kind);
  engine::Routine OnButton_btn_vip_popup_close();
  void OnButton_btn_close();
  void leaveEnded();

  KindButton kinds_[MAX_TICKET_TYPE] = {
      {this, "btn_normal"}, {this, "btn_premium"}, {this, "btn_vip"}, {this, "btn_vip_event"}};
  Part buttons_{this, "Gacha/GridButton"}, goVipNewDiceObj_{this, "Gacha/GridButton/btn_vip/dice_vip_list"},
      featured_{this, "Gacha/GridButton/btn_vip/dice_vip_list/bg"},
      goVipEventRemainTimeRoot_{this, "Gacha/GridButton/btn_vip_event/day"};
  Bound<widget::Texture> ui_vip_new_dice_texture_{
      this, "Gacha/GridButton/btn_vip/dice_vip_list/dice_1/txtrDiceDust"};
  Label ui_label_new_dice_name_{this, "Gacha/GridButton/btn_vip/dice_vip_list/dice_1/Title/label"},
      ui_label_new_dice_dust_count_{this,
                                    "Gacha/GridButton/btn_vip/dice_vip_list/dice_1/DiceDustCount/label"};
  BoundList<widget::Label> purse_{this, "Gacha/purse_{0..1}/label"};
  BoundList<widget::Texture> purseIcons_{this, "Gacha/purse_{0..1}/ico"};
  Countdown ui_vip_event_remain_time_{this, "Gacha/GridButton/btn_vip_event/day/text_2"};
  Rows<DustRow> eventDusts_{this, "Gacha/GridButton/btn_vip_event/Panel", "Prefab/GUI/Dice/DICE_DUST_ITEM"};
  Part goVipInformationPopup_{this, "popup_vip"}, vipLock_{this, "popup_vip/lock"},
      vipClose_{this, "popup_vip/btn_vip_popup_close"};

  std::array<std::optional<Offer>, MAX_TICKET_TYPE> offers_;
  std::array<bool, MAX_TICKET_TYPE> isConfirmedSkip_{};
  int64_t beforeDiceDustCount_ = 0;
  engine::RoutineHandle endWatch_;
};
const Popup<POPUP_dice_dust_gacha> registered{"POPUP_dice_dust_gacha"};
using DustDraw = POPUP_dice_dust_gacha;

template <class Reply>
void DustDraw::playOn(USER_ITEM_OTHER Reply::* drawn) {
  onBeforeStores<Reply>(*this, [this, drawn](const Reply& reply) {
    beforeDiceDustCount_ = inventory().GetOtherItemCount((reply.*drawn).seq);
  });
  on<Reply>(*this, [this, drawn](const Reply& reply) {
    const USER_ITEM_OTHER& dust = reply.*drawn;
    if (dust.itemtype != Define::ITEM_TYPE::ITEM_TYPE_DICE_DUST) return;
    machine().Play(dust.iteminfo_ID, dust.value, beforeDiceDustCount_);
    SetUI_Button();
  });
}

void DustDraw::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(
      [this] {
        if (goVipInformationPopup_->active()) return void(start(OnButton_btn_vip_popup_close()));
        if (!machine().skip()) OnButton_btn_close();
      },
      "Gacha/btn_close");
  for (const Kind kind : {normal, premium, vip, vipEvent})
    items::onTap(*kinds_[kind].button, *this, [this, kind] { start(buy(kind)); });
  items::onTap(*featured_, *this, [this] {
    goVipInformationPopup_->setActive(true);
    goVipInformationPopup_->getOrAdd<engine::ClipPlayer>().sample("common_popup_out", 0);
  });
  for (const Part* way : {&vipLock_, &vipClose_})
    items::onTap(**way, *this, [this] { start(OnButton_btn_vip_popup_close()); });
  playOn(&P_GC_BUY_GACHA_MALL_OTHER::userItemInfo);
  playOn(&P_GC_BUY_ITEM_OTHER::userItemInfo);
  playOn(&P_GC_USE_TUTORIAL::userItemInfo_other);  // the dust that a tutorial gives
  SetUI_Button();
  listen(allMall().loaded, &DustDraw::SetUI_Button);
  track(Event::DICE_GACHA);
}

void DustDraw::SetUI_Button() {
  // The height of the column of buttons, by its last kind, so that the column is centred.
  constexpr float heights[MAX_TICKET_TYPE] = {-136, -136, -66, 0};
  auto entries =
      allMall().GetMallInfoDictionary(Define::MALL_TYPE::MALL_TYPE_GACHA, GACHA_MALL_INDEX_DICE_DUST);
  if (entries.empty()) {
    engine::logWarning("GACHA_MALL_INDEX.GACHA_MALL_INDEX_DICEDUST Data null");
    return leaveEnded();
  }
  std::ranges::stable_sort(entries, {}, &MALL_INFO::startDate);
  offers_ = {};
  std::optional<int64_t> firstEnd;
  for (const MALL_INFO& entry : entries) {
    const auto* product = tables().GetGachaMallInfo(GACHA_MALL_INDEX_DICE_DUST, entry.productID);
    if (!product) continue;
    if (entry.endDate > 0) firstEnd = std::min(entry.endDate, firstEnd.value_or(entry.endDate));
    const auto kind = static_cast<size_t>(entry.displayOrder - 1);
    if (kind < MAX_TICKET_TYPE && !offers_[kind]) offers_[kind] = offerOf(entry, *product);
  }
  endWatch_.end();
  if (firstEnd) endWatch_ = start(CheckRefreshTime(*firstEnd));

  for (size_t kind = 0; kind < MAX_TICKET_TYPE; ++kind) {
    const auto& offer = offers_[kind];
    kinds_[kind].button->setActive(offer.has_value());
    if (!offer) continue;
    kinds_[kind].price->setText(StringManager::GetStringThousandMarking(offer->price));
    kinds_[kind].money->setPath(StringManager::GetTextureNameFromItemType(offer->product->priceItemType, 0));
    buttons_->setPosition({buttons_->position().x, heights[kind], 0});
  }
  showPurse();
  if (offers_[vip]) showFeaturedDice(*offers_[vip]);
  if (offers_[vipEvent]) showEvent(*offers_[vipEvent]);
}

// The machine covers the screen's own display of the money.
void DustDraw::showPurse() {
  constexpr int32_t monies[] = {Define::ITEM_TYPE::ITEM_TYPE_GOLD, Define::ITEM_TYPE::ITEM_TYPE_CASH};
  for (size_t i = 0; i < std::size(monies); ++i) {
    purse_[i]->setText(StringManager::GetStringThousandMarking(util::GetWalletCount(monies[i])));
    purseIcons_[i]->setPath(StringManager::GetTextureNameFromItemType(monies[i], 0));
  }
}

void DustDraw::showFeaturedDice(const Offer& offer) {
  const auto dusts = offer.dusts();
  const ITEM_DICE* kind =
      dusts.empty() ? nullptr
                    : tables()._itemDiceMap.find(tables().GetDiceDustOwnerDiceInfoID(dusts[0]->itemInfoID));
  goVipNewDiceObj_->setActive(kind != nullptr);
  if (!kind) return;
  const dice::NextStep next(*kind);
  ui_vip_new_dice_texture_->setPath(items::pictureOf(*dusts[0]));
  ui_label_new_dice_name_->setText(text::of(dusts[0]->nameIndex.view()));
  ui_label_new_dice_dust_count_->setText(std::to_string(next.dustHeld) + " / " +
                                         text::dustNeed(next.dustNeeded));
}

void DustDraw::showEvent(const Offer& offer) {
  if (const ITEM_DICE* fixed = tables()._itemDiceMap.find(util::GetFixedGachaDiceDustID()))
    kinds_[vipEvent].title->setText(text::of(fixed->nameIndex.view()) + "\n" +
                                    text::of("VIP_Event_DiceGacha5"));
  eventDusts_.update(offer.dusts());
  goVipEventRemainTimeRoot_->setActive(offer.entry.endDate > 0);
  if (offer.entry.endDate > 0)
    ui_vip_event_remain_time_.until(offer.entry.endDate, [](int64_t seconds) {
      const std::string time = Countdown::daysOrClock(seconds);
      return seconds > TimeManager::DAY_SEC ? text::of("Craft_Day_Time", time) : time;
    });
}

engine::Routine DustDraw::CheckRefreshTime(int64_t end) {
  co_await engine::until([end] { return now() >= end; });
  if (!IsGuideTutorialInProcess()) leaveEnded();
}

engine::Routine DustDraw::buy(Kind kind) {
  if (!offers_[kind]) co_return;
  const Offer offer = *offers_[kind];
  if (kind == vipEvent && !AllMall::IsInTime(offer.entry)) {
    PopupManager::ShowToastID("shop_0980");
    co_return SetUI_Button();
  }
  if (!isConfirmedSkip_[kind]) {
    const std::string what = kinds_[kind].title->text();
    const POPUP_common_popup_resize_yes_no::GACHA_INFO odds{._mallIndex = GACHA_MALL_INDEX_DICE_DUST,
                                                            ._gachaId = offer.ticketID,
                                                            ._probOpenID = offer.product->probOpenID};
    track(Event::DICE_GACHA_SELECT_ITEM, what);
    const std::string question =
        util::withPrice(text::of("DICE_PIECE_BUY", what), offer.product->priceItemType, offer.price);
    if (!co_await confirm({.popupType = PopupType::OKCANCEL, .message = question, .arg = odds}))
      co_return track(Event::DICE_GACHA_BUY_CANCEL_ITEM, what);
    isConfirmedSkip_[kind] = true;
  }
  if (offer.entry.productID < 1)
    co_return PopupManager::ShowToast("T:Invalid ProductID:" + std::to_string(offer.entry.productID));
  if (!AllMall::IsInTime(offer.entry)) co_return leaveEnded();
  if (!util::CheckWallet(offer.product->priceItemType, offer.price)) co_return;
  track(Event::DICE_GACHA_BUY_ITEM);
  NetworkProcess::Send_CG_BUY_GACHA_MALL(offer.entry.seq, offer.entry.productID, -1, 0);
}

engine::Routine DustDraw::OnButton_btn_vip_popup_close() {
  co_await playHeld(goVipInformationPopup_, "common_popup_out");
  goVipInformationPopup_->setActive(false);
}

void DustDraw::OnButton_btn_close() {
  track(Event::DICE_GACHA_CLOSE);
  Close();
}

void DustDraw::leaveEnded() {
  util::tellNothingIsOnSale("s2839");
  OnButton_btn_close();
  global().ChangeScene(SceneFlow::SCENE::SCENE_LOBBY);
}

}  // namespace

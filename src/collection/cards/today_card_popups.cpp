// The cards of the day, and the popup in which a subscriber chooses another one in their place.
#include "app/interleague_manager.h"
#include "app/privileges.h"
#include "collection/cards/card_requests.h"
#include "collection/cards/list_panel.h"
#include "commerce/packages/packages.h"
#include "items/cards/card_drops.h"
#include "items/subscription_time.h"
#include "net/messages/membership.h"
#include "rules/deck_locks.h"
#include "rules/match_settings.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

using LargeCard = ITEM_skillcard_large_list_new;
using Order = UIDefine::SORT_STATE;

// Up to three cards side by side.
class CardRow {
 public:
  explicit CardRow(engine::Component* owner)
      : grid_(owner, "skillcard_grid"), places_(owner, "skillcard_grid/card_{1..3}") {}

  std::vector<engine::Ref<LargeCard>> show(const std::vector<int32_t>& ids, int64_t end = -1) const {
    std::vector<engine::Ref<LargeCard>> shown;
    for (const auto& place : places_) place->setActive(false);
    for (const int32_t id : ids) {
      const cards::Card card = SkillCard::Create({.seq = -1, .iteminfo_skill_ID = id, .limittime = end});
      if (!card || shown.size() == places_.size()) continue;
      engine::Object& place = *places_[shown.size()];
      place.setActive(true);
      LargeCard& face = LargeCard::at(place);
      face.Initialize(card);
      shown.push_back(face);
    }
    grid_->reposition();
    return shown;
  }
  void setScale(float scale) const { grid_->object().setScale({scale, scale, 1}); }

 private:
  Bound<widget::Grid> grid_;
  BoundList<engine::Object> places_;
};

class POPUP_skillcard_popup_today : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    cards_.show(cards::cardsOfTheDay());
    listen(engine::changesOf(cards::cardsOfTheDay), [this] { cards_.show(cards::cardsOfTheDay()); });
  }

 private:
  CardRow cards_{this};
};

// Its argument, if it has one, is the SELECT_PLAY_TYPE of the match that is being set up.
class POPUP_skillcard_popup_today_change : public POPUP_Base,
                                           public SkillCardDropHost,
                                           private CardListOwner {
 public:
  void OnLayerChanged(const GUILayer& layer) override { object().setLayer(layer._Layer, true); }

  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { OnButton_btn_close(); });
    if (!util::IsSubscribeSkillCard()) return OnButton_btn_close();
    items::onTap(*goRefreshBtn_, *this, [] { choose(noSubscriptionCard); });
    items::onTap(*goExtend_, *this, [this] { start(OnButton_btn_extend()); });
    guide_->setText(text::of(isWar() ? "change_today_skill_guide_2" : "change_today_skill_guide"));
    list().Initialize(*this);
    list().countDownToChange();
    on<P_GC_SUBSCRIPTION_SKILLCARD_EQUIP>(*this, [this](const auto&) { showCardInForce(); });
    listen(engine::changesOf([this] { return defaultCards(); }), [this] { showCardInForce(); });
    showCardInForce();
    start(CoSubScriveRemainTime());
  }

  void OnSkillCardDragStart(GUIRuvDragDropItem& item) override {
    if (cards::isListRow(item) && !refused(cards::whyNotSubscribeTo(*cards::cardOf(item))))
      select(cards::cardOf(item));
  }
  void OnSkillCardRelease(GUIRuvDragDropItem&) override { select(nullptr); }
  void OnSkillCardDrop(GUIRuvDragDropItem& srcItem, GUIRuvDragDropItem* targetItem) override {
    const bool isOnSlot =
        std::ranges::any_of(slot_, [&](const auto& card) { return card.get() == targetItem; });
    const cards::Card card = cards::cardOf(srcItem);
    if (isOnSlot && !refused(cards::whyNotSubscribeTo(*card))) choose(card->iteminfo_skill_ID());
  }

 private:
  static constexpr float scaleOfSeveral = 0.62f;

  static void choose(int32_t skillId) { NetworkProcess::Send_P_CG_SUBSCRIPTION_SKILLCARD_EQUIP(skillId); }
  GUISkillRight& list() const { return list_->getOrAdd<GUISkillRight>(); }

  bool isWar() const {
    const auto* play = std::any_cast<SELECT_PLAY_TYPE::Type>(&_PopupInfo.arg);
    return play && isNationalWar(*play);
  }

  std::vector<int32_t> defaultCards() const {
    const int32_t ofWar = isWar() ? InterleagueManager::instance().currentCardId() : -1;
    return ofWar > 0 ? std::vector{ofWar} : cards::cardsOfTheDay();
  }

  void showCardInForce() {
    const auto chosen = static_cast<int32_t>(privilegeInfo().subscribe_skillEquipID);
    slot_ = chosen >= 1 ? grLeftSkillCard_.show({chosen}, privilegeInfo().subscribe_limitTime)
                        : grLeftSkillCard_.show(defaultCards());
    grLeftSkillCard_.setScale(slot_.size() > 1 ? scaleOfSeveral : 1);
    for (const auto& card : slot_)
      card->_clickCb = [this](LargeCard&) {
        if (selected_) choose(selected_->iteminfo_skill_ID());
      };
    goRefreshBtn_->setActive(chosen >= 1);
    OnSortChosen(Order::GRADE_DESCENDING);
  }

  void select(cards::Card card) {
    selected_ = std::move(card);
    if (selected_)
      list().SetHighlightOrBlind(selected_);
    else
      list().SetNormal();
    for (const auto& inForce : slot_) inForce->SetSelected(selected_ != nullptr);
    goEquipArrow_->setActive(selected_ != nullptr);
    list().ActiveScroll(!selected_);
  }

  void showCandidates(bool fromStart) {
    cards::Cards candidates = cards::subscriptionChoices();
    cards::sort(candidates, sortState_, SKILL_STATE::INVEN);
    list().showOrder(sortState_);
    list().set(std::move(candidates), fromStart);
    select(nullptr);
  }

  Marks marksOf(const SkillCard& card) const override {
    return {.equipped = static_cast<bool>(cards::whyNotSubscribeTo(card))};
  }
  void OnItemClick(GUIRuvDragDropItem& row) override {
    const cards::Card card = cards::cardOf(row);
    if (refused(cards::whyNotSubscribeTo(*card))) return;
    select(card == selected_ ? nullptr : card);
    if (const auto large = row.object().get<LargeCard>(); large && selected_) {
      large->ShowTooltipDescRight();  // away from the slot, which the player taps next
      large->ShowIconDesc(false);
    }
  }
  void OnSortChosen(int32_t order) override {
    sortState_ = order;
    showCandidates(false);
  }
  void OnSearchChanged() override {
    sortState_ = Order::GRADE_DESCENDING;
    showCandidates(true);
  }
  void OnViewChanged() override { showCandidates(true); }

  engine::Routine OnButton_btn_extend() {
    if (!co_await confirm(text::of("skill_subscribe_extend_req"))) co_return;
    toSubscriptionMall();
  }

  engine::Routine CoSubScriveRemainTime() {
    co_await items::showSubscriptionTime(*remain_, *goExtend_);
    PopupManager::ShowToastID("change_skill_end_alert_desc");
    OnButton_btn_close();
  }

  void OnButton_btn_close() {
    ITEM_skillcard_icon::HideDesc();
    Accept();
  }

  CardRow grLeftSkillCard_{this};
  items::Part list_{this, "skillcard_list"}, goEquipArrow_{this, "Equip_Arrow"},
      goRefreshBtn_{this, "btn_Reset"}, goExtend_{this, "TimeInfo/btn_extend"};
  Bound<widget::Label> guide_{this, "info/label"}, remain_{this, "TimeInfo/label"};

  std::vector<engine::Ref<LargeCard>> slot_;  // the cards in force; the choice may be dropped on any of them
  cards::Card selected_;
  int32_t sortState_ = Order::GRADE_DESCENDING;
};

const Popup<POPUP_skillcard_popup_today> today{"POPUP_skillcard_popup_today"};
const Popup<POPUP_skillcard_popup_today_change> change{"POPUP_skillcard_popup_today_change"};

}  // namespace

// Transcending: other cards are fed to one until it reaches its next step, which draws an ability. At the
// last step the same feeding, or a ticket, only draws again.
#include "collection/cards/transcend_popups.h"
#include "collection/cards/transcend_rules.h"
#include "collection/cards/upgrade_parts.h"
#include "collection/cards/upgrade_requests.h"
#include "collection/shared/price_button.h"
#include "collection/shared/sale.h"
#include "commerce/adverts/spot_ads.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "items/owned/development.h"
#include "items/owned/inventory.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/wait_lock.h"

namespace {

using cards::Card;

constexpr int32_t gold = Define::ITEM_TYPE::ITEM_TYPE_GOLD,
                  ticketType = Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD_TRANSCEND_TICKET,
                  benefit = Define::MEMBERSHIP_BENEFITS_TYPE::SKILLCARD_TRANSCEND;
constexpr size_t mostMaterials = Define::MAX_TRANSCEND_SKILL_SOURCE;
constexpr float gaugeUpSpeed = 0.7f, gaugeDownSpeed = 1.4f, emptyBar = 0.03f, fullBar = 0.96f;

class GUISkillTranscend : public SkillPanel {
 public:
  void Initialize() override {
    cards::makeDropArea(*dropArea_, GUIRuvDragDropItem::Type::SKILL_TRANSCEND);
    items::onTap(*btnGuideGo_, *this,
                 [this] { screen().open({.popupType = PopupType::SKILL_POPUP_TRANSCEND_GUIDE}); });
    items::onTap(*optionBtnGo_, *this,
                 [this] { screen().open({.popupType = PopupType::TRANSCEND_OPTION, .arg = target_}); });
    transcendBtn_.onTap([this] { start(feed(cards::hasBenefit(benefit))); });
    changeGoldBtnOn_.onTap([this] { start(feed(false)); });
    changeTicketBtn_.onTap([this] { start(OnClick_ChangeTicketBtn()); });
  }

  void Show() override {
    SkillPanel::Show();
    if (screen().GetState() != SKILL_STATE::TRANSCEND_SELECT) target_ = nullptr;
    optionEffectGo_->setActive(false);
    RefreshSelect();
    gaugeValue_ = targetGaugeValue_;
  }
  void Hide() override {
    ClearSelectedMaterials();
    SkillPanel::Hide();
  }

  bool lists(const SkillCard& card) const override {
    return !target_ || cards::isMaterialFor(*target_, card);
  }
  void OnListRefreshed() override {
    emptyGo_->setActive(screen().lacksCards());
    emptyLabel_->setText(text::of(target_ ? "trsd_no_material" : "trsd_no_inf_skill"));
  }

  void ProcessItemClick(const Card& card, GUIRuvDragDropItem&) override {
    if (target_)
      toggle(card);
    else
      choose(card);
  }
  void OnSkillCardDrop(GUIRuvDragDropItem& srcItem, GUIRuvDragDropItem* targetItem) override {
    if (const Card card = cards::droppedOn(*dropArea_, srcItem, targetItem)) choose(card);
  }
  bool OnBack() override { return isTranscending_; }

  void update() override {
    if (!target_) return;
    const float time = engine::World::current().time.frame;
    gaugeValue_ =
        std::clamp(targetGaugeValue_, gaugeValue_ - gaugeDownSpeed * time, gaugeValue_ + gaugeUpSpeed * time);
    gaugeThumbGo_->setActive(gaugeValue_ != 0 && gaugeValue_ != 1);
    gaugeProgressBar_->foreground->object().setActive(gaugeValue_ != 0);
    gaugeProgressBar_->setValue(std::lerp(emptyBar, fullBar, gaugeValue_));
    valueLabel_->setText(cards::IsMaxChangeGold(*target_) ? "" : text::format("{0:F0}%", gaugeValue_ * 100));
  }

 private:
  // --- the card and its materials

  void choose(const Card& card) {
    target_ = card;
    screen().SetState(SKILL_STATE::TRANSCEND_SELECT);
  }

  Refusal whyNotToggle(const SkillCard& card) const {
    if (cards::IsMaxChangeGold(*target_)) return Refusal::toast("Sk_trscd_material_select_notice");
    if (card.isTranscendSelected) return {};
    if (selectMaterialList_.size() >= mostMaterials) return Refusal::toast("trsd_material_select_max_notice");
    return cards::transcendGauge(*target_, cards::feedOf(selectMaterialList_).exp) >= 1
               ? Refusal::toast("trsd_material_select_exp_max")
               : Refusal();
  }

  void toggle(const Card& card) {
    if (refused(whyNotToggle(*card))) return;
    card->isTranscendSelected = std::erase(selectMaterialList_, card) == 0;
    if (card->isTranscendSelected) selectMaterialList_.push_back(card);
    screen()._guiSkillRight().refreshMarks();
    RefreshSelectedMaterials();
  }

  void ClearSelectedMaterials() {
    for (const Card& card : std::exchange(selectMaterialList_, {})) card->isTranscendSelected = false;
  }

  void RefreshSelectedMaterials() {
    const cards::Feed feed = cards::feedOf(selectMaterialList_);
    targetGaugeValue_ = target_ ? cards::transcendGauge(*target_, feed.exp) : 0;
    for (const PriceButton* button : {&transcendBtn_, &changeGoldBtnOn_}) {
      button->show(gold, feed.gold);
      button->dim(selectMaterialList_.empty());
    }
    materialCount_->setText(text::of("trsd_material_count", selectMaterialList_.size(), mostMaterials));
  }

  void RefreshSelect() {
    ClearSelectedMaterials();
    RefreshSelectedMaterials();
    screen().RefreshSkillCard(false);
    screen().UpdateScrollBar();
    const bool isMax = target_ && target_->IsMaxTranscendLevel(),
               isSpent = isMax && cards::IsMaxChangeGold(*target_);
    notSelectCardGo_->setActive(!target_);
    selectCardGo_->setActive(target_ != nullptr);
    transcendBtn_.setActive(!isMax);
    changeTicketBtn_.setActive(isMax);
    changeGoldBtnOn_.setActive(isMax && !isSpent);
    changeGoldBtnOff_->setActive(isSpent);
    if (!target_) return;

    cards::showTarget(*cardPlace_, target_, [this] { screen().SetState(SKILL_STATE::TRANSCEND); });
    screen().setMembershipBalloonVisible(!isMax && cards::hasBenefit(benefit));
    const USER_ITEM_SKILL& record = target_->UserItemSkill();
    const int32_t level = target_->GetTranscendLevel();
    stepInfoGo_->setActive(!isSpent);
    maxLevelGo_->setActive(isSpent);
    infoLabel_->setText(isMax ? text::of("trsd_ability_change_gold_desc")
                              : text::of("transcend_step", level, transcendStepName(level + 1)));
    const std::string changes = text::of("Skill_Enchant_Button1", record.transcendEnchantCount,
                                         tables()._skillCardTranscendConstInfo->changeGoldMaxCount);
    changeGoldBtnOn_.label->setText(changes);
    changeGoldBtnOffLabel_->setText(changes);
    changeTicketBtn_.show(ticketType, inventory().GetOtherItemCount(ticketType, cards::transcendTicket),
                          cards::transcendTicket);
    optionBtnLabel_->setText(record.transcendAbilityID1 < 1
                                 ? text::of("GOODS_TRANSCEND_OPTION_NOT")
                                 : strings().GetSkillCardTranscendAbilityName(record.transcendAbilityID1));
  }

  // --- requests. Unlike others, these do not cover the screen until they are answered, so that is done here:
  // a second tap would spend twice.

  template <class Reply>
  engine::Task<std::optional<Reply>> answerTo(net::Sent request) {
    const InputHold hold;
    const WaitLock sign;
    isTranscending_ = true;
    // The flag is reset when this routine ends, whether a reply has come or the player has left.
    const engine::Subscription over([self = engine::Ref<GUISkillTranscend>(this)] {
      if (self) self->isTranscending_ = false;
    });
    co_return co_await reply<Reply>(request);
  }

  engine::Routine feed(bool offersPoints) {
    const auto [exp, cost] = cards::feedOf(selectMaterialList_);
    if (cost < 1) co_return PopupManager::ShowToastID("trsd_material_not_select");
    std::string question = util::askToGiveUp(text::of("Skill_transcend_popup_desc_1"),
                                             anyImproved(selectMaterialList_, &SkillCard::UserItemSkill));
    if (const int32_t taken = cards::percentTaken(*target_, exp); taken < 100)
      question += "\n" + text::of("trsd_part_is_lost", taken);
    const std::string asked = util::withPrice(question, gold, cost);
    std::optional<bool> useMembership = false;
    if (offersPoints) {
      useMembership =
          co_await cards::askWithPoints(screen(), asked, {.benefitsType = benefit, .inPoints = question});
      if (!useMembership || (!*useMembership && !util::CheckWallet(gold, cost))) co_return;
    } else if (!util::CheckWallet(gold, cost) || !co_await screen().confirm(asked)) {
      co_return;
    }
    if (!target_) co_return;
    const USER_ITEM_SKILL before = target_->UserItemSkill();
    const float gaugeBefore = cards::transcendGauge(*target_);
    const auto done = co_await answerTo<P_GC_TRANSCEND_SKILLCARD>(NetworkProcess::Send_CG_TRANSCEND_SKILLCARD(
        before.seq, collection::nextBatch(selectMaterialList_, &SkillCard::seq), *useMembership));
    if (!done) co_return;
    if (done->isNewAbility)
      co_return co_await showResult({before, done->userItemInfo, done->userItemMasteryInfo});
    RefreshSelect();
    gaugeValue_ = gaugeBefore;
    SoundManager::PlayEffect("FX_Upgrade_Success");
    spotAds().CheckSpotAds(SpotAdsCtrl::SKILLCARD_TRSD, 1);
  }

  // A ticket that is bought here is used at once.
  engine::Routine OnClick_ChangeTicketBtn() {
    const USER_ITEM_SKILL before = target_->UserItemSkill();
    const OtherItem* owned = inventory().GetOtherItem(ticketType, cards::transcendTicket);
    int64_t ticket = owned && owned->value > 0 ? owned->seq : 0;
    if (ticket > 0) {
      if (!co_await screen().confirm(text::of("trsd_change_popup_desc_1"))) co_return;
    } else {
      if (!co_await screen().confirm(PopupInfo{.popupType = PopupType::SKILL_POPUP_TRANSCEND_BUY})) co_return;
      const auto bought = co_await answerTo<P_GC_TRANSCEND_SKILL_BUY_TICKET>(
          NetworkProcess::Send_CG_TRANSCEND_SKILLCARD_BUY_ITEM_OTHER());
      if (!bought) co_return;
      ticket = bought->userItemInfo.seq;
      changeTicketBtn_.show(ticketType, bought->userItemInfo.value, cards::transcendTicket);
    }
    const auto done = co_await answerTo<P_GC_TRANSCEND_SKILL_ABILITY_CHANGE>(
        NetworkProcess::Send_CG_TRANSCEND_SKILLCARD_ABILITY_CHANGE(before.seq, ticket));
    if (done) co_await showResult({before, done->userItemInfo, done->userItemMasteryInfo});
  }

  engine::Routine showResult(SkillTranscendResultArg result) {
    selectCardGo_->setActive(false);
    optionEffectGo_->setActive(false);
    ClearSelectedMaterials();
    screen().RefreshSkillCard(false);
    const auto popup = screen().open({.popupType = PopupType::SKILL_POPUP_TRANSCEND, .arg = result});
    co_await closed(popup);
    RefreshSelect();
    gaugeValue_ = targetGaugeValue_;
    optionEffectGo_->setActive(true);
  }

  using Part = items::Part;
  Part notSelectCardGo_{this, "not_select_card"}, dropArea_{this, "not_select_card/card"},
      btnGuideGo_{this, "btn_guide"}, emptyGo_{this, "label_empty"};
  Part selectCardGo_{this, "select_card"}, cardPlace_{this, "select_card/PI_SKILL"},
      gaugeThumbGo_{this, "select_card/gauge/thumb"}, stepInfoGo_{this, "select_card/step_info"},
      maxLevelGo_{this, "select_card/lb_maxlevel"},
      optionBtnGo_{this, "select_card/transcend_option/btn_option"},
      optionEffectGo_{this, "select_card/transcend_option/option_effect"},
      changeGoldBtnOff_{this, "btn_transcend/btn_reinforce_off"};
  Bound<widget::ProgressBar> gaugeProgressBar_{this, "select_card/gauge"};
  Bound<widget::Label> infoLabel_{this, "select_card/step_info/lb_info"},
      valueLabel_{this, "select_card/gauge/lb_value"},
      materialCount_{this, "select_card/step_info/lb_materials"},
      optionBtnLabel_{this, "select_card/transcend_option/Label"},
      emptyLabel_{this, "label_empty/mark/label"},
      changeGoldBtnOffLabel_{this, "btn_transcend/btn_reinforce_off/label"};
  PriceButton transcendBtn_{this, "btn_transcend/btn_transcend"},
      changeGoldBtnOn_{this, "btn_transcend/btn_reinforce"},
      changeTicketBtn_{this, "btn_transcend/btn_effect"};

  Card target_;
  cards::Cards selectMaterialList_;
  float targetGaugeValue_ = 0, gaugeValue_ = 0;
  bool isTranscending_ = false;
};

const SkillPanelAt<GUISkillTranscend> registered{"GUISkillTranscend",
                                                 {"Prefab/GUI/Skill/SKILL_UI_TRANSCEND",
                                                  "Anchor/Left/pivot_skill_transcend",
                                                  {SKILL_STATE::TRANSCEND, SKILL_STATE::TRANSCEND_SELECT}}};

}  // namespace

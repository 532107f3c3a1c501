// Transcending: other cards are fed to one until it reaches its next step, which draws an ability. At the
// last step the same feeding, or a ticket, only draws again.
#include "app/player_status.h"
#include "collection/cards/transcend_popups.h"
#include "collection/cards/transcend_rules.h"
#include "collection/cards/upgrade_parts.h"
#include "collection/cards/upgrade_requests.h"
#include "collection/shared/sale.h"
#include "commerce/adverts/spot_ads.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "engine/world.h"
#include "items/owned/inventory.h"
#include "items/wallet_checks.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

using cards::Card;

constexpr int32_t gold = Define::ITEM_TYPE::ITEM_TYPE_GOLD,
                  ticketType = Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD_TRANSCEND_TICKET, ticketId = 1,
                  benefit = Define::MEMBERSHIP_BENEFITS_TYPE::SKILLCARD_TRANSCEND;
constexpr size_t mostMaterials = 10;
constexpr float gaugeUpSpeed = 0.7f, gaugeDownSpeed = 1.4f, emptyBar = 0.03f, fullBar = 0.96f;

class GUISkillTranscend : public SkillPanel {
 public:
  void Initialize() override {
    cards::makeDropArea(*dropArea, GUIRuvDragDropItem::Type::SKILL_TRANSCEND);
    items::onTap(*btnGuideGo, *this,
                 [this] { screen().open({.popupType = PopupType::SKILL_POPUP_TRANSCEND_GUIDE}); });
    items::onTap(*optionBtnGo, *this,
                 [this] { screen().open({.popupType = PopupType::TRANSCEND_OPTION, .arg = target_}); });
    transcendBtn.onTap([this] { start(feed(cards::hasBenefit(benefit))); });
    changeGoldBtnOn.onTap([this] { start(feed(false)); });
    changeTicketBtn.onTap([this] { start(OnClick_ChangeTicketBtn()); });
  }

  void Show() override {
    SkillPanel::Show();
    if (screen().GetState() != SKILL_STATE::TRANSCEND_SELECT) target_ = nullptr;
    optionEffectGo->setActive(false);
    RefreshSelect();
    gaugeValue = targetGaugeValue;
  }
  void Hide() override {
    ClearSelectedMaterials();
    SkillPanel::Hide();
  }

  bool lists(const SkillCard& card) const override {
    return !target_ || cards::isMaterialFor(*target_, card);
  }
  void OnListRefreshed() override {
    emptyGo->setActive(screen().SkillCardListCount() == 0 && !screen()._guiSkillRight().isSearching());
    emptyLabel->setText(text::of(target_ ? "trsd_no_material" : "trsd_no_inf_skill"));
  }

  void ProcessItemClick(const Card& card, GUIRuvDragDropItem&) override {
    target_ ? toggle(card) : choose(card);
  }
  void OnSkillCardDrop(GUIRuvDragDropItem& srcItem, GUIRuvDragDropItem* targetItem) override {
    if (const Card card = cards::droppedOn(*dropArea, srcItem, targetItem)) choose(card);
  }
  bool OnBack() override { return isTranscending_; }

  void update() override {
    if (!target_) return;
    const float time = engine::World::current().time.frame;
    gaugeValue =
        std::clamp(targetGaugeValue, gaugeValue - gaugeDownSpeed * time, gaugeValue + gaugeUpSpeed * time);
    gaugeThumbGo->setActive(gaugeValue != 0 && gaugeValue != 1);
    gaugeProgressBar->foreground->object().setActive(gaugeValue != 0);
    gaugeProgressBar->setValue(std::lerp(emptyBar, fullBar, gaugeValue));
    valueLabel->setText(cards::IsMaxChangeGold(*target_) ? "" : text::format("{0:F0}%", gaugeValue * 100));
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
    if (selectMaterialList.size() >= mostMaterials) return Refusal::toast("trsd_material_select_max_notice");
    return cards::transcendGauge(*target_, cards::feedOf(selectMaterialList).exp) >= 1
               ? Refusal::toast("trsd_material_select_exp_max")
               : Refusal();
  }

  void toggle(const Card& card) {
    if (refused(whyNotToggle(*card))) return;
    card->isTranscendSelected = std::erase(selectMaterialList, card) == 0;
    if (card->isTranscendSelected) selectMaterialList.push_back(card);
    screen()._guiSkillRight().refreshMarks();
    RefreshSelectedMaterials();
  }

  void ClearSelectedMaterials() {
    for (const Card& card : std::exchange(selectMaterialList, {})) card->isTranscendSelected = false;
  }

  void RefreshSelectedMaterials() {
    const cards::Feed feed = cards::feedOf(selectMaterialList);
    targetGaugeValue = target_ ? cards::transcendGauge(*target_, feed.exp) : 0;
    for (const PriceButton* button : {&transcendBtn, &changeGoldBtnOn}) {
      button->show(gold, feed.gold);
      button->dim(selectMaterialList.empty());
    }
    materialCount_->setText(text::of("trsd_material_count", selectMaterialList.size(), mostMaterials));
  }

  void RefreshSelect() {
    ClearSelectedMaterials();
    RefreshSelectedMaterials();
    screen().RefreshSkillCard(false);
    screen().UpdateScrollBar();
    const bool isMax = target_ && target_->IsMaxTranscendLevel(),
               isSpent = isMax && cards::IsMaxChangeGold(*target_);
    notSelectCardGo->setActive(!target_), selectCardGo->setActive(target_ != nullptr);
    transcendBtn.setActive(!isMax), changeTicketBtn.setActive(isMax);
    changeGoldBtnOn.setActive(isMax && !isSpent), changeGoldBtnOff->setActive(isSpent);
    if (!target_) return;

    cards::showTarget(*cardPlace_, target_, [this] { screen().SetState(SKILL_STATE::TRANSCEND); });
    screen().setMembershipBalloonVisible(!isMax && cards::hasBenefit(benefit));
    const DataManager& tables = DataManager::get();
    const USER_ITEM_SKILL& record = target_->UserItemSkill();
    const int32_t level = target_->GetTranscendLevel();
    stepInfoGo->setActive(!isSpent), maxLevelGo->setActive(isSpent);
    infoLabel->setText(isMax ? text::of("trsd_ability_change_gold_desc")
                             : text::of("transcend_step", level,
                                        level + 1 < tables.SKILLCARDT_TRANSCEND_MAX_LEVEL()
                                            ? std::to_string(level + 1)
                                            : text::of("transcend_step_max")));
    const std::string changes = text::of("Skill_Enchant_Button1", record.transcendEnchantCount,
                                         tables._skillCardTranscendConstInfo->changeGoldMaxCount);
    changeGoldBtnOn.label->setText(changes), changeGoldBtnOffLabel->setText(changes);
    changeTicketBtn.show(ticketType, inventory().GetOtherItemCount(ticketType, ticketId), ticketId);
    optionBtnLabel->setText(
        record.transcendAbilityID1 < 1
            ? text::of("GOODS_TRANSCEND_OPTION_NOT")
            : StringManager::Instance().GetSkillCardTranscendAbilityName(record.transcendAbilityID1));
  }

  // --- requests. The connection does not lock them, so the player is held here: nothing is spent twice.

  template <class Reply>
  engine::Task<std::optional<Reply>> answerTo(net::Sent request) {
    const InputHold hold;
    isTranscending_ = true;
    const engine::Subscription over([self = engine::Ref<GUISkillTranscend>(this)] {
      if (self) self->isTranscending_ = false;
    });
    co_return co_await reply<Reply>(request);
  }

  engine::Routine feed(bool offersPoints) {
    const int64_t cost = cards::feedOf(selectMaterialList).gold;
    if (cost < 1) co_return PopupManager::ShowToastID("trsd_material_not_select");
    const std::string asked = text::of("Skill_transcend_popup_desc_1");
    std::optional<bool> useMembership = false;
    if (offersPoints) {
      useMembership = co_await cards::askWithPoints(screen(), asked, {{}, benefit});
      if (!useMembership || (!*useMembership && !util::CheckWallet(gold, cost))) co_return;
    } else if (!util::CheckWallet(gold, cost) || !co_await screen().confirm(asked)) {
      co_return;
    }
    if (!target_) co_return;
    const USER_ITEM_SKILL before = target_->UserItemSkill();
    const float gaugeBefore = cards::transcendGauge(*target_);
    const auto done = co_await answerTo<P_GC_TRANSCEND_SKILLCARD>(NetworkProcess::Send_CG_TRANSCEND_SKILLCARD(
        before.seq, collection::nextBatch(selectMaterialList, &SkillCard::seq), *useMembership));
    if (!done) co_return;
    if (done->isNewAbility)
      co_return co_await showResult({before, done->userItemInfo, done->userItemMasteryInfo});
    RefreshSelect();
    gaugeValue = gaugeBefore;
    SoundManager::PlayEffect("FX_Upgrade_Success");
    spotAds().CheckSpotAds(SpotAdsCtrl::SKILLCARD_TRSD, 1);
  }

  // A ticket that is bought here is used at once.
  engine::Routine OnClick_ChangeTicketBtn() {
    const USER_ITEM_SKILL before = target_->UserItemSkill();
    const OtherItem* owned = inventory().GetOtherItem(ticketType, ticketId);
    int64_t ticket = owned && owned->value > 0 ? owned->seq : 0;
    if (ticket > 0) {
      if (!co_await screen().confirm(text::of("trsd_change_popup_desc_1"))) co_return;
    } else {
      if (!co_await screen().confirm(PopupInfo{.popupType = PopupType::SKILL_POPUP_TRANSCEND_BUY})) co_return;
      const auto bought = co_await answerTo<P_GC_TRANSCEND_SKILL_BUY_TICKET>(
          NetworkProcess::Send_CG_TRANSCEND_SKILLCARD_BUY_ITEM_OTHER());
      if (!bought) co_return;
      ticket = bought->userItemInfo.seq;
      changeTicketBtn.show(ticketType, bought->userItemInfo.value, ticketId);
    }
    const auto done = co_await answerTo<P_GC_TRANSCEND_SKILL_ABILITY_CHANGE>(
        NetworkProcess::Send_CG_TRANSCEND_SKILLCARD_ABILITY_CHANGE(before.seq, ticket));
    if (done) co_await showResult({before, done->userItemInfo, done->userItemMasteryInfo});
  }

  engine::Routine showResult(SkillTranscendResultArg result) {
    selectCardGo->setActive(false), optionEffectGo->setActive(false);
    ClearSelectedMaterials();
    screen().RefreshSkillCard(false);
    const auto popup = screen().open({.popupType = PopupType::SKILL_POPUP_TRANSCEND, .arg = result});
    co_await closed(popup);
    RefreshSelect();
    gaugeValue = targetGaugeValue;
    optionEffectGo->setActive(true);
  }

  using Part = items::Part;
  Part notSelectCardGo{this, "not_select_card"}, dropArea{this, "not_select_card/card"},
      btnGuideGo{this, "btn_guide"}, emptyGo{this, "label_empty"};
  Part selectCardGo{this, "select_card"}, cardPlace_{this, "select_card/PI_SKILL"},
      gaugeThumbGo{this, "select_card/gauge/thumb"}, stepInfoGo{this, "select_card/step_info"},
      maxLevelGo{this, "select_card/lb_maxlevel"},
      optionBtnGo{this, "select_card/transcend_option/btn_option"},
      optionEffectGo{this, "select_card/transcend_option/option_effect"},
      changeGoldBtnOff{this, "btn_transcend/btn_reinforce_off"};
  Bound<widget::ProgressBar> gaugeProgressBar{this, "select_card/gauge"};
  Bound<widget::Label> infoLabel{this, "select_card/step_info/lb_info"},
      valueLabel{this, "select_card/gauge/lb_value"},
      materialCount_{this, "select_card/step_info/lb_materials"},
      optionBtnLabel{this, "select_card/transcend_option/Label"}, emptyLabel{this, "label_empty/mark/label"},
      changeGoldBtnOffLabel{this, "btn_transcend/btn_reinforce_off/label"};
  PriceButton transcendBtn{this, "btn_transcend/btn_transcend"},
      changeGoldBtnOn{this, "btn_transcend/btn_reinforce"}, changeTicketBtn{this, "btn_transcend/btn_effect"};

  Card target_;
  cards::Cards selectMaterialList;
  float targetGaugeValue = 0, gaugeValue = 0;
  bool isTranscending_ = false;
};

const SkillPanelAt<GUISkillTranscend> registered{"GUISkillTranscend",
                                                 {"Prefab/GUI/Skill/SKILL_UI_TRANSCEND",
                                                  "Anchor/Left/pivot_skill_transcend",
                                                  {SKILL_STATE::TRANSCEND, SKILL_STATE::TRANSCEND_SELECT}}};

}  // namespace

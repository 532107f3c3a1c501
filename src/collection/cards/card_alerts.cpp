// The popups that show a card after its enchant or with its owner's name, and the choice of a card to
// transform.
#include "app/game_global.h"
#include "collection/cards/card_alert_args.h"
#include "collection/cards/card_requests.h"
#include "collection/cards/card_rules.h"
#include "core/sound_manager.h"
#include "data/records/rows_skillcard.h"
#include "items/cards/large_card.h"
#include "items/owned/development.h"
#include "items/owned/inventory.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using LargeCard = ITEM_skillcard_large_list_new;

class POPUP_complete_popup_skillcard_alert : public PopupWith<SkillEnchantResultArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { OnButton_btn_close(); }, "complete/acquire/btn_ok");
    roulette_->setActive(true);
    complete_->setActive(false);
    if (arg().skillcard) {
      card().Initialize(arg().skillcard);
      card().showEnchantAbility(false);
    }
    label_title_->setText(arg().ability_title);
    label_desc_->setText(arg().ability_desc);
    SetAbilityList();
    start(CheckPlayAnimation());
  }

 private:
  static constexpr size_t stoppingLabel = 3;

  LargeCard& card() const { return LargeCard::at(*skillcard_pivot_); }

  void SetAbilityList() {
    if (arg().skillcard) {
      const auto possible = cards::enchantAbilitiesOf(*arg().skillcard);
      for (size_t i = 0; i < roulette_labels_.size() && !possible.empty(); ++i)
        roulette_labels_[i]->setText(text::of(possible[i % possible.size()]->titleStringIndex.view()));
    }
    roulette_labels_[stoppingLabel]->setText(arg().ability_title);
    label_select_->setText(arg().ability_title);
  }

  engine::Routine CheckPlayAnimation() {
    SoundManager::PlayEffect("FX_Goods_BuildUp");
    co_await util::WaitAnimation(reel_, "rill_complete_rotation");
    SoundManager::PlayEffect("FX_Ingame_GiftGet");
    co_await util::WaitAnimation(reel_, "rill_complete_select");
    roulette_->setActive(false);
    complete_->setActive(true);
    if (!arg().skillcard) co_return;
    card().RefreshInfo(arg().user_item_skill);
    card().ShowEnchantGauge(false);  // writes the new ability
  }

  void OnButton_btn_close() {
    if (const auto refresh = _PopupInfo.okAction) refresh();
    if (complete_->active()) Close(PopupInfo::EVENT_TYPE::OK);
  }

  items::Part skillcard_pivot_{this, "skillcard_pivot"}, roulette_{this, "ability_acquire"},
      complete_{this, "complete"}, reel_{this, "ability_acquire/slotmachien/rill"};
  Bound<widget::Label> label_title_{this, "complete/acquire/enchant/title"},
      label_desc_{this, "complete/acquire/enchant/desc"},
      label_select_{this, "ability_acquire/slotmachien/rill/select/select_Label"};
  BoundList<widget::Label> roulette_labels_{this, "ability_acquire/slotmachien/rill/strip/label_{1..8}"};
};

class POPUP_complete_popup_skillcard_ranker_name : public PopupWith<SkillEditionResultArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Accept(); });
    items::onTap(*background_, *this, [this] { Accept(); });
    if (const auto card = SkillCard::Create(arg().userItemSkill, global().OwnerInfo.accountSeq))
      LargeCard::at(*place_).Initialize(card);
    SoundManager::PlayEffect("FX_Ingame_GiftGet");
  }

 private:
  items::Part place_{this, "skillcard/skillcard_pivot/PI_SKILL"}, background_{this, "background"};
};

struct Candidate : ListRow<std::shared_ptr<SkillCard>> {
  items::Part place{this, "card"}, frame{this, "card_select_frame"};

  void Show(const std::shared_ptr<SkillCard>& card) override {
    LargeCard& face = LargeCard::at(*place);
    face.IsOnlyCardInfo = true;
    face.Initialize(SkillCard::Create(card->UserItemSkill()));
    face._icon().IgnoreClick = true;
    items::setTouchable(face.object(), false);  // the row takes the tap, and scrolls
  }
};

class POPUP_complete_popup_select_skillcard : public PopupWith<SelectSkillCardArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { leave(); });
    items::onTap(*ok_, *this, [this] { start(OnConfirm()); });
    candidates_.decorate = [this](Candidate& row) {
      row.frame->setActive(row.item()->seq() == skillCardSeq_);
    };
    candidates_.tapped = [this](const auto& card) {
      skillCardSeq_ = card->seq();
      candidates_.refresh();
    };
    std::erase(arg().SkillCardList, nullptr);
    candidates_.set(arg().SkillCardList);
  }

 private:
  engine::Routine OnConfirm() {
    if (skillCardSeq_ == -1) co_return PopupManager::ShowToastID("select_skill_craft_asura_alert_desc");
    const std::array chosen{inventory().GetSkillCard(skillCardSeq_)};
    if (!co_await confirm(PopupInfo{
            .popupType = PopupType::OKCANCEL,
            .message = util::askToGiveUp(text::of("craft_asura_check_pop_desc"),
                                         anyImproved(chosen, &SkillCard::UserItemSkill), "improved_itself"),
            .alwaysOnTop = true}))
      co_return;
    NetworkProcess::Send_CG_REWARD_TRANSFORM_SKILL(arg().ScheduleId, skillCardSeq_);
    leave();
  }

  void leave() {
    if (const auto closing = arg().CloseAction; closing && _PopupInfo.isWanted()) closing();
    Close();
  }

  Rows<Candidate> candidates_{this, "ScrollView", "row"};
  items::Part ok_{this, "btn_ok"};
  int64_t skillCardSeq_ = -1;
};

const Popup<POPUP_complete_popup_skillcard_alert> enchanted{"POPUP_complete_popup_skillcard_alert"};
const Popup<POPUP_complete_popup_skillcard_ranker_name> named{"POPUP_complete_popup_skillcard_ranker_name"};
const Popup<POPUP_complete_popup_select_skillcard> choice{"POPUP_complete_popup_select_skillcard"};

}  // namespace

#include "collection/cards/transcend_popups.h"

#include "app/game_global.h"
#include "collection/cards/pass_level_arg.h"
#include "collection/cards/transcend_rules.h"
#include "collection/cards/upgrade_parts.h"
#include "collection/cards/upgrade_requests.h"
#include "collection/shared/price_button.h"
#include "commerce/offers/smart_popup_store.h"
#include "core/probability.h"
#include "core/sound_manager.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/temp_save_model.h"
#include "items/wallet_checks.h"
#include "net/messages/season_pass.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/replies.h"
#include "ui/wait_lock.h"

using cards::TranscendAbility;

namespace {

std::string nameOf(const TranscendAbility& ability) {
  return strings().GetSkillCardTranscendAbilityName(ability.id);
}
std::string descriptionOf(const TranscendAbility& ability) {
  return strings().GetSkillCardTranscendAbilityDesc(ability.id);
}

// --- what the next step may bring

struct SKILL_POPUP_TRANSCEND_OPTION_LIST : ListRow<const TranscendAbility*> {
  void Show(const TranscendAbility* const& ability) override {
    const auto* kind = data::firstWhere(tables()._skillCardTranscendAbilityStringInfoList,
                                        [&](const auto& row) { return row.transcendType == ability->type; });
    titleLabel->setText(nameOf(*ability));
    descLabel->setText(kind ? strings().GetTranscendActiveCondition(ability->activeCondition) +
                                  text::of(kind->abilityDesc.view())
                            : "");
  }
  Bound<widget::Label> titleLabel{this, "label_title"}, descLabel{this, "label_desc"},
      probability{this, "probability/label_probability"};
};

class POPUP_skill_popup_transcend_option : public PopupWith<cards::Card> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    if (!arg()) return;
    const SkillCard& card = *arg();
    titleLabel_->setText(
        text::of("Trsd_ability_popup_title", text::of(card.skillCardInfo()->nameStrID.view())));
    const TranscendAbility* own = TranscendAbility::of(card.UserItemSkill().transcendAbilityID1);
    std::string description = own ? descriptionOf(*own) : text::of("GOODS_TRANSCEND_OPTION_NOT");
    std::erase(description, '\n');
    curTranscendNameLabel_->setText(own ? nameOf(*own) : "");
    curTranscendDescLabel_->setText(description);

    auto options = cards::nextAbilitiesOf(card);
    double probMax = 0;
    for (const TranscendAbility* option : options) probMax += option->prob;
    optionList_.decorate = [probMax](SKILL_POPUP_TRANSCEND_OPTION_LIST& row) {
      row.probability->setText(probMax > 0 ? util::GetProbValue(row.item()->prob / probMax) : "");
    };
    optionList_.set(std::move(options));
  }

 private:
  Bound<widget::Label> titleLabel_{this, "Anchor/title/label"},
      curTranscendNameLabel_{this, "current_option/lb_title"},
      curTranscendDescLabel_{this, "current_option/lb_desc"};
  Rows<SKILL_POPUP_TRANSCEND_OPTION_LIST> optionList_{this, "total_option/ScrollView",
                                                      "Prefab/GUI/Skill/SKILL_POPUP_TRANSCEND_OPTION_LIST"};
};

struct POPUP_skill_popup_transcend_guide : POPUP_Base {
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
  }
};

// --- the result

// Changes the card at the moment when a flash hides it. The clips that open the popup call this.
struct POPUP_skill_popup_transcend_Event : engine::Component {
  std::function<void()> OnChangeSkillCard;
  void ChangeSkillCard() {
    if (const auto change = std::exchange(OnChangeSkillCard, {})) change();
  }
};

struct AbilityBox {
  AbilityBox(engine::Component* owner, const std::string& path)
      : name(owner, path + "/lb_name"), info(owner, path + "/lb_info"), special(owner, path + "/special") {}

  void show(const TranscendAbility* ability) const {
    name->setText(ability ? nameOf(*ability) : "");
    info->setText(ability ? descriptionOf(*ability) : "");
    special->setActive(ability && ability->rareGrade > 0);
  }

  Bound<widget::Label> name, info;
  items::Part special;
};

class POPUP_skill_popup_transcend : public PopupWith<SkillTranscendResultArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    selectSkillCard_ = SkillCard::Create(arg().preUserItemSkill, global().OwnerInfo.accountSeq);
    if (!selectSkillCard_) return InitBack({}, "touch");
    InitBack([this] { isTouched_ = true; }, "touch");
    cards::showTarget(*cardPlace_, selectSkillCard_).SetColliderEnable(false);
    items::onTap(*step2BtnOkGo_, *this, [this] { start(OnClick_Step2Ok()); });
    for (const int32_t side : {keep, take})
      items::onTap(*sides_[side], *this, [this, side] { choose(slotType_ == side ? none : side); });
    start(present());
  }

 private:
  static constexpr int32_t none = -1, keep = 0, take = 1;

  ITEM_skillcard_large_list_new& selectedCard() const {
    return ITEM_skillcard_large_list_new::at(*cardPlace_);
  }

  engine::Routine present() {
    const bool isFinal = arg().isPending || selectSkillCard_->IsMaxTranscendLevel();
    auto& flash = object().getOrAdd<POPUP_skill_popup_transcend_Event>();
    flash.OnChangeSkillCard = [this, isFinal] { showNewCard(isFinal); };
    Refresh();
    RefreshMasteryFragment();
    if (!arg().isPending) SoundManager::PlayEffect("FX_Goods_BuildUp");
    co_await util::WaitAnimation(object(), isFinal ? "skill_transend_in_final" : "skill_transend_in");
    flash.ChangeSkillCard();  // does nothing if the clip has called it
    isTouched_ = isFinal;
    co_await engine::until([this] { return isTouched_; });
    const bool isFirst = !isFinal && selectSkillCard_->GetTranscendLevel() == 1;
    if (isFirst) InitBack([this] { finish(true); }, "transcend_option_step1/btn_ok");
    object().get<engine::ClipPlayer>()->play(isFirst ? "skill_transend_step_1" : "skill_transend_step_2");
  }

  void showNewCard(bool isFinal) {
    const USER_ITEM_SKILL& now = arg().curUserItemSkill;
    auto& view = selectedCard();
    view.RefreshInfo(now);
    Refresh();
    if (arg().isPending) return;
    const int32_t level = selectSkillCard_->GetTranscendLevel();
    const bool isFirst = !isFinal && level == 1;
    if (isFirst) {
      view.PlayAnimation_TranscendLevel1();
    } else if (!isFinal) {
      view.SetTranscendLevelLabel(items::transcendBadge(level - 1));
      view.object().inChildren<ITEM_skillcard_large_list_Event>(true)->OnChangeTranscendLevel =
          [&view, level] { view.SetTranscendLevelLabel(items::transcendBadge(level)); };
      view.PlayAnimation_TranscendLevel2To30Ani();
    }
    const auto* drawn = TranscendAbility::of(isFirst ? now.transcendAbilityID1 : now.transcendAbilityIDTemp);
    if (!drawn) return;
    const GlobalSo& settings = util::LoadSo<GlobalSo>();
    const bool isRare = drawn->rareGrade > 0;
    SoundManager::PlayEffect(isRare ? settings.FX_trsd_ability_get_rare
                                    : settings.FX_trsd_ability_get_normal);
    effTranscendSpecialGo_->setActive(isRare);
  }

  void Refresh() {
    const int32_t level = selectSkillCard_->GetTranscendLevel(true);
    titleLabel_->setText(selectSkillCard_->IsMaxTranscendLevel() ? text::of("transcend_success_step_max")
                                                                 : text::of("transcend_success_step", level));
    abilityCurrentProbLabel_->setText(std::to_string(level - 1) + "%");
    abilityNextProbLabel_->setText(std::to_string(level) + "%");
    const auto* own = TranscendAbility::of(selectSkillCard_->UserItemSkill().transcendAbilityID1);
    const auto* drawn = TranscendAbility::of(selectSkillCard_->UserItemSkill().transcendAbilityIDTemp);
    first_.show(own);
    left_.show(own);
    right_.show(drawn);
    choose(proposalOf(own, drawn));
  }

  // Proposes the stronger of two abilities of the same type: the one with the higher id.
  static int32_t proposalOf(const TranscendAbility* own, const TranscendAbility* drawn) {
    if (!own || !drawn || own->type != drawn->type) return none;
    return drawn->id < own->id ? keep : take;
  }

  void RefreshMasteryFragment() {
    const USER_ITEM_OTHER& item = arg().userMasteryOtherItem;
    fragments_ = item.seq > 0 ? tempSaveModel().GetChangedItemTakeMasteryFragmentCount(item) : 0;
    for (const auto& label : fragmentLabels_) {
      label->object().parent()->setActive(fragments_ > 0);
      label->setText(text::of("mastery_Skill_trans_result", fragments_));
    }
  }

  void choose(int32_t side) {
    slotType_ = side;
    for (const int32_t each : {keep, take}) TabButton(sides_[each].get()).SetOn(each == side);
    btnDisableGo_->setActive(side == none);
  }

  engine::Routine OnClick_Step2Ok() {
    if (slotType_ == none) co_return PopupManager::ShowToastID("trsd_ability_select_notice");
    const InputHold hold;
    const WaitLock sign;
    const auto chosen = co_await reply<P_GC_TRANSCEND_SKILL_ABILITY_SELECT>(
        NetworkProcess::Send_CG_TRANSCEND_SKILLCARD_ABILITY_SELECT(selectSkillCard_->seq(), slotType_));
    if (!chosen) co_return;
    selectedCard().RefreshInfo(chosen->userItemInfo);
    finish(!cards::IsMaxChangeGold(*selectSkillCard_));
  }

  void finish(bool mayOffer) {
    if (!isOpen()) return;
    if (const auto refresh = arg().OnRefresh; refresh && _PopupInfo.isWanted()) refresh();
    if (mayOffer) smartPopupStore().OnTranscendSkillCard(selectedCard()._skillCard()->UserItemSkill());
    if (fragments_ > 0) PopupManager::ShowToast(text::of("mastery_skill_alert_result", fragments_));
    Close();
  }

  using Part = items::Part;
  Part cardPlace_{this, "skillcard/skillcard_pivot/PI_SKILL"},
      effTranscendSpecialGo_{this, "skillcard/eff_transcend_special"};
  Bound<widget::Label> titleLabel_{this, "title/lb_title"},
      abilityCurrentProbLabel_{this, "ablity_info/info/lb_current"},
      abilityNextProbLabel_{this, "ablity_info/info/lb_naxt"};
  AbilityBox first_{this, "transcend_option_step1/option_info"}, left_{this, "transcend_option_step2/left"},
      right_{this, "transcend_option_step2/right"};
  BoundList<engine::Object> sides_{this, "transcend_option_step2/{left,right}/btn_select"};
  BoundList<widget::Label> fragmentLabels_{this, "transcend_option_step{1..2}/reward_fragments/text"};
  Part step1BtnOkGo_{this, "transcend_option_step1/btn_ok"},
      step2BtnOkGo_{this, "transcend_option_step2/btn_ok"},
      btnDisableGo_{this, "transcend_option_step2/btn_ok/disble"};

  cards::Card selectSkillCard_;  // a copy, which changes in the flash
  int32_t slotType_ = none;
  int64_t fragments_ = 0;
  bool isTouched_ = false;
};

// --- asking for a price: that of a ticket, or with a PassLevelArg that of a level of the season pass

class POPUP_skill_popup_transcend_buy : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void RefreshByGUIDuelistPass(const PassLevelArg& level);

  PriceButton ok_{this, "Anchor/btn_ok"};
  Bound<widget::Label> descLabel_{this, "Anchor/label"};
  items::Part ticket_{this, "Anchor/ticket"};
};

const Popup<POPUP_skill_popup_transcend> result{"POPUP_skill_popup_transcend"};
const Popup<POPUP_skill_popup_transcend_option> options{"POPUP_skill_popup_transcend_option"};
const Popup<POPUP_skill_popup_transcend_guide> guide{"POPUP_skill_popup_transcend_guide"};
const Popup<POPUP_skill_popup_transcend_buy> purchase{"POPUP_skill_popup_transcend_buy"};
const engine::ComponentClass<POPUP_skill_popup_transcend_Event> events{
    "POPUP_skill_popup_transcend_Event",
    {{"ChangeSkillCard", &POPUP_skill_popup_transcend_Event::ChangeSkillCard}}};

void POPUP_skill_popup_transcend_buy::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack({}, "Anchor/btn_cancel");
  if (const auto* level = std::any_cast<PassLevelArg>(&_PopupInfo.arg))
    return RefreshByGUIDuelistPass(*level);
  const auto* ticket = data::firstWhere(tables()._skillCardTranscendTicketInfoList,
                                        [](const auto& row) { return row.id == cards::transcendTicket; });
  ok_.dim(!ticket);
  if (!ticket) return ok_.amount->setText("-1");
  const ITEM_BASE price = ticket->requestItemInfo;
  ok_.show(price.itemType, price.itemValue, price.itemInfoID);
  ok_.onTap([this, price] {
    if (isOpen() && util::CheckWallet(price.itemType, price.itemValue)) Accept();
  });
}

void POPUP_skill_popup_transcend_buy::RefreshByGUIDuelistPass(const PassLevelArg& level) {
  ticket_->setActive(false);
  descLabel_->object().setPosition({0, 45, 0});  // centres it, because the ticket above it is hidden
  descLabel_->setText(level.desc);
  ok_.label->setText(text::of(level.okBtnStringKey));
  ok_.show(level.itemType, level.price, level.iteminfoID);
  ok_.dim(false);
  ok_.onTap([this, itemType = level.itemType, price = level.price] {
    if (!isOpen() || !util::CheckWallet(itemType, price)) return;
    net::send(P_CG_LEVELUP_DUELIST());
    Close();
  });
}

}  // namespace

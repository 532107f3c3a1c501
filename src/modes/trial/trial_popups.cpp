// The choice of a buff before each match of a trial, and what trials are about.
#include "app/game_global.h"
#include "core/mlog.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "modes/trial/trial_state.h"
#include "net/messages/matching.h"
#include "net/messages/trial.h"
#include "text/string_manager.h"
#include "text/token_texts.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/near_match.h"
#include "ui/replies.h"
#include "ui/wait_lock.h"
#include "widgets/toggle.h"

namespace {

std::string describe(int32_t buffId) {
  const TRIAL_BUFF_DATA* buff = tables().TrialBuffData.find(buffId);
  if (!buff) return {};
  const auto& [type, values] = buff->abilityData;
  if (buff->category == TRIAL_BUFF_CATEGORY::TRIAL_BUFF_ABILITY)
    return text::of("start_with_ability", strings().GetAbilityName(type)) +
           (values[0] > 0 ? text::format(" +{0}%", values[0]) : "");
  if (buff->category == TRIAL_BUFF_CATEGORY::TRIAL_BUFF_STAT)
    return text::of("leap_buff_" + std::to_string(type), values[0], values[1], values[2]);
  const ITEM_SKILLCARD* card = tables()._itemSkillCardMap.find(type);
  return card ? util::GetMegaphoneDesc(text::of("start_with_skill"), Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD,
                                       card->id, card->level)
              : "";
}

struct StageBuff {
  int32_t stage, buffId, playableStage;
};

class ITEM_Trial_Buff_List : public ListRow<StageBuff> {
 public:
  void Show(const StageBuff& item) override {
    lblLevel_->setText(text::format("Lv.{0}", item.stage));
    lblDesc_->setText(describe(item.buffId));
    goOff_->setActive(item.playableStage < item.stage);
    goSelect_->setActive(item.playableStage == item.stage);
  }

 private:
  Bound<widget::Label> lblLevel_{this, "Label_lv_desc"}, lblDesc_{this, "Label_buff_desc"};
  items::Part goSelect_{this, "buff_info/focus"}, goOff_{this, "buff_info/off"};
};
const TemplateClass<ITEM_Trial_Buff_List> row{"ITEM_Trial_Buff_List", "ITEM_TRIAL_BUFF_LIST"};

class POPUP_trial_buff_select_popup : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void showOffers();
  void OnToggleBuffSlot(int32_t slotIdx);
  engine::Routine OnButton_btn_apply();

  BoundList<widget::Toggle> tgBuff_{this, "main/info/buff_list/buff{1..3}/bg"};
  BoundList<widget::Sprite> spBuffIcon_{this, "main/info/buff_list/buff{1..3}/icon_buff"};
  BoundList<widget::Label> effects_{this, "main/info/buff_list/buff{1..3}/effect"};
  Bound<widget::Button> apply_{this, "main/btn_apply"};
  Rows<ITEM_Trial_Buff_List> applyBuffs_{this, "main/info/group_detailinfo/ScrollView",
                                         "Prefab/GUI/Trial/ITEM_TRIAL_BUFF_LIST"};
  int32_t selectBuffSlot_ = -1;
};
using BuffSelect = POPUP_trial_buff_select_popup;
const Popup<BuffSelect> registered{"POPUP_trial_buff_select_popup"};

void BuffSelect::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); }, "main/btn_close");
  apply_->clicked.set(
      [this] { unlessMatchHasComeNear(*this, [this] { start(OnButton_btn_apply(), "apply"); }); }, this);
  for (int32_t slot = 0; slot < int32_t(tgBuff_.size()); ++slot)
    tgBuff_[slot]->changed.set([this, slot] { OnToggleBuffSlot(slot); }, this);
  showOffers();
  tgBuff_[0]->setValue(true);
  OnToggleBuffSlot(0);
  on<P_GC_USER_TRIAL_INFO>(*this, [this](const P_GC_USER_TRIAL_INFO&) {  // another season has begun
    showOffers();
    OnToggleBuffSlot(selectBuffSlot_);
  });
}

void BuffSelect::showOffers() {
  for (int32_t slot = 0; slot < int32_t(tgBuff_.size()); ++slot) {
    const int32_t buff = trials::progress()._selectBuffs[slot];
    spBuffIcon_[slot]->setName(tables().GetTrialBuffIconName(buff, true));
    effects_[slot]->setText(describe(buff));
  }
}

// The present stage stands on top, and describes the offer that is chosen.
void BuffSelect::OnToggleBuffSlot(int32_t slotIdx) {
  if (!tgBuff_[slotIdx]->value()) return;
  MLog::Log(text::format("OnToggleBuffSlot {0}", slotIdx));
  selectBuffSlot_ = slotIdx;
  const USER_TRIAL_INFO& progress = trials::progress();
  const int32_t playable = trials::playableLevel();
  std::vector<StageBuff> stages;
  for (int32_t stage = std::min<int32_t>(playable, std::ssize(progress._rewardBuffList)); stage > 0; --stage)
    stages.push_back(
        {stage, stage == playable ? progress._selectBuffs[slotIdx] : progress._rewardBuffList[stage - 1],
         playable});
  applyBuffs_.set(std::move(stages));
}

// The popup stays until the server forms the match.
engine::Routine BuffSelect::OnButton_btn_apply() {
  if (selectBuffSlot_ < 0) co_return PopupManager::ShowToastID("select_trial_buff");
  global().chooseMatch(Define::PLAY_TYPE::PLAY_TYPE_AI_2);
  const WaitLock sign;
  co_await reply<P_GC_AUTO_MATCH>(NetworkProcess::Send_CG_TRIAL_MATCH(selectBuffSlot_));
}

struct POPUP_trial_guide : POPUP_GuideBase {};
const Popup<POPUP_trial_guide> guide{"POPUP_trial_guide"};

}  // namespace

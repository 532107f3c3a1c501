// What a note gives, how far it is, and the claim of its reward; and the two pages that explain research.
#include "data/records/define.h"
#include "items/icons/alltype_icon.h"
#include "items/info/item_places.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "tuning/research/popup_args.h"
#include "tuning/research/research_requests.h"
#include "ui/guide_popup.h"
#include "ui/template_class.h"
#include "widgets/progress_bar.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

ITEM_alltype_icon& iconAt(const Part& place) {
  ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*place);
  icon.UseClick = false;
  return icon;
}

// --- what it gives

class POPUP_common_popup_research_item_info : public PopupWith<research::NoteInfoArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack({}, "main/btn_close");
    const RESEARCH_NOTE* note = arg()._researchContent._info;
    if (!note) return;
    arrow_->setActive(false);
    if (arg()._isCompleteReward && note->m_note_type == Define::NOTE_TYPE::GUILD)
      showGuildReward();
    else if (arg()._isCompleteReward)
      showReward(arg()._chapterReward);
    else if (!research::hasAbility(*note))
      showReward(note->m_reward_item);
    else
      showAbility(*note);
    iconAt(icon_).OffBtnView();
    showGauge(*note);
  }

 private:
  void showGuildReward() {
    iconAt(icon_).Initialize(research::guildPointPicture);
    lblDesc_->setText(text::of(arg()._chapterReward.messageIndex.view()));
    name_->setText(research::guildRewardText(arg()._chapterReward));
  }

  void showReward(const REWARD_ITEM_INFO& reward) {
    iconAt(icon_).Initialize(reward);
    const auto place = GetItemPlaceInfo(reward.reward_ItemType, reward.reward_iteminfoID);
    lblDesc_->setText(place ? place->_itemGetPlaceInfoDesc : "");
    name_->setText(strings().GetItemCountString(reward, false));
  }

  void showAbility(const RESEARCH_NOTE& note) {
    research::showStrengthened(iconAt(icon_), note);
    lblDesc_->setText(research::abilityText(note));
    arrow_->setActive(true);
    name_->object().setActive(note.m_idx != 1);
    name_->setText(text::of(note.m_title.view()));
  }

  void showGauge(const RESEARCH_NOTE& note) {
    const auto [value, most] = arg()._isCompleteReward
                                   ? arg()._chapterProgressValue
                                   : std::array{arg()._researchContent.gauge(), note.m_max_gauge};
    lblCurrent_->setText(text::format("{0}/{1}", value, most));
    pbCurrent_->setValue(most > 0 ? static_cast<float>(value) / static_cast<float>(most) : 0);
    goEffCurrentBar_->setActive(value > 0 && value < most);
  }

  Part icon_{this, "main/left/common_pivot/ico/ITEM_ALLTYPE_ICON"},
      arrow_{this, "main/left/common_pivot/ico_arrow"},
      goEffCurrentBar_{this, "main/right/gage/gage_bar/eff_reward_graph"};
  Label name_{this, "main/left/common_pivot/lb_name"}, lblDesc_{this, "main/right/info/lb_info"},
      lblCurrent_{this, "main/right/gage/count"};
  Bound<widget::ProgressBar> pbCurrent_{this, "main/right/gage/gage_bar"};
};
const Popup<POPUP_common_popup_research_item_info> info{"POPUP_common_popup_research_item_info"};

// --- the claim

class POPUP_popup_research_reward_alert : public PopupWith<research::RewardArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(&POPUP_popup_research_reward_alert::OnButton_btn_ok, "btn_ok");
    const bool isSold = arg().sold.has_value();
    goSellConfirm_->setActive(isSold);
    goRewardComplete_->setActive(!isSold);
    if (isSold) {
      showReward(*arg().sold);
    } else if (arg()._arg) {
      showClaim(*arg()._arg);
    }
  }

 private:
  void showClaim(const RESEARCH_NOTE& note) {
    const bool isAbility = research::hasAbility(note), isHead = note.m_idx == 0;
    goReward_->setActive(!isAbility);
    goBuff_->setActive(isAbility);
    if (isAbility) {
      buffName_->setText(research::nameOf(note.m_chapter_id));
      notice_->setText(text::of("get_note_ability_guide"));
    } else if (isHead && note.m_note_type == Define::NOTE_TYPE::GUILD) {
      amount_->setText(research::guildRewardText(note.m_chapter_reward));
      iconAt(icon_).Initialize(research::guildPointPicture);
      notice_->setText(text::of("guild_ch_reward_alert_desc"));
    } else {
      showReward(isHead ? note.m_chapter_reward : note.m_reward_item);
    }
  }

  void showReward(const REWARD_ITEM_INFO& reward) {
    goReward_->setActive(true);
    goBuff_->setActive(false);
    amount_->setText(strings().GetItemCountString(reward, false));
    iconAt(icon_).Initialize(reward);
    iconAt(icon_).OffBtnView();
  }

  void OnButton_btn_ok() {
    if (!isOpen()) return;
    if (!arg().sold && arg()._arg)
      NetworkProcess::Send_CG_GET_REWARD_RESEARCH(arg()._arg->m_chapter_id, arg()._arg->m_idx);
    Close();
  }

  Part goReward_{this, "reward"}, icon_{this, "reward/icon/ITEM_ALLTYPE_ICON"}, goBuff_{this, "buff"},
      goRewardComplete_{this, "complete_reward/text_complete"},
      goSellConfirm_{this, "complete_reward/text_sell"};
  Label amount_{this, "reward/Label_reward"}, buffName_{this, "buff/name"},
      notice_{this, "complete_reward/text_notice"};
};
const Popup<POPUP_popup_research_reward_alert> alert{"POPUP_popup_research_reward_alert"};

// --- how it works

struct POPUP_common_popup_research_guide : POPUP_GuideBase {};
const Popup<POPUP_common_popup_research_guide> guide{"POPUP_common_popup_research_guide"};

struct POPUP_common_popup_research_guild_guide : POPUP_GuideBase {};
const Popup<POPUP_common_popup_research_guild_guide> guildGuide{"POPUP_common_popup_research_guild_guide"};

}  // namespace

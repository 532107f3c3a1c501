// The chosen chapter: its seven notes, its reward and the stock of capsules.
#include "data/records/define.h"
#include "data/records/research_chapter.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/research_holdings.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "tuning/research/gui_research.h"
#include "tuning/research/popup_args.h"
#include "ui/popup_types.h"
#include "ui/presentation.h"

using ITEM = Define::ITEM_TYPE;

namespace {

std::string countText(const REWARD_ITEM_INFO& reward) {
  return strings().GetCountStringFromItemType(reward.reward_ItemType, reward.reward_iteminfo_value);
}

std::string guildTimeText(int64_t left) {
  return text::of("guild_lab_ch_clear_time") + " " +
         text::of("HOTDEAL_TIME", strings().TimeToStr(left, true));
}

}  // namespace

// --- a note

bool ResearchItem::shows(int32_t chapterId, int32_t index) const {
  return note_ && note_->m_chapter_id == chapterId && note_->m_idx == index;
}

void ResearchItem::hideEffects() { items::hide(goEffRandom_, goEffHit_, goEffFull_); }

void ResearchItem::show(const research::ResearchContent& content) {
  hideEffects();
  const int32_t gauge = content.gauge(), most = content._info->m_max_gauge;
  if (note_ == content._info && gauge > preValue_) goEffHit_->setActive(true);
  note_ = content._info;
  preValue_ = gauge;
  showPrize();
  useCapsule_->setText(text::format("{0}/{1}", gauge, most));
  useCapsuleGauge_->setFillAmount(most > 0 ? static_cast<float>(gauge) / static_cast<float>(most) : 0);
  goClear_->setActive(content.isClaimed());
  if (content.isFull()) setFull();
}

void ResearchItem::showPrize() {
  const bool isAbility = research::hasAbility(*note_);
  goArrow_->setActive(isAbility);
  num_->setText(isAbility ? "" : countText(note_->m_reward_item));
  ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*icon_);
  if (isAbility)
    research::showStrengthened(icon, *note_);
  else
    icon.Initialize(note_->m_reward_item);
  icon.SetCountText("");
  icon.OffBtnView();
  icon.SetOnClick([this] {
    if (tapped) tapped();
  });
  items::onTap(*touch_, *this, [this] {
    if (tapped) tapped();
  });
}

// --- the chapter

engine::Routine GUIresearch::CoSetChapterContents(research::ChapterPtr chapter, bool isAnimated) {
  if (isAnimated) co_await playHeld(object(), "RESEARCH_UI_ROOT_change");
  isReqGuildChapterReward_ = false;
  goChapterLock_->setActive(chapter->_isLock);
  fillNotes(*chapter);
  fillReward(*chapter);
  fillCapsules(*chapter);
  isEnableUseCapsule_ = true;
}

void GUIresearch::fillNotes(const research::ResearchChapter& chapter) {
  size_t slot = 0;
  for (const research::ResearchContent& one : chapter._listChapterContent) {
    if (one._index == 0 || slot == itemReward_.size()) continue;
    ResearchItem& note = *itemReward_[slot++];
    note.object().setActive(true);
    note.show(one);
    note.tapped = [this, one] { OnButton_btn_item(one); };
  }
  while (slot < itemReward_.size()) itemReward_[slot++]->object().setActive(false);
}

void GUIresearch::fillReward(const research::ResearchChapter& chapter) {
  const REWARD_ITEM_INFO& reward = chapter._info->m_chapter_reward;
  const bool isGuild = research::isGuildChapter(chapter._chapterId);
  ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*rewardIcon_);
  if (isGuild)
    icon.Initialize(research::guildPointPicture);
  else
    icon.Initialize(reward);
  icon.UseClick = false;
  icon.SetCountText("");
  icon.OffBtnView();
  const auto held = std::make_shared<research::ResearchChapter>(chapter);
  icon.SetOnClick([this, held] { OnButton_btn_chapter_reward(*held); });
  items::onTap(*rewardTouch_, *this, [this, held] { OnButton_btn_chapter_reward(*held); });
  rewardCount_->setText(isGuild ? research::guildRewardText(reward) : countText(reward));
  rewardStamp_->setActive(chapter.head() && chapter.head()->isClaimed());
  fillRewardGauge(chapter);
  showGuildTime(isGuild);
}

void GUIresearch::fillRewardGauge(const research::ResearchChapter& chapter) {
  const int32_t claimed = chapter.claimed();
  const bool isFull = chapter._isComplete || claimed == notesOfChapter;
  pbRewardProcess_->setValue(isFull ? 1 : static_cast<float>(claimed) / notesOfChapter);
  rewardHit_->setActive(false);
  rewardFull_->setActive(isFull);
  rewardHint_->setText(text::of(chapter._isComplete ? "research_reward_taken"
                                : isFull            ? "research_reward_ready"
                                                    : "research_reward_hint"));
}

// How long the guild's research still runs.
void GUIresearch::showGuildTime(bool isGuild) {
  remainTime_->setActive(isGuild);
  remain_.stop();
  if (isGuild)
    remain_.until(tables().GetEndTime(Define::ENDTIME_TYPE::RESEARCH_GUILD), guildTimeText,
                  [this] { remainTime_->setActive(false); });
}

void GUIresearch::CapsuleButton::setCovered(bool isCovered) const {
  cover->setActive(isCovered);
  items::setTouchable(*button, !isCovered);
}

void GUIresearch::fillCapsules(const research::ResearchChapter& chapter) {
  txChapterCapsule_->setPath(
      StringManager::GetTextureNameFromItemType(ITEM::ITEM_TYPE_CAPSULE, chapter._chapterId));
  showStock(chapter._chapterId);
  const bool isCovered = chapter._isLock || chapter._isComplete || chapter.full() >= notesOfChapter;
  for (const CapsuleButton* one : {&goChapterCapsule_, &goCommonCapsule_, &goGuildCapsule_})
    one->setCovered(isCovered);
}

void GUIresearch::showStock(int32_t chapterId) {
  const std::string own = std::to_string(researchHoldings().GetResearchCapsuleCount(chapterId));
  goChapterCapsule_.count->setText(own);
  goGuildCapsule_.count->setText(own);
  goCommonCapsule_.count->setText(
      std::to_string(researchHoldings().GetResearchCapsuleCount(Define::RESEARCH_COMMON_CAPSULE)));
}

void GUIresearch::OnButton_btn_item(const research::ResearchContent& content) {
  isReqGuildChapterReward_ = false;
  if (content.isFull() && !content.isClaimed())
    open({.popupType = PopupType::RESEARCH_ITEM_REWARD, .arg = research::RewardArg{content._info}});
  else
    open({.popupType = PopupType::RESEARCH_ITEM_INFO,
          .arg = research::NoteInfoArg{._researchContent = content}});
}

void GUIresearch::OnButton_btn_chapter_reward(const research::ResearchChapter& chapter) {
  const research::ResearchContent* head = chapter.head();
  if (!head) return;
  const int32_t claimed = chapter.claimed();
  if (claimed >= notesOfChapter && !head->isClaimed()) {
    isReqGuildChapterReward_ = research::isGuildChapter(chapter._chapterId);
    open({.popupType = PopupType::RESEARCH_ITEM_REWARD, .arg = research::RewardArg{head->_info}});
  } else {
    open({.popupType = PopupType::RESEARCH_ITEM_INFO,
          .arg =
              research::NoteInfoArg{*head, true, head->_info->m_chapter_reward, {claimed, notesOfChapter}}});
  }
}

/*
 * Draws the pieces of a mastery board: a node, the reward bar and a row of the chapter list. They
 * hold no game state of their own; the panel hands them values, though a chapter row also looks up
 * the player's board and fragments itself. Bar lengths and reward positions share one scale, the
 * part of all nodes that is lit.
 */
#include "collection/mastery/board_widgets.h"

#include "text/text_of.h"
#include "ui/tabs.h"
#include "ui/template_class.h"
#include "widgets/progress_bar.h"

namespace {

const TemplateClass<MasteryNode> node{"MasteryNode", "MASTERY_UI_SLOT_SMALL"};
const engine::ComponentClass<MasteryRewardProgress> progress{"MasteryRewardProgress"};
const TemplateClass<ITEM_goods_mastery_list> chapter{"ITEM_goods_mastery_list", "MASTERY_LIST_ITEM"};

float partOfBoard(int32_t nodes) { return static_cast<float>(nodes) / USER_MASTERY_INFO::nodeCount; }

}  // namespace

void mastery::replay(engine::Object& effect) {
  // Switched off first, since activating an object that is already active would not start the
  // effect again.
  effect.setActive(false);
  effect.setActive(true);
}

void MasteryNode::show(engine::Object& effect, bool isVisible) {
  if (isVisible)
    mastery::replay(effect);
  else
    effect.setActive(false);
}

void MasteryNode::setOn(bool isOn) {
  on_->setActive(isOn);
  off_->setActive(!isOn);
  fxSelectable_->setActive(isOn);
  lblRewardProbOn_->object().setActive(isOn);
  lblRewardProbOff_->object().setActive(!isOn);
  // The picture is optional in the template, so a node may have none to grey out.
  if (icon_) icon_->setGrey(!isOn);
}

void MasteryNode::SetProb(float prob, std::string_view suffix) {
  const std::string value = text::format("{0}{1}", prob, suffix);
  lblRewardProbOn_->setText(value);
  lblRewardProbOff_->setText(value);
}

void MasteryNode::setVisibleProb(bool isVisible) {
  rewardProb_->setActive(isVisible);
  rewardBgBlack_->setActive(isVisible);
}

void MasteryRewardProgress::show(const mastery::Rewards& rewards, int32_t litNodes) {
  progressBar_->setValue(partOfBoard(litNodes));
  const auto width = static_cast<float>(progressBar_->foreground ? progressBar_->foreground->width() : 0);
  for (int step = 0; step < mastery::Rewards::count; ++step) {
    engine::Object& icon = *mileageRewardIcon_[step];
    // Each icon stands where the bar will end when its reward is due: with 25 nodes and a width of
    // 500, a reward at 10 nodes sits at x = 200. Height and depth are kept.
    icon.setPosition({width * partOfBoard(rewards.point(step)), icon.position().y, icon.position().z});
    TabButton(&icon).SetOn(rewards.waits(step));
    // Steps before the next one count as taken, and a next() of -1 marks them all.
    if (const auto taken = icon.find("taken")) taken->setActive(rewards.next() < 0 || step < rewards.next());
  }
}

void ITEM_goods_mastery_list::Show(const mastery::Chapter& chapter) {
  const int32_t id = chapter.row->_masteryId;
  lblName_->setText(text::of(chapter.row->_goodsName.view()));
  picture_->setPath(mastery::pictureOf(*chapter.row));
  progress_->setValue(partOfBoard(masteries().GetMastery(id).EnableNodeCount()));
  goNew_->setActive(chapter.isNew);
  goReward_->setActive(mastery::fragmentsFor(mastery::MASTERY_CURRENCY_TYPE::FRAGMENT, id) > 0);
}

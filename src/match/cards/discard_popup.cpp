#include "match/cards/discard_popup.h"

#include "match/core/ingame_main.h"
#include "match/core/match_requests.h"
#include "match/popups/ingame_popup_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "widgets/collider.h"
#include "widgets/panel.h"

using engine::Object;

namespace {

const MatchPopup<popup_skillcard_dump> registered{"popup_skillcard_dump", "INGAME_POPUP_SKILLCARD_DUMP"};

constexpr int32_t ofSurpriseBox = 5168, ofDraw = 5160;  // causes of a choice

}  // namespace

void popup_skillcard_dump::Show(const std::vector<HeldCard>& hand) {
  question_->setText(text::of("skillcard_dump_2"));
  for (size_t i = 0; i < hand.size(); ++i)
    addCard(object().findDeep(text::format("skillcard_location_0{0}", i + 1)), "img_x", hand[i]);
  open();
}

void popup_skillcard_dump::ShowList(const std::vector<HeldCard>& offered, int32_t causeType) {
  isShowList_ = true;
  if (causeType == ofSurpriseBox) {
    question_->setText(text::of("surprisebox_pick_1"));
    limitTime_ = limitTime_ * 7 / 10;
  } else if (causeType == ofDraw) {
    question_->setText(text::of("skillcard_draw_1"));
  }
  const size_t layout = std::clamp<size_t>(offered.size(), 1, 3) - 1;  // for one, two or three cards
  for (size_t i = 0; i < offered.size(); ++i)
    addCard(object().findDeep(text::format("draw_0{0}_check_location_0{1}", layout, i + 1)), "img_check",
            offered[i]);
  open();
}

void popup_skillcard_dump::addCard(const engine::Ref<Object>& cell, std::string_view mark, HeldCard card) {
  auto& copy = UIMessageSkillCard::make(*cell);
  copy.IsDummy = true;
  card.startTurnEnhance = -1;
  copy.SetSkillData(main().Viewer(), std::move(card));
  const auto pick = [this, index = static_cast<int32_t>(cards_.size())] { SelectRemoveSkill(index); };
  for (const auto& touched : copy.object().allInChildren<widget::Collider>(true))
    items::onTap(touched->object(), *this, pick);
  cards_.emplace_back(copy);
  selectMarks_.push_back(cell->find(mark));
  selectMarks_.back()->getOrAdd<widget::Panel>().setDepth(copy.object().get<widget::Panel>()->depth() + 1);
}

void popup_skillcard_dump::open() {
  confirm_->setActive(false);
  for (const auto& [path, on] : {std::pair("keep", isShowList_), std::pair("drop", !isShowList_)})
    confirm_->find(path)->setActive(on);
  popup_base::Show();
  util::WaitAnimation(object(), "ingame_popup_skillcard_dump_in");
  showToolTip_ = NeedsToolTip();
  SetToolTip(0);
}

void popup_skillcard_dump::SetToolTip(int32_t step) {
  goToolTipRoot_->setActive(showToolTip_);
  for (int32_t i = 0; i < std::ssize(goToolTip_); ++i) goToolTip_[i]->setActive(i == step);
}

void popup_skillcard_dump::SelectRemoveSkill(int32_t index) {
  if (!IsShow()) return;
  selectRemoveSkillIdx_ = selectRemoveSkillIdx_ == index ? -1 : index;
  for (int32_t i = 0; i < std::ssize(selectMarks_); ++i)
    selectMarks_[i]->setActive(i == selectRemoveSkillIdx_);
  confirm_->setActive(selectRemoveSkillIdx_ != -1);
  SetToolTip(selectRemoveSkillIdx_ == -1 ? 0 : 1);
}

void popup_skillcard_dump::UpdateSkillCardReinforceLevel(int32_t skillType, int32_t updateReinforceLevel) {
  for (const auto& card : cards_)
    if (card->card().type() == skillType) card->UpdateReinforceLevel(updateReinforceLevel);
}

// Without a pick this is the last place: in a hand the card that came last; in a choice the server takes it
// for no answer.
int32_t popup_skillcard_dump::answer() const {
  return selectRemoveSkillIdx_ == -1 ? int32_t{Hand::size} : selectRemoveSkillIdx_;
}

engine::Pending popup_skillcard_dump::OnClosing() { return start(leave()); }

engine::Routine popup_skillcard_dump::leave() {
  constexpr std::array places{"right", "right_center", "left_center", "left"};
  co_await util::WaitAnimation(object(),
                               std::string("ingame_popup_skillcard_dump_location_") + places.at(answer()));
  co_await util::WaitAnimation(object(), "ingame_popup_skillcard_dump_out");
}

void popup_skillcard_dump::OnClosed(bool) {
  if (std::exchange(isSettled_, true)) return;
  popups().ResetCurPopup(INGAME_POPUP_TYPE::SKILLCARD_DUMP);
  if (isShowList_)
    NetworkProcess::Send_CG_SELECT_SKILLCARD_LIST(answer());
  else
    main().OnRemoveSkillCard(answer());
}

void popup_skillcard_dump::withdraw() {
  if (std::exchange(isSettled_, true)) return;
  SimpleCancel();
  popups().ResetCurPopup(INGAME_POPUP_TYPE::SKILLCARD_DUMP);
}

void popup_skillcard_dump::disabled() { object().destroy(); }

// The cards that a side plays with as its matches add up. Before a match only the one in force is shown.
#include "items/cards/large_card.h"
#include "modes/war/war_texts.h"
#include "ui/kit.h"
#include "widgets/grid.h"
#include "widgets/progress_bar.h"

namespace {

using LargeCard = ITEM_skillcard_large_list_new;

class POPUP_skillcard_popup_national_war : public PopupWith<bool> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack();
    SetInfo(arg());
  }

 private:
  void SetInfo(bool isSettingPopup) {
    const InterleagueManager& season = war::season();
    const std::vector<war_skill_card>& cards = season._warSkillCardInfo;
    const int32_t most = season.GetNationalWarMaxPlayCountSKillInfo();
    const int32_t played = std::min(season.GetNationalWarMyGroupPlayCount(), most);
    const auto reached = std::ranges::find_if(
        cards, [played](const war_skill_card& card) { return card.play_count >= played; });
    const int32_t inForce = reached == cards.end() ? -1 : season.cardId(*reached);
    std::vector<int32_t> ids;
    for (const war_skill_card& card : cards)
      if (const int32_t id = season.cardId(card); id > 0 && (!isSettingPopup || id == inForce))
        ids.push_back(id);
    for (size_t i = 0; i < places_.size(); ++i) {
      const auto card = i < ids.size() ? SkillCard::Create(ids[i]) : nullptr;
      places_[i]->setActive(card != nullptr);
      if (!card) continue;
      LargeCard& face = LargeCard::at(*places_[i]);
      face.Initialize(card);
      face.SetSelected(!isSettingPopup && ids[i] == inForce);
    }
    cards_->reposition();

    _goGauge->setActive(!isSettingPopup);
    _pbSkillCard->setValue(float(played) / float(most));
    _lblGaugeValue->setText(std::to_string(int64_t{played} * 100 / most) + "%");
    info_->setText(text::of(war::isBattle() ? "war_fb_card_desc_2" : "war_card_desc"));
  }

  Bound<widget::Grid> cards_{this, "skillcard_grid"};
  BoundList<engine::Object> places_{this, "skillcard_grid/card_{1..5}"};
  Bound<engine::Object> _goGauge{this, "Grid/gauge"};
  Bound<widget::ProgressBar> _pbSkillCard{this, "Grid/gauge/gauge_bar"};
  Bound<widget::Label> _lblGaugeValue{this, "Grid/gauge/gauge_bar/label"}, info_{this, "info/label"};
};
const Popup<POPUP_skillcard_popup_national_war> registered{"POPUP_skillcard_popup_national_war"};

}  // namespace

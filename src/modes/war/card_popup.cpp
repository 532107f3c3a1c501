// The cards that a side plays with as its matches add up. Before a match only the one in force is shown.
#include "engine/assets.h"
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
    // After the last step its card stays in force.
    const war_skill_card* const reached = season.cardAfter(season.matchesTowardsLastCard());
    const int32_t inForce = reached ? season.cardId(*reached) : -1;
    constexpr int roomFor = 5, most = 50;  // more of them would be too small to be told apart
    int shown = 0;
    for (const war_skill_card& card : season._warSkillCardInfo) {
      const int32_t id = season.cardId(card);
      if (id <= 0 || (isSettingPopup && id != inForce)) continue;
      const auto face = SkillCard::Create(id);
      if (!face) continue;
      show(face, !isSettingPopup && id == inForce);
      ++shown;
      if (isSettingPopup || shown == most) break;  // later steps may bring the same card again
    }
    const float scale = std::min(1.f, float(roomFor) / float(std::max(shown, 1)));
    cards_->object().setScale({scale, scale, 1});
    cards_->reposition();

    goGauge_->setActive(!isSettingPopup);
    war::showCardProgress(*pbSkillCard_, *lblGaugeValue_);
    info_->setText(text::of(war::isBattle() ? "war_fb_card_desc_2" : "war_card_desc"));
  }

  void show(const std::shared_ptr<SkillCard>& card, bool isInForce) const {
    const auto item =
        engine::assets::instantiate("Prefab/GUI/NationalWar/ITEM_SKILLCARD_NATIONAL_WAR", &cards_->object());
    if (!item) return;
    LargeCard& face = LargeCard::at(*item->find("item/PI_ITEM"));
    face.Initialize(card);
    face.SetSelected(isInForce);
  }

  Bound<widget::Grid> cards_{this, "skillcard_grid"};
  Bound<engine::Object> goGauge_{this, "Grid/gauge"};
  Bound<widget::ProgressBar> pbSkillCard_{this, "Grid/gauge/gauge_bar"};
  Bound<widget::Label> lblGaugeValue_{this, "Grid/gauge/gauge_bar/label"}, info_{this, "info/label"};
};
const Popup<POPUP_skillcard_popup_national_war> registered{"POPUP_skillcard_popup_national_war"};

}  // namespace

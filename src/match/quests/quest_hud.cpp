// The button at the right edge that opens the room's quest, and the notice of who has completed it.
#include "items/icons/alltype_icon.h"
#include "match/board/match_stage.h"
#include "match/core/match_views.h"
#include "match/core/theme.h"
#include "match/quests/match_quests.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/pavlek_localize.h"
#include "widgets/button.h"

namespace {

class IngameQuestHud : public engine::Component {
 public:
  void created() override;

 private:
  const std::optional<USER_INGAME_QUEST_INFO>& quest() const {
    return stage_->main().notes<IngameQuest>()._userIngameQuest;
  }
  void showAsItIs();
  void showChange(IngameQuestChanged change);
  void fill() const;
  void ToggleShowIngameQuest() const;
  void showPanel(bool isShow) const;
  engine::Routine Co_ToggleShowIngameQuestClearAlert();

  engine::Ref<MatchStage> stage_;
  engine::Ref<engine::Object> uiBtnIngameQuest_, uiHudIngameQuest_, uiAlertIngameQuest_;
  engine::RoutineHandle clearAlert_;
};
const MatchView<IngameQuestHud> view{ViewOrder::quest};

void IngameQuestHud::created() {
  stage_ = object().get<MatchStage>();
  stage_->main().showState.listen(*this, &IngameQuestHud::showAsItIs);
  stage_->main().at<IngameQuestChanged>(*this, &IngameQuestHud::showChange);
  // The connection is lost, and the walk over the start is not told again.
  stage_->main().at<MatchForgotten>(*this, [this](MatchForgotten) { takeAnnouncedQuest(stage_->main()); });
}

void IngameQuestHud::showAsItIs() {
  uiBtnIngameQuest_ = stage_->_uiRoot ? stage_->_uiRoot->findDeep("btn_ingame_quest") : nullptr;
  if (!uiBtnIngameQuest_) return;
  uiHudIngameQuest_ = util::Find(*uiBtnIngameQuest_, "quest");
  uiAlertIngameQuest_ = util::Find(*uiBtnIngameQuest_, "alert");
  if (!uiHudIngameQuest_ || !uiAlertIngameQuest_) return;
  if (const auto button = uiBtnIngameQuest_->get<widget::Button>())
    button->clicked.set([this] { ToggleShowIngameQuest(); }, this);
  if (quest()) fill();
}

void IngameQuestHud::showChange(IngameQuestChanged change) {
  if (!uiHudIngameQuest_ || !uiAlertIngameQuest_) return;
  fill();
  if (change.isFirst) return showPanel(true);
  if (quest()->clearPlayerId == -1) return;
  if (!clearAlert_.done()) clearAlert_.end();
  clearAlert_ = start(Co_ToggleShowIngameQuestClearAlert());
}

void IngameQuestHud::fill() const {
  const USER_INGAME_QUEST_INFO& q = *quest();
  uiBtnIngameQuest_->setActive(true);
  const bool isOpen = q.clearPlayerId == -1;
  const bool isMine = !isOpen && stage_->main().IsLocalPlayer(q.clearPlayerId), isLost = !isOpen && !isMine;
  for (const auto& [path, on] : {std::pair("clear", isMine),
                                 {"fail", isLost},
                                 {"main/txt/normal", isOpen},
                                 {"main/txt/clear", isMine},
                                 {"main/txt/fail", isLost}})
    if (const auto part = util::Find(*uiHudIngameQuest_, path)) part->setActive(on);

  if (const auto label = util::GetComponent<widget::Label>(*uiHudIngameQuest_, "main/txt/txt"))
    label->setText(withCount(text::of(q.mission_desc.str(), q.complete_arg1), q.cval, q.complete_arg1));
  const USER_MAIL_INFO& reward = q.rewardMailInfo;
  if (const auto label = util::GetComponent<widget::Label>(*uiHudIngameQuest_, "main/reward/item"))
    label->setText(strings().GetItemCountString(reward.itemType, reward.itemValue, reward.iteminfo_ID, true));
}

void IngameQuestHud::ToggleShowIngameQuest() const {
  if (!uiAlertIngameQuest_->active()) showPanel(!uiHudIngameQuest_->active());
}

void IngameQuestHud::showPanel(bool isShow) const {
  uiHudIngameQuest_->setActive(isShow);
  if (isShow) util::WaitAnimation(uiHudIngameQuest_, "pop_in");
}

engine::Routine IngameQuestHud::Co_ToggleShowIngameQuestClearAlert() {
  engine::Object& alert = *uiAlertIngameQuest_;
  showPanel(false);
  alert.setActive(true);
  const USER_MAIL_INFO& reward = quest()->rewardMailInfo;
  if (const auto place = util::Find(alert, "reward/item/PI_Icon"))
    ITEM_alltype_icon::at(*place).Initialize(reward);
  if (const auto count = util::GetComponent<PavlekLocalize>(alert, "reward/count/label"))
    count->Set({text::Value(reward.itemValue)});
  if (const auto line = util::GetComponent<PavlekLocalize>(alert, "Label")) {
    const Player* winner = stage_->main().GetPlayer(quest()->clearPlayerId);
    if (!winner) engine::logError("The quest was completed by somebody who is not in the match");
    const std::string name = winner ? winner->NickName() : "";
    line->Set({text::Value(name)});
    if (const auto effect = util::Find(alert, "Label/effect")) {
      engine::Vec3 place = effect->position();
      place.x = static_cast<float>(-(line->label()->width() / 2));
      effect->setPosition(place);
    }
  }
  co_await engine::seconds(3);
  if (!uiAlertIngameQuest_) co_return;
  uiAlertIngameQuest_->setActive(false);
  showPanel(true);
}

}  // namespace

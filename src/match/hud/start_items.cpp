// What the players have brought for the start of the match, told beside their panels one item after another.
#include "app/game_global.h"
#include "match/board/hud_places.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/hud/counting_sound.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/label.h"

namespace {

struct StartItem {
  const char* alert;
  const char* text = nullptr;  // none: the alert says it by itself
  int64_t parts = 0;           // value / parts of the start money are added; 0: none
};
// By StartItemApplies::Kind.
constexpr StartItem startItems[] = {{"INGAME_START_ITEM_START_MONEY_BONUS", "item_alert002", 1000},
                                    {"INGAME_START_ITEM_SUPPORT_INVESTMENT", "item_alert014", 100},
                                    {"INGAME_START_ITEM_INSTANCES_INCREASE", "item_alert024", 100},
                                    {"INGAME_START_ITEM_INSTANCES_FACTOR"},
                                    {"INGAME_START_ITEM_INSTANCES_CITY_CONQUERED"}};

class StartItems : public engine::Component {
 public:
  void created() override {
    stage_ = object().get<MatchStage>();
    stage_->main().at<StartItemApplies>(*this, &StartItems::ShowStartItemAlert);
  }
  void destroyed() override { counting_.play(false); }

 private:
  engine::Routine ShowStartItemAlert(StartItemApplies applied);
  void countBonus(const StartItemApplies& applied, const engine::Object& panel,
                  const engine::Ref<engine::Object>& alert);

  engine::Ref<MatchStage> stage_;
  std::map<int64_t, int64_t> bonusOnHud_;  // what each panel has counted up beyond the start money
  CountingSound counting_;
};
const MatchView<StartItems> view{ViewOrder::startItems};

engine::Routine StartItems::ShowStartItemAlert(StartItemApplies applied) {
  const StartItem& item = startItems[applied.itemIdx];
  const auto panel = stage_->GetHUD(applied.playerID);
  const auto place = panel ? panel->find("START_BONUS") : nullptr;
  const auto alert = place ? childFrom(*place, item.alert, std::string("Prefab/") + item.alert) : nullptr;
  if (!alert) co_return;
  constexpr float above = 104, below = -150;  // the upper panels have their counters in between
  alert->setPosition({0, isPanelAtTop(stage_->GetHUDIndex(applied.playerID)) ? below : above, 0});
  alert->setActive(true);

  const bool isHeard = item.parts != 0 && stage_->main().IsLocalPlayer(applied.playerID);
  if (item.parts != 0) countBonus(applied, *panel, alert);
  if (isHeard) counting_.play(true);
  co_await util::WaitAnimation(alert, "ingame_item_in");
  if (isHeard) counting_.play(false);
  co_await util::WaitAnimation(alert, "ingame_item_out");
  if (alert) alert->setActive(false);
}

// Tells on the alert what the item brings, and counts that onto the money on the panel.
void StartItems::countBonus(const StartItemApplies& applied, const engine::Object& panel,
                            const engine::Ref<engine::Object>& alert) {
  const StartItem& item = startItems[applied.itemIdx];
  const bool namesValue = applied.itemIdx != StartItemApplies::moneyBonus;
  writePart(alert, "text_02",
            namesValue ? strings().Format(item.text, {applied.value}) : strings().GetString(item.text));
  const int64_t startMoney = global().RoomInfo.roomGameStart;
  int64_t& counted = bonusOnHud_[applied.playerID];
  const int64_t before = startMoney + counted;
  counted += startMoney * applied.value / item.parts;
  start(util::ChangeNumberLabel(util::GetComponent<widget::Label>(panel, "main/txt_money"), before,
                                startMoney + counted, lengthOf(alert, {"ingame_item_in"})));
}

}  // namespace

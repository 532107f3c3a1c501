#include "maps/clockwork/clockwork_alert.h"

#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"
#include "maps/clockwork/clockwork_model.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "text/text_of.h"
#include "widgets/make.h"
#include "widgets/sprite.h"

using engine::Routine;

namespace {

const engine::ComponentClass<ClockworkAlert> registered{"ClockworkAlert"};

}  // namespace

void ClockworkAlert::Init(MatchStage& stage) {
  goClockWorkAlert_ =
      widget::addTemplate(*stage._uiRoot->find("AlwaysOnTop/Panel"), "Prefab/INGAME_POPUP_TOAST_ITEM_8TH");
  goClockWorkAlert_->setActive(false);
}

void ClockworkAlert::ShowClockWorkMessage(const std::string& msg) {
  writePart(goClockWorkAlert_, "text_message", msg);
  restart(CoShowClockWorkAlert(false), "CoShowClockWorkAlert");
}

Routine ClockworkAlert::CoShowClockWorkGetAbility(int32_t teamIndex, int32_t abilityId, std::string descKey) {
  const std::string side = teamIndex == 0 ? "[fa5252]RED[-]" : "[52a4f8]BLUE[-]";
  const size_t kind = ClockworkModel::kindOf(abilityId);
  const CLOCKWORK_ABILITY_DATA* row = tables()._clockworkAbilities.find(abilityId);
  if (!row || kind >= ClockworkModel::icons.size())
    co_return engine::logError("the map has no weapon " + std::to_string(abilityId));
  goClockWorkAlert_->find("get_item/icon")->get<widget::Sprite>()->set(ClockworkModel::icons[kind]);
  writePart(goClockWorkAlert_, "text_get", text::of(descKey, side, text::of(row->name.str())));
  stop("CoShowClockWorkAlert");
  co_await CoShowClockWorkAlert(true);
}

Routine ClockworkAlert::CoShowClockWorkAlert(bool isGetItem) {
  showPart(goClockWorkAlert_, "get_item", isGetItem);
  showPart(goClockWorkAlert_, "message", !isGetItem);
  goClockWorkAlert_->setActive(true);
  co_await engine::seconds(1.5f);
  goClockWorkAlert_->setActive(false);
}

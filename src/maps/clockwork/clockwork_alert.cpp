#include "maps/clockwork/clockwork_alert.h"

#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "match/board/match_stage.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/sprite.h"

using engine::Routine;

namespace {

const engine::ComponentClass<ClockworkAlert> registered{"ClockworkAlert"};

constexpr const char* sides[] = {"[fa5252]RED[-]", "[52a4f8]BLUE[-]"};

}  // namespace

void ClockworkAlert::Init(MatchStage& stage) {
  const auto panel = stage._uiRoot ? stage._uiRoot->find("AlwaysOnTop/Panel") : nullptr;
  goClockWorkAlert_ = panel ? widget::addTemplate(*panel, "Prefab/INGAME_POPUP_TOAST_ITEM_8TH") : nullptr;
  if (!goClockWorkAlert_) return;
  goClockWorkAlert_->setActive(false);
}

void ClockworkAlert::ShowClockWorkMessage(const std::string& msg) {
  if (!goClockWorkAlert_) return;
  if (const auto text = util::GetComponent<widget::Label>(*goClockWorkAlert_, "message/text_message"))
    text->setText(msg);
  restart(CoShowClockWorkAlert(false), "CoShowClockWorkAlert");
}

Routine ClockworkAlert::CoShowClockWorkGetAbility(int32_t teamIndex, int32_t abilityId, std::string descKey) {
  const int32_t weapon = abilityId % 100;
  const CLOCKWORK_ABILITY_DATA* row = DataManager::get()._clockworkAbilities.find(abilityId);
  if (weapon >= MAX_CLOCKWORK_ABILITY_COUNT)
    co_return engine::logError("[ShowClockWorkGetAbility] abilityType >= Define.MAX_CLOCKWORK_ABILITY_COUNT");
  if (!row)
    co_return engine::logError("[ShowClockWorkGetAbility] " + std::to_string(abilityId) +
                               " not exist in _clockworkAbilityDatas");
  if (!goClockWorkAlert_) co_return;
  static constexpr const char* icons[] = {"icon_sword_8th", "icon_wand_8th", "icon_sword_wand_8th"};
  const auto icon = util::GetComponent<widget::Sprite>(*goClockWorkAlert_, "get_item/icon");
  if (icon && weapon >= 10) icon->setName(icons[weapon / 10 - 1]);
  const StringManager& texts = StringManager::Instance();
  if (const auto text = util::GetComponent<widget::Label>(*goClockWorkAlert_, "get_item/text_get"))
    text->setText(texts.Format(descKey, {sides[teamIndex == 0 ? 0 : 1], texts.GetString(row->name.str())}));
  stop("CoShowClockWorkAlert");
  co_await CoShowClockWorkAlert(true);
}

Routine ClockworkAlert::CoShowClockWorkAlert(bool isGetItem) {
  for (const auto& [part, on] : {std::pair("get_item", isGetItem), std::pair("message", !isGetItem)})
    if (const auto found = goClockWorkAlert_->find(part)) found->setActive(on);
  goClockWorkAlert_->setActive(true);
  co_await engine::seconds(1.5f);
  if (goClockWorkAlert_) goClockWorkAlert_->setActive(false);
}

/*
 * Shows a toast on the match's screen when a side gains or uses a clockwork weapon, or when a free
 * message is to be told. Two server messages lead to CoShowClockWorkGetAbility, which fills in
 * icon and text, while ShowClockWorkMessage sets a text of its own. Both end in
 * CoShowClockWorkAlert, which picks the half of the toast to show and hides it after a while. All
 * of them share the one toast object that Init makes, so Init has to come first.
 */
#include "match/hud/clockwork_alert.h"

#include "data/records/rows_theme_ability.h"
#include "data/records/theme_map_records.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "match/board/match_stage.h"
#include "match/team_colors.h"
#include "net/messages/map_items.h"
#include "net/messages/match_talk.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/sprite.h"

using engine::Routine;

namespace {

const engine::ComponentClass<ClockworkAlert> registered{"ClockworkAlert"};

// The bracketed codes colour the label's text, and [-] ends the colour. Index 0 is the red side.
constexpr const char* sides[] = {"[fa5252]RED[-]", "[52a4f8]BLUE[-]"};

const CLOCKWORK_ABILITY_DATA* abilityOf(int32_t abilityId) {
  // The id holds two numbers: 812 asks for the rows of 812 / 100 = 8, among which the row with the
  // full id 812 is sought. The result is null if there is none.
  const auto season = DataManager::get().GetClockworkAbilityDatas(abilityId / 100);
  const auto found = std::ranges::find(season, abilityId, &CLOCKWORK_ABILITY_DATA::abilityId);
  return found == season.end() ? nullptr : *found;
}

}  // namespace

void ClockworkAlert::Init(MatchStage& stage) {
  _stage = stage;
  const auto panel = stage._uiRoot ? stage._uiRoot->find("AlwaysOnTop/Panel") : nullptr;
  _goClockWorkAlert = panel ? widget::addTemplate(*panel, "Prefab/INGAME_POPUP_TOAST_ITEM_8TH") : nullptr;
  // Without the toast no handler is registered, so the messages pass without effect.
  if (!_goClockWorkAlert) return;
  _goClockWorkAlert->setActive(false);
  stage.main().after<P_GC_UPDATE_MAT_ABILITY>(*this, &ClockworkAlert::tellFound);
  stage.main().after<P_GC_SHOW_POPUP>(*this, [this](const P_GC_SHOW_POPUP& p) -> engine::Pending {
    // Other kinds of popup share this message; for them there is nothing to start or to wait for.
    if (p.popupType != P_GC_SHOW_POPUP::EPopup::Map8th) return {};
    return start(CoShowClockWorkGetAbility(teamIndexOf(p.playerID), p.arg1, "8th_toast_use_weapon"));
  });
}

int32_t ClockworkAlert::teamIndexOf(int64_t playerId) const {
  if (!_stage->GetIngameCharacter(playerId)) return 0;
  // In a team match the colours 0 and 1 are one side and 2 and 3 the other. Otherwise colour 0 is
  // red and every higher one counts as blue. A player without a piece counts as 0.
  return _stage->GetColorIndex(playerId) > (IsTeamMatch() ? 1 : 0) ? 1 : 0;
}

// Of each team once, however many of its players have found the same.
Routine ClockworkAlert::tellFound(P_GC_UPDATE_MAT_ABILITY p) {
  std::vector<std::pair<int32_t, int32_t>> found;  // team, ability
  for (const MAT_ABILITY_DATA& player : p.matAbilityData) {
    if (!_stage->GetIngameCharacter(player.playerId)) continue;
    for (const int slot : {1, 2}) {  // the others are not for everybody to know
      const std::pair one(teamIndexOf(player.playerId), player.abilityIds[slot]);
      // Two players of team 0 who both gained 812 give the pair (0, 812) twice, and the second is
      // dropped. The same ability in the other team is a pair of its own.
      if (player.isGain[slot] && std::ranges::find(found, one) == found.end()) found.push_back(one);
    }
  }
  // Waits for each toast to end before the next begins, because they all write to the same object.
  for (const auto& [team, ability] : found)
    co_await CoShowClockWorkGetAbility(team, ability, "8th_toast_get_weapon");
}

void ClockworkAlert::ShowClockWorkMessage(const std::string& msg) {
  if (!_goClockWorkAlert) return;
  if (const auto text = util::GetComponent<widget::Label>(*_goClockWorkAlert, "message/text_message"))
    text->setText(msg);
  // A message that is still showing would otherwise hide the toast when its own time runs out, and
  // so cut the new one short.
  stop("CoShowClockWorkAlert");
  start(CoShowClockWorkAlert(false), "CoShowClockWorkAlert");
}

Routine ClockworkAlert::CoShowClockWorkGetAbility(int32_t teamIndex, int32_t abilityId, std::string descKey) {
  // The last two digits are the weapon: 812 gives 12.
  const int32_t weapon = abilityId % 100;
  const CLOCKWORK_ABILITY_DATA* row = abilityOf(abilityId);
  if (weapon >= MAX_CLOCKWORK_ABILITY_COUNT)
    co_return engine::logError("[ShowClockWorkGetAbility] abilityType >= Define.MAX_CLOCKWORK_ABILITY_COUNT");
  if (!row)
    co_return engine::logError("[ShowClockWorkGetAbility] " + std::to_string(abilityId) +
                               " not exist in _clockworkAbilityDatas");
  if (!_goClockWorkAlert) co_return;
  static constexpr const char* icons[] = {"icon_sword_8th", "icon_wand_8th", "icon_sword_wand_8th"};
  const auto icon = util::GetComponent<widget::Sprite>(*_goClockWorkAlert, "get_item/icon");
  // The tens choose the icon: 12 gives 12 / 10 - 1 = 0, the sword, and 20 gives 1, the wand. Below
  // 10 the index would be negative, so the sprite keeps its name.
  if (icon && weapon >= 10) icon->setName(icons[weapon / 10 - 1]);
  const StringManager& texts = StringManager::Instance();
  if (const auto text = util::GetComponent<widget::Label>(*_goClockWorkAlert, "get_item/text_get"))
    text->setText(texts.Format(descKey, {sides[teamIndex == 0 ? 0 : 1], texts.GetString(row->name.str())}));
  co_await CoShowClockWorkAlert(true);
}

Routine ClockworkAlert::CoShowClockWorkAlert(bool isGetItem) {
  // The two halves lie in one toast, and exactly one of them is switched on.
  for (const auto& [part, on] : {std::pair("get_item", isGetItem), std::pair("message", !isGetItem)})
    if (const auto found = _goClockWorkAlert->find(part)) found->setActive(on);
  _goClockWorkAlert->setActive(true);
  co_await engine::seconds(1.5f);
  // Asked again, since the toast may have been destroyed during the wait.
  if (_goClockWorkAlert) _goClockWorkAlert->setActive(false);
}

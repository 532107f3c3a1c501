#include "match/hud/raid_points.h"

#include "data/records/define.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "rules/board/raid_score.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "widgets/grid.h"
#include "widgets/label.h"

namespace {

const engine::ComponentClass<RaidPoints> registered{"RaidPoints"};

}  // namespace

void RaidPoints::Init(const ingame_main& main, engine::Object& turnMoneyInfo) {
  goTurnMoneyInfo_ = turnMoneyInfo;
  turnMoneyInfo.setActive(true);
  for (const char* part : {"Table/bettingTitle", "Table/total_betting_money_label"})
    if (const auto hidden = turnMoneyInfo.find(part)) hidden->setActive(false);
  if (const auto title = util::GetComponent<widget::Label>(turnMoneyInfo, "Table/txt_time"))
    title->setText(strings().GetString("ingame_point"));
  show(main._guildRaidAchieveCurrency);
  main._guildRaidAchieveCurrency.stream().listen(
      *this, [this](int64_t after) { restart(UpdateGuildRaidCurrency(after), "UpdateGuildRaidCurrency"); });
}

engine::Routine RaidPoints::UpdateGuildRaidCurrency(int64_t after) {
  constexpr double time = Define::GUILD_RAID_POINT_UPDATE_TIME;
  const int64_t before = shown_;
  const auto& clock = engine::World::current().time;
  for (double passed = clock.frame; passed < time && before != after; passed += clock.frame) {
    show(before + static_cast<int64_t>(static_cast<double>(after - before) * passed / time));
    co_await engine::nextFrame();
  }
  show(after);
}

void RaidPoints::show(int64_t currency) {
  shown_ = currency;
  if (!goTurnMoneyInfo_) return;
  if (const auto figure = util::GetComponent<widget::Label>(*goTurnMoneyInfo_, "Table/txt_num"))
    figure->setText(StringManager::GetStringFromRaidPoint(util::GuildRaidCalcScore(currency), false));
  if (const auto table = util::GetComponent<widget::Table>(*goTurnMoneyInfo_, "Table")) table->reposition();
}

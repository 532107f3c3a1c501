#include "guild/raid/boss_presets.h"

#include "app/schedules.h"
#include "core/saved.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"
#include "guild/shared/raid_loadout.h"
#include "text/boss_picture.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

// The ids of the bosses that have come, as a JSON array.
const Saved<std::string> seenBosses{"OPEN_RAID_BOSS_IDS"};

std::set<int32_t> readSeen() {
  std::set<int32_t> ids;
  std::istringstream text(seenBosses.get());
  for (char mark = 0; text >> mark;)
    if (int32_t id = 0; text >> id) ids.insert(id);
  return ids;
}

void writeSeen(const std::set<int32_t>& ids) {
  std::string text;
  for (const int32_t id : ids) text += (text.empty() ? "" : ",") + std::to_string(id);
  seenBosses.set('[' + text + ']');
}

}  // namespace

void noteRaidBoss(const GUILD_RAID_BOSS_INFO& boss) {
  std::set<int32_t> seen = readSeen();
  if (seen.insert(boss.id).second) writeSeen(seen);
}

void GuildRaidPresetSlot::Init(const GUILD_RAID_BOSS_INFO& boss) {
  bossInfo_ = &boss;
  name_->setText(text::of(boss.mapName.view()));
  // During a raid, a boss that has not come yet is only a shadow.
  const bool isKnown = !raid::currentBoss() || readSeen().contains(boss.id);
  picture_->setPath(bossPicture(boss));
  picture_->setColor(isKnown ? engine::Color{1, 1, 1, 1} : engine::Color{0, 0, 0, 192 / 255.f});
  showTeams();
}

void GuildRaidPresetSlot::showTeams() {
  const int32_t chosen = raid::chosenTeam(bossInfo_->id);
  for (int32_t deck = 0; deck < std::ssize(arrSelectBtn_); ++deck) {
    showTeamButton(*arrSelectBtn_[deck], deck, deck + 1 == chosen);
    items::onTap(*arrSelectBtn_[deck], *this, [this, deck] { start(choose(deck + 1), "choose"); });
  }
}

engine::Routine GuildRaidPresetSlot::choose(int32_t number) {
  if (refuseLockedTeam(number - 1)) co_return;
  if (raid::serverTeam(number).IsValidate()) {
    raid::chooseTeam(bossInfo_->id, number);
    showTeams();
  } else if (co_await object().inParents<UIRootEx>()->confirm(text::of("preset_popup_03"))) {
    openTeam(number);
  } else {
    PopupManager::ShowToastID("preset_alert_06");
  }
}

void GUIGuildRaidItemPreset::ShowRaidPreset() {
  object().setActive(true);
  const auto bosses = tables().GetGuildRaidInfoList();
  for (size_t i = 0; i < arrBossPreset_.size(); ++i) {
    arrBossPreset_[i]->setActive(i < bosses.size());
    if (i >= bosses.size()) continue;
    auto& slot = arrBossPreset_[i]->getOrAdd<GuildRaidPresetSlot>();
    slot.openTeam = openTeam;
    slot.Init(*bosses[i]);
  }
  bool isAnyReady = false;
  for (int32_t number = 1; number <= raid::teamCount; ++number)
    isAnyReady |= raid::serverTeam(number).IsValidate();
  if (isAnyReady) return;
  object().inParents<UIRootEx>()->open({.popupType = PopupType::OK,
                                        .message = text::of("preset_popup_03"),
                                        .okAction = [openTeam = openTeam] { openTeam(1); }});
}

/*
 * Shows one guild from a ranking: its name, master, member count, about text and place, all taken
 * from the GuildInfo in the popup's argument. OnInitialized writes the common parts and puts
 * dashes for rank and points, then isRaidInfo decides between showRaid and showWeek. Both set the
 * medal, and both call showPlace only for a guild that has a place, so the dashes remain for the
 * others. The weekly path asks the GuildManager about rank and reward, while the raid path needs
 * the current season from the schedules.
 */
#include "guild/management/guild_info_popup.h"

#include "app/guild_manager.h"
#include "app/schedules.h"
#include "guild/guild_texts.h"
#include "guild/life/raid_tiers.h"
#include "items/icons/item_parts.h"
#include "items/player_display.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

class POPUP_guild_popup_info : public PopupWith<GuildInfoArg> {
 public:
  void OnInitialized() override;

 private:
  void showPlace(int64_t rank, const std::string& points) {
    // A rank of 0 or less leaves the dash in place, but the points are still written.
    if (rank > 0) rank_->setText(text::of("r_RankStringIndex2", StringManager::GetOrdinalNumber(rank)));
    point_->setText(points);
  }
  void showWeek();
  void showRaid();

  Bound<widget::Texture> flag_{this, "guild_title/national_flag/flag"}, medal_{this, "rank/medal/Texture"};
  Bound<widget::Label> name_{this, "guild_title/Label"}, master_{this, "guild_master/master/name"},
      members_{this, "guild_master/member/name"}, about_{this, "guild_info/Label"},
      rank_{this, "rank/label_rank"}, point_{this, "rank/label_point"};
  items::Part weekIcon_{this, "rank/ico_guild_point"}, raidIcon_{this, "rank/ico_guild_raid_point"};
  Bound<widget::Button> view_{this, "guild_master/btn_view"};
};
const Popup<POPUP_guild_popup_info> registered{"POPUP_guild_popup_info"};

void POPUP_guild_popup_info::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack();
  const GuildInfo& guild = arg().guild;
  view_->clicked.set([this] { open({.popupType = PopupType::GUILD_USER_INFO, .arg = arg().guild}); }, this);
  util::SetNationalFlag(flag_, guild.mcc);
  name_->setText(guild.guildname);
  master_->setText(guild.nickname);
  about_->setText(guild.about);
  members_->setText(memberCountText(guild.user_count_cur, guild.user_count_max));
  weekIcon_->setActive(!arg().isRaidInfo);
  raidIcon_->setActive(arg().isRaidInfo);
  // Has to come before showRaid and showWeek, which overwrite the dashes or leave them standing.
  rank_->setText("-");
  point_->setText("-");
  if (arg().isRaidInfo)
    showRaid();
  else
    showWeek();
}

void POPUP_guild_popup_info::showWeek() {
  const GuildManager& manager = GuildManager::instance();
  const GuildInfo& guild = arg().guild;
  // The medal is set even if the guild isn't in this week's ranking.
  util::SetGuildRankIco(medal_, manager.GetRankRewardGuildInfo(guild));
  if (manager.IsJoinThisWeekRank(guild))
    showPlace(guild.rank, StringManager::GetStringFromMoney(guild.week_rankpoint));
}

void POPUP_guild_popup_info::showRaid() {
  const GuildInfo& guild = arg().guild;
  const int32_t season = schedules().UserGuildRaidSchedule.season;
  // Seasons count from 1, so anything lower skips the lookup. The missing reward then goes to the
  // medal as null and keeps the dashes for rank and points.
  const GUILD_RAID_RANK_REWARD* reward =
      season < 1 ? nullptr : guildlife::raidGuildTier(season, guild.raidRank, guild.raidPoint);
  util::SetGuildRaidRankIco(medal_, reward);
  if (reward) showPlace(guild.raidRank, StringManager::GetStringFromRaidPoint(guild.raidPoint));
}

}  // namespace

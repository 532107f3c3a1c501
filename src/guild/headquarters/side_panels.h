// The panels beside the headquarters' map. The screen calls their `Refresh` when the guild has changed.
#pragma once

#include "guild/headquarters/gui_agit.h"
#include "guild/headquarters/ranking_row.h"
#include "widgets/progress_bar.h"
#include "widgets/texture.h"

// Flag, name and level.
class GUIAgitGuildInfo : public engine::Component {
 public:
  // Only connects the taps; the contents come from `Refresh`.
  void Initialize();
  void Refresh();

 private:
  void OnButton_btn_flag();
  // Sends the choice, fetches the guild again and redraws. A failure leaves the panel as it was.
  engine::Routine changeFlag(int32_t mcc);

  // The paths lead from this component's object to its children, so they have to match the names
  // in the prefab.
  Bound<widget::Texture> texGuildFlag_{this, "national_flag/flag"};
  // The frame takes the tap for the flag, not the texture.
  Bound<engine::Object> frame_{this, "national_flag/frame"}, goBtnGuildInfo_{this, "guild_level"};
  Bound<widget::Label> lblGuildName_{this, "guild_name"}, lblGuildLevel_{this, "guild_level/guild_level"};
};

// Notice, experience and the player's donations, with the ways to leave and to manage the guild.
class GUIAgitGuildDonate : public engine::Component {
 public:
  void Initialize();
  void Refresh();

 private:
  // Reads the guild without a test, so `Refresh` calls it only once it knows that there is one.
  void showExperience();
  engine::Routine ProcessLeave();
  // Static, because prices, coins and counts come from the shared managers and nothing from the
  // panel.
  static engine::Routine OnButton_btn_GuildCoinDonate();

  Bound<widget::ProgressBar> proGuildExp_{this, "guild_info/guild_donation/progress"};
  Bound<widget::Label> lblGuildExp_{this, "guild_info/guild_donation/progress/lblMileage"},
      lblGuildMasterNick_{this, "guild_info/guild_master/lbl"},
      lblGuildNotice_{this, "guild_info/guild_notice/lbl"},
      lblGuildDonateCount_{this, "guild_info/guild_donation/btn_donation/num"},
      lblGuildDonateValue_{this, "guild_info/guild_donation/btn_donation/price/label_num"};
  Bound<widget::Texture> texGuildDonateIco_{this, "guild_info/guild_donation/btn_donation/price/icon"};
  Bound<widget::Button> leave_{this, "guild_info/guild_out"},
      goBtnSetting_{this, "guild_info/guild_guild_management"},
      goBtnDonate_{this, "guild_info/guild_donation/btn_donation"};
};

// The week's ranking.
class GUIAgitGuildRank : public engine::Component {
 public:
  // The top rows come from `_lstRanker`, the scrolled ones from `_lstUnRanker`, and
  // `_lstGuildUserInfo` tells how many top rows are visible.
  void Refresh(const AgitMembers& members);

 private:
  Bound<engine::Object> tab_{this, "sub_tab/tab_match"};
  Bound<widget::Label> lblGuildRank_{this, "match_info/guild_war_ranking/rank"},
      lblGuildRankPoint_{this, "match_info/guild_war_ranking/point"};
  // The range in the path gives three objects, with index 0 for the first row. One loop indexes
  // this list, `names_` and `points_` together, so the three ranges must stay equal.
  BoundList<engine::Object> top_{this, "match_info/guild_member_top_ranking/top_member_list_{1..3}"};
  BoundList<widget::Label> names_{this, "match_info/guild_member_top_ranking/top_member_list_{1..3}/nick"},
      points_{this, "match_info/guild_member_top_ranking/top_member_list_{1..3}/point"};
  Rows<ITEM_guild_member_ranking_list> others_{this, "match_info/ScrollView",
                                               "Prefab/GUI/Guild/GUILD_MEMBER_RANGKING_LIST"};
};

// What the guild and its members have done in the raid.
class GUIAgitGuildRaid : public engine::Component {
 public:
  // Can be const, as it only stores the season that was seen and touches no part of the panel.
  void Initialize() const;
  // The guild's own rank and points come from the manager, the members' from the argument.
  void Refresh(const AgitMembers& members);

 private:
  Bound<widget::Label> lblGuildRaidRank_{this, "guild_raid_ranking/rank"},
      lblGuildRaidPoint_{this, "guild_raid_ranking/point"};
  BoundList<widget::Label> names_{this, "guild_member_top_ranking/top_member_list_{1..3}/nick"},
      points_{this, "guild_member_top_ranking/top_member_list_{1..3}/point"};
  Rows<ITEM_guild_member_ranking_list> grOther_{this, "ScrollView",
                                                "Prefab/GUI/Guild/GUILD_MEMBER_RANGKING_LIST"};
};

// The three best guilds of the last raid season, with their three best members.
#include "app/schedules.h"
#include "guild/shared/raid_best_guilds.h"
#include "items/icons/item_parts.h"
#include "items/player_display.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

// One guild of the list. The places of its members are fixed, and a place that nobody holds shows
// dashes.
class ITEM_guild_raid_best_guild_info : public ListRow<BestRaidGuildInfo> {
 public:
  void Show(const BestRaidGuildInfo& info) override {
    // Ranks count from 1 and the array from 0, so rank 2 lights medals_[1] and turns the other two
    // off. A rank outside 1 to 3 lights none.
    for (size_t i = 0; i < medals_.size(); ++i) (*medals_[i])->setActive(info._guildRank == int64_t(i) + 1);
    util::SetNationalFlag(flag_, info._guildMcc);
    name_->setText(info._guildName);
    point_->setText(StringManager::GetStringFromRaidPoint(info._guildRaidPoint));
    for (size_t i = 0; i < nicks_.size(); ++i) {
      // Goes by the rank that a member carries, so the order of _listUser doesn't matter. Null
      // entries are skipped, and of two members with the same rank the first is taken.
      const auto member = std::ranges::find_if(
          info._listUser, [&](const auto& one) { return one && one->_raidRank == int64_t(i) + 1; });
      // A copy, so that a missing member can be replaced by a default one and both texts below go
      // through the same checks.
      const BestRaidUserInfo shown = member == info._listUser.end() ? BestRaidUserInfo() : **member;
      nicks_[i]->setText(shown._nickName.empty() ? "-" : shown._nickName);
      points_[i]->setText(shown._raidPoint > 0 ? StringManager::GetStringFromRaidPoint(shown._raidPoint)
                                               : "-");
    }
  }

 private:
  Part first_{this, "first"}, second_{this, "second"}, third_{this, "third"};
  // In the order of the ranks, since Show() compares the position plus 1 with the guild's rank.
  std::array<const Part*, 3> medals_{&first_, &second_, &third_};
  Bound<widget::Texture> flag_{this, "guild_info/national_flag/flag"};
  Label name_{this, "guild_info/lb_guild_name"}, point_{this, "guild_info/raid_point/lb_guild_Point"};
  BoundList<widget::Label> nicks_{this, "top_member_list/top_member_list_{1..3}/nick"},
      points_{this, "top_member_list/top_member_list_{1..3}/point"};
};
const TemplateClass<ITEM_guild_raid_best_guild_info> row{"ITEM_guild_raid_best_guild_info",
                                                         "GUILD_RAID_BEST_GUILD_INFO_LIST"};

class POPUP_guild_raid_best_guild_info : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    // Without a season above 0 nothing is asked, and the list stays empty.
    if (schedules().UserGuildRaidSchedule.season > 0) start(SendGuildRaidBestList());
  }

 private:
  // Asks for the season before the present one: in season 5 it is the list of season 4.
  engine::Routine SendGuildRaidBestList() {
    const auto reply = co_await WebNetworkMgr::SendGuildRaidBestList(
        schedules().UserGuildRaidSchedule.season - 1, web::locked);
    // Without a reply the window stays open with an empty list.
    if (!reply) co_return;
    std::vector<BestRaidGuildInfo> guilds;
    for (const auto& one : reply->_bestInfo)
      if (one) guilds.push_back(*one);
    // Rank 1 comes first. Guilds of equal rank keep the order of the reply, because the sort is
    // stable.
    std::ranges::stable_sort(guilds, {}, &BestRaidGuildInfo::_guildRank);
    guilds_.set(std::move(guilds));
  }

  Rows<ITEM_guild_raid_best_guild_info> guilds_{this, "reward/Scroll View",
                                                "Prefab/GUILD_RAID_BEST_GUILD_INFO_LIST"};
};
const Popup<POPUP_guild_raid_best_guild_info> popup{"POPUP_guild_raid_best_guild_info"};

}  // namespace

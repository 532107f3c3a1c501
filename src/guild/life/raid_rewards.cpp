// What a season of guild raids pays, to guilds and to players, and what it has paid.
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/schedules.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"
#include "guild/life/raid_tiers.h"
#include "guild/life/reward_cell.h"
#include "items/item_info.h"
#include "items/player_display.h"
#include "net/messages/guild_raid.h"
#include "rules/board/raid_score.h"
#include "text/string_manager.h"
#include "ui/kit.h"

namespace {

using guildlife::isByPoints;
using guildlife::isIn;
using guildlife::ResultReward;
using items::Part;
using Label = Bound<widget::Label>;
using Tier = GUILD_RAID_RANK_REWARD;

// Lists the reward tiers of a guild raid season for guilds and for players, marks the one the
// player has reached, and in a second popup shows what a finished season has paid. In the first
// popup a tab calls show(), which reads the season's tiers, finds the reached one with ownTier()
// and hands all of them to the rows. The second popup works only from the server message it is
// opened with: each of its two blocks appears if a reward mail came for it. Both distinguish tiers
// by rank from tiers by points.
enum class RewardType { GUILD, SCORE };

// `info` points to a row of the data tables and isn't owned here.
struct RaidTier {
  const Tier* info;
  RewardType type;
  bool isOwn = false;
};

// The tier that the rank has reached or, when none is for that rank, the points. `unit` is what a point counts in the
// tiers' `rateValue`.
std::optional<size_t> ownTier(const std::vector<const Tier*>& tiers, int64_t rank, int64_t point,
                              int64_t unit = 1) {
  // Gives the index of the first tier that fits, so the order of the tiers decides when several
  // do.
  const auto place = [&](const auto& fits) -> std::optional<size_t> {
    const auto found = std::ranges::find_if(tiers, [&](const Tier* tier) { return fits(*tier); });
    return found == tiers.end() ? std::nullopt : std::optional<size_t>(found - tiers.begin());
  };
  // A tier by rank takes precedence. Only if the rank is missing or in no tier's range do the
  // points count.
  if (rank > 0)
    if (const auto found = place([&](const Tier& tier) { return isIn(tier, rank); })) return found;
  // With tiers at 300, 200 and 100 in that order and a unit of 1, 250 points fail the first and
  // reach the second. If the tiers' values are scores and a point is worth 10 of them, a
  // `rateValue` of 3000 is reached at 300 points.
  return point > 0
             ? place([&](const Tier& tier) { return isByPoints(tier) && point >= tier.rateValue / unit; })
             : std::nullopt;
}

class ITEM_guild_raid_popup_ranking_reward_view_list : public ListRow<RaidTier> {
 public:
  void Show(const RaidTier& tier) override;

 private:
  static std::string range(const RaidTier& tier);

  Part itemBestGuild_{this, "best_guild"}, itemBestScore_{this, "best_guild_member"};
  Bound<widget::Texture> grade_{this, "best_guild/title/grade/Texture"},
      place_{this, "best_guild_member/title/rank/label_num_rank/rank_icon"};
  Label name_{this, "best_guild/title/label"}, guildRange_{this, "best_guild/title/rank/label_num"},
      scoreRange_{this, "best_guild_member/title/rank/label_num"},
      scorePlace_{this, "best_guild_member/title/rank/label_num_rank"};
};
const TemplateClass<ITEM_guild_raid_popup_ranking_reward_view_list> row{
    "ITEM_guild_raid_popup_ranking_reward_view_list", "ITEM_GUILD_RAID_POPUP_RANKING_REWARD_VIEW_LIST"};

// The `rateValue` of a tier by points is in hundredths of a percent for guilds, and a score for players.
std::string ITEM_guild_raid_popup_ranking_reward_view_list::range(const RaidTier& tier) {
  const Tier& info = *tier.info;
  if (!isByPoints(info)) return guildlife::rankRange(info.minRank, info.maxRank);
  // A limit of 0 has a text of its own that names 1 as the amount, since ownTier() gives nothing
  // for 0 points.
  if (info.rateValue == 0) return text::of("s2148", StringManager::GetStringFromMoney(1));
  // For a guild a `rateValue` of 1000 reads "10%". For a player the score is turned into raid
  // points first.
  return text::of("s1853", tier.type == RewardType::GUILD ? text::format("{0}%", info.rateValue / 100)
                                                          : StringManager::GetStringFromRaidPoint(
                                                                info.rateValue / util::scorePerRaidPoint));
}

void ITEM_guild_raid_popup_ranking_reward_view_list::Show(const RaidTier& tier) {
  const Tier& info = *tier.info;
  // A tier from 1 to 1 is a single place, one from 4 to 10 a range. The check for at least 1 keeps
  // out tiers by points, whose two ranks may be equal as well.
  const bool isGuild = tier.type == RewardType::GUILD,
             isOnePlace = info.minRank >= 1 && info.minRank == info.maxRank;
  itemBestGuild_->setActive(isGuild);
  itemBestScore_->setActive(!isGuild);
  if (isGuild) {
    util::SetGuildRaidRankIco(grade_, &info);
    name_->setText(text::of(info.rankStringIndex.view()));
    guildRange_->setText(range(tier));
  } else {
    // A single place and a range have separate labels. Both are switched each time, as the row may
    // have shown the other kind before.
    scorePlace_->object().setActive(isOnePlace);
    scoreRange_->object().setActive(!isOnePlace);
    (isOnePlace ? scorePlace_ : scoreRange_)->setText(range(tier));
    if (isOnePlace) util::SetGuildRaidScoreIco(place_, &info);
  }
  const Part& part = isGuild ? itemBestGuild_ : itemBestScore_;
  part->find("my_reward")->setActive(tier.isOwn);
  // The cells are numbered from 1, so `rewardInfo[0]` goes to "item_1". A slot without an item
  // type hides its cell, which also clears what a reused row showed there.
  for (size_t i = 0; i < info.rewardInfo.size(); ++i) {
    const REWARD_ITEM_INFO reward = info.rewardInfo[i];
    const auto cell = part->find(text::format("guild_reward_2set/item_{0}", i + 1));
    cell->setActive(reward.reward_ItemType > 0);
    if (reward.reward_ItemType <= 0) continue;
    const auto icon = cell->find("item");
    icon->get<widget::Texture>()->setPath(
        StringManager::GetTextureNameFromItemType(reward.reward_ItemType, reward.reward_iteminfoID));
    cell->find("Label")->get<widget::Label>()->setText(
        strings().GetItemTypeString(reward.reward_ItemType, reward.reward_iteminfoID) + '\n' +
        strings().GetCountStringFromItemType(reward.reward_ItemType, reward.reward_iteminfo_value));
    // The reward is captured by value, because the tap comes long after this loop has ended.
    items::onTap(*icon, *this, [reward] { util::OnPackageOrItemGetInfo(reward, -1); });
  }
}

class POPUP_guildraid_popup_reward : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void show(RewardType type);

  Rows<ITEM_guild_raid_popup_ranking_reward_view_list> tiers_{
      this, "ScrollView", "Prefab/GUI/Guild/ITEM_GUILD_RAID_POPUP_RANKING_REWARD_VIEW_LIST"};
  Tabs<RewardType> tabs_{
      this, {{RewardType::GUILD, "tab/btn_raid_guild"}, {RewardType::SCORE, "tab/btn_raid_personal"}}};
};
const Popup<POPUP_guildraid_popup_reward> rewards{"POPUP_guildraid_popup_reward"};

void POPUP_guildraid_popup_reward::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  // Has to be set before open(), which fills the list for the first tab through it.
  tabs_.opened = [this](RewardType type) { show(type); };
  tabs_.open(RewardType::GUILD);
}

void POPUP_guildraid_popup_reward::show(RewardType type) {
  const GuildManager& guild = GuildManager::instance();
  const int32_t season = schedules().UserGuildRaidSchedule.season;
  std::vector<RaidTier> tiers;
  // Without a guild or a season `tiers` stays empty, and set() below then clears the list.
  if (const auto& own = guild._ownerGuildInfo; own && season > 0) {
    const bool isGuild = type == RewardType::GUILD;
    const auto rows = isGuild ? tables().GetGuildRaidGuildRankInfoList(season)
                              : tables().GetGuildRaidScoreRankInfoList(season);
    // The player's rank and points come from the damage ranking held by the guild manager. If the
    // player isn't in it, this is null and no tier is marked.
    const auto* player = data::firstWhere(guild._lstGuildRaidRankUserInfo, [](const GuildUserInfo& one) {
      return global().IsOwner(one.account_seq);
    });
    std::optional<size_t> reached;
    if (isGuild)
      reached = ownTier(rows, own->raidRank, own->raidPoint);
    else if (player)
      reached = ownTier(rows, player->raidRank, player->raidPoint, util::scorePerRaidPoint);
    // `tiers.size()` is the index that the new entry is about to get. If `reached` is 2, the mark
    // goes to the third tier, added when two are already there. An empty `reached` equals no
    // index.
    for (const Tier* one : rows) tiers.push_back({one, type, reached == tiers.size()});
  }
  tiers_.set(std::move(tiers));
}

// --- the result

class POPUP_guildraid_popup_ranking_reward_result : public PopupWith<P_GC_GUILD_RAID_REWARD> {
 public:
  void OnInitialized() override;

 private:
  struct Block {
    Block(engine::Component* popup, const std::string& root)
        : root(popup, root),
          point(popup, root + "/point/label"),
          grid(popup, root + "/Grid"),
          rewards{ResultReward{popup, root + "/Grid/reward_guild1"},
                  ResultReward{popup, root + "/Grid/reward_guild2"}} {}
    // Returns whether anything was paid. The caller fills the rank and the medal only then, as the
    // block is hidden otherwise.
    bool show(const std::array<USER_MAIL_INFO, 2>& mails, int64_t score) const;
    Part root;
    Label point;
    Bound<widget::Grid> grid;
    std::array<ResultReward, 2> rewards;
  };

  Block bestRaid_{this, "Root/reward_info/best_raid"}, bestScore_{this, "Root/reward_info/best_shot"};
  Bound<widget::Grid> blocks_{this, "Root/reward_info"};
  Bound<widget::Texture> guildIcon_{this, "Root/reward_info/best_raid/rank/bg/Texture"},
      scoreIcon_{this, "Root/reward_info/best_shot/rank/bg/Texture"};
  Label guildRank_{this, "Root/reward_info/best_raid/rank/num"},
      scoreRank_{this, "Root/reward_info/best_shot/rank/num"},
      plainRank_{this, "Root/reward_info/best_shot/normal/bg/num"};
  Part ranked_{this, "Root/reward_info/best_shot/rank"}, plain_{this, "Root/reward_info/best_shot/normal"};
};
const Popup<POPUP_guildraid_popup_ranking_reward_result> result{
    "POPUP_guildraid_popup_ranking_reward_result"};

bool POPUP_guildraid_popup_ranking_reward_result::Block::show(const std::array<USER_MAIL_INFO, 2>& mails,
                                                              int64_t score) const {
  // One mail with a `seq` above 0 is enough to show the block; the other slot is still given its
  // mail below.
  const bool isPaid = std::ranges::any_of(mails, [](const USER_MAIL_INFO& one) { return one.seq > 0; });
  root->setActive(isPaid);
  if (!isPaid) return false;
  point->setText(StringManager::GetStringFromRaidPoint(score / util::scorePerRaidPoint));
  for (size_t i = 0; i < rewards.size(); ++i) rewards[i].Init(mails[i]);
  // Laid out last, when both slots have been filled.
  grid->reposition();
  return true;
}

void POPUP_guildraid_popup_ranking_reward_result::OnInitialized() {
  PopupWith::OnInitialized();
  InitBack([this] { Close(); }, "Root/btn_ok");
  const P_GC_GUILD_RAID_REWARD& paid = arg();
  if (bestRaid_.show(paid.userMailInfoGuildRank, paid.guildScore)) {
    util::SetGuildRaidRankIco(guildIcon_,
                              guildlife::raidGuildTier(paid.season, paid.guildRank, paid.guildScore));
    guildRank_->setText(text::format("{0}", paid.guildRank));
  }
  if (bestScore_.show(paid.userMailInfoDamageRank, paid.damageScore)) {
    // Looked up by rank alone. A player whose place is in no tier's range gets null, and the plain
    // block with just the number replaces the one with the medal.
    const Tier* tier = guildlife::raidPlayerTier(paid.season, paid.damageRank);
    ranked_->setActive(tier);
    plain_->setActive(!tier);
    util::SetGuildRaidScoreIco(scoreIcon_, tier);
    (tier ? scoreRank_ : plainRank_)->setText(text::format("{0}", paid.damageRank));
  }
  // Comes after both blocks have been shown or hidden, so the layout is based on what is really
  // visible.
  blocks_->reposition();
}

}  // namespace

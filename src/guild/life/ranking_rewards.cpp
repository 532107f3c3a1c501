// What the guilds' week pays, and what it has paid the player.
#include "app/guild_manager.h"
#include "data/records/define.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "guild/life/reward_cell.h"
#include "guild/shared/guild_requests.h"
#include "guild/shared/guild_rights.h"
#include "items/player_display.h"
#include "net/messages/guild.h"
#include "text/string_manager.h"
#include "ui/kit.h"

namespace {

using guildlife::ResultReward;
using items::Part;
using Label = Bound<widget::Label>;

// info points at an entry of the reward table and owns nothing, so the table must outlive the
// rows. isOwn marks the tier the player's guild has reached.
struct WeekTier {
  const RANK_REWARD_GUILD_INFO* info;
  bool isOwn = false;
};

class ITEM_guild_popup_ranking_reward_view_list : public ListRow<WeekTier> {
 public:
  void Show(const WeekTier& tier) override;

 private:
  static std::string range(const RANK_REWARD_GUILD_INFO& info);

  Bound<widget::Texture> texGuildRankGradeIco_{this, "title/grade/Texture"}, mvpIcon_{this, "item"};
  Label lblRankRange_{this, "title/rank/label_num"}, lblRewardGrade_{this, "title/label"},
      mvpName_{this, "mvp_reward/label"};
  Part goHighlight_{this, "my_reward"}, three_{this, "guild_reward"}, two_{this, "guild_reward_2set"};
  BoundList<engine::Object> threeCells_{this, "guild_reward/item_{1..3}"},
      twoCells_{this, "guild_reward_2set/item_{1..2}"};
};
const TemplateClass<ITEM_guild_popup_ranking_reward_view_list> row{
    "ITEM_guild_popup_ranking_reward_view_list", "ITEM_GUILD_POPUP_RANKING_REWARD_VIEW_LIST"};

// A rank_min of -1 marks a tier set by score instead of rank. Such a tier shows its lower bound,
// unless that is 0; then the text gets the first score above the tier, so a scoreMax of 999 is
// shown as 1000.
std::string ITEM_guild_popup_ranking_reward_view_list::range(const RANK_REWARD_GUILD_INFO& info) {
  if (info.rank_min != -1) return guildlife::rankRange(info.rank_min, info.rank_max);
  return info.scoreMin != 0 ? text::of("s1853", StringManager::GetStringFromMoney(info.scoreMin))
                            : text::of("s2148", StringManager::GetStringFromMoney(info.scoreMax + 1));
}

void ITEM_guild_popup_ranking_reward_view_list::Show(const WeekTier& tier) {
  const RANK_REWARD_GUILD_INFO& info = *tier.info;
  const auto icon = [](const REWARD_ITEM_INFO& reward) {
    return StringManager::GetTextureNameFromItemType(reward.reward_ItemType, reward.reward_iteminfoID);
  };
  const auto name = [](const REWARD_ITEM_INFO& reward) { return strings().GetItemCountString(reward, true); };
  lblRankRange_->setText(range(info));
  lblRewardGrade_->setText(text::of(info.rankStringIndex.view()));
  util::SetGuildRankIco(texGuildRankGradeIco_, &info);
  mvpIcon_->setPath(icon(info.rewardItemInfoMvp));
  mvpName_->setText(name(info.rewardItemInfoMvp));
  goHighlight_->setActive(tier.isOwn);

  std::vector<const REWARD_ITEM_INFO*> rewards;
  // Entries with a type of 0 or less are empty and dropped, which closes the gaps: types 5, 0, 7
  // become two rewards in cells 1 and 2.
  for (const REWARD_ITEM_INFO& one : info.rewardItemInfo)
    if (one.reward_ItemType > 0) rewards.push_back(&one);
  // The prefab holds two separate sets of cells and one of them is on at a time. Three rewards use
  // the set of three; with a single reward the set of two is used and its second cell is hidden.
  const bool isThree = rewards.size() > 2;
  three_->setActive(isThree);
  two_->setActive(!isThree);
  const auto& cells = isThree ? threeCells_ : twoCells_;
  for (size_t i = 0; i < cells.size(); ++i) {
    // Set both ways, so a row shown again for another tier keeps no cell from before. The check
    // below must come before rewards[i], as there can be fewer rewards than cells.
    cells[i]->setActive(i < rewards.size());
    if (i >= rewards.size()) continue;
    cells[i]->find("item")->get<widget::Texture>()->setPath(icon(*rewards[i]));
    cells[i]->find("Label")->get<widget::Label>()->setText(name(*rewards[i]));
  }
}

class POPUP_guild_popup_ranking_reward_view : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    const auto& own = guild()._ownerGuildInfo;
    // Null without a guild, and then no row is highlighted. The comparison below tests reached
    // before it reads its id.
    const RANK_REWARD_GUILD_INFO* reached = own ? guild().GetRankRewardGuildInfo(*own) : nullptr;
    std::vector<WeekTier> tiers;
    for (const RANK_REWARD_GUILD_INFO& one : tables()._rankRewardGuildInfoList)
      tiers.push_back({&one, reached && one.id == reached->id});
    tiers_.set(std::move(tiers));
  }

 private:
  Rows<ITEM_guild_popup_ranking_reward_view_list> tiers_{
      this, "ScrollView", "Prefab/GUI/Guild/ITEM_GUILD_POPUP_RANKING_REWARD_VIEW_LIST"};
};
const Popup<POPUP_guild_popup_ranking_reward_view> view{"POPUP_guild_popup_ranking_reward_view"};

// --- the result

class POPUP_guild_popup_ranking_reward_result : public PopupWith<P_GC_USE_RANK_REWARD_GUILD> {
 public:
  void OnInitialized() override;

 private:
  Bound<widget::Grid> grid_{this, "Grid"};
  Bound<widget::Texture> texGuildRankGradeIco_{this, "rank/bg/Texture"};
  Label lblGuildRank_{this, "rank/num"}, lblGuildRankPoint_{this, "point/label"};
  // The order matters: the first three cells take the rewards for the rank, or the master's coins
  // and two of them, and the fourth takes the MVP reward.
  std::array<ResultReward, 4> item_{
      ResultReward{this, "Grid/reward_guild1"}, ResultReward{this, "Grid/reward_guild2"},
      ResultReward{this, "Grid/reward_guild3"}, ResultReward{this, "Grid/reward_guild4"}};
};
const Popup<POPUP_guild_popup_ranking_reward_result> result{"POPUP_guild_popup_ranking_reward_result"};

void POPUP_guild_popup_ranking_reward_result::OnInitialized() {
  PopupWith::OnInitialized();
  InitBack([this] { Close(); }, "btn_ok");
  const auto& own = guild()._ownerGuildInfo;
  // A rank of 0 or less counts as no rank and gives "-", just as a missing guild does. The points
  // below have no such test, so a guild with 0 points shows its 0.
  lblGuildRank_->setText(own && own->rank > 0 ? StringManager::GetOrdinalNumber(own->rank) : "-");
  lblGuildRankPoint_->setText(own ? StringManager::GetStringFromMoney(own->week_rankpoint) : "-");
  util::SetGuildRankIco(texGuildRankGradeIco_, own ? guild().GetRankRewardGuildInfo(*own) : nullptr);

  // The master sees first what has come into the guild's treasure, in place of the third reward.
  std::array<USER_MAIL_INFO, 3> rewards = arg().userMailInfo_rank;
  if (isGuildMaster() && arg().commonCoin > 0) {
    USER_MAIL_INFO coins;
    // This record is made here and did not come by mail. It still needs a seq of at least 1,
    // because ResultReward::Init hides the cell for anything lower.
    coins.seq = 1;
    coins.itemType = Define::ITEM_TYPE::ITEM_TYPE_GUILD_COMMON_COIN;
    coins.itemValue = arg().commonCoin;
    // Mails A, B, C become coins, A, B. Only the local copy changes; arg() keeps all three.
    rewards = {coins, arg().userMailInfo_rank[0], arg().userMailInfo_rank[1]};
  }
  for (size_t i = 0; i < rewards.size(); ++i) item_[i].Init(rewards[i]);
  item_[3].Init(arg().userMailInfo_mvp);
  // Comes after the Init calls, since they switch cells on or off and the grid has to be laid out
  // for those that remain.
  grid_->reposition();
  // Nothing here waits for an answer; the popup is already filled from the message it was opened
  // with.
  NetworkProcess::Send_CG_GUILD_DISPATCH_INFO();
}

}  // namespace

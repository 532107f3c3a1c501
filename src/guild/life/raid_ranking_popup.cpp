// The raid season's guilds by their points, and all players by the damage they have done.
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/schedules.h"
#include "data/records/rows_guild_activity.h"
#include "guild/guild_texts.h"
#include "guild/life/raid_tiers.h"
#include "guild/life/ranked_guild.h"
#include "guild/management/guild_info_popup.h"
#include "items/icons/user_widgets.h"
#include "items/player_display.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/user_info_arg.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

// Shows the ranking of a raid season in two tabs, guilds by points and players by damage.
// RequestRankInfo fetches both lists once, sorts them and decides for each whether the player's
// own entry is in it; SetState then shows one list in one of two scroll views. With the "top" view
// the player's own row stands below the list, and its button scrolls the list to the same entry.
// One row class draws guilds and players alike, in the list and below it, and opens their details.
int32_t season() { return schedules().UserGuildRaidSchedule.season; }

// False for every guild while the player has none, so the row then never takes the "my" look for a
// guild.
bool isOwn(const GuildInfo& one) {
  return guild()._ownerGuildInfo && one.guild_seq == guild()._ownerGuildInfo->guild_seq;
}
bool isOwn(const GuildUserInfo& one) { return global().IsOwner(one.account_seq); }

std::string points(int64_t points) {
  return points < 1 ? "-" : StringManager::GetStringFromRaidPoint(points);
}

// rank() and isOwn() read the user as soon as there is no guild, so an entry with neither must not
// reach them or a row.
struct RaidRanker {
  std::optional<GuildInfo> guild;  // either the guild or the user is set
  std::optional<GuildUserInfo> user;
  int64_t rank() const { return guild ? guild->raidRank : user->raidRank; }
  bool isOwn() const { return guild ? ::isOwn(*guild) : ::isOwn(*user); }
};

class ITEM_guildraid_popup_ranking_list : public ListRow<RaidRanker> {
 public:
  void Show(const RaidRanker& one) override { Refresh(one, false); }
  void Refresh(const RaidRanker& one, bool isMyInfo);  // `isMyInfo`: this is the player's row below the list

 private:
  void showGuild(engine::Object& root, const GuildInfo& info) const;
  void showUser(engine::Object& root, const GuildUserInfo& info) const;
  void openDetails() const;

  Part goGuild_{this, "best_raid"}, goUser_{this, "bestshot"};
  // A copy and not a reference: the row below the list is filled from a local variable in
  // SetState(), and openDetails() needs the entry long after that.
  std::optional<RaidRanker> shown_;
};
using Row = ITEM_guildraid_popup_ranking_list;
const TemplateClass<Row> row{"ITEM_guildraid_popup_ranking_list", "GUILDRAID_POPUP_RANKING_LIST"};

class POPUP_guildraid_popup_ranking : public POPUP_Base {
 public:
  void OnInitialized() override;
  void MoveMyRank();

 private:
  // TOP: the player's own entry is in the list, or the list is empty. Then its row stands below the list, too.
  enum STATE { NONE, GUILD_TOP, GUILD_OTHER, PERSONAL_TOP, PERSONAL_OTHER };

  engine::Routine RequestRankInfo();
  void SetState(STATE state);

  static constexpr const char* rowTemplate = "Prefab/GUI/Guild/GUILDRAID_POPUP_RANKING_LIST";
  Rows<Row> gridReuseTop_{this, "all_rank/ScrollViewTop", rowTemplate},
      gridReuse_{this, "all_rank/ScrollViewOwnerNear", rowTemplate};
  Part scrollViewTop_{this, "all_rank/ScrollViewTop"}, scrollViewOther_{this, "all_rank/ScrollViewOwnerNear"},
      ownRow_{this, "all_rank/myInfo"}, guilds_{this, "tab/btn_guild"}, players_{this, "tab/btn_personal"};
  TabButton btnTabGuild_, btnTabPersonal_;
  std::vector<RaidRanker> lstGuildRank_, lstGuildUser_;
  // The two tab states stay NONE until the answers are in. A tab tapped before that calls
  // SetState(NONE), which equals `state_` and returns at once, so no half-loaded list is shown.
  STATE state_ = NONE, stateGuild_ = NONE, stateUser_ = NONE;
};
const Popup<POPUP_guildraid_popup_ranking> popup{"POPUP_guildraid_popup_ranking"};

// --- a guild or a player

void Row::Refresh(const RaidRanker& one, bool isMyInfo) {
  shown_ = one;
  goGuild_->setActive(one.guild.has_value());
  goUser_->setActive(one.user.has_value());
  engine::Object& layout = one.guild ? *goGuild_ : *goUser_;
  // Places up to 3 get the "top_rank" look, from 4 on the normal one. The player's own entry
  // overrides both with "my", wherever it stands.
  std::string_view look = one.rank() < 4 ? "top_rank" : "normal_rank";
  if (isMyInfo || one.isOwn()) look = "my";
  // Each layout holds all three looks as children. Every one is switched, so a reused row doesn't
  // keep the look of its previous entry.
  for (const std::string_view root : {"my", "top_rank", "normal_rank"})
    layout.find(root)->setActive(root == look);
  engine::Object& root = *layout.find(look);
  if (one.guild)
    showGuild(root, *one.guild);
  else
    showUser(root, *one.user);
  const auto details = root.find("btn_detail_info"), ownPlace = root.find("btn_myrank");
  details->setActive(!isMyInfo);
  items::onTap(*details, *this, [this] { openDetails(); });
  // Not every look has this button, so a missing one ends the setup here. Where it exists, it is
  // shown only in the row below the list.
  if (!ownPlace) return;
  ownPlace->setActive(isMyInfo);
  items::onTap(*ownPlace, *this, [this] {
    if (auto* window = items::hostOf<POPUP_guildraid_popup_ranking>(*this)) window->MoveMyRank();
  });
}

void Row::showGuild(engine::Object& root, const GuildInfo& info) const {
  const auto label = [&](std::string_view path) { return root.find(path)->get<widget::Label>(); };
  util::SetNationalFlag(root.find("national_flag/flag")->get<widget::Texture>(), info.mcc);
  guildlife::showNames(*label("name/label_guildname"), *label("name/label_name"), info);
  // Without a running season the place is passed as 0 and the points are "-", whatever old values
  // the guild's record still holds. The medal is looked up by season, so it is set only when there
  // is one.
  const bool isSeason = season() >= 1;
  label("rank/label_num")->setText(guildPlaceText(isSeason ? info.raidRank : 0));
  label("guild_point/label")->setText(isSeason ? points(info.raidPoint) : "-");
  if (isSeason)
    util::SetGuildRaidRankIco(root.find("grade/Texture")->get<widget::Texture>(),
                              guildlife::raidGuildTier(season(), info.raidRank, info.raidPoint));
}

void Row::showUser(engine::Object& root, const GuildUserInfo& info) const {
  util::SetRaidScoreRank(*root.find("grade"), info.raidRank);
  root.find("raid_point/lb_score")->get<widget::Label>()->setText(points(info.raidPoint));
  ITEM_UserPic& picture = items::placed<ITEM_UserPic>(*root.find("PI_IMG/picture"), "Prefab/ITEM_USER_PIC");
  picture.ShowUserInfoPopupFlag(false);
  picture.Refresh(info.account_seq, info.mcc, info.pin);
  root.find("PI_IMG/lb_guild")->get<widget::Label>()->setText(info.guidName);
  root.find("PI_IMG/lb_name")->get<widget::Label>()->setText(info.nickname);
}

// Refresh() stores `shown_` before it binds the tap, so there is an entry here. One whose key is
// below 1 gets a message and no popup.
void Row::openDetails() const {
  if (shown_->guild) {
    if (shown_->guild->guild_seq < 1) return PopupManager::ShowToastID("ERROR_INVALID_GUILDKEY");
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::GUILD_INFO, .arg = GuildInfoArg{*shown_->guild, true}});
    return;
  }
  if (shown_->user->account_seq < 1) return PopupManager::ShowToastID("ERROR_INVALID_USERKEY");
  PopupManager::ShowPopupEx({.popupType = PopupType::USER_INFO,
                             .arg = UserInfoArg{shown_->user->account_seq, UserInfoArg::InfoType::RAID}});
}

// --- the popup

void POPUP_guildraid_popup_ranking::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  btnTabGuild_.Init(&*guilds_, [this] { SetState(stateGuild_); }, this);
  btnTabPersonal_.Init(&*players_, [this] { SetState(stateUser_); }, this);
  // The tabs are set by hand at first, because SetState() would already fill a list. It takes over
  // when RequestRankInfo() is done.
  btnTabGuild_.SetOn(true);
  btnTabPersonal_.SetOn(false);
  ownRow_->setActive(false);
  scrollViewOther_->setActive(false);
  start(RequestRankInfo());
}

engine::Routine POPUP_guildraid_popup_ranking::RequestRankInfo() {
  const int32_t season = ::season();
  // Without a season or a guild nothing is requested. Both tabs become "top" with empty lists, so
  // they can still be switched.
  if (season < 1 || !guild()._ownerGuildInfo) {
    stateGuild_ = GUILD_TOP;
    stateUser_ = PERSONAL_TOP;
    SetState(GUILD_TOP);
    co_return;
  }
  // The requests run one after the other, and the lists are read from the guild manager only after
  // both have returned.
  co_await guild().SendGuildRaidGuildRankList(guild()._ownerGuildInfo->guild_seq, season);
  co_await guild().SendGuildRaidDamageRankList(global().account_Seq, season);
  for (const GuildInfo& one : guild()._lstGuildRaidRankInfo) lstGuildRank_.push_back({.guild = one});
  for (const GuildUserInfo& one : guild()._lstGuildRaidRankUserInfo) lstGuildUser_.push_back({.user = one});
  // Ascending by rank, so place 1 comes first. The sort is stable: entries with the same rank stay
  // in the order they arrived in.
  for (auto* list : {&lstGuildRank_, &lstGuildUser_}) std::ranges::stable_sort(*list, {}, &RaidRanker::rank);
  // If the list has places 1 to 100 and the own guild is 40th, this is true and its row is
  // repeated below. If the guild isn't among them, the other scroll view is used, without that
  // row.
  const auto isTop = [](const std::vector<RaidRanker>& list) {
    return list.empty() || std::ranges::any_of(list, &RaidRanker::isOwn);
  };
  stateGuild_ = isTop(lstGuildRank_) ? GUILD_TOP : GUILD_OTHER;
  stateUser_ = isTop(lstGuildUser_) ? PERSONAL_TOP : PERSONAL_OTHER;
  SetState(stateGuild_);
}

void POPUP_guildraid_popup_ranking::SetState(STATE state) {
  // A second tap on the open tab ends here and keeps the scroll position.
  if (state == state_) return;
  state_ = state;
  const bool isGuild = state == GUILD_TOP || state == GUILD_OTHER,
             isTop = state == GUILD_TOP || state == PERSONAL_TOP;
  scrollViewTop_->setActive(isTop);
  scrollViewOther_->setActive(!isTop);
  btnTabGuild_.SetOn(isGuild);
  btnTabPersonal_.SetOn(!isGuild);
  (isTop ? gridReuseTop_ : gridReuse_).set(isGuild ? lstGuildRank_ : lstGuildUser_);
  const bool isKnown = isGuild ? guild()._ownerGuildInfo.has_value() : guild()._ownerInfo.has_value();
  ownRow_->setActive(isTop && isKnown);
  // The own row is filled only when it is visible; it needs both the "top" view and a known guild
  // or member record.
  if (!isTop || !isKnown) return;
  RaidRanker own;
  if (isGuild)
    own.guild = guild()._ownerGuildInfo;
  else {
    own.user = guild()._ownerInfo;
    // The guild's name is taken from the player's global data. It is written to the copy in `own`,
    // so the guild manager's record stays as it is.
    own.user->guidName = global().OwnerInfo.guildName.str();
  }
  ownRow_->getOrAdd<Row>().Refresh(own, true);
}

// Only the "top" list is searched, because the button that leads here belongs to the row shown
// with it. If the list is empty, nothing is found and nothing moves.
void POPUP_guildraid_popup_ranking::MoveMyRank() {
  if (const auto own = gridReuseTop_.find([](const RaidRanker& one) { return one.isOwn(); }))
    gridReuseTop_.scrollTo(*own, UIGridReuse::CENTER, true);
}

}  // namespace

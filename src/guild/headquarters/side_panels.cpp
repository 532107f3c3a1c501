/*
 * Draws the panels for the guild's profile, donations, week's ranking and raid, and sends what the
 * player asks for there. Each `Refresh` reads the shared guild manager anew and copes with an
 * absent guild, so it can run again after a change. Taps open a popup or start a routine, and a
 * routine that waits tests the guild again before it goes on. The two ranking panels get lists
 * that are already divided, one for the fixed top rows and one for the scrolled rest.
 */
#include "guild/headquarters/side_panels.h"

#include "app/guild_loss.h"
#include "app/guild_manager.h"
#include "app/remembered.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "data/records/rows_guild.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "guild/guild_texts.h"
#include "guild/headquarters/green_button.h"
#include "guild/shared/guild_requests.h"
#include "guild/shared/guild_rights.h"
#include "items/icons/item_parts.h"
#include "items/owned/inventory.h"
#include "items/player_display.h"
#include "rules/guild_rewards.h"
#include "rules/refusal.h"
#include "society/profiles/national_flag_arg.h"
#include "text/amount_in_words.h"
#include "text/string_manager.h"
#include "ui/popup_types.h"
#include "ui/row_setup.h"

namespace {

// Shown in place of a name, rank or score that doesn't exist.
constexpr std::string_view nothing = "-";

// Empty when no guild is known, so it has to be tested before `->`, and again after a wait in a
// routine.
const std::optional<GuildInfo>& own() { return guild()._ownerGuildInfo; }

const GUILD_COMMON_REWARD* donation() {
  return guildCommonReward(Define::GUILD_COMMON_REWARD_INFO::GUILD_COIN_DONATE);
}

// Today. The service tells the count of the last day with a donation.
int64_t donated() {
  const auto& member = guild()._ownerInfo;
  if (!member) return 0;
  const int64_t last = member->guildCoin_donate_time;
  // If the day begins at 1000, a last donation at 999 gives 0 and one at 1000 gives the stored
  // count. A time of 0 isn't taken for an old day, so the count is then used as it stands.
  return last > 0 && last < TimeManager::NowDayTime() ? 0 : member->guildCoin_donate_count;
}
int64_t mostDonations() { return setting(GLOBAL_DATA::MAX_GUILD_COIN_DONATE_COUNT); }

// The first reason that applies is the one the player is told. With the limit reached and no coins
// left, the toast speaks of the limit. An empty `Refusal` means that the donation may go ahead.
Refusal whyNoDonation() {
  if (const Refusal tooEarly = guild().whyNoActivity()) return tooEarly;
  if (donated() >= mostDonations()) return Refusal::toast("s_guild_donate_limit");
  // A missing price record is refused here too, which lets the question in
  // `OnButton_btn_GuildCoinDonate` dereference `donation()`.
  if (!donation() || inventory().GetGuildCoinCount() < guild().GetDonateItemValue())
    return Refusal::toast("s_guild_donate_less");
  if (guild().GetGuildLevel() >= tables().GetMaxGuildLevel()) return Refusal::toast("guild_common_level_max");
  return {};
}

}  // namespace

// --- flag, name and level

void GUIAgitGuildInfo::Initialize() {
  items::onTap(*frame_, *this, [this] { OnButton_btn_flag(); });
  // The level is read at the tap, not at the setup, so the popup gets the current one.
  items::onTap(*goBtnGuildInfo_, *this, [] {
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::GUILD_POPUP_BUFF_INFO, .arg = guild().GetGuildLevel()});
  });
}

void GUIAgitGuildInfo::Refresh() {
  if (!own()) return util::SetEmpty(texGuildFlag_, lblGuildName_, lblGuildLevel_);
  util::SetNationalFlag(texGuildFlag_, own()->mcc);
  lblGuildName_->setText(own()->guildname);
  lblGuildLevel_->setText("Lv" + std::to_string(guild().GetGuildLevel()));
}

void GUIAgitGuildInfo::OnButton_btn_flag() {
  // The frame takes taps from everybody, so the right is checked here. For other members nothing
  // happens, not even a toast.
  if (!leadsGuild()) return;
  // The popup may outlive this panel. The callback holds a `Ref` and tests it, where a bare `this`
  // could dangle.
  const engine::Ref<GUIAgitGuildInfo> self = *this;
  PopupManager::ShowPopupEx({.popupType = PopupType::NATIONAL_FLAG_SETTING,
                             .arg = NationalFlagArg{NationalFlagArg::TYPE::GUILD, [self](int32_t mcc) {
                                                      if (self) self->start(self->changeFlag(mcc));
                                                    }}});
}

engine::Routine GUIAgitGuildInfo::changeFlag(int32_t mcc) {
  // After a refused change the old flag stays. After a success the guild is fetched again, so the
  // panel draws what the manager then holds and not simply what was picked.
  if (!co_await guild().SendGuildChangeFlag(mcc)) co_return;
  co_await guild().SendOwnerGuildInfo();
  Refresh();
}

// --- notice, experience and donations

void GUIAgitGuildDonate::Initialize() {
  leave_->clicked.set([this] { start(ProcessLeave(), "leave"); }, this);
  goBtnSetting_->clicked.set([] { PopupManager::ShowPopupEx({.popupType = PopupType::GUILD_POPUP_MANAGE}); },
                             this);
  goBtnDonate_->clicked.set([this] { start(OnButton_btn_GuildCoinDonate(), "donate"); }, this);
}

void GUIAgitGuildDonate::Refresh() {
  // This stands before the early return, so that the management button is hidden without a guild
  // as well.
  goBtnSetting_->object().setActive(own() && leadsGuild());
  if (!own())
    return util::SetEmpty(lblGuildExp_, lblGuildMasterNick_, lblGuildNotice_, lblGuildDonateCount_,
                          lblGuildDonateValue_, texGuildDonateIco_);
  lblGuildMasterNick_->setText(own()->nickname);
  lblGuildNotice_->setText(own()->notice);
  showExperience();
  lblGuildDonateCount_->setText(text::format("{0}/{1}", donated(), mostDonations()));
  // Only `whyNoActivity` decides the look. A used-up limit or too few coins don't change it;
  // `whyNoDonation` tells of them at the tap.
  showGreen(*goBtnDonate_, !guild().whyNoActivity());
  if (const auto* price = donation()) {
    texGuildDonateIco_->setPath(
        StringManager::GetTextureNameFromItemType(price->donate_ItemType, price->donate_ItemID));
    lblGuildDonateValue_->setText(std::to_string(guild().GetDonateItemValue()));
  }
}

// What the guild has gained since its last level, and needs for the next one. At the highest level the bar is
// full.
void GUIAgitGuildDonate::showExperience() {
  const auto& levels = tables()._guildLevelSettingList;
  const int32_t level = guild().GetGuildLevel();
  const auto expOf = [&](int32_t wanted) {
    const auto* row = data::firstWhere(levels, [&](const auto& one) { return one.level == wanted; });
    return row ? row->exp : 0;
  };
  // The table holds total experience. If level 2 stands at 100 and level 3 at 250, a guild of
  // level 2 with 160 has gained 60 of 150, and the bar is at 0.4. At the highest level both
  // numbers stay equal, which gives 1.
  int64_t gained = expOf(level), needed = gained;
  if (level < tables().GetMaxGuildLevel()) {
    needed = expOf(level + 1) - gained;
    gained = own()->guild_exp - (level == 1 ? 0 : gained);
  }
  lblGuildExp_->setText(text::format("[ffb900]{0}[-]/{1}", StringManager::GetStringThousandMarking(gained),
                                     StringManager::GetStringThousandMarking(needed)));
  // `needed` is 0 when the highest level has no row, for example. The test avoids a division by
  // zero and draws a full bar.
  proGuildExp_->setValue(needed > 0 ? static_cast<float>(gained) / static_cast<float>(needed) : 1);
}

// The master can leave only when there is no other member. The guild is then dissolved, so what was known at the
// beginning of the visit isn't enough: somebody may have joined since.
engine::Routine GUIAgitGuildDonate::ProcessLeave() {
  // The second request isn't sent when the first has failed.
  const bool isKnown = co_await guild().SendOwnerGuildInfo() && co_await guild().SendOwnerInfo();
  // Asked before the exit below, so the player is told even if the routine ends there.
  if (isMembershipInDoubt()) PopupManager::ShowToastID("NONE_GUILD");
  // `own()` may have changed during the waits, and the rest dereferences it.
  if (!isKnown || !own()) co_return;
  Refresh();  // a new master is sent to "Manage"
  // Taken once, so that the question and the request sent by OK agree even if the grade changes
  // while the popup is open.
  const bool isMaster = isGuildMaster();
  // The count includes the master: 1 goes on to the question, 2 stops here.
  if (isMaster && own()->user_count_cur > 1) {
    PopupManager::ShowPopupEx({.message = text::of("GUILD_LEAVE_MASTER_LIMIT")});
    co_return;
  }
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::OKCANCEL,
       .message = text::of(isMaster ? "GUILD_MANAGE_DELETE_MSG" : "GUILD_LEAVE_MSG", own()->guildname),
       .message2 = text::of("s2731"),
       .okAction =
           [isMaster] {
             if (isMaster)
               NetworkProcess::Send_CG_DELETE_GUILD();
             else
               NetworkProcess::Send_CG_LEAVE_GUILD();
           },
       .use_two_label = true});
}

engine::Routine GUIAgitGuildDonate::OnButton_btn_GuildCoinDonate() {
  if (refused(whyNoDonation())) co_return;
  const auto question = [] {
    const GUILD_COMMON_REWARD& price = *donation();
    return text::of("s_guild_donate_yn",
                    amountInWords(price.donate_ItemType, guild().GetDonateItemValue(), price.donate_ItemID),
                    price.exp);
  };
  // Nothing is sent without a yes. The coins' `GetGuildCoinSeq` is read after the answer, since
  // the inventory may have changed while the popup was open.
  if (co_await confirmPrice(question))
    NetworkProcess::Send_CG_DONATE_GUILD_COIN(inventory().GetGuildCoinSeq());
}

// --- the week's ranking

void GUIAgitGuildRank::Refresh(const AgitMembers& members) {
  TabButton(&*tab_).SetOn(true);
  // A row is visible if the guild has that many members, but named only if that many are ranked.
  // With two members, one of them ranked, the first row has a name, the second has dashes and the
  // third is hidden.
  for (size_t i = 0; i < top_.size(); ++i) {
    const bool isRanked = i < members._lstRanker.size();
    top_[i]->setActive(i < members._lstGuildUserInfo.size());
    names_[i]->setText(isRanked ? members._lstRanker[i].nickname : nothing);
    points_[i]->setText(isRanked ? GetGuildRankPointStr(members._lstRanker[i], true) : nothing);
  }
  std::vector<RankedMember> others;
  // `isRaid` keeps its default of false, so the row shows the week's points.
  for (const GuildUserInfo& one : members._lstUnRanker) others.push_back({one});
  others_.update(std::move(others));
  // With a rank below 1 the score is a dash too, even if there are points.
  const bool isRanked = own() && own()->rank >= 1;
  lblGuildRank_->setText(guildPlaceText(own() ? own()->rank : 0));
  lblGuildRankPoint_->setText(isRanked ? StringManager::GetStringFromMoney(own()->week_rankpoint)
                                       : std::string(nothing));
}

// --- the raid

// The lobby marks a raid as new until the player has seen its season here.
void GUIAgitGuildRaid::Initialize() const {
  // Without a running season the remembered one is left as it is.
  if (const int32_t season = schedules().UserGuildRaidSchedule.season; season > 0)
    remembered::raidSeasonSeen.set(season);
}

void GUIAgitGuildRaid::Refresh(const AgitMembers& members) {
  // Zeros stand in for an absent guild, so the tests below cover both that and a guild without a
  // rank or points.
  const int64_t rank = own() ? own()->raidRank : 0, point = own() ? own()->raidPoint : 0;
  lblGuildRaidRank_->setText(rank < 1 ? std::string(nothing) : std::to_string(rank));
  lblGuildRaidPoint_->setText(point < 1 ? std::string(nothing)
                                        : StringManager::GetStringFromRaidPoint(point));
  for (size_t i = 0; i < names_.size(); ++i) {
    // The rows aren't hidden as in the week's ranking: one without a ranked member keeps its place
    // and shows dashes.
    const bool isRanked = i < members._lstRaidRanker.size();
    names_[i]->setText(isRanked ? members._lstRaidRanker[i].nickname : nothing);
    points_[i]->setText(isRanked ? StringManager::GetStringFromRaidPoint(members._lstRaidRanker[i].raidPoint)
                                 : std::string(nothing));
  }
  std::vector<RankedMember> others;
  for (const GuildUserInfo& one : members._lstRaidOther) others.push_back({one, true});
  grOther_.update(std::move(others));
}

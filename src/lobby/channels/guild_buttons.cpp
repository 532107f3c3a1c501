#include "lobby/channels/guild_buttons.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/schedules.h"
#include "app/tickets.h"
#include "core/time_manager.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "guild/guild_texts.h"
#include "guild/shared/guild_events.h"
#include "guild/shared/guild_requests.h"
#include "guild/shared/raid_tickets.h"
#include "items/owned/wallet_rules.h"
#include "lobby/match_setting/game_setting_arg.h"
#include "lobby/match_setting/stakes.h"
#include "rules/ladder_grades.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/near_match.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/while_allowed.h"

namespace {

void tell(std::string_view key) { PopupManager::ShowPopupEx({.message = text::of(key)}); }

bool lacksVeyForMatch() { return util::hasLessVeyThan(UIDefine::GUILDMATCH_LIMIT_VEY); }

}  // namespace

// --- the guild's matches

void GUIChannelGuildButton::Initialize() {
  items::onTap(object(), *this, [this] { OnButton_btn_guild_league(); });
  stake_->setText(stakeLine(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_GUILD_MINOR));
  Refresh();
}

void GUIChannelGuildButton::Refresh() { restart(Co_Update(), "Co_Update"); }

engine::Routine GUIChannelGuildButton::Co_Update() {
  for (;;) {
    RefreshGuildMatchPlayCount();
    RefreshGuildMatch();
    co_await engine::seconds(1);
  }
}

void GUIChannelGuildButton::RefreshGuildMatch() {
  const bool isMember = GuildManager::IsGuildJoin(), isMatchDay = guild().IsGuildMatchDay();
  lblRemainedMatchTime_->setText(isMember ? GetGuildRemainTime(true) : text::of("Guild_button_noguuld"));
  goOff_->setActive(!isMatchDay);
  // A player with too little Vey reads that where the plays would stand.
  lacksVey_->setActive(lacksVeyForMatch());
  goTicketInfo_->setActive(isMatchDay && !lacksVeyForMatch());
}

void GUIChannelGuildButton::RefreshGuildMatchPlayCount() {
  const Recharge matches = util::guildMatches();
  lblRemainedChargeTime_->setText(matches.isFull ? text::of("Guild_Ticket_Max")
                                                 : strings().TimeToStrHMS(matches.untilNext));
  lblStamina_->setText(std::to_string(matches.count));
}

void GUIChannelGuildButton::OnButton_btn_guild_league() {
  if (refused(ladder::whyNoGuildMatch(global().gameRecordInfo.ladderPlayCount))) return;
  if (lacksVeyForMatch()) return PopupManager::ShowToastID("LACK_VEY_GUILD_MATCH");
  if (!GuildManager::IsGuildJoin()) return tell("Guild_Guide_Popup1");
  if (!guild().IsGuildMatchDay()) {
    Refresh();
    return tell("NONE_GUILD_TIME");
  }
  if (!guild().IsGuildMatchTime()) return PopupManager::ShowToastID("NONE_GUILD_TIME");
  if (!guild()._ownerInfo) return tell("NONE_GUILD");
  if (util::GetGuildStaminaCount() > 0) {
    unlessOwnMatchIsNear(*this, [this] { restart(ShowGuildMatchPopup(), "ShowGuildMatchPopup"); });
  } else if (tables()._rank_info_guild->sellPlayCount < 1) {
    PopupManager::ShowToastID("Guild_NoMoreStamina_Alert");
  } else {
    showWhileAllowed([] { return guild().IsGuildMatchDay() ? Refusal() : Refusal::toast("NONE_GUILD_TIME"); },
                     {.popupType = PopupType::CHARGE_GUILD_TICKET});
  }
}

engine::Routine GUIChannelGuildButton::ShowGuildMatchPopup() {
  co_await guild().SendOwnerInfo();
  if (!guild()._ownerInfo) {
    tell("FIRED_BY_GUILD");
    co_return;
  }
  if (!guild()._ownerInfo->participate_guild_game) {
    PopupManager::ShowToastID("CHECK_GUILDMATCH_PARTICITATION");
    co_return;
  }
  const auto setting = PopupManager::ShowPopupEx(
      {.popupType = PopupType::POPUP_GAME_SETTING,
       .arg = GameSettingArg{._selectPlayType = SELECT_PLAY_TYPE::GUILD, ._isHost = true}});
  // Whoever is put out of the guild meanwhile can't play for it.
  guildNews_ = {};
  guildNews_ += guildEvents().OnFinish_GC_USER_GUILD_EVENT_LIST.listen([this, setting] {
    if (GuildManager::IsGuildJoin()) return;
    RefreshGuildMatch();
    if (setting) PopupManager::ClosePopupEx(setting.get());
  });
  guildEvents()._lstGuildEventInfo.clear();
  NetworkProcess::Send_CG_USER_GUILD_EVENT_LIST(0);
}

// --- the raid

void GUIChannelGuildRaidButton::Initialize() {
  items::onTap(object(), *this, [this] { OnButton_btn_guild_raid(); });
  stake_->setText(stakeLine(Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL));
  Refresh();
}

void GUIChannelGuildRaidButton::Refresh() {
  txTicketIco_->setPath(
      StringManager::GetTextureNameFromItemType(Define::ITEM_TYPE::ITEM_TYPE_GUILD_RAID_TICKET, 0));
  lblTicketCount_->setText(text::format("{0}", tickets().UserGuildRaidInfo.ticketCnt));
  items::hide(goBossTime_, goOff_, goLock_, goLimit_);
  const bool isMember = GuildManager::IsGuildJoin();
  goNormal_->setActive(isMember);
  goLock_->setActive(!isMember);
  if (!isMember) return;
  const bool isTooNew = static_cast<bool>(guild().whyNoActivity());
  const bool isOver = !GuildManager::IsGuildRaidTime();
  const int64_t left = schedules().UserGuildRaidSchedule.runTime - now();
  goLimit_->setActive(isTooNew || isOver);
  limitText_->setText(text::of(isTooNew ? "ticket_alert_03" : "btn_end_desc"));
  goBossTime_->setActive(!isTooNew && !isOver && left >= 1 && left <= TimeManager::DAY_SEC);
  bossTime_->setText(strings().TimeToStrDayOrHourMin(std::max<int64_t>(0, left)));
}

void GUIChannelGuildRaidButton::OnButton_btn_guild_raid() {
  if (guild()._ownerInfo && guild().whyNoActivity()) return;
  if (refused(whyNoRaid())) return Refresh();
  unlessOwnMatchIsNear(*this, [] { enterRaid(1); });
}

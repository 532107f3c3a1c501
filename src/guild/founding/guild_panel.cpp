#include "guild/founding/guild_panel.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "data/tables/ui_define.h"
#include "guild/shared/guild_requests.h"
#include "items/player_display.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"

void GUIguild_createRight::Initialize(std::function<void()> foundGuild) {
  items::onTap(*back_, *this, [this] { Refresh({}); });
  items::onTap(*join_, *this, [this] { OnButton_btn_join(); });
  items::onTap(*members_, *this, [this] {
    PopupManager::ShowPopupEx({.popupType = PopupType::GUILD_USER_INFO, .arg = *guildInfo_});
  });
  items::onTap(*create_, *this, [foundGuild = std::move(foundGuild)] {
    constexpr int32_t least = UIDefine::GuildCreateLevelLlmit;
    if (global().GetMyLevel() >= least)
      foundGuild();
    else
      refused(Refusal::dialog("GUILD_CREATE_LIMIT_BY_LEVEL", least));
  });
  Refresh({});
}

void GUIguild_createRight::Refresh(std::optional<GuildInfo> guild) {
  guildInfo_ = std::move(guild);
  goSelect_->setActive(guildInfo_.has_value());
  goNoneSelect_->setActive(!guildInfo_);
  if (!guildInfo_) return;
  const GuildInfo& info = *guildInfo_;
  util::SetNationalFlag(*txGuildFlag_, info.mcc, false);
  lblGuildName_->setText(info.guildname);
  lblGuildLevel_->setText("Lv" + std::to_string(GuildManager::levelOf(info)));
  lblGuildMasterNick_->setText(info.nickname);
  lblGuildMemberCount_->setText(
      text::format(UIDefine::GuildMemberCountFormat, info.user_count_cur, info.user_count_max));
  lblGuildAbout_->setText(info.about);
}

Refusal GUIguild_createRight::whyNotJoin() const {
  if (!guildInfo_) return Refusal::toast("GUILD_JOIN_NONE_SELECT");
  const bool isOpen = isForInvited ? guildInfo_->inviteeventSeq > 0 : guildInfo_->join_flag;
  return isOpen && guildInfo_->user_count_cur < guildInfo_->user_count_max
             ? Refusal()
             : Refusal::toast("GUILD_JOIN_FAIL");
}

void GUIguild_createRight::OnButton_btn_join() {
  if (refused(whyNotJoin())) return;
  NetworkProcess::Send_CG_JOIN_GUILD(guildInfo_->guild_seq, isForInvited,
                                     isForInvited ? guildInfo_->inviteeventSeq : 0);
}

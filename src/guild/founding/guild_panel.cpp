#include "guild/founding/guild_panel.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "data/tables/ui_define.h"
#include "guild/shared/guild_requests.h"
#include "items/player_display.h"
#include "ui/popup_manager.h"
#include "ui/questions.h"
#include "ui/template_class.h"

void GUIguild_createRight::Initialize(std::function<void()> found) {
  items::onTap(*back_, *this, [this] { Refresh({}); });
  items::onTap(*join_, *this, [this] { OnButton_btn_join(); });
  items::onTap(*members_, *this, [this] {
    PopupManager::ShowPopupEx({.popupType = PopupType::GUILD_USER_INFO, .arg = *_guildInfo});
  });
  items::onTap(*create_, *this, [found = std::move(found)] {
    constexpr int32_t least = UIDefine::GuildCreateLevelLlmit;
    if (GameGlobal::Instance().GetMyLevel() < least)
      return (void)refused(Refusal::dialog("GUILD_CREATE_LIMIT_BY_LEVEL", least));
    found();
  });
  Refresh({});
}

void GUIguild_createRight::Refresh(std::optional<GuildInfo> guild) {
  _guildInfo = std::move(guild);
  _goSelect->setActive(_guildInfo.has_value()), _goNoneSelect->setActive(!_guildInfo);
  if (!_guildInfo) return;
  const GuildInfo& info = *_guildInfo;
  util::SetNationalFlag(*_txGuildFlag, info.mcc, false);
  _lblGuildName->setText(info.guildname);
  _lblGuildLevel->setText("Lv" + std::to_string(GuildManager::levelOf(info)));
  _lblGuildMasterNick->setText(info.nickname);
  _lblGuildMemberCount->setText(
      text::format(UIDefine::GuildMemberCountFormat, info.user_count_cur, info.user_count_max));
  _lblGuildAbout->setText(info.about);
}

Refusal GUIguild_createRight::whyNotJoin() const {
  if (!_guildInfo) return Refusal::toast("GUILD_JOIN_NONE_SELECT");
  const bool isOpen = isForInvited ? _guildInfo->inviteeventSeq > 0 : _guildInfo->join_flag;
  return isOpen && _guildInfo->user_count_cur < _guildInfo->user_count_max
             ? Refusal()
             : Refusal::toast("GUILD_JOIN_FAIL");
}

void GUIguild_createRight::OnButton_btn_join() {
  if (refused(whyNotJoin())) return;
  NetworkProcess::Send_CG_JOIN_GUILD(_guildInfo->guild_seq, isForInvited,
                                     isForInvited ? _guildInfo->inviteeventSeq : 0);
}

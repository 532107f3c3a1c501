#include "guild/management/member_cell.h"

#include "app/guild_manager.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "text/string_manager.h"
#include "text/text_of.h"

using Grade = GuildManager::Grade;

void MemberCell::show(const GuildUserInfo& member, bool showsPresence) const {
  picture().Initialize();
  picture().Refresh(member.account_seq, member.mcc, member.pin);
  lblLevel_->setText(std::to_string(tables().ExpToUserLevel(member.exp)));
  lblNickName_->setText(member.nickname);
  goMaster_->setActive(member.grade == Grade::GUILD_USER_MASTER);
  goAdmin_->setActive(member.grade == Grade::GUILD_USER_ADMIN);
  const bool isOn = GuildManager::IsOn(member);
  if (goOn_) goOn_->setActive(showsPresence && isOn);
  if (!lblTime_) return;
  const int64_t away = std::max<int64_t>(0, now() - member.login_time);
  lblTime_->object().setActive(showsPresence && !isOn);
  lblTime_->setText(text::of("COMMUNITY_LAST_CONNECTED_TIME", strings().TimeToStrMinBefore(away)));
}

void MemberCell::onTap(std::function<void(int64_t)> action) const { picture()._cbClick = std::move(action); }

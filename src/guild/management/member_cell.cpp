#include "guild/management/member_cell.h"

#include "app/guild_manager.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "text/string_manager.h"
#include "text/text_of.h"

using Grade = GuildManager::Grade;

void MemberCell::show(const GuildUserInfo& member, bool showsLastTime) const {
  picture().Initialize();
  picture().Refresh(member.account_seq, member.mcc, member.pin);
  _lblLevel->setText(std::to_string(DataManager::get().ExpToUserLevel(member.exp)));
  _lblNickName->setText(member.nickname);
  _goMaster->setActive(member.grade == Grade::GUILD_USER_MASTER);
  _goAdmin->setActive(member.grade == Grade::GUILD_USER_ADMIN);
  const bool isOn = GuildManager::IsOn(member);
  if (_goOn) _goOn->setActive(showsLastTime && isOn);
  if (!_lblTime) return;
  const int64_t away = std::max<int64_t>(0, TimeManager::GetCurrentUTCTime() - member.login_time);
  _lblTime->object().setActive(showsLastTime && !isOn);
  _lblTime->setText(
      text::of("COMMUNITY_LAST_CONNECTED_TIME", StringManager::Instance().TimeToStrMinBefore(away)));
}

void MemberCell::onTap(std::function<void(int64_t)> action) const { picture()._cbClick = std::move(action); }

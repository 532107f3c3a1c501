#include "lobby/room/room_kind.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "data/records/web_guild.h"
#include "rules/play_type_helper.h"
#include "text/text_of.h"

RoomType roomTypeOf(PlayKind playType) {
  const PlayTypeCategory* kind = PlayTypeHelper::GetPlayTypeCategory(playType);
  if (!kind || kind->isNationalWar || kind->isAI) return RoomType::NONE;  // nobody brings a friend there
  if (!kind->isTeam) return kind->isStandAlone ? RoomType::FREE_INDIVIDUAL : RoomType::NONE;
  if (kind->guildType != PlayTypeCategory::NoGuild) return RoomType::GUILD_TEAM;
  if (kind->_isGrade) return RoomType::RANK_TEAM;
  if (kind->isStandAlone) return RoomType::FREE_TEAM;
  return kind->isFree ? RoomType::FREE_DUO : RoomType::NONE;
}

std::string drawnMapText(PlayKind playType, std::span<const int32_t> maps) {
  const auto drawn = std::ranges::count_if(maps, [](int32_t map) { return map > 0; });
  return roomTypeOf(playType) == RoomType::RANK_TEAM && drawn > 1 ? text::of("setting_map_drawn", drawn) : "";
}

UserInfo asUserInfo(const GuildUserInfo& member) {
  const USER_INFO& own = global().OwnerInfo;
  UserInfo user = util::MakeUserPicInfo(member);
  user.userkey(member.account_seq);
  user.nickname = member.nickname;
  user.exp = member.exp;
  user.mcc = member.mcc;
  user.pin = member.pin;
  user.login_time = member.login_time;
  user.logout_time = member.logout_time;
  user.guildseq = own.guildSeq;
  user.guildname = own.guildName.str();
  user.LadderPlayCnt = static_cast<int32_t>(member.LadderPlayCnt);
  return user;
}

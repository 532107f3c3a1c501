// How players are shown everywhere: name, rank, flag or pin, picture and frames. A missing widget is passed
// over.
#pragma once

#include <span>

#include "data/records/kinds.h"
#include "data/records/web_user.h"
#include "engine/hook.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

struct GUILD_RAID_RANK_REWARD;
struct RANK_REWARD_GUILD_INFO;

namespace widget {
class Label;
}

// Where the photo of the player's own account lies; the platform knows it.
inline engine::Hook<std::string()> ownPhotoAddress;

namespace util {

using TextureRef = engine::Ref<widget::Texture>;
using RankerFrames = std::vector<engine::Ref<engine::Object>>;

// --- names; they may have letters of any language, which only one font has
void SetPlayerName(widget::Label& label, const std::string& name);
// For lists and rooms: everybody's name but the player's own is in that font. `text` may say more than the name.
void showNameOf(widget::Label& label, int64_t account, std::string_view text);
std::string guildNameOf(const auto& user) {  // empty for somebody without a guild
  if constexpr (requires { user.guildseq; })
    return user.guildseq > 0 ? user.guildname : "";
  else
    return user.guildSeq > 0 ? user.guildName.str() : "";
}

// --- a row's "lb_rank" and "ico_rank": a medal for the first three, a number for the others
bool hasMedal(int64_t rank);
void SetRank(engine::Object& go, int64_t rank, bool isCommon = false);
void SetRaidScoreRank(engine::Object& go, int64_t rank);
void SetJackpotRank(engine::Object& go, int64_t rank, bool isHistory);
// From `minRank` on the number is no longer told, only that it is at least that.
void SetHardcoreRank(engine::Object& go, int64_t rank, int64_t minRank);

void SetCommonRankIco(TextureRef tex, int64_t rank);
void SetGuildRaidUserRankIco(TextureRef tex, int64_t rank);
void SetRankIco(TextureRef tex, int64_t rank, bool isAsset = false, bool isDamage = false);
void SetJackpotRankIcon(TextureRef tex, int64_t rank);
void SetHardcoreRankIco(TextureRef tex, int64_t rank);
void SetGuildRankIco(TextureRef tex, const RANK_REWARD_GUILD_INFO* info);
void SetGuildRaidRankIco(TextureRef tex, const GUILD_RAID_RANK_REWARD* info);
inline void SetGuildRaidScoreIco(TextureRef tex, const GUILD_RAID_RANK_REWARD* info) {
  SetGuildRaidRankIco(tex, info);
}
void SetPriceIco(TextureRef tex, ItemKind itemType);
void SetCommunityIco(widget::Sprite& sp);

// --- flags
struct ShownTexture {
  engine::Ref<engine::Object> object;
  TextureRef texture;
};
void SetNationalFlag(TextureRef tex, int32_t mcc, bool isLarge = false);
void SetNationalFlagOrPinButton(ShownTexture national, ShownTexture pin, int32_t mcc, int32_t pinButtonId);

// --- pictures and frames; `userInfo` is not looked at for the player's own account
// Of a row of the inter-league's ranking.
template <class Entry>
  requires requires(Entry entry) { entry.league_id; }
UserInfo MakeUserPicInfo(const Entry& inputInfo) {
  UserInfo user;
  user._userkey64 = inputInfo.account_seq;
  user.picture_url = inputInfo.picture_url;
  user.picture_reject_flag = inputInfo.picture_reject_flag == 1;
  user.sex = inputInfo.sex;
  user.vip_exp = inputInfo.vip_exp;
  user.guildseq = inputInfo.guildseq;
  user.nickname = inputInfo.nickname;
  user.guildname = inputInfo.guildname;
  return user;
}
void SetUserPic(TextureRef tex, int64_t seq, const UserInfo* userInfo);
void SetUserFrame(int64_t accountSeq, TextureRef texSex, TextureRef texFrame, const UserInfo* userInfo);
void SetUserRankerFrame(const RankerFrames& goRankerFrame, int64_t accountSeq, const UserInfo* userInfo);
bool IsLadderRankerPart(int32_t round, int32_t season);  // whether this is the round that has just ended
// Only the round of the normal ladder that has just ended brings honours. `ladderType` is a Define::LADDER_TYPE_...
bool bringsHonours(int32_t ladderType, int32_t round, int32_t season);
// The frame that a place on the ladder earns: by its rank, or else by its grade. Empty: none.
std::string_view RankerFrameName(int32_t rank, int32_t grade);

struct UserPicture {
  TextureRef texImg, texSex, texFrame;
  RankerFrames goRankFrame = {};
};
void SetUserPicFromCache(const UserPicture& picture, int64_t seq);
void SetUserPicFromCache(const UserPicture& picture, const UserInfo& userInfo);
// Calls back once a friend or a member of the guild is known; of a stranger nothing is told.
void LoadCommunityUserInfo(int64_t seq, std::function<void()> cb);

}  // namespace util

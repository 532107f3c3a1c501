#include "items/player_display.h"

#include "app/friend_manager.h"
#include "app/friend_requests.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/schedules.h"
#include "core/game_state.h"
#include "core/pauses.h"
#include "core/player_options.h"
#include "data/records/define.h"
#include "data/records/rank_rules.h"
#include "data/records/rows_character.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_guild.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_tip.h"
#include "data/records/season_schedules.h"
#include "data/records/web_guild.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "rules/fixed_groups.h"
#include "text/character_portrait.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "ui/web_pictures.h"
#include "widgets/label.h"

namespace util {

namespace {

using Kind = UITEXTURE_PATH_TYPE;

std::string rankText(int64_t rank) { return rank < 1 ? "-" : std::to_string(rank); }

void show(const TextureRef& tex, std::string_view path) {
  if (tex) UiToolkitUtil::SetTexture2(*tex, path);
}

void showMedal(const TextureRef& tex, const char* family, int64_t rank) {
  show(tex, hasMedal(rank) ? StringManager::GetFullTextureName(Kind::RANK_ICON, family + std::to_string(rank))
                           : "");
}

void showReward(const TextureRef& tex, const auto* row) {
  show(tex, row ? "Sprite" + row->displayResource.str() : "");
}

// Returns the icon, which takes the medal.
TextureRef writeRank(engine::Object& go, int64_t rank, const std::string& text) {
  if (const auto label = GetComponent<widget::Label>(go, "lb_rank")) {
    label->setText(text);
    label->object().setActive(!hasMedal(rank));
  }
  const auto icon = GetComponent<widget::Texture>(go, "ico_rank");
  if (icon) icon->object().setActive(hasMedal(rank));
  return icon;
}

void showPortrait(const TextureRef& tex, int32_t characterId) {
  const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(characterId == 0 ? 1 : characterId);
  if (!row) engine::logError("Invalid item info id: " + std::to_string(characterId));
  show(tex, row ? portraitOf(*row) : std::string(unknownPortrait));
}

void showPhoto(const TextureRef& tex, std::string_view address) {
  if (tex) UiToolkitUtil::SetProfileImageFromURL(*tex, address);
}

// A grade without a picture clears it: the row may have shown another player before.
void showVipPart(const TextureRef& tex, std::string_view path) {
  tex->object().setActive(true);
  show(tex, path.empty() ? "" : StringManager::GetFullTextureName(Kind::VIP_ICON, path));
}

// The user whose picture is being loaded. Rows are reused, so the answer may come when the row shows somebody
// else.
struct PicturedUser : engine::Component {
  int64_t seq = 0;
};

bool standsFor(const UserPicture& picture, int64_t seq) {
  return !picture.texImg || picture.texImg->object().getOrAdd<PicturedUser>().seq == seq;
}

void showUser(const UserPicture& picture, int64_t seq, const UserInfo* user) {
  if (picture.texImg) picture.texImg->object().getOrAdd<PicturedUser>().seq = seq;
  SetUserPic(picture.texImg, seq, user);
  SetUserFrame(seq, picture.texSex, picture.texFrame, user);
  SetUserRankerFrame(picture.goRankFrame, seq, user);
}

// Whoever the game doesn't know may have become a friend just now. Strangers may come as often as they like, so all
// wait for the next answer, and for longer while nobody is found.
using Waiting = std::map<int64_t, std::function<void()>>;  // by account
const Pauses lookupPauses{3, 24};
struct Lookups {
  Waiting waiting;
  Pauses pauses = lookupPauses;
  double nextAt = 0;
};

bool isKnown(int64_t account) {
  return FriendManager::instance().GetFriend(account) || guild().GetGuildUserInfo(account);
}

engine::Routine tellWhoIsKnown(Waiting waiting) {
  if (GuildManager::IsGuildJoin()) co_await guild().SendGuildUserInfoList();
  for (const auto& [account, tell] : waiting) {
    if (!isKnown(account)) continue;
    gameState<Lookups>().pauses = lookupPauses;
    tell();
  }
}

engine::Routine lookUpAll() {
  constexpr double calm = 60;  // seconds without a stranger
  co_await engine::until([] { return engine::realTime() >= gameState<Lookups>().nextAt; });
  Lookups& lookups = gameState<Lookups>();
  const auto waiting = std::exchange(lookups.waiting, {});
  if (waiting.empty()) co_return;  // the player has logged out
  if (engine::realTime() >= lookups.nextAt + calm) lookups.pauses = lookupPauses;
  lookups.nextAt = engine::realTime() + lookups.pauses.next();
  FriendManager::instance().LoadFriend([waiting](bool) { engine::startFree(tellWhoIsKnown(waiting)); }, true);
}

}  // namespace

bool hasMedal(int64_t rank) { return rank >= 1 && rank <= podium; }

void SetPlayerName(widget::Label& label, const std::string& name) {
  label.setText(name);
  label.setUseArial(strings().IsExistMismatchedLanguage(name));
}

void showNameOf(widget::Label& label, int64_t account, std::string_view text) {
  label.setUseArial(!global().IsOwner(account));
  label.setText(text);
}

void SetRank(engine::Object& go, int64_t rank, bool isCommon) {
  const TextureRef icon = writeRank(go, rank, rankText(rank));
  if (isCommon)
    SetCommonRankIco(icon, rank);
  else
    SetRankIco(icon, rank);
}

void SetRaidScoreRank(engine::Object& go, int64_t rank) {
  SetGuildRaidUserRankIco(writeRank(go, rank, rankText(rank)), rank);
}

void SetJackpotRank(engine::Object& go, int64_t rank, bool isHistory) {
  if (!isHistory) return SetJackpotRankIcon(writeRank(go, rank, rankText(rank)), rank);
  if (const auto label = GetComponent<widget::Label>(go, "lb_rank")) label->setText(rankText(rank));
}

void SetHardcoreRank(engine::Object& go, int64_t rank, int64_t minRank) {
  const TextureRef icon =
      writeRank(go, rank, rank >= minRank ? strings().GetString("s1853", minRank) : rankText(rank));
  if (hasMedal(rank)) SetHardcoreRankIco(icon, rank);
}

void SetCommonRankIco(TextureRef tex, int64_t rank) { showMedal(tex, "common_rank_", rank); }
void SetGuildRaidUserRankIco(TextureRef tex, int64_t rank) { showMedal(tex, "common_rank_raid_", rank); }
void SetHardcoreRankIco(TextureRef tex, int64_t rank) { showMedal(tex, "hardcore_rank_normal_", rank); }

void SetRankIco(TextureRef tex, int64_t rank, bool isAsset, bool isDamage) {
  if (isAsset) return showReward(tex, tables().GetRankRewardAssetInfo(static_cast<int32_t>(rank)));
  showMedal(tex, isDamage ? "common_rank_raid_" : "common_rank_best_", rank);
}

void SetJackpotRankIcon(TextureRef tex, int64_t rank) {
  if (tex) tex->object().setActive(hasMedal(rank));
  showMedal(tex, "common_rank_jackpot_", rank);
}

void SetGuildRankIco(TextureRef tex, const RANK_REWARD_GUILD_INFO* info) { showReward(tex, info); }
void SetGuildRaidRankIco(TextureRef tex, const GUILD_RAID_RANK_REWARD* info) { showReward(tex, info); }
void SetPriceIco(TextureRef tex, ItemKind itemType) {
  show(tex, StringManager::GetTextureNameFromItemType(itemType, 0));
}
void SetCommunityIco(widget::Sprite& sp) { sp.setName(tables().GetUrl(Define::eURL_TYPE::COMMUNITY_ICON)); }

void SetNationalFlag(TextureRef tex, int32_t mcc, bool isLarge) {
  const std::string name = tables().GetNationalFlagInfo(mcc).resourcePath.str() + (isLarge ? "_L" : "");
  show(tex, StringManager::GetFullTextureName(Kind::NATIONAL_FLAG, name));
}

void SetNationalFlagOrPinButton(ShownTexture national, ShownTexture pin, int32_t mcc, int32_t pinButtonId) {
  const DECORATION_ITEM_DATA* button = tables().DecorationItems.find(pinButtonId);
  if (national.object) national.object->setActive(!button && mcc != -1);
  if (pin.object) pin.object->setActive(button != nullptr);
  if (button && pin.texture)
    show(pin.texture, button->IconPath());
  else if (mcc != -1)
    SetNationalFlag(national.texture, mcc);
}

void SetUserPic(TextureRef tex, int64_t seq, const UserInfo* userInfo) {
  const bool isOwn = global().IsOwner(seq);
  if (isOwn && !options::profilePhotos)
    showPortrait(tex, global().EquipInfo.character.iteminfo_char_ID);
  else if (!isOwn && userInfo && (userInfo->picture_reject_flag || !options::profilePhotos))
    showPortrait(tex, userInfo->iteminfo_char_ID);
  else
    showPhoto(tex, isOwn ? ownPhotoAddress() : userInfo ? userInfo->picture_url : "");
}

void SetUserFrame(int64_t accountSeq, TextureRef texSex, TextureRef texFrame, const UserInfo* userInfo) {
  using Sex = Define::SEX_TYPE;
  if (!texSex || !texFrame) return;
  const VIP_INFO* vip = global().IsOwner(accountSeq)
                            ? global().curUserVipInfo
                            : tables().ExpToVipInfo(userInfo ? userInfo->vip_exp : 0);
  if (!vip) return;
  const int32_t sex = global().IsOwner(accountSeq) ? global().OwnerInfo.sex
                      : userInfo                   ? userInfo->sex
                                                   : Sex::SEX_TYPE_FEMALE;
  if (sex == Sex::SEX_TYPE_MALE) showVipPart(texSex, vip->vip_uiframeicon_male.view());
  if (sex == Sex::SEX_TYPE_FEMALE) showVipPart(texSex, vip->vip_uiframeicon_female.view());
  if (sex == Sex::SEX_TYPE_PRIVATE) texSex->object().setActive(false);
  showVipPart(texFrame, vip->vip_uiframe.view());
}

void SetUserRankerFrame(const RankerFrames& goRankerFrame, int64_t accountSeq, const UserInfo* userInfo) {
  for (const auto& frame : goRankerFrame)
    if (frame) frame->setActive(false);
  if (!global().IsOwner(accountSeq) && !userInfo) return;
  const USER_GAME_RECORD& own = global().gameRecordInfo;
  const auto [type, rank, grade, round, season] =
      global().IsOwner(accountSeq)
          ? std::array{own.rewardLadderType, own.rewardLadderRank, own.rewardLadderGrade,
                       own.rewardLadderRound, own.rewardLadderSeason}
          : std::array{userInfo->RewardLadderType, userInfo->RewardLadderRank, userInfo->RewardLadderGrade,
                       userInfo->RewardLadderRound, userInfo->RewardLadderSeason};
  if (!bringsHonours(type, round, season)) return;
  const std::string_view earned = RankerFrameName(rank, grade);
  for (const auto& frame : goRankerFrame)
    if (frame && frame->name() == earned) return frame->setActive(true);
}

std::string_view RankerFrameName(int32_t rank, int32_t grade) {
  if (rank < 1) return {};
  const auto& rows = tables()._rankerFrameEffect;
  const auto* row = data::firstWhere(rows, [&](const auto& row) { return holdsRank(row, rank); });
  if (!row) row = data::firstWhere(rows, [&](const auto& row) { return row.grade == grade; });
  return row ? row->frameName.view() : std::string_view();
}

bool bringsHonours(int32_t ladderType, int32_t round, int32_t season) {
  return ladderType == Define::LADDER_TYPE_NORMAL && IsLadderRankerPart(round, season);
}

bool IsLadderRankerPart(int32_t round, int32_t season) {
  const LADDER_SCHEDULE_INFO* now = schedules().GetCurrentGeniusScheduleInfo();
  if (!now) return false;
  const auto lastRound = static_cast<int32_t>(schedules()._geniusSchedule.size());
  if (now->round == 1) return round == lastRound && season == now->season - 1;
  return round == now->round - 1 && season == now->season;
}

void SetUserPicFromCache(const UserPicture& picture, int64_t seq) {
  const UserInfo* known = FriendManager::instance().GetUserPic(seq);
  if (known || global().IsOwner(seq)) return showUser(picture, seq, known);
  showUser(picture, seq, nullptr);
  const auto fetched = [picture, seq](const auto& reply) {
    if (!reply || reply->lstUserInfo.empty()) return;
    FriendManager::instance().UpdateUserPic(reply->lstUserInfo.front());
    if (standsFor(picture, seq)) showUser(picture, seq, FriendManager::instance().GetUserPic(seq));
  };
  if (seq > 0 && net::isConnected())
    WebNetworkMgr::SendGetUsersInfo(fetched, std::to_string(seq), web::unlocked);
}

void SetUserPicFromCache(const UserPicture& picture, const UserInfo& userInfo) {
  showUser(picture, userInfo._userkey64, &userInfo);
}

void LoadCommunityUserInfo(int64_t seq, std::function<void()> cb) {
  if (isKnown(seq)) return cb();
  auto& waiting = gameState<Lookups>().waiting;
  const bool isFirst = waiting.empty();
  waiting[seq] = std::move(cb);
  if (isFirst) engine::startFree(lookUpAll(), "lookUpAll");
}

}  // namespace util

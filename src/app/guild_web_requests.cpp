// What the guild's services are asked, and where their replies are kept.
#include "app/friend_manager.h"
#include "app/friend_requests.h"
#include "app/guild_loss.h"
#include "app/guild_manager.h"
#include "app/guild_support_json.h"
#include "app/holdings.h"
#include "app/mission_link.h"
#include "app/own_keys.h"
#include "app/schedules.h"
#include "core/game_state.h"
#include "core/time_manager.h"
#include "data/records/received_json.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "text/text_of.h"

namespace {

using Answer = GuildManager::Answer;

// --- replies

struct PacketReceiveGuildInfo : BaseGuildReceivePacket {
  std::vector<GuildInfo> lstItem;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    ParseGuildInfoList(lstItem, root, "guildInfo");
    // Records without a positive guild_seq stand for no guild. Dropping them here lets firstOf and
    // the size test in SendOwnerGuildInfo take an empty list as "no such guild".
    std::erase_if(lstItem, [](const GuildInfo& one) { return one.guild_seq <= 0; });
  }
};

struct PacketReceiveGuildRecommendList : BaseGuildReceivePacket {
  std::vector<GuildInfo> lstItem;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    ParseGuildInfoList(lstItem, root, "lstGuildInfo");
  }
};

struct PacketReceiveGuildUserInfo : BaseGuildReceivePacket {
  // Stays empty when the user is missing, null or has no account. A reply without an item
  // therefore differs from no reply at all, and askForMember depends on that difference.
  std::optional<GuildUserInfo> item;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    if (const data::JsonNode user = root["guildUserInfo"]; user.exists() && !user.isNull())
      item.emplace().ParseJson(user);
    if (item && item->account_seq <= 0) item.reset();  // "nobody", said with an empty record
  }
};

struct PacketReceiveGuildUserInfoList : BaseGuildReceivePacket {
  std::vector<GuildUserInfo> lstItem;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    root.read("lstGuildUserInfo", lstItem);
  }
};

struct PacketReceiveGuildBoardList : BaseGuildReceivePacket {
  std::vector<GuildBoardInfo> lstItem;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    root.read("lstBoardNormal", lstItem);
  }
};

struct PacketReceiveGuildHistory : BaseGuildReceivePacket {
  std::vector<GuildHistoryInfo> lstItem;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    root.read("lstBoardHistory", lstItem);
    // An entry without a kicker's nick gets the text for ADMIN here, so the stored history has a
    // name to show in that place.
    for (GuildHistoryInfo& entry : lstItem)
      if (entry.kickerNickName.empty()) entry.kickerNickName = text::of("ADMIN");
  }
};

struct PacketReceiveGuildStampInfo : BaseGuildReceivePacket {
  std::vector<GuildStampInfo> lstItem;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    root.read("lstGuildStampInfo", lstItem);
  }
};

struct PacketReceiveGuildRankInfo : BaseGuildReceivePacket {
  GuildRankInfo info;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    info.ParseJson(root);
  }
};

struct PacketReceiveGuildLastWeekRanker : BaseGuildReceivePacket {
  std::vector<GuildInfo> lstGuildInfo;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    ParseGuildInfoList(lstGuildInfo, root, "lastWeekGuildRanker");
  }
};

struct PacketReceiveGuildCoopInfo : BaseGuildReceivePacket {
  int64_t guild_op_rank_point = 0;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    root.read("opRankPoint", guild_op_rank_point);
  }
};

struct PacketReceiveGuildSchedule : BaseGuildReceivePacket {
  GuildWeekRankInfo info;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    info.ParseJson(root);
  }
};

struct PacketReceiveGuildEmblem : BaseGuildReceivePacket {
  GuildEmblemInfo info;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    isNoShowErrorLog = true;  // it is asked for before each match, too
    data::each(root["info"], [this](data::JsonNode node) {
      // If the table's first two rows held the emblems 11 and 12, their times would come from
      // emblem_activelimittime_1 and _2 and be stored under 11 and 12. The count must go up for
      // each row, in the table's order, or the times land on the wrong emblems.
      int32_t place = 0;  // the keys count the table's rows, not the emblems' numbers
      for (const GUILD_EMBLEM_INFO& emblem : tables()._guildEmblemList)
        node.read("emblem_activelimittime_" + std::to_string(++place), info.DicEmblemInfo[emblem.emblemID]);
      node.read("emblem_charge", info.emblemChargePoint);
    });
  }
};

struct PacketReceiveGuildUserDonate : BaseGuildReceivePacket {
  GuildUserDonateInfo info;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    data::each(root["guildUserInfo"], [this](data::JsonNode node) {
      READ(node, info.donate_time);
      node.read("shop", info.shopCount);
      // Here the keys do carry the emblem's own number, unlike those of the emblem reply: emblem
      // 11 is read from emblem_exp_11 and emblem_charge_11.
      for (const GUILD_EMBLEM_INFO& emblem : tables()._guildEmblemList) {
        const std::string id = std::to_string(emblem.emblemID);
        auto& count = info.DicEmblemInfo[emblem.emblemID];
        node.read("emblem_exp_" + id, count.donateCount);
        node.read("emblem_charge_" + id, count.chargeCount);
      }
    });
  }
};

// Reply and request both build on the friend packets' bases, unlike the other pairs here, which
// use the guild's. Change the two together.
struct PacketReceiveGetGuildSkinMissionReward : BaseFriendReceivePacket {
  std::vector<int64_t> lstMissionSeq;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    data::each(root["guildSkinMissionRewardList"],
               [this](data::JsonNode mission) { mission.read("mission_seq", lstMissionSeq.emplace_back()); });
  }
};

struct PacketReceiveGuildRaidSupportItem : BaseGuildReceivePacket {
  // Both maps are keyed by the lender's account, so a member has at most one skill card and one
  // piece of goods in them.
  std::map<int64_t, GuildRaidSupportSkill> _dicSkillItem;
  std::map<int64_t, GuildRaidSupportGoods> _dicGoodsItem;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    read(root, "guildSupportItemSkillcard", "guildSupportUseSkillcard", _dicSkillItem);
    read(root, "guildSupportItemGoods", "guildSupportUseGoods", _dicGoodsItem);
  }

 private:
  // One body serves both kinds of item: the map's value type picks the ParseJson overload, and the
  // two keys name the list of items and the list of lenders whose item is spent.
  template <class Item>
  static void read(data::JsonNode root, std::string_view key, std::string_view usedKey,
                   std::map<int64_t, Item>& items) {
    std::vector<int64_t> used;  // the lenders whose items were used already
    root.read(usedKey, used);
    data::each(root[key], [&](data::JsonNode node) {
      Item item;
      ParseJson(node, item);
      // The mark comes from the separate list, which must be read before the items. With 5 in that
      // list and items from 5 and 8, only the item of 5 is marked.
      item.IsUsed = std::ranges::count(used, item.userSeq) > 0;
      // Should a lender appear twice, the later entry replaces the earlier one.
      items.insert_or_assign(item.userSeq, item);
    });
  }
};

struct PacketGetGuildRaidGuildRankList : BaseGuildReceivePacket {
  // The standing that SendGuildRaidGuildRankList copies into the record of the player's own guild.
  // It comes beside the list, so the guild need not be among the ranked ones to have it.
  int64_t myRank = 0, myScore = 0;
  std::vector<GuildInfo> _listGuildRaidRankGuild;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    READ(root, myRank, myScore);
    ParseGuildInfoList(_listGuildRaidRankGuild, root, "lstUserInfo");
  }
};

struct PacketGetGuildRaidDamageRankList : BaseGuildReceivePacket {
  int64_t myRank = 0, myScore = 0;
  std::vector<GuildUserInfo> _listGuildRaidRankUser;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    READ(root, myRank, myScore);
    // Rows of the raid's ranking are parsed by ParseRaidUserInfo and therefore added one by one,
    // while the plain member list is read in a single call.
    data::each(root["lstUserInfo"], [this](data::JsonNode user) {
      _listGuildRaidRankUser.emplace_back().ParseRaidUserInfo(user);
    });
  }
};

struct PacketGetGuildRaidContributionRankList : BaseGuildReceivePacket {
  std::vector<GuildRaidContributionInfo> _listContribution;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    root.read("lstUserInfo", _listContribution);
  }
};

struct PacketReceiveGuildRaidUsePreset : BaseGuildReceivePacket {
  // Empty when usePreset is missing or null, which lets the caller tell a ranker without a preset
  // from one whose preset holds default values.
  std::optional<GuildRaidRankerUseEquipInfo> _guildRaidUseEquip;
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    if (const data::JsonNode used = root["usePreset"]; used.exists() && !used.isNull())
      _guildRaidUseEquip.emplace().ParseJson(used);
  }
};

// Those that bring nothing but the result.
struct PacketReceiveGuildBoardWrite : BaseGuildReceivePacket {};
struct PacketReceiveGuildAboutWrite : BaseGuildReceivePacket {};  // of the notice
struct PacketReceiveGuildIntroduceWrite : BaseGuildReceivePacket {};
struct PacketReceiveGuildUpdateJoinFlag : BaseGuildReceivePacket {};
struct PacketReceiveGuildInvite : BaseGuildReceivePacket {};
struct PacketReceiveGuildBanish : BaseGuildReceivePacket {};
struct ReceiveSendGuildUpdateUserGrade : BaseGuildReceivePacket {};
struct PacketReceiveGuildChangeMaster : BaseGuildReceivePacket {};
struct PacketReceiveGuildChangeFlag : BaseGuildReceivePacket {};
struct PacketReceiveGuildStamp : BaseGuildReceivePacket {};
struct PacketReceiveGuildStampReward : BaseGuildReceivePacket {};
struct PacketReceiveGuildMasterDelegation : BaseGuildReceivePacket {
  void JsonToPacket(data::JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    isNoShowErrorLog = true;  // the player has only opened the headquarters
  }
};

// --- requests

// A request that names only the player and their guild.
template <class Answered>
struct OfOwnGuild : BaseGuildSendPacket {
  using Reply = Answered;
  // This constructor must stay implicit. It lets a derived request be written as
  // {SendType::GuildBoardWrite, msg}: the first value converts to this whole base and the next
  // goes to the derived field. Were this an aggregate without a constructor, the second value
  // would be taken for userKey.
  OfOwnGuild(SendType::Type name) : BaseGuildSendPacket(name) {}
  // Both keys are read when the request is built, not when it is answered. A guild that changes in
  // between is not noticed here, so code that handles a late reply has to compare for itself.
  int64_t userKey = ownKey(), guildSeq = ownGuild();
  // Derived requests hide this function with their own and call it first. One that left out the
  // call would send its own field without the player and the guild.
  void fields(auto&& f) { FIELDS(userKey, guildSeq); }
};

template <class Answered>
struct OfPlayer : BaseGuildSendPacket {
  using Reply = Answered;
  int64_t userKey = ownKey();
  void fields(auto&& f) { FIELDS(userKey); }
};

// Neither value has a default taken from the player, so rankings of another guild or an earlier
// season can be asked for as well.
template <class Answered>
struct OfSeason : BaseGuildSendPacket {
  using Reply = Answered;
  int64_t guildSeq;
  int32_t season;
  void fields(auto&& f) { FIELDS(guildSeq, season); }
};

// The guild is given by the caller, because the same request serves the player's own guild and
// those of others.
struct PacketSendGuildInfo : BaseGuildSendPacket {
  using Reply = PacketReceiveGuildInfo;
  int64_t userKey, guildSeq;
  void fields(auto&& f) { FIELDS(userKey, guildSeq); }
};

struct PacketSendGuildUserInfo : BaseGuildSendPacket {
  using Reply = PacketReceiveGuildUserInfo;
  int64_t userKey, guildSeq;
  void fields(auto&& f) { FIELDS(userKey, guildSeq); }
};

// Both searches answer with the same reply type as a plain guild request, so records without a
// guild are dropped for them too.
struct PacketSendGuildSearchByMasterName : BaseGuildSendPacket {
  using Reply = PacketReceiveGuildInfo;
  int64_t userKey;
  std::string masterName;
  void fields(auto&& f) { FIELDS(userKey, masterName); }
};

struct PacketSendGuildSearchByGuildName : BaseGuildSendPacket {
  using Reply = PacketReceiveGuildInfo;
  int64_t userKey;
  std::string guildName;
  void fields(auto&& f) { FIELDS(userKey, guildName); }
};

struct PacketSendGuildBoardWrite : OfOwnGuild<PacketReceiveGuildBoardWrite> {
  std::string comment;
  void fields(auto&& f) {
    OfOwnGuild::fields(f);
    FIELDS(comment);
  }
};

struct PacketSendGuildNoticeWrite : OfOwnGuild<PacketReceiveGuildAboutWrite> {
  std::string notice;
  void fields(auto&& f) {
    OfOwnGuild::fields(f);
    FIELDS(notice);
  }
};

struct PacketSendGuildAboutWrite : OfOwnGuild<PacketReceiveGuildIntroduceWrite> {
  std::string about;
  void fields(auto&& f) {
    OfOwnGuild::fields(f);
    FIELDS(about);
  }
};

struct PacketSendGuildUpdateJoinFlag : OfOwnGuild<PacketReceiveGuildUpdateJoinFlag> {
  int32_t join_flag;
  void fields(auto&& f) {
    OfOwnGuild::fields(f);
    FIELDS(join_flag);
  }
};

struct PacketSendGuildInvite : BaseGuildSendPacket {
  using Reply = PacketReceiveGuildInvite;
  // The values are given by position and all three have the same type, so swapping two of them
  // would still compile. The order is the asking player, the invited one, the guild; the banish
  // request below follows the same pattern.
  int64_t userKey, invitedUserKey, guildSeq;
  void fields(auto&& f) { FIELDS(userKey, invitedUserKey, guildSeq); }
};

struct PacketSendGuildBanish : BaseGuildSendPacket {
  using Reply = PacketReceiveGuildBanish;
  int64_t userKey, banUserKey, guildSeq;
  void fields(auto&& f) { FIELDS(userKey, banUserKey, guildSeq); }
};

struct PacketSendGuildUpdateUserGrade : OfOwnGuild<ReceiveSendGuildUpdateUserGrade> {
  int64_t targetUserKey;
  int32_t targetGrade;
  void fields(auto&& f) {
    OfOwnGuild::fields(f);
    FIELDS(targetUserKey, targetGrade);
  }
};

struct PacketSendGuildChangeMaster : OfOwnGuild<PacketReceiveGuildChangeMaster> {
  int64_t targetUserKey;
  void fields(auto&& f) {
    OfOwnGuild::fields(f);
    FIELDS(targetUserKey);
  }
};

struct PacketSendGuildChangeFlag : OfOwnGuild<PacketReceiveGuildChangeFlag> {
  int32_t mcc;
  void fields(auto&& f) {
    OfOwnGuild::fields(f);
    FIELDS(mcc);
  }
};

struct PacketSendGuildLastWeekRanker : BaseGuildSendPacket {
  using Reply = PacketReceiveGuildLastWeekRanker;
};

struct PacketSendGuildCoopInfo : BaseGuildSendPacket {
  using Reply = PacketReceiveGuildCoopInfo;
  // SendOwnerGuildCoopInfo gives only the guild, so guild_op_rankname goes out as 0.
  int64_t guildSeq, guild_op_rankname = 0;
  void fields(auto&& f) { FIELDS(guildSeq, guild_op_rankname); }
};

struct PacketSendGuildEmblem : BaseGuildSendPacket {
  using Reply = PacketReceiveGuildEmblem;
  int64_t guildSeq;
  void fields(auto&& f) { FIELDS(guildSeq); }
};

struct PacketSendGetGuildSkinMissionReward : BaseFriendSendPacket {
  using Reply = PacketReceiveGetGuildSkinMissionReward;
  int64_t userKey, guildSeq;
  void fields(auto&& f) { FIELDS(userKey, guildSeq); }
};

struct PacketSendGuildRaidSupportItem : BaseGuildSendPacket {
  using Reply = PacketReceiveGuildRaidSupportItem;
  // The season comes first here but last among the parameters of SendGetGuildRaidSupportItemList,
  // which has to reorder them when it fills this request by position.
  int32_t season;
  int64_t userKey, guildSeq;
  void fields(auto&& f) { FIELDS(season, userKey, guildSeq); }
};

template <class Answered>
struct OfRaider : BaseGuildSendPacket {
  using Reply = Answered;
  // May be another player's key: the preset is asked for with the account of whichever ranker the
  // caller names.
  int64_t userKey;
  int32_t season;
  void fields(auto&& f) { FIELDS(userKey, season); }
};

// What `read` makes of the outcome.
template <class Reply, class Read>
auto after(web::Sent<Reply> sent, Read read)
    -> engine::Answer<std::invoke_result_t<Read, const web::Outcome<Reply>&>> {
  using Result = std::invoke_result_t<Read, const web::Outcome<Reply>&>;
  // The lambda captures nothing and takes both values as parameters, because a coroutine keeps its
  // parameters in its own frame. Captures would live in the lambda object, a temporary that is
  // gone once this statement ends, while the coroutine may still be waiting for the reply.
  return engine::startFree([](web::Sent<Reply> sent, Read read) -> engine::Task<Result> {
    // `read` also runs when the request failed, so each one passed in has to test the outcome
    // before it uses the reply.
    co_return read(co_await sent);
  }(std::move(sent), std::move(read)));
}

// The service knows no such guild, or no such member of it.
template <class Reply>
bool isUnknown(const web::Outcome<Reply>& outcome) {
  // The packet is tested first because an outcome may come without one. Without a packet the
  // answer is false: a lost connection says nothing about membership.
  const auto& reply = outcome.ReceivePacket;
  return reply && (reply->result == ResultType::ERROR_INVALID_GUILDKEY ||
                   reply->result == ResultType::ERROR_NOT_GUILD_MEMBER);
}

// Whether the player still is a member: the unknown one may be somebody else.
void checkMembership() {
  // Nobody waits for this request; its own handler in askForMember weighs the answer.
  // SendOwnerInfo is built on after and not on done, so an unknown member there does not lead back
  // here and start an endless chain of requests.
  if (GuildManager::IsGuildJoin()) guild().SendOwnerInfo(false);
}

// The guild service may hear of a new member minutes after the game server, and may not know an old one for a while. So
// the guild is lost only when it has named nobody for a minute.
web::Sent<PacketReceiveGuildUserInfo> askForMember(bool isLock) {
  // Remembers the guild that was asked about. If the player has changed guilds before the reply
  // arrives, the old guild's "nobody" must not count against the new one.
  const auto keep = [asked = ownGuild()](const auto& reply) {
    // The time from which the doubt counts, with 0 for no doubt. It lies in the game's state and
    // not in this handler because it has to last from one request to the next.
    int64_t& since = gameState<MembershipDoubt>().since;
    if (reply && reply->item) {
      guild()._ownerInfo = reply->item;
      // Being named once ends the doubt, so a later gap starts a fresh minute instead of adding to
      // an old one.
      since = 0;
    } else if ((reply || isUnknown(reply)) && asked == ownGuild() && GuildManager::IsGuildJoin()) {
      constexpr int64_t minute = TimeManager::MIN_SEC;
      // A recent joiner gets extra time. With times in seconds, someone who joined at 1000 and is
      // first not named at 1010 gets max(1010, 1240) = 1240, and the guild can be lost from 1300
      // on. For an old member first not named at 5000, it can be lost from 5060 on. The start is
      // set only once, or each new answer would push the end further away.
      if (since == 0) since = std::max(now(), global().OwnerInfo.guildJoinTime + 4 * minute);
      // No timer runs here: the first nameless answer only starts the count, and another one after
      // the minute is needed to lose the guild. Failed connections reach neither step.
      if (now() - since >= minute) loseGuild();
    }
  };
  return web::send(PacketSendGuildUserInfo{SendType::GuildUserInfo, ownKey(), ownGuild()}, isLock, keep);
}

// Turns an outcome into a plain yes or no for the caller. An unknown guild or member also sets off
// the membership check, which is not awaited, so the caller has its "no" before that check is
// settled.
template <class Reply>
Answer done(web::Sent<Reply> sent) {
  return after(std::move(sent), [](const auto& outcome) {
    if (isUnknown(outcome)) checkMembership();
    return bool(outcome);
  });
}

// Wraps a handler so that it runs only for a successful outcome and gets the reply itself. What
// was held before therefore survives a failed request.
template <class Keep>
auto ifTold(Keep keep) {
  return [keep](const auto& reply) {
    if (reply) keep(*reply);
  };
}

// `keep` stores the reply.
template <class Request, class Keep>
Answer stored(Request request, bool isLock, Keep keep) {
  // The usual way to load something: on success `keep` replaces the held data, on failure it stays
  // as it was, and done adds the membership check in both cases.
  return done(web::send(std::move(request), isLock, ifTold(keep)));
}

// The test for an empty list comes first because front() on an empty vector is undefined.
std::optional<GuildInfo> firstOf(const PacketReceiveGuildInfo& reply) {
  return reply.lstItem.empty() ? std::nullopt : std::optional(reply.lstItem.front());
}

// A reply without a match clears the result, while a failed search does not reach this; for that
// case the search methods reset it before they send.
void keepFound(const PacketReceiveGuildInfo& reply) { guild()._searchResultGuildInfo = firstOf(reply); }

// A template, so that the replies to the search by key and by nick can share it. An empty list
// changes nothing, so the callers have to clear the former result themselves.
template <class Reply>
void keepInvitee(const Reply& reply) {
  if (!reply.lstUserInfo.empty())
    guild()._searchResultInviteGuildUserInfo.emplace().ParseUserInfo(reply.lstUserInfo.front());
}

// Works on the held member list and not on a reply, so it must be called after that list has been
// brought up to date.
void keepPictures() {
  for (const GuildUserInfo& member : guild()._lstGuildUserInfo)
    FriendManager::instance().UpdateUserPic(util::MakeUserPicInfo(member));
}

void keepSchedule(const GuildWeekRankInfo& week) {
  auto& held = guild()._guildSchedule;
  // The first schedule has nothing to be compared with, so it clears nothing. The comparison must
  // come before `held` is overwritten below, or the two names would always be equal.
  if (held && held->curOpRankName != week.curOpRankName) {  // a new round of the members' cooperation
    // The points and the taken rewards belong to the round that has ended. They are cleared in the
    // local copy at once, without asking the game server for it.
    holdings().userGuildInfo.guild_point = 0;
    holdings().userGuildInfo.op_reward.fill(false);
  }
  held = week;
}

}  // namespace

// --- guilds and members

engine::Answer<std::optional<GuildInfo>> GuildManager::SendGuildInfo(int64_t seq, bool isLock) {
  // Only hands the guild over and stores nothing. The result is empty both when the request failed
  // and when there is no such guild.
  return after(web::send(PacketSendGuildInfo{SendType::GuildInfo, ownKey(), seq}, isLock),
               [](const auto& reply) { return reply ? firstOf(*reply) : std::nullopt; });
}

Answer GuildManager::SendOwnerGuildInfo(bool isLock) {
  // Used twice: to decide what is stored and to tell the caller the result. Membership is tested
  // again because the player may have left the guild while the request was under way.
  const auto isFound = [](const auto& reply) {
    return reply && reply->lstItem.size() == 1 && GuildManager::IsGuildJoin();
  };
  const auto keep = [isFound](const auto& reply) {
    const bool isUntold = !reply || reply->lstItem.empty();
    // An empty list counts as a reason for doubt just like an unknown guild, but a failed
    // connection does not. This check is made here because done, which looks only for the unknown
    // results, is not used for this request.
    if (isUnknown(reply) || (reply && isUntold)) checkMembership();
    auto& own = guild()._ownerGuildInfo;
    // Without news the known record is kept, as long as it is of the guild the player is in now. A
    // record of a former guild goes on to the next step and is cleared there.
    if (isUntold && own && own->guild_seq == ownGuild()) return;
    // The old record is taken out in the same step, because its standing in the raid may still be
    // needed below.
    const auto before = std::exchange(own, isFound(reply) ? firstOf(*reply) : std::nullopt);
    // Only the raid's rankings tell the guild's place in the raid, so a new record takes the known one over.
    if (own && own->raidRank == 0 && before && before->guild_seq == own->guild_seq) {
      // With a held rank of 12 and a new record that says 0, the 12 stays along with its points. A
      // record that brings its own rank, or belongs to another guild, is left alone.
      own->raidRank = before->raidRank;
      own->raidPoint = before->raidPoint;
    }
    auto& name = global().ownRecords().OwnerInfo.guildName;
    if (own) name = name.cut(own->guildname);  // its master may have changed it
  };
  return after(web::send(PacketSendGuildInfo{SendType::GuildInfo, ownKey(), ownGuild()}, isLock, keep),
               isFound);
}

Answer GuildManager::SendOwnerInfo(bool isLock) {
  // True only if the service named the player in this very answer. A "no" does not mean that the
  // guild is lost: askForMember decides that, and IsGuildJoin tells it.
  return after(askForMember(isLock), [](const auto& reply) { return reply && reply->item; });
}

Answer GuildManager::SendGuildUserInfo(int64_t userKey, int64_t guildSeq, bool isLock) {
  // Tells only whether that player is in that guild. Nothing is stored, and a "no" does not feed
  // the doubt about the player's own membership.
  return after(web::send(PacketSendGuildUserInfo{SendType::GuildUserInfo, userKey, guildSeq}, isLock),
               [](const auto& reply) { return reply && reply->item; });
}

Answer GuildManager::SendGuildUserInfoList(bool isLock) {
  return stored(OfOwnGuild<PacketReceiveGuildUserInfoList>{SendType::GuildUserInfoList}, isLock,
                [](const auto& reply) {
                  guild()._lstGuildUserInfo = reply.lstItem;
                  // Lowest grade value first; the sort is stable, so members of equal grade keep
                  // the service's order.
                  std::ranges::stable_sort(guild()._lstGuildUserInfo, {}, &GuildUserInfo::grade);
                  // Nobody tells the player of a promotion.
                  const GuildUserInfo* own = guild().GetGuildUserInfo(global().account_Seq);
                  // The player's grade is copied from the new list into their own record, which is
                  // why the list has to be stored first. Either may be missing: the player may not
                  // be listed, or their record not be loaded yet.
                  if (own && guild()._ownerInfo) guild()._ownerInfo->grade = own->grade;
                  keepPictures();
                });
}

Answer GuildManager::SendGuildUserRankList(bool isLock) {
  return stored(
      OfOwnGuild<PacketReceiveGuildUserInfoList>{SendType::GuildUserRankList}, isLock, [](const auto& reply) {
        auto& members = guild()._lstGuildUserInfo;
        for (const GuildUserInfo& ranked : reply.lstItem) {
          const auto member = std::ranges::find(members, ranked.account_seq, &GuildUserInfo::account_seq);
          // The ranking only adds to members already held and brings in no new ones. The member
          // list must therefore be loaded first; with an empty one, all ranked members are skipped
          // here.
          if (member == members.end()) continue;
          member->week_rankpoint = ranked.week_rankpoint;
          member->week_rankname = ranked.week_rankname;
        }
        keepPictures();
      });
}

Answer GuildManager::SendGuildRecommendList(bool isLock) {
  return stored(
      OfPlayer<PacketReceiveGuildRecommendList>{SendType::GuildRecommendList}, isLock, [](const auto& reply) {
        guild()._lstGuildRecommend = reply.lstItem;
        // Guilds that are closed to new members are dropped from the held copy, since the reply
        // itself is constant.
        std::erase_if(guild()._lstGuildRecommend, [](const GuildInfo& one) { return !one.join_flag; });
      });
}

Answer GuildManager::SendGuildSearchByMasterName(const std::string& nick, bool isLock) {
  // Cleared before sending, so that a failed search does not leave the former guild standing as if
  // it had been found now. The search by guild name does the same.
  _searchResultGuildInfo.reset();
  return stored(PacketSendGuildSearchByMasterName{SendType::GuildSearchByMasterName, ownKey(), nick}, isLock,
                keepFound);
}

Answer GuildManager::SendGuildSearchByGuildName(const std::string& name, bool isLock) {
  _searchResultGuildInfo.reset();
  return stored(PacketSendGuildSearchByGuildName{SendType::GuildSearchByGuildName, ownKey(), name}, isLock,
                keepFound);
}

Answer GuildManager::SendGuildUserSearchInfo(const std::string& seq) {
  // Needed for more than failures: keepInvitee leaves the result alone when nobody was found, so
  // without this the former player would still be shown.
  _searchResultInviteGuildUserInfo.reset();
  // The lambda is there because keepInvitee is a template and cannot be passed on as a value
  // before the reply's type is known.
  return done(WebNetworkMgr::SendGetUsersInfo(ifTold([](const auto& reply) { keepInvitee(reply); }), seq,
                                              web::locked));
}

Answer GuildManager::SendGuildUserSearchInfoByNick(const std::string& nick) {
  _searchResultInviteGuildUserInfo.reset();
  return done(
      WebNetworkMgr::SendGetUsersInfoByNickName(ifTold([](const auto& reply) { keepInvitee(reply); }), nick));
}

Answer GuildManager::SendGuildBoardList(bool isLock) {
  return stored(OfOwnGuild<PacketReceiveGuildBoardList>{SendType::GuildBoardList}, isLock,
                [](const auto& reply) { guild()._lstGuildBoardInfo = reply.lstItem; });
}

Answer GuildManager::SendGuildBoardWrite(const std::string& msg, bool isLock) {
  // The post is sent while the arguments are made ready, and the coroutine then waits for it. Both
  // values are parameters, so they outlast this statement.
  return engine::startFree([](Answer written, bool isLock) -> engine::Task<bool> {
    if (!co_await written) co_return false;
    // Awaited, so that a caller who gets "yes" can draw the board at once, with the new post if
    // the reload worked.
    co_await guild().SendGuildBoardList(isLock);
    co_return true;  // the post is there, whether the board could be loaded or not
  }(done(web::send(PacketSendGuildBoardWrite{SendType::GuildBoardWrite, msg}, isLock)), isLock));
}

Answer GuildManager::SendGuildHistory(bool isLock) {
  return stored(OfOwnGuild<PacketReceiveGuildHistory>{SendType::GuildHistory}, isLock,
                [](const auto& reply) { guild()._lstGuildHistoryInfo = reply.lstItem; });
}

// --- changes

Answer GuildManager::SendGuildNoticeWrite(const std::string& msg, bool isLock) {
  // Like the other changes down to the master's delegation, this stores nothing from the reply.
  // What guild() holds stays as it was until the caller asks for it again.
  return done(web::send(PacketSendGuildNoticeWrite{SendType::GuildNoticeWrite, msg}, isLock));
}

Answer GuildManager::SendGuildAboutWrite(const std::string& msg, bool isLock) {
  return done(web::send(PacketSendGuildAboutWrite{SendType::GuildAboutWrite, msg}, isLock));
}

Answer GuildManager::SendGuildUpdateJoinFlag(bool flag, bool isLock) {
  return done(web::send(PacketSendGuildUpdateJoinFlag{SendType::GuildUpdateJoinFlag, flag ? 1 : 0}, isLock));
}

Answer GuildManager::SendGuildInvite(int64_t seq, bool isLock) {
  return done(web::send(PacketSendGuildInvite{SendType::GuildInvite, ownKey(), seq, ownGuild()}, isLock));
}

Answer GuildManager::SendGuildBanish(int64_t seq, bool isLock) {
  return done(web::send(PacketSendGuildBanish{SendType::GuildBanish, ownKey(), seq, ownGuild()}, isLock));
}

Answer GuildManager::SendGuildUpdateUserGrade(const GuildUserInfo& targetInfo, Grade::Type targetGrade) {
  return done(web::send(
      PacketSendGuildUpdateUserGrade{SendType::GuildUpdateUserGrade, targetInfo.account_seq, targetGrade},
      web::locked));
}

Answer GuildManager::SendGuildChangeMaster(const GuildUserInfo& targetInfo) {
  return done(web::send(PacketSendGuildChangeMaster{SendType::GuildChangeMaster, targetInfo.account_seq},
                        web::locked));
}

Answer GuildManager::SendGuildChangeFlag(int32_t mcc) {
  return done(web::send(PacketSendGuildChangeFlag{SendType::GuildChangeFlag, mcc}, web::locked));
}

Answer GuildManager::SendGuildMasterDelegation() {
  OfOwnGuild<PacketReceiveGuildMasterDelegation> request{SendType::GuildMasterDelegation};
  request.tellsOwnFailure = true;  // the player has only opened the headquarters
  return done(web::send(request, web::locked));
}

// --- activity

Answer GuildManager::SendGuildStampInfo() {
  return stored(OfOwnGuild<PacketReceiveGuildStampInfo>{SendType::GuildStampInfo}, web::locked,
                [](const auto& reply) {
                  // Cleared first, so that nothing is left from an earlier day when the reply has
                  // no entry for yesterday.
                  guild()._guildStampInfo.reset();
                  // Entries must match this time exactly. If NowDayTime gave 864000 and a day had
                  // 86400 seconds, only the entry of 777600 would be kept.
                  const int64_t yesterday = TimeManager::NowDayTime() - TimeManager::DAY_SEC;
                  for (const GuildStampInfo& day : reply.lstItem)
                    if (day.standard_stamp_time == yesterday) guild()._guildStampInfo = day;
                });
}

Answer GuildManager::SendGuildStamp() {
  return done(web::send(OfOwnGuild<PacketReceiveGuildStamp>{SendType::GuildStamp}, web::locked));
}

Answer GuildManager::SendGuildStampReward() {
  // The mission hears of the reward only after the service has agreed; the reply brings nothing
  // else, so its content is ignored.
  return stored(
      OfOwnGuild<PacketReceiveGuildStampReward>{SendType::GuildStampReward}, web::locked,
      [](const auto&) { MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_GUILD_ATTENDANCE_REWARD); });
}

Answer GuildManager::SendGuildSchedule(bool isLock) {
  // Both calls must use the same name. Being constexpr, it can be used in the lambda below without
  // a capture.
  constexpr auto asked = "SendGuildSchedule";
  schedules().AddPacket(asked);
  return after(web::send(OfPlayer<PacketReceiveGuildSchedule>{SendType::GuildSchedule}, isLock,
                         ifTold([](const auto& reply) { keepSchedule(reply.info); })),
               [](const auto& reply) {
                 // Removed here and not beside keepSchedule, because this part runs after a
                 // failure too. Otherwise a failed request would stay listed as pending.
                 schedules().RemovePacket(asked);
                 return bool(reply);
               });
}

Answer GuildManager::SendGuildRankInfo() {
  return stored(OfOwnGuild<PacketReceiveGuildRankInfo>{SendType::GuildRankInfo}, web::locked,
                [](const auto& reply) {
                  // A reference to the stored copy, so that the sorting below changes what is
                  // held.
                  GuildRankInfo& ranks = guild()._guildRankInfo = reply.info;
                  // Both lists go from the lowest rank number up, and guilds that share a rank
                  // keep the service's order.
                  for (auto* list : {&ranks._lstTopRank, &ranks._lstMyRankAround})
                    std::ranges::stable_sort(*list, {}, &GuildInfo::rank);
                });
}

Answer GuildManager::SendGuildLastWeekRanker() {
  return stored(
      PacketSendGuildLastWeekRanker{SendType::GuildLastWeekRanker}, web::unlocked, [](const auto& reply) {
        guild()._lstLastWeekRanker = reply.lstGuildInfo;
        // Most points first; guilds with equal points keep the service's order.
        std::ranges::stable_sort(guild()._lstLastWeekRanker, std::greater(), &GuildInfo::week_rankpoint);
      });
}

engine::Answer<int64_t> GuildManager::SendOwnerGuildCoopInfo(bool isLock) {
  // Minus one means that no answer came, which keeps it apart from a guild with 0 points. The
  // value is only returned, not stored.
  return after(web::send(PacketSendGuildCoopInfo{SendType::GuildOpRankPoint, ownGuild()}, isLock),
               [](const auto& reply) { return reply ? reply->guild_op_rank_point : int64_t(-1); });
}

Answer GuildManager::SendGuildEmblem(bool isLock) {
  return stored(PacketSendGuildEmblem{SendType::GuildEmblem, ownGuild()}, isLock, [](const auto& reply) {
    const bool isTold = !reply.info.DicEmblemInfo.empty();
    // A reply without emblems leaves the held ones in place, though the caller still gets "yes",
    // since that tells only of the request.
    if (isTold) guild()._guildEmblemInfo = reply.info;
  });
}

Answer GuildManager::SendGuildUserDonate(bool isLock) {
  return stored(OfOwnGuild<PacketReceiveGuildUserDonate>{SendType::GuildUserDonate}, isLock,
                [](const auto& reply) { guild()._guildUserDonateInfo = reply.info; });
}

Answer GuildManager::SendGetGuildSkinMissionReward(bool isLock) {
  return stored(
      PacketSendGetGuildSkinMissionReward{SendType::GetGuildSkinMissionReward, ownKey(), ownGuild()}, isLock,
      [](const auto& reply) { guild()._lstGuildSkinMissionReward = reply.lstMissionSeq; });
}

Answer GuildManager::SendInsertSkinDirect(int32_t skinID) {
  const auto keep = [](const auto& reply) {
    auto& shown = guild()._lstShownDirectionSkin;
    // The list holds each skin once, so a repeated report does not make it grow.
    // SendGetSkinDirectList later replaces it as a whole.
    if (std::ranges::count(shown, reply.skinID) == 0) shown.push_back(reply.skinID);
  };
  return done(WebNetworkMgr::SendInsertSkinDirect(ifTold(keep), skinID, web::locked));
}

Answer GuildManager::SendGetSkinDirectList() {
  const auto keep = [](const auto& reply) { guild()._lstShownDirectionSkin = reply.lstSkinID; };
  return done(WebNetworkMgr::SendGetSkinDirectList(ifTold(keep), web::unlocked));
}

// --- the raid

Answer GuildManager::SendGetGuildRaidSupportItemList(int64_t userKey, int64_t guildSeq, int32_t season,
                                                     bool isLock) {
  return stored(PacketSendGuildRaidSupportItem{SendType::GuildRaidSupportItem, season, userKey, guildSeq},
                isLock, [](const auto& reply) {
                  // Both maps are replaced together, so items that are no longer lent disappear,
                  // and an empty reply clears them.
                  guild()._dicGuildRaidSkillItem = reply._dicSkillItem;
                  guild()._dicGuildRaidGoodsItem = reply._dicGoodsItem;
                });
}

Answer GuildManager::SendGuildRaidGuildRankList(int64_t guildSeq, int32_t season, bool isLock) {
  return stored(OfSeason<PacketGetGuildRaidGuildRankList>{SendType::GuildRaidGuildRankList, guildSeq, season},
                isLock, [](const auto& reply) {
                  // Without a loaded guild record the standing has nowhere to go and is dropped,
                  // while the ranking itself is stored anyway. Once written, it outlives a reload
                  // of the record, since SendOwnerGuildInfo carries it over.
                  if (auto& own = guild()._ownerGuildInfo) {
                    own->raidRank = reply.myRank;
                    own->raidPoint = reply.myScore;
                  }
                  guild()._lstGuildRaidRankInfo = reply._listGuildRaidRankGuild;
                });
}

Answer GuildManager::SendGuildRaidDamageRankList(int64_t userKey, int32_t season, bool isLock) {
  return stored(
      OfRaider<PacketGetGuildRaidDamageRankList>{SendType::GuildRaidDamageRankList, userKey, season}, isLock,
      [](const auto& reply) {
        // The same pattern for the player: rank and points go into their own record if there is
        // one, and the list is kept in either case.
        if (auto& own = guild()._ownerInfo) {
          own->raidRank = reply.myRank;
          own->raidPoint = reply.myScore;
        }
        guild()._lstGuildRaidRankUserInfo = reply._listGuildRaidRankUser;
      });
}

engine::Answer<std::optional<std::vector<GuildRaidContributionInfo>>>
GuildManager::SendGuildRaidContributionRankList(int64_t guildSeq, int32_t season, bool isLock) {
  return after(
      web::send(OfSeason<PacketGetGuildRaidContributionRankList>{SendType::GuildRaidContributionRankList,
                                                                 guildSeq, season},
                isLock),
      [](const auto& reply) { return reply ? std::optional(reply->_listContribution) : std::nullopt; });
}

engine::Answer<std::optional<GuildRaidRankerUseEquipInfo>> GuildManager::SendGuildRaidUsePreset(
    int64_t accountSeq, int32_t season, bool isLock) {
  return after(
      web::send(OfRaider<PacketReceiveGuildRaidUsePreset>{SendType::GuildRaidUsePreset, accountSeq, season},
                isLock),
      [](const auto& reply) { return reply ? reply->_guildRaidUseEquip : std::nullopt; });
}

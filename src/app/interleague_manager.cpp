/*
 * Asks the war service for the season, the player's record and the play counts, and answers
 * questions about sides, cards and rewards from what was stored. A reply is stored first, then
 * `changed` is raised, so listeners see the new state. The season comes before the rest, because
 * the other requests carry its number. The timed records at the top ask again when the game server
 * has announced something newer, when the next part of the season begins, or while the player's
 * own record has not come.
 */
#include "app/interleague_manager.h"

#include "app/event_states.h"
#include "app/game_global.h"
#include "app/timed_records.h"
#include "core/time_manager.h"
#include "engine/log.h"
#include "engine/numbers.h"

namespace {

struct req_war_info {
  int64_t user_seq = 0;
  void fields(auto&& f) { FIELDS(user_seq); }
};
struct req_war_record {
  int64_t user_seq = 0;
  int32_t season_id = 0;
  void fields(auto&& f) { FIELDS(user_seq, season_id); }
};
struct req_war_play_count {
  int32_t season_id = 0;
  void fields(auto&& f) { FIELDS(season_id); }
};
struct req_war_restrict {
  war_user_restrict_record user_restrict_record;
  void fields(auto&& f) { FIELDS(user_restrict_record); }
};

template <class Message, class Answer>
struct Request : BaseMiddleWareSendPacket<Message> {
  using Reply = BaseMiddleWareReceivePacket<Answer>;
  Request(SendType::Type name, const char* path, Message message)
      : BaseMiddleWareSendPacket<Message>(name, std::string("war/") + path) {
    this->req = message;
  }
};

int64_t account() { return global().OwnerInfo.accountSeq; }
int32_t season() { return InterleagueManager::instance()._warSeasonInfo.season_id; }

// A missing key is treated as empty text. Whatever is no number is logged and gives none, so each
// caller decides what stands in for it.
std::optional<int32_t> settingOf(const rep_war_info& info, int32_t key) {
  const auto found = info.config.find(static_cast<war_config_key::Type>(key));
  const std::string_view text = found == info.config.end() ? std::string_view() : found->second;
  if (const auto number = engine::toNumber<int32_t>(text)) return number;
  engine::logWarning("The war's setting " + constantsOf(war_config_key::Type()).name(key) +
                     " is no number: \"" + std::string(text) + '"');
  return {};
}

// Whether the player's side wins. None in the arena, which has no sides: its rewards are for all.
std::optional<bool> outcomeOf(const InterleagueManager& war) {
  return war.isArena() ? std::nullopt : std::optional(war.IsMyGroupWin());
}

// Stable, so rows with equal keys keep the order in which the service sent them.
void sort(auto& rows, auto field) { std::ranges::stable_sort(rows, {}, field); }

// The service may learn of a season and its parts later than the game server, which announces them.
bool isBehind() {
  const InterleagueManager& war = InterleagueManager::instance();
  // Pairs compare by season first, then by state: an announced {8, 0} is ahead of a stored {7, 3},
  // but {7, 2} is not. An announcement older than what is stored therefore asks for nothing.
  return war.announced > std::pair(season(), int32_t{war.GetWarCurrentState()});
}
const TimedRecord announced{{.ask = [] { InterleagueManager::SendWarInfo(web::unlocked); },
                             .end = [] { return TimedRecord::missing; },
                             .isWanted = isBehind}};
// The servers tell when the next part of the season begins, but not whom they don't reach then.
const TimedRecord partOfSeason{{.ask = [] { InterleagueManager::SendWarInfo(web::unlocked); },
                                .end =
                                    [] {
                                      const InterleagueManager& war = InterleagueManager::instance();
                                      // The states are numbered in the order of the season, so the
                                      // next part is the current one plus 1. The time is 0 when
                                      // the table doesn't list it.
                                      return war.GetWarScheduleTime(war.GetWarCurrentState() + 1);
                                    },
                                .isWanted = [] { return !isBehind(); }}};
// Whether the player still takes part.
const TimedRecord ownRecord{
    {.ask = [] { InterleagueManager::SendWarRecord(web::unlocked); },
     .isWanted = [] { return season() > 0 && InterleagueManager::instance()._isEnableWar < 0; }}};

}  // namespace

// --- requests

WarReply<rep_war_info> InterleagueManager::requestInfo(bool isLock, std::function<void()> stored) {
  return web::send(
      Request<req_war_info, rep_war_info>(SendType::middle_nation_war_info, "get_war_info", {account()}),
      isLock, [stored = std::move(stored)](const auto& reply) {
        if (!reply) return;
        // This has to come before the callback: the requests sent from there read the season
        // number that is stored here.
        instance().store(reply->rep);
        if (stored) stored();
        instance().changed();
      });
}

// The returned answer is that of the info alone. The requests that follow it are sent but not
// waited for; SendWarWaitAll is for callers who need all of them.
WarReply<rep_war_info> InterleagueManager::SendWarInfo(bool isLock) {
  return requestInfo(isLock, [isLock] {
    // Only these two replies tell whether the player still takes part.
    SendWarPlayCount(isLock);
    SendWarRecord(isLock);
    if (instance().isArena()) NetworkProcess::Send_CG_MATCHUP_ARENA_EQUIP_INFO();
  });
}

WarReply<rep_war_record> InterleagueManager::SendWarRecord(bool isLock) {
  return web::send(Request<req_war_record, rep_war_record>(SendType::middle_nation_war_record,
                                                           "get_war_record", {account(), season()}),
                   isLock, [](const auto& reply) {
                     if (!reply) return;
                     instance().store(reply->rep);
                     instance().changed();
                   });
}

WarReply<rep_war_play_count> InterleagueManager::SendWarPlayCount(bool isLock) {
  return web::send(Request<req_war_play_count, rep_war_play_count>(SendType::middle_nation_war_playcount,
                                                                   "get_war_play_count", {season()}),
                   isLock, [](const auto& reply) {
                     if (!reply) return;
                     // The reply replaces the whole list, so counts of an earlier season don't add
                     // up with the new ones.
                     instance()._listSkillCardPlayCount = reply->rep.play_counts;
                     instance().changed();
                   });
}

WarReply<rep_war_restrict> InterleagueManager::SendWarRestrict(war_user_restrict_record userRestrict,
                                                               bool isLock) {
  return web::send(Request<req_war_restrict, rep_war_restrict>(SendType::middle_nation_war_restrict,
                                                               "war_restrict", {userRestrict}),
                   isLock, [](const auto& reply) {
                     if (!reply) return;
                     // Keeps the record as the service returned it, not the one that was sent.
                     instance()._warUserRestrictInfo = reply->rep.user_restrict_record;
                     instance().changed();
                   });
}

engine::Answer<bool> InterleagueManager::SendWarWaitAll(bool isLock) {
  // The lambda captures nothing and takes isLock as a parameter, since parameters are copied into
  // the coroutine. A capture would be gone with the lambda itself, at the end of this statement,
  // while the task still runs.
  return engine::startFree([](bool isLock) -> engine::Task<bool> {
    // Calls requestInfo without a callback, because SendWarInfo would ask for the record and the
    // play counts a second time. Each request waits for the one before it, so the next two carry
    // the new season. A failure doesn't stop the later ones; it only makes the result false.
    const bool hasInfo = static_cast<bool>(co_await requestInfo(isLock));
    const bool hasRecord = static_cast<bool>(co_await SendWarRecord(isLock));
    const bool hasPlayCount = static_cast<bool>(co_await SendWarPlayCount(isLock));
    if (instance().isArena()) NetworkProcess::Send_CG_MATCHUP_ARENA_EQUIP_INFO();
    co_return (hasInfo && hasRecord && hasPlayCount);
  }(isLock));
}

void InterleagueManager::store(const rep_war_info& info) {
  // Must come before the season info is overwritten, as season() reads from it. In a new season,
  // say 8 after 7, the old losses no longer hold, and -1 makes ownRecord ask again.
  if (info.season_info.season_id != season()) _isEnableWar = _isGiveUp = -1;
  _warSeasonInfo = info.season_info;
  _warMatchGroups = info.match_groups;
  _warTimeTable.clear();
  // The service writes the times by the client's clock, whatever zone it names with them.
  for (const auto& [state, begins] : info.time_table) _warTimeTable[state] = begins.seconds + begins.offset;
  _warRewardsInfo = info.rewards;
  _warSkillCardInfo = info.skill_cards;
  // The card lookups rely on this order: cardAfter takes the first card that fits, and the way to
  // the last card is read from the one before it.
  sort(_warSkillCardInfo, &war_skill_card::play_count);
  _warMapId = settingOf(info, war_config_key::map_id).value_or(-1);
  _warMode = data::toInt(info.playMode);
  _warRestrictInfos.clear();
  // Walks the keys by number, so everything from restrict_1 to restrict_point_3 has to be numbered
  // in a row. A setting that is missing or no number stays out of the map.
  for (int32_t key = war_config_key::restrict_1; key <= war_config_key::restrict_point_3; ++key)
    if (const auto value = settingOf(info, key)) _warRestrictInfos[key] = *value;
  GenerateMyWarGroup(info.my_group_id);
}

void InterleagueManager::store(const rep_war_record& record) {
  _warMyRanking = record.my_ranking;
  // Takes the state at the time the reply arrives, which may be later than the one in which it was
  // asked for.
  recordedIn = GetWarCurrentState();
  // From zero upwards this also ends the asking of ownRecord.
  _isEnableWar = record.myLose;
  _listWarRanking = record.user_ranking;
  _warGroupRecord = record.group_record;
  _warUserRestrictInfo = record.restrict_record;
  _isGiveUp = record.giveup;
}

// --- the season

bool InterleagueManager::isNationalWar() const {
  return _warMode == war_mode::SINGLE || _warMode == war_mode::FACTION_BATTLE ||
         _warMode == war_mode::SINGLE_RESTRICT;
}

void InterleagueManager::UpdateWarState(int32_t seasonId, int32_t state) {
  // Kept even for another season: it is what lets isBehind notice that the stored season is out of
  // date.
  announced = {seasonId, state};
  if (seasonId != season()) return;
  _warSeasonInfo.state = static_cast<war_state::Type>(state);
  changed();
}

int64_t InterleagueManager::GetWarScheduleTime(int32_t state) const {
  const auto found = _warTimeTable.find(state);
  return found == _warTimeTable.end() ? 0 : found->second;
}

int32_t InterleagueManager::GetWarScheduleDayofWeek(int32_t state) const {
  const int64_t begins = GetWarScheduleTime(state);
  return begins == 0 ? 0 : TimeManager::ToDayOfWeek(begins);
}

// --- the two sides

void InterleagueManager::GenerateMyWarGroup(war_group::Type myGroup) {
  _myNationGroup = myGroup;
  // A player in neither A nor B has no enemy either.
  _enemyNationGroup = myGroup == war_group::A   ? war_group::B
                      : myGroup == war_group::B ? war_group::A
                                                : war_group::eof;
}

war_group_record InterleagueManager::recordOf(int32_t group) const {
  const auto found = std::ranges::find(_warGroupRecord, group, &war_group_record::group_id);
  return found == _warGroupRecord.end() ? war_group_record{static_cast<war_group::Type>(group)} : *found;
}

bool InterleagueManager::IsMyGroupWin() const {
  const auto isKnown = [this](int32_t group) {
    return std::ranges::count(_warGroupRecord, group, &war_group_record::group_id) > 0;
  };
  // Asks first whether both sides are known, because recordOf would return a side without wins for
  // a missing one. Once both are there, a tie is no win: 4 to 4 gives false.
  return !isKnown(_myNationGroup) || !isKnown(_enemyNationGroup) ||
         recordOf(_myNationGroup).win_count > recordOf(_enemyNationGroup).win_count;
}

std::vector<war_user_detail> InterleagueManager::GetWarMyGroupRankerList() const {
  std::vector<war_user_detail> own;
  std::ranges::copy_if(_listWarRanking, std::back_inserter(own),
                       [this](const war_user_detail& row) { return row.group_id == _myNationGroup; });
  // Sorts a copy; _listWarRanking keeps the order of the service.
  sort(own, &war_user_detail::ranking);
  return own;
}

// --- the card of the side

int32_t InterleagueManager::GetNationalWarMyGroupPlayCount() const {
  int32_t sum = 0;
  for (const war_play_count& row : _listSkillCardPlayCount)
    if (row.group_id == _myNationGroup) sum += row.count;
  // Adds up the rows of the player's side over all cards; those of the other side don't count.
  return sum;
}

const war_skill_card* InterleagueManager::cardAfter(int32_t matches) const {
  // A card's play_count is the last number of matches at which it holds. With cards at 0, 100 and
  // 200, no match gives the first, 1 to 100 the second, 101 to 200 the third, and 201 none. The
  // pointer leads into _warSkillCardInfo and is good only until the next info is stored.
  const auto found = std::ranges::find_if(
      _warSkillCardInfo, [matches](const war_skill_card& card) { return card.play_count >= matches; });
  return found == _warSkillCardInfo.end() ? nullptr : &*found;
}

int32_t InterleagueManager::GetNationalWarMaxPlayCountSKillInfo() const {
  const size_t count = _warSkillCardInfo.size();
  // The last card begins one match after the limit of the card before it: with 0, 100 and 200 that
  // is 101. The clamp keeps the result at 1 or more, even for negative counts, and keeps the + 1
  // from overflowing.
  return count < 2 ? 1 : std::clamp(_warSkillCardInfo[count - 2].play_count, 0, INT32_MAX - 1) + 1;
}

int32_t InterleagueManager::matchesTowardsLastCard() const {
  // With 101 matches to the last card, 150 played count as 101 and 50 as 50.
  return std::min(GetNationalWarMyGroupPlayCount(), GetNationalWarMaxPlayCountSKillInfo());
}

int32_t InterleagueManager::cardId(const war_skill_card& card) const {
  return isBattle() ? card.fb_point_skill_card_id : card.skill_card_id;
}
int32_t InterleagueManager::currentCardId() const {
  const war_skill_card* card = GetNationalWarCurrentSkillInfo();
  return card ? cardId(*card) : -1;
}

// --- rewards

InterleagueManager::Rewards InterleagueManager::rewards(RewardKind kind,
                                                        std::optional<bool> forWinners) const {
  using enum war_reward_type::Type;
  const bool isRank = kind == byRank;
  // Starts from the types of the single war; the modes below replace them. A mode without a line
  // here gets those of the single war.
  war_reward_type::Type type = isRank ? rank_reward : win_count_reward;
  if (_warMode == war_mode::SINGLE_RESTRICT) type = isRank ? sr_rank_reward : sr_win_count_reward;
  if (isBattle()) type = isRank ? fb_rank_reward : fb_point_reward;
  // !forWinners asks whether the side was left open, not whether it is the losing one. The getters
  // that name a side therefore don't get the arena's types.
  if (isArena() && !forWinners) type = isRank ? mua_rank_reward : mua_win_count_reward;
  Rewards found;
  std::ranges::copy_if(_warRewardsInfo, std::back_inserter(found), [&](const war_reward& row) {
    // With the side left open, rows for winners and losers both pass.
    return row.reward_type == type && (!forWinners || row.win_lose == *forWinners);
  });
  return found;
}

InterleagueManager::Rewards InterleagueManager::GetWarRewardList() const {
  return rewards(byWins, outcomeOf(*this));
}

InterleagueManager::Rewards InterleagueManager::GetWarRankWinRewardList(int32_t rank) const {
  Rewards found = rewards(byRank, outcomeOf(*this));
  // In rewards by rank, a row's value is the rank it is for.
  std::erase_if(found, [rank](const war_reward& row) { return row.value != rank; });
  return found;
}

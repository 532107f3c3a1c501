#include "tournament/shared/item_ban.h"

#include "app/game_global.h"
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_skillcard.h"
#include "items/loadouts/lost_items.h"
#include "items/owned/inventory.h"
#include "match/entry/match_making.h"
#include "net/game/after_login.h"
#include "rules/tournament_rules.h"
#include "society/schedule/schedule_orders.h"
#include "tournament/shared/loadout_rules.h"

namespace {

using Ban = TournamentItemBan;
using enum Ban::EContentTiming;

constexpr int64_t never = -1;
constexpr int64_t lingers = Define::MAX_FINAL_TOURNAMENT_WAIT_TIME;

// The stages of a group follow each other; an earlier one has the higher index.
struct Group {
  int32_t first = -1, last = -1;
};
Group groupOf(int32_t number) {
  Group group;
  if (!cup().info) return group;
  const auto& groups = cup().info->stageGroups;
  for (int32_t stage = 0; stage < std::ssize(groups); ++stage) {
    if (groups[stage] != number) continue;
    if (group.last < 0) group.last = stage;
    group.first = stage;
  }
  return group;
}

int64_t at(const auto& times, int32_t index) { return index < 0 ? never : times[index]; }

Ban::EContentTiming ofLeague(int64_t now) {
  const auto& times = league().timeInfo;
  if (!times || now < times->registStartTime) return None;
  if (now < times->registEndTime) return PresetLT;
  if (now < times->matchStartTime) return BeforeLT;
  return now < times->matchEndTime ? IngLT : None;
}

struct Game {
  int64_t begin, joinsEnd, next, end;
};
std::array<Game, 3> gamesOf(const SCHEDULE_FINAL_TOURNAMENT_TIME_INFO& times) {
  std::array<Game, 3> games;
  for (size_t i = 0; i < games.size(); ++i) {
    games[i] = {
        times.timestampForStageBegin[i], util::finalJoinsEnd(times, i, true),
        i + 1 < games.size() ? times.timestampForStageBegin[i + 1] : times.timestampForShowResultBegin,
        times.timestampForStageEnd[i]};
  }
  return games;
}

Ban::EContentTiming ofFinal(int64_t now) {
  const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
  if (!times) return None;
  if (times->timestampForRegistrationBegin <= now && now < times->timestampForRegistrationEnd)
    return PresetFT;
  if (times->timestampForRegistrationEnd < now && now < times->timestampForDoingMatchBegin) return BeforeFT;
  if (now <= times->timestampForDoingMatchBegin || now >= times->timestampForShowResultBegin) return None;
  for (const Game& game : gamesOf(*times)) {
    if (game.begin <= now && now < game.joinsEnd) return JoinFT;
    if (game.joinsEnd <= now && now < game.next) return IngFT;
  }
  return None;
}

Ban::EContentTiming ofCup(int64_t now) {
  if (!cup().info || !cup()._tournamentPlayInfo) return None;
  const Group early = groupOf(1), late = groupOf(2);
  const auto& info = *cup().info;
  const int64_t earlyBegin = at(info.timestampForStageBegin, early.first),
                earlyEnd = at(info.timestampForStageEnd, early.last),
                lateBegin = at(info.timestampForStageBegin, late.first),
                lateEnd = at(info.timestampForStageEnd, late.last);
  // The first that fits counts, so BeforeT1 and BeforeT2 come only if a schedule leaves no time for presets.
  if (info.timestampForRegistrationBegin <= now && now <= earlyBegin) return PresetT1;
  if (now == earlyBegin) return BeforeT1;
  if (earlyBegin <= now && now <= earlyEnd) return IngT1;
  if (earlyEnd <= now && now <= lateBegin) return PresetT2;
  if (now == lateBegin) return BeforeT2;
  return lateBegin <= now && now <= lateEnd ? IngT2 : None;
}

// Tells how much of each kind is missing, with `gap` between them.
Refusal whyNotEnough(int32_t sets, int32_t characters, int32_t dice, int32_t cards, std::string_view gap) {
  constexpr int32_t cardsInSet = 9;
  const std::array<std::pair<std::string_view, int32_t>, 3> kinds{
      {{"not_enough_char_count", sets - characters},
       {"not_enough_dice_count", sets - dice},
       {"not_enough_skill_count", cardsInSet * sets - cards}}};
  std::string lacks;
  for (const auto& [key, count] : kinds)
    if (count > 0) lacks += (lacks.empty() ? "" : std::string(gap)) + text::of(key, count);
  if (lacks.empty()) return {};
  constexpr std::string_view key = "cannot_apply_alert_desc";
  return {Refusal::Way::toast, std::string(key), text::of(key) + "\n" + lacks};
}

// --- what the servers tell, and are asked

void store(Ban::EContent content, const auto& told) {
  tournamentItemBan().SetUserTournamentEquipInfos(content, told.equipInfo);
}

const net::OnMessage stored{
    [](const P_GC_USER_TOURNAMENT_EQUIP_INFO& told) { store(Ban::Tournament, told); }};
const net::OnMessage leagueStored{
    [](const P_GC_USER_LEAGUE_TOURNAMENT_EQUIP_INFO& told) { store(Ban::LeagueTournament, told); }};
const net::OnMessage finalStored{
    [](const P_GC_USER_FINAL_TOURNAMENT_EQUIP_INFO& told) { store(Ban::FinalTournament, told); }};

net::Sent askCupLoadouts() {
  P_CG_USER_TOURNAMENT_EQUIP_INFO request;
  const auto stages = Ban::GetGroupIndexes();
  std::ranges::transform(stages | std::views::take(request.stages.size()), request.stages.begin(),
                         [](int32_t index) { return index + 1; });
  return net::send(request);
}

net::Sent askLoadouts(Ban::EContent content) {
  switch (content) {
    case Ban::LeagueTournament:
      return league()._tournamentPlayInfo ? net::send(P_CG_USER_LEAGUE_TOURNAMENT_EQUIP_INFO()) : net::Sent();
    case Ban::Tournament:
      return cup()._tournamentPlayInfo ? askCupLoadouts() : net::Sent();
    case Ban::FinalTournament:
      return Ban::isFinalist() ? net::send(P_CG_USER_FINAL_TOURNAMENT_EQUIP_INFO()) : net::Sent();
  }
}

// --- which tournaments go on, and for whom

// From the registration to the end of the final. The timetable, told once a day, may not name yet what is announced.
std::optional<std::pair<int64_t, int64_t>> leagueSpan() {
  if (const auto& times = league().timeInfo; times && now() <= times->stageEndTime[0])
    return std::pair(times->registStartTime, times->stageEndTime[0]);
  const auto days = leagueTournamentDays();
  if (days.empty()) return {};
  const auto& [midnight, info] = days[0];
  return std::pair(midnight + info.registStartTime, midnight + info.finalEndTime);
}

bool IsInLeagueTournament() {
  const auto span = leagueSpan();
  return span && span->first <= now() && now() <= span->second;
}

bool IsInTournament() {
  const auto& times = schedules()._scheduleTournamentTimeInfo;
  return times && times->timestampForRegistrationBegin <= now() && now() <= times->timestampForStageEnd[0];
}

bool IsInFinalTournament() {
  const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
  return times && times->timestampForRegistrationBegin <= now() && now() < times->timestampForDoingMatchEnd;
}

// Nothing is held back from the player: there is no entry, or they don't play (any more).
bool isOut(Ban::EContent content) {
  const Ban::EContentTiming timing = Ban::GetContentTiming(content);
  switch (content) {
    case Ban::LeagueTournament:
      return !league()._tournamentPlayInfo || (timing == IngLT && !league().isStillIn());
    case Ban::Tournament:
      return !cup()._tournamentPlayInfo || (timing >= BeforeT1 && timing <= IngT2 && !cup().isStillIn());
    case Ban::FinalTournament:
      return !Ban::isFinalist();
  }
}

const net::AfterLogin holdsItems{net::LoginStep::owner, [](const P_GC_LOGIN_USER_INFO&) {
                                   tournamentItemBan();  // asks for the loadouts from now on
                                   global().TournamentItemBanLock = [](TournamentItem::EItem item,
                                                                       int64_t seq) {
                                     return tournamentItemBan().IsLock(item, seq);
                                   };
                                 }};

}  // namespace

TournamentItemBan::TournamentItemBan() {
  afterSchedules_ = schedules().OnScheduleRx.listen([] {
    for (const EContent content : contents)
      if (isOn(content)) askLoadouts(content);
  });
  afterLeaving_ = matchMaking().leaveAsked.listen([] { tournamentItemBan().askEntries(); });
}

void TournamentItemBan::askEntries() const {
  if (isOn(LeagueTournament)) NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_PLAYER_INFO();
  if (isOn(Tournament) && cup().info) NetworkProcess::Send_CG_TOURNAMENT_PLAYER_INFO();
  if (isOn(FinalTournament)) tournaments().RefreshFinalTournamentInfos();
}

// --- what goes on

bool TournamentItemBan::isOn(EContent content) {
  switch (content) {
    case LeagueTournament:
      return IsInLeagueTournament();
    case Tournament:
      return IsInTournament();
    case FinalTournament:
      return IsInFinalTournament();
  }
}

TournamentItemBan::EContentTiming TournamentItemBan::GetContentTiming(EContent content) {
  switch (content) {
    case LeagueTournament:
      return ofLeague(now());
    case Tournament:
      return ofCup(now());
    case FinalTournament:
      return ofFinal(now());
  }
}

bool TournamentItemBan::canChangeLoadouts(EContent content) {
  const EContentTiming timing = GetContentTiming(content);
  return timing == PresetLT || timing == PresetT1 || timing == PresetT2 || timing == PresetFT;
}

bool TournamentItemBan::isFinalist() {
  const FinalTournamentInfo& theFinal = finals();
  return theFinal._info && theFinal._info->playerCount > 0 && theFinal.IsApplicantPlayer();
}

int64_t TournamentItemBan::GetTournamentTimingSecond(EContentTiming timing) {
  const auto& times = schedules()._scheduleTournamentTimeInfo;
  if (!times) return never;
  if (timing == PresetT1 || timing == BeforeT1) return at(times->timestampForStageBegin, groupOf(1).first);
  if (timing == PresetT2 || timing == BeforeT2) return at(times->timestampForStageBegin, groupOf(2).first);
  return never;
}

int64_t TournamentItemBan::GetFinalTournamentTimingSecond(EContentTiming timing) {
  const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
  if (!times) return never;
  if (timing == PresetFT) return times->timestampForRegistrationEnd;
  if (timing == BeforeFT) return times->timestampForDoingMatchBegin;
  const int64_t now = ::now();
  if (now <= times->timestampForDoingMatchBegin || now >= times->timestampForShowResultBegin) return never;
  for (const Game& game : gamesOf(*times)) {
    const int64_t joinsEnd = game.joinsEnd + lingers;
    if (timing == JoinFT && game.begin <= now && now < joinsEnd) return joinsEnd;
    if (timing == IngFT && joinsEnd <= now && now < game.next) return game.end;
  }
  return never;
}

std::vector<int32_t> TournamentItemBan::GetGroupIndexes() {
  const EContentTiming timing = GetContentTiming(Tournament);
  if (timing == None) return {};
  const int32_t group = timing <= IngT1 ? 1 : 2;
  const auto& groups = cup().info->stageGroups;
  std::vector<int32_t> stages;
  for (auto stage = static_cast<int32_t>(groups.size()); stage-- > 0;)
    if (groups[stage] == group) stages.push_back(stage);
  return stages;
}

// --- the loadouts

void TournamentItemBan::SetUserTournamentEquipInfos(EContent content,
                                                    std::span<const USER_TOURNAMENT_EQUIP_INFO> equipInfos) {
  loadouts_[content].assign(equipInfos.begin(), equipInfos.end());
  asked_[content].isOpen = false;
}

void TournamentItemBan::forgetLoadouts(EContent content) {
  loadouts_[content].clear();
  asked_[content] = {};
}

net::Sent TournamentItemBan::askForNewLoadouts(EContent content) {
  constexpr int64_t patience = 5, longest = 60;  // seconds
  const EContentTiming timing = GetContentTiming(content);
  Question& last = asked_[content];
  const bool isNew = timing != last.timing;
  if (!isNew && (!last.isOpen || now() < last.askedAt + last.pause)) return {};
  const net::Sent asked = timing == None ? net::Sent() : askLoadouts(content);
  if (timing == None || asked)
    last = {timing, bool(asked), now(), isNew ? patience : std::min(2 * last.pause, longest)};
  return asked;
}

bool TournamentItemBan::IsValidEquipItem(EContent content) const {
  const Loadouts& stored = loadouts(content);
  if (stored.empty() || content == LeagueTournament) return !stored.empty();
  // They may be those of the last tournament.
  const auto isReady = [](USER_TOURNAMENT_EQUIP_INFO one) {
    dropLost(one);
    return isLoadoutComplete(one);
  };
  if (content == FinalTournament) return std::ranges::all_of(stored, isReady);
  return std::ranges::all_of(GetGroupIndexes(), [&](int32_t index) {
    const auto found = std::ranges::find(stored, index + 1, &USER_TOURNAMENT_EQUIP_INFO::stage);
    return found != stored.end() && isReady(*found);
  });
}

bool TournamentItemBan::IsLock(TournamentItem::EItem item, int64_t seq) const {
  const auto holds = [&](const USER_TOURNAMENT_EQUIP_INFO& one) {
    return item == TournamentItem::TeamCharacter ? std::ranges::count(one.characterSubSeq, seq) > 0
                                                 : one.IsExistItem(item, seq);
  };
  return std::ranges::any_of(contents, [&](EContent content) {
    return std::ranges::any_of(loadouts(content), holds) && isOn(content) && !isOut(content);
  });
}

// --- the player's items

int32_t TournamentItemBan::GetEnableCharacterCount() {
  return static_cast<int32_t>(std::ranges::count_if(
      inventory()._characterList, [](const auto& one) { return canJoinLoadout(*one.second); }));
}

int32_t TournamentItemBan::GetEnableDiceCount() {
  return static_cast<int32_t>(std::ranges::count_if(
      inventory()._diceList, [](const auto& one) { return canJoinLoadout(*one.second); }));
}

int32_t TournamentItemBan::GetEnableSkillCardCount(EContent content) {
  const int64_t limit = GetLimitTime(content);
  const auto strength = [](const SkillCard& card) {
    return std::pair(card.skillCardInfo()->level, card.skillCardInfo()->edition);
  };
  std::set<int32_t> types;
  std::map<int32_t, const SkillCard*> best;  // of those that aren't transcended, by type
  for (const auto& card : inventory()._skillCardList) {
    const ITEM_SKILLCARD& row = *card->skillCardInfo();
    if (!isPlayableAfter(limit, *card)) continue;
    if (card->IsTranscend()) {
      if (canJoinLoadout(*card)) types.insert(row.type);
    } else if (const SkillCard*& held = best[row.type]; !held || strength(*held) < strength(*card)) {
      held = card.get();
    }
  }
  for (const auto& [type, card] : best)
    if (canJoinLoadout(*card)) types.insert(type);
  return static_cast<int32_t>(types.size());
}

Refusal TournamentItemBan::IsEnoughLeagueTournamentItemCount() {
  return whyNotEnough(Define::MAX_LEAGUE_TOURNAMENT_EQUIP_COUNT, GetEnableCharacterCount(),
                      GetEnableDiceCount(), GetEnableSkillCardCount(LeagueTournament), "");
}

Refusal TournamentItemBan::IsEnoughTournamentItemCount() {
  return whyNotEnough(static_cast<int32_t>(GetGroupIndexes().size()), GetEnableCharacterCount(),
                      GetEnableDiceCount(), GetEnableSkillCardCount(Tournament), " ");
}

int64_t TournamentItemBan::GetLimitTime(EContent content) {
  const auto& cupTimes = schedules()._scheduleTournamentTimeInfo;
  const auto& finalTimes = schedules()._scheduleFinalTournamentTimeInfo;
  if (content == LeagueTournament)
    if (const auto span = leagueSpan()) return span->second;
  if (content == Tournament && cupTimes) return cupTimes->timestampForStageEnd[0];
  if (content == FinalTournament && finalTimes) return finalTimes->timestampForDoingMatchEnd;
  return std::numeric_limits<int64_t>::max();
}

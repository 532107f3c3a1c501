#include "servers/match/hosted_match.h"

#include "data/records/define.h"
#include "data/records/last_match.h"
#include "data/records/play_type_category.h"
#include "data/records/rank_rules.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_map.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "net/messages/map_raid.h"
#include "net/messages/match_abilities.h"
#include "net/messages/match_board.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_landmarks.h"
#include "net/messages/match_money.h"
#include "net/messages/match_snapshot.h"
#include "net/messages/match_story.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "net/messages/spectating.h"
#include "net/messages/team_tag.h"
#include "rules/board/rounding.h"
#include "rules/board/toll_multiplier.h"
#include "servers/adverts.h"
#include "servers/boosts.h"
#include "servers/duelist_pass.h"
#include "servers/gambler_season.h"
#include "servers/guild_raid.h"
#include "servers/hardcore.h"
#include "servers/jackpot.h"
#include "servers/level_up.h"
#include "servers/mailbox.h"
#include "servers/map_tuning.h"
#include "servers/match/card_script.h"
#include "servers/match/computer_player.h"
#include "servers/match/room_numbers.h"
#include "servers/match/standing_landmarks.h"
#include "servers/match_events.h"
#include "servers/match_log.h"
#include "servers/missions.h"
#include "servers/national_war.h"
#include "servers/pets.h"
#include "servers/play_boxes.h"
#include "servers/rankings.h"
#include "servers/servers.h"
#include "servers/shared_content.h"
#include "servers/stamps.h"
#include "servers/strict.h"
#include "servers/tournament.h"
#include "servers/trade.h"

namespace servers {

namespace {

using Waiting = BoardRules::Waiting;

constexpr int32_t loaded = 1, ready = 2;  // the first two meetings
constexpr int32_t byStartItem = 3003;     // the cause of a change of owner
constexpr int64_t usualStartMoney = 10'000'000;
constexpr int64_t playReserve = 250'000'000;  // what players have beside it where no Vey is at stake
constexpr int64_t pointsForWin = 30, pointsForLoss = 10;

struct Attendance {
  std::shared_ptr<HostedMatch> match;  // it lives until its last player has left
};

const PlayTypeCategory& categoryOf(const ROOM_INFO& room) { return *PlayTypeCategory::of(room.playType); }

// In a contest no Vey is won or lost: it has prizes of its own.
bool isForVey(const ROOM_INFO& room) {
  return !categoryOf(room).isFree && !ContestMatches::of(room.playType);
}

const CHANNEL_GRADE_INFO& channelOf(int32_t playType) {
  static const CHANNEL_GRADE_INFO none{};
  const CHANNEL_GRADE_INFO* row = tables().GetChannelGradeInfo(playType);
  return row ? *row : none;
}

// None outside the guild's raid.
const GUILD_RAID_BOSS_INFO* bossIn(const ROOM_INFO& room) {
  return tables().GetGuildRaidBossInfo(room.guildRaidBossId);
}

void dressAs(const GUILD_RAID_BOSS_INFO& boss, USER_EQUIP_INFO& equip) {
  const GUILD_RAID_BOSS_PRESET_INFO* preset = tables().GetGuildRaidBossPreset(boss.presetId);
  if (!preset) return;
  equip.character.iteminfo_char_ID = preset->characterId;
  equip.character.grade = preset->characterGrade;
  equip.dice.iteminfo_dice_ID = preset->diceId;
}

// The doubles of a first throw that don't lead straight into prison, by the number on each dice.
std::vector<int32_t> luckyDoubles(const Block& from) {
  std::vector<int32_t> numbers;
  const Block* block = from.NextAtFirst();
  for (int32_t number = 1; number <= 6; ++number) {
    block = block->Next();
    if (block->GetBlockType() != Block::BT_PRISON) numbers.push_back(number);
    block = block->Next();
  }
  return numbers;
}

// Nobody has fewer points than none.
int64_t pointsLostBy(const Player& player) { return std::min(pointsForLoss, player.record.ladder_point); }

// After a match that has ended without the player, the lobby tells how it went.
void noteForNextLogin(USER_GAME_RECORD& record, const BATTLE_RESULT_PLAYER_INFO& result, int32_t playType) {
  record.lastType = endedWithoutThePlayer;
  record.lastWin = result._isWin;
  record.lastGameType = playType;
  record.lastVeyValue = std::abs(result._currentVey - result._originalVey);
  record.lastGainEXP = result._exp;
}

}  // namespace

// --- the beginning

HostedMatch::HostedMatch(Servers& servers, const ROOM_INFO& room)
    : servers_(servers),
      room_(room),
      map_(*tables().GetMapLogicInfo(room.mapID)),
      channel_(channelOf(room.playType)),
      chance_(servers.options.seed * 7919 + uint64_t(room.roomID)),
      luck_(servers.options.seed * 104729 + uint64_t(room.roomID)),
      beganAt_(servers.clock.running()) {
  room_.roomGameStart = room_.roomGameMoney = channel_.startVey > 0 ? channel_.startVey : usualStartMoney;
}

bool HostedMatch::open(Servers& servers, int32_t playType, int32_t mapID, const Seating& seating) {
  return open(servers, playType, mapID, seating, {});
}

bool HostedMatch::open(Player& player, const STORYMODE_INFO& stage) {
  using Type = Define::PLAY_TYPE;
  int32_t playType = Type::PLAY_TYPE_AI_2;
  if (stage.playerCount == 3) playType = Type::PLAY_TYPE_AI_3;
  if (stage.playerCount == 4) playType = Type::PLAY_TYPE_AI_4;
  return open(player.servers, playType, stage.mapID, {&player}, StoryGoals(stage, player.id));
}

bool HostedMatch::open(Player& player, const TrialMatch& trial) {
  return open(player.servers, Define::PLAY_TYPE::PLAY_TYPE_AI_2, trial.mapID, {&player}, {}, trial);
}

bool HostedMatch::open(Servers& servers, int32_t playType, int32_t mapID, const Seating& seating,
                       std::optional<StoryGoals> story, std::optional<TrialMatch> trial) {
  const auto* category = PlayTypeCategory::of(playType);
  const MAP_BASE_INFO* map = tables().GetMapBaseInfo(mapID);
  const auto board = map ? engine::assets::bytes("Map_Data/" + map->dataPath.str(), "json") : std::nullopt;
  if (!category || category->maxUserCount < 2 || !tables().GetMapLogicInfo(mapID) || !board) return false;

  ROOM_INFO room;
  room.mapID = mapID;
  room.playType = playType;
  room.nowUserCount = room.maxUserCount = category->maxUserCount;
  room.state = Define::ROOM_STATE::ROOM_STATE_PLAY;
  const bool hasCardsOfToday = servers.options.dealsCards && !story && !trial && !category->isGuildRaid;
  room.daySkillSettingIndex = hasCardsOfToday ? int32_t(servers.clock.weekday()) : -1;
  room.gameServerID = Servers::gameServerId;
  room.roomID = ++servers.state<RoomNumbers>().last;
  room.roomStartTime = servers.clock.now();
  if (category->isGuildRaid)
    for (const GUILD_RAID_BOSS_INFO& boss : tables()._dicGuildRaidBossInfo)
      if (boss.mapId == mapID) room.guildRaidBossId = boss.id;
  if (trial) {
    room.trialStage = trial->level;
    room.trialStageSelectBuffID = trial->buff;
  }
  const std::shared_ptr<HostedMatch> match(new HostedMatch(servers, room));
  if (!match->LoadMap(std::string(board->begin(), board->end()))) return false;
  int64_t startMoney = 0;  // the usual
  if (story) startMoney = story->startMoney();
  if (trial) startMoney = trial->startMoney;
  if (startMoney > 0) match->room_.roomGameStart = match->room_.roomGameMoney = startMoney;
  match->story_ = std::move(story);
  match->trial_ = std::move(trial);
  match->seat(seating);
  match->beginRecording();
  for (const Attendee& one : match->attendees_)
    if (one.isPresent) match->announce(one);
  match->goOn();
  return true;
}

std::shared_ptr<HostedMatch> HostedMatch::of(Player& player) { return player.state<Attendance>().match; }

void HostedMatch::seat(const Seating& seating) {
  const auto& category = categoryOf(room_);
  const bool isOpenlyComputer = category.isPractice || category.isAI || category.isGuildRaid;
  const auto stranger = static_cast<int>(chance_.between(0, 900));
  // One of the other people may sit here as a guest. Nobody sits at the table twice.
  const auto strangerFor = [&](int32_t slot) {
    int number = stranger + slot;
    while (std::ranges::count(seating, &servers_.person(number)) > 0) number += room_.maxUserCount;
    return &servers_.person(number);
  };
  std::vector<Seat> seats;
  for (int32_t slot = 0; slot < room_.maxUserCount; ++slot) {
    Attendee& one = attendees_.emplace_back();
    one.isPerson = one.isPresent = seating[slot] && seating[slot]->kind != AccountKind::other;
    one.isAway = seating[slot] && !one.isPerson;  // so that a match of other people alone goes on, too
    one.account = seating[slot] ? seating[slot] : strangerFor(slot);
    one.id = !one.isPerson && isOpenlyComputer ? Define::AI_USER_START_ID - slot : one.account->id;
    if (seating[slot]) one.account->state<Attendance>().match = shared_from_this();

    one.loadout = takeLoadout(*one.account, room_.mapID);
    room_.userHardcore[slot] = one.loadout.isHardcore;
    if (story_) story_->dress(slot, one.loadout.equip);
    if (trial_ && !one.isPerson) one.loadout.equip = trial_->rival;
    if (const auto* boss = bossIn(room_); boss && !one.isPerson) dressAs(*boss, one.loadout.equip);
    if (!one.isPerson) {
      matchBeginner(seating, one.loadout);
      // Guests and rivals in a cup have been seen before, and stay who they are.
      if (!seating[slot] && !story_ && !trial_ && !category.isGuildRaid)
        standOut(seating, one.loadout.equip.character);
    }
    one.secondDice = SecondDice(*one.account, one.loadout.equip, room_.playType);

    Seat& seat = seats.emplace_back();
    seat.moneyBonus = one.loadout.moneyBonus;
    seat.moreTakeOvers = one.loadout.moreTakeOvers;
    seat.id = one.id;
    seat.diceId = one.loadout.equip.dice.iteminfo_dice_ID;
    seat.money = room_.roomGameStart;
    seat.vey =
        isForVey(room_) ? std::max<int64_t>(one.account->wallet.vey_value - seat.money, 0) : playReserve;
    if (story_ && !one.isPerson) seat.vey = 0;  // the story's rivals have only what lies on the table
    seat.info._isGuildRaidBoss = category.isGuildRaid && !one.isPerson;
  }
  sitDown(std::move(seats), {.map = &map_,
                             .inTeams = category.isTeam,
                             .firstSlot = firstSlot_ = draw(room_.maxUserCount),
                             .winExp = channel_.win_exp,
                             .loseExp = channel_.lose_exp,
                             .loansAreFree = category.isFree && !category.isFriendlyMatch});
  rounds_ = GameCycle();
  dealCards();
}

// The cards of the day are for everybody; in the national war each side has one instead. Subscribers have chosen
// their own in place of these.
std::vector<int32_t> HostedMatch::cardsOfToday(size_t slot) const {
  const Attendee& one = attendees_[slot];
  const auto* today = tables().GetTodaySkillCardInfo(room_.daySkillSettingIndex);
  if (!today) return {};
  const int32_t chosen = one.loadout.equip.subscriptionSkillcard.iteminfo_skill_ID;
  if (chosen > 0 && one.account->privilege.subscribe_limitTime > servers_.clock.now()) return {chosen};
  std::vector<int32_t> cards;
  if (categoryOf(room_).isNationalWar)
    cards = {servers_.state<NationalWar>().cardOf(warSideOf(slot))};
  else if (today->onOff != -1)
    cards.assign(today->skillCardIndex.begin(), today->skillCardIndex.end());
  std::erase_if(cards, [](int32_t id) { return id < 1; });
  return cards;
}

void HostedMatch::dealCards() {
  for (size_t slot = 0; slot < attendees_.size(); ++slot) {
    const Attendee& one = attendees_[slot];
    const USER_EQUIP_INFO& equip = one.loadout.equip;
    const std::vector<int32_t> ofToday = cardsOfToday(slot);
    if (categoryOf(room_).isNationalWar && !ofToday.empty()) room_.SkillInfo[slot] = {one.id, ofToday[0]};
    deal(one.id, servers_.options.dealsCards ? equip.skillList : USER_EQUIP_ITEM_SKILL_LIST(), ofToday);
    giveCharacterSkill(one.id, equip.character);
    auto& uses = infoOf(one.id)._curGoodsActiveCount._curGoodsActiveCount;
    for (size_t slot = 0; slot < uses.size(); ++slot) {
      const auto* row = tables()._itemGoodsMap.find(equip.goodsList.goodsList[slot].iteminfo_ID);
      if (row) uses[slot] = row->activeCount;
    }
  }
}

// In the first ranked matches the computer plays with the same items as the beginner.
void HostedMatch::matchBeginner(const Seating& seating, Loadout& rival) const {
  constexpr int32_t firstMatches = 3;
  const Player* const beginner = seating[0];
  if (categoryOf(room_)._isGrade && beginner && beginner->record.ladderPlayCount < firstMatches)
    rival = Loadout{beginner->equip};
}

// Of two pieces of the same animal nobody knows which is whose, so the computer takes one that is not there yet.
void HostedMatch::standOut(const Seating& seating, USER_ITEM_CHARACTER& character) const {
  const auto& rows = tables()._itemCharacterMap;
  const auto animalOf = [&rows](int32_t id) {
    const ITEM_CHARACTER* row = rows.find(id);
    const ITEM_CHARACTER* first = row && row->backwardID != 0 ? rows.find(row->backwardID) : row;
    return first ? first->prefabName.str() : "";
  };
  std::set<std::string> taken;
  for (const Player* person : seating)
    if (person) taken.insert(animalOf(person->equip.character.iteminfo_char_ID));
  for (size_t slot = 0; slot + 1 < attendees_.size(); ++slot)
    taken.insert(animalOf(attendees_[slot].loadout.equip.character.iteminfo_char_ID));
  if (!taken.contains(animalOf(character.iteminfo_char_ID))) return;
  const auto isFree = [&](int32_t id) {
    const ITEM_CHARACTER* row = rows.find(id);
    return row && isPlayable(*row) && !taken.contains(animalOf(id));
  };
  std::vector<int32_t> choices;
  for (const auto& row : tables()._createSceneCharacterList) choices.push_back(row.itemInfoID_Char);
  for (const ITEM_CHARACTER& row : rows) choices.push_back(row.itemInfoID);
  const auto free = std::ranges::find_if(choices, isFree);
  if (free != choices.end()) character.iteminfo_char_ID = *free;
}

template <class Start>
Start HostedMatch::startMessage() const {
  Start start;
  const GUILD_RAID_BOSS_INFO* boss = bossIn(room_);
  for (size_t slot = 0; slot < attendees_.size(); ++slot) {
    const Attendee& one = attendees_[slot];
    start.userInfo[slot] = one.account->userInfo;
    start.userInfo[slot].accountSeq = one.id;
    // The client shows the computer's name as a text of that key.
    if (one.id <= Define::AI_USER_START_ID)
      start.userInfo[slot].nickName =
          boss ? boss->bossName.str() : "computer_player_" + std::to_string(std::max<size_t>(slot, 1));
    start.equipInfo[slot] = one.loadout.equip;
    start.gameRecordInfo[slot] = one.account->record;
    if constexpr (requires { start.boostData; })
      if (one.isPerson) start.boostData[slot] = boostsOf(*one.account);
    start.playInfo[slot] = seats()[slot].info;
    if constexpr (requires { start.researchInfo; }) start.researchInfo[slot] = one.loadout.notes;
    if constexpr (requires { start.warRestrict; })
      if (categoryOf(room_).isNationalWar) {
        NationalWar& war = servers_.state<NationalWar>();
        start.warGroupID[slot] = warSideOf(slot);
        if (one.isPerson && war.mode == war_mode::SINGLE_RESTRICT)
          start.warRestrict[slot] = war.fighter(*one.account).restricts;
      }
  }
  start.startMoney = room_.roomGameStart;
  start.gameMoney = room_.roomGameMoney;
  start.multiplyValue = room_.multiplyValue;
  return start;
}

// The seats of one side come first, then those of the other. Which side is which follows from the first
// person's.
int32_t HostedMatch::warSideOf(size_t slot) const {
  const auto sideOf = [this](size_t seat) { return seat * 2 / attendees_.size(); };
  const auto person = std::ranges::find(attendees_, true, &Attendee::isPerson);
  const size_t known = person - attendees_.begin();
  const int32_t own = person == attendees_.end()
                          ? war_group::A
                          : servers_.state<NationalWar>().fighter(*person->account).group;
  return sideOf(slot) == sideOf(known) ? own : 1 - own;
}

std::vector<Recording::Bytes> HostedMatch::announcement(int64_t to) const {
  P_GC_AUTO_MATCH formed;
  formed.userId = to;
  formed.roomInfo = room_;
  if (story_) {
    auto start = startMessage<P_GC_STORYMODE_GAME_START>();
    for (size_t slot = 0; slot < attendees_.size(); ++slot)
      if (!attendees_[slot].isPerson)
        start.mapStoryModeAiUserSeq[attendees_[slot].id] = story_->presetOf(slot);
    return {bytesOf(formed), bytesOf(start)};
  }
  if (categoryOf(room_).isTeamTag) {  // its players were not searching, but wait in the room of their group
    auto start = startMessage<P_GC_TEAM_TAG_GAME_START>();
    start.roomInfo = room_;
    return {bytesOf(start)};
  }
  return {bytesOf(formed), categoryOf(room_).isGuildRaid ? bytesOf(startMessage<P_GC_GUILD_RAID_GAME_START>())
                                                         : bytesOf(startMessage<P_GC_GAME_START>())};
}

void HostedMatch::announce(const Attendee& to) const {
  if (Connection* connection = to.account->connection)
    for (const auto& message : announcement(to.id)) connection->sendBytes(message);
}

// --- for the relay

void HostedMatch::beginRecording() {
  *recording_ = {room_.roomStartTime, weak_from_this(), announcement(-1), snapshotForSpectators(), {}};
  auto& all = servers_.state<Recordings>().byRoom;
  all[room_.roomID] = recording_;
  auto old = all.begin();
  while (old != all.end() && all.size() > Recordings::kept) {
    const bool isOver = old->second->match.expired();
    old = isOver ? all.erase(old) : std::next(old);
  }
}

P_GC_CONTINUE_DATA_INFO HostedMatch::snapshotForSpectators() const {
  P_GC_CONTINUE_DATA_INFO snapshot = snapshotFor(-1);
  snapshot.recordingSeq = recordingSeq_;
  snapshot.elapsedTimeSinceGameStart = elapsed();
  return snapshot;
}

void HostedMatch::letIn(Player& player) const {
  auto room = startMessage<P_GC_JOIN_DIRECT_ROOM>();
  room.roomInfo = room_;
  player.send(room);
}

void HostedMatch::watch(Player& player) {
  P_GC_DIRECT_OBSERVE_DATA_INFO snapshot;
  static_cast<P_GC_CONTINUE_DATA_INFO&>(snapshot) = snapshotForSpectators();
  player.send(snapshot);
  for (const auto& landmark : standingLandmarks(*recording_)) player.send(landmark);
  if (std::ranges::count(watchers_, &player) == 0) watchers_.push_back(&player);
}

// --- going on

void HostedMatch::goOn() {
  servers_.clock.cancel(timer_);
  // Somebody who leaves may be starting the game again.
  if (!servers_.state<SharedContent>().isThere()) return after(0, &HostedMatch::goOn);
  const auto attends = [](const Attendee& one) { return one.isPresent || one.isAway; };
  while (!IsOver() && std::ranges::any_of(attendees_, attends)) {
    if (isMeeting_) {
      if (waitsForMeeting()) return;
      endMeeting();
      continue;
    }
    const Attendee& mover = attendees_[CurrentTurnSlot()];
    const bool rolls = waiting() == Waiting::roll;
    if (waiting() == Waiting::crossBlock) {  // the clients don't ask their players about that
      CrossBlockProcess(true);
    } else if (mover.isPresent && !mover.playsAuto) {
      return after((rolls ? map_.playerTurnLimiTime : map_.normalPopupTime) + grace,
                   &HostedMatch::decideForLatecomer);
    } else {
      P_GC_DELAY_TIME thought;
      thought.time = rolls ? 0.7 : 1.5;  // a roll needs no thought
      say(thought, mover.id);
      playForMover();
    }
  }
}

// Clients that have missed the meeting before, or whose player has left the app, are not waited for.
bool HostedMatch::waitsForMeeting() {
  bool isWatched = false, isComplete = true;
  for (const Attendee& one : attendees_) {
    if (!one.isPresent || one.isPaused || one.meetings < meetings_ - 1) continue;
    isWatched = true;
    isComplete = isComplete && one.meetings == meetings_;
  }
  if (isWatched && isComplete) return false;
  after(isWatched ? meetingTime : unwatchedTurn, &HostedMatch::endMeeting);
  return true;
}

void HostedMatch::endMeeting() {
  if (meetings_ == loaded) {
    applyStartItems();
    ++meetings_;
    return;
  }
  isMeeting_ = false;
  if (meetings_ != ready) return NextTurn();
  tellDiceControl();
  payStartMoney();
  giveStartCities();
  giveFirstTurn();
}

// The client shows the dice control that the server tells, and does not look it up in the tables.
void HostedMatch::tellDiceControl() {
  for (const Attendee& one : attendees_) {
    const int32_t control = diceControlOf(one);
    if (control == 0) continue;
    P_GC_INVOKE_ABILITY told;
    told.targetPlayerID = one.id;
    told.abilityType = Define::ABILITY_TYPE::ABILITY_DICE_CONTROL;
    told.arg = control;
    told.isDiceControlValue = true;
    say(told, one.id);
  }
}

void HostedMatch::giveStartCities() {
  for (const Attendee& one : attendees_) {
    if (!one.loadout.beginsWithCity || infoOf(one.id)._isBankrup) continue;
    std::vector<int32_t> free;
    for (const Block& block : Board())
      if (block.GetBlockType() == Block::BT_DEAL && block.GetOwner() == -1) free.push_back(block.GetId());
    if (free.empty()) return;
    Block& city = blockAt(free[draw(static_cast<int32_t>(free.size()))]);
    city.SetOwner(one.id);
    city.SetGrade(1);
    P_GC_CHANGE_BLOCK_OWNER change;
    change.newOwnerID = one.id;
    change.blockID = city.GetId();
    change.grade = city.GetGrade();
    change.causeType = byStartItem;
    say(change, one.id);
  }
}

void HostedMatch::decideForLatecomer() {
  constexpr int32_t patience = 2;
  Attendee& mover = attendees_[CurrentTurnSlot()];
  if (++mover.missedDecisions >= patience) return setAutoPlay(*mover.account, true);
  playForMover();
}

// The computer throws the first dice, because the second ones may cost diamonds.
void HostedMatch::playForMover() {
  Attendee& mover = attendees_[CurrentTurnSlot()];
  mover.secondDice.putBack();
  USER_AUTOPLAY_OPTION may = mover.isPerson ? mover.account->state<AutoPlay>().may : everything;
  // Who is only late has not handed over the game. Nothing is spent for them but the loan that keeps them in it.
  if (mover.isPresent && !mover.playsAuto) may = {.autoLoan = may.autoLoan};
  withStartItems([&] { decideAsComputer(*this, may); });
}

void HostedMatch::turnBegins(int64_t from) {
  // The second dice are still in the hand if the last turn ended with a card in place of a throw.
  attendees_[CurrentTurnSlot()].secondDice.putBack();
  CardRules::turnBegins(from);
  raiseLandmarks();
  runLandmarks();
}

// What all players have built into the block counts, each on their side.
int64_t HostedMatch::tollOf(const Block& block) const {
  using enum Define::BLOCK_ENHANCE_ABILITY_TYPE::Type;
  double fromTheStart = 0, inTheEnd = 0;  // in percent
  for (const Attendee& one : attendees_) {
    const auto* own = builtInto(one.loadout.equip, block.GetId());
    const double value = own ? tables().GetBlockEnhanceAbilityValue(own->blockAbilityId, own->level) : 0;
    const bool isOwner = one.id == block.GetOwner();
    if (value <= 0) continue;
    if (isOwner && own->blockAbilityId == BLOCK_ENHANCE_ABILITY_MY_BASE_TOLL_INCREASE) fromTheStart += value;
    if (isOwner && own->blockAbilityId == BLOCK_ENHANCE_ABILITY_MY_TOLL_INCREASE) inTheEnd += value;
    if (!onOneSide(one.id, block.GetOwner()) &&
        own->blockAbilityId == BLOCK_ENHANCE_ABILITY_ENEMY_BASE_TOLL_DECREASE)
      fromTheStart -= value;
  }
  const int64_t base =
      util::wholeMoney((1 + fromTheStart * onePercent) * static_cast<double>(block.plainToll()));
  return util::GetMoneyFromDoubleType(tollMultiplier(block.Buffs(), inTheEnd) * static_cast<double>(base));
}

// A player's own landmark takes the place of the usual one, for as long as they keep the city.
void HostedMatch::raiseLandmarks() {
  const auto tell = [this](int32_t blockId, int64_t owner, bool isBuild) {
    P_GC_ENHANCED_LANDMARK_BUILD message;
    message.currentBlockID = blockId;
    message.isBuild = isBuild;
    say(message, owner);
  };
  for (const Block& block : Board()) {
    const auto owner = std::ranges::find(attendees_, block.GetOwner(), &Attendee::id);
    const auto* own = owner == attendees_.end() ? nullptr : builtInto(owner->loadout.equip, block.GetId());
    const bool stands = own && own->landmarkId > 0 && block.GetGrade() == block.highestGrade();
    const auto known = landmarks_.find(block.GetId());
    if (known != landmarks_.end() && (!stands || known->second.owner != owner->id)) {
      tell(block.GetId(), known->second.owner, false);
      if (block.GetBuff(known->second.buff)) removeBuff(blockAt(block.GetId()), known->second.buff);
      landmarks_.erase(known);
    }
    if (stands && landmarks_.emplace(block.GetId(), Landmark{owner->id}).second)
      tell(block.GetId(), owner->id, true);
  }
}

// In its owner's turns a landmark may begin to work, with a chance that grows until it does.
void HostedMatch::runLandmarks() {
  for (auto& [blockId, landmark] : landmarks_) {
    if (landmark.buff != 0 || landmark.owner != CurrentPlayerID()) continue;
    const auto* own = builtInto(attendee(landmark.owner).loadout.equip, blockId);
    const ITEM_LANDMARK* form = own ? tables().ItemLandmarks.find(own->landmarkId) : nullptr;
    if (!form) continue;
    const size_t level = std::clamp<size_t>(own->landmarkLevel, 1, form->abilityIds->size()) - 1;
    const auto* ability = tables().LandmarkAbilitys.find(form->abilityIds[level]);
    const auto script = ability ? CardScript::of(*ability->scriptList) : std::nullopt;
    if (!script || script->effect != CardScript::Effect::buff) continue;
    if (draw(100) >= form->abilityPercents[level] + landmark.charge) {
      landmark.charge += form->activeBonusValue;
      P_GC_UPDATE_ENHANCED_LANDMARK_ACTIVE_RATE_BONUS charged;
      charged.currentBlockID = blockId;
      charged.activeRateBonus = landmark.charge;
      say(charged, landmark.owner);
      continue;
    }
    landmark.buff = script->buffType;
    P_GC_RUN_ENHANCED_LANDMARK run;
    run.currentBlockID = blockId;
    run.landmarkID = own->landmarkId;
    run.abilityID = ability->abilityId;
    say(run, landmark.owner);
    addBuff(blockAt(blockId), script->buffType, script->amount, landmark.owner, script->turns);
  }
}

int32_t HostedMatch::secondDiceStateOf(int64_t playerID) const {
  return attendees_.at(infoOf(playerID)._slotIndex).secondDice.state();
}

// The start item for a double fixes the dice of the player's first throw, unless a test has fixed them.
void HostedMatch::withStartItems(const std::function<void()>& decision) {
  bool& isDue = attendees_[CurrentTurnSlot()].loadout.beginsWithDouble;
  if (!isDue || waiting() != Waiting::roll || diceNum1 > 0) return decision();
  const std::vector<int32_t> numbers = luckyDoubles(blockAt(currentInfo()._currentBlockId));
  diceNum1 = diceNum2 = numbers.at(draw(static_cast<int32_t>(numbers.size())));
  decision();
  diceNum1 = diceNum2 = 0;
  const bool hasThrown = waiting() != Waiting::roll;
  isDue = !hasThrown;
}

void HostedMatch::after(double seconds, void (HostedMatch::*action)()) {
  timer_ = servers_.clock.after(seconds, [weak = weak_from_this(), action] {
    const auto match = weak.lock();
    if (!match) return;
    (*match.*action)();
    if (action != &HostedMatch::goOn) match->goOn();
  });
}

int32_t HostedMatch::draw(int32_t count) { return static_cast<int32_t>(chance_.between(0, count - 1)); }

int64_t HostedMatch::bettingFee(const Block& block, int32_t step) const {
  return util::GetMoneyFromDoubleType(static_cast<double>(block.highestToll()) *
                                      channel_.bettingPrice.at(step - 1) * 0.01);
}

// --- what the clients say

HostedMatch::Attendee& HostedMatch::attendee(int64_t id) { return attendees_.at(infoOf(id)._slotIndex); }

void HostedMatch::arrive(Player& player, int32_t request) {
  Attendee& one = attendee(player.id);
  const int32_t next = one.meetings + 1;
  int32_t expected = P_CG_FINISH_TURN::ID;
  if (next == loaded) expected = P_CG_LOADING_SUCCESS::ID;
  if (next == ready) expected = P_CG_READY_OK::ID;
  if (request != expected || next > meetings_ || one.isAway) return;
  one.meetings = next;
  if (!one.held.empty() && player.connection) player.connection->sendBytes(std::exchange(one.held, {}));
  if (IsOver()) return release(one);  // the others have left while this one was loading
  if (isMeeting_ && next == meetings_) goOn();
}

// A decision that comes too late, twice or from another seat changes nothing.
void HostedMatch::hear(Player& player, const PACKET_BASE& decision) {
  bool counts = false;
  withStartItems([&] { counts = take(player, decision); });
  if (!counts) return;
  attendee(player.id).missedDecisions = 0;
  goOn();
}

bool HostedMatch::take(Player& player, const PACKET_BASE& decision) {
  switch (decision.type) {
    case P_CG_USE_SKILLCARD::ID:
      return useCard(player.id, decision.as<P_CG_USE_SKILLCARD>());
    case P_CG_REMOVE_SKILLCARD::ID:
      return discard(player.id, decision.as<P_CG_REMOVE_SKILLCARD>().skillIdx);
    case P_CG_USE_PET_LANG::ID:
      return letPetSpeak(player, decision.as<P_CG_USE_PET_LANG>().usePetSlot);
    case P_CG_THROW_DICE::ID:
      return !isMeeting_ && throwDice(player, decision.as<P_CG_THROW_DICE>());
    default:
      return !isMeeting_ && decide(player.id, decision);
  }
}

bool HostedMatch::letPetSpeak(Player& player, int32_t slot) {
  const USER_PET_INFO& pet = attendee(player.id).loadout.equip.petInfo;
  const int32_t effort = speak(player.id, pet, slot);
  if (effort > 0) tirePet(player, pet.seq, effort);
  return effort > 0;
}

// Taking up other dice is no decision, so the player does not get more time for it.
void HostedMatch::changeDice(Player& player, int32_t slot) {
  if (isMeeting_ || waiting() != Waiting::roll || player.id != CurrentPlayerID()) return;
  SecondDice& dice = attendee(player.id).secondDice;
  dice.choose(slot);
  P_GC_CHANGE_DICE answer;
  answer.isChangeSecondDice = dice.areTaken();
  answer.enableSecond = dice.state();
  answer.changeDiceId = dice.inHand();
  answer.activeMicroDiceCtrl = -1;
  say(answer, player.id);
}

void HostedMatch::setAutoPlay(Player& player, bool on, bool byPause) {
  Attendee& one = attendee(player.id);
  one.playsAuto = on;
  one.missedDecisions = 0;
  P_GC_AUTO_PLAY answer;
  answer.on = on;
  answer.byApplicationPause = byPause;
  say(answer, player.id);
  if (on && !isMeeting_ && player.id == CurrentPlayerID()) goOn();
}

void HostedMatch::setPaused(Player& player, bool isPaused) {
  attendee(player.id).isPaused = isPaused;
  if (isPaused) setAutoPlay(player, true, true);
  if (isMeeting_) goOn();
}

void HostedMatch::pass(Player& from, PACKET_GAME_BASE& message, const std::function<bool(int64_t)>& hears) {
  message.playerID = from.id;
  stamp(message);
  if (hears(-1)) showSpectators(message);
  for (Attendee& one : attendees_)
    if (hears(one.id)) deliver(one, message);
}

void HostedMatch::leave(Player& player, RankShield shield) {
  Attendee& one = attendee(player.id);
  release(one);
  one.isBooked = true;  // so that `GiveUp`, which may end the match, does not book it: that is done below
  infoOf(one.id)._isExit = true;
  P_GC_EXIT_PLAY exit;
  exit.userId = exit.playerID = exit.playResult._playerId = one.id;
  say(exit, one.id);
  const bool wasAsked = !isMeeting_ && one.id == CurrentPlayerID();
  GiveUp(one.id);

  one.isBooked = false;
  exit.playResult = book(one, shield);
  stamp(exit);
  player.send(exit);
  sendAccount(one);
  if (wasAsked || isMeeting_) goOn();
}

// --- a lost connection

void HostedMatch::lose(Player& player) {
  Attendee& one = attendee(player.id);
  if (IsOver()) return release(one);
  const bool wasWaitedFor = one.isPresent && (isMeeting_ || player.id == CurrentPlayerID());
  one.isPresent = one.isPaused = false;
  one.isAway = true;
  one.held.clear();
  if (wasWaitedFor) goOn();
}

void HostedMatch::welcomeBack(Player& player) { announce(attendee(player.id)); }

void HostedMatch::resume(Player& player) {
  Attendee& one = attendee(player.id);
  if (!one.isAway) return;
  P_GC_CONTINUE_DATA_INFO snapshot = snapshotFor(one.id);
  if (categoryOf(room_)._isGrade) snapshot.ladderpoint = -pointsLostBy(player);
  stamp(snapshot);
  player.send(snapshot);
  if (IsOver()) {
    player.connection->sendBytes(std::exchange(one.held, {}));
    sendAccount(one);
    return release(one);
  }
  one.isAway = false;
  one.isPresent = one.playsAuto = true;
  one.meetings = meetings_;
  for (const auto& landmark : standingLandmarks(*recording_)) deliver(one, landmark);
  if (story_) tellStoryProgress(one.id);
  if (wonFromBoss_ > 0) {
    P_GC_GUILD_RAID_PLAY_INFO won;
    won.playerID = one.id;
    won.achieveCurrency = wonFromBoss_;
    stamp(won);
    deliver(one, won);
  }
  if (isMeeting_) goOn();
}

// --- what the clients hear

void HostedMatch::tellStoryProgress(int64_t playerId) {
  P_GC_STORYMODE_QUEST quest;
  quest._storyModeQuestInfoList = story_->progress();
  quest.playerID = playerId;
  stamp(quest);
  for (Attendee& one : attendees_) deliver(one, quest);
}

// A stage of the story ends with its goals, and the client shows them in place of the usual result.
void HostedMatch::endStory(bool isOver) {
  P_GC_STORYMODE_END end;
  end.success = story_->areReached(isOver);
  end.storyModeQuestInfo = story_->progress();
  end.playerID = CurrentPlayerID();
  stamp(end);
  for (Attendee& one : attendees_) {
    if (!one.isPerson) continue;
    if (end.success) story_->reward(*one.account);
    deliver(one, end);
    if (one.isPresent) sendAccount(one);
    if (one.isPresent || one.isAway) release(one);
  }
}

void HostedMatch::tell(std::unique_ptr<PACKET_GAME_BASE> message) {
  // The board's rules tell with this notice that the richest player wins. In a story the goals decide.
  if (story_ && message->type == P_GC_SHOW_STRINGKEY_POPUP::ID) return;
  if (story_ && story_->count(*this, *message)) tellStoryProgress(message->playerID);
  if (story_ && message->type == P_GC_GAME_END::ID) return endStory(true);
  auto* const end = dynamic_cast<P_GC_GAME_END*>(message.get());
  if (end) {
    end->trialStage = room_.trialStage;
    for (size_t slot = 0; slot < attendees_.size(); ++slot)
      end->playResultInfoList[slot] = book(attendees_[slot]);
    writeLogs(*end);
  }
  if (const auto* use = dynamic_cast<const P_GC_USE_SKILLCARD*>(message.get())) noteUse(*use);
  countRaid(*message);
  if (auto* const bankrupt = dynamic_cast<P_GC_BANKRUPT*>(message.get());
      bankrupt && categoryOf(room_)._isGrade)
    bankrupt->ladderpoint = -pointsLostBy(*attendee(bankrupt->playerID).account);
  if (const auto* toll = dynamic_cast<const P_GC_PAY_TOLL*>(message.get())) {
    int64_t& highest = attendee(toll->toId).highestToll;
    highest = std::max(highest, toll->amount);
  }
  if (message->type == P_GC_TURN_END::ID) {
    ++meetings_;
    isMeeting_ = true;
  }

  stamp(*message);
  showSpectators(*message);
  for (Attendee& one : attendees_) {
    deliver(one, *message);
    if (end) dismiss(one, *end);
  }
  if (story_ && message->type == P_GC_TURN_END::ID && story_->areReached(false)) endStory(false);
}

void HostedMatch::showSpectators(const PACKET_GAME_BASE& message) {
  recording_->messages[recordingSeq_] = bytesOf(message);
  for (const Player* watcher : watchers_) watcher->send(message);
}

void HostedMatch::dismiss(Attendee& one, const P_GC_GAME_END& result) {
  if (one.isPresent) {
    sendAccount(one);
    if (one.meetings >= loaded) release(one);  // the client sends nothing more
  } else if (one.isAway && one.account->connection) {
    one.held = bytesOf(result);  // the player is logging in again, and gets it after the snapshot
  } else if (one.isAway) {
    release(one);
  }
}

void HostedMatch::stamp(PACKET_GAME_BASE& message) {
  if (message.type != P_GC_ENHANCED_LANDMARK_BUILD::ID)  // it names the landmark's block there
    message.currentBlockID = infoOf(message.playerID)._currentBlockId;
  message.recordingSeq = ++recordingSeq_;
  message.elapsedTimeSinceGameStart = elapsed();
}

int64_t HostedMatch::elapsed() const {
  return static_cast<int64_t>((servers_.clock.running() - beganAt_) * 1000);
}

void HostedMatch::deliver(Attendee& to, const PACKET_BASE& message) {
  if (!to.isPresent) return;
  if (to.meetings >= loaded) return to.account->send(message);
  std::ranges::copy(bytesOf(message), std::back_inserter(to.held));
}

void HostedMatch::release(Attendee& one) {
  one.isPresent = one.isAway = false;
  one.account->state<Attendance>().match.reset();
}

// --- the accounts

namespace {

void countMatch(Player& player, const PlayTypeCategory& category, bool isWon) {
  using Log = Define::MISSION_LOG_TYPE;
  countForAdvert(player, ADVERTISING_TYPE::AD_NORMAL_MISSION_PLAY_INGAME);
  if (category.isPractice) return countMission(player, Log::MLT_PLAY_TYPE_PRACTICE);
  if (!category._isGrade && category.guildType == PlayTypeCategory::NoGuild) return;
  countMission(player, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD);
  if (isWon) countMission(player, Log::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN);
}

// Some ranked matches lost in a row bring a consolation.
void consoleAfterLosses(Player& player, bool hasWon) {
  struct Streak {
    int32_t losses = 0;
  };
  const CONTINUOUS_LOSE_REWARD& consolation = *tables()._continuousLoseReward;
  int32_t& losses = player.state<Streak>().losses;
  losses = hasWon ? 0 : losses + 1;
  if (losses < consolation.rewardLoseCount || consolation.rewardLoseCount < 1) return;
  losses = 0;
  for (const REWARD_ITEM_INFO& reward : consolation.rewardInfo)
    if (reward.reward_ItemType > 0) mail(player, reward);
  soon(player.servers, [&player] { player.send(P_GC_CONTINUOUS_LOSE_REWARD()); });
}

// What every kind of match brings, and then the points of some.
void bookProgress(Player& player, const PlayTypeCategory& category, int32_t fallenRivals,
                  BATTLE_RESULT_PLAYER_INFO& result) {
  gainExperience(player, result._exp);
  countMatch(player, category, result._isWin);
  if (category._isGrade) result._duelistPoint = gainPassPoints(player);
  if (category.isGuildRaid) {
    result._guildRaidPointBefore = player.state<RaidRecord>().info.todayMaxScore;
    bookRaid(player, result._guildRaidPoint);
  }
  if (category.isNationalWar || category.isMatchUpArena)
    result._nationalWarPoint = player.servers.state<NationalWar>().book(player, result._isWin, fallenRivals);
}

// An almost empty purse is filled up. The client shows the difference to what it was told before as a gift.
void refillPurse(Player& player) {
  int64_t& vey = player.wallet.vey_value;
  const auto* help = tables()._freeChargeLevelMap.find(tables().ExpToUserLevel(player.userInfo.exp));
  if (!help || vey >= help->limit_itemValue) return;
  vey = help->charge_itemValue;
  sendWallet(player);
}

}  // namespace

BATTLE_RESULT_PLAYER_INFO HostedMatch::book(Attendee& one, RankShield shield) {
  const auto& category = categoryOf(room_);
  BATTLE_RESULT_PLAYER_INFO result = resultOf(one.id);
  result._useSecondDice = one.secondDice.timesThrown();
  if (one.isPerson) result._guildRaidPoint = wonFromBoss_;
  USER_GAME_RECORD& record = one.account->record;
  if (category._isGrade) {
    result._ladderpoint = result._isWin ? pointsForWin : -pointsLostBy(*one.account);
    result._damageVey = one.highestToll;
  }
  // A winner gets the stakes back and the prize, and has no other loss.
  if (result._isWin && isForVey(room_))
    result._currentVey =
        std::max(result._currentVey + result._bettingVey, result._originalVey) + room_.roomGameMoney;
  if (const auto* contest = ContestMatches::of(room_.playType); contest && !one.isBooked) {
    // Who has got another rival by then was booked when the stage ended.
    const auto rivalOf = [contest](Player& player) {
      return contest->rivalOf ? contest->rivalOf(player) : nullptr;
    };
    soon(servers_, [=, &account = *one.account, rival = rivalOf(*one.account), isWon = result._isWin] {
      if (rivalOf(account) == rival) contest->isOver(account, isWon);
    });
  }
  if (!one.isPerson) return result;
  const bool isFirst = !std::exchange(one.isBooked, true);
  if (isFirst) fillJackpotTicket(*one.account, result._isWin);
  tellJackpot(*one.account, result);
  if (!isFirst) return result;

  if (trial_ && result._isWin) clearTrial(*one.account, *trial_);
  const auto fallenRivals = std::ranges::count_if(
      seats(), [&](const Seat& seat) { return seat.info._isBankrup && !onOneSide(seat.id, one.id); });
  result._exp += result._exp * experienceBonusOf(*one.account) / 100;
  gainSeasonExperience(*one.account, result._isWin ? channel_.gambler_win_exp : channel_.gambler_lose_exp);
  bookProgress(*one.account, category, static_cast<int32_t>(fallenRivals), result);
  if (category.isFree) return result;
  // Nobody can lose more than they had. The result tells the amounts that the lobby will show.
  const int64_t change = isForVey(room_) ? result._currentVey - result._originalVey : 0;
  int64_t& vey = one.account->wallet.vey_value;
  result._originalVey = vey;
  result._currentVey = vey = std::max<int64_t>(vey + change, 0);
  if (!one.account->connection) noteForNextLogin(record, result, room_.playType);
  ++(result._isWin ? record.totalWin : record.totalLose);
  countSeasonMatch(*one.account, result._isWin, change);
  if (category._isGrade) bookRankedMatch(one, result, shield);
  return result;
}

void HostedMatch::bookRankedMatch(const Attendee& one, BATTLE_RESULT_PLAYER_INFO& result,
                                  RankShield shield) const {
  Player& player = *one.account;
  USER_GAME_RECORD& record = player.record;
  if (payForRankShield(player, -result._ladderpoint, shield)) result._ladderpoint = 0;
  player.state<LastLoss>().points = std::max<int64_t>(-result._ladderpoint, 0);
  record.ladder_point += result._ladderpoint;
  if (one.loadout.isHardcore) bookHardcore(player, result._isWin, result._ladderpoint);
  ++record.ladderPlayCount;
  countRankedMatch(player, result._isWin);
  if (result._isWin) countBlow(player, room_.mapID, result._damageVey);
  ++(result._isWin ? record.ladderWinCount : record.ladderLoseCount);
  consoleAfterLosses(player, result._isWin);
  const PlayTypeCategory& category = categoryOf(room_);
  if (!category.isNationalWar && !category.isMatchUpArena) countForEvents(player, room_.mapID, result._isWin);
  fillPlayBoxes(player, result._isWin);
}

bool payForRankShield(Player& player, int64_t points, RankShield shield) {
  if (points < 1 || shield == RankShield::none) return false;
  const RANK_INFO_LADDER& row = *tables()._rankInfoLadder;
  return shield == RankShield::byMembership
             ? payWithPoints(player, Define::MEMBERSHIP_BENEFITS_TYPE::LP_DEFENSE)
             : pay(player, row.shield_ItemType, shieldPrice(row, points));
}

// What the boss of a raid pays to a player. The clients count it in the same way while they show it.
void HostedMatch::countRaid(const PACKET_GAME_BASE& message) {
  int64_t from = -1, to = -1, amount = 0;
  if (message.type == P_GC_PAY_TOLL::ID) {
    const auto& toll = message.as<P_GC_PAY_TOLL>();
    from = toll.playerID, to = toll.toId, amount = toll.amount;
  } else if (message.type == P_GC_MOVE_MONEY::ID) {
    const auto& money = message.as<P_GC_MOVE_MONEY>();
    from = money.fromId, to = money.toId, amount = money.amount;
  }
  const auto payer = std::ranges::find(seats(), from, &Seat::id);
  const bool isPaidToPlayer = from != to && std::ranges::count(seats(), to, &Seat::id) > 0;
  if (payer != seats().end() && payer->info._isGuildRaidBoss && isPaidToPlayer) wonFromBoss_ += amount;
}

void HostedMatch::noteUse(const P_GC_USE_SKILLCARD& use) {
  if (use.result == P_GC_USE_SKILLCARD::Result::RC_ERROR) return;
  cardUses_.push_back(
      {.gameCycle = rounds_ - GameCycle() + 1,
       .currentPlayerId = CurrentPlayerID(),
       .triggerPlayerId = use.playerID,
       .itemType = Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD,
       .skillCard = SkillCardRecord{
           .skillId = use.skillId, .isCharSkill = use.isCharSkill, .enchantId = use.enchantAbilityId}});
}

// A log's match has two sides. Of a team's it has the player and the next rival.
void HostedMatch::writeLogs(const P_GC_GAME_END& end) const {
  if (!categoryOf(room_)._isGrade) return;
  const auto recordAt = [&](size_t slot) {
    const BATTLE_RESULT_PLAYER_INFO& result = end.playResultInfoList[slot];
    PlayerRecord side = recordOf(*attendees_[slot].account, attendees_[slot].loadout.equip);
    side.slotIndex = static_cast<int32_t>(slot);
    side.isWin = int32_t{result._isWin};
    side.veyChange = result._currentVey - result._originalVey;
    return side;
  };
  for (const Attendee& own : attendees_) {
    if (!own.isPerson) continue;
    GameRecordHistory match{.room = {.mapId = room_.mapID, .roomStartTime = room_.roomStartTime}};
    bool hasRival = false;
    for (size_t turn = 0; turn < attendees_.size(); ++turn) {
      const size_t slot = (static_cast<size_t>(firstSlot_) + turn) % attendees_.size();
      const bool isRival = !onOneSide(attendees_[slot].id, own.id);
      if (&attendees_[slot] == &own || (isRival && !std::exchange(hasRival, true)))
        match.players.push_back(recordAt(slot));
    }
    match.room.firstPlayerId = match.players.front().playerId;
    std::ranges::copy_if(cardUses_, std::back_inserter(match.use_items), [&](const UserItemRecord& use) {
      return std::ranges::count(match.players, use.triggerPlayerId, &PlayerRecord::playerId) > 0;
    });
    own.account->state<MatchLog>().add(std::move(match));
  }
}

void HostedMatch::sendAccount(const Attendee& one) const {
  soon(servers_, [&player = *one.account] {
    sendWallet(player);
    refillPurse(player);
    tellGambler(player);
    P_GC_USER_GAME_RECORD standing;
    standing.usergamerecord = player.record;
    player.send(standing);
  });
}

}  // namespace servers

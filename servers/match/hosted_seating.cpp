// Who sits in a hosted match and with what, and what the players are told before it begins.
#include "data/records/define.h"
#include "data/records/play_type_category.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_character.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_map.h"
#include "data/records/rows_mode.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "net/messages/matching.h"
#include "net/messages/team_tag.h"
#include "servers/boosts.h"
#include "servers/guild.h"
#include "servers/guild_raid.h"
#include "servers/match/hosted_match.h"
#include "servers/match/room_numbers.h"
#include "servers/national_war.h"
#include "servers/owned_items.h"
#include "servers/servers.h"
#include "servers/tournament.h"

namespace servers {

namespace {

constexpr int64_t usualStartMoney = 10'000'000;
constexpr int64_t playReserve = 250'000'000;  // what players have beside it where no Vey is at stake

struct Attendance {
  std::shared_ptr<HostedMatch> match;  // it lives until its last player has left
};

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

// Made people of one guild, which is nobody's here.
std::vector<Player*> rivalGuild(Servers& servers, const HostedMatch::Seating& seating, Chance& chance) {
  std::vector<std::vector<Player*>> all;
  for (const auto& guild : guilds(servers).all()) {
    const auto isOwn = [&](const Player* one) { return one && one->userInfo.guildSeq == guild->seq; };
    if (std::ranges::any_of(seating, isOwn)) continue;
    std::vector<Player*> people;
    for (const GuildMember& one : guild->members) people.push_back(servers.find(one.accountSeq));
    std::erase_if(people, [](const Player* one) { return one->kind != AccountKind::other; });
    if (people.size() >= seating.size()) all.push_back(std::move(people));
  }
  return all.empty() ? std::vector<Player*>() : chance.among(all);
}

}  // namespace

HostedMatch::HostedMatch(Servers& servers, const ROOM_INFO& room)
    : servers_(servers),
      room_(room),
      map_(*tables().GetMapLogicInfo(room.mapID)),
      channel_(channelOf(room.playType)),
      chance_(servers.options.seed * 7919 + uint64_t(room.roomID)),
      luck_(servers.options.seed * 104729 + uint64_t(room.roomID)),
      meetingBeganAt_(servers.clock.running()),
      beganAt_(meetingBeganAt_) {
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

// In a contest no Vey is won or lost: it has prizes of its own.
bool HostedMatch::isForVey() const { return !category().isFree && !ContestMatches::of(room_.playType); }

std::shared_ptr<HostedMatch> HostedMatch::of(Player& player) { return player.state<Attendance>().match; }

void HostedMatch::seat(const Seating& seating) {
  const PlayTypeCategory& category = this->category();
  const bool isOpenlyComputer = category.isPractice || category.isAI || category.isGuildRaid;
  const auto stranger = static_cast<int>(chance_.between(0, 900));
  // One of the other people may sit here as a guest. Nobody sits at the table twice.
  const auto strangerFor = [&](int32_t slot) {
    int number = stranger + slot;
    while (std::ranges::count(seating, &servers_.person(number)) > 0) number += room_.maxUserCount;
    return &servers_.person(number);
  };
  const bool isGuildMatch = category.guildType != PlayTypeCategory::NoGuild;
  const auto rivals = isGuildMatch ? rivalGuild(servers_, seating, chance_) : std::vector<Player*>();
  std::vector<Seat> seats;
  for (int32_t slot = 0; slot < room_.maxUserCount; ++slot) {
    Attendee& one = attendees_.emplace_back();
    one.isPerson = seating[slot] && seating[slot]->kind != AccountKind::other;
    one.isPresent = one.isPerson && seating[slot]->isOnline();  // somebody may just have lost the connection
    one.isAway = seating[slot] && !one.isPresent;  // so that a match of other people alone goes on, too
    one.account = seating[slot];
    if (!one.account) one.account = slot < std::ssize(rivals) ? rivals[slot] : strangerFor(slot);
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
    seat.vey = isForVey() ? std::max<int64_t>(one.account->wallet.vey_value - seat.money, 0) : playReserve;
    if (story_ && !one.isPerson) seat.vey = 0;  // the story's rivals have only what lies on the table
    const bool isBoss = category.isGuildRaid && !one.isPerson;
    seat.info._isGuildRaidBoss = seat.info._isInfinityMoney = seat.info._isInfinityVey = isBoss;
  }
  const auto* contest = ContestMatches::of(room_.playType);
  firstSlot_ = contest && contest->firstSlotOf ? contest->firstSlotOf(*seating[0]) : draw(room_.maxUserCount);
  sitDown(std::move(seats), {.map = &map_,
                             .inTeams = category.isTeam,
                             .firstSlot = firstSlot_,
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
  if (category().isNationalWar)
    cards = {servers_.state<NationalWar>().cardOf(warSideOf(slot))};
  else if (today->onOff != -1)
    cards.assign(today->skillCardIndex.begin(), today->skillCardIndex.end());
  std::erase_if(cards, [](int32_t id) { return id < 1; });
  return cards;
}

void HostedMatch::dealCards() {
  for (size_t slot = 0; slot < attendees_.size(); ++slot) {
    Attendee& one = attendees_[slot];
    const USER_EQUIP_INFO& equip = one.loadout.equip;
    const std::vector<int32_t> ofToday = cardsOfToday(slot);
    if (category().isNationalWar && !ofToday.empty()) room_.SkillInfo[slot] = {one.id, ofToday[0]};
    deal(one.id, servers_.options.dealsCards ? equip.skillList : USER_EQUIP_ITEM_SKILL_LIST(), ofToday);
    giveCharacterSkill(one.id, equip.character);
    const auto usesOf = [](const USER_ITEM_GOODS& piece) {
      const ITEM_GOODS* row = tables()._itemGoodsMap.find(piece.iteminfo_ID);
      return row ? row->activeCount : 0;
    };
    std::ranges::transform(equip.goodsList.goodsList,
                           infoOf(one.id)._curGoodsActiveCount._curGoodsActiveCount.begin(), usesOf);
    if (!category().isGuildRaid || !one.isPerson) continue;
    const RaidRecord& raid = one.account->state<RaidRecord>();
    one.lentCard = raid.supportSkill;
    one.lentPiece = raid.supportGoods;
    one.lentPieceUses = usesOf(one.lentPiece);
    if (one.lentCard.iteminfo_skill_ID > 0) giveLentSkill(one.id, one.lentCard.iteminfo_skill_ID);
  }
}

// In the first ranked matches the computer plays with the same items as the beginner.
void HostedMatch::matchBeginner(const Seating& seating, Loadout& rival) const {
  constexpr int32_t firstMatches = 3;
  const Player* const beginner = seating[0];
  if (category()._isGrade && beginner && beginner->record.ladderPlayCount < firstMatches)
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
  // The client shows the computer's name as a text of that key. In the story its lines speak of characters.
  const auto computersName = [this](size_t slot) -> std::string {
    if (const GUILD_RAID_BOSS_INFO* boss = bossIn(room_)) return boss->bossName.str();
    const int32_t character = attendees_[slot].loadout.equip.character.iteminfo_char_ID;
    const ITEM_CHARACTER* row = story_ ? tables()._itemCharacterMap.find(character) : nullptr;
    return row ? row->nameIndex.str() : "computer_player_" + std::to_string(std::max<size_t>(slot, 1));
  };
  for (size_t slot = 0; slot < attendees_.size(); ++slot) {
    const Attendee& one = attendees_[slot];
    start.userInfo[slot] = one.account->userInfo;
    start.userInfo[slot].accountSeq = one.id;
    if (one.id <= Define::AI_USER_START_ID) start.userInfo[slot].nickName = computersName(slot);
    start.equipInfo[slot] = one.loadout.equip;
    start.gameRecordInfo[slot] = one.account->record;
    if constexpr (requires { start.boostData; })
      if (one.isPerson) start.boostData[slot] = boostsOf(*one.account);
    start.playInfo[slot] = seats()[slot].info;
    if constexpr (requires { start.researchInfo; }) start.researchInfo[slot] = one.loadout.notes;
    if constexpr (requires { start.supportGoods; })
      if (one.isPerson) {
        start.supportSkillcard.skill = one.lentCard;
        start.supportGoods = {.goods = one.lentPiece, .curGoodsActiveCount = one.lentPieceUses};
      }
    if constexpr (requires { start.warRestrict; })
      if (category().isNationalWar) {
        start.warGroupID[slot] = warSideOf(slot);
        start.warRestrict[slot] = restrictsOf(one);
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

// What a player of the war has chosen to go without, for more points.
war_user_restrict_record HostedMatch::restrictsOf(const Attendee& one) const {
  if (!category().isNationalWar || !one.isPerson) return {};
  NationalWar& war = servers_.state<NationalWar>();
  return war.mode == war_mode::SINGLE_RESTRICT ? war.fighter(*one.account).restricts
                                               : war_user_restrict_record();
}

bool HostedMatch::goesWithout(int64_t playerID, int32_t restrictType) const {
  const war_user_restrict_record chosen = restrictsOf(attendees_.at(infoOf(playerID)._slotIndex));
  return std::ranges::count(std::array{chosen.restrict_1, chosen.restrict_2, chosen.restrict_3},
                            restrictType) > 0;
}

double HostedMatch::shortTurnOf(int64_t playerID) const {
  const auto& rows = tables().WarRestrictInfos;
  const auto row = std::ranges::find(rows, WAR_RESTRICT_TYPE::TIME_STOP, &WAR_RESTRICT_INFO::restrictType);
  return row != rows.end() && goesWithout(playerID, row->restrictType) ? row->restrictValue : 0;
}

bool HostedMatch::isForbidden(const CardScript& card) const {
  using Effect = CardScript::Effect;
  using Target = CardScript::Target;
  const bool steals = card.effect == Effect::receive && card.target == Target::players;
  const bool shields = card.effect == Effect::buff && card.target == Target::user;
  return (steals && goesWithout(CurrentPlayerID(), WAR_RESTRICT_TYPE::NONE_STEALER)) ||
         (shields && goesWithout(CurrentPlayerID(), WAR_RESTRICT_TYPE::ANTI_SHIELD));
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
  if (category().isTeamTag) {  // its players were not searching, but wait in the room of their group
    auto start = startMessage<P_GC_TEAM_TAG_GAME_START>();
    start.roomInfo = room_;
    return {bytesOf(start)};
  }
  return {bytesOf(formed), category().isGuildRaid ? bytesOf(startMessage<P_GC_GUILD_RAID_GAME_START>())
                                                  : bytesOf(startMessage<P_GC_GAME_START>())};
}

void HostedMatch::announce(const Attendee& to) const {
  if (Connection* connection = to.account->connection)
    for (const auto& message : announcement(to.id)) connection->sendBytes(message);
}

void HostedMatch::letIn(Player& player) const {
  auto room = startMessage<P_GC_JOIN_DIRECT_ROOM>();
  room.roomInfo = room_;
  player.send(room);
}

void HostedMatch::release(Attendee& one) {
  one.isPresent = one.isAway = false;
  one.account->state<Attendance>().match.reset();
}

}  // namespace servers

#include "match/script/script_player.h"

#include "app/game_global.h"
#include "app/match_entry.h"
#include "data/records/first_map.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "match/core/calm.h"
#include "match/core/ingame_main.h"
#include "match/core/room_rules.h"
#include "match/local/dummy_server.h"
#include "match/script/script_snapshot.h"
#include "net/messages/match_snapshot.h"
#include "rules/play_type_helper.h"

using engine::Routine;

namespace {

const engine::ComponentClass<ScriptPlayer> registered{"ScriptPlayer"};

constexpr int64_t startMoney = dummy_server::startMoney, broughtVey = dummy_server::broughtVey;
constexpr int64_t watchersAccount = 99;
constexpr std::array names{"Ada", "Bruno", "Cleo", "Dario"};

int32_t friendlyPlayType(int64_t seats, bool teams) {
  using Type = Define::PLAY_TYPE;
  if (teams) return Type::PLAY_TYPE_FREE_TEAM_4;
  if (seats == 2) return Type::PLAY_TYPE_FREE_INDIVIDUAL_2;
  return seats == 3 ? Type::PLAY_TYPE_FREE_INDIVIDUAL_3 : Type::PLAY_TYPE_FREE_INDIVIDUAL_4;
}

// Takes from the line what describes the room.
ROOM_INFO roomOf(ScriptLine& line) {
  const bool wantsTeams = line.take("teams", 0) != 0;
  ROOM_INFO room;
  room.mapID = firstMap;
  const int64_t seats = line.take("seats", 2);
  if (seats < 2 || seats > 4) line.refuse("a match has 2 to 4 seats");
  room.playType = friendlyPlayType(seats, wantsTeams);
  room.state = Define::ROOM_STATE::ROOM_STATE_PLAY;
  room.roomGameStart = startMoney;
  room.multiplyValue = static_cast<int32_t>(line.take("multiplyValue", 100));
  line.fill(room);
  const auto* category = PlayTypeHelper::GetPlayTypeCategory(room.playType);
  if (!category || category->maxUserCount < 2) line.refuse("no match is of this playType");
  room.nowUserCount = room.maxUserCount = category->maxUserCount;
  return room;
}

void seat(GameUser& user, int32_t slot, bool teams, const MAP_LOGIC_INFO& map) {
  user._userInfo->accountSeq = slot + 1;
  user._userInfo->nickName = names.at(slot);

  USER_PLAY_INFO& info = user._playInfo;
  info._slotIndex = slot;
  constexpr std::array turnsOfTeams{1, 3, 2, 4};
  info._orderNum = teams ? turnsOfTeams.at(slot) : slot + 1;
  if (teams) info._teamType = slot < 2 ? Define::TEAM_TYPE::TEAM_RED : Define::TEAM_TYPE::TEAM_BLUE;
  info._startBlockType = BoardBlock::BT_START;
  info._veyMoney = info._walletVey = broughtVey;
  info._playMoney = startMoney;
  info._buyoutCount = map.baseBuyoutCount;

  USER_EQUIP_INFO& equip = *user._equipInfo;
  for (USER_ITEM_SKILL& card : equip.skillList.skillList) card = {.iteminfo_skill_ID = -1};
  constexpr std::array characters{1, 5, 2, 6};
  equip.character.iteminfo_char_ID = characters.at(slot);
  equip.character.grade = 1;
  equip.dice.iteminfo_dice_ID = slot % 2 == 0 ? 1 : 3;
}

}  // namespace

ScriptPlayer::ScriptPlayer() : map_(new MAP_LOGIC_INFO) {}
ScriptPlayer::~ScriptPlayer() = default;

// --- the head

ScriptPlayer& ScriptPlayer::begin(std::string_view text, std::string_view me) {
  MatchScript script(text);
  engine::Object& place = engine::Object::create("ScriptPlayer");
  place.keepAcrossScenes();
  auto& player = place.add<ScriptPlayer>();
  player.me_ = me;

  const bool hasRoom = !script.head.empty() && script.head.front().word == "room";
  const bool isShown = player.setUpRoom(hasRoom ? script.head.front() : ScriptLine("room", 0));
  for (const ScriptLine& line : std::span(script.head).subspan(hasRoom ? 1 : 0)) {
    if (line.word == "room") line.refuse("the room comes first, and once");
    if (line.word == "seat") player.setUpSeat(line);
    if (line.word == "map") player.setUpMap(line);
    if (line.word == "block") player.blocks_.push_back(line);
  }
  player.steps_.assign(script.steps.begin(), script.steps.end());
  player.start(player.enter(isShown), "ScriptPlayer");
  return player;
}

bool ScriptPlayer::setUpRoom(ScriptLine line) {
  const ROOM_INFO room = roomOf(line);
  global().SetRoomInfo(room);
  global().chooseMatch(room.playType, room.mapID);
  if (const MAP_LOGIC_INFO* row = tables().GetMapLogicInfo(room.mapID)) *map_ = *row;
  map_->playerTurnLimiTime = 60;  // who looks on has time for more than a turn

  takePlace(line, room.maxUserCount);
  gameState<MatchEntry>().isContinueGame = line.take("resumed", 0) != 0;
  for (int32_t slot = 0; slot < room.maxUserCount; ++slot) {
    global().UserAccountSetting(slot, slot + 1);
    seat(*global().Users[slot], slot, PlayTypeHelper::IsPlayTypeTeam(room.playType), *map_);
  }
  opens_ = line.take("opening", 0) != 0;
  const bool isShown = line.take("views", 1) != 0;
  line.finish();
  return isShown;
}

// Who the player at this client is: somebody on a seat, or a spectator.
void ScriptPlayer::takePlace(ScriptLine& line, int32_t seats) {
  const std::string ofRoom = line.takeText("me", "1");
  if (me_.empty()) me_ = ofRoom;
  global().takeRole({.watches = me_ == "watcher", .watchesTeam = me_ == "teamWatcher"});
  const bool watches = IsWatchedMatch();
  const int64_t account = watches ? watchersAccount : data::integer(me_).value_or(0);
  if (!watches && (account < 1 || account > seats))
    line.refuse("me is the number of a seat, watcher or teamWatcher");
  global().ownRecords().OwnerInfo.accountSeq = global().ownRecords().account_Seq = account;
}

void ScriptPlayer::setUpSeat(ScriptLine line) {
  const auto& users = global().Users;
  const auto number = static_cast<size_t>(line.number());
  if (number < 1 || number > users.size()) line.refuse("the room has no such seat");
  GameUser& user = *users[number - 1];
  user._warGroupId = static_cast<int32_t>(line.take("_warGroupId", user._warGroupId));
  line.fill(user._playInfo);
  line.fill(*user._userInfo);
  line.fill(*user._equipInfo);
  line.fill(user._gameRecordInfo);
  line.finish();
}

void ScriptPlayer::setUpMap(ScriptLine line) {
  line.fill(*map_);
  line.finish();
}

void ScriptPlayer::setUpBlock(ScriptLine line) {
  BoardBlock* block = match_->GetBlock(static_cast<int32_t>(line.number()));
  if (!block) line.refuse("the board has no such block");
  const int64_t owner = line.take("owner", -1);
  block->SetOwner(owner);
  block->SetGrade(static_cast<int32_t>(line.take("grade", owner == -1 ? 0 : 1)), false);
  const auto type = static_cast<BoardBlock::Type>(line.take("type", block->BlockType()));
  if (type != block->BlockType()) block->ChangeBlockType(type);
  line.finish();
}

// --- playing

Routine ScriptPlayer::enter(bool isShown) {
  engine::World& world = engine::World::current();
  global().currentScene = GameGlobal::SCENE::SCENE_GAME;
  if (isShown) {
    world.loadScene("scene_ingame");
    co_await engine::until([&] { return world.findComponent<ingame_main>().alive(); });
    match_ = world.findComponent<ingame_main>();
  } else {
    match_ = engine::Object::create("MainMessage").add<ingame_main>();
  }
  match_->useServer(*this);
  match_->preparing.listen(*this, [this] { match_->useMapRules(*map_); });
  match_->boardLoaded.listen(*this, [this](engine::Object&) {
    for (const ScriptLine& line : std::exchange(blocks_, {})) setUpBlock(line);
  });
  match_->LoadGamePlayData();
  co_await engine::until([this] { return !match_ || match_->isRunning(); });
  isEntered_ = true;
  atEntry_ = requests_.size();

  while (match_) {
    co_await engine::until([this] { return !steps_.empty(); });
    co_await take(steps_.front());
    steps_.pop_front();
  }
}

void ScriptPlayer::append(std::string_view text) {
  const MatchScript script(text);
  if (!script.head.empty()) script.head.front().refuse("the match has begun already");
  steps_.insert(steps_.end(), script.steps.begin(), script.steps.end());
}

Routine ScriptPlayer::take(ScriptLine step) {
  if (!step.isFor(me_)) co_return;
  if (step.isCue()) {
    if (hasActor) cue = step;
    co_await engine::until([this] { return !cue; });
  } else if (step.word == "snapshot") {
    co_await comeBack(step);
  } else if (step.word == "await") {
    awaitedLines_.push_back(step);
    const int32_t type = requestAwaitedBy(step);
    co_await engine::until([&] {
      while (awaited_ < requests_.size()) {
        const int32_t next = requests_[awaited_]->type;
        ++awaited_;
        if (next == type) return true;
      }
      return false;
    });
  } else if (step.word == "wait" || step.word == "anew") {
    co_await engine::until([this] { return isCalm(); });
    if (step.word == "anew" && match_) co_await match_->ShowAnew();
    if (step.word == "wait" && !step.argument.empty()) co_await engine::seconds(step.number());
  } else if (match_) {
    match_->Receiver(step.message());
  }
}

// Comes back as a client does after a lost connection, but without connecting.
Routine ScriptPlayer::comeBack(ScriptLine step) {
  co_await engine::until([this] { return isCalm(); });
  if (!match_) co_return;
  auto snapshot = snapshotOf(*match_);
  step.fill(*snapshot);
  match_->StopPlaying();
  match_->StartPlaying();
  match_->Receiver(std::move(snapshot));
}

std::span<const MessagePtr> ScriptPlayer::requestsSinceEntry() const {
  return std::span(requests_).subspan(atEntry_);
}

std::string ScriptPlayer::where() const { return steps_.empty() ? "its end" : steps_.front().where(); }

bool ScriptPlayer::isCalm() const { return !match_ || ::isCalm(*match_); }

bool ScriptPlayer::isDone() const { return isEntered_ && (!match_ || (steps_.empty() && isCalm())); }

void ScriptPlayer::send(const PACKET_BASE& request) {
  requests_.push_back(decodeMessage(request.Encoding()));
  requested(request);
}

#include "match/core/ingame_main.h"

#include <ranges>

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/remembered.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/world.h"
#include "match/core/card_moments.h"
#include "match/core/early_messages.h"
#include "match/core/first_round.h"
#include "match/core/friend_suggestion.h"
#include "match/core/held_cards.h"
#include "match/core/leaving.h"
#include "match/core/map_model.h"
#include "match/core/map_rules.h"
#include "match/core/match_holds.h"
#include "match/core/match_requests.h"
#include "match/core/match_views.h"
#include "match/core/mini_battle.h"
#include "match/core/room_rules.h"
#include "match/core/theme_trait.h"
#include "match/entry/profiles.h"
#include "match/entry/seating.h"
#include "rules/play_type_helper.h"
#include "session/keep_alive.h"

namespace {

const engine::ComponentClass<ingame_main> registered{"ingame_main",
                                                     {{"LoadGamePlayData", &ingame_main::LoadGamePlayData}}};

template <class Row>
const Row* orDefaults(const Row* row) {
  static const Row defaults{};
  return row ? row : &defaults;
}

void endChoices(const ingame_main& main) {
  main.moment(OpenChoicesEnd{});
  main.OnIngamePopupClose(Define::INAGEM_POPUP_CLOSE_TYPE::CLOSE);
}

}  // namespace

void ingame_main::created() {
  for (const auto& root : engine::World::current().roots())
    if (const auto side = root->inChildren<MatchServer>(); !server_ && side && side->takeMatch())
      server_ = side;
  if (!server_) {
    server_ = &object().add<MatchServer>();
    keepEarlyMessages(*this);
  }
  CurTurnPhase.stream().listen(*this, [this](int32_t phase) {
    if (phase == TURN_PHASE::DICE_PHASE && IsOwnerTurn()) endChoices(*this);
  });
  at<DiceControlGivenUp>(*this, [this](DiceControlGivenUp) { ExpectPlayer(ViewerID()).MicroCtrlValue = 0; });
  IsAutoPlay.stream().listen(*this, [this](bool on) {
    if (on) endChoices(*this);
  });
}

engine::Ref<const ingame_main> ingame_main::of(const engine::Component& view) {
  return view.object().get<ingame_main>();
}

engine::Ref<const ingame_main> ingame_main::current() {
  return engine::World::current().findComponent<ingame_main>();
}

void endForPlayer(ingame_main& main) {
  if (!std::exchange(main._isGameEnd, true)) main.moment(OverForPlayer{});
}

void ingame_main::update() {
  const float passed = engine::World::current().time.frame;
  ElapsedTimeSinceGameStart += passed;
  if (!RequestIngameData) return;
  ElapsedTimeSinceRequestIngameData += passed;
  if (ElapsedTimeSinceRequestIngameData <= 1) return;
  RequestIngameData = false;
  ElapsedTimeSinceRequestIngameData = 0;
  if (!_isObserveFinish) NetworkProcess::Send_CO_INGAME_DATA(ReceivedRecordingSeq);
}

// --- the match

void ingame_main::LoadGamePlayData() {
  if (!std::exchange(isEntered_, true)) start(enter(), "LoadGamePlayData");
}

namespace {

// Leads out of a match that nobody must wait for any longer.
void leaveUnbuilt(const ingame_main& main, const std::string& why) {
  engine::logError("The match cannot be built: " + why);
  if (main.server().isOnline() && !main.IsWatcher()) NetworkProcess::Send_CG_EXIT_PLAY(false, false);
  global().OutMatchRoom();
  global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
  tellOfFailedStart();
}

}  // namespace

engine::Routine ingame_main::enter() {
  try {
    co_await build();
  } catch (const engine::Cancelled&) {
    throw;
  } catch (const std::exception& problem) {
    leaveUnbuilt(*this, problem.what());
    co_return;
  }
  suggestPartnerAsFriend(*this);
  for (auto& player : _players)  // people's countries come with their profiles
    if (IsComputer(player->PlayerID())) player->SetCountryCode(player->UserInfo().mcc);
  dealOpeningHands(*this);
  _isLoadEnd = true;
  const int32_t playType = global().RoomInfo.playType;
  if (server().isOnline() && !IsWatcher() &&
      (PlayTypeHelper::IsPlayTypeGrade(playType) || PlayTypeHelper::IsGuildMatch(playType)))
    remembered::awaitsResult.set(true);
  if (!server().hasOpening(*this) || !loaded.watched()) global().HideLoadingPopup();  // else the opening does
  co_await finishViews();
  server().begin(*this);
  if (global().IsAutoMatch()) {
    if (IsAutoMatchGame(global().RoomInfo.playType))
      OnAutoPlay(true);
    else
      global().SetAutoMatch(false);  // a match of another kind ends the series
  }
  StartPlaying();
}

engine::Routine ingame_main::build() {
  CurrentMyPlayerID = IsWatcher() ? nobody : global().OwnerInfo.accountSeq;
  PreRankpointLadder = global().gameRecordInfo.ladder_point;
  engine::log(IsWatcher() ? "IsWatcher : True" : "IsWatcher : False");
  // After a match for Vey the lobby may offer to make up for a loss again.
  if (!IsWatcher() && !PlayTypeHelper::IsPlayTypeFree(global().RoomInfo.playType)) {
    remembered::veyRecoveryOfferedAt.set(0);
    lobbyState().isSupportDeclined = false;
  }
  LoadMapRows();
  co_await preparing();
  if (const auto follow = themeTrait<MapModel>(*this).follow) follow(*this);
  if (themeTrait<MapRules>(*this).asksServerTime && server().isOnline())
    NetworkProcess::Send_CG_SERVER_TIME();
  std::vector<BlockPlan> plan;
  engine::Object& board = putUpBoard(plan);
  CreateBlocks(plan);
  co_await boardLoaded(board);

  server().seatPlayers(*this);
  if (_players.empty()) throw std::runtime_error("nobody sits down");
}

engine::Object& ingame_main::putUpBoard(std::vector<BlockPlan>& plan) {
  const std::string path = "Prefab/" + _mapBaseInfo->blockPrefabPath.str();
  const auto board = engine::assets::instantiate(path);
  if (!board) throw std::runtime_error("there is no board " + path);
  plan = readBoard(*board, _regionMap);
  return *board;
}

engine::Routine ingame_main::finishViews() {
  for (auto& player : _players) player->ReadyForPlay();
  co_await showState();
  if (loaded.watched()) askForProfiles(*this);
  co_await loaded();
}

engine::Routine ingame_main::ShowAnew() {
  if (!showState.watched()) co_return;  // nobody shows this match
  takeViewsDown();
  addMatchViews(object());
  co_await preparing();
  std::vector<BlockPlan> plan;
  engine::Object& board = putUpBoard(plan);
  for (auto& block : _blocks) {
    markType(*block);
    block->IsDark = false;  // its new object is bright
  }
  co_await boardLoaded(board);
  for (const auto& player : _players) joined(*player);
  co_await finishViews();
}

// Views hang things everywhere, so everything goes that has come into the scene after the controller.
void ingame_main::takeViewsDown() {
  MatchHolds& holds = notes<MatchHolds>();  // the views that would have ended these are gone
  holds = {._bUsePlayerTurnLimiTime = holds._bUsePlayerTurnLimiTime};
  for (const auto& part : object().all<engine::Component>() | std::views::reverse)
    if (part && part.get() != this && !dynamic_cast<MatchServer*>(part.get())) part->destroyNow();

  // All roots behind this one outlast the scene, and stay.
  const engine::Ref<engine::Object> last(engine::Object::create("last"));
  std::vector<engine::Ref<engine::Object>> newer;
  for (const auto& root : engine::World::current().roots()) {
    root->forEach([&](engine::Object& one) {
      if (one.id() > object().id()) newer.emplace_back(one);
    });
    if (root == last) break;
  }
  for (const auto& one : newer)
    if (one) one->destroyNow();
}

void ingame_main::LoadMapRows() {
  const ROOM_INFO& room = global().RoomInfo;
  _channelGradeInfo = orDefaults(tables().GetChannelGradeInfo(room.playType));
  _mapBaseInfo = orDefaults(tables().GetMapBaseInfo(room.mapID));
  useMapRules(*orDefaults(tables().GetMapLogicInfo(room.mapID)));
}

void ingame_main::useMapRules(const MAP_LOGIC_INFO& rules) {
  _mapLogicInfo = &rules;
  // Rock, scissors, paper is for two only: more play the coin game in its place.
  using enum MINI_BATTLE_TYPE::Type;
  const auto* category = PlayTypeHelper::GetPlayTypeCategory(global().RoomInfo.playType);
  const int32_t miniBattle = _mapLogicInfo->miniBattleType;
  const bool isForAll = miniBattle == MBT_TRICKERY || miniBattle == MBT_PENALTY;
  const bool fits = isForAll || (category && category->maxUserCount <= 2);
  _miniBattleSettingInfo = orDefaults(tables().GetMiniBattleSettingInfo(fits ? miniBattle : MBT_GUESS_COIN));
}

void ingame_main::CreateBlocks(const std::vector<BlockPlan>& plan) {
  _blocks.clear();
  _matTowerIds.clear();
  for (const BlockPlan& block : plan) {
    const auto id = static_cast<int32_t>(_blocks.size());
    _blocks.emplace_back(new Block)->Init(*this, id, block);
    if (block.matTowerId != -1) _matTowerIds[block.matTowerId] = id;
  }
  for (size_t i = 0; i < plan.size(); ++i)
    _blocks[i]->SetLink(GetBlock(plan[i].next), GetBlock(plan[i].prev), GetBlock(plan[i].by));
}

void ingame_main::JoinUser(std::shared_ptr<GameUser> user) {
  Player& player = *_players.emplace_back(new Player(*this, std::move(user)));
  joined(player);
}

// --- who decides

bool ingame_main::IsWatcher() const { return IsWatchedMatch(); }

bool ingame_main::IsLocalPlayer(int64_t playerID) const {
  if (IsWatcher()) return false;
  return server().isDeviceShared() ? GetPlayer(playerID) && !IsComputer(playerID)
                                   : playerID == CurrentMyPlayerID;
}

int32_t ingame_main::LocalPlayerCount() const {
  return static_cast<int32_t>(std::ranges::count_if(
      _players, [this](const auto& player) { return IsLocalPlayer(player->PlayerID()); }));
}

int64_t ingame_main::ViewerID() const { return IsOwnerTurn() ? _currentTurnUserId : CurrentMyPlayerID; }

bool ingame_main::IsOnMySide(int64_t playerID) const { return IsSameTeam(playerID, ViewerID()); }

bool ingame_main::IsOwnerTurn() const { return IsLocalPlayer(_currentTurnUserId); }

bool ingame_main::IsFirstGameCycle() const { return isOfFirstRound(*this, RoundsLeft()); }

int32_t ingame_main::RoundsLeft() const {
  return _remainedCycle >= 0 ? _remainedCycle : MapLogicInfo().battleTotalCycle;
}

#include "guild/headquarters/agit_map.h"

#include <set>

#include "app/guild_manager.h"
#include "app/own_keys.h"
#include "app/schedules.h"
#include "core/graphics.h"
#include "core/list_ex.h"
#include "core/mlog.h"
#include "core/object_trees.h"
#include "data/records/define.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_limit.h"
#include "engine/assets.h"
#include "guild/shared/guild_requests.h"
#include "guild/shared/raid_tickets.h"
#include "text/text_of.h"
#include "ui/near_match.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/template_class.h"
#include "ui/titled_question.h"
#include "ui/user_info_arg.h"
#include "widgets/listener.h"
#include "widgets/panel.h"
#include "widgets/root.h"

namespace {

using TYPE = Block_AgitPlayer::TYPE;
using STATE = AgitPlayer::STATE;

const engine::ComponentClass<AgitMap> map{"AgitMap"};
const engine::ComponentClass<Block_AgitPlayer> block{"Block_AgitPlayer"};
const engine::ComponentClass<Block_AgitObject> holder{"Block_AgitObject"};

const GUILD_RAID_SCHEDULE& raid() { return schedules().UserGuildRaidSchedule; }

constexpr float nameHeight = 36;

// --- the raid's boss was tapped

// The schedule may have changed since the boss came.
void pressBoss(const engine::Component& map, int32_t id, bool isPreboss) {
  if (!isPreboss && id == raid().id) {
    if (refused(whyNoRaid())) return;
    if (guild().whyNoActivity()) return PopupManager::ShowToastID("non_guildraid_1day");
    PopupManager::ShowPopupEx({.popupType = PopupType::TITLE_OKCANCEL,
                               .arg = TitledQuestion::USE_RAID_TICKET,
                               .okAction = [id, self = engine::Ref(map)] {
                                 if (self) unlessOwnMatchIsNear(*self, [id] { enterRaid(id); });
                               }});
  } else if (isPreboss && id == raid().prevBossID) {
    PopupManager::ShowPopupEx({.popupType = PopupType::GUILD_RAID_BEST_GUILD_INFO});
  }
}

}  // namespace

// --- a place

void Block_AgitPlayer::Initialize(AgitMap& owner) {
  for (const auto& touched : {goColliderBlock_.get(), goColliderCharacter_.get()}) {
    if (!touched) continue;
    widget::Listener& listener = widget::Listener::of(*touched);
    listener.press.set([this, map = &owner](auto&, bool down) { map->OnPressBlock(*this, down); }, &owner);
    listener.dragStart.set([map = &owner](auto&) { map->OnDragStartBlock(); }, &owner);
    listener.drag.set([map = &owner](auto&, engine::Vec2 pixels) { map->OnTouchDrag(pixels); }, &owner);
  }
  SetHighlight(false);
  SetColliderBlockActive(false);
  SetColliderCharacterActive(false);
}

int Block_AgitPlayer::rank() const {
  return _type >= TYPE::RANKER_1 && _type <= TYPE::RANKER_3 ? static_cast<int>(_type) : 0;
}

// --- the map

engine::Ref<AgitMap> AgitMap::Create(engine::Object& parent, std::string_view path) {
  const auto made = engine::assets::instantiate(path, &parent);
  return made ? &made->getOrAdd<AgitMap>() : nullptr;
}

void AgitMap::Initialize(std::function<int(int64_t)> rankOf) {
  rankOf_ = std::move(rankOf);
  if (_camSize > 0) pivots_->setScale({1 / _camSize, 1 / _camSize, 1});
  scrollTo(viewHeight() / 2 - 560);  // shows the house, below the screen's title
  widget::Listener::of(ground_->object())
      .drag.set([this](auto&, engine::Vec2 pixels) { OnTouchDrag(pixels); }, this);
  for (const auto& block : pivotMap_->allInChildren<Block_AgitPlayer>(true)) {
    block->Initialize(*this);
    if (const auto sign = engine::assets::instantiate("Prefab/GUI/Guild/ITEM_AGIT_BLOCK", &*pivotUI_)) {
      sign->setWorldPosition(block->object().worldPosition());
      block->_ui = sign->getOrAdd<ITEM_agit_block>();
      block->_ui->Initialize(block->rank() > 0, static_cast<int>(lstBlock_.size()));
    }
    lstBlock_.push_back(block);
  }
  ListEx::Shuffle(lstBlock_);
  // Places that are visible at once come first.
  const float lowest = lowestInSight();
  std::ranges::stable_partition(lstBlock_,
                                [&](const auto& block) { return block->object().position().y > lowest; });
  if (!IsValidMap()) MLog::LogError("Invalid Agit Map");
}

bool AgitMap::IsValidMap() const {
  return std::ranges::all_of(std::array{TYPE::RANKER_1, TYPE::RANKER_2, TYPE::RANKER_3}, [&](TYPE type) {
    return std::ranges::count_if(lstBlock_, [&](const auto& block) { return block->_type == type; }) <= 1;
  });
}

// The picture follows the finger, and never ends inside the screen.
void AgitMap::OnTouchDrag(engine::Vec2 pixels) {
  scrollTo(pivots_->position().y + pixels.y / widget::Root::pixelsPerUnit());
}

void AgitMap::scrollTo(float y) {
  const float most = std::max(0.f, (ground_->height() / _camSize - viewHeight()) / 2);
  pivots_->setPosition({0, std::clamp(y, -most, most), 0});
}

// A place that is higher than this can be seen, with the name below it.
float AgitMap::lowestInSight() const {
  return (nameHeight - viewHeight() / 2 - pivots_->position().y) * _camSize;
}

float AgitMap::viewHeight() const {
  const auto root = widget::Root::of(object());
  return root ? root->size().y : 720;
}

void AgitMap::setLayerBehind(int layer) {
  int depth = -100 - 20 * layer;
  for (const auto& panel : object().allInChildren<widget::Panel>(true)) panel->setDepth(depth++);
}

// --- who is there

engine::Routine AgitMap::fill() {
  for (const auto& place : pivotMap_->allInChildren<Block_AgitObject>(true))
    util::DestroyChildrenDetached(place->object());
  LoadDummyPlayers();
  co_await engine::nextFrame();
  co_await Co_LoadPlayers();
}

void AgitMap::LoadDummyPlayers() {
  ClearPlayers();
  std::set<int64_t> here;  // a list may name somebody twice
  for (const GuildUserInfo& member : guild()._lstGuildUserInfo)
    if (GuildManager::IsOn(member) && here.insert(member.account_seq).second) LoadDummyPlayer(member);
  if (GuildManager::IsGuildRaidTime()) {
    const auto add = [this](const GUILD_RAID_BOSS_INFO& boss, bool isPreboss) {
      AgitPlayer& made = AgitPlayer::Create(*pivotCharacter_);
      made.Initialize(boss, isPreboss);
      lstAgitPlayer_.emplace_back(made);
    };
    if (const auto* boss = tables().GetGuildRaidBossInfo(raid().id)) add(*boss, false);
    const auto* before = raid().prevBossID > 0 ? tables().GetGuildRaidBossInfo(raid().prevBossID) : nullptr;
    if (before) add(*before, true);
  }
  RefreshPlayerPositions();
  RefreshCharacterColliders();
}

AgitPlayer& AgitMap::LoadDummyPlayer(const GuildUserInfo& member) {
  AgitPlayer& made = AgitPlayer::Create(*pivotCharacter_);
  made.Initialize(member);
  lstAgitPlayer_.emplace_back(made);
  return made;
}

AgitPlayer* AgitMap::GetAgitPlayer(int64_t accountSeq) const {
  for (const auto& player : lstAgitPlayer_)
    if (player && player->is(accountSeq)) return player.get();
  return nullptr;
}

AgitPlayer& AgitMap::arrive(const GuildUserInfo& member) {
  ClearPlayer(member.account_seq);  // who comes again may wear something else
  AgitPlayer& player = LoadDummyPlayer(member);
  LoadPlayer(player);
  RefreshPlayerPositions();
  RefreshCharacterColliders();
  return player;
}

int AgitMap::GetMaxLoadedPlayerCount() {
  constexpr int unlimited = 100;
  using options::Graphics;
  // Who never chose a quality gets the fewest here, although the rest of the game takes the normal one.
  switch (options::graphics.exists() ? options::graphics.get() : Graphics::low) {
    case Graphics::low:
      return uiLimit(UIDefine::AGIT_MAX_PLAYER_LOW);
    case Graphics::normal:
      return uiLimit(UIDefine::AGIT_MAX_PLAYER_MID);
    default:
      return unlimited;
  }
}

// Bosses count even before their models are loaded.
int AgitMap::GetLoadedPlayerCount() const {
  return static_cast<int>(std::ranges::count_if(
      lstAgitPlayer_, [](const auto& player) { return player && player->_state != STATE::DUMMY; }));
}

void AgitMap::LoadPlayer(AgitPlayer& player) const {
  if (player._state == STATE::DUMMY && GetLoadedPlayerCount() < GetMaxLoadedPlayerCount()) player.LoadModel();
}

// The player comes first. Then the week's best, who are loaded even beyond the limit; the bosses come last.
engine::Routine AgitMap::Co_LoadPlayers() {
  if (AgitPlayer* own = GetAgitPlayer(ownKey())) LoadPlayer(*own);
  const auto all = lstAgitPlayer_;
  for (const auto& player : all)
    if (player && player->_state == STATE::DUMMY && rankOf(*player) > 0) {
      player->LoadModel();
      co_await engine::nextFrame();
    }
  for (const auto& player : all) {
    if (GetLoadedPlayerCount() >= GetMaxLoadedPlayerCount()) break;
    if (!player || player->_state != STATE::DUMMY) continue;
    player->LoadModel();
    co_await engine::nextFrame();
  }
  for (const auto& boss : all) {
    if (!boss || boss->_state != STATE::RAID || raid().season <= 0) continue;
    if (const auto* place = blockOf(*boss); place && place->_ui) {
      if (boss->_isPreboss)
        place->_ui->ShowBestRaid(raid().season - 1);
      else if (!guild()._ownerInfo || !guild().whyNoActivity())
        place->_ui->ShowActiveRaid();
    }
    boss->LoadModel();
    co_await engine::nextFrame();
  }
}

void AgitMap::ClearPlayers() {
  endMove();
  for (const auto& player : std::exchange(lstAgitPlayer_, {}))
    if (player) remove(*player);
  for (const auto& block : lstBlock_)
    if (block->_ui) block->_ui->HideRaid();
}

void AgitMap::ClearPlayer(int64_t accountSeq) {
  AgitPlayer* const player = GetAgitPlayer(accountSeq);
  if (!player) return;
  if (clickedPlayer_.get() == player) endMove();
  std::erase_if(lstAgitPlayer_, [&](const auto& one) { return one.get() == player; });
  dicSavedUserPos_.erase(accountSeq);
  remove(*player);
  RefreshCharacterColliders();
}

void AgitMap::remove(AgitPlayer& player) {
  takeAway(player);
  player.object().destroyNow();
}

// --- where they stand

int AgitMap::rankOf(const AgitPlayer& player) const {
  return player.isMember() && rankOf_ ? rankOf_(player._guildUserInfo->account_seq) : 0;
}

Block_AgitPlayer* AgitMap::GetBlock(TYPE type) const {
  const auto found = std::ranges::find_if(lstBlock_, [&](const auto& block) { return block->_type == type; });
  return found == lstBlock_.end() ? nullptr : found->get();
}

Block_AgitPlayer* AgitMap::GetEmptyBlock() const {
  const auto found = std::ranges::find_if(
      lstBlock_, [](const auto& block) { return block->_type == TYPE::NORMAL && !block->player; });
  return found == lstBlock_.end() ? nullptr : found->get();
}

Block_AgitPlayer* AgitMap::blockOf(const AgitPlayer& player) const {
  const auto found =
      std::ranges::find_if(lstBlock_, [&](const auto& block) { return block->player.get() == &player; });
  return found == lstBlock_.end() ? nullptr : found->get();
}

Block_AgitPlayer* AgitMap::blockOf(int64_t accountSeq) const {
  const AgitPlayer* player = GetAgitPlayer(accountSeq);
  return player ? blockOf(*player) : nullptr;
}

// The place that is reserved for a ranker or boss. For all others, the place on which they stood last.
Block_AgitPlayer* AgitMap::ownBlock(const AgitPlayer& player) const {
  const int rank = rankOf(player);
  Block_AgitPlayer* reserved = nullptr;
  if (player._raidBossInfo)
    reserved = GetBlock(player._isPreboss ? TYPE::RAID_REWARD : TYPE::RAID_CURRENT);
  else if (rank > 0)
    reserved = GetBlock(static_cast<TYPE>(rank));
  if (reserved) return reserved;
  if (Block_AgitPlayer* here = blockOf(player); here && here->rank() == 0) return here;
  if (!player.isMember()) return nullptr;
  const auto saved = dicSavedUserPos_.find(player._guildUserInfo->account_seq);
  const bool isFree = saved != dicSavedUserPos_.end() && saved->second &&
                      saved->second->_type == TYPE::NORMAL && !saved->second->player;
  return isFree ? saved->second.get() : nullptr;
}

// Rankers are placed first. Whoever stands on a ranker's place has to look for another one. The player comes
// next, while there are places in sight.
void AgitMap::RefreshPlayerPositions() {
  auto order = lstAgitPlayer_;
  std::ranges::stable_partition(order, [](const auto& player) { return player->is(ownKey()); });
  std::ranges::stable_partition(order, [&](const auto& player) { return rankOf(*player) > 0; });
  for (const auto& player : order) {
    Block_AgitPlayer* block = ownBlock(*player);
    if (!block) block = GetEmptyBlock();
    if (block)
      put(*player, *block);
    else if (!blockOf(*player))
      player->object().setPosition(AgitPlayer::outOfSight);
  }
}

void AgitMap::takeAway(const AgitPlayer& player) const {
  Block_AgitPlayer* const block = blockOf(player);
  if (!block) return;
  block->player = nullptr;
  if (block->_ui) block->_ui->SetName("");
}

void AgitMap::put(AgitPlayer& player, Block_AgitPlayer& block) {
  takeAway(player);
  block.player = player;
  const engine::Vec3 place = block.object().worldPosition();
  player.object().setWorldPosition(place);
  player.putBefore(player.object().position().y);
  if (player.isMember()) dicSavedUserPos_[player._guildUserInfo->account_seq] = block;
  if (!block._ui) return;
  if (player.isMember())
    block._ui->SetName(player._guildUserInfo->nickname, player.is(ownKey()));
  else
    block._ui->SetName(text::of(player._raidBossInfo->bossName), false, true);
}

// --- touches

// Called when somebody comes or goes. While a member is picked up, that changes the places they can go to; if
// none is left, the member is put down.
void AgitMap::RefreshCharacterColliders() {
  const bool isMoving = moveState_ == MOVE_STATE::MOVE;
  const auto isGoal = [&](const auto& block) { return CanMoveToBlock(clickedPlayer_.get(), *block); };
  if (isMoving && std::ranges::none_of(lstBlock_, isGoal)) return endMove();
  SetMoveReadyState(isMoving);
}

void AgitMap::SetMoveReadyState(bool flag) const {
  for (const auto& block : lstBlock_) {
    const bool isGoal = flag && CanMoveToBlock(clickedPlayer_.get(), *block);
    block->SetHighlight(isGoal);
    block->SetColliderBlockActive(isGoal);
    block->SetColliderCharacterActive(!flag && block->player);
  }
}

bool AgitMap::CanMoveToBlock(const AgitPlayer* player, const Block_AgitPlayer& block) const {
  return player && !block.player && (block.rank() == 0 || block.rank() == rankOf(*player));
}

void AgitMap::endMove() {
  stop("Co_ProcessMoveState");
  moveState_ = MOVE_STATE::NONE;
  clickedPlayer_ = nullptr;
  SetMoveReadyState(false);
  movesPlayer(false);
}

void AgitMap::OnPressBlock(Block_AgitPlayer& block, bool pressed) {
  const engine::Ref<AgitPlayer> player = block.player;
  if (pressed) {
    if (moveState_ != MOVE_STATE::NONE || !player) return;
    moveState_ = MOVE_STATE::PRESS_CHARACTER;
    if (player->isMember()) restart(Co_ProcessMoveState(player), "Co_ProcessMoveState");
  } else if (moveState_ == MOVE_STATE::PRESS_CHARACTER && player) {
    endMove();
    if (player->_raidBossInfo) return pressBoss(*this, player->_raidBossInfo->id, player->_isPreboss);
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::USER_INFO, .arg = UserInfoArg{player->_guildUserInfo->account_seq}});
  } else if (moveState_ == MOVE_STATE::MOVE && !player) {
    start(Co_MovePlayer(clickedPlayer_, block));
    endMove();
  }
}

void AgitMap::OnDragStartBlock() {
  if (moveState_ != MOVE_STATE::MOVE) endMove();
}

engine::Routine AgitMap::Co_ProcessMoveState(engine::Ref<AgitPlayer> player) {
  co_await engine::seconds(0.3);
  clickedPlayer_ = player;
  moveState_ = MOVE_STATE::MOVE;
  RefreshCharacterColliders();
  if (moveState_ != MOVE_STATE::MOVE) co_return;
  showGoal();
  movesPlayer(true);
}

// Scrolls down when all free places of members are below the screen.
void AgitMap::showGoal() {
  std::optional<float> highest;
  for (const auto& block : lstBlock_)
    if (block->_type == TYPE::NORMAL && CanMoveToBlock(clickedPlayer_.get(), *block))
      highest = std::max(highest.value_or(block->object().position().y), block->object().position().y);
  if (highest && *highest <= lowestInSight()) scrollTo(nameHeight - viewHeight() / 2 - *highest / _camSize);
}

engine::Routine AgitMap::Co_MovePlayer(engine::Ref<AgitPlayer> player, engine::Ref<Block_AgitPlayer> block) {
  if (isOnDirection_ || !block || !CanMoveToBlock(player.get(), *block)) co_return;
  isOnDirection_ = true;
  put(*player, *block);
  RefreshCharacterColliders();
  co_await player->start(player->Co_PlayAni("warp_close"));  // ends early when the member leaves
  isOnDirection_ = false;
}

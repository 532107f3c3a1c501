// The guild's home: a picture higher than the screen, with places on which its members stand who are online.
// The week's three best have places of their own, and so have the bosses of the raid.
//
// A tap on a member shows their profile, one on a boss leads to the raid or to its results. A member who is held for a
// moment is picked up, and goes to the free place that is tapped next. Nobody else sees that.
#pragma once

#include <map>

#include "engine/event.h"
#include "guild/headquarters/agit_block.h"
#include "guild/headquarters/agit_player.h"

class AgitMap;

// A place, on an object of the map's template with the children "highlight", "collider_block" (touched when
// somebody may go there) and "collider_character" (touched when somebody stands there).
class Block_AgitPlayer : public engine::Component {
 public:
  enum class TYPE { NORMAL, RANKER_1, RANKER_2, RANKER_3, RAID_REWARD, RAID_CURRENT };
  TYPE _type = TYPE::NORMAL;  // RAID_REWARD: for the boss of the raid before

  void Initialize(AgitMap& owner);
  void SetHighlight(bool flag) const { goHighlight_->setActive(flag); }
  void SetColliderBlockActive(bool on) const { goColliderBlock_->setActive(on); }
  void SetColliderCharacterActive(bool on) const { goColliderCharacter_->setActive(on); }
  int rank() const;  // the rank for which the place is reserved; 0: none

  engine::Ref<ITEM_agit_block> _ui;
  engine::Ref<AgitPlayer> player;  // who stands on this place: a member or a boss

  void fields(engine::FieldVisitor& f) override { f("_type", _type); }

 private:
  Bound<engine::Object> goHighlight_{this, "highlight"}, goColliderBlock_{this, "collider_block"},
      goColliderCharacter_{this, "collider_character"};
};
constexpr const char* valueNames(Block_AgitPlayer::TYPE) {
  return "NORMAL RANKER_1 RANKER_2 RANKER_3 RAID_REWARD RAID_CURRENT";
}

// Marks the parent of all that is removed when the map is filled again. None of our maps has one.
struct Block_AgitObject : engine::Component {};

class AgitMap : public engine::Component {
 public:
  static constexpr int MAX_RANK = 3;

  static engine::Ref<AgitMap> Create(engine::Object& parent, std::string_view path);
  // `rankOf` returns 1 to MAX_RANK, and 0 for members without a reserved place.
  void Initialize(std::function<int(int64_t accountSeq)> rankOf);

  // Shows everybody who is there, first as plain figures. Then loads one character in each frame, as many as
  // the device can draw.
  engine::Routine fill();
  void ClearPlayers();
  void ClearPlayer(int64_t accountSeq);
  AgitPlayer& arrive(const GuildUserInfo& member);
  Block_AgitPlayer* blockOf(int64_t accountSeq) const;  // where that member stands; null for nowhere

  engine::Event<bool> movesPlayer;  // true when a member was picked up, false when nobody is any more

  void OnPressBlock(Block_AgitPlayer& block, bool pressed);
  void OnDragStartBlock();
  void OnTouchDrag(engine::Vec2 pixels);
  void setLayerBehind(int layer);  // 0 restores the usual layer

  float _camSize = 1;  // the part of the picture that is visible at once
  void fields(engine::FieldVisitor& f) override { f("_camSize", _camSize); }
  void update() override { scrollTo(pivots_->position().y); }  // the window may have grown past the picture

 private:
  enum class MOVE_STATE { NONE, PRESS_CHARACTER, MOVE };

  bool IsValidMap() const;
  void scrollTo(float y);
  float viewHeight() const;
  float lowestInSight() const;
  void showGoal();
  void LoadDummyPlayers();
  AgitPlayer& LoadDummyPlayer(const GuildUserInfo& member);
  engine::Routine Co_LoadPlayers();
  void LoadPlayer(AgitPlayer& player) const;
  int GetLoadedPlayerCount() const;
  static int GetMaxLoadedPlayerCount();
  AgitPlayer* GetAgitPlayer(int64_t accountSeq) const;
  int rankOf(const AgitPlayer& player) const;

  Block_AgitPlayer* GetBlock(Block_AgitPlayer::TYPE type) const;
  Block_AgitPlayer* GetEmptyBlock() const;
  Block_AgitPlayer* blockOf(const AgitPlayer& player) const;
  Block_AgitPlayer* ownBlock(const AgitPlayer& player) const;
  void RefreshPlayerPositions();
  void put(AgitPlayer& player, Block_AgitPlayer& block);
  void takeAway(const AgitPlayer& player) const;
  void remove(AgitPlayer& player);

  void RefreshCharacterColliders();
  void SetMoveReadyState(bool flag) const;
  bool CanMoveToBlock(const AgitPlayer* player, const Block_AgitPlayer& block) const;
  void endMove();
  engine::Routine Co_ProcessMoveState(engine::Ref<AgitPlayer> player);
  engine::Routine Co_MovePlayer(engine::Ref<AgitPlayer> player, engine::Ref<Block_AgitPlayer> block);

  Bound<engine::Object> pivots_{this, "pivots"}, pivotMap_{this, "pivots/pivotMap"},
      pivotCharacter_{this, "pivots/pivotCharacter"}, pivotUI_{this, "pivots/pivotUI"};
  Bound<widget::Widget> ground_{this, "pivots/agit_bg"};
  std::function<int(int64_t)> rankOf_;
  std::vector<engine::Ref<Block_AgitPlayer>> lstBlock_;
  std::vector<engine::Ref<AgitPlayer>> lstAgitPlayer_;
  std::map<int64_t, engine::Ref<Block_AgitPlayer>> dicSavedUserPos_;  // where each member stood last
  MOVE_STATE moveState_ = MOVE_STATE::NONE;
  engine::Ref<AgitPlayer> clickedPlayer_;  // the member who is picked up
  bool isOnDirection_ = false;             // a member is moving to another place
};

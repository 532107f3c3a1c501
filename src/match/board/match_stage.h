// What is seen of a match: its board, the pieces on it and the controls that move them. Stands on the match
// controller's object and listens to the model; a match without a window does without all this.
//
//   stage.GetCharAlert(playerID)->OnShowAlert("INGAME_STATUS_ALERT_DICE_DOUBLE", 2.0f);
//   co_await stage.PlayCharAnimation(playerID, "good", true);
//
// A look-up that finds nothing answers an empty handle: for somebody who is not in the match, or for a part
// that the block's template does not have.
#pragma once

#include <map>

#include "engine/draw.h"
#include "match/core/ingame_main.h"

class BlockMultipleToll;
class GameStatusAlert;
class alert_control;
class alert_queue_control;
class block_control;
class buffEffect_control;
class camera_control;
class dice_control;
class direction_player;
class ingame_character;
struct MAP_SKIN_INFO;

class MatchStage : public engine::Component {
 public:
  using Place = engine::Ref<engine::Object>;
  using Block = BoardBlock;

  MatchStage();
  ~MatchStage() override;
  const ingame_main& main() const { return *main_; }

  // --- what things are hung on
  Place _goMapBlock, _goMapBG;                 // the board, and what lies behind it
  Place _particleEffectRoot;                   // effects of the whole board; has a buffEffect_control
  Place _uiRoot, _uiPopupPanel, UIEffectRoot;  // "INGAME_UI_ROOT" and two places in it

  // --- controls
  engine::Ref<block_control> _blockControl;
  engine::Ref<dice_control> _diceControl;
  engine::Ref<camera_control> _cameraControl;
  engine::Ref<GameStatusAlert> _gameStatusAlert;  // on the panel that counts the rounds

  // --- what happens on a piece's way
  engine::Event<int32_t, int64_t> OnPassRegion;  // a piece has come to a block: its id, the player's
  engine::Event<int64_t> arrived;                // the piece of this player has ended its move

  // --- blocks
  Place GetRegion(int32_t blockId) const;  // what shows the block
  Place GetRegion(Block::Type type) const;
  Place GetMount(int32_t blockId) const;       // where pieces stand on it
  Place GetRegionLine(int32_t blockId) const;  // shown while the block may be chosen
  engine::Ref<alert_control> GetBlockAlert(int32_t blockId) const;
  engine::Ref<buffEffect_control> GetBlockEffect(int32_t blockId) const;
  engine::Ref<BlockMultipleToll> GetBlockMultiplyTollAlert(int32_t blockId) const;
  void RegionAnimation(int32_t blockId, std::string_view name) const;  // plays a clip of the block
  static engine::Color GetBlockGroupColor(int32_t group);

  // --- pieces, by the player's account
  std::map<int64_t, engine::Ref<ingame_character>> _characters;
  engine::Ref<ingame_character> GetIngameCharacter(int64_t playerID) const;
  engine::Ref<alert_control> GetCharAlert(int64_t playerID) const;
  engine::Ref<alert_queue_control> GetCharAlertQueue(int64_t playerID) const;
  engine::Ref<buffEffect_control> GetCharEffect(int64_t playerID) const;
  int32_t GetColorIndex(int64_t playerID) const;                       // 1 for somebody without a piece
  std::string GetPlayerNickNameWithTeamColor(int64_t playerID) const;  // for a label
  // The place of the player's panel: 0 for who plays at this device.
  int32_t GetHUDIndex(int64_t playerID) const;
  std::array<Place, 4> _hudMainUI;  // the panels
  Place GetHUD(int64_t playerID) const;

  static void PreLoadCharacter(int32_t charId);
  engine::Routine PlayCharAnimation(int64_t playerID, std::string aniName, bool reserveIdle) const;
  void CharacterAnimation(int64_t playerID, std::string_view name) const;  // a clip by its full name
  void MoveCharacterPosition(int64_t playerID, engine::Vec3 dst, float time) const;
  void AttachCharacterTo(int64_t playerID, const Place& mount) const;
  void DetachCharacterFrom(int64_t playerID, const Place& mount) const;
  void SortCharacterPos(int64_t frontId) const;  // who stands before whom on one block

  // --- marks over who has the turn and on the block where a move ends
  struct Markers {
    Place turn, arrival;
  };
  Markers GetMarkerItem(int64_t playerID) const;
  engine::Routine AttachTurnMarkToCharacter(int64_t playerID);
  engine::Routine DetachTurnMarkFromCharacter();
  engine::Routine AttachDestMarkToRegion(int64_t playerID, int32_t blockId);
  engine::Routine DetachDestMarkFromRegion();

  bool _isIgnoreCameraZoom = false;        // the camera does not come closer during the next walk
  std::function<bool()> isBoardBeingRead;  // tolls or a block's card are open, so the camera keeps still
  bool followsWalkOf(int64_t playerID) const;
  engine::Event<bool> tollsShown;  // true: the tolls are shown over all blocks; false: they are hidden again

  const MAP_SKIN_INFO& MapSkin() const { return *mapSkinBGMInfo_; }

  void created() override;

 private:
  void prepareScreen();
  void putUp(engine::Object& board);
  void loadBackground();
  void dressBlock(int32_t blockId);
  void loadBlockLines();

  void watchTurns();
  void followPiece(int64_t playerID);
  engine::Routine seeWholeBoard();
  engine::Routine endWalk(int64_t playerID);

  void join(const Player& player);
  void placePieces();
  void showBankruptcy(const Player& player);
  void faceForward(const Player& player, int32_t leftBlockId) const;
  void prepareCompanions(const Player& player) const;
  bool CreateCharacter(const Player& player);
  int32_t colorIndexOf(const Player& player) const;
  void LoadCursorPrefab(const Player& player);
  void LoadDefaultCursor(int64_t playerID);

  engine::Ref<const ingame_main> main_;
  std::unique_ptr<MAP_SKIN_INFO> mapSkinBGMInfo_;
  std::vector<Place> regionLineMap_;          // by block id
  std::map<int32_t, Markers> markItems_;      // by the id of the decoration
  std::map<int64_t, int32_t> playerMarkers_;  // by player: the id of their decoration
  std::map<int64_t, engine::Ref<direction_player>> directionPlayerObjects_;
};

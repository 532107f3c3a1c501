// The world run's scene: its board, the character on it and the stages, one after the other. What the server
// tells of the run is played by RunPacketController; the screen over the board listens to `events`.
#pragma once

#include "engine/draw.h"
#include "engine/reactive.h"
#include "modes/world_run/shared/run_events.h"

class BlockRun;
class CharacterRunCtrl;
class RunEventCtrl;
class WorldMapRunCtrl;
class camera_control;
struct MAP_LOGIC_INFO;
struct MAP_RUN_INFO;
struct MAP_SKIN_INFO;

class RunController : public engine::Component {
 public:
  static RunController* current();  // null outside of the run

  // Only in `Idle` may the player begin something.
  enum class EState {
    Idle,
    BlockPicking,     // a card asks where to
    CreatingCard,     // a drawn card is on its way
    ExecutingPacket,  // the answer to a card is played
    Clear,            // the mission has advanced; until the turn's end
    UseCard           // a played card leaves the hand
  };
  engine::Property<EState> eState;
  void ChangeState(EState state) { eState = state; }

  RunEvents events;
  RunHud hud;

  engine::Ref<WorldMapRunCtrl> _worldMapRunCtrl;
  engine::Ref<CharacterRunCtrl> _characterRunCtrl;  // none when the player's character is unknown
  engine::Ref<RunEventCtrl> _runEventCtrl;
  engine::Ref<camera_control> _cameraCtrl;
  engine::Ref<engine::Camera> MainCamera() const;  // the board's
  static engine::Ref<engine::Camera> UICamera();

  static void toLobby();  // closes whatever is open

  // --- stages
  engine::Routine NextStage();  // after the result of a cleared one
  static const MAP_LOGIC_INFO* MapLogicInfo();
  static const MAP_SKIN_INFO* MapSkinInfo();  // one of several, by lot

  // --- blocks
  engine::Ref<BlockRun> GetBlockRunByIndex(int32_t index) const;
  engine::Ref<BlockRun> GetCurrentBlockRun() const;  // during a move already where it ends
  static int32_t GetIndexByMoveCount(int32_t moveCount);

  // --- the character's way
  engine::Routine DirectionMoveForward(int32_t distance);
  engine::Routine DirectionMoveBackward(int32_t distance);  // as the server says it: below 0
  void Teleport(int32_t targetBlockIndex);
  engine::Routine AttachDestMarkToRegion(engine::Ref<BlockRun> block);
  engine::Routine DetachDestMarkFromRegion();
  void SetCharacterArrow();
  void RemoveCharacterArrow();
  bool isFlag = false;  // a flag flies to the mission's counter

  // --- touching the board
  static engine::Vec2 GetPosition();  // where a touch began in this frame, or 0, 0
  // Whether the touch is on a widget with one of these names.
  static bool IsTouchCancel(engine::Vec2 touchPos, std::initializer_list<std::string_view> gameObjectNames);
  std::vector<engine::Ref<BlockRun>> BlocksAt(engine::Vec2 touchPos) const;

  // --- what lies on the board
  void ShowBlockFocusEffect();
  void ShowBlockRewardItem();
  void HideBlockRewardItem();                           // it was taken: tells the player what it was
  void SetActiveMissionItemByHaveItems(bool isActive);  // what was collected
  void PlayHaveMissionItemAsync();                      // the same things come back
  engine::Routine PlayNoHaveMissionItemAsync();         // what is left to collect appears
  void PlayHalfHalf();
  engine::Routine ShowMissionNumberItemTwinkle();

  void created() override;
  void started() override;
  void update() override;

 private:
  using Step = const engine::Ref<BlockRun>& (BlockRun::*)() const;

  engine::Routine Initialize();
  bool Load();
  void LoadBackground(const MAP_RUN_INFO& map);
  void PlayMusic() const;
  void SetCamera();
  void InitializeRx();
  static void SaveMyRank();
  void BeginStage();
  engine::Routine FadeOut();
  engine::Routine FadeIn();

  engine::Ref<engine::Object> CreateCharacter();
  engine::Routine DirectionMove(int32_t distance, Step step);
  void PassRegion(const BlockRun& block);
  engine::Routine FlyFlag(engine::Ref<engine::Object> flag);

  engine::Ref<engine::Object> mapParentGo_, characterParentGo_, mapBGGo_, destMarkGo_, arrowGo_, coverGo_;
  bool isChangingStage_ = false, hasBegun_ = false;
  int32_t stepsLeft_ = 0;  // after the one that the character takes
};

// A piece on the board: a model in "render_object" that walks, looks the way it goes, idles and plays
// animations by name. Flat models have the clips "ingame_character_" + name, solid ones in "main_3d" plain
// names.
#pragma once

#include "engine/clip.h"
#include "engine/object.h"

class CharacterIdleAnimationSelector;

inline constexpr const char* pieceBody = "render_object";        // the model below a piece
inline constexpr const char* preparedBody = "render_object_ad";  // one that takes its place later

class ingame_character : public engine::Component {
 public:
  struct SlideState {  // on ice
    enum Type : int32_t { NONE, START, FINISH };
  };

  int64_t PlayerID = 0;       // 0: a creature of the map
  int32_t CurrentBlock = -1;  // follows the walk; the player's own block is where the walk ends
  int32_t NextBlock = -1;
  int32_t ColorIndex = -1;
  bool Bankrupt = false;
  bool Use3D = false;
  engine::Vec3 SrcScale{1, 1, 1};     // of a solid model, as it was made
  std::string LandMarkPrefab;         // the owner's own landmark; empty: the plain one
  bool UseDefaultCharPrefab = false;  // the common model stands in
  std::string ChangeIdleAnimation;    // of a solid model, in place of its idle clips
  SlideState::Type _slideState = SlideState::NONE;
  engine::Ref<engine::ClipPlayer> CharLadderRankEffectAni;

  void Initialize();  // after another model was put in
  const engine::Ref<engine::Object>& RenderObject() const { return renderObject_; }
  // Has a model that is shown.
  bool IsShown() const { return renderObject_ && renderObject_->activeInHierarchy(); }

  // Straight on to a point in `time` seconds, looking there; at once in less than a hundredth.
  void SetDestination(engine::Vec3 dst, float time);
  void Face(bool right);

  void ActiveIdleAni(bool on);
  void ActivePlayAni(bool on);                                     // off: PlayAni does nothing, and no idling
  engine::Routine PlayAni(std::string aniName, bool reserveIdle);  // idles again afterwards if `reserveIdle`
  // The same without EVENT_CHARACTER_ANIMATION_EVENT. A piece does not idle again when this is stopped early.
  engine::Routine PlayAniAsync(std::string aniName, bool reserveIdle);
  engine::Pending ForcePlayAni(std::string_view aniName);
  void PlayAniQueued(std::string_view aniName, engine::ClipPlayer::Queue mode);
  void PlayClip(std::string_view name);  // by a flat model's full name
  void PlayCharLadderRankEffectInTurn();

  // Blocks on which a buff of the player ends when the piece comes by.
  void AddRemoveCharBuffByPassBlockId(int32_t blockID);
  int32_t RemoveCharBuffByPassBlockId(int32_t blockID);  // the id, or -1 when it was not listed

  void ChangeCharacterResource();                             // to the prepared "render_object_ad"
  void ChangeInGameCharacterResource(engine::Object* model);  // to a copy; none: stays without one

  void created() override { Initialize(); }
  void update() override;

 private:
  engine::Routine UpdateIdleAni();
  const engine::Ref<engine::ClipPlayer>& player() const { return Use3D ? char3DAnimation_ : charAnimation_; }
  std::string clipName(std::string_view aniName) const;
  std::string nextIdle() const;
  void changed(std::string_view aniName);
  void dropModel();
  void idleAgain();

  engine::Ref<engine::Object> renderObject_;
  engine::Ref<engine::ClipPlayer> charAnimation_, char3DAnimation_;
  engine::Ref<CharacterIdleAnimationSelector> char3DIdleAniSelector_;
  engine::Vec3 destination_, dir_;
  float moveSpeed_ = 0;  // units a second; 0: stands
  bool activeIdleAni_ = false, activePlayAni_ = true;
  std::string currentAniName_;
  uint32_t plays_ = 0;  // only the latest one may bring the idling back
  std::vector<int32_t> removeCharBuffByPassBlockIdList_;
};

// Told by `PlayAni`, and when a solid model idles again; flat ones don't tell that. On the common broker.
struct EVENT_CHARACTER_ANIMATION_EVENT {
  std::string PrevAniName, CurrentAniName;
  engine::Ref<ingame_character> IngameCharacter;
};

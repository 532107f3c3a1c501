// A character's large portrait, with its faces and its blinking eyes.
#pragma once

#include "engine/object.h"
#include "widgets/texture.h"

class GUICharacterLargePrefab : public engine::Component {
 public:
  enum class FACE_TYPE {
    NORMAL = 1,
    WORRY,
    SHOCK,
    SMILE,
    IGNORE,
    SHAME,
    LIGHT,
    ANGER,
    SAD,
    SUSPICION,
    DESPAIR,
    SERIOUS,
    BAD
  };
  using Portrait = engine::Ref<GUICharacterLargePrefab>;

  // `Create` replaces the parent's children, `CreateAdd` keeps them. A character without a picture shows the
  // default one.
  static Portrait Create(int32_t id, engine::Object& parent, int depth, bool isLobbyData = false);
  static Portrait CreateAdd(int32_t id, engine::Object& parent, int depth, bool isLobbyData = false);

  int32_t _charID = -1;

  void Initialize(int depth, bool isLobbyData);  // a negative depth leaves the template's
  void SetDepth(int depth);
  int GetDepth() const { return texCharacter_ ? texCharacter_->depth() : 0; }
  int GetCharacterTextureDepth() const { return texCharacter_ ? texCharacter_->depth() : -1; }
  void SetAlpha(float alpha);
  void SetCover(bool on);
  void PlayAnimation();
  void StopAnimation();
  // For so many seconds; 0: the face stays. A face that is shown already stays as well, until NORMAL.
  void SetFace(FACE_TYPE type, float duration = 0);
  void SetBearing(bool isHappy);  // shows a happy or sad figure; a character without one shows a face
  void SetStoryMode() { showPart("story_parts", true); }
  void SetFaceStory(int32_t number);
  void SetFaceStory(std::string_view name);
  void enabled() override;

 private:
  void showPart(std::string_view path, bool on);
  void hideFaces();
  engine::Routine returnToNormal(float duration);
  static engine::Routine blink(engine::Ref<engine::Object> lid);

  engine::Ref<widget::Texture> texCharacter_;
  bool startsAgain_ = false;  // with its normal face, when it is shown again
};

// Small components that templates carry to look right: turning, mirrored, grown with their texts, in the
// player's language.
#pragma once

#include "engine/clip.h"
#include "widgets/label.h"

// Mirrors the characters of the scene: each FlipSprite shows its other picture.
struct FlipSpriteActivator : engine::Component {
  bool Flip_Active = false;
  void update() override;
  void fields(engine::FieldVisitor& f) override { f("Flip_Active", Flip_Active); }

 private:
  bool current_active_ = false;
};

// A frame that grows as much as its labels are larger than they were drawn for; it never shrinks.
struct ResizeByLabel : engine::Component {
  int _baseWidth = 100, _baseHight = 20;
  std::vector<engine::Ref<widget::Label>> _baseLabel;
  void started() override;
  void fields(engine::FieldVisitor& f) override;
};

struct Rotate : engine::Component {
  enum class TYPE { X, Y, Z };  // about its own axis X, or the world's Y or Z
  TYPE _type = TYPE::X;
  int _speed = 180;  // degrees a second
  void update() override;
  void fields(engine::FieldVisitor& f) override {
    f("_type", _type);
    f("_speed", _speed);
  }
};
constexpr const char* valueNames(Rotate::TYPE) { return "X Y Z"; }

// Plays all its clips, then the story goes on.
struct StorySceneAniPlayer : engine::Component {
  void enabled() override;
  void disabled() override;

 private:
  engine::Routine Co_Play();
};

// Takes the pictures of the player's language, where there are any.
struct LocalizeUI : engine::Component {
  void created() override;
};

// Shows the sprite of that name in the player's language: "title" is "title_jp" in Japanese.
struct SpriteLocalUI : engine::Component {
  std::string strName;
  void created() override;
  void fields(engine::FieldVisitor& f) override { f("strName", strName); }
};

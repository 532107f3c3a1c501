// Small components that templates carry: colours that stay, and pictures to choose from.
#pragma once

#include "widgets/image.h"

// Its widget keeps its colour when a HUD is dimmed.
struct ColorKeeper : engine::Component {};

struct ColorKeeperMaker : engine::Component {
  void MakeColorKeeper();  // on every widget below
};

// Lets clips of a parent fill the card sprites of the VIP presentation.
struct VIPLevelUpControl : engine::Component {
  std::array<float, 4> _FillAmount{1, 1, 1, 1};
  std::array<engine::Ref<widget::Image>, 4> _Card;
  std::function<void()> _OnEventLevelChangeCb;

  void OnLevelChange();  // an event of the clip
  void fields(engine::FieldVisitor& f) override;
  void lateUpdate() override;
};

// Another picture for a character that looks the other way.
struct FlipSprite : engine::Component {
  std::string flip_sprite;  // as SpriteRenderer names it
  void Flip(bool flip);
  void fields(engine::FieldVisitor& f) override { f("flip_sprite", flip_sprite); }

 private:
  std::string origin_sprite_;
};

// Pictures of a template by name; letter case does not matter.
struct MultipleSpriteContainer : engine::Component {
  std::vector<std::string> _sprites;                   // "atlas/name"
  std::string GetSprite(std::string_view name) const;  // empty when there is none
  void fields(engine::FieldVisitor& f) override { f("_sprites", _sprites); }
};

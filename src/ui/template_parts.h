// Small components that templates carry: what is shown of several things, colours that stay, pictures to
// choose from, values for the code.
#pragma once

#include "engine/sprite_renderer.h"
#include "widgets/image.h"

// Its widget keeps its colour when a HUD is dimmed.
struct ColorKeeper : engine::Component {};

struct ColorKeeperMaker : engine::Component {
  void MakeColorKeeper();  // on every widget at and below its object
};

// Shows one of several objects.
struct ComponentGroup : engine::Component {
  std::vector<engine::Ref<engine::Object>> _groups;
  void SetActiveOnly(int groupIndex);  // one out of range hides them all
  void fields(engine::FieldVisitor& f) override { f("_groups", _groups); }
};

// Named values of a template.
struct KeyValueData : engine::Component {
  struct KV {
    std::string key, value;
    void fields(engine::FieldVisitor& f) {
      f("key", key);
      f("value", value);
    }
  };
  std::vector<KV> _KV;

  void Set(std::string_view key, std::string_view value);  // removes all other values
  std::string Value(std::string_view key) const;
  int AsInt(std::string_view key) const;  // 0 for what is no number
  float AsFloat(std::string_view key) const;
  void fields(engine::FieldVisitor& f) override { f("_KV", _KV); }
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

// Shows one of its pictures on a renderer, by number or by name.
struct MultipleSpriteController : engine::Component {
  engine::Ref<engine::SpriteRenderer> sprite;
  std::vector<std::string> frames;  // "atlas/name"
  void SetSpriteByIndex(int index);
  void SetSpriteBySpriteName(std::string_view name);
  void fields(engine::FieldVisitor& f) override {
    f("sprite", sprite);
    f("frames", frames);
  }
};

// Who owns what on the board is seen by its colour: parts of templates that take it on, and the ways to give
// it to everything at and below an object, hidden parts included. Each player has a colour index from 0 to 3;
// matches of teams have colours of their own.
#pragma once

#include <array>

#include "engine/component.h"
#include "engine/object.h"
#include "engine/particles.h"

// On a sprite, a particle system or a widget that takes its owner's colour as its own.
struct ModifyColor : engine::Component {
  ModifyColor();
  std::vector<engine::Color> _colors, _colors_Team;  // by colour index, 0 to 3
  bool _isIgnoreDark = false;                        // as bright as ever where its block lies in the dark
  engine::Color color(int32_t colorIndex) const;     // as the room's match has them
  void fields(engine::FieldVisitor& f) override {
    f("_colors", _colors);
    f("_colors_Team", _colors_Team);
    f("_isIgnoreDark", _isIgnoreDark);
  }
};

// The same for parts of effects, whose sprites and particles are coloured when the effect is started.
struct CharmModifyColor : ModifyColor {};

// Gives the particle systems below it the colours that their CharmModifyColor says.
struct ChangeParticleStartColor : engine::Component {
  std::vector<engine::Ref<engine::ParticleSystem>> _particleSystem;  // empty: all
  void ApplyTeamColor(int32_t colorIndex);
  void fields(engine::FieldVisitor& f) override { f("_particleSystem", _particleSystem); }
};

// On a building that is drawn in every colour: shows one of them, or its ghost, or nothing.
struct BuildingColorSelector : engine::Component {
  std::vector<engine::Ref<engine::Object>> Individual, Team;
  engine::Ref<engine::Object> Ghost;

  void ApplyTeamColor(bool isTeam, int32_t colorIndex);
  void ShowGhost();
  void Clear();
  void fields(engine::FieldVisitor& f) override {
    f("Individual", Individual);
    f("Team", Team);
    f("Ghost", Ghost);
  }
};

// On a part of a solid model whose material takes four colours of its owner's.
struct Modify3DColor : engine::Component {
  struct ColorData {
    engine::Color _color_r, _color_g, _color_b, _color_a;
    void fields(engine::FieldVisitor& f) {
      f("_color_r", _color_r);
      f("_color_g", _color_g);
      f("_color_b", _color_b);
      f("_color_a", _color_a);
    }
  };
  std::vector<ColorData> _color_data, _color_data_team;  // by colour index
  void Apply(int32_t idx, bool is_team);
  void fields(engine::FieldVisitor& f) override {
    f("_color_data", _color_data);
    f("_color_data_team", _color_data_team);
  }
};

bool IsTeamMatch();  // by the room's kind of match

void ApplyTeamColor(const engine::Object& go, int32_t colorIndex, bool isDark = false);  // pictures
void ApplyTeamColorParticleStartColor(const engine::Object& go, int32_t colorIndex, bool isDark = false);
void ApplyTeamColor3D(const engine::Object& go, int32_t colorIndex);
void ApplyTeamColorForUI(const engine::Object& go, int32_t colorIndex);
void ApplyBuildingColor(const engine::Object& go, int32_t colorIndex);  // of every selector
void ApplyBuildingGhost(const engine::Object& go);
void ClearTeamColor(const engine::Object& go, bool isDark = false);
void ApplyObjectAlpha(const engine::Object& go, float alpha);
engine::Routine ApplyCharacterFadeOut(engine::Ref<engine::Object> go, float fadeTime);  // then it is hidden

namespace util {
// For a piece that is shown outside a match: the colours of single players, whatever the last room was.
void SetSDCharacterColor(const engine::Ref<engine::Object>& goSDCharacter, int32_t colorIndex);
}  // namespace util

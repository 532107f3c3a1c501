// Who owns what on the board is seen by its colour: parts of templates that take it on.
#pragma once

#include "engine/component.h"
#include "engine/object.h"

// On a sprite, a particle system or a widget that takes its owner's colour as its own.
struct ModifyColor : engine::Component {
  ModifyColor();
  std::vector<engine::Color> _colors, _colors_Team;  // by colour index, 0 to 3
  void fields(engine::FieldVisitor& f) override { f("_colors", _colors), f("_colors_Team", _colors_Team); }
};

// On a building that is drawn in every colour: shows one of them, or its ghost, or nothing.
struct BuildingColorSelector : engine::Component {
  std::vector<engine::Ref<engine::Object>> Individual, Team;
  engine::Ref<engine::Object> Ghost;

  void ApplyTeamColor(bool isTeam, int32_t colorIndex);
  void SetGhost(bool isGhost);
  void Clear();
  void fields(engine::FieldVisitor& f) override {
    f("Individual", Individual), f("Team", Team), f("Ghost", Ghost);
  }
};

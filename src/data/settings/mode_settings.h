// What designers tune about single maps and modes, and where animations can be skipped. Each is read with util::LoadSo.
#pragma once

#include "data/settings/settings_asset.h"
#include "engine/ease.h"

struct WorldRunSo : engine::Component {
  float ACTION_POINT_JUMP_POWER = 10;
  engine::Ease ACTION_POINT_JUMP_EASE = engine::Ease::inOutQuint;
  float DURATION_CARD_DISAPPEAR = 0.6f, DURATION_CARD_REMOVE = 2.1f;  // seconds
  int DESTMARK_DEPTH = -55;  // the destination mark's depth is lowered by this
  // How long the run waits for animations, in milliseconds.
  int DELAY_FOCUS_BLOCK = 200, DELAY_BLOCK_TORNADO = 500, DELAY_EFF_ROCK_BLOCK = 200;
  int DELAY_CARD_TELEPORT_SIDE_3 = 700, DELAY_CARD_FIND_BACK_NEAREST_HELP_BOCK = 200;

  void fields(engine::FieldVisitor& f) override;
};

// The keys of the texts that describe the good and the bad game block.
struct GameMapSo : engine::Component {
  std::string BT_GOOD_GAME_BLOCK_INFO_STRING_KEY, BT_BAD_GAME_BLOCK_INFO_STRING_KEY;

  void fields(engine::FieldVisitor& f) override;
};

// Where a long animation or film goes on when the player skips its beginning.
struct AnimationSkipSo : engine::Component {
  struct AnimationInfo {
    std::string AnimationName;  // of the clip, or of the film's file
    float SkipTime = 0;         // seconds
    void fields(engine::FieldVisitor& f) {
      f("AnimationName", AnimationName);
      f("SkipTime", SkipTime);
    }
  };
  std::vector<AnimationInfo> Animations;

  void fields(engine::FieldVisitor& f) override { f("Animations", Animations); }
  static const AnimationInfo* of(std::string_view name);  // none: it can't be skipped
};

// The titles of the tournaments' stages.
struct TournamentItemBanSo : engine::Component {
  struct Stage {
    int stage = 0;
    std::string title;
    void fields(engine::FieldVisitor& f) {
      f("stage", stage);
      f("title", title);
    }
  };
  std::vector<std::string> tournamentStages;  // by the stage's index
  std::vector<Stage> leagueTournamentStages, finalTournamentStages;

  void fields(engine::FieldVisitor& f) override;
};

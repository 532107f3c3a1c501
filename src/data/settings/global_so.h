// Settings of many screens and of the maps.
#pragma once

#include "data/settings/settings_asset.h"
#include "data/settings/theme_settings.h"
#include "engine/curve.h"

struct GlobalSo : engine::Component {
  // --- the match
  struct InGameSo {
    float Speed = 1;  // of the clips
    void fields(engine::FieldVisitor& f) { f("Speed", Speed); }
  } InGameSo;
  bool isPayTax_MAT_4TH = true;  // on the fourth map half of a tax goes to the bank, not into the money box
  float waitTimeSelectFourTarotByCauseID = 1.5f;
  std::vector<std::string> IgnoreChangeObjectDark;  // sprites of the board that are never darkened
  int CommonSkillCardFontSizeByMadnessFestival = 50;
  struct Masquerade {
    std::string MABT_INCREASE_BLOCK_BUFF_PATH = "Effect/Prefab/ingame/eff_roulette_tollup";
    void fields(engine::FieldVisitor& f) {
      f("MABT_INCREASE_BLOCK_BUFF_PATH", MABT_INCREASE_BLOCK_BUFF_PATH);
    }
  } Masquerade;
  struct CharacterPic {
    engine::Color Red{1, 0.3f, 0.25f}, Blue{0.25f, 0.55f, 1};
    void fields(engine::FieldVisitor& f) {
      f("Red", Red);
      f("Blue", Blue);
    }
  } CharacterPic;  // outlines of portraits
  FairyTaleSettings FairyTale;
  WeddingSettings Wedding;
  WesternSettings Western;

  // --- the screen's shape
  engine::Vec2 overAspect{4.1f, 3};
  std::vector<engine::Vec2> fixedPadResolutionList;
  bool IsOverAspect() const;  // as narrow as a tablet

  // --- kept for content that sets them; nothing reads them
  float adsTimeOut = 5;
  int GuildRaidSupportGridCellHeight = 190, GuildRaidEquipGridCellHeight = 163;

  // --- advertisements
  int dealyedPingPongByAds = 90;  // seconds that the game server waits for a ping while an advert runs

  // --- shimmering editions of cards and equipment
  float editionFrom = 0, editionTo = 1, editionTweenAlphaDuration = 2;
  engine::Curve editionTweenAlphaAnimationCurve{{{0, 0, 0, 1}, {1, 1, 1, 0}}};
  int editionGoodsGradeLimit = 4, editionSkillGradeLimit = 9;

  // --- lobby
  int MINI_GAME_RANKING_RANK_MIN = 0, MINI_GAME_RANKING_RANK_MAX = 0;  // ranks that earn something
  std::string missionPaymentToastAlert = "mission_payment_toast_alert";
  std::string ownDiceDustCount = "own_dice_dust";
  std::string FX_trsd_ability_get_normal = "FX_trsd_ability_get_normal";
  std::string FX_trsd_ability_get_rare = "FX_trsd_ability_get_rare";
  int scheduleLeagueTournament = 4;  // day of the week; Sunday is 0
  int eventBuff_skill_trsd_count = 33;
  int SkillCardToolTipMaxHeight = 400;
  int DefaultPetAdditionalCount = 2;
  PetSettings Pet;
  struct TutorialGameStartEffectSo {
    engine::Vec3 Position;
    void fields(engine::FieldVisitor& f) { f("Position", Position); }
  } TutorialGameStartEffectSo;
  int CHECK_LEVEL_SKILL_ALL_EQUIP = 6;  // up to this level a deck may have gaps
  struct SlotLevel {
    int slot = 0, limitLevel = 0;
    void fields(engine::FieldVisitor& f) {
      f("slot", slot);
      f("limitLevel", limitLevel);
    }
  };
  std::vector<SlotLevel> SkillPresetRestrictions;  // up to which level a deck is locked

  void fields(engine::FieldVisitor& f) override;
  void fieldsChanged() override;

 private:
  std::string curveText_;
};

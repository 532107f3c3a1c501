// The parts of GlobalSo that belong to single themes and features.
#pragma once

#include "engine/component.h"

struct FairyTaleSettings {
  struct Keys {
    int ID = 0;  // of an active ability
    std::string TitleKey, DescriptionKey;
    void fields(engine::FieldVisitor& f) {
      f("ID", ID);
      f("TitleKey", TitleKey);
      f("DescriptionKey", DescriptionKey);
    }
  };
  std::vector<Keys> ActiveAbilityStringKeys;

  void fields(engine::FieldVisitor& f) { f("ActiveAbilityStringKeys", ActiveAbilityStringKeys); }
};

struct PetSettings {
  std::string PetResultTablePath = "table", PetResultStatusPath = "table/stat";
  engine::Vec3 PetHouseDefaultScale{2, 2, 2};

  void fields(engine::FieldVisitor& f);
};

struct WeddingSettings {
  struct Layout {  // of a bouquet's tooltip
    engine::Vec3 ToolTipPos;
    void fields(engine::FieldVisitor& f) { f("ToolTipPos", ToolTipPos); }
  };
  struct Ability {
    int AbilityId = 0;
    std::string SpriteName;
    void fields(engine::FieldVisitor& f) {
      f("AbilityId", AbilityId);
      f("SpriteName", SpriteName);
    }
  };
  struct Bouquet {
    int BouquetType = 0;
    std::string SpriteName;
    void fields(engine::FieldVisitor& f) {
      f("BouquetType", BouquetType);
      f("SpriteName", SpriteName);
    }
  };
  Layout LeftOption, RightOption;
  std::vector<int> CheckToolTipBlocks;
  std::vector<Ability> SubAbilities;
  std::vector<Bouquet> BackgroundBouquetSpriteInfo, ObjectBouquetSpriteInfo;
  float FlowerShowerTime = 0;  // seconds
  engine::Vec3 BouquetPos;

  void fields(engine::FieldVisitor& f);
};

struct WesternSettings {
  struct Shot {
    engine::Vec3 Bounds{0, 0.1f, 0};
    float Duration = 0.3f;
    void fields(engine::FieldVisitor& f) {
      f("Bounds", Bounds);
      f("Duration", Duration);
    }
  };
  struct Shake {
    engine::Vec3 Strength{0.2f, 0.2f, 0.2f};
    int Vibrato = 10;
    float Randomness = 1, Duration = 0.4f;
    void fields(engine::FieldVisitor& f);
  };

  engine::Vec3 WeaponPos;
  bool IsAnimation = false;
  Shot ShotFx;
  Shake CountAttackFx;
  std::vector<engine::Color> HitColors;

  void fields(engine::FieldVisitor& f);
};

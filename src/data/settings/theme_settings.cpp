#include "data/settings/theme_settings.h"

void PetSettings::fields(engine::FieldVisitor& f) {
  f("PetResultTablePath", PetResultTablePath);
  f("PetResultStatusPath", PetResultStatusPath);
  f("PetHouseDefaultScale", PetHouseDefaultScale);
}

void WeddingSettings::fields(engine::FieldVisitor& f) {
  f("LeftOption", LeftOption);
  f("RightOption", RightOption);
  f("CheckToolTipBlocks", CheckToolTipBlocks);
  f("SubAbilities", SubAbilities);
  f("BackgroundBouquetSpriteInfo", BackgroundBouquetSpriteInfo);
  f("ObjectBouquetSpriteInfo", ObjectBouquetSpriteInfo);
  f("FlowerShowerTime", FlowerShowerTime);
  f("BouquetPos", BouquetPos);
}

void WesternSettings::Shake::fields(engine::FieldVisitor& f) {
  f("Strength", Strength);
  f("Vibrato", Vibrato);
  f("Randomness", Randomness);
  f("Duration", Duration);
}

void WesternSettings::fields(engine::FieldVisitor& f) {
  f("WeaponPos", WeaponPos);
  f("IsAnimation", IsAnimation);
  f("ShotFx", ShotFx);
  f("CountAttackFx", CountAttackFx);
  f("HitColors", HitColors);
}

#include "data/settings/theme_settings.h"

void PetSettings::fields(engine::FieldVisitor& f) {
  f("PetResultTablePath", PetResultTablePath), f("PetResultStatusPath", PetResultStatusPath);
  f("PetHouseDefaultScale", PetHouseDefaultScale);
}

void WeddingSettings::Layout::fields(engine::FieldVisitor& f) {
  f("ToolTipPos", ToolTipPos), f("BgPos", BgPos), f("FlowerPos", FlowerPos), f("DecoPos", DecoPos);
  f("TitlePos", TitlePos), f("DescriptionPos", DescriptionPos);
  f("BgPivot", BgPivot), f("BgFlip", BgFlip), f("FlowerFlip", FlowerFlip);
}

void WeddingSettings::BouquetColor::fields(engine::FieldVisitor& f) {
  f("PlayerColorIndex", PlayerColorIndex);
  f("BouquetSpriteName", BouquetSpriteName), f("CountSpriteName", CountSpriteName);
}

void WeddingSettings::fields(engine::FieldVisitor& f) {
  f("LeftOption", LeftOption), f("RightOption", RightOption);
  f("CheckToolTipBlocks", CheckToolTipBlocks), f("SubAbilities", SubAbilities);
  f("BackgroundBouquetSpriteInfo", BackgroundBouquetSpriteInfo);
  f("ObjectBouquetSpriteInfo", ObjectBouquetSpriteInfo);
  f("SoloOwnerColorInfos", SoloOwnerColorInfos), f("TeamOwnerColorInfos", TeamOwnerColorInfos);
  f("SoloBouquetColorInfos", SoloBouquetColorInfos), f("TeamBouquetColorInfos", TeamBouquetColorInfos);
  f("FlowerShowerTime", FlowerShowerTime), f("BouquetPos", BouquetPos);
}

void WesternSettings::Shake::fields(engine::FieldVisitor& f) {
  f("Strength", Strength), f("Vibrato", Vibrato), f("Randomness", Randomness), f("Duration", Duration);
}

void WesternSettings::fields(engine::FieldVisitor& f) {
  f("WeaponPos", WeaponPos), f("IsAnimation", IsAnimation);
  f("ShotFx", ShotFx), f("CountAttackFx", CountAttackFx), f("HitColors", HitColors);
}

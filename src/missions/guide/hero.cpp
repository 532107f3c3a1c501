#include "missions/guide/hero.h"

#include "app/game_global.h"
#include "data/records/rows_character.h"
#include "data/tables/data_manager.h"
#include "widgets/sprite.h"

void guide::showHero(engine::Object& place) {
  const auto* row = tables()._itemCharacterMap.find(global().EquipInfo.character.iteminfo_char_ID);
  const std::string portrait = row ? row->largeportraitName.str() : "portrait_fox";
  const std::string name = portrait.substr(portrait.find('_') + 1);
  const bool sharesAtlas = name == "fox" || name == "penguin";
  const std::string sheet = sharesAtlas ? "character/" : "piece_" + name + "/";
  for (const auto& [pose, picture] :
       {std::pair("idle", "idle"), {"happy", "happy"}, {"sad", "sad"}, {"walk", "walk_1"}})
    if (const auto part = place.find(pose)) part->get<widget::Sprite>()->set(sheet + name + "_" + picture);
}

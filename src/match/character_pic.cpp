/*
 * Fills a portrait in one pass from the player's equipment, record and country, and from the stage
 * for the side's colour. UpdateCharacterPic() finds the component on an object and hands over to
 * Initialize(), which needs both a known player and a stage. It can be called again for another
 * player, as it sets each part anew.
 */
#include "match/character_pic.h"

#include "data/records/define.h"
#include "data/records/match_history.h"
#include "data/records/rows_character.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_tip.h"
#include "data/settings/global_so.h"
#include "data/settings/settings_asset.h"
#include "data/tables/data_manager.h"
#include "items/characters/grade_widgets.h"
#include "items/player_display.h"
#include "match/board/board_sides.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/ingame_main.h"
#include "match/core/player.h"
#include "text/string_manager.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<ITEM_CharacterPic> registered{"ITEM_CharacterPic", "ITEM_CHARACTER_PIC"};

// A pin is worn in place of the flag.
std::string flagOrPinOf(const Player& player) {
  if (const auto* pin =
          tables().DecorationItems.find(player.EquippedDecoration(Define::DECO_TYPE::PIN_BUTTON)))
    return std::string(pin->IconPath());
  // A country without a flag gives an empty path, not the bare name of the flag folder.
  const auto path = tables().GetNationalFlagInfo(player.CountryCode()).resourcePath.view();
  return path.empty() ? "" : StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::NATIONAL_FLAG, path);
}

}  // namespace

// An unknown player or a missing stage is logged, and the picture then stays as it was.
void ITEM_CharacterPic::Initialize(const ingame_main& main, int64_t playerId) {
  const Player* player = main.GetPlayer(playerId);
  if (!player) return engine::logError("No portrait for the unknown player " + std::to_string(playerId));
  const auto stage = main.object().inChildren<MatchStage>(true);
  if (!stage) return engine::logError("No portrait in a match that is not shown");
  showPortrait(object(), *stage, *player);

  const USER_ITEM_CHARACTER& character = player->EquipInfo().character;
  gradeBox_->setName(gradeBoxSprite(character.grade));
  const USER_GAME_RECORD& record = player->GameRecordInfo();
  const std::string_view rankerFrame =
      util::RankerFrameName(record.rewardLadderRank, record.rewardLadderGrade);
  // Frames are matched by name, and those that differ are switched off, so none is left from an
  // earlier player.
  for (const auto& frame : rankerFrames_) frame->setActive(frame->name() == rankerFrame);
  flag_->setPath(flagOrPinOf(*player));

  const auto& colors = util::LoadSo<GlobalSo>().CharacterPic;
  // HideOutlineSprite() may have switched it off before.
  outline_->object().setActive(true);
  outline_->setColor(wearsRed(*stage, playerId) ? colors.Red : colors.Blue);
  bubble_->setActive(main.IsLocalPlayer(playerId));
  const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(character.iteminfo_char_ID);
  ITEM_Star::at(*grade_).Initialize(Define::ITEM_TYPE::ITEM_TYPE_CHARACTER, character.grade,
                                    row && row->plus_flag > 0, character.transcendId > 0);
}

// Null means that the object has no picture. If Initialize() gives up, the picture is returned all
// the same.
ITEM_CharacterPic* util::UpdateCharacterPic(engine::Object& targetGO, const ingame_main& main,
                                            int64_t playerId) {
  const auto picture = targetGO.get<ITEM_CharacterPic>();
  if (picture) picture->Initialize(main, playerId);
  return picture.get();
}

#include "match/character_pic.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_rank.h"
#include "data/settings/global_so.h"
#include "data/settings/settings_asset.h"
#include "data/tables/data_manager.h"
#include "items/characters/grade_widgets.h"
#include "match/board/match_stage.h"
#include "match/core/ingame_main.h"
#include "match/core/player.h"
#include "match/pieces/ingame_character.h"
#include "rules/fixed_groups.h"
#include "rules/play_type_helper.h"
#include "text/string_manager.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<ITEM_CharacterPic> registered{"ITEM_CharacterPic", "ITEM_CHARACTER_PIC"};

std::string_view rankerFrameOf(const USER_GAME_RECORD& record) {
  if (record.rewardLadderRank <= 0) return {};
  const auto& frames = DataManager::get()._rankerFrameEffect;
  const RANKER_FRAME_EFFECT* row = data::firstWhere(frames, [&](const auto& one) {
    return one.minRank <= record.rewardLadderRank && record.rewardLadderRank <= one.maxRank;
  });
  if (!row)
    row = data::firstWhere(frames, [&](const auto& one) { return one.grade == record.rewardLadderGrade; });
  return row ? row->frameName.view() : std::string_view();
}

std::string flagOf(const Player& player) {
  const DataManager& tables = DataManager::get();
  if (const auto* pin = tables.DecorationItems.find(player.EquippedDecoration(Define::DECO_TYPE::PIN_BUTTON)))
    return std::string(pin->IconPath());
  const auto path = tables.GetNationalFlagInfo(player.CountryCode()).resourcePath.view();
  return path.empty() ? "" : StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::NATIONAL_FLAG, path);
}

}  // namespace

void ITEM_CharacterPic::Initialize(ingame_main& main, int64_t playerId) {
  const Player* player = main.GetPlayer(playerId);
  if (!player) return engine::logError("No portrait for the unknown player " + std::to_string(playerId));
  const auto stage = main.object().inChildren<MatchStage>(true);
  const auto piece = stage ? stage->GetIngameCharacter(playerId) : nullptr;
  const int32_t color = piece ? std::clamp(piece->ColorIndex, 0, 3) : 0;
  const bool inTeams = PlayTypeHelper::IsPlayTypeTeam(GameGlobal::Instance().RoomInfo.playType);
  characterBGSprite->setName("ingame_frame_character_" +
                             std::string((inTeams ? util::TeamColorName : util::NormalColorName)[color]));

  const USER_ITEM_CHARACTER& character = player->EquipInfo().character;
  box_gradeSprite->setName(gradeBoxSprite(character.grade));
  const std::string_view rankerFrame = rankerFrameOf(player->GameRecordInfo());
  for (const auto& frame : rankerFrameGOs) frame->setActive(frame->name() == rankerFrame);
  if (const ITEM_CHARACTER* row = DataManager::get()._itemCharacterMap.find(character.iteminfo_char_ID))
    img_portraitTexture->setPath(StringManager::GetFullTextureName(
        Define::ITEM_TYPE::ITEM_TYPE_CHARACTER, row->portraitName.view(), row->itemInfoID));
  nationalFlagTexture->setPath(flagOf(*player));

  const auto& colors = util::LoadSo<GlobalSo>().CharacterPic;
  outlineSprite->object().setActive(true);
  outlineSprite->setColor(color < (inTeams ? 2 : 1) ? colors.Red : colors.Blue);
  SetDisableBubble(main.IsLocalPlayer(playerId));
  UpdateIconGrade(main, playerId);
}

void ITEM_CharacterPic::UpdateIconGrade(ingame_main& main, int64_t playerId) {
  const Player* player = main.GetPlayer(playerId);
  if (!player) return;
  const USER_ITEM_CHARACTER& character = player->EquipInfo().character;
  const ITEM_CHARACTER* row = DataManager::get()._itemCharacterMap.find(character.iteminfo_char_ID);
  ITEM_Star::at(*grade_).Initialize(Define::ITEM_TYPE::ITEM_TYPE_CHARACTER, character.grade,
                                    row && row->plus_flag > 0, character.transcendId > 0);
}

ITEM_CharacterPic* util::UpdateCharacterPic(engine::Object& targetGO, ingame_main& main, int64_t playerId) {
  const auto picture = targetGO.get<ITEM_CharacterPic>();
  if (picture) picture->Initialize(main, playerId);
  return picture.get();
}

/*
 * Fills in the part of a player's panel that tells who it is. Init stores the panel's index and
 * then sets name, colours, character, team and country in turn; the honours are set by separate
 * calls. The index matters later too, because the direction of the portrait and the effect of a
 * ranker depend on where the panel lies. ChangeHUDPortrait and ShowCountry can be called again
 * afterwards to replace only their own part.
 */
#include "match/hud/hud_identity.h"

#include "app/game_global.h"
#include "data/records/rank_rules.h"
#include "data/records/rows_character.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "items/characters/grade_widgets.h"
#include "items/player_display.h"
#include "match/board/hud_places.h"
#include "match/board/name_plate.h"
#include "match/core/player.h"
#include "match/pieces/piece_character.h"
#include "match/ranker_honours.h"
#include "match/team_colors.h"
#include "rules/play_type_helper.h"
#include "text/character_portrait.h"
#include "ui/template_class.h"

using engine::Color;

namespace {

const TemplateClass<HudIdentity> registered{"HudIdentity", "HUD_01"};

constexpr Color red{1, 0.31f, 0.31f}, blue{0.31f, 0.57f, 1}, green{0.59f, 0.82f, 0.25f},
    yellow{1, 0.8f, 0.2f}, pink{1, 0.545f, 0.67f}, skyBlue{0.45f, 0.83f, 1};

}  // namespace

Color HudIdentity::nickNameColor(int32_t colorIndex) {
  // In a team match neighbouring indices belong together: 0 and 1 are red and pink, 2 and 3 blue
  // and sky blue. Otherwise each index has a colour of its own.
  constexpr std::array single{red, blue, green, yellow}, team{red, pink, blue, skyBlue};
  // An index outside 0 to 3 takes the nearest colour, so at() cannot throw.
  return (IsTeamMatch() ? team : single).at(std::clamp(colorIndex, 0, 3));
}

void HudIdentity::Init(const Player& player, int32_t hudIndex, int32_t colorIndex, bool isMine) {
  // Stored before anything else, since showPortrait reads it to decide on mirroring.
  hudIndex_ = hudIndex;
  util::SetPlayerName(*nickName_, player.NickName());
  paint(colorIndex);
  showCharacter(player);
  showTeam(player);
  ShowCountry(player, player.CountryCode(), isMine);
}

void HudIdentity::paint(int32_t colorIndex) {
  // One colour name is the ending of several sprite names, so each of these sprites must exist for
  // every colour name that can occur.
  const std::string name = colorName(colorIndex);
  nickName_->setColor(nickNameColor(colorIndex));
  nameBg_->setName("ingame_frame_user_info_" + name);
  ownerMark_->setName("owner_" + name);
  moneyBg_->setName("ingame_frame_hud_moneyinfo_" + name);
  characterBg_->setName(portraitFrame(name));
  limitTimeSprite_->setName("ingame_hud_gauge_count_" + name);
}

// --- the character

void HudIdentity::showCharacter(const Player& player) {
  const USER_ITEM_CHARACTER& character = player.EquipInfo().character;
  const ITEM_CHARACTER* row = characterOrFirst(character.iteminfo_char_ID);
  // Without a row the panel keeps the character parts it had.
  if (!row) return;

  skinIcon_->setActive(player.IsEquipSkinCharacter());
  // The portrait is that of the character shown, which is asked for separately; the plus mark
  // below comes from the row of the equipped one.
  showPortrait(*shownCharacter(player));

  showGrade(character.grade, character.transcendId > 0);
  // Has to follow showGrade, because for one grade it replaces the icon that was switched on
  // there.
  showPlus(character.grade, row->plus_flag > 0);
  hiddenCardIcon_->setActive(character.hidden_card >= 1 && player.EquipInfo().enableHiddenCard);
  gradeBox_->setName(gradeBoxSprite(character.grade));
}

void HudIdentity::showPortrait(const ITEM_CHARACTER& row) {
  portrait_->setPath(portraitOf(row));
  // On the right of the screen, some portraits would look away from the board.
  const bool isMirrored = isPanelOnRight(hudIndex_) && tables().IsCharPortraitRevere(row.itemInfoID);
  // A width of -1 mirrors the picture; the 1 in the other case undoes an earlier mirroring when
  // the portrait changes.
  portrait_->object().setScale({isMirrored ? -1.0f : 1.0f, 1, 1});
}

void HudIdentity::showGrade(int32_t grade, bool isTranscended) {
  constexpr int64_t plainIcons = 12;  // the last one is for a "plus" character
  // The list counts from 0 and the icons' names from 1, so grade 1 gives index 2, which is
  // icon_grade_3, and grade 10 gives index 11, icon_grade_12. Widened before adding, so the
  // largest grade cannot overflow.
  const int64_t index = int64_t{grade} + 1;
  for (int64_t i = 0; i < std::ssize(gradeIcons_); ++i) {
    const auto& icon = gradeIcons_[i];
    // Every icon is set, not only the chosen one, so that the one of an earlier grade goes out. An
    // index of 12 or more, or below 0, shows none.
    icon->setActive(i == index && i < plainIcons);
    if (const auto plain = icon->find("icon_grade_1")) plain->setActive(!isTranscended);
    if (const auto transcended = icon->find("icon_grade_trsd")) transcended->setActive(isTranscended);
  }
}

void HudIdentity::showPlus(int32_t grade, bool isPlus) {
  // At firstSixStarGrade the plus is part of a special icon, so the separate mark stays hidden.
  plus_->object().setActive(isPlus && grade != firstSixStarGrade);
  if (!isPlus) return;
  // Only the high grades below firstSixStarGrade have their texture set here.
  if (Character::IsHighGrade(grade) && grade < firstSixStarGrade) plus_->setPath(plusTexture(grade));
  if (grade != firstSixStarGrade) return;
  // This is the icon showGrade has just switched on for this grade. It gives way to the last in
  // the list, which showGrade itself never shows.
  gradeIcons_[firstSixStarGrade + 1]->setActive(false);
  gradeIcons_[gradeIcons_.size() - 1]->setActive(true);
}

void HudIdentity::ChangeHUDPortrait(int32_t changeCharId, int32_t grade) {
  const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(changeCharId);
  // An unknown id leaves both portrait and grade as they were.
  if (!row) return;
  showPortrait(*row);
  // The new character is shown as not transcended, whatever the player's own is. The plus mark is
  // not touched.
  showGrade(grade, false);
}

// --- whom the player stands for

void HudIdentity::showTeam(const Player& player) {
  using Team = Define::TEAM_TYPE;
  int32_t team = player.TeamType;
  // In a war between nations the side comes from the group: 0 is red, any other blue.
  if (PlayTypeHelper::IsPlayNationalWarTeam(global().RoomInfo.playType))
    team = player.WarGroupId != 0 ? Team::TEAM_BLUE : Team::TEAM_RED;
  // Both tags are set each time, so a player of neither team shows none.
  redTeam_->setActive(team == Team::TEAM_RED);
  blueTeam_->setActive(team == Team::TEAM_BLUE);
}

// Who has left shows no flag.
void HudIdentity::ShowCountry(const Player& player, int32_t mcc, bool isMine) {
  // In the tutorial the others' flag and pin are both withheld, while one's own are shown.
  const bool isSecret = !isMine && global().isIngameTutorial;
  constexpr int32_t none = -1;
  // A player who has left loses the flag but keeps the pin, as only the first of the two values
  // depends on leaving.
  util::SetNationalFlagOrPinButton(
      {flagPlace_, flag_}, {pinPlace_, pin_}, isSecret || player.IsExitPlayer ? none : mcc,
      isSecret ? none : player.EquippedDecoration(Define::DECO_TYPE::PIN_BUTTON));
}

// --- honours

// Only the ladder's round that has just ended earns honours.
void HudIdentity::InitializeRankerFrame(const USER_GAME_RECORD& record) {
  // Cleared first, so a record without honours leaves no frame from before.
  for (const auto& frame : rankerFrames_) frame->setActive(false);
  if (isHonoured(record)) ShowRankerHonours(record.rewardLadderRank, record.rewardLadderGrade);
}

void HudIdentity::ShowRankerHonours(int32_t rank, int32_t grade) {
  // The effect depends on the rank alone; a rank that no row holds simply gets no effect.
  const auto* row = data::firstWhere(tables()._rankerIngameHudEffect,
                                     [rank](const auto& ranks) { return holdsRank(ranks, rank); });
  if (row) {
    const std::string name = (isPanelAtTop(hudIndex_) ? row->hudEffectNameUp : row->hudEffectNameDown).str();
    // The indices 0 and 2 are the first and third panel, and there the effect is turned by half a
    // circle.
    const auto effect = engine::assets::instantiate(name, rankerEffectPlace_.get());
    // The effects are made for the second and the fourth panel.
    if (effect && hudIndex_ % 2 == 0) effect->setAngles({0, 0, 180});
  }
  // Without a rank the frames stay as they are.
  if (rank < 1) return;
  const std::string_view earned = util::RankerFrameName(rank, grade);
  // At most the frame with the earned name lights up. If no frame has it, all go out.
  for (const auto& frame : rankerFrames_) frame->setActive(frame->name() == earned);
}

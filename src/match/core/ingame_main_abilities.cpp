// What a character's abilities come to in this match. The server reckons the same; this is for showing it.
#include "app/game_global.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "match/core/trial_stats.h"
#include "match/team_colors.h"
#include "rules/character_level.h"
#include "rules/mastery_rules.h"
#include "rules/play_type_helper.h"

namespace {

constexpr int32_t character = Define::ITEM_TYPE::ITEM_TYPE_CHARACTER;
constexpr TrialStat characterTrial{.ownUp = 5, .enemyDown = 6};

// Whether the bonus of a title or a guild's emblem counts for the ability.
template <class Bonus>
bool counts(const Bonus& bonus, int32_t abilityType) {
  constexpr auto everyAbility = Define::ABILITY_TYPE::ABILITY_ALL_CHAR_STAT;
  enum Condition : int32_t { always = 0, inGuildMatches = 1, inTeams = 3 };
  if (bonus.abilityType != abilityType && bonus.abilityType != everyAbility) return false;
  const int32_t playType = global().RoomInfo.playType;
  return bonus.abilityCondition == always ||
         (bonus.abilityCondition == inGuildMatches && PlayTypeHelper::IsGuildMatch(playType)) ||
         (bonus.abilityCondition == inTeams && IsTeamMatch());
}

int64_t ofCharacter(const Player& player, int32_t abilityType) {
  const USER_ITEM_CHARACTER& own = player.EquipInfo().character;
  const int32_t id = own.iteminfo_char_ID;
  const int64_t value =
      tables().GetCharacterAbilityValue(abilityType, own.grade, characterLevel(id, own.grade, own.exp), id);
  if (value < 1) return value == -1 ? 0 : value;
  const int64_t stacked = value * player.PlayInfo()._itemAdditionalValue._abilityStackRate;
  return value + static_cast<int64_t>(static_cast<double>(stacked) * 0.01) +
         tables().GetCharacterEventStatBuff(id, own.grade, global().RoomInfo.roomStartTime) +
         ExtensionDefine::GetCharacterAbility(player.EquipInfo().masteryCharacter);
}

int64_t ofTitleAndGuild(const Player& player, int32_t abilityType) {
  const USER_EQUIP_INFO& equip = player.EquipInfo();
  int64_t value = 0;
  if (const auto* title = equip.titleID > 0 ? tables().GetCharacterTitleInfo(equip.titleID) : nullptr)
    for (const TITLE_ABILILTY_INFO& bonus : title->titleAbilityInfo)
      if (counts(bonus, abilityType)) value += bonus.abilityValue;
  for (const int32_t id : equip.guildEmblemID) {
    const auto* emblem = id > 0 ? tables().GetGuildEmblemBuffInfo(equip.guildEmblemLevel, id) : nullptr;
    if (!emblem || !counts(*emblem, abilityType)) continue;
    value += emblem->abilityValue;
    break;
  }
  const int32_t skin = player.GuildInfo().guildSkinID;
  if (skin > 0 && PlayTypeHelper::IsGuildMatch(global().RoomInfo.playType))
    value += tables().GetGuildSkinAbilityValue(
        skin, Define::ABILITY_TYPE::ABILITY_GUILD_SKIN_INCREASE_ALL_CHAR_STAT);
  return value;
}

}  // namespace

int32_t ingame_main::GetCharAbilityValue(int64_t playerID, int32_t abilityType, bool checkAbilityBuff,
                                         bool checkResearchNote, bool checkImprint) const {
  const Player* player = GetPlayer(playerID);
  if (!player) return 0;
  int64_t value = ofCharacter(*player, abilityType);
  if (value >= 1) {  // bonuses raise only an ability that the character has
    if (checkAbilityBuff && player->AbilityBuffType == abilityType) value += player->AbilityBuffValue;
    value += ofTitleAndGuild(*player, abilityType);
    if (checkResearchNote)
      value += player->ResearchNoteInfo().GetAbilityNoteValue(
          character, player->EquipInfo().character.iteminfo_char_ID, abilityType);
    value += player->GetBoostDataValue(character) + trialBalance(*this, *player, characterTrial);
  }
  value += player->GetBoostDataOpenAbilityValue(character, abilityType);
  if (checkImprint) value += player->GetImprintValue(abilityType);
  constexpr int64_t most = 1000;
  return static_cast<int32_t>(value < 0 ? 1 : std::min(value, most));
}

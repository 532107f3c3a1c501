// What a player asks during a match. Where nothing else is said, a request goes to the match's server, whichever
// that is (match_server.h). None waits for anything: what follows comes back as messages.
#pragma once

#include <cstdint>
#include <string_view>

#include "net/game/wire.h"

namespace NetworkProcess {

// --- the course of a match
void Send_CG_LOADING_SUCCESS();
void Send_CG_READY_OK();
void Send_CG_THROW_DICE(float gaugeValue, bool isForce);
void Send_CG_FINISH_TURN();
void Send_CG_REMOVE_SKILLCARD(int32_t skillIdx);
void Send_CG_USE_SKILLCARD(int32_t skillIndex, int32_t skillID, int32_t targetBlockID, int64_t targetPlayerID,
                           bool isCharSkill, bool isSupportSkill);
void Send_CG_EMOTICON(int32_t emotionType);
// False when the text is too long, which the chat window then tells.
bool Send_CG_INGAME_CHAT(std::string_view chat, bool isSameTeam);
void Send_CG_AUTO_PLAY(int32_t gameCycle, bool on);
void Send_CG_APPLICATION_PAUSE(bool isPause);  // to the game server, past the queue
void Send_CG_BUYOUT(bool need, int32_t blockID);
void Send_CG_BETTING(int32_t bettingType, int32_t blockID);
void Send_CG_SELECT_PRISON_BREAK_WAY(bool byMoney);
void Send_CG_LOAN(bool useLoan, int32_t subCharEquipIndex);
void Send_CG_CONTINUE_INGAME();  // to the game server, again until it tells the match
void Send_CG_CHANGE_DICE(int32_t equipSlot);
void Send_CG_SELECT_SKILLCARD_LIST(int32_t skillIdx);
void Send_CG_OVER_LIMIT_BETTING(int32_t selectedIndex);
void Send_CG_USE_PET_LANG(int32_t petLangSlotIdx);
void Send_CG_MINI_BATTLE_SELECT(int32_t select);
void Send_CG_DRAW_SELECT_CARD(int32_t select);
void Send_CG_EXIT_PLAY(bool useRankShield, bool useMembership);
// After a lost match. Other requests wait until it is answered.
net::Sent Send_CG_USE_RANK_SHIELD_LADDER(bool useMembershipPoint);

// --- choices of blocks
void Send_CG_SELECT_BLOCK(int32_t blockID);
void Send_CG_SELECT_REGION(int32_t blockGroup);
void Send_CG_SELECT_TELEPORT_CITY(int32_t blockID);
void Send_CG_SELECT_CHARM_BLOCK(int32_t blockID);

// --- the themes of the maps
void Send_CG_SELECT_REFRESH_CHARM();
void Send_CG_SELECT_TAROT(int32_t tarotID, int32_t targetBlockID, int64_t targetPlayerID);
void Send_CG_SELECT_HIDDEN(int32_t hiddenIndex);
void Send_CG_SELECT_QUEST(int32_t hiddenIndex);
void Send_CG_USE_QUEST(int32_t questId, int32_t targetBlockId, int64_t targetPlayerId);
void Send_CG_SELECT_COLORFUL_BLOCK_ONOFF(int32_t selectOption);
void Send_CG_SELECT_COLORFUL_BLOCK(int32_t blockId);
void Send_CG_SELECT_PAPER(int32_t paperID, int32_t targetBlockID, int64_t targetPlayerID);
void Send_CG_SELECT_SUGAR_HIGH(int32_t selectSugarHigh);
void Send_CG_SELECT_AQUA_CRASH(int32_t selectIndex);
void Send_CG_SELECT_BLOCK_WHEN_START_TURN(int32_t blockID);
void Send_CG_REFRESH_MAP_4TH_BUFF();
void Send_CG_SELECT_FOUR_TAROT(int32_t tarotID, int32_t targetBlockID, int64_t targetPlayerID);
void Send_CG_GAME_MAP_USE_ITEM(int32_t targetBlockId, int64_t targetPlayerID);
void Send_CG_SELECT_MAGIC_CARD(int32_t magicIndex);
void Send_CG_USE_MAGICCARD(int32_t targetBlockId, int64_t targetPlayerId);
void Send_CG_USE_ICE(int32_t targetBlockId);
void Send_CG_USE_CIRCUS_TICKET(int32_t targetBlockId);
void Send_CG_USE_RPG_SCROLL(int32_t scrollId);
void Send_CG_SELECT_MAGIC_GIRL(int32_t index);
void Send_CG_PREDICTION_SCHOOL_CLUB(int32_t bettingType, int32_t blockID);
void Send_CG_USE_SCHOOL_BADGE(int64_t targetId, int32_t mactTypeId);
void Send_P_CG_UPDATE_POTION(int32_t mapAbilityId);
void Send_CG_SELECT_HACKING_RESULT(int32_t selectIndex);
void Send_CG_SELECT_CRACKING_DATA(int32_t selectIndex);
void Send_CG_USE_CRACKING_DATA();
void Send_CG_SELECT_MASQUERADE(int64_t targetPlayerId, int32_t conditionType, int32_t effectType);
void Send_CG_USE_SPECIAL_ABILITY_FAIRY_TALE(int32_t abilityId);
void Send_CG_USE_PHANTOM(int32_t abilityId, int32_t targetBlockId, int64_t targetPlayerId);
void Send_CG_USE_CLOCKWORK_ABILITY(int32_t abilityId, int32_t targetBlockId, int64_t targetPlayerId);
void Send_CG_SELECT_BT_YELLOW_DRAGON(int32_t selectType, int32_t selectGuardianType);
void Send_CG_USE_GUARDIAN_ABILITY(int32_t abilityId, int32_t targetBlockId, int64_t targetPlayerId);
void Send_CG_USE_WEDDING_GIFT(int32_t useAbilityId);
void Send_CG_USE_TOY_ABILITY(int32_t toySlot, int32_t targetBlockId, int64_t targetPlayerId);
void Send_CG_WESTERN_SPECIAL_BLOCK(int32_t blockType, int32_t id);
void Send_CG_STARWARS_INSTALL_WARP(int32_t blockId);
void Send_CG_STARWARS_OWNER_CITY(int32_t ownerBlockId);
void Send_CG_STARWARS_REMOTE_BETTING_BLOCK(int32_t bettingBlockId);
void Send_CG_CAMP_EAT_COOK(int32_t foodId, int32_t blockId, int64_t playerId);
void Send_CG_CAMP_SELECT_FIRE(int32_t power);
void Send_CG_CAMP_CHANGE_FOOD(int32_t foodId);
void Send_CG_DIVE_SKILL_WAVE_INFO();
void Send_CG_USE_REST_AREA_ITEM(int32_t itemType);

// --- watching
void Send_CG_DIRECT_OBSERVE_DATA_INFO();
// To the spectators' relay.
void DelaySend_CO_INGAME_CONTINUE_DATA();
void Send_CO_INGAME_DATA(int32_t seq);  // asks for what follows this message of the recording

}  // namespace NetworkProcess

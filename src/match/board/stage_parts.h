// Small things that many who show a match do with its templates. What is missing is skipped without a word.
#pragma once

#include <initializer_list>
#include <string>

#include "engine/object.h"
#include "engine/routine.h"

class MatchStage;
class ingame_character;
class Player;

// Parts anywhere below the root, by their names.
void writePart(const engine::Ref<engine::Object>& root, std::string_view part, const std::string& text);
void showPart(const engine::Ref<engine::Object>& root, std::string_view part, bool on);

// Plays a clip of the object, and the others after it.
void playClips(const engine::Ref<engine::Object>& object, std::string_view clip,
               std::initializer_list<std::string_view> then = {});
float lengthOf(const engine::Ref<engine::Object>& object, std::initializer_list<std::string_view> clips);

// The child of that name, made from its template when it is missing; none without a template.
engine::Ref<engine::Object> childFrom(engine::Object& parent, const std::string& name,
                                      const std::string& path);

engine::Ref<engine::Object> partOfBlock(const MatchStage& stage, int32_t blockId, std::string_view path);
// An effect that stays below the block's "block_ani" for the next time; made from `folder` + `name`.
engine::Ref<engine::Object> keptOnBlock(const MatchStage& stage, int32_t blockId, const std::string& name,
                                        std::string_view folder = "Effect/Prefab/skill/");

// Such an effect, from its start until it is over.
engine::Pending playOnBlock(const MatchStage& stage, int32_t blockId, const std::string& name,
                            std::string_view folder = "Effect/Prefab/ingame/");
// Leaves the trace of a black card on the block, if the player has such a card.
void PlayBlackCardFx(const MatchStage& stage, int64_t playerID, int32_t blockId);

// The end of the names of pictures that exist in each player's colour.
std::string colorNameOf(const MatchStage& stage, int64_t playerID);
// Fills "img_portrait" and "bg_character" below the holder with the player's colour and the face of their own
// character, whatever skin it wears.
void showPortrait(engine::Object& holder, const MatchStage& stage, const Player& player);
std::string nameInColor(const MatchStage& stage, int64_t playerID);  // for a label

// Swells the line on the player's panel that tells their buff, because the buff takes part in what happens.
void EnlargeBuffUI(const MatchStage& stage, int64_t playerID);

// Frames the player's panel for three seconds, because something is aimed at them.
engine::Pending lightUpPanel(MatchStage& stage, int64_t playerID);

// Plays a clip on any piece, also on one that is no player's. Over at once while the piece is not seen.
engine::Routine PlayCreatureAni(engine::Ref<ingame_character> ic, std::string aniName, bool reserveIdle);

// Tells the others what the player at this device is busy with; nothing twice in a row.
void SendOnceInTurn_CG_SHARED_STATUS(const MatchStage& stage, std::string_view status);

// Says `text` in the alert if the player's character has the ability, by which some blocks earn more.
void tellTollAbility(const MatchStage& stage, int64_t playerID, int32_t abilityType, std::string_view alert,
                     std::string_view text);
// For a name that another player's client has sent: only the templates of alerts may be made by such a name.
bool isAlertName(std::string_view name);

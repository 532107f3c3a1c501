/*
 * Helpers that find parts of templates by name and write, show, play or create them, so that
 * callers need no null checks of their own: a part, label or block that is not there ends the step
 * or gives null or an empty text. The block lookups build on each other: partOfBlock goes from a
 * block id to its region, keptOnBlock goes on to "block_ani" and lets childFrom reuse or make the
 * child, and playOnBlock runs that child as an effect. The rest serve a player's panel, portrait,
 * alerts or piece.
 */
#include "match/board/stage_parts.h"

#include "data/records/rows_character.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/missing_assets.h"
#include "match/board/hud_places.h"
#include "match/board/match_stage.h"
#include "match/board/name_plate.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/ingame_character.h"
#include "text/character_portrait.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

using engine::Object;
using engine::Ref;

void writePart(const Ref<Object>& root, std::string_view part, const std::string& text) {
  const auto found = root ? root->findDeep(part) : nullptr;
  if (const auto label = found ? found->get<widget::Label>() : nullptr) label->setText(text);
}

void showPart(const Ref<Object>& root, std::string_view part, bool on) {
  if (const auto found = root ? root->findDeep(part) : nullptr) found->setActive(on);
}

void playClips(const Ref<Object>& object, std::string_view clip,
               std::initializer_list<std::string_view> then) {
  // An object without a clip player is noted as a missing motion under the first clip's name; a
  // null object is passed over without a note.
  const auto player = object ? object->get<engine::ClipPlayer>() : nullptr;
  if (object && !player) engine::assets::noteMissingMotion(*object, clip);
  if (!player) return;
  player->play(clip);
  // One clip starts now; the others wait in the queue, in the order given.
  for (const std::string_view next : then) player->queue(next);
}

float lengthOf(const Ref<Object>& object, std::initializer_list<std::string_view> clips) {
  const auto player = object ? object->get<engine::ClipPlayer>() : nullptr;
  float sum = 0;
  // A clip the object lacks adds 0, so a null object or one without a clip player gives 0 in
  // total.
  for (const std::string_view clip : clips)
    if (const auto state = player ? player->state(clip) : nullptr) sum += state->length();
  return sum;
}

Ref<Object> childFrom(Object& parent, const std::string& name, const std::string& path) {
  if (const auto found = parent.find(name)) return found;
  const auto made = engine::assets::instantiate(path, &parent);
  // The template may carry another name. The lookup above must find this child next time, or each
  // call would add one more.
  if (made) made->setName(name);
  return made;
}

// The path is followed from the region down, as in "block_ani/DOLPHIN", and not searched at any
// depth as writePart does.
Ref<Object> partOfBlock(const MatchStage& stage, int32_t blockId, std::string_view path) {
  const auto region = stage.GetRegion(blockId);
  return region ? region->find(path) : nullptr;
}

Ref<Object> keptOnBlock(const MatchStage& stage, int32_t blockId, const std::string& name,
                        std::string_view folder) {
  const auto place = partOfBlock(stage, blockId, "block_ani");
  // The name serves twice, as the child's name and as the end of the template's path, so it must
  // match a template in the folder.
  return place ? childFrom(*place, name, std::string(folder) + name) : nullptr;
}

std::string colorNameOf(const MatchStage& stage, int64_t playerID) {
  return colorName(stage.GetColorIndex(playerID));
}

void showPortrait(Object& holder, const MatchStage& stage, const Player& player) {
  if (const auto frame = util::GetComponent<widget::Sprite>(holder, "bg_character"))
    frame->setName(portraitFrame(colorNameOf(stage, player.PlayerID())));
  // A character id that the table does not hold leads to the picture for unknown characters.
  const auto* character = tables()._itemCharacterMap.find(player.EquipInfo().character.iteminfo_char_ID);
  if (const auto portrait = util::GetComponent<widget::Texture>(holder, "img_portrait"))
    portrait->setPath(character ? portraitOf(*character) : std::string(unknownPortrait));
}

std::string nameInColor(const MatchStage& stage, int64_t playerID) {
  // The id may belong to nobody in the match, so the player is looked up before the coloured name
  // is built.
  return stage.main().GetPlayer(playerID) ? stage.GetPlayerNickNameWithTeamColor(playerID) : "";
}

void EnlargeBuffUI(const MatchStage& stage, int64_t playerID) {
  const auto hud = stage.GetHUD(playerID);
  const auto line = hud ? hud->find("skill_status_infomation") : nullptr;
  // While the line is switched off there is nothing to see swell, so no clip is started.
  if (!line || !line->active()) return;
  playClips(line, isPanelAtTop(stage.GetHUDIndex(playerID)) ? "ingame_ui_hud_skill_info_top"
                                                            : "ingame_ui_hud_skill_info_bottom");
}

engine::Pending lightUpPanel(MatchStage& stage, int64_t playerID) {
  const auto hud = stage.GetHUD(playerID);
  const auto light = hud ? hud->findDeep("eff_Target_hud") : nullptr;
  // Without a panel or its light the caller gets an empty Pending.
  return light ? stage.start(util::DelayDeactive(light, 3)) : engine::Pending();
}

engine::Pending playOnBlock(const MatchStage& stage, int32_t blockId, const std::string& name,
                            std::string_view folder) {
  const auto effect = keptOnBlock(stage, blockId, name, folder);
  // The effect is kept between uses and may still be on from the last one; switching it off first
  // lets it begin anew.
  if (effect) effect->setActive(false);
  return util::DelayDeactiveByEffectAlive(effect);
}

void PlayBlackCardFx(const MatchStage& stage, int64_t playerID, int32_t blockId) {
  const Player* player = stage.main().GetPlayer(playerID);
  // The Pending is dropped, because nothing here waits for the trace to end.
  if (player && player->HasBlackCardEffect()) playOnBlock(stage, blockId, "eff_blackcard_move");
}

// The piece and the clip's name are taken by value, since the coroutine may still need them after
// the caller's own variables are gone.
engine::Routine PlayCreatureAni(Ref<ingame_character> ic, std::string aniName, bool reserveIdle) {
  if (!ic || !ic->IsShown()) co_return;
  // This comparison has to come before the name is moved away in the call below.
  if (aniName == "in_turn") ic->PlayCharLadderRankEffectInTurn();
  co_await ic->start(ic->PlayAni(std::move(aniName), reserveIdle), "PlayAni");
}

void SendOnceInTurn_CG_SHARED_STATUS(const MatchStage& stage, std::string_view status) {
  const ingame_main& main = stage.main();
  // If the viewer is not a local player, alerts stays null and nothing is sent.
  const auto alerts = main.IsLocalPlayer(main.ViewerID()) ? stage.GetCharAlert(main.ViewerID()) : nullptr;
  if (alerts) alerts->SendOnceInTurn_CG_SHARED_STATUS(status);
}

// An ability value below 1 counts as not having the ability. The alert is shown first, and the
// object it returns takes the text.
void tellTollAbility(const MatchStage& stage, int64_t playerID, int32_t abilityType, std::string_view alert,
                     std::string_view text) {
  const ingame_main& main = stage.main();
  const auto alerts = stage.GetCharAlert(playerID);
  // The rules on this device know no abilities.
  if (alerts && main.server().isOnline() &&
      main.GetCharAbilityValue(playerID, abilityType, true, true, true) >= 1)
    writePart(alerts->OnShowItemAlert(alert), "text_02", strings().GetString(text));
}

// Each condition narrows the name: "INGAME_X_ALERT_2" fits the pattern, since "_ALERT" may stand
// anywhere, but it passes only if that template exists. Slashes and dots are refused, so a name
// cannot point to another folder than "Prefab/". The unsigned char matters, because std::isalnum
// is undefined for negative values.
bool isAlertName(std::string_view name) {
  return name.starts_with("INGAME_") && name.find("_ALERT") != name.npos &&
         std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_'; }) &&
         engine::assets::hasTemplate("Prefab/" + std::string(name));
}

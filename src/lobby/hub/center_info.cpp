/*
 * Shows the player's character, Vey and background in the lobby and answers taps on them.
 * Refresh() first makes sure that the worn character is one the player owns; if that can't be put
 * right it closes the connection and shows nothing, otherwise it fills in the three parts. A worn
 * background decides between two views: without one the figure stands in the usual scene, with one
 * an illustration takes its place. Created handlers cover the taps, and a separate late update
 * fits the figure to the screen's height.
 */
#include "lobby/hub/center_info.h"

#include "app/game_global.h"
#include "core/mlog.h"
#include "core/sound_manager.h"
#include "data/records/rows_character.h"
#include "data/records/rows_decoration.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/equipping.h"
#include "items/owned/inventory.h"
#include "lobby/hub/hub_rules.h"
#include "missions/betting/betting_rules.h"
#include "net/game/wire.h"
#include "rules/play_rules.h"
#include "rules/worn_decorations.h"
#include "session/disconnect.h"
#include "text/money_texts.h"
#include "ui/popup_types.h"
#include "ui/user_info_arg.h"
#include "widgets/root.h"

using Face = GUICharacterLargePrefab::FACE_TYPE;

namespace {

const engine::ComponentClass<GUILobbyCenterInfo> registered{"GUILobbyCenterInfo"};
const engine::ComponentClass<LobbyBackgroundEvent> backgroundEvent{
    "LobbyBackgroundEvent", {{"OnEventChangeBackground", &LobbyBackgroundEvent::OnEventChangeBackground}}};

// Null means that no background with a row in the tables is worn, and the callers then show the
// usual scene.
const DECORATION_ITEM_DATA* ownBackground() {
  return tables().DecorationItems.find(ownDecoration(Define::DECO_TYPE::BACKGROUND));
}

// The lobby is also shown without an account: after a match on this device alone, and during a login.
bool hasAccount() {
  return net::isConnected() && global().OwnerInfo.accountSeq > 0 && global()._lobbyPacketReceiveFinished;
}

// Whatever is wrong with the worn one would end each login here, so another one takes its place.
bool wearsOwnCharacter() {
  const USER_ITEM_CHARACTER& worn = global().EquipInfo.character;
  const auto& owned = inventory()._characterList;
  if (owned.contains(worn.seq)) return true;
  // With no characters at all there is nothing to change to. The result is true only if the tables
  // don't know the worn one either; if they do know it, Refresh() disconnects.
  if (owned.empty())
    return !tables()._itemCharacterMap.contains(worn.iteminfo_char_ID);  // the tables have lost it
  const int64_t other = owned.begin()->first;
  // The change is made here at once and then sent, so the refresh in progress already shows the
  // new character.
  inventory().EquipCharacter(other);
  NetworkProcess::Send_CG_EQUIP_USER_CHARACTER(other);
  return true;
}

// What the character says to a tap. The usual face goes with a greeting of its own.
std::string voiceOf(const ITEM_CHARACTER& character, Face face) {
  if (face == Face::NORMAL) return character.touchSoundName.str();
  const EMOTION_INFO* emotion = tables().GetCharacterEmotionInfo(character.itemInfoID, int32_t(face));
  return emotion ? emotion->soundName.str() : "";
}

void openOwnProfile() {
  PopupManager::ShowPopupEx({.popupType = PopupType::USER_INFO, .arg = UserInfoArg{global().account_Seq}});
}

}  // namespace

void GUILobbyCenterInfo::created() {
  hub::onTap(*goPivotCharacter_, [this] { OnButton_btn_character_img(); });
  hub::onTap(*goBtnRizOduv_, [this] { OnButton_btn_vey_mall(); });
  hub::onTap(*goBtnRizOduvFreeCharge_, opensPopup(PopupType::FREE_CHARGE));
  hub::onTap(*illustPivotObj_, openOwnProfile);
}

// The figure grows from its feet into the room that a higher screen has above it.
void GUILobbyCenterInfo::lateUpdate() {
  const auto root = object().inParents<widget::Root>();
  if (!root || root->activeHeight() == fittedHeight_) return;
  fittedHeight_ = root->activeHeight();
  // A height of 500 gives 1.0 and is raised to 1.15, 700 gives 1.4, and 900 gives 1.8 and is cut
  // to 1.6. The height is remembered above, so the scale is set only when it changes.
  const float size = std::clamp(float(fittedHeight_) / 500, 1.15F, 1.6F);
  stage_->setScale({size, size, 1});
}

bool GUILobbyCenterInfo::Refresh() {
  isPlayingCharacterSound_ = false;
  // The order matters, as wearsOwnCharacter() may equip another character and send that. Without
  // an account it must not run.
  if (hasAccount() && !wearsOwnCharacter()) {
    MLog::LogCritical("SetCharacter Failed. seq: " + std::to_string(global().EquipInfo.character.seq));
    NetworkProcess::DoDisconnect();
    NetworkProcess::ShowDisconnectPopup(-1, -1, true);
    return false;
  }
  showCharacter();
  showVey();
  showBackground();
  return true;
}

void GUILobbyCenterInfo::showCharacter() {
  const int32_t id = ownShownCharacter();
  // The portrait is made anew only for another character; otherwise a refresh keeps the present
  // one.
  if (!guiCharacterLargePrefab_ || guiCharacterLargePrefab_->_charID != id)
    guiCharacterLargePrefab_ = GUICharacterLargePrefab::Create(
        id, *goPivotCharacter_, goPivotCharacter_->get<widget::Widget>()->depth(), true);
  // The figure gives way to a worn background's illustration, and the check below then skips its
  // animation and face.
  goPivotCharacter_->setActive(ownBackground() == nullptr);
  if (guiCharacterLargePrefab_ && goPivotCharacter_->activeInHierarchy()) {
    guiCharacterLargePrefab_->PlayAnimation();
    guiCharacterLargePrefab_->SetFace(Face::NORMAL);
  }
}

void GUILobbyCenterInfo::showVey() {
  const std::string vey = MoneyTexts::GetStringFromMoney(global().WalletInfo.vey_value);
  lblVey_->setText(vey);
  const bool isLow = hub::needsFreeCharge();
  goBtnRizOduvFreeCharge_->setActive(isLow);
  hub::write(*goBtnRizOduvFreeCharge_, "num_label", vey);
  goBtnRizOduv_->setActive(!isLow);
  // Betting needs both enough Vey and a running season. When it can be offered, its button
  // replaces the link label.
  const bool canBet = !isLow && betting::seasonEnd();
  goBtnMissionBetting_->setActive(canBet);
  goMissionBettingFx_->setActive(canBet);
  goRizOduvLabel_->setActive(!canBet);
}

void GUILobbyCenterInfo::showBackground() {
  const DECORATION_ITEM_DATA* own = ownBackground();
  for (const auto* usual : {&defaultBgObj_, &fxBg_}) (*usual)->setActive(!own);
  for (engine::Object* decorated : {&bgRenderer_->object(), &*illustPivotObj_, &*fxBg2_})
    decorated->setActive(own);
  if (!own) {
    // Dropping both textures means the hidden objects don't hold on to the pictures of a
    // background that is no longer worn.
    illustTexture_->setTexture(nullptr);
    return bgRenderer_->setTexture(nullptr);
  }
  // The first path is the illustration, the second the scene behind it.
  illustTexture_->setPath(own->resourcePaths[0].str());
  bgRenderer_->setPath(own->resourcePaths[1].str());
}

void GUILobbyCenterInfo::OnButton_btn_character_img() {
  const int32_t id = global().EquipInfo.character.iteminfo_char_ID;
  const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(id);
  if (!row) {
    // Without an account a missing row is to be expected, so it is logged only when there is one.
    if (hasAccount()) engine::logError("Invalid iteminfo_char_ID: " + std::to_string(id));
    return;
  }
  // While the voice plays, a tap does nothing at all, not even open the profile.
  if (isPlayingCharacterSound_) return;

  const auto face = Face(util::GetRandomNum(int32_t(Face::NORMAL), int32_t(Face::BAD)));
  const std::string voice = voiceOf(*row, face);
  // This is how long the face lasts if there is no voice or no clip. In that case the waiting
  // routine isn't started either, so the next tap counts at once.
  float seconds = UIDefine::LobbyCharacterClickSoundWaitTime;
  if (!voice.empty()) {
    SoundManager::PlayEffect(voice);
    if (const engine::SoundPtr& clip = SoundManager::GetSound(false).GetCurrentAudioClip()) {
      seconds = clip->length();
      restart(CoWaitCharacterClickSound(seconds), "CoWaitCharacterClickSound");
    }
  }
  if (guiCharacterLargePrefab_) guiCharacterLargePrefab_->SetFace(face, seconds);
  openOwnProfile();
}

engine::Routine GUILobbyCenterInfo::CoWaitCharacterClickSound(float seconds) {
  isPlayingCharacterSound_ = true;
  co_await engine::seconds(seconds);
  isPlayingCharacterSound_ = false;
}

void GUILobbyCenterInfo::OnButton_btn_vey_mall() {
  // During a betting season the tap leads to the bets, with the season's end passed on; otherwise
  // it opens the mall.
  if (const auto end = betting::seasonEnd()) return OpenMissionBettingPopup(*end);
  hub::openVeyMall();
}

void GUILobbyCenterInfo::OpenMissionBettingPopup(int64_t endTime) {
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::MISSION_BETTING_POPUP, .arg = betting::slotsUntil(endTime)});
}

void LobbyBackgroundEvent::OnEventChangeBackground() {
  // The second picture is copied to the first before it is hidden, so the scene doesn't change
  // visibly when the second one goes.
  srCharacterBg1_->setTexture(srCharacterBg2_->texture());
  srCharacterBg2_->object().setActive(false);
}

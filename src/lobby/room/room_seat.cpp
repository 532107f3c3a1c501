#include "lobby/room/room_seat.h"

#include "app/game_global.h"
#include "core/mlog.h"
#include "data/records/rows_character.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/player_display.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "rules/worn_decorations.h"
#include "text/character_portrait.h"
#include "ui/template_class.h"
#include "widgets/label.h"
#include "widgets/texture.h"

namespace {

const TemplateClass<ITEM_room_user_list> registered{"ITEM_room_user_list", "ROOM_USER_LIST"};

const ITEM_CHARACTER* character(int32_t id) { return tables()._itemCharacterMap.find(id); }

const ITEM_CHARACTER* skinOf(const USER_EQUIP_INFO& equip) {
  const bool isShown = util::IsCharacterSkinMode(global().RoomInfo.playType);
  return isShown ? character(skinCharacter(equip.decoEquipInfo)) : nullptr;
}

}  // namespace

void ITEM_room_user_list::Initialize(std::function<void()> invite) {
  const bool isGuild = PlayTypeHelper::IsGuildMatch(global().currentGradeType);
  const bool invites = static_cast<bool>(invite);
  goFriendInvite_->setActive(invites && !isGuild);
  goGuildInvite_->setActive(invites && isGuild);
  button_->setActive(invites);
  waiting_->setActive(!invites);
  if (invites) items::onTap(*button_, *this, std::move(invite));
  goLock_->setActive(false);
  SetGameUser(nullptr, false);
}

void ITEM_room_user_list::SetLock() {
  items::hide(goInvite_, goInvited_);
  goLock_->setActive(true);
}

void ITEM_room_user_list::SetGameUser(const GameUser* user, bool isHost) {
  goInvite_->setActive(!user);
  goInvited_->setActive(user);
  goRoomManager_->setActive(isHost);
  lblName_->setText("");
  lblLevel_->setText("");
  lblGuildName_->setText("");
  texImg_->setPath("");
  goHiddenCardIcon_->setActive(false);
  if (!user || user->_equipInfo->character.iteminfo_char_ID == 0) return;
  SetUserEquipInfo(*user->_equipInfo);
  SetGameUser(*user->_userInfo);
}

void ITEM_room_user_list::SetGameUser(const USER_INFO& user) {
  util::showNameOf(*lblName_, user.accountSeq, user.nickName.view());
  lblLevel_->setText(std::to_string(tables().ExpToUserLevel(user.exp)));
  lblGuildName_->setText(util::guildNameOf(user));
}

void ITEM_room_user_list::SetUserEquipInfo(const USER_EQUIP_INFO& equip) {
  const int32_t id = equip.character.iteminfo_char_ID;
  const ITEM_CHARACTER *worn = character(id), *skin = skinOf(equip);
  if (!worn)
    return MLog::LogCritical("SetUserEquipInfo failed invalid iteminfo_char_ID: " + std::to_string(id));
  goHiddenCardIcon_->setActive(equip.character.hidden_card > 0);
  texImg_->setPath(largePortraitOf(skin ? *skin : *worn));
}

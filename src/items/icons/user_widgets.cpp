#include "items/icons/user_widgets.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/web_user.h"
#include "data/tables/data_manager.h"
#include "data/tables/vip_rules.h"
#include "engine/log.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "ui/popup_manager.h"
#include "ui/template_class.h"
#include "ui/user_info_arg.h"

namespace {
const TemplateClass<ITEM_UserPic> userPic{"ITEM_UserPic", "ITEM_USER_PIC"};
const TemplateClass<ITEM_VipCardSmall> vipCard{"ITEM_VipCardSmall", "ITEM_VIP_CARD_SMALL"};
const engine::ComponentClass<DisableLabelByUserStampType> byStamp{"DisableLabelByUserStampType"};
}  // namespace

void ITEM_UserPic::Initialize() {
  SetEmpty();
  ShowUserInfoPopupFlag(true);
}

void ITEM_UserPic::clearMarks() {
  _texFrame->setPath(""), _texNationalFlag->setPath(""), _texSex->setPath("");
  _goPinButton->setActive(false);
  for (const auto& frame : _goRankerFrame) frame->setActive(false);
}

void ITEM_UserPic::SetEmpty() {
  _texImg->setPath("Sprite/ingame_portrait/ingame_Img_user_00");
  clearMarks();
  ShowUserInfoPopupFlag(false);
}

void ITEM_UserPic::ShowUserInfoPopupFlag(bool flag) {
  items::setTouchable(*frame_, flag);
  if (flag) items::onTap(*frame_, *this, [this] { OnButton_btn_click(); });
}

void ITEM_UserPic::Refresh(int64_t userSeq, int32_t mcc, int32_t pin) {
  _userSeq = userSeq;
  if (userSeq == nobody) return _texImg->setPath(""), clearMarks();
  util::SetUserPicFromCache(picture(), userSeq);
  util::SetNationalFlagOrPinButton({_goNationalFlag, _texNationalFlag}, {_goPinButton, _texPinButton}, mcc,
                                   pin);
}

void ITEM_UserPic::Refresh(const UserInfo& userInfo) {
  _userSeq = userInfo._userkey64;
  util::SetUserPicFromCache(picture(), userInfo);
  util::SetNationalFlagOrPinButton({_goNationalFlag, _texNationalFlag}, {_goPinButton, _texPinButton},
                                   userInfo.mcc, userInfo.pin);
}

util::UserPicture ITEM_UserPic::picture() const {
  return {_texImg,
          _texSex,
          _texFrame,
          {_goRankerFrame[0], _goRankerFrame[1], _goRankerFrame[2], _goRankerFrame[3]}};
}

void ITEM_UserPic::Refresh(int32_t charID) {
  _userSeq = nobody;
  _goNationalFlag->setActive(false);
  const ITEM_CHARACTER* row = DataManager::get()._itemCharacterMap.find(charID);
  if (!row) return engine::logError("Invalid item info id: " + std::to_string(charID));
  _texImg->setPath(StringManager::GetFullTextureName(Define::ITEM_TYPE::ITEM_TYPE_CHARACTER,
                                                     row->portraitName.view(), row->itemInfoID));
}

void ITEM_UserPic::SetArrow(bool isLeft, int32_t sex) {
  const auto arrow = object().find("arrow");
  if (!arrow) return;
  const auto left = util::Find(*arrow, "left"), right = util::Find(*arrow, "right");
  if (!left || !right) return;
  left->setActive(!isLeft), right->setActive(isLeft);
  for (int32_t own = 0; const char* name : {"arrow_female", "arrow_male", "arrow"}) {  // by Define::SEX_TYPE
    if (const auto one = (isLeft ? right : left)->find(name)) one->setActive(own == sex);
    ++own;
  }
}

void ITEM_UserPic::OnButton_btn_click() {
  if (_cbClick) return _cbClick(_userSeq);
  if (_userSeq != nobody && GameGlobal::Instance().currentScene != GameGlobal::SCENE::SCENE_GAME)
    PopupManager::ShowPopupEx({.popupType = PopupType::USER_INFO, .arg = UserInfoArg{_userSeq}});
}

void ITEM_VipCardSmall::Initialize(int32_t grade) {
  const int32_t level = util::GetVipDispLevel(grade);
  items::hide(_goVipCard1, _goVipCard2, _goVipCard3, _goVipCard4);
  engine::Object& card = *(level < 5    ? _goVipCard1
                           : level < 8  ? _goVipCard2
                           : level < 10 ? _goVipCard3
                                        : _goVipCard4);
  card.setActive(true);
  if (const auto number = util::GetComponent<widget::Label>(card, "txt_num"))
    number->setText(std::to_string(level));
}

void DisableLabelByUserStampType::enabled() {
  if (const auto targetLabel = object().get<widget::Label>())
    targetLabel->setEnabled(
        std::ranges::count(userStampTypeList, GameGlobal::Instance().userStampInfo.type) == 0);
}

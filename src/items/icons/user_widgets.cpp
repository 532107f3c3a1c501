#include "items/icons/user_widgets.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/web_user.h"
#include "data/tables/data_manager.h"
#include "data/tables/vip_rules.h"
#include "engine/log.h"
#include "text/character_portrait.h"
#include "ui/find.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"
#include "ui/user_info_arg.h"

namespace {
const TemplateClass<ITEM_UserPic> userPic{"ITEM_UserPic", "ITEM_USER_PIC"};
const TemplateClass<ITEM_VipCardSmall> vipCard{"ITEM_VipCardSmall", "ITEM_VIP_CARD_SMALL"};
const engine::ComponentClass<DisableLabelByUserStampType> byStamp{"DisableLabelByUserStampType"};

// A picture that is no user's. What was still coming for the last user is not shown any more.
void showInstead(const engine::Ref<widget::Texture>& image, std::string_view path) {
  constexpr int64_t noAccount = 0;  // `nobody` is the own account's number before the login
  util::SetUserPicFromCache({image}, noAccount);
  image->setPath(path);
}
}  // namespace

ITEM_UserPic& ITEM_UserPic::at(engine::Object& place) {
  auto& picture = items::placed<ITEM_UserPic>(place, "Prefab/ITEM_USER_PIC");
  picture.Initialize();
  return picture;
}

void ITEM_UserPic::Initialize() {
  SetEmpty();
  ShowUserInfoPopupFlag(true);
}

void ITEM_UserPic::clearMarks() {
  texFrame_->setPath("");
  texNationalFlag_->setPath("");
  texSex_->setPath("");
  goPinButton_->setActive(false);
  for (const auto& frame : goRankerFrame_) frame->setActive(false);
}

void ITEM_UserPic::SetEmpty() {
  userSeq_ = nobody;
  showInstead(texImg_, unknownPortrait);
  clearMarks();
  ShowUserInfoPopupFlag(false);
}

void ITEM_UserPic::ShowUserInfoPopupFlag(bool flag) {
  items::setTouchable(*frame_, flag);
  if (flag) items::onTap(*frame_, *this, [this] { OnButton_btn_click(); });
}

void ITEM_UserPic::Refresh(int64_t userSeq, int32_t mcc, int32_t pin) {
  userSeq_ = userSeq;
  if (userSeq == nobody) {
    showInstead(texImg_, "");
    return clearMarks();
  }
  util::SetUserPicFromCache(picture(), userSeq);
  util::SetNationalFlagOrPinButton({goNationalFlag_, texNationalFlag_}, {goPinButton_, texPinButton_}, mcc,
                                   pin);
}

void ITEM_UserPic::Refresh(const UserInfo& userInfo) {
  userSeq_ = userInfo._userkey64;
  util::SetUserPicFromCache(picture(), userInfo);
  util::SetNationalFlagOrPinButton({goNationalFlag_, texNationalFlag_}, {goPinButton_, texPinButton_},
                                   userInfo.mcc, userInfo.pin);
}

util::UserPicture ITEM_UserPic::picture() const {
  return {texImg_,
          texSex_,
          texFrame_,
          {goRankerFrame_[0], goRankerFrame_[1], goRankerFrame_[2], goRankerFrame_[3]}};
}

void ITEM_UserPic::Refresh(int32_t charID) {
  userSeq_ = nobody;
  goNationalFlag_->setActive(false);
  const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(charID);
  if (!row) engine::logError("Invalid item info id: " + std::to_string(charID));
  showInstead(texImg_, row ? portraitOf(*row) : std::string(unknownPortrait));
}

void ITEM_UserPic::SetArrow(bool isOnTheRight, int32_t sex) {
  const auto arrow = object().find("arrow");
  if (!arrow) return;
  const auto left = util::Find(*arrow, "left"), right = util::Find(*arrow, "right");
  if (!left || !right) return;
  left->setActive(!isOnTheRight);
  right->setActive(isOnTheRight);
  for (int32_t own = 0; const char* name : {"arrow_female", "arrow_male", "arrow"}) {  // by Define::SEX_TYPE
    if (const auto one = (isOnTheRight ? right : left)->find(name)) one->setActive(own == sex);
    ++own;
  }
}

void ITEM_UserPic::OnButton_btn_click() {
  if (_cbClick) return _cbClick(userSeq_);
  if (userSeq_ != nobody && !global().isInMatch())
    PopupManager::ShowPopupEx({.popupType = PopupType::USER_INFO, .arg = UserInfoArg{userSeq_}});
}

void ITEM_VipCardSmall::Initialize(int32_t grade) {
  const int32_t level = util::GetVipDispLevel(grade);
  items::hide(goVipCard1_, goVipCard2_, goVipCard3_, goVipCard4_);
  const std::array cards{&goVipCard1_, &goVipCard2_, &goVipCard3_, &goVipCard4_};
  engine::Object& card = **cards[util::vipCardOf(level)];
  card.setActive(true);
  if (const auto number = util::GetComponent<widget::Label>(card, "txt_num"))
    number->setText(std::to_string(level));
}

void DisableLabelByUserStampType::enabled() {
  if (const auto targetLabel = object().get<widget::Label>())
    targetLabel->setEnabled(std::ranges::count(userStampTypeList, global().userStampInfo.type) == 0);
}

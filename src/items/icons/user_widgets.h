// A user's picture, the small VIP card, and a label that some users do not see.
#pragma once

#include "items/icons/item_parts.h"
#include "items/player_display.h"

// Template "Prefab/ITEM_USER_PIC".
class ITEM_UserPic : public engine::Component {
 public:
  static constexpr int64_t nobody = -1;
  std::function<void(int64_t userSeq)> _cbClick;  // in place of the user's profile

  static ITEM_UserPic& at(engine::Object& place);  // the picture in this place, of nobody yet

  void Initialize();
  void Refresh(int64_t userSeq, int32_t mcc, int32_t pin);
  void Refresh(const UserInfo& userInfo);
  void Refresh(int32_t charID);
  void SetEmpty();  // nobody, who can't be tapped; `Initialize` gives the taps back
  void ShowUserInfoPopupFlag(bool flag);
  void SetArrow(bool isOnTheRight, int32_t sex);  // for a picture on that side
  void SetNationalFlagOnOff(bool on) { goNationalFlag_->setActive(on); }
  void OnButton_btn_click();

 private:
  util::UserPicture picture() const;
  void clearMarks();

  Bound<widget::Texture> texImg_{this, "Texture"}, texSex_{this, "frame/sex"}, texFrame_{this, "frame/frame"};
  Bound<widget::Texture> texNationalFlag_{this, "national_flag/flag"};
  Bound<widget::Texture> texPinButton_{this, "pin_button/icon_pin_button"};
  items::Part goNationalFlag_{this, "national_flag"}, goPinButton_{this, "pin_button"}, frame_{this, "frame"};
  BoundList<engine::Object> goRankerFrame_{this, "frame/Ranker_frame/ranker_{1..4}"};
  int64_t userSeq_ = nobody;
};

// Template "Prefab/ITEM_VIP_CARD_SMALL".
class ITEM_VipCardSmall : public engine::Component {
 public:
  void Initialize(int32_t grade);

 private:
  items::Part goVipCard1_{this, "VIP1_4"}, goVipCard2_{this, "VIP5_7"}, goVipCard3_{this, "VIP8_9"},
      goVipCard4_{this, "VIP10_11"};
};

// For a label that some users do not see. None of our templates has it.
class DisableLabelByUserStampType : public engine::Component {
 public:
  std::vector<int32_t> userStampTypeList;  // of Define::USER_STAMP_TYPE

  void enabled() override;
  void fields(engine::FieldVisitor& f) override { f("userStampTypeList", userStampTypeList); }
};

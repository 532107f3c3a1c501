// The icon of any item, by its type and id:
//
//   ITEM_alltype_icon::at(*place).Initialize(reward);
//
// A tap opens the item's information.
#pragma once

#include "data/records/kinds.h"
#include "items/icons/item_parts.h"

class Goods;
struct ITEM_BASE;
struct ITEM_GOODS;
struct REWARD_ITEM_INFO;
struct USER_MAIL_ETC_INFO;
struct USER_MAIL_INFO;

class ITEM_alltype_icon : public engine::Component {
 public:
  struct Item {
    int32_t itemType = -1, itemInfoID = -1, grade = -1;
    int32_t transcendLevel = 0;  // for a dice: the number of its open sockets
    int64_t ownerId = -1;
    int32_t nameTagID = -1, enchantAbilityId = 0, imprintID = -1, imprintLevel = -1;
    int addDepth = 0;
    bool isMail = false;
    int32_t enterShopType = 0;  // a Define::ENTER_SHOP_TYPE
  };
  static ITEM_alltype_icon& at(engine::Object& place) {
    return items::placed<ITEM_alltype_icon>(place, "Prefab/ITEM_ALLTYPE_ICON");
  }

  bool UseClick = true;

  void Initialize(const Item& item);
  void Initialize(const REWARD_ITEM_INFO& rewardInfo, int addDepth = 0, bool isMail = false,
                  int32_t enterShopType = 0);
  void Initialize(const USER_MAIL_INFO& mail, int32_t enterShopType = 0);
  void Initialize(const USER_MAIL_ETC_INFO& mail, int32_t enterShopType = 0);
  void Initialize(const ITEM_BASE& rewardInfo);
  void Initialize(std::string_view resPath);  // a picture that is no item
  void SetCustomItemTexture(std::string_view texturePath);
  // Shows the first piece of the group.
  void SetGoodsGroup(int32_t itemInfoGroup, int32_t minGrade, int32_t maxGrade);
  void SetCountText(std::string_view countText, int addDepth = 0);
  void OnBtnView() { view_->setActive(true); }
  void OffBtnView() { view_->setActive(false); }
  void SetOnClick(std::function<void()> click);
  void Initialize_OnClick();
  int GetCharacterDepth() const;
  void OnButton_btn_click();

 private:
  void bind();
  void hideAll();
  void placeCount();
  bool showOwnIcon();  // false for an item that has only a picture
  void SetCharacter(int32_t itemInfoID, int32_t grade);
  void SetSkill(const Item& card);
  void SetDice();
  void SetGoods(const ITEM_GOODS& row, int32_t transcendLevel, int32_t nameTagID);
  void SetDecoration();
  void SetLandMark(bool isPiece);
  void SetStar(ItemKind itemType, int32_t star, std::string_view customStar, int32_t transcendLevel);

  using Part = items::Part;
  Bound<widget::Texture> texItem_{this, "item/img"};
  Bound<widget::Label> lblCount_{this, "item/count"};
  Part view_{this, "btn_view"}, frameObj_{this, "item/frame"}, skinIcon_{this, "icon_char_skin"};
  Part landmarkIcon_{this, "landmark"}, pieceFrame_{this, "landmark/piece_frame"},
      petLangIcon_{this, "petlang"};
  Bound<widget::Sprite> landmark_{this, "landmark/icon"}, petLanguage_{this, "petlang/icon"};
  Part character_{this, "character"}, skill_{this, "skillcard"}, dice_{this, "dice"}, goods_{this, "goods"},
      deco_{this, "deco"}, star_{this, "star"};
  Item item_;
  int textureDepth_ = 0, countAddDepth_ = 0;
  engine::Vec3 countPlace_;
  bool initialized_ = false;
};

// The picture of goods, with its stone and its watermark; below "goods_img" of an icon or a row.
class GoodsPicture {
 public:
  explicit GoodsPicture(engine::Component* owner)
      : item_{owner, "goods_img/item"},
        onStone_{owner, "goods_img/item_revolstone"},
        stone_{owner, "goods_img/revolstone"},
        waterMark_{owner, "goods_img/watermark"} {}
  void show(const Goods& goods) const;
  void show(std::string_view picture, std::string_view stone = {}, std::string_view waterMark = {}) const;

 private:
  Bound<widget::Texture> item_, onStone_;
  Bound<widget::Sprite> stone_, waterMark_;
};

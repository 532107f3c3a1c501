// A page that promotes one item: its large picture on a ground of its kind, its movie if it has one, and a
// way to its details.
#pragma once

#include "data/records/banners.h"
#include "data/records/kinds.h"
#include "items/icons/item_parts.h"
#include "ui/movies/ui_video_player.h"

class BANNER_PAGE_TEMPLATE_BASE : public engine::Component {
 public:
  struct BANNER_ICON_TYPE {
    enum Type : int32_t { CHARACTER, SKILLCARD, DICE, GOODS, MAX };
  };
  static int32_t GetIconIndex(ItemKind itemType);  // CHARACTER for what is none of them

  void ShowItemInfoPopup(ItemKind itemType, int32_t itemId) const;
  void StopCurrentMovie();
  void disabled() override { StopCurrentMovie(); }

 protected:
  struct IconInfo {
    items::Part group, place;  // `group` is shown for this kind of item only; the picture is put at `place`
    Bound<widget::Label> title;
  };
  static MovieUrlInfo movieOf(ItemKind itemType, int32_t itemId);

  virtual void InitComponent();
  void StartMovie(const MovieUrlInfo& urlInfo);
  // Makes the picture in the group of the item's kind. Null for a card without a template.
  virtual engine::Ref<engine::Object> CreateIcon(ItemKind itemType, int32_t id);
  int front() const { return bg_->depth() + 50; }  // the depth for things that lie over the picture
  IconInfo& icon(ItemKind itemType) { return iconInfoList_[GetIconIndex(itemType)]; }

  std::array<IconInfo, BANNER_ICON_TYPE::MAX> iconInfoList_{
      {{{this, "CHARACTER"},
        {this, "CHARACTER/pivotCharacter"},
        {this, "CHARACTER/label_Title", mayBeMissing}},
       {{this, "SKILLCARD"},
        {this, "SKILLCARD/pivotSkillcard"},
        {this, "SKILLCARD/label_Title", mayBeMissing}},
       {{this, "DICE"}, {this, "DICE/pivotDice/img"}, {this, "DICE/label_Title", mayBeMissing}},
       {{this, "GOODS"}, {this, "GOODS/pivotGoods/img"}, {this, "GOODS/label_Title", mayBeMissing}}}};
  items::Part loadingObj_{this, "Info_Area/loading"}, movieArea_{this, "Info_Area"};
  Bound<widget::Label> loadingText_{this, "Info_Area/loading/label_default"};
  Bound<widget::Texture> bg_{this, "img_bg"};
  engine::Ref<UIVideoPlayer> videoPlayer_;
  bool isMovieStart_ = false;

 private:
  engine::Ref<engine::Object> draw(ItemKind itemType, int32_t id, engine::Object& place) const;
  engine::Ref<engine::Object> drawCard(int32_t id, engine::Object& place) const;
};

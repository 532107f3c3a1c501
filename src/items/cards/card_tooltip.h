// The tooltip that lists a skill card's features, and the strip of icons that opens it.
#pragma once

#include "items/cards/card_features.h"
#include "items/imprint_info.h"
#include "ui/popup_base.h"
#include "widgets/grid.h"

class ITEM_POPUP_skillcard_popup_desc_tooltip : public engine::Component {
 public:
  void Initialize(const SkillFeatureText& feature, int32_t imprintID, int32_t imprintLevel);
  int32_t _toolTipType = 0;
  int Height = 0;

 private:
  void fillTitle(engine::Object& title, const SkillFeatureText& feature, int32_t imprintID,
                 int32_t imprintLevel);

  Bound<widget::Label> desc_{this, "lb_desc"};
  Bound<GoodsImprintInfo> imprint_{this, "title_imprint/info"};
};

// On which side of its card a tooltip opens.
struct TooltipSide {
  enum Type : int32_t { withMoreRoom = -1, left = 1, right };
};

class POPUP_skillcard_popup_desc_tooltip : public POPUP_Base {
 public:
  struct ARG : SkillCardFacts {
    engine::Ref<engine::Object> trOwner = {};
    bool isLock = false;  // a touch anywhere else closes it
  };
  struct ImprintToolTipArg {
    engine::Ref<engine::Object> trOwner;
    int32_t imprintID = 0, imprintLevel = 0;
  };

  void OnInitialized() override;
  void Refresh() { fill(describeFeatures(arg_)); }
  void OnClick_NextPage();
  void OnButton_btn_close();

 private:
  using Entry = engine::Ref<ITEM_POPUP_skillcard_popup_desc_tooltip>;
  void fill(const std::vector<SkillFeatureText>& features);
  void Update_Page();
  engine::Object& openSide(bool onTheLeft);

  Bound<widget::Table> table_{this, "Table"};
  items::Part goLeft_{this, "left_bg"}, goRight_{this, "right_bg"}, goLock_{this, "lock"};
  ARG arg_;
  std::vector<std::vector<Entry>> pageDic_;
  size_t pageIndex_ = 0;
  TooltipSide::Type positionToward_ = TooltipSide::withMoreRoom;
};

namespace util {

// None for a card without features. `imprintLevelControl` is what an effect adds to the imprint's level.
engine::Ref<engine::Object> ShowSkillDesc(engine::Object& owner, SkillCardFacts facts, bool isLock,
                                          int32_t imprintLevelControl = 0);

}  // namespace util

// Template "Prefab/SKILLCARD_ICON".
class ITEM_skillcard_icon : public engine::Component {
 public:
  bool IgnoreClick = false;

  void Initialize(engine::Object& owner, SkillCardFacts facts, const SKILL_TRANSFORM* skillTransform,
                  int32_t imprintLevelControl = 0);
  void ShowNormalInfo(bool isShowDesc) { showIcons(false, isShowDesc); }
  void ShowTransformInfo(bool isShowDesc) { showIcons(true, isShowDesc); }
  bool HasIcon() const { return !tblIcon_->children().empty(); }

  // All strips share one tooltip.
  static bool IsShow();
  static void HideDesc();
  void ShowDesc(bool isLock);
  void hideOwnDesc() const;  // hides the tooltip only if it belongs to this strip's card
  void OnButton_btn_click();

 private:
  void showIcons(bool transformed, bool isShowDesc);
  void showOptions(const ITEM_SKILLCARD& row);
  engine::Object& icon(std::string_view name) const;

  Bound<widget::Table> tblIcon_{this, "Table"};
  Bound<widget::Sprite> spIconOption_{this, "Table/ico_option/ico"},
      spIconInstall_{this, "Table/ico_object/ico"};
  Bound<widget::Label> lblIconTurn_{this, "Table/ico_turn/ico/lb_turn"},
      lblGoodsValue_{this, "Table/ico_goods/ico/lb_value"};
  Bound<widget::Widget> background_{this, "bg"};
  engine::Ref<engine::Object> owner_;
  SkillCardFacts facts_;
  const SKILL_TRANSFORM* skillTransform_ = nullptr;
  int32_t imprintLevelControl_ = 0;
};

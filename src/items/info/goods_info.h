// A piece of equipment in detail. It sends nothing: equipping is left to its opener and to the slot popup.
#pragma once

#include "items/info/info_parts.h"
#include "ui/popup_base.h"
#include "widgets/grid.h"
#include "widgets/scroll_view.h"

struct GoodsInfoArg {
  std::function<void()> _cbClick = {};  // called when "equip" or "take off" is tapped
  std::shared_ptr<Goods> _goods = {};
  bool _isUnEquip = false;  // the button says "take off"
  bool _isOnlyOkBtn = false;
  items::Notes listResearchNote = {};
  items::Mastery masteryData = {};
  bool _isHideBtn = false;
  bool _isShowChangeSceneBtn = false;
};

namespace items {
// What is told of the player's own piece, with the research and the mastery that strengthen it.
GoodsInfoArg ownGoodsInfo(const std::shared_ptr<Goods>& goods);
}  // namespace items

class POPUP_goods_popup_info : public PopupWith<GoodsInfoArg> {
 public:
  using PopupArg = GoodsInfoArg;
  static engine::Ref<POPUP_goods_popup_info> Show(PopupArg arg);

  void OnInitialized() override;
  void SetEdition(std::string_view nickName);  // of another player, whose edition it is

 private:
  void SetInfo();
  void showButtons(const Goods& goods);
  void showSections(const Goods& goods);
  void dropButtonRow();
  void OnButton_btn_equip();
  void OnButton_btn_unequip();
  void OnButton_btn_ok();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part okOnly_{this, "btn_1set"}, twoButtons_{this, "btn_2set"}, secondOk_{this, "btn_2set/btn_ok"},
      equip_{this, "btn_2set/btn_equip"}, unequip_{this, "btn_2set/btn_unequip"}, move_{this, "btn_move"},
      restrict_{this, "title_Bg/btn_restrict"}, icon_{this, "item_info/PI_ITEM"};
  Bound<widget::Widget> frame_{this, "Background"}, okButton_{this, "btn_1set/btn_ok"};
  Bound<widget::ScrollView> list_{this, "item_info/list"};
  Bound<widget::Table> sections_{this, "item_info/list/desc"}, info_{this, "item_info/list/desc/info"};
  Label name_{this, "title_Bg/label"}, description_{this, "item_info/list/desc/info/lb_info"},
      activeCount_{this, "item_info/list/desc/info/lb_num"},
      specialTitle_{this, "item_info/list/desc/special/head/label"};
  Label special_{this, "item_info/list/desc/special/lb_info"},
      research_{this, "item_info/list/desc/research/lb_info"},
      mastery_{this, "item_info/list/desc/mastery/lb_info"},
      ability_{this, "item_info/list/desc/ability/lb_info"};
  Part imprint_{this, "item_info/list/desc/imprint"};
};

// The left side of an imprint tab ("frames/imprint_bench"): the item, its material and assistance, the odds,
// and the buttons that set, raise, change or retrieve the imprint. The tab's panel derives from it.
#pragma once

#include "app/popup_type.h"
#include "collection/shared/imprint_shelf.h"
#include "collection/shared/price_button.h"
#include "rules/refusal.h"

class UIRootEx;

class ImprintBench {
 protected:
  struct Setup {
    const imprint::Kind& kind;
    PopupType::Type resultPopup, upgradeResultPopup, guidePopup;
    std::string_view question, chooseItem, noMaterials;  // keys of texts
  };
  ImprintBench(engine::Component* panel, const Setup& setup) : panel_(panel), setup_(setup) {}
  ~ImprintBench() = default;

  void clearBench();  // also connects the buttons, so a panel begins with it
  void putOnBench(int64_t seq, ImprintShelf& shelf);
  // Shows item and materials as they are now. A panel calls it when it is seen again: the draws, which hide it,
  // bring new materials.
  void followItem();
  bool holdsItem() const { return attempt_.target.has_value(); }

  // Shows the owned item at `place` and answers its imprint; nothing when the player does not own it any
  // more.
  virtual std::optional<imprint::Target> showItem(int64_t seq, engine::Object& place) = 0;
  virtual bool suitsItem(const imprint::Stack& /*material*/) const { return true; }
  virtual void giveUpItem() = 0;  // back to the list of items

 private:
  UIRootEx& root() const;
  void bind();
  void SetImprintMaterial(std::optional<imprint::Stack> material, int64_t count);
  void SetSubImprintMaterial(std::optional<imprint::Stack> assistance, int64_t count);
  void Refresh();
  void Refresh_Btn();
  const char* actionKey() const;
  std::string_view promptKey() const;
  void Refresh_SuccessProb();
  void Refresh_Info();
  void refreshSlots();
  void ShowMaterial();

  void OnClick_Material(const imprint::Stack& stack);
  void OnClick_EmptySub();
  void OnClick_RecoveryImprint();
  Refusal whyNotTry() const;
  engine::Routine makeAttempt();
  engine::Task<bool> askFirst();
  engine::Routine present(bool isEnhance);

  engine::Component* panel_;
  const Setup setup_;
  imprint::Attempt attempt_{setup_.kind};
  engine::Ref<ImprintShelf> shelf_;
  engine::RoutineHandle running_;
  bool usesPoints_ = false;

  using Part = items::Part;
  using Text = Bound<widget::Label>;
  Part item_{panel_, "slot/equip"}, itemIcon_{panel_, "slot/equip/PI_ICON"},
      close_{panel_, "slot/equip/btn_close"};
  Part imprintEffect_{panel_, "slot/eff_imprinting"}, enhanceEffect_{panel_, "slot/eff_enhance"};
  Part material_{panel_, "slot_material/equip"};
  Part assistanceArea_{panel_, "slot_sub_material"}, noAssistance_{panel_, "slot_sub_material/empty"},
      assistance_{panel_, "slot_sub_material/equip"};
  Bound<widget::Texture> materialIcon_{panel_, "slot_material/equip/icon"},
      assistanceIcon_{panel_, "slot_sub_material/equip/icon"};
  Text materialCount_{panel_, "slot_material/equip/Label"},
      assistanceCount_{panel_, "slot_sub_material/equip/Label"};
  Part odds_{panel_, "glow_bg"}, guide_{panel_, "btn_guide"};
  Text oddsTitle_{panel_, "glow_bg/titlelabel"}, oddsValue_{panel_, "glow_bg/lb_percent"},
      materialName_{panel_, "lb_material"}, prompt_{panel_, "lb_empty"};
  Bound<GoodsImprintInfo> goodsImprintInfo_{panel_, "imprint_info"};
  PriceButton main_{panel_, "btn_imprint"}, withdraw_{panel_, "btn_withdraw"};
};

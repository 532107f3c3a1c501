#include "collection/dice/equip_panel.h"

#include "app/all_mall.h"
#include "app/game_global.h"
#include "commerce/shared/draw_state.h"
#include "commerce/shared/mall_rules.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/dice_rows/small_dice.h"
#include "items/owned/book_rules.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<GUIDiceEquip> registered{"GUIDiceEquip", "DICE_UI_EQUIP"};

const USER_EQUIP_INFO& equipped() { return global().EquipInfo; }

bool isDustDrawOnSale() {
  return !allMall().GetMallInfoList(Define::MALL_TYPE::MALL_TYPE_GACHA, GACHA_MALL_INDEX_DICE_DUST).empty();
}

}  // namespace

void GUIDiceEquip::Refresh() {
  items::onTap(*goBtnMainDice_, *this, [this] { OnButton_btn_mainDice(); });
  items::onTap(*draw_, *this, [this] { OnButton_btn_gacha(); });
  ITEM_dice_small::at(*second_).Init(equipped().secondDice, true,
                                     [this](auto&&...) { OnButton_btn_hiddenDice(); });
  RefreshBanner();

  const USER_ITEM_DICE& worn = equipped().dice;
  const ITEM_DICE* kind = dice::kindOf(worn);
  goBtnMainDice_->setActive(kind);
  holes_->setActive(kind && ExtensionDefine::CanHole(*kind));
  noHoles_->setActive(!holes_->active());
  notice_->object().setActive(false);
  if (!kind) return engine::logError(text::format("There is no dice {0}", worn.iteminfo_dice_ID));
  textureDice_->setPath(items::pictureOf(*kind));
  lblDiceName_->setText(dice::nameOf(*kind));
  grade_.show(worn.enchant_value, &worn);
  if (holes_->active()) showHoles(worn, *kind);
}

void GUIDiceEquip::showHoles(const USER_ITEM_DICE& worn, const ITEM_DICE& kind) {
  const bool isGrown = ExtensionDefine::IsSatisfiedHoleGrade(worn, kind);
  notice_->object().setActive(!isGrown);
  notice_->setText(text::of("dice_hole_grade_notice", kind.holeGrade));
  auto& strip = ITEM_dice_hole::at(*holes_);
  strip.Initialize(&worn, &kind);
  strip.SetClickEvent([this, &strip, isGrown](ITEM_dice_hole_list& hole) {
    if (!isGrown || hole._eHoleState() == HOLE_STATE::EQUIPPED_DICE) return OnButton_btn_mainDice();
    strip.CloseTooltip();
    hole.SetActive_Tooltip(true);
  });
}

void GUIDiceEquip::RefreshBanner() {
  const ITEM_DICE* kind = tables()._itemDiceMap.find(util::GetFixedGachaDiceDustID());
  bannerOnOffGo_->setActive(kind && kind != tables().DefaultItemDice());
  if (!kind) return;
  bannerDiceTexture_->setPath(dice::dustPictureOf(*kind));
  bannerDiceTitleLabel_->setText(text::of("dice_banner_name", dice::nameOf(*kind)));
}

void GUIDiceEquip::OnButton_btn_mainDice() {
  if (const ITEM_DICE* kind = dice::kindOf(equipped().dice))
    PopupManager::ShowPopupEx({.popupType = PopupType::DICE_POPUP_INFO, .arg = dice::infoOf(*kind)});
}

void GUIDiceEquip::OnButton_btn_hiddenDice() {
  const ITEM_DICE* kind = equipped().secondDice.seq > 0 ? dice::kindOf(equipped().secondDice) : nullptr;
  if (!kind) return PopupManager::ShowToastID("s_Dice_guide_HiddenDice");
  DiceKindArg info = dice::infoOf(*kind);
  info.masteryEquipInfo.reset();  // mastery has no effect on the second dice
  PopupManager::ShowPopupEx({.popupType = PopupType::DICE_POPUP_INFO, .arg = std::move(info)});
}

void GUIDiceEquip::OnButton_btn_gacha() {
  if (!isDustDrawOnSale()) return util::tellNothingIsOnSale("s2345");
  PopupManager::ShowPopupEx({.popupType = PopupType::DICE_DUST_GACHA});
}

#include "items/info/goods_info.h"

#include "app/game_global.h"
#include "data/records/records.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/goods_rows/small_goods.h"
#include "items/imprint_info.h"
#include "items/info/goods_restrictions.h"
#include "items/owned/inventory.h"
#include "items/owned/mastery_manager.h"
#include "items/owned/research_holdings.h"
#include "rules/mastery_rules.h"
#include "text/display_names.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"

using Info = POPUP_goods_popup_info;

namespace {

const Popup<Info> registered{"POPUP_goods_popup_info"};

bool isWearable(const Goods& goods) { return goods._equipFlag() == Define::GOODS_EQUIP_FLAG::EQUIP; }

int64_t wornOfTheSameGroup(const Goods& goods) {
  const std::vector<int32_t> group = tables().GetGoodsEquipGroup(goods._type());
  return std::ranges::count_if(global().EquipInfo.goodsList.goodsList, [&](const auto& slot) {
    const auto worn = slot.seq > 0 ? inventory().GetGoods(slot.seq) : nullptr;
    return worn && std::ranges::count(group, worn->_type()) > 0;
  });
}

// A section without a text is left out.
void fillSection(widget::Label& body, const std::string& text) {
  body.setText(text);
  if (const auto section = body.object().parent()) section->setActive(!text.empty());
}

}  // namespace

GoodsInfoArg items::ownGoodsInfo(const std::shared_ptr<Goods>& goods) {
  return {._goods = goods,
          .listResearchNote = research::notesOf(*goods),
          .masteryData = masteries().GetUserMasteryEquipInfo(Define::MASTERY_TYPE::GOODS, goods->_type())};
}

engine::Ref<Info> Info::Show(PopupArg arg) {
  const auto made =
      PopupManager::ShowPopupEx({.popupType = PopupType::GOODS_POPUP_INFO, .arg = std::move(arg)});
  return made ? made->get<Info>() : nullptr;
}

void Info::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&Info::OnButton_btn_ok, "btn_1set/btn_ok");
  if (!arg()._goods) {
    engine::logError("The equipment's popup was given no equipment");
    return Close();
  }
  items::onTap(*secondOk_, *this, [this] { OnButton_btn_ok(); });
  items::onTap(*equip_, *this, [this] { OnButton_btn_equip(); });
  items::onTap(*unequip_, *this, [this] { OnButton_btn_unequip(); });
  items::onTap(*restrict_, *this,
               [this] { util::ShowGoodsEquipRestrictPopup(arg()._goods->_name(), arg()._goods->_type()); });
  items::onTap(*move_, *this, [] {
    DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                            UIDefine::DIRECT_MOVE_TYPE::GOODS_SCENE);
  });
  SetInfo();
}

void Info::SetInfo() {
  const Goods& goods = *arg()._goods;
  ITEM_goods_small_list::at(*icon_).OnInitialized(arg()._goods);
  name_->setText(goods._nameByEdition());
  if (goods.IsTrialFinished()) arg()._isOnlyOkBtn = true;
  description_->setText(goods.IsTrialFinished() ? text::of("goods_play_limit_end_desc") : goods._desc());
  activeCount_->setText(strings().GetGoodsActiveCount(goods._id(), goods._activeCount()));
  activeCount_->object().setActive((arg()._isHideBtn || isWearable(goods)) &&
                                   (!goods.IsTermLimitGoods() || goods.IsTermLimitTime()));
  showButtons(goods);
  showSections(goods);
  info_->reposition();
  sections_->reposition();
  list_->resetPosition();
}

void Info::showButtons(const Goods& goods) {
  const bool any = !arg()._isHideBtn, offersEquip = any && isWearable(goods) && !arg()._isOnlyOkBtn;
  twoButtons_->setActive(offersEquip);
  okOnly_->setActive(any && !offersEquip);
  equip_->setActive(!arg()._isUnEquip);
  unequip_->setActive(arg()._isUnEquip);
  move_->setActive(arg()._isShowChangeSceneBtn);
  if (!any) dropButtonRow();
}

// The frame ends above the buttons' place, and the popup moves until the frame is in its middle again.
void Info::dropButtonRow() {
  const int half = okButton_->height() / 2;
  const engine::Vec3 up{0, float(half), 0};
  frame_->setHeight(frame_->height() - 2 * half);
  frame_->object().setPosition(frame_->object().position() + up);
  object().setPosition(object().position() - frame_->object().position());
}

void Info::showSections(const Goods& goods) {
  const int32_t specialId = goods._transcendAbility();
  const auto* special = specialId >= 1 ? tables()._goodsTranscendAbilityMap.find(specialId) : nullptr;
  if (specialId >= 1 && !special) engine::logError(text::format("Equipment has no ability {0}", specialId));
  if (special) specialTitle_->setText(text::of(special->ability_Name.view()));
  fillSection(*special_, special ? strings().GetGoodsTranscendAbilityDesc(specialId) : "");
  fillSection(*research_, items::noteLines(arg().listResearchNote));

  const auto mastery =
      isWearable(goods) ? arg().masteryData.value_or(USER_MASTERY_EQUIP_INFO{}) : USER_MASTERY_EQUIP_INFO{};
  const double rate = ExtensionDefine::masteryPercent(mastery.increaseInfo);
  fillSection(*mastery_, rate > 0 ? text::of("active_prob_add_desc", rate) : "");
  const auto* ability =
      mastery.masteryAbilityId >= 1 ? tables().GetMasteryAbilityInfo(mastery.masteryAbilityId) : nullptr;
  fillSection(*ability_, ability ? text::of(ability->desc.view(), ability->abilityValue1) : "");

  imprint_->setActive(goods.IsImprint());
  if (goods.IsImprint())
    imprint_->inChildren<GoodsImprintInfo>(true)->Initialize(goods._userItemGoods.imprintID,
                                                             goods._userItemGoods.imprintLevel);
}

void Info::SetEdition(std::string_view nickName) {
  if (const auto& goods = arg()._goods; goods && goods->IsEdition() && !nickName.empty())
    name_->setText(util::editionName(nickName, goods->_name()));
}

void Info::OnButton_btn_ok() {
  if (!isOpen()) return;
  const auto action = _PopupInfo.okAction;
  Close();
  if (action) action();
}

void Info::OnButton_btn_unequip() {
  if (!isOpen()) return;
  const engine::Ref<Info> self = this;
  if (const auto click = arg()._cbClick; click && _PopupInfo.isWanted()) click();
  if (self) Close();
}

void Info::OnButton_btn_equip() {
  constexpr int tooMany = 2;  // the piece can take the place of one that excludes it, but not of two
  if (!isOpen()) return;
  const std::shared_ptr<Goods> goods = arg()._goods;
  if (wornOfTheSameGroup(*goods) >= tooMany) return PopupManager::ShowToastID("goods_equip_restrict_2more");
  const engine::Ref<Info> self = this;
  if (const auto click = arg()._cbClick; click && _PopupInfo.isWanted()) click();
  if (self) PopupManager::CloseAndShowPopupEx(&object(), {.popupType = PopupType::GOODS_EQUIP, .arg = goods});
}

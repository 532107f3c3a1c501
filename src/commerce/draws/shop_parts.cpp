#include "commerce/draws/shop_parts.h"

#include "app/privileges.h"
#include "app/web_data_manager.h"
#include "commerce/reveals/reveal_args.h"
#include "core/time_manager.h"
#include "data/records/rows_gacha.h"
#include "data/tables/data_manager.h"
#include "data/tables/vip_rules.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_types.h"
#include "ui/texture_manager.h"

namespace draws {

namespace {

using SelectState = Define::SELECT_GACHA_STATE;

const TemplateClass<ScrollButton> row{"GachaScrollButton", "GACHA_MALL_LIST"};
const TemplateClass<PurchaseButton> purchase{"GachaPurchaseButton", "draw_button"};
const TemplateClass<MileageBar> mileage{"GachaMileageBar", "draw_mileage"};
const TemplateClass<SelectGachaButton> select{"SelectGachaButton", "select_draw"};
const TemplateClass<Banner> banner{"GachaBanner", "draw_banner"};

const USER_SELECT_GACHA_INFO& selectDraw() { return drawState().userSelectGachaInfo; }
const VIP_INFO* ownVip() { return tables().ExpToVipInfo(privilegeInfo().vip_exp); }

std::vector<engine::Ref<engine::Object>> variantsOf(const engine::Object& parent, std::string_view prefix) {
  std::vector<engine::Ref<engine::Object>> found;
  while (const auto next = parent.find(std::string(prefix) + std::to_string(found.size() + 1)))
    found.push_back(next);
  return found;
}

}  // namespace

void showVipBadge(widget::Texture& badge, widget::Label& label, int32_t grade) {
  constexpr int32_t firstDarkBadge = 6;
  const int32_t level = util::GetVipDispLevel(grade);
  badge.setPath(IconTexts::GetTextureNameNewVip(level));
  label.setText(text::format("{1}{0}[-]", text::of("VIP_CN_String_38", level),
                             grade < firstDarkBadge ? "[000000]" : "[ffffff]"));
}

void hideVariants(engine::Object& parent, std::string_view prefix) {
  for (const auto& variant : variantsOf(parent, prefix)) variant->setActive(false);
}

void showVariant(engine::Object& parent, std::string_view prefix, std::string_view wanted) {
  std::string name = std::string(prefix).append(wanted);
  if (!parent.find(name)) name = std::string(prefix) + "1";
  for (const auto& variant : variantsOf(parent, prefix)) variant->setActive(variant->name() == name);
}

// --- a row

void ScrollButton::Show(const Group& group) {
  select_->setActive(group.isSelectGacha());
  goNew_->setActive(group.hasFreeDraw());
  if (group.isSelectGacha()) return RefreshSelectGachaButton();
  const GACHA_MALL_INFO& product = *group.preferring(Group::ONCE)->product;
  showVariant(object(), "btn_type_0", product.buttonType);
  object().inChildren<widget::Label>(false)->setText(text::of(product.scroll_index1));
  countDown(group.end());
}

void ScrollButton::RefreshSelectGachaButton() {
  hideVariants(object(), "btn_type_0");
  const SelectDraw draw;
  if (draw.row) {
    selectName_->setText(text::of(draw.row->btnString));
    selectInfo_->setText(draw.terms());
  }
  selectInfo_->object().setActive(!draw.isPaid);
  countDown(draw.isPaid ? paidSelectDrawEnd() : std::nullopt);
}

void ScrollButton::countDown(std::optional<int64_t> end) {
  date_->setActive(end.has_value());
  if (!end) return lblTime_.stop();
  lblTime_.until(*end,
                 [](int64_t left) { return text::of("Craft_Day_Time2", strings().TimeToStr(left, true)); });
}

// --- a purchase button

void PurchaseButton::SetButton(const std::optional<Offer>& offer, Group::Slot slot) {
  object().setActive(offer.has_value());
  if (!offer) return;
  const GACHA_MALL_INFO& product = *offer->product;
  const bool isFree = offer->IsVipFree(), isTicket = offer->ticketCount() > 0;

  lblPrice_->setText(
      isFree ? text::of("s2881", freeDrawsLeft(offer->entry.mallIndex))
             : StringManager::GetStringThousandMarking(isTicket ? offer->ticketCount() : offer->price()));
  texIcon_->object().setActive(!isTicket && !isFree);
  texIcon_->setPath(IconTexts::GetTextureNameFromItemType(product.priceItemType, 0));
  texTicket_->object().setActive(isTicket && !isFree);
  if (offer->ticketID() != -1)
    texTicket_->setPath(
        IconTexts::GetTextureNameFromItemType(Define::ITEM_TYPE::ITEM_TYPE_GACHA_TICEKT, offer->ticketID()));
  goNew_->setActive(isTicket || isFree);
  goBuyLimit_->setActive(!isTicket && offer->entry.buyLimit > 0);
  lblBuyLimit_->setText(text::format("{0}/{1}", offer->buyCount(), offer->entry.buyLimit));

  const bool showsVip = isFree || util::isForVips(product.vipGrade);
  texVIP_->object().setActive(showsVip);
  if (showsVip) showVipBadge(*texVIP_, *lblVIP_, isFree ? ownVip()->grade : product.vipGrade);

  const bool namesTicket =
      slot == Group::ONCE && isTicket && !isFree && !(offer->isCounted() && offer->buyCount() != 0);
  lblDescription_->setText(namesTicket ? text::of("btn_ticket_draw") : text::of(product.purchase_index));
}

// --- the mileage

void MileageBar::SetMileageInfo(const Group& group) {
  mileageRewardList_ = tables().GetGachaMileageList(group.mallIndex, group.group);
  MileageSteps& steps = mileageRewardList_;
  steps.resize(std::min(steps.size(), mileageRewardIcon_.size()));
  const USER_GACHA_MILEAGE_INFO* held = drawState().mileageOf(group.mallIndex, group.group);
  const int32_t points = held && !steps.empty() ? held->mileagePoint : 0;
  const int32_t full = steps.empty() ? 1 : std::max(steps.back()->need_mileage, 1);
  const std::optional<size_t> reached = reachedStep(steps, points);

  for (size_t step = 0; step < mileageRewardIcon_.size(); ++step) {
    engine::Object& mark = *mileageRewardIcon_[step];
    mark.find("on")->setActive(reached == step);
    mark.find("off")->setActive(reached != step);
    if (step >= steps.size()) continue;
    // The bar moves its thumb, so this finds the place of the step's mark.
    progressMileageBar_->setValue(float(steps[step]->need_mileage) / full);
    mark.setPosition({thumb_->position().x, 0, 0});
  }
  progressMileageBar_->setValue(float(points) / full);
  thumb_->setActive(points > 0);
  points_->setText(text::format("{0}/{1}", points, full));
  waiting_->setActive(reached.has_value());
  goMileageDisable_->setActive(steps.empty());
}

// --- the select draw

int32_t SelectGachaButton::bannerProduct() {
  return SelectDraw().isPaid ? Define::SELECT_GACHA_BACKGROUND_IMG_ID_PAID
                             : Define::SELECT_GACHA_BACKGROUND_IMG_ID_FREE;
}

PopupInfo SelectGachaButton::dealtSet(bool isDirectAllView) {
  CardDrawResultArg set{._isSelectGacha = true, ._isNotShuffle = true, ._isDirectAllView = isDirectAllView};
  for (const int32_t id : selectDraw().selectCardList)
    if (id > 0)
      set._LstSkillCard.push_back(
          SkillCard::Create(USER_ITEM_SKILL{.seq = -1, .iteminfo_skill_ID = id, .limittime = -1}));
  const auto& rare = selectDraw().selectCardRareList;
  if (std::ranges::max(rare) > 0) set._lstSkillRareState.assign(rare.begin(), rare.end());
  return {.popupType = PopupType::SKILLCARD_GACHA_RESULT_UI, .arg = std::move(set), .isLockBlack = false};
}

void SelectGachaButton::Initialize(UIRootEx& owner) {
  items::onTap(*goBtnGacha_, owner, [&owner] { owner.start(OnButton_btn_selectGacha(owner)); });
  items::onTap(*goBtnGuide_, owner, [&owner] { owner.open({.popupType = PopupType::SELECT_GACHA_GUIDE}); });
}

void SelectGachaButton::Refresh() {
  const SelectDraw draw;
  goVip_->setActive(draw.extra > 0);
  if (draw.extra > 0) {
    showVipBadge(*vipTexture_, *vipLabel_, ownVip()->grade);
    vipAddCountLabel_->setText(text::of("s_selectgacha_vipcount", draw.extra));
  }
  countLabel_->setText(draw.isOver
                           ? text::of("s_selectGacha_end")
                           : text::of("s_selectgacha_remain_count", draw.total - draw.made, draw.total));
  lblBtnLabel_->setText(text::of(draw.made == 0 ? "s_seletGacha_firstLabel" : "s_seletGacha_progLabel"));
  goBtnGacha_->setActive(!draw.isOver);
  goBtnComplete_->setActive(draw.isOver);
}

engine::Routine SelectGachaButton::OnButton_btn_selectGacha(engine::Ref<UIRootEx> owner) {
  if (selectDraw().selectGachaState == SelectState::END) {
    owner->open({.message = text::of("s_selectGacha_nobuy")});
  } else if (selectDraw().selectCardList[0] < 1) {
    if (co_await owner->confirm(text::of("s_selectGacha_check_first")))
      NetworkProcess::Send_CG_RUN_SELECT_GACHA();
  } else if (co_await owner->confirm(text::of("s_selectGacha_check_alreadyList"))) {
    drawState().isLastFreeSelectGacha = false;  // a refused draw of the last free set has left it on
    PopupManager::ShowPopupEx(dealtSet(true));
  }
}

// --- the banner

void Banner::SetBackground(int32_t mallIndex, int32_t productId) {
  const int32_t type = WebDataManager::GetImageType(Define::MALL_TYPE::MALL_TYPE_GACHA, mallIndex);
  const MISC_DISPLAY_IMAGE_INFO* image = WebDataManager::instance().GetDisplayImageInfo(type, productId);
  // Hides the whole object, because the picture of the previous draw may still be loading and would appear.
  object().setActive(image != nullptr);
  if (image) TextureManager::instance().SetMallImage(*image, texBackground_, goBackgroundDefault_);
}

}  // namespace draws

#include "items/cards/card_tooltip.h"

#include "core/game_state.h"
#include "data/records/define.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/settings/global_so.h"
#include "data/settings/settings_asset.h"
#include "data/tables/data_manager.h"
#include "items/cards/large_card.h"
#include "rules/skill_card_rules.h"
#include "text/display_names.h"
#include "text/text_of.h"
#include "ui/back_button.h"
#include "ui/find.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"
#include "widgets/make.h"
#include "widgets/measure.h"

using engine::Object;
using engine::Ref;

namespace {

const Popup<POPUP_skillcard_popup_desc_tooltip> tooltip{"POPUP_skillcard_popup_desc_tooltip"};
const TemplateClass<ITEM_POPUP_skillcard_popup_desc_tooltip> entry{"ITEM_POPUP_skillcard_popup_desc_tooltip",
                                                                   "SKILLCARD_POPUP_DESC_TOOLTIP_LIST"};
const TemplateClass<ITEM_skillcard_icon> strip{"ITEM_skillcard_icon", "SKILLCARD_ICON"};

// The names of the features, by SkillFeature: titles are "title_<name>", icons "ico_<name>".
constexpr std::array featureNames{"turn",  "hologram",     "illusion",  "option",   "black",   "infinity",
                                  "term",  "subscription", "transcend", "research", "imprint", "transform",
                                  "goods", "object",       "mastery",   "edition"};

struct OpenTooltip {
  Ref<Object> _goToolTip, owner;
};

bool leavesScreen(const Object& frame) {
  constexpr float screenWidth = Define::STANDARD_SCREEN::WIDTH;
  const widget::Bounds box = widget::worldBounds(frame);
  return widget::uiPosition(box.min, frame).x < 0 || widget::uiPosition(box.max, frame).x > screenWidth;
}

}  // namespace

void ITEM_POPUP_skillcard_popup_desc_tooltip::Initialize(const SkillFeatureText& feature, int32_t imprintID,
                                                         int32_t imprintLevel) {
  _toolTipType = feature.type;
  desc_->setText(feature.desc);
  desc_->object().setActive(feature.type != SkillFeature::IMPIRNT && feature.type != SkillFeature::EDITION);
  if (feature.type == SkillFeature::TRANSCEND) desc_->setAlignment(widget::Alignment::left);
  for (int32_t type = 0; type < std::ssize(featureNames); ++type) {
    const auto title = util::Find(object(), std::string("title_") + featureNames[type]);
    if (!title) continue;
    title->setActive(type == feature.type);
    if (type == feature.type) fillTitle(*title, feature, imprintID, imprintLevel);
  }
  Height = int(std::nearbyint(widget::bounds(object(), &object()).size().y));
}

void ITEM_POPUP_skillcard_popup_desc_tooltip::fillTitle(Object& title, const SkillFeatureText& feature,
                                                        int32_t imprintID, int32_t imprintLevel) {
  const auto label = util::GetComponent<widget::Label>(title, "label");
  const auto icon = util::GetComponent<widget::Sprite>(title, "ico");
  if (label && !feature.optionTitle.empty()) label->setText(feature.optionTitle);
  if (icon && !feature.optionIco.empty()) icon->setName(feature.optionIco);
  if (feature.type != SkillFeature::IMPIRNT || !label || imprintID < 1) return;
  label->setText(text::of("skill_tooltip_title_imprint", imprintLevel % GoodsImprintInfo::changedInMatch));
  imprint_->Initialize(imprintID, imprintLevel);
}

void POPUP_skillcard_popup_desc_tooltip::OnInitialized() {
  POPUP_Base::OnInitialized();
  const auto* imprint = std::any_cast<ImprintToolTipArg>(&_PopupInfo.arg);
  if (const auto* arg = std::any_cast<ARG>(&_PopupInfo.arg)) arg_ = *arg;
  if (imprint) {
    arg_.trOwner = imprint->trOwner;
    arg_.imprintID = imprint->imprintID;
    arg_.imprintLevel = imprint->imprintLevel;
  }
  if (const auto card = arg_.trOwner ? arg_.trOwner->get<ITEM_skillcard_large_list_new>() : nullptr) {
    positionToward_ = card->ShowToolTipToward();
    if (card->AdjustDescTooltipScale) table_->object().setScale({0.75f, 0.75f, 1});
  }
  goLock_->setActive(arg_.isLock);
  items::onTap(*goLock_, *this, [this] { OnButton_btn_close(); });
  for (const auto& side : {&*goLeft_, &*goRight_})
    if (const auto frame = util::Find(*side, "bg"))
      items::onTap(*frame, *this, [this] { OnClick_NextPage(); });
  if (!arg_.isIngame || arg_.isLock)  // in a match it closes with its card instead
    BackButtonController::AddComponentEvent(*this, [this] { OnButton_btn_close(); });
  if (imprint)
    fill({{SkillFeature::IMPIRNT}});
  else
    Refresh();
}

void POPUP_skillcard_popup_desc_tooltip::fill(const std::vector<SkillFeatureText>& features) {
  Object& table = table_->object();
  while (table.childCount() > 0) table.child(0).destroyNow();
  pageDic_.clear();
  pageIndex_ = 0;
  std::vector<Entry> entries;
  int height = 0;
  for (const SkillFeatureText& feature : features) {
    const auto made = widget::addTemplate(table, "Prefab/SKILLCARD_POPUP_DESC_TOOLTIP_LIST");
    if (!made) break;
    made->setLayer(table.layer(), true);
    widget::addDepth(*made, 20);
    auto& row = made->getOrAdd<ITEM_POPUP_skillcard_popup_desc_tooltip>();
    row.Initialize(feature, arg_.imprintID, arg_.imprintLevel);
    if (pageDic_.empty() || height + row.Height >= util::LoadSo<GlobalSo>().SkillCardToolTipMaxHeight) {
      pageDic_.emplace_back();
      height = 0;
    }
    height += row.Height;
    pageDic_.back().emplace_back(&row);
    entries.emplace_back(&row);
  }
  std::ranges::stable_sort(
      entries, {}, [](const Entry& one) { return util::GetSkillCardToolTipOrderedIndex(one->_toolTipType); });
  for (size_t i = 0; i < entries.size(); ++i) entries[i]->object().setSiblingIndex(i);
  // A card without features has nothing to tell, and an unseen popup would hold up the back key.
  if (entries.empty()) {
    items::hide(goLeft_, goRight_, goLock_);
    return OnButton_btn_close();
  }
  Update_Page();
}

void POPUP_skillcard_popup_desc_tooltip::Update_Page() {
  for (size_t page = 0; page < pageDic_.size(); ++page)
    for (const Entry& one : pageDic_[page]) one->object().setActive(page == pageIndex_);
  table_->reposition();

  const bool isFree = positionToward_ == TooltipSide::withMoreRoom;
  const bool left = isFree ? arg_.trOwner && items::hasMoreRoomOnTheLeft(*arg_.trOwner, 0.48f)
                           : positionToward_ == TooltipSide::left;
  const Object& side = openSide(left);
  // If there is no room on the side that the card asks for, the other one is used.
  if (!isFree && leavesScreen(side)) openSide(!left);
}

Object& POPUP_skillcard_popup_desc_tooltip::openSide(bool onTheLeft) {
  const bool isPaged = pageDic_.size() > 1;
  goLeft_->setActive(onTheLeft);
  goRight_->setActive(!onTheLeft);
  Object& side = *(onTheLeft ? goLeft_ : goRight_);
  items::fitTooltipFrame(side, table_->object(), isPaged ? 24 : 0);
  if (const auto frame = side.find("bg")) items::setTouchable(*frame, isPaged);
  if (const auto number = util::GetComponent<widget::Label>(side, "lb_page")) {
    number->object().setActive(isPaged);
    number->setText(text::format("\n{0}/{1}", pageIndex_ + 1, pageDic_.size()));
  }
  if (arg_.trOwner)
    items::placeTooltip(object(), table_->object(), *arg_.trOwner, onTheLeft,
                        arg_.isIngame ? engine::Vec2{25, 35} : engine::Vec2{20, 30});
  return side;
}

void POPUP_skillcard_popup_desc_tooltip::OnClick_NextPage() {
  if (pageDic_.empty()) return;
  pageIndex_ = (pageIndex_ + 1) % pageDic_.size();
  Update_Page();
}

void POPUP_skillcard_popup_desc_tooltip::OnButton_btn_close() {
  if (arg_.isIngame)
    object().destroy();
  else
    Close();
}

Ref<Object> util::ShowSkillDesc(Object& owner, SkillCardFacts facts, bool isLock,
                                int32_t imprintLevelControl) {
  facts.controlImprintLevel(imprintLevelControl);
  if (!facts.isRecorded) facts.limitTime = GetHologramLimitTime();
  if (describeFeatures(facts).empty()) return {};
  return PopupManager::ShowPopupEx(
      {.popupType = PopupType::SKILLCARD_DESC_TOOLTIP,
       .arg = POPUP_skillcard_popup_desc_tooltip::ARG{std::move(facts), owner, isLock},
       .isLock = false});
}

// --- the strip

void ITEM_skillcard_icon::Initialize(Object& owner, SkillCardFacts facts,
                                     const SKILL_TRANSFORM* skillTransform, int32_t imprintLevelControl) {
  owner_ = owner;
  facts_ = std::move(facts);
  skillTransform_ = skillTransform;
  imprintLevelControl_ = imprintLevelControl;
  items::onTap(background_->object(), *this, [this] { OnButton_btn_click(); });
  ShowNormalInfo(false);
}

Object& ITEM_skillcard_icon::icon(std::string_view name) const {
  const auto found = util::Find(tblIcon_->object(), name);
  return found ? *found : RUVBindingManager::Default<Object>();
}

void ITEM_skillcard_icon::showOptions(const ITEM_SKILLCARD& row) {
  for (const SKILL_OPTION& option : row.listOption) {
    const bool isPlain = option.buffType < 1;
    const auto* info = tables()._skillCardOptionInfoMap.find(isPlain ? row.listOption[0].id : option.id);
    if (!info) continue;
    icon(isPlain ? "ico_option" : "ico_object").setActive(true);
    (isPlain ? spIconOption_ : spIconInstall_)->setName(info->icon.view());
  }
}

// The icons need no sorting: the template has them in the order of the tooltip's entries.
void ITEM_skillcard_icon::showIcons(bool transformed, bool isShowDesc) {
  facts_.isTransform = transformed;
  for (size_t i = 0; i < tblIcon_->object().childCount(); ++i) tblIcon_->object().child(i).setActive(false);
  const ITEM_SKILLCARD* row = tables()._itemSkillCardMap.find(facts_.skillcardID);
  if (!row) return object().setActive(false);

  const bool live = !facts_.hasTermEnded();
  if (live || !transformed) showOptions(*row);
  icon("ico_term").setActive(isTermCard(*row) && (live || transformed));
  icon("ico_mastery").setActive(facts_.mastery && facts_.mastery->IsValid);
  icon("ico_subscription").setActive(isSubscriptionCard(*row));
  if (live) {
    icon("ico_transform").setActive(skillTransform_ != nullptr);
    icon("ico_illusion").setActive(*row->illusionTime > 0);
    icon("ico_hologram").setActive(tables().GetSkillHologram(row->id, facts_.limitTime));
    icon("ico_research").setActive(!facts_.listAbility.empty());
  }
  if (live && (!transformed || skillTransform_)) {
    if (const auto turns =
            turnsOf(transformed ? *skillTransform_->useRestrictionListTransform : *row->useRestrictionList)) {
      icon("ico_turn").setActive(true);
      lblIconTurn_->setText(std::to_string(*turns + facts_.sutTurnCountAbility));
    }
    if (const auto buff = goodsDecreaseOf(
            *row, transformed ? *skillTransform_->scriptListTransform : *row->scriptListWhenUseSkill)) {
      icon("ico_goods").setActive(true);
      lblGoodsValue_->setText(text::format("{0}%", buff->percent));
    }
  }
  object().setActive(HasIcon());
  tblIcon_->reposition();
  if (HasIcon()) background_->setHeight(int(widget::bounds(tblIcon_->object(), &object()).size().y) + 8);
  if (isShowDesc) ShowDesc(false);
}

bool ITEM_skillcard_icon::IsShow() {
  const Ref<Object>& open = gameState<OpenTooltip>()._goToolTip;
  const auto popup = open ? open->get<POPUP_Base>() : nullptr;
  return popup && popup->isOpen();
}

void ITEM_skillcard_icon::HideDesc() {
  if (IsShow()) PopupManager::ClosePopupExImmediately(gameState<OpenTooltip>()._goToolTip.get());
  gameState<OpenTooltip>() = {};
}

void ITEM_skillcard_icon::hideOwnDesc() const {
  if (owner_ && gameState<OpenTooltip>().owner.get() == owner_.get()) HideDesc();
}

void ITEM_skillcard_icon::ShowDesc(bool isLock) {
  HideDesc();
  if (!owner_) return;
  SkillCardFacts told = facts_;
  told.sutTurnCountAbility = 0;  // only the icon counts the turns that an ability adds
  gameState<OpenTooltip>() = {util::ShowSkillDesc(*owner_, std::move(told), isLock, imprintLevelControl_),
                              owner_};
}

void ITEM_skillcard_icon::OnButton_btn_click() {
  if (IgnoreClick) return;
  if (IsShow())
    HideDesc();
  else
    ShowDesc(false);
}

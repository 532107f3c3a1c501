#include "collection/shared/imprint_bench.h"

#include "collection/shared/imprint_args.h"
#include "collection/shared/imprint_requests.h"
#include "core/sound_manager.h"
#include "engine/clip.h"
#include "items/owned/book_rules.h"
#include "items/owned/inventory.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "text/icon_texts.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/yes_no_dialog.h"

using imprint::Stack;
using Mode = imprint::Attempt::Mode;

namespace {

constexpr float imprintEffectTime = 2.1f, imprintEnhanceEffectTime = 3;

std::optional<Stack> counted(std::optional<Stack> stack, int64_t count) {
  if (stack) stack->value = count;
  return stack;
}

// Whether the player can pay. If not, tells the player what is lacking.
bool checkPayment(const std::optional<imprint::Price>& price) {
  return !price || util::CheckWallet(price->type, price->value);
}

void showPrice(const PriceButton& button, const std::optional<imprint::Price>& price) {
  if (price) return button.show(price->type, price->value, price->id);
  button.amount->setText("0");
}

}  // namespace

UIRootEx& ImprintBench::root() const { return *panel_->object().inParents<UIRootEx>(); }

// --- what lies on the bench

void ImprintBench::clearBench() {
  running_.end();
  bind();
  items::hide(imprintEffect_, enhanceEffect_);
  attempt_ = {setup_.kind};
  shelf_ = nullptr;
  Refresh();
}

void ImprintBench::bind() {
  items::onTap(*item_, *panel_, [this] { giveUpItem(); });
  items::onTap(*close_, *panel_, [this] { giveUpItem(); });
  items::onTap(*material_, *panel_, [this] { SetImprintMaterial({}, 0); });
  items::onTap(*assistance_, *panel_, [this] { SetSubImprintMaterial({}, 0); });
  items::onTap(*noAssistance_, *panel_, [this] { OnClick_EmptySub(); });
  items::onTap(*guide_, *panel_, [this] { root().open({.popupType = setup_.guidePopup}); });
  withdraw_.onTap([this] { OnClick_RecoveryImprint(); });
  main_.onTap([this] {
    if (refused(whyNotTry())) return;
    running_.end();
    running_ = panel_->start(makeAttempt());
  });
  const auto recalled = [this](const auto&) { giveUpItem(); };
  if (setup_.kind.type == ImprintType::Goods)
    on<P_GC_IMPRINT_GOODS_RECALL>(*panel_, recalled);
  else
    on<P_GC_IMPRINT_SKILLCARD_RECALL>(*panel_, recalled);
}

void ImprintBench::putOnBench(int64_t seq, ImprintShelf& shelf) {
  shelf_ = shelf;
  shelf.begin({[this](const Stack& stack) { OnClick_Material(stack); }, &Stack::seq, setup_.noMaterials});
  attempt_ = {setup_.kind, imprint::Target{seq}};
  followItem();
}

// Shows the item as it is now, without the materials that were chosen for the last attempt.
void ImprintBench::followItem() {
  if (!attempt_.target) return;
  item_->setActive(true);
  attempt_.target = showItem(attempt_.target->seq, *itemIcon_);
  if (attempt_.target)
    SetImprintMaterial({}, 0);
  else
    giveUpItem();
}

void ImprintBench::SetImprintMaterial(std::optional<Stack> material, int64_t count) {
  attempt_.material = counted(std::move(material), count);
  SetSubImprintMaterial({}, 0);
}

void ImprintBench::SetSubImprintMaterial(std::optional<Stack> assistance, int64_t count) {
  attempt_.assistance = counted(std::move(assistance), count);
  Refresh();
  if (attempt_.material && !setup_.kind.isPayableInPoints()) checkPayment(attempt_.price());
}

// --- how it looks

void ImprintBench::Refresh() {
  refreshSlots();
  Refresh_Btn();
  Refresh_SuccessProb();
  Refresh_Info();
  ShowMaterial();
}

void ImprintBench::refreshSlots() {
  const auto& [kind, target, material, assistance] = attempt_;
  item_->setActive(target.has_value());
  assistance_->setActive(assistance.has_value());
  noAssistance_->setActive(!assistance);
  if (assistance) {
    assistanceIcon_->setPath(kind.assistanceIcon());
    assistanceCount_->setText(text::format("x{0}", assistance->value));
  }
  material_->setActive(material.has_value());
  if (!material) return;
  materialIcon_->setPath(IconTexts::GetTextureNameFromItemType(kind.materialType, material->iteminfo_ID));
  materialCount_->setText(text::format("x{0}", material->value));
  // A material that is not on the item yet pulses.
  material_->get<engine::ClipPlayer>()->play(attempt_.mode() == Mode::enhance ? "steady" : "pulse");
}

const char* ImprintBench::actionKey() const {
  if (attempt_.mode() == Mode::enhance) return "s_do_imprint_ehance";
  return attempt_.mode() == Mode::reImprint ? "s_do_re_imprint" : "s_do_imprint";
}

void ImprintBench::Refresh_Btn() {
  const Mode mode = attempt_.mode();
  main_.label->setText(text::of(actionKey()));
  showPrice(main_, attempt_.material ? attempt_.price() : std::nullopt);
  showPrice(withdraw_, mode == Mode::recovery ? attempt_.price() : std::nullopt);
  main_.dim(bool(whyNotTry()));
  withdraw_.dim(mode != Mode::recovery);
}

void ImprintBench::Refresh_SuccessProb() {
  const auto [percent, certain] = attempt_.odds();
  const bool namesLevel = attempt_.mode() == Mode::enhance && certain >= 1;
  oddsTitle_->setText(text::of(namesLevel ? "GOODS_TRANSCEND_LEVEL" : "GOODS_TRANSCEND_RATE"));
  oddsValue_->setText(namesLevel ? text::format("{0} Lv", attempt_.target->imprintLevel + certain)
                                 : text::format("{0}%", percent));
}

void ImprintBench::Refresh_Info() {
  const auto& target = attempt_.target;
  const bool hasImprint = target && target->imprintID > 0, showsImprint = hasImprint && !attempt_.material;
  goodsImprintInfo_->object().setActive(showsImprint);
  odds_->setActive(!showsImprint);
  assistanceArea_->setActive(!showsImprint);
  if (showsImprint) goodsImprintInfo_->Initialize(target->imprintID, target->imprintLevel);

  const IMPRINT_MATERIAL_INFO* chosen =
      attempt_.material ? imprintMaterial(attempt_.material->iteminfo_ID) : nullptr;
  materialName_->setText(chosen ? text::of(chosen->name.view()) : "");
  prompt_->object().setActive(!attempt_.material);
  prompt_->setText(text::of(promptKey()));
}

std::string_view ImprintBench::promptKey() const {
  if (!attempt_.target) return setup_.chooseItem;
  return attempt_.target->imprintID > 0 ? "imprint_raise_or_change" : "select_goods_imprint";
}

void ImprintBench::ShowMaterial() {
  if (!shelf_ || !attempt_.target) return;
  imprint::Stacks offered = setup_.kind.ownedMaterials();
  std::erase_if(offered, [this](const Stack& stack) { return !suitsItem(stack); });
  shelf_->offer(std::move(offered), attempt_.target->imprintID,
                attempt_.material ? attempt_.material->iteminfo_ID : -1);
}

// --- choosing

void ImprintBench::OnClick_Material(const Stack& stack) {
  if (!attempt_.target) return;
  const imprint::Attempt proposed{setup_.kind, attempt_.target, stack};
  if (proposed.mode() != Mode::enhance) {
    root().openChild({.popupType = proposed.mode() == Mode::imprint ? PopupType::IMPRINT_INFO
                                                                    : PopupType::POPUP_IMPRINT_CHANGE_INFO,
                      .arg = ImprintArg{proposed},
                      .okAction = [this, stack] { SetImprintMaterial(stack, 1); }});
  } else if (attempt_.target->imprintLevel >= util::MaxImprintEnhanceLevel()) {
    PopupManager::ShowToastID("s_max_imprint_enhance");
  } else {
    root().openChild({.popupType = PopupType::IMPRINT_ENCHANT,
                      .arg = ImprintArg{proposed, stack.value,
                                        [this, stack](int64_t count) { SetImprintMaterial(stack, count); }}});
  }
}

void ImprintBench::OnClick_EmptySub() {
  if (!attempt_.material) return PopupManager::ShowToastID("s_not_select_imprint_material");
  const OtherItem* held = inventory().GetOtherItem(setup_.kind.assistanceType, setup_.kind.assistanceId);
  if (!held || held->value < 1) return PopupManager::ShowToastID("s_not_enough_imprint_assistance");
  root().openChild({.popupType = PopupType::IMPRINT_SUB,
                    .arg = ImprintArg{attempt_, held->value, [this, stack = Stack(*held)](int64_t count) {
                                        SetSubImprintMaterial(stack, count);
                                      }}});
}

// --- the requests. After a refusal all stays on the bench as it was chosen.

void ImprintBench::OnClick_RecoveryImprint() {
  if (attempt_.mode() != Mode::recovery) return PopupManager::ShowToastID("s_dont_select_imprint_material");
  if (const auto price = attempt_.price(); price && checkPayment(price))
    root().openChild({.popupType = PopupType::IMPRINT_RECOVERY, .arg = ImprintArg{attempt_}});
}

Refusal ImprintBench::whyNotTry() const {
  if (!attempt_.target || !attempt_.material) return Refusal::toast("s_not_select_imprint_material");
  const auto price = attempt_.price();
  if (!price) return attempt_.mode() == Mode::enhance ? Refusal::toast("s_max_enhance_imprint") : Refusal();
  return setup_.kind.isPayableInPoints() || util::CheckWalletCost(price->type, price->value)
             ? Refusal()
             : Refusal::toast("s_imprint_not_enough_cost");
}

engine::Task<bool> ImprintBench::askFirst() {
  usesPoints_ = false;
  const auto notePoints = [this](bool usesPoints) { usesPoints_ = usesPoints; };
  if (attempt_.mode() == Mode::imprint) {
    const std::string question = text::of(setup_.question);
    const auto price = attempt_.price();
    return root().confirm(PopupInfo{
        .popupType = PopupType::OKCANCEL,
        .message = price ? util::withPrice(question, price->type, price->value, price->id) : question,
        .arg = POPUP_common_popup_resize_yes_no::MEMBERSHIP_BENEFITS{
            .useMembershipOk = notePoints, .benefitsType = setup_.kind.benefit, .inPoints = question}});
  }
  return root().confirm(PopupInfo{.popupType = attempt_.mode() == Mode::enhance
                                                   ? PopupType::POPUP_IMPRINT_UPGRADE_INFO
                                                   : PopupType::POPUP_IMPRINT_CHANGE_CONFIRM,
                                  .arg = ImprintArg{.attempt = attempt_, .useMembershipPoint = notePoints}});
}

engine::Routine ImprintBench::makeAttempt() {
  const imprint::Attempt made = attempt_;
  const bool isEnhance = made.mode() == Mode::enhance;
  if (made.mode() == Mode::reImprint && !imprintMaterial(made.target->imprintID)) co_return;
  if (!co_await askFirst() || (!usesPoints_ && !checkPayment(made.price()))) co_return;
  const auto told = co_await imprint::request(made, usesPoints_);
  if (!told) co_return;
  co_await present(isEnhance);
  root().open({.popupType = isEnhance ? setup_.upgradeResultPopup : setup_.resultPopup,
               .arg = ImprintResultArg{*told, *made.target}});
  followItem();
}

engine::Routine ImprintBench::present(bool isEnhance) {
  const InputHold hold;
  engine::Object& effect = isEnhance ? *enhanceEffect_ : *imprintEffect_;
  effect.setActive(true);
  effect.get<engine::ClipPlayer>()->play("work");
  SoundManager::PlayEffect("FX_Goods_BuildUp");
  co_await engine::seconds(isEnhance ? imprintEnhanceEffectTime : imprintEffectTime);
  effect.setActive(false);
}

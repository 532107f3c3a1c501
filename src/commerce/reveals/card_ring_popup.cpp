// Hands the drawn cards to the ring one by one, and shows them all in the end: with the offer to draw again,
// or with what a select draw allows.
#include "app/game_global.h"
#include "app/holdings.h"
#include "app/scene_flow.h"
#include "commerce/billing/billing_controller.h"
#include "commerce/offers/smart_popup_store.h"
#include "commerce/reveals/card_ring.h"
#include "commerce/reveals/reveal_args.h"
#include "commerce/reveals/reveal_parts.h"
#include "commerce/shared/draw_state.h"
#include "core/list_ex.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "items/info/skill_info.h"
#include "items/luxury_gauge.h"
#include "items/owned/mailbox.h"
#include "items/purchase_dialogs.h"
#include "text/price_texts.h"
#include "ui/kit.h"
#include "widgets/grid.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

// The luxury points, and what this draw has added.
struct LuxuryGauge {
  LuxuryGauge(engine::Component* owner, const std::string& path)
      : root(owner, path),
        points(owner, path + "/lblPrice"),
        gain(owner, path + "/increase_luxury_point/label_point"),
        gainMark(owner, path + "/increase_luxury_point") {}

  void show(bool isBought) const {
    root->setActive(isBought);
    const int64_t held = global().WalletInfo.mileage_value;
    const int64_t gained = held - holdings().PrevWalletInfo.mileage_value;
    points->setText(luxury::pointsText(held));
    gain->setText(std::to_string(gained));
    gainMark->setActive(gained > 0);
  }

  Part root;
  Label points, gain;
  Part gainMark;
};

class POPUP_skillcard_gacha_result_ui : public PopupWith<CardDrawResultArg> {
 public:
  void OnInitialized() override;

 private:
  DirectGachaSkillCard& ring() const { return ring_->getOrAdd<DirectGachaSkillCard>(); }
  const std::vector<std::shared_ptr<SkillCard>>& cards() { return arg()._LstSkillCard; }
  bool hasCardsLeft() { return choose_count_ < cards().size(); }
  std::shared_ptr<SkillCard> PopSkillCard();
  bool CheckRareId(const SkillCard& card) {
    return std::ranges::count(arg()._lstSkillRareState, card.iteminfo_skill_ID()) > 0;
  }
  void showCount();
  engine::Routine fillResultGrid();
  engine::Routine openFront();
  engine::Routine openAll();
  engine::Routine showResult();
  void showOneMore();
  void showSelectRow();
  void onBackKey();
  void OnButtonAllView();
  engine::Routine OnButtonConfirm();
  void OnButtonOneMore();
  engine::Routine OnButtonReGacha();
  engine::Routine OnButtonBuySelectGacha();
  void OnButtonExit();

  Part ring_{this, "ring"}, title_{this, "label_select"}, result_{this, "result_popup"},
      tutorial_{this, "Anchor/pivot/tutorial_skillcard_back"};
  Bound<widget::Grid> grid_{this, "result_popup/popup/Grid"};
  BoundList<engine::Object> infoList_{this, "result_popup/popup/Grid/card_{0..9}"};
  LuxuryGauge confirmGauge_{this, "Anchor_Bottom/btn/btn_confirm/mileage"},
      resultGauge_{this, "result_popup/popup/upgrade"};
  Part buttons_{this, "Anchor_Bottom/btn"}, confirm_{this, "Anchor_Bottom/btn/btn_confirm"},
      allView_{this, "Anchor_Bottom/btn/btn_all_view"}, exit_{this, "Anchor_Bottom/btn/btn_exit"};
  Part selectButtons_{this, "Anchor_Bottom/btn_select"},
      selectExit_{this, "Anchor_Bottom/btn_select/btn_exit"},
      again_{this, "Anchor_Bottom/btn_select/btn_again_on"},
      usedUp_{this, "Anchor_Bottom/btn_select/btn_again_off"},
      sale_{this, "Anchor_Bottom/btn_select/btn_buy/icon_sale"};
  reveals::PricedButton oneMore_{this, "Anchor_Bottom/btn/btn_one_more"},
      buy_{this, "Anchor_Bottom/btn_select/btn_buy"};
  Label opened_{this, "Anchor_Bottom/btn/btn_all_view/lblPrice"},
      remaining_{this, "Anchor_Bottom/btn_select/btn_again_on/lblPrice"},
      noneRemaining_{this, "Anchor_Bottom/btn_select/btn_again_off/lblPrice"};

  size_t choose_count_ = 0;
  bool isLastFreeGachaTrigger_ = false;  // the last free set was asked for here, and is shown next
};
const Popup<POPUP_skillcard_gacha_result_ui> registered{"POPUP_skillcard_gacha_result_ui"};
using Result = POPUP_skillcard_gacha_result_ui;

void Result::OnInitialized() {
  POPUP_Base::OnInitialized();
  auto& drawn = arg()._LstSkillCard;
  std::erase(drawn, nullptr);
  if (drawn.empty()) return Close();
  if (!arg()._isNotShuffle) ListEx::Shuffle(drawn);

  InitBack([this] { onBackKey(); }, "Anchor_Bottom/btn/btn_exit");
  items::onTap(*allView_, *this, [this] { OnButtonAllView(); });
  items::onTap(*confirm_, *this, [this] { start(OnButtonConfirm()); });
  items::onTap(*oneMore_.button, *this, [this] { OnButtonOneMore(); });
  items::onTap(*selectExit_, *this, [this] { OnButtonExit(); });
  items::onTap(*again_, *this, [this] { start(OnButtonReGacha()); });
  items::onTap(*buy_.button, *this, [this] { start(OnButtonBuySelectGacha()); });
  const auto tapFront = [this] {
    if (ring().IsAbleClick() && hasCardsLeft()) start(openFront());
  };
  items::onTap(*tutorial_, *this, tapFront);

  const bool skipsFlight = arg()._productID == CardDrawResultArg::noProduct;
  tutorial_->setActive(skipsFlight && !arg()._isSelectGacha);
  ring().Show(skipsFlight, tapFront);
  confirmGauge_.show(arg()._gachaInfo);
  resultGauge_.show(arg()._gachaInfo);
  items::hide(result_, confirm_, oneMore_.button, exit_);
  allView_->setActive(drawn.size() > 1);
  showCount();
  start(fillResultGrid());
  if (!arg()._isSelectGacha) return;
  if (arg()._isDirectAllView) {
    ring().HideCardTransform();
    choose_count_ = drawn.size();
  }
  start(openAll());
}

void Result::showCount() {
  opened_->setText(std::to_string(choose_count_) + "/" + std::to_string(cards().size()));
}

std::shared_ptr<SkillCard> Result::PopSkillCard() {
  auto card = cards()[choose_count_++];
  showCount();
  return card;
}

// Shows one card in each frame, while the ring flies in.
engine::Routine Result::fillResultGrid() {
  constexpr int mostInOneLine = 5;
  const int count = static_cast<int>(std::min(cards().size(), infoList_.size()));
  grid_->itemsPerLine = count <= mostInOneLine ? mostInOneLine : (count + 1) / 2;
  for (int i = 0; i < count; ++i) infoList_[i]->setActive(true);
  for (int i = 0; i < count; ++i) {
    co_await engine::nextFrame();
    reveals::showFace(*infoList_[i], cards()[i]);
    auto& face = ITEM_skillcard_large_list_new::at(*infoList_[i]);
    face.Animation()->sample("brief", 0);
    face.SetColliderEnable(true);
    face._clickCb = [](auto& card) { POPUP_common_popup_skill_large::Show(card._skillCard(), {}); };
  }
}

engine::Routine Result::openFront() {
  items::hide(title_, allView_);
  const auto card = PopSkillCard();
  co_await ring().open(card, CheckRareId(*card));
  confirm_->setActive(true);
  if (!hasCardsLeft()) showOneMore();
}

void Result::OnButtonAllView() {
  if (ring().IsAbleClick() && hasCardsLeft()) start(openAll());
}

engine::Routine Result::openAll() {
  items::hide(title_, allView_);
  while (hasCardsLeft()) {
    const auto card = PopSkillCard();
    if (co_await ring().openFast(card, CheckRareId(*card))) choose_count_ = cards().size();
  }
  co_await showResult();
}

engine::Routine Result::OnButtonConfirm() {
  if (cards().size() == 1) co_return OnButtonExit();
  items::hide(confirm_, oneMore_.button);
  if (!hasCardsLeft()) co_return co_await showResult();
  co_await ring().Reset();
  title_->setActive(true);
  allView_->setActive(true);
}

engine::Routine Result::showResult() {
  if (!arg()._isDirectAllView) co_await ring().HideAllCard();
  SoundManager::PlayEffect("FX_Skillcard_Get2");
  tutorial_->setActive(false);
  result_->setActive(true);
  exit_->setActive(true);
  grid_->reposition();
  if (arg()._isSelectGacha)
    showSelectRow();
  else
    showOneMore();
}

void Result::showOneMore() {
  const GACHA_MALL_INFO* product = arg()._gachaInfo;
  oneMore_.button->setActive(arg()._OneMore && product);
  if (!oneMore_.button->active()) return;
  const int32_t held = tickets().GachaTicketCount(GACHA_MALL_INDEX_SKILLCARD, product->productID);
  if (held < 1) return oneMore_.show(product->priceItemType, reveals::nextCardPrice(*product));
  const GACHA_TICKET_INFO* ticket = ticketForDraw(GACHA_MALL_INDEX_SKILLCARD, product->productID);
  oneMore_.show(Define::ITEM_TYPE::ITEM_TYPE_GACHA_TICEKT, held, ticket ? ticket->ticketID : 0);
}

void Result::OnButtonOneMore() {
  const auto drawAgain = _PopupInfo.isWanted() ? arg().drawAgain : nullptr;
  OnButtonExit();
  if (drawAgain) drawAgain();
}

void Result::showSelectRow() {
  constexpr int32_t few = 10;
  const draws::SelectDraw draw;
  const IAP_PACKAGE_INFO* package = draw.product;
  const bool isTaken = drawState().isLastFreeSelectGacha;
  const int32_t remaining = draw.total - draw.made;
  const std::string left = std::to_string(remaining), ofAll = "/" + std::to_string(draw.total);
  buttons_->setActive(false);
  selectButtons_->setActive(true);
  remaining_->setText((remaining < few ? "[FF0000]" + left + "[-]" : left) + ofAll);
  noneRemaining_->setText("0" + ofAll);
  again_->setActive(!isTaken && remaining > 0);
  usedUp_->setActive(!isTaken && remaining < 1);
  sale_->setActive(draw.isSale);
  buy_.button->setActive(!isTaken && (!draw.isPaid || package));
  if (!draw.isPaid) buy_.price->setText(text::of("s_selectGacha_free"));
  if (package) buy_.price->setText(GetPriceTierString(package->displayPrice));
  if (!isTaken) return;
  selectExit_->setPosition({});
  selectExit_->inChildren<widget::Label>()->setText(text::of("b1017"));
}

engine::Routine Result::OnButtonReGacha() {
  const draws::SelectDraw draw;
  const bool isLast = !draw.isPaid && draw.total - draw.made == 1;
  if (!co_await confirm(text::of(isLast ? "s_selectGacha_last_regacha" : "s_selectGacha_regacha"))) co_return;
  drawState().isLastFreeSelectGacha = isLastFreeGachaTrigger_ = isLast;
  NetworkProcess::Send_CG_RUN_SELECT_GACHA();
  OnButtonExit();
}

engine::Routine Result::OnButtonBuySelectGacha() {
  const draws::SelectDraw draw;
  const IAP_PACKAGE_INFO* package = draw.product;
  std::string question = text::of("s_selectGacha_checkBuy");
  if (package) question = util::withPrice(question, GetPriceTierString(package->displayPrice));
  if (!co_await confirm(question)) co_return;
  if (!draw.isPaid)
    NetworkProcess::Send_CG_RECEIVE_FREE_SELECT_GACHA();
  else if (package)
    TesslyBillingController::instance().BuyItem_SelectGacha(
        billing::skuOf(*package), GetPriceTier_MyCardPoint(package->displayPrice), "-");
  else
    PopupManager::ShowToastID("ERROR_IAP_BUY_FAILED");
  OnButtonExit();
}

void Result::onBackKey() {
  if (result_->active()) return OnButtonExit();
  if (confirm_->active()) return void(start(OnButtonConfirm()));
  if (ring().IsAbleClick() && hasCardsLeft()) start(cards().size() > 1 ? openAll() : openFront());
}

void Result::OnButtonExit() {
  if (!isLastFreeGachaTrigger_) drawState().isLastFreeSelectGacha = false;
  if (arg()._packet) mailbox().taken();
  if (!arg()._isDirectAllView)  // else the set was drawn before, and is only looked at again
    offerAfterDraw(SceneFlow::SCENE::SCENE_SKILL, [this](bool isMail) {
      if (!cards().empty()) smartPopupStore().OnGetSkillCard(cards().back()->UserItemSkill(), isMail);
    });
  Close();
}

}  // namespace

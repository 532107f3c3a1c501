// The tab on which equipment with six stars wins six more, and with the last of them an ability.
#include "app/game_global.h"
#include "collection/goods/goods_args.h"
#include "collection/goods/goods_rules.h"
#include "collection/goods/gui_goods.h"
#include "collection/goods/transcend_stars.h"
#include "collection/shared/material_slots.h"
#include "collection/shared/price_button.h"
#include "collection/shared/sale.h"
#include "data/tables/data_manager.h"
#include "items/owned/development.h"
#include "items/owned/inventory.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/yes_no_dialog.h"

namespace {

using enum GOODS_STATE;
using ITEM = Define::ITEM_TYPE;

// The upper part of both steps: the piece, and the button that lists its possible abilities.
class TranscendView : public GoodsScreenPart {
 protected:
  virtual void Refresh() = 0;
  const GoodsPtr& target() const { return owner().step._selectGoods; }

  void showTarget() {
    target_.show(target(), [this] { owner().SetState(TRANSCEND_SELECT); });
    items::onTap(*goBtnOption_, *this, [this] {
      owner().open({.popupType = PopupType::GOODS_POPUP_TRANSCEND_OPTION, .arg = target()});
    });
  }
  // Goes on with the changed piece. If the inventory does not have it, tells the player, returns to the first
  // step and answers false.
  bool follow(const USER_ITEM_GOODS& changed) {
    const GoodsPtr goods = inventory().GetGoods(changed.seq);
    if (!goods) {
      PopupManager::ShowToastID("goods_went_wrong");
      owner().SetState(TRANSCEND_SELECT);
      return false;
    }
    owner().step._selectGoods = goods;
    return true;
  }

  // The stars here would give the result away, so they change only after the popup.
  void showResult(TranscendResultArg result) {
    const auto refresh = [this] { Refresh(); };
    if (!owner().open(
            {.popupType = PopupType::GOODS_POPUP_TRANSCEND, .arg = std::move(result), .okAction = refresh}))
      refresh();
  }

 private:
  GoodsTarget target_{this};
  items::Part goBtnOption_{this, "btn_option"};
};

class GoodsTranscend_Processing : public TranscendView {
 public:
  void Initialize() {
    materialSlot_.onTap([this](size_t index) {
      owner().AddGoods_RemovedGoods(work_.materials.at(index));
      work_.materials.erase(work_.materials.begin() + ptrdiff_t(index));
      Refresh();
    });
    normal_.onTap([this] { attempt(false); });
    safe_.onTap([this] { attempt(true); });
    on<P_GC_TRANSCEND_GOODS>(*this, &GoodsTranscend_Processing::OnReceive_GC_TRANSCEND_GOODS);
    Refresh();
  }
  void Clear() { work_ = {}; }
  const GoodsList& materials() const { return work_.materials; }

  bool AddList(GoodsPtr goods) {
    if (work_.materials.size() >= Transcendence::mostMaterials) {
      PopupManager::ShowToastID("GOODS_TRANSCEND_SLOT_MAX");
      return false;
    }
    work_.materials.push_back(std::move(goods));
    Refresh();
    return true;
  }

 private:
  void Refresh() override {
    if (owner()._State() != TRANSCEND) return;
    work_.target = target();
    const int32_t grade = target()->_transcendGrade();
    if (grade >= Transcendence::lastGrade) return owner().SetState(TRANSCEND_FULL);
    const bool isEmpty = work_.materials.empty();
    showTarget();
    showMaterials();
    starTranscend_.show(grade, grade);
    goTooltipOption_->setActive(isEmpty && !transcendenceSeen);
    lblProbability_->setText(text::format("{0}%", work_.chance()));
    const GOODS_TRANSCEND* next = work_.next();
    normal_.setActive(next);
    safe_.setActive(next);
    if (!next) return engine::logError(text::format("Equipment has no transcend grade after {0}", grade));
    normal_.show(next->normal_enchant_item_type, next->normal_enchant_item_value,
                 next->normal_enchant_item_info);
    safe_.show(next->advance_enchant_item_type, next->advance_enchant_item_value,
               next->advance_enchant_item_info);
    normal_.dim(isEmpty);
    safe_.dim(isEmpty);
  }

  void showMaterials() {
    goSlotInfo_->setActive(work_.materials.empty());
    materialSlot_.show(work_.materials.size(),
                       [this](size_t i, engine::Object& place) { showGoodsAt(place, work_.materials[i]); });
  }

  void attempt(bool isSafe) {
    constexpr int32_t benefit = Define::MEMBERSHIP_BENEFITS_TYPE::GOODS_TRANSCEND;
    if (work_.materials.empty()) return PopupManager::ShowToastID("s_no_material_transcend");
    const GOODS_TRANSCEND& next = *work_.next();
    const int32_t money = isSafe ? next.advance_enchant_item_type : next.normal_enchant_item_type;
    const int64_t price = isSafe ? next.advance_enchant_item_value : next.normal_enchant_item_value;
    const auto checkPayment = [money, price] { return util::CheckWallet(money, price); };
    const auto send = [checkPayment, isSafe, seq = target()->_seq(),
                       materials =
                           collection::nextBatch<20>(work_.materials, &Goods::_seq)](bool usesPoints) {
      if (usesPoints || checkPayment())
        NetworkProcess::Send_CG_TRANSCEND_GOODS(seq, isSafe, materials, usesPoints);
    };
    const std::string asked =
        util::askToGiveUp(text::of(isSafe ? "s_check_transcend_fix" : "s_check_transcend"),
                          anyImproved(work_.materials, &Goods::_userItemGoods));
    PopupInfo question{.popupType = PopupType::OKCANCEL, .message = util::withPrice(asked, money, price)};
    if (!isSafe && global().UserMembershipInfo.GetBenefits(benefit))
      question.arg = POPUP_common_popup_resize_yes_no::MEMBERSHIP_BENEFITS{
          .useMembershipOk = send, .benefitsType = benefit, .inPoints = asked};
    else if (checkPayment())
      question.okAction = [send] { send(false); };
    else
      return;
    owner().openChild(std::move(question));
  }

  void OnReceive_GC_TRANSCEND_GOODS(const P_GC_TRANSCEND_GOODS& reply) {
    if (!follow(reply.userItemInfo)) return;
    work_.materials.clear();
    showMaterials();
    owner().RefreshGoods();
    showResult({._packet = reply});
  }

  TranscendStars starTranscend_{this};
  MaterialSlots materialSlot_{this, "select_item/slot_0{1..5}"};
  PriceButton normal_{this, "btn_transcend"}, safe_{this, "btn_transcend_safe"};
  items::Part goSlotInfo_{this, "select_item/info"}, goTooltipOption_{this, "tooltip_option"};
  Bound<widget::Label> lblProbability_{this, "success_probability/lb_probability"};
  Transcendence work_;
};
const TemplateClass<GoodsTranscend_Processing> processing{"GoodsTranscend_Processing", "goods_transcend"};

class GoodsTranscend_Finish : public TranscendView {
 public:
  void Initialize() {
    change_.onTap([this] { start(OnButton_btn_change()); });
    on<P_GC_TRANSCEND_ABILITY_CHANGE_GOODS>(*this, [this](const P_GC_TRANSCEND_ABILITY_CHANGE_GOODS& reply) {
      if (follow(reply.userItemInfo)) showResult({._changePacket = reply});
    });
    Refresh();
  }

 private:
  static constexpr int32_t ticketType = ITEM::ITEM_TYPE_GOODS_TRANSCEND_CHANGE_TICKET,
                           ticketId = Define::GOODS_TRANSCEND_CHANGE_TICKET_INFO_ID;
  static int64_t GetTicketInfo() { return inventory().GetOtherItemCount(ticketType, ticketId); }
  static const GOODS_TRANSCEND_CHANGE& price() { return *tables()._goodsTranscendChange; }

  void Refresh() override {
    showTarget();
    const int32_t ability = target()->_transcendAbility();
    lblAbilityTitle_->setText(strings().GetGoodsTranscendAbilityName(ability));
    lblAbilityDesc_->setText(strings().GetGoodsTranscendAbilityDesc(ability));
    if (const int64_t tickets = GetTicketInfo(); tickets >= 1)
      change_.show(ticketType, tickets, ticketId);
    else
      change_.show(price().item_type, price().item_value, price().item_id);
  }

  engine::Routine OnButton_btn_change() {
    const bool hasTicket = GetTicketInfo() >= 1;
    const int64_t seq = target()->_seq();
    if (!hasTicket && !util::CheckWallet(price().item_type, price().item_value)) co_return;
    const std::string question = text::of("s_check_transcend_change");
    if (!co_await owner().confirm(
            hasTicket ? util::withPrice(question, ticketType, 1, ticketId)
                      : util::withPrice(question, price().item_type, price().item_value, price().item_id)))
      co_return;
    NetworkProcess::Send_CG_TRANSCEND_ABILITY_CHANGE_GOODS(
        seq, hasTicket ? ticketType : ITEM::ITEM_TYPE_TOPAZ, hasTicket ? ticketId : -1);
  }

  Bound<widget::Label> lblAbilityTitle_{this, "transcend_option/lb_title"},
      lblAbilityDesc_{this, "transcend_option/lb_option"};
  PriceButton change_{this, "btn_change_option"};
};
const TemplateClass<GoodsTranscend_Finish> finish{"GoodsTranscend_Finish", "goods_transcended"};

class GUIGoodsTranscend : public GoodsPanel {
 public:
  void Show(GOODS_STATE state) override {
    leadToGuide(*goBtnGuide_, *this, GoodsGuidePage::TRANSCEND);
    transcendProcess_->Clear();
    goEmpty_->setActive(state == TRANSCEND_SELECT);
    transcendProcess_->object().setActive(state == TRANSCEND);
    transcendFinish_->object().setActive(state == TRANSCEND_FULL);
    if (state == TRANSCEND) transcendProcess_->Initialize();
    if (state == TRANSCEND_FULL) transcendFinish_->Initialize();
  }
  void Hide() override { transcendProcess_->Clear(); }
  GoodsList chosen() const override { return transcendProcess_->materials(); }

  void OnLargeItemClick(const GoodsPtr& goods) override {
    GUIgoods& screen = owner();
    if (screen._State() == TRANSCEND_SELECT) {
      screen.step._selectGoods = goods;
      screen.SetState(goods->_transcendGrade() >= Transcendence::lastGrade ? TRANSCEND_FULL : TRANSCEND);
    } else if (screen._State() == TRANSCEND && transcendProcess_->AddList(goods)) {
      screen.takeFromList(goods);
    }
  }

 private:
  items::Part goEmpty_{this, "empty"}, goBtnGuide_{this, "btn_guide"};
  Bound<GoodsTranscend_Processing> transcendProcess_{this, "transcend_processing"};
  Bound<GoodsTranscend_Finish> transcendFinish_{this, "transcend_finish"};
};
const TemplateClass<GUIGoodsTranscend> host{"GUIGoodsTranscend", "GOODS_UI_TRANSCEND"};

}  // namespace

#include "match/popups/dice_use_popup.h"

#include "data/records/rows_dice.h"
#include "data/records/rows_item.h"
#include "data/records/start_item.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "match/core/ingame_main.h"
#include "net/messages/match_turn.h"
#include "text/string_manager.h"

namespace {

const MatchPopup<popup_dice_use> registered{"popup_dice_use", "INGAME_POPUP_DICE_USE"};

}  // namespace

int64_t popup_dice_use::Price() { return setting(GLOBAL_DATA::USE_SECOND_DICE_CASH); }

int64_t popup_dice_use::Tickets() {
  return inventory().GetOtherItemCount(Define::ITEM_TYPE::ITEM_TYPE_INSTANCE, StartItem::secondDice);
}

void popup_dice_use::Init(ingame_popup_manager& popups) {
  popup_base::Init(popups);
  for (widget::Button* use : {&*goOk_, &*goUseDice_, &*goUseBoost_})
    use->clicked.set([this] { agree(); }, this);
  cancel_->clicked.set([this] { Cancel(); }, this);
  // The question is about the turn in which it was asked.
  main().before<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN&) { Cancel(); });
}

void popup_dice_use::Show(PopupType popupType, std::function<void()> okCb) {
  constexpr std::array questions{"USE_DIA_BY_SECOND_DICE", "REMOVE_MICRO_CTRL_BY_USE_SKILL",
                                 "use_ticket_by_second_dice", "hidden_dice_boost_use"};
  okCb_ = std::move(okCb);
  const bool byDiamonds = popupType == PopupType::USE_SECOND_DICE;
  const bool byTicket = popupType == PopupType::USE_SECOND_DICE_BY_TICKET;
  goOk_->object().setActive(popupType == PopupType::USE_SKILL_IN_MICRO_CTRL);
  goUseBoost_->object().setActive(popupType == PopupType::USE_SECOND_DICE_BY_BOOST);
  goUseDice_->object().setActive(byDiamonds || byTicket);
  goPrice_->setActive(byDiamonds);
  goPriceTicket_->setActive(byTicket);
  goTotalTicket_->setActive(byTicket);

  const bool isAboutCard = popupType == PopupType::USE_SKILL_IN_MICRO_CTRL;
  heading_->setText(strings().GetString(isAboutCard ? "match_micro_control_title" : "match_second_dice"));
  const Player* me = main().Viewer();
  const auto* dice = me ? tables()._itemDiceMap.find(me->EquipInfo().secondDice.iteminfo_dice_ID) : nullptr;
  lblDesc_->setText(
      strings().Format(questions.at(static_cast<size_t>(popupType)),
                       {strings().GetString(dice ? dice->nameIndex.str() : "match_second_dice")}));
  lblCost_->setText(std::to_string(Price()));
  if (byTicket) mlTotalTicket_->setText(strings().Format("match_tickets_left", {Tickets()}));
  popup_base::Show();
}

void popup_dice_use::agree() {
  if (!IsShow()) return;
  okCb_();
  Ok();
}

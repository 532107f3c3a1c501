// The replies to draws of skill cards: each opens the popup that reveals the cards.
#include "app/all_mall.h"
#include "collection/cards/gui_skill.h"
#include "commerce/reveals/reveal_args.h"
#include "commerce/shared/draw_state.h"
#include "commerce/shared/mall_rules.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "net/messages/gacha.h"
#include "net/messages/membership.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

// A product that the mall does not list counts as not for sale, just like one that is sold out.
bool mayBuyAgain(int32_t productID) {
  const MALL_INFO* entry =
      allMall().GetMallInfo(Define::MALL_TYPE::MALL_TYPE_GACHA, GACHA_MALL_INDEX_SKILLCARD, productID);
  return entry && !util::isSoldOut(*entry);
}

// Cards that no table knows are left out.
void reveal(GUIskill& screen, PopupType::Type popup, CardDrawResultArg result) {
  std::erase(result._LstSkillCard, nullptr);
  // Says so in a toast instead of opening a popup with nothing to reveal.
  if (result._LstSkillCard.empty()) return PopupManager::ShowToastID("s1941");
  screen.open({.popupType = popup, .arg = std::move(result)});
}

}  // namespace

// Connects the replies to their handlers. Bought draws and privilege draws share one handler, and
// its gacha_view argument picks the popup.
void GUIskill::hearDrawResults() {
  on<P_GC_BUY_GACHA_MALL_SKILLCARD>(*this, [this](const auto& reply) {
    OnReceive_GC_BUY_GACHA_MALL_SKILLCARD(reply.userItemInfo, reply.productID, true, nullptr,
                                          reply.rareItemState);
  });
  // No product stands behind this draw, so noProduct is passed, and false selects the plain result
  // popup.
  on<P_GC_USE_VIP_PRIVILEGE>(*this, [this](const auto& reply) {
    OnReceive_GC_BUY_GACHA_MALL_SKILLCARD(reply.userItemInfo_Skill, CardDrawResultArg::noProduct, false,
                                          nullptr, {});
  });
  on<P_GC_RUN_SELECT_GACHA>(*this,
                            [this](const auto& reply) { OnReceive_GC_RUN_SELECT_GACHA(reply._gachaInfo); });
  on<P_GC_BUY_GACHA_MALL_IMPRINT>(
      *this, [this](const auto&) { open({.popupType = PopupType::IMPRINT_GACHA_RESULT}); });
  // The list is renewed once the reveal is confirmed.
  listen(gameState<CardReveals>().confirmed, [this] { RefreshSkillCard(false); });
}

void GUIskill::OnReceive_GC_BUY_GACHA_MALL_SKILLCARD(std::span<const USER_ITEM_SKILL> userItemSkills,
                                                     int32_t productID, bool gacha_view,
                                                     std::shared_ptr<SkillCard> tutorialCard,
                                                     std::span<const int32_t> rareItemState) {
  CardDrawResultArg result{._productID = productID,
                           ._lstSkillRareState = {rareItemState.begin(), rareItemState.end()},
                           ._GachaDisplayResource = "skillcard_pack_premium"};
  // Records without a positive number are skipped. The others are looked up in the inventory, and
  // reveal drops those it returns null for. A tutorialCard takes the place of each such record, so
  // two records would show it twice.
  for (const USER_ITEM_SKILL& record : userItemSkills)
    if (record.seq > 0)
      result._LstSkillCard.push_back(tutorialCard ? tutorialCard : inventory().GetSkillCard(record.seq));
  // Only a product found in the table offers another draw. The popup's callback keeps the pointer
  // to its row, so that row must stay in place while the popup can use it.
  if (const auto* product = tables().GetGachaMallInfo(GACHA_MALL_INDEX_SKILLCARD, productID)) {
    result._gachaInfo = product;
    result._OneMore = mayBuyAgain(productID);
    result.drawAgain = [this, product] { redraw(*product); };
  }
  reveal(*this, gacha_view ? PopupType::SKILLCARD_GACHA_RESULT_UI : PopupType::SKILLCARD_GACHA_RESULT,
         std::move(result));
}

void GUIskill::OnReceive_GC_RUN_SELECT_GACHA(const USER_SELECT_GACHA_INFO& dealt) {
  CardDrawResultArg result{
      ._lstSkillRareState = {dealt.selectCardRareList.begin(), dealt.selectCardRareList.end()},
      ._isSelectGacha = true,
      ._isNotShuffle = true};
  // These cards are made from their ids, without a look into the inventory. An id of 0 or less
  // marks no card.
  for (const int32_t id : dealt.selectCardList)
    if (id > 0) result._LstSkillCard.push_back(SkillCard::Create(id));
  reveal(*this, PopupType::SKILLCARD_GACHA_RESULT_UI, std::move(result));
  // Follows the reveal whether it opened the popup or showed the toast.
  if (drawState().isLastFreeSelectGacha) NetworkProcess::Send_CG_RECEIVE_FREE_SELECT_GACHA();
}

#include "society/profiles/decoration_requests.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "net/messages/decoration.h"
#include "net/messages/national_war.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/ui_root_ex.h"

namespace {

const net::OnMessage equipped{
    [](const P_GC_DECO_EQUIP& reply) { global().ownRecords().EquipInfo.decoEquipInfo = reply.info; }};

}  // namespace

net::Sent NetworkProcess::Send_CG_DECO_EQUIP(int32_t decoType, int64_t itemSeq) {
  return net::send(P_CG_DECO_EQUIP{.decoType = decoType, .decoItemSeq = itemSeq});
}

net::Sent NetworkProcess::Send_CG_DECO_MONTHLY_FREE(int32_t decoType) {
  return net::send(P_CG_DECO_MONTHLY_FREE{.decoType = decoType});
}

net::Sent NetworkProcess::Send_CG_USER_NATION_CHANGE(int32_t mcc) {
  return net::send(P_CG_USER_NATION_CHANGE{.mcc = mcc, .accountSeq = global().account_Seq});
}

int64_t flagPrice() { return setting(GLOBAL_DATA::INTERLEAGUE_CHANGE_TOPAZ); }

void askToChangeCountry(UIRootEx& asker, int32_t mcc, std::function<void()> sent) {
  const int32_t own = global().OwnerInfo.mcc;
  if (mcc == own) return PopupManager::ShowToastID("change_interleague_nation_popup_same_nation");
  if (own > 0 && !util::CheckWallet(Define::ITEM_TYPE::ITEM_TYPE_TOPAZ, flagPrice())) return;
  std::string question = text::of("national_change_confirm");
  if (own > 0) question = util::withPrice(question, Define::ITEM_TYPE::ITEM_TYPE_TOPAZ, flagPrice());
  asker.open({.popupType = PopupType::OKCANCEL,
              .message = std::move(question),
              .okAction =
                  [mcc, sent = std::move(sent)] {
                    NetworkProcess::Send_CG_USER_NATION_CHANGE(mcc);
                    if (sent) sent();
                  },
              .alwaysOnTop = true});
}

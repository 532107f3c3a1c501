// More guild matches for this week, when all have been played.
#include "core/mlog.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "guild/shared/guild_requests.h"
#include "items/wallet_checks.h"
#include "net/messages/guild_shop.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/replies.h"
#include "widgets/texture.h"

namespace {

// Sells extra matches at the one price in the guild ranking table. Price, currency and number of
// matches are written once at the opening, while the purchase reads the table again.
class POPUP_lobby_popup_charge_guild_ticket : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    buy_->clicked.set([this] { start(OnButton_btn_buy(), "buy"); }, this);
    texture_sell_type_->setPath(StringManager::GetTextureNameFromItemType(offer().sellItemType, 0));
    label_sell_price_->setText(text::format("{0}", offer().sellItemValue));
    label_charge_play_count_->setText(text::format("{0}", offer().sellPlayCount));
  }

 private:
  // Dereferences the table entry without a test, so the tables must be loaded before this popup
  // opens.
  static const RANK_INFO_GUILD& offer() { return *tables()._rank_info_guild; }

  engine::Routine OnButton_btn_buy() {
    // A wallet that falls short closes the popup before any request goes out.
    if (!util::CheckWallet(offer().sellItemType, offer().sellItemValue)) {
      Close();
      co_return;
    }
    MLog::Log("[POPUP_lobby_popup_charge_guild_ticket::OnButton_btn_buy]");
    // A failed purchase leaves the popup open, so the button can be pressed again.
    if (co_await reply<P_GC_BUY_GUILD_PLAY_COUNT>(NetworkProcess::Send_CG_BUY_GUILD_PLAY_COUNT())) Close();
  }

  Bound<widget::Texture> texture_sell_type_{this, "btn_buy/buy/ico_flour"};
  Bound<widget::Label> label_sell_price_{this, "btn_buy/buy/lblPrice"},
      label_charge_play_count_{this, "set_nick/label_ticket/label_ticket_value"};
  Bound<widget::Button> buy_{this, "btn_buy"};
};
const Popup<POPUP_lobby_popup_charge_guild_ticket> popup{"POPUP_lobby_popup_charge_guild_ticket"};

}  // namespace

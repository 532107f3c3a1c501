// Bidding: the player names an amount in units of a hundred million, then confirms it.
#include "app/game_global.h"
#include "commerce/auction/auction_panel.h"
#include "commerce/shared/mall_rules.h"
#include "data/records/rows_channel.h"
#include "data/tables/data_manager.h"
#include "engine/numbers.h"
#include "items/owned/wallet_rules.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "widgets/text_input.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using Limit = rizoduv::config;

constexpr int64_t unit = Define::ONE_HUNDRED_MILLION;

std::string money(int64_t amount) { return StringManager::GetStringFromMoney(amount); }

// _currentPaidVey is the point of the player's earlier bid, 0 if there was none. _parent is the
// bid popup, which closes together with the confirmation.
struct BidConfirmArg {
  int64_t _payVey = 0, _currentPaidVey = 0;
  int32_t _auctionId = 0;
  engine::Ref<POPUP_Base> _parent = {};
};

// Typing sets payVey_ through OnChange, and news of the purse or the bids sets possibleVey_
// through Refresh. The two meet only when the button is tapped, so either may change first.
class POPUP_rizoduv_popup_bid : public PopupWith<AuctionBidArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack();
    items::onTap(*bid_, *this, [this] { OnButton_btn_Bid(); });
    amount_->changed.set([this] { OnChange(); }, this);
    // The mall goes on asking for both.
    listen(engine::changesOf([] {
             // The bid itself is not compared: it is copied anew when the purse or the total
             // number of bids changes.
             const auto& own = veyAuctions().own;
             return std::pair(global().WalletInfo.vey_value, own.total_bid_count);
           }),
           [this] {
             arg()._auctionBidInfo = veyAuctions().own.bid_info;
             arg()._totalBidCount = veyAuctions().own.total_bid_count;
             Refresh();
           });
    Refresh();
    OnChange();
  }

 private:
  // Without an earlier bid this is an empty one, so its point and its count read as 0.
  rizoduv_auction_bidding own() { return arg()._auctionBidInfo.value_or(rizoduv_auction_bidding()); }
  // A limit that the service didn't send reads as 0, because operator[] enters a missing key with
  // that value. Without max_bid_value no amount above 0 passes.
  int64_t limit(Limit::Type which) { return arg()._config[which]; }

  void Refresh() {
    // Bids keep the same reserve in the purse as purchases outside the flagship tab.
    const int64_t kept = util::veyLimits().rizoduv_Mininum;
    possibleVey_ = spendableVey(kept);
    possibleCaption_->setText(text::of("vey_bid_possible", money(kept)));
    possible_->setText(possibleVey_ > 0 ? money(possibleVey_) : "0");
    own_->setText(money(own().point));
    all_->setText(text::of("s_veymallbid_usercount", arg()._totalBidCount));
    least_->setText(text::of("vey_bid_least", money(limit(Limit::min_bid_value))));
    count_->setText(text::format("{0} / {1}", own().bid_count, limit(Limit::max_bid_count)));
    // At 100 or more the whole bid is promised back, at 70 the text names the 70 percent, and at 0
    // nothing is promised.
    const int64_t share = limit(Limit::refund_bid_rate);  // in percent
    note_->setText(share >= 100 ? text::of("vey_bid_given_back")
                   : share > 0  ? text::of("vey_bid_partly_given_back", share)
                                : "");
  }

  // A text that is no number, or too large for one, counts as a bid of 0.
  void OnChange() {
    const int64_t units = engine::toNumber<int64_t>(amount_->value()).value_or(0);
    // The division tests the size before the multiplication could overflow: 92,233,720,368 units
    // still fit into 64 bits, one more would not. Typing 2 gives 200,000,000.
    const bool fits = units >= 0 && units <= std::numeric_limits<int64_t>::max() / unit;
    payVey_ = fits ? units * unit : 0;
    typed_->setText(money(payVey_));
  }

  // Both limits are inclusive. Whether the amount beats the other bidders is not decided here but
  // by the service's answer.
  bool CanProcessBid() {
    return payVey_ <= possibleVey_ && payVey_ >= limit(Limit::min_bid_value) &&
           payVey_ <= limit(Limit::max_bid_value);
  }

  void OnButton_btn_Bid() {
    if (!CanProcessBid()) {
      // The highest bid named is the smaller of purse and limit: with 300M to spend and a limit of
      // 500M it is 300M. An overdrawn reserve would make it negative, so it is raised to 0.
      const int64_t most = std::clamp<int64_t>(possibleVey_, 0, limit(Limit::max_bid_value));
      const std::string limits =
          text::of("vey_bid_limits", money(limit(Limit::min_bid_value)), most > 0 ? money(most) : "0");
      return void(open({.message = text::of("s_veymallbid_overbid") + "\n" + limits}));
    }
    // The count is looked at only after the amount. With a limit of 5, a player who has bid 5
    // times is stopped here and nothing is sent.
    if (own().bid_count >= limit(Limit::max_bid_count))
      return void(open({.message = text::of("s_veymallbid_overcount")}));
    // The amount is handed over as a copy, so the confirmation sends exactly what it shows.
    open({.popupType = PopupType::RIZODUV_POPUP_BID_CONFIRM,
          .arg = BidConfirmArg{payVey_, own().point, arg()._productId, this}});
  }

  int64_t payVey_ = 0, possibleVey_ = 0;
  Part bid_{this, "btn_bid"};
  Label all_{this, "info/label_count"}, least_{this, "info/label_max_bid_point"},
      own_{this, "info/label_my_count"}, possibleCaption_{this, "info/caption_2"},
      possible_{this, "info/label_possible_count"}, count_{this, "info/label_count_count"},
      typed_{this, "info/typed"}, note_{this, "note"};
  Bound<widget::TextInput> amount_{this, "info/Input"};
};

class POPUP_rizoduv_popup_bid_confirm : public PopupWith<BidConfirmArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack({}, "btn_cancel");
    items::onTap(*ok_, *this, [this] { start(OnButton_btn_Bid()); });
    amount_->setText(money(arg()._payVey));
    before_->setText(text::of("vey_bid_before", money(arg()._currentPaidVey)));
    // Both texts speak of an earlier bid, so they are hidden when there is none.
    note_->setActive(arg()._currentPaidVey > 0);
    before_->object().setActive(arg()._currentPaidVey > 0);
  }

 private:
  // There are three outcomes. An accepted bid shows a toast and closes both popups. A refusal that
  // came as an answer leaves both open. Without an answer both close and no success is claimed.
  engine::Routine OnButton_btn_Bid() {
    if (isSending_ || !co_await confirm(text::of("s_veymallbid_check", money(arg()._payVey)))) co_return;
    // Set only once the player has agreed: a declined question leaves the button usable.
    isSending_ = true;
    const auto placed = co_await WebNetworkMgr::SendRizOduvAuctionBidding(global().account_Seq,
                                                                          arg()._auctionId, arg()._payVey);
    isSending_ = false;
    if (!placed && placed.ReceivePacket) co_return;  // refused, but another amount may do
    // After a lost answer the bid may count. The next popup asks, so nobody bids against themselves.
    if (placed) PopupManager::ShowToastID("s_veymallbid_bid_success");
    if (arg()._parent) arg()._parent->Close();
    Close();
  }

  bool isSending_ = false;
  Part ok_{this, "btn_ok"}, note_{this, "contents/lblBidConfirm"};
  Label amount_{this, "contents/lblBidPoint"}, before_{this, "contents/lblDesc"};
};

const Popup<POPUP_rizoduv_popup_bid> amount{"POPUP_rizoduv_popup_bid"};
const Popup<POPUP_rizoduv_popup_bid_confirm> question{"POPUP_rizoduv_popup_bid_confirm"};

}  // namespace

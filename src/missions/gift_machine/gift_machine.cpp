// A machine that gives tokens for gift points. Enough of one kind are a prize.
#include "missions/gift_machine/gift_machine.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "data/records/rows_gacha.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/item_info.h"
#include "items/mall_price.h"
#include "missions/shared/guide_page.h"
#include "net/messages/lobby_events.h"
#include "text/string_manager.h"
#include "text/time_left.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using engine::Routine;

// The widget paths below name slots 0 to 2, and the loops over kinds index those lists, so this
// count must not exceed three.
constexpr size_t kinds = Define::MAX_GPGACHA_OPEN_COUNT;

const USER_GPGACHA_INFO& state() { return giftMachine().UserGPGachaInfo; }
const GPGACHA_INFO* rowOf(size_t kind) { return tables()._listGPGachaInfo.at(int64_t(kind)); }
// Row 0 holds the price and the limit for the whole machine. Without it both are 0, which leaves
// no draws.
int64_t price() { return rowOf(0) ? rowOf(0)->_sellValue : 0; }
int32_t limit() { return rowOf(0) ? rowOf(0)->_limitBuyCount : 0; }

// A negative count of runs is taken as 0, and runs beyond the limit leave 0: with a limit of 5,
// counts of -1, 3 and 7 leave 5, 2 and 0.
int32_t drawsLeft() { return std::max(limit() - std::max(state()._runCount, 0), 0); }
// Row 0 is asked for first, for without it the price would be 0 and an empty purse would do.
bool hasPoints() { return rowOf(0) && global().WalletInfo.social_value >= price(); }
bool canDraw() { return hasPoints() && drawsLeft() > 0; }
constexpr int32_t anyKind = -1;
bool hasPrize(int32_t kind) {  // there are enough of its tokens
  const auto& rows = tables()._listGPGachaInfo;
  return state().CanReward(kind, {rows.begin(), rows.end()});
}

class BANNER_GP_Gacha : public GuidePage {
 public:
  // Fills in what the tables say, then leaves what changes with draws and claims to UpdateData,
  // which the two listeners call again.
  void Show(const USER_GUIDE_POPUP&) override {
    for (size_t kind = 0; kind < kinds; ++kind) {
      // A kind without a row hides its slot and is skipped, since Init needs the row.
      slots_[kind]->setActive(rowOf(kind));
      if (rowOf(kind)) Init(kind, *rowOf(kind));
    }
    lblPrice_->setText(std::to_string(price()));
    items::onTap(*draw_, *this, [this] { start(OnButton_btn_gacha(), "draw"); });
    items::onTap(*claim_, *this, [] { OnButton_btn_token_reward(); });
    // UpdateData reads the stored state and not the message, so the handler in
    // machine_messages.cpp must have stored the new record before this runs.
    on<P_GC_GP_GACHA_TOKEN_REWARD>(*this, [this](const P_GC_GP_GACHA_TOKEN_REWARD&) {
      SoundManager::PlayEffect("FX_Upgrade_Success");
      PopupManager::ShowToastID("AD_reward_alert_desc");
      UpdateData();
    });
    on<P_GC_REFRESH_GP_GACHA_INFO>(*this, [this](const P_GC_REFRESH_GP_GACHA_INFO&) { UpdateData(); });
    UpdateData();
  }

 private:
  void Init(size_t kind, const GPGACHA_INFO& row) {
    const REWARD_ITEM_INFO& prize = row._rewardInfo;
    goAcquireEff_[kind]->setActive(false);
    tokens_[kind]->setPath(row._resource.view());
    prizes_[kind]->setPath(StringManager::GetTextureNameFromItemType(prize.reward_ItemType, 0));
    prizeCounts_[kind]->setText(
        strings().GetCountStringFromItemType(prize.reward_ItemType, prize.reward_iteminfo_value));
    // The action keeps a reference into the table's row, so the row must live as long as the
    // button can be tapped.
    items::onTap(*prizeButtons_[kind], *this,
                 [&prize] { util::ShowPopupItemGetInfo(prize.reward_ItemType, prize.reward_iteminfoID); });
    showCount(kind);
  }

  void showCount(size_t kind) {
    if (!rowOf(kind)) return;
    goRewardEff_[kind]->setActive(hasPrize(int32_t(kind)));
    lblTokenCount_[kind]->setText(
        text::format("{0}/[ffd822]{1}[-]", state()._cnt[kind], rowOf(kind)->_collectCount));
  }

  // `resultToken`: the kind that was just won, from 1, whose slot changes once the token has arrived.
  void UpdateData(int32_t resultToken = 0) {
    for (size_t kind = 0; kind < kinds; ++kind) {
      // With resultToken 2, slot 1 waits for its animation while slots 0 and 2 are counted at
      // once. The default 0 gives -1, which matches no slot.
      if (int32_t(kind) == resultToken - 1)
        start(UpdateAcquire(kind));
      else
        showCount(kind);
    }
    const int32_t left = drawsLeft();
    const bool isOver = left == 0;
    lblTryCount_->setText(text::format("{0}/{1}", left, limit()));
    goOff_->setActive(isOver);
    lblPrice_->setColor(util::priceColor(hasPoints()));
    points_->setText(StringManager::GetStringThousandMarking(global().WalletInfo.social_value));

    // While a prize can be claimed, the whole shelf is its button.
    const bool hasReward = hasPrize(anyKind);
    items::setTouchable(*claim_, hasReward);
    claimHint_->setActive(hasReward);
    // The prizes' buttons lie inside the shelf, so they give way while it can be claimed: a tap on
    // a prize then claims instead of showing the item.
    for (const auto& prize : prizeButtons_) items::setTouchable(*prize, !hasReward);
    // The clock runs when no draw is left and a reset time is known. Otherwise it is stopped, so
    // that none keeps running from an earlier state.
    if (!isOver || state()._resetTime <= 0) return resetTime_.stop();
    resetTime_.until(state()._resetTime, text::timeLeftByClock);
  }

  // Plays the token's arrival and raises the count after it, so the number doesn't run ahead of
  // the picture. The stored state already holds the token by then.
  Routine UpdateAcquire(size_t kind) {
    co_await engine::realSeconds(0.2);
    SoundManager::PlayEffect("FX_Goods_Equip");
    slots_[kind]->getOrAdd<engine::ClipPlayer>().play("token_arrives");
    co_await util::DelayDeactiveByEffectAlive(*goAcquireEff_[kind], {}, true);
    showCount(kind);
  }

  // Takes a draw from the tap to the token: confirmation, request, capsule, then the page. Nothing
  // on the page changes before the reply, so a declined question or a missing answer can simply
  // end the routine.
  Routine OnButton_btn_gacha() {
    // Too few points, a spent limit and a missing row 0 share this toast, before the player is
    // asked or a request is sent.
    if (!canDraw()) co_return PopupManager::ShowToastID("cannot_go_gacha_alert_desc");
    if (!co_await ask(
            {.popupType = PopupType::OKCANCEL, .message = text::of("gp_gacha_check_pop_desc", price())}))
      co_return;
    const auto answer = co_await reply<P_GC_GP_GACHA_RUN>(NetworkProcess::Send_CG_GP_GACHA_RUN());
    if (!answer) co_return;
    const int32_t token = answer->_resultTokenIndex;
    // The page is updated after the popup has closed, so the token arrives in its slot where the
    // player can see it.
    co_await ask({.popupType = PopupType::GP_GACHA_RESULT, .arg = token});
    UpdateData(token);
  }

  static void OnButton_btn_token_reward() {
    if (!hasPrize(anyKind)) return;
    // One place for each kind, in the order of the slots; a kind without enough tokens keeps 0.
    // With enough of the middle kind alone the list is 0, its id, 0.
    std::vector<int32_t> tokenIds(kinds);
    for (size_t kind = 0; kind < kinds; ++kind)
      if (hasPrize(int32_t(kind))) tokenIds[kind] = rowOf(kind)->_id;
    // The reply isn't awaited here. The listener made in Show plays the sound, tells the player
    // and updates the page.
    NetworkProcess::Send_CG_GP_GACHA_TOKEN_REWARD(tokenIds);
  }

  // Each list holds one widget per slot in the order of the path's range, so one index means the
  // same kind in all of them and in the table.
  BoundList<engine::Object> slots_{this, "reward_bg/reward_slot_{0..2}"},
      goAcquireEff_{this, "reward_bg/reward_slot_{0..2}/FX_Token"},
      goRewardEff_{this, "reward_bg/reward_slot_{0..2}/FX_Compensation"},
      prizeButtons_{this, "reward_bg/reward_slot_{0..2}/reward"};
  BoundList<widget::Texture> prizes_{this, "reward_bg/reward_slot_{0..2}/reward/img"},
      tokens_{this, "reward_bg/reward_slot_{0..2}/reward_token/ico"};
  BoundList<widget::Label> prizeCounts_{this, "reward_bg/reward_slot_{0..2}/reward/label"},
      lblTokenCount_{this, "reward_bg/reward_slot_{0..2}/reward_token/label_token"};
  Part claim_{this, "reward_bg"}, claimHint_{this, "claim_hint"}, draw_{this, "btn_gacha"},
      goOff_{this, "btn_gacha/off"};
  Label lblTryCount_{this, "btn_gacha/on/label_gacha_num"}, lblPrice_{this, "btn_gacha/price/label"},
      points_{this, "purse/label"};
  Countdown resetTime_{this, "btn_gacha/off/label_off_time"};
};

// Something can be taken while the guide's entry is open and either a draw can be paid or a prize
// claimed. Points or tokens left over after the event don't count.
const GuidePageClass<BANNER_GP_Gacha, P_GC_REFRESH_GP_GACHA_INFO, P_GC_GP_GACHA_RUN,
                     P_GC_GP_GACHA_TOKEN_REWARD>
    page{Define::USER_GUIDE_POPUP::GP_GACHA, "BANNER_GP_Gacha", {.canTake = [] {
           return util::CanGpGacha() && (canDraw() || hasPrize(anyKind));
         }}};

// The capsule opens. Its argument is the kind of token, from 1.
class POPUP_common_popup_gp_gacha_result : public PopupWith<int32_t> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    // Back does nothing while the capsule opens. Refresh_Gacha gives it the meaning of the button
    // once the token is shown.
    backButtonEvent_ = BackButtonController::Keep(*this, [] {});
    resultGO_->setActive(false);
    directionGo_->setActive(true);
    start(Refresh_Gacha());
  }

 private:
  // Plays the capsule to its end, then swaps it for the token. The ways to accept are set up last,
  // so the page that asked goes on after the token has been shown.
  Routine Refresh_Gacha() {
    co_await playHeld(directionAnimation_, "common_popup_mailbox_random_2");
    directionGo_->setActive(false);
    resultGO_->setActive(true);
    // The argument counts from 1, so 3 shows row 2. With 0 or less, or without such a row, label
    // and picture stay untouched, and the popup can still be accepted.
    if (const GPGACHA_INFO* row = arg() > 0 ? rowOf(arg() - 1) : nullptr) {
      lblCount_->setText(text::of("gp_token_" + std::to_string(row->_id)) + " x1");
      txIco_->setPath(row->_resource.view());
    }
    close_->setActive(true);
    InitBack([this] { Accept(); });
    items::onTap(*btnOkGo_, *this, [this] { Accept(); });
  }

  Part resultGO_{this, "result"}, directionGo_{this, "direction"}, directionAnimation_{this, "direction/box"},
      btnOkGo_{this, "result/btn_ok"}, close_{this, "btn_close"};
  Bound<widget::Texture> txIco_{this, "result/ico_token"};
  Label lblCount_{this, "result/ico_token/label_token"};
};
const Popup<POPUP_common_popup_gp_gacha_result> result{"POPUP_common_popup_gp_gacha_result"};

}  // namespace

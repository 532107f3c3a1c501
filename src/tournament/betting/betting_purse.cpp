#include "tournament/betting/betting_purse.h"

#include "app/game_global.h"
#include "data/records/rows_plain.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "rules/content_rules.h"
#include "text/string_manager.h"
#include "tournament/betting/betting_args.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"

namespace {

using Mode = TournamentBettingInfo::Mode;

int64_t accountOf(const TOURNAMENT_BETTING_ROUND_PLAYER_INFO& player) { return player.accountSeq; }
int64_t accountOf(const TOURNAMENT_BETTING_WINNER_PLAYER_INFO& player) { return player.accountSeq; }
int64_t accountOf(const TOURNAMENT_BETTING_WINLOSE_PLAYER_INFO& player) { return player._accountId; }

std::optional<BettingPurse> purseOf(Mode::Type mode, const auto& info) {
  if (!info) return {};
  const int64_t own = global().OwnerInfo.accountSeq;
  const auto& user = info->userInfo;
  return BettingPurse{.mode = mode,
                      .times = TournamentBettingInfo::scheduled(mode),
                      .config = info->config,
                      .reserveLP = user.reserveLP,
                      .betLP = user.betLP,
                      .buyChipValue = user.buyChipValue,
                      .betChipValue = user.betChipValue,
                      .isParticipant = std::ranges::any_of(
                          info->playerInfo, [&](const auto& player) { return accountOf(player) == own; })};
}

template <class Read>
auto ofBets(Mode::Type mode, Read read) -> decltype(read(tournamentBetting().RoundBettingInfo)) {
  const TournamentBettingInfo& told = tournamentBetting();
  switch (mode) {
    case Mode::Round:
      return read(told.RoundBettingInfo);
    case Mode::Winner:
      return read(told.WinnerBettingInfo);
    case Mode::Winlose:
      return read(told.WinloseBettingInfo);
    default:
      return {};
  }
}

}  // namespace

std::optional<BettingPurse> BettingPurse::of(Mode::Type mode) {
  return ofBets(mode, [=](const auto& info) { return purseOf(mode, info); });
}

std::optional<int32_t> placeInBets(Mode::Type mode, int64_t accountSeq) {
  return ofBets(mode, [=](const auto& info) -> std::optional<int32_t> {
    if (!info) return {};
    const auto& players = info->playerInfo;
    const auto found =
        std::ranges::find_if(players, [=](const auto& player) { return accountOf(player) == accountSeq; });
    return found == players.end() ? std::nullopt : std::optional<int32_t>(found - players.begin());
  });
}

int64_t ownedBettingChips() {
  const auto& chip = tables().BettingChipInfo;
  return inventory().GetOtherItemCount(chip->reward_ItemType, chip->reward_iteminfoID);
}

std::string betAmountText(int64_t amount) {
  constexpr int64_t many = 1'000'000;
  return amount < many ? text::format("{0:N0}", amount) : StringManager::GetStringFromMoney(amount);
}

std::string rateText(int64_t betRate) { return text::format("{0:0.0}", static_cast<double>(betRate) / 10); }

std::string betRateText(int64_t betRate) {
  return betRate < 1 ? "-" : rateText(std::min(betRate, highestShownRate));
}

int64_t BettingPurse::left() const { return usesPoints() ? reserveLP - betLP : ownedBettingChips(); }

Refusal BettingPurse::whyNotTakePart() const {
  if (global().gameRecordInfo.isBeingPlaced()) return Refusal::toast("betting_LP_toast_4");
  if (isParticipant) return Refusal::toast("betting_targetuser");
  return {};
}

Refusal BettingPurse::whyNotCharge() const {
  if (const Refusal refusal = whyNotTakePart()) return refusal;
  if (TournamentBettingInfo::BettingState(mode) != TournamentBettingInfo::State::BettingTime)
    return Refusal::toast("betting_winlosebet_toast_2");
  if (usesPoints()) {
    if (reserveLP > 0) return Refusal::toast("betting_LP_toast_2");
    if (global().gameRecordInfo.ladder_point < config._LP_BettingLimit)
      return Refusal::toast("betting_LP_toast_1", config._LP_BettingLimit);
  }
  if (usesChips() && buyChipValue >= config._Chip_Buylimit) return Refusal::toast("betting_buy_toast_1");
  return {};
}

void BettingPurse::charge() const {
  if (refused(whyNotCharge())) return;
  if (usesPoints()) {
    const int64_t unit = config._LP_UsedUnit;
    const int64_t share = global().gameRecordInfo.ladder_point * config._LP_UsePercent / 100;
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::TOURNAMENT_CHARGING_BETTING_LP_POPUP,
         .arg = BettingChargeLpArg{
             ._bettingMode = mode, ._maxLp = unit > 0 ? share / unit * unit : 0, ._unitLp = unit}});
  } else if (usesChips()) {
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::TOURNAMENT_CHARGING_BETTING_CHIP_POPUP,
         .arg = BettingChargeChipArg{._bettingMode = mode,
                                     ._buyMaxChip = config._Chip_Buylimit - buyChipValue,
                                     ._ownChip = ownedBettingChips(),
                                     ._buyChipItemType = config._BuyReqItem.itemType,
                                     ._buyUnitPrice = config._BuyReqItem.itemValue,
                                     ._unitChip = config._Chip_UseUnit}});
  }
}

void BettingPurse::bet(const std::function<void(int64_t, int64_t)>& choose) const {
  if (usesPoints()) {
    if (reserveLP < 1) return charge();
    if (left() <= 0) return PopupManager::ShowToastID("betting_lp_lack");
    choose(left(), config._LP_UsedUnit);
  } else if (usesChips()) {
    const int64_t chips = ownedBettingChips();
    if (chips < 1) return charge();
    if (chips < config._Chip_UseUnit || betChipValue >= config._Chip_Uselimit)
      return PopupManager::ShowToastID("betting_Chip_alert_1");
    choose(std::min(config._Chip_Uselimit - betChipValue, chips), config._Chip_UseUnit);
  }
}

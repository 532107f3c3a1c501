// Bets on one match: of a round of the tournament, or on how the final goes.
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "data/records/rows_dice.h"
#include "data/tables/data_manager.h"
#include "items/characters/large_portrait.h"
#include "items/dice_rows/dice_holes.h"
#include "text/string_manager.h"
#include "tournament/betting/betting_args.h"
#include "tournament/betting/betting_popup.h"
#include "ui/popup_types.h"
#include "ui/user_info_arg.h"
#include "widgets/progress_bar.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

constexpr size_t coursesOfSide = BettingCourseArg::coursesOfSide;

// A side as it is shown, whatever the bets are about.
struct ShownSide {
  int64_t account = -1;
  std::string nickName, guildName;
  int64_t exp = 0;
  std::array<int32_t, 4> tournamentPrize{};
  int32_t characterID = 0, diceID = 0;
  int64_t betRate = 0;
  int64_t stake = 0;  // the player's own
};

class Side {
 public:
  Side(engine::Component* owner, const std::string& colour)
      : background{owner, "user_" + colour + "/background"},
        roundButton{owner, "betting/btn_round_group_" + colour},
        winloseButton{owner, "betting/btn_winlose_group_" + colour},
        lblSupportPercent_{owner, "betting/gauge/progress/ratio_" + colour},
        lblLv_{owner, "user_" + colour + "/info/level/lv_num"},
        lblName_{owner, "user_" + colour + "/info/lb_name"},
        lblGuildName_{owner, "user_" + colour + "/info/lb_guildname"},
        lblStake_{owner, "betting/lp_" + colour + "/label"},
        lblRate_{owner, "betting/btn_round_group_" + colour + "/dvi_rate/dvi_rate/number"},
        result_{owner, "user_" + colour + "/info/{win,lose}"},
        char_{owner, "user_" + colour + "/char/char"},
        stake_{owner, "betting/lp_" + colour},
        stakePoints_{owner, "betting/lp_" + colour + "/ico_lp"},
        stakeChips_{owner, "betting/lp_" + colour + "/ico_chip"},
        moreThan_{owner, "betting/btn_round_group_" + colour + "/dvi_rate/dvi_rate/Sprite_more_than"},
        dims_{owner, "betting/{btn_round_group,btn_winlose_group}_" + colour + "/dim"},
        txDice_{owner, "user_" + colour + "/info/dice"},
        trophies_{owner, "record_" + colour + "/icon_trophy{1,2,4,8}/Label"},
        trophyOn_{owner, trophyPart(colour, "on")},
        trophyOff_{owner, trophyPart(colour, "off")} {}

  void show(const ShownSide& side, bool isRound, bool usesPoints) {
    lblLv_->setText(std::to_string(tables().ExpToUserLevel(side.exp)));
    lblName_->setText(side.nickName);
    lblGuildName_->setText(side.guildName);
    for (const auto& mark : result_) mark->setActive(false);
    if (std::exchange(shownCharacter_, side.characterID) != side.characterID)
      GUICharacterLargePrefab::Create(side.characterID, *char_, lblName_->depth());
    const ITEM_DICE* dice = tables().GetItemInfo<ITEM_DICE>(side.diceID);
    txDice_->setPath(dice ? items::pictureOf(*dice) : "");
    roundButton->setActive(isRound);
    winloseButton->setActive(!isRound);
    lblRate_->setText(betRateText(side.betRate));
    moreThan_->setActive(side.betRate > highestShownRate);
    stake_->setActive(side.stake > 0);
    lblStake_->setText(std::to_string(side.stake));
    stakePoints_->setActive(usesPoints);
    stakeChips_->setActive(!usesPoints);
    for (size_t i = 0; i < trophies_.size(); ++i) {
      const int32_t count = side.tournamentPrize[i];
      trophies_[i]->setText(std::to_string(count));
      trophyOn_[i]->setActive(count > 0);
      trophyOff_[i]->setActive(count < 1);
    }
  }
  void showShare(float share) { lblSupportPercent_->setText(text::format("{0:0.0}%", share * 100)); }
  void setClosed(bool on) {  // the player can't bet on it; a tap says why
    for (const auto& dim : dims_) dim->setActive(on);
  }

  Part background, roundButton, winloseButton;

 private:
  // The four icons' paths. In each the trophy's number stands twice, so `BoundList` can't count them itself.
  static std::string trophyPart(const std::string& colour, std::string_view state) {
    std::string paths;
    for (const char place : {'1', '2', '4', '8'})
      paths += (paths.empty() ? "{" : ",") + std::string("icon_trophy") + place + "/icon_trophy" + place +
               "_" + std::string(state);
    return "record_" + colour + "/" + paths + "}";
  }

  Label lblSupportPercent_, lblLv_, lblName_, lblGuildName_, lblStake_, lblRate_;
  BoundList<engine::Object> result_;
  Part char_, stake_, stakePoints_, stakeChips_, moreThan_;
  BoundList<engine::Object> dims_;
  Bound<widget::Texture> txDice_;
  BoundList<widget::Label> trophies_;
  BoundList<engine::Object> trophyOn_, trophyOff_;
  int32_t shownCharacter_ = -1;
};

class POPUP_tournament_betting_popup : public BettingPopup {
 public:
  void OnInitialized() override {
    for (int32_t side = 0; side < 2; ++side) {
      items::onTap(*sides_[side].background, *this, [this, side] { ShowUserInfo(side); });
      items::onTap(*sides_[side].roundButton, *this, [this, side] { bet(side); });
      items::onTap(*sides_[side].winloseButton, *this, [this, side] { bet(side); });
    }
    items::onTap(*goBtnObserver_, *this, [this] { OnButton_btn_observation(); });
    BettingPopup::OnInitialized();
  }

 private:
  static Mode::Type current() {
    const Mode::Type mode = tournamentBetting().CurrentBettingMode();
    return mode == Mode::Winner ? Mode::None : mode;
  }
  Mode::Type mode() const override { return mode_; }
  bool isRound() const { return mode() == Mode::Round; }
  static const auto& round() { return *tournamentBetting().RoundBettingInfo; }
  static const auto& winlose() { return *tournamentBetting().WinloseBettingInfo; }
  static size_t CurrentWinloseStage() { return std::clamp(FinalTournamentInfo::ClientStage() - 1, 0, 2); }

  static std::span<const int64_t, coursesOfSide> stakesOn(int32_t side) {
    return std::span(winlose().userInfo.betValue).subspan(side * coursesOfSide).first<coursesOfSide>();
  }
  static int64_t sum(std::span<const int64_t> values) {
    return std::accumulate(values.begin(), values.end(), int64_t{0});
  }

  ShownSide sideOf(int32_t side) const {
    if (isRound()) {
      const TOURNAMENT_BETTING_ROUND_PLAYER_INFO& player = round().playerInfo[side];
      return {.account = player.accountSeq,
              .nickName = player.nickName.str(),
              .guildName = player.guildName.str(),
              .exp = player.exp,
              .tournamentPrize = player.tournamentPrize,
              .characterID = player.characterID,
              .diceID = player.diceID,
              .betRate = player.betRate,
              .stake = round().userInfo.betValue[side]};
    }
    const TOURNAMENT_BETTING_WINLOSE_PLAYER_INFO& player = winlose().playerInfo[side];
    return {.account = player._accountId,
            .nickName = player._nickName.str(),
            .guildName = player._guildName.str(),
            .exp = player._exp,
            .tournamentPrize = player.tournamentPrize,
            .characterID = player._characterID[CurrentWinloseStage()],
            .diceID = player.diceID[CurrentWinloseStage()],
            .stake = sum(stakesOn(side))};
  }

  void draw() override {
    const auto purse = BettingPurse::of(mode());
    const bool usesPoints = purse->usesPoints(), isOut{purse->whyNotTakePart()};
    mlTitle_->setText(text::of(isRound() ? "betting_title_1" : "betting_title_3"));
    goPair_->setActive(isRound());
    if (isRound()) pairText_->setText(text::of("Tournament_56", round().group));
    const std::array shown{sideOf(0), sideOf(1)};
    for (size_t side = 0; side < 2; ++side) {
      sides_[side].show(shown[side], isRound(), usesPoints);
      sides_[side].setClosed(isOut || shown[1 - side].stake > 0);
    }
    showSupport();
    const auto anyPlays = [](const auto& players) {
      return std::ranges::any_of(players, [](const auto& player) { return isPlaying(player); });
    };
    const bool isPlayed = isRound() ? anyPlays(round().playerInfo) : anyPlays(winlose().playerInfo);
    goBtnObserver_->setActive(isPlayed);
    goVs_->setActive(!isPlayed);
  }

  // A final's odds are high where few have bet, so each side's support is the other's odds.
  void showSupport() {
    const float blue =
        static_cast<float>(isRound() ? round().betValues[0] : sum(winlose().playerInfo[1].betRate));
    const float red =
        static_cast<float>(isRound() ? round().betValues[1] : sum(winlose().playerInfo[0].betRate));
    const float share = blue + red > 0 ? blue / (blue + red) : 0.5f;
    pbSupport_->setValue(share);
    sides_[0].showShare(share);
    sides_[1].showShare(1 - share);
  }

  void bet(int32_t side) {
    const auto purse = BettingPurse::of(mode());
    if (!purse || refused(purse->whyNotTakePart())) return;
    if (state() != State::BettingTime) return PopupManager::ShowToastID("cannot_betting");
    if (sideOf(1 - side).stake > 0) return PopupManager::ShowToastID("already_other_betting");
    purse->bet([&](int64_t available, int64_t unit) {
      if (isRound())
        chooseAmount(side, available, unit, purse->times.startEnd);
      else
        chooseCourse(side, available, unit, purse->times.startEnd);
    });
  }

  void chooseAmount(int32_t side, int64_t available, int64_t unit, int64_t end) {
    const ShownSide chosen = sideOf(side);
    openChild({.popupType = PopupType::TOURNAMENT_BETTING_QUANTITY_POPUP,
               .arg = BettingQuantityArg{._bettingMode = Mode::Round,
                                         ._slotIndex = side,
                                         ._accountSeq = chosen.account,
                                         ._nickName = chosen.nickName,
                                         ._betRate = chosen.betRate,
                                         ._betValue = chosen.stake,
                                         ._availableBetValue = available,
                                         ._unitValue = unit,
                                         ._bettingEndTime = end}});
  }

  void chooseCourse(int32_t side, int64_t available, int64_t unit, int64_t end) {
    BettingCourseArg arg{._slotIndex = side * static_cast<int32_t>(coursesOfSide),
                         ._accountSeq = sideOf(side).account,
                         ._nickName = sideOf(side).nickName,
                         ._betRate = winlose().playerInfo[side].betRate,
                         ._availableBetValue = available,
                         ._unitValue = unit,
                         ._bettingEndTime = end};
    std::ranges::copy(stakesOn(side), arg._betValue.begin());
    openChild({.popupType = PopupType::TOURNAMENT_BETTING_ROUND_QUANTITY_POPUP, .arg = arg});
  }

  void OnButton_btn_observation() {
    if (!BettingPurse::of(mode()) || refused(whyNotWatch())) return;
    const auto watchFirst = [](const auto& players, ObserverHelper::TYPE type) {
      const auto found = std::ranges::find_if(players, [](const auto& player) { return isPlaying(player); });
      if (found == players.end()) return PopupManager::ShowToastID("refresh_observation_data");
      watch(type, *found);
    };
    if (isRound())
      watchFirst(round().playerInfo, ObserverHelper::TYPE::TOURNAMENT);
    else
      watchFirst(winlose().playerInfo, ObserverHelper::TYPE::FINAL_TOURNAMENT);
  }

  void ShowUserInfo(int32_t side) {
    const int64_t account = BettingPurse::of(mode()) ? sideOf(side).account : -1;
    if (account > 0) openChild({.popupType = PopupType::USER_INFO, .arg = UserInfoArg{account}});
  }

  std::vector<int64_t> changes() const override {
    std::vector<int64_t> times;
    const auto add = [&times](const auto& schedule, size_t stage) {
      times.push_back(matchBegin(schedule, stage) + tellingDelay);
      times.push_back(schedule.timestampForStageEnd[stage] + tellingDelay);
    };
    if (const auto& cup = schedules()._scheduleTournamentTimeInfo; isRound() && cup) {
      const size_t stage = cup->roundBettingRound - 1;
      if (stage < cup->timestampForStageBegin.size()) add(*cup, stage);
    }
    if (const auto& theFinal = schedules()._scheduleFinalTournamentTimeInfo;
        mode() == Mode::Winlose && theFinal)
      for (size_t game = 0; game < theFinal->timestampForStageBegin.size(); ++game) add(*theFinal, game);
    return times;
  }

  const Mode::Type mode_ = current();  // other bets may open meanwhile
  std::array<Side, 2> sides_{Side(this, "blue"), Side(this, "red")};
  Label mlTitle_{this, "title/label"}, pairText_{this, "center_panel/title/pair_display/label"};
  Part goPair_{this, "center_panel/title/pair_display"}, goVs_{this, "center_panel/title/ico_vs"},
      goBtnObserver_{this, "center_panel/title/btn_observer"};
  Bound<widget::ProgressBar> pbSupport_{this, "betting/gauge/progress"};
};
const Popup<POPUP_tournament_betting_popup> registered{"POPUP_tournament_betting_popup"};

}  // namespace

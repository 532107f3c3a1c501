// Who will win the tournament? Bets on the players of its bracket, and then the way that they go through it.
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "items/icons/user_widgets.h"
#include "tournament/betting/betting_args.h"
#include "tournament/betting/betting_popup.h"
#include "ui/find.h"
#include "ui/popup_types.h"
#include "ui/user_info_arg.h"
#include "widgets/grid.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using Candidate = TOURNAMENT_BETTING_WINNER_PLAYER_INFO;

enum class InfoTypes { NORMAL, BETTING_PRIZE };

// --- a player's card

class GUIBettingPlayerInfo : public engine::Component {
 public:
  struct Shown {
    const Candidate* player = nullptr;
    InfoTypes type = InfoTypes::NORMAL;
    bool takesBets = false, isClosed = false;  // closed: to this player, whom a tap tells why
    bool usesPoints = false, isOut = false;
    int64_t stake = 0;
  };
  std::function<void()> OnButton_btn_betting;

  void Show(const Shown& shown) {
    const Candidate& player = *shown.player;
    const int64_t account = player.accountSeq;
    items::onTap(*goBetInfo_, *this, [account] {
      PopupManager::ShowPopupEx({.popupType = PopupType::USER_INFO, .arg = UserInfoArg{account}});
    });
    items::onTap(*goBetButton_, *this, [this] { OnButton_btn_betting(); });
    ITEM_UserPic& picture = ITEM_UserPic::at(*picture_);
    picture.Refresh(account, -1, -1);
    picture.ShowUserInfoPopupFlag(false);
    nickname_->setText(player.nickName.str());

    const bool showsNames = shown.type == InfoTypes::NORMAL;
    goBetButton_->setActive(shown.takesBets);
    closed_->setActive(shown.isClosed);
    goBetting_->setActive(showsNames);
    odds_->setActive(!showsNames);
    nickname_->object().setActive(showsNames);
    point_->setActive(!showsNames);
    rate_->setText(betRateText(player.betRate));
    moreThan_->setActive(player.betRate > highestShownRate);
    oddsTable_->reposition();

    const bool isFavourite = !shown.isOut && shown.stake > 0;
    dim_->setActive(shown.isOut);
    winner_->setActive(isFavourite);
    loser_->setActive(!isFavourite);
    pointIcon_->setActive(shown.usesPoints);
    chipIcon_->setActive(!shown.usesPoints);
    money_->setText(betAmountText(
        shown.takesBets ? shown.stake : static_cast<int64_t>(double(player.betRate * shown.stake) * 0.1)));
  }

 private:
  Part goBetInfo_{this, "bet"}, goBetButton_{this, "btn_bet"}, closed_{this, "btn_bet/closed"},
      goBetting_{this, "btn_bet/Label_betting"}, odds_{this, "btn_bet/dvi_rate"},
      moreThan_{this, "btn_bet/dvi_rate/dvi_rate/Sprite_more_than"}, picture_{this, "bet/ITEM_USER_PIC"},
      point_{this, "bet/point"}, pointIcon_{this, "bet/point/point_icon"},
      chipIcon_{this, "bet/point/point_icon_cheering_coins"}, dim_{this, "bet/dim"},
      winner_{this, "bet/betting_winner"}, loser_{this, "bet/betting_loser"};
  Label nickname_{this, "bet/Nickname"}, money_{this, "bet/point/money"},
      rate_{this, "btn_bet/dvi_rate/dvi_rate/number"};
  Bound<widget::Table> oddsTable_{this, "btn_bet/dvi_rate/dvi_rate"};
};

// --- the bracket. The template names each part after the places whose players it belongs to, as "4_5_6_7".

struct Tree {
  int32_t size = 0, stages = 0;

  std::string block(size_t place, int32_t width) const {
    const size_t first = place / width * width;
    std::string name = std::to_string(first);
    for (size_t i = first + 1; i < first + width; ++i) name += "_" + std::to_string(i);
    return name;
  }
  bool isLeft(size_t place) const { return place < static_cast<size_t>(size) / 2; }
  // How many places lie next to each other whose players can meet in that stage. Stages count down.
  int32_t widthOf(int32_t stage) const { return 1 << (stages - stage + 1); }
  // The lines that lead a player into the match of that stage, below "on/left" or "on/right".
  std::vector<std::string> linesInto(int32_t stage, size_t place) const {
    const int32_t own = widthOf(stage) / 2;
    std::vector<std::string> lines{block(place, own)};
    if (stage > 1) lines.push_back(block(place, own * 2) + (place / own % 2 == 0 ? "_S" : "_L"));
    return lines;
  }
};

class POPUP_tournament_betting_prediction_winner_popup : public BettingPopup {
 public:
  void OnInitialized() override {
    items::onTap(*toggle_, *this, [this] {
      infoTypes_ = infoTypes_ == InfoTypes::NORMAL ? InfoTypes::BETTING_PRIZE : InfoTypes::NORMAL;
      if (tournamentBetting().WinnerBettingInfo) draw();
    });
    for (const auto& layer : {go16Line_, go8Line_, go4Line_}) layer->setActive(false);
    goTrophy_->setActive(false);
    BettingPopup::OnInitialized();
  }

 private:
  Mode::Type mode() const override { return Mode::Winner; }
  static const auto& told() { return *tournamentBetting().WinnerBettingInfo; }
  bool takesBets() const { return state() == State::BettingTime; }

  static Tree tree() {
    const auto& schedule = schedules()._scheduleTournamentTimeInfo;
    const int32_t stages = std::max(schedule ? schedule->winnerBettingStartRound : 0, 2);
    if (stages <= 4) return {1 << stages, stages};
    engine::logError("bets on a tournament of " + std::to_string(stages) + " stages");
    return {};
  }

  engine::Object* slot(const Tree& tree, size_t place) const {
    const size_t half = tree.size / 2;
    engine::Object& side = tree.size == 4 ? *(tree.isLeft(place) ? left4_ : right4_)
                                          : *(tree.isLeft(place) ? left16_ : right16_);
    const size_t index = place % half + (tree.size == 8 ? 2 : 0);  // eight stand in the middle of sixteen
    return index < side.childCount() ? &side.child(index) : nullptr;
  }
  engine::Object& lineLayer(const Tree& tree) const {
    if (tree.size == 16) return *go16Line_;
    return tree.size == 8 ? *go8Line_ : *go4Line_;
  }

  // A player is out once the tournament has left that player's stage, or somebody has passed it whom the
  // player could have met there.
  static bool isOut(const Tree& tree, size_t place) {
    const int32_t stage = told().playerInfo[place].stage;
    const int32_t present = cup().stage();
    if (present > 0 && stage > present) return true;
    if (stage < 1 || stage > tree.stages) return false;
    const int32_t width = tree.widthOf(stage);
    const size_t first = place / width * width;
    return std::ranges::any_of(
        std::span(told().playerInfo).subspan(first, width),
        [&](const Candidate& other) { return other.accountSeq > 0 && other.stage < stage; });
  }

  void draw() override {
    lblPredictButton_->setText(text::of(toggleKey()));
    const Tree tree = POPUP_tournament_betting_prediction_winner_popup::tree();
    drawPlayers(tree);
    const bool waits = state() == State::WaitResult;
    goTrophy_->setActive(waits);
    center_->setActive(!waits);
    for (const auto& layer : {go16Line_, go8Line_, go4Line_}) layer->setActive(false);
    if (tree.size == 0) return;
    lineLayer(tree).setActive(waits);
    SetLineInfo(tree);
    SetObserveInfo(tree);
  }

  std::string_view toggleKey() const {
    if (infoTypes_ == InfoTypes::NORMAL) return takesBets() ? "betting_16popup_btn" : "betting_16popup_btn_3";
    return takesBets() ? "betting_16popup_btn2" : "betting_16popup_btn_4";
  }

  void drawPlayers(const Tree& tree) {
    go4_->setActive(tree.size == 4);
    go16_8_->setActive(tree.size != 4);
    for (const auto& side : {left16_, right16_, left4_, right4_})
      for (size_t i = 0; i < side->childCount(); ++i) side->child(i).setActive(false);
    const auto purse = BettingPurse::of(Mode::Winner);
    const bool usesPoints = purse->usesPoints(), isClosed{purse->whyNotTakePart()};
    for (size_t place = 0; place < static_cast<size_t>(tree.size); ++place) {
      engine::Object* object = slot(tree, place);
      const Candidate& player = told().playerInfo[place];
      if (!object || player.accountSeq <= 0) continue;
      object->setActive(true);
      auto& card = object->getOrAdd<GUIBettingPlayerInfo>();
      card.OnButton_btn_betting = [this, place] { bet(place); };
      card.Show({.player = &player,
                 .type = infoTypes_,
                 .takesBets = takesBets(),
                 .isClosed = isClosed,
                 .usesPoints = usesPoints,
                 .isOut = isOut(tree, place),
                 .stake = told().userInfo.betValue[place]});
    }
  }

  void SetLineInfo(const Tree& tree) {
    engine::Object& layer = lineLayer(tree);
    const auto part = [&](size_t place, const std::string& name) {
      return util::Find(layer, std::string(tree.isLeft(place) ? "on/left/" : "on/right/") + name);
    };
    const auto setLines = [&](size_t place, int32_t lastStage, bool on) {
      for (int32_t stage = tree.stages; stage >= lastStage; --stage)
        for (const std::string& name : tree.linesInto(stage, place))
          if (const auto line = part(place, name)) line->setActive(on);
    };
    for (size_t place = 0; place < static_cast<size_t>(tree.size); ++place) setLines(place, 1, false);
    for (size_t place = 0; place < static_cast<size_t>(tree.size); ++place) {
      const Candidate& player = told().playerInfo[place];
      if (player.accountSeq > 0 && !isOut(tree, place)) setLines(place, std::max(player.stage, 1), true);
    }
  }

  // Somebody who plays that stage's match of the players from `place` on, while it can be watched.
  static const Candidate* findPlaying(int32_t stage, size_t place, int32_t width) {
    for (const Candidate& player : std::span(told().playerInfo).subspan(place, width))
      if (player.stage == stage && isPlaying(player)) return &player;
    return nullptr;
  }

  engine::Ref<engine::Object> watchButton(const Tree& tree, int32_t stage, size_t place) const {
    if (stage == 1) return util::Find(lineLayer(tree), "watch_game_final");
    const std::string side = tree.isLeft(place) ? "watch_game_left/" : "watch_game_right/";
    return util::Find(lineLayer(tree), side + tree.block(place, tree.widthOf(stage)));
  }

  // A match that is being played can be watched from its place in the bracket.
  void SetObserveInfo(const Tree& tree) {
    for (int32_t stage = tree.stages; stage >= 1; --stage) {
      const int32_t width = tree.widthOf(stage);
      for (size_t place = 0; place < static_cast<size_t>(tree.size); place += width) {
        const auto button = watchButton(tree, stage, place);
        if (!button) continue;
        button->setActive(findPlaying(stage, place, width) != nullptr);
        items::onTap(*button, *this, [=, this] { watchMatch(stage, place, width); });
      }
    }
  }

  void watchMatch(int32_t stage, size_t place, int32_t width) const {
    if (refused(whyNotWatch())) return;
    if (const Candidate* player = findPlaying(stage, place, width))
      watch(ObserverHelper::TYPE::TOURNAMENT, *player);
    else
      PopupManager::ShowToastID("refresh_observation_data");
  }

  void bet(size_t place) {
    const auto purse = BettingPurse::of(Mode::Winner);
    if (!purse || refused(purse->whyNotTakePart())) return;
    purse->bet([&](int64_t available, int64_t unit) {
      const Candidate& player = told().playerInfo[place];
      openChild({.popupType = PopupType::TOURNAMENT_BETTING_QUANTITY_POPUP,
                 .arg = BettingQuantityArg{._bettingMode = Mode::Winner,
                                           ._slotIndex = static_cast<int32_t>(place),
                                           ._accountSeq = player.accountSeq,
                                           ._nickName = player.nickName.str(),
                                           ._betRate = player.betRate,
                                           ._betValue = told().userInfo.betValue[place],
                                           ._availableBetValue = available,
                                           ._unitValue = unit,
                                           ._bettingEndTime = purse->times.startEnd}});
    });
  }

  std::vector<int64_t> changes() const override {
    const auto& schedule = schedules()._scheduleTournamentTimeInfo;
    if (!schedule) return {};
    return {schedule->timestampForStageEnd.begin(), schedule->timestampForStageEnd.end()};
  }

  // Looks only at the first round, whose players stand side by side.
  bool isMatchLate() const override {
    const auto& schedule = schedules()._scheduleTournamentTimeInfo;
    const int32_t stage = cup().stage();
    if (!schedule || !tournamentBetting().WinnerBettingInfo || stage < 1) return false;
    const size_t index = stage - 1;
    const int64_t begin = matchBegin(*schedule, index) + tellingDelay;
    if (now() < begin || now() >= schedule->timestampForStageEnd[index]) return false;
    const auto& players = told().playerInfo;
    for (size_t i = 0; i < players.size(); i += 2)
      if (players[i].stage == stage && players[i + 1].stage == stage && !isPlaying(players[i])) return true;
    return false;
  }

  InfoTypes infoTypes_ = InfoTypes::NORMAL;
  Part go16_8_{this, "16_8"}, go4_{this, "4"}, left16_{this, "16_8/group_left"},
      right16_{this, "16_8/group_right"}, left4_{this, "4/group_left"}, right4_{this, "4/group_right"},
      goTrophy_{this, "trophy"}, center_{this, "center"}, go16Line_{this, "16_8/16_line"},
      go8Line_{this, "16_8/8_line"}, go4Line_{this, "4/4_line"}, toggle_{this, "btn_estimated_amount"};
  Label lblPredictButton_{this, "btn_estimated_amount/Label"};
};
const Popup<POPUP_tournament_betting_prediction_winner_popup> registered{
    "POPUP_tournament_betting_prediction_winner_popup"};

}  // namespace

// The bracket of one group of players, for every tournament that has one. It shows two, four or eight
// players, who has won, who plays and can be watched, and leads whose turn it is to the waiting room. A kind
// of tournament derives its screen, and says where the data come from, what it is called and what is asked:
//
//   struct GUItournamentMatch : BracketScreen {
//     View view() const override { return viewOf(cup()); }
//     std::string roundTitle(const View& now) const override { return text::of("Tournament_34", ...); }
//     ...
//   };
//
// Its template is a variant of `frames/bracket` (content/ui/tournament). `SetMatchList_Observer()` draws the
// model anew: the screen calls it when a group's table comes, the scene's controller when the player's entry
// comes, after it has asked `takeReload()`.
#pragma once

#include <set>

#include "app/tournament_state.h"
#include "items/icons/user_widgets.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

// A player's place in it. Templates "TOURNAMENT_CHARACTER_TABLE_LEFT" and "..._RIGHT".
class BracketPlace : public engine::Component {
 public:
  void Show(const USER_TOURNAMENT_PLAYER_INFO& player, bool isRed);
  void SetOff(bool isOut);

 private:
  items::Part goAbstain_{this, "pivot/front/abstain"}, goOff_{this, "pivot/front/off"};
  items::Part goRedLine_{this, "pivot/front/line_red"}, goBlueLine_{this, "pivot/front/line_blue"};
  items::Part picture_{this, "pivot/front/PI_User"};
  Bound<widget::Label> lblName_{this, "pivot/front/Name_Label"}, lblGuild_{this, "pivot/front/Guild_Label"};
  bool isTaken_ = false;
};

class BracketScreen : public UIRootEx {
 public:
  static constexpr float refusalPause = 2;  // seconds until a table that was refused is asked for again
  // Where a moment lies in the present stage. GUIDE, in which the result is shown, is for the league's final.
  enum TIME_TYPE { BEFORE_START, AFTER_START, END, NEXT, COMPLETE, GUIDE };
  static TIME_TYPE timeTypeOf(const std::optional<StageTimes>& times, bool isFinal, int64_t now);
  static int64_t endOf(TIME_TYPE phase, const StageTimes& times);  // not of GUIDE
  // What is going on in a phase of this stage. `playing` tells that the matches run, `nextRound` which round
  // comes next, unless that is the final.
  static std::string phaseText(TIME_TYPE phase, int32_t stage, const std::string& playing,
                               const std::string& nextRound);
  // A phase is over: asks the servers twice a second what follows, until an answer draws the screen anew.
  // Only after the matches themselves the table is asked for, and the entry comes with it.
  static engine::Routine askWhatFollows(TIME_TYPE phase, widget::Label& time, widget::Label& state,
                                        std::function<void()> askTable, std::function<void()> askEntry);

  // Whether the table has to be asked for when the player's next entry comes. That is so after the time to join
  // a match, and when a new stage begins.
  class Reload {
   public:
    void expectAfter(TIME_TYPE phase) {
      if (phase == AFTER_START || phase == NEXT) expected_ = phase;
    }
    // True once after each of them, but not for who has a match in this stage. During them it would go on for
    // ever: the player's entry comes with every table.
    bool take(TIME_TYPE now, bool hasMatch) {
      if (!expected_ || expected_ == now) return false;
      expected_.reset();
      return !hasMatch;
    }

   private:
    std::optional<TIME_TYPE> expected_;
  };

  void Initialize() override;
  void SetMatchList_Observer();
  void askTableLater();  // the table was refused
  bool takeReload() { return reload_.take(view().timeType(now()), view().hasMatch); }

 protected:
  struct View {
    int32_t stage = 0;  // 1 is the final
    std::optional<StageTimes> times;
    bool isFinal = false, hasMatch = false;  // the player, in this stage
    int32_t groupCount = 0;
    // --- the group shown; no players without a table
    int32_t group = 0, beginStage = 0;
    std::span<const USER_TOURNAMENT_PLAYER_INFO> players = {};
    // --- what the player wants to watch
    int64_t* observerTargetAccountSeq = nullptr;
    bool* IsImmediatelyMatchUpdate = nullptr;

    TIME_TYPE timeType(int64_t now) const { return timeTypeOf(times, isFinal, now); }
    int32_t wins(size_t place) const {  // an empty place has none, whatever stage it names
      return players[place].accountSeq > 0 ? beginStage - players[place].stage : 0;
    }
  };
  static View viewOf(auto& bracket) {
    View view{.stage = bracket.stage(),
              .times = bracket.stageTimes(),
              .isFinal = bracket.IsFinalStage(),
              .hasMatch = bracket.hasMatch(),
              .groupCount = bracket.matchTableInfo ? bracket.matchTableInfo->groupCount : 0,
              .observerTargetAccountSeq = &bracket.observerTargetAccountSeq,
              .IsImmediatelyMatchUpdate = &bracket.IsImmediatelyMatchUpdate};
    if (const auto& table = bracket.matchTableInGroup) {
      view.group = table->group;
      view.beginStage = table->beginStage;
      const int32_t count = table->playernumInGroup;
      if (count == 2 || count == 4 || count == 8) view.players = std::span(table->players).first(count);
    }
    return view;
  }

  // --- what differs from tournament to tournament
  virtual View view() const = 0;
  virtual std::string tournamentName() const = 0;
  virtual std::string roundTitle(const View& now) const = 0;
  virtual std::string playingText(const View& now) const = 0;    // this round is being played
  virtual std::string nextRoundText(const View& now) const = 0;  // it is over; the next is not the final
  virtual void askTable() = 0;  // of the present stage, and the player's entry
  virtual void askEntry() = 0;
  virtual void askGroup(int32_t group) = 0;
  virtual void askGroupAgain() = 0;                 // before watching: somebody may have finished meanwhile
  virtual void enterRoom() = 0;                     // the player's match can be joined
  virtual void followPhase() = 0;                   // the matches are over
  virtual void openTab(PopupType::Type popup) = 0;  // TOURNAMENT_INFO, TOURNAMENT_RULE or TOURNAMENT_REWARD
  virtual void openList() = 0;                      // the button beside the tabs

 private:
  engine::Object& layout(size_t players) const;
  engine::Routine build(size_t players);
  engine::Routine askTableAgain();
  void draw(const View& now);
  void drawLines(const View& now);
  void drawPairs(const View& now);
  engine::Routine StartingDirection(size_t players, bool immediately);
  engine::Routine drawWins(size_t players, bool immediately);
  engine::Routine CheckRemainTime();
  void watch(int64_t first, int64_t second);
  void moveGroup(int32_t step);

  Bound<widget::Label> lblGroup_{this, "Anchor/Time/RoundLabel"}, lblLimitTime_{this, "Anchor/Time/max/time"};
  Bound<widget::Label> lblButton_{this, "Anchor/Time/max/label"},
      lblName_{this, "Anchor/Trophy_Ribbon/Label"};
  Bound<engine::Object> goTrophyRibbonObj_{this, "Anchor/Trophy_Ribbon"}, goTimeObj_{this, "Anchor/Time"};
  Bound<engine::Object> goGroupMoveBtnLeft_{this, "Anchor/NextRoundIconLeft"};
  Bound<engine::Object> goGroupMoveBtnRight_{this, "Anchor/NextRoundIconRight"};
  BoundList<engine::Object> goStateRoot_{this, "Anchor/{2,4,8}_team"};
  BoundList<engine::Object> goTabButton_{this,
                                         "Anchor/tab/{btn_tab_Information,bnt_tab_Rule,btn_tab_Reward}"};
  Bound<engine::Object> list_{this, "Anchor/tab/btn_tab_Matching"};

  std::map<size_t, std::vector<engine::Ref<BracketPlace>>> mapPlayerTable_;  // by the size of the group
  size_t building_ = 0;                    // the size of the group whose places are being made just now
  std::set<int32_t> animationPlayedList_;  // stages whose opening was shown in this visit
  Reload reload_;
};

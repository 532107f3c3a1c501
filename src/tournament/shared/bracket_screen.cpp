/*
 * Draws a tournament group as a bracket of 2, 4 or 8 places and lets the player watch its matches.
 * `SetMatchList_Observer` takes the current table, has the places built if this size has none yet,
 * and passes on to `draw`. That fills the places and pairs and starts two routines: one counts the
 * phase down and then asks for what follows, the other plays the opening and lights the winners'
 * lines. Routines read `view()` again after a wait, as the table may have changed. A wish to watch
 * is stored, and the next `draw` fulfils it.
 */
#include "tournament/shared/bracket_screen.h"

#include "app/game_global.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "text/string_manager.h"
#include "tournament/observer_helper.h"
#include "tournament/shared/phase_clock.h"
#include "ui/find.h"
#include "ui/popup_types.h"
#include "ui/wait_lock.h"

using engine::Object;

namespace {

// One class serves both prefabs. The side shows only in the prefab that `build` picks and in the
// colour that `Show` is told.
const TemplateClass<BracketPlace> registered{"BracketPlace", "TOURNAMENT_CHARACTER_TABLE_LEFT"};
const TemplateUseOf<BracketPlace> onTheRight{"TOURNAMENT_CHARACTER_TABLE_RIGHT"};

constexpr float small = 0.8F;  // pictures

// A winner's line in the bracket. It is lit once one of the places from `first` to `last` has won `wins`
// matches.
struct Line {
  std::string_view path;
  size_t first, last;
  int32_t wins;
};
constexpr Line linesOf2[] = {{"line_red/red_win", 0, 0, 1}, {"line_blue/blue_win", 1, 1, 1}};
constexpr Line linesOf4[] = {{"line_red/1p_win", 0, 0, 1},  {"line_red/2p_win", 1, 1, 1},
                             {"line_blue/3p_win", 2, 2, 1}, {"line_blue/4p_win", 3, 3, 1},
                             {"line_red/red_win", 0, 1, 2}, {"line_blue/blue_win", 2, 3, 2}};
// One win belongs to a single place, two to a pair of places, three to a half. If the place with
// index 5 has won twice, `6p_win` and `3g_win` are lit, while `blue_win` still waits for a third
// win.
constexpr Line linesOf8[] = {
    {"line_red/1p_win", 0, 0, 1},  {"line_red/2p_win", 1, 1, 1},   {"line_red/3p_win", 2, 2, 1},
    {"line_red/4p_win", 3, 3, 1},  {"line_blue/5p_win", 4, 4, 1},  {"line_blue/6p_win", 5, 5, 1},
    {"line_blue/7p_win", 6, 6, 1}, {"line_blue/8p_win", 7, 7, 1},  {"line_red/1g_win", 0, 1, 2},
    {"line_red/2g_win", 2, 3, 2},  {"line_blue/3g_win", 4, 5, 2},  {"line_blue/4g_win", 6, 7, 2},
    {"line_red/red_win", 0, 3, 3}, {"line_blue/blue_win", 4, 7, 3}};
// What a bracket of 8 needs. Smaller ones have no lines for the later rounds, which then pass
// without a pause.
constexpr int32_t rounds = 3;

// A match of the bracket. It is played by the first two of the places from `first` to `last` that have won
// `wins` matches.
struct Pair {
  std::string_view place, mark;
  size_t first, last;
  int32_t wins;
};
constexpr Pair pairsOf2[] = {{"vs/1p2pObj", "1p_vs_2p", 0, 1, 0}};
constexpr Pair pairsOf4[] = {{"vs/1p2pObj", "1p_vs_2p", 0, 1, 0},
                             {"vs/3p4pObj", "3p_vs_4p", 2, 3, 0},
                             {"vs/1g2gObj", "1g_vs_2g", 0, 3, 1}};
constexpr Pair pairsOf8[] = {{"vs/1p2pObj", "1p_vs_2p", 0, 1, 0},      {"vs/3p4pObj", "3p_vs_4p", 2, 3, 0},
                             {"vs/5p6pObj", "5p_vs_6p", 4, 5, 0},      {"vs/7p8pObj", "7p_vs_8p", 6, 7, 0},
                             {"vs/1g2gObj", "1g_vs_2g", 0, 3, 1},      {"vs/3g4gObj", "3g_vs_4g", 4, 7, 1},
                             {"vs/redblueObj", "red_vs_blue", 0, 7, 2}};

// Expects 2, 4 or 8: whatever isn't 2 or 4 gets the table of 8, and `layout` chooses the same way.
// One arm is spelled out as a span because two arrays of different lengths would otherwise decay
// to pointers and lose their size.
std::span<const Line> linesOf(size_t players) {
  if (players == 2) return linesOf2;
  return players == 4 ? std::span<const Line>(linesOf4) : linesOf8;
}
std::span<const Pair> pairsOf(size_t players) {
  if (players == 2) return pairsOf2;
  return players == 4 ? std::span<const Pair>(pairsOf4) : pairsOf8;
}

// A path that the layout lacks is passed over in silence.
void show(const Object& root, std::string_view path, bool on) {
  if (const auto part = util::Find(root, path)) part->setActive(on);
}

// An object without a clip player just becomes visible.
void appear(Object& object, std::string_view clip) {
  object.setActive(true);
  if (const auto player = object.get<engine::ClipPlayer>()) player->play(clip);
}

}  // namespace

// --- a player's place

void BracketPlace::Show(const USER_TOURNAMENT_PLAYER_INFO& player, bool isRed) {
  // An account number of 0 or less marks a free place, which gets the empty picture, the abstain
  // sign and no name.
  isTaken_ = player.accountSeq > 0;
  ITEM_UserPic& picture = ITEM_UserPic::at(*picture_);
  picture.ShowUserInfoPopupFlag(false);
  if (isTaken_)
    picture.Refresh(player.accountSeq, player.mcc, player.pin);
  else
    picture.SetEmpty();
  // Places are kept from one table to the next, so the scale, the off mark and the coloured lines
  // that an earlier `SetOff` changed are put back here.
  picture_->setScale({small, small, 1});
  goAbstain_->setActive(!isTaken_);
  goOff_->setActive(false);
  goRedLine_->setActive(isRed);
  goBlueLine_->setActive(!isRed);
  const std::string level = std::to_string(tables().ExpToUserLevel(player.exp));
  lblName_->setText(isTaken_ ? text::of("s1130") + level + " " + player.nickName.str() : "");
  lblGuild_->setText(player.guildName.str());
}

// Dims a loser, and a free place too, though only a real player gets the off mark. The dimmed
// picture has a scale of 0.8 * 0.8 = 0.64. Calling it with false doesn't bring a hidden line back;
// only `Show` does.
void BracketPlace::SetOff(bool isOut) {
  const bool isDim = isOut || !isTaken_;
  goOff_->setActive(isOut && isTaken_);
  if (isDim) items::hide(goRedLine_, goBlueLine_);
  const float scale = isDim ? small * 0.8F : small;
  picture_->setScale({scale, scale, 1});
}

// --- a visit

void BracketScreen::Initialize() {
  UIRootEx::Initialize();
  InitBack();
  *view().observerTargetAccountSeq = -1;
  reload_ = {};
  building_ = 0;
  // Forgetting the stages makes the opening play again in each visit. The places in
  // `mapPlayerTable_` aren't cleared here.
  animationPlayedList_.clear();
  items::hide(goTrophyRibbonObj_, goTimeObj_, goGroupMoveBtnLeft_, goGroupMoveBtnRight_);
  for (const auto& root : goStateRoot_) root->setActive(false);
  constexpr PopupType::Type tabs[] = {PopupType::TOURNAMENT_INFO, PopupType::TOURNAMENT_RULE,
                                      PopupType::TOURNAMENT_REWARD};
  for (size_t i = 0; i < std::size(tabs); ++i)
    items::onTap(*goTabButton_[i], *this, [this, popup = tabs[i]] { openTab(popup); });
  // Groups count from 1, so a smaller number means that no table has come yet. The call at the end
  // then sets only the titles and returns.
  if (view().group < 1) askTable();
  items::onTap(*list_, *this, [this] { openList(); });
  items::onTap(*goGroupMoveBtnLeft_, *this, [this] { moveGroup(-1); });
  items::onTap(*goGroupMoveBtnRight_, *this, [this] { moveGroup(1); });
  SetMatchList_Observer();
}

void BracketScreen::askTableLater() { restart(askTableAgain(), "askTableAgain"); }

engine::Routine BracketScreen::askTableAgain() {
  co_await engine::seconds(refusalPause);
  askTable();
}

Object& BracketScreen::layout(size_t players) const {
  return *goStateRoot_[players == 2 ? 0 : players == 4 ? 1 : 2];
}

// Makes the places of a group of this size, one in each frame so that the screen doesn't halt.
engine::Routine BracketScreen::build(size_t players) {
  // Marks this size as being built, so that a table that arrives between two frames doesn't start
  // the same work anew.
  building_ = players;
  {
    // The lock ends with this block, before the bracket is drawn.
    const WaitLock lock;
    std::vector<engine::Ref<BracketPlace>> places;
    for (size_t i = 0; i < players; ++i) {
      const auto place = util::Find(layout(players), "PI_PLAYER" + std::to_string(i + 1));
      if (!place) co_return;
      places.emplace_back(&items::placed<BracketPlace>(
          *place, i < players / 2 ? "Prefab/GUI/Tournament/TOURNAMENT_CHARACTER_TABLE_LEFT"
                                  : "Prefab/GUI/Tournament/TOURNAMENT_CHARACTER_TABLE_RIGHT"));
      co_await engine::nextFrame();
    }
    // Stored only when all places are made, so an entry in the map means a complete set.
    mapPlayerTable_[players] = std::move(places);
    building_ = 0;
  }
  // The group may have changed during the frames above, so the current table is looked at again
  // instead of drawing for `players`.
  SetMatchList_Observer();
}

// --- drawing

BracketScreen::TIME_TYPE BracketScreen::timeTypeOf(const std::optional<StageTimes>& times, bool isFinal,
                                                   int64_t now) {
  // With begin 100, joinsEnd 160 and end 400, the time 99 gives BEFORE_START, 160 still
  // AFTER_START, and 161 to 399 END. From 400 on it is NEXT, or COMPLETE in a final and strictly
  // between `matchesEnd` and `resultBegin`. Without times it is COMPLETE.
  if (!times) return COMPLETE;
  if (now < times->begin) return BEFORE_START;
  if (now <= times->joinsEnd) return AFTER_START;
  if (now < times->end) return END;
  if (times->matchesEnd < now && now < times->resultBegin) return COMPLETE;
  return isFinal ? COMPLETE : NEXT;
}

// The moment to which the phase is counted down. For END it lies `lingers` after the end itself,
// which also puts off the first question for the next table. Phases not named here run to the
// begin of the results.
int64_t BracketScreen::endOf(TIME_TYPE phase, const StageTimes& times) {
  switch (phase) {
    case BEFORE_START:
      return times.begin;
    case AFTER_START:
      return times.joinsEnd;
    case END:
      return times.end + StageTimes::lingers;
    case NEXT:
      return times.next;
    default:
      return times.resultBegin;
  }
}

std::string BracketScreen::phaseText(TIME_TYPE phase, int32_t stage, const std::string& playing,
                                     const std::string& nextRound) {
  switch (phase) {
    case BEFORE_START:
      return text::of("Tournament_30");
    case AFTER_START:
      return text::of("Tournament_31");
    case END:
      return playing;
    case NEXT:
      return stage == 2 ? text::of("Tournament_87") : nextRound;
    case GUIDE:
      return text::of("Tournament_51");
    default:
      return text::of("Tournament_59");
  }
}

// The player's own match goes first: while it can be joined, its room is entered and nothing is
// drawn. The titles are set before the other exits, so they show even while the table or the
// places are still missing.
void BracketScreen::SetMatchList_Observer() {
  const View now = view();
  const TIME_TYPE phase = now.timeType(::now());
  if (phase == AFTER_START && now.hasMatch) return enterRoom();
  lblName_->setText(tournamentName());
  lblGroup_->setText(now.isFinal ? text::of("Tournament_22") : roundTitle(now));
  lblButton_->setText(phaseText(phase, now.stage, playingText(now), nextRoundText(now)));
  // They come back in `StartingDirection`, once the winners' lines are drawn.
  items::hide(goGroupMoveBtnLeft_, goGroupMoveBtnRight_);
  if (now.group < 1) return;  // its table is on the way
  if (now.players.empty()) return MLog::LogCritical("a group that no bracket is drawn for");
  const size_t players = now.players.size();
  if (mapPlayerTable_.contains(players)) return draw(now);
  // If this size is already being built, returning is enough, because `build` calls this method
  // again when it is done.
  if (building_ != players) restart(build(players), "build");
}

void BracketScreen::draw(const View& now) {
  const size_t players = now.players.size();
  // The layout of a stage whose opening hasn't been played stays hidden, so that
  // `StartingDirection` can let it appear. Layouts of other sizes are hidden in any case.
  for (const auto& root : goStateRoot_)
    root->setActive(root.get() == &layout(players) && animationPlayedList_.contains(now.stage));
  const auto& places = mapPlayerTable_[players];
  // The first half is red: of 8 places, those with the indices 0 to 3.
  for (size_t i = 0; i < players; ++i)
    if (places[i]) places[i]->Show(now.players[i], i < players / 2);
  drawLines(now);
  // Has to come after `Show`, which would undo the dimming of the losers.
  drawPairs(now);
  restart(CheckRemainTime(), "CheckRemainTime");
  // The flag holds for one drawing: it is read and cleared together, so the next table is drawn
  // with its pauses again.
  restart(StartingDirection(players, std::exchange(*now.IsImmediatelyMatchUpdate, false)),
          "StartingDirection");

  // Cleared before it is looked at, so a wish that can't be fulfilled ends with one toast and
  // isn't tried again with each new table.
  const int64_t target = std::exchange(*now.observerTargetAccountSeq, -1);
  if (target < 1) return;
  const auto found = std::ranges::find(now.players, target, &USER_TOURNAMENT_PLAYER_INFO::accountSeq);
  if (found != now.players.end() && found->playingGame) return observerHelper().JoinForObserver(*found);
  PopupManager::ShowToastID("Tournament_35");
}

// Lit lines stay hidden until `drawWins` draws them, round by round.
void BracketScreen::drawLines(const View& now) {
  const Object& root = layout(now.players.size());
  for (const std::string_view side : {"line_red", "line_blue", "line_bg"}) show(root, side, false);
  for (const Line& line : linesOf(now.players.size())) show(root, line.path, false);
}

void BracketScreen::drawPairs(const View& now) {
  const size_t players = now.players.size();
  const Object& root = layout(players);
  const auto& places = mapPlayerTable_[players];
  // Hides the marks and buttons as a whole, since their paths lie below it. They are prepared here
  // all the same, and `StartingDirection` shows them if the time is right.
  show(root, "vs", false);
  for (const Pair& pair : pairsOf(players)) {
    const auto place = util::Find(root, pair.place);
    if (!place) continue;
    std::vector<size_t> two;
    // Finds who has come this far. For `1g_vs_2g` it looks through the indices 0 to 3 for one win;
    // if 1 and 2 won their first matches, these are the two. More wins count as well, so a pair is
    // still found after its match is decided.
    for (size_t i = pair.first; i <= pair.last && two.size() < 2; ++i)
      if (now.wins(i) >= pair.wins) two.push_back(i);
    show(*place, pair.mark, false);
    show(*place, "btn_observer", false);
    if (two.size() < 2) continue;
    const USER_TOURNAMENT_PLAYER_INFO &one = now.players[two[0]], &other = now.players[two[1]];
    // The pairs are ordered by round, so the latest match has the last word. If place 0 has one
    // win and place 2 has two, the first pair leaves 0 bright and `1g_vs_2g` then dims it.
    if (places[two[0]]) places[two[0]]->SetOff(now.wins(two[0]) < now.wins(two[1]));
    if (places[two[1]]) places[two[1]]->SetOff(now.wins(two[1]) < now.wins(two[0]));
    // Matches of earlier stages dim their losers but get neither mark nor button.
    if (one.stage != now.stage || other.stage != now.stage) continue;
    // The mark stands for a match that neither is playing, the button for one that both are in.
    // While only one of them plays, neither is shown.
    show(*place, pair.mark, !one.playingGame && !other.playingGame);
    show(*place, "btn_observer", one.playingGame && other.playingGame);
    // The tap comes long after `now` is gone, so the account numbers are copied into the handler.
    if (const auto button = util::Find(*place, "btn_observer"))
      items::onTap(*button, *this,
                   [this, first = one.accountSeq, second = other.accountSeq] { watch(first, second); });
  }
}

engine::Routine BracketScreen::StartingDirection(size_t players, bool immediately) {
  if (const int32_t stage = view().stage; !animationPlayedList_.contains(stage)) {
    co_await engine::seconds(0.5);
    // Noted after the first pause and before anything appears. Broken off earlier, the opening
    // begins anew with the next table; broken off later, the ribbon and the time are simply
    // switched on below and `draw` shows the layout.
    animationPlayedList_.insert(stage);
    appear(*goTrophyRibbonObj_, "common_popup_scale_x");
    co_await engine::seconds(0.5);
    appear(*goTimeObj_, "common_stamp_in");
    co_await engine::seconds(0.5);
    appear(layout(players), "tournament_list_star_" + std::to_string(players) + "team");
  } else {  // a new table may have broken the opening off
    goTrophyRibbonObj_->setActive(true);
    goTimeObj_->setActive(true);
  }
  co_await drawWins(players, immediately);
  // Drawing the wins took a while, so the table and the clock are read again.
  const View now = view();
  goGroupMoveBtnLeft_->setActive(now.groupCount > 1);
  goGroupMoveBtnRight_->setActive(now.groupCount > 1);
  if (!immediately) co_await engine::seconds(0.6);
  show(layout(players), "vs", now.times && now.times->begin < ::now() && ::now() <= now.times->end);
}

engine::Routine BracketScreen::drawWins(size_t players, bool immediately) {
  const View now = view();
  // A table of another size doesn't fit this layout any more.
  if (now.players.size() != players) co_return;
  const Object& root = layout(players);
  for (const std::string_view side : {"line_red", "line_blue"}) show(root, side, true);
  if (const auto ground = util::Find(root, "line_bg")) appear(*ground, "line_bg");
  if (!immediately) co_await engine::seconds(0.6);
  for (int32_t round = 1; round <= rounds; ++round) {
    bool any = false;
    for (const Line& line : linesOf(players)) {
      if (line.wins != round) continue;
      bool isLit = false;
      // One place with enough wins lights the line: `1g_win` needs two wins at index 0 or 1.
      for (size_t i = line.first; i <= line.last; ++i) isLit |= now.wins(i) >= round;
      const auto drawn = isLit ? util::Find(root, line.path) : nullptr;
      if (drawn) appear(*drawn, "line_win");
      any |= isLit;
    }
    // Only a round that lit something is given time. When just the first matches are decided,
    // there is one pause and the later rounds add none.
    if (any && !immediately) co_await engine::seconds(0.6);
  }
}

// --- the time

engine::Routine BracketScreen::CheckRemainTime() {
  const View now = view();
  const TIME_TYPE phase = now.timeType(::now());
  if (!now.times) co_return;
  const int64_t end = endOf(phase, *now.times);
  reload_.expectAfter(phase);
  co_await countPhaseDown(*lblLimitTime_, end);
  // Uses the phase from before the countdown, because by now the clock may already give the next
  // one.
  const auto goOn = [this, phase] {
    if (phase == COMPLETE) followPhase();
    askEntry();
  };
  co_await askWhatFollows(phase, *lblLimitTime_, *lblButton_, [this] { askTable(); }, goOn);
}

// Has no end of its own: it asks every half second until the routine that awaits it is restarted
// by a new drawing. The two functions are taken by value so that they live as long as the routine,
// and inside it their names hide the methods of the same name.
engine::Routine BracketScreen::askWhatFollows(TIME_TYPE phase, widget::Label& time, widget::Label& state,
                                              std::function<void()> askTable,
                                              std::function<void()> askEntry) {
  if (phase == NEXT) {
    time.setText("--:--:--");
    state.setText(text::of("Tournament_59"));
  }
  for (;;) {
    co_await engine::seconds(0.5);  // first, because the answer may bring the same times and begin this anew
    if (phase == END)
      askTable();
    else
      askEntry();
  }
}

// --- what the player does

void BracketScreen::watch(int64_t first, int64_t second) {
  // Refuses a pair with a free place, and a match of the player's own, before anything is stored.
  for (const int64_t player : {first, second}) {
    if (player < 1) return PopupManager::ShowToastID("Tournament_14");
    if (global().IsOwner(player)) return PopupManager::ShowToastID("Tournament_95");
  }
  // A stored target means that the table is already on its way; `draw` sets it back to -1.
  if (observerHelper().isWaiting() || *view().observerTargetAccountSeq > 0) return;
  // The table on the screen may be old, so the match isn't joined from here. It is asked for
  // again, and `draw` joins only if the player is still in a match. One of the two accounts is
  // enough to find it.
  open({.popupType = PopupType::OKCANCEL, .message = text::of("Tournament_55"), .okAction = [this, first] {
          const View now = view();
          *now.IsImmediatelyMatchUpdate = true;
          *now.observerTargetAccountSeq = first;
          askGroupAgain();
        }});
}

// The groups form a ring: of 4, a step back from 1 leads to 4, and a step on from 4 leads to 1.
// Without groups nothing is asked.
void BracketScreen::moveGroup(int32_t step) {
  const View now = view();
  if (now.groupCount < 1) return;
  const int32_t group = now.group + step;
  if (group < 1) return askGroup(now.groupCount);
  askGroup(group > now.groupCount ? 1 : group);
}

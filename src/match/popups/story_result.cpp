/*
 * Fills the popup at the end of a story stage: title, reward, goals, figures and music. Init()
 * does it all in one go and relies on showGoals() both to mark the goals and to tell whether the
 * reward is earned; a first success then starts stamp(). The figures and the music come from the
 * functions that other results use, for which Init() makes up rows of its own. Close() hands over
 * to the story, which brings the next scene.
 */
#include "match/popups/story_result.h"

#include "app/game_global.h"
#include "app/story_flow.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/icons/alltype_icon.h"
#include "match/core/ingame_main.h"
#include "match/core/leaving.h"
#include "match/popups/block_info.h"
#include "match/popups/fill_parts.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/result_stage.h"
#include "match/quests/match_quests.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/listener.h"

namespace {

const engine::ComponentClass<popup_result_story> registered{"popup_result_story"};

constexpr int32_t tutorialStage = 0;

// The tutorial has a fixed character. Other stages may lend one through their first equipment, so
// `equipID` must not be empty; if that is unknown or names no character (-1), the player's own is
// shown.
int32_t characterOf(const StoryQuests& story) {
  if (story.stage->id == tutorialStage)
    return story._isChangeTutorialCharAd ? UIDefine::TutorialMeCharacterIDAd
                                         : UIDefine::TutorialMeCharacterID;
  const auto* lent = tables()._storymodeEquipInfoMap.find(story.stage->equipID.front());
  return lent && lent->characterID != -1 ? lent->characterID : global().EquipInfo.character.iteminfo_char_ID;
}

void showVerdict(const engine::Object& row, bool isCleared) {
  fill::show(row, "clear", isCleared);
  fill::show(row, "failed", !isCleared);
  if (const auto label = util::GetComponent<widget::Label>(row, "txt"))
    label->setColor(engine::Color::hex(isCleared ? reachedGoalColor : 0xF50A40FF));
}

}  // namespace

void popup_result_story::Init(const ingame_main& main, const StoryQuests& story, bool isWin) {
  const STORYMODE_INFO& stage = *story.stage;
  ingame_popup_manager::of(main).ActiveBaseUI(false);
  if (const auto blockInfo = main.object().get<BlockInfo>()) blockInfo->HideBlockInfoPopup();
  if (const auto touch = util::Find(object(), "touch"))
    widget::Listener::of(*touch).click.set([this](engine::Object&) { Close(); }, this);

  fill::say(object(), "title", text::of(stage.title.str()));
  fill::say(object(), "number/lb_number", text::format("{0:D2}", stage.id));
  if (const auto place = util::Find(object(), "reward/PI_item"))
    ITEM_alltype_icon::at(*place).Initialize(stage.rewardItemInfo);
  fill::say(object(), "reward/lb_reward", strings().GetItemCountString(stage.rewardItemInfo, false));
  // On a repeated stage the reward is marked as received from the start. Otherwise stamp() does
  // it, with its motion.
  fill::show(object(), "reward/complete", story._isRetry);

  std::vector<BATTLE_RESULT_PLAYER_INFO> players;
  for (const auto& player : main._players) {
    BATTLE_RESULT_PLAYER_INFO& row = players.emplace_back();
    row._playerId = player->PlayerID();
    // The comparison turns the result round for the other side: if the match is lost, players on
    // my side get false == false only when they are opponents, so opponents win and partners lose.
    row._isWin = main.IsOnMySide(player->PlayerID()) == isWin;
  }
  const auto mine = std::ranges::find(players, main.CurrentMyPlayerID, &BATTLE_RESULT_PLAYER_INFO::_playerId);
  // Without a row of one's own there is nobody to show large, and the popup does without figures.
  if (mine != players.end()) result::showStage(object(), main, players, *mine, characterOf(story));
  result::playMusic(isWin);
  main.moment(ResultShown{});

  // showGoals() has to stand first: after a loss, `isWin &&` would skip the call and the goals
  // would stay unfilled.
  const bool isRewardWon = showGoals(story) && isWin;
  // Must come after showGoals(), which switches the reward on or off by itself.
  if (!isWin) fill::show(object(), "reward", false);  // also where the last goal was reached
  if (isRewardWon && !story._isRetry) start(stamp());
}

// In the tutorial all goals are shown as reached, but the result stays false, so no stamp follows
// there.
bool popup_result_story::showGoals(const StoryQuests& story) const {
  bool isWon = false;  // the last goal whose count is known decides
  for (size_t i = 0; i < story.stage->questItemInfo.size(); ++i) {
    const STORYMODE_QUEST_ITEM_INFO& goal = story.stage->questItemInfo[i];
    const auto row = util::Find(object(), "sub_0" + std::to_string(i + 1));
    if (!row) continue;
    row->setActive(goal.id > 0);
    if (goal.id <= 0) continue;
    const auto reached = std::ranges::find(story.progress, goal.id, &STORYMODE_QUEST_ITEM_INFO::id);
    // Stays -1 for a goal without known progress, whose row then gets its text but no verdict.
    int64_t count = -1;
    if (story.stage->id == tutorialStage) {
      count = goal.value;
      showVerdict(*row, true);
    } else if (reached != story.progress.end()) {
      count = reached->value;
      // For SKILL_USE_N_TIMES_LESS the comparison is reversed, and the count must stay below the
      // value. With a value of 3, a count of 2 gives false != true, so it is reached; a count of 3
      // gives true != true, so it is not. For other goals 3 of 3 is enough.
      isWon = (count >= goal.value) != (goal.id == STORYMODE_QUEST_TYPE::SKILL_USE_N_TIMES_LESS);
      showVerdict(*row, isWon);
      fill::show(object(), "reward", isWon);
    }
    fill::say(*row, "txt", GetQuestString(goal.id, goal.value, count));
  }
  return isWon;
}

engine::Routine popup_result_story::stamp() {
  co_await engine::seconds(0.3f);
  // Shown before its motion starts, as the stamp lies inside the part that was hidden until now.
  fill::show(object(), "reward/complete", true);
  util::WaitAnimation(util::Find(object(), "reward/complete/stamp"), "common_stamp_in");
}

// The popup stays until the next scene takes it away.
void popup_result_story::Close() {
  // As the popup remains visible, further taps still arrive here; each would move the story on by
  // another step.
  if (isClosed_) return;
  isClosed_ = true;
  storyFlow.MoveNext(true);
}

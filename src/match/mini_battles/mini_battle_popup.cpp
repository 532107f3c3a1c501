#include "match/mini_battles/mini_battle_popup.h"

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/random.h"
#include "items/player_display.h"
#include "match/aiming/select_prompts.h"
#include "match/board/hud_places.h"
#include "match/board/name_plate.h"
#include "match/board/stage_parts.h"
#include "match/core/mini_battle.h"
#include "match/core/players_on.h"
#include "match/core/theme_trait.h"
#include "match/popups/fill_parts.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/team_colors.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/button.h"
#include "widgets/collider.h"
#include "widgets/grid.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/sprite.h"

using engine::Routine;
using Place = engine::Ref<engine::Object>;

void popup_mini_battle::Init(MatchStage& stage, const P_GC_ON_MINI_BATTLE& message) {
  stage_ = stage;
  examinerID_ = message.playerID;
  const Player* own = nearPlayer();
  const bool isOut = !own || own->Bankruptcy;
  const bool isOfExaminersTeam = own && main().IsSameTeam(examinerID_, own->PlayerID());
  // Who is out looks on from the examiner's side, unless a team of their own plays on the other one.
  isExaminer_ = isOfExaminersTeam || (isOut && !IsTeamMatch());
  const bool mayPlay = isOfExaminersTeam ? isNear(examinerID_) : !isOut;
  isPlayer_ = mayPlay && !main().IsAutoPlay && !main().IsWatcher();

  curMiniBattleSuccessReward_ = message.curMiniBattleSuccessReward;
  curMiniBattleFailReward_ = message.curMiniBattleFailReward;
  curParticipantCount_ = message.curMiniBattlePlayerCount - 1;
  multiplyValueByDice_ = message.multiplyValueByDice;
  curMultiplyValueNum_ =
      message.multiplyValueByDice * message.multiplyValueBySKill * message.curMiniBattleMultiplyValue;
  ingame_popup_manager::of(main()).ActiveBaseUI(false);
}

Routine popup_mini_battle::Close() {
  if (std::exchange(isClosing_, true)) co_return;
  endChoosing();
  ingame_popup_manager& popups = ingame_popup_manager::of(main());
  popups.ActiveBaseUI(true);
  popups.ResetCurPopup(INGAME_POPUP_TYPE::MINI_BATTLE);
  co_await play("common_popup_out");
  object().destroy();
}

// --- who takes part

const Player* popup_mini_battle::nearPlayer() const { return ::nearPlayer(main()); }

bool popup_mini_battle::isOnlooker() const {
  return main().IsWatcher() || !nearPlayer() || nearPlayer()->Bankruptcy;
}

std::vector<const Player*> popup_mini_battle::opponents() const {
  std::vector<const Player*> all;
  for (const auto& player : opponentsOf(main(), examinerID_)) all.push_back(player.get());
  return all;
}

bool popup_mini_battle::examinerHasRewardAbility() const {
  return main().IsLocalPlayer(examinerID_) &&
         main().GetCharAbilityValue(examinerID_, Define::ABILITY_TYPE::ABILITY_MINI_BATTLE_REWARD_INCREASE,
                                    true, true, true) > 0;
}

bool popup_mini_battle::mayGoBankrupt(const Player& player) const {
  const bool isExaminer = player.PlayerID() == examinerID_;
  return player.PlayMoney <
         (isExaminer ? curMiniBattleFailReward_ * curParticipantCount_ : curMiniBattleSuccessReward_);
}

int64_t popup_mini_battle::mapReward() const {
  constexpr int32_t wonMiniBattle = 20;  // the condition of the ability that pays
  const MAP_ABILITY_INFO* row = tables().GetMapAbilityInfo(mapAbilityOf(main()), wonMiniBattle);
  int64_t base = 1;
  if (row && !row->scriptList.empty() && row->scriptList[0].args.size() > 2)
    base = data::integer(row->scriptList[0].args[2]).value_or(1);
  return base * main().state<MiniBattleStep>().CurMultiplyValue;
}

// --- the choice

void popup_mini_battle::RegisterCoinEvent(std::vector<Place> choices) {
  choices_ = std::move(choices);
  for (int32_t index = 0; index < std::ssize(choices_); ++index)
    if (choices_[index])
      widget::Listener::of(*choices_[index])
          .click.add([this, index](engine::Object&) { SelectCoin(index); }, this);
  enableChoices(false);
}

void popup_mini_battle::enableChoices(bool on) const {
  for (const Place& choice : choices_)
    if (const auto collider = choice ? choice->get<widget::Collider>() : nullptr) collider->setEnabled(on);
}

void popup_mini_battle::SelectCoin(int32_t select) {
  endChoosing();
  if (mayChoose()) choose(select);
}

engine::Pending popup_mini_battle::choose(int32_t select) {
  return select_ == -1 ? start(SelectIndex(select), "SelectIndex") : engine::Pending();
}

engine::Pending popup_mini_battle::judge(const P_GC_MINI_BATTLE_RESULT& result) {
  stop("SelectIndex");
  endChoosing();
  return start(ProcessResult(result));
}

void popup_mini_battle::endChoosing() {
  enableChoices(false);
  stop("CheckTime");
  if (goTimeCount_) goTimeCount_->setActive(false);
}

void popup_mini_battle::startClock() { restart(CheckTime(), "CheckTime"); }

Place popup_mini_battle::showClock() {
  if (const Place place = goTimeCount_ ? nullptr : util::FindChildRecursive(object(), "time_count"))
    goTimeCount_ = widget::addTemplate(*place, "Prefab/INGAME_POPUP_TIME_COUNT");
  if (goTimeCount_) goTimeCount_->setActive(true);
  return goTimeCount_;
}

Routine popup_mini_battle::CheckTime() {
  co_await countDown(showClock(), main()._miniBattleSettingInfo->miniBattlePopupTime);
  SelectCoin(engine::random::range(0, static_cast<int>(choices_.size())));
}

// --- parts of the template

Place popup_mini_battle::part(std::string_view path) const { return util::Find(object(), path); }

void popup_mini_battle::show(const Place& root, std::string_view path, bool on) {
  if (root) fill::show(*root, path, on);
}

void popup_mini_battle::write(const Place& root, std::string_view path, const std::string& text) {
  if (root) fill::say(*root, path, text);
}

engine::Pending popup_mini_battle::play(std::string_view clip) const {
  return util::WaitAnimation(object(), clip);
}

engine::Pending popup_mini_battle::play(std::string_view path, std::string_view clip) const {
  return util::WaitAnimation(part(path), clip);
}

void popup_mini_battle::SetPlayerPortrait(const Player& player, const Place& portrait,
                                          const Place& name) const {
  if (portrait) showPortrait(*portrait, *stage_, player);
  if (const auto label = name ? name->get<widget::Label>() : nullptr)
    util::SetPlayerName(*label, player.NickName());
}

Routine popup_mini_battle::MovePlayerPortrait(const Player& player, Place portrait) {
  if (!portrait) co_return;
  portrait->setActive(true);
  SetPlayerPortrait(player, portrait, util::Find(*portrait, "player_name/name"));
  if (const auto plate = util::GetComponent<widget::Sprite>(*portrait, "player_name"))
    plate->setName(namePlateOf(*stage_, player.PlayerID()));
  const Place hud = stage_->GetHUD(player.PlayerID());
  if (const Place from = hud ? util::FindChildRecursive(*hud, "img_portrait", true) : nullptr) {
    const engine::Vec3 place = portrait->position();
    portrait->setWorldPosition(from->worldPosition());
    co_await util::MoveLocalPosition(*portrait, place, 0.3f).start();
  }
  show(portrait, "player_name", true);
}

void popup_mini_battle::showWhoMayGoBankrupt(const Place& grid) const {
  if (!grid) return;
  std::vector<const Player*> players = opponents();
  players.push_back(main().GetPlayer(examinerID_));
  for (const Player* player : players) {
    if (!player || player->Bankruptcy || !mayGoBankrupt(*player)) continue;
    const Place line = util::Find(*grid, "player_" + colorNameOf(*stage_, player->PlayerID()));
    if (!line) continue;
    line->setActive(true);
    SetPlayerPortrait(*player, {}, util::Find(*line, "name"));
  }
  if (const auto layout = grid->get<widget::Grid>()) layout->reposition();
}

#include "modes/trial/trial_state.h"

#include "app/bundle_change.h"
#include "app/game_global.h"
#include "app/match_entry.h"
#include "data/tables/data_manager.h"
#include "net/messages/trial.h"

namespace {

const net::OnMessage steppedBack{
    [](const P_GC_TRIAL_RESET& told) { global().ownRecords().UserTrialInfo = told.userInfo; }};
const net::OnMessage deckChosen{
    [](const P_GC_TRIAL_PRESET_CHANGE& told) { global().ownRecords().UserTrialInfo = told.userInfo; }};

}  // namespace

const USER_TRIAL_INFO& trials::progress() { return global().UserTrialInfo; }

std::vector<const TRIAL_INFO*> trials::levels() {
  std::vector<const TRIAL_INFO*> rows;
  for (const TRIAL_INFO& row : tables().TrialLevelInfos) rows.push_back(&row);
  std::ranges::stable_sort(rows, std::greater<>(), &TRIAL_INFO::level);
  return rows;
}

int32_t trials::playableLevel() { return progress()._clearStage + 1; }

int32_t trials::highestLevel() {
  const auto rows = levels();
  return rows.empty() ? 0 : rows.front()->level;
}

Refusal trials::whyNotEnter(int32_t level) {
  return level == playableLevel() ? Refusal() : Refusal::toast("toast_unable_enter");
}

Refusal trials::whyNotStepBack(int32_t level) {
  return level <= progress()._clearStage ? Refusal() : Refusal::toast("toast_unable_regression");
}

// --- requests

net::Sent NetworkProcess::Send_CG_TRIAL_MATCH(int32_t buffIdx) {
  holdBundleNotice();
  P_CG_TRIAL_MATCH request;
  request.value = buffIdx;
  return gameState<MatchEntry>().asked = net::send(request);
}

net::Sent NetworkProcess::Send_CG_TRIAL_RESET(int32_t level) {
  P_CG_TRIAL_RESET request;
  request.value = level;
  return net::send(request);
}

net::Sent NetworkProcess::Send_CG_TRIAL_PRESET_CHANGE(int32_t presetIdx) {
  P_CG_TRIAL_PRESET_CHANGE request;
  request.value = presetIdx;
  return net::send(request);
}

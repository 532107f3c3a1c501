#include "app/input_lock.h"

namespace {

std::function<void(bool)>& turnUi() {
  static std::function<void(bool)> turn;
  return turn;
}

std::function<void()>& whenCleared() {
  static std::function<void()> cleared;
  return cleared;
}

}  // namespace

InputLock::~InputLock() {
  for (const auto& waiting : switching_) waiting.end();
  for (const auto& [id, timeOut] : _dictimeOutCameraInput) timeOut.end();
}

void InputLock::setSwitch(std::function<void(bool)> turn) { turnUi() = std::move(turn); }
void InputLock::setCleared(std::function<void()> cleared) { whenCleared() = std::move(cleared); }

void InputLock::SetLockPacket(bool lock) {
  const bool before = IsLockPacket();
  _lockCount = std::max(0, _lockCount + (lock ? 1 : -1));
  if (before != IsLockPacket() && turnUi()) turnUi()(before);
}

void InputLock::ClearLock() {
  while (IsLockPacket()) SetLockPacket(false);
  if (whenCleared()) whenCleared()();
}

void InputLock::SetActiveUICameraInput(bool flag, uint64_t id, float timeOut) {
  SetLockPacket(!flag);
  if (timeOut == 0 || id == 0) return;
  const auto running = _dictimeOutCameraInput.find(id);
  if (running != _dictimeOutCameraInput.end()) {
    running->second.end();
    _dictimeOutCameraInput.erase(running);
  } else if (!flag) {
    _dictimeOutCameraInput[id] = engine::startFree(releaseAfter(timeOut, id), "input lock");
  }
}

engine::Routine InputLock::releaseAfter(float seconds, uint64_t id) {
  co_await engine::seconds(seconds);
  _dictimeOutCameraInput.erase(id);
  SetLockPacket(false);
}

void InputLock::SetActiveUICameraInput(bool beforeFlag, float timeOut, bool afterFlag) {
  SetActiveUICameraInput(beforeFlag);
  std::erase_if(switching_, &engine::RoutineHandle::done);
  switching_.push_back(engine::startFree(switchAfter(timeOut, afterFlag), "input lock"));
}

engine::Routine InputLock::switchAfter(float seconds, bool flag) {
  co_await engine::realSeconds(seconds);
  SetActiveUICameraInput(flag);
}

/*
 * Decides from the player's state and the server type what is shown, and opens web pages.
 * CONDITION_INFO::IsLock() reads the current value at the moment of the call. ShowToastComp and
 * ActiveObjectByLimit ask it in enabled(), so a level gained while they are on screen shows when
 * they are next enabled. ShowToast() takes the number for its text from the same range.
 */
#include "ui/parts/gates.h"

#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/player_status.h"
#include "app/web_pages.h"
#include "core/mlog.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "ui/popup_manager.h"

using Condition = CONDITION_INFO::CONDITION_TYPE;

namespace {

const engine::ComponentClass<ShowToastComp> toast{"ShowToastComp",
                                                  {{"ShowToast", &ShowToastComp::ShowToast}}};
const engine::ComponentClass<ActiveObjectByLimit> byLimit{"ActiveObjectByLimit"};
const engine::ComponentClass<SetActiveByServerType> byServer{"SetActiveByServerType"};
const engine::ComponentClass<LinkURLComp> webLink{"LinkURLComp"};

void showAll(const std::vector<engine::Ref<engine::Object>>& objects, bool shown) {
  for (const auto& object : objects)
    if (object) object->setActive(shown);
}

}  // namespace

bool CONDITION_INFO::IsLock() const {
  const auto locks = [this](int64_t value) { return _minVal <= value && value <= _maxVal; };
  switch (_type) {
    case Condition::ALWAYS:
      return true;
    case Condition::LEVEL_LIMIT:
      return locks(global().GetMyLevel());
    case Condition::LP_LIMIT: {
      // Until the ladder ranking has been received, the points in the player's own game record
      // stand in for it.
      const LadderRankInfo& ladder = FriendManager::instance()._RankInfoLadder;
      return locks(ladder._received ? ladder.curWeekLadderPoint : global().gameRecordInfo.ladder_point);
    }
    case Condition::VEY_LIMIT:
      // The division drops the remainder: 99,999,999 counts as 0 and 100,000,000 as 1, so a range
      // of 0 to 0 ends exactly at one hundred million.
      return locks(global().WalletInfo.vey_value / Define::ONE_HUNDRED_MILLION);
    case Condition::VIP_LIMIT:
      return locks(util::vipGrade());
    case Condition::MAP_LIMIT: {
      const MAP_LOGIC_INFO* map = tables()._mapLogicInfoMap.find(global().curMapID);
      // A map that is not in the table does not lock.
      return map && std::ranges::count(_listValue, map->mapAbilityID) != 0;
    }
  }
  return false;
}

void ShowToastComp::enabled() {
  if (!_goLock) return;
  const bool isLocked = IsLock();
  _goLock->setActive(isLocked);
  showAll(_enableWhenLocked, isLocked);
  showAll(_disableWhenLocked, !isLocked);
}

void ShowToastComp::ShowToast() {
  if (ToastKey.empty()) return;
  if (_info._type == Condition::MAP_LIMIT) return PopupManager::ShowToastID(ToastKey);
  // The text names the first value that is locked or, where the lowest are, the first that is open.
  PopupManager::ShowToastID(ToastKey, {_info._minVal <= 1 ? _info._maxVal + int64_t(1) : _info._minVal});
}

void ShowToastComp::fields(engine::FieldVisitor& f) {
  f("ToastKey", ToastKey);
  f("lock", _goLock);
  _info.fields(f);
  f("enableWhenLocked", _enableWhenLocked);
  f("disableWhenLocked", _disableWhenLocked);
}

void ActiveObjectByLimit::enabled() {
  if (_target) _target->setActive(!IsLock());
}

void SetActiveByServerType::Excute() {
  // A server type that is not in the list leaves the object as it is, rather than giving it the
  // opposite state.
  if (std::ranges::count(serverTypeList, global()._versionServerType) != 0) object().setActive(isActive);
}

void SetActiveByServerType::at(EState moment) {
  if (moment == eState) Excute();
}

void SetActiveByServerType::fields(engine::FieldVisitor& f) {
  f("eState", eState);
  f("serverTypeList", serverTypeList);
  f("isActive", isActive);
}

void LinkURLComp::ShowURL() const {
  // The order here, with English second, differs from that of the fields. It decides which
  // language gets which address, so the two must not be matched up blindly.
  const std::string url(util::addressInOwnLanguage(
      {LinkURL_KR_AOS, LinkURL_EN_AOS, LinkURL_JP_AOS, LinkURL_CS_AOS, LinkURL_CT_AOS}));
  if (url.empty()) return;
  util::showWebPage(url, [](const Tessly::Result&) { MLog::Log("[LinkURLComp] closeLinkURL"); });
}

void LinkURLComp::fields(engine::FieldVisitor& f) {
  f("LinkURL_KR_AOS", LinkURL_KR_AOS);
  f("LinkURL_JP_AOS", LinkURL_JP_AOS);
  f("LinkURL_CS_AOS", LinkURL_CS_AOS);
  f("LinkURL_CT_AOS", LinkURL_CT_AOS);
  f("LinkURL_EN_AOS", LinkURL_EN_AOS);
}

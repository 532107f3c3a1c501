/*
 * Fills one row of the mission list from its entry and answers the taps on it. Show clears
 * whatever the row held before, then branches by the entry's kind: a mission, the e-mail address,
 * an advert or the download. Missions and adverts share the same set of buttons, except that
 * missions of a period have a set of their own. The row pays nothing itself: a tap finds the popup
 * that hosts the row and hands it the claim, or opens another popup, a web page or a short cut.
 * Countdowns that run out lead back to the popup's Refresh.
 */
#include "missions/board/mission_row.h"

#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/patch_version.h"
#include "app/web_pages.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "engine/transfer.h"
#include "items/icons/alltype_icon.h"
#include "items/icons/reward_slots.h"
#include "missions/board/advert_popups.h"
#include "missions/board/mission_popup.h"
#include "missions/board/verified_email.h"
#include "platform/front/player_helpers.h"
#include "session/ads_manager.h"
#include "text/mission_texts.h"
#include "text/string_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

using Row = ITEM_common_popup_mission_list;
using Type = Define::USER_MISSION_TYPE;

namespace {

const TemplateClass<Row> row{"ITEM_common_popup_mission_list", "COMMON_POPUP_MISSION_LIST"};

std::string countText(int64_t current, int64_t wanted) { return text::of("mission_count", current, wanted); }

// Who has finished a mission and may not claim it, as it is for members, has nothing left to do.
bool leadsOn(const MissionInfo& mission) {
  return mission.short_cut > 0 && !missionManager().CanReceive(mission);
}

}  // namespace

// Both sets of buttons have the same child names below different roots, so a child renamed in one
// must be renamed in the other too.
Row::Buttons::Buttons(Row* row, const std::string& path)
    : root(row, path),
      on(row, path + "/btn_on"),
      off(row, path + "/btn_off"),
      go(row, path + "/btn_go"),
      done(row, path + "/btn_payment_complete"),
      onTouch(row, path + "/btn_on/background"),
      offTouch(row, path + "/btn_off/background"),
      goTouch(row, path + "/btn_go/background"),
      effect(row, path + "/btn_on/eff"),
      offText(row, path + "/btn_off/background/label"),
      offCount(row, path + "/btn_off/count"),
      goCount(row, path + "/btn_go/count"),
      offRemain(row, path + "/btn_off/lblRemain"),
      goRemain(row, path + "/btn_go/lblRemain") {}

// Brings both sets of buttons to a neutral state, so that the show methods need only switch on
// what they use. The countdowns must stop here: one begun for an earlier entry could otherwise run
// out under the new one and refresh the list for nothing.
void Row::reset() {
  for (Buttons* buttons : {&goBtnNormalMission_, &goBtnTimeMission_}) {
    items::hide(buttons->root, buttons->on, buttons->off, buttons->go, buttons->done);
    buttons->offRemain.stop();
    buttons->goRemain.stop();
    items::onTap(*buttons->onTouch, *this, [this] { OnButton_btn_receive(); });
    items::onTap(*buttons->goTouch, *this, [this] { OnButton_btn_short_cut(); });
    // The greyed button answers only for adverts, where a tap before the goal is reached can still
    // lead to the advert's popup. For a mission it does nothing.
    items::onTap(*buttons->offTouch, *this, [this] {
      if (item().type == MissionEntry::ADS) OnClick_Ads();
    });
  }
  downloadRemain_.stop();
  items::hide(goBtnVerifyEmail_, goBtnAds_, goBtnDownload_, img_common_, goLinkMission_, goBgSpecial_);
  goBgNormal_->setActive(true);
  icon_->setActive(true);
  continueML_->setText(text::of("s2433"));
  // The row takes a new claim only from here on, as nothing else lowers this flag.
  isOnRewardRequest_ = false;
}

// NORMAL and PERIOD both take the default branch and differ only in the buttons they get. Without
// a mission the row stays as reset left it, with no buttons, since the methods below dereference
// the mission unchecked.
void Row::Show(const MissionEntry& entry) {
  reset();
  switch (entry.type) {
    case MissionEntry::VERIFY_EMAIL:
      return showEmail();
    case MissionEntry::ADS:
      return showAdvert();
    case MissionEntry::DOWNLOAD:
      return showDownload();
    default:
      if (!entry.mission) return engine::logError("missionInfo is null");
      SetName();
      SetReward();
      showMission(entry.type == MissionEntry::PERIOD ? goBtnTimeMission_ : goBtnNormalMission_);
  }
}

// --- missions

int64_t Row::endTime() const {
  // The mission's own end wins if it has one. A member's mission without one ends when the
  // membership resets: with a reset at 5000 this gives 5000 at time 4000, but 0 at time 5000. For
  // other types a missing end is passed on as it came.
  const MissionInfo& mission = *item().mission;
  const int64_t end = missionManager().end_time(mission), reset = global().UserMembershipInfo.resetTime;
  if (end >= 1 || mission.mission_type != Type::MT_MEMBERSHIP) return end;
  return reset > now() ? reset : 0;
}

// Shows exactly one of three buttons: claim, go there, or the greyed one. A finished member's
// mission seen by someone without membership gets the greyed one, as canReceive is false and
// leadsOn refuses it too.
void Row::showMission(Buttons& buttons) {
  const MissionManager& missions = missionManager();
  const MissionInfo& mission = *item().mission;
  const bool canReceive =
      missions.CanReceive(mission) && (mission.mission_type != Type::MT_MEMBERSHIP || hasMemberMissions());
  const bool hasShortCut = leadsOn(mission);
  buttons.root->setActive(true);
  buttons.on->setActive(canReceive);
  buttons.off->setActive(!canReceive && !hasShortCut);
  buttons.go->setActive(!canReceive && hasShortCut);
  // This asks the manager again and not canReceive: when the greyed button shows although the
  // manager would pay, only membership is lacking, and the text says so.
  buttons.offText->setText(
      text::of(missions.CanReceive(mission) ? "mission_tab_members" : "mission_under_way"));
  goLinkMission_->setActive(item().isLink);
  goBgNormal_->setActive(mission.display_order == 0);
  goBgSpecial_->setActive(mission.display_order != 0);

  const auto progress = missions.GetCompleteValue(mission);
  // A mission without a goal is logged and still shown, with an empty count.
  if (!progress) engine::logError(text::format("the mission {0} has no goal", mission.mission_seq));
  (hasShortCut ? buttons.goCount : buttons.offCount)
      ->setText(progress ? countText(progress->cur, progress->max) : "");
  showTimeLeft(buttons);
}

// A member's mission may have an end that has passed. Its countdown would refresh the list in every frame.
void Row::showTimeLeft(Buttons& buttons) {
  constexpr int64_t farAway = 365 * TimeManager::DAY_SEC;  // a later end means that there is none
  const bool hasShortCut = leadsOn(*item().mission);
  Countdown& remain = hasShortCut ? buttons.goRemain : buttons.offRemain;
  const int64_t end = endTime(), now = ::now();
  // At time 1000 an end of 4600 counts down an hour, while 0 or 1000 leaves the label blank. So
  // does an end 365 days ahead or more. The label has to be emptied by hand, or it would keep the
  // text of an earlier entry.
  if (now < end && end < now + farAway)
    remain.until(end, Countdown::daysOrClock, [this] { RefreshOwner(); });
  else
    (hasShortCut ? buttons.go : buttons.off)->find("lblRemain")->get<widget::Label>()->setText("");
}

void Row::SetName() { lblName_->setText(MissionInfoHelper::withAchievement(*item().mission)); }

void Row::SetReward() {
  const MissionInfo& mission = *item().mission;
  // Only a log entry; the row is filled all the same.
  if (!mission.hasReward())
    engine::logError(
        text::format("the mission {0} of type {1} has no reward", mission.mission_seq, mission.mission_type));
  items::showReward(*icon_, *lblDesc_, mission.reward);
}

void Row::RefreshOwner() const {
  if (auto* popup = items::hostOf<POPUP_common_popup_mission>(*this)) popup->Refresh();
}

void Row::OnButton_btn_receive() {
  if (item().type == MissionEntry::ADS) return OnClick_Ads();
  const MissionManager::Mission mission = item().mission;
  auto* popup = items::hostOf<POPUP_common_popup_mission>(*this);
  if (!popup || !mission) return;
  // These missions return before the flag below is raised. While an advert can be shown the player
  // gets a popup with the mission in it; otherwise the claim starts at once.
  if (mission->mission_type == Type::MT_CONTENTS) {
    if (AdsManager::CanAds(ADVERTISING_TYPE::AD_BEGIN))
      popup->open({.popupType = PopupType::MISSION_AD_CONTENTS, .arg = ContentsRewardArg{mission}});
    else
      popup->start(popup->claimContents(mission));
    return;
  }
  // Raised at the first tap, so quick further taps don't send the same claim again. It stays up
  // until the row is shown anew.
  if (std::exchange(isOnRewardRequest_, true)) return;
  popup->PlayRewardEffect(
      *(item().type == MissionEntry::PERIOD ? goBtnTimeMission_ : goBtnNormalMission_).effect);
  popup->start(popup->claim(mission));
}

void Row::OnButton_btn_short_cut() {
  const MissionInfo& mission = *item().mission;
  DirectMoveManager::Instance().StartMove(
      DirectMoveManager::GUIDE_SHORT_CUT, static_cast<DirectMoveManager::Move>(mission.short_cut),
      MissionInfoHelper::Description(mission), mission.mission_type == Type::MT_CONTENTS);
}

// --- the e-mail address

void Row::showEmail() {
  const VERIFY_EMAIL& email = gameState<VERIFY_EMAIL>();
  lblName_->setText(text::of("mission_email_desc"));
  ITEM_alltype_icon::at(*icon_).Initialize(
      ITEM_alltype_icon::Item{.itemType = email.itemType, .itemInfoID = email.itemInfoID});
  lblDesc_->setText(strings().GetItemCountString(email.itemType, email.itemValue, email.itemInfoID, false));
  goBtnVerifyEmail_->setActive(true);
  // The address is put together at the tap and not when the row is shown, so it carries the
  // account and nickname of that moment.
  items::onTap(*emailTouch_, *this, [] {
    util::OpenURL(text::format(tables().GetUrl(Define::eURL_TYPE::VERIFY_EMAIL), "ruv",
                               util::encryptedAccount(), engine::escapedField(util::NickName())));
  });
}

// --- adverts

void Row::showAdvert() {
  const int32_t type = item().advertisingType;
  const ADS_INFO* advert = tables().GetAdsInfo(type);
  if (!advert || !tables().IsOpenAdsByADVERTISING_TYPE(type)) return;
  const USER_ADVERTISING_INFO* seen = AdsManager::counterOf(type);
  // An advert that has no counter yet counts as seen zero times.
  const int32_t views = seen ? seen->value : 0;
  lblName_->setText(text::of(advert->str.view(), advert->value));
  const REWARD_ITEM_INFO& reward = advert->rewardNoAdsItemInfo;
  ITEM_alltype_icon::at(*icon_).Initialize(
      ITEM_alltype_icon::Item{.itemType = reward.reward_ItemType, .itemInfoID = reward.reward_iteminfoID});
  lblDesc_->setText(strings().GetItemCountString(reward, false));

  Buttons& buttons = goBtnNormalMission_;
  // Used up outranks reached: once no repeats are left, only the sign for done remains and the
  // advert button goes. Before that the advert button stands beside either the claim button or the
  // greyed one.
  const bool isUsedUp = tables().IsAdsMaxRepeatCount(type), isReached = tables().IsAdsMaxValue(type);
  buttons.root->setActive(true);
  goLinkMission_->setActive(true);
  goBgSpecial_->setActive(true);
  goBgNormal_->setActive(false);
  buttons.done->setActive(isUsedUp);
  goBtnAds_->setActive(!isUsedUp);
  buttons.off->setActive(!isUsedUp && !isReached);
  buttons.on->setActive(!isUsedUp && isReached);
  buttons.offCount->setText(countText(views, advert->value));
  items::onTap(*goBtnAds_, *this, [this] { OnClick_Ads(); });

  // With a time that has passed the countdown would ask for the list over and over.
  const int64_t reset = tables().GetAdsResetTime(type);
  if (reset > now())
    buttons.offRemain.until(reset, Countdown::daysOrClock, [this] {
      // The counters are fetched first and the list is redrawn in the answer, since a mere refresh
      // would show the old views again.
      AdsManager::Send_CG_ADVERTISING_LIST(*this, [this] { RefreshOwner(); });
    });
}

// Serves the advert, claim and greyed buttons alike. If the advert has a reward of its own for
// watching, or isn't open, the popup takes over. Otherwise the claim goes out directly, but only
// once the goal is reached; before that the tap has no effect.
void Row::OnClick_Ads() {
  const int32_t type = item().advertisingType;
  const ADS_INFO* advert = tables().IsOpenAdsByADVERTISING_TYPE(type) ? tables().GetAdsInfo(type) : nullptr;
  auto* popup = items::hostOf<POPUP_common_popup_mission>(*this);
  if (!popup || tables().IsAdsMaxRepeatCount(type)) return;
  if (!advert || advert->rewardAdsItemInfo.reward_ItemType >= 1)
    return void(popup->open({.popupType = PopupType::MISSION_AD, .arg = AdvertMissionArg{type}}));
  if (tables().IsAdsMaxValue(type)) engine::startFree(popup->claimAdvert(type));
}

// --- the additional download

void Row::showDownload() {
  // The download may stand there with or without a mission. With one, the row shows its name,
  // reward and time left; without one, a fixed picture and text, and the button bears a hint in
  // place of the time.
  const bool pays = item().mission != nullptr;
  goBtnNormalMission_.root->setActive(true);
  goBtnDownload_->setActive(true);
  goBgSpecial_->setActive(true);
  goBgNormal_->setActive(false);
  if (pays) {
    SetName();
    SetReward();
    downloadRemain_.until(endTime(), Countdown::daysOrClock, [this] { RefreshOwner(); });
  } else {
    img_common_->setActive(true);
    icon_->setActive(false);
    lblName_->setText(text::of("add_mission_name"));
    lblDesc_->setText(text::of("add_mission_under_text"));
  }
  downloadHint_->setActive(!pays);
  goBtnDownload_->find("lblRemain")->setActive(pays);
  items::onTap(*downloadTouch_, *this, [this] { OnClick_Download(); });
}

void Row::OnClick_Download() {
  auto* popup = items::hostOf<POPUP_common_popup_mission>(*this);
  if (!popup) return;
  // The mission is captured now, because the row may hold another entry by the time the player
  // confirms.
  popup->open({.popupType = PopupType::TITLE_OKCANCEL,
               .taskName = text::of("add_mission_alert_title"),
               .message = text::of("add_mission_alert_comfirm", util::GetMB(additionalDownloadBytes)),
               .okAction = [popup, mission = item().mission] { popup->downloadAdditionalBundle(mission); }});
}

/*
 * Fills the lobby's side column and keeps it current. The button table and the mail count register
 * themselves as static objects, and `created()` binds the buttons to the grid. `Refresh()` then
 * redraws them, settles the two tooltips and starts the advert countdown, whose answer from the
 * server may lead back to `Refresh()`. The tooltip routines share two flags with `Refresh()`, so
 * that a redraw does not hide a tooltip while it plays.
 */
#include "lobby/hub/side_menu.h"

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/remembered.h"
#include "commerce/packages/timed_offers.h"
#include "items/owned/mailbox.h"
#include "items/owned/popup_stores.h"
#include "lobby/gui_lobby.h"
#include "lobby/hub/hub_rules.h"
#include "lobby/hub/widget_menu.h"
#include "missions/duelist/guide_missions.h"
#include "session/ads_manager.h"
#include "society/rankings/odd_season.h"
#include "ui/awaited_motions.h"
#include "ui/direct_move_manager.h"
#include "ui/find.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/row_setup.h"

using engine::Object;

namespace {

const engine::ComponentClass<GUILobbySideMenu> registered{"GUILobbySideMenu"};

constexpr double tooltipSeconds = 3;

// The newcomer's offers come first, and the general ones are asked for only if there are none.
// With both lists empty, the tap opens nothing.
void openOffers() {
  auto offers = GetUrgencyNewbiePopupStoreList();
  if (offers.empty()) offers = GetUrgencyPopupStoreList(true);
  if (!offers.empty())
    PopupManager::ShowPopupEx({.popupType = PopupType::URGENCY_POPUP_STORE, .arg = offers});
}

// Decides whether the menu button is marked at all. `hasSomethingToTake()` is narrower: a mark for
// the schedule, the world run or the decoration alone gives only a flag, as there is nothing to
// collect.
bool hasNewsInMenu() {
  return util::CanReceiveRewardGuideMission() ||
         std::ranges::any_of(std::array{Mark::friends, Mark::stamp, Mark::oddRanking, Mark::schedule,
                                        Mark::badge, Mark::worldRun, Mark::playBox, Mark::decoration},
                             isMarked);
}

bool hasSomethingToTake() {
  return util::CanReceiveRewardGuideMission() || oddSeason().isRewardDue() ||
         std::ranges::any_of(std::array{Mark::friends, Mark::stamp, Mark::badge, Mark::playBox}, isMarked);
}

// The waiting reward counts as told once the mailbox is opened. `refreshPackageTooltip()` reads
// this field, so the tooltip goes at the next refresh unless a card is about to run out.
void openMail() {
  lobbyState()._isReceiveWaitReward = false;
  PopupManager::ShowPopupEx({.popupType = PopupType::MAIL});
}

void openAd() { onScreen(&GUILobbySideMenu::OnButton_btn_ad); }

// Both offer buttons call `openOffers()`, but their conditions exclude each other: while a
// newcomer's offer has an end time, the general button stays hidden and the widget menu shows
// those offers instead.
const LobbyButton buttons[] = {
    {LobbyPlace::side,
     "btn_menu",
     {.open = [] { onScreen(&GUILobbyWidgetMenu::Show); },
      .isMarked = hasNewsInMenu,
      .canBeTaken = hasSomethingToTake}},
    {LobbyPlace::side, "btn_message", {.open = openMail, .count = [] { return MarkCount::of(Mark::mail); }}},
    {LobbyPlace::side,
     "btn_mission",
     {.open = opensPopup(PopupType::MISSION), .count = [] { return MarkCount::of(Mark::mission); }}},
    {LobbyPlace::side,
     "btn_today_guide",
     {.open = opensPopup(PopupType::USER_GUIDE_POPUP),
      .isMarked = marked(Mark::event),
      .canBeTaken = somethingToTake(Mark::event)}},
    {LobbyPlace::side,
     "btn_ad",
     {.open = openAd,
      .isShown = hub::hasStampAd,
      .dress = [](Object& button) { util::SetActiveNew(*button.find("icon/ad_box"), hub::isStampAdDue()); }}},
    {LobbyPlace::side,
     "btn_urgency_popup_store",
     {.open = openOffers,
      .isShown = [] { return !hub::newbieOfferEnd() && hub::urgentOffersEnd(); },
      .dress = [](Object& button) { hub::countOffersDown(button, hub::urgentOffersEnd); }}},
    {LobbyPlace::side,
     "btn_urgency_popup_store_newbie",
     {.open = openOffers,
      .isShown = [] { return hub::newbieOfferEnd().has_value(); },
      .dress = [](Object& button) { hub::countOffersDown(button, hub::newbieOfferEnd); }}},
};

// What has run out stays in the box until that is opened.
const MarkCount mails{Mark::mail, [] {
                        const auto isLeft = [](const auto& mail) { return !hasRunOut(mail.limitTime); };
                        // Letters of the second list count only until they are received; those of
                        // the first count as long as they have not run out.
                        const auto waits = [&](const auto& letter) {
                          return !letter.isReceive && isLeft(letter);
                        };
                        // Three live mails, one unreceived live letter and two surveys give 6.
                        return int32_t(std::ranges::count_if(mailbox()._lstMail, isLeft) +
                                       std::ranges::count_if(mailbox()._lstMailETC, waits) +
                                       std::ssize(lobbyState()._surveyInfo));
                      }};
const Shortcut toAdverts{UIDefine::DIRECT_MOVE_TYPE::LOBBY_ADVERTISING_POPUP, {.arrive = openAd}};

// The player stops before the scale is reset, as a clip that still runs could overwrite it.
void putAway(Object& tooltip) {
  if (const auto player = tooltip.get<engine::ClipPlayer>()) player->stop();
  tooltip.setActive(false);
  tooltip.setScale({1, 1, 1});
}

// If the routine is ended halfway, its last line is not reached; `disabled()` then does the same
// clean-up.
engine::Routine playTooltip(engine::Ref<Object> tooltip) {
  tooltip->setActive(true);
  co_await util::WaitAnimation(tooltip, "lobby_message_tooltip_in");
  co_await engine::seconds(tooltipSeconds);
  co_await util::WaitAnimation(tooltip, "lobby_message_tooltip_out");
  putAway(*tooltip);
}

}  // namespace

void GUILobbySideMenu::created() {
  hub::bindButtons(LobbyPlace::side, grid_->object());
  hub::onTap(*goBtnOpenClose_, [this] { OnButton_btn_open_close(); });
}

// Who leaves the lobby while a tooltip plays finds it whole the next time.
void GUILobbySideMenu::disabled() {
  // A routine that is cut off cannot clear its own flag, and a flag left at true would keep its
  // tooltip from playing again.
  playPackageAlertAni_ = playsGroupAlert_ = false;
  putAway(*goMessagePackage_);
  putAway(*goMessageOddRankGroup_);
}

// The buttons come first, because the countdown depends on whether the advert button is active.
// The grid is arranged last, when it is settled which buttons show.
void GUILobbySideMenu::Refresh() {
  hub::refreshButtons(LobbyPlace::side, grid_->object());
  refreshPackageTooltip();
  // A note of 1 means that the group's news is still to be told. While the alert runs, a refresh
  // neither hides the tooltip nor starts a second one.
  if (!playsGroupAlert_) {
    goMessageOddRankGroup_->setActive(false);
    if (remembered::oddRankGroupNote == 1 && object().activeInHierarchy()) start(CoShowOddRankGroupAlert());
  }
  if (goBtnAd_->activeInHierarchy()) restart(UpdateRemainTimeCo(), "UpdateRemainTimeCo");
  grid_->reposition();
}

// The last condition that holds wins: with both a waiting reward and a card about to run out, the
// card's message shows. With neither, the text is still written, since `ShowPackageAlert()` may
// show the tooltip at any time. During that alert only the text changes, not the visibility.
void GUILobbySideMenu::refreshPackageTooltip() {
  const bool waits = lobbyState()._isReceiveWaitReward;
  const USER_MAIL_INFO* card = mailbox().GetMailDefault(global().privilegeInfo.skillcard_daypass_receivetime);
  // Without such a mail `card` is null and nothing counts as running out.
  const bool expires = card && runsOutSoon(card->limitTime);
  const char* message = "mailbox_package_exist";
  if (waits) message = "mailbox_wait_reward_exist";
  if (expires) message = "mailbox_skillcard_month_exist";
  hub::write(*goMessagePackage_, "tooltip/label", text::of(message));
  if (!playPackageAlertAni_) goMessagePackage_->setActive(waits || expires);
}

void GUILobbySideMenu::ShowPackageAlert() {
  if (!playPackageAlertAni_ && object().activeInHierarchy()) start(CoShowPackageAlert());
}

engine::Routine GUILobbySideMenu::CoShowPackageAlert() {
  playPackageAlertAni_ = true;
  co_await playTooltip(goMessagePackage_);
  playPackageAlertAni_ = false;
}

// The ranking's own window tells the same, if it opens: as soon as no other popup is in its way.
engine::Routine GUILobbySideMenu::CoShowOddRankGroupAlert() {
  playsGroupAlert_ = true;
  co_await engine::seconds(2);
  co_await util::WaitPopupAsync();
  co_await engine::seconds(1);
  // The note is read again after the waits, as opening the widget menu sets it to 0 meanwhile.
  if (remembered::oddRankGroupNote == 1) co_await playTooltip(goMessageOddRankGroup_);
  playsGroupAlert_ = false;
  // Cleared only at the end: if the lobby is left during the waits, the note stays at 1 and a
  // later `Refresh()` tries again.
  remembered::oddRankGroupNote.set(0);
}

engine::Routine GUILobbySideMenu::UpdateRemainTimeCo() {
  const int64_t end = hub::GetADsEndTime();
  // Nothing is asked for after an end that has passed already: the answer refreshes this menu, and while the
  // server keeps to that end, each answer would lead to the next request.
  if (end < now()) co_return;
  while (now() <= end) {
    timeLabel_->setText(hub::timeUntil(end));
    // Polling three times a second keeps the label at most about a third of a second behind the
    // clock.
    co_await engine::seconds(0.333);
  }
  // With an end of 100, the request goes out once the clock is past 100. If the answer moves the
  // end to a later time, `Refresh()` starts a new countdown; if it still says 100, nothing more
  // happens.
  AdsManager::Send_CG_ADVERTISING_LIST(*this, [this] {
    if (hub::GetADsEndTime() >= now()) Refresh();
  });
}

// The button and the shortcut both arrive here. The advert is noted as seen before `Refresh()`, so
// that the redraw already takes this into account.
void GUILobbySideMenu::OnButton_btn_ad() {
  if (!lobbyState().IS_RECEIVE_ADS) return;
  hub::markStampAdSeen();
  Refresh();
  PopupManager::ShowPopupEx({.popupType = PopupType::STAMP_AD});
}

// The state is read from the button's own rotation, not from a field: an angle of 0 means unfolded
// and plays the clip that folds the column away, while any other angle, such as 180, plays the
// opposite one.
void GUILobbySideMenu::OnButton_btn_open_close() {
  const bool isUnfolded = std::abs(goBtnOpenClose_->angles().z) < 1e-5F;
  if (const auto player = object().get<engine::ClipPlayer>())
    player->play(isUnfolded ? "lobby_widget_out" : "lobby_widget_in");
}

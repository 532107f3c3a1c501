/*
 * Runs the lobby's right and lower side: the start button, the mall's banner, the bottom row of
 * buttons and the first game's touch hint. The bottom buttons are rows of a table, tied to their
 * taps once in created() and redrawn by RefreshNewIcons. Whatever depends on the clock is handled
 * by everySecond, which Refresh starts anew and which redraws the start button, banner, dispatch
 * note and hot time. When a dispatch begins or ends, that loop also has the bottom buttons
 * redrawn, since their notes give way to it.
 */
#include "lobby/hub/right_menu.h"

#include "app/all_mall.h"
#include "app/application.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/interleague_manager.h"
#include "app/player_status.h"
#include "app/remembered.h"
#include "app/schedules.h"
#include "app/web_data_manager.h"
#include "commerce/offers/newbie_offers.h"
#include "core/sound_manager.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "guild/guild_texts.h"
#include "guild/shared/guild_requests.h"
#include "lobby/burning/burning.h"
#include "lobby/gui_lobby.h"
#include "lobby/hub/hub_rules.h"
#include "net/messages/rankings.h"
#include "platform/front/analytics.h"
#include "platform/sdk/platform_requests.h"
#include "rules/content_rules.h"
#include "rules/event_times.h"
#include "rules/mix_hot_time.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "ui/lock_checks.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/texture_manager.h"
#include "ui/wait_lock.h"
#include "ui/wallet_mall_tab.h"
#include "widgets/make.h"

using engine::Object;
using remembered::raidSeasonSeen;

namespace {

const engine::ComponentClass<GUILobbyRightMenu> registered{"GUILobbyRightMenu"};

// The first level at which the button shows: hidden at 7, shown at 8.
constexpr int32_t mapTuningLevel = 8;
constexpr int32_t usualBanner = 1, newbieBanner = 2;
// Goes both into the log entry and to the popup, so the two name the same way in.
constexpr int32_t enteredFromBanner = 100;

bool isDispatching() { return dispatchVisit().isOpen(TimeWindow::withoutEnd); }

void startGame() {
  util::SendGetLadderRankerInfo();
  // Logged only at level 1, and at each start until the player leaves that level.
  if (global().GetMyLevel() == 1) RUVPluginHelper::SendEvent(InAppLog::Guide_Lobby_Game_Start);
  SoundManager::PlayEffect("Voice_Lobby_RoomTouch");
  global().ChangeScene(SCENE::SCENE_CHANNEL);
}

void OnButton_btn_game_start() {
  // A network error doesn't forbid the game: the player is told, and the popup's OK starts it all
  // the same.
  if (!util::IsNetError()) return startGame();
  PopupManager::ShowPopupEx({.message = text::of("net_error"), .okAction = startGame});
}

void OnButton_btn_banner_mall() {
  if (util::IsAppleReview()) {
    PopupManager::ShowPopupEx({.popupType = PopupType::WALLET_MALL, .arg = WalletMallTab::REVIEW});
    return;
  }
  web::SendPostTesslyTrackerGameLog(UIDefine::GAME_LOG_CATEGORY_TYPE::SHOW_BANNER_MALL, "none",
                                    enteredFromBanner, -1, "none");
  PopupManager::ShowPopupEx({.popupType = PopupType::BANNER_MALL, .gameLogEnter = enteredFromBanner});
}

void OnButton_btn_guild() {
  // Either lock is enough to stop the tap, before it is known which of the two scenes the player
  // would go to.
  if (util::ProcessIsUserLevelLocked(SCENE::SCENE_GUILD_AGIT) ||
      util::ProcessIsUserLevelLocked(SCENE::SCENE_GUILD_CREATE))
    return;
  // Without a guild the way leads to founding one. A member goes to the guild's place only when
  // the guild's record is there; otherwise the tap ends here.
  if (!GuildManager::IsGuildJoin()) return global().ChangeScene(SCENE::SCENE_GUILD_CREATE);
  if (!util::lacksGuildRecord()) global().ChangeScene(SCENE::SCENE_GUILD_AGIT);
}

// The scene's controller hears the answer and shows the ranking.
engine::Routine askForRanking(engine::Ref<GUIlobby> lobby) {
  // Held until the routine ends, so also during the whole wait for the answer.
  const WaitLock lock;
  // Set before the request goes out, so a second tap during the wait is turned away. Here it is
  // taken back only on failure; after a success it stays set for the scene's controller.
  lobby->_isShowRankingPopup = true;
  if (!co_await reply<P_GC_REFRESH_LADDER_RANK_SCHEDULE>(
          NetworkProcess::Send_CG_REFRESH_LADDER_RANK_SCHEDULE()))
    lobby->_isShowRankingPopup = false;
}

// Asked again, it would begin to wait anew.
void OnButton_btn_ranking() {
  GUIlobby* const lobby = GUIlobby::current();
  // The routine runs on the lobby, not on this menu, and without a current lobby the tap does
  // nothing.
  if (lobby && !lobby->_isShowRankingPopup) lobby->start(askForRanking(*lobby));
}

// While something can be crafted, the marks after it don't count, also once the player has looked at it.
bool hasNewsInBag() {
  if (isMarked(Mark::dice) || isMarked(Mark::collection)) return true;
  if (isMarked(Mark::crafting)) return !hub::wasVisited(hub::Content::COMPLETE);
  return isMarked(Mark::skillEdition) || isMarked(Mark::research) || isMarked(Mark::pet);
}

bool hasGiftsInBag() {
  return std::ranges::any_of(std::array{Mark::dice, Mark::collection, Mark::research, Mark::pet}, canBeTaken);
}

// The button has room for one note: a dispatch comes before a new skin, and that before a raid.
void dressGuild(Object& button) {
  hub::showLevelLock(button, SCENE::SCENE_GUILD_AGIT, Define::CONTENT_LEVEL_LIMIT::LL_GUILD);
  const auto& guild = GuildManager::instance()._ownerGuildInfo;
  const bool isOpen = !util::IsUserLevelLocked(SCENE::SCENE_GUILD_AGIT);
  // New means that the looks were never opened, or that the guild now wears another skin than the
  // one last seen. Without a guild record there is nothing to compare, so the test for it comes
  // first.
  const bool hasNewSkin =
      guild && (!remembered::guildLooksOpened || remembered::guildLookSeen != guild->equip_skin_id);
  // A negative number stands for no season seen yet. With season 4 seen, a raid in season 5 is new
  // and one in season 4 is not.
  const bool hasNewRaid = GuildManager::IsGuildJoin() && GuildManager::IsGuildRaidTime() &&
                          (raidSeasonSeen < 0 || schedules().UserGuildRaidSchedule.season != raidSeasonSeen);
  hub::show(button, "update", isOpen && hasNewSkin && !isDispatching());
  hub::show(button, "raid_update", isOpen && hasNewRaid && !hasNewSkin && !isDispatching());
}

void dressRanking(Object& button) {
  // Without a badge its object is hidden and its text emptied, so no old rank is left behind.
  const std::optional<std::string> badge = hub::rankingBadge();
  hub::show(button, "ranking", badge.has_value());
  hub::write(button, "ranking/lb_rank", badge.value_or(""));
  hub::show(button, "placement", global().gameRecordInfo.isBeingPlaced());
}

// The paths start from corner_, which both binding and refreshing pass in. A row without isMarked
// or canBeTaken, like that of the ranking, simply leaves them at their defaults.
const LobbyButton buttons[] = {
    {LobbyPlace::bottom,
     "bottom_menu/btn_shop",
     {.open = opensScene(SCENE::SCENE_SHOP, "Voice_Lobby_ShopTouch"),
      .isMarked =
          [] {
            // The lock is asked first, so a closed shop is never marked, not even for an
            // advertisement that is ready.
            return !util::IsUserLevelLocked(SCENE::SCENE_SHOP) &&
                   (hub::isShopAdReady() || isMarked(Mark::shop));
          },
      .canBeTaken = somethingToTake(Mark::shop)}},
    {LobbyPlace::bottom,
     "bottom_menu/btn_inventory",
     {.open = opensPopup(PopupType::LOBBY_INVENTORY), .isMarked = hasNewsInBag, .canBeTaken = hasGiftsInBag}},
    {LobbyPlace::bottom,
     "bottom_menu/btn_guild",
     {.open = OnButton_btn_guild,
      .isMarked = marked(Mark::guild),
      .canBeTaken = somethingToTake(Mark::guild),
      .dress = dressGuild}},
    {LobbyPlace::bottom, "bottom_menu/btn_ranking", {.open = OnButton_btn_ranking, .dress = dressRanking}},
    {LobbyPlace::bottom,
     "btn_maptuning",
     {.open = opensScene(SCENE::SCENE_MAP_TUNING),
      .isMarked = marked(Mark::mapTuning),
      .canBeTaken = somethingToTake(Mark::mapTuning),
      .isShown = [] { return global().GetMyLevel() >= mapTuningLevel; }}},
};

// How long an offer of the banner still runs; nothing for one without an end.
std::string bannerTime(int64_t end) {
  // Anything below 1 counts as no end and gives an empty text. An offer whose end equals the
  // present second is already over.
  if (end < 1) return "";
  if (end <= now()) return text::of("Bannermall_goods_end");
  return text::of("PROMOTION_REMAIN_TIME", strings().TimeToStr(end - now(), false));
}

const char* warTitle() {
  switch (InterleagueManager::instance()._warMode) {
    case war_mode::FACTION_BATTLE:
      return "war_fb_lobby_button";
    case war_mode::MATCHUP_ARENA:
      return "matchup_arena_lobby_button";
    default:
      return "war_lobby_button";
  }
}

}  // namespace

void GUILobbyRightMenu::created() {
  // The three forms of the start button share one tap, as only one of them shows at a time.
  for (const auto* start : {&goGameStart_, &goNationalWarEffect_, &goLpBurningEffect_})
    hub::onTap(**start, OnButton_btn_game_start);
  for (const auto* banner : {&bannerLarge_, &goBannerDefault_})
    hub::onTap(**banner, OnButton_btn_banner_mall);
  hub::bindButtons(LobbyPlace::bottom, *corner_);
  // From level 2 on the hint is never made and its reference stays empty, which is why each use of
  // it tests for that first.
  if (global().GetMyLevel() > 1) return;
  tutorialTouchEffect_ =
      widget::addTemplate(*goGameStart_->find("guide"), "Prefab/tutorial/TOUTORIAL_TOUCH_EFFECT_NEW");
  if (!tutorialTouchEffect_) return;
  tutorialTouchEffect_->setPosition(util::LoadSo<GlobalSo>().TutorialGameStartEffectSo.Position);
  constexpr int aboveTheLobby = 1000;
  // All widgets are raised by the same amount, hidden ones included, so their order among
  // themselves stays: depths 3 and 5 become 1003 and 1005.
  for (const auto& part : tutorialTouchEffect_->allInChildren<widget::Widget>(true))
    part->setDepth(part->depth() + aboveTheLobby);
  // Made ready but hidden; showGuide brings it out when nothing else is in the way.
  tutorialTouchEffect_->setActive(false);
}

void GUILobbyRightMenu::disabled() {
  if (tutorialTouchEffect_) tutorialTouchEffect_->setActive(false);
}

// Forgetting the address makes the next showBanner fetch the picture again, even if it hasn't
// changed.
void GUILobbyRightMenu::Initialize() { bannerUrl_.clear(); }

void GUILobbyRightMenu::Refresh() {
  RefreshNewIcons();
  // Started by name, so repeated refreshes leave one loop running and not several.
  restart(everySecond(), "everySecond");
}

void GUILobbyRightMenu::RefreshNewIcons() { hub::refreshButtons(LobbyPlace::bottom, *corner_); }

engine::Routine GUILobbyRightMenu::everySecond() {
  for (;;) {
    // The work comes before the wait, so everything is right at once and not only after the first
    // second.
    showStartButton();
    showBanner();
    showDispatch();
    goSkillCardHottime_->setActive(mixHotTimeEnd().has_value());
    co_await engine::seconds(1);
  }
}

void GUILobbyRightMenu::showStartButton() {
  const bool isTaught = IsGuideTutorialInProcess();  // lessons point to the usual button
  // War comes before LP burning, and a lesson in progress before both.
  const bool isWar = util::IsEnableWar() && !isTaught;
  const LpBurning::State lp = util::LpBurningState();
  // In the hour before LP burning the button stays as it is.
  const bool showsBurning =
      lp == LpBurning::withinTheHour ? goLpBurningEffect_->active() : lp == LpBurning::burning;
  // Within the hour before, the previous look is read back from the object: if the effect was
  // showing it goes on, and if not it stays off. A war or a lesson switches it off, so it isn't
  // taken up again until the burning itself starts.
  const bool burns = !isWar && !isTaught && showsBurning;
  goNationalWarEffect_->setActive(isWar);
  goLpBurningEffect_->setActive(burns);
  // Follows from the two above, so exactly one of the three buttons is active.
  goGameStart_->setActive(!isWar && !burns);
  if (isWar) hub::write(*goNationalWarEffect_, "national_war_open/Label", text::of(warTitle()));

  const bool isGuildDay = GuildManager::instance().IsGuildMatchDay();
  // The usual button has two faces of its own; they are kept up to date even while a war or
  // burning button covers for it.
  hub::show(*goGameStart_, "guild_match_open", isGuildDay);
  hub::show(*goGameStart_, "game_start", !isGuildDay);
  if (!isGuildDay) return;
  // The time may come with line breaks, but the label is written as one line.
  std::string remaining = GetGuildRemainTime(false);
  std::ranges::replace(remaining, '\n', ' ');
  hub::write(*goGameStart_, "guild_match_open/Label", remaining);
}

void GUILobbyRightMenu::showBanner() {
  const int64_t end = util::newbieOffer().endDate;
  // Exactly one of the banners shows: the default one for an empty list, the large one otherwise.
  // Returning on the empty list also protects the indexing below.
  goBannerDefault_->setActive(allMall()._lstLobbyMallInfo.empty());
  bannerLarge_->setActive(!allMall()._lstLobbyMallInfo.empty());
  if (allMall()._lstLobbyMallInfo.empty()) return;

  // A newbie gets the second entry, so the list must hold at least two and the offer must have an
  // end. With three entries a newbie sees entry 1; with a single entry everybody sees entry 0.
  const bool isForNewbies = global().userStampInfo.type == Define::USER_STAMP_TYPE::NEWBIE_1WEEK &&
                            end != -1 && allMall()._lstLobbyMallInfo.size() > 1;
  hub::write(*bannerLarge_, "title", text::of(allMall()._lstLobbyMallInfo[isForNewbies ? 1 : 0].stringIndex));
  hub::write(*bannerLarge_, "time", isForNewbies ? bannerTime(end) : "");

  const auto* image = WebDataManager::instance().GetDisplayImageInfo(
      WebDataManager::ImageType::LobbyPPLLarge, isForNewbies ? newbieBanner : usualBanner);
  const std::string url = image ? TextureManager::GetImageUrl(image->bannerImage) : "";
  // This runs every second, so an address already asked for must end here, or a download would
  // start each time. The address is stored before the start for the same reason.
  if (url.empty() || url == bannerUrl_) return;
  bannerUrl_ = url;
  start(TextureManager::instance().CoSetDownloadOrCashingTexture(
      util::GetComponent<widget::Texture>(*bannerLarge_, "banner"), url));
}

void GUILobbyRightMenu::showDispatch() {
  const auto note = util::Find(*goBtnGuild_, "Visiting the investigator");
  if (!note) return;
  // The note still shows the state of a second ago, so the comparison must come before setActive.
  // Only on a change are the bottom buttons redrawn, as dressGuild hides its skin and raid notes
  // during a dispatch.
  if (note->active() != isDispatching()) RefreshNewIcons();
  note->setActive(isDispatching());
  if (note->active()) hub::write(*note, "Time/lb_update", strings().TimeToStrHM(dispatchVisit().untilEnd()));
}

void GUILobbyRightMenu::RefreshGameStartGuide() {
  // The level is asked again, because the player may have risen since created() made the hint.
  if (tutorialTouchEffect_ && global().GetMyLevel() <= 1) restart(showGuide(), "showGuide");
}

engine::Routine GUILobbyRightMenu::showGuide() {
  // Lessons first, then popups: the hint waits until both are out of the way, so that it doesn't
  // point at the start button from behind them. The caller has made sure that the hint exists.
  co_await engine::until([] { return !IsGuideTutorialInProcess(); });
  co_await util::WaitPopupAsync();
  tutorialTouchEffect_->setActive(true);
}

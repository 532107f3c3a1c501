// The settings: options, details of graphics and profile, and what there is to know about the game.
#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/patch_version.h"
#include "app/player_status.h"
#include "app/remembered.h"
#include "app/soft_restart.h"
#include "app/story_flow.h"
#include "app/version_text.h"
#include "core/lobby_music.h"
#include "core/mlog.h"
#include "core/player_options.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/rows_decoration.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/log.h"
#include "items/player_display.h"
#include "lobby/settings/credits.h"
#include "lobby/settings/profile_update.h"
#include "lobby/settings/push_permission.h"
#include "lobby/settings/withdrawal.h"
#include "platform/front/local_push.h"
#include "platform/front/player_helpers.h"
#include "platform/front/promotions.h"
#include "platform/front/tessly_controller.h"
#include "platform/sdk/android_system.h"
#include "platform/sdk/consent.h"
#include "session/account_requests.h"
#include "session/keep_alive.h"
#include "ui/direct_move_manager.h"
#include "ui/gui_manager.h"
#include "ui/kit.h"
#include "ui/near_match.h"
#include "ui/popup_types.h"
#include "ui/switch_knob.h"
#include "widgets/sprite.h"
#include "widgets/toggle.h"

namespace {

using engine::Object;
using widget::Button;
using widget::Label;
using widget::Toggle;
using LANGUAGE = ResourceManager::LANGUAGE_TYPE;
using URL = Define::eURL_TYPE;

const USER_INFO& owner() { return global().OwnerInfo; }

// Index 0 has no row in the table and gets the text for silence. An index without a row gives an
// empty name.
std::string musicName(int index) {
  if (index == 0) return text::of("BGM_Mute");
  const LOBBY_BGM_DATA* row = tables().LobbyBgms.find(index);
  return row != nullptr ? text::of(row->name) : "";
}

struct ITEM_lobby_bgm : ListRow<int> {
  Bound<Object> _selectObj{this, "select"};
  Bound<Label> _name{this, "Label"}, _selectName{this, "select/Label"};
  void Show(const int& index) override {
    _name->setText(musicName(index));
    _selectName->setText(musicName(index));
  }
};

// The game server is told to wait, as the player leaves for the browser.
void visit(int32_t page) {
  NetworkProcess::Send_CG_DELAYED_PINGPONG();
  util::OpenURL(tables().GetUrl(page));
}

// The stage is chosen only after the lobby has begun, as that forgets the chosen one.
engine::Routine replayFirstMatch() {
  co_await engine::until([] { return global().isIn(SCENE::SCENE_LOBBY); });
  co_await engine::nextFrame();
  storyFlow.Start(storyTutorial, 1, false, true);
}

// The question whether to log out opens these settings again if the player stays, and is still there then.
bool isFromLogout() {
  // The scene is checked first, so the manager's instance is not touched when there is no valid
  // one.
  return GUIManager::IsValidScene() &&
         std::ranges::any_of(
             GUIManager::Instance()->object().allInChildren<POPUP_Base>(true),
             [](const auto& popup) { return popup->_PopupInfo.popupType == PopupType::LOGOUT; });
}

// The knob is a child that has to be moved by hand, so this must follow each change of the value,
// also those made by code. A toggle without a "btn" child is left alone.
void SettingToggleBtn(const Toggle& toggle) {
  if (const auto knob = toggle.object().find("btn")) slideKnob(*knob, toggle.value());
}

// The settings popup. OnInitialized() fills the controls from the stored options and the owner's
// record and attaches their handlers; after that, most changes take effect the moment a control is
// touched. Music and language are different: they are chosen in a panel over the tabs and become
// final only with its OK button. One such panel is open at a time, and shownPanel_ says which, so
// back(), hideSubPanel() and disabled() all depend on it.
class POPUP_common_popup_option : public POPUP_Base {
 public:
  void Onbutton_btn_gameInfo() { tabs_.open(Tab::gameInfo); }
  void OnInitialized() override;
  void disabled() override;

 private:
  enum class Tab { option, detail, gameInfo };

  // Lies over the tabs until its own buttons or the back key close it.
  struct SubPanel {
    SubPanel(engine::Component* popup, const std::string& path)
        : root(popup, path), ok(popup, path + "/btn_ok"), close(popup, path + "/btn_close") {}
    Bound<Object> root;
    Bound<Button> ok, close;
  };
  void show(const SubPanel& panel, std::function<void()> ok);
  void hideSubPanel();
  void back();
  void leave();

  void bindSwitches();
  void bindMusic();
  void bindLanguages();
  void bindPrivacyForm();
  void bindDetails();
  void bindGameInfo();
  void bindAccount();
  // Helpers that set a control's first state and attach its handler. The toggles are passed as the
  // members themselves, because the handlers keep references to them.
  void onOff(const Bound<Toggle>& toggle, bool on, std::function<void(bool)> change);
  void radio(std::vector<const Bound<Toggle>*> choices, int chosen, std::function<void(int)> change);
  void click(const Bound<Button>& button, std::function<void()> action, bool offered = true);
  engine::Routine switchPush(bool on);

  void openMusic();
  void UpdateBgmIndex(int index);  // it is heard at once

  engine::Ref<Object> languageButton(int32_t language) const;
  void choose(int32_t language);
  void Do_LanguageType();

  // Points at one of the SubPanel members below, or is null while none is open.
  const SubPanel* shownPanel_ = nullptr;
  // The tune that is heard now. It differs from options::lobbyMusic only while another one is
  // being tried.
  int selectedBgmIndex_ = options::lobbyMusic;
  // The language that is ticked in the panel, which need not be the one in use until OK is
  // pressed.
  int32_t chosenLanguage_ = ResourceManager::LangType();

  Tabs<Tab> tabs_{this,
                  {{Tab::option, "tab/optionBtn", "option"},
                   {Tab::detail, "tab/detailoptionBtn", "detailoption"},
                   {Tab::gameInfo, "tab/gameInfoBtn", "gameinfo"}}};
  SubPanel language_{this, "POPUP_LANGUAGE"}, music_{this, "POPUP_BGM"};
  SubPanel link_{this, "POPUP_ACCOUNT_CONNECT"}, withdrawal_{this, "POPUP_WITHDRAW"};
  Rows<ITEM_lobby_bgm> tunes_{this, "POPUP_BGM/panel", "POPUP_BGM/itemPrefab"};

  Bound<Toggle> tgSound_{this, "option/leftgrid/option_SoundEffect/on_off_bt"};
  Bound<Toggle> tgProfilePhoto_{this, "option/leftgrid/option_Picture/on_off_bt"};
  Bound<Toggle> tgPermissionSearch_{this, "option/leftgrid/option_Permission/on_off_bt"};
  Bound<Toggle> tgPush_{this, "option/rightgrid/option_Push_1/on_off_bt"};
  Bound<Toggle> tgGuildChatAlarm_{this, "option/rightgrid/option_Push_3/on_off_bt"};
  Bound<Toggle> tgVibration_{this, "option/rightgrid/option_Autoplay/on_off_bt"};
  Bound<Toggle> tgVibrationMatchSuccess_{this, "option/rightgrid/option_matchsuccess/on_off_bt"};
  Bound<Button> btnMusic_{this, "option/leftgrid/option_BGM/Button"};
  Bound<Label> lblMusic_{this, "option/leftgrid/option_BGM/Button/label"};
  Bound<Button> btnLanguage_{this, "option/leftgrid/option_language/Button"};
  Bound<Label> lblLanguage_{this, "option/leftgrid/option_language/Button/label"};
  Bound<Object> goGdpr_{this, "option/rightgrid/option_gdpr"};
  Bound<Button> btnGdpr_{this, "option/rightgrid/option_gdpr/Button"};

  Bound<Toggle> tgGraphicLow_{this, "detailoption/option_07/radio/low"};
  Bound<Toggle> tgGraphicNormal_{this, "detailoption/option_07/radio/normal"};
  Bound<Toggle> tgGraphicHigh_{this, "detailoption/option_07/radio/high"};
  Bound<Toggle> tgWoman_{this, "detailoption/option_09/radio/woman"};
  Bound<Toggle> tgMan_{this, "detailoption/option_09/radio/man"};
  Bound<Toggle> tgNoAnswer_{this, "detailoption/option_09/radio/noone"};
  Bound<Toggle> tgPublic_{this, "detailoption/option_13/radio/open"};
  Bound<Toggle> tgPrivate_{this, "detailoption/option_13/radio/close"};
  Bound<Object> goTooltip_{this, "detailoption/option_13/radio/tooltip"};
  Bound<Toggle> tgLandmarks_{this, "detailoption/option_landmark/radio/open"};
  Bound<Toggle> tgNoLandmarks_{this, "detailoption/option_landmark/radio/close"};

  Bound<widget::Grid> gameInfoGrid_{this, "gameinfo/Grid"};
  Bound<Button> btnSupport_{this, "gameinfo/Grid/btn_cscenter"}, btnLogout_{this, "gameinfo/Grid/btn_logout"};
  Bound<Button> btnLink_{this, "gameinfo/Grid/btn_account_connect"};
  Bound<Button> btnTerms_{this, "gameinfo/Grid/btn_provision"},
      btnProfile_{this, "gameinfo/Grid/btn_profile"};
  Bound<Button> btnCoupon_{this, "gameinfo/Grid/btn_coupon"};
  Bound<Button> btnOpening_{this, "gameinfo/btn_opening"}, btnTutorial_{this, "gameinfo/btn_tutorial"};
  Bound<Button> btnRulebook_{this, "gameinfo/btn_rulebook"}, btnStaff_{this, "gameinfo/btn_staff"};

  Bound<Label> lblVersion_{this, "title/LabelVersion"};
  Bound<Label> lblNick_{this, "commu/num"}, lblAccountSeq_{this, "commu/nick"};
  Bound<Button> btnCommunity_{this, "commu/ico_fb"}, btnWithdraw_{this, "commu/btn_account_break"};
  Bound<widget::Sprite> spCommunity_{this, "commu/ico_fb/ico"};
  Bound<POPUP_staff> credits_{this, "POPUP_STAFF"};
  Bound<Button> btnStay_{this, "POPUP_WITHDRAW/btn_cancel"};
};
using Settings = POPUP_common_popup_option;

const Popup<Settings> registered{"POPUP_common_popup_option"};

void showGameInfo() {
  // The popup may not come up, and then there is no tab to open.
  if (const auto popup = PopupManager::ShowPopupEx({.popupType = PopupType::OPTION}))
    popup->get<Settings>()->Onbutton_btn_gameInfo();
}
const Shortcut toGameInfo{DirectMoveManager::Move::OPTION_POPUP_GAME_INFO, {.arrive = showGameInfo}};

void Settings::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&Settings::back);
  bindSwitches();
  bindMusic();
  bindLanguages();
  bindPrivacyForm();
  bindDetails();
  bindGameInfo();
  bindAccount();

  // A player who decided against logging out returns to the tab that holds the logout button.
  tabs_.open(isFromLogout() ? Tab::gameInfo : Tab::option);
}

// An invitation may take the settings away while a tune is only tried.
void Settings::disabled() {
  POPUP_Base::disabled();
  // Only a tune that is being tried needs undoing. The stored option was not touched by the trial,
  // so the lobby's music can simply be started again.
  if (shownPanel_ != &music_ || selectedBgmIndex_ == options::lobbyMusic) return;
  SoundManager::CheckPlayerPrefs();
  SoundManager::PlayLobbyBGM();
}

// Closes one layer at a time: the first press takes the panel away, the next one the settings.
void Settings::back() {
  if (shownPanel_ != nullptr)
    hideSubPanel();
  else
    leave();
}

// Leaving by this way also sends the promo reward; the handlers that call Close() directly, such
// as logout and withdrawal, don't.
void Settings::leave() {
  SendPromoReward();
  Close();
}

// Only the address of the panel is kept, so it has to be a member of this popup. OK doesn't hide
// the panel by itself: the given action must call hideSubPanel() or close the popup.
void Settings::show(const SubPanel& panel, std::function<void()> ok) {
  shownPanel_ = &panel;
  panel.root->setActive(true);
  panel.ok->clicked.set(std::move(ok), this);
  panel.close->clicked.set(*this, &Settings::hideSubPanel);
}

void Settings::hideSubPanel() {
  if (shownPanel_ == nullptr) return;
  if (shownPanel_ == &music_) {  // a tune that was only tried ends
    // If tune 1 is stored and 3 was tried, closing brings 1 back. After OK, 3 is both stored and
    // selected, so UpdateBgmIndex() returns at once and the tune plays on without a break; only
    // the label changes.
    UpdateBgmIndex(options::lobbyMusic);
    lblMusic_->setText(musicName(options::lobbyMusic));
  }
  shownPanel_->root->setActive(false);
  shownPanel_ = nullptr;
}

// --- the kinds of controls

void Settings::onOff(const Bound<Toggle>& toggle, bool on, std::function<void(bool)> change) {
  // The first value is set without a notice and before the handler is attached, so opening the
  // settings neither stores nor sends anything.
  toggle->setValue(on, false);
  SettingToggleBtn(*toggle);
  toggle->changed.set(
      [&toggle, change] {
        // The knob moves before the change is acted on, since the action may set the switch
        // differently again, as switchPush() does.
        SettingToggleBtn(*toggle);
        change(toggle->value());
      },
      this);
}

// The position in the list is the value: chosen ticks the choice at that position, and change
// receives it. A value outside the list leaves all of them unticked.
void Settings::radio(std::vector<const Bound<Toggle>*> choices, int chosen, std::function<void(int)> change) {
  for (int i = 0; i < std::ssize(choices); ++i) {
    const Bound<Toggle>& choice = *choices[i];
    choice->setValue(i == chosen, false);
    choice->changed.set(
        [&choice, change, i] {
          // Picking another choice also changes the one that was ticked before; only the one now
          // on may report, or change would run for both.
          if (choice->value()) change(i);
        },
        this);
  }
}

// With offered false the button is hidden, though its action is still attached.
void Settings::click(const Bound<Button>& button, std::function<void()> action, bool offered) {
  button->object().setActive(offered);
  button->clicked.set(std::move(action), this);
}

// --- options

void Settings::bindSwitches() {
  // The option is captured by reference, which holds because the options are globals that outlive
  // the popup.
  const auto stored = [this](const Bound<Toggle>& toggle, const Saved<bool>& option) {
    onOff(toggle, option, [&option](bool on) { option.set(on); });
  };
  stored(tgGuildChatAlarm_, options::guildChatAlarm);
  stored(tgVibration_, options::vibration);
  stored(tgVibrationMatchSuccess_, options::vibrationAtMatch);
  // The switch says "on" where the option says "muted", hence the negations. The option is for
  // later starts, the call for the sound that is running now.
  onOff(tgSound_, !SoundManager::MuteEffectSound(), [](bool on) {
    options::effectsMuted.set(!on);
    SoundManager::SetMuteEffectSound(!on);
  });
  // Kept in two places: on the device for showing photos, and in the profile as the opposite flag.
  // The next login overwrites the device's value with the server's.
  onOff(tgProfilePhoto_, options::profilePhotos, [](bool on) {
    options::profilePhotos.set(on);
    changeProfile([=](USER_INFO& own) { own.picture_reject_flag = !on; });
  });
  onOff(tgPermissionSearch_, owner().friend_search_flag,
        [](bool on) { changeProfile([=](USER_INFO& own) { own.friend_search_flag = on; }); });
  // Asking for permission can take a while, so this runs as a routine and corrects the switch
  // itself.
  onOff(tgPush_, LocalPushController::IsUsePushCommon(), [this](bool on) { start(switchPush(on)); });
}

void Settings::bindMusic() {
  click(btnMusic_, [this] { openMusic(); });
  lblMusic_->setText(musicName(options::lobbyMusic));
}

void Settings::bindLanguages() {
  for (int32_t language = 0; language < LANGUAGE::LT_MAX; ++language) {
    const auto button = languageButton(language);
    // A language without a button in the template is not offered.
    if (!button) continue;
    button->getOrAdd<Button>().clicked.set([this, language] { choose(language); }, this);
    for (const auto& name : button->allInChildren<Label>(true)) name->setUseArial(true);
    if (const auto name = button->find("Label"); name && language == chosenLanguage_)
      lblLanguage_->setText(name->get<Label>()->text());
  }
  click(btnLanguage_, [this] {
    choose(chosenLanguage_);  // stays ticked when the panel was closed without OK
    show(language_, [this] { Do_LanguageType(); });
  });
}

// Only players who are asked for their consent can change it.
void Settings::bindPrivacyForm() {
  using Consent = ConsentInformation::Status;
  const Consent consent = ConsentInformation::ConsentStatus();
  goGdpr_->setActive(consent == Consent::Required || consent == Consent::Obtained);
  click(btnGdpr_, [] {
    ConsentForm::ShowPrivacyOptionsForm([](const Tessly::Result& result) {
      MLog::LogError("ShowPrivacyOptionsForm");
      if (!result.Success)
        MLog::LogError("Error showing privacy options form with error: " + result.ErrorMessage);
    });
  });
}

// The switch shows off until the device has agreed. If it doesn't, the routine ends there: the
// switch stays off and nothing is stored. Switching off needs no permission and goes straight
// through.
engine::Routine Settings::switchPush(bool on) {
  const auto showAs = [this](bool shown) {
    // Set without a notice, as the handler of this toggle would otherwise start switchPush()
    // again.
    tgPush_->setValue(shown, false);
    SettingToggleBtn(*tgPush_);
  };
  showAs(false);
  if (on && !co_await permitPush()) co_return;
  showAs(on);
  // The option counts the other way round: 0 means push is on, 1 that it is off.
  options::pushOff.set(on ? 0 : 1);
  util::PushSetting(on);
}

void Settings::openMusic() {
  // Each opening starts from the stored tune, so the tick and the comparison in UpdateBgmIndex()
  // agree with what is playing.
  selectedBgmIndex_ = options::lobbyMusic;
  show(music_, [this] {
    // Must be stored before the panel is hidden, because hideSubPanel() goes back to the stored
    // tune.
    options::lobbyMusic.set(selectedBgmIndex_);
    hideSubPanel();
  });
  tunes_.tapped = [this](int index) { UpdateBgmIndex(index); };
  tunes_.decorate = [this](ITEM_lobby_bgm& row) {
    row._selectObj->setActive(row.item() == selectedBgmIndex_);
  };
  // One more than the table has rows, as 0 stands for no music: five tunes give 0 to 5. This
  // relies on the rows being numbered from 1 without gaps; a missing number would show as a line
  // without a name.
  std::vector<int> all(tables().LobbyBgms.size() + 1);
  std::iota(all.begin(), all.end(), 0);
  tunes_.set(std::move(all));
  // A negative index has no line to scroll to, so the list then starts at the top.
  tunes_.scrollTo(std::max(selectedBgmIndex_, 0));
}

void Settings::UpdateBgmIndex(int index) {
  // Tapping the tune that is playing doesn't start it from the beginning.
  if (index == selectedBgmIndex_) return;
  selectedBgmIndex_ = index;
  SoundManager::StopBGM();
  // Muting follows the choice in both directions: 0 mutes, and going from 0 to 3 has to lift the
  // mute before tune 3 is played. A tune without a path leaves silence.
  SoundManager::SetMuteBGM(index < 1);
  if (const auto path = lobbyMusicPath(index); index > 0 && path)
    SoundManager::Play({.soundName = *path, .isBGM = true});
  // Comes after selectedBgmIndex_ has changed, since the rows compare themselves with it to show
  // their tick.
  tunes_.refresh();
}

// The button is found by the language's name in its path; the result is empty when the template
// has none, and callers must check for that.
engine::Ref<Object> Settings::languageButton(int32_t language) const {
  return language_.root->find("panel/Grid/btn_" + std::string(ResourceManager::GetLanguage(language)));
}

// Only moves the tick. The game's language stays as it is until Do_LanguageType().
void Settings::choose(int32_t chosen) {
  chosenLanguage_ = chosen;
  for (int32_t language = 0; language < LANGUAGE::LT_MAX; ++language)
    if (const auto button = languageButton(language))
      if (const auto mark = button->find("select")) mark->setActive(language == chosen);
}

// Everything is built anew with the texts of the other language. Nothing here reads the two flags about
// reminders: each login plans these anew.
void Settings::Do_LanguageType() {
  // The panel goes first, so that OK closes it even when the language is the same and no restart
  // follows.
  hideSubPanel();
  if (chosenLanguage_ == ResourceManager::LangType()) return;
  ResourceManager::SetLangType(chosenLanguage_);
  StoredSettingKeys::CHANGE_LOCAL.set(true);
  remembered::localPush.set(0);
  engine::settings::setInt("LOCAL_PUSH_CLEAR", 1);
  restartGame();
}

// --- details

// The choices stand in the order of their values. The note about a private profile answers the choice; it isn't
// there from the start.
void Settings::bindDetails() {
  // Graphics begins at -1 and positions at 0, so one is added here and taken off again in the
  // handler: low is -1 and stands at 0, high is 1 and stands at 2.
  radio({&tgGraphicLow_, &tgGraphicNormal_, &tgGraphicHigh_}, static_cast<int>(options::graphics.get()) + 1,
        [](int choice) {
          // Stored before the two calls below, which are not handed the new choice.
          options::graphics.set(static_cast<options::Graphics>(choice - 1));
          GameGlobal::SetFrameRate();
          options::graphicsChanged()();
        });
  // The value in the record is the position: 0 ticks tgWoman_, 1 tgMan_, 2 tgNoAnswer_.
  radio({&tgWoman_, &tgMan_, &tgNoAnswer_}, owner().sex,
        [](int sex) { changeProfile([=](USER_INFO& own) { own.sex = sex; }); });
  // Private comes first because it is 0 in detail_info_type. Choosing it shows the note, and
  // choosing public hides it again.
  radio({&tgPrivate_, &tgPublic_}, owner().detail_info_type, [this](int isPublic) {
    goTooltip_->setActive(isPublic == 0);
    changeProfile([=](USER_INFO& own) { own.detail_info_type = isPublic; });
  });
  radio({&tgNoLandmarks_, &tgLandmarks_}, options::rankerLandmarks ? 1 : 0,
        [](int shown) { options::rankerLandmarks.set(shown == 1); });
}

// --- about the game

void Settings::bindGameInfo() {
  // This flag works both ways below: it offers the rulebook even if the table has it switched off,
  // and hides the community and the coupons even if they are available.
  const bool reviewed = util::IsAppleReview();
  const auto openProfile = [] { TesslyController::instance().OpenTesslyMain(); };
  click(btnProfile_, openProfile);
  click(btnLink_, [this, openProfile] {
    // Without the ability to link accounts there is nothing to explain, so the profile opens
    // directly and the panel is skipped.
    if (!canLinkAccounts()) return openProfile();
    show(link_, [this, openProfile] {
      hideSubPanel();
      openProfile();
    });
  });
  click(btnSupport_, util::ShowCustomerCenterPopup);
  click(btnTerms_, [] { util::OpenURL(tables().GetUrl(URL::POLICY)); });
  click(btnRulebook_, [] { visit(URL::RULEBOOK); }, reviewed || tables().GetUseURL(URL::RULEBOOK));
  click(btnCommunity_, [] { visit(URL::COMMUNITY); }, !reviewed && tables().GetUseURL(URL::COMMUNITY));
  util::SetCommunityIco(*spCommunity_);
  click(btnCoupon_, util::ShowCouponPage, !reviewed);
  click(btnStaff_, [this] { credits_->Show(); });
  // The opening can be watched again unless the table's value is exactly 1.
  click(
      btnOpening_, [] { PopupManager::ShowPopupEx({.popupType = PopupType::OPTION_POPUP_VIDEO}); },
      tables().GetUiDefineValue(UIDefine::SKIP_INTRO_MOVIE) != 1);
  click(btnLogout_, [this] {
    // isFromLogout() looks for this popup when the settings are opened again.
    PopupManager::ShowPopupEx({.popupType = PopupType::LOGOUT});
    Close();
  });
  click(btnTutorial_, [this] {
    // The settings may be gone by the time the answer comes, so the action holds a reference that
    // it can test, and tests it only after the scene change, which may take them away too.
    unlessOwnMatchIsNear(*this, [self = engine::Ref<Settings>(this)] {
      if (!global().isIn(SCENE::SCENE_LOBBY)) global().ChangeScene(SCENE::SCENE_LOBBY, false, true, true);
      if (self) self->Close();
      // Started apart from the popup, which has just been closed, because the routine still has to
      // wait for the lobby.
      engine::startFree(replayFirstMatch(), "replayFirstMatch");
    });
  });
  // Has to follow the click() calls, which decide what buttons are visible; the grid then arranges
  // itself for those.
  gameInfoGrid_->reposition();
}

void Settings::bindAccount() {
  lblVersion_->setText(util::versionText(util::GetSavedPatchVersion()));
  lblAccountSeq_->setText(text::of("s_membernumber_1", std::to_string(owner().accountSeq)));
  lblNick_->setText(text::of("s_nickname_1", owner().nickName));

  // A further way out of the withdrawal panel beside its close button; both do the same.
  click(btnStay_, [this] { hideSubPanel(); });
  click(btnWithdraw_, [this] {
    // Members of a guild are turned away before the panel is shown, so its OK can be pressed only
    // by players who had none when it opened.
    if (GuildManager::IsGuildJoin()) {
      refused(Refusal::dialog("ACCOUNT_BREAK_FAIL_BY_GUILD"));
      return;
    }
    show(withdrawal_, [this] {
      closeAccount();
      Close();
    });
  });
}

}  // namespace

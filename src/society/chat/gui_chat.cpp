// The chat window: a list of lines for each tab, what everybody is told above it, and a line to type. Its tabs
// are the world and the guild in the lobby, and the guild, all players and the own team in a match.
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "core/color_texts.h"
#include "data/records/converted.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/device.h"
#include "engine/markup.h"
#include "engine/world.h"
#include "items/icons/item_parts.h"
#include "match/core/match_requests.h"
#include "match/team_colors.h"
#include "society/chat/chat_manager.h"
#include "society/chat/guild_chat_manager.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/chat_window.h"
#include "ui/keyboard_room.h"
#include "ui/kit.h"
#include "ui/parts/moving_texts.h"
#include "ui/questions.h"
#include "ui/scene_watch.h"
#include "widgets/text_input.h"

using engine::Object;
using engine::Routine;

namespace {

// NONE has no button and no list: listOf gives null for it, which UpdateEmptyText treats like an
// empty list.
enum class TAB_TYPE { NONE, OUTGAME, GUILD, INGAME_ALL, INGAME_TEAM };

// Names and notices have colours for a dark ground. On paper each is written in a darker shade of its own.
std::string onPaper(std::string_view line) {
  constexpr float darkEnough = 0.36f;
  constexpr size_t length = 8;  // of [RRGGBB]
  std::string said(line);
  for (size_t at = said.find('['); at != said.npos; at = said.find('[', at + 1)) {
    engine::Color color;
    bool back = false;
    // Skipped are brackets that don't begin a code of exactly eight characters, and codes for
    // which the parser sets back.
    if (engine::colorCode(std::string_view(said).substr(at), color, back) != length || back) continue;
    // Green weighs most in the brightness and blue least. Yellow (1, 1, 0) comes to 0.89, so each
    // channel is multiplied by 0.36 / 0.89, about 0.40, and the hue stays. Pure blue comes to 0.11
    // and is left as it is.
    const float light = 0.3f * color.r + 0.59f * color.g + 0.11f * color.b;
    const float share = light > darkEnough ? darkEnough / light : 1;
    const std::string digits = util::GetHexStrFormColor({color.r * share, color.g * share, color.b * share});
    // Six digits and two brackets are as long as the code they replace, so the position stays
    // right and the search goes on from the next character.
    said.replace(at, length, '[' + digits.substr(0, 6) + ']');  // without the alpha
  }
  return said;
}

bool isTeamMatch() { return global().isInMatch() && IsTeamMatch(); }

// The limit itself is enough: at a limit of 10, level 9 is refused and level 10 is not. The
// refusal serves both as a toast in sayToRoom and as the input's placeholder in invite.
Refusal whyNoRoomChat() {
  const int32_t level = tables().GetUiDefineValue(UIDefine::CHAT_LIMIT_LEVEL);
  return global().GetMyLevel() < level ? Refusal::toast("Chat_Level_Block", level) : Refusal();
}

Refusal whyNoGuildChat() {
  return GuildManager::IsGuildJoin() ? Refusal() : Refusal::toast("s_guild_chat_message3");
}

// A match without teams opens on the guild's tab for a guild member and on the tab of all players
// for anybody else.
TAB_TYPE firstTab() {
  if (!global().isInMatch()) return TAB_TYPE::OUTGAME;
  if (isTeamMatch()) return TAB_TYPE::INGAME_TEAM;
  return GuildManager::IsGuildJoin() ? TAB_TYPE::GUILD : TAB_TYPE::INGAME_ALL;
}

// Asks for the number of a room, inside the window.
class GUIChatMoveRoom : public engine::Component {
 public:
  void Initialize();
  void Show();
  // The entry calls Close on this component, so it must not outlive it.
  void destroyed() override { BackButtonController::Remove(backButtonEvent_); }

 private:
  void Close();
  Routine vanish();
  void OnSubmit();

  Bound<Object> goBtnOK_{this, "Anchor/moveObj/btn_ok"}, close_{this, "Anchor/moveObj/btn_close"};
  Bound<widget::TextInput> uiInput_{this, "Anchor/moveObj/insert/Input"};
  Bound<widget::Label> lblRoomInfo_{this, "Anchor/moveObj/insert/label"};
  Bound<Object> pivotTop_{this, "AnchorTop/PivotTop"}, pivotCenter_{this, "Anchor/PivotCenter"};
  Bound<Object> panel_{this, "Anchor/moveObj"};
  BackButtonController::Item backButtonEvent_;
};
const engine::ComponentClass<GUIChatMoveRoom> roomClass{"GUIChatMoveRoom"};

// Run once by the chat window's own Initialize. It leaves the panel hidden until Show.
void GUIChatMoveRoom::Initialize() {
  uiInput_->submitted.set([this] { OnSubmit(); }, this);
  items::onTap(*goBtnOK_, *this, [this] { OnSubmit(); });
  items::onTap(*close_, *this, [this] { Close(); });
  object().setActive(false);
}

void GUIChatMoveRoom::Show() {
  // A vanish that is still waiting for its animation would otherwise hide the panel just after it
  // was shown again.
  stopAll();
  object().setActive(true);
  util::WaitAnimation(engine::Ref<Object>(object()), "common_popup_in");
  const int32_t max = ChatManager::Instance().GetMaxRoomID();
  // A negative maximum means that there is no range to name, so an error text takes its place.
  lblRoomInfo_->setText(max < 0 ? text::of("r_chat_error6") : text::of("s1934", max));
  // Showing the panel twice must not leave two entries for the back key.
  BackButtonController::Remove(backButtonEvent_);
  backButtonEvent_ = BackButtonController::AddComponentEvent(*this, &GUIChatMoveRoom::Close);
  start(util::makeRoomForKeyboard(*panel_, *uiInput_, *pivotTop_, *pivotCenter_));
}

// Text that is no whole number, or one that doesn't fit into 32 bits such as 3000000000, gets a
// toast and leaves the panel open for another try. Otherwise the panel closes without waiting for
// the room to be joined.
void GUIChatMoveRoom::OnSubmit() {
  const auto room = data::integer(uiInput_->value());
  if (!room || !std::in_range<int32_t>(*room)) return PopupManager::ShowToastID("r_error_number");
  ChatManager::Instance().JoinRoom(*room);
  Close();
}

void GUIChatMoveRoom::Close() {
  // This also ends the routine that makes room for the keyboard, and an earlier vanish, so that
  // only one closing runs at a time.
  stopAll();
  start(vanish());
}

Routine GUIChatMoveRoom::vanish() {
  // The object has to stay active until the animation is over, or nothing of it would be seen.
  co_await util::WaitAnimation(engine::Ref<Object>(object()), "common_popup_out");
  object().setActive(false);
}

// The managers reach this window through ChatWindow::current() and hand it finished lines, which
// go into the list of their tab whether or not that tab is open. What is typed goes the other way,
// through OnSubmit, to the room, the guild or the match by the open tab. Closing only deactivates
// the object, so the lists keep their lines for the next Show.
class GUIChat final : public ChatWindow {
 public:
  void Initialize() override;
  void Show(bool forceGuild) override;
  void Close() override;

  // The lists of the world and the guild are on paper, so their colours are darkened before the
  // line is stored.
  void AddChat(std::string msg) override { add(*tlOutGame_, onPaper(msg)); }
  void AddGuildChat(std::string msg) override { add(*tlGuild_, onPaper(msg)); }
  // Lines for the two match lists keep their colours as they come.
  void AddIngameAllChat(std::string msg) override { add(*tlInGameAll_, std::move(msg)); }
  void AddIngameTeamChat(std::string msg) override { add(*tlInGameTeam_, std::move(msg)); }
  void AddMegaPhone(std::string msg) override;
  void AddAdminNotice(std::string_view msg) override { tlInAdminNotice_->setText(msg); }
  void ClearChat() override;
  void SetRoomID(int64_t roomID) override;

  void claimBackKey();

  // The player's level may have passed the chat limit while the window was hidden, so the
  // placeholder is chosen anew.
  void enabled() override {
    UpdateEmptyText();
    invite();
  }
  void destroyed() override { BackButtonController::Remove(backButtonEvent_); }

 private:
  using Lines = Bound<UITextListEx>;
  void showTabs();
  void UpdateEmptyText() const;
  void showNewest();
  void invite();
  void add(UITextListEx& list, std::string msg) const;
  UITextListEx* listOf(TAB_TYPE tab) const;
  void OnSubmit();
  static void sayToRoom(const std::string& text);
  void sayToGuild(const std::string& text);
  void OnButton_contents();
  Routine vanish();

  // -1 stands for no room and leaves the label of the world's tab empty.
  int64_t roomID_ = -1;
  double lastClickContentsTime_ = -1;  // real time
  int clickCount_ = 0;
  // Lets Close see that a vanish is still running, and lets Show call it off.
  engine::RoutineHandle closing_;
  BackButtonController::Item backButtonEvent_;

  // Each tab is tied to its button and to the page that belongs to it.
  Tabs<TAB_TYPE> tabs_{this,
                       {{TAB_TYPE::OUTGAME, "btns/btn_channel", "chat_read/outgame"},
                        {TAB_TYPE::GUILD, "btns/btn_guild", "chat_read/guild"},
                        {TAB_TYPE::INGAME_ALL, "btns/btn_all", "chat_read/all"},
                        {TAB_TYPE::INGAME_TEAM, "btns/btn_team", "chat_read/team"}}};
  Bound<widget::Grid> gridBtn_{this, "btns"};
  // tlNotice_ lies outside the pages of the tabs, so listOf and showNewest leave it out. ClearChat
  // has to empty it as well.
  Lines tlOutGame_{this, "chat_read/outgame/lblContents"}, tlGuild_{this, "chat_read/guild/lblContents"},
      tlInGameAll_{this, "chat_read/all/lblContents"}, tlInGameTeam_{this, "chat_read/team/lblContents"},
      tlNotice_{this, "chat_read/lblNotice"};
  Bound<widget::Label> tlInAdminNotice_{this, "chat_read/AdminNotice/lblAdminNotice"};
  Bound<Object> emptyObj_{this, "chat_read/lblEmpty"}, goOneStoreAlert_{this, "chat_read/outgame/caution"};
  Bound<widget::TextInput> uiInput_{this, "Input"};
  Bound<Object> close_{this, "btn_close"}, beside_{this, "BlockTouch"}, moveRoom_{this, "ChangeRoomPopup"};
};
const TemplateClass<GUIChat> registered{"GUIChat", "COMMON_CHAT"};

// A scene that the player is led to meanwhile would take the back key.
const SceneWatch keepsBackKey{[](SceneMessageEx&) {
  // The cast gives null both when there is no chat window and when the current one is of another
  // class.
  auto* chat = dynamic_cast<GUIChat*>(ChatWindow::current());
  // A hidden window must not claim the key, or a press would be spent on a Close that does
  // nothing.
  if (chat && chat->object().active()) chat->claimBackKey();
}};

void GUIChat::Initialize() {
  for (const Lines* lines : {&tlOutGame_, &tlGuild_, &tlInGameAll_, &tlInGameTeam_, &tlNotice_}) {
    const auto label = (*lines)->object().inChildren<widget::Label>(true);
    // A list without a label of its own keeps the textLabel it has.
    if (!label) continue;
    (*lines)->textLabel = label;
    label->setUseArial(true);
    label->setText("");
  }
  tlInAdminNotice_->setText("");
  moveRoom_->getOrAdd<GUIChatMoveRoom>().Initialize();

  uiInput_->submitted.set([this] { OnSubmit(); }, this);
  for (const auto* way : {&close_, &beside_}) items::onTap(**way, *this, [this] { Close(); });
  items::onTap(tlOutGame_->object(), *this, [this] { OnButton_contents(); });
  // The callbacks are set before the first tab is opened at the end of Initialize, so that opening
  // already goes through them.
  tabs_.opened = [this](TAB_TYPE tab) {
    UpdateEmptyText();
    invite();
    // The guild's server is only called on when a member has the tab opened in a visible window.
    // The first opening in Initialize happens while the object is inactive and so makes no
    // connection here.
    if (tab == TAB_TYPE::GUILD && object().active() && GuildManager::IsGuildJoin() &&
        !GuildChatManager::Instance().isReady())
      GuildChatManager::Instance().ConnectServer();
  };
  // A second tap on the open world tab is the way to the panel for changing rooms. The other tabs
  // do nothing then.
  tabs_.tappedAgain = [this](TAB_TYPE tab) {
    if (tab == TAB_TYPE::OUTGAME) moveRoom_->get<GUIChatMoveRoom>()->Show();
  };
  tabs_.whyNot = [](TAB_TYPE tab) { return tab == TAB_TYPE::GUILD ? whyNoGuildChat() : Refusal(); };
  items::hide(goOneStoreAlert_, emptyObj_);
  object().setActive(false);
  showTabs();
  tabs_.open(firstTab());
  if (!global().isInMatch()) ChatManager::Instance().DisplayRoomInfo();
}

// The guild's button is not touched here. A match without teams thus hides the world's and the
// team's buttons, and the grid then closes the gaps.
void GUIChat::showTabs() {
  tabs_.button(TAB_TYPE::OUTGAME)._Go->setActive(!global().isInMatch());
  tabs_.button(TAB_TYPE::INGAME_ALL)._Go->setActive(global().isInMatch());
  tabs_.button(TAB_TYPE::INGAME_TEAM)._Go->setActive(isTeamMatch());
  gridBtn_->reposition();
}

// --- lines

UITextListEx* GUIChat::listOf(TAB_TYPE tab) const {
  switch (tab) {
    case TAB_TYPE::OUTGAME:
      return tlOutGame_.get();
    case TAB_TYPE::GUILD:
      return tlGuild_.get();
    case TAB_TYPE::INGAME_ALL:
      return tlInGameAll_.get();
    case TAB_TYPE::INGAME_TEAM:
      return tlInGameTeam_.get();
    default:
      return nullptr;
  }
}

// Only the open tab's list counts: a line for another tab leaves the hint for an empty list
// standing.
void GUIChat::UpdateEmptyText() const {
  const UITextListEx* const list = listOf(tabs_.current());
  emptyObj_->setActive(!list || list->TextListCount() == 0);
}

void GUIChat::add(UITextListEx& list, std::string msg) const {
  list.Add(std::move(msg));
  UpdateEmptyText();
}

void GUIChat::AddMegaPhone(std::string msg) {
  // ClearChat hides this list, so it has to be made active again before a line can be seen in it.
  tlNotice_->object().setActive(true);
  tlNotice_->Add(std::move(msg));
  tlNotice_->setScrollValue(0);
}

// Room number and open tab are kept. The hint for an empty list is worked out last, when the lists
// are already empty.
void GUIChat::ClearChat() {
  uiInput_->setValue("");
  for (const Lines* lines : {&tlOutGame_, &tlGuild_, &tlInGameAll_, &tlInGameTeam_, &tlNotice_})
    (*lines)->Clear();
  tlNotice_->object().setActive(false);
  tlInAdminNotice_->setText("");
  UpdateEmptyText();
}

// Show calls this with the number already stored, just to write the label again.
void GUIChat::SetRoomID(int64_t roomID) {
  roomID_ = roomID;
  tabs_.button(TAB_TYPE::OUTGAME).SetLabel(roomID == -1 ? "" : text::of("s_entering_chat2", roomID));
}

// The field is emptied whatever becomes of the line, so a refused line has to be typed again. The
// two match tabs share the default branch and differ only in the flag that says whether the team's
// tab is open.
void GUIChat::OnSubmit() {
  const std::string typed = uiInput_->value();
  switch (tabs_.current()) {
    case TAB_TYPE::OUTGAME:
      sayToRoom(typed);
      break;
    case TAB_TYPE::GUILD:
      sayToGuild(typed);
      break;
    default:
      if (!typed.empty()) NetworkProcess::Send_CG_INGAME_CHAT(typed, tabs_.isOpen(TAB_TYPE::INGAME_TEAM));
  }
  uiInput_->setValue("");
  showNewest();
}

// Scroll value 0 is the end where the newest lines are. All four lists are moved, so switching
// tabs afterwards shows new lines too.
void GUIChat::showNewest() {
  for (const Lines* lines : {&tlOutGame_, &tlGuild_, &tlInGameAll_, &tlInGameTeam_})
    (*lines)->setScrollValue(0);
}

// To write, unless the player may not do that yet.
void GUIChat::invite() {
  // Only the world's tab has a level limit to announce. A missing guild is dealt with by the tab's
  // whyNot and by sayToGuild.
  const Refusal refusal = tabs_.isOpen(TAB_TYPE::OUTGAME) ? whyNoRoomChat() : Refusal();
  uiInput_->placeholder = refusal ? refusal.message : text::of("chat_say");
  // The placeholder is a plain field, so the input has to be told that it changed.
  uiInput_->fieldsChanged();
}

// The placeholder merely announces the limit and doesn't keep anyone from typing, so the level is
// checked again on sending.
void GUIChat::sayToRoom(const std::string& text) {
  if (refused(whyNoRoomChat())) return;
  ChatManager::Instance().SendChat(text);
}

// An empty text counts as sent for SendGuildChat, so submitting an empty field in the headquarters
// hides the window too. It is hidden at once, without the animation of vanish.
void GUIChat::sayToGuild(const std::string& text) {
  if (refused(whyNoGuildChat())) return;
  // In the headquarters the line is seen without this window. Why it can't be said is only seen here.
  if (GuildChatManager::Instance().SendGuildChat(text) && global().isIn(GameGlobal::SCENE::SCENE_GUILD_AGIT))
    object().setActive(false);
}

// For developers: nine quick taps on the list copy it to the clipboard.
void GUIChat::OnButton_contents() {
  constexpr double quick = 0.3;  // seconds
  constexpr int wanted = 9;
  const double now = engine::realTime();
  // Taps at 10.0, 10.2 and 10.4 seconds count 1, 2, 3. One at 10.8 comes 0.4 seconds after the
  // last and starts again at 1.
  clickCount_ = now - lastClickContentsTime_ < quick ? clickCount_ + 1 : 1;
  lastClickContentsTime_ = now;
  // The count isn't reset after copying, so each further quick tap copies again.
  if (clickCount_ >= wanted) engine::device::copyText(widget::stripMarkup(tlOutGame_->GetAllText()));
}

// --- opening and closing

void GUIChat::Show(bool forceGuild) {
  // Must come first: a closing that is still running would deactivate the window once its
  // animation ended.
  closing_.end();
  object().setActive(true);
  util::WaitAnimation(engine::Ref<Object>(object()), "common_popup_in");
  showNewest();  // lines may have come since the player read older ones
  SetRoomID(roomID_);
  // Otherwise the tab that was open last stays open.
  if (forceGuild || global().isIn(GameGlobal::SCENE::SCENE_GUILD_AGIT)) tabs_.open(TAB_TYPE::GUILD);
  claimBackKey();
}

void GUIChat::claimBackKey() {
  if (global().isInMatch()) return;  // there ingame_chat.cpp has the back key close this window
  // Taking the entry out before adding it again keeps it single and makes it the latest one.
  BackButtonController::Remove(backButtonEvent_);
  backButtonEvent_ = BackButtonController::AddComponentEvent(*this, &GUIChat::Close);
}

void GUIChat::Close() {
  // While the window is fading out, another tap or back key must not start the animation over.
  if (!object().active() || !closing_.done()) return;
  closing_ = start(vanish());
}

Routine GUIChat::vanish() {
  co_await util::WaitAnimation(engine::Ref<Object>(object()), "common_popup_out");
  object().setActive(false);
}

}  // namespace

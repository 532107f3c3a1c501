// The chat window: a list of lines for each tab, what everybody is told above it, and a line to type. The
// lobby's has the tabs of the world and the guild; the match's those of its players, too.
#include "app/game_global.h"
#include "data/records/converted.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/device.h"
#include "engine/world.h"
#include "items/icons/item_parts.h"
#include "match/core/match_requests.h"
#include "rules/play_type_helper.h"
#include "society/chat/chat_manager.h"
#include "society/chat/guild_chat_manager.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/chat_window.h"
#include "ui/keyboard_room.h"
#include "ui/kit.h"
#include "ui/parts/moving_texts.h"
#include "widgets/text_input.h"

using engine::Object;
using engine::Routine;

namespace {

enum class TAB_TYPE { NONE, OUTGAME, GUILD, INGAME_ALL, INGAME_TEAM };

GameGlobal& global() { return GameGlobal::Instance(); }
bool inMatch() { return global().currentScene == GameGlobal::SCENE::SCENE_GAME; }
bool isTeamMatch() { return inMatch() && PlayTypeHelper::IsPlayTypeTeam(global().RoomInfo.playType); }
bool hasGuild() { return global().OwnerInfo.guildSeq > 0; }

// Asks for the number of a room, inside the window.
class GUIChatMoveRoom : public engine::Component {
 public:
  void Initialize();
  void Show();
  void destroyed() override { BackButtonController::Remove(_backButtonEvent); }

 private:
  void Close();
  Routine vanish();
  void OnSubmit();

  Bound<Object> _goBtnOK{this, "Anchor/moveObj/btn_ok"}, close_{this, "Anchor/moveObj/btn_close"};
  Bound<widget::TextInput> _uiInput{this, "Anchor/moveObj/insert/Input"};
  Bound<widget::Label> _lblRoomInfo{this, "Anchor/moveObj/insert/label"};
  Bound<Object> _pivotTop{this, "AnchorTop/PivotTop"}, _pivotCenter{this, "Anchor/PivotCenter"};
  Bound<Object> panel_{this, "Anchor/moveObj"};
  BackButtonController::Item _backButtonEvent;
};
const engine::ComponentClass<GUIChatMoveRoom> roomClass{"GUIChatMoveRoom"};

void GUIChatMoveRoom::Initialize() {
  _uiInput->submitted.set([this] { OnSubmit(); }, this);
  items::onTap(*_goBtnOK, *this, [this] { OnSubmit(); });
  items::onTap(*close_, *this, [this] { Close(); });
  object().setActive(false);
}

void GUIChatMoveRoom::Show() {
  stopAll();
  object().setActive(true);
  util::WaitAnimation(engine::Ref<Object>(object()), "common_popup_in");
  const int32_t max = ChatManager::Instance().GetMaxRoomID();
  _lblRoomInfo->setText(max < 0 ? text::of("r_chat_error6") : text::of("s1934", max));
  BackButtonController::Remove(_backButtonEvent);
  _backButtonEvent = BackButtonController::AddComponentEvent(*this, &GUIChatMoveRoom::Close);
  start(util::makeRoomForKeyboard(*panel_, *_uiInput, *_pivotTop, *_pivotCenter));
}

void GUIChatMoveRoom::OnSubmit() {
  const auto room = data::integer(_uiInput->value());
  if (!room || !std::in_range<int32_t>(*room)) return PopupManager::ShowToastID("r_error_number");
  ChatManager::Instance().JoinRoom(*room);
  Close();
}

void GUIChatMoveRoom::Close() {
  stopAll();
  start(vanish());
}

Routine GUIChatMoveRoom::vanish() {
  co_await util::WaitAnimation(engine::Ref<Object>(object()), "common_popup_out");
  object().setActive(false);
}

class GUIChat final : public ChatWindow {
 public:
  void Initialize() override;
  void Show(bool forceGuild) override;
  void Close() override;

  void AddChat(std::string msg) override { add(*_tlOutGame, std::move(msg)); }
  void AddGuildChat(std::string msg) override { add(*_tlGuild, std::move(msg)); }
  void AddIngameAllChat(std::string msg) override { add(*_tlInGameAll, std::move(msg)); }
  void AddIngameTeamChat(std::string msg) override { add(*_tlInGameTeam, std::move(msg)); }
  void AddMegaPhone(std::string msg) override;
  void AddAdminNotice(std::string_view msg) override { _tlInAdminNotice->setText(msg); }
  void ClearChat() override;
  void SetRoomID(int64_t roomID) override;

  void enabled() override { UpdateEmptyText(); }
  void destroyed() override { BackButtonController::Remove(_backButtonEvent); }

 private:
  using Lines = Bound<UITextListEx>;
  void SetTabType(TAB_TYPE tab);
  void showTabs();
  void UpdateEmptyText() const;
  void add(UITextListEx& list, std::string msg) const;
  UITextListEx* listOf(TAB_TYPE tab) const;
  void OnSubmit();
  void OnButton_contents();
  Routine vanish();

  int64_t _roomID = -1;
  double _lastClickContentsTime = -1;  // real time
  int _clickCount = 0;
  engine::RoutineHandle closing_;
  BackButtonController::Item _backButtonEvent;

  Tabs<TAB_TYPE> tabs_{this,
                       {{TAB_TYPE::OUTGAME, "btns/btn_channel", "chat_read/outgame"},
                        {TAB_TYPE::GUILD, "btns/btn_guild", "chat_read/guild"},
                        {TAB_TYPE::INGAME_ALL, "btns/btn_all", "chat_read/all"},
                        {TAB_TYPE::INGAME_TEAM, "btns/btn_team", "chat_read/team"}}};
  Bound<widget::Grid> _gridBtn{this, "btns"};
  Lines _tlOutGame{this, "chat_read/outgame/lblContents"}, _tlGuild{this, "chat_read/guild/lblContents"},
      _tlInGameAll{this, "chat_read/all/lblContents"}, _tlInGameTeam{this, "chat_read/team/lblContents"},
      _tlNotice{this, "chat_read/lblNotice"};
  Bound<widget::Label> _tlInAdminNotice{this, "chat_read/AdminNotice/lblAdminNotice"};
  Bound<Object> _emptyObj{this, "chat_read/lblEmpty"}, _goOneStoreAlert{this, "chat_read/outgame/caution"};
  Bound<widget::TextInput> _uiInput{this, "Input"};
  Bound<Object> close_{this, "btn_close"}, beside_{this, "BlockTouch"}, moveRoom_{this, "ChangeRoomPopup"};
};
const TemplateClass<GUIChat> registered{"GUIChat", "COMMON_CHAT"};

void GUIChat::Initialize() {
  for (const Lines* lines : {&_tlOutGame, &_tlGuild, &_tlInGameAll, &_tlInGameTeam, &_tlNotice}) {
    const auto label = (*lines)->object().inChildren<widget::Label>(true);
    if (!label) continue;
    (*lines)->textLabel = label;
    label->setUseArial(true);
    label->setText("");
  }
  _tlInAdminNotice->setText("");
  moveRoom_->getOrAdd<GUIChatMoveRoom>().Initialize();

  _uiInput->submitted.set([this] { OnSubmit(); }, this);
  _uiInput->placeholder = text::of("chat_say");
  _uiInput->fieldsChanged();
  for (const auto* way : {&close_, &beside_}) items::onTap(**way, *this, [this] { Close(); });
  items::onTap(_tlOutGame->object(), *this, [this] { OnButton_contents(); });
  tabs_.opened = [this](TAB_TYPE tab) {
    UpdateEmptyText();
    if (tab == TAB_TYPE::GUILD && object().active() && hasGuild() && !GuildChatManager::Instance().IsJoined())
      GuildChatManager::Instance().ConnectServer();
  };
  tabs_.tappedAgain = [this](TAB_TYPE tab) {
    if (tab == TAB_TYPE::OUTGAME) moveRoom_->get<GUIChatMoveRoom>()->Show();
  };
  tabs_.whyNot = [](TAB_TYPE tab) {
    return tab == TAB_TYPE::GUILD && !hasGuild() ? Refusal::toast("s_guild_chat_message3") : Refusal();
  };
  items::hide(_goOneStoreAlert, _emptyObj);
  object().setActive(false);
  showTabs();
  SetTabType(!inMatch()      ? TAB_TYPE::OUTGAME
             : isTeamMatch() ? TAB_TYPE::INGAME_TEAM
             : hasGuild()    ? TAB_TYPE::GUILD
                             : TAB_TYPE::INGAME_ALL);
}

void GUIChat::showTabs() {
  tabs_.button(TAB_TYPE::OUTGAME)._Go->setActive(!inMatch());
  tabs_.button(TAB_TYPE::INGAME_ALL)._Go->setActive(inMatch());
  tabs_.button(TAB_TYPE::INGAME_TEAM)._Go->setActive(isTeamMatch());
  _gridBtn->reposition();
}

void GUIChat::SetTabType(TAB_TYPE tab) { tabs_.open(tab); }

// --- lines

UITextListEx* GUIChat::listOf(TAB_TYPE tab) const {
  switch (tab) {
    case TAB_TYPE::OUTGAME:
      return _tlOutGame.get();
    case TAB_TYPE::GUILD:
      return _tlGuild.get();
    case TAB_TYPE::INGAME_ALL:
      return _tlInGameAll.get();
    case TAB_TYPE::INGAME_TEAM:
      return _tlInGameTeam.get();
    default:
      return nullptr;
  }
}

void GUIChat::UpdateEmptyText() const {
  const UITextListEx* const list = listOf(tabs_.current());
  _emptyObj->setActive(!list || list->TextListCount() == 0);
}

void GUIChat::add(UITextListEx& list, std::string msg) const {
  list.Add(std::move(msg));
  UpdateEmptyText();
}

void GUIChat::AddMegaPhone(std::string msg) {
  _tlNotice->Add(std::move(msg));
  _tlNotice->setScrollValue(0);
}

void GUIChat::ClearChat() {
  _uiInput->setValue("");
  for (const Lines* lines : {&_tlOutGame, &_tlGuild, &_tlInGameAll, &_tlInGameTeam, &_tlNotice})
    (*lines)->Clear();
  _tlInAdminNotice->setText("");
  UpdateEmptyText();
}

void GUIChat::SetRoomID(int64_t roomID) {
  _roomID = roomID;
  tabs_.button(TAB_TYPE::OUTGAME).SetLabel(roomID == -1 ? "" : text::of("s_entering_chat2", roomID));
}

void GUIChat::OnSubmit() {
  const std::string typed = _uiInput->value();
  switch (tabs_.current()) {
    case TAB_TYPE::OUTGAME: {
      const int32_t limit = DataManager::get().GetUiDefineValue(UIDefine::CHAT_LIMIT_LEVEL);
      if (global().GetMyLevel() < limit)
        PopupManager::ShowToastID("Chat_Level_Block", {limit});
      else
        ChatManager::Instance().SendChat(typed);
      break;
    }
    case TAB_TYPE::GUILD:
      if (!hasGuild())
        PopupManager::ShowToastID("s_guild_chat_message3");
      else
        GuildChatManager::Instance().SendGuildChat(typed);
      if (hasGuild() && global().currentScene == GameGlobal::SCENE::SCENE_GUILD_AGIT)
        object().setActive(false);
      break;
    default:
      if (!typed.empty()) NetworkProcess::Send_CG_INGAME_CHAT(typed, tabs_.isOpen(TAB_TYPE::INGAME_TEAM));
  }
  _uiInput->setValue("");
  for (const Lines* lines : {&_tlOutGame, &_tlGuild, &_tlInGameAll, &_tlInGameTeam})
    (*lines)->setScrollValue(0);
}

// For developers: tapped quickly nine times, the list goes to the clipboard.
void GUIChat::OnButton_contents() {
  constexpr double quick = 0.3;  // seconds
  constexpr int wanted = 8;
  const double now = engine::World::current().time.real;
  _clickCount = now - _lastClickContentsTime < quick ? _clickCount + 1 : 0;
  _lastClickContentsTime = now;
  if (_clickCount >= wanted) engine::device::copyText(widget::stripMarkup(_tlOutGame->GetAllText()));
}

// --- opening and closing

void GUIChat::Show(bool forceGuild) {
  closing_.end();
  object().setActive(true);
  util::WaitAnimation(engine::Ref<Object>(object()), "common_popup_in");
  SetRoomID(_roomID);
  if (forceGuild || global().currentScene == GameGlobal::SCENE::SCENE_GUILD_AGIT) SetTabType(TAB_TYPE::GUILD);
  if (inMatch()) return;  // there the chat takes the back key before anybody else
  BackButtonController::Remove(_backButtonEvent);
  _backButtonEvent = BackButtonController::AddComponentEvent(*this, &GUIChat::Close);
}

void GUIChat::Close() {
  if (!object().active() || !closing_.done()) return;
  closing_ = start(vanish());
}

Routine GUIChat::vanish() {
  co_await util::WaitAnimation(engine::Ref<Object>(object()), "common_popup_out");
  object().setActive(false);
}

}  // namespace

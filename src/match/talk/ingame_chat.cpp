/*
 * Shows the chat lines of a match in a bubble beside the chat button and in the chat window. A
 * packet goes through AddChat(), which drops what the viewer may not read, colours the rest by
 * side and hands it to the bubble and to the window's team or general list. Guild lines enter by
 * UpdateHudGuildChat() and reach the bubble only. Init() finds the button and makes the window
 * once the match is loaded; before that Active(), UpdateHudChat() and SetActiveGuiChat() do
 * nothing.
 */
#include "match/talk/ingame_chat.h"

#include "core/game_state.h"
#include "data/tables/ui_define.h"
#include "engine/world.h"
#include "items/icons/item_parts.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/ingame_main.h"
#include "match/core/leaving.h"
#include "match/core/match_views.h"
#include "match/core/story_match.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/chat.h"
#include "net/messages/match_talk.h"
#include "rules/chat_line.h"
#include "text/string_manager.h"
#include "ui/back_button.h"
#include "widgets/label.h"

namespace {

const engine::ComponentClass<ingame_chat> registered{"ingame_chat"};
const MatchView<ingame_chat> view{ViewOrder::chat};

// Gives false while the window is closed or lies below a popup, so that the key is left to the
// popup.
const BackKey closesWindow{BackKeyOrder::chat, [] {
                             const auto chat = ingame_chat::current();
                             if (!chat || !chat->IsActiveGuiChat() || chat->isBelowPopup()) return false;
                             chat->SetActiveGuiChat(false);
                             return true;
                           }};

constexpr float MAX_VIEW_DEACTIVE_CHAT_TIME = 3;

}  // namespace

engine::Ref<ingame_chat> ingame_chat::current() {
  return engine::World::current().findComponent<ingame_chat>();
}

const ingame_main& ingame_chat::main() const { return object().get<MatchStage>()->main(); }

void ingame_chat::created() {
  if (main().IsWatcher()) return;  // spectators have a chat of their own
  main().loaded.listen(*this, [this] {
    Init();
    // Has to follow Init(), which ends by hiding the button. In the story it stays hidden.
    Active(!gameState<StoryMatch>().isPlaying);
  });
  main().at<PlayerLeaves>(*this, [this](PlayerLeaves) { Active(false); });
  // The player tried to leave, which hid the button, and was refused, so it returns under the same
  // condition as at the start.
  main().at<MayNotLeave>(*this, [this](MayNotLeave) { Active(!gameState<StoryMatch>().isPlaying); });
  main().onArrival<P_GC_INGAME_CHAT>(*this, [this](const P_GC_INGAME_CHAT& p) {
    const Player *owner = main().Viewer(), *sender = main().GetPlayer(p.playerID);
    if (owner && sender) AddChat(*owner, *sender, p);
  });
}

// May run again: a button already found is kept, and an existing window is initialized anew
// instead of being made twice.
void ingame_chat::Init() {
  const auto& root = object().get<MatchStage>()->_uiRoot;
  if (!go_off_ && root) go_off_ = root->find("AnchorTopRight/ingame_chat/off");
  if (go_off_)
    items::onTap(*go_off_->find("btn_off"), *this, [this] { SetActiveGuiChat(!IsActiveGuiChat()); });
  if (guiChat_)
    guiChat_->Initialize();
  else if (root)
    guiChat_ = ChatWindow::make(*root->find("Anchor/Panel"));
  Active(false);
  showBubble(false);
}

void ingame_chat::Active(bool active) const {
  if (go_off_) go_off_->setActive(active);
}

void ingame_chat::AddChat(const Player& owner, const Player& sender, const P_GC_INGAME_CHAT& p) {
  const bool isOwn = &sender == &owner;
  const bool isRival = !main().IsSameTeam(owner.PlayerID(), sender.PlayerID());
  // A team line from a rival is dropped. The viewer's own line passes whatever IsSameTeam()
  // answers.
  if (p.isSameTeam && isRival && !isOwn) return;
  std::string_view color = isRival ? UIDefine::INGAME_CHAT_ENEMY_COLOR : UIDefine::INGAME_CHAT_MYTEAM_COLOR;
  if (isOwn) color = UIDefine::INGAME_CHAT_ME_COLOR;
  const std::string line =
      strings().GetSpecialString("CHAT_FORMAT", color, sender.NickName(), cleanedChat(p.chat.view()));
  // Comes before the check for the window, so the bubble works without one.
  UpdateHudChat(line);
  if (!guiChat_) return;
  if (p.isSameTeam)
    guiChat_->AddIngameTeamChat(line);
  else
    guiChat_->AddIngameAllChat(line);
}

bool ingame_chat::isBelowPopup() const {
  return ingame_popup_manager::of(main()).CurPopupType() != INGAME_POPUP_TYPE::NONE;
}

bool ingame_chat::IsActiveGuiChat() const { return guiChat_ && guiChat_->object().active(); }

void ingame_chat::SetActiveGuiChat(bool flag) {
  if (!guiChat_) return;
  if (flag)
    guiChat_->Show(false);
  else
    guiChat_->Close();
}

void ingame_chat::UpdateHudGuildChat(const P_HC_GUILD_CHAT& p) {
  UpdateHudChat(strings().GetSpecialString("CHAT_FORMAT_GUILD", p.nickName, cleanedChat(p.chatData.c_str())));
}

void ingame_chat::UpdateHudChat(const std::string& chatStr) {
  if (!go_off_) return;
  if (const auto label = go_off_->find("txt_chat/txt")) showLine(*label->get<widget::Label>(), chatStr);
  showBubble(true);
  // Ends the countdown of the line before. Otherwise a line that comes 2 s after another would
  // vanish after 1 s instead of 3.
  closing_.end();
  if (go_off_->activeInHierarchy()) closing_ = start(closeBubble());
}

engine::Routine ingame_chat::closeBubble() const {
  co_await engine::seconds(MAX_VIEW_DEACTIVE_CHAT_TIME);
  showBubble(false);
}

// Hides the parts and not the whole group, because the chat button is in the same group and has to
// stay.
void ingame_chat::showBubble(bool isShown) const {
  for (const char* part : {"bg", "txt_chat"}) showPart(go_off_, part, isShown);
}

// The spectators of a match talk to each other and cheer for a side.
#include "app/game_global.h"
#include "app/tournament_state.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/assets.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/core/match_views.h"
#include "match/core/room_rules.h"
#include "net/game/wire.h"
#include "net/messages/observer.h"
#include "rules/chat_line.h"
#include "rules/play_type_helper.h"
#include "rules/tournament_rules.h"
#include "text/string_manager.h"
#include "ui/bound.h"
#include "ui/lock_checks.h"
#include "ui/parts/moving_texts.h"
#include "ui/template_class.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/text_input.h"

using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {

const std::string templates = "Prefab/GUI/Tournament/Ingame/";

// The index may come from the server, so it is checked at both ends. With six rows, 0 to 5 give a
// row, while -1 and 6 give null.
const OBSERVER_EMOTICON_INFO* emoticonAt(int32_t index) {
  const auto& rows = tables()._observerEmoticonInfoList;
  return index >= 0 && index < std::ssize(rows) ? &rows[index] : nullptr;
}

void Send_CO_CHAT(std::string chat) {
  // A chat refused for its length ends here, before the connection is asked for.
  if (util::refusesLongChat(chat)) return;
  if (net::isConnected(net::Line::observer))
    net::send(net::Line::observer, P_CO_CHAT{.chatData = std::move(chat)});
}

void Send_CO_EMOTICON(int32_t emoticon) {
  if (net::isConnected(net::Line::observer))
    net::send(net::Line::observer, P_CO_EMOTICON{.emoticon = emoticon});
}

class observer_chat : public engine::Component {
 public:
  void Initialize();
  void AddChat(std::string msg);
  void AddEmoticon(const P_OC_EMOTICON& p);

 private:
  // Counted for each side on its own, so at most 42 bubbles exist together.
  static constexpr size_t mostBubbles = 21;

  bool IsChatActive() const { return contents_->active(); }
  void SetActiveChat(bool flag);
  void SetActiveEmoticon(bool flag);
  void greet();
  void askToWait(int64_t seconds);
  void OnSubmit();
  void sendEmoticon(int32_t index);
  // Gives null when the side is full or the bubble could not be made; the caller then drops the
  // cheer.
  Ref<Object> freeBubble(bool isRed);
  static Routine pop(Ref<Object> bubble);

  // Bubbles stay in these lists when they are hidden and are used again; an inactive one counts as
  // free.
  std::vector<Ref<Object>> lstLeftBubble_, lstRightBubble_;
  SendLimit limit_;
  // Empty until the first emoticon is sent, so that one never has to wait.
  std::optional<double> lastEmoticonSendTime_;  // real time

  Bound<Object> contents_{this, "AnchorBottom/on"};
  Bound<widget::Widget> frame_{this, "AnchorBottom/on"};
  Bound<widget::TextInput> uiInput_{this, "AnchorBottom/chat_bottom/txt_input/Input"};
  Bound<Object> goInput_{this, "AnchorBottom/chat_bottom/txt_input"};
  Bound<Object> goEmoticon_{this, "AnchorBottom/chat_bottom/btn_imo"};
  // The place in this list is the index of the emoticon's row and also the number that is sent:
  // btn_01 stands for 0.
  BoundList<widget::Button> emoticonButtons_{this, "AnchorBottom/chat_bottom/btn_imo/grid/btn_0{1..6}"};
  Bound<widget::Button> speaker_{this, "AnchorBottom/chat_bottom/btn_speaker"};
  Bound<widget::Button> switch_{this, "AnchorBottom/chat_bottom/btn_switch"};
  Bound<Object> goSpeakerOn_{this, "AnchorBottom/chat_bottom/btn_speaker/on"};
  Bound<Object> goSpeakerOff_{this, "AnchorBottom/chat_bottom/btn_speaker/off"};
  Bound<widget::Widget> uiPivotLeft_{this, "Anchor/tournament_bubble_pivot_red"};
  Bound<widget::Widget> uiPivotRight_{this, "Anchor/tournament_bubble_pivot_blue"};
};
const TemplateClass<observer_chat> registered{"observer_chat", "INGAME_OBSERVER_CHAT"};

void observer_chat::Initialize() {
  uiInput_->submitted.set([this] { OnSubmit(); }, this);
  uiInput_->placeholder = strings().GetString("watch_say");
  uiInput_->fieldsChanged();
  speaker_->clicked.set([this] { SetActiveChat(!IsChatActive()); }, this);
  // With the chat closed the flag is always true, so the emoticons stay. With it open the button
  // alternates: a visible input gives way to the emoticons, and visible emoticons give way to the
  // input.
  switch_->clicked.set([this] { SetActiveEmoticon(!IsChatActive() || goInput_->active()); }, this);
  for (int32_t index = 0; index < std::ssize(emoticonButtons_); ++index) {
    widget::Button& button = *emoticonButtons_[index];
    const OBSERVER_EMOTICON_INFO* row = emoticonAt(index);
    // A button without a row in the table is hidden, so the table may hold fewer rows than there
    // are buttons.
    button.object().setActive(row != nullptr);
    if (const auto label = button.object().inChildren<widget::Label>(true); label && row)
      label->setText(strings().GetString(row->title_index.str()));
    button.clicked.set([this, index] { sendEmoticon(index); }, this);
  }
  // The order matters: the list is opened, its empty frame is switched off, and greet() comes last
  // because AddChat() switches the frame on again when there is something to say.
  SetActiveChat(true);
  frame_->setEnabled(false);  // an empty one would only hide the board
  greet();
}

void observer_chat::AddChat(std::string msg) {
  frame_->setEnabled(true);
  contents_->getOrAdd<UITextListEx>().Add(std::move(msg));
}

// Tells the round and the group of the tournament. The other contests have matches to watch, too, while its
// record is there.
void observer_chat::greet() {
  const int32_t type = global().RoomInfo.playType;
  const bool isOfOtherContest = IsTournamentMatch() && !PlayTypeHelper::IsPlayTournamentMode(type);
  // Without the record there is neither a round nor a group to tell.
  if (!cup().info || isOfOtherContest) return;
  const int32_t round = util::roundOfStage(cup().stage(), cup().info->maxStageCount);
  // The table of the group may be missing; the group is then told as 0.
  const int32_t group = cup().matchTableInGroup ? cup().matchTableInGroup->group : 0;
  const bool isFinal = cup().IsFinalStage() || tournaments()._playFromBeginning;
  AddChat(isFinal ? strings().GetString("Tournament_27") : strings().Format("Tournament_26", {round, group}));
}

// The emoticons and the input exclude each other, so exactly one of them is active after this.
void observer_chat::SetActiveEmoticon(bool flag) {
  goEmoticon_->setActive(flag);
  goInput_->setActive(!flag);
}

// Opening and closing both throw away what was typed and return to the emoticons. Closing also
// hides the cheers at once, which frees their bubbles for the next time.
void observer_chat::SetActiveChat(bool flag) {
  contents_->setActive(flag);
  goSpeakerOn_->setActive(flag);
  goSpeakerOff_->setActive(!flag);
  uiInput_->setValue("");
  SetActiveEmoticon(true);
  if (flag) return;
  for (const auto* side : {&lstLeftBubble_, &lstRightBubble_})
    for (const auto& bubble : *side) bubble->setActive(false);
}

// --- saying something

void observer_chat::askToWait(int64_t seconds) {
  // Goes into the spectator's own list only and is not sent. The remaining time is kept from
  // falling below zero.
  AddChat(strings().Format("s_chat_message4", {std::max<int64_t>(seconds, 0)}));
}

void observer_chat::OnSubmit() {
  const std::string typed = uiInput_->value();
  if (typed.empty()) return;
  // Returns before the input is emptied, so the typed text is still there to be sent after the
  // wait.
  if (const int64_t wait = limit_.secondsToWait(); wait > 0) return askToWait(wait);
  Send_CO_CHAT(cleanedChat(typed, typed.size()));
  limit_.spend();
  uiInput_->setValue("");
  contents_->getOrAdd<UITextListEx>().setScrollValue(0);
  SetActiveEmoticon(true);
}

void observer_chat::sendEmoticon(int32_t index) {
  const double now = engine::realTime();
  // The table holds milliseconds, while realTime() is compared in seconds.
  const double rest = tables().GetUiDefineValue(UIDefine::TYPE::OBSERVER_CHAT_EMOTICON_LIMIT_TIME) / 1000.0;
  if (lastEmoticonSendTime_ && now - *lastEmoticonSendTime_ < rest)
    return askToWait(static_cast<int64_t>(*lastEmoticonSendTime_ + rest - now));
  Send_CO_EMOTICON(index);
  lastEmoticonSendTime_ = now;
}

// --- cheers

Ref<Object> observer_chat::freeBubble(bool isRed) {
  // Red cheers belong to the left side and blue ones to the right. A hidden bubble is taken first,
  // so a side grows only when all its bubbles are showing.
  auto& side = isRed ? lstLeftBubble_ : lstRightBubble_;
  const auto hidden = std::ranges::find_if(side, [](const auto& bubble) { return !bubble->active(); });
  if (hidden != side.end()) return *hidden;
  if (side.size() >= mostBubbles) return nullptr;
  const auto made = engine::assets::instantiate(
      templates + (isRed ? "INGAME_OBSERVER_BUBBLE_RED" : "INGAME_OBSERVER_BUBBLE_BLUE"),
      &(isRed ? uiPivotLeft_ : uiPivotRight_)->object());
  // Only a bubble that was really made is kept, so the searches through the list need no null
  // check.
  if (made) side.push_back(made);
  return made;
}

// Takes its own reference to the bubble, because the routine goes on after AddEmoticon() has
// returned.
Routine observer_chat::pop(Ref<Object> bubble) {
  co_await engine::seconds(1);
  bubble->setActive(false);
}

void observer_chat::AddEmoticon(const P_OC_EMOTICON& p) {
  // With the chat closed, or with an index outside the table, no row is found and nothing is
  // shown. Position 0 means the red side and any other value the blue one.
  const OBSERVER_EMOTICON_INFO* row = IsChatActive() ? emoticonAt(p.emoticon) : nullptr;
  const Ref<Object> bubble = row ? freeBubble(row->position == 0) : nullptr;
  if (!bubble) return;
  // Moves the random number by half the size, so that the bubbles scatter around the pivot: for a
  // width of 100, a draw of 0 gives -50 and a draw of 100 gives 50.
  const auto within = [](int size) {
    return static_cast<float>(engine::random::range(0, size + 1) - size / 2);
  };
  const widget::Widget& area = row->position == 0 ? *uiPivotLeft_ : *uiPivotRight_;
  bubble->setPosition({within(area.width()), within(area.height()), 0});
  // Being active marks the bubble as taken: freeBubble() would otherwise hand it to the next
  // cheer.
  bubble->setActive(true);
  if (const auto txt = bubble->inChildren<widget::Label>()) {
    txt->setText(strings().GetString(row->contents_index.str()));
    txt->start(pop(bubble));  // ends with the bubble, should that be hidden early
  }
}

// --- in the match

class ObserverChatView : public engine::Component {
 public:
  void created() override {
    // Waits for the match to be loaded, then builds the panel for observers only. For other
    // players nothing is made, and GetObserverChatUI() has no chat to find.
    ingame_main::of(*this)->loaded.listen(*this, [this] {
      const auto root = object().get<MatchStage>()->_uiRoot;
      if (!root || !global().isObserverMode) return;
      if (const auto panel = engine::assets::instantiate(
              templates + "INGAME_OBSERVER_CHAT", root->find("Anchor/Panel/observer_chat_pivot").get()))
        panel->getOrAdd<observer_chat>().Initialize();
    });
  }
};
const engine::ComponentClass<ObserverChatView> viewClass{"ObserverChatView"};
const MatchView<ObserverChatView> view{ViewOrder::observerChat};

Ref<observer_chat> GetObserverChatUI() { return engine::World::current().findComponent<observer_chat>(); }

const net::OnMessage lineHeard{[](const P_OC_CHAT& line) {
  // A line that arrives while there is no panel is dropped and not kept for later.
  if (const auto chat = GetObserverChatUI())
    chat->AddChat(MakeChatString(line.chatData.c_str(), line.nickName.view(), line.vipGrade, line.sex));
}};

const net::OnMessage cheerHeard{[](const P_OC_EMOTICON& cheer) {
  if (const auto chat = GetObserverChatUI()) chat->AddEmoticon(cheer);
}};

}  // namespace

/*
 * Shows short texts on a toast that is reused from one text to the next. The functions of Toasts
 * pick the toast for the match or for the other screens, then call Show, which drops what waits,
 * or Queue, which appends. Both end in Play, which fills one piece, places it and starts the clip.
 * The clip's last event or a tap calls OnFinishToast, which plays the next waiting text or puts
 * the toast away. Rare rewards go another way: a single stored request that is opened as a popup
 * of its own.
 */
#include "ui/toasts.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "engine/world.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/gui_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"
#include "ui/toast_rows.h"
#include "widgets/collider.h"
#include "widgets/listener.h"
#include "widgets/panel.h"

using engine::Object;
using engine::Ref;
using Toast = POPUP_common_popup_resize_toast;

namespace {

constexpr const char* clipName = "common_popup_toast";

// Ties the clip's event to the method by name. Without it a toast would end only by a tap, and the
// queue would stand still.
const Popup<Toast> registered{"POPUP_common_popup_resize_toast", {{"OnFinishToast", &Toast::OnFinishToast}}};

// The toast of all screens but the match. It is made once, and hidden while nothing is shown.
Ref<Toast> sharedToast() {
  static Ref<Toast> shared;
  GUIManager* const gui = GUIManager::Instance();
  // Nothing is kept from a failed attempt, so the next call tries again.
  if (shared || gui == nullptr) return shared;
  const Ref<Object> made = engine::assets::instantiate(popupTemplate(PopupType::TOAST).path);
  if (!made) return {};
  shared = made->getOrAdd<Toast>();
  made->setActive(false);
  gui->SetToast(*made);
  return shared;
}

// The match's toast, above its newest popup.
Ref<Toast> matchToast() {
  const Ref<Object> root = engine::World::current().find("INGAME_UI_ROOT");
  if (!root) return {};
  const Ref<Toast> shown = root->inChildren<Toast>(true);
  if (!shown) {
    const Ref<Object> opened = PopupManager::ShowPopupEx({.popupType = PopupType::TOAST, .isLock = false});
    return opened ? opened->get<Toast>() : nullptr;
  }
  const Ref<Object> popups = root->find("AlwaysOnTop/Panel");
  // The last child counts as the newest popup. If that is the toast itself it is left out, or its
  // depth would grow by 5 with each text.
  if (popups && popups->childCount() > 0)
    if (const auto newest = popups->child(popups->childCount() - 1).get<widget::Panel>();
        newest && &newest->object() != &shown->object())
      shown->object().getOrAdd<widget::Panel>().setDepth(newest->depth() + 5);
  return shown;
}

Ref<Toast> toast() { return global().isInMatch() ? matchToast() : sharedToast(); }

// How much longer than a short text this one takes to read. Bytes tell that for all languages alike.
float lengthOf(const Toast::QueueToastInfo& toast) {
  // Up to 40 bytes the clip keeps its speed. A text of 90 bytes gives 2.25, so it stays 2.25 times
  // as long.
  constexpr float isShort = 40;
  return std::max(1.0f, static_cast<float>(toast.title.size() + toast.msg.size()) / isShort);
}

// A plate no wider than its text covers little. A tap on it ends the toast.
Ref<widget::Widget> layOut(Toast& toast, Object& piece) {
  constexpr int sides = 90, widest = 900;
  const Ref<Object> plate = piece.find("bg"), icon = piece.find("ico");
  const Ref<widget::Widget> picture = plate ? plate->get<widget::Widget>() : nullptr;
  if (!picture) return {};
  // A label away from the middle needs its offset on both sides: 300 wide and 20 off needs 340.
  // The plate then gets 340 + 90 = 430, and the icon goes to 50 - 215 = -165.
  float text = 0;
  for (const auto& label : piece.allInChildren<widget::Label>(true))
    text = std::max(text, label->printedSize().x + 2 * std::abs(label->object().position().x));
  plate->getOrAdd<widget::Collider>();
  picture->setColliderFollows(true);
  picture->setWidth(std::min(static_cast<int>(text) + sides, widest));
  if (icon) icon->setPosition({50 - picture->width() / 2.f, 0});
  widget::Listener::of(*plate).click.set([&toast](Object&) { toast.OnFinishToast(); }, &toast);
  return picture;
}

struct WaitingToast {
  std::optional<PopupInfo> _toastLuxuryPopupInfo;
};

// Held inside a function so that it exists as soon as the first ToastLuxuryWaits is made, even if
// that is a static object of another source file.
std::vector<bool (*)()>& luxuryWaits() {
  static std::vector<bool (*)()> all;
  return all;
}

}  // namespace

// --- the toast itself

float Toast::Show(std::string_view title, std::string_view msg, int32_t type) {
  // Emptied first, so that OnFinishToast finds nothing left to play after this text.
  queueMsg_.clear();
  return Play({type, std::string(title), std::string(msg)});
}

void Toast::Queue(QueueToastInfo toast) {
  queueMsg_.push_back(std::move(toast));
  const Ref<engine::ClipPlayer> player = object().get<engine::ClipPlayer>();
  // A toast hides itself at its last event, where its clip then stands as if it were playing.
  if (!object().active() || !player || !player->playing()) playNext();
}

// The queue must not be empty here. The entry is taken out before it plays, as OnFinishToast may
// come straight back for the next one.
void Toast::playNext() {
  const QueueToastInfo next = std::move(queueMsg_.front());
  queueMsg_.pop_front();
  Play(next);
  // Play starts no clip for an empty text, so no event would follow. This call goes on to the next
  // entry, or puts the toast away after the last.
  if (next.msg.empty()) OnFinishToast();  // an empty toast was refused, and must not hold up the others
}

// Returns the seconds that the text stays, or 0 if it was refused or there is no clip to play.
float Toast::Play(const QueueToastInfo& toast) {
  if (toast.msg.empty()) {
    engine::logError("ShowToastError. msg is null");
    return 0;
  }
  // In the order of TYPE, whose value is the index. A new type needs its row here.
  const struct {
    const Bound<Object>& piece;
    const Bound<widget::Label>& message;
  } pieces[] = {{goCommon_, lblMsgCommon_},
                {goResellCharacter_, lblMsgResellCharacter_},
                {goGuideMission_, lblMsgGuideMission_},
                {goTitleCommon_, lblTitleCommonMsg_}};
  // A type outside the table hides all the pieces, and no message is set and no plate laid out.
  for (int32_t type = 0; type < std::ssize(pieces); ++type) pieces[type].piece->setActive(type == toast.type);
  lblTitleCommonTitle_->setText(toast.title);
  Ref<widget::Widget> plate;
  if (toast.type >= 0 && toast.type < std::ssize(pieces)) {
    pieces[toast.type].message->setText(toast.msg);
    plate = layOut(*this, *pieces[toast.type].piece);
  }

  if (GUIManager* gui = global().isInMatch() ? nullptr : GUIManager::Instance())
    gui->SetActiveToastCamera(true);
  // Must come before placeAmongToasts, which relies on the toast being active already.
  object().setActive(true);
  if (const auto edge = object().inChildren<widget::Anchor>(); edge && plate) placeAmongToasts(*edge, *plate);
  const Ref<engine::ClipPlayer> player = object().get<engine::ClipPlayer>();
  const Ref<engine::ClipState> clip = player ? player->state(clipName) : nullptr;
  if (!clip) return 0;
  // A queued text of 20 bytes with playSpeed 2 runs at 2 / 1, so a clip of 2 s is over after 1 s.
  // With 80 bytes it would run at 2 / 2 and take the full 2 s.
  clip->speed = toast.playSpeed / lengthOf(toast);
  player->replay(clipName);
  return clip->length() / clip->speed;
}

void Toast::OnFinishToast() {
  // The toast stays active between two waiting texts and the camera stays on.
  if (!queueMsg_.empty()) return playNext();
  // The match's toast is destroyed instead of hidden, and matchToast opens another for the next
  // text.
  if (global().isInMatch()) return object().destroy();
  object().setActive(false);
  if (GUIManager* gui = GUIManager::Instance())
    gui->SetActiveToastCamera(false);  // none while the program ends
}

// --- for everybody

void Toasts::ShowToast(std::string_view text, int32_t type) {
  engine::log("ShowToast:" + std::string(text));
  if (const auto shown = toast()) shown->Show(text, type);
}

void Toasts::ShowToastTitle(std::string_view title, std::string_view text, int32_t type) {
  engine::log("ShowToast:" + std::string(text));
  const auto shown = toast();
  if (!shown) return;
  // In a match the title is left out, but the type still chooses the piece.
  if (global().isInMatch())
    shown->Show(text, type);
  else
    shown->Show(title, text, type);
}

void Toasts::ShowToastID(std::string_view key, text::Values args) {
  engine::log("ShowToastID:" + std::string(key));
  if (const auto shown = toast()) shown->Show(text::filled(key, args));
}

void Toasts::ShowToastByStringManager(std::string_view key, int32_t type) { ShowToast(text::of(key), type); }

void Toasts::ShowToastTitleByStringManager(std::string_view titleKey, std::string_view key, int32_t type) {
  ShowToastTitle(text::of(titleKey), text::of(key), type);
}

void Toasts::ShowToastQueue(std::string_view title, std::string_view text, float playSpeed) {
  engine::log("ShowToastQueue:" + std::string(text));
  // Dropped, not kept for later: a text queued during a match is never shown.
  if (global().isInMatch()) return;
  if (const auto shown = toast())
    shown->Queue({TOAST::COMMON, std::string(title), std::string(text), playSpeed});
}

void Toasts::ShowToastResellResult(int64_t price, int32_t itemType, int32_t itemID) {
  engine::log("ShowToastResellResult:" + std::to_string(price));
  if (global().isInMatch()) return;
  const std::string item = strings().GetItemTypeString(itemType, itemID),
                    amount = text::format("{0:N0}", price);
  if (const auto shown = toast())
    shown->Show(strings().GetSpecialString2("Goods_Resell_Alert", {item, amount}), TOAST::CHARACTER_RESELL);
}

void Toasts::ShowToastEndLadderBatch(std::string_view titleKey, std::string_view key, int32_t grade) {
  if (global().isInMatch()) return;
  const std::string message = text::of(key, strings().GetLadderGradeString(grade));
  if (const auto shown = toast()) shown->Show(text::of(titleKey), message, TOAST::TITLE_COMMON);
}

Ref<Toast> Toasts::GetIngameToast() { return global().isInMatch() ? matchToast() : nullptr; }

// --- rare rewards

ToastLuxuryWaits::ToastLuxuryWaits(bool (*waits)()) { luxuryWaits().push_back(waits); }

// Stores the request even if nothing holds it back, and PlayToastLuxury takes it from there at
// once. A request that still waits is overwritten.
void Toasts::ShowToastLuxury(std::any initData) {
  gameState<WaitingToast>()._toastLuxuryPopupInfo =
      PopupInfo{.popupType = PopupType::LUXURY_TOAST, .arg = std::move(initData), .isLock = false};
  if (std::ranges::none_of(luxuryWaits(), [](auto waits) { return waits(); })) PlayToastLuxury();
}

void Toasts::PlayToastLuxury() {
  // The store is emptied before the popup opens, so a second call without a new request does
  // nothing.
  if (auto request = std::exchange(gameState<WaitingToast>()._toastLuxuryPopupInfo, {}))
    PopupManager::ShowPopupEx(std::move(*request));
}

/*
 * Announces rewards, pictures and plain texts in short toasts, and opens the popup with news of a
 * guild's skins. A call for a toast gets the open one of its class or opens another, settles icon
 * and text, and ends in `show`, which restarts the routine that closes the toast. How long a toast
 * stays is up to its class's `run`. Outside a valid scene there is no toast to get, and these
 * calls do nothing. The guild's popup goes its own way: what it says depends on what has been
 * saved as announced.
 */
#include "items/reward_toasts.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/remembered.h"
#include "core/game_state.h"
#include "core/saved.h"
#include "engine/clip.h"
#include "items/icons/alltype_icon.h"
#include "text/amount_in_words.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/gui_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"
#include "ui/toast_rows.h"
#include "widgets/tweens.h"

using Reward = std::optional<REWARD_ITEM_INFO>;

namespace {

// A toast may still carry the state of its previous play, so each play settles the icon first: it
// either hides the icon's place or turns it on through `icon`. Only then may it call `show`, which
// places the text by whether that place is active.
class RewardToast : public POPUP_Base {
 public:
  void Play(std::string_view key, const Reward& reward, bool isPlayRewardEffect) {
    if (!reward) {
      iconPlace_->setActive(false);
      return show(text::of(key), false, isPlayRewardEffect);
    }
    PlayUsedText(text::of(key, amountInWords(*reward)), *reward, isPlayRewardEffect);
  }
  void PlayUsedText(std::string_view desc, const REWARD_ITEM_INFO& reward, bool isPlayRewardEffect) {
    icon().Initialize(reward);
    show(desc, true, isPlayRewardEffect);
  }
  // A picture does not count as a reward, so with effects on it gets the two at the sides but not
  // the one around the icon.
  void playWithPicture(std::string_view key, std::string_view iconPath, bool isPlayRewardEffect) {
    icon().Initialize(iconPath);
    show(text::of(key), false, isPlayRewardEffect);
  }

 protected:
  virtual engine::Routine run() = 0;  // until it is to close

  Bound<widget::Anchor> anchor_{this, "AnchorTop"};

 private:
  ITEM_alltype_icon& icon() {
    iconPlace_->setActive(true);
    auto& made = ITEM_alltype_icon::at(*iconPlace_);
    items::setTouchable(made.object(), false);  // taps go through a toast
    return made;
  }
  void show(std::string_view message, bool hasReward, bool withEffect) {
    constexpr float besideIcon = 46;
    if (anchor_ && plate_) placeAmongToasts(*anchor_, *plate_);
    message_->setText(message);
    message_->object().setPosition({iconPlace_->active() ? besideIcon : 0, 0});
    // Effects left on by an earlier play go off first, so that the wanted ones are turned on from
    // an inactive state.
    items::hide(aroundIcon_, left_, right_);
    aroundIcon_->setPosition(iconPlace_->position());
    aroundIcon_->setActive(withEffect && hasReward);
    left_->setActive(withEffect);
    right_->setActive(withEffect);
    // This replaces the routine of the play before. Otherwise the earlier one would close the
    // toast in the middle of the new message.
    restart(live(), "life");
  }
  engine::Routine live() {
    co_await run();
    items::hide(aroundIcon_, left_, right_);
    Close();
  }

  Bound<widget::Widget> plate_{this, "AnchorTop/pivot/bg"};
  Bound<widget::Label> message_{this, "AnchorTop/pivot/label_desc"};
  items::Part iconPlace_{this, "AnchorTop/pivot/PI_ICON"}, aroundIcon_{this, "AnchorTop/pivot/eff_A"},
      left_{this, "AnchorTop/pivot/eff_B"}, right_{this, "AnchorTop/pivot/eff_B2"};
};

class POPUP_lobby_popup_mission_reward : public RewardToast {
  engine::Routine run() override {
    const auto player = object().get<engine::ClipPlayer>();
    // Without a clip to wait for, `live` closes the toast at once.
    if (!player) co_return;
    // A reused toast can still be in the middle of its clip.
    player->stop();
    co_await player->run(player->defaultClip);
  }
};

class POPUP_lobby_popup_reward_toast_alpha : public RewardToast {
 public:
  void SetRelativeOffset(engine::Vec2 offset) {
    if (anchor_) anchor_->relativeOffset = offset;
  }
  void SetBgScale(engine::Vec2 scale) { background_->setScale({scale.x, scale.y, 1}); }

 private:
  // Takes 1.8 seconds: 0.5 to fade in, 0.8 in full view and 0.5 to fade out. Starting a tween does
  // not wait for it, so the first pause covers both the fade and the stay.
  engine::Routine run() override {
    constexpr float fade = 0.5f, stay = 0.8f;
    widget::TweenAlpha::begin(object(), fade, 1);
    co_await engine::seconds(fade + stay);
    widget::TweenAlpha::begin(object(), fade, 0);
    co_await engine::seconds(fade);
  }

  items::Part background_{this, "AnchorTop/pivot/bg"};
};

const Popup<POPUP_lobby_popup_mission_reward> mission{"POPUP_lobby_popup_mission_reward"};
const Popup<POPUP_lobby_popup_reward_toast_alpha> fading{"POPUP_lobby_popup_reward_toast_alpha"};

// The type parameter gives each class of toast a slot of its own in the game's state.
template <class Toast>
struct Shown {
  engine::Ref<Toast> toast;
};

// Returns the open toast of this class, or opens one and remembers it. The result is empty outside
// a valid scene or when the popup could not be made, so callers have to test it.
template <class Toast>
engine::Ref<Toast> getOrCreate(PopupType::Type popupType) {
  if (!GUIManager::IsValidScene()) return {};
  engine::Ref<Toast>& toast = gameState<Shown<Toast>>().toast;
  if (toast && toast->isOpen()) return toast;
  const auto made = PopupManager::ShowPopupEx({.popupType = popupType, .isLock = false, .alwaysOnTop = true});
  toast = made ? made->template get<Toast>() : nullptr;
  return toast;
}

engine::Ref<POPUP_lobby_popup_reward_toast_alpha> fadingToast(const FadingToastLook& look) {
  const auto toast = getOrCreate<POPUP_lobby_popup_reward_toast_alpha>(PopupType::REWARD_TOAST_ALPHA);
  if (!toast) return {};
  // The squared length is compared with a tiny bound instead of exact zero. A scale of 0,0 becomes
  // 1,1, while 1.2,1 gives 2.44 and is used as it is.
  const bool isUnscaled = look.scale.x * look.scale.x + look.scale.y * look.scale.y < 1e-10f;
  // Offset and scale are set on each call, even to their defaults, because a reused toast would
  // otherwise keep the look of its previous play. They come before the play, in which `show`
  // places the toast by its anchor.
  toast->SetRelativeOffset(look.offset);
  toast->SetBgScale(isUnscaled ? engine::Vec2{1, 1} : look.scale);
  return toast;
}

// What is new about the guild's skins. All of it counts as announced from then on.
GuildSkinAlert takeSkinNews(const GuildInfo& guild) {
  GuildSkinAlert alert;
  GuildManager& manager = GuildManager::instance();
  for (const int32_t skin : guild.skin_id_list) {
    if (std::ranges::count(manager._lstShownDirectionSkin, skin) > 0) continue;
    // With several new skins the last one is shown, but each is marked. For the list 1, 2 with
    // neither known, the alert names 2 and both are recorded.
    alert = {GuildSkinAlert::newSkin, skin};
    manager._lstShownDirectionSkin.push_back(skin);
    manager.SendInsertSkinDirect(skin);
  }
  const AccountSaved<int32_t>& announced = remembered::guildLookAnnounced;
  // A new skin goes before a changed look. The change is then not marked as announced, so a later
  // call can still report it.
  if (alert._type != GuildSkinAlert::none || announced.get() == guild.equip_skin_id) return alert;
  announced.set(guild.equip_skin_id);
  return {GuildSkinAlert::changedSkin, guild.equip_skin_id};
}

}  // namespace

namespace util {

void ShowRewardToast(std::string_view key, Reward reward, bool playEffect) {
  if (const auto toast = getOrCreate<POPUP_lobby_popup_mission_reward>(PopupType::MISSION_REWARD))
    toast->Play(key, reward, playEffect);
}

// One toast has room for one icon, so it shows that of `reward`, while the text names both, joined
// by a plus sign.
void ShowMissionRewardToast(const REWARD_ITEM_INFO& reward, const REWARD_ITEM_INFO& more) {
  const std::string both = amountInWords(reward) + " + " + amountInWords(more);
  if (const auto toast = getOrCreate<POPUP_lobby_popup_mission_reward>(PopupType::MISSION_REWARD))
    toast->PlayUsedText(text::of("new_misson_popup_alert", both), reward, false);
}

void ShowRewardToastAlpha(std::string_view key, Reward reward, FadingToastLook look) {
  if (const auto toast = fadingToast(look)) toast->Play(key, reward, look.playEffect);
}

void ShowRewardToastAlphaUsedText(std::string_view text, Reward reward, FadingToastLook look) {
  if (!reward) return;  // a toast opened for nothing would never close
  if (const auto toast = fadingToast(look)) toast->PlayUsedText(text, *reward, look.playEffect);
}

void ShowIconToastAlpha(std::string_view key, std::string_view iconPath, FadingToastLook look) {
  if (const auto toast = fadingToast(look)) toast->playWithPicture(key, iconPath, look.playEffect);
}

GuildSkinAlert ShowGuildSkinAlert() {
  const SceneKind scene = global().currentScene;
  const auto& guild = GuildManager::instance()._ownerGuildInfo;
  GuildSkinAlert alert;
  // The introduction comes before any news and is given once, whatever the scene. Skins that are
  // new at that moment stay unmarked and are reported on a later call.
  if (const Saved<bool> introduced{"GUILD_SKIN_ALERT_SHOWN"}; !introduced) {
    alert._type = scene == SCENE::SCENE_GUILD_CREATE ? alert.firstVisitAfterCreation : alert.firstVisit;
    introduced.set(true);
  } else if (scene == SCENE::SCENE_GUILD_AGIT && guild) {
    alert = takeSkinNews(*guild);
  }
  if (alert._type != GuildSkinAlert::none)
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::GUILD_TOAST_SKIN_ALERT, .arg = alert, .isLock = false});
  return alert;
}

}  // namespace util

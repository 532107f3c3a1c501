#include "match/player_card/player_card.h"

#include "app/friend_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "items/info/skill_info.h"
#include "items/player_display.h"
#include "match/board/match_stage.h"
#include "match/board/name_plate.h"
#include "match/core/held_cards.h"
#include "match/core/match_series.h"
#include "match/core/room_rules.h"
#include "match/hud/buff_line.h"
#include "match/hud/hud_identity.h"
#include "match/player_card/card_parts.h"
#include "match/team_colors.h"
#include "rules/pet_rules.h"
#include "rules/play_type_helper.h"
#include "text/text_of.h"
#include "ui/auto_play_setting.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/events.h"
#include "widgets/make.h"
#include "widgets/panel.h"
#include "widgets/toggle.h"

using namespace player_card;
using engine::Object;
using Card = popup_player_info_new;

namespace {

const MatchPopup<Card> registered{"popup_player_info_new", "INGAME_POPUP_PLAYER_INFO_NEW"};
const TemplateUseOf<Card> ofRaid{"GUILD_RAID_INGAME_POPUP_PLAYER_INFO_NEW"};

struct Buff {
  bool isBuff;
  std::string text;
};

// The player's buffs: one of a card, one of transcendence and one of an enchantment.
std::array<std::optional<Buff>, 3> buffsOf(const Player& player, const ingame_main& main) {
  std::array<std::optional<Buff>, 3> buffs;
  if (const BUFF_INFO& buff = player.GetBuffInfo(); BuffLine::isTold(buff)) {
    const Player* trigger = main.GetPlayer(buff.triggerPlayerId);
    buffs[0] = {buff.buffEffectType == BUFF_EFFECT_TYPE::BET_BUFF,
                BuffLine::describe(buff, trigger ? trigger->NickName() : "")};
  }
  if (const auto* row = player.transcendBuff ? player.transcendBuff->row : nullptr)
    buffs[1] = {BuffLine::isBuff(*row), text::of(row->buffDesc.view())};
  if (const auto enchantment = BuffLine::enchantmentOf(player)) buffs[2] = {true, *enchantment};
  return buffs;
}

}  // namespace

void Card::Init(ingame_popup_manager& popups) {
  popup_base::Init(popups);
  const auto onTap = [this](const Part& part, std::function<void()> action) {
    items::onTap(*part, *this, std::move(action));
  };
  onTap(lock_, [this] { Cancel(); });
  onTap(goBtn_[BT_ADD_FRIEND], [this] { OnButton_RequestFriend(); });
  onTap(goBtn_[BT_AUTO_GAME], [this] { OnButton_RequestAutoPlay(); });
  onTap(goAutoPlaySetting_, [this] {
    const Player* own = main().Viewer();
    PopupAutoPlaySetting::showOver(
        object(), own && own->IsHardcorePlayer() ? "hardcore_to_unsupported" : whyNoSeries(playType()));
  });
  onTap(skill_, [this] { Onbutton_btn_skill_info(); });
  onTap(coop_, [this] { openTip(*go_coop_buff_info_); });
  onTap(petButtonObj_, [this] { showPet(true); });
  onTap(characterButtonObj_, [this] { showPet(false); });
  items::onTap(tgBlockEmoticon_->object(), *this, [this] { Onbutton_btn_blockEmoticon(); });
  widget::Events::get().pressed.add([this](Object& pressed, bool) { ProcessEvent(pressed); }, this);
}

std::array<CardSection*, 5> Card::sections() const {
  return {&charImageObj_->getOrAdd<CardCharacter>(), &dice_->getOrAdd<CardDice>(),
          &goods_->getOrAdd<CardGoods>(), &pet_->getOrAdd<IngamePetToolTip>(),
          &boost_->getOrAdd<CardBoosts>()};
}

bool Card::isOwn() const { return main().IsLocalPlayer(curPlayer_->PlayerID()); }

void Card::Show(const Player& gPlayer) {
  popup_base::Show();
  curPlayer_ = gPlayer;
  petButtonRoot_->setActive(ExtensionDefine::IsVaild(gPlayer.EquipInfo().petInfo));
  showPet(false);
  showHeader();
  for (CardSection* section : sections()) section->Show(main(), gPlayer);
  goAutoPlaySetting_->setActive(isOwn());
  showButton(offeredButton());
  items::show(goHardcoreMode_, gPlayer.IsHardcorePlayer());
  SetBoostInfo();

  hasBuffs_ = false;
  buffInfo_->setScale({0, 0, 0});
  hearBuffsOf(gPlayer);
  UpdateBuff();
}

engine::Pending Card::OnClosing() {
  if (const auto settings = object().inChildren<PopupAutoPlaySetting>(true))
    settings->object().setActive(false);
  if (const auto page = object().inChildren<POPUP_character_skill_info>(true)) page->object().destroy();
  CloseAllTooltip();
  return {};
}

void Card::showHeader() {
  const Player& player = *curPlayer_;
  const int32_t colorIndex = main().object().get<MatchStage>()->GetColorIndex(player.PlayerID());
  util::SetPlayerName(*name_, player.NickName());
  name_->setColor(HudIdentity::nickNameColor(colorIndex));
  bar_->setColor(bar_->object().getOrAdd<ModifyColor>().color(colorIndex));
  util::SetNationalFlagOrPinButton({flag_, flagPicture_}, {pin_, pinPicture_}, player.CountryCode(),
                                   player.EquippedDecoration(Define::DECO_TYPE::PIN_BUTTON));

  const std::string guild = guildInBrackets(player.UserInfo());
  guild_->object().setActive(!guild.empty());
  util::SetPlayerName(*guild_, guild);

  tgBlockEmoticon_->object().setActive(!main().IsWatcher() && !isOwn());
  tgBlockEmoticon_->setValue(player.IsBlockEmoticon);

  const int32_t wins = player.EquipInfo().decoEquipInfo.topRankerCnt;
  wins_->setActive(wins > 0);
  say(*wins_, "Label", std::to_string(wins));
}

// With the list of boosts beside the card, both together stand in the middle.
void Card::SetBoostInfo() {
  const float share = IsRaidMatch() ? 0.15f : 0.5f;
  const int width = boost_->active() ? boost_->getOrAdd<CardBoosts>().width() : 0;
  object().setPosition({share * static_cast<float>(width), 0, 0});
}

void Card::showPet(bool on) {
  petButtonObj_->setActive(!on);
  characterButtonObj_->setActive(on);
  pet_->setActive(on);
  charImageObj_->setActive(!on);
  CloseAllTooltip();
}

// --- buttons

Card::BTN_TYPE Card::offeredButton() const {
  if (isOwn()) {
    if (curPlayer_->Bankruptcy) return BT_AUTO_GAME_OFF;
    return main().IsAutoPlay ? BT_AUTO_GAME_ING : BT_AUTO_GAME;
  }
  const int64_t id = curPlayer_->PlayerID();
  if (ingame_main::IsComputer(id) && !PlayTypeHelper::IsPlayTypeAI(playType())) return BT_NPC;
  if (FriendManager::instance().GetFriend(id)) return BT_MY_FRIEND;
  return requestFriendList_.contains(id) ? BT_ADD_ING_FRIEND : BT_ADD_FRIEND;
}

void Card::showButton(BTN_TYPE shown) {
  for (int type = 0; type < BT_TYPE_END; ++type) goBtn_[type]->setActive(type == shown);
}

void Card::OnButton_RequestFriend() {
  if (!curPlayer_) return;
  const int64_t id = curPlayer_->PlayerID();
  // In a match against computers the button works for them, too, but nothing is sent.
  if (!ingame_main::IsComputer(id) || !PlayTypeHelper::IsPlayTypeAI(playType()))
    FriendManager::SendRequestFriend(id);
  requestFriendList_.insert(id);
  showButton(BT_ADD_ING_FRIEND);
}

void Card::OnButton_RequestAutoPlay() {
  if (!curPlayer_ || !isOwn() || curPlayer_->Bankruptcy) return;
  main().OnAutoPlay(true);
  showButton(BT_AUTO_GAME_ING);
}

void Card::Onbutton_btn_blockEmoticon() {
  if (!curPlayer_) return;
  main().OnBlockEmoticon(curPlayer_->PlayerID(), !curPlayer_->IsBlockEmoticon);
  tgBlockEmoticon_->setValue(curPlayer_->IsBlockEmoticon);
}

void Card::Onbutton_btn_skill_info() {
  if (!curPlayer_ || object().find("skill_info_popup")) return;
  if (!characterSkillOf(curPlayer_->EquipInfo().character)) return;
  const auto page = widget::addTemplate(object(), "Prefab/GUI/Character/CHARACTER_SKILL_INFO");
  if (!page) return;
  constexpr int aboveTips = 10;
  page->setName("skill_info_popup");
  page->setLayer(object().layer(), true);
  page->getOrAdd<widget::Panel>().setDepth(object().getOrAdd<widget::Panel>().depth() + aboveTips);
  page->getOrAdd<POPUP_character_skill_info>().InitByIngame();
  show(*page, "LockBack", false);
  page->setPosition({-object().position().x, 0, 0});
}

// --- buffs

void Card::hearBuffsOf(const Player& player) {
  if (std::ranges::any_of(heard_, [&](const auto& one) { return one.get() == &player; })) return;
  heard_.emplace_back(player);
  player.buffChanged.listen(*this, [this](const Player&, int32_t) { UpdateBuff(); });
  player.abilityBuffChanged.listen(*this, [this](const Player&, int32_t) { UpdateBuff(); });
  player.transcendBuffChanged.listen(*this, [this] { UpdateBuff(); });
}

void Card::UpdateBuff() {
  if (!IsShow() || !curPlayer_) return;
  bool isAny = false;
  for (size_t i = 0; const auto& buff : buffsOf(*curPlayer_, main())) {
    Object& row = *buffRows_[i++];
    row.setActive(buff.has_value());
    if (!buff) continue;
    isAny = true;
    say(row, "lb_buff", buff->text);
    if (const auto icon = util::GetComponent<widget::Sprite>(row, "ico"))
      icon->setName(BuffLine::iconOf(buff->isBuff));
  }
  buffGrid_->reposition();
  if (hasBuffs_ == isAny) return;
  hasBuffs_ = isAny;
  util::WaitAnimation(*buffInfo_, isAny ? "ingame_buff_popup_in" : "ingame_buff_popup_out");
}

// --- tips

// Press and release close the open tips. The click comes after them, and may open another one.
void Card::ProcessEvent(const Object& pressed) {
  if (!IsShow()) return;
  auto& boosts = boost_->getOrAdd<CardBoosts>();
  for (CardSection* section : sections())
    if (section != &boosts) section->closeTips();
  boosts.CloseBoostDetailButton(&pressed);
  go_coop_buff_info_->setActive(false);
}

void Card::CloseAllTooltip() {
  for (CardSection* section : sections()) section->closeTips();
  go_coop_buff_info_->setActive(false);
}

#include "guild/headquarters/gui_agit.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/schedules.h"
#include "app/tickets.h"
#include "core/from_players.h"
#include "core/mlog.h"
#include "core/player_options.h"
#include "core/tomorrow.h"
#include "data/records/names.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "engine/broker.h"
#include "guild/headquarters/guild_menu.h"
#include "guild/headquarters/guild_skins.h"
#include "guild/headquarters/side_panels.h"
#include "guild/headquarters/skin_panels.h"
#include "guild/shared/guild_news.h"
#include "guild/shared/guild_requests.h"
#include "items/owned/inventory.h"
#include "items/reward_toasts.h"
#include "net/game/questions.h"
#include "net/messages/chat.h"
#include "society/chat/guild_chat_manager.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/current_gui.h"
#include "ui/gui_manager.h"
#include "ui/guide_ctrl.h"
#include "ui/hud_purses.h"
#include "ui/popup_types.h"
#include "ui/ui_events.h"
#include "widgets/spring.h"

namespace {

const TemplateClass<GUIAgit> registered{"GUIAgit", "GUILD_AGIT_UI_ROOT"};

constexpr float wayOut = 800;  // how far the right panel moves to leave the screen

struct Listing {
  explicit Listing(bool& isRunning) : isRunning(isRunning) { isRunning = true; }
  ~Listing() { isRunning = false; }
  Listing(const Listing&) = delete;
  bool& isRunning;
};

// Whatever still plays is stopped, or it would move the object away again.
void putAt(engine::Object& animated, const char* clip, float part) {
  const auto player = animated.get<engine::ClipPlayer>();
  const auto state = player ? player->state(clip) : nullptr;
  if (!state) return;
  player->stop();
  player->sample(clip, part * state->length());
}

}  // namespace

GUIAgit* GUIAgit::current() {
  GUIManager* const gui = currentGui();
  return gui && gui->_goCurrentRootUI ? gui->_goCurrentRootUI->get<GUIAgit>().get() : nullptr;
}

void GUIAgit::Initialize() {
  UIRootEx::Initialize();
  InitBack([this] { OnButton_btn_back(); }, "AnchorTopLeft/title/btn_back");
  backFromSkin_->clicked.set([this] { OnButton_btn_back(); }, this);
  open_->clicked.set([this] { showSidePanel(true); }, this);
  close_->clicked.set([this] { showSidePanel(false); }, this);
  tabs_.opened = [this](TapState) { RefreshUI(); };
  goMove_->setActive(false);
  _isSkinState = false;
  _sendGuildEmblemSuccess = false;
  isListing_ = false;
  transitions_ = 0;
  members = {};
  left_.clear();
  // The last visit may have ended while the panel was moving, so its place is noted only once, and the spring
  // must not go on.
  if (!rightPlace_) rightPlace_ = goRightMenu_->position();
  if (const auto spring = goRightMenu_->get<widget::PositionSpring>()) spring->setEnabled(false);
  goRightMenu_->setPosition(*rightPlace_);
  putAt(*goMenu_, "lobby_widget_out_deco", 0);
  removeMaps();
  showHome();

  panel<GUIAgitGuildInfo>(info_).Initialize();
  panel<GUIAgitGuildDonate>(donation_).Initialize();
  panel<GUIAgitGuildRaid>(raid_).Initialize();
  panel<GUIAgitGuildSkinMenu>(goMenuSkin_).Initialize(*this);
  panel<GUIAgitGuildSkinInfo>(goRightMenuSkin_).Initialize(*this);
  object().getOrAdd<GUIAgitGuildMenu>().Initialize(*this);
  showSidePanel(guild().IsGuildMatchDay(), true);
  RefreshUI();

  GuildChatManager& chat = GuildChatManager::Instance();
  listen(chat.said, [this](const P_HC_GUILD_CHAT& line) { hear(line); });
  listen(chat.cameOnline, &GUIAgit::welcome);
  listen(chat.wentOffline, [this](int64_t who) {
    left_[who] = now();
    noteWhoLeft();
    if (agitMap_) agitMap_->ClearPlayer(who);
  });
  listen(guildChanged(), &GUIAgit::RefreshUI);
  listen(engine::changesOf(tomorrow), &GUIAgit::RefreshUI);  // donations are counted by day
  // The guild's record and its times may come late, and matches and raids begin and end.
  listen(engine::changesOf([] {
           return std::tuple(guild()._ownerGuildInfo.has_value(), guild()._ownerInfo.has_value(),
                             guild().IsGuildMatchDay(), guild().IsGuildMatchTime(),
                             GuildManager::IsGuildRaidTime());
         }),
         [this, wasMatchDay = guild().IsGuildMatchDay()]() mutable {
           if (!agitMap_) showHome();
           refreshMap();
           // A service that has only now heard of a new member has listed the others alone.
           if (guild()._ownerInfo && !guild().GetGuildUserInfo(global().account_Seq)) start(loadMembers());
           const bool isMatchDay = guild().IsGuildMatchDay();
           if (isMatchDay && !wasMatchDay) showSidePanel(true);
           wasMatchDay = isMatchDay;
           RefreshUI();
         });
  // Each week begins without places. The last one may go with the guild, or with the login.
  listen(engine::changesOf([] {
           const auto& schedule = guild()._guildSchedule;
           return schedule ? schedule->curRankName : std::string();
         }),
         [this] {
           if (guild()._guildSchedule) start(loadMembers());
         });
  // The new setting may allow more characters, or fewer.
  listen(options::graphicsChanged(), &GUIAgit::refreshMap);
  listen(engine::Broker::common().received<EVENT_FAKE_UPDATE_GUILD_TOKEN_COUNT>(),
         [this](const EVENT_FAKE_UPDATE_GUILD_TOKEN_COUNT& event) {
           lblGuildCoin_->setText(StringManager::GetStringThousandMarking(event.FakeCount));
         });
  start(load());
  start(loadEmblems());
  start(showNewSkins());
  guild().SendGuildUserDonate(false);
  guide_->Init([] { return EContent::GuildAgit; }, object(), &guideButton_->object());
  guide_->Show();
  GUIAgitGuildMenu::askAboutDispatch();
}

void GUIAgit::Release() {
  UIRootEx::Release();
  SetGuildCoin(false);
  removeMaps();
  if (GUIManager::openPopups() > 0) GUIManager::Instance()->ClearAllPopup();
}

// --- what it shows

void GUIAgit::removeMaps() {
  for (const auto& map : object().allInChildren<AgitMap>(true)) map->object().destroyNow();
}

void GUIAgit::showHome() {
  if (const auto& own = guild()._ownerGuildInfo) LoadAgitMap(own->equip_skin_id);
}

// A look that has no map changes nothing. If the guild wears it, its home is that of the first one.
bool GUIAgit::LoadAgitMap(int32_t skinID) {
  const GUILD_SKIN_INFO* const skin = tables()._dicGuildSkinInfo.find(skinID);
  if (!skin) MLog::LogCritical("Invalid skin id : " + std::to_string(skinID));
  const auto made = skin ? AgitMap::Create(object(), skin->skinMap.view()) : nullptr;
  if (!made) return skinID != 0 && isGuildSkinEquipped(skinID) && LoadAgitMap(0);
  agitMap_ = made;
  agitMap_->setLayerBehind(0);
  agitMap_->Initialize([this](int64_t who) { return members.GetRank(who); });
  listen(agitMap_->movesPlayer, [this](bool isMoving) { goMove_->setActive(isMoving); });
  return true;
}

void GUIAgit::refreshMap() {
  if (agitMap_) agitMap_->restart(fillMap(*agitMap_), "Co_RefreshMap");
}

// While the members are being asked for there are none, and nobody would stand on the map afterwards.
engine::Routine GUIAgit::fillMap(AgitMap& map) {
  while (isListing_) co_await engine::nextFrame();
  noteWhoLeft();
  co_await map.fill();
}

// A list that was on its way when they left still has them online, and the next map would show them again.
void GUIAgit::noteWhoLeft() {
  for (GuildUserInfo& member : guild()._lstGuildUserInfo)
    if (const auto left = left_.find(member.account_seq); left != left_.end())
      member.logout_time = std::max(member.logout_time, left->second);
}

void GUIAgit::RefreshUI() {
  // While an animation moves the panels, they are left alone.
  if (transitions_ == 0) showPanels(_isSkinState ? Panels::ofSkins : Panels::usual);
  if (_isSkinState) {
    panel<GUIAgitGuildSkinMenu>(goMenuSkin_).Refresh();
    panel<GUIAgitGuildSkinInfo>(goRightMenuSkin_).Refresh();
  } else {
    panel<GUIAgitGuildRank>(match_).Refresh(members);
    panel<GUIAgitGuildInfo>(info_).Refresh();
    panel<GUIAgitGuildRaid>(raid_).Refresh(members);
    panel<GUIAgitGuildDonate>(donation_).Refresh();
    object().getOrAdd<GUIAgitGuildMenu>().Refresh();
    if (guild()._ownerGuildInfo && guild().takeGuildLevelUp())
      open({.popupType = PopupType::GUILD_POPUP_LEVEL_UP, .arg = guild().GetGuildLevel()});
  }
  SetGuildCoin(true);
}

void GUIAgit::SetGuildCoin(bool isEnabled) {
  // Replies may come after the visit. They must not hide the purses of the next screen.
  if (isEnabled && !global().isIn(SCENE::SCENE_GUILD_AGIT)) return;
  showPurses()(isEnabled ? Purses::none : Purses::usual);
  goGuildCoin_->setActive(isEnabled);
  if (!isEnabled) return;
  const auto& dispatch = guild().GuildDispatchInfo;
  lblGuildCoin_->setText(StringManager::GetStringThousandMarking(inventory().GetGuildCoinCount()));
  lblGuildUserCoin_->setText(StringManager::GetStringThousandMarking(inventory().GetGuildUserCoinCount()));
  lblGuildCommonCoin_->setText(
      StringManager::GetStringThousandMarking(dispatch ? dispatch->commonCoinCount : 0));
}

void GUIAgit::showPanels(Panels shown) {
  for (const auto* part : {&goTitle_, &goMenu_, &goRightMenu_, &matchButton_})
    (*part)->setActive(shown == Panels::usual);
  for (const auto* part : {&goTitleSkin_, &goMenuSkin_, &goRightMenuSkin_})
    (*part)->setActive(shown == Panels::ofSkins);
}

void GUIAgit::showSidePanel(bool open, bool atOnce) {
  restart(Co_ShowSidePanel(open, atOnce), "Co_ShowSidePanel");
}

// When it is closed, only the panel's handle stays visible at the edge of the screen.
engine::Routine GUIAgit::Co_ShowSidePanel(bool open, bool atOnce) {
  const char* const clip = open ? "common_right_in" : "common_right_out";
  const auto tabs = {TapState::INFO, TapState::MATCH, TapState::RAID};
  open_->object().setActive(!open);
  close_->object().setActive(open);
  if (open) {
    for (const TapState tab : tabs) tabs_.button(tab)._Go->setActive(true);
    tabs_.open(TapState::INFO);
  }
  if (atOnce)
    putAt(*goRightMenu_, clip, 1);
  else
    co_await util::WaitAnimation(goRightMenu_.get(), clip);
  if (open) co_return;
  for (const TapState tab : tabs) tabs_.button(tab)._Go->setActive(false);
  for (const auto* page : {&donation_, &match_, &raid_}) (*page)->setActive(false);
}

// --- what it asks for

engine::Routine GUIAgit::load() {
  co_await guild().SendGuildMasterDelegation();
  co_await loadMembers();
}

engine::Routine GUIAgit::loadMembers() {
  co_await SendGuildList();
  refreshMap();
  RefreshUI();
}

engine::Routine GUIAgit::loadEmblems() {
  const net::Questions asked([] { guild().SendGuildEmblem(false); });
  co_await engine::until([&] { return asked.areAnswered(); });
  _sendGuildEmblemSuccess = true;
}

engine::Routine GUIAgit::showNewSkins() {
  // Without the list every skin would be announced as new.
  if (co_await guild().SendGetSkinDirectList()) util::ShowGuildSkinAlert();
}

// The list of members is empty while it is being loaded, so a second request waits until the first has ended.
engine::Routine GUIAgit::SendGuildList(bool isLock) {
  while (isListing_) co_await engine::nextFrame();
  const Listing running(isListing_);
  co_await guild().SendGuildUserInfoList(false);
  co_await guild().SendGuildUserRankList(false);
  members.arrange();
  const int32_t season = schedules().UserGuildRaidSchedule.season;
  const int64_t seq = guild()._ownerGuildInfo ? guild()._ownerGuildInfo->guild_seq : 0;
  if (season < 1 || seq < 1) co_return;
  guild().SendGuildRaidGuildRankList(seq, season, isLock);
  guild().SendGuildRaidDamageRankList(global().account_Seq, season, isLock);
  if (const auto rows = co_await guild().SendGuildRaidContributionRankList(seq, season, isLock))
    members.arrangeRaid(*rows);
}

// --- the guild's chat

void GUIAgit::hear(const P_HC_GUILD_CHAT& said) {
  const Block_AgitPlayer* const block = agitMap_ ? agitMap_->blockOf(said.accountSeq) : nullptr;
  if (!block) return;
  if (block->_ui) block->_ui->ShowBubble(data::plainText(said.chatData.c_str()));
  block->player->PlayChatAni();
}

engine::Routine GUIAgit::welcome(int64_t accountSeq) {
  left_.erase(accountSeq);
  constexpr int requestsAMinute = 6;  // a member may come and go all the time
  if (fromPlayers("members who come online", requestsAMinute)) {
    co_await SendGuildList(false);
    RefreshUI();
  }
  auto& members = guild()._lstGuildUserInfo;
  const auto member = std::ranges::find(members, accountSeq, &GuildUserInfo::account_seq);
  if (member == members.end() || !agitMap_ || left_.contains(accountSeq)) co_return;
  member->login_time = std::max(member->login_time, now());  // the list may be older than the news
  AgitPlayer& player = agitMap_->arrive(*member);
  player.start(player.Co_PlayAni("warp_close"));
}

// --- the way back, and trying on skins

void GUIAgit::OnButton_btn_back() {
  if (transitions_ > 0) return;
  if (!_isSkinState) {
    SetGuildCoin(false);
    if (global().GetPrevScene() == SCENE::SCENE_GUILD_CREATE) global().ClearPrevScene();
    return global().PrevScene();
  }
  const int32_t shown = panel<GUIAgitGuildSkinInfo>(goRightMenuSkin_).shownSkin();
  _isSkinState = false;
  if (guild()._ownerGuildInfo && guild()._ownerGuildInfo->equip_skin_id != shown)
    ChangeAgitMap(guild()._ownerGuildInfo->equip_skin_id, true);
  RefreshUI();
  start(Co_HideSkinMode());
}

void GUIAgit::enterSkinMode() {
  _isSkinState = true;
  panel<GUIAgitGuildSkinMenu>(goMenuSkin_).SetDefaultSelectedIndex();
  panel<GUIAgitGuildSkinInfo>(goRightMenuSkin_).SetDefaultDataIndex();
  RefreshUI();
  start(Co_ShowSkinMode());
}

const GuildSkinGroup* GUIAgit::chosenSkins() {
  return panel<GUIAgitGuildSkinMenu>(goMenuSkin_)._selectedData();
}

void GUIAgit::showChosenSkin() {
  auto& info = panel<GUIAgitGuildSkinInfo>(goRightMenuSkin_);
  info.SetDefaultDataIndex();
  ChangeAgitMap(info.shownSkin());
}

namespace {

// Counts a change that runs, and keeps the player from touching anything meanwhile.
struct Transition {
  explicit Transition(int& count) : count(count) { ++count; }
  ~Transition() { --count; }
  Transition(const Transition&) = delete;
  int& count;
  InputHold hold;
};

engine::Routine slide(engine::Ref<engine::Object> panel, float by) {
  if (!panel) co_return;
  engine::Vec3 target = panel->position();
  target.x += by;
  const engine::Ref<widget::PositionSpring> spring = widget::PositionSpring::begin(*panel, target);
  co_await engine::until([spring] { return !spring || !spring->isEnabled(); });
}

}  // namespace

engine::Routine GUIAgit::Co_ShowSkinMode() {
  const Transition running(transitions_);
  showPanels(Panels::usual);
  const auto sliding = start(slide(goRightMenu_.get(), wayOut));
  co_await util::WaitAnimation(goMenu_.get(), "lobby_widget_out_deco");
  co_await sliding;
  showPanels(Panels::ofSkins);
  util::WaitAnimation(goMenuSkin_.get(), "lobby_guild_agit_skin_in");
  co_await util::WaitAnimation(goRightMenuSkin_.get(), "common_right_in");
}

engine::Routine GUIAgit::Co_HideSkinMode() {
  const Transition running(transitions_);
  showPanels(Panels::ofSkins);
  util::WaitAnimation(goMenuSkin_.get(), "lobby_guild_agit_skin_out");
  co_await util::WaitAnimation(goRightMenuSkin_.get(), "common_right_out");
  showPanels(Panels::usual);
  const auto sliding = start(slide(goRightMenu_.get(), -wayOut));
  co_await util::WaitAnimationReverse(goMenu_->get<engine::ClipPlayer>(), "lobby_widget_out_deco");
  co_await sliding;
}

void GUIAgit::ChangeAgitMap(int32_t skinID, bool isRollBack) {
  start(isRollBack ? Co_RollBackAgitMap(skinID) : Co_ChangeAgitMap(skinID));
}

// The new home comes in over the old one.
engine::Routine GUIAgit::Co_ChangeAgitMap(int32_t skinID) {
  const Transition running(transitions_);
  const engine::Ref<AgitMap> old = agitMap_;
  if (old) {
    old->ClearPlayers();
    old->setLayerBehind(1);
  }
  if (!LoadAgitMap(skinID)) {  // the old one stays
    if (old) old->setLayerBehind(0);
    RefreshUI();
    co_return refreshMap();
  }
  co_await util::WaitAnimation(&agitMap_->object(), "anim_agit_change");
  if (old) old->object().destroyNow();
  RefreshUI();
  refreshMap();
}

// The old home goes, and the new one stands behind it.
engine::Routine GUIAgit::Co_RollBackAgitMap(int32_t skinID) {
  const Transition running(transitions_);
  const engine::Ref<AgitMap> old = agitMap_;
  if (old) old->ClearPlayers();
  if (!LoadAgitMap(skinID)) co_return refreshMap();
  agitMap_->setLayerBehind(1);
  if (old) co_await util::WaitAnimation(&old->object(), "anim_agit_change_reverse");
  if (old) old->object().destroyNow();
  agitMap_->setLayerBehind(0);
  RefreshUI();
  refreshMap();
}

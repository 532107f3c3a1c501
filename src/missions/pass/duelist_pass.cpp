// The season pass: a column for each level, with a reward on each of its three tracks.
#include "app/content_records.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/input_hold.h"
#include "app/lead_to.h"
#include "app/timed_records.h"
#include "collection/cards/pass_level_arg.h"
#include "commerce/adverts/spot_ads.h"
#include "commerce/packages/packages.h"
#include "core/mlog.h"
#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/records/rows_membership.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "items/characters/large_portrait.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/inventory.h"
#include "missions/shared/reward_panel.h"
#include "net/messages/offers.h"
#include "net/messages/season_pass.h"
#include "rules/alert_marks.h"
#include "rules/duelist_rules.h"
#include "rules/worn_decorations.h"
#include "session/ads_manager.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/membership_balloon.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/row_setup.h"
#include "ui/scene_message_ex.h"
#include "widgets/progress_bar.h"

namespace {

using namespace ExtensionDefine;
using Pass = EDuelistPassID;
constexpr int32_t tracks = Pass::Max;

const USER_DUELIST_INFO& own() { return duelistPass().UserDuelistInfo; }

const net::OnMessage rewarded{
    [](const P_GC_REWARD_DUELIST& reply) { duelistPass().SetUserDuelistInfo(reply.userDuelistInfo); }};
const net::OnMessage risen{
    [](const P_GC_LEVELUP_DUELIST& reply) { duelistPass().SetUserDuelistInfo(reply.userDuelistInfo); }};

// --- its season

int64_t seasonEnd() { return util::GetDuelistPassEndtime(own()); }
const TimedRecord season{{.ask =
                              [] {
                                NetworkProcess::Send_CG_REFRESH_DUELIST_SCHEDULE();
                                NetworkProcess::Send_CG_REFRESH_DUELIST_INFO();
                              },
                          .end = seasonEnd,
                          .over =
                              [] {
                                const bool hasJustEnded = now() - seasonEnd() < TimeManager::MIN_SEC;
                                if (hasJustEnded && global().isIn(SCENE::SCENE_LOBBY))
                                  PopupManager::ShowToastID("duelist_pass_reset_alert_desc");
                              }}};

const LastingNews reminder{"PASS_REWARDS", [] {
                             const int64_t end = seasonEnd();
                             const bool areDue = CanReceiveRewardAll(own()) && CanShow(own(), end);
                             return rewardsAtStake(areDue ? end : 0, 3, "pass_rewards_at_stake",
                                                   [] { leadTo(SCENE::SCENE_DUELIST_PASS); });
                           }};

// --- a reward

class DuelistPassLevelItem : public engine::Component {
 public:
  using Claim = std::function<void(int32_t pass, int32_t level)>;

  void Initialize(int32_t pass, const DUELIST_PASS_REWARD_INFO& row, Claim claim) {
    ePassID_ = pass;
    level_ = row.level;
    claim_ = std::move(claim);
    const REWARD_ITEM_INFO& reward = row.rewardInfos[pass];
    ITEM_alltype_icon::at(*icon_).Initialize(reward);
    count_->setText(
        strings().GetCountStringFromItemType(reward.reward_ItemType, reward.reward_iteminfo_value));
    lock_->setActive(!HasPass(own(), pass));
    stamp_->setActive(IsComplete(own(), pass, level_));
    Refresh_Btn();
  }
  void OnReceive() {
    if (stamp_->active()) return;
    playStamp(*stamp_);
    Refresh_Btn();
  }

 private:
  void Refresh_Btn() {
    const bool canTake = CanReceive(own(), ePassID_, level_);
    on_->setActive(canTake);
    auto& icon = ITEM_alltype_icon::at(*icon_);
    if (canTake)
      icon.SetOnClick([this] { claim_(ePassID_, level_); });
    else
      icon.Initialize_OnClick();
  }

  int32_t ePassID_ = Pass::Free, level_ = 0;
  Claim claim_;
  Bound<widget::Label> count_{this, "lb_count"};
  items::Part lock_{this, "lock"}, on_{this, "on"}, stamp_{this, "ico_stamp"},
      icon_{this, "ITEM_ALLTYPE_ICON"};
};

// --- a level

struct PassLevel {
  const DUELIST_PASS_REWARD_INFO* row;
  DuelistPassLevelItem::Claim claim;
};

class DuelistPassLevelItemList : public ListRow<PassLevel> {
 public:
  void Show(const PassLevel& level) override {
    for (int32_t pass = 0; pass < tracks; ++pass) cell(pass).Initialize(pass, *level.row, level.claim);
    for (const auto* label : {&plain_, &lit_}) (*label)->setText(std::to_string(level.row->level));
    RefreshOn();
  }
  void OnReceive(int32_t pass) {
    cell(pass).OnReceive();
    RefreshOn();
  }

 private:
  DuelistPassLevelItem& cell(int32_t pass) { return cells_[pass]->getOrAdd<DuelistPassLevelItem>(); }
  void RefreshOn() {
    bool canTake = false;
    for (int32_t pass = 0; pass < tracks; ++pass) canTake |= CanReceive(own(), pass, item().row->level);
    on_->setActive(canTake);
  }

  std::array<items::Part, tracks> cells_{{{this, "DuelistPassLevelItem_free"},
                                          {this, "DuelistPassLevelItem_special"},
                                          {this, "DuelistPassLevelItem_premium"}}};
  Bound<widget::Label> plain_{this, "level/normal/lb_level"}, lit_{this, "level/on/lb_level"};
  items::Part on_{this, "level/on"};
};
const TemplateClass<DuelistPassLevelItemList> column{"DuelistPassLevelItemList", "DuelistPassLevelItemList"};

// --- the screen

class GUIDuelistPass : public UIRootEx {
 public:
  void Initialize() override;

 private:
  void Refresh();
  void RefreshLevel();
  void RefreshPasses();
  void RefreshCharacter();
  void RefreshMembershipToolTip();
  void Recenter();

  void SaveSendPacket(int32_t pass, int32_t selectedLevel);
  void markRewards();
  engine::Routine claimAll();
  void OnClick_AllReceive();
  void OnClick_LevelUp();
  void OnClick_Special() const {
    if (!HasPass(own(), Pass::Special)) util::OnClick_Special();
  }
  void OnClick_Premium() const {
    if (!HasPass(own(), Pass::Premium)) util::OnClick_Premium(own());
  }
  engine::Routine UpdateLevelUp();
  engine::Routine bought();

  struct Wanted {
    int32_t pass, level;
    bool operator==(const Wanted&) const = default;
  };
  std::vector<Wanted> wanted_;  // rewards that were tapped and have not come yet
  GUICharacterLargePrefab::Portrait character_;

  Rows<DuelistPassLevelItemList> levels_{this, "Anchor/ScrollView", "Prefab/DuelistPassLevelItemList"};
  Bound<widget::Label> title_{this, "AnchorTopLeft/title_title/label"}, level_{this, "Anchor/right/Level"},
      nextLevel_{this, "Anchor/right/progress/level"}, points_{this, "Anchor/right/progress/Count"};
  Bound<widget::ProgressBar> progress_{this, "Anchor/right/progress"};
  Countdown time_{this, "Anchor/time"};
  items::Part rewardButton_{this, "Anchor/right/btn_reward"}, levelButton_{this, "Anchor/right/btn_level"},
      effect_{this, "Anchor/right/Level/eff_level_up"};
  Bound<widget::Widget> characterPivot_{this, "Anchor/char_pivot"};
  items::Part special_{this, "Anchor/left/btn_special/btn"}, premium_{this, "Anchor/left/btn_premium/btn"},
      specialBuy_{this, "Anchor/left/btn_special/Label"}, premiumBuy_{this, "Anchor/left/btn_premium/Label"},
      specialBought_{this, "Anchor/left/btn_special/clear"},
      premiumBought_{this, "Anchor/left/btn_premium/clear"}, specialHead_{this, "Anchor/right/special"},
      premiumHead_{this, "Anchor/right/premium"};
  Bound<widget::Label> specialTitle_{this, "Anchor/right/special/label"},
      premiumTitle_{this, "Anchor/right/premium/label"};
  items::Part balloon_{this, "Anchor/right/Balloon_Membership"},
      info_{this, "Anchor/right/Balloon_Membership/Btn_info"},
      tip_{this, "Anchor/right/Balloon_Membership/Btn_info/Tooltip"},
      balloonBack_{this, "Anchor/right/Balloon_Membership/bg"};
  Bound<widget::Sprite> classIcon_{this, "Anchor/right/Balloon_Membership/Btn_info/icon"};
  Bound<widget::Label> tipText_{this, "Anchor/right/Balloon_Membership/Btn_info/Tooltip/Label"};
};
const TemplateClass<GUIDuelistPass> screen{"GUIDuelistPass", "DUELIST_PASS_UI_ROOT"};

void GUIDuelistPass::Initialize() {
  UIRootEx::Initialize();
  InitBack([] { global().ChangeScene(SCENE::SCENE_LOBBY); });
  items::onTap(*rewardButton_, *this, [this] { OnClick_AllReceive(); });
  items::onTap(*levelButton_, *this, [this] { OnClick_LevelUp(); });
  for (const items::Part* button : {&special_, &specialHead_})
    items::onTap(**button, *this, [this] { OnClick_Special(); });
  for (const items::Part* button : {&premium_, &premiumHead_})
    items::onTap(**button, *this, [this] { OnClick_Premium(); });
  tip_->setActive(false);
  effect_->setActive(false);
  wanted_.clear();  // the last visit may have ended before they came
  for (const items::Part* button : {&info_, &balloonBack_})
    items::onTap(**button, *this, [this] {
      tip_->setActive(!tip_->active());
      RefreshMembershipToolTip();
    });
  on<P_GC_REFRESH_DUELIST_SCHEDULE>(*this, [this](const P_GC_REFRESH_DUELIST_SCHEDULE&) { Refresh(); });
  on<P_GC_REFRESH_DUELIST_INFO>(*this, [this](const P_GC_REFRESH_DUELIST_INFO&) { Refresh(); });
  on<P_GC_UPDATE_IAP_INFO>(*this, [this](const P_GC_UPDATE_IAP_INFO&) { start(bought()); });
  on<P_GC_LEVELUP_DUELIST>(*this, [this](const P_GC_LEVELUP_DUELIST&) { start(UpdateLevelUp()); });
  Refresh();
}

void GUIDuelistPass::Refresh() {
  std::vector<PassLevel> shown;
  for (const DUELIST_PASS_REWARD_INFO* row : levelsOf(own()))
    shown.push_back({row, [this](int32_t pass, int32_t level) { SaveSendPacket(pass, level); }});
  levels_.update(std::move(shown));
  RefreshLevel();
  RefreshPasses();
  RefreshCharacter();
  RefreshMembershipToolTip();
  Recenter();
  title_->setText(util::GetDuelistTitle());
  markRewards();
  time_.until(
      seasonEnd(),
      [](int64_t left) { return util::GetDuelistPassResetTimeText(strings().TimeToStr(left, true)); },
      [] {
        PopupManager::ShowToastID("duelist_pass_reset_alert_desc");
        leadTo(SCENE::SCENE_LOBBY);
      });
}

void GUIDuelistPass::markRewards() {
  const bool isAnyLeft = CanReceiveRewardAll(own());
  util::SetActiveNew(*rewardButton_, isAnyLeft);
  rewardButton_->inChildren<widget::Image>(true)->setGrey(!isAnyLeft);  // a tap still says why
}

void GUIDuelistPass::RefreshLevel() {
  level_->setText(std::to_string(own().level));
  nextLevel_->object().setActive(!IsMaxLevel(own()));
  nextLevel_->setText(std::to_string(own().level + 1));
  points_->setText(text::of("get_duelist_point", GetShownPoint(own()), GetNextPoint(own())));
  progress_->setValue(GetPointValue01(own()));
}

void GUIDuelistPass::RefreshPasses() {
  const bool hasSpecial = HasPass(own(), Pass::Special), hasPremium = HasPass(own(), Pass::Premium);
  specialBuy_->setActive(!hasSpecial);
  specialBought_->setActive(hasSpecial);
  premiumBuy_->setActive(!hasPremium);
  premiumBought_->setActive(hasPremium);
  specialTitle_->setText(text::of(hasSpecial ? "special_pass_reward_title" : "special_pass_buy_btn"));
  premiumTitle_->setText(text::of(hasPremium ? "premium_pass_reward_title" : "premium_pass_buy_btn"));
}

void GUIDuelistPass::RefreshCharacter() {
  const USER_ITEM_CHARACTER& equipped = global().EquipInfo.character;
  if (!inventory().GetCharacter(equipped.seq, false))
    return MLog::LogCritical("SetCharacter Failed. seq: " + std::to_string(equipped.seq));
  const int32_t id = ownShownCharacter();
  if (!character_ || character_->_charID != id)
    character_ = GUICharacterLargePrefab::Create(id, characterPivot_->object(), characterPivot_->depth());
  if (!character_) return;
  character_->PlayAnimation();
  character_->SetFace(GUICharacterLargePrefab::FACE_TYPE::NORMAL);
}

// Members get more points for a match.
void GUIDuelistPass::RefreshMembershipToolTip() {
  const USER_MEMBERSHIP_INFO& membership = global().UserMembershipInfo;
  const MEMBERSHIP_BENEFITS* benefit = membership.GetBenefits(Define::MEMBERSHIP_BENEFITS_TYPE::GAMBLER);
  balloon_->setActive(benefit != nullptr);
  if (!benefit) return;
  tipText_->setText(text::of("membership_add_duelist_pts", benefit->classValue));
  if (const MEMBERSHIP_INFO* row = tables().GetMembershipInfo(membership.classType))
    util::showClassIcon(*classIcon_, *row);
}

// Scrolls to the first reward that was not taken yet, on the track that is furthest behind.
void GUIDuelistPass::Recenter() {
  if (levels_.empty()) return;
  int32_t behind = own().level;
  for (int32_t pass = 0; pass < tracks; ++pass)
    if (HasPass(own(), pass)) behind = std::min(behind, GetRewardLevel(own(), pass));
  levels_.scrollTo(size_t(std::clamp<int32_t>(behind, 0, int32_t(levels_.size()) - 1)));
}

// --- rewards

// One request for each level: the server gives the next one of that track.
void GUIDuelistPass::SaveSendPacket(int32_t pass, int32_t selectedLevel) {
  const bool isIdle = wanted_.empty();
  for (int32_t level = GetRewardLevel(own(), pass) + 1; level <= selectedLevel; ++level)
    if (!std::ranges::count(wanted_, Wanted{pass, level})) wanted_.push_back({pass, level});
  if (isIdle && !wanted_.empty()) start(claimAll(), "claimAll");
}

engine::Routine GUIDuelistPass::claimAll() {
  bool hasCome = false;
  while (!wanted_.empty() && net::isConnected()) {
    const int32_t pass = wanted_.front().pass;
    const auto came = co_await reply<P_GC_REWARD_DUELIST>(net::send(P_CG_REWARD_DUELIST{.id = pass}));
    if (!came) {
      std::erase_if(wanted_, [pass](const Wanted& one) { return one.pass == pass; });
      continue;
    }
    hasCome = true;
    wanted_.erase(wanted_.begin());
    const int32_t level = GetRewardLevel(own(), came->id);
    const auto place = levels_.find([=](const PassLevel& one) { return one.row->level == level; });
    if (const auto shown = place ? levels_.row(*place) : nullptr) shown->OnReceive(came->id);
    spotAds().CheckSpotAds(SpotAdsCtrl::GET_DUELIST_PASS, 1);
  }
  wanted_.clear();
  markRewards();
  if (hasCome) AdsManager::tellMailedReward();
}

void GUIDuelistPass::OnClick_AllReceive() {
  if (!CanReceiveRewardAll(own()))
    return PopupManager::ShowToastID("siege_daily_reward_not_exists_reward_info");
  for (int32_t pass = 0; pass < tracks; ++pass)
    if (HasPass(own(), pass)) SaveSendPacket(pass, own().level);
}

// --- levels for money

void GUIDuelistPass::OnClick_LevelUp() {
  if (IsMaxLevel(own())) return PopupManager::ShowToastID("s1972");
  const DUELIST_PASS_INFO* terms = termsOf(own());
  const int64_t price = GetLevelUpPrice(own());
  if (!terms || price < 0)
    return MLog::LogError("No level of the pass can be bought with the pass " + std::to_string(own().id));
  open({.popupType = PopupType::SKILL_POPUP_TRANSCEND_BUY,
        .arg = PassLevelArg{text::of("pass_level_up_popup_desc", own().level, own().level + 1), "s1331",
                            terms->buyPointType, terms->buyPointID, price}});
}

engine::Routine GUIDuelistPass::UpdateLevelUp() {
  constexpr float duration = 1;
  co_await engine::seconds(0.5);
  const InputHold hold;
  const float from = progress_->value();
  for (float part = 0; part < 1; co_await engine::nextFrame()) {
    part = std::min(1.f, part + engine::World::current().time.frame / duration);
    progress_->setValue(from + part * (1 - from));
  }
  util::DelayDeactiveByEffectAlive(*effect_);
  Refresh();
}

// What the store has delivered may be a pass.
engine::Routine GUIDuelistPass::bought() {
  const InputHold hold;
  co_await reply<P_GC_REFRESH_DUELIST_INFO>(NetworkProcess::Send_CG_REFRESH_DUELIST_INFO());
}

// --- the scene

struct DuelistPassSceneMessage : SceneMessageEx {
  void Initialize() override {
    SceneMessageEx::Initialize();
    if (DirectMoveManager& moves = DirectMoveManager::Instance(); moves.HasWork()) moves.DoWork();
  }
};
const Scene<DuelistPassSceneMessage> scene{
    SCENE::SCENE_DUELIST_PASS, "GUIDuelistPass", "Prefab/DUELIST_PASS_UI_ROOT", {.tutorials = true}};

}  // namespace

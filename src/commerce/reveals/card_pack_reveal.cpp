// A pack is torn open and deals its cards face down; the player turns them.
#include "app/game_global.h"
#include "app/holdings.h"
#include "app/player_status.h"
#include "commerce/offers/smart_popup_store.h"
#include "commerce/reveals/reveal_args.h"
#include "commerce/reveals/reveal_parts.h"
#include "commerce/shared/draw_state.h"
#include "core/sound_manager.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_mall.h"
#include "items/cards/large_card.h"
#include "ui/bundle_notice.h"
#include "ui/kit.h"

namespace {

using items::Part;

constexpr size_t slots = 5;
// How one card is laid out, how two are, and so on: the slot of the first card, and the clip that deals them.
constexpr struct {
  size_t firstSlot;
  const char* clip;
} deals[slots] = {{2, "skillcard_gacha_card_one"},
                  {1, "skillcard_gacha_card_two"},
                  {1, "skillcard_gacha_card_three"},
                  {0, "skillcard_gacha_card_four"},
                  {0, "skillcard_gacha_card_five"}};

class POPUP_skillcard_gacha_result : public PopupWith<CardDrawResultArg> {
 public:
  void OnInitialized() override;

 private:
  engine::Routine deal();
  void dressPack();
  void showBonusTime();
  void tapCard(size_t card);
  engine::Routine turn(size_t card);
  void placeConfirm() const;
  void turnAll();
  void allTurned();
  void OnButton_btn_confirm();
  void OnButton_btn_onemore();
  size_t slotOf(size_t card) const { return deals[hand_.size() - 1].firstSlot + card; }
  bool isAllTurned() const { return std::ranges::count(overturnCard_, false) == 0; }

  BoundList<engine::Object> pivotAnis_{this, "art_cam_3/Anchor/card/pivot_{1..5}/card_ani"},
      backs_{this, "art_cam_3/Anchor/card/pivot_{1..5}/card_ani/anim/img_skillcard_back"},
      faces_{this, "art_cam_3/Anchor/card/pivot_{1..5}/card_ani/anim/SKILLCARD_GACHA_LIST"};
  Part confirm_{this, "art_cam_3/Anchor_Bottom/btn/btn_confirm"},
      allView_{this, "art_cam_3/Anchor_Bottom/btn/btn_all_view"},
      bonus_{this, "art_cam_3/Anchor_Bottom/event/btn_bonus"},
      balloon_{this, "art_cam_3/Anchor_Bottom/event/event_balloon"};
  reveals::PricedButton oneMore_{this, "art_cam_3/Anchor_Bottom/btn/btn_one_more"};
  Part goOneMoreDesc_{this, "art_cam_3/Anchor_Bottom/btn/btn_one_more/event"},
      plainEvent_{this, "art_cam_3/Anchor_Bottom/btn/btn_one_more/event/event_1"},
      runningEvent_{this, "art_cam_3/Anchor_Bottom/btn/btn_one_more/event/event_continue"};
  Bound<widget::Label> inARow_{this, "art_cam_3/Anchor_Bottom/btn/btn_one_more/event/event_continue/Label"};
  Countdown bonusTime_{this, "art_cam_3/Anchor_Bottom/btn/btn_one_more/event/event_continue/time"};
  Part pack_{this, "art_cam_2"}, morePacks_{this, "art_cam_2/skillcard_five_box1"},
      blue_{this, "art_cam_4/skillcard_box_blue_eff"}, gold_{this, "art_cam_4/skillcard_box_gold_eff"},
      purple_{this, "art_cam_4/skillcard_box_purple_eff"}, skipArea_{this, "skip_area"},
      background_{this, "background"}, hint_{this, "art_cam_3/hint"}, skip_{this, "btn_skip"};

  // The cards on the table; those of the next packs stay in the argument.
  std::vector<std::shared_ptr<SkillCard>> hand_;
  std::vector<bool> overturnCard_;
  bool isDealt_ = false;
};
const Popup<POPUP_skillcard_gacha_result> registered{"POPUP_skillcard_gacha_result"};
using Pack = POPUP_skillcard_gacha_result;

// The light on a card's back, which tells its stars before it is turned.
engine::Ref<engine::Object> hintOn(const engine::Object& slot, const SkillCard& card) {
  return slot.find("eff_skillcard_gacha_" + std::to_string(reveals::starsOf(card)) + "sung");
}

void Pack::OnInitialized() {
  POPUP_Base::OnInitialized();
  std::erase(arg()._LstSkillCard, nullptr);
  if (arg()._LstSkillCard.empty()) return Close();
  InitBack([this] {
    if (isAllTurned())
      OnButton_btn_confirm();
    else
      turnAll();
  });
  items::onTap(*confirm_, *this, [this] { OnButton_btn_confirm(); });
  items::onTap(*allView_, *this, [this] { turnAll(); });
  items::onTap(*oneMore_.button, *this, [this] { OnButton_btn_onemore(); });
  items::onTap(*background_, *this, [this] {
    if (hand_.size() == 1) tapCard(0);  // there is nothing else to tap
  });
  items::onTap(*bonus_, *this, [this] { balloon_->setActive(!balloon_->active()); });
  showBonusTime();
  holdBundleNotice();
  start(deal());
}

void Pack::showBonusTime() {
  const bool isCounted = draws::IsCounting(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD_TICKET, arg()._productID);
  bonus_->setActive(isCounted);
  goOneMoreDesc_->setActive(isCounted);
  const int64_t end = holdings().userBuyTicketInfo.buylimittime_skill;
  const auto showRunning = [this](bool runs) {
    runningEvent_->setActive(runs);
    plainEvent_->setActive(!runs);
  };
  showRunning(isCounted && arg()._gachaInfo && end > now());
  if (!runningEvent_->active()) return;
  inARow_->setText(text::of("CHARACTER_GACHA_CONTINUOUS",
                            reveals::buyCountOf(GACHA_MALL_INDEX_SKILLCARD, arg()._productID)));
  bonusTime_.until(end, Countdown::clock, [showRunning] { showRunning(false); });
}

void Pack::dressPack() {
  const int32_t grade = arg().Grade;
  blue_->setActive(grade == 0);
  gold_->setActive(grade == 1);
  purple_->setActive(grade != 0 && grade != 1);
  morePacks_->setActive(hand_.size() > 1);
  const std::string& look = arg()._GachaDisplayResource;
  for (const auto& wrapper : pack_->allInChildren<widget::Texture>(true))
    wrapper->setPath("Effect/Material/" + (look.empty() ? "skillcard_pack_normal" : look));
}

engine::Routine Pack::deal() {
  auto& left = arg()._LstSkillCard;
  const auto last = left.begin() + std::min<ptrdiff_t>(slots, std::ssize(left));
  hand_.assign(left.begin(), last);
  left.erase(left.begin(), last);
  overturnCard_.assign(hand_.size(), false);
  isDealt_ = false;
  items::hide(confirm_, allView_, oneMore_.button, hint_);
  for (const auto& slot : pivotAnis_) slot->setActive(false);
  for (size_t i = 0; i < hand_.size(); ++i) {
    engine::Object& slot = *pivotAnis_[slotOf(i)];
    slot.setActive(true);
    slot.getOrAdd<engine::ClipPlayer>().sample("skillcard_gacha_skillcard_large_list_1star_open", 0);
    for (const char* effect : {"light", "stars", "eff_skillcard_gacha_4sung", "eff_skillcard_gacha_5sung",
                               "eff_skillcard_gacha_6sung"})
      slot.find(effect)->setActive(false);
    reveals::showFace(*faces_[slotOf(i)], hand_[i]);
    items::onTap(*backs_[slotOf(i)], *this, [this, i] { tapCard(i); });
  }
  dressPack();
  {
    const reveals::QuietMusic quiet;
    SoundManager::PlayEffect(hand_.size() == 1  ? "FX_Skillcard_Buy1"
                             : arg().Grade != 0 ? "FX_Skillcard_Buy3"
                                                : "FX_Skillcard_Buy2");
    co_await playSkippable(object(), deals[hand_.size() - 1].clip,
                           arg()._isAniSkipEnable ? skipArea_ : skip_);
  }
  isDealt_ = true;
  allView_->setActive(hand_.size() > 1);
  hint_->setActive(true);
  placeConfirm();
  for (size_t i = 0; i < hand_.size(); ++i) {
    engine::Object& slot = *pivotAnis_[slotOf(i)];
    slot.getOrAdd<engine::ClipPlayer>().play("skillcard_gacha_skillcard_large_list_idle");
    if (const auto hint = hintOn(slot, *hand_[i])) hint->setActive(true);
  }
}

void Pack::tapCard(size_t card) {
  if (!isDealt_ || overturnCard_[card]) return;
  SoundManager::PlayEffect("FX_Skillcard_Get1");
  start(turn(card));
}

engine::Routine Pack::turn(size_t card) {
  engine::Object& slot = *pivotAnis_[slotOf(card)];
  const std::string stars = std::to_string(reveals::starsOf(*hand_[card]));
  if (const auto hint = hintOn(slot, *hand_[card])) hint->setActive(false);
  overturnCard_[card] = true;
  if (isAllTurned()) {
    allTurned();
    placeConfirm();
  }
  co_await slot.getOrAdd<engine::ClipPlayer>().run("skillcard_gacha_skillcard_large_list_" + stars +
                                                   "star_open");
  if (isDealt_) confirm_->setActive(true);
}

void Pack::placeConfirm() const {
  constexpr float besideAnother = 160;
  confirm_->setPosition({allView_->active() || oneMore_.button->active() ? besideAnother : 0, 0, 0});
}

void Pack::turnAll() {
  if (!isDealt_) return;
  SoundManager::PlayEffect("FX_Skillcard_Get2");
  for (size_t i = 0; i < hand_.size(); ++i)
    if (!overturnCard_[i]) start(turn(i));
}

void Pack::allTurned() {
  items::hide(allView_, hint_);
  if (!arg()._LstSkillCard.empty()) return;
  if (const GACHA_MALL_INFO* product = arg()._gachaInfo) {
    reveals::showBonusToasts(GACHA_MALL_INDEX_SKILLCARD, product->productID);
    oneMore_.button->setActive(arg()._OneMore);
    oneMore_.show(product->priceItemType, reveals::nextCardPrice(*product));
  }
  PopupManager::PlayToastLuxury();
}

void Pack::OnButton_btn_confirm() {
  if (!arg()._LstSkillCard.empty()) return void(start(deal()));
  gameState<CardReveals>().confirmed();
  const auto last = hand_.empty() ? nullptr : hand_.back();
  Close();
  releaseBundleNotice();
  if (last && util::IsNewbieStampUser())
    smartPopupStore().OnGetSkillCard(last->UserItemSkill(), !global().isIn(SceneFlow::SCENE::SCENE_SKILL));
}

void Pack::OnButton_btn_onemore() {
  const auto drawAgain = _PopupInfo.isWanted() ? arg().drawAgain : nullptr;
  Close();
  releaseBundleNotice();
  if (drawAgain) drawAgain();
}

}  // namespace

// A city of the season's board: its first enhancement chooses what it does, each further one makes that
// stronger, and the last one lets it take a landmark.
#include "data/records/codec.h"
#include "data/records/define.h"
#include "data/records/rows_map_tuning.h"
#include "data/tables/data_manager.h"
#include "engine/sprite_renderer.h"
#include "items/icons/item_parts.h"
#include "items/owned/inventory.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "match/board_markers.h"
#include "net/messages/map_tuning.h"
#include "text/string_manager.h"
#include "tuning/map/gui_map_tuning.h"
#include "tuning/map/landmark_look.h"
#include "tuning/map/tuning_state.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/while_allowed.h"
#include "widgets/progress_bar.h"

namespace {

using engine::Object;
using engine::Ref;
using ITEM = Define::ITEM_TYPE;
using Ability = BLOCK_ENHANCE_ABILITY_INFO;
using Pictures = std::vector<Ref<engine::SpriteRenderer>>;

// SetInfo loads the rows and a copy of the city's state, SetEnhanceInfo draws them, and
// RefreshEnhanceInfo does both after a change. The buttons only send requests; the new state comes
// back through the reply handler or the change listener set in OnInitialized. Most methods use the
// row pointers without a test, so they may run only after SetInfo has returned true.
class POPUP_maptuning_popup_enhance : public PopupWith<EnhanceArg> {
 public:
  void OnInitialized() override;

 private:
  bool SetInfo();
  void SetBlockInfo();
  void copyBlock(const Object& block, std::string_view name);
  void copyPicture(const engine::SpriteRenderer& picture, const Object& block, Object& copy, int depth);
  // On opening, the right view is simply switched on; later a change between the views is
  // animated.
  void SetEnhanceInfo(bool isOpening);
  void showGauge();
  void showLandmark();
  void showCosts();
  void SetEnhanceAbilityInfo();
  void RefreshEnhanceInfo();
  void choose(size_t index);
  void showChoices();
  void markChoice();
  void browse(int32_t step);
  engine::Routine turnView(bool toChosen);
  engine::Routine OnButton_btn_enhance();
  engine::Routine OnButton_btn_reset();
  // With `tells` the player hears why not.
  bool CanEnhance(bool tells) const;
  bool CanResetEnhance(bool tells) const;
  // A city without a record counts as level 0, which means that its ability is still to be chosen.
  int32_t level() const { return userBlockEnhanceInfo_ ? userBlockEnhanceInfo_->level : 0; }
  bool isFinished() const { return level() >= selectBlockEnhanceLevelExpInfo_->MaxLevel(); }
  static int32_t pieces() { return inventory().GetOtherItemCount(ITEM::ITEM_TYPE_BLOCK_PIECE, 0); }
  const Ability* shownAbility() const;

  template <class T>
  using Part = Bound<T>;
  Part<widget::Label> name_{this, "main/group_blockinfo/block_info/lb_name"},
      level_{this, "main/group_blockinfo/block_info/lb_level"},
      gaugeText_{this, "main/group_blockinfo/enhance_info_gauge/gauge/lb_value"},
      title_{this, "main/group_detail_right/group_detailinfo/Sprite_title_bg/Label_ability_title_lv"},
      desc_{this, "main/group_detail_right/group_detailinfo/Label_ability_desc"},
      resetCost_{this, "main/btn_reset/sprite_btn_violet/group_resource/count"},
      enhanceCost_{this, "main/btn_enhance/sprite_btn_blue/group_resource/count"};
  Part<widget::ProgressBar> gauge_{this, "main/group_blockinfo/enhance_info_gauge/gauge"};
  Part<widget::Sprite> landmark_{this, "main/group_blockinfo/block/landmark"};
  Part<widget::Texture> chosenIcon_{this, "main/group_detail_right/info_stap2"},
      resetIcon_{this, "main/btn_reset/sprite_btn_violet/group_resource/ico_coin"},
      enhanceIcon_{this, "main/btn_enhance/sprite_btn_blue/group_resource/ico_coin"};
  Part<Object> block_{this, "main/group_blockinfo/block"},
      effect_{this, "main/group_blockinfo/block/eff_block_upgrade"},
      gaugeGroup_{this, "main/group_blockinfo/enhance_info_gauge"},
      toLandmarks_{this, "main/group_blockinfo/btn_landmark_on"},
      choices_{this, "main/group_detail_right/info_stap1"},
      chosen_{this, "main/group_detail_right/info_stap2"}, prev_{this, "main/group_detail_right/btn_prev"},
      next_{this, "main/group_detail_right/btn_next"},
      prevOn_{this, "main/group_detail_right/btn_prev/background"},
      nextOn_{this, "main/group_detail_right/btn_next/background"}, reset_{this, "main/btn_reset"},
      enhance_{this, "main/btn_enhance"}, resetOff_{this, "main/btn_reset/off"},
      enhanceOff_{this, "main/btn_enhance/off"};
  // In the order of activeBlockEnhanceAbilityInfos_: slot i offers ability i.
  std::array<Part<Object>, 3> slots_{{{this, "main/group_detail_right/info_stap1/group_enhance_list/left"},
                                      {this, "main/group_detail_right/info_stap1/group_enhance_list/center"},
                                      {this, "main/group_detail_right/info_stap1/group_enhance_list/right"}}};

  // Null until SetInfo has found the rows, and read without a test afterwards.
  const BLOCK_ENHANCE_LEVEL_EXP* selectBlockEnhanceLevelExpInfo_ = nullptr;
  const BLOCK_ENHANCE_RESET_INFO* resetInfo_ = nullptr;
  std::vector<const Ability*> activeBlockEnhanceAbilityInfos_;
  // A copy, since the season's end takes the city's away.
  std::optional<USER_BLOCK_ENHANCE_INFO> userBlockEnhanceInfo_;
  // Meaningful only while userBlockEnhanceInfo_ is set. SetInfo leaves the old pointer here when
  // the city has no record, so go through shownAbility().
  const Ability* userBlockEnhanceAbilityInfo_ = nullptr;
  size_t selectIndex_ = 0;
  // The level whose text is being read, which need not be the city's. It starts at 1, as there is
  // no text for level 0.
  int32_t selectLevel_ = 1;
  bool showsChosen_ = false;  // the ability that the city has, in place of those to choose from
  // True until the player has once agreed to an enhancement in this popup; after that, further
  // ones are sent without a question.
  bool isOpenFirstOpen_ = true;
};
const Popup<POPUP_maptuning_popup_enhance> registered{"POPUP_maptuning_popup_enhance"};
using Enhance = POPUP_maptuning_popup_enhance;

int32_t highestLevel(const Ability& ability) {
  // An ability has one value per level, so five values give levels 1 to 5. An empty list still
  // gives 1, which keeps the range valid for std::clamp in browse().
  return std::max<int32_t>(static_cast<int32_t>(ability.abilityValues->size()), 1);
}

void Enhance::OnInitialized() {
  PopupWith::OnInitialized();
  // Closing is bound, and effect and landmark are hidden, before SetInfo can fail, so that an
  // early return leaves a popup that looks plain and can be left.
  InitBack([this] { Close(); }, "main/btn_close");
  effect_->setActive(false);
  landmark_->object().setActive(false);
  if (!SetInfo()) return;

  items::onTap(*enhance_, *this, [this] { start(OnButton_btn_enhance()); });
  items::onTap(*reset_, *this, [this] { start(OnButton_btn_reset()); });
  items::onTap(*prev_, *this, [this] { browse(-1); });
  items::onTap(*next_, *this, [this] { browse(1); });
  // The index is captured by value, since the loop's variable is gone when the tap comes.
  for (size_t i = 0; i < slots_.size(); ++i) items::onTap(*slots_[i], *this, [this, i] { choose(i); });
  items::onTap(*toLandmarks_, *this, [this] {
    PopupManager::ShowPopupEx({.popupType = PopupType::MAP_TUNING_LANDMARK_INVENTORY,
                               .arg = int32_t{arg()._blockId},
                               .cancelAction = [] {
                                 // This popup is closed by the time the inventory is cancelled. So
                                 // the action captures nothing of it and looks for the season's
                                 // screen, which may be gone as well.
                                 if (const auto screen = GUIMapTuning::current()) screen->showLandmarkMark();
                               }});
    Close();
  });
  on<P_GC_BLOCK_ENHANCE_UPGRADE>(*this, [this](const P_GC_BLOCK_ENHANCE_UPGRADE&) {
    // Switched off first, so that a second upgrade during the effect begins it anew.
    effect_->setActive(false);
    util::DelayDeactiveByEffectAlive(Ref<Object>(effect_), {}, true);
    RefreshEnhanceInfo();  // at once, for the next tap
  });
  // What is watched is the number of pieces together with the bytes of the city's record, so a
  // change in either one leads to a refresh. A city without a record gives no bytes, which makes
  // both the first enhancement and a reset count as changes. After an upgrade this may refresh a
  // second time; as the level is then the same, the browsed level stays.
  listen(engine::changesOf([id = arg()._blockId] {
           const auto* block = tuning::GetBlockEnhanceInfo(id);
           return std::pair(pieces(), block ? data::contentOf(*block) : std::vector<uint8_t>());
         }),
         &Enhance::RefreshEnhanceInfo);

  // A city at level 4 opens on the text for level 4, one at level 0 on that for level 1.
  selectLevel_ = std::max(level(), 1);
  // The block's picture is copied only here. A refresh leaves it alone, or the copies would pile
  // up.
  SetBlockInfo();
  SetEnhanceInfo(true);
}

// --- what it is about

// Without its rows the popup can only be closed.
bool Enhance::SetInfo() {
  // Returns false besides showing the text, so that a failed lookup can be left in one statement.
  const auto missing = [](const std::string& what) {
    PopupManager::ShowToast(what);
    return false;
  };
  const int32_t id = arg()._blockId;
  selectBlockEnhanceLevelExpInfo_ = tables().GetBlockEnhanceLevelExpInfo(id);
  if (!selectBlockEnhanceLevelExpInfo_)
    return missing(text::format("select block {0} exp data not found", id));
  resetInfo_ = tables().GetBlockEnhanceResetInfo(BLOCK_ENHANCE_RESET_INFO::BLOCK);
  if (!resetInfo_) return missing("block reset info not found");
  activeBlockEnhanceAbilityInfos_ = tables().GetCurrentBlockEnhanceAbilityInfos();
  // An empty list is refused here, so index 0 is valid from the start and size() - 1 in
  // RefreshEnhanceInfo can't wrap around.
  if (activeBlockEnhanceAbilityInfos_.empty()) return missing("active block enhance abilitys not found");
  const auto* block = tuning::GetBlockEnhanceInfo(id);
  userBlockEnhanceInfo_ = block ? std::optional(*block) : std::nullopt;
  // A city that was never enhanced has no record. That is no failure: the player is then offered
  // the abilities to choose from.
  if (!block) return true;
  userBlockEnhanceAbilityInfo_ = tables().GetBlockEnhanceAbilityInfo(userBlockEnhanceInfo_->blockAbilityId);
  // With a record but no row for its ability the load fails, so shownAbility() never gives null
  // after a success.
  return userBlockEnhanceAbilityInfo_ ||
         missing(text::format("select block current abilityid {0} info not found",
                              userBlockEnhanceInfo_->blockAbilityId));
}

// A city keeps its ability, also when that is no longer offered to other cities.
const Ability* Enhance::shownAbility() const {
  return userBlockEnhanceInfo_ ? userBlockEnhanceAbilityInfo_ : activeBlockEnhanceAbilityInfos_[selectIndex_];
}

void Enhance::SetBlockInfo() {
  const Ref<Object> source = arg()._goBlock;
  // The block on the board may be gone, or have no link. The popup then works without its name and
  // picture.
  const auto link = source ? source->get<BaseBlockLink>() : nullptr;
  name_->setText(link ? text::of(link->blockName) : "");
  if (link) copyBlock(*source, link->blockName);
}

// The block's visible pictures, from back to front, without its number.
Pictures picturesOf(const Object& block) {
  Pictures pictures = block.allInChildren<engine::SpriteRenderer>();
  std::erase_if(pictures, [](const auto& one) {
    return !one->activeAndEnabled() || !one->sprite() ||
           one->object().name().find("number") != std::string::npos;
  });
  // Falling z: pictures at 1, 3 and 2 come out as 3, 2, 1. The sort is stable, so pictures at the
  // same z keep the order of the hierarchy.
  std::ranges::stable_sort(pictures, std::greater(),
                           [](const auto& one) { return one->object().worldPosition().z; });
  return pictures;
}

void Enhance::copyBlock(const Object& block, std::string_view name) {
  Object& copy = Object::create(name, block_.get());
  copy.setLayer(block_->layer());
  // The copy becomes the first child, ahead of the landmark and the effect that belong to the same
  // block.
  copy.setSiblingIndex(0);
  // Depths count up from the block's own: at 10, three pictures get 11, 12 and 13, which keeps
  // their order from back to front.
  int depth = block_->getOrAdd<widget::Widget>().depth();
  for (const auto& picture : picturesOf(block)) copyPicture(*picture, block, copy, ++depth);
}

void Enhance::copyPicture(const engine::SpriteRenderer& picture, const Object& block, Object& copy,
                          int depth) {
  constexpr float unit = 100;  // of the board, in the popup
  // Positions and sizes are taken relative to the block, so the copy doesn't depend on where the
  // block lies or how large the board is drawn. With the block at x 2 and scale 0.5, a picture at
  // x 3 lands at (3 - 2) / 0.5 * 100 = 200, and one of scale 0.25 gets 0.5. The block's scale must
  // not be 0.
  const engine::Vec3 middle = block.worldPosition(), scale = block.worldScale();
  const engine::Vec3 place = picture.object().worldPosition(), size = picture.object().worldScale();
  Object& part = Object::create(picture.object().name(), &copy);
  part.setLayer(copy.layer());
  part.setPosition({(place.x - middle.x) / scale.x * unit, (place.y - middle.y) / scale.y * unit, 0});
  part.setScale({size.x / scale.x, size.y / scale.y, 1});
  const std::string& path = picture.picture();
  widget::Image* image = nullptr;
  // The path decides which kind of widget can show the picture: one under "Sprite/" is set as a
  // texture's path, any other is given to a sprite by name.
  if (path.starts_with("Sprite/")) {
    auto& texture = part.add<widget::Texture>();
    texture.setPath(path);
    image = &texture;
  } else {
    auto& sprite = part.add<widget::Sprite>();
    sprite.set(path);
    image = &sprite;
  }
  // Only after the picture is set, as the native size comes from it.
  image->useNativeSize();
  image->setColor(picture.color);
  image->setDepth(depth);
}

// --- how it stands

void Enhance::SetEnhanceInfo(bool isOpening) {
  showGauge();
  showLandmark();
  showCosts();
  const int32_t reached = level();
  level_->setText(text::format("Level. {0}", reached));
  // Stores the new view and keeps the old one to compare. Going from level 0 to 1 turns to the
  // chosen ability, 1 to 2 turns nothing, and a reset from 3 to 0 turns back.
  const bool showedChosen = std::exchange(showsChosen_, reached > 0);
  if (isOpening) {
    items::show(choices_, !showsChosen_);
    items::show(chosen_, showsChosen_);
  } else if (showedChosen != showsChosen_)
    restart(turnView(showsChosen_), "turnView");
  if (reached > 0)
    chosenIcon_->setPath(tuning::pictureOf(*userBlockEnhanceAbilityInfo_));
  else
    showChoices();
  SetEnhanceAbilityInfo();
}

void Enhance::showChoices() {
  for (size_t i = 0; i < slots_.size(); ++i) {
    // With two abilities the third slot is hidden. Abilities beyond the third have no slot and
    // can't be chosen here.
    const bool isOffered = i < activeBlockEnhanceAbilityInfos_.size();
    slots_[i]->setActive(isOffered);
    const auto icon = util::GetComponent<widget::Texture>(*slots_[i], "Texture_icon");
    if (isOffered && icon) icon->setPath(tuning::pictureOf(*activeBlockEnhanceAbilityInfos_[i]));
  }
  markChoice();
}

void Enhance::markChoice() {
  for (size_t i = 0; i < slots_.size(); ++i)
    if (const auto frame = util::Find(*slots_[i], "select_frame")) frame->setActive(i == selectIndex_);
}

void Enhance::showGauge() {
  items::show(gaugeGroup_, !isFinished());
  items::show(toLandmarks_, isFinished());
  const int need = selectBlockEnhanceLevelExpInfo_->GetNextExp(level());
  gaugeText_->setText(isFinished() ? "MAX" : text::format("{0} / {1}", pieces(), need));
  // With 30 pieces of 40 the bar stands at 0.75, and 50 of 40 are capped at 1. A need below 1
  // counts as full, which also avoids a division by zero.
  gauge_->setValue(isFinished() || need < 1 ? 1.0F : std::min(1.0F, float(pieces()) / float(need)));
}

void Enhance::showLandmark() {
  // An id of 0 stands for a city without a landmark.
  const bool hasOne = userBlockEnhanceInfo_ && userBlockEnhanceInfo_->landmarkId > 0;
  landmark_->object().setActive(hasOne);
  const auto* row = hasOne ? tables().ItemLandmarks.find(userBlockEnhanceInfo_->landmarkId) : nullptr;
  if (row) tuning::showPicture(*landmark_, *row);
}

void Enhance::showCosts() {
  // A price below 1 means that there is nothing to pay, so the icon goes and "-" takes the place
  // of the number.
  const auto price = selectBlockEnhanceLevelExpInfo_->GetNextPrice(level());
  resetIcon_->setPath(
      StringManager::GetTextureNameFromItemType(resetInfo_->itemType, resetInfo_->itemInfoID));
  resetCost_->setText(text::format("{0}", resetInfo_->itemValue));
  enhanceIcon_->object().setActive(price.value >= 1);
  if (price.value >= 1)
    enhanceIcon_->setPath(StringManager::GetTextureNameFromItemType(price.type, price.id));
  enhanceCost_->setText(price.value < 1 ? "-" : text::format("{0}", price.value));
  // Asked quietly here, since this runs at each refresh. The tap asks again with true, and then
  // the player hears the reason.
  items::show(resetOff_, !CanResetEnhance(false));
  items::show(enhanceOff_, !CanEnhance(false));
}

engine::Routine Enhance::turnView(bool toChosen) {
  const Ref<Object> from = toChosen ? choices_ : chosen_, to = toChosen ? chosen_ : choices_;
  // Both views are set before the first wait, so that a turn begun in the middle of another
  // doesn't leave the two visible together.
  to->setActive(false);
  from->setActive(true);
  co_await util::WaitAnimation(from, "skill_shuffle_out");
  // The old view may go only once its animation has ended.
  from->setActive(false);
  to->setActive(true);
  co_await util::WaitAnimation(to, "skill_shuffle_in");
}

void Enhance::SetEnhanceAbilityInfo() {
  const Ability& ability = *shownAbility();
  // An arrow is lit only when there is a level on that side: at level 1 of 5 just the next one, at
  // level 5 just the previous one.
  items::show(prevOn_, selectLevel_ > 1);
  items::show(nextOn_, selectLevel_ < highestLevel(ability));
  title_->setText(text::of("block_ability_title", selectLevel_, text::of(ability.abilityTitle.view())));
  desc_->setText(text::of(ability.abilityDesc.view(), ability.GetAbilityValue(selectLevel_)));
  // The level that the city has stands out.
  const bool isOwn = userBlockEnhanceInfo_ && level() == selectLevel_;
  title_->setColor(isOwn ? engine::Color{0.99607843F, 0.84705883F, 0.25490198F} : engine::Color{1, 1, 1});
}

void Enhance::RefreshEnhanceInfo() {
  // Taken before SetInfo replaces the copy that level() reads.
  const int32_t before = level();
  if (!SetInfo()) return Close();
  // Only a changed level moves the text to it. When just the pieces changed, the player goes on
  // reading the level that was browsed to.
  if (level() != before) selectLevel_ = std::max(level(), 1);
  // The list of offered abilities may have become shorter: index 2 with two left becomes 1.
  selectIndex_ = std::min(selectIndex_, activeBlockEnhanceAbilityInfos_.size() - 1);
  SetEnhanceInfo(false);
}

void Enhance::choose(size_t index) {
  // Once the city has a level its ability is settled, and a tap that arrives during the turn of
  // the views must not change the selection.
  if (level() > 0 || index >= activeBlockEnhanceAbilityInfos_.size()) return;
  selectIndex_ = index;
  selectLevel_ = 1;
  markChoice();
  SetEnhanceAbilityInfo();
}

void Enhance::browse(int32_t step) {
  // Stops at the ends and doesn't wrap: a step of -1 from level 1 stays at 1.
  selectLevel_ = std::clamp(selectLevel_ + step, 1, highestLevel(*shownAbility()));
  SetEnhanceAbilityInfo();
}

// --- what the player does

bool Enhance::CanEnhance(bool tells) const {
  // Gives false in every case, so each condition below can return it directly; `tells` only
  // decides about the toast.
  const auto refuse = [&](const char* why) {
    if (tells) PopupManager::ShowToastID(why);
    return false;
  };
  const BLOCK_ENHANCE_LEVEL_EXP& row = *selectBlockEnhanceLevelExpInfo_;
  // The highest level is tested first, so a finished city is reported as such and not as one that
  // lacks pieces.
  if (isFinished()) return refuse("block_already_max_level_toast");
  if (pieces() < row.GetNextExp(level())) return refuse("block_lack_block_piece_toast");
  const auto price = row.GetNextPrice(level());
  // Both calls get the same type and amount. The first is for a tap, the second for drawing the
  // button without disturbing the player.
  return tells ? util::CheckWallet(price.type, price.value) : util::CheckWalletCost(price.type, price.value);
}

bool Enhance::CanResetEnhance(bool tells) const {
  if (level() < 1) {
    if (tells) PopupManager::ShowToastID("no_enhanced_block_toast");
    return false;
  }
  return tells ? util::CheckWallet(resetInfo_->itemType, resetInfo_->itemValue)
               : util::CheckWalletCost(resetInfo_->itemType, resetInfo_->itemValue);
}

// The season's end takes away what has been built.
std::function<Refusal()> whileItLasts() {
  // Both times are fixed when the question is put. With an end at 100, a question asked at 90 is
  // refused from 100 on; one asked at 100 or later isn't refused by this rule.
  return [asked = now(), end = tuning::season().endTime] {
    return asked < end && end <= now() ? Refusal::toast("tuning_season_over") : Refusal();
  };
}

engine::Routine Enhance::OnButton_btn_enhance() {
  if (!CanEnhance(true)) co_return;
  // A function and not a finished text, so that pieces and price are those of the city's level at
  // the time it is called.
  const auto question = [this] {
    const BLOCK_ENHANCE_LEVEL_EXP& row = *selectBlockEnhanceLevelExpInfo_;
    const auto price = row.GetNextPrice(level());
    return util::withPrice(text::of("block_enhance_confirim_desc", row.GetNextExp(level())), price.type,
                           price.value);
  };
  // The flag is tested first, so later enhancements skip the question and its season check
  // altogether. CanEnhance is still asked for each of them.
  if (isOpenFirstOpen_ && !co_await askWhileAllowed(whileItLasts(), question)) co_return;
  // Reached only after a yes. A player who declines is asked again at the next tap.
  isOpenFirstOpen_ = false;
  // At level 0 this sends the ability picked in the slots, later the one that the city has.
  // Nothing is changed here; the level rises when the server's state arrives.
  NetworkProcess::Send_CG_BLOCK_ENHANCE_UPGRADE(arg()._blockId, shownAbility()->abilityType);
}

engine::Routine Enhance::OnButton_btn_reset() {
  if (!CanResetEnhance(true)) co_return;
  const auto question = [this] {
    // This local count hides the method pieces(). It depends on the city's level, not on what the
    // player owns.
    const int pieces = selectBlockEnhanceLevelExpInfo_->GetResetPieceCount(level());
    return util::withPrice(text::of("block_reset_confirm_desc", pieces), resetInfo_->itemType,
                           resetInfo_->itemValue);
  };
  // Unlike an enhancement, a reset is asked about each time.
  if (co_await askWhileAllowed(whileItLasts(), question))
    NetworkProcess::Send_CG_BLOCK_ENHANCE_CLEAR(arg()._blockId);
}

}  // namespace

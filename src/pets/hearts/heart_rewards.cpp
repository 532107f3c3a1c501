// What a pet's affection brings: a ladder of rewards, each claimed in its turn.
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "net/messages/pets.h"
#include "pets/shared/pet_manager.h"
#include "pets/shared/pet_requests.h"
#include "rules/pet_rules.h"
#include "session/ads_manager.h"
#include "text/item_count.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "widgets/grid.h"

namespace {

struct SpecialReward {
  std::string sprite;
  const char *name = "", *description = "";
};

// Tells what a special step shows. The result is empty for a normal step, for a pet without a row
// in PetDatas and for an emoji without a row in PetEmojis; Show then falls back to the two plain
// rewards. Every special type but Emoji takes the lobby picture.
std::optional<SpecialReward> specialRewardOf(const PET_HEART_REWARD_DATA& step) {
  const PET_DATA* kind =
      step.specialReward == PetHeartRewardTypes::Normal ? nullptr : tables().PetDatas.find(step.petID);
  if (!kind) return {};
  if (step.specialReward != PetHeartRewardTypes::Emoji)
    return SpecialReward{kind->lobbyPetIcon.str(), "lobbypet_name", "lobbypet_desc"};
  const PET_EMOJI_DATA* emoji = tables().PetEmojis.find(kind->emojiID);
  if (!emoji) return {};
  return SpecialReward{emoji->rewardResource.str(), "guide_pethouse_4", "pet_emoji_desc"};
}

// One step of the ladder. Show fills in what the step brings and SetState how far the pet is with
// it. The popup calls SetState and sets OnClickCallback from its decorate hook.
class ITEM_pet_heart_reward : public ListRow<PET_HEART_REWARD_DATA> {
 public:
  enum class ItemState { None, Enable, Deactive, Completed };

  void Show(const PET_HEART_REWARD_DATA& step) override;
  void SetState(ItemState state);

  std::function<void()> OnClickCallback;

 private:
  struct HeartRewardItem {
    HeartRewardItem(engine::Component* row, const std::string& root)
        : block{row, root},
          icon{row, root + "/Pivot/PI_ALLTYPE"},
          stamp{row, root + "/Pivot/ico_stamp"},
          cover{row, root + "/Pivot/black_bg"},
          amount{row, root + "/Pivot/Count/label"} {}
    void show(const REWARD_ITEM_INFO& reward) const;
    items::Part block, icon, stamp, cover;
    Bound<widget::Label> amount;
  };
  void ShowInfo() const;

  HeartRewardItem first_{this, "table/reward_1"}, second_{this, "table/reward_2"};
  items::Part specialRewardObj_{this, "table/reward_3"},
      special_{this, "table/reward_3/Pivot/special_reward"},
      specialBgObj_{this, "table/reward_3/Pivot/black_bg"},
      specialCompletedObj_{this, "table/reward_3/Pivot/ico_stamp"}, lockBg_{this, "background"},
      enableBg_{this, "enable_bg"}, claim_{this, "btn_reward"}, buttonLockObj_{this, "btn_reward/dim"};
  Bound<widget::Label> step_{this, "icon_love/Label"}, itemDesc_{this, "desc"},
      buttonStateLabel_{this, "btn_reward/label"},
      specialRewardCount_{this, "table/reward_3/Pivot/Count/label"};
  Bound<widget::Texture> specialIcon_{this, "table/reward_3/Pivot/special_reward/item/img"};
  Bound<widget::Table> table_{this, "table"};
  ItemState state_ = ItemState::None;
};
const TemplateClass<ITEM_pet_heart_reward> row{"ITEM_pet_heart_reward", "PET_HEART_REWARD_LIST"};

void ITEM_pet_heart_reward::HeartRewardItem::show(const REWARD_ITEM_INFO& reward) const {
  // An ID of -1 marks an empty slot. Its block is hidden and the rest left as it was.
  const bool isReward = reward.reward_iteminfoID != -1;
  block->setActive(isReward);
  if (!isReward) return;
  auto& picture = ITEM_alltype_icon::at(*icon);
  picture.Initialize(reward);
  picture.OnBtnView();
  amount->setText(strings().GetString("s3096", text::countOf(reward)));
}

void ITEM_pet_heart_reward::Show(const PET_HEART_REWARD_DATA& step) {
  step_->setText(std::to_string(step.missionID));
  itemDesc_->setText(text::of("heart_reward_abilitydesc", step.effect));
  items::onTap(*claim_, *this, [this] {
    // The state is read at the tap and not when the handler is bound, so a row that SetState has
    // since completed or locked sends nothing.
    if (state_ == ItemState::Enable && OnClickCallback) OnClickCallback();
  });
  items::onTap(*special_, *this, [this] { ShowInfo(); });

  const auto special = specialRewardOf(step);
  specialRewardObj_->setActive(special.has_value());
  // Here both plain blocks are hidden. In the other branch show switches each of them by its own
  // reward, so a row can change from one sort of step to the other.
  if (special) {
    items::hide(first_.block, second_.block);
    specialIcon_->setPath("Sprite" + special->sprite);
    specialRewardCount_->setText(text::of("s3096", 1));
  } else {
    first_.show(step.rewardItem_1);
    second_.show(step.rewardItem_2);
  }
  table_->reposition();
}

void ITEM_pet_heart_reward::SetState(ItemState state) {
  state_ = state;
  // Completed gets the stamp, the dark cover and a dimmed button. Enable gets none of them.
  // Deactive and None get cover and dim without the stamp.
  const bool isCompleted = state == ItemState::Completed, isEnabled = state == ItemState::Enable;
  for (const HeartRewardItem* item : {&first_, &second_}) {
    item->stamp->setActive(isCompleted);
    item->cover->setActive(!isEnabled);
  }
  specialCompletedObj_->setActive(isCompleted);
  specialBgObj_->setActive(!isEnabled);
  lockBg_->setActive(!isEnabled);
  enableBg_->setActive(isEnabled);
  buttonLockObj_->setActive(!isEnabled);
  buttonStateLabel_->setText(text::of(isCompleted ? "img122" : "s1974"));
}

void ITEM_pet_heart_reward::ShowInfo() const {
  // Looked up anew from the row's item, so the tap tells of the step that the row holds now.
  const auto special = specialRewardOf(item());
  if (special) PopupManager::ShowPopupEx({.popupType = PopupType::PET_REWARD_ITEM_INFO, .arg = *special});
}

// Its argument is the seq of a pet. Each P_GC_PET_HEART_REWARD that arrives rebuilds the whole
// ladder from the pet's record.
class POPUP_pet_heart_reward : public PopupWith<int64_t> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "window/btn_close");
    // Set before UpdateContent fills the list, since the rows get their state and their tap from
    // here.
    rows_.decorate = [this](ITEM_pet_heart_reward& row) {
      row.SetState(stateOf(row.item().missionID));
      // The message names the pet but no step. It's the row's check for Enable that keeps the
      // other steps from sending it.
      row.OnClickCallback = [seq = arg()] { NetworkProcess::Send_CG_PET_HEART_REWARD(seq); };
    };
    // Without a real seq the list stays unfilled and no reply is listened for.
    if (arg() < 1) return;
    UpdateContent();
    on<P_GC_PET_HEART_REWARD>(*this, [this](const P_GC_PET_HEART_REWARD& reply) {
      UpdateContent();
      if (bringsItems(reply.rewardMissionID)) AdsManager::tellMailedReward();
    });
  }

 private:
  const USER_PET_INFO& pet() { return pets().GetPet(arg()); }

  // Special rewards stay with the pet; all others are mails.
  bool bringsItems(int32_t step) {
    // An unknown step finds no row and counts as bringing no items, so no mail is announced.
    const auto* row = data::firstWhere(tables().PetHeartDatas.find(pet().id),
                                       [step](const auto& one) { return one.missionID == step; });
    return row && row->specialReward == PetHeartRewardTypes::Normal;
  }

  void UpdateContent() {
    const auto ladder = tables().PetHeartDatas.find(pet().id);
    rows_.update({ladder.begin(), ladder.end()});
    // A negative step becomes 0, and one past the end is held to the last row: with 10 rows a next
    // of 10 scrolls to 9. The check for an empty list is needed because size() - 1 would wrap
    // around at 0.
    const auto next = static_cast<size_t>(std::max(ExtensionDefine::GetNextHeartRewardStep(pet()), 0));
    if (!rows_.empty()) rows_.scrollTo(std::min(next, rows_.size() - 1));
  }

  // A step waits for the one before it, even when the pet likes the player well enough.
  ITEM_pet_heart_reward::ItemState stateOf(int32_t step) {
    using enum ITEM_pet_heart_reward::ItemState;
    // With 2 steps completed next is 3. Steps 1 and 2 are Completed, 3 is Enable if the heart
    // stands at step 3 or higher, and 4 is Deactive even at heart step 5.
    const int32_t next = ExtensionDefine::GetCompletedHeartRewardStep(pet()) + 1;
    if (step < next) return Completed;
    return step > next || step > ExtensionDefine::HeartExpToStep(pet()) ? Deactive : Enable;
  }

  Rows<ITEM_pet_heart_reward> rows_{this, "Scroll View", "Prefab/GUI/Pet/PET_HEART_REWARD_LIST"};
};
const Popup<POPUP_pet_heart_reward> ladder{"POPUP_pet_heart_reward"};

// Shows the SpecialReward it's handed and searches no table itself; the row has already settled
// the picture and the text keys.
class POPUP_common_popup_pet_reward_item_info : public PopupWith<SpecialReward> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "main/btn_close");
    if (!arg().sprite.empty()) picture_->setPath("Sprite" + arg().sprite);
    name_->setText(text::of(arg().name));
    info_->setText(text::of(arg().description));
  }

 private:
  Bound<widget::Texture> picture_{this, "main/left/common_pivot/ico"};
  Bound<widget::Label> name_{this, "main/left/common_pivot/lb_name"}, info_{this, "main/right/info/lb_info"};
};
const Popup<POPUP_common_popup_pet_reward_item_info> info{"POPUP_common_popup_pet_reward_item_info"};

}  // namespace

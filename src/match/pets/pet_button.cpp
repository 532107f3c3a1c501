#include "match/pets/pet_button.h"

#include "data/records/effect_types.h"
#include "data/records/rows_pet.h"
#include "data/records/user_equip.h"
#include "engine/world.h"
#include "items/icons/item_parts.h"
#include "items/pet_language_text.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/cards/skill_card_hud.h"
#include "match/cards/skill_card_view.h"
#include "match/core/match_requests.h"
#include "match/core/match_rules.h"
#include "match/core/turn_dice.h"
#include "match/hud/empty_click.h"
#include "match/pets/match_pets.h"
#include "match/popups/ingame_popup_manager.h"
#include "rules/pet_rules.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/back_button.h"
#include "ui/template_class.h"
#include "widgets/texture.h"

namespace {
const TemplateClass<UIMessagePet> registered{"UIMessagePet", "INGAME_BTN_PET_LANG"};
const BackKey backKey{BackKeyOrder::messages, [] {
                        const auto panel = engine::World::current().findComponent<UIMessagePet>();
                        return panel && panel->closeByKey();
                      }};
}  // namespace

const ingame_main& UIMessagePet::main() const { return stage_->main(); }

void UIMessagePet::Init(MatchStage& stage, const Player& player) {
  stage_ = stage;
  myPlayer_ = player;
  main().OnIngamePopupClose.listen(*this, [this](int32_t type) {
    if (type == Define::INAGEM_POPUP_CLOSE_TYPE::CLOSE) Cancel();
  });
  main().at<OpenChoicesEnd>(*this, [this](const OpenChoicesEnd&) { Cancel(); });
  SkillCardHud::of(main())->cancelled.listen(*this, [this](const auto&) { Refresh(); });
  emptyObject_ = stage._uiRoot->findDeep("Empty_Click");
  if (emptyObject_) emptyObject_->getOrAdd<Empty_Click>().AddPressDelegate(*this, [this] { EmptyClick(); });

  items::onTap(*button_, *this, [this] { OnButton_btn_lang(); });
  items::onTap(*useButton_, *this, [this] { UsePetSkill(); });
  for (int32_t slot = 0; slot < petLanguageSlots; ++slot)
    items::onTap(*slots_[slot].place, *this, [this, slot] { SelectSlot(slot); });
  if (const auto face = button_->inChildren<widget::Texture>(true))
    face->setPath(StringManager::GetTextureNameFromItemType(Define::ITEM_TYPE::ITEM_TYPE_PET,
                                                            player.EquipInfo().petInfo.id));
  items::hide(alert_, use_);
  UpdateStamina();
  player.wentBankrupt.listen(*this, [this](const Player&) { leave(); });
  if (player.Bankruptcy) leave();
}

void UIMessagePet::leave() {
  Cancel();
  object().setActive(false);
}

void UIMessagePet::UpdateStamina() {
  const int32_t left = petStaminaLeft(*myPlayer_),
                most = ExtensionDefine::MaxStamina(myPlayer_->EquipInfo().petInfo);
  stamina_->setValue(most > 0 ? static_cast<float>(left) / static_cast<float>(most) : 0);
  lblStamina_->setText(std::to_string(left));
  lblStamina_->setColor(left > 0 ? engine::Color{1, 1, 1, 1} : engine::Color{1, 0, 0, 1});
}

bool UIMessagePet::IsUseLang() const {
  return main().notes<MatchPets>().usedLanguage.contains(myPlayer_->PlayerID());
}

void UIMessagePet::OnButton_btn_lang() {
  const auto hand = SkillCardHud::of(main());
  if (ingame_popup_manager::of(main()).IsWaitingDecision() || myPlayer_->Bankruptcy || hand->InUseSkill())
    return;
  if (hand->VisibleSkillCard()) return hand->Empty_Click();
  if (IsUseLang()) return ShowAlert("pet_language_restrict_desc");
  if (petStaminaLeft(*myPlayer_) == 0) return ShowAlert("pet_language_restrict_desc_2");
  if (use_->active())
    EmptyClick();
  else
    Show();
}

void UIMessagePet::ShowAlert(std::string_view alertStringKey) {
  alertText_->setText(text::of(alertStringKey));
  alert_->setActive(true);
  hiding_.end();
  hiding_ = start(util::DelayDeactive(*alert_, 2));
}

// --- the panel

void UIMessagePet::Show() {
  for (int32_t slot = 0; slot < petLanguageSlots; ++slot) {
    const bool isKnown = petLanguageOf(*myPlayer_, slot) != nullptr;
    slots_[slot].lang->setActive(isKnown);
    slots_[slot].empty->setActive(!isKnown);
  }
  SelectSlot(-1);
  alert_->setActive(false);
  use_->setActive(true);
  if (emptyObject_) emptyObject_->setActive(true);
}

// The player's hand uses the same catcher of taps, and still needs it while a card is open.
void UIMessagePet::Cancel() {
  if (!use_->active()) return;
  use_->setActive(false);
  if (emptyObject_ && !SkillCardHud::of(main())->VisibleSkillCard()) emptyObject_->setActive(false);
}

bool UIMessagePet::closeByKey() {
  const bool isOpen = use_->active();
  if (isOpen) EmptyClick();
  return isOpen;
}

void UIMessagePet::EmptyClick() {
  SendOnceInTurn_CG_SHARED_STATUS(*stage_, "CLOSE_PET_LANG");
  if (use_->active() && emptyObject_ && emptyObject_->active() && main().IsOwnerTurn())
    SkillCardHud::of(main())->RollButtonLock(false);
  Cancel();
}

void UIMessagePet::SelectSlot(int32_t slot) {
  const PET_LANG_INFO* language = petLanguageOf(*myPlayer_, slot);
  for (int32_t one = 0; one < petLanguageSlots; ++one) slots_[one].select->setActive(language && one == slot);
  goNone_->setActive(!language);
  goLangInfo_->setActive(language != nullptr);
  if (language) {
    lblTitle_->setText(text::of(language->name.str()));
    lblDesc_->setText(petLanguageText(*language));
  }
  const bool maySpeakNow = isBeforeOwnThrow(main());
  selectSlotIdx_ = language && maySpeakNow ? slot : -1;
  goUseBtnDim_->setActive(slot < 0 || !maySpeakNow);
}

// The panel stays until the server answers, so a second tap must not ask again.
void UIMessagePet::UsePetSkill() {
  if (selectSlotIdx_ < 0 || !isBeforeOwnThrow(main()) || IsUseLang()) return;
  main().notes<MatchPets>().usedLanguage.insert(myPlayer_->PlayerID());
  NetworkProcess::Send_CG_USE_PET_LANG(selectSlotIdx_);
}

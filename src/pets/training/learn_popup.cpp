#include "pets/training/learn_popup.h"

#include "items/icons/item_parts.h"
#include "items/wallet_checks.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"

namespace {

using TrainingState = PetScreenTypes::PetTrainingState;

class POPUP_pet_learn_progress : public PopupWith<PetLearnArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    const bool isNow = arg().ImmediatelyStatus;
    training_->setActive(!isNow && arg().TrainingState == TrainingState::Status);
    lesson_->setActive(!isNow && arg().TrainingState == TrainingState::Skill);
    finish_->setActive(isNow);
    InitBack([this] { Close(); }, isNow               ? "Btn/immediately_learn/btn_close"
                                  : lesson_->active() ? "Btn/skill_book_learn/btn_close"
                                                      : "Btn/stat_learn/btn_close");
    for (const auto& cancel : cancels_) items::onTap(*cancel, *this, [this] { Close(); });
    items::onTap(*startTraining_, *this, [this] { OnConfirm(false); });
    items::onTap(*startLesson_, *this, [this] { OnConfirm(false); });
    items::onTap(*lessonAtOnce_, *this, [this] { OnConfirm(true); });
    items::onTap(*finishNow_, *this, [this] { OnConfirm(true); });
    fill();
  }

 private:
  void fill() {
    const std::string time = strings().TimeToStr(arg().RemainTime, true);
    for (const auto& label : times_) label->setText(time);
    for (const auto& warning : warnings_) warning->setActive(_PopupInfo.use_two_label);
    if (!arg().forgotten.empty()) lessonInfo_->setText(text::of("pet_learn_forgets", arg().forgotten));
    if (!_PopupInfo.message.empty()) question_->setText(text::of(_PopupInfo.message));
    for (const auto& icon : priceIcons_)
      icon->setPath(StringManager::GetTextureNameFromItemType(arg().PriceType, 0));
    for (const auto& price : prices_) price->setText(std::to_string(arg().PriceValue));
    const bool isShort = !util::CheckWalletCost(arg().PriceType, arg().PriceValue);
    immediateLockObj_->setActive(isShort);
    skillImmediateLockObj_->setActive(isShort);
  }

  void OnConfirm(bool useCash) {
    if (useCash && !util::CheckWallet(arg().PriceType, arg().PriceValue)) {
      _PopupInfo.isImmediately = true;  // makes room for the popup that CheckWallet has opened
      return Close();
    }
    if (arg().confirmed && _PopupInfo.isWanted()) arg().confirmed(useCash);
    Close();
  }

  items::Part training_{this, "Btn/stat_learn"}, lesson_{this, "Btn/skill_book_learn"},
      finish_{this, "Btn/immediately_learn"}, startTraining_{this, "Btn/stat_learn/btn_ok"},
      startLesson_{this, "Btn/skill_book_learn/btn_ok"},
      lessonAtOnce_{this, "Btn/skill_book_learn/btn_complete_immediately"},
      finishNow_{this, "Btn/immediately_learn/btn_ok"},
      immediateLockObj_{this, "Btn/immediately_learn/btn_ok/dim"},
      skillImmediateLockObj_{this, "Btn/skill_book_learn/btn_complete_immediately/dim"};
  BoundList<engine::Object> cancels_{this, "Btn/{stat_learn,skill_book_learn,immediately_learn}/btn_cancel"},
      warnings_{this, "Btn/{stat_learn,skill_book_learn}/time_required/warning"};
  BoundList<widget::Label> times_{this, "Btn/{stat_learn,skill_book_learn}/time_required/time/label_1"},
      prices_{this, "Btn/{skill_book_learn/btn_complete_immediately,immediately_learn/btn_ok}/price/label"};
  BoundList<widget::Texture> priceIcons_{
      this, "Btn/{skill_book_learn/btn_complete_immediately,immediately_learn/btn_ok}/price/ico"};
  Bound<widget::Label> question_{this, "Btn/immediately_learn/description"},
      lessonInfo_{this, "Btn/skill_book_learn/description"};
};
const Popup<POPUP_pet_learn_progress> registered{"POPUP_pet_learn_progress"};

struct POPUP_common_popup_pet_training_guide : POPUP_GuideBase {};
const Popup<POPUP_common_popup_pet_training_guide> guide{"POPUP_common_popup_pet_training_guide"};

}  // namespace

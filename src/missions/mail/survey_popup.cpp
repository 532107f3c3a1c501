// A survey, page by page. Its answers are sent together, from the page with the reward.
#include <boost/json.hpp>

#include "app/game_global.h"
#include "app/lobby_requests.h"
#include "app/lobby_state.h"
#include "data/records/web_survey.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/mailbox.h"
#include "rules/alert_marks.h"
#include "ui/kit.h"
#include "widgets/text_input.h"

namespace {

using Contents = SurveyInfo::Survey::Contents;

int32_t ContentsTypeToIndex(std::string_view type) {
  constexpr std::array<std::string_view, Contents::MAX> types{"intro", "one-choice", "multi-choice",
                                                              "subjective", "reward"};
  const auto found = std::ranges::find(types, type);
  return found == types.end() ? -1 : int32_t(found - types.begin());
}

bool isQuestion(int32_t type) { return type >= Contents::ONE_CHOICE && type <= Contents::SUBJECTIVE; }

struct SurveyResponseData {
  int32_t page = -1;  // from 1
  int32_t surveyType = -1;
  std::array<std::string, 5> responseValue{"0", "0", "0", "0", "0"};
};

class POPUP_common_popup_survey : public PopupWith<SurveyInfo::Survey> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    if (contents().empty()) {
      engine::logError("the survey " + std::to_string(arg()._id) + " has no pages");
      return Close();
    }
    InitBack([this] { start(OnButton_btn_close()); }, "root/cover/btn_close");
    goPagePre_->clicked.set([this] { OnButton_btn_pre(); }, this);
    goPageNext_->clicked.set([this] { OnButton_btn_next(); }, this);
    btnOk_->clicked.set(*this, &POPUP_common_popup_survey::OnButton_btn_ok);
    for (size_t slot = 0; slot < oneChoice_.size(); ++slot) {
      oneChoice_[slot]->clicked.set([this, slot] { OnButton_btn_oneChoice(slot); }, this);
      multiChoice_[slot]->clicked.set([this, slot] { OnButton_btn_multiChoice(slot); }, this);
    }
    input_->placeholder = text::of("s2037");
    input_->changed.set([this] { OnChangeSubjectiveInput(); }, this);
    UpdateContents(0);
  }

 private:
  const std::vector<Contents>& contents() { return arg()._listContents; }
  const Contents& current() { return contents()[currentContents_]; }
  int32_t kind() { return ContentsTypeToIndex(current()._type); }

  SurveyResponseData* findResponse() {
    const auto found = std::ranges::find_if(listResponse_, [this](const SurveyResponseData& one) {
      return one.page == currentContents_ + 1 && one.surveyType == kind();
    });
    return found == listResponse_.end() ? nullptr : &*found;
  }
  // A question counts as answered with nothing once its page has been shown.
  SurveyResponseData& responseOrNew() {
    if (SurveyResponseData* known = findResponse()) return *known;
    SurveyResponseData& made = listResponse_.emplace_back(currentContents_ + 1, kind());
    if (kind() == Contents::SUBJECTIVE) made.responseValue[0].clear();
    return made;
  }

  void UpdateContents(int32_t page) {
    currentContents_ = page;
    const int32_t shown = kind();
    for (int32_t i = 0; i < Contents::MAX; ++i) goContentsType_[i]->setActive(i == shown);
    lblQuestion_->object().setActive(isQuestion(shown));
    lblQuestion_->setText(text::format("Q{0}", page));
    if (shown >= 0)
      desc_[shown]->setText(shown == Contents::INTRO ? introduction() : text::of(current()._desc));
    if (shown == Contents::ONE_CHOICE || shown == Contents::MULTI_CHOICE) showChoices();
    if (shown == Contents::SUBJECTIVE) {
      input_->characterLimit = current()._limitBytes;
      input_->setValue(std::string(responseOrNew().responseValue[0]));
    }
    if (shown == Contents::REWARD) {
      ITEM_alltype_icon::at(*rewardIcon_).Initialize(current()._rewardItemInfo);
      lblReward_->setText(std::to_string(current()._rewardItemInfo.reward_iteminfo_value));
    }
    lblPage_->setText(text::format("{0}/{1}", page + 1, contents().size()));
    goPagePre_->object().setActive(page > 0);
    goPageNext_->object().setActive(page + 1 < std::ssize(contents()));
  }

  // Tells how many questions there are, and how many minutes they take.
  std::string introduction() {
    constexpr double minutesEach = 1.5;
    const int64_t questions = std::ranges::count_if(
        contents(), [](const Contents& one) { return isQuestion(ContentsTypeToIndex(one._type)); });
    return text::of(current()._desc, questions, text::format("{0}", double(questions) * minutesEach));
  }

  void showChoices() {
    const bool isOne = kind() == Contents::ONE_CHOICE;
    const auto& options = current()._listSelect;
    const SurveyResponseData& answer = responseOrNew();
    for (size_t slot = 0; slot < oneChoice_.size(); ++slot) {
      (isOne ? oneChoice_ : multiChoice_)[slot]->object().setActive(slot < options.size());
      (isOne ? oneOn_ : multiOn_)[slot]->setActive(answer.responseValue[slot] == "1");
      if (slot < options.size()) (isOne ? oneText_ : multiText_)[slot]->setText(text::of(options[slot]));
    }
  }

  void OnButton_btn_oneChoice(size_t chosen) {
    SurveyResponseData* answer = findResponse();
    if (!answer) return engine::logError("responseData == null");
    answer->responseValue.fill("0");
    answer->responseValue[chosen] = "1";
    showChoices();
  }
  void OnButton_btn_multiChoice(size_t chosen) {
    SurveyResponseData* answer = findResponse();
    if (!answer) return engine::logError("responseData == null");
    std::string& value = answer->responseValue[chosen];
    value = value == "1" ? "0" : "1";
    showChoices();
  }
  void OnChangeSubjectiveInput() {
    if (kind() != Contents::SUBJECTIVE) return;
    SurveyResponseData* answer = findResponse();
    if (!answer) return engine::logError("responseData == null");
    answer->responseValue[0] = input_->value();  // the field takes no more than the limit
  }

  bool CanNext() {
    if (current()._required < 1) return true;
    const SurveyResponseData* answer = findResponse();
    if (!answer) return kind() < Contents::ONE_CHOICE;  // nothing is asked there
    if (kind() == Contents::SUBJECTIVE) return !answer->responseValue[0].empty();
    return std::ranges::count(answer->responseValue, "1") > 0;
  }
  void OnButton_btn_next() {
    if (currentContents_ + 1 >= std::ssize(contents())) return;
    if (!CanNext()) return PopupManager::ShowToastID("u response requred survey");
    UpdateContents(currentContents_ + 1);
  }
  void OnButton_btn_pre() {
    if (currentContents_ > 0) UpdateContents(currentContents_ - 1);
  }

  std::string answers() {
    boost::json::array list;
    for (const SurveyResponseData& one : listResponse_)
      list.push_back({{"page", one.page},
                      {"surveyType", one.surveyType},
                      {"responseValue", boost::json::value_from(one.responseValue)}});
    return boost::json::serialize(boost::json::object{{"id", arg()._id}, {"listResponse", std::move(list)}});
  }

  // A survey whose answers were lost stays in the mailbox. One that the service refuses goes, because it would
  // be refused again.
  engine::Routine OnButton_btn_ok() {
    if (std::exchange(isSending_, true)) co_return;
    const int32_t id = arg()._id;
    const auto sent = co_await WebNetworkMgr::SendSurveyResponse({}, global().OwnerInfo.accountSeq, id,
                                                                 answers(), web::locked);
    isSending_ = false;
    if (!sent.ReceivePacket) co_return;
    if (sent) PopupManager::ShowToastID("thax_for_survey");
    NetworkProcess::Send_CG_USER_MAIL_LIST();
    std::erase_if(lobbyState()._surveyInfo,
                  [id](const SurveyInfo::Survey& survey) { return survey._id == id; });
    marksChanged()();
    mailbox().changed();
    Close();
  }

  engine::Routine OnButton_btn_close() {
    if (co_await confirm(text::of("survey_close_pop_desc"))) Close();
  }

  BoundList<engine::Object> goContentsType_{this, "UI/{intro,one_choice,multi_choice,subjective,reward}"};
  BoundList<widget::Label> desc_{this, "UI/{intro,one_choice,multi_choice,subjective,reward}/desc"};
  BoundList<widget::Button> oneChoice_{this, "UI/one_choice/choice/select_{1..5}"},
      multiChoice_{this, "UI/multi_choice/choice/select_{1..5}"};
  BoundList<widget::Label> oneText_{this, "UI/one_choice/choice/select_{1..5}/desc"},
      multiText_{this, "UI/multi_choice/choice/select_{1..5}/desc"};
  BoundList<engine::Object> oneOn_{this, "UI/one_choice/choice/select_{1..5}/combo/on"},
      multiOn_{this, "UI/multi_choice/choice/select_{1..5}/check/on"};
  Bound<widget::TextInput> input_{this, "UI/subjective/insert_field/Input"};
  Bound<widget::Button> goPagePre_{this, "UI/page/btn_pre"}, goPageNext_{this, "UI/page/btn_next"},
      btnOk_{this, "UI/reward/btn_ok"};
  Bound<widget::Label> lblPage_{this, "UI/page/label"}, lblQuestion_{this, "UI/question_num"},
      lblReward_{this, "UI/reward/count/label"};
  items::Part rewardIcon_{this, "UI/reward/item/PI_Icon"};

  int32_t currentContents_ = 0;
  std::vector<SurveyResponseData> listResponse_;
  bool isSending_ = false;
};
const Popup<POPUP_common_popup_survey> registered{"POPUP_common_popup_survey"};

}  // namespace

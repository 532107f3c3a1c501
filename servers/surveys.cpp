// The sample account is offered a survey until it has answered it. The reward comes by mail.
#include "core/dates.h"
#include "data/records/define.h"
#include "servers/mailbox.h"
#include "servers/servers.h"

namespace servers {
namespace {

constexpr int32_t surveyId = 1;
constexpr int64_t reward = 100;

struct Survey {
  bool isAnswered = false;
};

boost::json::object page(const char* type, const char* text, int required = 0,
                         boost::json::array select = {}) {
  return {{"type", type},
          {"required", required},
          {"desc", text},
          {"select", std::move(select)},
          {"limitBytes", 100}};
}

const WebAnswer offer("/friend/GetSurvey", [](const WebRequest& request) {
  Player& player = request.player("userKey");
  if (player.kind != AccountKind::sample || player.state<Survey>().isAnswered) return success();
  boost::json::object last = page("reward", "survey_sample_reward");
  last["rewardType"] = int32_t(Define::ITEM_TYPE::ITEM_TYPE_CASH);
  last["rewardId"] = 0;
  last["rewardValue"] = reward;
  const int64_t today = player.servers.clock.today();
  const boost::json::object survey{
      {"id", surveyId},
      {"mailTitle", "mail_from_team"},
      {"mailDesc", "survey_sample"},
      {"startTime", data::dateText(today - day)},
      {"endTime", data::dateText(today + 2 * week)},
      {"contents",
       boost::json::array{page("intro", "survey_sample_intro"),
                          page("one-choice", "survey_sample_board", 1,
                               {"survey_sample_board_1", "survey_sample_board_2", "survey_sample_board_3"}),
                          page("multi-choice", "survey_sample_likes", 1,
                               {"survey_sample_likes_1", "survey_sample_likes_2", "survey_sample_likes_3",
                                "survey_sample_likes_4"}),
                          page("subjective", "survey_sample_wish"), std::move(last)}}};
  return success(
      {{"surveyList", boost::json::array{boost::json::object{{"surveys", boost::json::array{survey}}}}}});
});

const WebAnswer take("/friend/SurveyResponse", [](const WebRequest& request) {
  Player& player = request.player("userKey");
  if (request.number("id") != surveyId || std::exchange(player.state<Survey>().isAnswered, true))
    return failure(1);
  mail(player, {Define::ITEM_TYPE::ITEM_TYPE_CASH, 0, reward, {}, {}});
  return success();
});

}  // namespace
}  // namespace servers

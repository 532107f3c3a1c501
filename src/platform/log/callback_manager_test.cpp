/*
 * Sends good and bad answers through the bridge and checks that a callback runs just once.
 */
#include "platform/log/callback_manager.h"

#include "platform/bridge.h"
#include "testing/playing.h"

namespace {

using namespace Brevant::CommonLog;

struct LogAnswers : Playing {
  LogAnswers() { logsIn = false; }
};

TEST_F(LogAnswers, ReachTheirCallbackOnce) {
  std::vector<int32_t> statuses;
  CallbackManager::Instance().addDelegate(
      [&](const BaseResult& answer) { statuses.push_back(answer.Status); });
  // Broken JSON, a null id, the answer to the first id "1", then that id again: only the third
  // gets through.
  for (const char* answer :
       {"{", R"({"callback_id":null})", R"({"callback_id":"1","status":3})", R"({"callback_id":"1"})"})
    bridge::sendMessage(CallbackManager::PLUGIN_NAME, answer);
  frame();
  EXPECT_THAT(statuses, testing::ElementsAre(3));
}

}  // namespace

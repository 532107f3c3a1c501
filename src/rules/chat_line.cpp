#include "rules/chat_line.h"

#include "core/unicode.h"
#include "data/records/names.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "text/string_manager.h"

std::string MakeChatString(std::string_view text, std::string_view nickname, int32_t vipGrade, int32_t sex) {
  std::string color(UIDefine::DefaultChatColor);
  const auto& rows = tables()._vipInfoList;
  if (vipGrade >= 1 && vipGrade <= std::ssize(rows) && sex >= 0 && sex <= 2) {
    const VIP_INFO& row = rows[vipGrade - 1];
    const auto own = std::array{row.vip_chatcolor_female, row.vip_chatcolor_male, row.vip_chatcolor}[sex];
    if (!own.empty()) color = own.str();
  }
  // Without a name, the line would look like one of the game's.
  const std::string name = hasVisibleLetter(nickname) ? data::plainText(nickname) : "?";
  return strings().GetSpecialString("CHAT_FORMAT", color, name, data::plainText(text));
}

std::string gamesLine(std::string_view line) { return "[FFC93C]\uE000[-] " + std::string(line); }

// Markup goes first, or it could hide a banned word from the filter.
std::string cleanedChat(std::string_view written, size_t longest) {
  return strings().FilterChatting(data::plainText(written, longest));
}

int64_t SendLimit::secondsToWait() {
  while (!sent_.empty() && sent_.front() + UIDefine::ChatLimitTime <= engine::realTime()) sent_.pop_front();
  if (std::ssize(sent_) < UIDefine::ChatLimitCountMax) return 0;
  return static_cast<int64_t>(std::ceil(sent_.front() + UIDefine::ChatLimitTime - engine::realTime()));
}

void SendLimit::spend() { sent_.push_back(engine::realTime()); }

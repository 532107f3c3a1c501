#include "rules/chat_line.h"

#include "core/plain_text.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "text/string_manager.h"
#include "widgets/label.h"

std::string plainText(std::string_view written, size_t longest) {
  std::string text = data::repairedUtf8(data::firstBytes(written, longest));
  for (char& byte : text)
    if (static_cast<uint8_t>(byte) < ' ' || byte == 0x7F) byte = ' ';
  // Taking one code out may put another one together.
  for (size_t before = text.size() + 1; text.size() < before;) {
    before = text.size();
    text = widget::stripMarkup(text);
  }
  return text;
}

std::string MakeChatString(std::string_view text, std::string_view nickname, int32_t vipGrade, int32_t sex) {
  std::string color(UIDefine::DefaultChatColor);
  const auto& rows = DataManager::get()._vipInfoList;
  if (vipGrade >= 1 && vipGrade <= std::ssize(rows) && sex >= 0 && sex <= 2) {
    const VIP_INFO& row = rows[vipGrade - 1];
    const auto own = std::array{row.vip_chatcolor_female, row.vip_chatcolor_male, row.vip_chatcolor}[sex];
    if (!own.empty()) color = own.str();
  }
  return StringManager::Instance().GetSpecialString("CHAT_FORMAT", color, plainText(nickname),
                                                    plainText(text));
}

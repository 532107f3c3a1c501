// The mailbox.
#pragma once

#include <string>

#include "data/records/codec.h"

struct USER_MAIL_INFO {
  int64_t seq = 0;
  data::Name nickName;  // the sender
  data::Text<129> message;
  int32_t stringType = 0;  // Define::MAIL_STRING_TYPE
  int64_t sendTime = 0;
  int64_t limitTime = 0;  // -1: never expires
  int32_t iteminfo_ID = 0;
  int32_t itemType = 0;  // Define::ITEM_TYPE
  int64_t itemValue = 0;
  void fields(auto&& f) {
    FIELDS(seq, nickName, message, stringType, sendTime, limitTime, iteminfo_ID, itemType, itemValue);
  }
  // -1 seconds: never expires.
  void SetTime(int64_t time, int32_t expireSeconds) {
    sendTime = time;
    limitTime = expireSeconds == -1 ? -1 : time + expireSeconds;
  }
};

// A badge from a friend. Its message is a small JSON text.
struct USER_MAIL_BADGE_INFO : USER_MAIL_INFO {
  std::string from_nickname;
  int64_t from_account_seq = 0;
  std::string key;  // of the text that follows the friend's name
  explicit USER_MAIL_BADGE_INFO(const USER_MAIL_INFO& mail);
  std::string Desc() const;
};

// A letter, which stays in the mailbox when its gift was taken.
struct USER_MAIL_ETC_INFO : USER_MAIL_INFO {
  bool isReceive = false;  // the gift was taken
  void fields(auto&& f) {
    USER_MAIL_INFO::fields(f);
    FIELDS(isReceive);
  }
};

// Social points from a friend. The client sends the record back to receive them.
struct USER_MAIL_SPOINT_INFO {
  int64_t seq = 0;
  int64_t account_seq_send = 0;
  data::Name nickName;
  int64_t sendTime = 0;
  int64_t limitTime = 0;
  int64_t pointValue = 0;
  void fields(auto&& f) { FIELDS(seq, account_seq_send, nickName, sendTime, limitTime, pointValue); }
};

// The texts of one row of the mailbox.
struct USER_MAIL_DISP_INFO {
  std::string icoPath;
  std::string from;
  std::string title;
  std::string count;
};

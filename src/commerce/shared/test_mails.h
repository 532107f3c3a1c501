// The test player, who counts the mails that came since the test began.
#pragma once

#include "servers/mailbox.h"
#include "testing/playing.h"

struct MailCount : Playing {
  void SetUp() override {
    Playing::SetUp();
    prepare();
    held_ = mails();
  }
  size_t mails() { return player().state<servers::Mailbox>().mails.size() - held_; }

 private:
  virtual void prepare() = 0;

  size_t held_ = 0;
};

// The arguments of the popups that reveal what a draw has brought. Those for characters and equipment are in
// character_popups.h and goods_args.h.
#pragma once

#include <functional>
#include <optional>

#include "engine/event.h"
#include "items/owned/skill_card.h"
#include "net/messages/mail.h"

struct GACHA_MALL_INFO;

// The argument of both reveals of cards: SKILLCARD_GACHA_RESULT opens a pack, SKILLCARD_GACHA_RESULT_UI shows
// the ring.
struct CardDrawResultArg {
  // For a tutorial, a VIP's free draw and the select draw. The ring then opens without the camera's flight.
  static constexpr int32_t noProduct = -1;

  bool _OneMore = false;
  const GACHA_MALL_INFO* _gachaInfo = nullptr;
  std::vector<std::shared_ptr<SkillCard>> _LstSkillCard = {};
  int32_t _productID = noProduct;
  std::vector<int32_t> _lstSkillRareState = {};  // ids of the cards that are super-rare
  std::function<void()> drawAgain = {};          // repeats the draw once the result is closed

  // --- the pack
  std::string _GachaDisplayResource = {};
  int32_t Grade = 0;              // 0 blue, 1 gold, else purple
  bool _isAniSkipEnable = false;  // a tap anywhere skips the animation, not only the button

  // --- the ring
  std::optional<P_GC_RECEIVE_MAIL_SKILLCARD> _packet = {};
  bool _isSelectGacha = false, _isNotShuffle = false;
  bool _isDirectAllView = false;  // goes straight to the result, for a set that was drawn before
};

// Tells that the player has confirmed the cards of a pack.
struct CardReveals {
  engine::Event<> confirmed;
};

// RANDOM_BOX
struct RandomBoxArg {
  P_GC_RECEIVE_MAIL_RANDOMBOX _packet = {};
  USER_MAIL_INFO _userMailInfo = {};  // the mail that contains the box
};

// What the reveals are told. Those of characters and of equipment stand with their screens
// (character_popups.h, goods_args.h).
#pragma once

#include <functional>
#include <optional>

#include "engine/event.h"
#include "items/owned/skill_card.h"
#include "net/messages/mail.h"

struct GACHA_MALL_INFO;

// SKILLCARD_GACHA_RESULT, the pack, and SKILLCARD_GACHA_RESULT_UI, the ring.
struct CardDrawResultArg {
  static constexpr int32_t noProduct = -1;  // on the ring: the tutorial's way, without the camera's flight

  bool _OneMore = false;
  const GACHA_MALL_INFO* _gachaInfo = nullptr;
  std::vector<std::shared_ptr<SkillCard>> _LstSkillCard = {};
  int32_t _productID = noProduct;
  std::vector<int32_t> _lstSkillRareState = {};  // ids of the cards that are super-rare
  std::function<void()> drawAgain = {};          // of the same product, once the result is closed

  // --- the pack
  std::string _GachaDisplayResource = {};
  int32_t Grade_ = 0;             // 0 blue, 1 gold, else purple
  bool _isAniSkipEnable = false;  // by a tap anywhere, and not only by the button

  // --- the ring
  std::optional<P_GC_RECEIVE_MAIL_SKILLCARD> _packet = {};
  bool _isSelectGacha = false, _isNotShuffle = false, _isDirectAllView = false;
};

// The player has confirmed the cards of a pack.
struct CardReveals {
  engine::Event<> confirmed;
};

// RANDOM_BOX
struct RandomBoxArg {
  P_GC_RECEIVE_MAIL_RANDOMBOX _packet = {};
  USER_MAIL_INFO _userMailInfo = {};  // the box's own mail
};

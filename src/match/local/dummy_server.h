// The rules server on this device: stands in for the game server in a match without a connection, between two
// who share the device or in the tutorial. It plays by the rules of the board and hands what they tell to the
// match controller. Who does not roll within the map's time has it done for them; offers wait.
#pragma once

#include "app/game_user.h"
#include "match/core/match_server.h"
#include "match/local/local_match.h"
#include "match/local/match_lesson.h"
#include "rules/board/board_rules.h"

class dummy_server : public MatchServer, public BoardRules {
 public:
  // Everybody's reserve in a match on this device, and the money that lies on the table besides. In a tutorial
  // the player's money begins in the reserve, too, and is seen to come from there.
  static constexpr int64_t broughtVey = 250'000'000, startMoney = 10'000'000;

  // For trying out how money flies from one player's panel to another's: the key M shows it.
  int32_t fromSlotIndex = 0, toSlotIndex = 2;
  int64_t fromMoney_start = 10'000'000, fromMoney_end = 7'000'000;
  int64_t toMoney_start = 10'000'000, toMoney_end = 13'000'000;

  void InitTestEnv();  // the room of the match, and who sits in it: nextLocalMatch()
  void InitTutorialEnv();
  // Loads the board, seats the players, and gives the first turn; in the tutorial the lesson does that.
  void SetInGame(ingame_main& main);
  void DiceProcess();  // the roll button of whoever has the turn

  bool takeMatch() override;
  void seatPlayers(ingame_main& main) override { SetInGame(main); }
  void begin(ingame_main& main) override;
  void send(const PACKET_BASE& request) override;
  void crossBlockRead(bool enable) override { CrossBlockProcess(enable); }
  void noteClick(Click click) override;
  bool playAgain() override;
  bool isOnline() const override { return false; }
  bool isDeviceShared() const override { return !isTutorial_; }
  bool awaitsAnswerTo(int32_t offer) const override;
  std::optional<int64_t> flatBettingFee() const override { return 10'000'000; }
  int64_t bettingFee(const Block&, int32_t) const override { return *flatBettingFee(); }

  // --- for a lesson, which says what happens
  using BoardRules::MoveForward, BoardRules::say, BoardRules::takeTurn, BoardRules::blockAt,
      BoardRules::waitFor;
  static constexpr int32_t tutorSlot = 0, pupilSlot = 1;

  void update() override;

 private:
  void tell(std::shared_ptr<PACKET_GAME_BASE> message) override;
  int32_t draw(int32_t count) override;
  void arriveAfterWalk(int64_t playerID, Block& block) override;

  bool agreesWithShownBoard() const;
  Seat equip(GameUser& user, int32_t slot) const;
  void answerMiniBattle(int32_t select);
  void answerLesson(const PACKET_BASE& request);
  void rollForIdlePlayer();
  void answerByKey();

  ingame_main* inGame_ = nullptr;
  LocalMatch match_;
  bool isTutorial_ = false;
  engine::Ref<MatchLesson> lesson_;
  float idleFor_ = 0;  // seconds in which who has the turn could have rolled
};

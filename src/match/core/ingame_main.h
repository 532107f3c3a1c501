// The match controller: takes the server's messages, plays them one at a time and keeps the board, the
// players and the turn as they say. There is one for each match, on the object "MainMessage" of its scene.
//
// Its state stands in the structs that it is made of. Handlers write to it. Whoever shows it has a const match,
// with const players and blocks: it can be read and listened to, and takes the player's decisions
// (match_input.h).
//
// What is seen of a match is built elsewhere and listens: to `preparing`, `boardLoaded`, `joined`, `showState`
// and `loaded` while it is put up, to the blocks, the players, the messages (match_messages.h) and the moments
// (match_parts.h) while it is played.
#pragma once

#include "engine/component.h"
#include "match/core/match_board.h"
#include "match/core/match_input.h"
#include "match/core/match_messages.h"
#include "match/core/match_parts.h"
#include "match/core/match_players.h"
#include "match/core/match_server.h"
#include "match/core/match_specials.h"
#include "match/core/match_turn.h"

struct BATTLE_RESULT_PLAYER_INFO;
struct P_GC_GAME_END;
struct P_GC_MOVE_TO_BLOCK;
struct SKILL_USE_RESTRICTION;

// A moment: the dice are thrown or the server plays on, so the hand and the maps' buttons drop what is half
// chosen.
struct OpenChoicesEnd {};

class ingame_main : public engine::Component,
                    public MatchBoard,
                    public MatchPlayers,
                    public MatchTurn,
                    public MatchSpecials,
                    public MatchMessages,
                    public MatchParts,
                    public MatchInput {
 public:
  ingame_main() : MatchInput(*this) {}
  static engine::Ref<const ingame_main> of(const engine::Component& view);  // the one beside it
  static engine::Ref<const ingame_main> current();                          // none outside of a match

  // --- the match and where its messages come from
  MatchServer& server() const { return *server_; }
  void useServer(MatchServer& server) { server_ = &server; }
  // In seconds of game time, since this was made; for who watches, since the match that they see began.
  float ElapsedTimeSinceGameStart = 0;

  // Builds the match that the room is about and plays its messages from then on. Only the first call does.
  void LoadGamePlayData();
  bool isRunning() const { return !messageLoop_.done(); }  // its messages are being played
  // Takes all views down and puts new ones up, which show the model as it is. For a handler, too.
  engine::Routine ShowAnew();
  // Forgets the messages that wait and ends what earlier ones began, for a match that the server will tell
  // anew.
  void StopPlaying();

  // The steps in which the views are put up. Each begins when the listeners of the last one are done.
  engine::Event<> preparing;                   // nothing is there yet
  engine::Event<engine::Object&> boardLoaded;  // the board's template, shown; its blocks are made
  engine::Event<const Player&> joined;         // in the order of their seats; not waited for
  engine::Event<> showState;                   // everybody sits: show the model as it is, without animation
  engine::Event<> loaded;                      // the next message follows

  void JoinUser(std::shared_ptr<GameUser> user);

  // Takes a message: acts at once on what cannot wait and queues the rest.
  void Receiver(MessagePtr packet);

  // --- what a routine can wait for
  // The move is a later message, so this is for routines beside the queue. Throws for an unknown block.
  engine::Pending whenPiecePasses(int64_t playerID, int32_t blockId) const;
  engine::Routine whenOwnersSettled() const;  // no change of owner and no bankruptcy is being shown
  engine::Routine whenBankruptcyShown() const;
  // The test holds, or so many seconds of the match have passed.
  engine::Routine whenOrAfter(std::function<bool()> test, float seconds) const;

  // --- what is mine; for who watches, nothing is
  bool IsWatcher() const;                      // only looks on
  bool IsLocalPlayer(int64_t playerID) const;  // decides at this device; each of those who share it
  int32_t LocalPlayerCount() const;
  int64_t ViewerID() const;  // for whom the screen is: of those who share it, who has the turn
  const Player* Viewer() const { return GetPlayer(ViewerID()); }
  bool IsOnMySide(int64_t playerID) const;  // the viewer, or of the viewer's team
  bool IsOwnerTurn() const;
  bool IsFirstGameCycle() const;
  int32_t RoundsLeft() const;  // all of them before the first turn

  // --- what a block costs and what somebody owns
  int64_t GetBlockToll(const Block& block, int32_t grade) const;
  int64_t GetBlockCurrentToll(const Block* block) const;
  int64_t GetBettingFee(const Block& block, int32_t step) const;  // steps from 1
  // What all enhancements and buffs make of the table's toll; 1: nothing.
  double GetBaseTollBlockEnhanceAbilityValue(const Block& block) const;
  // Whether what the player has built into the block changes its toll at present: their own toll only while they
  // own it, that of others only while an opponent does. `kind` is a Define::BLOCK_ENHANCE_ABILITY_TYPE.
  bool isEnhancementAtWork(const Block& block, int64_t playerID, int32_t kind) const;
  // What the player has built into the block, in percent; `kind` is a Define::BLOCK_ENHANCE_ABILITY_TYPE.
  double GetBlockEnhanceAbilityValue(int64_t playerID, int32_t blockId, int32_t kind) const;
  struct OWNED {
    enum Type : int32_t { ALL = -1, CITIES = 1, RESORTS = 2, BOTH = 3 };
  };
  int32_t GetOwnedBlockCount(int64_t playerID, int32_t kind, bool team) const;  // `kind` is an OWNED
  int64_t GetCurMyBattleLoseMoney() const;

  // --- what the players have equipped, and their buffs
  int64_t GetTermTimeLimit(int64_t playerID, int32_t skillID) const;  // of a card; -1: it is not equipped
  int32_t GetLandMarkItemIdFromBlockEnhanceInfo(int64_t playerID, int32_t blockId) const;  // -1: none
  // Whether an opponent's equipment in this slot, or its count, is hidden from the player at this device. The
  // equipment itself is hidden only until it has worked.
  bool IsMasteryAbilityGoodsCoverUp(int32_t slot, const Player& player) const;
  bool IsMasteryAbilityGoodsCoverUpCount(int32_t slot, const Player& player) const;
  bool IsMasteryAbilityGoodsProtection(int64_t playerID) const;
  // The value of a character's ability, from 0 to 1000, with all that raises and lowers it in this match.
  int32_t GetCharAbilityValue(int64_t playerID, int32_t abilityType, bool checkAbilityBuff,
                              bool checkResearchNote, bool checkImprint) const;
  static bool IsIgnoreCameraZoomByBuff(int32_t buffType);  // such a buff is shown without a closer look
  void CalcBuffTurnCount(int64_t previousId, int64_t currentId);

  // --- who is where, and who stands with whom
  int32_t GetDestinationBlockID(const Player& player, int32_t step, bool forward, int32_t causeType) const;
  static bool IsStopped(const P_GC_MOVE_TO_BLOCK& move);  // the piece stays where it is
  bool IsGoodBlock(Block::Type type) const;
  bool IsBadBlock(Block::Type type) const;
  // In steps; -1 where that way does not lead there, but 0 where one of the ids is -1, which is no block.
  int32_t GetBlockDist(int32_t startBlockId, int32_t endBlockId, bool isForward) const;
  int64_t GetClosestPlayer(int32_t blockId) const;  // -1: nobody
  struct ESelectUser {
    enum Type : int32_t { All, Team, Enemy };
  };
  // Appends whom a skill of the player at this device can reach on the next blocks; returns how many the list
  // holds then.
  int32_t GetTargetListForwardOrBack(int32_t step, bool isForward, std::vector<int64_t>& candidates,
                                     int32_t eSelectUser,
                                     std::span<const SKILL_USE_RESTRICTION> restrictions = {}) const;
  bool IsNotSelectTeamOrEenemy(int32_t eSelectUser, const Player& p) const;  // whether `p` is left out
  bool IsSameTeam(int64_t player1, int64_t player2) const;
  int32_t GetIngameTeamType(int64_t playerId) const;  // 1 or 2
  int64_t GetMapPlayerGroupId(int64_t accountId) const;

  void created() override;
  void update() override;

  // --- steps of LoadGamePlayData, for who needs no whole match
  void LoadMapRows();  // of the room's map and play type
  void useMapRules(const MAP_LOGIC_INFO& rules);
  void CreateBlocks(const std::vector<BlockPlan>& plan);
  void StartPlaying();  // from now on queued messages are played

 private:
  engine::Routine enter();
  engine::Routine build();
  void leave(const BATTLE_RESULT_PLAYER_INFO& result);
  void end(const P_GC_GAME_END& message);
  void receiveOther(const PACKET_BASE& packet);
  engine::Routine DeferredRun();
  engine::Object& putUpBoard(std::vector<BlockPlan>& plan);
  engine::Routine finishViews();
  void takeViewsDown();
  bool isTeamMatch() const;

  engine::Ref<MatchServer> server_;
  bool isEntered_ = false;
  engine::RoutineHandle messageLoop_;
};

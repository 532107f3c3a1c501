// Plays a script (match_script.h) into a real match, in place of a server, and notes what the client asks
// for. To the match it is a game server.
#pragma once

#include <deque>

#include "match/core/match_server.h"
#include "match/script/match_script.h"

class ingame_main;
struct MAP_LOGIC_INFO;

class ScriptPlayer : public MatchServer {
 public:
  // Sets the room up and enters its match, with the next frames. Throws std::invalid_argument.
  // `me` replaces the one that the script names.
  static ScriptPlayer& begin(std::string_view text, std::string_view me = "");
  // More steps, for after those that are left. Throws std::invalid_argument.
  void append(std::string_view text);

  engine::Ref<ingame_main> match() const { return match_; }
  bool isDone() const;  // every step has been taken, and the match has played all of it

  const std::vector<MessagePtr>& requests() const { return requests_; }
  engine::Event<const PACKET_BASE&> requested;

  std::span<const MessagePtr> requestsSinceEntry() const;
  const std::vector<ScriptLine>& awaited() const { return awaitedLines_; }  // the `await` lines so far
  std::string where() const;                                                // the step that is being taken

  // With an actor the script stops at each cue until that is cleared. Without one, cues are left out.
  bool hasActor = false;
  std::optional<ScriptLine> cue;

  ScriptPlayer();
  ~ScriptPlayer() override;
  void send(const PACKET_BASE& request) override;

  bool hasProfiles() const override { return false; }
  bool hasOpening(const ingame_main& main) const override { return opens_ && MatchServer::hasOpening(main); }

 private:
  bool setUpRoom(ScriptLine line);  // whether the match is to be shown
  void takePlace(ScriptLine& line, int32_t seats);
  void setUpSeat(ScriptLine line);
  void setUpMap(ScriptLine line);
  void setUpBlock(ScriptLine line);
  engine::Routine enter(bool isShown);
  engine::Routine take(ScriptLine step);
  engine::Routine comeBack(ScriptLine step);
  bool isCalm() const;

  engine::Ref<ingame_main> match_;
  std::vector<ScriptLine> blocks_;
  std::unique_ptr<MAP_LOGIC_INFO> map_;  // the table's row with what the script changes
  std::deque<ScriptLine> steps_;         // the first one is being taken
  std::vector<MessagePtr> requests_;
  size_t awaited_ = 0;  // requests before this one satisfy no `await` any more
  size_t atEntry_ = 0;  // how many requests there were when the match was entered
  std::vector<ScriptLine> awaitedLines_;
  std::string me_;
  bool opens_ = false;  // the players are introduced first
  bool isEntered_ = false;
};

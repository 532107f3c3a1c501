// Whole matches in which the server says what the stand-in doesn't know: the rules of the theme maps, and the talents of
// characters, dice, pets, equipment and cards (said.txt). The player answers by touch or lets the time run out, loses the
// line, restarts or leaves; so do opponents. Before each throw the client's match is compared with the server's:
//
//   tools/whole-matches 129
#include "app/game_global.h"
#include "match/aiming/block_pick.h"
#include "match/aiming/select_region.h"
#include "match/aiming/target_picker.h"
#include "match/board/match_stage.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/calm.h"
#include "match/entry/match_making.h"
#include "match/local/test_audit.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/matching.h"
#include "testing/random_player.h"
#include "testing/sign_in.h"
#include "testing/whole_match/speaking_match.h"
#include "widgets/button.h"

namespace {

using servers::HostedMatch;
using Type = Define::PLAY_TYPE;

struct WholeMatch : Playing, testing::WithParamInterface<int32_t> {
  WholeMatch() {
    logsIn = false;
    allowFlaw("");
  }

  engine::Ref<ingame_main> main() { return world().findComponent<ingame_main>(); }
  double now() { return servers().clock.running(); }
  int below(size_t count) { return static_cast<int>(luck_() % count); }

  void begin() {
    signInToTheLobby(*this);
    pass(1);
    const int seats = RandomPlayer::fromEnvironment("PAVLEK_SEATS", 2);
    const int32_t playType = seats == 2   ? Type::PLAY_TYPE_AI_2
                             : seats == 4 ? Type::PLAY_TYPE_FREE_INDIVIDUAL_4
                                          : Type::PLAY_TYPE_AI_4;
    servers().replace([this, playType](servers::Player& from, const P_CG_SINGLE_MATCH&) {
      match_ = SpeakingMatch::open(from, playType, GetParam(), luck_());
      match_->mayWait = [this] { return main() && picksPlayer(); };
    });
    servers().replace([this](servers::Player& from, const P_CG_CONTINUE_INGAME&) { match_->comeBack(from); });
    NetworkProcess::Send_CG_SINGLE_MATCH(PlayKind(playType), 1, -1, GetParam());
    awaitBoard();
  }
  void awaitBoard() {
    waitUntil([this] { return match_ && (match_->IsOver() || (main() && main()->_isLoadEnd)); }, 90);
  }

  auto state() {
    return std::tuple(match_->meetings_, match_->CurrentPlayerID(), match_->waiting(), match_->isMeeting_,
                      match_->question());
  }
  void play() {
    constexpr double longest = 100;  // seconds
    auto before = state();
    double since = now(), nextMishap = now() + 40 + below(60);
    while (!match_->IsOver() && HostedMatch::of(player()) == match_) {
      pass(0.25);
      if (std::exchange(before, state()) != before) since = now();
      const int missed = match_->attendee(player().id).missedDecisions;
      if (missed > std::exchange(missed_, missed)) ++late_;
      if (now() - since > longest) giveUp("The match stands still " + match_->question(), Where::current());
      if (!main() || !main()->_isLoadEnd || main()->_isGameEnd) continue;
      if (now() > nextMishap) {
        mishap();
        nextMishap = now() + 60 + below(120);
        continue;
      }
      if (below(3) == 0) act();
    }
  }
  void leave() {
    const auto isOut = [this] { return scene() != SCENE_GAME && global()._nextScene == 0; };
    waitUntil([&] { return isOut() || sees("btn_lobby") || shows("@match_tap_to_close"); }, 90);
    for (int tries = 0; tries < 8 && !isOut(); ++tries) {
      pass(3);
      back();
    }
    waitUntil(isOut, 30);
  }

 private:
  void mishap() {
    const int what = below(9) / 2;
    ++mishaps_;
    if (what == 4 && match_->GameCycle() < 5) return main()->OnExit(false);
    if (what == 0) return main()->OnAutoPlay(match_->question().empty());
    if (what == 1) {
      for (const auto& seat : match_->seats())
        if (seat.id != player().id && !seat.info._isBankrup && match_->seats().size() > 2) {
          match_->GiveUp(seat.id);
          return match_->goOn();
        }
      return;
    }
    if (what == 4) return;
    if (what == 2)
      for (servers().cut(), waitFor(connectionLost, 30); shows(connectionLost); pass(1)) tap("OK");
    else {
      restart();
      signIn(*this);
    }
    waitUntil([this] { return match_->attendee(player().id).isPresent || match_->IsOver(); }, 90);
    awaitBoard();
  }

  // --- touches
  void touch(const engine::Object& one) {
    const engine::Vec2 place = sight::middleOf(one);
    swipe(place, place, 0.1);
  }
  bool picksPlayer() {
    const auto picker = main()->object().get<TargetPicker>();
    return picker && picker->SkillPickPhase() == TargetPicker::SKILL_PICK_PHASE::CHAR_PICK;
  }
  bool isAiming() {
    const auto hand = SkillCardHud::of(*main());
    const auto region = main()->object().get<SelectRegion>();
    const auto pick = main()->object().get<Block_Pick>();
    return (hand && hand->busy) || (region && region->SelectGCType()) || (pick && pick->isPicking());
  }
  void act() {
    if (main()->IsAutoPlay) return main()->OnAutoPlay(false);
    const auto question = ingame_popup_manager::of(*main()).CurPopupObject();
    const bool isAsked = question && question->IsShow(), aims = isAiming();
    const std::string about = isAsked ? question->object().name() : aims ? "aim" : "";
    if (std::exchange(about_, about) != about) letsPassUntil_ = below(8) == 0 ? now() + 30 : 0;
    if (!about.empty() && now() < letsPassUntil_) return;

    sight::Objects things = sight::reachable();
    std::erase_if(things, [&](const auto& one) {
      static const std::regex others(
          "exit|auto|[Ss]etting|chat|[Ee]moti|quick_start|speed|history|GUIDE|moneyinfo|tolls|bg_turn");
      return std::regex_search(one->path(), others) ||
             (isAsked && one->path().find(question->object().name()) == std::string::npos);
    });
    if (isAsked && !things.empty()) return touch(*things[below(things.size())]);
    if (aims && below(10) != 0) return aim();
    if (match_->waiting() == BoardRules::Waiting::roll && match_->CurrentPlayerID() == player().id &&
        isCalm(*main()) && !match_->isMeeting_ && below(3) == 0 && canTap("btn_roll")) {
      compare();
      return touch(the("btn_roll"));
    }
    if (!things.empty()) touch(*things[below(things.size())]);
  }
  void aim() {
    const auto stage = main()->object().get<MatchStage>();
    if (picksPlayer())
      return touch(*stage->GetHUD(main()->_players[below(main()->_players.size())]->PlayerID()));
    if (const auto region = stage->GetRegion(below(main()->_blocks.size()))) {
      const engine::Vec2 place(
          engine::Camera::ofLayer(region->layer())->worldToScreen(region->worldPosition()));
      swipe(place, place, 0.05);
    }
  }

  // --- client and server
  void compare() {
    Audit audit(*match_, *main());
    audit.compare();
    std::string differs = audit.mistake;
    // On the phantoms' map free blocks keep their buildings, which the host takes for ghosts.
    if (GetParam() == 143 && differs.find("grade is 0 for the server") != differs.npos) differs.clear();
    for (const Block& block : match_->Board()) {
      std::set<int32_t> told, shown;
      for (const BUFF_INFO& buff : block.Buffs()) told.insert(buff.buffType);
      for (const BUFF_INFO& buff : main()->ExpectBlock(block.GetId()).GetBuffControl()._attachedBuffInfoList)
        shown.insert(buff.buffType);
      if (told != shown) differs += " The buffs of block " + std::to_string(block.GetId()) + " differ.";
    }
    for (const auto& player : main()->_players) {
      const auto& told = match_->infoOf(player->PlayerID())._tameInfo;
      const size_t tames = told.size() - std::ranges::count(told, 0, &USER_BUFF_INFO::_buffType);
      if (!player->Bankruptcy && tames != player->TameBuff.GetTameBuffInfos().size())
        differs += " The tames of player " + std::to_string(player->PlayerID()) + " differ.";
    }
    ++comparisons_;
    if (!differs.empty() && differences_.insert(differs).second) ADD_FAILURE() << differs;
  }

 protected:
  void report() {
    std::string line = "map " + std::to_string(GetParam()) + ", " + std::to_string(match_->seats().size()) +
                       " players, " + std::to_string(match_->rounds_ - match_->GameCycle()) + " rounds, " +
                       std::to_string(comparisons_) + " times compared, " + std::to_string(mishaps_) +
                       " mishaps, " + std::to_string(late_) + " answers too late:";
    for (const auto& [name, count] : match_->said) line += ' ' + name + ' ' + std::to_string(count);
    for (const std::string& question : match_->unanswered) line += "; no answer to " + question;
    for (const std::string& one : differences_) line += "; " + one;
    std::cout << line << std::endl;
  }

  std::mt19937 luck_{
      static_cast<uint32_t>(1000 * RandomPlayer::fromEnvironment("PAVLEK_SEED", 1) + GetParam())};
  std::shared_ptr<SpeakingMatch> match_;
  std::string about_;  // the question or choice that is open
  double letsPassUntil_ = 0;
  int comparisons_ = 0, mishaps_ = 0;
  // Decisions for which the server has waited in vain: in a row, and in all. Something kept the player from them.
  int missed_ = 0, late_ = 0;
  std::set<std::string> differences_;
};

TEST_P(WholeMatch, IsPlayedToItsEnd) {
  begin();
  play();
  report();
  leave();
  EXPECT_TRUE(match_->unanswered.empty());
  EXPECT_LT(late_, 3);  // one may be the player's own doing
}

std::set<int32_t> maps() {
  std::set<int32_t> all;
  for (const Saying& saying : Saying::all()) all.insert(saying.maps.begin(), saying.maps.end());
  return all;
}
INSTANTIATE_TEST_SUITE_P(On, WholeMatch, testing::ValuesIn(maps()), testing::PrintToStringParamName());

}  // namespace

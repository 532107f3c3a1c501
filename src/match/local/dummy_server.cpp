/*
 * Runs a whole match without a connection, between the match controller and the board rules.
 * takeMatch() prepares the room and its users, SetInGame() then loads the board and seats them,
 * and begin() starts the lesson if there is one. After that the controller's requests arrive in
 * send() and become calls of the rules, whose messages go back through tell(). isTutorial_ splits
 * nearly every path: in a tutorial the lesson leads, and the rules do not move on by themselves.
 * While inGame_ is null, requests other than leaving are ignored.
 */
#include "match/local/dummy_server.h"

#include "app/content_records.h"
#include "app/game_global.h"
#include "app/story_flow.h"
#include "core/game_state.h"
#include "data/records/first_map.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_character.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/assets.h"
#include "engine/input.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "match/core/story_match.h"
#include "match/core/turn_clock.h"
#include "match/hud/money_control.h"
#include "match/local/local_match.h"
#include "match/pieces/dice_control.h"
#include "match/pieces/roll_button.h"
#include "net/messages/match_board.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_mini_battles.h"
#include "net/messages/match_money.h"
#include "net/messages/match_turn.h"
#include "text/string_manager.h"

namespace {

const engine::ComponentClass<dummy_server> registered{"dummy_server"};

constexpr int64_t madeUpOwner = 1;
constexpr int32_t firstSlot = 1;

void openRoom() {
  global().currentScene = GameGlobal::SCENE::SCENE_GAME;
  ROOM_INFO room;
  room.playType = Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_2;
  room.mapID = firstMap;
  room.nowUserCount = room.maxUserCount = 2;
  room.state = Define::ROOM_STATE::ROOM_STATE_PLAY;
  // The same sum that equip() lays on the table for a seat, so the room and the rules agree on the
  // starting money.
  room.roomGameStart = dummy_server::startMoney;
  global().SetRoomInfo(room);
}

// Without a login an account is made up. After one, the account and the server's address stay as they are.
void InitTestOwner() {
  if (global().account_Seq > 0) return;
  global().ownRecords().OwnerInfo.accountSeq = global().ownRecords().account_Seq = madeUpOwner;
  global().ownRecords().ip.clear();
  global().ownRecords().port = global().ownRecords().gameDBNo = 0;
  // SetInGame() takes -1 as the sign that no game server keeps the account, and lets the match
  // give experience.
  global().ownRecords().connectedGameServerID = -1;
}

}  // namespace

// --- set-up

bool dummy_server::takeMatch() {
  // The tutorial goes first, and a local match that was asked for stays in place meanwhile. With
  // neither, false leaves the match to another server.
  if (global().isIngameTutorial)
    InitTutorialEnv();
  else if (nextLocalMatch())
    InitTestEnv();
  else
    return false;
  return true;
}

// Taking the match out of nextLocalMatch() makes the request good for one time only; match_ keeps
// it for playAgain().
void dummy_server::InitTestEnv() {
  // The next match may be the game server's.
  match_ = std::exchange(nextLocalMatch(), {}).value_or(LocalMatch());
  InitTestOwner();
  openRoom();
  for (int32_t slot = 0; slot < std::ssize(global().Users); ++slot) {
    const std::string& name = match_.names.at(slot);
    USER_INFO& user = *global().Users[slot]->_userInfo;
    // The numbers follow the slots: an owner with account 1 sits in slot 0, and slot 1 gets 2.
    // answerMiniBattle() counts on the opponent being the owner's number plus one.
    user.accountSeq = global().account_Seq + slot;
    user.nickName = name.empty() ? "Test_" + std::to_string(slot + 1) : name;
  }
}

// Here the owner sits in the second slot and the tutor in the first, but the tutor still gets the
// owner's number plus one.
void dummy_server::InitTutorialEnv() {
  isTutorial_ = true;
  openRoom();
  USER_INFO& opponent = *global().Users[tutorSlot]->_userInfo;
  USER_INFO& owner = *global().Users[pupilSlot]->_userInfo;
  owner.accountSeq = global().OwnerInfo.accountSeq;
  owner.nickName = global().OwnerInfo.nickName;
  opponent.accountSeq = owner.accountSeq + 1;
  if (const auto* row = tables().GetItemInfo<ITEM_CHARACTER>(UIDefine::TutorialEnemyCharacterID))
    opponent.nickName = strings().GetString(row->nameIndex.str());
}

void dummy_server::SetInGame(ingame_main& main) {
  const auto file = engine::assets::bytes("Map_Data/world_map", "json").value_or(std::vector<uint8_t>());
  // A file that cannot be read becomes an empty text, so that it takes the same way out as a board
  // that does not load.
  inGame_ = &main;
  // inGame_ has to be set before this test, since agreesWithShownBoard() reads the shown blocks
  // through it. On failure it goes back to null, which keeps send() and update() from touching a
  // match without seats.
  if (!LoadMap(std::string(file.begin(), file.end())) || !agreesWithShownBoard()) {
    inGame_ = nullptr;  // nobody sits down
    return;
  }
  const auto users = global().Users;
  std::vector<Seat> seats;
  for (const auto& user : users) seats.push_back(equip(*user, static_cast<int32_t>(seats.size())));
  // An account that a game server keeps gets its experience from there alone.
  const bool counts = global().connectedGameServerID == -1;
  // The seats come before the loop below, because infoOf() is asked there for the accounts that
  // sit down here.
  sitDown(std::move(seats), {.map = &main.MapLogicInfo(),
                             .firstSlot = firstSlot,
                             .winExp = counts ? main._channelGradeInfo->win_exp : 0,
                             .loseExp = counts ? main._channelGradeInfo->lose_exp : 0});
  for (const auto& user : users) {
    user->_playInfo = infoOf(user->_userInfo->accountSeq);
    main.JoinUser(user);
  }
  if (isTutorial_) {
    const auto made = object().addByName("direction_tutorial");
    // If the object carries no lesson, lesson_ stays null, and begin() and noteClick() do nothing.
    lesson_ = dynamic_cast<MatchLesson*>(made.get());
    if (lesson_) lesson_->Init(main, *this);
    return;
  }
  applyStartItems();
  // Comes last, when the users have joined and the start items are applied, since play goes on
  // from here.
  giveFirstTurn();
}

void dummy_server::begin(ingame_main&) {
  if (lesson_) lesson_->begin();
}

BoardRules::Seat dummy_server::equip(GameUser& user, int32_t slot) const {
  USER_EQUIP_INFO& equip = *user._equipInfo;
  // Clears what the user brought along: a card with the id -1 marks an empty place.
  for (USER_ITEM_SKILL& card : equip.skillList.skillList) card = {.iteminfo_skill_ID = -1};
  const auto wear = [&](int32_t character, int32_t grade, int32_t dice) {
    equip.character.iteminfo_char_ID = character;
    equip.character.grade = grade;
    equip.dice.iteminfo_dice_ID = dice;
  };
  Seat seat{.id = user._userInfo->accountSeq, .vey = broughtVey, .money = startMoney};
  const bool isOwner = global().IsOwner(seat.id);
  if (isTutorial_ && isOwner) {
    wear(isCharacterLent() ? UIDefine::TutorialMeCharacterIDAd : UIDefine::TutorialMeCharacterID,
         UIDefine::TutorialMeCharacterGrade, UIDefine::TutorialMeDiceID);
    // The pupil's table money moves into the reserve: 250,000,000 + 10,000,000 gives 260,000,000,
    // and 0 on the table. The tutor keeps the usual split.
    seat.vey += seat.money;
    seat.money = 0;
  } else if (isTutorial_) {
    wear(UIDefine::TutorialEnemyCharacterID, UIDefine::TutorialEnemyCharacterGrade,
         UIDefine::TutorialEnemyDiceID);
  } else if (isOwner) {
    const USER_EQUIP_INFO& own = global().EquipInfo;
    // An account without equipment may hold 0 or less here; the lower bound of 1 gives it the
    // first character, grade and dice.
    wear(std::max(own.character.iteminfo_char_ID, 1), std::max(own.character.grade, 1),
         std::max(own.dice.iteminfo_dice_ID, 1));
  } else if (slot == 0) {
    wear(1, 2, 1);
  } else {
    wear(5, 2, 3);
  }
  // Read only after wear(), so that the rules roll with the dice that the user is shown to have.
  seat.diceId = equip.dice.iteminfo_dice_ID;
  return seat;
}

// The rules read the board from a file of their own, which has to describe the one that is shown.
bool dummy_server::agreesWithShownBoard() const {
  const bool agrees =
      std::ranges::equal(inGame_->_blocks, Board(), [](const auto& shown, const Block& block) {
        return shown->BlockType() == block.GetBlockType() && shown->Group() == block.GetGroup();
      });
  if (!agrees) engine::logError("The shown board is not the one that the rules know");
  return agrees;
}

bool dummy_server::playAgain() {
  // Hands over the match that InitTestEnv() kept, so names and settings carry over. A tutorial
  // cannot be repeated this way, and false says so.
  if (!isTutorial_) beginLocalMatch(match_);
  return !isTutorial_;
}

// --- the rules' surroundings

void dummy_server::tell(std::shared_ptr<PACKET_GAME_BASE> message) { inGame_->Receiver(std::move(message)); }

// The upper bound is left out: a count of 3 gives 0, 1 or 2.
int32_t dummy_server::draw(int32_t count) { return engine::random::range(0, count); }

// In the tutorial the lesson says what follows.
void dummy_server::arriveAfterWalk(int64_t playerID, Block& block) {
  if (!isTutorial_) BoardRules::arriveAfterWalk(playerID, block);
}

// --- requests

void dummy_server::send(const PACKET_BASE& request) {
  // Handled before inGame_ is looked at, so a match whose board did not load can still be left.
  if (request.type == P_CG_EXIT_PLAY::ID) {
    return global().ChangeScene(gameState<StoryMatch>().hasGoals()
                                    ? storySceneOf(storymodeInfo().selectedMainPhase)
                                    : GameGlobal::SCENE::SCENE_LOBBY);
  }
  if (!inGame_) return;
  switch (request.type) {
    case P_CG_THROW_DICE::ID:
      return DiceProcess();
    case P_CG_FINISH_TURN::ID:
      if (!isTutorial_) NextTurn();
      return;
    case P_CG_USE_SKILLCARD::ID: {
      const auto& use = request.as<P_CG_USE_SKILLCARD>();
      // The lesson hears of the click before the card takes effect.
      noteClick(Click::cardTarget);
      UseSkillCard(use.skillID, use.targetBlockID, use.targetPlayerID);
      const auto dice = engine::World::current().findComponent<dice_control>();
      if (!dice) return;
      if (isTutorial_)
        dice->ButtonEnable(false);  // a lesson's card is played instead of a throw
      else
        dice->ButtonLock(false);
      return;
    }
    case P_CG_REMOVE_SKILLCARD::ID:
      // The card leaves the hand of the player on view, not of whoever a request might name.
      removeCard(*inGame_, inGame_->ExpectPlayer(inGame_->ViewerID()),
                 request.as<P_CG_REMOVE_SKILLCARD>().skillIdx);
      return;
    case P_CG_MINI_BATTLE_SELECT::ID:
      return answerMiniBattle(request.as<P_CG_MINI_BATTLE_SELECT>()._select);
    case P_CG_AUTO_PLAY::ID:  // this server plays for nobody, so the change is made at once
      inGame_->_autoPlayOffCalledTurn = -1;
      inGame_->IsAutoPlay = request.as<P_CG_AUTO_PLAY>()._on;
      return;
    default:
      if (isTutorial_)
        answerLesson(request);
      else
        decide(CurrentPlayerID(), request);
  }
}

// Only the choice is carried out: the lesson has made the offer, and says what comes next.
void dummy_server::answerLesson(const PACKET_BASE& request) {
  if (request.type == P_CG_BUYOUT::ID) {
    const auto& answer = request.as<P_CG_BUYOUT>();
    if (answer._needBuyout) takeOver(answer._blockID);
  } else if (request.type == P_CG_BETTING::ID) {
    const auto& answer = request.as<P_CG_BETTING>();
    placeBet(answer._bettingType, answer._blockID);
    noteClick(Click::bet);
  }
}

void dummy_server::DiceProcess() {
  // In a tutorial the button only reports the click; the throw is left to the lesson.
  if (isTutorial_) return noteClick(Click::roll);
  if (global().isInMatch()) ThrowDice();
}

// The rules know no mini battles. The other player's choice is always the first.
void dummy_server::answerMiniBattle(int32_t select) {
  constexpr int64_t stake = Define::ONE_HUNDRED_MILLION;
  const int64_t owner = global().OwnerInfo.accountSeq;
  P_GC_MINI_BATTLE_RESULT result;
  // The list has four places. The two that nobody fills carry the account -1.
  result.resultList = {{{owner, select, 0}, {owner + 1, 0, stake}, {-1, 0, stake}, {-1, 0, stake}}};
  say(result, owner);
}

void dummy_server::noteClick(Click click) {
  if (lesson_) lesson_->OnClick_EndTrigger(static_cast<int32_t>(click));
}

// Tells whether an offer on the screen is still open in the rules: a buyout shown while they wait
// for a bet gives false. Offers that are not in the table pass, and so do those in a tutorial,
// where the lesson makes them without the rules waiting.
bool dummy_server::awaitsAnswerTo(int32_t offer) const {
  static const std::map<int32_t, Waiting> offers{{P_GC_BUYOUT::ID, Waiting::buyout},
                                                 {P_GC_BETTING::ID, Waiting::betting},
                                                 {P_GC_LOAN::ID, Waiting::loan},
                                                 {P_GC_SELECT_PRISON_BREAK_WAY::ID, Waiting::prison}};
  const auto found = offers.find(offer);
  return isTutorial_ || found == offers.end() || found->second == waiting();
}

// --- time and keys

void dummy_server::update() {
  // Stands before the early return, so that the count also starts anew when the controller is busy
  // as the roll is done.
  if (waiting() != Waiting::roll) idleFor_ = 0;
  if (!inGame_ || isTutorial_ || !inGame_->isIdle()) return;
  rollForIdlePlayer();

  // Keys for trying things out.
  const engine::Input& input = engine::Input::get();
  if (input.pressed(engine::Key::space)) {
    answerByKey();
  } else if (input.pressed('t')) {
    skipTurn();
  } else if (input.pressed('m')) {
    if (const auto money = engine::World::current().findComponent<money_control>())
      money->start(money->PlayMoveMoney(
          {fromSlotIndex, toSlotIndex, fromMoney_start, fromMoney_end, toMoney_start, toMoney_end}));
  }
}

// The roll button has a limit of its own; this one is for the player who left the device alone.
void dummy_server::rollForIdlePlayer() {
  constexpr float grace = 2;
  const auto limit = static_cast<float>(turnSeconds(*inGame_));
  if (waiting() == Waiting::roll) idleFor_ += engine::World::current().time.frame;
  // A limit of 0 means no limit. With 15 seconds the roll is made once more than 17 have passed,
  // and only frames in which the controller is idle count.
  if (limit > 0 && idleFor_ > limit + grace) DiceProcess();
}

// Rolls, and declines whatever is offered.
void dummy_server::answerByKey() {
  // Works for the player whose answer is due, whoever that is, and does nothing while no answer is
  // awaited.
  switch (waiting()) {
    case Waiting::roll:  // a button on the screen takes the key itself, and throws when it is let go
      if (!engine::World::current().findComponent<UIMessageRollBTN>()) DiceProcess();
      return;
    case Waiting::prison:
      return PrisonBreakResultProcess(false);
    case Waiting::loan:
      return LoanResultProcess(false);
    case Waiting::buyout:
      return BuyoutResultProcess(false, AskedAbout());
    case Waiting::betting:
      return BettingResultProcess(0, AskedAbout());
    case Waiting::crossBlock:
      return CrossBlockProcess(false);
    default:
      return;
  }
}

// What the messages about owners, buildings and buffs of blocks change.
#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "net/messages/match_board.h"
#include "net/messages/match_buffs.h"
#include "net/messages/match_money.h"
#include "rules/play_type_helper.h"

using engine::Pending;
using engine::Routine;

namespace {

using Block = ingame_main::Block;

// On most maps all resorts of a player, or of a team, stand at one grade.
bool shareGrade(const ingame_main& main) { return main.MapLogicInfo().useKeepGradeResort != 1; }

Pending giveResort(ingame_main& main, Block& resort, int64_t owner, int32_t grade) {
  const Pending shown = resort.SetOwnerAndGrade(owner, grade, false, -1);
  if (!shareGrade(main)) return shown;
  for (const auto& other : main._blocks)
    if (other.get() != &resort && other->BlockType() == Block::BT_RESORT && !other->IsEmpty() &&
        main.IsSameTeam(other->Owner(), owner))
      other->SetOwnerAndGrade(other->Owner(), grade, false, -1);
  return shown;
}

// After a resort has left the player.
void regradeResorts(ingame_main& main, int64_t owner) {
  if (!shareGrade(main)) return;
  const auto count = static_cast<int32_t>(std::ranges::count_if(main._blocks, [&](const auto& block) {
    return block->BlockType() == Block::BT_RESORT && !block->IsEmpty() &&
           main.IsSameTeam(block->Owner(), owner);
  }));
  for (const auto& block : main._blocks)
    if (block->BlockType() == Block::BT_RESORT && !block->IsEmpty() && main.IsSameTeam(block->Owner(), owner))
      block->SetOwnerAndGrade(block->Owner(), count, false, -1);
}

Pending giveBlock(ingame_main& main, Block& block, int64_t owner, int32_t grade, int32_t causeType) {
  return block.BlockType() == Block::BT_RESORT ? giveResort(main, block, owner, grade)
                                               : block.SetOwnerAndGrade(owner, grade, false, causeType);
}

}  // namespace

Routine Deferred_GC_GET_BLOCK(ingame_main& main, P_GC_GET_BLOCK p) {
  giveBlock(main, main.ExpectBlock(p.blockID), p.playerID, p.grade, -1);
  co_return;
}
const MatchHandler getBlock{Deferred_GC_GET_BLOCK};

namespace {

// Causes of changes that go another way than the rest.
enum OwnerCause : int32_t { luckForAll = 25, shield = 5002, grabbed = 300059 };

Routine changeBlockOwner(ingame_main& main, P_GC_CHANGE_BLOCK_OWNER p) {
  Block& block = main.ExpectBlock(p.blockID);
  const int64_t previous = block.Owner();
  const bool isChanged = p.causeType != shield && (p.newOwnerID == -1 || p.grade >= 1);
  if (isChanged && previous == -1 && p.newOwnerID != -1) block.Reserve(p.newOwnerID, p.grade);
  co_await main.ownerChanges(p);
  if (!isChanged) co_return;
  if (p.newOwnerID == -1 && p.grade < 1) {
    co_await block.ClearOwner();
    block.GetBuffControl().ClearBuffByOwnerChange();
  } else if (p.newOwnerID == -1) {
    co_await block.Abandon();
  } else if (previous == -1) {
    co_await giveBlock(main, block, p.newOwnerID, p.grade, p.causeType);
  } else if (previous != p.newOwnerID) {
    const int32_t built = block.BlockType() == Block::BT_RESORT ? 0 : block.Grade();
    co_await block.ClearOwner();
    co_await giveBlock(main, block, p.newOwnerID, built == 0 ? p.grade : built, -1);
    if (block.BlockType() == Block::BT_RESORT) regradeResorts(main, previous);
    if (p.causeType != grabbed) co_await main.takenOver(previous, p.newOwnerID);
  } else if (p.causeType == luckForAll) {
    const int32_t built = block.Grade();
    co_await block.ClearOwner();
    giveBlock(main, block, p.newOwnerID, built, -1);
  }
}

// Counts what is being shown, so that later changes of owners and grades wait for it.
Routine counted(ingame_main& main, Routine shown) {
  struct Count {
    int32_t& count;
    explicit Count(int32_t& count) : count(count) { ++count; }
    ~Count() { --count; }
  } count(main._curDirectionPlayCount);
  co_await std::move(shown);
}

Routine othersShown(ingame_main& main) {
  co_await engine::until([&main] { return main._curDirectionPlayCount == 0; });
}

}  // namespace

namespace {

// How a change of owner goes together with what else is being shown, by its cause.
enum class Pace { afterOthers, atOnce, holdsMessages, atStartBlock };
Pace paceOf(int32_t causeType) {
  static constexpr int32_t holding[] = {55,  126,  162,  164,  174,   218,    239,    241,
                                        243, 1052, 1060, 1095, 10075, 300059, 1020005};
  static constexpr int32_t atOnce[] = {254, 265, 292, 1274, 1275, 5157, 980098, -1122};
  constexpr int32_t atStartBlock = 4035;
  if (causeType == atStartBlock) return Pace::atStartBlock;
  if (std::ranges::find(holding, causeType) != std::end(holding)) return Pace::holdsMessages;
  return std::ranges::find(atOnce, causeType) != std::end(atOnce) ? Pace::atOnce : Pace::afterOthers;
}

}  // namespace

Routine Deferred_GC_CHANGE_BLOCK_OWNER(ingame_main& main, P_GC_CHANGE_BLOCK_OWNER p) {
  const auto change = [&main, p] {
    return main.start(counted(main, changeBlockOwner(main, p)), "ChangeBlockOwner");
  };
  switch (paceOf(p.causeType)) {
    case Pace::holdsMessages:
      co_await change();
      break;
    case Pace::atOnce:
      change();
      break;
    case Pace::atStartBlock: {
      const int32_t type = main.ExpectPlayer(p.playerID).PlayInfo()._startBlockType;
      if (Block* start = main.GetBlock(static_cast<Block::Type>(type)))
        start->AddBlockAction(p.playerID, change);
      break;
    }
    default:
      co_await othersShown(main);
      change();
  }
}
const MatchHandler changeOwner{Deferred_GC_CHANGE_BLOCK_OWNER};

Routine Deferred_GC_CHANGE_BLOCK_GRADE(ingame_main& main, P_GC_CHANGE_BLOCK_GRADE p) {
  if (p.grade <= 0) {
    engine::logError("wrong grade");
    co_return;
  }
  co_await othersShown(main);
  Block& block = main.ExpectBlock(p.blockID);
  if (block.Grade() < p.grade) {
    co_await block.SetGrade(p.grade, true);
  } else if (block.Grade() > p.grade) {
    const int64_t owner = block.Owner();
    co_await block.ClearOwner();
    block.SetOwnerAndGrade(owner, p.grade, true, p.causeType);
  }
}
const MatchHandler changeGrade{Deferred_GC_CHANGE_BLOCK_GRADE};

Routine Deferred_GC_CHANGE_BLOCK_TYPE(ingame_main& main, P_GC_CHANGE_BLOCK_TYPE p) {
  for (const auto& change : p.blockList)
    if (change.blockID >= 0 && change.blockID < std::ssize(main._blocks))
      main.ExpectBlock(change.blockID).ChangeBlockType(static_cast<Block::Type>(change.blockType));
  co_return;
}
const MatchHandler changeType{Deferred_GC_CHANGE_BLOCK_TYPE};

Routine Deferred_GC_UPDATE_BLOCK_BASE_TOLL_ADDITIONAL(ingame_main& main,
                                                      P_GC_UPDATE_BLOCK_BASE_TOLL_ADDITIONAL p) {
  if (Block* block = main.GetBlock(p.targetBlockId)) block->BaseTollAdditiolValue = p.additionalValue;
  co_return;
}
const MatchHandler baseToll{Deferred_GC_UPDATE_BLOCK_BASE_TOLL_ADDITIONAL};

// --- bankruptcy --------------------------------------------------------------------------------------------

namespace {

Routine processBankrupt(ingame_main& main, P_GC_BANKRUPT p) {
  Player& player = main.ExpectPlayer(p.playerID);
  main._isWaitProcessBankrupt = true;
  // The moves of money that empty the account may still follow, but nobody waits for them for ever.
  constexpr float longest = 10;
  const float end = main.ElapsedTimeSinceGameStart + longest;
  co_await engine::until([&] { return player.PlayMoney == 0 || main.ElapsedTimeSinceGameStart > end; });

  player.Bankruptcy = true;
  player.BankruptCause = p.causeType;
  player.BankruptCauseID = p.causeID;
  if (p.playerID == main.CurrentMyPlayerID) {
    main.GainExp = p.exp;
    main.LoseRankpointLadder = std::min(main.PreRankpointLadder, -p.ladderpoint);
  }
  for (const auto& block : main._blocks)
    if (block->Owner() == p.playerID)
      block->Abandon();
    else
      block->GetBuffControl().ClearBuffByTriggerBankrupt(p.playerID);
  regradeResorts(main, p.playerID);
  co_await player.wentBankrupt(player);
  main._isWaitProcessBankrupt = false;
}

}  // namespace

Routine Deferred_GC_BANKRUPT(ingame_main& main, P_GC_BANKRUPT p) {
  main.start(counted(main, processBankrupt(main, p)), "ProcessBankrupt");
  co_return;
}
const MatchHandler bankrupt{Deferred_GC_BANKRUPT};

// --- buffs -------------------------------------------------------------------------------------------------

namespace {

BUFF_INFO buffOf(int32_t buffType) {
  const BUFF_INFO* row = DataManager::get().GetBuffInfo(buffType);
  BUFF_INFO info = row ? *row : BUFF_INFO();
  info.buffType = buffType;
  return info;
}

int64_t resortBettingFee(const ingame_main& main) {
  const auto& room = GameGlobal::Instance().RoomInfo;
  if (PlayTypeHelper::IsPlayTypeFree(room.playType) &&
      !PlayTypeHelper::IsPlayTypeFriendlyMatch(room.playType))
    return 0;
  const auto abilities = DataManager::get().GetMapAbilityInfoList(main.MapLogicInfo().mapAbilityID);
  return abilities.size() < 2 ? 0 : int64_t(room.multiplyValue) * abilities[1].conditionValue1;
}

// A bet is paid when it stands on the block; who raises one pays the difference.
void payBet(ingame_main& main, const Block& block, const BUFF_INFO& bet) {
  Player* player = isBet(bet) ? main.GetPlayer(bet.triggerPlayerId) : nullptr;
  if (!player) return;
  constexpr int32_t forNothing = 999203;
  const bool isRaised = block.GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_BETTING_TYPE_1) != nullptr;
  switch (bet.buffType) {
    case BUFF_TYPE::BFT_BETTING_TYPE_1:
      if (bet.causeType == forNothing) return;
      [[fallthrough]];
    case BUFF_TYPE::BFT_SUGAR_HIGH_CHOCO:
      player->UpdateVey(-main.GetBettingFee(block, 1));
      break;
    case BUFF_TYPE::BFT_BETTING_TYPE_2:
      player->UpdateVey((isRaised ? main.GetBettingFee(block, 1) : 0) - main.GetBettingFee(block, 2));
      break;
    case BUFF_TYPE::BFT_SUGAR_HIGH_CANDY:
      player->UpdateVey(-main.GetBettingFee(block, 2));
      break;
    default:
      player->UpdateVey(-resortBettingFee(main));
  }
}

}  // namespace

bool isBet(const BUFF_INFO& buff) {
  constexpr int32_t withoutFee = 2027, chocolate = 170542, candy = 170543;
  switch (buff.buffType) {
    case BUFF_TYPE::BFT_BETTING_TYPE_1:
    case BUFF_TYPE::BFT_BETTING_TYPE_2:
    case BUFF_TYPE::BFT_BETTING_RESORT:
      return buff.causeType != withoutFee;
    case BUFF_TYPE::BFT_SUGAR_HIGH_CHOCO:
    case BUFF_TYPE::BFT_SUGAR_HIGH_CANDY:
      return buff.causeType == chocolate || buff.causeType == candy;
    default:
      return false;
  }
}

Routine Deferred_GC_ADD_BUFF_TO_BLOCK(ingame_main& main, P_GC_ADD_BUFF_TO_BLOCK p) {
  BUFF_INFO info = buffOf(p.buffType);
  info.value = p.buffValue;
  info.triggerPlayerId = p.triggerPlayerID;
  info.remainTurnCount = p.turnCount;
  info.isImmortal = p.isImmortal;
  info.additionalData = p.additionalData;
  info.targetPlayerId = p.targetPlayerID;
  info.causeType = p.causeType;
  info.causeID = p.causeID;
  info.activeCount = p.activeCount;
  Block& block = main.ExpectBlock(p.blockID);
  payBet(main, block, info);
  block.GetBuffControl().AddBuff(info);
  co_return;
}
const MatchHandler addBuff{Deferred_GC_ADD_BUFF_TO_BLOCK};

Routine Deferred_GC_MODIFY_BUFF_FROM_BLOCK(ingame_main& main, P_GC_MODIFY_BUFF_FROM_BLOCK p) {
  BUFF_INFO info = buffOf(p.buffType);
  info.value = p.buffValue;
  info.triggerPlayerId = p.triggerPlayerID;
  info.remainTurnCount = p.turnCount;
  info.isImmortal = p.isImmortal;
  info.additionalData = p.additional;
  info.causeType = p.causeType;
  Block& block = main.ExpectBlock(p.blockID);
  block.GetBuffControl().ModifyBuff(info);
  payBet(main, block, info);
  co_return;
}
const MatchHandler modifyBuff{Deferred_GC_MODIFY_BUFF_FROM_BLOCK};

Routine Deferred_GC_REMOVE_BUFF_FROM_BLOCK(ingame_main& main, P_GC_REMOVE_BUFF_FROM_BLOCK p) {
  main.ExpectBlock(p.blockID).GetBuffControl().RemoveBuff(p.buffType);
  co_return;
}
const MatchHandler removeBuff{Deferred_GC_REMOVE_BUFF_FROM_BLOCK};

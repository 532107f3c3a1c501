#include "servers/match/story_goals.h"

#include "data/records/effect_types.h"
#include "data/tables/data_manager.h"
#include "net/messages/match_board.h"
#include "net/messages/match_buffs.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_money.h"
#include "net/messages/match_turn.h"
#include "servers/lent_items.h"
#include "servers/match/card_rules.h"
#include "servers/match/hosted_match.h"
#include "servers/trade.h"

namespace servers {

using Goal = STORYMODE_QUEST_TYPE;

StoryGoals::StoryGoals(const STORYMODE_INFO& stage, int64_t playerId)
    : id_(stage.id),
      mainPhase_(stage.mainPhase),
      subPhase_(stage.subPhase),
      playerId_(playerId),
      startMoney_(stage.startVey),
      presets_(stage.equipID),
      goals_(stage.questItemInfo),
      progress_(stage.questItemInfo),
      reward_(stage.rewardItemInfo) {
  for (STORYMODE_QUEST_ITEM_INFO& goal : progress_) goal.value = 0;
}

void StoryGoals::add(int32_t goal, int64_t amount) {
  for (STORYMODE_QUEST_ITEM_INFO& one : progress_)
    if (one.id == goal) one.value += amount;
}

bool StoryGoals::count(const CardRules& match, const PACKET_GAME_BASE& told) {
  const auto valuesOf = [this] {
    std::array<int64_t, 3> values{};
    std::ranges::transform(progress_, values.begin(), &STORYMODE_QUEST_ITEM_INFO::value);
    return values;
  };
  const auto before = valuesOf();
  const bool isMine = told.playerID == playerId_;
  switch (told.type) {
    case P_GC_GIVE_TURN::ID:
      firstCycle_ = std::max(firstCycle_, match.GameCycle());
      break;
    case P_GC_BANKRUPT::ID:
      if (!isMine) add(Goal::BANKRUPT, 1);
      break;
    case P_GC_GET_BLOCK::ID: {
      const auto& got = static_cast<const P_GC_GET_BLOCK&>(told);
      const bool isCity = match.Board().at(got.blockID).GetBlockType() == Block::BT_DEAL;
      if (isMine && isCity && got.grade > 0) add(Goal::BUILD_BUILDING, 1);
      break;
    }
    case P_GC_CHANGE_BLOCK_OWNER::ID:
      if (static_cast<const P_GC_CHANGE_BLOCK_OWNER&>(told).newOwnerID == playerId_)
        add(Goal::ACQUISITION_N_TIMES, 1);
      break;
    case P_GC_PAY_TOLL::ID: {
      const auto& toll = static_cast<const P_GC_PAY_TOLL&>(told);
      if (toll.toId == playerId_) add(Goal::MAKE_VEY, toll.amount);
      break;
    }
    case P_GC_ADD_BUFF_TO_BLOCK::ID: {
      const auto& buff = static_cast<const P_GC_ADD_BUFF_TO_BLOCK&>(told);
      const bool isBet =
          buff.buffType == BUFF_TYPE::BFT_BETTING_TYPE_1 || buff.buffType == BUFF_TYPE::BFT_BETTING_TYPE_2;
      if (isBet && buff.triggerPlayerID == playerId_) add(Goal::BETTING_N_TIMES, 1);
      break;
    }
    case P_GC_USE_SKILLCARD::ID:
      // The client is also told of a use that was refused.
      if (!isMine || told.as<P_GC_USE_SKILLCARD>().result == P_GC_USE_SKILLCARD::Result::RC_ERROR) break;
      add(Goal::SKILL_USE_N_TIMES_LESS, 1);
      add(Goal::SKILL_USE_N_TIMES_MORE, 1);
      break;
    case P_GC_PASS_START::ID:
      if (isMine) add(Goal::PASS_START, 1);
      break;
    case P_GC_MOVE_FORWARD::ID: {
      const int32_t block = match.infoOf(playerId_)._currentBlockId;
      if (isMine && match.Board().at(block).GetBlockType() == Block::BT_GOLD_COW)
        add(Goal::STAMP_GOLD_COW, 1);
      break;
    }
    case P_GC_GAME_END::ID: {
      const int64_t turns = firstCycle_ - match.GameCycle() + 1;
      for (size_t i = 0; i < goals_.size(); ++i)
        if (goals_[i].id == Goal::WIN_LIMIT_TURN && match.onOneSide(match.Winner(), playerId_) &&
            turns <= goals_[i].value)
          progress_[i].value = goals_[i].value;
      break;
    }
    default:
      break;
  }
  const auto resorts = std::ranges::count_if(match.Board(), [&](const Block& block) {
    return block.GetBlockType() == Block::BT_RESORT && block.GetOwner() == playerId_;
  });
  for (STORYMODE_QUEST_ITEM_INFO& one : progress_)
    if (one.id == Goal::HAVE_RESORT) one.value = resorts;
  return valuesOf() != before;
}

bool StoryGoals::areReached(bool isOver) const {
  const auto isReached = [&](size_t i) {
    if (goals_[i].id <= 0) return true;
    const bool isLimit = goals_[i].id == Goal::SKILL_USE_N_TIMES_LESS;
    return isLimit ? isOver && progress_[i].value < goals_[i].value : progress_[i].value >= goals_[i].value;
  };
  for (size_t i = 0; i < goals_.size(); ++i)
    if (!isReached(i)) return false;
  return true;
}

void StoryGoals::dress(size_t slot, USER_EQUIP_INFO& equip) const {
  const STORYMODE_EQUIP_INFO* preset = tables()._storymodeEquipInfoMap.find(presets_.at(slot));
  if (!preset) return;
  equip.character = {
      .seq = -1, .iteminfo_char_ID = preset->characterID, .grade = std::max(preset->characterGrade, 1)};
  equip.dice = {.seq = -1, .iteminfo_dice_ID = preset->diceID};
  equip.secondDice = {};
  for (size_t i = 0; i < equip.skillList.skillList.size(); ++i) {
    const int32_t card = i < preset->skillID.size() ? preset->skillID[i] : 0;
    equip.skillList.skillList[i] = card > 0 ? lentCard(card) : USER_ITEM_SKILL();
  }
}

void StoryGoals::reward(Player& player) const {
  auto& stories = player.state<Keepsakes>().stories;
  const auto isThis = [this](const USER_STORYMODE_INFO& one) {
    return one.mainPhase == mainPhase_ && one.subPhase == subPhase_;
  };
  if (std::ranges::any_of(stories, isThis)) return;
  stories.push_back({.seq = player.nextSeq(), .mainPhase = mainPhase_, .subPhase = subPhase_});
  grant(player, reward_.reward_ItemType, reward_.reward_iteminfo_value, reward_.reward_iteminfoID);
}

}  // namespace servers

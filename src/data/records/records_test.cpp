#include "data/records/records.h"

#include <gtest/gtest.h>

#include "data/records/rows_collection.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_membership.h"
#include "data/records/rows_shop.h"
#include "data/records/rows_skillcard_upgrade.h"

namespace {

// A record of any class.
struct AnyRecord {
  virtual ~AnyRecord() = default;
  virtual size_t decode(std::span<const uint8_t> bytes, size_t offset) = 0;
  virtual std::vector<uint8_t> encode() const = 0;
};

template <class T>
struct Held : AnyRecord {
  T record;
  size_t decode(std::span<const uint8_t> bytes, size_t offset) override {
    return data::decode(record, bytes, offset);
  }
  std::vector<uint8_t> encode() const override { return data::encode(record); }
};

struct RecordType {
  const char* name;
  size_t size;
  AnyRecord* (*make)();
};

#define RECORD(Type, size) {#Type, size, []() -> AnyRecord* { return new Held<Type>; }}

const RecordType recordTypes[] = {
    RECORD(USER_TITLE, 20),
    RECORD(USER_SELECT_GACHA_INFO, 96),
    RECORD(USER_GAMBLER_INFO, 36),
    RECORD(WAR_SKILL, 12),
    RECORD(war_skill, 12),
    RECORD(USER_STORE_SUBSCRIPTION_INFO, 12),
    RECORD(USER_SMART_POPUPSTORE_INFO, 12),
    RECORD(USER_CONNECT_KEEP_REWARD, 36),
    RECORD(USER_WEEK_STAMP_INFO, 28),
    RECORD(USER_STAMP_INFO, 12),
    RECORD(USER_MONTH_STAMP_ATTEND_BONUS, 28),
    RECORD(USER_ITEM_PLAYBOX, 49),
    RECORD(USER_ITEM_PLAYBOX_KEY, 32),
    RECORD(USER_GACHA_TICKET_INFO, 12),
    RECORD(USER_GACHA_MILEAGE_INFO, 12),
    RECORD(USER_SKILLCARD_MIX_INFO, 8),
    RECORD(USER_COLLECT_ITEM_INFO, 12),
    RECORD(USER_TRANSFORM_SKILL_INFO, 20),
    RECORD(BADGE::USER_BADGE, 8),
    RECORD(BADGE::USER_BADGE_TICKET, 4),
    RECORD(BADGE::USER_REWARD, 4),
    RECORD(BADGE::USER_GIFT_COUNT, 73),
    RECORD(BOX_GACHA_INFO, 32),
    RECORD(USER_BOX_GACHA_INFO, 524),
    RECORD(USER_AD_LEVELUP_INFO, 256),
    RECORD(USER_EXPEDITION_INFO, 273),
    RECORD(USER_EXPEDITION_EQUIP_INFO, 152),
    RECORD(USER_EXPEDITION_VS_INFO, 93),
    RECORD(USER_EXPEDITION_SHOP_INFO, 8),
    RECORD(USER_GUILD_INFO, 45),
    RECORD(USER_GUILD_SHOP, 20),
    RECORD(GUILD_DISPATCH_INFO, 113),
    RECORD(GUILD_DISPATCH_USER_INFO, 29),
    RECORD(GUILD_DISPATCH_REWARD_INFO, 32),
    RECORD(USER_GUILD_EVENT_INFO, 93),
    RECORD(USER_GUILD_MISSION_INFO, 17),
    RECORD(USER_JACKPOT_INFO, 24),
    RECORD(JACKPOT_INFO, 32),
    RECORD(USER_MATCHING_CARD_INFO, 173),
    RECORD(USER_LUCKY_DRAW_INFO, 129),
    RECORD(USER_GPGACHA_INFO, 40),
    RECORD(USER_UP_DOWN_INFO, 53),
    RECORD(USER_LP_BURNING_INFO, 16),
    RECORD(USER_STEPPING_STONE_INFO, 84),
    RECORD(USER_RPS_INFO, 40),
    RECORD(USER_ODD_RANK_INFO, 36),
    RECORD(GP_GACHA_REWARD_INFO, 84),
    RECORD(USER_MAIL_INFO, 234),
    RECORD(USER_MAIL_ETC_INFO, 235),
    RECORD(USER_MAIL_SPOINT_INFO, 101),
    RECORD(USER_MALL_INFO, 108),
    RECORD(USER_POPUPSTORE_INFO, 16),
    RECORD(POWDER_MALL_INFO, 10),
    RECORD(USER_POWDER_MALL_INFO, 92),
    RECORD(USER_EQUIP_TIMEBOX, 60),
    RECORD(TIMEBOX_OPENSLOT_INFO, 16),
    RECORD(USER_MASTERY_INCREASE_INFO, 8),
    RECORD(USER_MASTERY_EQUIP_INFO, 16),
    RECORD(USER_MASTERY_INFO, 132),
    RECORD(USER_MASTERY_FRAGMENTS, 20),
    RECORD(USER_INGAME_QUEST_INFO, 406),
    RECORD(USER_BOOST_INFO, 16),
    RECORD(USER_BOOST_DATA, 64),
    RECORD(USER_GOODS_ACTIVE_RATE_DECREASE_INFO, 8),
    RECORD(USER_GOODS_LIST_UPDATE_COUNT_INFO, 13),
    RECORD(MASTERY_ABILIY_UPDATE_LIST_INFO, 12),
    RECORD(USER_GAME_RECORD, 364),
    RECORD(PLAYTYPE_RESULT, 16),
    RECORD(USER_INTER_LEAGUE_DATA, 28),
    RECORD(USER_INTER_LEAGUE_DATA_RANK, 32),
    RECORD(USER_BUFF_INFO, 48),
    RECORD(USER_GOODS_ACTIVE_COUNT_INFO, 32),
    RECORD(USER_ITEM_ADDITIONAL_VALUE, 16),
    RECORD(USER_INGAME_MISSION_INFO, 1113),
    RECORD(BATTLE_RESULT_PLAYER_INFO, 426),
    RECORD(MINI_BATTLE_RESULT_PLAYER_INFO, 20),
    RECORD(USER_PLAY_INFO, 883),
    RECORD(USER_MEMBERSHIP_INFO, 48),
    RECORD(USER_MEMBERSHIP_SCHEDULE, 40),
    RECORD(USER_DUELIST_INFO, 52),
    RECORD(MISSION_BETTING_SCHEDULE, 1364),
    RECORD(MISSION_BETTING_HISTORY, 168),
    RECORD(USER_MISSION_BETTING_INFO, 29),
    RECORD(USER_MISSION_INFO, 29),
    RECORD(USER_RESERVED_MISSION_INFO, 1048),
    RECORD(USER_MISSION_GUIDE_EXTRA_REWARD, 16),
    RECORD(USER_MISSION_LOCALLOGIN_INFO, 16),
    RECORD(USER_MISSION_COMPLETE_ITEM_INFO, 53),
    RECORD(USER_MAKE_ITEM_INFO, 57),
    RECORD(USE_MAKE_ITEM_PARTS, 20),
    RECORD(USER_CUSTOM_EVENT_INFO, 57),
    RECORD(SKILL_CARD_MIX_FEVER_CONFIG_ITEM, 68),
    RECORD(USER_GUILD_RAID_INFO, 46),
    RECORD(USER_GUILD_RAID_EQUIP_INFO, 156),
    RECORD(USER_MATCHUP_ARENA_EQUIP_INFO, 228),
    RECORD(USER_HARDCORE_INFO, 946),
    RECORD(USER_HARDCORE_EQUIP_INFO, 84),
    RECORD(USER_DAMAGE_LADDER_INFO, 29),
    RECORD(USER_BLOCK_ENHANCE_INFO, 24),
    RECORD(USER_STORYMODE_INFO, 16),
    RECORD(USER_TRIAL_INFO, 100),
    RECORD(MINIGAME_PENALTY, 66),
    RECORD(USER_MINIGAME_INFO, 8),
    RECORD(USER_PET_INFO, 309),
    RECORD(USER_PET_EQUIP_INFO, 536),
    RECORD(USER_PET_ABILITY_INFO, 56),
    RECORD(USER_DECO_EQUIP_INFO, 36),
    RECORD(USER_RESEARCH_CAPSULE, 16),
    RECORD(USER_RESEARCH_PLAYCOUNT_INFO, 24),
    RECORD(USER_RESEARCH_NOTE_INFO, 25),
    RECORD(NOTE_CHAPTER_ID_IDX, 8),
    RECORD(USER_NOTE_INFO, 256),
    RECORD(ROOM_INFO, 168),
    RECORD(MATCH_CHANNEL_STATS, 12),
    RECORD(SYS_BUFF_INFO, 8),
    RECORD(GALAXY_DATA, 4),
    RECORD(BASE_SCHEDULE, 20),
    RECORD(ODD_RANK_SCHEDULE, 57),
    RECORD(WORLD_RUN_SCHEDULE, 53),
    RECORD(SCHEDULE_LP_BURNNING, 48),
    RECORD(LADDER_SCHEDULE_INFO, 57),
    RECORD(GUILD_RAID_SCHEDULE, 48),
    RECORD(GUILD_RAID_SCHEDULE_DATA, 36),
    RECORD(MATCHING_CARD_SCHEDULE, 20),
    RECORD(LUCKY_DRAW_SCHEDULE, 20),
    RECORD(BANNER_GUIDE_SCHEDULE, 20),
    RECORD(BLOCK_ENHANCE_SCHEDULE, 20),
    RECORD(TEAM_TAG_TOURNAMENT, 85),
    RECORD(TEAM_TAG_TOURNAMENT_MATCH_TIME_INFO, 48),
    RECORD(TEAM_TAG_INFO, 373),
    RECORD(TEAM_TAG_USER_INFO, 19),
    RECORD(TEAM_TAG_TOURNAMENT_PLAYER_INFO, 117),
    RECORD(TEAM_TAG_TOURNAMENT_GROUP_INFO, 827),
    RECORD(PACKET_LEVEL_UP_FAIRY_TALE_BLOCK, 8),
    RECORD(PACKET_FAIRY_TALE_CHARACTER, 4),
    RECORD(PACKET_FAIRY_TALE_BLOCK, 13),
    RECORD(PACKET_FAIRY_TALE_BLOCKS, 91),
    RECORD(PACKET_FAIRY_TALE_SPECIAL_ABILITY_DATA, 24),
    RECORD(MAT_ABILITY_DATA, 60),
    RECORD(GUARDIAN_BLOCK_POINT, 8),
    RECORD(TOY_INFO, 32),
    RECORD(WESTERN_MARK_INFO, 20),
    RECORD(WESTERN_WEAPON_INFO, 17),
    RECORD(WESTERN_SWPAN_WEAPON_INFO, 8),
    RECORD(SCHEDULE_LEAGUE_TOURNAMENT_TIME_INFO, 125),
    RECORD(SCHEDULE_TOURNAMENT_TIME_INFO, 292),
    RECORD(SCHEDULE_FINAL_TOURNAMENT_TIME_INFO, 156),
    RECORD(SCHEDULE_TEAM_TAG_TIME_INFO, 32),
    RECORD(FINAL_TOURNAMENT_PLAYER_INFO, 218),
    RECORD(USER_TOURNAMENT_PLAYER_INFO, 716),
    RECORD(USER_TOURNAMENT_APPLIED, 5),
    RECORD(TOURNAMENT_TOP_RECORD, 68),
    RECORD(TOURNAMENT_BETTING_CONFIG, 48),
    RECORD(TOURNAMENT_BETTING_ROUND_PLAYER_INFO, 219),
    RECORD(TOURNAMENT_BETTING_WINNER_PLAYER_INFO, 114),
    RECORD(TOURNAMENT_BETTING_WINLOSE_PLAYER_INFO, 299),
    RECORD(TOURNAMENT_ROUND_BETTING_USER_INFO, 49),
    RECORD(TOURNAMENT_WINNER_BETTING_USER_INFO, 161),
    RECORD(TOURNAMENT_WINLOSE_BETTING_USER_INFO, 97),
    RECORD(USER_INFO, 735),
    RECORD(DEVICE_ENVIRONMENT, 712),
    RECORD(WALLET_INFO, 88),
    RECORD(USER_PRIVILEGE_INFO, 448),
    RECORD(USER_INAPP_INFO, 20),
    RECORD(USER_CHARGE_INFO, 116),
    RECORD(USER_INVENTORY_COUNT, 12),
    RECORD(USER_BUY_TICKET_INFO, 25),
    RECORD(USER_RECOMMEND_INFO, 16),
    RECORD(USER_AUTOPLAY_OPTION, 5),
    RECORD(USER_BILLING_PROMOTION, 20),
    RECORD(USER_TODAYMAP_INFO, 12),
    RECORD(USER_EQUIP_ITEM_SKILL_LIST, 666),
    RECORD(USER_EQUIP_ITEM_GOODS, 528),
    RECORD(EQUIP_INSTANCE_ITEM_INFO, 24),
    RECORD(USER_EQUIP_ITEM_SKILL_LIST_DECK, 220),
    RECORD(USER_TEST_EQUIP_INFO, 775),
    RECORD(USER_TOURNAMENT_EQUIP_INFO, 220),
    RECORD(USER_EQUIP_INFO, 4097),
    RECORD(USER_ITEM_CHARACTER, 54),
    RECORD(USER_ITEM_DICE, 77),
    RECORD(USER_ITEM_SKILL, 74),
    RECORD(USER_ITEM_GOODS, 66),
    RECORD(USER_ITEM_OTHER, 32),
    RECORD(USER_ITEM_LANDMARK, 16),
    RECORD(USER_HIDDEN_CARD, 20),
    RECORD(ITEM_BASE, 16),
    RECORD(REWARD_ITEM_INFO, 80),
};

TEST(Records, KeepTheirBytesAndRefuseOneByteLess) {
  for (const auto& type : recordTypes) {
    SCOPED_TRACE(type.name);
    const std::unique_ptr<AnyRecord> record(type.make());
    EXPECT_EQ(record->encode().size(), type.size);

    // Zeros and ones keep their form in flags too. The record stands behind three other bytes.
    std::vector<uint8_t> bytes(3 + type.size);
    for (size_t i = 3; i < bytes.size(); ++i) bytes[i] = i * i % 7 < 3;
    EXPECT_EQ(record->decode(bytes, 3), bytes.size());
    EXPECT_EQ(record->encode(), std::vector(bytes.begin() + 3, bytes.end()));

    bytes.pop_back();
    EXPECT_THROW(record->decode(bytes, 3), data::CodecError);
  }
}

TEST(Records, RemindOfTheGoodsCountBeforeTheLast) {
  USER_GOODS_ACTIVE_COUNT_INFO counts;
  EXPECT_EQ(counts.GetPrveActiveCount(2), -1);
  counts.Set(2, 4);
  counts.Set(2, 6);
  counts.Set(8, 1);
  EXPECT_EQ(counts[2], 6);
  EXPECT_EQ(counts.GetPrveActiveCount(2), 4);
  EXPECT_EQ(counts.GetPrveActiveCount(8), 0);
}

TEST(Records, PutAGoodsDecreaseWhereItBelongs) {
  USER_PLAY_INFO player;
  for (int goods : {3, 7}) player.AddGoodsActiveRateDecrease({goods, 1});
  player.AddGoodsActiveRateDecrease({7, 2});
  player.AddGoodsActiveRateDecrease({9, 3});
  const auto& entries = player._goodsActiveRateDecrease;
  EXPECT_EQ(entries[1].value, 2);
  EXPECT_EQ(entries[2].goodsId, 9);
  EXPECT_EQ(entries[3].goodsId, 0);
}

TEST(Records, CountAMissingLadderGradeAsTheLowest) {
  const std::pair<int32_t, int32_t> cases[] = {{0, 8}, {-3, 8}, {3, 3}};
  for (auto [sent, kept] : cases) {
    USER_GAME_RECORD from, to;
    from.ladder_grade = sent;
    data::decode(to, data::encode(from));
    EXPECT_EQ(to.ladder_grade, kept);
  }
}

TEST(Records, EndAMissionsListAtTheFirstNone) {
  USER_RESERVED_MISSION_INFO mission;
  mission.cseqs = {11, 12, -1, 13};
  EXPECT_TRUE(mission.IsValidSeq(12));
  EXPECT_FALSE(mission.IsValidSeq(13));
  EXPECT_FALSE(mission.IsValidSeq(-1));
}

TEST(Records, OpenTheTeamTagMatchByTheClock) {
  TEAM_TAG_INFO info;
  info._teamTagTournament._teamTagStartTime = 1000;
  info._teamTagTournament._rewardEndTime = 9000;
  const std::pair<int64_t, bool> open[] = {{939, false}, {940, true}, {9059, true}, {9060, false}};
  for (auto [now, isOpen] : open) EXPECT_EQ(info.IsOpen(now), isOpen) << now;

  // The second day's registration ends the first day.
  info._matchTimeInfos.fill({9999, 9999, 9999, 9999, 9999, 9999});
  info._matchTimeInfos[0] = {100, 200, 200, 300, 300, 400};
  info._matchTimeInfos[1] = {350, 500, 500, 600, 600, 700};
  const std::pair<int64_t, bool> match[] = {
      {203, false}, {204, true}, {354, true}, {355, false}, {504, true}};
  for (auto [now, isTime] : match) EXPECT_EQ(info.IsMatchTime(now), isTime) << now;

  info.Release();
  EXPECT_FALSE(info.IsOpen(2000));
  EXPECT_FALSE(info.IsMatchTime(204));
}

TEST(Records, DecideATeamTagGroupByThreeWins) {
  const std::pair<std::array<int32_t, 6>, bool> cases[] = {
      {{1, 1, 1, 0, 0, 0}, true}, {{0, 0, 1, 1, 1, 1}, true}, {{1, 1, 0, 1, 1, 0}, false}};
  for (const auto& [states, isEnd] : cases) {
    TEAM_TAG_TOURNAMENT_GROUP_INFO group;
    for (int i = 0; i < 6; ++i) group._players[i]._winState = states[i];
    EXPECT_EQ(group.IsMatchEnd(), isEnd);
  }
  const TEAM_TAG_TOURNAMENT_GROUP_INFO empty;
  EXPECT_FALSE(empty.IsMatchEnd());
  int32_t blue = 5, red = 5;
  empty.GetMatchResult(blue, red);
  EXPECT_EQ(std::pair(blue, red), std::pair(0, 0));
}

TEST(Records, TellWhichPresetsCanPlay) {
  USER_GUILD_RAID_EQUIP_INFO raid;
  raid.skillcardSeq.fill(1);
  EXPECT_FALSE(raid.IsValidate());
  raid.characterSeq = raid.diceSeq = 1;
  EXPECT_TRUE(raid.IsValidate());
  raid.skillcardSeq[8] = 0;
  EXPECT_FALSE(raid.IsValidate());

  USER_MATCHUP_ARENA_EQUIP_INFO arena;
  arena.skillcardSeq.fill(1);
  arena.skillcardSeq[4] = 0;
  arena.characterSeq = arena.diceID = 1;
  EXPECT_FALSE(arena.IsValid());
  arena.skillcardID[4] = 1;
  EXPECT_TRUE(arena.IsValid());
}

TEST(Records, KeepTheTicketOfAClearedHardcoreMode) {
  USER_HARDCORE_INFO info;
  info.hardcorePoint = info.slotOpenDice[49] = info.diceSlotEnchant = 5;
  info.actived = info.ticketed = true;
  info.Clear();
  EXPECT_EQ(info.hardcorePoint, 0);
  EXPECT_EQ(info.slotOpenDice[49], 0);
  EXPECT_EQ(info.diceSlotEnchant, 5);
  EXPECT_FALSE(info.actived);
  EXPECT_TRUE(info.ticketed);
}

TEST(Records, TellTheAbilityOfACompleteMasteryBoard) {
  struct {
    int32_t sent, rewardValue, ability;
  } const cases[] = {{24, 24, -1}, {25, 25, -1}, {1005, 25, 1005}};
  for (const auto& c : cases) {
    auto bytes = data::encode(USER_MASTERY_INFO());
    std::memcpy(&bytes[128], &c.sent, 4);
    USER_MASTERY_INFO mastery;
    data::decode(mastery, bytes);
    EXPECT_EQ(mastery.rewardValue, c.rewardValue);
    EXPECT_EQ(mastery.AbilityId(), c.ability);
    EXPECT_EQ(data::encode(mastery), bytes);
  }
}

TEST(Records, SumTheOpenNodesOfAMasteryBoard) {
  USER_MASTERY_INFO mastery;
  mastery.slot = {10, -1, 20};
  mastery.missionValue = 2;
  mastery.limitTime = 1000;
  EXPECT_EQ(mastery.EnableNodeCount(), 2);
  mastery.UpdateBuffTime(999);
  EXPECT_FLOAT_EQ(mastery.TotalValue(), 2.3f);
  mastery.UpdateBuffTime(1000);
  EXPECT_FLOAT_EQ(mastery.TotalValue(), 0.3f);
}

TEST(Records, LevelATranscendedSkillCardByItsExperience) {
  const std::vector<SKILLCARD_TRANSCEND_REQUIRE_EXP_INFO> steps = {
      {1, 100, false}, {2, 300, false}, {3, 600, true}};
  const std::pair<int32_t, int32_t> cases[] = {{99, 0}, {100, 1}, {299, 1}, {600, 3}, {10000, 3}};
  for (auto [exp, level] : cases) {
    USER_ITEM_SKILL card;
    card.transcendExp = exp;
    EXPECT_EQ(card.GetTranscendLevel(steps), level) << exp;
  }
}

TEST(Records, GrantCollectedGachaPrizes) {
  std::vector<GPGACHA_INFO> prizes(3);
  prizes[0]._collectCount = 3;
  prizes[1]._collectCount = 5;
  prizes[2]._collectCount = 9;
  USER_GPGACHA_INFO info;
  info._cnt = {0, 5, 0};
  EXPECT_TRUE(info.CanReward(-1, prizes));
  EXPECT_TRUE(info.CanReward(1, prizes));
  EXPECT_FALSE(info.CanReward(2, prizes));
  EXPECT_FALSE(info.CanReward(3, prizes));
  EXPECT_FALSE(info.CanReward(-1, {}));
}

TEST(Records, FindTheNotesThatSuitAnItem) {
  constexpr int32_t skillCard = Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD,
                    goods = Define::ITEM_TYPE::ITEM_TYPE_GOODS;
  const auto note = [](int32_t type, int32_t ability, int32_t value) {
    RESEARCH_NOTE row;
    row.m_apply_type = type;
    row.m_apply_ids = std::vector<int32_t>{4, 5};
    row.m_abilityType = ability;
    row.m_abilityValue = value;
    return row;
  };
  const std::array<RESEARCH_NOTE, 4> rows = {note(skillCard, 1, 5), note(goods, 2, 5), note(goods, 3, 1),
                                             note(goods, 2, 7)};
  USER_NOTE_INFO notes;
  notes.listChapterData = {{10, 0}, {10, 1}, {-1, -1}, {10, 2}, {10, 3}};
  notes.GenerateAbilityList(
      [&](int32_t chapter, int32_t idx) { return chapter == 10 ? &rows[idx] : nullptr; });

  EXPECT_EQ(notes.GetAbilityNote(skillCard, 5, 99), &rows[0]);
  EXPECT_EQ(notes.GetAbilityNote(goods, 5, 99), nullptr);
  EXPECT_EQ(notes.GetAbilityNote(goods, 5, 3), &rows[2]);
  EXPECT_EQ(notes.GetAbilityNoteList(goods, 5, -1).size(), 3u);
  EXPECT_EQ(notes.GetAbilityNoteValue(goods, 4, 2), 12);
  EXPECT_EQ(notes.GetAbilityNoteValue(goods, 6, 2), 0);
}

TEST(Records, ReadWhoGaveABadge) {
  USER_MAIL_INFO mail;
  mail.seq = 8;
  mail.message = R"({"from_nickname": "kim", "key": "badge_gift", "from_account_seq": "5000000000"})";
  const USER_MAIL_BADGE_INFO badge(mail);
  EXPECT_EQ(badge.seq, 8);
  EXPECT_EQ(badge.from_nickname, "kim");
  EXPECT_EQ(badge.key, "badge_gift");
  EXPECT_EQ(badge.from_account_seq, 5000000000);
  for (const char* other : {"", "hello", "[1]"}) {
    mail.message = other;
    EXPECT_EQ(USER_MAIL_BADGE_INFO(mail).key, "") << other;
  }
}

}  // namespace

/*
 * Checks what the abilities of the maps show when they act: the toasts and their wording, the
 * change of the background, the openings of special blocks and the effects of buffs. Most tests
 * replace the ability table by a single row through beginWith(), send SHOW_POPUP as the server
 * would, and read the result off the screen. The openings and the buffs run on the tables as they
 * are. A map's ID is 100 more than the number of its ability, which is how the parameterised tests
 * get from one to the other.
 */
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "data/tables/table_reading.h"
#include "engine/clip.h"
#include "maps/shared/card_offers.h"
#include "maps/shared/living_blocks.h"
#include "maps/shared/map_phase.h"
#include "match/core/match_requests.h"
#include "match/popups/match_toasts.h"
#include "match/script/test_script.h"
#include "net/messages/map_tarot.h"
#include "text/text_of.h"
#include "widgets/label.h"

using testing::HasSubstr;
using enum MAP_ABILITY_TYPE::Type;

namespace {

struct MapAbilities : ScriptedMatch {
  // Begins a match on a map that has only this ability.
  void beginWith(int32_t map, int32_t condition, const char* script,
                 const char* description = "tarot_sun_desc") {
    // Must be set up before begin() starts the match. The one row left is the ability that arg1=1
    // means in the script lines; arg1=2 is an error.
    DataManager::get()._mapAbilityInfoMap.afterReading([=](std::vector<MAP_ABILITY_INFO>& rows) {
      rows = {MAP_ABILITY_INFO()};
      MAP_ABILITY_INFO& row = rows.front();
      row.conditionType = condition;
      row.conditionValue1 = 2;
      row.scriptList = parseScripts(script);
      row.nameIndex = "tarot_sun";
      row.descIndex = description;
    });
    begin("room seats=2 mapID=" + std::to_string(100 + map));
  }
  // Fires the ability, and returns what the map's toast said last; empty: it was not shown.
  std::string fire(const std::string& arguments = "") {
    send("SHOW_POPUP playerID=1 popupType=0 arg1=1 " + arguments);
    std::string said;
    // Reads the toast in each frame, because it may be gone by the time the script is done. The
    // last text seen is kept, so a toast that changes its words gives the later ones.
    for (frame(); !script->isDone(); frame())
      if (const auto toast = MatchToasts::of(main())._goMapAbilityToastPopup; toast->active())
        said = toast->find("main/text_sub")->get<widget::Label>()->text();
    return said;
  }
  // Also false for an object without a clip player; the openings ask this of every part of the
  // board.
  static bool plays(const engine::Ref<engine::Object>& thing, std::string_view clip) {
    return thing && thing->get<engine::ClipPlayer>() && thing->get<engine::ClipPlayer>()->playing(clip);
  }
  std::string commonToast(const std::string& line) {
    send("SHOW_POPUP " + line);
    pass(0.5);
    const auto label = shown("INGAME_ALERT_TREASURE_ISLAND", "main/text_sub");
    const std::string said = label ? label->get<widget::Label>()->text() : "";
    // Lets this toast run out and closes it, so that the next call cannot read the words of the
    // last one.
    settle();
    pass(2.5);
    MatchToasts::of(main()).CloseToast();
    return said;
  }
  MapPhase& phase() const { return main().notes<MapPhase>(); }
};

// The clip idle is the one the background must be left in, and isTold says whether the map's own
// toast speaks of the change.
struct PhaseCase {
  int32_t map, condition;
  const char *arguments, *idle;
  bool isTold;
};
struct MapPhases : MapAbilities, testing::WithParamInterface<PhaseCase> {};

TEST_P(MapPhases, ChangeTheBackgroundForGood) {
  const auto& [map, condition, arguments, idle, isTold] = GetParam();
  beginWith(map, condition, "buff(9,9)");
  EXPECT_EQ(!fire(arguments).empty(), isTold);
  pass(1.2);
  EXPECT_TRUE(plays(stage()._goMapBG, idle));
  EXPECT_FALSE(MatchToasts::of(main()).IsActiveMapAbilityToastPopup());
  // The music moves on with the phase; MAT_MAGIC_GIRL is let off this check.
  EXPECT_TRUE(SoundManager::GetSound(true).LastInfo().isNext || map == MAT_MAGIC_GIRL);
  // Builds the match again without firing the ability, so the idle clip can come back only if the
  // phase has been kept.
  play("anew");
  pass(3);
  EXPECT_TRUE(plays(stage()._goMapBG, idle));
}

// MAT_SF stands here twice, since its third argument chooses the background: 1 gives B and 2 gives
// C. For the same reason the cases are named by index, as two tests named after one map would
// clash.
INSTANTIATE_TEST_SUITE_P(Some, MapPhases,
                         testing::Values(PhaseCase{MAT_HONGKONG, 15, "", "ingame_hongkong_B_idle", true},
                                         PhaseCase{MAT_IDOL, 25, "", "ingame__IdolSoccer_B_idle", true},
                                         PhaseCase{MAT_SPA, 29, "", "ingame_Hot_spring_A_idle", true},
                                         PhaseCase{MAT_SWEET_LIFE, 31, "", "ingame_sweety_B_idle", true},
                                         PhaseCase{MAT_4TH, 50, "arg2=1 arg3=150", "ingame_4th_B_idle", true},
                                         PhaseCase{MAT_WINTER, 60, "arg2=3", "ingame_4th_B_idle", false},
                                         PhaseCase{MAT_DESERT, 70, "arg2=1", "ingame_desert_B_idle", false},
                                         PhaseCase{MAT_SF, 71, "arg2=1 arg3=1", "ingame_map_B_idle", false},
                                         PhaseCase{MAT_SF, 71, "arg2=1 arg3=2", "ingame_map_C_idle", false},
                                         PhaseCase{MAT_MAGIC_GIRL, 30, "", "ingame_Magic_girl_B_idle", true},
                                         PhaseCase{MAT_MASQUERADE_EX, 30, "", "ingame_map_B_idle", true}),
                         [](const auto& one) { return std::to_string(one.index); });

TEST_F(MapAbilities, MakeTheSpringBoilThoughItLooksTheSameAfterwards) {
  beginWith(MAT_SPA, 29, "buff(9)");
  send("SHOW_POPUP playerID=1 popupType=0 arg1=1");
  // The idle clip is no proof on this map, so the passing clip of the change must be caught while
  // it runs. That is why the line is sent and watched here, and not left to fire(), which returns
  // only when the script is done.
  EXPECT_TRUE(passUntil([this] { return plays(stage()._goMapBG, "ingame_Hot_spring_block_change"); }, 10));
  settle();
}

TEST_F(MapAbilities, RaiseAllTollsOnlyByWhatIsTold) {
  beginWith(MAT_4TH, 50, "buff(9)");
  fire("arg2=1 arg3=150");
  // A later message with zeros must neither take the phase back nor overwrite the 150 that the
  // first one set.
  fire("arg2=0 arg3=0");
  EXPECT_TRUE(phase().IsNextMapPhase());
  EXPECT_EQ(main()._multiplyBlockDefaultToll, 150);
}

TEST_F(MapAbilities, NameTheRulerOnceThereIsOne) {
  beginWith(MAT_SF, 71, "buff(9)");
  // With -1 for both arguments the message names no ruler, and the toast falls back on the
  // ability's own description. After arg2=1 arg3=2 the same message speaks of the rebels, so the
  // ruler is remembered from one message to the next.
  EXPECT_EQ(fire("arg2=-1 arg3=-1"), text::of("tarot_sun_desc"));
  fire("arg2=1 arg3=2");
  EXPECT_EQ(fire("arg2=-1 arg3=-1"), text::of("rebels_phase_alert_desc"));
  send("SHOW_POPUP popupType=0 arg1=1 arg2=-1 arg3=-1");
  pass(1);
  picture("toast_of_the_rebels");
}

TEST_F(MapAbilities, BringNightToTheDesertsStartAndPrison) {
  beginWith(MAT_DESERT, 70, "buff(9)");
  play("MOVE_TO_BLOCK playerID=2 blockID=6 causeType=-1");
  fire("arg2=1");
  pass(2);
  picture("desert_night");
  // Phase 0 is night here and does not mean that nothing has changed yet, as the objects checked
  // below show.
  EXPECT_EQ(phase().currentMapPhase, 0);
  EXPECT_TRUE(shown("GameObject_night") && shown("INGAME_OBJECT_PRISON_FRONT_night"));
  EXPECT_FALSE(shown("GameObject_day") || shown("INGAME_OBJECT_PRISON_BACK_day"));
}

TEST_F(MapAbilities, TakeTheFollowUpOfABankruptcyFromTheSecondArgument) {
  // The last number does not fit into 32 bits, whose signed limit is 2,147,483,647, so it shows
  // that the amount stays whole from the script's text to the block.
  beginWith(MAT_SWEET_LIFE, 15, "buff(9,34,5000000000)");
  fire();
  EXPECT_EQ(block(2)._ingameMapAbilityMaxTollValue, 5'000'000'000);
}

TEST_F(MapAbilities, SendThePiratesOnlyWhileAnOpponentCanGain) {
  beginWith(MAT_NAVY, 1, "buff(5)");
  send("APPLY_START_ITEM");
  // The alert appears while the opening still runs. Only after settle() have the ships reached
  // their idle clips, which the next check relies on.
  ASSERT_TRUE(passUntil([this] { return shown("INGAME_STATUS_ALERT_PIRATE").alive(); }));
  pass(0.8);
  picture("navy_opens");
  settle();
  const auto ship = partOfFirst(stage(), BoardBlock::BT_BAD_CROSS, "block_ani/pirate_block");
  EXPECT_TRUE(plays(ship, "ingame_event_map_pirate_block_idle"));
  send("SHOW_POPUP playerID=1 popupType=0 arg1=1");
  pass(0.2);
  EXPECT_TRUE(plays(ship, "ingame_event_map_pirate_block_use"));
  // Raises the only opponent to the highest grade; the next firing has nobody to act for and must
  // say so instead of giving the description.
  play("SET_MAP_ABILITY_GRADE targetPlayerID=2 grade=2");
  EXPECT_EQ(fire(), text::of("pirate_curse_max"));
}

TEST_F(MapAbilities, SayWhenTheyHaveFoundNoTarget) {
  beginWith(MAT_SUMMER_SPORTS, 1, "buff(13)", "dolphin");
  // The second argument tells whether a target was found: 0 adds _error to the key of the
  // description, while 4 leaves it as it is.
  EXPECT_EQ(fire("arg2=0"), "dolphin_error");
  EXPECT_EQ(fire("arg2=4"), "dolphin");
  // Has to be announced before the line that causes it.
  expectError("the map has no ability 2");
  play("SHOW_POPUP popupType=0 arg1=2");
}

TEST_F(MapAbilities, QuoteTheirScript) {
  // The 30 in the expected text is the second argument of buff(1,30,2), so the places in a
  // description are filled from the ability's row.
  beginWith(MAT_PIRATE, 1, "buff(1,30,2)", "{0} for {1}");
  EXPECT_EQ(fire(), "2 for 30");
}

TEST_F(MapAbilities, AreToldInTheWordsOfTheirKind) {
  beginWith(MAT_POTION_SHOP, 7, "buff(9)", "brew");
  // The start blocks decide the colour in the castle's lines: player 1 is told of as red and
  // player 2 as blue. Whether it says mine or enemy depends on who plays at this device.
  player(1).PlayInfo()._startBlockType = BoardBlock::BT_START_ODD;
  player(2).PlayInfo()._startBlockType = BoardBlock::BT_START;
  const std::string castle = tables()._dicMap5thData.find(1)->desc.str();
  // The first argument chooses the wording by kind, and the others refine it. With popupType=5,
  // arg1=7 matches the condition type given to beginWith() and 8 does not. With popupType=6,
  // arg2=2 leads to cracking_desc_3, one higher than the argument. With popupType=7 only the
  // opponent's line is told, not one's own.
  const std::pair<const char*, std::string> cases[] = {
      {"playerID=1 popupType=2 arg1=1 arg2=1", castle + "_red_mine"},
      {"playerID=2 popupType=2 arg1=1 arg2=0", "toast_castle_active_exception_1_blue_enemy"},
      {"popupType=3 arg1=99 arg2=1", "musical_desc_fail_99"},
      {"popupType=3 arg1=-1 arg2=-1 arg3=0", "map_hero_buff_alert_desc"},
      {"popupType=3 arg1=-1 arg2=-1 arg3=2", "musical_not_active_desc"},
      {"popupType=3 arg1=-1 arg2=-1 arg3=-1", ""},
      {"popupType=4", ""},
      {"popupType=5 arg1=7", "brew"},
      {"popupType=5 arg1=8", ""},
      {"popupType=6 arg1=-1 arg2=2", "cracking_desc_3"},
      {"playerID=2 popupType=7 arg1=7", "brew_popup"},
      {"playerID=1 popupType=7 arg1=7", ""},
      {"popupType=8", "masq_select_cant2"}};
  for (const auto& [line, key] : cases) EXPECT_EQ(commonToast(line), text::of(key)) << line;

  send("SHOW_POPUP popupType=6 arg1=1");
  pass(0.5);
  picture("hack");
  EXPECT_TRUE(shown("INGAME_POPUP_TOAST_SUCCESS_CYBERPUNK", "main/purple"));
  EXPECT_FALSE(shown("INGAME_POPUP_TOAST_SUCCESS_CYBERPUNK", "main/pink"));
  play("SHOW_POPUP popupType=3 arg1=-1 arg2=1");
  EXPECT_TRUE(shown("INGAME_ALERT_BROADWAY"));
}

// Pairs an ability with its sign, which is either the name of an object that appears or the name
// of a clip that a part of the board plays.
struct Openings : MapAbilities, testing::WithParamInterface<std::pair<int32_t, const char*>> {};

TEST_P(Openings, WakeTheSpecialBlock) {
  begin("room seats=2 mapID=" + std::to_string(100 + GetParam().first));
  send("APPLY_START_ITEM");
  const std::string sign = GetParam().second;
  // Looks for the sign both ways in each frame, as a clip such as
  // ingame_object_statue_mystery_open is over soon and would be missed by a single look at the
  // end.
  const auto moves = [&] {
    bool found = shown(sign).alive();
    for (const auto& board : {stage()._goMapBlock, stage()._goMapBG})
      board->forEach([&](engine::Object& part) { found |= plays(part, sign); });
    return found;
  };
  EXPECT_TRUE(passUntil(moves, 15));
  settle();
}

INSTANTIATE_TEST_SUITE_P(All, Openings,
                         testing::Values(std::pair(MAT_MYSTERY_MANSION, "ingame_object_statue_mystery_open"),
                                         std::pair(MAT_DUVEV, "eff_roulette_start"),
                                         std::pair(MAT_SUMMER_SPORTS,
                                                   "ingame_summer_event_dolphin_idle_random"),
                                         std::pair(MAT_CHAMPION, "eff_champion_superplay_on"),
                                         std::pair(MAT_CASTLE, "chain_idle")),
                         [](const auto& one) { return std::to_string(one.param.first); });

TEST_F(MapAbilities, GiveTheirBuffsTheEffectOfTheirBand) {
  begin("room seats=2\nmap mapAbilityID=35");
  // The cause chooses the effect along with the type. Type 17 shows eff_magic_tollup for cause
  // 920044 but not for 920045, and type 573 gives frost for 930001 but its forerunner for 1010596.
  // The pairs that differ in one number mark the edges of a band.
  const struct {
    int32_t cause, type;
    const char* effect;
    bool isShown;
  } cases[] = {{900001, 525, "eff_5th_tollup", true},         {920044, 17, "eff_magic_tollup", true},
               {920045, 17, "eff_magic_tollup", false},       {930001, 573, "eff_skill_Frost", true},
               {1010596, 573, "eff_skill_Frost_Pre", true},   {940001, 575, "eff_Circus_ticket_R", true},
               {950001, 556, "eff_skill_Sign_Tollup", false}, {950000, 556, "eff_skill_Sign_Tollup", true},
               {960001, 525, "eff_roulette_tollup", true},    {980001, 585, "eff_roulette_sword", true},
               {993001, 592, "eff_Exorcism_tollup", false},   {994001, 582, "eff_skill_NaughtyCat_01", true},
               {997001, 525, "eff_toy_tollup", true}};
  int32_t id = 0;
  for (const auto& [cause, type, effect, isShown] : cases) {
    // Each case gets a block of its own, from 1 to 13, so an effect left from an earlier case
    // cannot be taken for this one.
    send(text::format(
        "ADD_BUFF_TO_BLOCK playerID=1 triggerPlayerID=1 blockID={0} buffType={1} causeType={2} turnCount=2",
        ++id, type, cause));
    const auto isSeen = [&, name = effect] {
      bool found = false;
      stage().GetRegion(id)->forEach([&](engine::Object& part) {
        // A part counts only while it and everything above it are active; a hidden effect is no
        // effect.
        found |= part.activeInHierarchy() && part.name().find(name) != std::string::npos;
      });
      return found;
    };
    // Where no effect is expected the wait has to run out in full, so it is kept to half a second;
    // the others get up to four.
    EXPECT_EQ(passUntil(isSeen, isShown ? 4 : 0.5), isShown) << cause << ' ' << type;
    settle();
  }
}

TEST_F(MapAbilities, KeepATarotOffCitiesThatHaveAllTheirSigns) {
  beginWith(MAT_4TH, 53, "tarot(1,3)");
  for (const int32_t id : {2, 8}) block(id).SetOwner(1);
  // Block 2 gets three signs, which is full, and block 8 only two. Both belong to the first
  // player, so the number of signs is the only thing that tells them apart.
  play(
      "ADD_BUFF_TO_BLOCK playerID=1 blockID=2 buffType=555 buffValue=3 causeType=-1\n"
      "ADD_BUFF_TO_BLOCK playerID=1 blockID=8 buffType=555 buffValue=2 causeType=-1");
  // The script of each card asks for a city of one's own that is not yet full, which is what makes
  // the aim pass over block 2.
  const CardDeck deck{"THEME_CHOICE", "tarot_title", P_GC_ACTIVE_FOUR_TAROT::ID,
                      [](int32_t id) {
                        return OfferedCard{{.value = id},
                                           {{"select", {"my", "city_exclude_max_sign_buff", "pick"}}}};
                      },
                      NetworkProcess::Send_CG_SELECT_FOUR_TAROT};
  main().start(offerCards(main(), deck, 1, {5, 6}));
  pass(0.5);
  // The cards offered are 5 and 6, so the second option is the tarot 6 that the request must name.
  tap("option_2");
  pass(1.5);
  tapBlock(2);
  // Follows a tap on the full city; had that one been accepted, the request would name block 2.
  tapBlock(8);
  pass(0.2);
  EXPECT_THAT(requests().back(), HasSubstr("fourTarotID=6 targetBlockID=8"));
}

struct BuffOfMap {
  int32_t map, cause, type;
  const char* effect;
};
// Found by the test library through its name, so that a failing case is reported by its effect and
// not as raw bytes.
void PrintTo(const BuffOfMap& buff, std::ostream* out) { *out << buff.effect; }
struct BuffsOfMaps : ScriptedMatch, testing::WithParamInterface<BuffOfMap> {};

TEST_P(BuffsOfMaps, HaveTheEffectOfTheirMap) {
  const auto [map, cause, type, effect] = GetParam();
  begin("room seats=2 mapID=" + std::to_string(100 + map));
  send(text::format("ADD_BUFF_TO_BLOCK playerID=1 triggerPlayerID=1 blockID=2 buffType={0} causeType={1}",
                    type, cause));
  // Asks for the effect by its whole path, so a like-named effect from elsewhere does not pass.
  EXPECT_TRUE(passUntil([&] { return bool(shown(std::string("Effect/Prefab/ingame/") + effect)); }, 4));
}
// Type 4 appears on three maps with three different effects, so the type alone does not settle it.
// Each map stands here once, which lets its number serve as the name of the test.
INSTANTIATE_TEST_SUITE_P(Some, BuffsOfMaps,
                         testing::Values(BuffOfMap{MAT_PHANTOM, 993001, 592, "eff_Exorcism_tollup"},
                                         BuffOfMap{MAT_WESTERN_EX, 7, 525, "eff_western_tollup"},
                                         BuffOfMap{MAT_STARWARS, 4028, 17, "eff_starwars_tollup"},
                                         BuffOfMap{MAT_CAMP, 930000, 4, "eff_camp_tollup"},
                                         BuffOfMap{MAT_DIVE_EX, 4028, 4, "eff_dive_tollup"},
                                         BuffOfMap{MAT_DRX, 992000, 4, "eff_drx_tollup"}),
                         [](const auto& one) { return std::to_string(one.param.map); });

}  // namespace

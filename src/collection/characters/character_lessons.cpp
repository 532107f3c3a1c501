// The phases of tutorials that only the character screen knows. The characters that they show are
// placeholders, whose serial numbers count down from the greatest one.
#include "app/game_global.h"
#include "collection/characters/character_screen.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "items/owned/character_titles.h"
#include "items/owned/inventory.h"
#include "net/messages/characters.h"
#include "net/messages/story.h"
#include "tutorial/lessons/local_reply.h"
#include "tutorial/lessons/scene_acts.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/present_screen.h"

namespace {

constexpr int64_t dummy = INT64_MAX - 1, firstFeed = INT64_MAX - 10;
static_assert(firstFeed > titles::firstLentSeq);

GUIcharacter* screen() { return presentScreen<GUIcharacter>(); }

void showList() {
  if (GUIcharacter* const shown = screen()) {
    shown->list->LoadCharacterList(true);
    shown->list->SortByTutorial();
  }
}

void take(const USER_ITEM_CHARACTER& given) {
  if (!inventory().GetCharacter(given.seq, false)) return inventory().AddCharacter(given, true);
  inventory().UpdateUserItemCharacter(given);
  if (const auto held = inventory().GetCharacter(given.seq, false)) held->isNew = true;
}

USER_ITEM_CHARACTER record(int64_t seq, const PhaseArguments& args, size_t first) {
  return {.seq = seq,
          .iteminfo_char_ID = static_cast<int32_t>(args.number(first)),
          .grade = static_cast<int32_t>(args.number(first + 1)),
          .exp = args.number(first + 2)};
}

void makeFeeds(const PhaseArguments& args) {
  constexpr int32_t taught = 23, grade = 2;
  inventory().AddCharacter({.seq = dummy, .iteminfo_char_ID = taught, .grade = grade}, true);
  for (int64_t i = 0; i < args.number(1); ++i)
    inventory().AddCharacter(record(firstFeed - i, args, 2 + 3 * i), true);
  showList();
}

void removeTaught() {
  if (inventory().GetCharacter(dummy, false)) inventory().RemoveCharacter(dummy);
}

void removeFeeds() {
  for (int64_t seq = firstFeed; inventory().GetCharacter(seq, false); --seq) inventory().RemoveCharacter(seq);
}

void enchant(const PhaseArguments& args) {
  P_GC_ENCHANT_CHARACTER reply;
  reply.userItemInfo = record(dummy, args, 1);
  removeFeeds();
  reply.walletInfo = global().WalletInfo;
  reply.titleID = global().EquipInfo.titleID;
  deliverLocally(std::move(reply));
}

void act(const TutorialPhase& phase) {
  const PhaseArguments& args = phase._argList;
  if (phase.type == TUTORIAL_PHASE_TYPE::SCROLL_ENABLE && screen())
    screen()->list->SetScrollEnable(args.text(0) == "TRUE");
  if (phase.type == TUTORIAL_PHASE_TYPE::SEND_PACKET && args.text(0) == "CG_EQUIP_USER_CHARACTER")
    if (POPUP_Base* popup = PopupManager::GetPopupRoot(PopupType::CHARACTER_COMPARE))
      popup->call("OnButton_btn_ok");
  if (phase.type != TUTORIAL_PHASE_TYPE::CUSTOM) return;
  if (args.text(0) == "CLIENT_CHARACTER_ENCHANT_FEED") makeFeeds(args);
  if (args.text(0) == "CLIENT_CHARACTER_ENCHANT") enchant(args);
}

void received(const P_GC_USE_TUTORIAL& reply, std::string_view) {
  const TUTORIAL_INFO* row = tables().GetTutorial(reply.tutorialIndex);
  const USER_ITEM_CHARACTER& given = reply.userItemInfo_character[0];
  if (!row || given.seq <= 0) return;
  if (row->configFileName == "tutorial_character_gacha") {
    take(given);
    titles::RefreshNewCharacterTitle();
    if (GUIcharacter* const shown = screen())
      shown->OnFinishGacha(reply.userItemInfo_character, CharacterDrawResultArg::noProduct, false);
    showList();
  } else if (row->configFileName == "tutorial_character_enchant") {
    removeTaught();
    take(given);
    P_GC_SMELT_CHARACTER evolved;
    evolved.userItemInfo = given;
    evolved.walletInfo = global().WalletInfo;
    deliverLocally(std::move(evolved));
  }
}

void skipped(std::string_view lesson) {
  if (lesson != "tutorial_character_enchant") return;
  removeTaught();
  removeFeeds();
}

const SceneActs acts{SceneFlow::SCENE::SCENE_CHARACTER, act, received, skipped};

}  // namespace

// The steps of tutorials on the equipment screen. The pieces that they show are placeholders, whose serial
// numbers count down from the greatest one.
#include "app/scene_flow.h"
#include "collection/goods/enchant_panel.h"
#include "collection/goods/gui_goods.h"
#include "core/mlog.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "items/owned/boosts.h"
#include "items/owned/inventory.h"
#include "net/messages/story.h"
#include "tutorial/lessons/scene_acts.h"
#include "ui/present_screen.h"

namespace {

// `order` goes to the taught piece as 10 and the materials count down from it: 9, 8, 7 and 6.
constexpr int32_t materials = 4, grade = 2, order = 10;

int32_t taughtGoods() {
  const TUTORIAL_INFO* row = tables().GetTutorial("tutorial_goods_enchant");
  return row ? row->rewardItemInfo.reward_iteminfoID : 0;
}

// Word 0 of the phase is the command itself, so material i takes its id from word i + 1 and its
// serial number from `taughtGoodsSeq - i - 1`.
void makeGoods(GUIgoods& goods, const PhaseArguments& args) {
  goods.AddDummyGoodsByForce(taughtGoodsSeq, taughtGoods(), grade, 1000, 0, order);
  for (int32_t i = 0; i < materials; ++i) {
    // A word that cannot be read as a number costs only its own material; the loop goes on with
    // the next.
    try {
      goods.AddDummyGoodsByForce(taughtGoodsSeq - i - 1, static_cast<int32_t>(args.number(i + 1)), grade,
                                 i < 2 ? 550 : 450, 0, order - 1 - i);
    } catch (const std::invalid_argument&) {
      MLog::LogError("CLIENT_SKILL_GACHA_5EA parsing Error." + std::to_string(i));
    }
  }
}

// Covers the serial numbers that makeGoods() gives out, the four materials first and the taught
// piece last.
void removePlaceholders() {
  for (int32_t i = materials; i >= 0; --i) inventory().RemoveGoods(taughtGoodsSeq - i);
}

// The old placeholders must go first, because the improved piece comes back under the same serial
// number. The panel is then called as if the server had replied, so the lesson goes through the
// usual code without a request.
void enchant(GUIgoods& goods) {
  constexpr int64_t full = 10'000'000;
  removePlaceholders();
  goods.AddDummyGoodsByForce(taughtGoodsSeq, taughtGoods(), grade, full, 0, order);
  if (const auto panel = goods.panel<GUIGoodsEnchant>())
    panel->_enchantStateObj->OnReceive_GC_ENCHANT_GOODS(taughtGoodsSeq);
}

void act(const TutorialPhase& phase) {
  const PhaseArguments& args = phase._argList;
  GUIgoods* const goods = presentScreen<GUIgoods>();
  if (!goods) return;
  if (phase.type == TUTORIAL_PHASE_TYPE::SCROLL_ENABLE) goods->SetScrollEnable(args.text(0) == "TRUE");
  if (phase.type != TUTORIAL_PHASE_TYPE::CUSTOM) return;
  if (args.text(0) == "CLIENT_MAKE_GOODS_5EA") makeGoods(*goods, args);
  if (args.text(0) == "CLINET_ENCHANT_GOODS_5EA") enchant(*goods);
}

// A reply without a piece, or one that comes when the screen is not shown, changes nothing. The
// drawn piece enters the inventory before the screen shows the draw; for smelting, the
// placeholder's serial number stands for the piece that was used up.
void received(const P_GC_USE_TUTORIAL& reply, std::string_view) {
  const TUTORIAL_INFO* row = tables().GetTutorial(reply.tutorialIndex);
  const USER_ITEM_GOODS& given = reply.userItemInfo_goods;
  GUIgoods* const goods = presentScreen<GUIgoods>();
  if (!row || !goods || given.seq <= 0) return;
  if (row->configFileName == "tutorial_goods_gacha") {
    inventory().AddOrUpdateGoods(given, true, 1);
    util::UpdateBoostData(Define::ITEM_TYPE::ITEM_TYPE_GOODS, given.iteminfo_ID, given.grade);
    goods->OnFinishGacha({&given, 1}, -1, -1);
  } else if (row->configFileName == "tutorial_goods_smelt") {
    goods->OnReceive_GC_SMELT_GOODS(taughtGoodsSeq, given);
  }
}

// Without this the placeholders of an abandoned lesson would stay in the inventory.
void skipped(std::string_view lesson) {
  if (lesson == "tutorial_goods_enchant" || lesson == "tutorial_goods_smelt") removePlaceholders();
}

const SceneActs acts{SceneFlow::SCENE::SCENE_GOODS, act, received, skipped};

}  // namespace
